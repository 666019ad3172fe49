namespace Server;

/// <summary>Connections that haven't come to anything yet. One too many sends the oldest away of those who have most of them: first by
/// accounts, and of one account by devices. Who has a single one isn't to blame, however many there are.</summary>
internal sealed class Lobby(int most)
{
    private readonly List<(CancellationTokenSource Connection, Seeker Who)> _all = [];

    /// <summary>Whether somebody may have to go soon.</summary>
    public bool IsCrowded
    {
        get
        {
            lock (_all)
                return 2 * _all.Count > most;
        }
    }

    public void Enter(CancellationTokenSource connection, Seeker who = default)
    {
        lock (_all)
        {
            _all.Add((connection, who));
            if (_all.Count <= most)
                return;
            var (account, count) = _all.CountBy(one => one.Who.Account ?? "").MaxBy(group => group.Value);
            if (count == 1)
                return;
            var greediest = _all.Where(one => (one.Who.Account ?? "") == account).CountBy(one => one.Who).MaxBy(group => group.Value).Key;
            var oldest = _all.FindIndex(one => one.Who == greediest);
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

/// <summary>Whoever wants to come in, as he says: to which account, and from which device. One that has been let in there before counts by
/// itself.</summary>
internal readonly record struct Seeker(string? Account, string? Device = null, bool IsKnown = false)
{
    /// <summary>For what his wrong passwords are counted.</summary>
    public string? Name => IsKnown ? $"{Account} {Device}" : Account;
}
