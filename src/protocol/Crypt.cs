using System.Buffers.Binary;
using System.Numerics;
using System.Security.Cryptography;

namespace SprotoType;

/// <summary>What both ends of a connection agree a key, prove an account and encrypt with.</summary>
public static class Crypt
{
    public const ulong P = 0xFFFFFFFFFFFFFFC5;
    private const ulong Generator = 5;

    private static readonly uint[] k =
        [.. Enumerable.Range(1, 64).Select(i => (uint)(long)Math.Floor(Math.Abs(Math.Sin(i)) * 4294967296.0))];
    private static readonly int[] r = [7, 12, 17, 22, 5, 9, 14, 20, 4, 11, 16, 23, 6, 10, 15, 21];

    public static byte[] randomkey()
    {
        var key = RandomNumberGenerator.GetBytes(8);
        if (key.Aggregate(0, (sum, b) => sum ^ b) == 0)
            key[0] |= 1;
        return key;
    }

    /// <summary>What the other end gets to see of a private key; none for a key of another length.</summary>
    public static byte[]? dhexchange(byte[] x) => x.Length == 8 ? push64(powmodp(Generator, NotZero(read64(x)))) : null;

    /// <param name="prikey">What the other end sent.</param>
    /// <param name="pubkey">The own private key.</param>
    public static byte[] dhsecret(byte[] prikey, byte[] pubkey)
    {
        var (theirs, own) = Read(prikey, pubkey);
        return push64(powmodp(NotZero(theirs), NotZero(own)));
    }

    public static byte[] hmac64(byte[] src, byte[] key)
    {
        var (x, y) = Read(src, key);
        return push64(hmac(x, y));
    }

    public static byte[] hashkey(string key)
    {
        uint djb = 5381, js = 1315423911;
        foreach (var c in key)
        {
            uint low = (byte)c;
            djb = (djb * 33) + low;
            js ^= (js << 5) + low + (js >> 2);
        }

        return push64(((ulong)js << 32) | djb);
    }

    /// <summary>Pads with 0x80 and zeros, always by at least one byte.</summary>
    public static byte[] desencode(byte[] key, ReadOnlySpan<byte> text)
    {
        var result = new byte[Sealed(text.Length)];
        desencode(CipherOf(key), text, result);
        return result;
    }

    /// <summary>How long a text becomes.</summary>
    public static int Sealed(int length) => (length + 8) & ~7;

    /// <summary>For whoever sends much, and keeps the cipher of his key.</summary>
    public static void desencode(Des cipher, ReadOnlySpan<byte> text, Span<byte> result)
    {
        result = result[..Sealed(text.Length)];
        text.CopyTo(result);
        result[text.Length..].Clear();
        result[text.Length] = 0x80;
        for (var at = 0; at < result.Length; at += 8)
            cipher.Encrypt(result.Slice(at, 8), result.Slice(at, 8));
    }

    /// <summary>A text of a wrong length gives one zero byte, one without padding comes back whole.</summary>
    public static byte[] desdecode(byte[] key, ReadOnlySpan<byte> text)
    {
        if (text.Length == 0 || text.Length % 8 != 0)
            return [0];

        var des = CipherOf(key);
        var result = new byte[text.Length];
        for (var at = 0; at < result.Length; at += 8)
            des.Decrypt(text.Slice(at, 8), result.AsSpan(at, 8));

        var padding = result.AsSpan(result.Length - 8).LastIndexOfAnyExcept((byte)0);
        return padding >= 0 && result[result.Length - 8 + padding] == 0x80 ? result[..(result.Length - 8 + padding)] : result;
    }

    /// <summary>Making one takes as long as using it on a short message, and most often the last key comes again.</summary>
    private static Des CipherOf(byte[] key)
    {
        if (_t_last is not var (known, cipher) || !key.AsSpan().SequenceEqual(known))
            _t_last = ([.. key], cipher = new Des(key));
        return cipher;
    }

    [ThreadStatic]
    private static (byte[] Key, Des Cipher)? _t_last;

    /// <summary>The steps of MD5 over one block of the two keys, without its final sum.</summary>
    private static ulong hmac(ulong x, ulong y)
    {
        ReadOnlySpan<uint> w = [(uint)(x >> 32), (uint)x, (uint)(y >> 32), (uint)y];
        uint a = 0x67452301, b = 0xefcdab89, c = 0x98badcfe, d = 0x10325476;
        for (var i = 0; i < 64; i++)
        {
            var (f, g) = (i >> 4) switch
            {
                0 => ((b & c) | (~b & d), i),
                1 => ((d & b) | (~d & c), (5 * i) + 1),
                2 => (b ^ c ^ d, (3 * i) + 5),
                _ => (c ^ (b | ~d), 7 * i),
            };
            var turned = BitOperations.RotateLeft(a + f + k[i] + w[g & 3], r[(4 * (i >> 4)) + (i & 3)]);
            a = d;
            d = c;
            c = b;
            b += turned;
        }

        return ((ulong)(a ^ b) << 32) | (c ^ d);
    }

    private static ulong powmodp(ulong a, ulong b) => (ulong)BigInteger.ModPow(a, b, P);

    private static (ulong, ulong) Read(byte[] x, byte[] y) => x.Length == 8 && y.Length == 8 ? (read64(x), read64(y)) : (0, 0);

    private static ulong read64(byte[] bytes) => BinaryPrimitives.ReadUInt64LittleEndian(bytes);

    private static byte[] push64(ulong value)
    {
        var bytes = new byte[8];
        BinaryPrimitives.WriteUInt64LittleEndian(bytes, value);
        return bytes;
    }

    private static ulong NotZero(ulong value) => value != 0 ? value : throw new ArgumentException("Can't be 0");
}
