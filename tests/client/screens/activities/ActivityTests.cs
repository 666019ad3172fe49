/*
 * Runs the client's windows against a game world in the same process and checks daily sign-in,
 * errands, quiz, activity points, the pet contest and the gifts for newcomers. Tests act through
 * clicks or client messages, or change the world directly, then run frames so that the answer
 * reaches the client. The world reads its time from _now. Pass moves it and sends a heartbeat,
 * while a bare change of _now leaves the client to find out by itself. Me and Held show what the
 * client knows, whereas _game.Player is the world's side of the same player.
 */
namespace Tests;

/// <summary>What the game offers every day, from the window to the server and back.</summary>
public sealed class ActivityTests : IDisposable
{
    private const long Day = 86400;

    private readonly Rig _game = new();
    /// <summary>
    /// Noon where the server counts its days, since its midnight falls at 16:00 UTC. Half a day
    /// forward is thus exactly the next day, which the tests of signing rely on.
    /// </summary>
    private long _now = new DateTimeOffset(2027, 3, 9, 4, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    public ActivityTests()
    {
        // The world gets a function that reads the field, not a number, so later changes of _now
        // take effect at once. Pass(0) then tells the client this time before a window opens.
        _game.World.Now = () => _now;
        Pass(0);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The client's copy of the player, filled by what the server sends. After a change to
    /// _game.Player, frames must run before it shows here.
    /// </summary>
    private static RoleAttr Me => Singleton<Role>.Instance.roleAttr;

    [Fact]
    public void AGoalForNewcomersLeadsToTheNextChapter()
    {
        Me.nowPos = new() { x = 1, y = 1 };                                // not beside its giver
        _game.Open<UIHuoDongScreen>();
        var goals = (UIHuoDongCtrl)GameUIManager.Instance.GetUI<UIHuoDongScreen>()!.ctrl!;
        goals.itemCtrls[2].btn.Clicked.Raise();
        Assert.Equal(100100001, _game.Sent<Task_Transfer.request>().taskId);
    }

    /// <summary>From the map to the page, as long as something waits there, and again the next day.</summary>
    [Fact]
    public void ADotLeadsToWhatTheDayBrings()
    {
        _game.World.Levels.Set(_game.Player, 40);
        _game.Frames(10);
        var dot = _game.Find("btnActivity/dot");
        Assert.True(dot.Active);
        // The pair tells which page the window chose, sign-in first and activity second. Sign-in
        // still waits here, so it comes up. Once it is signed and 40 points are reached, the other
        // page does.
        Assert.Equal((true, false), Opened());
        _game.Click("Signin/reuse/btn");
        _game.Frames(10);
        Assert.False(dot.Active);

        _game.World.Days.SetActive(_game.Player, 40);
        _game.Frames(10);
        Assert.True(dot.Active);
        Assert.Equal((false, true), Opened());
        _game.Click("DayActive/btnInfos");
        _game.Frames(10);
        Assert.False(dot.Active);
        Pass(Day);
        Assert.True(dot.Active);

        (bool, bool) Opened()
        {
            // An open window would keep its page, so it is closed first and has to choose anew.
            GameUIManager.Instance.CloseUI<UIActivityScreen>();
            _game.Click("btnActivity");
            var window = (UIActivityCtrl)_game.Until(GameUIManager.Instance.GetUI<UIActivityScreen>).ctrl!;
            _game.Frames(10);
            var page = (window.togSignin.IsOn, window.togActive.IsOn);
            // The dots on the tabs must agree with the page chosen: the page that opens has one
            // and the other has none.
            Assert.Equal(page, (window.tishiSignin.GetActiveEx(), window.tishiActive.GetActiveEx()));
            return page;
        }
    }

    [Fact]
    public void TheOwnRowOfThePetContestIsMarked()
    {
        const int level = 140, enter = 3;
        // The kind of pet is taken from the contest's own requirements, so the entry stays valid
        // if the configuration names another.
        var pet = _game.World.Pets.Give(_game.Player, Common.m_Configs.GetMonsterByID(Common.m_Configs.GetActivityByID(1)!.need[0].petId)!,
            level);
        pet.trans = 1;
        // The entry goes straight to the world without a window. It has to come before the window
        // is opened, so that the ranking already holds the player's row.
        _game.World.Receive(_game.Player, new Other_GetActivityRank.request { action = enter, petIndex = pet.petIndex }, null);
        _game.Open<UIActivityScreen>();
        _game.Click("togPet");
        _game.Frames(10);
        // Single demands exactly one row with a visible mark, so marking every row fails as much
        // as marking none.
        var row = Assert.Single(_game.Find("Pet/topList").AllDown<UIActivityPetItemCtrl>(hidden: false), row => row.mine.Node.Active);
        Assert.Equal(Me.name, row.txtName.Text);
    }

    /// <summary>Nobody asks beginners for what lives or is sold far away.</summary>
    [Fact]
    public void TasksOfTheDayNameWhatIsWithinReach()
    {
        var (me, data, places) = (_game.Player, DataManager.Instance, new HashSet<string>());
        me.Role.level = 3;
        // Tasks are drawn anew for each day, so forty days gather a broad sample of places in one
        // set.
        for (var day = 0; day < 40; day++)
        {
            _now += Day;
            _game.World.Receive(me, new NewRoleWTask_GetTaskInfo.request(), null);
            // Needs of type 2 are pets and lead to where they live. The others are goods, for
            // which the first line of the seller's text is the place.
            foreach (var need in me.DayTasks.Values.SelectMany(task => task.needList!))
                places.Add(need.type == 2 ? data.GetPetHome(need.id) : data.GetSeller(need.id).Split('\n')[0]);
        }

        // The near places must turn up, which also shows that the sample isn't empty. Other places
        // may appear too, as long as none of the far ones below is among them.
        Assert.Superset(new HashSet<string> { "微風草原", "晨光鎮" }, places);
        Assert.Empty(places.Intersect(["水晶洞窟", "楓紅山道", "潮歌海岸", "雪見高原", "星落深谷"]));
    }

    /// <summary>A task brings 500 stone coins and a chest. Three dear things at once may cost somewhat more than the coins.</summary>
    [Fact]
    public void TasksOfTheDayDontCostMoreThanTheyBring()
    {
        const int most = 900;
        _game.Player.Role.level = 60;
        for (var day = 0; day < 40; day++)
        {
            _now += Day;
            _game.World.Receive(_game.Player, new NewRoleWTask_GetTaskInfo.request(), null);
            // The lower limit of 1 matters as well: needs without a known price would come out as
            // nothing and slip under the upper limit.
            Assert.All(_game.Player.DayTasks.Values, task => Assert.InRange(Common.m_Configs.CostOf(task.needList!), 1, most));
        }
    }

    /// <summary>
    /// Clicks on a later day and a second click on the same day must change nothing. Of the first
    /// four clicks, only the one on the first cell counts, so one day is signed and one item held.
    /// </summary>
    [Fact]
    public void EachDayIsSignedOnceAndInTurn()
    {
        _game.Open<UIMeiRiQianDaoScreen>();
        Click(2);
        Click(0);
        Click(0);
        Click(1);
        Assert.Equal((1, 1), (Me.everyDayReward.times, Held(2011)));

        // The other window knows of it, and midnight in the server's zone makes a new day.
        _game.Open<UINewMeiRiQianDaoScreen>();
        _game.Frames(5);
        Click(1);
        Assert.Equal(1, Me.everyDayReward.times);
        // Half a day from noon reaches midnight exactly. The second cell, refused just before, can
        // now be signed and brings 10 of lockDenar instead of another item.
        Pass(Day / 2);
        Click(1);
        Assert.Equal((2, 1, 10), (Me.everyDayReward.times, Held(2011), Me.lockDenar));
    }

    [Fact]
    public void TheNextDayCanBeSignedAtMidnightBeforeTheEyesOfThePlayer()
    {
        // Two seconds before the server's midnight. The three seconds added later carry the clock
        // one second past it.
        _now = new DateTimeOffset(2027, 3, 9, 15, 59, 58, TimeSpan.Zero).ToUnixTimeSeconds();
        Pass(0);
        _game.Open<UINewMeiRiQianDaoScreen>();
        _game.Frames(5);
        Click(0);
        var title = GameUIManager.Instance.uiRoot.AllDown<UISigninItemCtrl>(hidden: false)
            .First(cell => cell.screenBase is UISigninItemScreen { Index: 1 }).txtTitle;
        // The second cell says tomorrow as long as the first day lasts. The same label object is
        // read again later, so the open window itself has to change it.
        Assert.Equal(Text(TextId.SignInTomorrow), title.Text);
        _now += 3;                                                         // which the client's clock hasn't heard of yet
        _game.Frames(5);
        Assert.Equal(Text(TextId.SignInToday), title.Text);
    }

    [Fact]
    public void ThePetContestEndsAndBeginsAnewBeforeTheEyesOfThePlayer()
    {
        // Three seconds before the contest ends at 13:00 UTC. Adding 4 seconds goes just past the
        // end, and 3 hours more reach 16:00:01, the next day of the server, when the contest runs
        // again.
        _now = new DateTimeOffset(2027, 3, 9, 12, 59, 57, TimeSpan.Zero).ToUnixTimeSeconds();
        Pass(0);
        var page = ((UILianCongHuoDongCtrl)_game.Open<UILianCongHuoDongScreen>().ctrl).petCtrl;
        _game.Frames(5);
        Assert.False(page.imgEnd.GetActiveEx());
        _now += 4;
        // Sixty frames of 0.1 seconds let six seconds go by for the client as well, more than the
        // four by which the world's clock moved.
        _game.Frames(60, seconds: 0.1);
        Assert.True(page.imgEnd.GetActiveEx());
        _now += 3 * 3600;
        _game.Frames(5);
        Assert.False(page.imgEnd.GetActiveEx());
    }

    [Fact]
    public void ChestsOpenOnceTheirDaysAreSigned()
    {
        // Passing the day belongs to the loop's step, so each round asks for the chest of seven
        // days first and signs afterwards. Even on the seventh day the chest is asked for one
        // signing too early.
        for (var day = 1; day <= 7; day++, Pass(Day))
        {
            Send(() => ClientSendProtocolMsg.SendRoleEveryDayReward(-1, 7, 0));
            Send(() => ClientSendProtocolMsg.SendRoleEveryDayReward(day, 0, 0));
        }

        // Counted after the seven signings, so that what they brought isn't taken for the contents
        // of the chest.
        var before = Held(2012);
        Send(() => ClientSendProtocolMsg.SendRoleEveryDayReward(-1, 7, 0));
        Send(() => ClientSendProtocolMsg.SendEveryDayRewardGetExtra(7, 0));
        // The chest is asked for by two different messages, yet it may be noted once and bring two
        // items in all.
        Assert.Equal([7], Me.everyDayReward.extra);
        Assert.Equal(before + 2, Held(2012));

        _game.Open<UIMeiRiQianDaoScreen>();
        _game.Click("togBox1");
        _game.Until(() => GameUIManager.Instance.uiRoot.AllDown<Label>(hidden: false)
            .Find(label => label.Text.Contains(Text(TextId.ChestOpenedAlready), StringComparison.Ordinal)));
    }

    [Fact]
    public void AnErrandTakesWhatItAsksForAndPaysOnce()
    {
        _game.Open<UIActivityScreen>();
        AcceptErrandFor(1);
        _game.Click("btnJoin");
        // The first click comes with empty hands and must neither count the errand nor pay for it.
        Assert.Equal((0, 0), (Me.randTaskTimes, Held(2013)));

        // The list is kept because Me.randTaskId holds the next errand once this one is paid,
        // while the check below asks about the items of the old one.
        var wished = Me.randTaskId!;
        wished.ForEach(id => _game.World.Bag.Give(_game.Player, id, 1));
        _game.Frames(40);
        var stones = Me.stone;
        _game.Click("btnJoin");
        // Handing in counts one errand, brings one item and 500 stone. The stone is compared with
        // the amount read just before the click, so earlier income doesn't matter.
        Assert.Equal((1, 1, stones + 500), (Me.randTaskTimes, Held(2013), Me.stone));
        Assert.All(wished, id => Assert.Equal(0, Held(id)));
        // The next one comes by itself.
        _game.Frames(3);
        Assert.NotEmpty(Me.randTaskId!);
        // The number stands between markup tags, so the angle brackets make sure that the whole of
        // it is 01 and not part of a longer one.
        Assert.Contains(">01<", _game.Find("txtProgress").Get<Label>()!.Text, StringComparison.Ordinal);
    }

    [Fact]
    public void NoPetIsHandedInForAnErrandOfYesterday()
    {
        _game.Open<UIActivityScreen>();
        AcceptErrandFor(2);
        // An errand of kind 2 asks for a pet, and its two numbers describe the one wanted. Giving
        // just that pet makes it appear for selection.
        _game.World.Pets.GiveFree(_game.Player, Me.randTaskId![0], Me.randTaskId[1]);
        _game.Frames(3);
        _game.Click("btnJoin");
        _game.Click("togClick");
        _game.Click("btnSelect");
        _game.Until(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>);
        // The day changes while the question is still open. The player must be told that the
        // errand is over, and the question must be gone, so that it can't be confirmed any more.
        Pass(Day);
        _game.Until(() => GameUIManager.Instance.uiRoot.AllDown<Label>(hidden: false)
            .Find(label => label.Text.Contains(Text(TextId.EntrustIsOver), StringComparison.Ordinal)));
        Assert.Null(GameUIManager.Instance.GetUI<UIConfirmMsgBoxScreen>());
    }

    [Fact]
    public void AllThatAnErrandAsksForSetsOutFromItsList()
    {
        var starts = new List<float>();
        Action<Image> note = icon => starts.Add(icon.Node.Position.Y);
        // Listening starts before the errand is accepted, or the first icons would be missed. The
        // manager is shared by the whole client, so the listener is taken off before the
        // assertions, which may end the test.
        EventManager.OnWeiTuoImg.AddEventListener(note);
        _game.Open<UIActivityScreen>();
        AcceptErrandFor(1);
        _game.Frames(3);
        EventManager.OnWeiTuoImg.RemoveListener(note);
        Assert.True(starts.Count > 1);
        // Each icon's own Y must lie within 3 units of zero. More than one is required above,
        // since a single icon couldn't show that the later ones start in place as well.
        Assert.All(starts, start => Assert.InRange(start, -3, 3));
    }

    [Fact]
    public void AnErrandEndsWithItsDay()
    {
        _game.Open<UIMeiRiWeiTuoScreen>();
        _game.Click("btnAccept");
        _game.Find("Run");
        Pass(Day);
        // After the change of day the same button must serve again. Client and world then have to
        // hold the same new errand, and it must not be empty.
        _game.Click("btnAccept");
        Assert.Equal(_game.Player.Role.randTaskId!, Me.randTaskId!);
        Assert.NotEmpty(Me.randTaskId!);
    }

    [Fact]
    public void TheQuizEndsWithOnePrizeAndStartsAnewTheNextDay()
    {
        const int questions = 8;
        _game.Open<UIActivityScreen>();
        _game.LoseTheLine(() => _game.Click("togQuestion"));
        _game.Click("start");
        // The order in which the answers stand on the page. Losing the line again and again must
        // not shuffle them or bring another question.
        var order = Answers();
        Assert.NotEmpty(order);
        for (var i = 0; i < 8; i++)
        {
            // Earning a coin changes the player in each round, so the line is lost with something
            // new under way and not in an idle game.
            _game.World.Bag.Earn(_game.Player, (ECurrecyType.Stone, 1));
            _game.LoseTheLine();
            Assert.Equal(order, Answers());
        }

        for (var i = 0; i < questions; i++)
        {
            // The first entry of the configuration is the right answer, wherever it stands on the
            // page. A cell's index is the larger of the entry's txt and img, so that value finds
            // the cell to click.
            var right = Common.m_Configs.GetAnswerByID((int)Me.questionTimes.no)!.answerInfo[0];
            var cells = GameUIManager.Instance.GetUI<UIActivityScreen>()!.ctrl.Node.AllDown<UICommonQuestion>(hidden: false);
            var cell = cells.First(c => ((UICommonQuestionParam)c.screenBase!.param!).index == Math.Max((long)right.txt, right.img));
            var before = cell.txtContent.Color;
            _game.Window.Click(cell.btn.Node);
            _game.Frames(3);
            Assert.NotEqual(before, cell.txtContent.Color);
            // After the right answer the others are clicked as well, and the right one again. Only
            // one cell may have changed colour in the end, so a later click can't be taken for a
            // second answer.
            foreach (var late in cells)
            {
                _game.Window.Click(late.btn.Node);
                _game.Frames(2);
            }

            Assert.Single(cells, c => c.txtContent.Color != before);
            _game.Click("btnNext");
        }

        // times counts the question being asked, starting at 1, so eight answers leave it at 9
        // while rightTimes is 8. One more answer sent after the end must not raise the prize of 3.
        Assert.Equal((questions + 1, questions, 3), (Me.questionTimes.times, Me.questionTimes.rightTimes, Held(2021)));
        Send(() => ClientSendProtocolMsg.SendRoleEveryDayQuestion(Me.questionTimes.no, 1, 0));
        Assert.Equal(3, Held(2021));
        // The new day has to restart the quiz both on the open page and, further down, on a page
        // that was hidden at midnight and is shown again later.
        Pass(Day);
        Assert.Equal((1, 0), (Me.questionTimes.times, Me.questionTimes.rightTimes));
        _game.Click("togSignin");
        Pass(Day);                                                         // while another page is shown
        _game.Click("togQuestion");
        _game.Frames(3);
        Assert.Equal(1, Me.questionTimes.times);

        List<long> Answers() => [.. GameUIManager.Instance.GetUI<UIActivityScreen>()!.ctrl.Node.AllDown<UICommonQuestion>(hidden: false)
            .Select(cell => ((UICommonQuestionParam)cell.screenBase!.param!).index)];
    }

    /// <summary>
    /// The limit is thirty days from Since, so 29 and 31 lie on either side of it. Past it the
    /// button is hidden, the text says that the time is over, and the server refuses the gift even
    /// if it is asked for directly.
    /// </summary>
    [Theory]
    [InlineData(29, true)]
    [InlineData(31, false)]
    public void NewcomersHaveAMonthForTheirGift(int days, bool isOffered)
    {
        _game.Player.Since = _now;
        // Asked for before the three tasks are finished, the gift must not come, however much time
        // is left.
        Send(() => ClientSendProtocolMsg.SendRoleLevelActivityGetReward(1, 0));
        Assert.Equal(0, Held(71255));
        _game.Player.Role.finishTasks = [2035, 2036, 2037];
        Pass(days * Day);
        var window = (UIHuoDongCtrl)_game.Open<UIHuoDongScreen>().ctrl;
        _game.Frames(10);
        Assert.Equal(isOffered, window.btnLinQu.GetActiveEx());
        Assert.Equal(isOffered, window.txtTime.Text != Prompts.Text(TextId.NewcomersTimeIsOver));
        Send(() => ClientSendProtocolMsg.SendRoleLevelActivityGetReward(1, 0));
        Assert.Equal(isOffered ? 1 : 0, Held(71255));
        Assert.False(isOffered && window.btnLinQu.Interactable);           // and once only
        var other = (UINewHuoDongCtrl)_game.Open<UINewHuoDongScreen>().ctrl;
        _game.Frames(10);
        Assert.EndsWith(Timer.ConvertUnixTimeToString(_game.Player.Since + 30 * Day), other.txtTime.Text);
    }

    /// <summary>The handbook doesn't know every kind that is given away.</summary>
    [Fact]
    public void ThePetForNewcomersCanBeLookedAt()
    {
        ((UIHuoDongCtrl)_game.Open<UIHuoDongScreen>().ctrl).petCtrl.btnBg.Clicked.Raise();
        _game.Frames(10);
        var shown = GameUIManager.Instance.GetUI<CommonPetInfoScreen>()?.ctrl as CommonPetInfoCtrl;
        Assert.Equal("星輝龍", shown?.petCtrl.txtName?.Text);
    }

    /// <summary>
    /// The window stays open throughout, so its button must wake up by itself once the three lines
    /// of tasks are ended. The goals above it then have nothing left to click.
    /// </summary>
    [Fact]
    public void TheGiftForNewcomersOpensWithTheLastTask()
    {
        _game.Player.Since = _now;
        var window = (UIHuoDongCtrl)_game.Open<UIHuoDongScreen>().ctrl;
        _game.Frames(10);
        Assert.False(window.btnLinQu.Interactable);
        foreach (var line in new[] { 2035, 2036, 2037 })
            _game.World.Tasks.EndLine(_game.Player, line);
        _game.Frames(10);
        Assert.DoesNotContain(window.itemCtrls, task => task.btn.Interactable);
        Assert.True(window.btnLinQu.Interactable);
    }

    [Fact]
    public void RewardsOutOfReachAreGrey()
    {
        _game.Open<UIActivityScreen>();
        _game.Click("togActive");
        _game.World.Days.SetActive(_game.Player, 80);
        _game.Frames(3);
        var page = ((UIActivityCtrl)GameUIManager.Instance.GetUI<UIActivityScreen>()!.ctrl!).DayActive;
        // An icon with a material set is drawn grey. With 80 points the first two rewards are
        // within reach and the other three are not.
        Assert.Equal([false, false, true, true, true], page.CommonItems.Select(item => item.imgIcon.Material != null));
    }

    [Fact]
    public void PointsCountWhatIsDoneAndBuyEachRewardOnce()
    {
        // 10 for coming in, 10 for meals and 20 for the quiz.
        _game.World.Bag.Give(_game.Player, 2001, 9);
        _game.Frames(3);
        // Nine rounds go beyond the five meals that count, so the rest must add nothing. In the
        // quiz the first round sends -1 to begin and the other eight answer its questions.
        for (var i = 0; i < 9; i++)
        {
            // Health is set to 1 each time so that there is something for the next meal to
            // restore.
            _game.Player.Role.hp = 1;
            Send(() => ClientSendProtocolMsg.SendItemUse(Singleton<Role>.Instance.itemInfos.First().Key, 1, 1003, 0, null, false));
            Send(() => ClientSendProtocolMsg.SendRoleEveryDayQuestion(i == 0 ? -1 : Me.questionTimes!.no, 1, 0));
        }

        Assert.Equal(40, Me.active!.times);
        _game.Open<UIMeiRiHuoYueScreen>();
        _game.Frames(3);
        _game.Click("yueItemCtrls/btn");
        // The reward at 40 was just taken by the click, and the one at 80 is out of reach with 40
        // points. Neither message may add to the two items held.
        Send(() => ClientSendProtocolMsg.SendRoleActive(40, 0));
        Send(() => ClientSendProtocolMsg.SendRoleActive(80, 0));
        Assert.Equal(2, Held(2011));
        Assert.Equal([40], Me.active.extra);
    }

    [Fact]
    public void SourcesOfPointsTellHowMuchOfThemIsDone()
    {
        _game.Open<UIActivityScreen>();
        _game.Click("togActive");
        (string, bool) Meals()
        {
            var cell = GameUIManager.Instance.uiRoot.AllDown<UIDayActiveItemCtrl>(hidden: false)
                .First(cell => cell.Name.Text == DataManager.Instance.GetDateActivityName((long)Feat.Meals));
            // The last five characters are the count, such as "4 / 5". The check would need
            // another length if either number had two digits.
            return (cell.Info.Text[^5..], cell.done.Active);
        }

        _game.World.Days.Achieve(_game.Player, Feat.Meals, 4);
        _game.Frames(3);
        Assert.Equal(("4 / 5", false), Meals());
        _game.World.Days.Achieve(_game.Player, Feat.Meals);
        _game.Frames(3);
        Assert.True(Meals().Item2);
        // The clock moves without a heartbeat, so the count has to go back to zero in the open
        // window without the player doing anything.
        _now += Day;
        _game.Frames(3);
        Assert.Equal(("0 / 5", false), Meals());
    }

    /// <summary>
    /// Asks the client's bag, not the world's, so a reward counts in these tests once the news of
    /// it has arrived.
    /// </summary>
    private int Held(long item) => Singleton<ItemLogic>.Instance.GetItemCount(item, 0);

    /// <summary>
    /// The heartbeat brings the new time to the client. Pass(0) leaves the clock alone and just
    /// lets the client catch up after _now was set directly.
    /// </summary>
    private void Pass(long seconds)
    {
        _now += seconds;
        Send(() => ClientSendProtocolMsg.SendSystemHeart(0));
    }

    /// <summary>
    /// The kind of errand is drawn by the server, so the world's list is emptied and another errand
    /// asked for until the wanted kind comes up. The kind must be one that can be drawn, or the
    /// loop won't end. If the client already has it, nothing is sent.
    /// </summary>
    private void AcceptErrandFor(int kind)
    {
        while (Me.randTaskType != kind)
        {
            _game.Player.Role.randTaskId = [];
            Send(() => ClientSendProtocolMsg.SendRoleRandTask(1, 0, 0));
        }
    }

    /// <summary>
    /// Three frames give the message time to reach the world and the answer time to come back, so
    /// callers can check the result in the next line.
    /// </summary>
    private void Send(Action request)
    {
        request();
        _game.Frames(3);
    }

    /// <summary>
    /// Finds the sign-in cell by the index in its screen, counted from 0, and not by its place in
    /// the tree. If the cell's button is hidden nothing is clicked, which is how tests can try a
    /// day that can't be signed. A missing cell makes First throw.
    /// </summary>
    private void Click(int index)
    {
        var cells = GameUIManager.Instance.uiRoot.AllDown<UISigninItemCtrl>(hidden: false).Where(c => c.Node.ActiveInTree).ToList();
        var button = cells.First(c => c.screenBase is UISigninItemScreen { Index: var at } && at == index).btn;
        if (button.Node.Active)
            _game.Window.Click(button.Node);
        _game.Frames(3);
    }
}
