using System.Buffers.Binary;

namespace SprotoType;

/// <summary>A frame is its length in two bytes, highest first, and that many bytes.</summary>
public static class Frame
{
    public const int Header = 2;
    public const int Longest = ushort.MaxValue;

    /// <summary>The trailer is four more bytes behind the body, lowest first. None when the length does not fit.</summary>
    public static byte[]? Pack(ReadOnlySpan<byte> body, int? trailer = null)
    {
        var length = body.Length + (trailer == null ? 0 : 4);
        if (length > Longest)
            return null;

        var frame = new byte[Header + length];
        BinaryPrimitives.WriteUInt16BigEndian(frame, (ushort)length);
        body.CopyTo(frame.AsSpan(Header));
        if (trailer is { } number)
            BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(Header + body.Length), number);
        return frame;
    }

    /// <summary>What a text of some length takes up with its header, once it is encrypted.</summary>
    public static int SealedLength(int text) => Header + Crypt.Sealed(text) + 4;

    /// <summary>The same with an encrypted body, in a block that has room for it. Its length, or 0 when that does not fit.</summary>
    public static int Pack(ReadOnlySpan<byte> text, Des cipher, int trailer, Span<byte> block)
    {
        var sealedLength = Crypt.Sealed(text.Length);
        if (sealedLength + 4 > Longest)
            return 0;
        BinaryPrimitives.WriteUInt16BigEndian(block, (ushort)(sealedLength + 4));
        Crypt.desencode(cipher, text, block[Header..]);
        BinaryPrimitives.WriteInt32LittleEndian(block[(Header + sealedLength)..], trailer);
        return Header + sealedLength + 4;
    }
}

/// <summary>Bytes that have arrived and are not yet taken as a frame.</summary>
public sealed class FrameBuffer
{
    private byte[] _bytes = new byte[1024];
    private int _start, _end;

    public int Count => _end - _start;

    public bool HasFrame => Count >= Frame.Header && Count >= Frame.Header + Length;

    private int Length => BinaryPrimitives.ReadUInt16BigEndian(_bytes.AsSpan(_start));

    public void Append(ReadOnlySpan<byte> bytes)
    {
        if (_end + bytes.Length > _bytes.Length)
        {
            var target = Count + bytes.Length > _bytes.Length ? new byte[Math.Max(2 * _bytes.Length, Count + bytes.Length)] : _bytes;
            _bytes.AsSpan(_start, Count).CopyTo(target);
            _bytes = target;
            _end = Count;
            _start = 0;
        }

        bytes.CopyTo(_bytes.AsSpan(_end));
        _end += bytes.Length;
    }

    /// <summary>The body of the oldest frame; none while a part of it is missing.</summary>
    public byte[]? Take()
    {
        if (!HasFrame)
            return null;

        var body = _bytes.AsSpan(_start + Frame.Header, Length).ToArray();
        _start += Frame.Header + body.Length;
        return body;
    }

    public void Clear() => _start = _end = 0;
}
