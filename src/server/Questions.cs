namespace Server;

/// <summary>What other players ask a role in boxes that its client opens: one at a time for each of them.</summary>
internal sealed class Questions
{
    /// <summary>In seconds. A box may have been closed without an answer.</summary>
    private const long Open = 30;

    private readonly Dictionary<long, long> _asked = [];

    public bool AreOpen => _asked.Count > 0;

    /// <summary>Brings a question to the role, unless the last one of the same player is still open. What he reads.</summary>
    public Other_SystemTip.request Ask(Player asked, long by, long now, SprotoTypeBase question)
    {
        if (_asked.TryGetValue(by, out var last) && now >= last && now < last + Open)
            return Topic.Tell(TextId.NotAnsweredYet, asked.Role.name ?? "");
        _asked[by] = now;
        asked.Send(question);
        return Topic.Tell(TextId.RequestSent);
    }

    /// <summary>Whether that player has asked, and still waits.</summary>
    public bool Answer(long by, long now) => _asked.Remove(by, out var last) && now < last + Company.SecondsToAnswer;

    /// <summary>Whoever has waited in vain, and no longer does.</summary>
    public List<long> GiveUp(long now)
    {
        var tired = _asked.Where(asked => now < asked.Value || now >= asked.Value + Company.SecondsToAnswer)
            .Select(asked => asked.Key).ToList();
        tired.ForEach(by => _asked.Remove(by));
        return tired;
    }
}
