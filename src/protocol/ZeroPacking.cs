using System.Buffers;
using System.Buffers.Binary;
using System.Runtime.Intrinsics;

namespace SprotoType;

/// <summary>
/// Groups of eight bytes: a mask of the bytes that are not zero, then those bytes.
/// A full group is followed by the number of further groups that come as they are.
/// </summary>
public static class ZeroPacking
{
    public static byte[] Pack(ReadOnlySpan<byte> bytes)
    {
        var groups = (bytes.Length + 7) / 8;
        var packed = ArrayPool<byte>.Shared.Rent((9 * groups) + (groups / 256) + 10);
        var length = 0;
        for (var at = 0; at < bytes.Length; at += 8)
        {
            var group = Group(bytes, at);
            var mask = MaskOf(group);
            packed[length++] = mask;
            if (mask != 0xFF)
            {
                // Each byte that is zero gives way to the next.
                for (; group != 0; group >>= 8)
                {
                    packed[length] = (byte)group;
                    length += (byte)group != 0 ? 1 : 0;
                }

                continue;
            }

            var count = length++;
            packed[count] = 0;
            BinaryPrimitives.WriteUInt64LittleEndian(packed.AsSpan(length), group);
            length += 8;
            for (; packed[count] < 255 && at + 8 < bytes.Length && MaskOf(group = Group(bytes, at + 8)) == 0xFF; at += 8)
            {
                packed[count]++;
                BinaryPrimitives.WriteUInt64LittleEndian(packed.AsSpan(length), group);
                length += 8;
            }
        }

        var result = packed[..length];
        ArrayPool<byte>.Shared.Return(packed);
        return result;
    }

    /// <summary>A few packed bytes may stand for very many, so whoever reads a stranger's says how many he takes.</summary>
    public static byte[] Unpack(ReadOnlySpan<byte> packed, int most = int.MaxValue)
    {
        var length = 0;
        for (var at = 0; at < packed.Length; length += 8)
        {
            var mask = packed[at++];
            if (mask != 0xFF)
            {
                at += System.Numerics.BitOperations.PopCount(mask);
            }
            else if (at < packed.Length)
            {
                length += 8 * packed[at];
                at += 1 + (8 * (packed[at] + 1));
            }
            else
            {
                at++;
            }

            if (at > packed.Length)
                throw new SprotoException("Packed bytes end inside of a group");
        }

        if (length > most)
            throw new SprotoException($"More than {most} bytes in one message");

        var bytes = new byte[length];
        for (int at = 0, to = 0; at < packed.Length;)
        {
            var mask = packed[at++];
            if (mask == 0xFF)
            {
                var count = 8 * (packed[at] + 1);
                packed.Slice(at + 1, count).CopyTo(bytes.AsSpan(to));
                at += 1 + count;
                to += count;
                continue;
            }

            for (var bit = 0; bit < 8; bit++, to++)
            {
                if ((mask & (1 << bit)) != 0)
                    bytes[to] = packed[at++];
            }
        }

        return bytes;
    }

    private static ulong Group(ReadOnlySpan<byte> bytes, int at)
    {
        if (at + 8 <= bytes.Length)
            return BinaryPrimitives.ReadUInt64LittleEndian(bytes[at..]);
        Span<byte> last = stackalloc byte[8];
        last.Clear();
        bytes[at..].CopyTo(last);
        return BinaryPrimitives.ReadUInt64LittleEndian(last);
    }

    /// <summary>A bit for each byte that isn't zero.</summary>
    private static byte MaskOf(ulong group) =>
        (byte)~Vector128.Equals(Vector128.CreateScalar(group).AsByte(), Vector128<byte>.Zero).ExtractMostSignificantBits();
}
