/*
 * Walks the bytes of one record: a 16-bit count, that many 16-bit entries, then the values with
 * their lengths in front. Next moves to the next field and returns its tag; the record's own Read
 * then calls the method for the type it expects, which decodes the current field without moving
 * on. Nested records get a reader of their own, over their own block and one level deeper. Reading
 * methods rely on what Next left behind, so Next comes first.
 */
using System.Buffers.Binary;
using System.Text;

namespace SprotoType;

/// <summary>Reads one record field by field. A peer may send anything: every length is checked against the bytes there are.</summary>
public ref struct SprotoReader
{
    /// <summary>
    /// Each nested record is a recursive call, so this bounds the stack that a message can use. The
    /// outermost record has depth 0.
    /// </summary>
    private const int MaxDepth = 256;

    private readonly ReadOnlySpan<byte> _bytes;
    private readonly int _depth;
    private readonly int _entriesEnd;
    private int _entry;
    /// <summary>
    /// Where the next unread value begins; it starts right behind the entries.
    /// </summary>
    private int _values;
    private int _tag;
    /// <summary>
    /// The number held in the entry itself, or -1 when the field has a block in _value.
    /// </summary>
    private int _inline;
    private ReadOnlySpan<byte> _value;

    internal SprotoReader(ReadOnlySpan<byte> bytes, int depth)
    {
        if (bytes.Length < 2)
            throw new SprotoException("A record without its count of fields");
        if (depth > MaxDepth)
            throw new SprotoException("Records nested too deeply");
        _bytes = bytes;
        _depth = depth;
        _entry = 2;
        // Three entries end at 2 + 2 * 3 = 8. The check below covers them all at once, so Next can
        // read entries without further tests.
        _entriesEnd = _values = 2 + (2 * BinaryPrimitives.ReadUInt16LittleEndian(bytes));
        _tag = -1;
        if (_entriesEnd > bytes.Length)
            throw new SprotoException("More fields announced than sent");
    }

    /// <summary>
    /// The whole size of the record only once Next has returned -1; before that, the values not yet
    /// reached are missing from it.
    /// </summary>
    internal readonly int Length => _values;

    /// <summary>The tag of the next field, whether or not the last one was read; -1 behind the last.</summary>
    public int Next()
    {
        while (_entry < _entriesEnd)
        {
            int entry = BinaryPrimitives.ReadUInt16LittleEndian(_bytes[_entry..]);
            _entry += 2;
            _tag++;
            // An odd entry skips tags. At the start, 3 moves the tag from -1 to 0 and then by 1 to
            // 1, so the entry after it belongs to tag 2.
            if ((entry & 1) != 0)
            {
                _tag += entry >> 1;
                continue;
            }

            // Entry 0 gives -1, a value in a block; entry 12 gives the number 5.
            _inline = (entry >> 1) - 1;
            // The block is passed here, even if nobody reads the field; otherwise later fields
            // would get the wrong values.
            if (_inline < 0)
                _value = Block(_bytes, ref _values);
            return _tag;
        }

        return -1;
    }

    public readonly long Integer()
    {
        if (_inline >= 0)
            return _inline;
        return _value.Length switch
        {
            4 => BinaryPrimitives.ReadInt32LittleEndian(_value),
            8 => BinaryPrimitives.ReadInt64LittleEndian(_value),
            _ => throw new SprotoException($"An integer of {_value.Length} bytes"),
        };
    }

    public readonly bool Boolean() => Integer() != 0;

    public readonly string Text() => Encoding.UTF8.GetString(Value());

    public readonly byte[] Binary() => Value().ToArray();

    public readonly T Record<T>(T record) where T : SprotoTypeBase => Record(record, Value());

    public readonly List<long> Integers()
    {
        var bytes = Value();
        if (bytes.IsEmpty)
            return [];
        // The first byte is the width of all the numbers: a block of 9 bytes with width 4 holds
        // two.
        int width = bytes[0];
        bytes = bytes[1..];
        if (width is not (4 or 8) || bytes.Length % width != 0)
            throw new SprotoException("A broken list of integers");
        var list = new List<long>(bytes.Length / width);
        for (; !bytes.IsEmpty; bytes = bytes[width..])
            list.Add(width == 4 ? BinaryPrimitives.ReadInt32LittleEndian(bytes) : BinaryPrimitives.ReadInt64LittleEndian(bytes));
        return list;
    }

    public readonly List<string> Texts()
    {
        var list = new List<string>();
        var bytes = Value();
        // Block moves at by at least the four bytes of the length, so the loop ends even with
        // empty texts.
        for (var at = 0; at < bytes.Length;)
            list.Add(Encoding.UTF8.GetString(Block(bytes, ref at)));
        return list;
    }

    public readonly List<T> Records<T>(Func<T> make) where T : SprotoTypeBase
    {
        var list = new List<T>();
        var bytes = Value();
        for (var at = 0; at < bytes.Length;)
            list.Add(Record(make(), Block(bytes, ref at)));
        return list;
    }

    public readonly Dictionary<K, T> Map<K, T>(Func<T> make, Func<T, K?> key) where K : notnull where T : SprotoTypeBase
    {
        var map = new Dictionary<K, T>();
        var bytes = Value();
        for (var at = 0; at < bytes.Length;)
        {
            var record = Record(make(), Block(bytes, ref at));
            var k = key(record) ?? throw new SprotoException($"A {typeof(T).Name} without its key");
            // A repeated key is refused, not overwritten, since one of the two records would
            // vanish unnoticed.
            if (!map.TryAdd(k, record))
                throw new SprotoException($"Two {typeof(T).Name} with the key {k}");
        }

        return map;
    }

    private readonly T Record<T>(T record, ReadOnlySpan<byte> bytes) where T : SprotoTypeBase
    {
        // Goes through the constructor and not through decode, which would begin again at depth 0.
        var reader = new SprotoReader(bytes, _depth + 1);
        record.Read(ref reader);
        return record;
    }

    private readonly ReadOnlySpan<byte> Value() =>
        _inline < 0 ? _value : throw new SprotoException("A number where text, a list or a record belongs");

    private static ReadOnlySpan<byte> Block(ReadOnlySpan<byte> bytes, scoped ref int at)
    {
        if (bytes.Length - at < 4)
            throw new SprotoException("A value without its length");
        var length = BinaryPrimitives.ReadInt32LittleEndian(bytes[at..]);
        // Compares with the bytes that are left instead of adding to at, because a huge length
        // could overflow the sum.
        if (length < 0 || length > bytes.Length - at - 4)
            throw new SprotoException("A value longer than its message");
        var block = bytes.Slice(at + 4, length);
        at += 4 + length;
        return block;
    }
}
