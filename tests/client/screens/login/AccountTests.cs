/*
 * Checks accounts from registration to login, password change, phone codes and role creation,
 * together with the limits that slow down guessing and mass registration. Some tests talk straight
 * to the Accounts of a fresh world, where calls answer at once and the clock is world.Now, often a
 * local variable that the test moves on. The others start an Online client, put the credentials
 * into Role, send through AccountNetManager or NetDataManager and pump client.Until or
 * client.Frame until the callback has run. Codes that would go out by text message are caught in
 * accounts.Texted, which has to be set before a code is asked for.
 */
using Server;

namespace Tests;

/// <summary>
/// Result 1 means success throughout, but the other numbers depend on the request: 3 is a wrong old
/// password from ChangePassword, a refused second role from CreateRole and a refused name from
/// Register.
/// </summary>
public class AccountTests
{
    [Fact]
    public void AnAccountIsMadeUsedAndChanged()
    {
        using var client = new Online();
        // The space, ampersand, equals sign and non-ASCII letter in these values would cut up or
        // garble the fields if they were sent unescaped.
        Role.account = "new & old";
        Role.password = "a=b&c|d";
        Role.newPassword = "é";
        var results = new List<long>();
        // Waits for the answer before returning, because a login sent while another is under way
        // is dropped and its callback would not run.
        void Ask(Action send)
        {
            var count = results.Count;
            send();
            client.Until(() => results.Count > count);
        }

        Ask(() => AccountNetManager.Instance.SendAccountLogin((_, r) => results.Add(r.result), false));
        Ask(() => AccountNetManager.Instance.SendRegAccount((_, r) => results.Add(r.result)));
        // A server under maintenance turns the result into -1, so the third 1 below also proves
        // that the area list is filled and its first server open.
        Ask(() => AccountNetManager.Instance.SendAccountLogin((_, r) =>
            results.Add(r.areaList![0].serverList![0].isMaintain ? -1 : r.result), false));
        Ask(() => AccountNetManager.Instance.SendChangeAccount((_, r) => results.Add(r.result)));
        Ask(() => AccountNetManager.Instance.SendAccountLogin((_, r) => results.Add(r.result), false));

        // In order: login to an unknown account 2, registration 1, login 1, password change 1, and
        // 4 for the login after the change.
        Assert.Equal([2, 1, 1, 1, 4], results);
        Assert.Equal("127.0.0.1", Role.pcIp);
        // The password must not reach the log, neither as typed nor percent-encoded, where "="
        // becomes "%3D".
        Assert.DoesNotContain(client.Logged, line => line.Contains("a=b&c") || line.Contains("a%3Db"));
    }

    /// <summary>A line that breaks may take the answer with it, and then the player presses once more.</summary>
    [Fact]
    public void WhatIsAskedAgainIsDoneOnce()
    {
        var accounts = Worlds.New().Accounts;
        int Register(string device, string password) => accounts.Register("ann", password, device: device);
        // A repeat counts as the same request if both device and password match. Another password
        // or another device gets 2, name taken.
        Assert.Equal([1, 1, 2, 2], [Register("pc", "secret"), Register("pc", "secret"), Register("pc", "guess"), Register("other", "secret")]);

        // The second call still gives the old password "secret", yet succeeds since "new" is
        // already in force. Asking for "newer" with the old password is a different request and
        // gets 3.
        Assert.Equal([1, 1, 3], new[] { "new", "new", "newer" }.Select(next => accounts.ChangePassword("ann", "secret", next)));

        var account = accounts.Find("ann", "new")!;
        (int Result, long Rid) Create(long earth) => accounts.CreateRole(account, new() { name = "晨星", earth = earth });
        var first = Create(50);
        Assert.Equal((1, Assert.Single(account.Roles)), first);
        // The same name and earth return the role already made, with the same Rid. With earth 60
        // it is a new request, refused with 3, and the account keeps its one role.
        Assert.Equal(first, Create(50));
        Assert.Equal(3, Create(60).Result);
        Assert.Single(account.Roles);
        // Once the password has been changed, registering no longer passes as a repeat, even from
        // the first device and with the password now in force.
        Assert.Equal(2, Register("pc", "new"));
    }

    [Fact]
    public void SpacesAroundAnAccountsNameDontCount()
    {
        var accounts = Worlds.New().Accounts;
        Assert.Equal([1, 2], new[] { " ann ", "ann" }.Select(name => accounts.Register(name, "secret")));
        // Outer spaces are dropped at login as at registration, but an inner one makes another
        // name, so "an n" is unknown.
        Assert.Equal([1, 1, 1, 2], new[] { "ann", " ann ", "ann ", "an n" }.Select(name => accounts.Login(name, "secret", asGuest: false).Result));
    }

