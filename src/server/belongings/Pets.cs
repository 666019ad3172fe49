namespace Server;

/// <summary>What a role does with the pets that it carries.</summary>
public sealed class Pets(World world) : Topic(world)
{
    internal const int Most = Belongings.MostPets;

    /// <summary>Some pets are met in a look of their own.</summary>
    private const int DressedOneIn = 4;
    private const int MostRemembered = 100;
    private const long LearntSkill = 36;

    public PetInfo Give(Player player, MonsterDefine kind, long level) => Give(player, Meet(kind, level));

    internal PetInfo Give(Player player, PetInfo pet)
    {
        if (!player.Pets.Values.Any(p => p.status == (long)PetStatus.BATTLE))
            pet.status = (long)PetStatus.BATTLE;
        Welcome(player, pet);
        if (pet.petSkinArr is [var born, ..] && Tables.GetPetSkinConfigByID((int)born) is { } look)
            player.Send(Tell(TextId.PetBringsLook, pet.name, BothScripts.Join(look.nameTn, look.nameCn)));
        return pet;
    }

    /// <summary>A new pet that belongs to nobody yet.</summary>
    internal PetInfo Meet(MonsterDefine kind, long level)
    {
        var pet = PetMaker.Make(kind, level);
        if (Tables.GetPetSkinNumberByID((int)kind.ID) is { skinArr: { Count: > 0 } looks } && Dice.Next(DressedOneIn) == 0)
            World.PetCare.ChangeLooks(pet, [looks[Dice.Next(looks.Count)]]);
        return pet;
    }

    /// <summary>Gives a pet the first place that is free, so that all stand where the
    /// player sees them; without one it comes by letter.</summary>
    internal void Welcome(Player player, PetInfo pet)
    {
        if (player.Pets.Count >= Most)
        {
            World.Gifts.Keep(player, [], [pet]);
            return;
        }

        (pet.petIndex, pet.uniqueIndex) = (Enumerable.Range(1, player.Pets.Count + 1).First(place => !player.Pets.ContainsKey(place)),
            ++player.PetsSoFar);
        Ready(pet);
        player.Pets[pet.petIndex] = pet;
        Tell(player, pet);
    }

    /// <summary>At the beginning of a battle all that have hatched may be called into it.</summary>
    internal static void Rally(Player player)
    {
        foreach (var pet in player.Pets.Values)
            Ready(pet);
        TellReadiness(player, player.Pets.Values);
    }

    private static void Ready(PetInfo pet) => pet.battleHp = pet.isFusionEgg ? 0 : Math.Max(1, pet.hp);

    /// <summary>Clients offer only those that have life left for the battle.</summary>
    internal static void TellReadiness(Player player, IEnumerable<PetInfo> pets) => player.Send(new Pet_PetInfo.request
    {
        petInfo = pets.Where(player.Pets.ContainsValue)
            .ToDictionary(pet => pet.petIndex, pet => new PetInfo { petIndex = pet.petIndex, battleHp = pet.battleHp }),
    });

    /// <summary>Its client shows a pet that was given, or caught by hand, once no battle is in the way.</summary>
    internal static void Present(Player player, PetInfo pet) => player.Send(Presented(pet));
    internal static Other_PetEffects.request Presented(PetInfo pet) => new() { petIndex = pet.petIndex };

    /// <summary>Everybody hears who has come by a rare pet.</summary>
    internal void Praise(TextId text, string owner, long kind)
    {
        if (Tables.GetMonsterByID(kind) is { quality: > 0 })
            World.Chat.Proclaim(text, (SystemPara.None, owner), (SystemPara.PetName, kind));
    }

    /// <summary>For pets that were there before each had a number.</summary>
    internal static void Number(Player player)
    {
        foreach (var pet in player.PetsSoFar == 0 ? player.Pets.Values.ToList() : [])
            pet.uniqueIndex = ++player.PetsSoFar;
    }

    internal void Lose(Player player, long index)
    {
        if (player.Pets.TryGetValue(index, out var pet))
            Lose(player, pet);
    }

    /// <summary>Gives a pet up for good, with the role or in a depot. What it carried stays.</summary>
    internal void Lose(Player player, PetInfo pet)
    {
        if (player.Pets.GetValueOrDefault(pet.petIndex) == pet)
            Release(player, pet);
        World.Growth.TakeBack(player, pet);
    }

