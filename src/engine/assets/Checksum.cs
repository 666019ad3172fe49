namespace Engine;

/// <summary>The sum that a zip archive keeps for each file and leaves to its reader to compare.</summary>
internal static class Checksum
{
    private const int Row = 256;

    // One flat table without checks of its bounds: fonts are large, and the start waits for them.
    private static readonly uint[] _table = Build();

    /// <summary>Of what follows on data whose sum was <paramref name="before"/>.</summary>
    public static unsafe uint Of(ReadOnlySpan<byte> data, uint before = 0)
    {
        var sum = ~before;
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

        return ~sum;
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
