/*
 * Writes records into a byte buffer that each thread keeps and reuses. The static Write empties it
 * and passes each record to Body, which reserves room for the entries, lets the record call one
 * method for each field, and then closes the gap that is left. Those methods put an entry through
 * Entry and append a block with Take where the value doesn't fit. Fields must come in rising order
 * of their tags, since an entry can only skip forwards.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text;

namespace SprotoType;

/// <summary>
/// Writes records: a count, one 16-bit entry for each field, then the values that don't fit into an entry.
/// Since absent fields take no entry, the values are moved up to the last entry when a record is complete.
/// </summary>
public sealed class SprotoWriter
{
    /// <summary>
    /// An initializer would run on one thread only, so Write creates the writer on demand.
    /// </summary>
    [ThreadStatic]
    private static SprotoWriter? _last;

    private byte[] _bytes = new byte[512];
    private int _length;
    /// <summary>
    /// Where the next entry of the current record goes; _nextTag is the tag it stands for if
    /// nothing is skipped.
    /// </summary>
    private int _entry;
    private int _nextTag;

    /// <summary>The bytes of some records, one behind the other, until this thread writes again.</summary>
    internal static ReadOnlySpan<byte> Write(params ReadOnlySpan<SprotoTypeBase> records)
    {
        var writer = _last ??= new();
        writer._length = 0;
        foreach (var record in records)
            writer.Body(record);
        return writer._bytes.AsSpan(0, writer._length);
    }

    internal void Body(SprotoTypeBase record)
    {
        // Kept bytes are a finished record and go in as they are, without asking its fields.
        if (record.Kept is { } kept)
        {
            var at = Take(kept.Length);
            kept.CopyTo(_bytes, at);
            return;
        }

        // A nested record runs through Body in the middle of its parent's Write, so the parent's
        // position is saved here and restored at the end.
        var (entry, nextTag) = (_entry, _nextTag);
        var start = _length;
        // A field takes at most two entries, one to skip and its own: 2 + 4 * 3 = 14 bytes for
        // three fields. A record must not write more fields than it counts as present, or the
        // entries would run into the values.
        var values = start + 2 + (4 * record.PresentCount);
        Grow(values - start);
        _length = values;
        _entry = start + 2;
        _nextTag = 0;

        record.Write(this);

        BinaryPrimitives.WriteUInt16LittleEndian(_bytes.AsSpan(start), (ushort)((_entry - start - 2) / 2));
        // With three fields and no skips, the entries end at 8 and the values move from 14 to 8.
        // CopyTo copes with the overlap.
        _bytes.AsSpan(values, _length - values).CopyTo(_bytes.AsSpan(_entry));
        _length -= values - _entry;
        (_entry, _nextTag) = (entry, nextTag);
    }

    public void Integer(int tag, long value)
    {
        // As ulong, a negative number becomes huge, so one comparison checks both ends. 32766
        // gives 65534, the largest even entry.
        if ((ulong)value <= 32766)
        {
            Entry(tag, ((int)value + 1) * 2);
        }
        else if (value == (int)value)
        {
            Entry(tag, 0);
            var at = Take(8);
            Int32(at, 4);
            Int32(at + 4, (int)value);
        }
        else
        {
            Entry(tag, 0);
            var at = Take(12);
            Int32(at, 8);
            BinaryPrimitives.WriteInt64LittleEndian(_bytes.AsSpan(at + 4), value);
        }
    }

    public void Boolean(int tag, bool value) => Entry(tag, value ? 4 : 2);

    public void Text(int tag, string? value)
    {
        if (value == null)
            return;
        Entry(tag, 0);
        Text(value);
    }

    public void Binary(int tag, byte[]? value)
    {
        if (value == null)
            return;
        Entry(tag, 0);
        var at = Take(4 + value.Length);
        Int32(at, value.Length);
        value.CopyTo(_bytes, at + 4);
    }

    public void Record(int tag, SprotoTypeBase? value)
    {
        if (value == null)
            return;
        Entry(tag, 0);
        Record(value);
    }

    public void Integers(int tag, List<long>? values)
    {
        if (values is not { Count: > 0 })
            return;
        Entry(tag, 0);
        // A single number beyond 32 bits makes the whole list eight bytes wide.
        var width = values.TrueForAll(v => v == (int)v) ? 4 : 8;
        var at = Take(5 + (width * values.Count));
        // The length includes the byte for the width: two narrow numbers give 1 + 4 * 2 = 9.
        Int32(at, 1 + (width * values.Count));
        _bytes[at + 4] = (byte)width;
        at += 5;
        foreach (var value in CollectionsMarshal.AsSpan(values))
        {
            if (width == 4)
                Int32(at, (int)value);
            else
                BinaryPrimitives.WriteInt64LittleEndian(_bytes.AsSpan(at), value);
            at += width;
        }
    }

    public void Texts(int tag, List<string>? values)
    {
        if (values is not { Count: > 0 })
            return;
        Entry(tag, 0);
        // The length is known only after the texts are written, so its place is kept as an offset;
        // a span would point into the old array once the buffer grows.
        var start = Take(4);
        foreach (var value in values)
            Text(value);
        Int32(start, _length - start - 4);
    }

    public void Records<T>(int tag, List<T>? values) where T : SprotoTypeBase
    {
        if (values is not { Count: > 0 })
            return;
        Entry(tag, 0);
        var start = Take(4);
        foreach (var value in values)
            Record(value);
        Int32(start, _length - start - 4);
    }

    public void Map<K, T>(int tag, Dictionary<K, T>? values) where K : notnull where T : SprotoTypeBase
    {
        if (values is not { Count: > 0 })
            return;
        Entry(tag, 0);
        var start = Take(4);
        // The keys don't travel. The reader takes them from the records, so each record has to
        // carry its own key.
        foreach (var (_, value) in values)
            Record(value);
        Int32(start, _length - start - 4);
    }

    private void Text(string value)
    {
        // Take comes before _bytes is used, because it may replace the array.
        var at = Take(4 + Encoding.UTF8.GetByteCount(value));
        Int32(at, Encoding.UTF8.GetBytes(value, _bytes.AsSpan(at + 4)));
    }

    private void Record(SprotoTypeBase value)
    {
        var at = Take(4);
        Body(value);
        Int32(at, _length - at - 4);
    }

    /// <summary>0 stands for "among the values", an odd entry for tags without a field.</summary>
    private void Entry(int tag, int entry)
    {
        if (tag != _nextTag)
        {
            // From next tag 1 to tag 4 the entry is 2 * 3 - 1 = 5, which the reader takes as three
            // tags to pass.
            BinaryPrimitives.WriteUInt16LittleEndian(_bytes.AsSpan(_entry), (ushort)((2 * (tag - _nextTag)) - 1));
            _entry += 2;
        }

        BinaryPrimitives.WriteUInt16LittleEndian(_bytes.AsSpan(_entry), (ushort)entry);
        _entry += 2;
        _nextTag = tag + 1;
    }

    private void Int32(int at, int value) => BinaryPrimitives.WriteInt32LittleEndian(_bytes.AsSpan(at), value);

    /// <summary>
    /// Returns the offset of the reserved bytes. They may still hold older data, so the caller has
    /// to fill them all.
    /// </summary>
    private int Take(int count)
    {
        Grow(count);
        _length += count;
        return _length - count;
    }

    private void Grow(int count)
    {
        // At least doubles, so that many small values don't each cause a copy.
        if (_length + count > _bytes.Length)
            Array.Resize(ref _bytes, Math.Max(_length + count, _bytes.Length * 2));
    }
}
