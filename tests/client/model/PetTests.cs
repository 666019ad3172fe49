/*
 * Checks how pets arrive and change, how they are counted, and how their growth, grade, skills,
 * fusion and reheating are worked out, through PetLogic, PetMixInfo and the game's rows. Changes
 * arrive as partial messages by Push, are merged into the held pet and raise events; Give just
 * puts a finished pet in place for the tests of counting. Each test opens a TwoRoles game before
 * it calls the singletons. The figures expected for growth follow from the arguments of the shared
 * row _fox.
 */
using static Tests.TwoRoles;

namespace Tests;

public class PetTests
{
    /// <summary>
    /// Shared by several tests, so none may change it. The numbers in GrowsByItsArguments depend on
    /// growArg, and imageId links the row to UpStarDefine 5000.
    /// </summary>
    private static readonly MonsterDefine _fox = new()
    {
        ID = 30,
        imageId = 5000,
        nameTn = "狐",
        growArg = new() { initArg = 25, vitArg = 20, atkArg = 25, defArg = 22, dexArg = 23 },
    };

    private static PetLogic Pets => Singleton<PetLogic>.Instance;

    private static Pet_PetInfo.request Pushed(params (long Index, PetInfo Pet)[] pets) => new()
    {
        petInfo = pets.ToDictionary(p => p.Index, p =>
        {
            // Writes the key into the pet, so the two can't disagree in the message.
            p.Pet.petIndex = p.Index;
            return p.Pet;
        }),
    };

    [Fact]
    public void TellsHowTheShownRolesPetsChange()
    {
        using var game = new TwoRoles(_fox);
        List<string> told = [];
        // This reports pets that come and go, the next listener reports changes to held ones, and
        // the last one closes a push. Together they fix the order of events as well as their
        // content.
        EventManager.OnPetAddDelMessage.AddEventListener((added, gone) =>
            told.Add($"+{string.Join(",", added.Values.Select(p => p.name))} -{string.Join(",", gone.Values)}"));
        EventManager.OnPetInfoChange.AddEventListener(changes =>
            told.AddRange(changes.Select(c => $"{c.petIndex} exp{c.addExp} {c.isUp} {c.beforeName} {c.allegiance}")));
        EventManager.OnFiveOpen.AddEventListener(rid => told.Add($"done {rid}"));

        // Pet 4 has no name of its own and is told by the name in its row. Index 5 holds nothing,
        // so its petId of -1 is no loss to report.
        Push(Pushed((4, new() { petId = 30, exp = 50, level = 3, hp = 9 }), (5, new() { petId = -1 })));
        // For the role that isn't shown, the closing event alone is raised.
        Push(Pushed((4, new() { petId = 30, exp = 50, hp = 9 })), Other);
        var pet = Me.petInfos[4];
        // Experience is told as the difference, 170 - 50 = 120, and the higher level sets isUp.
        Push(Pushed((4, new() { exp = 170, level = 4 })));
        Push(Pushed((4, new() { hp = 7 })));
        // A new name and a new allegiance become two entries, the first with the name the pet had
        // before.
        Push(Pushed((4, new() { name = "Red", allegiance = -2 })));
        Push(Pushed((4, new() { hp = 1, name = "Blue" })), Other);
        // Experience falling to 0 and a blanked name are both stored, but neither gives an entry
        // in the list of changes.
        Push(Pushed((4, new() { exp = 0, name = "" })));
        Push(Pushed((4, new() { petId = -1 })));

        Assert.Equal(["+狐 -", "done 1", "done 2", "4 exp120 True  0", "done 1", "4 exp0 False  0", "done 1", "4 exp0 False 狐 0",
            "4 exp0 False  -2", "done 1", "done 2", "done 1", "+ -", "done 1"], told);
        // The object taken after the first push has received the later ones: level 4 and then hp
        // 7, each kept when a later message left it out.
        Assert.Equal((4, 7, ""), (pet.level, pet.hp, pet.name));
        Assert.Equal((0, "Blue"), (Me.petInfos.Count, Pets.GetPetName(4, Other)));
    }

