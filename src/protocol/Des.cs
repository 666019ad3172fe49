/*
 * Encrypts and decrypts one block of 8 bytes at a time with DES; Crypt does the padding and walks
 * through longer texts. The constructor turns the key into sixteen subkeys, and both directions
 * share Run, which takes them forwards or backwards. Substitution and permutation are worked out
 * once for all instances, so a round is eight look-ups. Nothing changes in an instance after its
 * constructor, so one can be kept for many blocks.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace SprotoType;

/// <summary>
/// Single DES, block by block. The platform's own refuses weak keys, and every connection starts with one.
/// A key of another length than 8 bytes leaves the subkeys at zero, as the other end does.
/// </summary>
public sealed class Des
{
    // One row of 64 values for each S-box.
    private static readonly string[] _boxes =
    [
        "E4D12FB83A6C59070F74E2D1A6CB953841E8D62BFC973A50FC8249175B3EA06D",
        "F18E6B34972DC05A3D47F28EC01A69B50E7BA4D158C6932FD8A13F42B67C05E9",
        "A09E63F51DC7B428D709346A285ECBF1D6498F30B12C5AE71AD069874FE3B52C",
        "7DE3069A1285BC4FD8B56F03472C1AE9A690CB7DF13E52843F06A1D8945BC72E",
        "2C417AB6853FD0E9EB2C47D150FA3986421BAD78F9C5630EB8C71E2D6F09A453",
        "C1AF92680D34E75BAF427C9561DE0B389EF528C3704A1DB6432C95FABE17608D",
        "4B2EF08D3C975A61D0B7491AE35C2F8614BDC37EAF6805926BD814A7950FE23C",
        "D2846FB1A93E50C71FD8A374C56B0E927B419CE206ADF35821E74A8DFC90356B",
    ];

    private static readonly byte[] _permutation =
        [16, 7, 20, 21, 29, 12, 28, 17, 1, 15, 23, 26, 5, 18, 31, 10, 2, 8, 24, 14, 32, 27, 3, 9, 19, 13, 30, 6, 22, 11, 4, 25];

    /// <summary>
    /// Picks 56 of the 64 key bits. Places 8, 16 and so on to 64 are missing, so the lowest bit of
    /// each key byte has no effect.
    /// </summary>
    private static readonly byte[] _choice1 =
    [
        57, 49, 41, 33, 25, 17, 9, 1, 58, 50, 42, 34, 26, 18, 10, 2, 59, 51, 43, 35, 27, 19, 11, 3, 60, 52, 44, 36,
        63, 55, 47, 39, 31, 23, 15, 7, 62, 54, 46, 38, 30, 22, 14, 6, 61, 53, 45, 37, 29, 21, 13, 5, 28, 20, 12, 4,
    ];

    private static readonly byte[] _choice2 =
    [
        14, 17, 11, 24, 1, 5, 3, 28, 15, 6, 21, 10, 23, 19, 12, 4, 26, 8, 16, 7, 27, 20, 13, 2,
        41, 52, 31, 37, 47, 55, 30, 40, 51, 45, 33, 48, 44, 49, 39, 56, 34, 53, 46, 42, 50, 36, 29, 32,
    ];

    /// <summary>Substitution and permutation in one look-up: 8 boxes of 64.</summary>
    private static readonly uint[] _mixed = Mix();

    /// <summary>
    /// Each holds 48 bits, in the low end of the number.
    /// </summary>
    private readonly ulong[] _keys = new ulong[16];

    public Des(ReadOnlySpan<byte> key)
    {
        if (key.Length != 8)
            return;

        var chosen = Pick(BinaryPrimitives.ReadUInt64BigEndian(key), 64, _choice1);
        uint c = (uint)(chosen >> 28), d = (uint)(chosen & 0xFFFFFFF);
        for (var round = 0; round < 16; round++)
        {
            // Four turns by 1 and twelve by 2 make 28, so both halves end where they began.
            var turn = round is 0 or 1 or 8 or 15 ? 1 : 2;
            // The halves have 28 bits in a 32-bit number, so the mask must drop what the shift
            // pushes above them.
            c = ((c << turn) | (c >> (28 - turn))) & 0xFFFFFFF;
            d = ((d << turn) | (d >> (28 - turn))) & 0xFFFFFFF;
            _keys[round] = Pick(((ulong)c << 28) | d, 56, _choice2);
        }
    }

    public void Encrypt(ReadOnlySpan<byte> from, Span<byte> to) => Run(from, to, 0);

    public void Decrypt(ReadOnlySpan<byte> from, Span<byte> to) => Run(from, to, 15);

    // A flip of 15 takes the subkeys from the end.
    private void Run(ReadOnlySpan<byte> from, Span<byte> to, int flip)
    {
        // Both halves are read before anything is written, so from and to may be the same span, as
        // in Crypt.desencode.
        var left = BinaryPrimitives.ReadUInt32BigEndian(from);
        var right = BinaryPrimitives.ReadUInt32BigEndian(from[4..]);
        // These five exchanges make up the initial permutation of DES without a table.
        Swap(ref left, ref right, 4, 0x0F0F0F0F);
        Swap(ref left, ref right, 16, 0x0000FFFF);
        Swap(ref right, ref left, 2, 0x33333333);
        Swap(ref right, ref left, 8, 0x00FF00FF);
        Swap(ref left, ref right, 1, 0x55555555);

        for (var round = 0; round < 16; round++)
        {
            // Only one half changes, by XOR with a value made from the other, so the same loop
            // with the subkeys reversed undoes it.
            var mixed = left ^ Round(right, _keys[round ^ flip]);
            (left, right) = (right, mixed);
        }

        (left, right) = (right, left);
        // Each exchange undoes itself, so the same five in reverse order take the initial
        // permutation back.
        Swap(ref left, ref right, 1, 0x55555555);
        Swap(ref right, ref left, 8, 0x00FF00FF);
        Swap(ref right, ref left, 2, 0x33333333);
        Swap(ref left, ref right, 16, 0x0000FFFF);
        Swap(ref left, ref right, 4, 0x0F0F0F0F);
        BinaryPrimitives.WriteUInt32BigEndian(to, left);
        BinaryPrimitives.WriteUInt32BigEndian(to[4..], right);
    }

    private static uint Round(uint half, ulong key)
    {
        uint sum = 0;
        for (var box = 0; box < 8; box++)
        {
            // The rotation brings a box's six bits to the low end, and neighbouring boxes share
            // two. Box 0 turns by 5 and gets bits 32 and 1 to 5, counted from the top; box 7 turns
            // by 33, which is 1, and gets 28 to 32 and 1.
            var six = (BitOperations.RotateLeft(half, (4 * box) + 5) ^ (uint)(key >> (42 - (6 * box)))) & 63;
            sum |= _mixed[(64 * box) + (int)six];
        }

        return sum;
    }

    private static void Swap(ref uint a, ref uint b, int shift, uint mask)
    {
        // Exchanges the masked bits of b with those lying shift higher in a. With shift 4, a =
        // 0xA0 and b = 0x05 the difference is 0x0F, which leaves a = 0x50 and b = 0x0A.
        var difference = ((a >> shift) ^ b) & mask;
        b ^= difference;
        a ^= difference << shift;
    }

    /// <summary>
    /// Runs as the initializer of _mixed. Static fields are filled in the order they are written,
    /// so _boxes and _permutation must stay above it.
    /// </summary>
    private static uint[] Mix()
    {
        var mixed = new uint[512];
        for (var i = 0; i < mixed.Length; i++)
        {
            int box = i >> 6, six = i & 63;
            // The outer two bits choose the row, the inner four the column: 100101 is row 3,
            // column 2, so place 50.
            var place = (((six >> 4) & 2) | (six & 1)) * 16 + ((six >> 1) & 15);
            // Each box owns four bits, box 0 the highest, so Round can join the results with OR.
            var value = (ulong)Convert.ToUInt32(_boxes[box].Substring(place, 1), 16) << (28 - (4 * box));
            mixed[i] = (uint)Pick(value, 32, _permutation);
        }

        return mixed;
    }

    /// <summary>The bits of the places named, counted from 1 at the top.</summary>
    private static ulong Pick(ulong bits, int width, byte[] places)
    {
        ulong picked = 0;
        foreach (var place in places)
            picked = (picked << 1) | ((bits >> (width - place)) & 1);
        return picked;
    }
}
