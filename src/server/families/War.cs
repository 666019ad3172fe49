namespace Server;

/// <summary>A war of families for a manor: first everybody gathers, then pairs of them
/// fight until one family is left or the time is over.</summary>
internal sealed class War(long manor, long begins, IEnumerable<WarSide> sides, bool isTraining)
{
    public const long Gathering = 2, Fighting = 3, Over = 1;

    public readonly long Manor = manor, Begins = begins;
    public readonly List<WarSide> Sides = [.. sides];
    public readonly List<WarDuel> Duels = [];

    /// <summary>For practice, and for those who like to watch: nobody loses a manor.</summary>
    public readonly bool IsTraining = isTraining;

    public long Stage = Gathering;
    public double SecondsLeft, UntilDuel;

    public bool Concerns(Family family) => Sides.Exists(side => side.Family == family);

    /// <summary>Nobody wins without a fight won.</summary>
    public WarSide? Winner =>
        Sides.Where(side => side.Wins.Count > 0).OrderByDescending(side => side.FightersLeft)
            .ThenByDescending(side => side.Wins.Values.Sum()).FirstOrDefault();

    /// <summary>A family that is no more neither fights on nor wins.</summary>
    public void Forget(Family family) => Sides.RemoveAll(side => side.Family == family);

    /// <summary>Until when players who have just fought are left alone, by their roles' numbers.</summary>
    public readonly Dictionary<long, long> Rest = [];

    public IEnumerable<WarSide> Standing => Sides.Where(side => side.FightersLeft > 0);
}

internal sealed class WarSide(Family family)
{
    public readonly Family Family = family;
    public long All = Math.Max(3, family.Members.Count), FightersLeft = Math.Max(3, family.Members.Count);
    public readonly Dictionary<long, long> Wins = [];

    /// <summary>How long its fighters have fought, by their numbers.</summary>
    public readonly Dictionary<long, double> Seconds = [];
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

    /// <summary>How often its fighters have won and how many seconds they have fought, by their numbers.</summary>
    public Dictionary<long, long> Wins { get; set; } = [];
    public Dictionary<long, double> Seconds { get; set; } = [];
}

/// <summary>Two who fight for their families: the second stands below.</summary>
internal sealed record WarDuel(Fight Fight, WarSide LeftSide, RoleAttr Left, WarSide RightSide, RoleAttr Right);
