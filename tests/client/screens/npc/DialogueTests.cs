/*
 * Drives a whole game, client and server together, through talks with NPCs, and checks both what
 * the windows show and what the server role has become. TalkTo brings the player to the right map
 * and opens the dialogue; a test then clicks answers by their id, lets frames run and compares.
 * _game.Player.Role and _game.World are the server's side, while Singleton<Role>.Instance is what
 * the client knows. A change on one side reaches the other only by a message, so tests send one or
 * wait with Until before they look.
 */
namespace Tests;

/// <summary>Talks with people of the sample world, from the answer that is clicked to what the server does about it.</summary>
public sealed class DialogueTests : IDisposable
{
    /// <summary>
    /// Answers are buttons named after their id. This one stands last in the menus compared below.
    /// </summary>
    private const string Leave = "999999999";

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so each case starts with its own
    /// rig and Dispose ends it.
    /// </summary>
    private readonly Rig _game = new();

    public void Dispose() => _game.Dispose();

    private static NpcDefine Row(long npc) => Common.m_Configs.GetNpcByID(npc)!;
    /// <summary>
    /// Waits until the dialogue is open, so reading it may let the game run. A test that must know
    /// whether a talk is open right now uses IsTalking instead.
    /// </summary>
    private UINPCDialogCtrl Dialogue => _game.Until(() => GameUIManager.Instance.GetUI<UINPCDialogScreen>()?.ctrl as UINPCDialogCtrl);
    /// <summary>
    /// Hidden buttons stay among the children, so only the active ones count as offered. The order
    /// is that of the children.
    /// </summary>
    private string[] Menu => [.. Dialogue.funcLayout.Children.Where(c => c.Active).Select(c => c.Name)];
    private bool IsTalking => GameUIManager.Instance.GetUI<UINPCDialogScreen>() != null;

    /// <summary>
    /// Opens the dialogue from the table row alone, so the NPC's figure needn't have appeared in
    /// the scene yet. Row, and with it this method, needs an id that is in the table.
    /// </summary>
    private void TalkTo(long npc)
    {
        var row = Row(npc);
        // Only a player on another map is moved, to the cell at y + 1 from the NPC. On the same
        // map he stays where he stands, however far that is.
        if (_game.Player.Role.map != row.map)
        {
            _game.World.Walking.Travel(_game.Player, row.map, row.x, row.y + 1);
            _game.Frames(5);
        }

        _game.Open<UINPCDialogScreen>(new UINPCDialogScreenParam(new()
        {
            rid = npc,
            roleType = (long)RoleType.NPC,
            map = row.map,
            nowPos = new() { x = row.x, y = row.y },
        }));
        _game.Frames(2);
    }

