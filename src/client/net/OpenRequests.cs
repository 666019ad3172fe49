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

    /// <summary>What has been pressed, while its answer is taken.</summary>
    [ThreadStatic] private static (SprotoTypeBase? Message, Node? Button) _deed;

    private readonly Lock _gate = new();
    private readonly Dictionary<long, Request> _open = [], _lost = [];

    /// <summary>What nobody answers. It has been taken as soon as something is answered that was asked after it.</summary>
    private readonly List<Request> _told = [];

    /// <summary>Only questions of windows can tell whether they are still wanted.</summary>
    private readonly record struct Request(SprotoTypeBase Message, Func<bool>? IsWanted, double At, bool IsPressed = false)
    {
        /// <summary>For whatever only asks what the press has brought: the list anew, say.</summary>
        public SprotoTypeBase? Deed { get; init; }
        public Node? Button { get; init; }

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

    /// <summary>Whether something that is to be done may be done already, as the server hasn't told yet what became of the very same:
    /// who presses twice means it once. Only things are used piece by piece, and loyalty changes step by step. It is slow when the server
    /// takes its time, or has yet to repeat what was lost with the line.</summary>
    public bool MayBeDone(SprotoTypeBase request, out bool isSlow)
    {
        const double slow = 1;
        lock (_gate)
        {
            var same = IsQuestion ? [] : _open.Values.Concat(_told)
                .Where(open => open.Message is Role_RoleLogin.request
                    || !IsOrder(request) && (IsSame(open.Message, request) || open.Deed is { } deed && IsSame(deed, request))).ToList();
            isSlow = same.Exists(open => open.Message is Role_RoleLogin.request || open.At + slow < Clock.Now);
            return isSlow || same.Count > 0 && !IsPiece(request);
        }
    }

    private static bool IsQuestion => _isWanted != null;

    /// <summary>The last one counts, however often the player changes his mind.</summary>
    private static bool IsOrder(SprotoTypeBase request) =>
        request is Battle_BattleRoleCmd.request or Role_RoleDirChange.request or NewRole_ChangeTalkColor.request
        || Pointer.Clicked?.Get<Toggle>() != null;

    /// <summary>Not where something has been chosen for a thing before.</summary>
    private static bool IsPiece(SprotoTypeBase request) =>
        request is Item_ItemUse.request { itemNum: 1, data: null } or Pet_NewPetAllegiance.request;

    /// <summary>The next one has been written by then.</summary>
    private static bool IsLine(SprotoTypeBase request) =>
        request is Chat_SendMsg.request or NewEmail_SendNewEmailMsg.request or StrangerEmail_SendStrangerEmailMsg.request;

    /// <summary>Who has lost much life is healed tap by tap.</summary>
    private static bool IsTap(SprotoTypeBase request) => request is NewRole_HealBySkill.request;

    /// <summary>The one that has been clicked for what is to be done once.</summary>
    private static Node? ButtonFor(SprotoTypeBase request) =>
        IsQuestion || IsOrder(request) || IsPiece(request) || IsLine(request) || IsTap(request) ? null : Pointer.Clicked;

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
            _open[session] = new(request, _isWanted, Clock.Now, Clock.Now <= Pointer.ClickedAt + AsksWithin)
            {
                Deed = _deed.Message,
                Button = ButtonFor(request) ?? _deed.Button,
            };
            for (var i = 0; i < _told.Count; i++)
                _told[i] = _told[i] with { Next = _told[i].Next ?? session };
        }
    }

    /// <summary>For what has been pressed, and nobody answers. True if something must be asked that tells when it has been taken.</summary>
    internal bool Tell(SprotoTypeBase request)
    {
        if (IsQuestion || IsOrder(request))
            return false;
        lock (_gate)
            _told.Add(new(request, null, Clock.Now) { Button = ButtonFor(request) });
        return true;
    }

    /// <summary>Hands the answer on, with what was asked. The server repeats its last answers after a lost line; those that were
    /// heard before it are passed over, and so are those to questions, which are asked again.</summary>
    internal void End(long? session, Action<SprotoTypeBase?, double> take)
    {
        Request request = default;
        List<Node> done = [];
        lock (_gate)
        {
            if (session is { } number)
            {
                done.AddRange(_told.Where(told => told.Next <= number).Select(told => told.Button).OfType<Node>());
                _told.RemoveAll(told => told.Next <= number);
                if (!_open.Remove(number, out request))
                {
                    if (!_lost.TryGetValue(number, out request) || request.IsWanted != null)
                        return;
                    _lost.Remove(number);
                }
            }
        }

        if (request.Button is { } button)
            done.Add(button);
        done.ForEach(Pointer.Finish);
        _deed = request.Button == null ? default : (request.Deed ?? request.Message, request.Button);
        try
        {
            Ask(request.IsWanted, () => take(request.Message, request.At));
        }
        finally
        {
            _deed = default;
        }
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
