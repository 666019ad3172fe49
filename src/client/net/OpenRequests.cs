using System.Threading;

namespace Client;

/// <summary>
/// What one connection has asked and not been told yet. Whatever lasts as long as a request is looked up here instead of being
/// switched on and off, so that it ends with the request: answered, refused or lost with the line.
/// </summary>
public sealed class OpenRequests
{
    private readonly Lock _gate = new();
    private readonly Dictionary<long, string> _names = [];
    private bool _hasLost;

    /// <summary>Takes the name of the message.</summary>
    public bool Has(string name)
    {
        lock (_gate)
            return _names.ContainsValue(name);
    }

    internal void Add(long session, SprotoTypeBase request)
    {
        lock (_gate)
            _names[session] = Protocol.Instance[request.MessageTag].Name;
    }

    internal void End(long? session)
    {
        lock (_gate)
            _names.Remove(session ?? -1);
    }

    internal void EndAll()
    {
        lock (_gate)
        {
            _hasLost |= _names.Values.Any(name => name is not (nameof(System_Heart) or nameof(Role_RoleLogin)));
            _names.Clear();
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
}
