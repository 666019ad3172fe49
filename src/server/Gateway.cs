using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;

namespace Server;

/// <summary>Lets a client prove its account, and then carries the messages of one role, encrypted both ways.</summary>
internal sealed class Gateway(World world, Lane lane, double patience)
{
    /// <summary>Clients show signs of life every few seconds, but a window may stand still for a while.</summary>
    private const int OfPlayers = 6;

    private const string KeyLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    private readonly ConditionalWeakTable<Account, Tenant> _tenants = [];

    private int _subIds;

    /// <summary>What an account takes up of the server.</summary>
    private sealed class Tenant(Limits limits)
    {
        private const int Pause = 5000;

        public readonly Effort Effort = new(limits);
        public readonly Lobby Idle = new(limits.IdleConnections);

        /// <summary>Passwords are looked at one by one, so that others have processors left.</summary>
        public readonly SemaphoreSlim Door = new(1);

        private long _shutUntil;

        /// <summary>Whoever leaves with more than his own isn't let in again at once.</summary>
        public Task Opening(CancellationToken end) => Task.Delay((int)Math.Max(0, _shutUntil - Environment.TickCount64), end);

        public void Shut() => _shutUntil = Environment.TickCount64 + Pause;
    }

    /// <summary>One connection of an account, and the role that is played over it.</summary>
    private sealed record Visit(Account Account, int Era, Tenant Tenant, Action<byte[]?, bool> Send)
    {
        public Player? Player { get; set; }

        /// <summary>Whether something has come that hasn't been done yet.</summary>
        public bool IsBusy
        {
            get;
            set
            {
                if (field != value)
                    Tenant.Effort.Change(value);
                field = value;
            }
        }
    }

    private Tenant TenantOf(Account account) => _tenants.GetValue(account, _ => new(world.Limits));

    public async Task Serve(Socket socket, Guest guest, CancellationToken stop)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(stop);
        using var wire = new Wire(socket, end.Token);
        wire.Expect(patience);
        guest.Strangers.Enter(end);
        (Account, int, byte[])? greeted;
        try
        {
            greeted = await Greet(wire, guest, who =>
            {
                guest.Strangers.Leave(end);
                guest.Callers.Enter(end, who);
            }).ConfigureAwait(false);
        }
        finally
        {
            guest.Strangers.Leave(end);
            guest.Callers.Leave(end);
        }

        if (greeted is not var (account, era, key))
            return;

