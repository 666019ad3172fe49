using System.Text.Json.Serialization;

namespace Server;

/// <summary>Players and people of the sample world who have sworn to stand together.</summary>
public sealed class Family
{
    public long Id, Side = 1, Fame, Founded;
    public string Name = "", Declaration = "", Badge = "";

    /// <summary>Whoever asks is in at once.</summary>
    public bool TakesAll;

    public Dictionary<long, Membership> Members = [];

    /// <summary>Since when each of them waits for an answer.</summary>
    public Dictionary<long, long> Applicants = [];

    /// <summary>The day on which each manor's gift was last made.</summary>
    public Dictionary<long, long> Gifts = [];

    internal long Leader => Members.FirstOrDefault(member => member.Value.Job == GuildJob.LEADER).Key;
    internal GuildJob JobOf(long rid) => Members.GetValueOrDefault(rid)?.Job ?? GuildJob.NONE;
    internal bool IsGovernedBy(long rid) => JobOf(rid) is GuildJob.LEADER or GuildJob.ELDER;
}

public sealed class Membership
{
    public GuildJob Job = GuildJob.NORMAL;
    public long Joined;

    /// <summary>On how many days a player has been in the game since then.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long ActiveDays;

    /// <summary>The last of them.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long LastDay;

    /// <summary>As the other members know him.</summary>
    internal (bool IsThere, string? Name, long? Level, long? Rebirths, bool HasTeam, bool? TakesInvitations) Told;
}

/// <summary>Badges in the form that clients paint: the colour of each cell by its number, row by row.</summary>
internal static class Badges
{
    private const int Side = 15, Colours = 16, White = -1;

    public static bool IsBadge(string? badge) =>
        badge?.Split(',', StringSplitOptions.RemoveEmptyEntries) is { Length: Side * Side } cells
            && Array.TrueForAll(cells, cell => int.TryParse(cell, out var colour) && colour is >= White and < Colours);

    /// <summary>A ring, a shield, a star or a moon, in one of several pairs of colours.</summary>
    public static string Draw(int number)
    {
        (int Ground, int Sign)[] pairs = [(9, 7), (8, 14), (12, 2), (10, 11), (1, 7), (4, 5), (3, 14), (15, 6)];
        var (ground, sign) = pairs[number % pairs.Length];
        var cells = new int[Side * Side];
        for (var i = 0; i < cells.Length; i++)
        {
            var (x, y) = (i % Side - Side / 2, i / Side - Side / 2);
            var far = Math.Sqrt(x * x + y * y);
            var isSign = (number % 4) switch
            {
                0 => Math.Abs(x) + Math.Abs(y) <= 5 && Math.Abs(x * y) <= 3,
                1 => far <= 5.2 && Math.Sqrt((x - 3) * (x - 3) + (y + 1) * (y + 1)) > 4.4,
                2 => Math.Abs(x) <= 4 && y is >= -4 and <= 1 || y > 1 && Math.Abs(x) <= 6 - y,
                _ => far is >= 2.6 and <= 4.6 || far < 1.2,
            };
            cells[i] = far > 7.6 ? White : isSign ? sign : ground;
        }

        return string.Concat(cells.Select(cell => $"{cell},"));
    }
}
