using System.Buffers;
using System.Collections.Concurrent;

namespace Server;

/// <summary>What waits for one client. One that reads nothing is dropped.</summary>
internal sealed class Outbox(Wire wire, byte[] key, CancellationTokenSource end)
{
    private const int MostWaiting = 2_000_000, MostAtOnce = 60_000;

    private static readonly TimeSpan _farewell = TimeSpan.FromSeconds(5);

    private readonly Des _cipher = new(key);
    private readonly ConcurrentQueue<byte[]?> _packets = [];
    private readonly SemaphoreSlim _wake = new(0);
    private int _waiting, _isAwake, _isPosted;

    /// <summary>None as a packet closes the connection behind what waits already.</summary>
    public void Add(byte[]? packet, bool isUrgent)
    {
        if (packet == null)
            end.CancelAfter(_farewell);
        else if (Interlocked.Add(ref _waiting, packet.Length) > MostWaiting)
            _ = end.CancelAsync();
        if (_waiting > MostWaiting && packet != null)
            return;

        _packets.Enqueue(packet);
        if (isUrgent)
            Wake();
        else if (Interlocked.Exchange(ref _isPosted, 1) == 0)
            Rounds.Post(this);
    }

    public async Task Write()
    {
        var (number, isLast, packets) = (0, false, new List<byte[]>());
        while (!isLast)
        {
            await _wake.WaitAsync().ConfigureAwait(false);
            (_isAwake, _isPosted) = (0, 0);
            Interlocked.MemoryBarrier();
            while (!isLast && !_packets.IsEmpty)
            {
                // In a full world thousands are slow at the same moment: nobody's block has more room than it needs.
                var room = 0;
                while (!isLast && room < MostAtOnce && _packets.TryDequeue(out var packet))
                {
                    isLast = packet == null;
                    if (packet == null)
                        continue;
                    packets.Add(packet);
                    room += Frame.SealedLength(packet.Length);
                }

                var block = ArrayPool<byte>.Shared.Rent(room);
                var length = 0;
                foreach (var packet in packets)
                {
                    Interlocked.Add(ref _waiting, -packet.Length);
                    var frame = Frame.Pack(packet, _cipher, ++number, block.AsSpan(length));
                    if (frame == 0)
                        Console.Error.WriteLine($"A message of {packet.Length} bytes is too long for a frame");
                    length += frame;
                }

                packets.Clear();
                await wire.Write(block.AsMemory(0, length)).ConfigureAwait(false);
                ArrayPool<byte>.Shared.Return(block);
            }
        }
    }

    private void Wake()
    {
        if (Interlocked.Exchange(ref _isAwake, 1) == 0)
            _wake.Release();
    }

    /// <summary>In a crowd everybody hears of hundreds of steps a second. What is said to many waits for others until its place in
    /// the round comes again, unless something for this client alone takes it along.</summary>
    private static class Rounds
    {
        private static readonly TimeSpan _step = TimeSpan.FromMilliseconds(10);
        private static readonly ConcurrentQueue<Outbox>[] _slots = [new(), new(), new(), new(), new()];
        private static volatile int _now;

        static Rounds() => _ = Go();

        public static void Post(Outbox box) => _slots[_now].Enqueue(box);

        private static async Task Go()
        {
            using var clock = new PeriodicTimer(_step);
            while (await clock.WaitForNextTickAsync().ConfigureAwait(false))
            {
                var longest = (_now + 1) % _slots.Length;
                for (var left = _slots[longest].Count; left > 0 && _slots[longest].TryDequeue(out var box); left--)
                    box.Wake();
                _now = longest;
            }
        }
    }
}