    [Fact]
    public void CountsThoseThatMeetTheNeed()
    {
        using var game = new TwoRoles(_fox);
        Give(Shown, new PetInfo { petIndex = 1, petId = 30, imageId = 5000, level = 10, trans = 2, score = 50 });
        Give(Shown, new PetInfo { petIndex = 2, petId = 30, imageId = 5000, level = 20, trans = 1, score = 80, reheatTimes = 1 });
        Give(Other, new PetInfo { petIndex = 3, petId = 30, imageId = 5000 });

        // The first number after the id is the lowest level: 15 leaves just the pet at level 20.
        // The other role's pet never enters the shown role's counts.
        Assert.Equal((2, 1, 1),
            (Pets.CheckSamePetNum(30, 0, 0, 0, 0, 0), Pets.CheckSamePetNum(30, 15, 0, 0, 0, 0), Pets.CheckSamePetNum(30, 0, 1, 0, 2, 0)));
        Assert.Equal((true, false, true),
            (Pets.CheckPetCount(30, 2, 0, 0, 0, 0, 0), Pets.CheckPetCount(30, 3, 0, 0, 0, 0, 0),
                Pets.CheckPetCount(30, 1, 0, 0, 0, 0, Other)));
        // The reheat number is a minimum too: both pets have at least 0, one has 1, none has 2.
        Assert.Equal((2, 1, 0), (Count(0), Count(1), Count(2)));
        // The first goes by the pet's id, the second by its picture with a lowest score of 60,
        // which the pet at 80 alone reaches.
        Assert.Equal((2, 1), (Pets.GetPetCountByImageId(30, 0, 0, 0, 0, 0, 0), Pets.GetPetCountByImage(5000, 0, 0, 60, 0)));

        static int Count(long reheated) => Pets.GetPetCount(30, 0, 0, 0, 0, reheated, 0);
    }

    [Fact]
    public void GrowsByItsArguments()
    {
        using var game = new TwoRoles(_fox);
        // The position is the number of rebirths: up to level 100 before the first, up to 120
        // after it.
        game.Rows.GetConfig().petMaxLevel = [100, 120];
        static float[] Round(params float[] values) => [.. values.Select(v => MathF.Round(v, 3))];

        Pets.CaclePetMaxGrow(30, out var vit, out var attack, out var defence, out var agile, null, 0);
        Assert.Equal([9.347f, 1.853f, 1.714f, 1.416f], Round(vit, attack, defence, agile));
        Pets.CaclePetMinGrow(30, out vit, out attack, out defence, out agile, null, 0);
        Assert.Equal([7.905f, 1.595f, 1.456f, 1.210f], Round(vit, attack, defence, agile));
        Assert.Equal([34, 6, 6, 5], Pets.GetPetInitLowMaxValueList(30, 1, true));
        Assert.Equal([47, 9, 9, 7], Pets.GetPetInitLowMaxValueList(30, 1, false));
        // Each of the first four is the highest starting value plus 99 levels of the greatest
        // growth, rounded down. For life that is 47 + 925 = 972, for agility 7 + 140 = 147.
        Assert.Equal([972, 192, 178, 147, 760], Pets.GetPetFourGrowInfo(30, 1, false));

        // Reborn with 30, 34, 32 and 32
        var reborn = Pets.GetPetFourGrowInfoByTrans(30, 1, out vit, out attack, out defence, out agile, false)!;
        // Life weighs its own argument four times and the other three once. The best case adds 2.5
        // to each argument, which makes 7 x 2.5 = 17.5 for life and 2.5 for agility.
        Assert.Equal([(4 * 30 + 34 + 32 + 32 + 17.5f) * 0.0475f, (32 + 2.5f) * 0.0475f], [vit, agile]);
        Assert.Equal(Pets.GetPetInitLowMaxValueListByArg(30, 1, 30, 34, 32, 32, false)!.Select(v => (int)v), reborn[5..]);
        // From position 5 on the list holds the starting values, and the front holds those at the
        // top level. A reborn pet ends at 120, which is 119 steps of growth.
        Assert.Equal(reborn[5] + (int)(vit * 119), reborn[0]);
    }

