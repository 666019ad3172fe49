/*
 * Appends values in little-endian order to a stream in memory. The caller writes Header first,
 * then a Tag before each value, in the layout that DataReader expects.
 */
using System.Buffers.Binary;

namespace Data;

/// <summary>Writes what <see cref="DataReader"/> reads.</summary>
public sealed class DataWriter
{
    private readonly MemoryStream _bytes = new();

    public byte[] ToArray() => _bytes.ToArray();

    public void Header(string build)
    {
        String(DataReader.Signature);
        Int32(DataReader.CombineFileVersion);
        String(build);
    }

    /// <summary>
    /// The field must fit in 16 bits, or it spills into the kind. Kind 6 and field 3 give 393219,
    /// and shifting right by 16 gives 6 again.
    /// </summary>
    public void Tag(int kind, int field) => Int32((kind << 16) + field);

    public void Int32(int value)
    {
        Span<byte> bytes = stackalloc byte[4];
        BinaryPrimitives.WriteInt32LittleEndian(bytes, value);
        _bytes.Write(bytes);
    }

    public void Int64(long value)
    {
        Span<byte> bytes = stackalloc byte[8];
        BinaryPrimitives.WriteInt64LittleEndian(bytes, value);
        _bytes.Write(bytes);
    }

    public void Float(float value) => Int32(BitConverter.SingleToInt32Bits(value));

    public void Bool(bool value) => _bytes.WriteByte(value ? (byte)1 : (byte)0);

    public void String(string value)
    {
        var bytes = DataReader.encoding.GetBytes(value);
        // The length counts bytes, not characters.
        Int32(bytes.Length);
        _bytes.Write(bytes);
    }

    /// <summary>A record inside: its length, known only afterwards, then what the action writes.</summary>
    public void Struct(Action fields)
    {
        var start = _bytes.Position;
        Int32(0);
        fields();
        var end = _bytes.Position;
        _bytes.Position = start;
        Int32((int)(end - start - 4));
        // Without the return to the end, the next value would overwrite the record. Ten bytes
        // begun at 20 end at 34, and 34 - 20 - 4 gives 10.
        _bytes.Position = end;
    }
}
