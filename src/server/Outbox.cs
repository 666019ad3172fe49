using System.Threading.Channels;

namespace Server;

/// <summary>What waits for one client. One that reads nothing is dropped.</summary>
internal sealed class Outbox(Wire wire, byte[] key, CancellationTokenSource end)
{
    private const int MostWaiting = 2_000_000, MostAtOnce = 60_000;

    private static readonly TimeSpan s_farewell = TimeSpan.FromSeconds(5);

    private readonly Channel<byte[]?> _packets = Channel.CreateUnbounded<byte[]?>(new() { SingleReader = true });
    private int _waiting;

    /// <summary>None as a packet closes the connection behind what waits already.</summary>
    public void Add(byte[]? packet)
    {
        if (packet == null)
            end.CancelAfter(s_farewell);
        else if (Interlocked.Add(ref _waiting, packet.Length) > MostWaiting)
            _ = end.CancelAsync();
        if (_waiting <= MostWaiting)
            _packets.Writer.TryWrite(packet);
    }

    /// <summary>What has come together goes at once: in a crowd everybody hears of hundreds of steps a second.</summary>
    public async Task Write()
    {
        var number = 0;
        while (await _packets.Reader.WaitToReadAsync().ConfigureAwait(false))
        {
            var (block, isLast) = (new MemoryStream(), false);
            while (!isLast && block.Length < MostAtOnce && _packets.Reader.TryRead(out var packet))
            {
                if (packet == null)
                {
                    isLast = true;
                    continue;
                }

                Interlocked.Add(ref _waiting, -packet.Length);
                if (Frame.Pack(Crypt.desencode(key, packet), ++number) is { } frame)
                    block.Write(frame);
                else
                    Console.Error.WriteLine($"A message of {packet.Length} bytes is too long for a frame");
            }

            await wire.Write(block.GetBuffer().AsMemory(0, (int)block.Length)).ConfigureAwait(false);
            if (isLast)
                return;
        }
    }
}
