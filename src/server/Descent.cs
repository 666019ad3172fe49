namespace Server;

/// <summary>A party on its way down a cave.</summary>
public sealed class Descent
{
    public long Cave { get; set; }

    /// <summary>Who waits on the last floor; 0 for more of its guards.</summary>
    public long Master { get; set; }

    /// <summary>What each of the party must have reached, also who joins it later.</summary>
    public (long Trans, long Level) Needs { get; set; }

    /// <summary>The role that led last.</summary>
    public long Leader { get; set; }

    /// <summary>The numbers of all the roles, with those who have lost their lines.</summary>
    public List<long> Party { get; set; } = [];

    /// <summary>The floor that comes next, counted from 0.</summary>
    public int Next { get; set; }

    /// <summary>Its last battle, so that nothing comes any more but the way out.</summary>
    public bool HasLost { get; set; }

    public double Rest { get; set; }
    public double Left { get; set; }

    internal Fight? Fight;
    internal bool IsFighting => Fight is { IsOver: false };

    internal bool IsTooWeak(Player player) => (player.Role.trans, player.Role.level).CompareTo(Needs) < 0;
}
