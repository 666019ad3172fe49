using System.Threading;

namespace Client;

/// <summary>
/// What one connection has asked and not been told yet. Whatever lasts as long as a request is looked up here instead of being
/// switched on and off, so that it ends with the request: answered, refused or lost with the line.
/// </summary>
public sealed class OpenRequests
{
    [ThreadStatic] private static Func<bool>? s_isWanted;

    private readonly Lock _gate = new();
    private readonly Dictionary<long, Request> _open = [];
    private readonly List<Request> _lost = [];

    /// <summary>Only questions of windows can tell whether they are still wanted.</summary>
    private readonly record struct Request(SprotoTypeBase Message, Func<bool>? IsWanted);

    /// <summary>Runs what asks for something to show, not for something to be done: it may be asked twice. Whatever else is asked
    /// because of the answers is a question, too.</summary>
    public static void Ask(Func<bool>? isWanted, Action questions)
    {
        var outer = s_isWanted;
        s_isWanted = isWanted;
        try
        {
            questions();
        }
        finally
        {
            s_isWanted = outer;
        }
    }

    /// <summary>Takes the name of the message.</summary>
    public bool Has(string name)
    {
        lock (_gate)
            return _open.Values.Any(request => NameOf(request.Message) == name);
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
            _open[session] = new(request, s_isWanted);
    }

    /// <summary>Hands the answer on, with what was asked.</summary>
    internal void End(long? session, Action<SprotoTypeBase?> take)
    {
        Request request;
        lock (_gate)
            _open.Remove(session ?? -1, out request);
        Ask(request.IsWanted, () => take(request.Message));
    }

    internal void EndAll()
    {
        lock (_gate)
        {
            _lost.AddRange(_open.OrderBy(asked => asked.Key).Select(asked => asked.Value).Where(asked => asked.IsWanted != null));
            _open.Clear();
        }
    }

    /// <summary>What windows have asked, and nobody will answer any more, is asked again as long as they want to know.</summary>
    internal void AskAgain(Action<SprotoTypeBase> send)
    {
        List<Request> lost;
        lock (_gate)
        {
            lost = [.. _lost];
            _lost.Clear();
        }

        foreach (var (question, isWanted) in lost.Where(request => request.IsWanted!()))
            Ask(isWanted, () => send(question));
    }

    private static string NameOf(SprotoTypeBase request) => Protocol.Instance[request.MessageTag].Name;
}
