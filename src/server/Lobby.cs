namespace Server;

/// <summary>Connections that haven't come to anything yet. One too many sends the oldest away of those who have most of them.</summary>
internal sealed class Lobby(int most)
{
    private readonly List<(CancellationTokenSource Connection, string Whose)> _all = [];

    public void Enter(CancellationTokenSource connection, string whose = "")
    {
        lock (_all)
        {
            _all.Add((connection, whose));
            if (_all.Count <= most)
                return;
            var greediest = _all.CountBy(one => one.Whose).MaxBy(group => group.Value).Key;
            var oldest = _all.FindIndex(one => one.Whose == greediest);
            _ = _all[oldest].Connection.CancelAsync();
            _all.RemoveAt(oldest);
        }
    }

    /// <summary>Before the connection is disposed of.</summary>
    public void Leave(CancellationTokenSource connection)
    {
        lock (_all)
            _all.RemoveAll(one => one.Connection == connection);
    }
}
