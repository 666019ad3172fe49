namespace Client;

/// <summary>Keeps the connection of every role in the game alive.</summary>
public sealed class HeartEvent : SingletonMono<HeartEvent>
{
    private const float m_HeartInterval = 5;

    /// <summary>Longer than the second for which the server still holds words to be on their way.</summary>
    private const float Moment = 1.5f;

    private readonly Dictionary<long, double> m_nextList = [];

    /// <summary>The player has just read what his role was told. The server needn't say it again, should the line be lost now.</summary>
    public void Hasten(long rid) => m_nextList[rid] = Clock.Now + Moment;

    protected override void OnFrame()
    {
        var lines = Common.m_ThreadPoolMgr.GetAllGameSocketDriver();
        foreach (var rid in Role.hadLoginRid.Keys)
        {
            // Whoever was sent away has none any more, and speaking would begin another.
            if (!lines.ContainsKey(rid))
                continue;
            var known = m_nextList.TryGetValue(rid, out var next);
            if (known && Clock.Now < next)
                continue;

            // The login itself has sent the first one.
            if (known)
                ClientSendProtocolMsg.SendSystemHeart(rid);
            m_nextList[rid] = Clock.Now + m_HeartInterval;
        }
    }
}
