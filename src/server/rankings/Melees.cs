namespace Server;

/// <summary>The melee: for half of each hour whoever likes meets others on a map of its own, round after round.</summary>
public sealed partial class Melees(World world) : Topic(world)
{
    private const long Hour = 3600, Length = 1800, Round = 60, LastCall = 3;
    private const int Strangers = 8, MostKept = 20, OldOnes = 3;
    private const long Medal = 3017;

    /// <summary>Those that are over, the last one at the end.</summary>
    [Kept("Melees")] public readonly List<Melee> Over = [];

    [Kept("CurrentMelee")] private Melee? _current;
    private long _openUntil, _nextRound;

    /// <summary>All melees that were over by then have been reported.</summary>
    [Kept("MeleesToldUntil")] private long _toldUntil;
    private bool _isToldOpen;

    /// <summary>Who has asked about it since he was told last.</summary>
    private readonly HashSet<Player> _curious = [];

    /// <summary>Opens the melee at once, whatever the hour.</summary>
    public void Open(long seconds) => _openUntil = Now + seconds;

    /// <summary>The one that is going on, or the next one.</summary>
    private (long Begin, long Over) Times
    {
        get
        {
            var now = Now;
            if (_current != null)
                return (_current.Begin, _current.Over);
            if (now < _openUntil)
                return (now, _openUntil);
            var begin = now / Hour * Hour;
            begin += now < begin + Length ? 0 : Hour;
            return (begin, begin + Length);
        }
    }

    /// <summary>The last fights may take longer than the melee.</summary>
    private bool IsOpen => Times is var (begin, over) && Now >= begin && Now < over;

    private bool JoinOrLeave(Player player, long action, MeleeKind kind)
    {
        const int join = 1;
        if (action != join)
        {
            var hasLeft = Leave(player);
            TellOfFighters();
            return hasLeft;
        }

        var map = MapOf(kind);
        if (!IsOpen || !IsFree(player) || player.InMelee != MeleeKind.None || World.GroundOf(map) is not { } ground)
            return Refuse(player, !IsFree(player) ? TextId.ForbiddenInBattle
                : player.InMelee != MeleeKind.None ? TextId.AlreadyInMelee : TextId.MeleeClosed);

        _current ??= Begin();
        World.Teams.Leave(player);
        if (_current.Fighters.TrueForAll(fighter => fighter.Rid != player.Role.rid))
            _current.Fighters.Add(FighterOf(player.Role));
        player.InMelee = kind;
        Battles.TakeInHand(player);
        if (player.Role.map != map)
        {
            player.BeforeMelee = WayBack(player);
            var (x, y) = World.People.Somewhere(ground);
            World.Walking.Travel(player, map, x, y);
        }

        TellOfFighters();
        return true;
    }

    private long MapOf(MeleeKind kind) =>
        kind == MeleeKind.Newer ? Tables.GetConfig().randomPkMap_New : Tables.GetConfig().randomPkMap;

    private bool Leave(Player player)
    {
        if (!IsFree(player))
            return Refuse(player, TextId.ForbiddenInBattle);
        player.InMelee = MeleeKind.None;
        var (map, x, y) = WayBack(player);
        if (map != player.Role.map)
            World.Walking.Travel(player, map, x, y);
        return true;
    }

    /// <summary>Where a role comes back to that goes somewhere for a while: an arena or a cave is left for good.</summary>
    internal (long Map, long X, long Y) WayBack(Player player)
    {
        var role = player.Role;
        return role.map != MapOf(MeleeKind.Older) && role.map != MapOf(MeleeKind.Newer)
            ? Tables.InTheOpen(role.map, role.nowPos.x, role.nowPos.y)
            : player.BeforeMelee is { Map: > 0 } before ? before : (World.StartMap, World.StartX, World.StartY);
    }

    private Melee Begin()
    {
        var (begin, over) = Times;
        _nextRound = RoundIn(Round / 4, over);
        return new()
        {
            Begin = begin,
            Over = over,
            Fighters = Travellers,
        };
    }

    /// <summary>The last round begins right before the end: whoever comes late doesn't wait in vain.</summary>
    private long RoundIn(long seconds, long over) => Now < over - LastCall ? Math.Min(Now + seconds, over - LastCall) : over;

    /// <summary>They are there as soon as it opens.</summary>
    private List<MeleeFighter> Travellers => [.. Enumerable.Range(0, Strangers).Select(i => SomeoneIn((int)(Times.Begin / Hour) + i))];

    private static MeleeFighter FighterOf(RoleAttr role) =>
        new()
        {
            Rid = role.rid,
            Name = role.name ?? "",
            Family = role.guildName ?? "",
            Image = role.imageId,
            Ride = role.ridePetImage,
        };

