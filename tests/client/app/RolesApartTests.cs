/*
 * Runs xUnit tests of a client that has two roles logged in, against a server world living in the
 * same process behind the rig. The constructor joins with Second in front, so First begins as the
 * role that plays on unseen, and Dispose ends the rig after each test. A test acts on the server
 * through World or on the client through clicks, windows and broadcast events, lets frames pass so
 * that messages arrive, and then compares what the client shows with what the server holds.
 * SwitchTo changes the role in front and Fight starts a battle with a stranger. Where a battle
 * must go on, the private Until is needed instead of the rig's, because it also lets the strangers
 * answer through React, which keeps _turn and _isPlaying up to date.
 */
using Server;

namespace Tests;

/// <summary>Two roles of one client do different things at once. One of them is shown.</summary>
public sealed class RolesApartTests : IDisposable
{
    /// <summary>
    /// The values matter: strangers get 30 + rid, Enemy tells them apart by rid &gt; 30, and one
    /// test uses rid - 1 as an index into the row of heads.
    /// </summary>
    private const long First = 1, Second = 2;

    private readonly Rig _game = new();
    /// <summary>
    /// Keyed by the rid of the player's own role that the stranger deals with, not by the
    /// stranger's rid: _strangers[First] has rid 31 and the name "stranger 1".
    /// </summary>
    private readonly Dictionary<long, Player> _strangers;

    /// <summary>What the last message told of the battle with a stranger.</summary>
    private long _turn;
    /// <summary>
    /// True from the moment a stranger is sent a turn's sequence until the next turn begins. It
    /// changes in React alone, so it stands still while frames pass in any way other than the
    /// private Until.
    /// </summary>
    private bool _isPlaying;

    public RolesApartTests()
    {
        // Switched off before anybody joins. The test of the aura calls Wild.Attend itself when it
        // needs it.
        _game.World.Wild.IsOn = false;
        _strangers = new[] { First, Second }.ToDictionary(rid => rid,
            rid => _game.World.Create(new() { rid = 30 + rid, name = $"stranger {rid}", imageId = 100005, headId = 1 }));
        foreach (var stranger in _strangers.Values)
            stranger.Online = true;
        _game.Join(Second, "二");
    }

    public void Dispose() => _game.Dispose();

    private static IState? State => StateMachine.Instance.CurrentState;
    private static BattleScene Scene => BattleScene.Instance;
    /// <summary>
    /// The key under which the scene holds the stranger, which is what commands take as a target;
    /// it isn't his rid. First throws if no stranger is in the scene, so the battle must be set up
    /// before this is read.
    /// </summary>
    private static int Enemy => (int)Scene.m_roleInfos.First(f => f.Value.roleAttr.rid > 30).Key;

    /// <summary>Whoever fights is found in its battle and can go on at once; the others stand on their map.</summary>
    [Fact]
    public void TurningToARoleThatFightsLeadsIntoItsBattle()
    {
        Fight(First);
        // Time enough for the battle to pull the client in if it wrongly did so: First fights now,
        // but Second is in front and must stay on its map.
        _game.Frames(60);
        Assert.IsType<Gaming>(State);

        SwitchTo(First);
        // A home screen that is open isn't enough. It must be asking for a command and the scene
        // must have finished loading, or the command below could come too early. The lambda
        // returns null to wait on.
        var home = _game.Until(() => GameUIManager.Instance.GetUI<UIBattleHomeScreen>() is { IsChoosing: true } open && Scene.initFinishFlag
            ? open : null);
        _game.Until(GameUIManager.Instance.GetUI<ChatPanelScreen>);
        _game.Until(GameUIManager.Instance.GetUI<UIFunctionsScreen>);
        // Sorted downwards the rids are 31 and 1, so the scene holds exactly the two fighters and
        // nobody left over from the map of the other role.
        Assert.Equal([31, First], Scene.m_roleInfos.Values.Select(f => f.roleAttr.rid).OrderDescending());
        _game.Frames(3);
        Assert.True(BattleHandler.Instance.CmdTargetRoleCallBack(Enemy));
        // The command must have gone out to the server with the same key that was chosen in the
        // scene.
        Assert.Equal(Enemy, _game.Sent<Battle_BattleRoleCmd.request>().cmdTarget);

        _game.Click("UIBattleHome/btnSwitchRole");
        _game.Until(GameUIManager.Instance.GetUI<UINewSwitchRoleScreen>);
        SwitchTo(Second);
        _game.Frames(120);
        Assert.IsType<Gaming>(State);
        Assert.False(GameUIManager.Instance.IsHasUI<UIBattleHomeScreen>());
        Assert.True(GameUIManager.Instance.IsHasUI<UIHomeScreen>());
        // Turning away has closed the battle's windows but not the battle: the client still knows
        // First as fighting.
        Assert.Equal((long)RoleStatus.BATTLE, MultiDataMgr<Role>.GetEx(First).roleAttr.status);
    }

