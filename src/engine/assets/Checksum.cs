namespace Engine;

/// <summary>The sum that a zip archive keeps for each file and leaves to its reader to compare.</summary>
internal static class Checksum
{
    private static readonly uint[,] Table = Build();

    public static uint Of(ReadOnlySpan<byte> data)
    {
        var sum = uint.MaxValue;
        for (; data.Length >= 8; data = data[8..])
        {
            var low = BitConverter.ToUInt32(data) ^ sum;
            sum = Table[7, (byte)low] ^ Table[6, (byte)(low >> 8)] ^ Table[5, (byte)(low >> 16)] ^ Table[4, low >> 24]
                ^ Table[3, data[4]] ^ Table[2, data[5]] ^ Table[1, data[6]] ^ Table[0, data[7]];
        }
        foreach (var value in data)
            sum = (sum >> 8) ^ Table[0, (byte)sum ^ value];
        return ~sum;
    }

    private static uint[,] Build()
    {
        var table = new uint[8, 256];
        for (uint i = 0; i < 256; i++)
        {
            var sum = i;
            for (var bit = 0; bit < 8; bit++)
                sum = (sum >> 1) ^ (0xEDB88320 & (0 - (sum & 1)));
            table[0, i] = sum;
        }
        for (var row = 1; row < 8; row++)
            for (var i = 0; i < 256; i++)
                table[row, i] = (table[row - 1, i] >> 8) ^ table[0, (byte)table[row - 1, i]];
        return table;
    }
}