    /// <summary>People of families come, one of each after another: whoever looks for them finds them there.</summary>
    private MeleeFighter SomeoneIn(int number)
    {
        List<RoleAttr> kin = [.. World.Families.All.Values.SelectMany(family => family.Members.Keys).Select(World.Families.Kin)
            .OfType<RoleAttr>().OrderBy(person => person.rid % Families.PerFamily).ThenBy(person => person.rid)];
        if (kin.Count > 0)
            return FighterOf(kin[number % kin.Count]);
        var face = World.People.Face(number);
        return new() { Rid = People.FirstTraveller + number % World.People.All.Count, Name = face.Name, Image = face.imageId };
    }

    internal override void Pass(double seconds)
    {
        if (_current == null && ReportOfStrangers() || IsOpen != _isToldOpen)
            TellOfMelee();

        var inside = Players.Values.Where(p => p.InMelee != MeleeKind.None).ToList();
        if (_current is not { } melee)
        {
            inside.FindAll(player => !IsOpen && IsFree(player)).ForEach(player => Leave(player));
            return;
        }

        var now = Now;
        var gone = inside.FindAll(p => p.Role.map != MapOf(p.InMelee));
        gone.ForEach(player => player.InMelee = MeleeKind.None);
        if (gone.Count > 0)
            TellOfFighters();
        inside.RemoveAll(gone.Contains);
        // The clock may have been ahead when it began.
        if (now >= melee.Over || now < melee.Begin - Hour)
        {
            // Fights that have begun are fought to their end. Nobody else waits there for them.
            if (inside.TrueForAll(player => player.Fight == null))
                End(melee, inside);
            else
            {
                foreach (var player in inside.FindAll(player => player.Online && IsFree(player)))
                {
                    player.Send(Tell(TextId.MeleeResultsSoon));
                    Leave(player);
                }
            }

            return;
        }

        if (now < _nextRound)
            return;
        _nextRound = RoundIn(Round, melee.Over);
        var strangers = melee.Fighters.Where(fighter => !Players.ContainsKey(fighter.Rid)).OrderBy(_ => Dice.Next()).ToList();
        var pairs = inside.Where(p => p.Online && IsFree(p)).OrderBy(_ => Dice.Next()).GroupBy(p => p.InMelee)
            .SelectMany(fighters => fighters.Chunk(2))
            // The roles of one player meet others instead, and so do two who have just met.
            .SelectMany<Player[], Player[]>(pair => pair is [var one, var other]
                && (World.Friends.UidOf(one) == World.Friends.UidOf(other) || one.Rivals.LastOrDefault() == other.Role.rid)
                ? [[one], [other]] : [pair]).ToList();
        foreach (var pair in pairs)
        {
            var one = pair[0];
            if (pair is [_, var other])
            {
                Note(one, other.Role.rid);
                Note(other, one.Role.rid);
                Meet(one, fight => World.Battles.Join(fight, other, Battles.FirstLeaderPlace, withTeam: false),
                    (isWon, damage) => Count(other, isWon, damage));
            }
            else if (strangers.MinBy(someone => one.Rivals.IndexOf(someone.Rid)) is { } stranger)
            {
                strangers.Remove(stranger);
                Note(one, stranger.Rid);
                var rival = new RoleAttr { rid = stranger.Rid, name = stranger.Name, imageId = stranger.Image };
                Meet(one, fight => World.Battles.Oppose(fight, rival, one.Role.level),
                    (isWon, damage) => Count(stranger, isWon, damage));
            }
        }

        foreach (var someone in strangers)
            Count(someone, Dice.Next(2) == 0, Dice.Next(80, 420));

        inside.ForEach(TellRound);
    }

    private void TellRound(Player player) =>
        player.Send(player.InMelee == MeleeKind.Newer
            ? new NewRandomPkRec_SendRandomPkLeftTurnTime.request { leftTime = ToNextRound }
            : new RandomPkRec_SendRandomPkLeftTurnTime.request { leftTime = ToNextRound });

    /// <summary>A client whose line was lost still shows how it was before.</summary>
    internal void TellStanding(Player player)
    {
        TellOfMelee([player], IsOpen);
        if (player.InMelee != MeleeKind.None)
            TellRound(player);
    }

    /// <summary>Whoever has been met last stands at the end.</summary>
    private static void Note(Player player, long rival)
    {
        player.Rivals.Remove(rival);
        player.Rivals.Add(rival);
    }

