using SprotoType;

namespace Benchmarks;

/// <summary>A client that sends what costs the server most and itself least, and comes back whenever it is thrown out.</summary>
internal sealed class Troublemaker(int kind, List<byte[]> heaviest)
{
    /// <summary>Asks for no more than it may, but everybody on the map sees it go and come.</summary>
    public const int Traveller = -1;

    private const int Kinds = 4;

    private static readonly TimeSpan _breath = TimeSpan.FromMilliseconds(20), _step = TimeSpan.FromMilliseconds(5);

    /// <summary>How often it was thrown out, or not let in.</summary>
    public int Ends { get; private set; }

    public async Task Live(int port, string account, string password, long rid, CancellationToken end)
    {
        for (var n = Math.Abs(kind); !end.IsCancellationRequested; Ends++)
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
            catch (Exception e) when (ScriptedPeer.IsEnd(e))
            {
                // Thrown out, or not even let in.
                await Task.Delay(_breath).ConfigureAwait(false);
            }
        }
    }

    private static async Task Travel(ScriptedPeer peer)
    {
        await peer.Send(new Other_WarpToExChangeMMItem.request(), asks: true).ConfigureAwait(false);
        await Task.Delay(_step).ConfigureAwait(false);
    }

    private Task Act(ScriptedPeer peer, long rid, int n) => (kind % Kinds) switch
    {
        Traveller => Travel(peer),
        0 => peer.SendSlowly(heaviest[n % heaviest.Count], TimeSpan.Zero),
        1 => peer.SendSlowly(heaviest[n % heaviest.Count], _breath),
        2 => peer.Send(new Role_RoleLogin.request { loginRid = rid }, asks: true),
        _ => n % 2 == 0 ? peer.Send(new Role_RoleLogin.request { loginRid = rid }, asks: true)
            : peer.SendSlowly(heaviest[n % heaviest.Count], TimeSpan.Zero),
    };
}
