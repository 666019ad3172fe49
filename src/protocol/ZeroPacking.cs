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
        var packed = new byte[(9 * groups) + (groups / 256) + 2];
        var length = 0;
        Span<byte> group = stackalloc byte[8];
        for (var at = 0; at < bytes.Length; at += 8)
        {
            var mask = Group(bytes, at, group);
            packed[length++] = mask;
            if (mask != 0xFF)
            {
                foreach (var b in group)
                {
                    if (b != 0)
                        packed[length++] = b;
                }

                continue;
            }

            var count = length++;
            group.CopyTo(packed.AsSpan(length));
            length += 8;
            for (; packed[count] < 255 && at + 8 < bytes.Length && Group(bytes, at + 8, group) == 0xFF; at += 8)
            {
                packed[count]++;
                group.CopyTo(packed.AsSpan(length));
                length += 8;
            }
        }

        return packed[..length];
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

    private static byte Group(ReadOnlySpan<byte> bytes, int at, Span<byte> group)
    {
        group.Clear();
        bytes.Slice(at, Math.Min(8, bytes.Length - at)).CopyTo(group);
        var mask = 0;
        for (var i = 0; i < 8; i++)
            mask |= group[i] != 0 ? 1 << i : 0;
        return (byte)mask;
    }
}