    /// <summary>
    /// Maintenance goes before the count, so the closed server is gray even with 5000 online. For
    /// open servers 1000 is still green and 1001 is already svr_org.
    /// </summary>
    [Theory]
    [InlineData(true, 5000, "svr_gray")]
    [InlineData(false, 1000, "svr_green")]
    [InlineData(false, 1001, "svr_org")]
    [InlineData(false, 3001, "svr_red")]
    public void AServersLampTellsHowFullItIs(bool isClosed, long online, string lamp) =>
        Assert.Equal(lamp, Common.GetServerStatusIcon(new() { m_isMaintain = isClosed, m_online = online }));

    [Fact]
    public void TheSecondTapSendsNothing()
    {
        using var client = new Online();
        var answers = 0;
        AccountNetManager.Instance.SendAccountLogin((_, _) => answers++, false);
        AccountNetManager.Instance.SendAccountLogin((_, _) => answers++, false);
        client.Until(() => answers > 0);
        // Until stops at the first answer, so these extra frames give a second one time to arrive.
        // Without them the count of 1 would prove little.
        for (var i = 0; i < 20; i++)
            client.Frame();

        Assert.Equal(1, answers);
    }

    /// <summary>Not even at the thief's own address.</summary>
    [Fact]
    public async System.Threading.Tasks.Task GuessingIsSlowAndShutsNobodyOut()
    {
        var stop = TestContext.Current.CancellationToken;
        // The Guest stands for one address, shared here by the owner and the one who guesses, so
        // the address alone can't tell them apart.
        var (accounts, house) = (Worlds.New().Accounts, new Guest(new() { SecondsPerGuess = 0.4 }));
        accounts.Register("ann", "secret");
        accounts.Register("may", "secret");
        // A successful Find makes "her own" a known device for this account, which is why its turn
        // comes at once further down.
        Assert.NotNull(accounts.Find("ann", "secret", house, "her own"));
        System.Threading.Tasks.Task Turn(string name, string device) => house.Turn(accounts.Whose(name, device), stop);

        Assert.True(Turn("ann", "another").IsCompleted);
        Assert.All(Enumerable.Range(0, 30), _ => Assert.Null(accounts.Find("ann", "guess", house, "another")));
        await Turn("ann", "another");
        // Both turns wait because of the 30 wrong guesses on this account. The device that made
        // them asks first, yet "a third", which has guessed nothing, is served before it.
        var (early, late) = (Turn("ann", "another"), Turn("ann", "a third"));
        Assert.False(late.IsCompleted);
        // Other accounts, unknown names and the owner's known device don't wait, although the
        // address is the same.
        Assert.All([("may", ""), ("ann", "her own"), ("nobody", "")], own => Assert.True(Turn(own.Item1, own.Item2).IsCompleted));
        Assert.Same(late, await System.Threading.Tasks.Task.WhenAny(early, late));
        // The device that guessed is put off but not shut out: its turn must come in the end, or
        // the test hangs here.
        await early;

        // Who knows his password, and has tried no other, doesn't wait for all the guesses that come after him.
        var player = Turn("ann", "her new one");
        var guesses = Enumerable.Range(0, 20).Select(_ => Turn("ann", "another")).ToList();
        Assert.Same(player, await System.Threading.Tasks.Task.WhenAny([.. guesses, player]));
    }

    /// <summary>It was asked for again and again, and kept the server busy.</summary>
    [Fact]
    public void ToRegisterATakenNameTakesNoTime()
    {
        const int many = 20_000;
        var accounts = Worlds.New().Accounts;
        accounts.Register("ann", "secret", device: "pc");
        // Processor time of the whole process, not time on the clock, so waiting doesn't count but
        // work in parallel tests does. Ten seconds for 20,000 calls leave half a millisecond each.
        var before = Environment.CpuUsage.TotalTime;
        // Even rounds repeat the true registration and get 1, odd ones bring a wrong password and
        // get 2, so both ways out are measured.
        Assert.All(Enumerable.Range(0, many), i => Assert.Equal(i % 2 + 1, accounts.Register("ann", i % 2 == 0 ? "secret" : "guess", device: "pc")));
        Assert.True((Environment.CpuUsage.TotalTime - before).TotalSeconds < 10);
    }

