namespace Server;

// A lost line is no farewell: the team waits for a while.
public sealed partial class Teams
{
    /// <summary>In seconds. A line that soon stands again is nobody's concern.</summary>
    private const int UntilMissed = 3, Patience = 30;

    /// <summary>For whoever has closed the game and brings his roles in again, one after the other. Nobody else has to wait.</summary>
    private const int PatienceWithOwn = 150;

    /// <summary>A member has lost its line.</summary>
    internal static void Miss(Player player)
    {
        player.SecondsLost = 0;
        if (player.Team is not { } team)
            return;
        if (!Battles.HasSteppedAside(player))
            player.Role.teamStatus = (long)TeamStatus.LOGOUT;
        ShowPlaces(team);
    }

    private void MissOthers()
    {
        foreach (var player in Players.Values.Where(player => player is { Team: not null, Online: false }).ToList())
        {
            // It ends with the first of them who leaves, if nobody else is there.
            if (player.Team is not { } team)
                continue;
            // Nobody stands behind a role that isn't there while the player looks for the others, nor while these go on through a cave,
            // in which he finds them again.
            var isExpected = IsOfOnePlayer(team) || World.Dungeons.IsUnderWay(player);
            // They stay together until the first of them is back, perhaps days later, and he waits for the others.
            if (isExpected && !team.Exists(IsAwake))
            {
                (player.SecondsLost, player.MissedSince) = (0, null);
                continue;
            }

            player.SecondsLost++;
            if (player.SecondsLost == UntilMissed)
                TellOthers(player, TextId.MateLostLine);
            if (isExpected && !IsAwaited(player) && Leads(player) && team.Find(IsAwake) is { } heir)
                HandOver(team, heir);
            if (player.SecondsLost >= (isExpected ? PatienceWithOwn : Patience))
                Leave(player);
        }

        // Whoever has come in as a follower of one who sleeps may be about to wake him, too.
        foreach (var sleeper in Players.Values.Where(player => player is { Team: not null, IsAlone: true }))
        {
            sleeper.SecondsLost = Leads(sleeper) && sleeper.Team!.Exists(IsAwake) ? sleeper.SecondsLost + 1 : 0;
            if (!Leads(sleeper) || sleeper.SecondsLost >= Patience)
                LetSleep(sleeper);
        }
    }

    /// <summary>The others stand still for a member who has lost his line. A battle may have waited for him already.</summary>
    internal static bool IsAwaited(Player member) => member is { Online: false, IsMissed: false, SecondsLost: < Patience };

    private bool IsOfOnePlayer(List<Player> team) => team.FindAll(member => !member.IsScripted) is { Count: > 1 } roles
        && roles.TrueForAll(member => World.Friends.UidOf(member) == World.Friends.UidOf(roles[0]));

    /// <summary>A role comes in, and takes its place again if its team has waited.</summary>
    internal void Reunite(Player player)
    {
        if (player is not { Online: false, Team: { } team })
            return;
        if (!Battles.HasSteppedAside(player))
        {
            player.Role.teamStatus = (long)(Leads(player) ? TeamStatus.LEADER : TeamStatus.MEMBER);
            if (player.IsFollowing)
                Call(player, team[0], isWithHim: true);
        }

        ShowPlaces(team);
        if (player.SecondsLost >= UntilMissed)
            TellOthers(player, Battles.HasSteppedAside(player) ? TextId.MateIsBackOnline : TextId.CameBackToTeam);
    }

    /// <summary>After a restart of the server all have lost their lines, and only sleepers go on as before. The people of the sample world
    /// have gone their ways.</summary>
    internal void Restore()
    {
        foreach (var mates in Players.Values.Where(player => player.Role.teamIndex > 0).GroupBy(player => player.Role.teamIndex).ToList())
        {
            List<Player> team = [.. mates.OrderBy(member => member.Role.teamPos)];
            _lastTeam = Math.Max(_lastTeam, mates.Key);
            team.ForEach(member => member.Team = team);
            var former = team[0].Role.teamRids.OrEmpty();
            if (DriverAmong(former) != null || team.Count == 1 && former.Count > 1)
                team[0].TellLater(EndOf(former));
            if (team.Count > 1)
                team.FindAll(member => !member.IsAlone).ForEach(Miss);
            else
                TakeOut(team[0]);
        }
    }

    /// <summary>What somebody reads who comes back when his team is gone: whoever waited for a carriage had no other.</summary>
    private Other_SystemTip.request EndOf(IEnumerable<long> team) =>
        DriverAmong(team) is { } driver ? Tell(TextId.RideIsGone, driver.Name) : Tell(TextId.TeamDissolved);

    private NpcDefine? DriverAmong(IEnumerable<long> team) => team.Where(rid => !Players.ContainsKey(rid))
        .Select(rid => Tables.GetNpcByID(rid)).FirstOrDefault(someone => someone?.airBusWay.OrEmpty().Count > 0);

    /// <summary>Whoever sleeps goes on by himself, unless his leader does, too.</summary>
    internal void LetSleep(Player player)
    {
        if (player.Team is not { } team)
            return;
        if (Leads(player) && team.Find(IsAwake) is { } awake)
            HandOver(team, awake);
        if (!team[0].Role.isAfk && Battles.GoesAlong(player))
            StepOut(player, StatusWithout(player));
    }

    /// <summary>Of a member who isn't there. Only who sleeps beside others decides himself whether he goes after them.</summary>
    private TeamStatus StatusWithout(Player member) =>
        member.Online && !IsOfOnePlayer(member.Team!) ? TeamStatus.AFK : TeamStatus.LOGOUT;

    internal static bool IsAwake(Player member) => member is { IsScripted: false, Online: true, Role.isAfk: false };

    private static void TellOthers(Player about, TextId news) =>
        about.Team!.FindAll(member => member != about).ForEach(member => member.Send(Tell(news, about.Role.name ?? "")));
}

public sealed partial class Player
{
    internal int SecondsLost;
}