    /// <summary>Pets that were set free can be called back for a while.</summary>
    private void Remember(Player player, PetInfo pet)
    {
        pet.uniqueIndex = player.SetFree.Select(p => p.uniqueIndex).DefaultIfEmpty().Max() + 1;
        player.SetFree.Insert(0, pet);
        if (player.SetFree.Count > MostRemembered)
            player.SetFree.RemoveAt(MostRemembered);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TellOfReleased(Player player, NewPet_GetPetRecycleInfo.request q)
    {
        var first = (int)Math.Clamp(q.beginIndex - 1, 0, MostRemembered);
        yield return new NewPet_GetPetRecycleInfo.response
        {
            isOK = true,
            allNum = player.SetFree.Count,
            petInfoList =
            [
                .. player.SetFree.Skip(first).Take((int)Math.Clamp(q.lastIndex - first, 0, MostRemembered))
                    .Select(pet => new NewPet_GetPetRecycleInfo.response.PetRecycleInfo
                {
                    uniqueIndex = pet.uniqueIndex, name = pet.name, level = pet.level, trans = pet.trans,
                    imageId = pet.ImageIn(Tables),
                    hpMax = pet.hpMax, physicalAttack = pet.physicalAttack, physicalDefense = pet.physicalDefense, agile = pet.agile,
                }),
            ],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> CallBack(Player player, NewPet_GetPetFromRecycle.request q)
    {
        var pet = player.SetFree.Find(p => p.uniqueIndex == q.uniqueIndex);
        var isOK = pet != null && player.Pets.Count < Most || Refuse(player, pet == null ? TextId.NothingThere : TextId.PetPlacesAreFull);
        if (isOK)
        {
            player.SetFree.Remove(pet!);
            (pet!.uniqueIndex, pet.status) = (0, (long)PetStatus.REST);
            Welcome(player, pet);
        }
        yield return new NewPet_GetPetFromRecycle.response { isOK = isOK };
    }

    [Rule(Needs.Peace | Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> Command(Player player, Pet_PetChangeStatus.request q)
    {
        var told = ChangeStatus(player, q);
        if (player.Pets[q.petIndex].status == q.status)
            World.Resting.Obey(player, player.Pets[q.petIndex]);
        return told;
    }

    internal IEnumerable<SprotoTypeBase> ChangeStatus(Player player, Pet_PetChangeStatus.request q)
    {
        var pet = player.Pets[q.petIndex];
        if (q.status is <= (long)PetStatus.MIN or >= (long)PetStatus.MAX)
            return [Tell(TextId.ActionFailed)];
        if (q.status == (long)PetStatus.BATTLE && pet.isFusionEgg)
            return [Tell(TextId.EggMustHatchFirst)];
        if (q.status == (long)PetStatus.RIDE && player.Belongings.WhyNotRide(pet) is not 0 and var fault)
            return [Tell(fault, pet.name)];
        var changed = new Dictionary<long, PetInfo> { [pet.petIndex] = pet };
        foreach (var other in player.Pets.Values.Where(p => p != pet && p.status == q.status && q.status != (long)PetStatus.REST))
        {
            other.status = (long)PetStatus.REST;
            changed[other.petIndex] = other;
        }

        var isAboutRiding = (long)PetStatus.RIDE is var ride && (pet.status == ride || q.status == ride);
        pet.status = q.status;
        if (isAboutRiding)
            World.Looks.ShowBody(player);
        var told = new Pet_PetInfo.request { petInfo = changed };
        if (q.status == (long)PetStatus.BATTLE && pet.level > player.Role.HighestLed)
            return [told, Tell(TextId.PetHoldsBack, pet.name, $"{player.Role.HighestLed}")];
        return q.status != ride || player.Role.ridePetImage == player.Belongings.MountFor(pet) ? [told]
            : [told, Tell(TextId.LookHidesMount, pet.name)];
    }

    [Rule(Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> Rename(Player player, Pet_ChangePetName.request q)
    {
        var (pet, name) = (player.Pets[q.petIndex], q.petName?.Trim() ?? "");
        if (name.Length > 0 && (!Spelling.Fits(name) || !Spelling.IsPlain(name) || !Spelling.IsSeen(name) || Names.IsOfSystem(name)))
            yield return Tell(TextId.LetterNameRules);
        else
        {
            pet.name = name.Length > 0 ? name : pet.isFusionEgg ? Tables.Both(TextId.PetEgg)
                : Tables.GetMonsterByID(pet.petId)?.Name ?? pet.name;
            Tell(player, pet);
            player.Fight?.TellOfNames(player);
        }

        yield return new Pet_ChangePetName.response();
    }

    [Rule(Needs.Peace | Needs.FreePet)]
    internal IEnumerable<SprotoTypeBase> SetFree(Player player, Pet_DropPet.request q)
    {
        var pet = player.Pets[q.petIndex];
        Lose(player, pet);
        Remember(player, pet);
        return [];
    }

    [Rule(Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> Lock(Player player, NewPet_NewPetLock.request q)
    {
        var pet = player.Pets[q.petIndex];
        pet.petLock = pet.petLock == 0 ? 1 : 0;
        Tell(player, pet);
        return [new NewPet_NewPetLock.response { isOK = true }];
    }

    [Rule(Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> Forget(Player player, Pet_ForgetPetSkill.request q)
    {
        // The field is called after the skill and holds its place.
        var pet = player.Pets[q.petIndex];
        PetCare.SettleSkills(pet, Tables);
        var there = pet.skills.OrEmpty().FindAll(s => s.skillPos == q.skillId);
        var skill = there.Find(s => s.skillType == PetMaker.Taught);
        if (skill != null)
            pet.skills!.Remove(skill);
        pet.score = PetMaker.Score(pet);
        Tell(player, pet);                                                 // settling may have changed its skills as well
        if (skill == null)
            return [Tell(there.Count > 0 ? TextId.SkillIsInborn : TextId.NothingThere)];
        return [Tell(TextId.SkillForgotten, Tables.GetSkillBattleByID(skill.BattleId)?.Name ?? "")];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Forget(Player player, Role_ForgetRoleSkill.request q)
    {
        var role = player.Role;
        if (!(role.skills?.RemoveAll(s => s.skillId == q.skillId) > 0))
            return [Tell(TextId.NothingThere)];
        player.SkillsForgotten.Add(q.skillId);
        return [player.Changed(new() { skills = role.skills })];
    }

    /// <summary>All of it, or what has changed. Of one that has gone meanwhile nothing is told: its client would take it for a new
    /// one.</summary>
    internal static void Tell(Player player, PetInfo pet)
    {
        if (!player.Pets.TryGetValue(pet.petIndex, out var held) || held != pet && pet.petId > 0)
            return;
        pet.lightEffectId = Looks.LightOf(pet.petStar, Growth.MostStars);
        player.Send(new Pet_PetInfo.request { petInfo = new() { [pet.petIndex] = pet } });
    }

    internal static void Learn(Player player, PetInfo pet, long skill, long level)
    {
        // A better form stands where the player has put the former.
        var place = pet.skills.OrEmpty().Find(s => s.skillId == skill)?.skillPos ?? 0;
        pet.skills = [.. pet.skills.OrEmpty().Where(s => s.skillId != skill),
            new() { skillId = skill, skillLevel = level, skillType = PetMaker.Taught, skillPos = place }];
        pet.score = PetMaker.Score(pet);
        Tell(player, pet);
        player.Send(new System_CommonNotify.request
        {
            notifyType = LearntSkill,
            notifyArg = new() { petIndex = pet.petIndex, skillId = skill, skillLevel = level },
        });
    }

    /// <summary>Out of the role's hands; what becomes of it is the caller's.</summary>
    internal void Release(Player player, PetInfo pet)
    {
        player.Pets.Remove(pet.petIndex);
        World.Resting.Forget(player, pet);
        player.Send(new Pet_PetInfo.request
        {
            petInfo = new() { [pet.petIndex] = new() { petIndex = pet.petIndex, petId = Strays.Gone } },
        });
        if (pet.status == (long)PetStatus.RIDE)
            World.Looks.ShowBody(player);
    }
}

public sealed partial class Player
{
    /// <summary>Pets that the role has set free, the last first.</summary>
    [Kept] public readonly List<PetInfo> SetFree = [];

    /// <summary>Numbers each pet that comes into the bag, so that settings can name it wherever it stands.</summary>
    [Kept] internal long PetsSoFar;
}
