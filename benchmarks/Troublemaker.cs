using System.Net.Sockets;
using SprotoType;

namespace Benchmarks;

/// <summary>A client that sends what costs the server most and itself least, and comes back whenever it is thrown out.</summary>
internal sealed class Troublemaker(int kind, List<byte[]> heaviest)
{
    private const int Kinds = 4;

    private static readonly TimeSpan _breath = TimeSpan.FromMilliseconds(20);

    /// <summary>How often it was thrown out, or not let in.</summary>
    public int Ends { get; private set; }

    public async Task Live(int port, string account, string password, long rid, CancellationToken end)
    {
        for (var n = kind; !end.IsCancellationRequested; Ends++)
        {
            using var peer = new ScriptedPeer();
            try
            {
                await peer.Enter(port, account, password, rid).WaitAsync(end).ConfigureAwait(false);
                var hearing = peer.Hear(listens: false);
                for (; !hearing.IsCompleted; n++)
                    await Act(peer, rid, n).WaitAsync(end).ConfigureAwait(false);
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (Exception e) when (e is SocketException or IndexOutOfRangeException or FormatException or InvalidOperationException)
            {
                // Thrown out, or not even let in.
                await Task.Delay(_breath).ConfigureAwait(false);
            }
        }
    }

    private Task Act(ScriptedPeer peer, long rid, int n) => (kind % Kinds) switch
    {
        0 => peer.SendSlowly(heaviest[n % heaviest.Count], TimeSpan.Zero),
        1 => peer.SendSlowly(heaviest[n % heaviest.Count], _breath),
        2 => peer.Send(new Role_RoleLogin.request { loginRid = rid }, asks: true),
        _ => n % 2 == 0 ? peer.Send(new Role_RoleLogin.request { loginRid = rid }, asks: true)
            : peer.SendSlowly(heaviest[n % heaviest.Count], TimeSpan.Zero),
    };
}
