using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Server;

/// <summary>Lets a client prove its account, and then carries the messages of one role, encrypted both ways.</summary>
internal sealed class Gateway(World world, double patience)
{
    /// <summary>Clients show signs of life every few seconds, but a window may stand still for a while.</summary>
    private const int OfPlayers = 6;
    private const string KeyLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    private int _subIds;

    public async Task Serve(Socket socket, CancellationToken stop)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(stop);
        using var wire = new Wire(socket, end.Token);
        wire.Expect(patience);
        if (await Greet(wire).ConfigureAwait(false) is not var (account, era, key))
            return;

        var outbox = new Outbox(wire, key, end);
        var writing = WriteAndClose(socket, outbox);
        Player? player = null;
        try
        {
            wire.Expect(OfPlayers * patience);
            while (await wire.ReadFrame().ConfigureAwait(false) is { } frame)
            {
                wire.Expect(OfPlayers * patience);
                // The last four bytes only count the frames.
                if (frame.Length > 4)
                    Receive(account, era, Crypt.desdecode(key, frame.AsSpan(0, frame.Length - 4)), ref player, outbox.Add);
            }
        }
        finally
        {
            outbox.Add(null, isUrgent: true);
            lock (world)
            {
                if (player?.Wire == outbox.Add)
                {
                    player.Wire = null;
                    player.Leave();
                }
            }

            await writing.ConfigureAwait(false);
        }
    }

    private void Receive(Account account, int era, byte[] packet, ref Player? player, Action<byte[]?, bool> send)
    {
        var line = player?.Line ?? new RpcEnd();
        if (line.Decode(packet).Message is not GateMessage.request { content: { } content })
            return;

        lock (world)
        {
            foreach (var entry in content.Where(entry => entry.networkMessage != null))
            {
                // Whoever was sent away is heard no more, even if his connection takes its time to end.
                if (account.Era != era || player != null && player.Wire != send)
                    return;
                var (request, session) = line.Decode(entry.networkMessage);
                if (request is Role_RoleLogin.request login && login.loginRid != player?.Role.rid)
                    player = TakeSeat(account, login.loginRid, player, send);
                if (player == null)
                    throw new SprotoException("A request before the role's login");
                world.Receive(player, request, session);
            }
        }
    }

    /// <summary>A role is played over one connection; a later one takes it from the earlier.</summary>
    private Player TakeSeat(Account account, long rid, Player? last, Action<byte[]?, bool> send)
    {
        if (!account.Roles.Contains(rid) || !world.Players.TryGetValue(rid, out var player))
            throw new SprotoException($"Role {rid} belongs to another account");

        if (last != null)
        {
            last.Wire = null;
            last.Leave();
        }

        player.Kick();
        player.Wire = send;
        return player;
    }

    /// <summary>Two frames with a line back for each: who it is, and that both know the key.</summary>
    private async Task<(Account, int, byte[])?> Greet(Wire wire)
    {
        if (Text(await wire.ReadFrame().ConfigureAwait(false)).Split('|') is not [_, var name, var password, var node, _])
            return null;

        Account? account;
        bool isFull;
        lock (world)
            (account, isFull) = (world.Accounts.Find(Decode(name)), world.IsFull);
        var era = account?.Era ?? 0;
        // A password takes its time, and nobody waits for that of another.
        if (account?.Knows(Decode(password), world.Now()) != true)
            account = null;
        if (account == null || isFull || Decode(node) != Accounts.Node)
        {
            await wire.WriteLine(account == null ? "401 Unauthorized"u8.ToArray() : isFull ? "503 Full"u8.ToArray()
                : "404 Not Found"u8.ToArray()).ConfigureAwait(false);
            return null;
        }

        var key = RandomNumberGenerator.GetString(KeyLetters, 8);
        var (uid, subId) = (Math.Abs(account.Name.GetHashCode() % 100000), Interlocked.Increment(ref _subIds));
        await wire.WriteLine(Encoding.UTF8.GetBytes($"{uid}|{subId}|{key}")).ConfigureAwait(false);

        // The second frame carries its number behind the text.
        var proof = await wire.ReadFrame().ConfigureAwait(false);
        var text = Text(proof?[..^Math.Min(4, proof.Length)]);
        var (begin, end) = (text.IndexOf('|') + 1, text.LastIndexOf(':'));
        var hand = $"{Encode($"{uid}")}@{node}#{Encode($"{subId}")}:";
        var bytes = Encoding.UTF8.GetBytes(key);
        if (end < begin || !text[begin..end].StartsWith(hand, StringComparison.Ordinal)
            || text[(end + 1)..] != Convert.ToBase64String(Crypt.hmac64(Crypt.hashkey(text[begin..end]), bytes)))
        {
            await wire.WriteLine("403 Forbidden"u8.ToArray()).ConfigureAwait(false);
            return null;
        }

        await wire.WriteLine("200 OK"u8.ToArray()).ConfigureAwait(false);
        return (account, era, bytes);
    }

    /// <summary>Closing ends the reading side too, so a role that was kicked is heard no more.</summary>
    private static async Task WriteAndClose(Socket socket, Outbox outbox)
    {
        try
        {
            await outbox.Write().ConfigureAwait(false);
        }
        finally
        {
            socket.Shutdown(SocketShutdown.Both);
        }
    }

    private static string Text(byte[]? bytes) => Encoding.UTF8.GetString(bytes ?? []);
    private static string Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
    private static string Decode(string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));
}