    /// <summary>Those of the day are longer then, and whoever reads them is let in.</summary>
    [Fact]
    public void ACodeIsWorthNothingAfterAHandfulOfGuesses()
    {
        var world = Worlds.New();
        var (now, code, accounts) = (86_400L, "", world.Accounts);
        (world.Now, accounts.Texted) = (() => now, (_, sent) => code = sent);
        // The pause of 60 seconds lets the wait between two codes run out. With a shorter one no
        // code would be sent, and the former one would be returned again.
        string Ask(long pause = 60)
        {
            now += pause;
            accounts.Answer(new System_GetLoginPhoneCode.request { phone = "1380" });
            return code;
        }

        long Enter(string typed) => ((System_LoginPhone.response)accounts.Answer(new System_LoginPhone.request
        {
            phone = "1380",
            passWord = typed,
            pcId = "pc",
        })!).result;

        var first = Ask();
        Assert.All(Enumerable.Range(0, 5), _ => Assert.Equal(8, Enter("no")));
        // Five wrong guesses have used up the code, so even the right one now gets 8.
        Assert.Equal(8, Enter(first));
        var second = Ask();
        Assert.All(Enumerable.Range(0, 50), _ => Assert.Equal(8, Enter("no")));
        // The second code of the day has 8 characters and survives 50 wrong guesses. The tuple is
        // evaluated from left to right, so it is entered before Ask moves the clock on a day,
        // after which a code has 6 characters again.
        Assert.Equal((1, 8, 6), (Enter(second), second.Length, Ask(pause: 86_400).Length));
    }

    [Fact]
    public void AnAccountNamedAfterAPhoneDoesNotBarItsOwner()
    {
        const string phone = "13800000000";
        var world = Worlds.New();
        var (code, accounts) = ("", world.Accounts);
        accounts.Texted = (_, sent) => code = sent;
        accounts.Register(phone, "squatter");
        accounts.Answer(new System_GetLoginPhoneCode.request { phone = phone });
        var answer = (System_LoginPhone.response)accounts.Answer(new System_LoginPhone.request
        {
            phone = phone,
            passWord = code,
            pcId = "pc",
        })!;
        Assert.Equal(1, answer.result);

        // Two accounts answer to the same name here, and the password decides which one Find
        // returns.
        var (owner, squatter) = (accounts.Find(phone, answer.passWord!)!, accounts.Find(phone, "squatter")!);
        Assert.NotSame(owner, squatter);
        accounts.CreateRole(owner, new() { name = "Ann" });
        // Writes the world and reads it back, to show that the two accounts stay apart when saved.
        // Both are then looked up anew instead of using the references from before.
        world.Read(world.Write());
        Assert.Single(accounts.Find(phone, answer.passWord!)!.Roles);
        Assert.Empty(accounts.Find(phone, "squatter")!.Roles);
        // A name with the "phone:" prefix is refused with 3, not with the 2 of a taken name.
        Assert.Equal(3, accounts.Register("phone:" + phone, "squatter"));
    }

    [Fact]
    public void OneAddressMakesOnlySoManyAccounts()
    {
        var world = Worlds.New();
        var guest = new Guest(new() { AccountsPerDay = 2 });
        long Register(string name) => world.Accounts.Register(name, "secret", guest: guest);
        // The refused repeat of "a" doesn't use up the allowance, so "b" is still the second
        // account of the day and "c" gets 5.
        Assert.Equal([1, 2, 1, 5], new[] { "a", "a", "b", "c" }.Select(Register));
        // A guest login to an unknown name would make an account, so "c" meets the same limit and
        // gets 11, while "b" exists and is let in.
        Assert.Equal([11, 1], new[] { "c", "b" }.Select(name => world.Accounts.Login(name, "secret", asGuest: true, guest).Result));
        world.Now = () => Worlds.Begin + 86_400;
        // A day later the allowance is fresh. The 1 also shows that the refused attempts left no
        // account "c" behind.
        Assert.Equal(1, Register("c"));
    }

    [Fact]
    public void WhoRegistersWithAPhoneNamesItForANewPassword()
    {
        const string phone = "13800000000";
        var accounts = Worlds.New().Accounts;
        // Numbers of 3 and 12 digits get 6 and leave the name free, so the third try with 11
        // digits can still register it.
        Assert.Equal([6, 6, 1], new[] { "138", "138000000000", phone }.Select(number => accounts.Register("ann", "old", number)));
        Assert.Equal(1, accounts.Register("may", "old", "0912345678"));
        // The old password is right in all three calls; a missing or different number alone is
        // enough for 6.
        Assert.Equal([6, 6, 1], new[] { "", "13900000000", phone }.Select(number => accounts.ChangePassword("ann", "old", "new", number)));
    }

