namespace Server;

/// <summary>Connections that haven't come to anything yet. One too many sends the oldest away.</summary>
internal sealed class Lobby(int most)
{
    private readonly List<CancellationTokenSource> _all = [];

    public void Enter(CancellationTokenSource connection)
    {
        lock (_all)
        {
            _all.Add(connection);
            if (_all.Count <= most)
                return;
            _ = _all[0].CancelAsync();
            _all.RemoveAt(0);
        }
    }

    /// <summary>Before the connection is disposed of.</summary>
    public void Leave(CancellationTokenSource connection)
    {
        lock (_all)
            _all.Remove(connection);
    }
}
