/*
 * Damages valid bytes at random and feeds them to the decoder, the connection and the table
 * reader, which may refuse them only with the exceptions named in each test. Mutate makes the
 * damage, and Decode also measures memory, so that a false length can't pass by merely allocating
 * a lot. The seeds are fixed, so a failure comes again in the next run.
 */
namespace Tests;

/// <summary>What a peer or a damaged file may hold: anything.</summary>
public class FuzzTests
{
    [Fact]
    public void NoBytesHarmTheDecoder()
    {
        var random = new Random(20260301);
        var begin = Server.WorkClock.Now;
        for (var i = 0; i < 10_000; i++)
        {
            var (name, example, _) = VectorTests.Vectors[random.Next(VectorTests.Vectors.Count)];
            var bytes = Mutate(example, random);
            // The limit grows with the input: 200 bytes may take 300,000 bytes of memory.
            var most = 100_000 + (1000L * bytes.Length);

            // What a collection of garbage leaves unused in between counts as taken, and doesn't come twice.
            Assert.True(Decode(name, bytes) < most || Decode(name, bytes) < most, $"{name} {Convert.ToHexString(bytes)}: too much memory");
        }

        Assert.InRange(Server.WorkClock.Now - begin, 0, 30);
    }

    /// <summary>How much memory it takes.</summary>
    private static long Decode(string name, byte[] bytes)
    {
        // Created before the first reading, so that only the decoding is measured. The counter
        // belongs to this thread, which keeps tests running beside it out of the sum.
        var record = VectorTests.New(name);
        var before = GC.GetAllocatedBytesForCurrentThread();
        var failure = Record.Exception(() => record.decode(bytes));
        var taken = GC.GetAllocatedBytesForCurrentThread() - before;
        Assert.True(failure is null or SprotoException, $"{name} {Convert.ToHexString(bytes)}: {failure}");
        return taken;
    }

    [Fact]
    public void NoPacketHarmsTheConnection()
    {
        var random = new Random(7);
        // One end serves all 10,000 rounds, so a refused packet must not spoil it for the next
        // one.
        var end = new RpcEnd();
        var packet = end.Encode(new Role_RoleInfo.request { roleAttr = new() { rid = 1, name = "x", skills = [new() { skillId = 5 }] } },
            null);
        for (var i = 0; i < 10_000; i++)
        {
            var failure = Record.Exception(() => end.Decode(Mutate(packet, random)));
            Assert.True(failure is null or SprotoException, failure?.ToString());
        }
    }

    [Fact]
    public void EndlessNestingIsRefused()
    {
        // An item whose only gem is such an item again.
        var bytes = new ItemInfo { itemId = 1 }.encode();
        // Wraps from the inside outwards, 20,000 levels deep. A decoder that simply followed them
        // could exhaust the stack, which .NET can't catch and which would end the whole test run.
        for (var i = 0; i < 20_000; i++)
        {
            var inner = new MemoryStream();
            using var writer = new BinaryWriter(inner);
            // Two entries: the odd number 85 skips the 43 fields 0 to 42, and the 0 after it says
            // that field 43 has its value in the data part. There follow the size of the list, the
            // size of its one item, and the item; the list's size includes the four bytes of the
            // item's.
            writer.Write([2, 0, 2 * 43 - 1, 0, 0, 0]);
            writer.Write(bytes.Length + 4);
            writer.Write(bytes.Length);
            writer.Write(bytes);
            bytes = inner.ToArray();
        }

        Assert.Throws<SprotoException>(() => new ItemInfo(bytes));
    }

    [Fact]
    public void NoFileHarmsTheTables()
    {
        var random = new Random(3);
        var writer = new DataWriter();
        writer.Header("fuzz");
        for (var i = 1; i < 20; i++)
        {
            writer.Tag(10, 33);
            writer.Struct(() =>
            {
                writer.Tag(2, 0);
                writer.Int64(i);
                writer.Tag(6, 1);
                writer.String("劍");
            });
        }

        var file = writer.ToArray();
        for (var i = 0; i < 10_000; i++)
        {
            var failure = Record.Exception(() => Configs.Read(Mutate(file, random)));
            Assert.True(failure is null or InvalidDataException or ArgumentException, failure?.ToString());
        }
    }

    private static byte[] Mutate(byte[] example, Random random)
    {
        var bytes = example.ToList();
        for (var changes = random.Next(1, 6); changes > 0; changes--)
        {
            // May lie just past the end, so that insertions can also append. The two cases that
            // change a byte then do nothing, and an emptied list is no problem either.
            var at = random.Next(bytes.Count + 1);
            switch (random.Next(5))
            {
                case 0 when at < bytes.Count: bytes[at] = (byte)random.Next(256); break;
                case 1 when at < bytes.Count: bytes[at] ^= (byte)(1 << random.Next(8)); break;
                case 2: bytes.RemoveRange(at, Math.Min(random.Next(12), bytes.Count - at)); break;
                case 3: bytes.InsertRange(at, Enumerable.Range(0, random.Next(12)).Select(_ => (byte)random.Next(256))); break;
                // Read as a number with the lowest byte first, this is 2,147,483,647, the largest
                // 32-bit length a record could claim.
                case 4: bytes.InsertRange(at, [0xFF, 0xFF, 0xFF, 0x7F]); break;
            }
        }

        return [.. bytes];
    }
}
