/*
 * Lets the client's network code and the server talk over real loopback sockets and checks logins,
 * order, limits, lost lines and bad answers. Online holds a client and, unless it is given another
 * port, is used with its own server and World. Peer is a further player who speaks the protocol
 * directly, while BadGateway and bare listeners play servers that misbehave. The client goes on
 * while frames are run, so tests call client.Until or client.Frame to reach a state. The server
 * works on other threads, so tests lock client.World where they must not collide with it or want
 * to hold it up. Console, Role, SocketDriver counters and the settings file are shared by the
 * process and have to be put back where a test changes them.
 */
using System.Diagnostics;
using System.Net.Sockets;
using System.Text;
using System.Threading;

namespace Tests;

public class NetworkTests
{
    [Fact]
    public void TwoClientsSeeEachOtherWalkAndChat()
    {
        using var client = new Online();
        var (ann, bob) = (client.NewRole("Ann"), 0L);
        client.World.Accounts.Register("bob", "pass");
        bob = client.NewRole("Bob", "bob", "pass");
        using var other = new Peer(client.Server.GamePort, "bob", "pass", bob);
        // Bob has to be in the game before Ann logs in, so that her arrival is something he is
        // told.
        other.Wait<Role_LoginComplete.request>();
        client.Login(ann);
        Assert.Contains(other.Wait<Role_RoleInfoList.request>(m => m.roleAttr.OrEmpty().Any(r => r.rid == ann)).roleAttr!,
            r => r.name == "Ann");

        // The path has two points, and the last one, (12, 11), is what Bob must see as her target.
        ClientSendProtocolMsg.SendRoleWalk(101, [new() { x = 11, y = 10 }, new() { x = 12, y = 11 }], 3, 0);
        ClientSendProtocolMsg.SendChatSendMsg("你好 | hello", ChannelType.WORLD, null, 0, null, 0);

        // A walk is told with only what has changed, so the pattern asks for a target and no name.
        // That passes over the list that announced Ann's arrival, which has her name.
        Assert.Equal((12L, 11L),
            other.Wait<Role_RoleInfoList.request>(m => m.roleAttr is [{ HasTargetPos: true, HasName: false }]).roleAttr![0].targetPos
                is var at ? (at.x, at.y) : default);
        // Letters beyond ASCII and the bar must come through unchanged.
        Assert.Equal("你好 | hello", other.Wait<Chat_PushMsg.request>().msg);

        SprotoTypeBase? answer = null;
        long routed = 0;
        EventManager.RegSprotoEvent<Role_RandTask.response>(m => answer = m);
        // The event gives only the message, whereas the route also says which role the answer
        // belongs to. That must be the rid the request was sent for.
        MessageRoute.Reg(typeof(Role_RandTask.response), arg => routed = arg.responseRid);
        ClientSendProtocolMsg.SendRoleRandTask(1, 0, ann);
        client.Until(() => answer != null);
        Assert.Equal(ann, routed);
    }

    [Fact]
    public void ARoleIsPlayedOverOneConnection()
    {
        using var client = new Online();
        var rid = client.NewRole("Ann");
        using var first = new Peer(client.Server.GamePort, Role.account, Role.password, rid);
        first.Wait<Role_LoginComplete.request>();
        using var second = new Peer(client.Server.GamePort, Role.account, Role.password, rid);
        second.Wait<Role_LoginComplete.request>();

        const int loggedInElsewhere = 2;
        // The same role comes in over a second line, so the first is told the reason and then
        // closed, in this order.
        Assert.Equal(loggedInElsewhere, first.Wait<System_KickConnect.request>().reason);
        Assert.True(first.IsClosed());
        second.Send(new System_Heart.request { clientTime = 5 }, asks: true);
        // The server sends clientTime back. A 5 can't be mistaken for the default of a field that
        // was left out.
        Assert.Equal(5, second.Wait<System_Heart.response>().clientTime);
    }

    [Fact]
    public void WhoeverHasGoneOnElsewhereIsNotTurnedOutByTheProgramThatHeHasLeft()
    {
        using var client = new Online();
        var rid = client.NewRole("Ann");
        // Breaks the client's line without logging out, so the client would normally try to come
        // back with this role.
        client.Login(rid).Socket.ReSetSocket();
        using var there = new Peer(client.Server.GamePort, Role.account, Role.password, rid);
        there.Wait<Role_LoginComplete.request>();
        // The client has to give its driver up. If it came back instead, it would turn out the
        // player who has gone on at the other place, and the heartbeat below would get no answer.
        client.Until(() => client.Connections.GetAllGameSocketDriver().Count == 0);
        there.Send(new System_Heart.request { clientTime = 5 }, asks: true);
        Assert.Equal(5, there.Wait<System_Heart.response>().clientTime);
    }

