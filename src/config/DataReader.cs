using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Text;

namespace Data;

public enum FieldType { None, Int32, Int64, UInt32, UInt64, Float, String, Bool, Enum, Struct }

/// <summary>Fills one record from a reader that ends with the record's bytes.</summary>
public delegate void DeserializeHandler<T>(T ins, DataReader reader);

/// <summary>
/// Reads the binary tables: a header, then tagged values up to the end. A tag holds the kind of its value above the number of its field.
/// A reader for a record inside shares the position of the one around it and ends where the record does.
/// </summary>
public sealed class DataReader
{
    public const string Signature = "ZURIRU";
    public const int CombineFileVersion = 3;
    private const int Row = 10;
    private const int MaxDepth = 64;

    public static readonly Encoding encoding = new UTF8Encoding(false);

    private readonly Source _reader;
    private readonly int _boundPos;
    private readonly int _depth;

    public DataReader(byte[] bytes)
    {
        _reader = new(bytes);
        _boundPos = bytes.Length;
    }

    public DataReader(Stream stream) : this(Rest(stream)) { }

    private DataReader(DataReader parent, int boundPos)
    {
        _reader = parent._reader;
        _boundPos = boundPos;
        _depth = parent._depth + 1;
        if (_depth > MaxDepth)
            throw new InvalidDataException("Records nested too deeply");
    }

    public bool ReadHeader(string? expectBuildID = null)
    {
        if (ReadString() != Signature || ReadInt32() != CombineFileVersion)
            return false;
        var build = ReadString();
        return expectBuildID == null || build == expectBuildID;
    }

    /// <summary>-1 at the end of the record.</summary>
    public int ReadTag() => IsDataEnough(4) ? ReadInt32() : -1;

    public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));
    public long ReadInt64() => BinaryPrimitives.ReadInt64LittleEndian(Take(8));
    public uint ReadUInt32() => BinaryPrimitives.ReadUInt32LittleEndian(Take(4));
    public ulong ReadUInt64() => BinaryPrimitives.ReadUInt64LittleEndian(Take(8));
    public float ReadFloat() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));
    public bool ReadBool() => Take(1)[0] != 0;
    public string ReadString() => encoding.GetString(Take(ReadInt32()));

    /// <summary>Values that the enumeration doesn't name are kept.</summary>
    public T ReadEnum<T>() where T : struct, Enum => Unsafe.BitCast<int, T>(ReadInt32());

    public T ReadStruct<T>(DeserializeHandler<T> handler) where T : new()
    {
        var length = ReadInt32();
        ConsumeData(length);
        var end = _reader.Position + length;
        var value = new T();
        handler(value, new DataReader(this, end));
        _reader.Position = end;
        return value;
    }

    public bool IsDataEnough(int count) => count <= _boundPos - _reader.Position;

    public void ConsumeData(int count)
    {
        if (count < 0 || !IsDataEnough(count))
            throw new InvalidDataException("Out of struct bound");
    }

    /// <summary>Passes over a field that a newer file has and this program doesn't know.</summary>
    internal void Skip(int tag)
    {
        switch (tag >> 16)
        {
            case (int)FieldType.Int32 or (int)FieldType.UInt32 or (int)FieldType.Float or (int)FieldType.Enum: Take(4); break;
            case (int)FieldType.Int64 or (int)FieldType.UInt64: Take(8); break;
            case (int)FieldType.Bool: Take(1); break;
            case (int)FieldType.String or (int)FieldType.Struct or Row: Take(ReadInt32()); break;
        }
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        ConsumeData(count);
        _reader.Position += count;
        return _reader.Bytes.AsSpan(_reader.Position - count, count);
    }

    private static byte[] Rest(Stream stream)
    {
        var rest = new MemoryStream();
        stream.CopyTo(rest);
        return rest.ToArray();
    }

    private sealed class Source(byte[] bytes)
    {
        public readonly byte[] Bytes = bytes;
        public int Position;
    }
}