    [Fact]
    public void DotsBesideTheSpeakerComeAndGoWithTheTalk()
    {
        // Takes a figure that is really in the scene, because the dots are compared with the
        // position of its node.
        var speaker = _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values
            .FirstOrDefault(other => other.m_Role.roleAttr.roleType == (long)RoleType.NPC));
        TalkTo(speaker.m_Role.roleAttr.rid);
        var dots = Scenes.All<HUDNpcTalkCtrl>().Single();
        Assert.Equal(speaker.Node.Position, dots.Node.Position);
        // Two frames after the opening only the first of the three dots is lit.
        Assert.Equal([true, false, false], dots.imgs.Select(dot => dot.Node.Active));
        GameUIManager.Instance.CloseUI<UINPCDialogScreen>();
        _game.Frames(2);
        Assert.Empty(Scenes.All<HUDNpcTalkCtrl>());
    }

    [Fact]
    public void TheBoxIsAsHighAsWhatIsSaidAndTheAnswersStandOnIt()
    {
        const long mayor = 7001;
        TalkTo(mayor);
        var box = Dialogue.txtContent.Node.Parent!.Box!;
        // The checks inside run as ToList goes through the line counts 1, 2 and 9. Each text gets
        // two frames to be laid out before it is measured.
        var heights = new[] { 1, 2, 9 }.Select(lines =>
        {
            GameUIManager.Instance.GetUI<UINPCDialogScreen>()!.SetTextContent(string.Join('\n', Enumerable.Repeat("早安！", lines)));
            _game.Frames(2);
            Assert.InRange(Dialogue.txtContent.Laid.Height, 1, box.Rect.Height);
            // Y grows upwards here: the lower edge of the answers must not lie below the upper
            // edge of the box.
            Assert.True(Dialogue.funcLayout.Box!.Corners.LowerLeft.Y >= box.Corners.UpperRight.Y);
            return box.Rect.Height;
        }).ToList();
        Assert.True(heights[0] < heights[1] && heights[1] < heights[2]);
        Assert.True(heights[0] < 110);
    }

    [Fact]
    public void NoDotsStayWhereATalkWasOnlyAnOffer()
    {
        const long chestnuts = 7202;
        // With all task groups finished this NPC has no task to speak of and goes straight to her
        // shop. The server's role is set first, then the same list is sent to the client, which
        // decides what opens.
        var done = _game.Player.Role.finishTasks = [.. Common.m_Configs.TaskExplan.Select(group => (long)group.ID)];
        _game.Player.Send(new Role_RoleInfo.request { roleAttr = new() { rid = 1, finishTasks = done } });
        _game.World.Walking.Travel(_game.Player, Row(chestnuts).map, Row(chestnuts).x, Row(chestnuts).y + 1);
        var speaker = _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(chestnuts));
        UITool.OpenNpc(speaker.m_Role.roleAttr);
        // The dots may only be looked for once the shop is there; before that, their absence would
        // prove nothing.
        _game.Until(GameUIManager.Instance.GetUI<UINpcCommonStoreScreen>);

        Assert.Empty(Scenes.All<HUDNpcTalkCtrl>());
    }

    /// <summary>The login says anew which tasks there are.</summary>
    [Fact]
    public void WhoIsTappedDuringALoginTalksOnceItIsOver()
    {
        // The figure is fetched before the login begins, so that the click below falls into the
        // middle of it.
        var speaker = _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values
            .FirstOrDefault(other => other.m_Role.roleAttr.rid == 7001));
        Singleton<RoleLogic>.Instance.OnRoleLogin();
        speaker.ClickRole(true);
        _game.Frames(5);
        Assert.False(IsTalking);
        // The server answers the login of role 1, the player. Only this ends the login, and the
        // click made before it then opens the dialogue without a second one.
        _game.World.Receive(_game.Player, new Role_RoleLogin.request { loginRid = 1 }, null);
        _game.Until(GameUIManager.Instance.GetUI<UINPCDialogScreen>);
        Assert.NotEmpty(Singleton<Role>.Instance.taskInfos);
    }

    [Fact]
    public void SaysThatAnotherPetIsAwaited()
    {
        const long shepherdess = 7102, lostPet = 100700001;
        // Picks the first kind that is on no line of the task's wish list, so the pets given below
        // are certain to be wrong ones.
        var kind = Common.m_Configs.Monster.First(monster =>
            DataManager.Instance.GetTaskPetList(lostPet).TrueForAll(wanted => wanted.petId != monster.ID));
        _game.World.Pets.Give(_game.Player, kind, 1);
        _game.World.Pets.Give(_game.Player, kind, 1);
        _game.Frames(5);

        var window = _game.Open<UIPutInPetScreen>(new UIPutInPetScreenParameter(PutInType.Radio, shepherdess, new() { taskId = lostPet }));
        Assert.Contains("莓果團子", ((UIPutInPetCtrl)window.ctrl).wanted.Text);
        // The cells appear some time after the window, and unused ones are inactive, so this waits
        // for the first that can be seen.
        _game.Until(() => window.ctrl.Node.AllDown<UIPutInPetItemCtrl>().Find(cell => cell.Node.ActiveInTree)).btn.Clicked.Raise();
        _game.Click("putIn");

        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.TaskAsksForAnotherPet)));
        // The refusal comes from the client itself: no request has reached the server.
        Assert.Empty(_game.Player.Requests.OfType<Npc_NpcInteract.request>());
    }

    /// <summary>
    /// Answer 5201 only tells something and leaves the menu as it was. 5202 asks back and offers
    /// 999999995 to confirm, and not before that is clicked does anything go to the server.
    /// </summary>
    [Fact]
    public void TellsAndThenAsksBeforeItActs()
    {
        TalkTo(7101);
        Assert.Equal("巡邏隊長", Dialogue.txtName.Text);
        Assert.StartsWith(Row(7101).defaultMsgTw, Dialogue.txtContent.Text);
        Assert.Contains("【出門的準備】", Dialogue.txtContent.Text);          // and what its grey mark waits for

        _game.Click("5201");
        Assert.StartsWith("團子、小黃啾", Dialogue.txtContent.Text);
        Assert.Equal(["5201", "5202", Leave], Menu);

        _game.Click("5202");
        Assert.Equal(["999999995", Leave], Menu);
        // The question alone must not send anything yet.
        Assert.Empty(_game.Player.Requests.OfType<Npc_NpcInteract.request>());

        _game.Click("999999995");
        Assert.False(IsTalking);
        // Until waits for something other than null, so the condition is turned into a string.
        // TalkTo had brought the player to the captain's map, 102, so arriving on 101 shows that
        // the server acted.
        _game.Until(() => Singleton<Role>.Instance.roleAttr.map == 101 ? "home" : null);
    }

    /// <summary>Whether he has reached the level or not, he hears which task comes first. Some say more.</summary>
    [Theory]
    [InlineData(103400001, 9, "")]
    [InlineData(103400001, 10, "")]
    [InlineData(101000001, 1, "先升到 4 級、")]
    public void NamesWhatIsReallyMissingForHisTask(int id, int level, string more)
    {
        var task = Common.m_Configs.GetTaskByID(id)!;
        // Only the client's level is set, as the hint is put together on the client.
        Singleton<Role>.Instance.roleAttr.level = level;
        TalkTo(task.startNpc);
        Assert.Contains(more, Dialogue.txtContent.Text);
        // finishTasks holds ids of task groups, and the link needs the first task of the group:
        // group 1001 gives 1001 * 100,000 + 1 = 100100001.
        Assert.Contains(Text(TextId.TaskComesAfter,
            RichTextUtils.LinkTo(RichTextLinkSet.Errand, task.finishTasks[0] * 100_000L + 1)), Dialogue.txtContent.Text);
    }

    /// <summary>He has another task for later, but that isn't what the player comes for.</summary>
    [Fact]
    public void SpeaksOfTheTaskInHandFirst()
    {
        const long forester = 7201, leaves = 103400001;
        // The task is put into the client's list only; the server doesn't know of it, which is
        // enough for what is said.
        Singleton<Role>.Instance.taskInfos[leaves] = new() { taskId = leaves, taskStatus = (long)TaskStatus.ACCEPT };
        TalkTo(forester);
        var (name, todo) = (DataManager.Instance.GetTaskName(leaves), DataManager.Instance.GetTaskDes(leaves));
        // The reminder closes the speech, so whatever is said of the later task may not follow it.
        Assert.EndsWith($"{Text(TextId.TaskNotDoneYet, name, todo)}</color>", Dialogue.txtContent.Text);
    }

    /// <summary>A task that has to wait stands before another in their lists.</summary>
    [Theory]
    [InlineData(7006, new long[0])]
    [InlineData(7013, new[] { 1000001L, 1400001 })]
    public void WhatHasToWaitHidesNothingThatCanBeDone(int npc, long[] tasks)
    {
        var me = Singleton<Role>.Instance;
        me.roleAttr.finishTasks = [1001];
        // The last task of the row is ready to be handed in, the ones before it are merely
        // accepted: 1000001 gets ACCEPT and 1400001 gets FINISH. With an empty row the loop
        // doesn't run, so tasks[^1] isn't evaluated.
        foreach (var id in tasks)
            me.taskInfos[id] = new() { taskId = id, taskStatus = (long)(id == tasks[^1] ? TaskStatus.FINISH : TaskStatus.ACCEPT) };
        TalkTo(npc);
        // Hints about something missing are coloured, so a closing colour tag would give one away.
        Assert.DoesNotContain("</color>", Dialogue.txtContent.Text);         // what is still missing
    }

    /// <summary>The main screen lies above it.</summary>
    [Fact]
    public void ListOfThoseUnderAClickGivesWayToAWindow()
    {
        ListPeople();
        _game.Click("UIFunctions/btnBag");
        _game.Until(GameUIManager.Instance.GetUI<UIBagPanelScreen>);
        Assert.Null(GameUIManager.Instance.GetUI<UIRoleSelectorScreen>());
    }

    /// <summary>
    /// Opens the list that appears when several figures lie under one click, here with two NPCs
    /// built by hand.
    /// </summary>
    private void ListPeople()
    {
        _game.Open<UIRoleSelectorScreen>(new UIRoleSelectorParam([.. new[] { 7101L, 7002 }.Select(npc =>
            new RoleDetailInfo { role = new() { roleAttr = new() { rid = npc, roleType = (long)RoleType.NPC, imageId = 102001 } } })]));
        _game.Frames(5);
    }

    /// <summary>
    /// The list has to vanish whether the talk comes from choosing somebody in it or is opened past
    /// it.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ListOfThoseUnderAClickGivesWayToTheTalk(bool isChosen)
    {
        ListPeople();
        if (isChosen)
            GameUIManager.Instance.GetUI<UIRoleSelectorScreen>()!.ctrl.Node.AllDown<UIRoleSelectorTwoItemCtrl>()
                .First(c => c.Node.ActiveInTree).thumbCtrl.btn.Clicked.Raise();
        else
            TalkTo(7002);
        // Reading Dialogue waits for the talk, so the list is looked for only after the talk is
        // there.
        Assert.NotNull(Dialogue);
        Assert.Null(GameUIManager.Instance.GetUI<UIRoleSelectorScreen>());
    }

    [Theory]
    [InlineData(7002, 300000, nameof(UINpcCommonStoreScreen))]
    [InlineData(7006, 300004, nameof(UIBagPanelScreen))]
    [InlineData(7006, 300005, nameof(UIPetPanelScreen))]
    [InlineData(7007, 300006, nameof(UIPetSkillStoreScreen))]
    [InlineData(7007, 5014, nameof(UISwapSpiritStoneScreen))]
    [InlineData(7010, 3098, nameof(UINPCAnswerScreen))]
    [InlineData(7011, 5017, nameof(UINpcManorLogScreen))]
    [InlineData(7011, 5018, nameof(UIVideoScreen))]
    [InlineData(7012, 5020, nameof(UINpcVideoScreen))]
    [InlineData(7013, 5022, nameof(UISelectPetMsgBoxScreen))]
    [InlineData(7013, 5023, nameof(UINPCCommonCombinScreen))]
    public void OpensWhatIsAskedFor(long npc, long answer, string window)
    {
        TalkTo(npc);
        // Raises the click on the button itself. First throws if the NPC doesn't offer this
        // answer, so a row also checks that it is on the menu.
        Dialogue.funcLayout.Children.First(c => c.Name == answer.ToString()).Get<ButtonBase>()!.Clicked.Raise();
        // No frames run in between: the talk must be closed and the new window known as soon as
        // the click returns.
        Assert.False(IsTalking);
        Assert.True(GameUIManager.Instance.IsHasUI(window), window);
    }

    [Fact]
    public void TellsWhoeverIsLedBeforeItAsksForAFare()
    {
        var leader = _game.World.Create(new() { name = "月見草" });
        leader.Online = true;
        // The first in the list leads, so the player is the one who is led.
        _game.World.Teams.Form([leader, _game.Player]);
        // Plenty of money, so that a refusal can't come from an empty purse.
        _game.Player.Role.stone = 100_000;
        // Any NPC with a travel route will do; which of the two ride answers he offers depends on
        // his row.
        TalkTo(Common.m_Configs.Npc.First(npc => npc.airBusWay.OrEmpty().Count > 0).ID);
        Dialogue.funcLayout.Children.First(c => c.Name is "300007" or "300008").Get<ButtonBase>()!.Clicked.Raise();
        _game.Frames(5);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.LeaderGoesFirst)));
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
    }

    [Fact]
    public void TakesTheFightersOfRecordsAlongWhenTheListCloses()
    {
        _game.Open<UINpcVideoScreen>(new UINpcVideoScreenParameter(7012));
        _game.Frames(5);
        // Plays the server's answer straight to the client's listeners, with one record on one
        // page.
        EventManager.CreateSprotoEvent<Other_GetVideos.response>()
            .BroadcastMessage(new()
            {
                page = 1,
                maxPage = 1,
                videosInfos = [new() { fname = "record", leftRoleImage = 1, rightRoleImage = 1 }],
            });
        _game.Frames(5);
        // The fighters are registered under "left" or "right" followed by the record's file name.
        // They live outside the window, so closing it has to remove them as well.
        Assert.NotNull(UIRoleAgenter.Instance.FindModule("leftrecord"));

        GameUIManager.Instance.CloseUI<UINpcVideoScreen>();
        _game.Frames(5);
        Assert.Null(UIRoleAgenter.Instance.FindModule("leftrecord"));
        Assert.Null(UIRoleAgenter.Instance.FindModule("rightrecord"));
    }

    [Fact]
    public void SitsTooFarAwayToTalk()
    {
        // The player stands at (40, 40) and the NPC is said to be at (8, 8), 32 cells away on both
        // axes.
        _game.World.Walking.Travel(_game.Player, 102, 40, 40);
        _game.Frames(5);
        GameUIManager.Instance.OpenUI<UINPCDialogScreen>(new UINPCDialogScreenParam(new()
        {
            rid = 7101,
            roleType = (long)RoleType.NPC,
            nowPos = new() { x = 8, y = 8 },
        }));
        Assert.False(IsTalking);
    }

    [Fact]
    public void WhoeverIsTappedFromAfarIsWalkedToAndTalksThen()
    {
        const long captain = 7101;
        _game.World.Wild.IsOn = false;
        _game.World.Walking.Travel(_game.Player, 102, Row(captain).x + 14, Row(captain).y + 4);
        // Waits until the change of map is over on the client and the captain's figure has
        // appeared.
        var figure = _game.Until(() => Singleton<Role>.Instance.isTransfering ? null
            : Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(captain));
        // Clears what was logged on the way here, so that only this click can bring up the message
        // looked for below.
        _game.Log.Clear();
        figure.ClickRole(true);
        // Nothing opens at the click itself; the next line waits until the walk has ended at the
        // captain.
        Assert.False(IsTalking);
        Assert.Equal("巡邏隊長", Dialogue.txtName.Text);
        Assert.DoesNotContain(_game.Log, line => line.Contains(Text(TextId.TooFarAway)));
    }

    /// <summary>
    /// The player starts four cells before the grocer and is sent to nine cells behind him. He is
    /// clicked when the player is at y - 1 or further, and the walk must end there.
    /// </summary>
    [Fact]
    public void WhoeverTalksToSomebodyOnHisWayStaysWithHim()
    {
        const long grocer = 7002;
        var main = Singleton<MainLogic>.Instance;
        var from = Row(grocer);
        _game.World.Walking.Travel(_game.Player, from.map, from.x - 2, from.y - 4);
        // Goes on only when the client has the start position too and the grocer is in the scene,
        // otherwise the walk could begin from the old place.
        _game.Until(() => Singleton<Role>.Instance is { isTransfering: false, roleAttr.nowPos: var at } && at.y == from.y - 4
            && main.m_OtherRoleScriptMaps.ContainsKey(grocer) ? main : null);
        Assert.True(main.MainRoleMove(new(from.x, from.y + 9, 0)));
        _game.Until(() => Singleton<Role>.Instance.roleAttr.nowPos.y >= from.y - 1 ? main : null);
        main.m_OtherRoleScriptMaps[grocer].ClickRole(false);
        _game.Frames(150);
        Assert.Equal(Row(grocer).nameTn, Dialogue.txtName.Text);
        // Had the old walk gone on, the player would be on his way to y + 9. Two cells past the
        // grocer are allowed.
        Assert.True(Singleton<Role>.Instance.roleAttr.nowPos.y <= from.y + 2);
    }

    [Fact]
    public void RestsAtTheInn()
    {
        (_game.Player.Role.hp, _game.Player.Role.stone) = (3, 0);
        // He comes with 3 hp and no money, and the inn heals him all the same.
        TalkTo(7004);
        _game.Click("300002");
        _game.Until(() => Singleton<Role>.Instance.roleAttr.hp == _game.Player.Role.hpMax ? "well" : null);
    }

    /// <summary>A service is paid for, or not given.</summary>
    [Theory]
    [InlineData(7031, 300007, 49, 101, 49, 0)]
    [InlineData(7033, 300010, 99, 101, 99, 0)]
    [InlineData(7034, 300015, 250, 101, 150, 2)]
    [InlineData(7035, 300011, 100, 101, 100, 0)]
    public void ServesForMoney(long npc, long service, long stones, long map, long left, long buff)
    {
        // In the first row 49 stones are one short of the fare of 50, so map and money stay as
        // they were.
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, stones));
        // Asks twice, since a service that is still in effect may not be charged again: 250 stones
        // become 150 in the third row, not 50.
        for (var i = 0; i < 2; i++)
        {
            TalkTo(npc);
            _game.Click(service.ToString());
            _game.Frames(5);
            // The question doesn't come up in all the cases, for instance when the money is short.
            if (GameUIManager.Instance.IsHasUI<UIConfirmMsgBoxScreen>())
                _game.Click("mBtnYes");
            _game.Frames(5);
        }

        var role = Singleton<Role>.Instance.roleAttr;
        // Without any effect SingleOrDefault gives 0, which is what a 0 in the last column means.
        // More than one effect would throw.
        Assert.Equal((map, left, buff), (role.map, role.stone, role.newRolebuffs.OrEmpty().Keys.SingleOrDefault()));
    }

    [Fact]
    public void ServicesThatLastEndWithAWord()
    {
        const long luck = 2;
        var now = _game.World.Now();
        // The server's clock now reads the local variable, so time stands still until now++ moves
        // it.
        _game.World.Now = () => now;
        _game.Player.Last(luck, now + 1);
        _game.Frames(90);
        // The effect ends at now + 1 and is still there at now, however many frames pass. Once the
        // clock reaches that value it is gone.
        Assert.Equal(luck, Singleton<Role>.Instance.roleAttr.newRolebuffs!.Keys.Single());

        now++;
        _game.Frames(90);
        Assert.Empty(Singleton<Role>.Instance.roleAttr.newRolebuffs!);
        Assert.Contains(_game.Log, line => line.Contains(Text(TextId.EffectIsOver, "好運"), StringComparison.Ordinal));
    }

    /// <summary>Until then the driver sits in the team, and leaves it where the ride begins.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 20)]
    public void RidesWhenToldOrWhenTheTimeIsUp(bool isTold, int seconds)
    {
        const long driver = 7031;
        _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 60));
        TalkTo(driver);
        _game.Click("300007");
        _game.Click("mBtnYes");
        var role = Singleton<Role>.Instance;
        // Seat 2 of the team is the driver's. As long as he sits there the ride hasn't begun, so
        // the map is still 101.
        var seated = _game.Until(() => role.teamInfos.OrEmpty().GetValueOrDefault(2)?.roleAttr);
        Assert.Equal((driver, 101), (seated.rid, role.roleAttr.map));
        if (isTold)
        {
            _game.Open<UITeamMenuScreen>(new UITeamMenuScreenParam(seated, default));
            _game.Click("btnGo");
        }

        // Told to go, he leaves within 1 second; otherwise the ride begins by itself within 20.
        _game.World.Pass(seconds);
        _game.Frames(5);
        // The fare of 50 is taken from the 60 stones and leaves 10. The team is gone too, and the
        // player isn't told that it was dissolved.
        Assert.Equal((102, 10, 0, 0), (role.roleAttr.map, role.roleAttr.stone, role.teamInfos.OrEmpty().Count, role.roleAttr.teamStatus));
        Assert.DoesNotContain(_game.Log, line => line.Contains(Text(TextId.TeamDissolved), StringComparison.Ordinal));
    }

    /// <summary>The statue shows whoever has topped up the most, also to those who stand before it, and brings luck once a day.</summary>
    [Fact]
    public void PaysHomageOnceADay()
    {
        const long statue = 7113;
        var role = Singleton<Role>.Instance;
        _game.Player.Role.name = "ann";
        _game.World.Walking.Travel(_game.Player, 101, 8, 11);
        _game.Until(() => role.otherRoles.GetValueOrDefault(statue));
        _game.World.Pass(1);
        _game.World.Rankings.CountPayment(_game.Player.Role, 1_000_000);
        _game.World.Pass(1);
        // The figure is read anew after the payment, because the dialogue must be opened with the
        // attributes that name the top payer.
        var figure = _game.Until(() => role.otherRoles.GetValueOrDefault(statue)?.roleAttr is { npcExtraId: 1 } mine ? mine : null);
        for (var visit = 0; visit < 2; visit++)
        {
            GameUIManager.Instance.OpenUI<UINPCDialogScreen>(new UINPCDialogScreenParam(figure));
            Assert.Equal($"[ann]{Text(TextId.TopPayer)}", _game.Until(GameUIManager.Instance.GetUI<UINPCDialogScreen>).getNpcName());
            _game.Click("5305");
            _game.Frames(5);
        }

        // The purse was empty before, and two visits on the same day bring 500 in all, so the
        // second one gave nothing.
        Assert.Equal(500, role.roleAttr.stone);
    }

    /// <summary>A client may ask for whatever it likes.</summary>
    [Theory]
    [InlineData(7004, 5202, 0)]
    [InlineData(7101, 5202, 0)]
    [InlineData(7004, 300002, 100)]
    public void HelpsOnlyWhereItIsOffered(long npc, long line, long hp)
    {
        _game.Player.Role.hp = 0;
        // Sends the request without any dialogue, so only the server's own checks can stop it. NPC
        // 7004 doesn't offer 5202, and 7101 does but is on another map; only the inn's own
        // service, 300002, may work.
        ClientSendProtocolMsg.SendNpcInteract(npc, new NpcInteractArgInfo { scriptId = line }, 0);
        _game.Frames(5);
        // The journey of 5202 ends on map 101, where the player already is, so the map alone
        // wouldn't show it. That is why his x is compared as well.
        Assert.Equal((101, hp, 10), (_game.Player.Role.map, _game.Player.Role.hp, _game.Player.Role.nowPos.x));
    }

    [Fact]
    public void AsksWhatHasNotBeenAnsweredToday()
    {
        const long scholar = 7010;
        var topics = Row(scholar).topicArg.ConvertAll(topic => (long)topic);
        foreach (var topic in topics)
        {
            // Reports all topics but one as answered today, so just that one is left to ask: of a,
            // b and c, the round for b sends a and c.
            _game.Player.Send(new Npc_Answered.request { topics = [.. topics.Except([topic])] });
            _game.Frames(5);
            TalkTo(scholar);
            _game.Click("3098");
            var question = _game.Until(GameUIManager.Instance.GetUI<UINPCAnswerScreen>);
            Assert.Equal(Text(Common.m_Configs.GetAnswerByID((int)topic)!.title), ((UINPCAnswerCtrl)question.ctrl)._name.Text);
            // An open window would be found at once in the next round and show the old question.
            GameUIManager.Instance.CloseUI<UINPCAnswerScreen>();
        }
    }

    /// <summary>The pig snores in the depot of whoever gives the task, so the way leads back to him first.</summary>
    [Fact]
    public void LeadsToWhatTheGiverKeeps()
    {
        const long task = 1400001, pig = 1013;
        var taken = new TaskInfo { taskId = task, taskStatus = (long)TaskStatus.ACCEPT };
        // Gives the task to the client, as the way is worked out there.
        _game.Player.Send(new Task_TaskInfo.request { taskInfo = new() { [task] = taken } });
        _game.Frames(5);
        Assert.Equal("倉庫管理員", Sought());
        // The pet the task wants is now with the player, so the same task leads to somebody else.
        _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(pig)!, 1);
        _game.Frames(5);
        Assert.Equal("獸欄主人", Sought());

        string Sought()
        {
            TaskSteps.Go(MultiDataMgr<Role>.Get(), taken);
            // Walks at most 600 frames and stops as soon as a talk begins.
            for (var i = 0; i < 600 && !IsTalking; i++)
                _game.Frames(1, 0.1);
            var name = Dialogue.txtName.Text;
            // Closed again, or the loop of the next call would end before its first step.
            GameUIManager.Instance.CloseUI<UINPCDialogScreen>();
            return name;
        }
    }

    /// <summary>Where it sat one can walk afterwards.</summary>
    [Fact]
    public void AStrayPetHasANameAndGoesAlong()
    {
        const long stray = 77;
        var (tables, main, at) = (Common.m_Configs, Singleton<MainLogic>.Instance, _game.Player.Walk.At);
        var (kind, place) = (tables.Monster[0], new RoleAttr.RolePos { x = at.X + 1, y = at.Y });
        // The stray has no row in the NPC table. Its headId names the kind of pet, and the name
        // shown in the talk comes from there.
        _game.World.Strays.All.Add(new()
        {
            rid = stray,
            roleType = (long)RoleType.NPC,
            isPetNpc = true,
            headId = kind.ID,
            imageId = kind.imageId,
            map = _game.Player.Role.map,
            nowPos = place,
            targetPos = place,
        });
        _game.Player.Send(new Role_RoleInfoList.request { roleAttr = _game.World.Strays.All });
        _game.Until(() => main.m_OtherRoleScriptMaps.GetValueOrDefault(stray)).ClickRole(true);
        Assert.Equal(kind.nameTn, Dialogue.txtName.Text);
        // While the pet sits on the cell next to the player, no walk can end there.
        Assert.False(main.MainRoleMove(new(place.x, place.y, 0)));

        _game.Click($"{tables.GetConfig().pickupPet}");
        // Waits for the opposite of the usual: until the figure has gone from the scene.
        _game.Until(() => main.m_OtherRoleScriptMaps.ContainsKey(stray) ? null : main);
        Assert.True(main.MainRoleMove(new(place.x, place.y, 0)));
    }

    /// <summary>A wild fight may end a journey on its last cell. The next fight doesn't begin it again.</summary>
    [Fact]
    public void AJourneyIsOverWhereTheRoleStandsAlready()
    {
        const long task = 100100001;
        var goal = Common.m_Configs.GetTaskByID(task)!.taskNavigate[^1];
        _game.World.Walking.Travel(_game.Player, goal.map, goal.x, goal.y);
        _game.Frames(20);
        var figure = Singleton<MainLogic>.Instance.m_MainRoleScript!;
        // Sets the mark of a journey that was cut short while the role already stands on the goal.
        // Setting out again must open the talk without a step and clear the mark.
        figure.m_Role.isNavigate = true;
        RoleNavigate.Instance.TaskNavigate(task);
        Assert.Equal("旅店老闆娘", Dialogue.txtName.Text);
        Assert.False(figure.m_Role.isNavigate);
    }

    /// <summary>The player may look into his bag on the way. Once he has gone on from there, he has nothing to talk about.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoIsMetWaitsUntilWindowsAreClosed(bool goesOn)
    {
        const long task = 100100001;
        var goal = Common.m_Configs.GetTaskByID(task)!.taskNavigate[^1];
        _game.World.Walking.Travel(_game.Player, goal.map, goal.x, goal.y);
        _game.Frames(20);
        _game.Until(() => Singleton<Role>.Instance.isTransfering ? null : _game);
        // The bag is opened before the journey ends, so the talk has to be put off until it is
        // closed.
        _game.Open<UIBagPanelScreen>(new UIBagPanelScreenParam(EUIBagMode.Bag));
        RoleNavigate.Instance.TaskNavigate(task);
        _game.Frames(20);
        Assert.False(IsTalking);
        // Moves the figure one cell off the goal on both axes, which makes the waiting talk
        // pointless.
        if (goesOn)
            Singleton<MainLogic>.Instance.m_MainRoleScript!.m_curPos += Vector2.One;
        GameUIManager.Instance.CloseUI<UIBagPanelScreen>();
        _game.Frames(20);
        Assert.Equal(!goesOn, IsTalking);
    }

    /// <summary>He has reached for his tasks once more, where a talk has just begun, or the window of somebody who has one.</summary>
    [Theory]
    [InlineData(7002, 40, true)]
    [InlineData(7002, 80, false)]
    [InlineData(7008, 40, true)]
    [InlineData(7008, 80, false)]
    public void WhatBeginsAtTheEndOfAWalkIsNotEndedAtOnceByAClickBesideIt(long who, int frames, bool goesOn)
    {
        // The place of the task panel is taken while the map is free, as the hand later presses
        // the same spot with a window above it.
        var tasks = Hand.MiddleOf(_game.Find("taskPanelTaskCtrl"));
        _game.Until(() => Singleton<Role>.Instance.isTransfering ? null : _game);
        var row = Common.m_Configs.GetNpcByID(who)!;
        _game.World.Walking.Travel(_game.Player, row.map, row.x, row.y + 1);
        _game.Frames(20);
        _game.Until(() => Singleton<Role>.Instance.isTransfering ? null : _game);
        _game.Until(() => Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.GetValueOrDefault(who)).ClickRole(true);
        _game.Until(() => GameUIManager.Instance.IsMapCovered ? _game : null);
        // A press 40 frames after the window came must be ignored, and one after 80 frames closes
        // it as usual.
        _game.Frames(frames);
        _game.Window.Hand.Press(tasks);
        _game.Window.Hand.Release();
        _game.Frames(5);
        Assert.Equal(goesOn, GameUIManager.Instance.IsMapCovered);
        // Only 7002 opens a dialogue; 7008 covers the map with another window, so IsTalking is
        // false for him either way.
        Assert.Equal(who == 7002 && goesOn, IsTalking);
    }

    /// <summary>
    /// Closing the question does nothing more, while its No button leads to the shop. In both cases
    /// the pet stays at 0 rebirths and level 5.
    /// </summary>
    [Theory]
    [InlineData("mBtnClose", false)]
    [InlineData("mBtnNo", true)]
    public void WhoDeclinesAPetsRebirthKeepsItAsItIs(string button, bool goesToShop)
    {
        const long teacher = 7007, rebirth = 100021;
        _game.World.Pets.Give(_game.Player, Common.m_Configs.Monster[0], 5);
        TalkTo(teacher);
        // The answer is built by hand, so the choice of a pet can be handed to it directly,
        // without the selection window. The test therefore destroys it itself.
        var answer = new DialogButton(GameUIManager.Instance.GetUI<UINPCDialogScreen>()!, Dialogue.btnFunc,
            new(teacher, rebirth, 0, rebirth, false, 0, 0));
        answer.OnSelectTransmigraPet(-1, 1, false, "");
        _game.Frames(5);
        Assert.Contains("（0 轉 5 級）", _game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text, StringComparison.Ordinal);
        _game.Click($"UIConfirmMsgBox/{button}");
        _game.Frames(30);
        Assert.Equal((0, 5), (_game.Player.Pets[1].trans, _game.Player.Pets[1].level));
        Assert.Equal(goesToShop, GameUIManager.Instance.IsHasUI<UIStoreScreen>());
        answer.DestroyScreen();
    }

    [Fact]
    public void TakesInOnlyPetsThatAreAllWanted()
    {
        const long keeper = 7013, line = 5022;
        var kinds = Common.m_Configs.Monster;
        foreach (var (i, level) in new[] { 40L, 0, 90 }.Index())
        {
            // Give gets a level of at least 1, and the wanted level is then written over it. So
            // pets 1, 2 and 3 have levels 40, 0 and 90; their keys begin at 1.
            _game.World.Pets.Give(_game.Player, kinds[i], Math.Max(1, level));
            (_game.Player.Pets[i + 1].level, _game.Player.Pets[i + 1].status) = (level, (long)PetStatus.REST);
            _game.Player.Send(new Pet_PetInfo.request { petInfo = _game.Player.Pets });
        }

        _game.Frames(5);
        TalkTo(keeper);
        var answer = new DialogButton(GameUIManager.Instance.GetUI<UINPCDialogScreen>()!, Dialogue.btnFunc,
            new(keeper, line, 0, line, false, 0, 0));
        Assert.Equal(Text(TextId.RecyclingGives, Names(1), $"[{NameOf(2022)}X2]\n"),
            answer.GetPetRecycleText([Singleton<Role>.Instance.petInfos[1]], Common.m_Configs.GetNpcScriptByID(line)!));

        // Of a long list only some are named, followed by the number of all. Pet 3, with level 90,
        // is named first although it was passed last.
        Assert.EndsWith(Text(TextId.AmongPets, 5), Names(1, 1, 1, 1, 3));
        Assert.StartsWith(Names(3), Names(1, 1, 1, 1, 3));

        // Pet 2, with level 0, isn't wanted, and one such pet stops the whole trade: all three
        // stay.
        Choose("1,2,3", Text(TextId.SomePetsNotWanted), "mBtn");
        Assert.Equal(3, _game.Player.Pets.Count);

        // Pet 1 alone brings two of item 2022, and pet 3 adds one to three of item 2023.
        // Afterwards only pet 2 is left.
        Choose("1,3", Text(TextId.RecyclingGives, Names(1, 3), $"{NameOf(2022)} × 2\n{NameOf(2023)} × 1-3\n"), "mBtn");
        Assert.Equal([2L], Singleton<Role>.Instance.petInfos.Keys);
        Assert.Equal(2, Singleton<ItemLogic>.Instance.GetItemCount(2022, 0));
        answer.DestroyScreen();

        static string NameOf(long item) => Singleton<ItemLogic>.Instance.GetItemName(item);
        static string Names(params long[] pets) =>
            Singleton<PetLogic>.Instance.GetNamesAndLevels(pets.Select(index => Singleton<Role>.Instance.petInfos[index]));

        // Hands over the pets as the selection window would, by their keys with commas between,
        // then checks the message and presses the given button.
        void Choose(string pets, string told, string button)
        {
            answer.OnSelectPet(-1, -1, false, pets);
            _game.Frames(5);
            // The box shows its text in the player's script, so the expected text is converted in
            // the same way.
            Assert.Equal(LanguageUtil.InOwnScript(told), _game.Find("UIConfirmMsgBox/mTxtContent").Get<Label>()!.Text);
            _game.Click("UIConfirmMsgBox/" + button);
            _game.Frames(5);
        }
    }
}