        var outbox = new Outbox(wire, key, end);
        var writing = WriteAndClose(socket, outbox);
        var visit = new Visit(account, era, TenantOf(account), outbox.Add);
        visit.Tenant.Idle.Enter(end);
        try
        {
            wire.Expect(OfPlayers * patience);
            while (await wire.ReadFrame().ConfigureAwait(false) is { } frame)
            {
                wire.Expect(OfPlayers * patience);
                visit.IsBusy = true;
                // The last four bytes only count the frames.
                if (frame.Length > 4)
                    await Receive(visit, () => Crypt.desdecode(key, frame.AsSpan(0, frame.Length - 4))).ConfigureAwait(false);
                if (visit.Player != null)
                    visit.Tenant.Idle.Leave(end);
                var waiting = socket.Available;
                visit.IsBusy = waiting > 0;
                // Nobody who plays goes on to ask for so much while he waits.
                if (visit.Tenant.Effort.Expect(frame.Length, waiting) > world.Limits.LongestWait && visit.Tenant.Effort.IsGreedy)
                {
                    lock (world)
                        visit.Player?.Send(Topic.Tell(TextId.TooManyRequests));
                    return;
                }
            }
        }
        finally
        {
            visit.IsBusy = false;
            visit.Tenant.Idle.Leave(end);
            outbox.Add(null, isUrgent: true);
            if (visit.Tenant.Effort.IsGreedy)
                visit.Tenant.Shut();
            lane.DoAtOnce(visit.Tenant.Effort, () =>
            {
                if (visit.Player?.Wire != visit.Send)
                    return;
                visit.Player.Wire = null;
                visit.Player.Leave();
            });
            await writing.ConfigureAwait(false);
        }
    }

    /// <summary>One by one, so that others have their turn between them.</summary>
    private async Task Receive(Visit visit, Func<byte[]> packet)
    {
        Queue<(RpcPackage Package, (string, TextId)? Excess)>? requests = null;
        do
        {
            await lane.Do(visit.Tenant.Effort, () =>
            {
                requests ??= Decode(packet());
                // Whoever was sent away is heard no more, even if his connection takes its time to end.
                if (visit.Account.Era != visit.Era || visit.Player != null && visit.Player.Wire != visit.Send)
                    requests.Clear();
                if (!requests.TryDequeue(out var next))
                    return;
                var ((request, session), excess) = next;
                if (request is Role_RoleLogin.request login && login.loginRid != visit.Player?.Role.rid)
                    visit.Player = TakeSeat(visit, login, isBack: session > 0);
                if (visit.Player == null)
                    throw new SprotoException("A request before the role's login");
                world.Receive(visit.Player, request, session, excess);
            }).ConfigureAwait(false);
        }
        while (requests?.Count > 0);
    }

    private Queue<(RpcPackage Package, (string, TextId)? Excess)> Decode(byte[] packet)
    {
        var (line, most) = (new RpcEnd(), world.Limits.LongestRequest);
        return line.Decode(packet, most).Message is not GateMessage.request { content: { } content } ? []
            : new(content.Where(entry => entry.networkMessage != null)
                .Select(entry => line.Decode(entry.networkMessage, most))
                .Select(package => (package, package.Message == null ? null : Numbers.Excess(package.Message))));
    }

    /// <summary>A role is played over one connection; a later one takes it from the earlier. A program that only comes back, and so goes
    /// on counting, takes it from no other, with which its player has gone on meanwhile.</summary>
    private Player TakeSeat(Visit visit, Role_RoleLogin.request login, bool isBack)
    {
        var (rid, last, send) = (login.loginRid, visit.Player, visit.Send);
        var isThere = world.Players.TryGetValue(rid, out var player) && visit.Account.Roles.Contains(rid);
        if (player == null || !isThere || isBack && player.Wire != null && player.Program != login.pcId)
        {
            // It may have been deleted from elsewhere. Without a word its client would knock for ever.
            const long deleted = 6;
            var farewell = isThere ? Player.Farewell : new System_KickConnect.request { reason = deleted };
            Parcels.Pack(farewell, null).ForEach(packet => send(packet, true));
            throw new SprotoException($"Role {rid} isn't for this connection");
        }

        if (last != null)
        {
            last.Wire = null;
            last.Leave();
        }

        player.Kick();
        (player.Wire, player.Program) = (send, login.pcId);
        return player;
    }

    /// <summary>Two frames with a line back for each: who it is, and that both know the key.</summary>
    private async Task<(Account, int, byte[])?> Greet(Wire wire, Guest guest, Action<Seeker> named)
    {
        if (Text(await wire.ReadFrame().ConfigureAwait(false)).Split('|') is not [_, var name, var password, var node, var device])
            return null;

        var who = world.Accounts.Whose(Decode(name), Decode(device));
        named(who);
        await guest.Turn(who, wire.End).ConfigureAwait(false);
        var found = await Find(Decode(name), Decode(password), wire.End).ConfigureAwait(false);
        bool isFull;
        lock (world)
        {
            isFull = world.IsFull;
            found?.Account.LetIn(Decode(device));
        }

        if (found == null)
            guest.Slip(who);
        if (found is not var (account, era) || isFull || Decode(node) != Accounts.Node)
        {
            await wire.WriteLine(found == null ? "401 Unauthorized"u8.ToArray() : isFull ? "503 Full"u8.ToArray()
                : "404 Not Found"u8.ToArray()).ConfigureAwait(false);
            return null;
        }

        var (key, isProven) = (RandomNumberGenerator.GetString(KeyLetters, 8), false);
        try
        {
            isProven = await Prove(wire, account, node, key).ConfigureAwait(false);
        }
        finally
        {
            // Whoever only shows his password, again and again, keeps the server as busy as others with their requests.
            if (!isProven && TenantOf(account) is { Effort.IsGreedy: true } tenant)
                tenant.Shut();
        }

        return isProven ? (account, era, Encoding.UTF8.GetBytes(key)) : null;
    }

    private async Task<bool> Prove(Wire wire, Account account, string node, string key)
    {
        var (uid, subId) = (Math.Abs(account.Name.GetHashCode() % 100000), Interlocked.Increment(ref _subIds));
        await wire.WriteLine(Encoding.UTF8.GetBytes($"{uid}|{subId}|{key}")).ConfigureAwait(false);

        // The second frame carries its number behind the text.
        var proof = await wire.ReadFrame().ConfigureAwait(false);
        var text = Text(proof?[..^Math.Min(4, proof.Length)]);
        var (begin, end) = (text.IndexOf('|') + 1, text.LastIndexOf(':'));
        var hand = $"{Encode($"{uid}")}@{node}#{Encode($"{subId}")}:";
        if (end < begin || !text[begin..end].StartsWith(hand, StringComparison.Ordinal)
            || text[(end + 1)..] != Convert.ToBase64String(Crypt.hmac64(Crypt.hashkey(text[begin..end]), Encoding.UTF8.GetBytes(key))))
        {
            await wire.WriteLine("403 Forbidden"u8.ToArray()).ConfigureAwait(false);
            return false;
        }

        await wire.WriteLine("200 OK"u8.ToArray()).ConfigureAwait(false);
        return true;
    }

    /// <summary>Passwords take their time, and whoever comes again and again pays for it.</summary>
    private async Task<(Account Account, int Era)?> Find(string name, string password, CancellationToken end)
    {
        foreach (var (account, era) in world.Accounts.Called(name))
        {
            var tenant = TenantOf(account);
            await tenant.Opening(end).ConfigureAwait(false);
            await tenant.Door.WaitAsync(end).ConfigureAwait(false);
            try
            {
                var begin = WorkClock.Now;
                if (!account.Knows(password))
                    continue;
                tenant.Effort.Take(WorkClock.Now - begin);
                return (account, era);
            }
            finally
            {
                tenant.Door.Release();
            }
        }

        return null;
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
