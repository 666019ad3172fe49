using System.Diagnostics;

namespace Server;

/// <summary>Roles that stay in the world while nobody plays them, and go on by their rules as long as they have time for it.</summary>
internal sealed class Away(World world) : Topic(world)
{
    /// <summary>What a thing that gives more time is used with.</summary>
    internal const long Hourglass = 1085;

    private const double Step = 5;
    private const long StepsOfRest = 10, LongestGap = 120, ShortGap = 600;

    /// <summary>How much of each pass goes by with what sleepers have missed: little while others wait for it, and most of it while
    /// nobody is there yet.</summary>
    private const double ShareOfPass = 0.2, ShareOfQuietPass = 0.8;

    /// <summary>How many seconds a player waits for it at his login. What is left then costs him no time either.</summary>
    private const double LongestWait = 3;

    /// <summary>The time of all sleepers before it has gone by for them, or is owed to them.</summary>
    [Kept("AwayUntil")] private long _until;

    private double _passed;

    /// <summary>The client then leaves with all roles, so all of them stay.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Stay(Player player, NewRole_RoleAfk.request q)
    {
        var sleepers = HasTime(player) ? World.Roles.Of(player).Where(p => p.Hears && HasTime(p)).ToList() : [];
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
        CountGap();
        var share = Players.Values.Any(player => player.Hears) ? ShareOfPass : ShareOfQuietPass;
        MakeUp(Players.Values.Where(player => player.Missed > 0), TimeSpan.FromSeconds(seconds * share));
        _passed += seconds;
        if (_passed < Step)
            return;
        var whole = (long)_passed;
        _passed -= whole;
        foreach (var player in Players.Values.Where(p => p is { IsAlone: true, Missed: 0 }).ToList())
        {
            Spend(player, whole);
            if (!HasTime(player))
                WakeUp(player);
            else if (!MustRest(player))
                World.Wild.Attend(player);
        }
    }

    /// <summary>Whether a server that begins anew was still running minutes ago: those who were playing come back at once.</summary>
    internal bool IsShortGap => Now - _until < ShortGap;

    /// <summary>Whoever slept when the server ended sleeps on.</summary>
    internal void Restore()
    {
        foreach (var player in Players.Values.Where(player => player.IsAlone))
            player.Role.isAfk = player.Online = true;
    }

    /// <summary>Time in which the server didn't run, or the machine slept.</summary>
    private void CountGap()
    {
        var gap = _until == 0 ? 0 : Now - _until;
        _until = Now;
        if (gap < LongestGap)
            return;
        foreach (var player in Players.Values.Where(player => player.IsAlone))
            player.Missed += gap;
    }

    private static void Spend(Player player, long seconds)
    {
        if (!player.Buffs.Exists(buff => buff.isAfkTime))
            player.Role.offLineTime -= Math.Min(seconds, player.Role.offLineTime);
    }

    /// <summary>Lets roles fight at once for the time that they have missed, as far as there is patience for it. Those who follow
    /// others have nothing but their battles.</summary>
    private void MakeUp(IEnumerable<Player> sleepers, TimeSpan patience)
    {
        var begin = Stopwatch.GetTimestamp();
        foreach (var player in sleepers.OrderBy(player => player.IsFollowing))
        {
            // Others may still fight beside it.
            while (player.Missed > 0 && player.Fight?.Players.All(fighter => fighter.IsAlone) != false
                && Stopwatch.GetElapsedTime(begin) < patience)
            {
                if (!HasTime(player))
                {
                    WakeUp(player);
                    break;
                }

                if (!MustRest(player))
                    World.Wild.Attend(player);
                var (spent, together) = (Step, new List<Player> { player });
                if (player.Fight is { } fight)
                {
                    together = [.. fight.Players];
                    Battles.SeeOut(fight);
                    spent = Math.Ceiling(fight.Lasted / Step) * Step;
                }

                foreach (var fighter in together)
                {
                    fighter.Missed = Math.Max(0, fighter.Missed - spent);
                    Spend(fighter, (long)spent);
                }
            }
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

    /// <summary>Whoever comes back hears what his time away has brought once he is there.</summary>
    internal void Return(Player player)
    {
        CountGap();
        MakeUp(player.Team ?? [player], TimeSpan.FromSeconds(LongestWait));
        WakeUp(player);
        var ((victories, level, exp), (defeats, stones)) = (player.BeforeAway, player.LostAway);
        player.BeforeAway = default;
        player.LostAway = default;
        if (defeats > 0)
            player.TellLater(Tell(TextId.LostWhileAway, $"{defeats}", $"{stones}"));
        if (level == 0 || player.Victories <= victories)
            return;
        var learned = World.Levels.Learned((level, exp), (player.Role.level, player.Role.exp));
        // Whoever has the highest level learns nothing more.
        player.TellLater(learned > 0 ? Tell(TextId.WonWhileAway, $"{player.Victories - victories}", $"{learned}")
            : Tell(TextId.WonWhileAwayGrown, $"{player.Victories - victories}"));
    }

    private static void WakeUp(Player player)
    {
        player.Missed = 0;
        if (!player.Role.isAfk)
            return;
        // What it still fights alone belongs to its time away, and to what is told of that.
        if (player is { IsAlone: true, Fight: { Players: [_] } fight })
            Battles.SeeOut(fight);
        player.Role.isAfk = player.IsAlone = false;
        player.Leave();
    }

    /// <summary>Everybody gets some time each day, and more with a month or season card, or a high war order.</summary>
    internal void BeginDay(Player player)
    {
        const long minute = 60;
        var (role, config) = (player.Role, Tables.GetConfig());
        var daily = role.jiCardTime > Now ? config.jiCardAfkTime * minute : role.monthCardTime > Now
            ? config.monthCardAfkTime * minute
            : config.afkInfo.Where(row => row.trans < role.trans || row.trans == role.trans && row.level <= role.level)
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
        player.TellSelf(new() { offLineTime = player.Role.offLineTime });
        return 1;
    }

    /// <summary>A role that may uses up an hourglass when its time is over.</summary>
    private bool HasTime(Player player)
    {
        if (player.Role.offLineTime <= 0 && player.Role.autoEatOffLineItem
            && player.Items.Values.FirstOrDefault(i => player.Belongings.WhyNot(i, Aim.Use) == 0
                && Tables.GetItemByID(i.itemId)?.scripts.Contains((int)Hourglass) == true) is { } item)
        {
            TurnHourglass(player, Uses.NumberIn(Tables.GetItemByID(item.itemId)!.arg, 0));
            World.Bag.Take(player, item, 1);
        }

        return player.Role.offLineTime > 0;
    }
}

public sealed partial class Player
{
    /// <summary>Stays in the world without its player. Whoever only says that he goes, and plays on, has nothing of it.</summary>
    [Kept] internal bool IsAlone;

    /// <summary>How it stood then, until its player has come back.</summary>
    [Kept] internal (long Victories, long Level, long Exp) BeforeAway;

    [Kept] internal (long Battles, long Stones) LostAway;

    /// <summary>Seconds that it still has to go on for at once.</summary>
    [Kept] internal double Missed;

    /// <summary>Seconds of its time away that don't end with the day.</summary>
    [Kept] internal long BoughtAway;
}
