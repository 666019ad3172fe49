/*
 * Checks the traffic between the client and its game server without a server, by working on the
 * two lists of a SocketDriver. Outgoing tests call a builder of ClientSendProtocolMsg and decode
 * what it left in m_SendList. Incoming tests put encoded envelopes into m_RecvList, and nothing is
 * handled until MessageDispatch.DispatchGameSocket runs. Role 1 is the one on the screen, and Line
 * opens a connection for another role where a test needs to tell them apart. Much of the state is
 * static, so the constructor sets it up and Dispose takes it down around each test.
 */
using System.Reflection;

namespace Tests;

/// <summary>Requests and handlers, with a connection that nobody serves.</summary>
public sealed class EndpointTests : IDisposable
{
    private readonly Folder _folder = new();
    private readonly SocketDriver _connection;

    public EndpointTests()
    {
        Setup.Register();
        App.Start(new TestBackend(), SceneSwitchMgr.LoginScene);
        MessageDispatch.CreateInstance();
        NetHepler.CreateInstance();
        // The static id and the record's own id have to agree, so that what arrives on connection
        // 1 concerns the role on the screen.
        Role.realCurLoginRid = 1;
        Singleton<Role>.Instance.roleAttr.rid = 1;
        _connection = Line(1);
    }

    public void Dispose()
    {
        App.Quit();
        Setup.Clear();
        _folder.Dispose();
    }

    /// <summary>They are looked for in the logics that the endpoints name.</summary>
    [Fact]
    public void NoHandlerIsOverlooked()
    {
        // DeclaredOnly leaves inherited methods out, so a handler is reported once, under the
        // class that declares it.
        const BindingFlags own =
            BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        var endpoints = typeof(ClientReceiveProtocolMsg);
        // Handlers may live in the endpoint class itself or in the type of one of its properties.
        // A marked method in another class of the assembly ends up in the failure text below.
        var rooms = endpoints.GetProperties(own).Select(logic => logic.PropertyType).Prepend(endpoints);
        Assert.Empty(endpoints.Assembly.GetTypes().Except(rooms).SelectMany(type => type.GetMethods(own))
            .Where(method => method.IsDefined(typeof(HandlesAttribute)))
            .Select(method => $"{method.DeclaringType!.Name}.{method.Name}: the class needs a property in {endpoints.Name}"));
    }

    [Fact]
    public void EveryBuilderSendsAMessageOfTheCatalogue()
    {
        var skipped = new List<string>();
        foreach (var builder in typeof(ClientSendProtocolMsg).GetMethods(BindingFlags.Public | BindingFlags.Static
            | BindingFlags.DeclaredOnly).Where(IsOfTheGame))
        {
            // Emptied for each builder, so that the count and Assert.Single below speak of this
            // call alone.
            _connection.m_SendList.Clear();
            // The arguments are bare defaults, so a role id is 0. Messages still turn up on
            // connection 1, which shows that 0 stands for the role on the screen.
            builder.Invoke(null, [.. builder.GetParameters().Select(Argument)]);
            // Silent builders are collected and compared with an exact list. The test therefore
            // fails when another builder stops sending, and also when one of the listed ones
            // starts to.
            if (_connection.m_SendList.Count == 0)
                skipped.Add(builder.Name);
            else
                Assert.IsAssignableFrom<SprotoTypeBase>(new RpcEnd().Decode(Assert.Single(_connection.m_SendList).msg).Message);
        }

        // These look at the role's team, or at what the player has stored.
        Assert.Equal(["SendReCharge", "SendRecallTeam", "SendReturnTeam", "SendTeamAfkTeam", "SendTeamRequestLeader"],
            skipped.Order(StringComparer.Ordinal));
    }

