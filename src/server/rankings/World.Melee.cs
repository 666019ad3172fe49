/*
 * Holds the melee open, pairs off those inside each round, and keeps the results. The first player
 * to join through JoinOrLeave creates _melee; PassMelee then starts a round whenever _nextRound is
 * reached, and Meet sets up the single fights, whose ends are counted by Count. When the time is
 * over and nobody inside is fighting, EndMelee files the melee under Melees and sends everyone
 * home. Whoever has an InMelee other than None is inside. Townspeople on the list of fighters get
 * their results by dice.
 */
namespace Server;

// The melee: for half of each hour whoever likes meets others on a map of its own, round after round.
public sealed partial class World
{
    internal const long Hour = 3600, LengthOfMelee = 1800, LengthOfRound = 60;
    internal const int PeopleInMelee = 8, MostMelees = 20, OldMelees = 3;
    internal const long MeleeIsOver = 910024005, MeleeIsClosed = 910024006, Medal = 3017;

    /// <summary>Those that are over, the last one at the end.</summary>
    [Kept] public readonly List<Melee> Melees = [];

    internal Melee? _melee;
    private long _openUntil, _nextRound;

    /// <summary>Opens the melee at once, whatever the hour.</summary>
    public void OpenMelee(long seconds) => _openUntil = Now() + seconds;

    /// <summary>The one that is going on, or the next one.</summary>
    private (long Begin, long Over) TimesOfMelee
    {
        get
        {
            var now = Now();
            // A running melee keeps the times it began with; the reckoning below would jump to the
            // next hour once its half hour is over.
            if (_melee != null)
                return (_melee.Begin, _melee.Over);
            if (now < _openUntil)
                return (now, _openUntil);
            // At 1700 seconds past the hour the melee of this hour is meant, at 1900 that of the
            // next.
            var begin = now / Hour * Hour;
            begin += now < begin + LengthOfMelee ? 0 : Hour;
            return (begin, begin + LengthOfMelee);
        }
    }

    /// <summary>
    /// In the second half of an hour Begin lies ahead, so this is false unless a melee is running
    /// or was opened by hand.
    /// </summary>
    internal bool IsMeleeOpen => Now() >= TimesOfMelee.Begin;

    internal bool JoinOrLeave(Player player, long action, MeleeKind kind)
    {
        const int join = 1;
        if (action != join)
            return LeaveMelee(player);
        var map = (kind == MeleeKind.Newer ? Tables?.GetConfig()?.randomPkMap_New : Tables?.GetConfig()?.randomPkMap) ?? 0;
        // A player who is inside already is refused too, and has to leave before changing to the
        // other kind.
        if (!IsMeleeOpen || !IsFree(player) || player.InMelee != MeleeKind.None || GroundOf(map) is not { } ground)
        {
            player.Send(Tell(IsFree(player) ? MeleeIsClosed : Fighting));
            return false;
        }

        _melee ??= BeginMelee();
        LeaveTeam(player);
        // Whoever comes back during the same melee keeps the wins and damage from before.
        if (_melee.Fighters.TrueForAll(fighter => fighter.Rid != player.Role.rid))
            _melee.Fighters.Add(FighterOf(player));
        player.InMelee = kind;
        // The way back is noted just when the role moves, or it would lead to the melee's own map.
        if (player.Role.map != map)
        {
            player.BeforeMelee = (player.Role.map, player.Role.nowPos.x, player.Role.nowPos.y);
            var (x, y) = Somewhere(ground);
            Travel(player, map, x, y);
        }

        TellOfMelee(1);
        return true;
    }

    internal bool LeaveMelee(Player player)
    {
        // Nobody leaves in the middle of a fight.
        if (!IsFree(player))
            return false;
        player.InMelee = MeleeKind.None;
        var config = Tables?.GetConfig();
        // A role that has left the map by other means stays where it is.
        if (player.Role.map != config?.randomPkMap && player.Role.map != config?.randomPkMap_New)
            return true;
        // Without a noted place the role goes to the start.
        var (map, x, y) = player.BeforeMelee is { Map: > 0 } before ? before : (StartMap, StartX, StartY);
        Travel(player, map, x, y);
        return true;
    }

    internal Melee BeginMelee()
    {
        // Must be read while _melee is still empty, to get the times by the clock. The first round
        // comes after 15 seconds, not 60.
        var (begin, over) = TimesOfMelee;
        _nextRound = Now() + LengthOfRound / 4;
        return new() { Begin = begin, Over = over, Fighters = [.. Enumerable.Range(0, PeopleInMelee).Select(i => SomeoneIn((int)(begin / Hour) + i))] };
    }

    internal static MeleeFighter FighterOf(Player player) => new() { Rid = player.Role.rid, Name = player.Role.name ?? "", Family = player.Role.guildName ?? "", Image = player.Role.imageId, Ride = player.Role.ridePetImage };

    internal static MeleeFighter SomeoneIn(int number)
    {
        // Wraps round the known looks, so the hour's number can serve as a start; each hour the
        // group moves on by one.
        var at = number % _looks.Length;
        return new() { Rid = FirstTraveller + at, Name = _looks[at].Name, Family = _sampleFamilies[at % _sampleFamilies.Length].Name, Image = _looks[at].Image };
    }

