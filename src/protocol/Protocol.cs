namespace SprotoType;

/// <summary>One message of the catalogue.</summary>
public sealed class ProtocolEntry(int tag, string name, Func<SprotoTypeBase> request, Func<SprotoTypeBase>? response)
{
    public int Tag { get; } = tag;
    public string Name { get; } = name;
    public Func<SprotoTypeBase> NewRequest { get; } = request;

    /// <summary>None for a message that is not answered.</summary>
    public Func<SprotoTypeBase>? NewResponse { get; } = response;

    /// <summary>The class that names the message, with its tag as a constant.</summary>
    public Type Key => typeof(Protocol).GetNestedType(Name)!;
}

/// <summary>The catalogue of messages, filled from the schema and never changed.</summary>
public sealed partial class Protocol
{
    private readonly Dictionary<int, ProtocolEntry> _byTag = [];
    private readonly Dictionary<string, ProtocolEntry> _byName = [];

    public static readonly Protocol Instance = new();

    public IReadOnlyCollection<ProtocolEntry> Entries => _byTag.Values;

    public ProtocolEntry this[int tag] =>
        _byTag.TryGetValue(tag, out var entry) ? entry : throw new SprotoException($"No message has the tag {tag}");

    public ProtocolEntry this[Type key] =>
        key.DeclaringType == typeof(Protocol) ? _byName[key.Name] : throw new SprotoException($"{key} names no message");

    private void Add(int tag, string name, Func<SprotoTypeBase> request, Func<SprotoTypeBase>? response)
    {
        var entry = new ProtocolEntry(tag, name, request, response);
        _byTag.Add(tag, entry);
        _byName.Add(name, entry);
    }
}
