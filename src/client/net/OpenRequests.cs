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

    /// <summary>What nobody answers. It has been taken as soon as something is answered that was asked after it.</summary>
    private readonly List<Request> _told = [];

    /// <summary>Only questions of windows can tell whether they are still wanted.</summary>
    private readonly record struct Request(SprotoTypeBase Message, Func<bool>? IsWanted, double At, bool IsPressed = false)
    {
        /// <summary>The button that asks for it.</summary>
        public Node? Button { get; init; } = IsWanted == null ? Pointer.Clicked : null;

        /// <summary>The next that is answered, for what isn't.</summary>
        public long? Next { get; init; }
    }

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
            return _open.Values.Concat(_told).Any(request => NameOf(request.Message) == name);
    }

    /// <summary>Whether the same button has asked for the very same, and nobody for something else of the kind since, without an answer
    /// yet. A yes to another question is another wish, unless the first may be lost. It is slow when the server takes its time. Who logs
    /// in again can ask for nothing until the server knows him.</summary>
    internal bool IsAsked(SprotoTypeBase request, out bool isSlow, out bool isLoggingIn)
    {
        const double slow = 1, lost = 2;
        (isSlow, isLoggingIn) = (false, false);
        if (IsQuestion)
            return false;
        lock (_gate)
        {
            List<Request> open = [.. _open.Values, .. _told];
            var last = open.Where(asked => asked.Button != null && asked.Message.GetType() == request.GetType())
                .OrderBy(asked => asked.At).LastOrDefault();
            var isSame = last.Message != null && IsSame(last.Message, request)
                && (last.Button == Pointer.Clicked || last.At + lost < Clock.Now);
            isLoggingIn = open.Exists(asked => asked.Message is Role_RoleLogin.request);
            isSlow = isLoggingIn || isSame && last.At + slow < Clock.Now;
            return isSame;
        }
    }

    internal static bool IsQuestion => _isWanted != null;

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
    internal static bool IsAnswered(SprotoTypeBase request) => Protocol.Instance[request.MessageTag].NewResponse != null;

    internal void Add(long session, SprotoTypeBase request)
    {
        if (!IsAnswered(request))
            return;
        lock (_gate)
        {
            _open[session] = new(request, _isWanted, Clock.Now, Clock.Now <= Pointer.ClickedAt + AsksWithin);
            for (var i = 0; i < _told.Count; i++)
                _told[i] = _told[i] with { Next = _told[i].Next ?? session };
        }
    }

    /// <summary>For what has been pressed, and nobody answers. True if something must be asked that tells when it has been taken.</summary>
    internal bool Tell(SprotoTypeBase request)
    {
        if (IsQuestion)
            return false;
        lock (_gate)
            _told.Add(new(request, null, Clock.Now));
        return true;
    }

    /// <summary>Hands the answer on, with what was asked. The server repeats its last answers after a lost line; those that were
    /// heard before it are passed over, and so are those to questions, which are asked again.</summary>
    internal void End(long? session, Action<SprotoTypeBase?, double> take)
    {
        Request request = default;
        List<Request> done = [];
        lock (_gate)
        {
            if (session is { } number)
            {
                done = _told.FindAll(told => told.Next <= number);
                _told.RemoveAll(done.Contains);
                if (!_open.Remove(number, out request))
                {
                    if (!_lost.TryGetValue(number, out request) || request.IsWanted != null)
                        return;
                    _lost.Remove(number);
                }
            }
        }

        foreach (var (button, at) in done.Append(request).Select(asked => (asked.Button, asked.At)))
            Pointer.Answer(button, at);
        Ask(request.IsWanted, () => take(request.Message, request.At));
    }

    internal void EndAll()
    {
        lock (_gate)
        {
            foreach (var (session, request) in _open)
                _lost[session] = request;
            _open.Clear();
            _told.Clear();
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