    internal void PassMelee()
    {
        if (_melee is not { } melee)
            return;
        var now = Now();
        var inside = Players.Values.Where(p => p.InMelee != MeleeKind.None).ToList();
        // The end waits for fights still going on, and is tried again on the next pass. No new
        // round begins meanwhile.
        if (now >= melee.Over)
        {
            // Fights that have begun are fought to their end.
            if (inside.TrueForAll(IsFree))
                EndMelee(melee, inside);
            return;
        }

        if (now < _nextRound)
            return;
        _nextRound = now + LengthOfRound;
        // Fighters who aren't players win half the time and do 80 to 419 damage a round.
        foreach (var someone in melee.Fighters.Where(fighter => !Players.ContainsKey(fighter.Rid)))
            Count(someone, _dice.Next(2) == 0, _dice.Next(80, 420));
        // Shuffled, so that opponents change from round to round. Players who are offline or still
        // fighting sit this one out.
        var ready = new Queue<Player>(inside.Where(p => p.Online && IsFree(p)).OrderBy(_ => _dice.Next()));
        while (ready.TryDequeue(out var one))
        {
            if (ready.TryDequeue(out var other) && one.Role.map == other.Role.map)
                Meet(one, other);
            else
                Meet(one);
        }

        foreach (var player in inside)
        {
            player.Send(player.InMelee == MeleeKind.Newer
                ? new NewRandomPkRec_SendRandomPkLeftTurnTime.request { leftTime = LengthOfRound }
                : new RandomPkRec_SendRandomPkLeftTurnTime.request { leftTime = LengthOfRound });
        }
    }

    internal void Meet(Player one, Player? other = null)
    {
        // The first player stands at place 0, so Ended's isWon speaks for him and is turned round
        // for the other.
        var fight = new Fight(this, one.Role.map, Fight.Duel);
        Join(fight, one, 0, withTeam: false);
        if (other != null)
        {
            Join(fight, other, FirstLeaderPlace, withTeam: false);
        }
        else
        {
            // Without a second player, somebody of the same level steps in, with a pet if
            // Companion names one.
            var (name, image) = _looks[_dice.Next(_looks.Length)];
            fight.Add(Fighter.Of(name, image, one.Role.level, FirstLeaderPlace));
            if (Companion(LastFight) is { } pet)
                fight.Add(Fighter.Of(pet, one.Role.level, FirstWildPlace));
        }

        // Set before the fight begins. Each is credited with the harm done to the other side.
        fight.Ended = isWon =>
        {
            Count(one, isWon, fight.Harm(toBelow: false));
            if (other != null)
                Count(other, !isWon, fight.Harm(toBelow: true));
        };
        Begin(fight);
    }

    internal void Count(Player player, bool isWon, long damage)
    {
        // The medals, three for a win and one otherwise, don't depend on the fighter being found
        // on the list.
        if (_melee?.Fighters.Find(fighter => fighter.Rid == player.Role.rid) is { } fighter)
            Count(fighter, isWon, damage);
        Award(player, Medal, isWon ? 3 : 1);
        Achieve(player, Feat.Melee);
    }

    internal static void Count(MeleeFighter fighter, bool isWon, long damage) => (fighter.Wins, fighter.Damage) = (fighter.Wins + (isWon ? 1 : 0), fighter.Damage + damage);

    internal void EndMelee(Melee melee, List<Player> inside)
    {
        (_melee, _openUntil) = (null, 0);
        Melees.Add(melee);
        // The oldest stands at the front and goes first.
        if (Melees.Count > MostMelees)
            Melees.RemoveAt(0);
        foreach (var player in inside)
        {
            // The place counts from 1.
            player.Send(Tell(MeleeIsOver, $"{melee.Ranked.FindIndex(fighter => fighter.Rid == player.Role.rid) + 1}"));
            LeaveMelee(player);
        }

        TellOfMelee(0);
    }

    /// <summary>
    /// Sends both kinds of message to each player, whichever melee he has joined: 1 when somebody
    /// joins, 0 at the end.
    /// </summary>
    internal void TellOfMelee(long status)
    {
        foreach (var player in Players.Values)
        {
            player.Send(new RandomPkRec_RandomPkSendStatus.request { status = status });
            player.Send(new NewRandomPkRec_RandomPkSendStatus.request { status = status });
        }
    }

    /// <summary>What people tell of before any player has fought.</summary>
    internal List<Melee> PastMelees()
    {
        // Invented melees are stored like real ones, so they are made just once and drop out as
        // real ones follow.
        if (Melees.Count > 0)
            return Melees;
        // From three days ago to yesterday, which keeps the last one at the end. Starting numbers
        // lie 5 apart for eight people, so neighbouring days share three of them, such as 15 to
        // 17.
        for (var i = OldMelees; i > 0; i--)
        {
            var begin = (Today - i) * SecondsOfDay + 12 * Hour;
            var melee = new Melee { Begin = begin, Over = begin + LengthOfMelee, Fighters = [.. Enumerable.Range(0, PeopleInMelee).Select(n => SomeoneIn(n + 5 * i))] };
            foreach (var fighter in melee.Fighters)
                (fighter.Wins, fighter.Damage) = (_dice.Next(2, 18), _dice.Next(2000, 9000));
            Melees.Add(melee);
        }

        return Melees;
    }
}

/// <summary>There are two of them, each with messages and a map of its own.</summary>
internal enum MeleeKind { None, Older, Newer }

public sealed partial class Player
{
    /// <summary>
    /// Set on joining and cleared by LeaveMelee, which doesn't need it to bring a role back: it
    /// goes by the map.
    /// </summary>
    internal MeleeKind InMelee;

    /// <summary>Where the role came from.</summary>
    [Kept] internal (long Map, long X, long Y) BeforeMelee;
}
