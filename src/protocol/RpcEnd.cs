namespace SprotoType;

/// <summary>A decoded package. An answer whose message has no answer class brings no record.</summary>
public sealed record RpcPackage(int? Type, long? Session, SprotoTypeBase? Message)
{
    public bool IsAnswer => Type == null;

    public void Deconstruct(out SprotoTypeBase message, out long? session)
    {
        message = Message ?? throw new SprotoException($"The answer of session {Session} brings no record");
        session = Session;
    }
}

/// <summary>
/// One end of a connection. Remembers which answer belongs to which session: the numbers grow and are never used again,
/// so a late answer still finds its class, as long as it is one of the last fifty thousand.
/// </summary>
public sealed class RpcEnd(Protocol catalogue)
{
    private const int Remembered = 50_000;

    private readonly Dictionary<long, ProtocolEntry> _sessions = [];

    public RpcEnd() : this(Protocol.Instance) { }

    /// <summary>A request with a session expects an answer. An answer needs the session of its request.</summary>
    public byte[] Encode(SprotoTypeBase message, long? session)
    {
        var head = new Package();
        if (!message.IsAnswer)
        {
            var entry = catalogue[message.MessageTag];
            head.type = entry.Tag;
            if (session is { } number)
                Note(number, entry);
        }
        else if (session == null)
        {
            throw new SprotoException("An answer without a session");
        }

        if (session is { } s)
            head.session = s;

        return ZeroPacking.Pack(SprotoWriter.Write(head, message));
    }

    public RpcPackage Decode(ReadOnlySpan<byte> packet, int most = int.MaxValue)
    {
        var bytes = ZeroPacking.Unpack(packet, most);
        var head = new Package();
        var body = bytes.AsSpan(head.decode(bytes));
        long? session = head.HasSession ? head.session : null;
        if (head.HasType)
        {
            var tag = head.type == (int)head.type ? (int)head.type : throw new SprotoException($"No message has the tag {head.type}");
            return new(tag, session, Body(catalogue[tag].NewRequest(), body));
        }

        ProtocolEntry? entry;
        lock (_sessions)
        {
            if (session is not { } number || !_sessions.TryGetValue(number, out entry))
                throw new SprotoException($"An answer to no request (session {session})");
        }

        return new(null, session, entry.NewResponse is { } response ? Body(response(), body) : null);
    }

    private void Note(long session, ProtocolEntry entry)
    {
        lock (_sessions)
        {
            if (!_sessions.TryAdd(session, entry))
                throw new SprotoException($"Session {session} is taken");
            _sessions.Remove(session - Remembered);
        }
    }

    private static SprotoTypeBase Body(SprotoTypeBase record, ReadOnlySpan<byte> bytes)
    {
        // A record without fields may be left out altogether; packing then leaves nothing, or zeros.
        if (bytes.Length >= 2)
            record.decode(bytes);
        return record;
    }
}
