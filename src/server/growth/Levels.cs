namespace Server;

/// <summary>What roles and pets learn, and the watches that some pets must have kept before they grow on.</summary>
internal sealed partial class Levels(World world) : Topic(world)
{
    private const int LifePerLevel = 14, MagicPerLevel = 8, PointsPerLevel = 4;

    /// <summary>Experience for a role and those of its pets that were there.</summary>
    internal void Learn(Player player, long exp, IEnumerable<PetInfo> pets)
    {
        var role = player.Role;
        var (had, level) = (role.exp, role.level);
        GainExperience(player, exp);
        foreach (var pet in pets)
            Teach(player, pet, exp);

        var news = new RoleAttr
        {
            rid = role.rid,
            exp = role.exp,
            nextExp = role.nextExp,
            level = role.level,
            stone = role.stone,
            potentialPoint = role.potentialPoint,
            hpMax = role.hpMax,
            mpMax = role.mpMax,
            physicalAttack = role.physicalAttack,
            physicalDefense = role.physicalDefense,
            agile = role.agile,
        };
        if (role.level > level)
        {
            // As for pets, the sum before it has turned into levels.
            player.TellSelf(new() { exp = had + exp, level = role.level });
            (news.hp, news.mp) = (role.hp, role.mp);
            TellOfLevel(player);
            World.Partners.Welcome(player, level);
        }

        player.Send(new Role_RoleInfo.request { roleAttr = news });
    }

    /// <summary>What lies between two states of a role. Some of it has turned into levels.</summary>
    internal long Learned((long Level, long Exp) before, (long Level, long Exp) now)
    {
        for (; before.Level < now.Level; before.Level++)
            now.Exp += NextLevel(before.Level);
        return now.Exp - before.Exp;
    }

    internal long NextLevel(long level) => Tables.GetExpByID((int)level)?.exp ?? long.MaxValue;

    private void GainExperience(Player player, long exp)
    {
        var (role, before) = (player.Role, player.Role.level);
        role.exp += exp;
        for (; role.exp >= NextLevel(role.level) && role.level < Tables.HighestLevel; Rise(role, 1))
            role.exp -= NextLevel(role.level);
        if (role.level >= Tables.HighestLevel)
            role.exp = 0;

        role.nextExp = NextLevel(role.level);
        World.Equipment.Strengthen(player);
        if (role.level <= before)
            return;
        World.Points.Spend(player);
        Refresh(role);
    }

    /// <summary>Also for what points spent on the new levels have added.</summary>
    private static void Refresh(RoleAttr role) => (role.hp, role.mp) = (role.hpMax, role.mpMax);

    private static void Rise(RoleAttr role, long levels)
    {
        role.level += levels;
        (role.hpMax, role.mpMax) = (role.hpMax + levels * LifePerLevel, role.mpMax + levels * MagicPerLevel);
        role.potentialPoint = Math.Max(0, role.potentialPoint + levels * PointsPerLevel);
    }

    /// <summary>As if the role had learned, or forgotten, all that lies between two levels.</summary>
    internal bool Set(Player player, long level)
    {
        if (Tables.GetExpByID((int)level) == null)
            return false;
        var role = player.Role;
        var levels = level - role.level;
        role.exp = 0;
        Rise(role, levels);
        if (levels > 0)
            World.Points.Spend(player);
        Learn(player, 0, []);
        Refresh(role);
        player.TellSelf(new() { hp = role.hp, mp = role.mp });
        TellOfLevel(player);
        return true;
    }

    private void TellOfLevel(Player player)
    {
        player.Show(new() { rid = player.Role.rid, level = player.Role.level });
        World.Friends.TellFriends(player);
        if (School(player) is not { Count: > 0 } news)
            return;
        BattleRules.FollowSkills(player);
        var role = player.Role;
        player.TellSelf(new() { skills = role.skills, autoCmdArgEx = role.autoCmdArgEx, petAutoCmdArgEx = role.petAutoCmdArgEx });
        news.ForEach(player.Send);
    }

