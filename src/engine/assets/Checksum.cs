using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;

namespace Engine;

/// <summary>The sum that a zip archive keeps for each file and leaves to its reader to compare.</summary>
internal static class Checksum
{
    private const int Row = 256, Block = 16;

    // One flat table without checks of its bounds: fonts are large, and the start waits for them.
    private static readonly uint[] _table = Build();

    // What a block is multiplied by to count as many blocks further on.
    private static readonly Vector128<ulong> _byFour = Vector128.Create(0x154442BD4UL, 0x1C6E41596UL),
        _byOne = Vector128.Create(0x1751997D0UL, 0x0CCAA009EUL);

    /// <summary>Of what follows on data whose sum was <paramref name="before"/>.</summary>
    public static uint Of(ReadOnlySpan<byte> data, uint before = 0)
    {
        var sum = ~before;
        if (Pclmulqdq.IsSupported && data.Length >= 8 * Block)
        {
            Span<byte> rest = stackalloc byte[Block];
            Fold(MemoryMarshal.Cast<byte, Vector128<ulong>>(data), sum).AsByte().CopyTo(rest);
            sum = Of(0u, rest);
            data = data[(data.Length / Block * Block)..];
        }

        return ~Of(sum, data);
    }

    /// <summary>One block that has the same sum as all of them: several can be counted side by side.</summary>
    private static Vector128<ulong> Fold(ReadOnlySpan<Vector128<ulong>> blocks, uint sum)
    {
        var (a, b, c, d) = (blocks[0] ^ Vector128.CreateScalar((ulong)sum), blocks[1], blocks[2], blocks[3]);
        for (blocks = blocks[4..]; blocks.Length >= 4; blocks = blocks[4..])
        {
            a = Moved(a, _byFour) ^ blocks[0];
            b = Moved(b, _byFour) ^ blocks[1];
            c = Moved(c, _byFour) ^ blocks[2];
            d = Moved(d, _byFour) ^ blocks[3];
        }

        a = Moved(Moved(Moved(a, _byOne) ^ b, _byOne) ^ c, _byOne) ^ d;
        foreach (var block in blocks)
            a = Moved(a, _byOne) ^ block;
        return a;
    }

    private static Vector128<ulong> Moved(Vector128<ulong> block, Vector128<ulong> by) =>
        Pclmulqdq.CarrylessMultiply(block, by, 0x00) ^ Pclmulqdq.CarrylessMultiply(block, by, 0x11);

    private static unsafe uint Of(uint sum, ReadOnlySpan<byte> data)
    {
        fixed (uint* table = _table)
        {
            for (; data.Length >= 8; data = data[8..])
            {
                var next = BitConverter.ToUInt64(data) ^ sum;
                sum = table[7 * Row + (byte)next] ^ table[6 * Row + (byte)(next >> 8)] ^ table[5 * Row + (byte)(next >> 16)] ^ table[4 * Row
                    + (byte)(next >> 24)]
                    ^ table[3 * Row + (byte)(next >> 32)] ^ table[2 * Row + (byte)(next >> 40)] ^ table[Row
                        + (byte)(next >> 48)] ^ table[next >> 56];
            }
            foreach (var value in data)
                sum = (sum >> 8) ^ table[(byte)sum ^ value];
        }

        return sum;
    }

    private static uint[] Build()
    {
        var table = new uint[8 * Row];
        for (uint i = 0; i < Row; i++)
        {
            var sum = i;
            for (var bit = 0; bit < 8; bit++)
                sum = (sum >> 1) ^ (0xEDB88320 & (0 - (sum & 1)));
            table[i] = sum;
        }
        for (var i = Row; i < table.Length; i++)
            table[i] = (table[i - Row] >> 8) ^ table[(byte)table[i - Row]];
        return table;
    }
}