    [Fact]
    public void AChangedPasswordTurnsOutWhoeverIsIn()
    {
        using var client = new Online();
        var rid = client.NewRole("Ann");
        using var peer = new Peer(client.Server.GamePort, Role.account, Role.password, rid);
        peer.Wait<Role_LoginComplete.request>();
        // The lock keeps the server's threads away while the account changes. ChangePassword
        // returns 1 when it has worked.
        lock (client.World)
            Assert.Equal(1, client.World.Accounts.ChangePassword(Role.account, Role.password, "another"));
        peer.Wait<System_KickConnect.request>();
        Assert.True(peer.IsClosed());
        using var back = new Peer(client.Server.GamePort, Role.account, "another", rid);
        back.Wait<Role_LoginComplete.request>();
    }

    /// <summary>A million zeros fit into one frame.</summary>
    [Fact]
    public void WhoeverSendsMoreThanAnybodyNeedsIsHeardNoMore()
    {
        using var client = new Online();
        using var peer = new Peer(client.Server.GamePort, Role.account, Role.password, client.NewRole("Ann"));
        peer.Wait<Role_LoginComplete.request>();
        // 200 entries are accepted, and the answered heartbeat shows that the line has survived
        // them. Only then do the 900,000 follow, so it must be the size that ends the line.
        peer.Send(new Item_batchDelItem.request { itemIndexList = [.. new long[200]] });
        peer.Send(new System_Heart.request { clientTime = 5 }, asks: true);
        Assert.Equal(5, peer.Wait<System_Heart.response>().clientTime);
        peer.Send(new Item_batchDelItem.request { itemIndexList = [.. new long[900_000]] });
        // How a closed line shows itself depends on the moment it is noticed, so any exception
        // will do.
        Assert.ThrowsAny<Exception>(() => peer.Wait<System_Heart.response>());
        // Only the small request has reached the player's list. The large one must be turned away
        // before it is handed on as a request.
        lock (client.World)
            Assert.Single(client.World.Players.Values.SelectMany(player => player.Requests.OfType<Item_batchDelItem.request>()));
    }

    [Fact]
    public void WhoeverAlwaysAsksForMoreThanHeIsGivenIsSentAwayAndOthersStay()
    {
        // Nearly any wait is too long now, while the number per second is practically unlimited,
        // so that only the waiting can send somebody away.
        using var client = new Online();
        (client.World.Limits.LongestWait, client.World.MostPerSecond) = (0.0001, int.MaxValue);
        client.World.Accounts.Register("bob", "pass");
        var (ann, bob) = (client.NewRole("Ann"), client.NewRole("Bob", "bob", "pass"));
        using var quiet = new Peer(client.Server.GamePort, "bob", "pass", bob);
        using var peer = new Peer(client.Server.GamePort, Role.account, Role.password, ann);
        // The loop has no end of its own: it stops when Send throws on the closed line. The token
        // can only keep the task from starting.
        _ = System.Threading.Tasks.Task.Run(() =>
        {
            // Nobody answers them: whoever can't read as fast as the server writes would be cut off without a word.
            while (true)
                peer.Send(new System_Heart.request());
        }, TestContext.Current.CancellationToken);
        // The player is told why before the line is closed. The quiet one must still get an answer
        // afterwards, since the limit is meant for whoever exceeds it.
        peer.Wait<Other_SystemTip.request>(tip => tip.lanID == (long)TextId.TooManyRequests);
        Assert.ThrowsAny<Exception>(() => peer.Wait<System_Heart.response>());
        quiet.Send(new System_Heart.request { clientTime = 5 }, asks: true);
        Assert.Equal(5, quiet.Wait<System_Heart.response>().clientTime);
    }