    [Fact]
    public void AStarBeginsWhereTheLastOneEnds()
    {
        using var game = new TwoRoles(_fox,
            new UpStarDefine
            {
                ID = 5000,
                upStarArg2 = new() { initArg = 30, vitArg = 30, atkArg = 30, defArg = 30, dexArg = 30, point = 400 },
                upStarArg3 = new() { vitArg = 40, atkArg = 40, defArg = 40, dexArg = 40 },
            });
        Pets.CaclePetMaxGrow(30, out var end, out _, out _, out _, null, 2);
        Pets.CaclePetMinGrow(30, out var start, out _, out _, out _, null, 3);
        Pets.CaclePetMaxGrow(30, out var own, out _, out _, out _, new() { imageId = 5000, petStar = 2 }, 0);
        // The greatest growth at star 2 equals the least at star 3, so ranges join without a gap.
        // If a pet is given, its own star counts and the 0 passed last is ignored.
        Assert.Equal((end, end), (start, own));
        // A pet at star 1 is measured against the points of upStarArg2, and 399 of 400 isn't
        // enough. At star 5 no points are asked for and isUp is true.
        Assert.Equal((400, false), (Pets.GetPetUpStarPoint(new() { imageId = 5000, petStar = 1, score = 399 }, out var isUp), isUp));
        Assert.Equal((0, true), (Pets.GetPetUpStarPoint(new() { imageId = 5000, petStar = 5 }, out isUp), isUp));
    }

    [Theory]
    [InlineData(10, 100, 130, 3f)]
    [InlineData(10, 100, 90, 0f)]
    [InlineData(0, 100, 130, 0f)]
    public void GrowthSoFar(long levels, long first, long now, float growth)
    {
        using var game = new TwoRoles();
        // Growth is the gain since the first record divided by the levels since then: (130 - 100)
        // / 10 = 3. A loss gives 0 instead of a negative figure, and so does a pet that hasn't
        // gained a level, where the division would be by zero.
        Assert.Equal(growth,
            Pets.CaclePetPhysicalAttackGrow(new()
            {
                level = 5 + levels,
                physicalAttack = now,
                initInfo = new() { level = 5, physicalAttack = first },
            }));
    }

    [Theory]
    [InlineData(0, 4, "<color=#36ff00>A</color>", 4)]
    [InlineData(1, 4, "<color=#fff8af>SS</color>", 6)]
    [InlineData(2, 1, "<color=#fff8af>SSR</color>", 7)]
    [InlineData(0, 8, "", 8)]
    public void Grades(int quality, long stars, string text, int grade)
    {
        using var game = new TwoRoles(new MonsterDefine { ID = 30, quality = quality });
        game.Rows.GetConfig().isOpenPetUpStar = true;
        // Quality lifts the grade above the stars: four stars are grade 4 at quality 0 but 6 at
        // quality 1, and quality 2 makes 7 out of a single star. Grade 8 has no text.
        Assert.Equal((text, grade), (Pets.GetPetStarText(stars, 30), Pets.GetPetStarStar(new() { petId = 30, petStar = stars })));
    }

    [Fact]
    public void SkillsAndWhatHatchingGivesBack()
    {
        using var game =
            new TwoRoles(new HuiluDefine { ID = 777, cost = [new() { currencyValue = 5 }, new() { itemId = 3, itemNum = 10 }] });
        var settings = game.Rows.GetConfig();
        settings.petSkillMax = 4;
        settings.extraCanLearnSkillNum = [new(), new(), new()];
        settings.recycleReheatPetSnum = 0.1f;
        var pet = new PetInfo { extraSkillNum = 1, skills = [new() { skillType = 1 }, new() { skillType = 1 }, new(), new(), new()] };
        // The limit is petSkillMax plus the pet's own extra, 4 + 1. The skills with skillType 1
        // are the locked ones.
        Assert.Equal((5, 2, 5), (Pets.GetPetMaxSkillNum(pet), Pets.GetPetLockSkill(pet), Pets.GetPetLeftStudySkillNum(pet)));
        // Three reheats at 10 items each give 30, of which half comes back. A rate of 0 means the
        // configured 0.1, which gives 3. The currency part of the cost doesn't count.
        Assert.Equal((15, 3), (Pets.calePetReheatRecyleNum(3, 777, 0, 0.5f), Pets.calePetReheatRecyleNum(3, 777, 0, 0)));
    }