    /// <summary>Turns that nobody sees hold nobody up, and neither does the one during which the player comes back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABattleGoesOnWithoutThePlayerAndWithHim(bool isBackInTheMiddle)
    {
        Fight(First);
        // With false, the first turn passes wholly unseen and turn 2 has begun. With true, the
        // wait ends while turn 1 is being played, so the switch falls into the middle of it.
        // Nobody gives First a command in either case.
        Until(40, () => isBackInTheMiddle ? _isPlaying : _turn == 2);
        SwitchTo(First);
        Until(10, () => _turn == 2 && GameUIManager.Instance.GetUI<UIBattleHomeScreen>() is { IsChoosing: true } && Scene.initFinishFlag);
        // The attempt is repeated at every step until the battle takes the target. Turn 3 can then
        // be waited for, which shows that the returned player's command counts.
        Until(1, () => BattleHandler.Instance.CmdTargetRoleCallBack(Enemy));
        Until(20, () => _turn == 3);
    }

    /// <summary>Both are asked once its map stands, one after the other. A tap on the role's name in the chat leads there.</summary>
    [Fact]
    public void WhatARoleWasAskedWaitsForItToBeShown()
    {
        _game.World.Receive(_strangers[First], new Battle_BattleCreatePvP.request { targetRid = First }, null);
        _game.World.Receive(_strangers[Second], new RoleTrade_TradeRequest.request { targetRid = First }, null);
        _game.Frames(10);
        // Ten frames are enough for both questions to arrive, yet neither may open over Second,
        // whom they don't concern.
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
        // Stands for the tap on a role link in the chat; the rid in it is the role to turn to.
        EventManager.OnClickRichTextLink.BroadcastMessage(new(First, RichTextLinkSet.RoleLink, -1, 0, ""));
        foreach (var question in new[] { TextId.AskToSpar, TextId.AskToTrade })
        {
            _game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>);
            _game.Frames(120);
            // The question is built with an empty name and without its closing mark, so that the
            // comparison doesn't depend on who asks or on how the sentence ends.
            Assert.Contains(Text(question, "").Trim('。', '？', '?'), _game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text);
            // Closing the first box is what makes room for the next: sparring was asked first and
            // is shown first, then the trade.
            _game.Click("UIConfirmMsgBox/mBtnClose");
        }
    }

    [Theory]
    [InlineData(First, false)]
    [InlineData(Second, true)]
    public void OnlyTheShownRolesLostLineIsWaitedFor(long lost, bool isWaitedFor)
    {
        var line = Common.m_ThreadPoolMgr.GetGameSocketDriver(lost);
        line.Become(E_ConnectState.DisconnectGame, line.Attempt);
        // The event carries the state but no rid. Whether the lost line is that of the role in
        // front has to be found out from the lines themselves, which is why Become must come
        // before the broadcast.
        EventManager.OnNetException.BroadcastMessage(E_ConnectState.DisconnectGame, "");
        _game.Frames(5);
        Assert.Equal(isWaitedFor, GameUIManager.Instance.IsHasUI<UINetMsgScreen>());
    }

    [Fact]
    public void WhoeverLosesTheShownRolesLineCanTurnToAnother()
    {
        var line = Common.m_ThreadPoolMgr.GetGameSocketDriver(Second);
        line.Become(E_ConnectState.DisconnectGame, line.Attempt);
        _game.Open<UINewSwitchRoleScreen>();
        // The requests are looked for at First although Second is in front: Second's line is down,
        // so the window has to ask over the line that still stands.
        _game.Until(() => _game.World.Players[First].Requests.OfType<Role_SwitchRoleGetInfo.request>().FirstOrDefault());
        _game.Click("UINewSwitchRole/btnAuto");
        _game.Until(() => _game.World.Players[First].Requests.OfType<Role_SwitchRoleMange.request>().FirstOrDefault());
        _game.Click("UINewSwitchRole/btnSwitch");
        _game.Until(() => State is Gaming && Role.realCurLoginRid == First ? State : null);
    }

    /// <summary>The game tries again and again, and may do so for long.</summary>
    [Fact]
    public void TheWordOfALostLineCanBePutAway()
    {
        var line = Common.m_ThreadPoolMgr.GetGameSocketDriver(Second);
        // Once put away, the word stays away through a failed attempt to reconnect, but a new loss
        // of the line brings it back. The middle row therefore expects no window and has nothing
        // to click.
        foreach (var (state, isTold) in new[]
        {
            (E_ConnectState.DisconnectGame, true), (E_ConnectState.ReConnectGameFail, false), (E_ConnectState.DisconnectGame, true),
        })
        {
            line.Become(state, line.Attempt);
            EventManager.OnNetException.BroadcastMessage(state, "");
            _game.Frames(5);
            Assert.Equal(isTold, GameUIManager.Instance.IsHasUI<UINetMsgScreen>());
            if (isTold)
                _game.Click("UINetMsg/btnOk");
        }

        // It stands again, and the other one is lost before the player turns to that.
        line.Become(E_ConnectState.PacketGame, line.Attempt);
        var other = Common.m_ThreadPoolMgr.GetGameSocketDriver(First);
        other.Become(E_ConnectState.DisconnectGame, other.Attempt);
        EventManager.OnNetException.BroadcastMessage(E_ConnectState.DisconnectGame, "");
        _game.Frames(5);
        // Sets the role in front directly, without the states that SwitchTo goes through.
        // ReConnectGameFail was silent in the loop because the player had put the word away for
        // Second; for First he hasn't, so the same state must now open the window.
        Role.realCurLoginRid = First;
        EventManager.OnNetException.BroadcastMessage(E_ConnectState.ReConnectGameFail, "");
        _game.Frames(5);
        Assert.True(GameUIManager.Instance.IsHasUI<UINetMsgScreen>());
    }

    /// <summary>The word comes over the map and the battle, where he is clicking.</summary>
    [Fact]
    public void NobodyLeavesTheGameByAClickThatWasMeantForWhatLayThereBefore()
    {
        var line = Common.m_ThreadPoolMgr.GetGameSocketDriver(Second);
        line.Become(E_ConnectState.DisconnectGame, line.Attempt);
        EventManager.OnNetException.BroadcastMessage(E_ConnectState.DisconnectGame, "");
        _game.Frames(5);
        // This press on the leave button must have no effect, while the ordinary click on the same
        // button further down must leave the game.
        _game.Window.ClickAgain(((UINetMsgCtrl)GameUIManager.Instance.GetUI<UINetMsgScreen>()!.ctrl).btnLeave.Node);
        _game.Frames(5);
        Assert.IsType<Gaming>(State);
        _game.Click("UINetMsg/btnLeave");
        // Turned round against the usual wait: it goes on while the state is Gaming and ends with
        // the first other state.
        _game.Until(() => State is Gaming ? null : State);
    }

    /// <summary>It is for one of that role's pets, and nobody makes it again soon.</summary>
    [Fact]
    public void AnOfferedAuraWaitsForItsRole()
    {
        var player = _game.World.Players[First];
        var pet = _game.World.Pets.Give(player, Common.m_Configs.Monster[0], 1);
        pet.status = (long)PetStatus.BATTLE;
        // Just as many victories as an aura takes, with a pet in battle status to receive it, so
        // that Attend has an offer to make.
        player.Victories = PetCare.VictoriesForAura;
        _game.World.Wild.Attend(player);
        _game.Frames(10);
        Assert.Null(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>());
        SwitchTo(First);
        _game.Until(GameUIManager.Instance.GetUI<UIGuangHuanMesScreen>);
        _game.Frames(30);
        _game.Click("UIGuangHuanMes/btnOk");
        _game.Frames(10);
        // Read from the server's pet, so the click must have reached the server and not merely
        // closed the window.
        Assert.Equal(Common.m_Configs.Arua[0].ID, pet.petUseAruaId);
    }

    /// <summary>The player speaks for the role that is shown, and the other one agrees with it.</summary>
    [Fact]
    public void OneRoleGivesThingsToAnother()
    {
        const long oak = 3011;
        // One account lists both roles, which marks them as belonging to the same player.
        _game.World.Accounts.Add(new() { Name = "ann", Roles = [First, Second] });
        _game.World.Bag.Give(_game.World.Players[Second], oak, 5);
        _game.Frames(10);
        ClientSendProtocolMsg.SendTradeRequest(First, Second);
        _game.Until(GameUIManager.Instance.GetUI<UITradingScreen>);
        _game.Frames(30);
        // The player isn't left waiting for the other side, since the other side is his own role.
        Assert.False(((UITradingCtrl)GameUIManager.Instance.GetUI<UITradingScreen>()!.ctrl!).otherWait.Node.Active);
        // The upload needs the index and the size of the pile as the server keeps them, so they
        // are taken from its bag and not assumed.
        var pile = _game.World.Players[Second].Items.Values.First(i => i.itemId == oak);
        ClientSendProtocolMsg.SendTradeUploadThing(1, pile.itemIndex, pile.overlay, Second);
        _game.Frames(30);
        _game.Click("UITrading/btnOk");
        _game.Frames(10);
        // One press on the button is enough; nothing here confirms for First.
        Assert.Contains(_game.World.Players[First].Items.Values, i => i.itemId == oak);
    }

    /// <summary>One fights, the other trades with windows open: what the server tells the
    /// first shows nowhere, and both things end as they should.</summary>
    [Fact]
    public void WhatComesForOneRoleShowsNowhereAtTheOther()
    {
        const long oak = 3011;
        _game.World.Bag.Give(_strangers[Second], oak, 5);
        Fight(First);
        _game.World.Receive(_strangers[Second], new RoleTrade_TradeRequest.request { targetRid = Second }, null);
        _game.Click("mBtnYes");
        _game.Until(GameUIManager.Instance.GetUI<UITradingScreen>);
        _game.Open<UIBourseScreen>();
        _game.Frames(120);

        // Taken with the trade and the bourse open, after 120 frames for things to settle. Every
        // later picture is compared with this one, so nothing may be opened or closed on purpose
        // before the loop ends.
        var shown = Shown();
        // Left out because a kick is meant to end the connection, and the trade below still needs
        // it.
        string[] ends = ["System_KickConnect.request"];
        foreach (var push in VectorTests.Vectors.Where(v => v.Name.EndsWith(".request", StringComparison.Ordinal)
            && !ends.Contains(v.Name)))
        {
            var message = VectorTests.New(push.Name);
            // The vectors also hold messages that go the other way; those are passed over.
            if (message is not IFromServer)
                continue;
            message.decode(push.Bytes);
            _game.World.Players[First].Send(message);
            _game.Frames(2);
            // SetEquals catches what vanishes as well as what appears. On failure up to five
            // differences are named, new ones first.
            Assert.True(shown.SetEquals(Shown()), $"{push.Name} shows: {string.Join(' ', Shown().Except(shown).Concat(shown.Except(Shown())).Take(5))}");
        }

        Assert.IsType<Gaming>(State);

        _game.World.Receive(_strangers[Second],
            new RoleTrade_TradeUploadThing.request
            {
                type = 1,
                index = _strangers[Second].Items.Values.First(i => i.itemId == oak).itemIndex,
                count = 5,
            }, null);
        _game.Frames(20, seconds: 0.1);
        GameUIManager.Instance.CloseUI<UIBourseScreen>();
        _game.Click("UITrading/btnOk");
        _game.World.Receive(_strangers[Second], new RoleTrade_TradeSure.request { sure = true }, null);
        _game.Until(() => MultiDataMgr<Role>.GetEx(Second).itemInfos.Values.FirstOrDefault(i => i.itemId == oak));
        // First took in all those pushes while the trade went on, so the goods must not have
        // landed in its bag.
        Assert.DoesNotContain(MultiDataMgr<Role>.GetEx(First).itemInfos.Values, i => i.itemId == oak);
    }

    /// <summary>A window acts for a role that stands elsewhere: there the player hears why something isn't done, too.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARefusalIsToldForTheRoleOfAWindow(bool isChosenThere)
    {
        const long ownedByNobody = 999;
        // Asks to take off a thing that doesn't exist, for a role that isn't in front. The refusal
        // must stay untold while no window acts for First.
        ClientSendProtocolMsg.SendItemEquipOff(ownedByNobody, First);
        _game.Frames(10);
        Assert.False(GameUIManager.Instance.IsHasUI<UIRollTipMsgBoxScreen>());

        // There are two ways for a window to act for First: the player picks its head in an open
        // window, or the window is opened with that role as its parameter.
        if (isChosenThere)
        {
            _game.Open<UIMailScreen>();
            EventManager.OnMessageHead.BroadcastMessage(First, _game.Find("UIWuKai"), HeadType.mail);
        }
        else
        {
            _game.Open<UIRemoteSweepingScreen>(new UIRemoteSweepingScreenParameter(MultiDataMgr<Role>.GetEx(First)));
        }

        ClientSendProtocolMsg.SendItemEquipOff(ownedByNobody, First);
        _game.Until(GameUIManager.Instance.GetUI<UIRollTipMsgBoxScreen>);
    }

    /// <summary>
    /// The pet window is turned to First, so a skill its pet learns must be told in the chat at
    /// once. The empty missed list at the end shows that it wasn't also kept to be told again after
    /// a switch.
    /// </summary>
    [Fact]
    public void ALessonIsToldForTheRoleOfAWindow()
    {
        const long hit = 22;
        var owner = _game.World.Players[First];
        var pet = _game.World.Pets.Give(owner, Common.m_Configs.GetMonsterByID(1001)!, 10);
        _game.Open<UIPetPanelScreen>();
        EventManager.OnMessageHead.BroadcastMessage(First, _game.Find("UIWuKai"), HeadType.pet);
        _game.Frames(10);
        MultiDataMgr<Role>.GetEx(First).missed.Clear();                    // of the pet itself and its look
        Pets.Learn(owner, pet, hit, 1);
        _game.Frames(10);
        var words = Text(TextId.LearntSkill, pet.name, DataManager.Instance.GetSkillName(hit, 1), "skill_22");
        Assert.Contains(NetDataManager.Instance.m_ChatList, line => ChatLogic.GetFinalMsg(line) == words);
        Assert.Empty(MultiDataMgr<Role>.GetEx(First).missed);
    }

    /// <summary>A press on the name below a head is one on the head.</summary>
    [Theory]
    [InlineData(First, Second)]
    [InlineData(Second, First)]
    public void TheBellLeadsToTheRoleThatWasAskedLast(long before, long last)
    {
        _game.World.Accounts.Add(new() { Name = "ann", Roles = [First, Second] });
        _game.Frames(10);
        // Each stranger's name ends in the rid of the role he asks. With (1, 2) the bell must lead
        // to "stranger 2", and the press on the other name to "stranger 1".
        foreach (var rid in new[] { before, last })
        {
            _game.World.News.Notify(_game.World.Players[rid], Notice.Friend, _strangers[rid].Role);
            _game.Frames(10);
        }

        _game.Click("btnMessage");
        _game.Until(() => Asker() == $"stranger {last}" ? "asked" : null);

        var names = _game.Find("UIWuKai").AllDown<UIMessageHeadCtrl>(hidden: false).Select(head => head.headCtrl.txtName.Node).ToList();
        // The heads stand in the order of the rids, so First's name is at index 0 and Second's at
        // index 1.
        _game.Window.Click(names[(int)before - 1]);
        _game.Until(() => Asker() == $"stranger {before}" ? "asked" : null);

        // Null while the window is closed or has no visible row, which keeps the waits above
        // going.
        static string? Asker() => GameUIManager.Instance.GetUI<UIMessageScreen>()?.ctrl.Node
            .AllDown<UIMessageItemCtrl>(hidden: false).Find(row => row.Node.ActiveInTree)?.headCtrl.txtName.Text;
    }

    /// <summary>A role that has lost hunts no more. Those with whom the player himself has lost needn't say so.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void APlayerHearsWhichOtherRoleHasLost(bool isTogether, bool isHeard)
    {
        // Changes what the client knows of First's team, not the server: by this list it decides
        // whether the loss is news to the player.
        if (isTogether)
            MultiDataMgr<Role>.GetEx(First).roleAttr.teamRids = [First, Second];
        var heard = new List<string>();
        EventManager.OnGetChatMsg.Register(line => heard.Add(line.msg));
        _game.World.Players[First].Send(Topic.Tell(TextId.BattleLostStones, "60", ""));
        _game.Frames(10);
        Assert.Equal(isHeard, heard.Any(line => line.Contains("60") && line.Contains(Role.NameOf(First))));
        Assert.Empty(MultiDataMgr<Role>.GetEx(First).missed);              // nor once the player turns to it
    }

    [Fact]
    public void VisitorsLookForOneOfThePlayersRolesAtATime()
    {
        _game.World.Accounts.Add(new() { Name = "ann", Roles = [First, Second] });
        foreach (var rid in new[] { First, Second })
            _game.World.Levels.Set(_game.World.Players[rid], 20);          // beginners are left alone
        _game.World.Pass(60);
        // Single fails on none as well as on two: somebody must have come, but to one of the roles
        // and not to both.
        Assert.Single(new[] { First, Second }.SelectMany(rid => _game.World.Players[rid].Asked));
    }

    /// <summary>The dot in the corner tells of the role in front, whose letters ever are being read.</summary>
    [Theory]
    [InlineData(First)]
    [InlineData(Second)]
    public void ADotTellsOfTheLettersOfTheRoleInFront(long written)
    {
        // Clears letters that are there from the start, so that the one written below alone
        // decides about the dot.
        foreach (var rid in new[] { First, Second })
            _game.World.Players[rid].Mails.Clear();
        _game.World.News.Mail(_game.World.Players[written], TextId.KeptForYou, TextId.KeptForYouWhy);
        _game.Open<UIMailScreen>();
        _game.Frames(10);
        var dot = ((ChatPanelCtrl)GameUIManager.Instance.GetUI<ChatPanelScreen>()!.ctrl).mailPoint;
        Assert.Equal(written == Second, dot.Active);
        EventManager.OnMessageHead.BroadcastMessage(First, _game.Find("UIWuKai"), HeadType.mail);
        _game.Frames(10);
        // The window now lists First's letters while Second is still in front, and the dot must
        // not follow the window. For a letter to Second it stays lit, for one to First dark.
        Assert.Equal(written == Second, dot.Active);
        if (written == First)
            _game.Click("UIMail/reuseLayout/btn");
        GameUIManager.Instance.CloseUI<UIMailScreen>();
        _game.Frames(10);
        Assert.Equal(written == Second, dot.Active);
    }

    /// <summary>Whether another program goes on with a role, or its team has ended while its line was lost.</summary>
    [Fact]
    public void WhoeverComesBackHearsOfHisTeam()
    {
        var (first, known) = (_game.World.Players[First], MultiDataMgr<Role>.GetEx(First));
        _game.World.Teams.Form([_strangers[First], first]);
        Until(1, () => known.teamInfos?.Count == 2);
        // Empties the client's copy, so that a count of 2 can come back only if entering again
        // makes the server tell of the team.
        known.teamInfos!.Clear();
        AccountNetManager.Reenter(First);
        Until(5, () => known.teamInfos?.Count == 2);

        // The role leaves before the team ends, so the client doesn't hear of it as it happens and
        // still knows two members. Entering again must clear them; a missing list counts as empty
        // too.
        first.Leave();
        _game.World.Teams.Leave(_strangers[First]);
        AccountNetManager.Reenter(First);
        Until(5, () => known.teamInfos.OrEmpty().Count == 0);
    }

    [Fact]
    public void FollowersAreWhereTheRoleBeforeHasSeenThem()
    {
        // Leader and follower are both strangers here, so the client knows them just as figures on
        // the map of the role in front.
        var (leader, follower, map) = (_strangers[First], _strangers[Second], _game.Player.Role.map);
        var (x, y) = _game.Player.Walk.At;
        _game.World.Walking.Travel(leader, map, x, y);
        _game.World.Walking.Travel(follower, map, x, y);
        _game.World.Teams.Form([leader, follower]);
        _game.Frames(60);
        var way = _game.World.GroundOf(map)!.Way((x, y), (x + 6, y))!;
        _game.World.Receive(leader, new Role_RoleWalk.request
        {
            map = map,
            walkPath = way.ConvertAll(cell => new Role_RoleWalk.request.WalkPos { x = cell.X, y = cell.Y }),
        }, null);
        _game.Frames(200, 0.05);
        SwitchTo(First);
        var figure = _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(follower.Role.rid));
        // A follower stops near its leader and not on the same cell, hence the tolerance of 1.5. A
        // figure left where the walk began would be about six cells off.
        Assert.InRange(Vector2.Distance(figure.m_curPos, new(way[^1].X, way[^1].Y)), 0, 1.5f);
    }

    /// <summary>
    /// The leader stands six cells away when First joins him unseen. After the switch First's
    /// figure must be at the cell the server has for it, not where the client last knew it.
    /// </summary>
    [Fact]
    public void ARoleThatJoinsSomebodyWhileItIsNotShownStandsBesideHim()
    {
        var (leader, role) = (_strangers[First], _game.World.Players[First]);
        var way = _game.World.GroundOf(role.Role.map)!.Way(role.Walk.At, (role.Walk.At.X + 6, role.Walk.At.Y))!;
        _game.World.Walking.Travel(leader, role.Role.map, way[^1].X, way[^1].Y);
        _game.Frames(60);
        _game.World.Teams.Form([leader, role]);
        _game.Frames(60);
        SwitchTo(First);
        _game.Frames(60);
        Assert.Equal(new(role.Walk.At.X, role.Walk.At.Y), Singleton<MainLogic>.Instance.m_MainRoleScript!.m_curPos);
    }

    /// <summary>Its player had turned to another role just as it set out to its leader, far away.</summary>
    [Fact]
    public void ARoleThatWasBroughtToItsLeaderStaysThereWhenTheTeamEnds()
    {
        var (leader, role, known) = (_strangers[First], _game.World.Players[Second], MultiDataMgr<Role>.GetEx(Second).roleAttr);
        var (x, y) = role.Walk.At;
        _game.World.Walking.Travel(leader, role.Role.map, x + 14, y);
        _game.World.Teams.Form([leader, role]);
        SwitchTo(First);
        (known.nowPos, known.targetPos) = (World.Cell(x, y), World.Cell(x, y));
        // The client's positions have just been put back to the cell where the role first stood,
        // though its leader is 14 cells away. Turning back with such old knowledge must not bring
        // the figure there again, even once the team has ended.
        SwitchTo(Second);
        _game.Frames(60);
        _game.World.Teams.Leave(role);
        _game.Frames(100, 0.05);
        Assert.Equal(new(role.Walk.At.X, role.Walk.At.Y), Singleton<MainLogic>.Instance.m_MainRoleScript!.m_curPos);
    }

    /// <summary>Every widget that can be seen, with its text, but for the clock, what others say, and who asks for the other.</summary>
    private static HashSet<string> Shown()
    {
        // A set of paths with their texts: a changed text counts as one entry gone and one new,
        // while siblings with the same name and text count once.
        var seen = new HashSet<string>();
        Look(GameUIManager.Instance.uiRoot, "");
        return seen;

        void Look(Node node, string path)
        {
            // Returning here leaves out everything below the node as well, not just the node
            // itself.
            if (!node.ActiveInTree || node.Name is "txtTime" or "UIChatPanel" || IsSearch(node))
                return;
            path += "/" + node.Name;
            seen.Add($"{path}={node.Get<Label>()?.Text}");
            foreach (var child in node.Children)
                Look(child, path);
        }

        // True if all visible labels of the tip box end in the line about looking for the other
        // role. A box without visible labels passes too, since All holds for an empty list.
        static bool IsSearch(Node node) => node.Name == UIConst.UIRollTipMsgBox && node.AllDown<Label>(hidden: false)
            .All(tip => tip.Text.EndsWith(Text(TextId.LooksForOtherRole, "", Role.LinkTo(First)), StringComparison.Ordinal));
    }

    /// <summary>
    /// The window is opened for First in both cases. Wood and wool in First's bag make one chest;
    /// the same things in Second's bag must not be used for it.
    /// </summary>
    [Theory]
    [InlineData(First, 1)]
    [InlineData(Second, 0)]
    public void ThingsAreMadeOfWhatTheRoleHasThatWasAsked(long owner, int made)
    {
        const long chest = 2012, wood = 3011, wool = 3014;
        _game.World.Bag.Give(_game.World.Players[owner], wood, 5);
        _game.World.Bag.Give(_game.World.Players[owner], wool, 2);
        _game.Frames(3);
        _game.Open<UITipsItemSynthesisScreen>(new UITipsItemSynthesisScreenParameter((int)chest, true, MultiDataMgr<Role>.GetEx(First), 0));
        _game.Click("btnSynthesis");
        Assert.Equal(made, Bag.CountOf(_game.World.Players[First], chest));
    }

    /// <summary>
    /// Hands both packets straight to the server, the challenge first because the stranger can only
    /// accept one that is there. The role needn't be in front; the check at the end makes sure the
    /// client has heard of the battle.
    /// </summary>
    private void Fight(long rid)
    {
        _game.World.Receive(_game.World.Players[rid], new Battle_BattleCreatePvP.request { targetRid = _strangers[rid].Role.rid }, null);
        _game.World.Receive(_strangers[rid], new Battle_BattlePvPResponse.request { targetRid = rid }, null);
        _game.Frames(3);
        Assert.Equal((long)RoleStatus.BATTLE, MultiDataMgr<Role>.GetEx(rid).roleAttr.status);
    }

    /// <summary>
    /// The condition is looked at before any time passes, so one that already holds costs no frame.
    /// After each step of 0.1 seconds both strangers answer what has come, so that the next look
    /// sees the new turn. A failure names the last turn begun.
    /// </summary>
    private void Until(double seconds, Func<bool> done)
    {
        const double step = 0.1;
        for (; !done(); seconds -= step)
        {
            Assert.True(seconds > 0, $"turn {_turn}");
            _game.Frames(1, step);
            foreach (var stranger in _strangers.Values)
                React(stranger);
        }
    }

    /// <summary>The strangers defend themselves, and have seen each turn at once.</summary>
    private void React(Player stranger)
    {
        // Empties the queue, including what came before the wait began. Each packet is an envelope
        // whose entries are encoded once more, hence the two decodings; messages other than the
        // two below are dropped.
        while (stranger.Packets.TryDequeue(out var packet))
        {
            foreach (var entry in ((GateMessage.request)new RpcEnd().Decode(packet).Message!).content!)
            {
                switch (new RpcEnd().Decode(entry.networkMessage).Message)
                {
                    case Battle_BattleCmdBegin.request begin:
                        (_turn, _isPlaying) = (begin.turn, false);
                        _game.World.Receive(stranger,
                            new Battle_BattleRoleCmd.request { cmdType = (long)BattleCmd.DEFENSE, roleType = (long)RoleType.ROLE }, null);
                        break;
                    // Reports the end of the playback at once, so the server has no cause to wait
                    // for the stranger, and the length of a turn depends on the player's side.
                    case Battle_BattleCmdSeq.request:
                        _isPlaying = true;
                        _game.World.Receive(stranger, new Battle_BattlePlayOver.request(), null);
                        break;
                }
            }
        }
    }

    [Fact]
    public void PanelsAroundTheMapStayAsThePlayerHasLeftThem()
    {
        // Waits for the screen before taking its controls, so Panels can be called right after a
        // switch, when screens may still be opening.
        C Ctrl<S, C>() where S : ScreenBase where C : UICtrlBase => (C)_game.Until(GameUIManager.Instance.GetUI<S>).ctrl;
        (bool Bar, bool Icons, float Chat) Panels() => (Ctrl<UIFunctionsScreen, UIFunctionsCtrl>().funcTF.Active,
            Ctrl<TopModulePanelScreen, TopModulePanelCtrl>().topFunctions.Active,
            Ctrl<ChatPanelScreen, ChatPanelCtrl>().simpleChatRectTrans.Box!.Rect.Height);

        var before = Panels();
        _game.Click("UIFunctions/btnShow");
        _game.Click("TopCenter/btnOpen");
        _game.Click("UIChatPanel/btnUp");
        var left = Panels();
        // The bar and the icons are folded away and the chat has grown, which proves that the
        // three clicks took effect before the switch is tried.
        Assert.Equal((false, false, true), (left.Bar, left.Icons, left.Chat > before.Chat));
        SwitchTo(First);
        Assert.Equal(left, Panels());
    }

    private void SwitchTo(long rid)
    {
        StateMachine.Instance.ChangeState<SwitchRole>(new SwitchRoleData(State!, rid, isCreateRoleLogin: false));
        // The pattern reads as "Gaming or Battle" and the rid must match in both cases. A role
        // that fights ends up in Battle, so waiting for Gaming alone would not end for it.
        _game.Until(() => Role.realCurLoginRid == rid && State is Gaming or Battle ? State : null);
        _game.Frames(5);
    }
}