    private void Meet(Player one, Action<Fight> join, Action<bool, long> count)
    {
        var fight = new Fight(World, one.Role.map, Fight.Duel);
        World.Battles.Join(fight, one, 0, withTeam: false);
        join(fight);
        fight.Ended = isWon =>
        {
            Count(one, isWon, fight.Harm(toBelow: false));
            count(!isWon, fight.Harm(toBelow: true));
        };
        World.Battles.Begin(fight);
    }

    private void Count(Player player, bool isWon, long damage)
    {
        if (_current?.Fighters.Find(fighter => fighter.Rid == player.Role.rid) is { } fighter)
            Count(fighter, isWon, damage);
        World.Gifts.Give(player, new Gift(Medal, isWon ? 3 : 1));
        World.Days.Achieve(player, Feat.Melee);
    }

    private static void Count(MeleeFighter fighter, bool isWon, long damage) =>
        (fighter.Wins, fighter.Damage) = (fighter.Wins + (isWon ? 1 : 0), fighter.Damage + damage);

    private void End(Melee melee, List<Player> inside)
    {
        (_current, _openUntil) = (null, 0);
        Keep(melee);
        foreach (var (place, fighter) in melee.Ranked.Index())
            World.News.Report(Players.GetValueOrDefault(fighter.Rid), TextId.MeleeEnded, $"{place + 1}");
        // Who looks at a recording comes home afterwards.
        inside.FindAll(IsFree).ForEach(player => Leave(player));

        TellOfMelee();
    }

    /// <summary>Whether it is on.</summary>
    private void TellOfMelee()
    {
        _isToldOpen = IsOpen;
        _curious.Clear();
        TellOfMelee(Players.Values, _isToldOpen);
    }

    /// <summary>Somebody has come or gone. Windows that list who is there look again, and are told of the next one.</summary>
    private void TellOfFighters()
    {
        if (IsOpen != _isToldOpen)
        {
            TellOfMelee();
            return;
        }

        List<Player> curious = [.. _curious];
        _curious.Clear();
        TellOfMelee(curious, _isToldOpen);
    }

    private static void TellOfMelee(IEnumerable<Player> listeners, bool isOpen)
    {
        var status = isOpen ? 1 : 0;
        Player.Send(listeners, new RandomPkRec_RandomPkSendStatus.request { status = status });
        Player.Send(listeners, new NewRandomPkRec_RandomPkSendStatus.request { status = status });
    }

    /// <summary>Those in which players have fought are remembered longest.</summary>
    private void Keep(Melee melee)
    {
        Over.Add(melee);
        if (Over.Count > MostKept)
            Over.Remove(Over.Find(old => old != melee && !old.Fighters.Exists(fighter => Players.ContainsKey(fighter.Rid))) ?? Over[0]);
    }

    /// <summary>What people tell of before any player has fought.</summary>
    internal List<Melee> Past()
    {
        if (Over.Count == 0)
        {
            for (var i = OldOnes; i > 0; i--)
                Over.Add(AmongStrangers((World.Days.Today - i) * Days.SecondsOfDay + 12 * Hour, 5 * i));
        }

        return Over;
    }

    /// <summary>When the last one began that is over.</summary>
    private long LastOfTheHour => (Now - Length) / Hour * Hour;

    /// <summary>Those that no player has joined, also while the server stood still. Whether there are any.</summary>
    private bool ReportOfStrangers()
    {
        var (since, last) = (_toldUntil, LastOfTheHour);
        _toldUntil = Now;
        if (since == 0 || since >= last + Length)
            return false;
        var missing = Enumerable.Range(0, OldOnes).Select(i => last - (OldOnes - 1 - i) * Hour)
            .Where(begin => !Past().Exists(melee => melee.Begin >= begin)).ToList();
        missing.ForEach(begin => Keep(AmongStrangers(begin, (int)(begin / Hour))));
        return missing.Count > 0;
    }

    private Melee AmongStrangers(long begin, int first)
    {
        var melee = new Melee
        {
            Begin = begin,
            Over = begin + Length,
            Fighters = [.. Enumerable.Range(0, Strangers).Select(i => SomeoneIn(first + i))],
        };
        foreach (var fighter in melee.Fighters)
            (fighter.Wins, fighter.Damage) = (Dice.Next(2, 18), Dice.Next(2000, 9000));
        return melee;
    }
}

public sealed partial class Player
{
    [Kept] internal MeleeKind InMelee;

    /// <summary>Whom the role has met in melees: others come first.</summary>
    internal readonly List<long> Rivals = [];

    /// <summary>Where the role came from.</summary>
    [Kept] internal (long Map, long X, long Y) BeforeMelee;
}

/// <summary>There are two of them, each with messages and a map of its own.</summary>
internal enum MeleeKind { None, Older, Newer }