    /// <summary>A page, a place and a price are all numbers: each must go out under its own name.</summary>
    [Fact]
    public void BuildersSendWhatTheyAreGivenUnderItsName()
    {
        var (faults, checkedNames) = (new List<string>(), 0);
        foreach (var builder in typeof(ClientSendProtocolMsg).GetMethods(BindingFlags.Public | BindingFlags.Static
            | BindingFlags.DeclaredOnly).Where(IsOfTheGame))
        {
            _connection.m_SendList.Clear();
            // The last number is the role it is sent for.
            var given = builder.GetParameters();
            // Every number gets a value of its own, so two swapped fields can't look right. For
            // long parameters page, place and rid, page becomes 101 and place 102, while rid is
            // dropped here and stays 0 through Argument.
            var numbers = given.Where(one => one.ParameterType == typeof(long)).SkipLast(1).Select((one, i) => (one.Name!, 101L + i))
                .ToDictionary(StringComparer.OrdinalIgnoreCase);
            builder.Invoke(null, [.. given.Select(one => numbers.TryGetValue(one.Name!, out var value) ? value : Argument(one))]);
            if (_connection.m_SendList.Count == 0)
                continue;
            var message = new RpcEnd().Decode(Assert.Single(_connection.m_SendList).msg).Message!;
            foreach (var (name, value) in numbers)
            {
                // Names are compared without regard to case. A parameter without a field of that
                // name is passed over, since a builder may work its value into something else.
                if (message.GetType().GetProperties().FirstOrDefault(field => field.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                    is not { } field)
                    continue;
                checkedNames++;
                // Compared as text, so a number that the message carries in another type, such as
                // a string, still matches.
                if ($"{field.GetValue(message)}" != $"{value}")
                    faults.Add($"{builder.Name}: {name} is {field.GetValue(message)}");
            }
        }

        Assert.Empty(faults);
        // Guards against an empty success: if names ceased to match, no fault would be found
        // either. The count is shown on failure.
        Assert.True(checkedNames > 200, $"{checkedNames}");
    }

    [Fact]
    public void SettingsThatTheCallerLeavesOutAreNotSent()
    {
        // The Has properties tell a field that was never set from one set to 0, a difference that
        // the value alone wouldn't show.
        ClientSendProtocolMsg.SendCatchPetSetting(null, 0, 0, null, 1);
        var capture = Sent<WaiGua_CatchPetSetting.request>();
        Assert.True(capture is { HasHp: true, HasPetId: false, HasCatchPetSettingFlg: false, HasAutoSaveDepot: false });

        ClientSendProtocolMsg.SendNewEmailInfo(0, 3, 0, false, 1);
        Assert.True(Sent<Email_NewEmailInfo.request>() is { page: 3, HasExtra: false, HasIsDelete: false, HasGetAllNum: false });

        // The role id is 0 here, yet sendRid must be 1, the role on the screen. A null text goes
        // out as an empty one, and the path of the recording stays behind while its text is sent.
        ClientSendProtocolMsg.SendChatSendMsg(null, ChannelType.MAP, new() { text = "a", path = "local" }, 0, null, 0);
        Assert.True(Sent<Chat_SendMsg.request>()
            is { msg: "", type: 1, sendRid: 1, HasToRid: false, voiceInfo: { text: "a", HasPath: false } });
    }

    [Theory]
    [InlineData(RoleType.ROLE, "A", true, true)]
    [InlineData(RoleType.ROLE, "S", false, false)]
    [InlineData(RoleType.PET, "A", false, true)]
    public void ACommandBringsThePetsOnlyWithTheRoles(RoleType role, string change, bool withPet, bool told)
    {
        var heard = false;
        // The event has to fire during the send itself, as nothing is dispatched before the check.
        EventManager.OnSendBattleCmdComplate.AddEventListener((_, _) => heard = true);
        ClientSendProtocolMsg.SendBattleBattleRoleCmd(role, BattleCmd.ATTACK, 3, "", "", null, change, BattleCmd.DEFENSE, "", "", 1, 4, 0);

        // With "A" a role's command also carries the pet's target, and with "S" it doesn't. A
        // pet's own command never brings a pet target along, but it is still announced.
        Assert.Equal(withPet, Sent<Battle_BattleRoleCmd.request>().HasPetcmdTarget);
        Assert.Equal(told, heard);
    }

    /// <summary>Once each, after the record has changed, and whether or not the client keeps what it is told.</summary>
    [Fact]
    public void WhoeverListensHearsWhatComesForHisRole()
    {
        // A Scope without an argument listens for the role on the screen; the second one is bound
        // to role 2.
        var (shown, other, heard) = (new Scope(), new Scope(() => 2), new List<string>());
        foreach (var (scope, name) in new[] { (shown, "shown"), (other, "other") })
        {
            // Reads the record instead of the message. Entry 4 exists only if the handler has
            // stored the pet before the listeners are called.
            scope.Answer<Pet_PetInfo.request>(_ =>
                heard.Add($"{name}: {MultiDataMgr<Role>.GetEx(Common.dispatchRid).petInfos[4].name}"));
            scope.Answer<Pet_ChangePetName.response>(_ => heard.Add($"{name}: renamed"));
        }

        Receive(_connection, new Pet_PetInfo.request { petInfo = new() { [4] = new() { petIndex = 4, petId = 1, name = "Ada" } } });
        // The same pet index as for role 1 with another name, so a mix-up of the two records would
        // show in the text.
        Receive(Line(2), new Pet_PetInfo.request { petInfo = new() { [4] = new() { petIndex = 4, petId = 1, name = "Bo" } } });
        Receive(_connection, new Pet_ChangePetName.response(), new Pet_ChangePetName.request());
        MessageDispatch.Instance.DispatchGameSocket();

        // Sorted, because the order between two connections is not part of the promise. The
        // renaming came in on connection 1, so "other: renamed" must be missing.
        Assert.Equal(["other: Bo", "shown: Ada", "shown: renamed"], heard.Order(StringComparer.Ordinal));
        shown.End();
        other.End();
    }

    [Fact]
    public void ANoIsHeardByWhoWaitsForOne()
    {
        var (window, heard) = (new Scope(), new List<string>());
        window.Answer<Role_NewChangeRoleName.response>(answer => heard.Add($"yes {answer.newName}"));
        window.Refused<Role_NewChangeRoleName.response>(answer => heard.Add($"no {answer.newName}"));
        window.AnswerOrRefusal<Role_NewChangeRoleName.response>(answer => heard.Add($"{answer.isOK}"));
        // isOK is left out here, and that counts as a refusal.
        Receive(_connection, new Role_NewChangeRoleName.response { newName = "Ada" }, new Role_NewChangeRoleName.request());
        Receive(_connection, new Role_NewChangeRoleName.response { newName = "Bo", isOK = true }, new Role_NewChangeRoleName.request());
        MessageDispatch.Instance.DispatchGameSocket();

        // Not sorted: for each answer, the specific listener is heard before the one that takes
        // both outcomes, as they were registered.
        Assert.Equal(["no Ada", "False", "yes Bo", "True"], heard);
        window.End();
    }

    [Fact]
    public void AFrameTakesFiftyPacketsOfEachRole()
    {
        var other = Line(2);
        var heard = new List<long>();
        // dispatchRid names the role whose packet is being handled, so it is read inside the
        // listener.
        EventManager.RegSprotoEvent<Other_NewShopSendRedTip.request>(_ => heard.Add(Common.dispatchRid));
        for (var i = 0; i < 120; i++)
            Receive(_connection, new Other_NewShopSendRedTip.request());
        for (var i = 0; i < 3; i++)
            Receive(other, new Other_NewShopSendRedTip.request());

        var counts = new List<int>();
        for (var i = 0; i < 4; i++)
        {
            MessageDispatch.Instance.DispatchGameSocket();
            counts.Add(heard.Count);
        }

        // The first frame takes 50 from role 1 and all 3 from role 2, making 53. The second adds
        // 50, the third the remaining 20, and the fourth finds nothing. A limit shared by both
        // roles would have given 50 at first.
        Assert.Equal([53, 103, 123, 123], counts);
        Assert.Equal(3, heard.Count(rid => rid == 2));
    }

    [Fact]
    public void OneBadEntryCostsNoOther()
    {
        var (heard, errors, routed) = (0, new List<long>(), 0);
        EventManager.OnNetProtocolError.AddEventListener((_, code) => errors.Add(code));
        EventManager.RegSprotoEvent<Other_NewShopSendRedTip.request>(_ => heard++);
        MessageRoute.Reg(typeof(Other_NewShopSendRedTip.request), _ => routed++);
        // Encoded without a session, which makes it a message the server sends of its own accord,
        // not an answer.
        var good = new MessageContent { networkMessage = new RpcEnd().Encode(new Other_NewShopSendRedTip.request(), null) };
        _connection.m_RecvList.Add([0xFF, 1]);
        // Four entries in one envelope: a good one, a refusal, bytes that yield no message, and a
        // good one beside an error code of 0.
        _connection.m_RecvList.Add(Envelope(
            good, new() { error = new() { errorCode = 70001, errorMessage = "no" } }, new() { networkMessage = [1, 2, 3] },
            new() { error = new() { errorCode = 0 }, networkMessage = good.networkMessage }));

        MessageDispatch.Instance.DispatchGameSocket();

        // The first and the last entry get through, so both the event and the route count 2. Code
        // 0 doesn't hold its message back, and neither the broken packet before nor the broken
        // entry between them stops what follows.
        Assert.Equal((2, 2), (heard, routed));
        // Only a code other than 0 is reported, and broken bytes raise no error event.
        Assert.Equal([70001], errors);
    }

    [Fact]
    public void OnlyTheRoleOnTheScreenTakesAnAuraOffer()
    {
        var other = Line(2);
        // The role on the screen owns a pet with the offered index, although the offer is for role
        // 2. Code that looked in the wrong record would find a pet there and could open the
        // window.
        Singleton<Role>.Instance.petInfos[4] = new() { petIndex = 4 };
        StateMachine.Instance.ChangeState<Gaming>();
        Receive(other, new NewPet_SendRandAruaRequest.request { petIndex = 4 });
        MessageDispatch.Instance.DispatchGameSocket();

        Assert.Null(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>());
    }

    [Fact]
    public void ADepotBelongsToTheRoleThatAsked()
    {
        Receive(Line(2), new Item_NewItemDepotUnlock.response { allPage = 5 }, new Item_NewItemDepotUnlock.request());
        MessageDispatch.Instance.DispatchGameSocket();

        Assert.Equal(5, MultiDataMgr<Role>.GetEx(2).roleAttr.itemDepotPlace);
        // Asks whether the field was ever set, so a 0 written by mistake would be noticed too.
        Assert.False(Singleton<Role>.Instance.roleAttr.HasItemDepotPlace);
    }

    [Fact]
    public void RoutesMayChangeWhileTheyAreWalked()
    {
        var type = typeof(System_Heart.response);
        var heard = new List<string>();
        void Late(MessageRouteArg arg) => heard.Add("late");
        void Never(MessageRouteArg arg) => heard.Add("never");
        // Changes the routes from within the walk and then throws. Its changes have to hold all
        // the same: it is gone itself, Late has joined, and Never was added and removed again.
        void Once(MessageRouteArg arg)
        {
            heard.Add("once");
            MessageRoute.UnReg(type, Once);
            MessageRoute.Reg(type, Late);
            MessageRoute.Reg(type, Never);
            MessageRoute.UnReg(type, Never);
            throw new InvalidOperationException();
        }

        MessageRoute.Reg(type, Once);
        // The exception reaches whoever called Route. The second walk must then start normally and
        // find only Late.
        Assert.Throws<InvalidOperationException>(() => MessageRoute.Route(type, new()));
        MessageRoute.Route(type, new());

        Assert.Equal(["once", "late"], heard);
    }

    [Fact]
    public void AWindowWaitsUntilItsQuestionsAreAnswered()
    {
        // The name is the part that a request and its response have in common.
        List<string> waits = ["Role_RandTask"];
        // A question that was never asked doesn't count as answered.
        Assert.False(NetHepler.IsThroughedSproto(waits));
        ClientSendProtocolMsg.SendRoleRandTask(1, 0, 1);
        ClientSendProtocolMsg.SendRoleRandTask(1, 0, 1);
        // The two questions carry sessions 0 and 1. After the first answer one is still open, so
        // the check at the top of the second round must fail again; only the second answer lets
        // the window through.
        for (var session = 0; session < 2; session++)
        {
            Assert.False(NetHepler.IsThroughedSproto(waits));
            var answer = new RpcEnd().Encode(new Role_RandTask.response(), session);
            _connection.m_RecvList.Add(Envelope(new MessageContent { networkMessage = answer }));
            MessageDispatch.Instance.DispatchGameSocket();
        }

        Assert.True(NetHepler.IsThroughedSproto(waits));
    }

    [Fact]
    public void AnAnswerWithoutAHandlerIsCountedBeforeItIsHeard()
    {
        List<string> waits = ["Pet_ChangePetName"];
        var heard = new List<bool>();
        // Asked inside the listener, which shows that the answer was already counted when the
        // listeners were called.
        EventManager.RegSprotoEvent<Pet_ChangePetName.response>(_ => heard.Add(NetHepler.IsThroughedSproto(waits)));
        ClientSendProtocolMsg.SendProtocolMsg(new Pet_ChangePetName.request(), session: true, rid: 0);
        Assert.False(NetHepler.IsThroughedSproto(waits));

        // Session 0 belongs to the first question asked on this connection, the one just sent.
        _connection.m_RecvList.Add(Envelope(new MessageContent
        {
            networkMessage = new RpcEnd().Encode(new Pet_ChangePetName.response(), 0),
        }));
        MessageDispatch.Instance.DispatchGameSocket();

        Assert.Equal([true], heard);
    }

    /// <summary>The answer is on its way when a player presses again. A thing is used once more, unless it was a double click. Whether
    /// nobody has left the team yet, the heartbeat that follows tells.</summary>
    [Fact]
    public void TwoPressesBeforeTheAnswerAreOneWish()
    {
        var button = new Node("button").Add<Button>();
        button.Clicked.Add(() => ClientSendProtocolMsg.SendNewGuildJoinGuild(7, 1));
        button.Clicked.Add(() => ClientSendProtocolMsg.SendTeamLeave(1));
        button.Clicked.Add(() => ClientSendProtocolMsg.SendItemUse(3, 1, 1003, 1, null, false));
        Engine.Pointer.Click(button.Node);
        Engine.Pointer.Click(button.Node);
        // The first click sends the guild request, the leave, its heartbeat and the item use,
        // which makes 4. The second follows at once and adds nothing: two wishes are still open,
        // and the item was double-clicked.
        Assert.Equal(4, _connection.m_SendList.Count);
        // Long enough for the next click not to count as a double click.
        Pass(0.4);
        Engine.Pointer.Click(button.Node);
        // Only the item use goes out again. The guild request and the leave still wait for their
        // answers.
        Assert.Equal(5, _connection.m_SendList.Count);

        // The session of the heartbeat: the guild request took 0, and the leave takes none.
        const int heartbeat = 1;
        var answer = new RpcEnd().Encode(new System_Heart.response(), heartbeat);
        _connection.m_RecvList.Add(Envelope(new MessageContent { networkMessage = answer }));
        MessageDispatch.Instance.DispatchGameSocket();
        Pass(0.4);
        Engine.Pointer.Click(button.Node);
        // With the heartbeat answered, the leave may be sent anew. It brings another heartbeat,
        // and the item use makes three, so 5 becomes 8. The guild request has had no answer and
        // stays held back.
        Assert.Equal(8, _connection.m_SendList.Count);
    }

    /// <summary>Whoever changes his mind twice means the last.</summary>
    [Fact]
    public void AWishThatWasTakenBackCountsAnew()
    {
        var (button, side) = (new Node("button").Add<Button>(), 0);
        // The clicks ask for guilds 7, 8 and 7. The third equals the first, which was never
        // answered, but the 8 in between has replaced that wish, so all three are sent.
        button.Clicked.Add(() => ClientSendProtocolMsg.SendNewGuildJoinGuild(7 + side++ % 2, 1));
        for (var i = 0; i < 3; i++)
        {
            Engine.Pointer.Click(button.Node);
            Pass(0.4);
        }

        Assert.Equal(3, _connection.m_SendList.Count);
    }

    /// <summary>
    /// Advances in small frames instead of one leap, so that whatever runs per frame gets its
    /// turns. Rounding may add one more frame at the end.
    /// </summary>
    private static void Pass(double seconds)
    {
        for (var left = seconds; left > 0; left -= 0.02)
            App.Step(0.02);
    }

    [Fact]
    public void EveryRoleInTheGameGivesASignOfLife()
    {
        var other = Line(2);
        HeartEvent.CreateInstance();
        // Both roles are marked as having logged in, though only role 1 is on the screen.
        Role.hadLoginRid[1] = Role.hadLoginRid[2] = true;
        // 110 frames of 0.1 seconds make 11 seconds, in which each connection is expected to send
        // twice.
        for (var i = 0; i < 11 * 10; i++)
            App.Step(0.1);

        Assert.Equal((2, 2), (_connection.m_SendList.Count, other.m_SendList.Count));
        Assert.True(Sent<System_Heart.request>().clientTime > 9_000);
    }

    /// <summary>
    /// The state is set by hand, because no server is there to complete a login.
    /// </summary>
    private static SocketDriver Line(long rid)
    {
        var connection = Common.m_ThreadPoolMgr.GetGameSocketDriver(rid);
        connection.connectState = E_ConnectState.PacketGame;
        return connection;
    }

    /// <summary>
    /// Messages are wrapped twice: each entry holds an encoded message, and the envelope around
    /// them is encoded again, without a session.
    /// </summary>
    private static byte[] Envelope(params MessageContent[] content) =>
        new RpcEnd().Encode(new GateMessage.request { content = [.. content] }, null);

    /// <summary>
    /// Queues a message as if it had come from the server; the caller still has to dispatch. An
    /// answer needs its question, because the two are matched by session number.
    /// </summary>
    private static void Receive(SocketDriver connection, SprotoTypeBase message, SprotoTypeBase? question = null)
    {
        long? session = null;
        // Serialising the question on this very connection gives it a session, and decoding the
        // bytes reads that number back for the answer.
        if (question != null)
            session = new RpcEnd().Decode(connection.Serializerobject(question, session: true)).Session;
        connection.m_RecvList.Add(Envelope(new MessageContent { networkMessage = new RpcEnd().Encode(message, session) }));
    }

    /// <summary>The others go to the account server.</summary>
    internal static bool IsOfTheGame(MethodInfo builder) =>
        builder.Name != nameof(ClientSendProtocolMsg.SendProtocolMsg) && !builder.Name.StartsWith("SendSystemServerList")
            && builder.Name is not ("SendSystemLoginAuth" or "SendSystemDeleteRole");

    /// <summary>
    /// Gives each parameter something plain to be called with. Text is "1", so it can also be read
    /// as a number. Value types get their default, which is null for nullable ones, and other
    /// classes get null.
    /// </summary>
    internal static object? Argument(ParameterInfo parameter) =>
        parameter.ParameterType switch
        {
            var type when type == typeof(string) => "1",
            var type when type == typeof(object) => 1L,
            var type when type == typeof(string[]) => new[] { "1" },
            var type when type == typeof(RoleEditData) => new RoleEditData(),
            { IsValueType: true } type => Activator.CreateInstance(type),
            _ => null,
        };

    /// <summary>
    /// Looks at the last message only. It throws if nothing was sent or if the type is another one,
    /// so a test fails here instead of comparing the wrong message.
    /// </summary>
    private T Sent<T>() where T : SprotoTypeBase => (T)new RpcEnd().Decode(_connection.m_SendList[^1].msg).Message!;
}
