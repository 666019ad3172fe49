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

    private bool _isOfPlayers;

    /// <summary>How many fight beside each other: as many as every family has.</summary>
    public int PerSide => Math.Clamp(Sides.Select(side => side.Family.Members.Count).DefaultIfEmpty(1).Min(), 1, Wars.FightersPerSide);

    public WarSide? SideOf(Family? family) => Sides.Find(side => side.Family == family);

    /// <summary>Nobody wins without a fight won. Of two with as many, the one who needed less time for them.</summary>
    public WarSide? Winner => Sides.Where(side => side.WinsOfAll > 0).OrderByDescending(side => side.WinsOfAll)
        .ThenBy(side => side.Seconds.Values.Sum()).FirstOrDefault();

    /// <summary>A family that is no more neither fights on nor wins.</summary>
    public void Forget(Family family) => Sides.RemoveAll(side => side.Family == family);

    /// <summary>As soon as players fight, they decide: what people of the town win among themselves counts no more.</summary>
    public void Count(WarDuel duel, bool isRightWinner, bool isOfPlayers)
    {
        if (isOfPlayers && !_isOfPlayers)
        {
            _isOfPlayers = true;
            Sides.ForEach(side => side.BeginAnew());
        }

        if (isOfPlayers != _isOfPlayers)
            return;
        var (winner, hero) = isRightWinner ? (duel.RightSide, duel.Right.rid) : (duel.LeftSide, duel.Left.rid);
        winner.Wins[hero] = winner.Wins.GetValueOrDefault(hero) + 1;
        foreach (var (side, who) in new[] { (duel.LeftSide, duel.Left.rid), (duel.RightSide, duel.Right.rid) })
            side.Seconds[who] = side.Seconds.GetValueOrDefault(who) + duel.Fight.Lasted;
    }
}

internal sealed class WarSide(Family family)
{
    public readonly Family Family = family;
    public readonly Dictionary<long, long> Wins = [];

    /// <summary>How long its fighters have fought, by their numbers.</summary>
    public readonly Dictionary<long, double> Seconds = [];

    public long WinsOfAll => Wins.Values.Sum();

    public void BeginAnew()
    {
        Wins.Clear();
        Seconds.Clear();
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

    /// <summary>How often its fighters have won and how many seconds they have fought, by their numbers.</summary>
    public Dictionary<long, long> Wins { get; set; } = [];
    public Dictionary<long, double> Seconds { get; set; } = [];
}

/// <summary>Two who fight for their families: the second stands below.</summary>
internal sealed record WarDuel(Fight Fight, WarSide LeftSide, RoleAttr Left, WarSide RightSide, RoleAttr Right)
{
    /// <summary>The people of the town who fight in it, by their numbers.</summary>
    public List<long> People { get; init; } = [];
}