    /// <summary>Clients tell what was learned from how far the experience has risen, so
    /// they hear the sum before it has turned into levels.</summary>
    internal void Teach(Player player, PetInfo pet, long exp)
    {
        var (had, level) = (pet.exp, pet.level);
        GainExperience(pet, exp);
        if (pet.level > level)
            Pets.Tell(player, new() { petIndex = pet.petIndex, exp = had + exp, level = pet.level });
        Pets.Tell(player, pet);
        if (pet.level > level && pet.WaitsForWatch)
            player.Send(Tell(TextId.PetWaitsForWatch, pet.name, $"{pet.level}"));
    }

    private void GainExperience(PetInfo pet, long exp)
    {
        pet.exp += exp;
        World.Growth.LearnAsStar(pet, exp);
        pet.levelUpLimit = pet.WatchesIn(Tables);
        while (pet.exp >= NextLevel(pet.level) && !pet.WaitsForWatch && pet.level < HighestOf(pet))
        {
            pet.exp -= NextLevel(pet.level);
            PetMaker.Grow(pet, pet.level + 1);
        }

        if (pet.level >= HighestOf(pet))
            pet.exp = 0;
    }

    private long HighestOf(PetInfo pet) => Tables.GetConfig().HighestPetLevel(pet.trans);

    [Rule(Needs.Peace | Needs.OwnWay | Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> GoOnWatch(Player player, NewPet_MMWatchSceneFly.request q)
    {
        var pet = player.Pets[q.petIndex];
        var watch = pet.WaitsForWatch ? Tables.GetMMWatchByID(pet.level)?.WatchInfo : null;
        yield return new NewPet_MMWatchSceneFly.response
        {
            isOK = watch != null || Refuse(player, TextId.PetIsNotWaiting),
            petIndex = q.petIndex,
        };
        if (watch == null)
            yield break;
        // From one watch to the next the way home stays the same.
        var home = player.BeforeWatch is { Map: > 0 } before ? before : World.Melees.WayBack(player);
        World.Walking.Travel(player, watch.map, watch.x, watch.y);
        player.BeforeWatch = home;
    }

    [Rule(Needs.Peace | Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> EndWatch(Player player, NewPet_MMWatchSceneFlyOver.request q)
    {
        var pet = player.Pets[q.petIndex];
        var isOK = !pet.WaitsForWatch ? Refuse(player, TextId.PetIsNotWaiting)
            : Tables.GetMMWatchByID(pet.level)?.WatchInfo?.map == player.Role.map
                || Refuse(player, TextId.PetMustWatchFirst, pet.name, $"{pet.level}");
        if (isOK)
        {
            HaveWatched(player, pet);
            if (player is { IsFollowing: false, BeforeWatch: { Map: > 0 } before })
                World.Walking.Travel(player, before.Map, before.X, before.Y);
            player.BeforeWatch = default;
        }

        yield return new NewPet_MMWatchSceneFlyOver.response { isOK = isOK, petIndex = q.petIndex };
    }

    /// <summary>Others can be paid to keep watch.</summary>
    [Rule(Needs.OwnPet)]
    internal IEnumerable<SprotoTypeBase> PayForWatch(Player player, NewPet_OneKeyMMWatch.request q)
    {
        var pet = player.Pets[q.petIndex];
        var isOK = pet.WaitsForWatch && Tables.GetConfig().MMWatchOneKeyCost.ElementAtOrDefault((int)q.costIndex - 1) is { } price
            ? World.Bag.Pay(player, [price]) : Refuse(player, TextId.PetIsNotWaiting);
        if (isOK)
            HaveWatched(player, pet);
        yield return new NewPet_OneKeyMMWatch.response { isOK = isOK, petIndex = q.petIndex };
    }

    /// <summary>What the pet has learned while it waited counts now.</summary>
    private void HaveWatched(Player player, PetInfo pet)
    {
        var level = pet.level;
        pet.levelUpLimit = [.. pet.levelUpLimit!.Skip(1).DefaultIfEmpty()];
        GainExperience(pet, 0);
        Pets.Tell(player, pet);
        player.Send(pet.level > level ? Tell(TextId.PetHasWatched, pet.name, $"{pet.level}") : Tell(TextId.PetMayGrowOn, pet.name));
    }
}

public sealed partial class Player
{
    /// <summary>Where the role was before it went on a watch; nowhere once it has left that by another way.</summary>
    [Kept] internal (long Map, long X, long Y) BeforeWatch;
}
