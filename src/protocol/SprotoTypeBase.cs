using System.Runtime.CompilerServices;

namespace SprotoType;

/// <summary>A message that clients receive: a push, or an answer.</summary>
public interface IFromServer;

/// <summary>A record of the protocol. Fields that were never set are neither written nor counted as present.</summary>
public abstract class SprotoTypeBase
{
    private Bits _present;
    private int _changes;

    /// <summary>Grows whenever one of its fields is set.</summary>
    public int Changes => _changes;

    /// <summary>Its bytes, if they are kept.</summary>
    internal byte[]? Kept { get; private set; }

    /// <summary>The catalogue's number for requests and answers, -1 for records inside of them.</summary>
    public virtual int MessageTag => -1;
    public virtual bool IsAnswer => false;

    /// <summary>Its field isOK says no.</summary>
    public virtual bool IsRefusal => false;

    public byte[] encode() => SprotoWriter.Write(this).ToArray();

    /// <summary>Makes its bytes once for many messages, until a field is set again. What the fields hold has to stay as it is.</summary>
    public void Keep() => Kept = encode();

    public int encode(Stream stream)
    {
        var bytes = encode();
        stream.Write(bytes);
        return bytes.Length;
    }

    /// <summary>Fields that the bytes lack keep their values, but no longer count as
    /// present. Answers with the number of bytes read.</summary>
    public int decode(byte[] bytes, int offset = 0) => decode(bytes.AsSpan(offset));

    public int decode(ReadOnlySpan<byte> bytes)
    {
        clear();
        var reader = new SprotoReader(bytes, 0);
        Read(ref reader);
        return reader.Length;
    }

    public void clear() => (_present, Kept) = (default, null);

    /// <summary>A copy with those fields alone that another record of its kind has, too.</summary>
    public SprotoTypeBase Within(SprotoTypeBase other)
    {
        var copy = (SprotoTypeBase)MemberwiseClone();
        copy.Kept = null;
        for (var i = 0; i < 4; i++)
            copy._present[i] &= other._present[i];
        return copy;
    }

    internal int PresentCount => _present.Count;

    internal bool IsPresent(int field) => Has(field);

    protected internal virtual void Write(SprotoWriter w) { }

    protected internal virtual void Read(ref SprotoReader r)
    {
        while (r.Next() >= 0) { }
    }

    protected bool Has(int field) => (_present[field >> 6] & (1UL << field)) != 0;

    protected void TakePresence(SprotoTypeBase other) => _present = other._present;

    protected void Set(int field)
    {
        _present[field >> 6] |= 1UL << field;
        _changes++;
        Kept = null;
    }

    [InlineArray(4)]
    private struct Bits
    {
        private ulong _word;

        public readonly int Count => System.Numerics.BitOperations.PopCount(this[0]) + System.Numerics.BitOperations.PopCount(this[1])
            + System.Numerics.BitOperations.PopCount(this[2]) + System.Numerics.BitOperations.PopCount(this[3]);
    }
}

/// <summary>The field of its records by which a map is kept; on the wire it is a list.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class MapKeyAttribute(string field) : Attribute
{
    public string Field { get; } = field;
}

public static class Absent
{
    /// <summary>An empty list doesn't travel, so a list that is missing is the ordinary empty one.</summary>
    public static List<T> OrEmpty<T>(this List<T>? list) => list ?? [];

    public static Dictionary<K, T> OrEmpty<K, T>(this Dictionary<K, T>? map) where K : notnull => map ?? [];
}
