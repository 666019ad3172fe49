using System.Threading;

namespace Client;

/// <summary>
/// What one connection has asked and not been told yet. Whatever lasts as long as a request is looked up here instead of being
/// switched on and off, so that it ends with the request: answered, refused or lost with the line.
/// </summary>
public sealed class OpenRequests
{
    /// <summary>Seconds. A window that opens asks some moments after the press.</summary>
    private const double AsksWithin = 1, MayBeLost = 20;

    [ThreadStatic] private static Func<bool>? _isWanted;

    private readonly Lock _gate = new();
    private readonly Dictionary<long, Request> _open = [], _lost = [];
    private Request _told;

    /// <summary>Only questions of windows can tell whether they are still wanted.</summary>
    private readonly record struct Request(SprotoTypeBase Message, Func<bool>? IsWanted, double At, bool IsPressed = false);

    /// <summary>Runs what asks for something to show, not for something to be done: it may be asked twice. Whatever else is asked
    /// because of the answers is a question, too.</summary>
    public static void Ask(Func<bool>? isWanted, Action questions)
    {
        var outer = _isWanted;
        _isWanted = isWanted;
        try
        {
            questions();
        }
        finally
        {
            _isWanted = outer;
        }
    }

    /// <summary>Takes the name of the message.</summary>
    public bool Has(string name)
    {
        lock (_gate)
            return _open.Values.Any(request => NameOf(request.Message) == name);
    }

    /// <summary>Whether something that is to be done may be done already, as the very same hasn't been answered yet: who presses
    /// twice means it once. Only things are used piece by piece. It is slow when the server takes its time, or has yet to repeat
    /// what was lost with the line.</summary>
    public bool MayBeDone(SprotoTypeBase request, out bool isSlow)
    {
        const double slow = 1;
        lock (_gate)
        {
            var same = _isWanted != null ? []
                : _open.Values.Where(open => open.Message is Role_RoleLogin.request || IsSame(open.Message, request)).ToList();
            isSlow = same.Exists(open => open.Message is Role_RoleLogin.request || open.At + slow < Clock.Now);
            return isSlow || same.Count > 0 && request is not Item_ItemUse.request;
        }
    }

    /// <summary>The same for what nobody answers: whether it was told a moment ago.</summary>
    public bool IsToldTwice(SprotoTypeBase request)
    {
        const double hurry = 0.5;
        lock (_gate)
        {
            var isTold = _told.Message is { } last && _told.At + hurry > Clock.Now && IsSame(last, request);
            if (!isTold)
                _told = new(request, null, Clock.Now);
            return isTold;
        }
    }

    private static bool IsSame(SprotoTypeBase one, SprotoTypeBase other) =>
        one.GetType() == other.GetType() && one.encode().AsSpan().SequenceEqual(other.encode());

    public bool IsAny => IsAnySince(double.MinValue);

    /// <summary>Whether an answer is missing to something that was asked since then.</summary>
    public bool IsAnySince(double at) => IsAnyOpen(at, static (request, since) => request.At >= since);

    /// <summary>Whether the player has pressed something and got no answer for so many seconds.</summary>
    public bool IsAwaited(double seconds) => IsAnyOpen(seconds, static (request, least) =>
        request.IsPressed && Clock.Now - request.At is var waited && waited >= least && waited < MayBeLost);

    private bool IsAnyOpen(double value, Func<Request, double, bool> suits)
    {
        lock (_gate)
        {
            foreach (var request in _open.Values)
                if (suits(request, value))
                    return true;
            return false;
        }
    }

    /// <summary>In seconds, for the answer that is missing longest.</summary>
    public double LongestWait
    {
        get
        {
            var (now, longest) = (Clock.Now, 0.0);
            lock (_gate)
                foreach (var (_, request) in _open)
                    longest = Math.Max(longest, now - request.At);
            return longest;
        }
    }

    /// <summary>Some requests carry a number though nobody ever answers them.</summary>
    internal void Add(long session, SprotoTypeBase request)
    {
        if (Protocol.Instance[request.MessageTag].NewResponse == null)
            return;
        lock (_gate)
            _open[session] = new(request, _isWanted, Clock.Now, Clock.Now <= Pointer.ClickedAt + AsksWithin);
    }

    /// <summary>Hands the answer on, with what was asked. The server repeats its last answers after a lost line; those that were
    /// heard before it are passed over, and so are those to questions, which are asked again.</summary>
    internal void End(long? session, Action<SprotoTypeBase?, double> take)
    {
        Request request = default;
        lock (_gate)
        {
            if (session is { } number && !_open.Remove(number, out request))
            {
                if (!_lost.TryGetValue(number, out request) || request.IsWanted != null)
                    return;
                _lost.Remove(number);
            }
        }

        Ask(request.IsWanted, () => take(request.Message, request.At));
    }

    internal void EndAll()
    {
        lock (_gate)
        {
            foreach (var (session, request) in _open)
                _lost[session] = request;
            _open.Clear();
        }
    }

    /// <summary>What windows have asked, and nobody will answer any more, is asked again as long as they want to know.</summary>
    internal void AskAgain(Action<SprotoTypeBase> send)
    {
        List<Request> lost;
        lock (_gate)
        {
            lost = [.. _lost.OrderBy(asked => asked.Key).Select(asked => asked.Value)];
            _lost.Clear();
        }

        foreach (var (question, isWanted, _, _) in lost.Where(request => request.IsWanted?.Invoke() == true))
            Ask(isWanted, () => send(question));
    }

    private static string NameOf(SprotoTypeBase request) => Protocol.Instance[request.MessageTag].Name;
}
