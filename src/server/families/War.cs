namespace Server;

/// <summary>A war of families for a manor: first everybody gathers, then pairs of them fight until the time is over.</summary>
internal sealed class War(long manor, long begins, IEnumerable<Family> families, bool isTraining)
{
    public const long Gathering = 2, Fighting = 3, Over = 1;

    public readonly long Manor = manor, Begins = begins;
    public readonly List<WarSide> Sides = [.. families.Select(family => new WarSide(family))];
    public readonly List<WarDuel> Duels = [];

    /// <summary>For practice, and for those who like to watch: nobody loses a manor.</summary>
    public readonly bool IsTraining = isTraining;

    public long Stage = Gathering;
    public double SecondsLeft, UntilDuel;

    /// <summary>Until when players who have just fought are left alone, by their roles' numbers.</summary>
    public readonly Dictionary<long, long> Rest = [];

    /// <summary>Whether players have fought in it.</summary>
    public bool IsOfPlayers;

    public WarSide? SideOf(Family? family) => Sides.Find(side => side.Family == family);

    /// <summary>Nobody wins without a fight won. Of two with as many, the one who needed less time for them: what they have lost
    /// doesn't count, as two who have only met each other have fought equally long.</summary>
    public WarSide? Winner => Sides.Where(side => side.Won > 0).OrderByDescending(side => side.Won)
        .ThenBy(side => side.SecondsToWin).FirstOrDefault();

    /// <summary>A family that is no more neither fights on nor wins.</summary>
    public void Forget(Family family) => Sides.RemoveAll(side => side.Family == family);

    /// <summary>As soon as players fight, they decide: what people of the town win among themselves counts no more.</summary>
    public void Count(WarDuel duel, bool isRightWinner, bool isOfPlayers)
    {
        if (isOfPlayers && !IsOfPlayers)
        {
            IsOfPlayers = true;
            Sides.ForEach(side => side.BeginAnew());
        }

        if (isOfPlayers != IsOfPlayers)
            return;
        var winner = isRightWinner ? duel.Right : duel.Left;
        winner.Side.Won++;
        winner.Side.SecondsToWin += duel.Fight.Lasted;
        foreach (var who in winner.Fighters)
            winner.Side.Wins[who] = winner.Side.Wins.GetValueOrDefault(who) + 1;
        foreach (var squad in new[] { duel.Left, duel.Right })
        {
            foreach (var who in squad.Fighters)
                squad.Side.Seconds[who] = squad.Side.Seconds.GetValueOrDefault(who) + duel.Fight.Lasted;
        }
    }
}

internal sealed class WarSide(Family family)
{
    public readonly Family Family = family;

    /// <summary>How many fights it has won, and how many each of its fighters, by their numbers.</summary>
    public long Won;
    public readonly Dictionary<long, long> Wins = [];

    /// <summary>How long the fights lasted that it has won.</summary>
    public double SecondsToWin;

    /// <summary>How long its fighters have fought, by their numbers.</summary>
    public readonly Dictionary<long, double> Seconds = [];

    public void TakeOver(FormerSide before)
    {
        (Won, SecondsToWin) = (before.Won ?? 0, before.SecondsToWin);
        foreach (var (who, wins) in before.Wins)
            Wins[who] = wins;
        foreach (var (who, seconds) in before.Seconds)
            Seconds[who] = seconds;
    }

    public void BeginAnew()
    {
        (Won, SecondsToWin) = (0, 0);
        Wins.Clear();
        Seconds.Clear();
    }
}

/// <summary>A war that isn't over yet. Duels that are cut short count for nobody.</summary>
public sealed class WarUnderWay
{
    public FormerWar Record { get; set; } = new();
    public long Stage { get; set; }
    public double SecondsLeft { get; set; }
    public bool IsOfPlayers { get; set; }

    public WarUnderWay()
    {
    }

    internal WarUnderWay(War war, FormerWar record)
    {
        Record = record;
        Stage = war.Stage;
        SecondsLeft = war.SecondsLeft;
        IsOfPlayers = war.IsOfPlayers;
    }

    /// <summary>With those of its families that there still are.</summary>
    internal War GoOn(Dictionary<long, Family> families)
    {
        var left = Record.Sides.Select(side => families.GetValueOrDefault(side.Family)).OfType<Family>();
        var war = new War(Record.Manor, Record.Begins, left, isTraining: false)
        {
            Stage = Stage,
            SecondsLeft = SecondsLeft,
            IsOfPlayers = IsOfPlayers,
        };
        foreach (var side in war.Sides)
            side.TakeOver(Record.Sides.Find(before => before.Family == side.Family.Id)!);
        return war;
    }
}

/// <summary>What is remembered of a war: its families as they were, the winner first.</summary>
public sealed class FormerWar
{
    public long Manor { get; set; }
    public long Begins { get; set; }
    public List<FormerSide> Sides { get; set; } = [];
}

public sealed class FormerSide
{
    public long Family { get; set; }
    public string Name { get; set; } = "";
    public string Badge { get; set; } = "";
    public string Leader { get; set; } = "";
    public long All { get; set; }

    /// <summary>How many fights it has won. Older wars counted the wins of their fighters only, who stood there for all.</summary>
    public long? Won { get; set; }

    public double SecondsToWin { get; set; }

    /// <summary>How often its fighters have won and how many seconds they have fought, by their numbers.</summary>
    public Dictionary<long, long> Wins { get; set; } = [];
    public Dictionary<long, double> Seconds { get; set; } = [];
}

/// <summary>Two families that fight: the second stands below.</summary>
internal sealed record WarDuel(Fight Fight, Squad Left, Squad Right)
{
    public IEnumerable<long> Fighters => Left.Fighters.Concat(Right.Fighters);
}

/// <summary>Who fights beside each other for a family: players first, and people of the town.</summary>
internal sealed record Squad(WarSide Side, List<Player> Players, List<RoleAttr> People)
{
    public int Count => Players.Count + People.Count;
    public RoleAttr First => Players.Count > 0 ? Players[0].Role : People[0];
    public IEnumerable<long> Fighters => Players.Select(player => player.Role.rid).Concat(People.Select(kin => kin.rid));
}