    /// <summary>A code that wasn't sent isn't looked for in vain.</summary>
    [Fact]
    public void SaysWhenAnotherCodeMayBeAskedFor()
    {
        const string phone = "13800000000";
        var world = Worlds.New();
        var (now, sent, accounts) = (1000L, 0, world.Accounts);
        (world.Now, accounts.Texted) = (() => now, (_, _) => sent++);
        (long, long, int) Ask(long seconds)
        {
            now += seconds;
            var answer = (System_GetLoginPhoneCode.response)accounts.Answer(new System_GetLoginPhoneCode.request { phone = phone })!;
            return (answer.result, answer.coolTime, sent);
        }

        // Asked at 1000, 1020 and 1060. The second is refused with 60 - 20 = 40 seconds left and
        // sends nothing, and it doesn't start the wait anew, so the third succeeds.
        Assert.Equal([(1, 60, 1), (2, 40, 1), (1, 60, 2)], new[] { Ask(0), Ask(20), Ask(40) });
        now += 50;
        // 50 seconds after the last code the status request tells the 10 that remain, without
        // sending another.
        Assert.Equal(10, ((System_GetLoginPhoneCodeStatus.response)accounts.Answer(new System_GetLoginPhoneCodeStatus.request
        {
            phone = phone,
            pcId = "pc",
        })!).coolTime);
    }

    /// <summary>The world stands still while an account is asked for its code.</summary>
    [Fact]
    public void CodesForThousandsOfPhonesKeepNobodyWaiting()
    {
        const int phones = 40_000;
        var world = Worlds.New();
        world.Accounts.Texted = (_, _) => { };
        var begin = WorkClock.Now;
        // Each number is new, so no call is cut short by the wait for a second code, and the codes
        // pile up. Searching all earlier ones on each request would take about 800 million steps.
        for (var phone = 0; phone < phones; phone++)
            world.Accounts.Answer(new System_GetLoginPhoneCode.request { phone = $"{phone}" });
        Assert.InRange(WorkClock.Now - begin, 0, 5);
    }

    /// <summary>Clients come back as soon as they are sent away.</summary>
    [Fact]
    public void WhoIsTurnedOutByACodeFindsHisPasswordChanged()
    {
        const string phone = "1380";
        var world = Worlds.New();
        var (now, code, accounts) = (1000L, "", world.Accounts);
        (world.Now, accounts.Texted) = (() => now, (_, sent) => code = sent);
        string Enter(string device)
        {
            now += 60;
            accounts.Answer(new System_GetLoginPhoneCode.request { phone = phone });
            return ((System_LoginPhone.response)accounts.Answer(new System_LoginPhone.request
            {
                phone = phone,
                passWord = code,
                pcId = device,
            })!).passWord!;
        }

        var former = Enter("old");
        Assert.NotNull(accounts.Find(phone, former));
        var player = world.Players[accounts.CreateRole(accounts.Find(phone)!, new() { name = "Ann" }).Rid];
        List<bool> comesBack = [];
        // A null packet marks the end of the connection. The old password is tried at that very
        // moment, as a client that reconnects at once would do, so the password must have changed
        // before the player is turned out.
        player.Wire = (packet, _) =>
        {
            if (packet == null)
                comesBack.Add(accounts.Find(phone, former) != null);
        };
        Assert.NotNull(accounts.Find(phone, Enter("new")));
        // Exactly one entry: the player was turned out once, and the former password already
        // failed.
        Assert.Equal([false], comesBack);

        // Nor does a device that is trusted get a new one once the player has chosen his own.
        var own = Enter("new");
        Assert.Equal(1, accounts.ChangePassword(phone, own, "chosen"));
        Assert.Equal(1, ((System_GetLoginPhoneCodeStatus.response)accounts.Answer(new System_GetLoginPhoneCodeStatus.request
        {
            phone = phone,
            pcId = "new",
        })!).result);
        // The result of 1 alone wouldn't show it: the chosen password must still open the account
        // after the status request.
        Assert.NotNull(accounts.Find(phone, "chosen"));
    }

