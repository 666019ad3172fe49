namespace Server;

/// <summary>What other players ask a role in boxes that its client opens: one at a time for each of them.</summary>
internal sealed class Questions
{
    /// <summary>In seconds. A box may have been closed without an answer.</summary>
    private const long Open = 30;

    /// <summary>In seconds. After that whoever has asked does something else.</summary>
    private const long Waits = 60;

    private readonly Dictionary<long, long> _asked = [];

    /// <summary>False while the last question of the same player is open.</summary>
    public bool Ask(long by, long now)
    {
        if (_asked.TryGetValue(by, out var last) && now < last + Open)
            return false;
        _asked[by] = now;
        return true;
    }

    /// <summary>Whether that player has asked, and still waits.</summary>
    public bool Answer(long by, long now) => _asked.Remove(by, out var last) && now < last + Waits;
}
