using System.Collections.Concurrent;

namespace Server;

/// <summary>What waits for one client. One that reads nothing is dropped.</summary>
internal sealed class Outbox(Wire wire, byte[] key, CancellationTokenSource end)
{
    private const int MostWaiting = 2_000_000, MostAtOnce = 60_000;

    /// <summary>In a crowd everybody hears of hundreds of steps a second. What is said to many may wait
    /// for others, unless something for this client alone takes it along.</summary>
    private static readonly TimeSpan s_together = TimeSpan.FromMilliseconds(50), s_farewell = TimeSpan.FromSeconds(5);

    private readonly ConcurrentQueue<byte[]?> _packets = [];
    private readonly SemaphoreSlim _wake = new(0);
    private int _waiting, _isAwake;
    private volatile bool _isUrgent;

    /// <summary>None as a packet closes the connection behind what waits already.</summary>
    public void Add(byte[]? packet, bool isUrgent)
    {
        if (packet == null)
            end.CancelAfter(s_farewell);
        else if (Interlocked.Add(ref _waiting, packet.Length) > MostWaiting)
            _ = end.CancelAsync();
        if (_waiting > MostWaiting && packet != null)
            return;

        _packets.Enqueue(packet);
        var hurries = isUrgent && !_isUrgent;
        if (hurries)
            _isUrgent = true;
        if (Interlocked.Exchange(ref _isAwake, 1) == 0 || hurries)
            _wake.Release();
    }

    public async Task Write()
    {
        var (number, isLast) = (0, false);
        while (!isLast)
        {
            await _wake.WaitAsync().ConfigureAwait(false);
            if (!_isUrgent)
                await _wake.WaitAsync(s_together).ConfigureAwait(false);
            (_isUrgent, _isAwake) = (false, 0);
            Interlocked.MemoryBarrier();
            while (!isLast && !_packets.IsEmpty)
            {
                var block = new MemoryStream();
                while (!isLast && block.Length < MostAtOnce && _packets.TryDequeue(out var packet))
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
            }
        }
    }
}
