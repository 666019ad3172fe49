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
            _names.Clear();
    }
}