    /// <summary>What the windows name is what the server takes. Beyond the last star the price for all pictures holds.</summary>
    [Theory]
    [InlineData(777, 2, "9 of 3")]
    [InlineData(778, 0, "1 of 4, 5 stones")]
    [InlineData(778, 2, "2 of 4, 5 stones")]
    [InlineData(778, 3, "7 of 3, 5 stones")]
    public void ReheatingGoesByPictureOrStars(long image, long stars, string price)
    {
        var money = new huiluCost { currencyType = huiluCostcurrencyEnum.stone, currencyValue = 5 };
        using var game = new TwoRoles(new HuiluDefine { ID = 0, cost = [new() { itemId = 3, itemNum = 7 }, money] },
            new HuiluDefine { ID = 777, cost = [new() { itemId = 3, itemNum = 9 }] });
        game.Rows.GetConfig().reHeatingItem = [new() { itemId = 4, itemNum = 1 }, new() { itemId = 4, itemNum = 2 }];
        // Picture 777 has its own row, which wins whatever the stars. Picture 778 falls back to
        // row 0, where the item is replaced by the one for its stars and the money stays. No stars
        // takes the first entry, two stars the second.
        Assert.Equal(price, string.Join(", ", game.Rows.ReheatingOf(image, stars)!.cost
            .Select(part => part.itemId > 0 ? $"{part.itemNum} of {part.itemId}" : $"{part.currencyValue} stones")));
    }

    [Fact]
    public void Fuses()
    {
        using var game = new TwoRoles(new MonsterDefine { ID = 1, petType = 0 }, new MonsterDefine { ID = 2, petType = 8 },
            new MonsterDefine { ID = 3, petType = 29 }, new MonsterDefine { ID = 2008 }, new MonsterDefine { ID = 2011 });
        var table = Singleton<PetMixInfo>.Instance;
        Assert.Equal(2008, table.GetPetFusionCode(new() { petId = 1, earth = 10 }, new() { petId = 2, fire = 10 }));
        // Pet 3's type can't be fused, which is told by -1.
        Assert.Equal(-1, table.GetPetFusionCode(new() { petId = 1 }, new() { petId = 3 }));
        // Where the elements allow two results, one is drawn at random. Sixty draws make it next
        // to impossible that either stays unseen; GetPetFusionKinds below gives both without
        // drawing.
        Assert.Equal([2008, 2011],
            Enumerable.Range(0,
                60).Select(_ => table.GetPetFusionCode(new() { petId = 1, earth = 1, wind = 1 }, new() { petId = 2, water = 1 }))
                    .Distinct().Order());
        Assert.Equal([2008, 2011], PetMixInfo.GetPetFusionKinds(new() { petId = 1, earth = 1, wind = 1 }, new() { petId = 2, water = 1 })
            .Select(kind => kind.ID).Order());
        Assert.All(table.PetTable, row => Assert.Equal(PetMixInfo.MAXTABLE_X, row.Length));
    }

    [Theory]
    [InlineData(30, 0, 0, 70, "<sprite n=ee_Icon_22_0 w=26 h=24>3 <sprite n=ee_Icon_22_2 w=26 h=24>7 ")]
    [InlineData(-10, 5, 0, 0, "<sprite n=ee_Icon_22_3 w=26 h=24>0 ")]
    public void Elements(long earth, long water, long fire, long wind, string text)
    {
        using var game = new TwoRoles();
        // Values are shown in tenths and rounded down, so 5 appears as 0, while zero and negative
        // ones are left out. The icon numbers don't follow the order of the arguments: wind is 2
        // and water is 3.
        Assert.Equal(text, Pets.getPetSx(new() { earth = earth, water = water, fire = fire, wind = wind }));
    }

    [Fact]
    public void PartnersStayUntilTheyChange()
    {
        using var game = new TwoRoles();
        Push(new Partner_PartnerInfo.request { partnerInfo = new() { [9] = new() { partnerId = 9, partnerLevel = 4 } } }, Other);
        var arg = Push(new Partner_PartnerInfo.request
        {
            partnerInfo = new() { [7] = new() { partnerId = 7 }, [9] = new() { partnerId = 9, isBattle = true } },
        }, Other);
        // The message names both partners, the new one and the changed one. Partner 9 came without
        // a level this time and keeps its 4.
        Assert.Equal([7, 9], arg!.partnerIds);
        Assert.Equal((0, 4, true), (Me.partnerInfos.Count, Of(Other).partnerInfos[9].partnerLevel, Of(Other).partnerInfos[9].isBattle));
    }
}