    [Fact]
    public async System.Threading.Tasks.Task WhoeverHasTakenLeastIsNextAndTheGreedyWait()
    {
        const int pieces = 10, piece = 2_000_000;
        using var stop = new CancellationTokenSource();
        using var go = new ManualResetEventSlim();
        var world = new Server.World();
        var (lane, order) = (new Server.Lane(world, stop.Token), new List<double>());
        // Makes an effort that has already used up the given seconds, which is what the lane sorts
        // by.
        Server.Effort After(double seconds)
        {
            var effort = new Server.Effort(world.Limits);
            effort.Take(seconds);
            return effort;
        }

        // Holds the lane until go is set. Otherwise the first piece of work would run as soon as
        // it came, and the order would not depend on the efforts.
        var busy = lane.Do(After(0), go.Wait);
        // ToList hands all four in before go is set. They come as 3, 0.01, 2, 0 and must run as 0,
        // 0.01, 2, 3.
        var all = new[] { 3, 0.01, 2, 0 }.Select(taken => lane.Do(After(taken), () => order.Add(taken))).ToList();
        go.Set();
        await System.Threading.Tasks.Task.WhenAll([busy, .. all]);
        Assert.Equal([0, 0.01, 2, 3], order);

        // They may have 7.5 MB sent in a second.
        var watch = Stopwatch.StartNew();
        // Ten pieces of 2,000,000 bytes are 20 MB, which take about 2.7 seconds at 7.5 MB a
        // second. The check asks for only one second, which leaves room for a first burst.
        for (var i = 0; i < pieces; i++)
            await lane.Do(After(1), () => world.Told += piece);
        Assert.True(watch.Elapsed.TotalSeconds > 1);
        await stop.CancelAsync();
        // Once the token is cancelled the lane takes no more work: the task ends as cancelled and
        // its caller doesn't wait for ever.
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => lane.Do(After(0), () => { }));
    }

    [Fact]
    public void ConnectionsThatPlayNoRoleMakeRoomForNewOnes()
    {
        const int most = 3;
        using var client = new Online();
        client.World.Limits.IdleConnections = most;
        var rid = client.NewRole("Ann");
        using var playing = new Peer(client.Server.GamePort, Role.account, Role.password, rid);
        playing.Wait<Role_LoginComplete.request>();
        // Rid 0 means that these log in without a role. There are four of them where three are
        // allowed, so one has to go, and the one who plays doesn't count among them.
        List<Peer> idle =
            [.. Enumerable.Range(0, most + 1).Select(_ => new Peer(client.Server.GamePort, Role.account, Role.password, rid: 0))];
        // They are let in side by side, so that it isn't always the first.
        client.Until(() => idle.Exists(peer => peer.HasEnded));
        playing.Send(new System_Heart.request { clientTime = 5 }, asks: true);
        Assert.Equal(5, playing.Wait<System_Heart.response>().clientTime);
        idle.ForEach(peer => peer.Dispose());
    }

    /// <summary>
    /// With one account the whole crowd shares it, with six each of the 2 * 3 connections has its
    /// own. The player must come in either way, but what becomes of the crowd differs.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void ACrowdThatOnlyShowsItsPasswordPushesNobodyElseOut(int accounts)
    {
        const int most = 3;
        using var client = new Online();
        client.World.Limits.Strangers = most;
        for (var i = 0; i < accounts; i++)
            client.World.Accounts.Register($"crowd{i}", "secret");
        // A hello is five words, each in Base64 and joined by bars. The remainder spreads the
        // connections over the accounts: with six of them i = 5 gives crowd5, with one it is
        // crowd0 each time.
        string HelloOf(int i) => string.Join('|', new[] { "1", $"crowd{i % accounts}", "secret", "game1", "" }
            .Select(word => Convert.ToBase64String(Encoding.UTF8.GetBytes(word))));
        List<TcpClient> crowd = [];
        // The crowd comes while the player is still logging in, which is when it could push him
        // out.
        using var player = new Peer(client.Server.GamePort, Role.account, Role.password, rid: 0, meanwhile: () =>
        {
            for (var i = 0; i < 2 * most; i++)
            {
                crowd.Add(new("127.0.0.1", client.Server.GamePort));
                crowd[^1].GetStream().Write(Frame.Pack(Encoding.UTF8.GetBytes(HelloOf(i))));
                // All at once they would be a crowd that hasn't said who it is yet.
                if (accounts == 1)
                    continue;
                // Each one's answer is awaited and read before the next comes. It also has to be
                // out of the way for the check below, which takes a readable socket without any
                // bytes for a closed one.
                client.Until(() => crowd[^1].Available > 0);
                _ = crowd[^1].GetStream().Read(new byte[crowd[^1].Available]);
            }

            // Of one account some are sent away, perhaps after an answer. Otherwise all of them are answered, and stay.
            if (accounts > 1)
            {
                Assert.DoesNotContain(crowd, one => one.Client.Poll(0, SelectMode.SelectRead) && one.Available == 0);
                return;
            }

            // ReadToEnd returns only when the server closes the line, so a finished task means
            // somebody was sent away. A line that is reset makes the task fail, which counts as
            // completed too.
            var heard = crowd.ConvertAll(one => new System.IO.StreamReader(one.GetStream()))
                .ConvertAll(words => System.Threading.Tasks.Task.Run(words.ReadToEnd));
            client.Until(() => heard.Exists(words => words.IsCompleted));
        });
        crowd.ForEach(one => one.Dispose());
    }

    /// <summary>With the right password, from a device that nobody knows, while hundreds of others are tried.</summary>
    [Fact]
    public void WhileSomebodyGuessesAtAnAccountItsPlayerComesIn()
    {
        const int guesses = 30;
        using var client = new Online();
        (client.World.Limits.FreeSlips, client.World.Limits.SecondsPerGuess) = (1, 1);
        client.World.Accounts.Register("may", "secret");
        // The account is right and the password wrong. The device differs from the player's, who
        // isn't known by his either.
        var hello = string.Join('|', new[] { "1", "may", "guess", "game1", "thief" }
            .Select(word => Convert.ToBase64String(Encoding.UTF8.GetBytes(word))));
        var isOver = false;
        var (tried, answered) = (0, 0);
        // On threads of their own: the server lives on the others.
        var thieves = Enumerable.Range(0, guesses).Select(_ => new Thread(() =>
        {
            while (!Volatile.Read(ref isOver))
                try
                {
                    using var thief = new TcpClient("127.0.0.1", client.Server.GamePort) { ReceiveTimeout = 3000 };
                    thief.GetStream().Write(Frame.Pack(Encoding.UTF8.GetBytes(hello)));
                    Interlocked.Increment(ref tried);
                    // ReadByte gives -1 when the line is closed without a word, so only guesses
                    // that got an answer are counted. After three seconds of silence it throws an
                    // IOException, which is caught below.
                    if (thief.GetStream().ReadByte() >= 0)
                        Interlocked.Increment(ref answered);
                }
                catch (System.IO.IOException)
                {
                    // He was sent away, and comes again.
                }
        })).ToList();
        thieves.ForEach(thief => thief.Start());
        // More than 60 guesses must have been sent before the player comes, or he would log in
        // before there is any pressure.
        Assert.True(System.Threading.SpinWait.SpinUntil(() => Volatile.Read(ref tried) > 2 * guesses, Frames.Lost));
        using var player = new Peer(client.Server.GamePort, "may", "secret", rid: 0, device: "new");
        var (before, watch) = (Volatile.Read(ref answered), Stopwatch.StartNew());
        System.Threading.Thread.Sleep(3000);
        // One answer a second is allowed, and two more for those under way when the count began.
        // Over three seconds that makes about five, however many have tried.
        Assert.InRange(Volatile.Read(ref answered) - before, 0, 2 + watch.Elapsed.TotalSeconds);
        // The threads look at this flag only between two tries, so Join may take as long as one
        // try lasts.
        Volatile.Write(ref isOver, true);
        thieves.ForEach(thief => thief.Join());
    }

    [Fact]
    public void WhoeverSaysNothingIsNotAwaited()
    {
        using var server = new Server.LoopbackServer(Worlds.New(), patience: 0.2);
        // The game, the web and the account port each have to close a line on which nothing is
        // said.
        foreach (var port in new[] { server.GamePort, server.HttpPort, server.AccountPort })
        {
            using var silent = new TcpClient("127.0.0.1", port) { ReceiveTimeout = Frames.Lost };
            using var heard = new System.IO.StreamReader(silent.GetStream());
            // Returns once the server closes the line. If it doesn't, the receive timeout throws
            // and the test fails.
            heard.ReadToEnd();
        }
    }

    [Fact]
    public void AHeadThatNeverEndsIsNotReadToItsEnd()
    {
        // With a patience of 60 seconds it can't be the time that ends the request, only its
        // length.
        using var server = new Server.LoopbackServer(Worlds.New(), patience: 60);
        using var endless = new TcpClient("127.0.0.1", server.HttpPort) { ReceiveTimeout = Frames.Lost };
        endless.GetStream().Write("GET /guide HTTP/1.1\r\n"u8);
        // Each line is 3 + 1021 + 1 = 1025 bytes, so the head grows to a little over 16 KiB
        // without the empty line that would end it.
        for (var line = 0; line < 16; line++)
            endless.GetStream().Write(Encoding.ASCII.GetBytes($"X: {new string('x', 1021)}\n"));
        // The H begins the status line: the server answers although the head isn't complete.
        Assert.Equal((byte)'H', endless.GetStream().ReadByte());
    }

    [Fact]
    public void LimitsCanBeSetBesideTheProgram()
    {
        // The settings lie beside the program, where Limits looks for them. The old error output
        // is kept to be put back.
        var (file, told) = (Path.Combine(AppContext.BaseDirectory, Server.Limits.Settings), Console.Error);
        using var words = new StringWriter();
        // An editor on Windows puts a mark at the beginning.
        File.WriteAllText(file, """
            Strangers = 199
            # for a small machine
            OwnSeconds=NaN
            OwnShare=0,05
            LongestRequest = many
            IdleConnections=-1
            AccountPerDay=5
              LongestWait	=	2.5
            """, Encoding.UTF8);
        try
        {
            Console.SetError(words);
            var limits = new Server.Limits();
            // Comment lines, blanks and tabs are accepted. The other values are no number, not
            // finite, negative or written with a comma, and each of those leaves its limit at the
            // default checked next.
            Assert.Equal((199, 2.5), (limits.Strangers, limits.LongestWait));
            Assert.Equal((0.03, 0.03, 32_768, 10), (limits.OwnSeconds, limits.OwnShare, limits.LongestRequest, limits.IdleConnections));
        }
        finally
        {
            // Runs even if a check fails. A file left behind would change the limits of servers
            // that later tests start.
            Console.SetError(told);
            File.Delete(file);
        }

        string[] wrong = ["OwnSeconds", "OwnShare", "LongestRequest", "IdleConnections", "AccountPerDay"];
        // One complaint for each wrong line is expected, in the order of the file. AccountPerDay
        // is among them although 5 is a number. Single throws if a line names none of the words or
        // more than one.
        Assert.Equal(wrong, words.ToString().Split('\n').Where(line => line.StartsWith(Server.Limits.Settings, StringComparison.Ordinal))
            .Select(line => wrong.Single(line.Contains)));
    }

    [Fact]
    public void WhoeverAsksForMuchAndReadsNothingIsNotAwaited()
    {
        // Far more than the buffers of a socket take, so the server can't be done with sending
        // while nobody reads.
        const int large = 50_000_000;
        using var folder = new Folder();
        File.WriteAllBytes(folder["large"], new byte[large]);
        // It also has to read in that time what is asked, however busy the machine is.
        using var server = new Server.LoopbackServer(Worlds.New(), folder[""], patience: 5);
        using var deaf = new TcpClient("127.0.0.1", server.HttpPort) { ReceiveTimeout = Frames.Lost };
        deaf.GetStream().Write("GET /large HTTP/1.1\r\n\r\n"u8);
        // The answer has begun, so from here on the server is waiting for a reader and not for the
        // request.
        Assert.Equal((byte)'H', deaf.GetStream().ReadByte());
        // Nobody else opens the file, so when it is free the server has given up sending.
        Assert.True(SpinWait.SpinUntil(() => !IsInUse(folder["large"]), Frames.Lost));
        var (block, heard) = (new byte[100_000], 0L);
        while (deaf.GetStream().Read(block) is > 0 and var count)
            heard += count;
        // What lay in the buffers can still be read. Less than half of the file shows that the
        // answer was broken off and not finished.
        Assert.InRange(heard, 1, large / 2);

        static bool IsInUse(string file)
        {
            try
            {
                // Opening without sharing fails with an IOException as long as the server has the
                // file open.
                using var own = new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
                return false;
            }
            catch (IOException)
            {
                return true;
            }
        }
    }

    [Fact]
    public void WhoeverReadsNothingIsDropped()
    {
        using var client = new Online();
        var rid = client.NewRole("Ann");
        using var deaf = new Peer(client.Server.GamePort, Role.account, Role.password, rid);
        deaf.Wait<Role_LoginComplete.request>();
        var player = client.World.Players[rid];
        var line = new Chat_PushMsg.request { msg = new('x', 10_000) };
        // The peer reads nothing after its login, so the lines pile up until the server drops him.
        // The lock is taken anew for each line, which lets the server work in between.
        client.Until(() =>
        {
            lock (client.World)
                player.Send(line);
            return !player.Online;
        });
    }

    [Fact]
    public void ACrowdThatOutgrowsAFrameComesInParts()
    {
        const int crowd = 900;
        using var client = new Online();
        lock (client.World)
        {
            // These are set online directly and have no connection. They are there only to be
            // listed for whoever logs in.
            for (var i = 0; i < crowd; i++)
                client.World.Create(new() { name = $"旅人{i}", imageId = 100000 }).Online = true;
        }

        using var peer = new Peer(client.Server.GamePort, Role.account, Role.password, client.NewRole("Ann"));
        peer.Wait<Role_LoginComplete.request>();
        var seen = new HashSet<long>();
        // Gathers rids over as many messages as it takes. If the parts didn't add up to 900, Wait
        // would fail for want of another message.
        while (seen.Count < crowd)
            seen.UnionWith(peer.Wait<Role_RoleInfoList.request>().roleAttr!.Select(role => role.rid));
    }

    /// <summary>Nor one that has been deleted with another client, which is why an honest one comes.</summary>
    [Fact]
    public void NobodyPlaysAnothersRole()
    {
        using var client = new Online();
        client.World.Accounts.Register("bob", "pass");
        // Bob's name and password are right, but the role belongs to another account.
        using var thief = new Peer(client.Server.GamePort, "bob", "pass", client.NewRole("Ann"));

        const int deleted = 6;
        Assert.Equal(deleted, thief.Wait<System_KickConnect.request>().reason);
        Assert.True(thief.IsClosed());
    }

    [Fact]
    public void EveryRequestArrivesInItsOrder()
    {
        using var client = new Online();
        var rid = client.NewRole("Ann");
        client.Login(rid);
        // The type serves as a running number, so a lost, doubled or swapped request shows in the
        // comparison.
        for (var i = 0; i < 500; i++)
            ClientSendProtocolMsg.SendRoleRandTask(i, 0, rid);

        client.Until(() => client.Heard<Role_RandTask.request>(rid).Count == 500);
        Assert.Equal(Enumerable.Range(0, 500).Select(i => (long)i), client.Heard<Role_RandTask.request>(rid).Select(q => q.type));
    }

    [Fact]
    public void LogsOneRoleInAfterTheOther()
    {
        using var client = new Online();
        long[] roles = [client.NewRole("Ann"), client.NewRole("Ben")];
        var (password, ended) = (Role.password, false);
        // The first try has to fail, so that it can be seen whether the role is tried again before
        // the next one comes.
        Role.password = "refused at first";
        IEnumerator Both()
        {
            yield return AccountNetManager.Instance.SendOneKeyRoleLoginGame([.. roles], null, null);
            ended = true;
        }

        CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, Both());
        // This line in the log shows that the refused try has been made. Only then is the right
        // password put back.
        client.Until(() => client.Logged.Any(line => line.Contains("GetTokenInfo")));
        Role.password = password;
        client.Until(() =>
        {
            // The test marks a role as logged in itself, as soon as the server has it online.
            foreach (var rid in roles.Where(rid => client.World.Players[rid].Online))
                Role.hadLoginRid[rid] = true;
            return ended;
        });

        // One login for each role has reached the game server: the refused try doesn't count, and
        // the second role has not made the first log in again.
        Assert.All(roles, rid => Assert.Single(client.Heard<Role_RoleLogin.request>(rid)));
        Assert.Equal(roles[1], Role.realCurLoginRid);
    }

    [Fact]
    public void ComesBackWhenTheServerDoes()
    {
        using var client = new Online();
        var rid = client.NewRole("Ann");
        var connection = client.Login(rid);
        var states = new List<E_ConnectState>();
        EventManager.OnNetException.AddEventListener((state, _) => states.Add(state));

        client.StopServer();
        // At least one attempt must have failed before the server returns, so that coming back is
        // really a repeated attempt.
        client.Until(() => states.Contains(E_ConnectState.ReConnectGameFail));
        Assert.Equal(E_ConnectState.DisconnectGame, states[0]);
        client.StartServer();
        // Both sides have to agree: the client may think it is connected before the server has the
        // role online.
        client.Until(() => connection.connectState == E_ConnectState.PacketGame && client.World.Players[rid].Online);

        // A success sets the count of attempts back, or later losses would use up what is left of
        // them.
        Assert.Equal(0, SocketDriver.s_DisConnectCount);
        Assert.DoesNotContain(client.Logged, line => line.Contains(Text(TextId.RoleIsEntering), StringComparison.Ordinal));
        // A request that arrives shows that the new line carries the game, and not only a login.
        ClientSendProtocolMsg.SendRoleRandTask(5, 0, rid);
        client.Until(() => client.Heard<Role_RandTask.request>(rid).Count > 0);
    }

    /// <summary>What becomes of their battles is stored then, too.</summary>
    [Fact]
    public void EverybodyHasLeftOnceTheServerIsClosed()
    {
        using var client = new Online();
        var rid = client.NewRole("Ann");
        client.Login(rid);
        client.StopServer();
        // Checked without waiting, so StopServer may return only after the players have left.
        Assert.False(client.World.Players[rid].Online);
    }

    [Fact]
    public void ALineOnWhichNobodyAnswersIsLost()
    {
        using var client = new Online();
        var rid = client.NewRole("Ann");
        var connection = client.Login(rid);
        // Waits until no request is open any more, so that the silence below belongs to the
        // heartbeat sent there.
        client.Until(() => !connection.Open.IsAny);
        var isLost = false;
        EventManager.OnNetException.AddEventListener((state, _) => isLost |= state == E_ConnectState.DisconnectGame);

        var usual = connection.LongestSilence;
        connection.LongestSilence = 100;
        // As long as the test holds the world the server can't answer, though the connection
        // itself stays intact. The client has to notice from the silence alone.
        lock (client.World)
        {
            ClientSendProtocolMsg.SendSystemHeart(rid);
            client.Until(() => isLost);
        }

        // Put back before the client returns, or the new line could be taken for lost as quickly
        // as the old one.
        connection.LongestSilence = usual;
        client.Until(() => connection.connectState == E_ConnectState.PacketGame && client.Heard<Role_RoleLogin.request>(rid).Count > 1);
    }

    /// <summary>Each role that is in the game adds to the attempts.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void GivesUpAfterTheLastAttempt(int roles)
    {
        using var client = new Online();
        var connections = Enumerable.Range(1, roles).Select(i => client.Login(client.NewRole($"Ann{i}"))).ToList();
        var (most, attempts) = (roles * SocketDriver.MaxConnectCount, 0L);
        EventManager.OnNetException.AddEventListener((state, _) =>
        {
            // Only the first failure is recorded, because the counter may go on changing
            // afterwards.
            if (state == E_ConnectState.ReConnectAutoFail && attempts == 0)
                attempts = SocketDriver.s_DisConnectCount;
        });

        client.StopServer();
        // Sets the counter to its limit instead of waiting for that many attempts. The next one is
        // then one too many.
        SocketDriver.s_DisConnectCount = most;
        client.Until(() => attempts > 0 && client.Connections.GetAllGameSocketDriver().Count == 0);

        Assert.All(connections, connection => Assert.True(connection.m_ExitThread));
        // With one role this is exactly most + 1. With two, both may have added an attempt before
        // the first failure is told, so most + 2 is possible.
        Assert.InRange(attempts, most + 1, most + roles);

        // The next session has all its attempts again.
        client.Connections.ExitAllThread();
        Assert.Equal(0, SocketDriver.s_DisConnectCount);
    }

    /// <summary>
    /// Two reasons for which a login can't succeed again: the password has changed, or the role is
    /// gone. Each is applied to the server's accounts while the line is down.
    /// </summary>
    public static readonly TheoryData<string, Action<Server.Accounts, long>> Ends = new()
    {
        { "another password", (accounts, _) => accounts.ChangePassword(Role.account, Role.password, "another") },
        { "no such role", (accounts, rid) => accounts.DeleteRole(accounts.Find(Role.account)!, rid) },
    };

    [Theory]
    [MemberData(nameof(Ends), DisableDiscoveryEnumeration = true)]
    public void NobodyKnocksForEverWhereHeIsNotLetInAnyMore(string why, Action<Server.Accounts, long> end)
    {
        // The text only names the case in the results and has no part in the test.
        Assert.NotEmpty(why);
        using var client = new Online();
        var rid = client.NewRole("Ann");
        var connection = client.Login(rid);
        client.StopServer();
        // The client must have noticed the loss first. The account then changes before the server
        // is back, so the first attempt that reaches it is already refused.
        client.Until(() => connection.connectState != E_ConnectState.PacketGame);
        lock (client.World)
            end(client.World.Accounts, rid);
        client.StartServer();
        client.Until(() => client.Connections.GetAllGameSocketDriver().Count == 0);

        // Nor does the next sign of life begin anew.
        for (var frame = 0; frame < 400; frame++)
            client.Frame();
        Assert.Empty(client.Connections.GetAllGameSocketDriver());
    }

    /// <summary>It would come back without a line, and stay as long as the program runs.</summary>
    [Fact]
    public void WhoIsLoggedOutWhileHisLineIsMendedStaysOut()
    {
        using var client = new Online();
        var connection = client.Login(client.NewRole("Ann"));
        client.StopServer();
        client.Until(() => connection.connectState != E_ConnectState.PacketGame);
        client.StartServer();
        // Runs single frames instead of Until, to stop as close as possible to the moment when the
        // line is up again. Logging out there catches the client with its return perhaps still
        // unfinished.
        while (connection.connectState != E_ConnectState.PacketGame)
        {
            client.Frame();
            Thread.Sleep(1);
        }

        client.Connections.ExitAllThread();
        // Gives whatever is left of the reconnection 100 frames in which it could bring the driver
        // back.
        for (var frame = 0; frame < 100; frame++)
        {
            client.Frame();
            Thread.Sleep(1);
        }

        Assert.Empty(client.Connections.GetAllGameSocketDriver());
    }

    /// <summary>
    /// A frame begins with its length in two bytes, the high one first. So [0, 0] is an empty frame
    /// and [0, 2, 9, 9] one with two bytes, and the garbage is 21 and 12 bytes long. The true
    /// packet follows and must still be found, whether it comes in pieces, twice in one read or
    /// just before the line closes.
    /// </summary>
    public static readonly TheoryData<string, Action<Socket, byte[]>> Senders = new()
    {
        { "byte by byte", (socket, packet) => { foreach (var b in packet) { socket.Send([b]); Thread.Sleep(1); } } },
        { "two at once", (socket, packet) => socket.Send([.. packet, .. packet]) },
        { "behind an empty frame", (socket, packet) => socket.Send([0, 0, 0, 2, 9, 9, .. packet]) },
        { "behind garbage in a frame",
            (socket, packet) => socket.Send([0, 21, .. new byte[21], 0, 12, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, .. packet]) },
        { "as the last thing before closing", (socket, packet) => { socket.Send(packet); socket.Close(); } },
    };

    [Theory]
    [MemberData(nameof(Senders), DisableDiscoveryEnumeration = true)]
    public void HearsAMessageThatComes(string how, Action<Socket, byte[]> send)
    {
        Assert.NotEmpty(how);
        using var go = new ManualResetEventSlim();
        using var gateway = new BadGateway(socket =>
        {
            // Nothing is sent until the client says that it is connected, so the bytes can't get
            // mixed up with the login.
            go.Wait();
            send(socket, BadGateway.Packet(new NewRandomPkRec_SendRandomPkLeftTurnTime.request()));
            // Keeps the line open for a while, so that in the other cases the message isn't
            // followed by a closing at once.
            Thread.Sleep(500);
        });
        using var client = new Online(gateway.Port);
        var heard = 0;
        EventManager.RegSprotoEvent<NewRandomPkRec_SendRandomPkLeftTurnTime.request>(_ => heard++);
        Role.realCurLoginRid = 7;
        var connected = false;
        AccountNetManager.Instance.SendRoleLoginGame(7, ok => connected = ok);
        client.Until(() => connected);

        go.Set();
        // More than zero and not exactly one, because the packet is sent twice in one of the
        // cases.
        client.Until(() => heard > 0);
    }

    [Fact]
    public void ConnectsAnewAfterHalfAFrame()
    {
        // The length [1, 0] announces 256 bytes but only one follows, and then the handler is
        // done. The client must not wait for the rest, and a second login shows that it has begun
        // again.
        using var gateway = new BadGateway(socket => socket.Send([1, 0, 5]));
        using var client = new Online(gateway.Port);
        AccountNetManager.Instance.SendRoleLoginGame(7, _ => { });

        client.Until(() => gateway.Logins >= 2);
    }

    [Theory]
    [InlineData("")]                                                        // says nothing, then closes
    [InlineData("no base64 at all\n")]
    [InlineData("MXwyfHNob3J0\n")]                                          // a key of five bytes
    [InlineData(null)]                                                      // says nothing at all
    public void FailsALoginThatTheGatewaySpoils(string? answer)
    {
        // Port 0 lets the system choose a free one, which is then handed to the client.
        using var listener = new TcpListener(System.Net.IPAddress.Loopback, 0);
        listener.Start();
        using var client = new Online(((System.Net.IPEndPoint)listener.LocalEndpoint).Port);
        bool? result = null;
        AccountNetManager.Instance.SendRoleLoginGame(7, ok => result = ok);
        using (var socket = listener.AcceptSocket())
        {
            // The client speaks first, so its greeting is taken before the answer is given.
            socket.Receive(new byte[500]);
            if (answer != null)
                socket.Send(Encoding.ASCII.GetBytes(answer));
            else
                client.Until(() => result != null);
        }

        client.Until(() => result != null);
        Assert.False(result);
        // The driver still exists but is back at the beginning, so nothing of the spoilt login is
        // left to be taken for a connection.
        Assert.Equal(E_ConnectState.ConnectNone, client.Connections.GetGameSocketDriver(7).connectState);
        Assert.DoesNotContain(client.Logged, line => line.Contains(Role.password));
    }

    [Fact]
    public void ALoginLeavesNoSecretInTheLog()
    {
        using var client = new Online();
        // Both console streams are caught along with the client's log, since a secret could show
        // up in any of them.
        var (console, before) = (new StringWriter(), (Console.Out, Console.Error));
        Console.SetOut(console);
        Console.SetError(console);
        try
        {
            (Role.account, Role.pcId) = ("zoe@example.org", "device-4711" + Device.Id);
            client.World.Accounts.Register(Role.account, Role.password);
            var answered = false;
            AccountNetManager.Instance.SendAccountLogin((_, _) => answered = true, false);
            client.Until(() => answered);
            var rid = client.NewRole("Ann");
            var connection = client.Login(rid);
            // A chat line is private as well. It is awaited at the server, so that the log covers
            // the sending.
            ClientSendProtocolMsg.SendChatSendMsg("between you and me", ChannelType.WORLD, null, 0, null, 0);
            client.Until(() => client.Heard<Chat_SendMsg.request>(rid).Count > 0);

            var log = string.Join('\n', client.Logged) + console;
            // Besides the plain values the password is looked for as it would stand in an address,
            // and the key as the text of its bytes.
            string[] secrets = [Role.account, Role.password, Uri.EscapeDataString(Role.password), Role.pcId, Device.Id,
                Encoding.ASCII.GetString(connection.des_key!), "between you"];
            // An empty log would pass the next check without proving anything.
            Assert.NotEmpty(client.Logged);
            // Each secret is also looked for in Base64, the form in which the words of a hello are
            // sent.
            Assert.DoesNotContain(secrets,
                secret => log.Contains(secret) || log.Contains(Convert.ToBase64String(Encoding.UTF8.GetBytes(secret))));
        }
        finally
        {
            Console.SetOut(before.Out);
            Console.SetError(before.Error);
        }
    }

    [Fact]
    public void TimeGoesOnAfterAFault()
    {
        using var client = new Online();
        var isLater = false;
        lock (client.World)
        {
            // The first task throws and the second is due later. It can only run if the fault has
            // stopped neither the clock nor the tasks that still wait.
            client.World.Townsfolk.After(0.1, () => throw new InvalidOperationException("a fault that a test wants"));
            client.World.Townsfolk.After(0.5, () => isLater = true);
        }

        client.Until(() => isLater);
    }

    [Fact]
    public void TwentyRolesCostLittle()
    {
        using var client = new Online();
        // Makes room in the account for the twenty roles that are created next.
        client.World.Accounts.Find(Role.account, Role.password)!.Places = 20;
        for (var i = 0; i < 20; i++)
            client.Login(client.NewRole($"Role{i}"));

        // The compiler may still be busy with earlier tests, and other programs make work longer: one calm second is enough.
        var shares = Enumerable.Range(0, 12).Select(_ =>
        {
            // Processor time divided by the time passed, so 0.1 is a tenth of one core. It covers
            // the whole process, client and server together.
            var (before, watch) = (Process.GetCurrentProcess().TotalProcessorTime, Stopwatch.StartNew());
            Thread.Sleep(1000);
            return (Process.GetCurrentProcess().TotalProcessorTime - before) / watch.Elapsed;
        });
        // The shares are measured only as they are asked for, so the search ends at the first calm
        // second and takes twelve at most.
        Assert.Contains(shares, share => share < 0.1);
        // Connections that had been lost would cost little too, so all of them must still be in
        // the game.
        Assert.All(client.Connections.GetAllGameSocketDriver().Values,
            driver => Assert.Equal(E_ConnectState.PacketGame, driver.connectState));
    }
}
