namespace Server;

/// <summary>Roles that stay in the world while nobody plays them, and go on by their rules as long as they have time for it.</summary>
internal sealed class Away(World world) : Topic(world)
{
    /// <summary>What a thing that gives more time is used with.</summary>
    internal const long Hourglass = 1085;

    private const double Step = 5;
    private const long StepsOfRest = 10;

    private double _passed;

    /// <summary>The client then leaves with all roles, so all of them stay.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Stay(Player player, NewRole_RoleAfk.request q)
    {
        var sleepers = World.Roles.Of(player).Where(p => p.Online && HasTime(p)).ToList();
        foreach (var one in sleepers)
        {
            one.Role.isAfk = true;
            one.BeforeAway = (one.Victories, one.Role.level, one.Role.exp);
            one.Show(new() { rid = one.Role.rid, isAfk = true, status = one.Role.status });
        }

        sleepers.ForEach(World.Teams.LetSleep);

        if (!player.Role.isAfk)
            yield return Tell(TextId.NoIdleTimeLeft);
        yield return new NewRole_RoleAfk.response { isOK = player.Role.isAfk };
    }

    internal override void Pass(double seconds)
    {
        _passed += seconds;
        if (_passed < Step)
            return;
        var whole = (long)_passed;
        _passed -= whole;
        foreach (var player in Players.Values.Where(p => p.IsAlone).ToList())
        {
            if (!player.Buffs.Exists(buff => buff.isAfkTime))
                player.Role.offLineTime -= Math.Min(whole, player.Role.offLineTime);
            if (!HasTime(player))
                Return(player);
            else if (!MustRest(player))
                World.Wild.Attend(player);
        }
    }

    /// <summary>Nobody feeds a role that was beaten, nor its pet: they sit down until they can fight again.</summary>
    private static bool MustRest(Player player)
    {
        var (role, pet) = (player.Role, Battles.PetOf(player));
        if (!IsFree(player) || role.hp * 2 >= role.hpMax && (pet == null || pet.hp * 2 >= pet.hpMax))
            return false;
        role.hp = Math.Min(role.hpMax, role.hp + role.hpMax / StepsOfRest);
        if (pet != null)
            pet.hp = Math.Min(pet.hpMax, pet.hp + pet.hpMax / StepsOfRest);
        return true;
    }

    /// <summary>Whoever comes back, or has no more time, was away until now. He hears what it has brought once he is there.</summary>
    internal void Return(Player player)
    {
        if (!player.Role.isAfk)
            return;
        player.Role.isAfk = player.IsAlone = false;
        player.Leave();
        var (victories, level, exp) = player.BeforeAway;
        var learned = player.Role.exp - exp;
        for (; level < player.Role.level; level++)
            learned += World.Levels.NextLevel(level);
        if (player.Victories > victories)
            player.Untold.Add(Tell(TextId.WonWhileAway, $"{player.Victories - victories}", $"{learned}"));
    }

    /// <summary>Everybody gets some time each day, and more with a month or season card, or a high war order.</summary>
    internal void BeginDay(Player player)
    {
        const long minute = 60;
        var (role, config) = (player.Role, Tables?.GetConfig());
        var daily = role.jiCardTime > Now ? config?.jiCardAfkTime * minute : role.monthCardTime > Now
            ? config?.monthCardAfkTime * minute
            : config?.afkInfo.Where(row => row.trans < role.trans || row.trans == role.trans && row.level <= role.level)
                .Max(row => (long?)row.value);
        if (role.monthCardTime > Now)
            player.Last(Player.MonthCard, role.monthCardTime);
        if (role.jiCardTime > Now)
            player.Last(Player.SeasonCard, role.jiCardTime);
        // The time of each day is used up before what hourglasses have added.
        player.BoughtAway = Math.Min(player.BoughtAway, role.offLineTime);
        Extend(player, (daily ?? 0) + minute * World.WarOrder.Gain(player, PassPrivilege.MinutesAway) + player.BoughtAway
            - role.offLineTime);
    }

    internal static long TurnHourglass(Player player, long seconds)
    {
        player.BoughtAway += Math.Max(0, seconds);
        return Extend(player, seconds);
    }

    internal static long Extend(Player player, long seconds)
    {
        if (seconds <= 0)
            return Uses.NotUsed;
        player.Role.offLineTime += seconds;
        player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = player.Role.rid, offLineTime = player.Role.offLineTime } });
        return 1;
    }

    /// <summary>A role that may uses up an hourglass when its time is over.</summary>
    private bool HasTime(Player player)
    {
        if (player.Role.offLineTime <= 0 && player.Role.autoEatOffLineItem
            && player.Items.Values.FirstOrDefault(i => player.Belongings.WhyNot(i, Aim.Use) == 0
                && Tables?.GetItemByID(i.itemId, null)?.scripts.Contains((int)Hourglass) == true) is { } item)
        {
            TurnHourglass(player, Uses.NumberIn(Tables!.GetItemByID(item.itemId, null)!.arg, 0));
            World.Bag.Take(player, item, 1);
        }

        return player.Role.offLineTime > 0;
    }
}

public sealed partial class Player
{
    /// <summary>Stays in the world without its player. Whoever only says that he goes, and plays on, has nothing of it.</summary>
    internal bool IsAlone;

    internal (long Victories, long Level, long Exp) BeforeAway;

    /// <summary>Seconds of its time away that don't end with the day.</summary>
    [Kept] internal long BoughtAway;
}
