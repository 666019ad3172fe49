using System.Threading;

namespace Client;

/// <summary>
/// What one connection has asked and not been told yet. Whatever lasts as long as a request is looked up here instead of being
/// switched on and off, so that it ends with the request: answered, refused or lost with the line.
/// </summary>
public sealed class OpenRequests
{
    private readonly Lock _gate = new();
    private readonly Dictionary<long, SprotoTypeBase> _open = [];
    private bool _hasLost;

    /// <summary>Takes the name of the message.</summary>
    public bool Has(string name)
    {
        lock (_gate)
            return _open.Values.Any(request => NameOf(request) == name);
    }

    public bool IsAny
    {
        get
        {
            lock (_gate)
                return _open.Count > 0;
        }
    }

    /// <summary>Some requests carry a number though nobody ever answers them.</summary>
    internal void Add(long session, SprotoTypeBase request)
    {
        if (Protocol.Instance[request.MessageTag].NewResponse == null)
            return;
        lock (_gate)
            _open[session] = request;
    }

    /// <summary>Answers with what was asked.</summary>
    internal SprotoTypeBase? End(long? session)
    {
        lock (_gate)
            return _open.Remove(session ?? -1, out var request) ? request : null;
    }

    internal void EndAll()
    {
        lock (_gate)
        {
            _hasLost |= _open.Values.Any(request => request is not (System_Heart.request or Role_RoleLogin.request));
            _open.Clear();
        }
    }

    /// <summary>Whether something was asked, since this was looked at last, that nobody will answer any more.</summary>
    internal bool TakeLost()
    {
        lock (_gate)
        {
            var hasLost = _hasLost;
            _hasLost = false;
            return hasLost;
        }
    }

    private static string NameOf(SprotoTypeBase request) => Protocol.Instance[request.MessageTag].Name;
}