    /// <summary>Each plays a role of its own, and comes back by its password when its line breaks.</summary>
    [Fact]
    public void TwoProgramsOnOneDevicePlayWithOnePhone()
    {
        const string phone = "13800000000";
        var (code, accounts) = ("", Worlds.New().Accounts);
        accounts.Texted = (_, sent) => code = sent;
        accounts.Answer(new System_GetLoginPhoneCode.request { phone = phone });
        string Enter(string typed) => ((System_LoginPhone.response)accounts.Answer(new System_LoginPhone.request
        {
            phone = phone,
            passWord = typed,
            pcId = "pc",
        })!).passWord!;

        var first = Enter(code);
        // No second code is sent. The status request hands a device that has already logged in
        // something to enter in place of a code.
        var second = Enter(((System_GetLoginPhoneCodeStatus.response)accounts.Answer(new System_GetLoginPhoneCodeStatus.request
        {
            phone = phone,
            pcId = "pc",
        })!).passWord!);
        Assert.All([first, second], password => Assert.NotNull(accounts.Find(phone, password)));
        // A password the player chooses ends both of those handed out, not just the one used to
        // change it.
        accounts.ChangePassword(phone, second, "chosen");
        Assert.All([first, second], password => Assert.Null(accounts.Find(phone, password)));
    }

    [Fact]
    public void APhoneLogsInWithACode()
    {
        using var client = new Online();
        (Role.account, Role.password) = ("13800000000", "9999");
        var results = new List<System_LoginPhone.response?>();
        void Login()
        {
            var count = results.Count;
            Assert.NotNull(AccountNetManager.Instance.SendPhoneLogin((_, r) => results.Add(r)));
            client.Until(() => results.Count > count);
            // One more frame after the callback lets the client finish this attempt before the
            // next one, which must not return null.
            client.Frame();
        }

        // No code has been asked for yet, so "9999" is refused with 8.
        Login();
        client.World.Accounts.Texted = (_, code) => Role.password = code;
        client.World.Accounts.Answer(new System_GetLoginPhoneCode.request { phone = Role.account });
        Login();

        Assert.Equal([8L, 1L], results.Select(r => r!.result));
        // The code was good for the login; from here on the password in its answer opens the
        // account.
        Role.password = results[1]!.passWord;
        client.Login(client.NewRole("Ann", Role.account, Role.password));
    }

    [Theory]
    [InlineData(false)]                                                     // nobody listens
    [InlineData(true)]                                                      // closes without a word
    public void APhoneLoginEndsWithoutAServer(bool listens)
    {
        using var client = new Online();
        client.StopServer();
        // Port 0 lets the system pick a free one. The client is pointed to it just in the
        // listening case; otherwise it keeps the port of the stopped server.
        using var gateway = new System.Net.Sockets.TcpListener(System.Net.IPAddress.Loopback, 0);
        gateway.Start();
        if (listens)
            NetDataManager.Instance.GetGameIpInfo()!.accountPort = ((System.Net.IPEndPoint)gateway.LocalEndpoint).Port;
        var ends = new List<bool>();
        AccountNetManager.Instance.SendPhoneLogin((ok, _) => ends.Add(ok));
        // AcceptSocket blocks this thread, so the client has to connect without a frame being run
        // meanwhile. Closing the socket at once ends the connection with no answer.
        if (listens)
            gateway.AcceptSocket().Dispose();

        client.Until(() => ends.Count > 0);
        client.Frame();
        // The failure is reported once, and after it a new login can be started; a leftover of the
        // failed one would block the player until a restart.
        Assert.Equal([false], ends);
        Assert.NotNull(AccountNetManager.Instance.SendPhoneLogin((_, _) => { }));
    }

    [Theory]
    [InlineData("replay1.txt", true)]
    [InlineData("absent.txt", false)]
    [InlineData("../replay1.txt", false)]
    [InlineData("Configs.AssetBundle", false)]
    [InlineData("MD5", false)]
    [InlineData("", false)]
    public void OnlyReplaysAreDownloaded(string name, bool loaded)
    {
        using var client = new Online();
        File.WriteAllText(client.Served("replay1.txt"), "moves");
        // Null means no answer yet, which keeps a refused download apart from one still running.
        bool? result = null;
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming,
            NetDataManager.Instance.httpBestDownload($"http://127.0.0.1:{client.Server.HttpPort}/{name}", name, null, ok => result = ok));
        client.Until(() => result != null);

        Assert.Equal(loaded, result);
        // Success alone isn't enough: the file must lie in the update folder under its own name
        // with the served content.
        if (loaded)
            Assert.Equal("moves", File.ReadAllText(Common.GetAssetBundleUpdatePath(name)));
    }
}
