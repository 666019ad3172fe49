/*
 * Gives the role up to eight pets, built from the rows of the monster table with the lowest ids.
 * Names, images, elements and skills come from the table, while levels and other figures are
 * computed from the position i so that the pets differ. MakeGrowth and MakeItems later read them
 * from petInfos.
 */
namespace Client;

public static partial class WindowSheet
{
    /// <summary>Pets of several kinds: one fights, one is ridden, and some have been dressed, inscribed and taught.</summary>
    private static void MakePets(Role role)
    {
        // Sorting by id keeps the choice independent of the order of rows. A shorter table simply
        // yields fewer pets.
        var kinds = Common.m_Configs.Monster.OrderBy(kind => kind.ID).Take(8).ToList();
        for (var i = 0; i < kinds.Count; i++)
        {
            // Levels fall by three: 35 for the first pet, 14 for the eighth.
            var (kind, level) = (kinds[i], 35 - 3 * i);
            // The key must equal petIndex, since other samples look pets up by it. For i = 7, hp
            // is 297 and hpMax 352, so health stays below its maximum; petStar is 3 and trans 1.
            // The test i % 7 == 0 gives a blessing to the first and eighth pet. Only the first has
            // a skin and saved states, and only it fights.
            role.petInfos[i + 1] = new()
            {
                petIndex = i + 1,
                petId = kind.ID,
                imageId = kind.imageId,
                name = kind.nameTn,
                level = level,
                exp = 1200 - 100 * i,
                trans = i % 3,
                petStar = 5 - i % 5,
                status = (long)(i switch { 0 => PetStatus.BATTLE, 1 => PetStatus.RIDE, _ => PetStatus.REST }),
                hp = 360 - 9 * i,
                battleHp = 360 - 9 * i,
                hpMax = 380 - 4 * i,
                physicalAttack = 62 + i,
                physicalDefense = 54 - i,
                agile = 48 + i,
                initInfo = new() { level = 1, hp = 42, physicalAttack = 8, physicalDefense = 7, agile = 6 },
                allegiance = 100 - 5 * i,
                reheatTimes = i,
                score = 259 + i,
                fire = kind.property.fire,
                earth = kind.property.earth,
                water = kind.property.water,
                wind = kind.property.wind,
                vitArg = 30,
                atkArg = 32,
                defArg = 20,
                dexArg = 25,
                skills = [.. kind.skills.Select(s => new SkillInfo { skillId = s.skillId, skillLevel = s.skillLevel }),
                    new() { skillId = 22, skillLevel = 1, skillType = 1 }],
                petNewZfSave = i % 7 == 0 ? new() { [1] = new() { itemId = 3202, uniqueIndex = 1, overlay = 1, hpMaxFix = 12 } } : null,
                petSkinArr = i == 0 ? [1] : [],
                usePetSkin = i == 0 ? 1 : 0,
                saveInfo = i == 0
                    ? [new() { level = 0 },
                        new()
                        {
                            level = 140,
                            trans = 1,
                            petStar = 4,
                            hpMax = 1610,
                            physicalAttack = 266,
                            physicalDefense = 241,
                            agile = 205,
                            score = 1114,
                            vitArg = 31,
                            atkArg = 33,
                            defArg = 30,
                            dexArg = 28,
                        }] : null,
            };
        }
    }
}
