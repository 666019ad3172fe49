namespace Server;

/// <summary>One subject of the server with its state, its rules and its passing of time. Other topics are
/// reached through the world; what is marked as kept outlasts the server.</summary>
public abstract class Topic(World world)
{
    protected World World { get; } = world;
    protected Configs Tables => World.Tables;
    protected Dictionary<long, Player> Players => World.Players;
    protected Random Dice => World.Dice;

    /// <summary>Unix seconds.</summary>
    protected long Now => World.Now();

    /// <summary>Whether so many seconds have gone by since then. If the clock was ahead, nobody waits until it is there again.</summary>
    protected bool IsPast(long since, long seconds) => Now - since is var gone && (gone >= seconds || gone < 0);

    /// <summary>Lets time go by.</summary>
    internal virtual void Pass(double seconds)
    {
    }

    /// <summary>A short text on the player's screen.</summary>
    internal static Other_SystemTip.request Tell(TextId text, params string[] values) =>
        new() { lanID = (long)text, paraList = [.. values] };

    /// <summary>For whatever isn't done after all.</summary>
    protected static bool Refuse(Player player, TextId why, params string[] values)
    {
        player.Send(Tell(why, values));
        return false;
    }

    internal static bool IsFree(Player player) => player.Role.IsAtPeace;

    /// <summary>Rows counted from 1, both ends included; no more than a list can show.</summary>
    protected static IEnumerable<T> PageOf<T>(List<T> rows, long first, long last)
    {
        const int most = 60;
        return rows.Skip((int)Math.Clamp(first - 1, 0, int.MaxValue)).Take((int)Math.Clamp(last - first + 1, 0, most));
    }
}
