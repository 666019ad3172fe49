/*
 * Compares Crypt with the platform's own DES, checks that two ends reach one shared secret, and
 * checks how frames are cut out of a stream. Random keys and texts cover the ordinary cases, and
 * fixed bytes pin down the layout and the refusals.
 */
using System.Security.Cryptography;

namespace Tests;

public class CryptTests
{
    [Fact]
    public void EncryptsAsEveryOtherDes()
    {
        using var des = DES.Create();
        (des.Mode, des.Padding) = (CipherMode.ECB, PaddingMode.None);
        for (var length = 0; length < 40; length++)
        {
            var (key, text) = (RandomNumberGenerator.GetBytes(8), RandomNumberGenerator.GetBytes(length));
            // One byte 0x80, then zeros up to the next multiple of 8. Five bytes get 0x80 and two
            // zeros; eight bytes get a whole block more, so there is padding to remove at every
            // length.
            byte[] padded = [.. text, 0x80, .. new byte[7 - (length % 8)]];

            var cipher = Crypt.desencode(key, text);

            des.Key = key;
            Assert.Equal(des.EncryptEcb(padded, PaddingMode.None), cipher);
            Assert.Equal(text, Crypt.desdecode(key, cipher));
        }
    }

    [Theory]
    [InlineData("410000")]                                                  // no 0x80 before the zeros
    [InlineData("0000000000000000")]
    public void LeavesAWrongPaddingInPlace(string tail)
    {
        var block = new byte[16];
        Convert.FromHexString(tail).CopyTo(block, 16 - (tail.Length / 2));
        var key = new byte[8];
        // Cutting off the third block removes the padding that desencode added, so the block's own
        // tail now stands where padding is expected.
        var cipher = Crypt.desencode(key, block)[..16];

        Assert.Equal(block, Crypt.desdecode(key, cipher));
        Assert.Equal([0], Crypt.desdecode(key, cipher.AsSpan(0, 12)));
    }

    [Fact]
    public void BothEndsAgreeOnAKey()
    {
        for (var i = 0; i < 20; i++)
        {
            byte[] a = Crypt.randomkey(), b = Crypt.randomkey();
            Assert.Equal(Crypt.dhsecret(Crypt.dhexchange(b)!, a), Crypt.dhsecret(Crypt.dhexchange(a)!, b));
        }

        // Exponent 1 returns the base itself, which is 5, with the lowest byte first.
        Assert.Equal([5, 0, 0, 0, 0, 0, 0, 0], Crypt.dhexchange([1, 0, 0, 0, 0, 0, 0, 0]));
        Assert.Null(Crypt.dhexchange(new byte[7]));
        Assert.Throws<ArgumentException>(() => Crypt.dhexchange(new byte[8]));
        Assert.Throws<ArgumentException>(() => Crypt.dhsecret(new byte[7], Crypt.randomkey()));
    }

    [Fact]
    public void HashesAsTheServerDoes()
    {
        Assert.Equal(Convert.FromHexString("05150000A7C6674E"), Crypt.hashkey(""));
        Assert.Equal(Crypt.hmac64(new byte[8], new byte[8]), Crypt.hmac64(Crypt.hashkey("x"), new byte[7]));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    [InlineData(100)]
    public void CutsFramesWhereverTheBytesBreak(int step)
    {
        byte[][] bodies = [[1, 2, 3], [], new byte[3000], [7]];
        var stream = bodies.SelectMany(body => Frame.Pack(body)!).ToArray();
        var (buffer, frames) = (new FrameBuffer(), new List<byte[]>());
        foreach (var part in stream.Chunk(step))
        {
            buffer.Append(part);
            // One part may complete several frames or none, so Take is asked until it has nothing
            // more.
            while (buffer.Take() is { } frame)
                frames.Add(frame);
        }

        Assert.Equal(bodies, frames);
        // The two length bytes count the body and four bytes of trailer: 65532 + 4 = 65536 is one
        // too many, while one byte of body gives 5 below.
        Assert.Null(Frame.Pack(new byte[65532], trailer: 2));
        Assert.Equal([0, 5, 9, 2, 0, 0, 0], Frame.Pack([9], trailer: 2)!);
    }
}
