using System.Buffers.Binary;

namespace Content;

/// <summary>Recorded music, of which a part can be taken without encoding it anew. Its file consists of pages, each a quarter of a second
/// long, and these of packets, which end with a part of less than 255 bytes.</summary>
internal static class Ogg
{
    private const int Rate = 40, Flags = 5, Time = 6, Number = 18, Sum = 22, Count = 26, HeadLength = 27;
    private const byte IsLast = 4, Full = 255;

    /// <summary>From the page at one second to the packet at another, as the next round follows in time.</summary>
    public static byte[] Cut(byte[] file, double from, double to)
    {
        var rate = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(Rate));
        var cut = new MemoryStream();
        long start = 0, before = 0;
        for (int at = 0, number = 0; at < file.Length && before < to * rate;)
        {
            byte[] head = file[at..(at + HeadLength)], parts = file[(at + HeadLength)..(at + HeadLength + head[Count])];
            var sound = at + HeadLength + parts.Length;
            at = sound + parts.Sum(part => part);
            var time = BinaryPrimitives.ReadInt64LittleEndian(head.AsSpan(Time));
            if (time > 0 && time <= from * rate)
            {
                start = before = time;
                continue;
            }

            // The last page still tells the time of its old end: where it tells less than there is, readers may never come to theirs.
            if (time > to * rate)
            {
                parts = parts[..(int)(parts.Length * (to * rate - before) / (time - before))];
                parts = parts[..(Array.FindLastIndex(parts, part => part < Full) + 1)];
                (head[Count], head[Flags]) = ((byte)parts.Length, IsLast);
            }

            BinaryPrimitives.WriteInt64LittleEndian(head.AsSpan(Time), time - start);
            BinaryPrimitives.WriteInt32LittleEndian(head.AsSpan(Number), number++);
            head.AsSpan(Sum, sizeof(uint)).Clear();
            byte[] page = [.. head, .. parts, .. file.AsSpan(sound, parts.Sum(part => part))];
            BinaryPrimitives.WriteUInt32LittleEndian(page.AsSpan(Sum), Check(page));
            cut.Write(page);
            before = time;
        }

        return cut.ToArray();
    }

    private static uint Check(byte[] page)
    {
        const uint polynomial = 0x04c11db7;
        var sum = 0u;
        foreach (var value in page)
        {
            sum ^= (uint)value << 24;
            for (var bit = 0; bit < 8; bit++)
                sum = sum << 1 ^ (sum >> 31) * polynomial;
        }

        return sum;
    }
}
