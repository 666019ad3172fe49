/*
 * Runs a lottery board as a state machine kept in lotteyType. Draw goes from start to lottery and
 * asks the server; OnLotteryBegin passes the prizes to the board, and OnflyLottery counts them
 * until listCount is reached and the state becomes Double. From there Get ends the round, or
 * Double leads to bigSmall and Guess to shaizi; a right guess returns to Double, a wrong one to
 * start. Arrange changes state and buttons together. Delayed steps, flights and copied icons
 * belong to _round, which ends with the next Draw or the closing of the screen.
 */
namespace Client;

public enum lotteyType { start, lottery, Double, bigSmall, shaizi }

public class UILotteryCtrl : UICtrlBase
{
    public ButtonBase btnLottery, btnLog, btnKnapsack, btnOne, btnTen, btnDouble, btnGet, btnBig, btnSmall, tips;
    public List<UILotteryGiftCtrl> items = [];
    public UILotteryStartCtrl startCtrl;
    public ReuseLayout reuseLayout;
    public Label result, txtTime, txtOne, txtTen, txtJD;
    public Image image, point, imgJD;
    public Node layout, timeObj;

    /// <summary>The lights round the board: "shanquan" while ten prizes are drawn, "meideng" when they go out.</summary>
    public Animator beijing, deng;
}

/// <summary>Prizes for tickets, and a die on which all of them can be staked.</summary>
public class UILotteryScreen() : Screen<UILotteryCtrl>(UIConst.UILottery)
{
    /// <summary>
    /// The action that takes the stake. An answer carrying it is no guess, and OnLotteryBigOrSmall
    /// passes it over.
    /// </summary>
    private const long Collect = 3;
    private const int StripLength = 15, SecondsToChoose = 30, HighestSmall = 3;
    private const float LongestSilence = 10;

    private List<LotteryDefine> lotterys = [];
    private List<UILotteryGiftScreen> giftScreens = [];
    /// <summary>
    /// The stake of this round: the prizes in the order in which they fly to the strip, and after a
    /// right guess the list from the answer.
    /// </summary>
    private List<LotteryRewardInfo> imgs = [];
    private UILotteryStartScreen startScreen;
    private Rows<LotteryRewardInfo?> _strip;
    private readonly Scope _round = new();
    private CountDown _clock;
    /// <summary>
    /// How many prizes the last answer brought. The round goes on when imgs holds as many.
    /// </summary>
    private int listCount;
    /// <summary>
    /// True from the request until the answer, the time limit or InitButton, whichever comes first.
    /// </summary>
    private bool _isAwaiting;

    /// <summary>How a guess has ended for which the die still rolls.</summary>
    private bool? _outcome;

    public lotteyType lotteyType { get; private set; }

    public override void OnClickMask() { }

    /// <summary>
    /// FindIndex gives -1 for an id without a row, which becomes NoCell here.
    /// </summary>
    public int GetGiftIndex(long id) => lotterys.FindIndex(row => row.ID == id) is >= 0 and var at ? at : LotteryBoard.NoCell;

    /// <summary>The round is over on the screen.</summary>
    public void InitButton()
    {
        // A clock left running would call Get for a round that is over.
        _clock.Stop();
        _isAwaiting = false;
        imgs = [];
        ShowStrip();
        ShowLottery();
        Arrange(lotteyType.start);
        m_Ctrl.result.SetActiveEx(false);
    }

    protected override void Open()
    {
        Now.Own(Leave);
        _clock = new(left => m_Ctrl.txtTime.Text = Text(TextId.SecondsLeft, left));
        Now.Own(_clock.Stop);
        Now.Own(() => _round.End());
        ShowWords();
        (lotterys, imgs) = (LotteryBoard.Rows, []);
        startScreen = m_Ctrl.startCtrl.Use<UILotteryStartScreen>(new UILotteryStartScreenParameter(m_Ctrl.items));
        giftScreens = [.. m_Ctrl.items.Select(item => item.Use<UILotteryGiftScreen>())];
        // Cell n takes row n. GetGiftIndex returns an index into lotterys that is used on
        // giftScreens, so both lists must keep the same order.
        foreach (var (cell, row) in giftScreens.Zip(lotterys))
            cell.Updata(row);
        _strip = new(Now, m_Ctrl.reuseLayout, typeof(UILotteryItemScreen), reward => reward ?? new object());
        m_Ctrl.image.SetActiveEx(false);
        m_Ctrl.point.SetActiveEx(false);
        InitButton();
        Listen();
        // The event reports later changes only, so the luck is shown once by a direct call.
        OnRoleInfo(ShownRid);
    }

    /// <summary>Words that are pictures, in the player's script.</summary>
    private void ShowWords()
    {
        var script = LanguageUtil.IsTraditional ? "tn" : "cn";
        // The numbers are positions in huanPi.images; another order in that list would put the
        // words on other pictures.
        foreach (var (slot, words) in new[] { (47, "img_lottery_zhijielingqu"), (52, "img_lottery_lumbo"), (65, "xyz_") })
            m_Ctrl.huanPi.images[slot].image.Sprite = UITool.GetLotterySprite(words + script);
    }

    private void Listen()
    {
        Press(m_Ctrl.btnOne, () => Draw(1), lotteyType.start);
        Press(m_Ctrl.btnTen, () => Draw(10), lotteyType.start);
        Press(m_Ctrl.btnDouble, Double, lotteyType.Double);
        Press(m_Ctrl.btnGet, Get, lotteyType.Double, lotteyType.bigSmall);
        Press(m_Ctrl.btnBig, () => Guess(2), lotteyType.bigSmall);
        Press(m_Ctrl.btnSmall, () => Guess(1), lotteyType.bigSmall);
        Press(m_Ctrl.btnLottery, () => LotteryBoard.BuyTickets<UICommonShopScreen>(ShownRid));
        // No states are given, so this button works at any point of the round.
        Press(m_Ctrl.btnLog, () => Now.Open<UILotteryLogScreen>(isAsycLoad: false));
        Press(m_Ctrl.btnKnapsack, () => Now.Open<UILotteryKnapsackScreen>(isAsycLoad: false));
        PrizeDot.Follow(Now, m_Ctrl.btnKnapsack);
        Press(m_Ctrl.tips, () => Now.Open<UILotteryTipsScreen>(isAsycLoad: false));
        Now.On(EventManager.OnRoleInfo, OnRoleInfo);
        Now.On(EventManager.OnLottery, OnLottery);
        Now.On(EventManager.OnflyLottery, OnflyLottery);
        Now.On(EventManager.OnLotteryLuckey,
            (int gift, int rule, LotteryRewardInfo reward) =>
                giftScreens.ElementAtOrDefault(gift)?.SelectLuckey(rule, reward, m_Ctrl.deng));
        Now.Answer<Lottery_LotteryBegin.response>(OnLotteryBegin);
        Now.Answer<Lottery_LotteryBigOrSmall.response>(OnLotteryBigOrSmall);
        // A change of items can change the number of tickets, which is shown for one draw and for
        // ten.
        Now.Answer<Item_ItemInfo.request>(_ => ShowLottery());
    }

    /// <summary>In other states than these the button is dead, also without a sound.</summary>
    private void Press(ButtonBase button, Action act, params lotteyType[] states) => Now.On(button.Clicked, () =>
    {
        if (states.Length > 0 && !states.Contains(lotteyType))
            return;
        LotterySound.Play("503");
        act();
    });

    private void Leave()
    {
        // Closing in the middle of a round still takes the stake. If the die was rolling,
        // ShowResult will not run any more, so TellOutcome gets the result instead.
        Take();
        LotteryBoard.TellOutcome(_outcome);
        _outcome = null;
        AssetsBundleManager.Instance.UnLoadLotteryAsset();
        SoundBgmManager.Instance.UnloadLotterySoundAsset();
    }

    private void Draw(int times)
    {
        // Checked before anything else, so that without enough tickets neither state nor screen
        // changes.
        if (!LotteryBoard.HasTickets(times, ShownRid))
            return;
        Arrange(lotteyType.lottery);
        // Drops what is left of the round before, so that no late step or icon reaches into this
        // one.
        _round.End();
        m_Ctrl.result.SetActiveEx(false);
        m_Ctrl.point.SetActiveEx(false);
        giftScreens.ForEach(cell => cell.SetSelect(false, null));
        if (times == 1)
            startScreen.Start();
        else
            Flash(true);
        ClientSendProtocolMsg.SendLotteryBegin(times, ShownRid);
        Await();
    }

    private void Flash(bool on)
    {
        giftScreens.ForEach(cell => cell.SetHong(on));
        m_Ctrl.beijing.SetActiveEx(on);
        m_Ctrl.deng.Set("shanquan", on ? 1 : 0);
    }

    /// <summary>The server stays silent when it refuses. The round must not hang on that.</summary>
    private void Await()
    {
        _isAwaiting = true;
        // An answer in time clears the flag and the timer then does nothing. The next Draw ends
        // the timer with _round, so it cannot break off a later round.
        _round.Own(Scheduler.DaleyScheduler(LongestSilence, () =>
        {
            if (!_isAwaiting)
                return;
            Take();
            GiveUp();
        }));
    }

    private void GiveUp()
    {
        Flash(false);
        startScreen.Stop();
        InitButton();
    }

    private void OnLotteryBegin(Lottery_LotteryBegin.response answer)
    {
        // An answer that comes after the time limit, or without a draw from this screen, is not
        // played.
        if (!_isAwaiting || lotteyType != lotteyType.lottery)
            return;
        _isAwaiting = false;
        var rewards = answer.lotteryReward.OrEmpty();
        // Set before any icon flies, since OnflyLottery compares against it.
        listCount = rewards.Count;
        // Four cases: no prize and no luck rule gives up; several draws light all their prizes
        // after a second; a single draw without luck stops at its prize; a single draw with luck
        // plays that rule, even if the list is empty.
        if (rewards.Count == 0 && answer.goodluckyRule == 0)
        {
            GiveUp();
        }
        else if (answer.times != 1)
        {
            _round.Own(Scheduler.DaleyScheduler(1, () =>
            {
                Flash(false);
                rewards.ForEach(reward => OnLottery(GetGiftIndex(reward.targetId), reward));
            }));
        }
        else if (answer.goodluckyRule == 0)
        {
            // The list has at least one prize here, because the first case has taken the empty
            // one.
            startScreen.SetGift(rewards[^1].targetId, rewards[^1]);
        }
        else
        {
            startScreen.GoodLuckey((int)answer.goodluckyRule, [.. rewards]);
        }
    }

    /// <summary>A prize without a cell of its own comes from the middle of the board.</summary>
    private void OnLottery(int gift, LotteryRewardInfo reward)
    {
        if (giftScreens.ElementAtOrDefault(gift) is { } cell)
            cell.SetSelect(true, reward);
        else
            OnflyLottery(reward, m_Ctrl.startCtrl.Node.Position);
    }

    private void OnflyLottery(LotteryRewardInfo reward, Vector3 from)
    {
        imgs.Add(reward);
        var image = _round.Copy(m_Ctrl.image, m_Ctrl.layout);
        image.Sprite = LotteryBoard.IconOf(reward);
        var icon = image.Node;
        icon.Position = from;
        icon.Active = true;
        Ring("506", 1);
        Ring("507", 1.2f);
        var cells = m_Ctrl.reuseLayout.subScreenList.OfType<UILotteryItemScreen>().ToList();
        // The prize has been added already, so Count - 1 is its place: the third flies to cell 2.
        // Prizes beyond the last cell share it: with 15 cells the sixteenth flies to cell 14.
        if (cells.Count > 0)
            _round.Own(Tween.Move(icon, cells[Math.Min(imgs.Count, cells.Count) - 1].GetTransform.Position, 1).Kill);
        // Only the prize that completes the list gets past this, so the next stage is planned
        // once.
        if (imgs.Count != listCount)
            return;
        // A flight takes one second, so the strip is filled half a second after the last landing.
        // The flown icons lie there for one second more before they are destroyed; ToList is
        // needed because that changes Children.
        _round.Own(Scheduler.DaleyScheduler(1.5f, () =>
        {
            ShowDouble();
            ShowStrip();
            _round.Own(Scheduler.DaleyScheduler(1, () => m_Ctrl.layout.Children.ToList().ForEach(flown => flown.Destroy())));
        }));
    }

    private void Ring(string sound, float seconds)
    {
        var id = LotterySound.Play(sound);
        _round.Own(Scheduler.DaleyScheduler(seconds, () => LotterySound.Stop(id)));
    }

    private void ShowDouble()
    {
        Arrange(lotteyType.Double);
        // Making no choice for 30 seconds counts as Get.
        _clock.Start(m_Ctrl, SecondsToChoose, Get);
    }

    private void Double()
    {
        Arrange(lotteyType.bigSmall);
        Face(1);
        m_Ctrl.result.SetActiveEx(false);
        // The 30 seconds start anew for the choice between large and small.
        _clock.Start(m_Ctrl, SecondsToChoose, Get);
    }

    /// <summary>Ends the round: what is at stake goes to the depot.</summary>
    public void Get()
    {
        // The state is start before the request leaves, so the player can draw again without
        // waiting for the answer.
        InitButton();
        Take();
    }

    private void Take() => Now.Asks(() => ClientSendProtocolMsg.SendLotteryBigOrSmall(Collect, ShownRid));

    private void Guess(int half)
    {
        // The clock must not take the stake while the die rolls. The guess is not sent here: half
        // goes to the die window, and the answer arrives in OnLotteryBigOrSmall.
        _clock.Stop();
        Arrange(lotteyType.shaizi);
        m_Ctrl.result.SetActiveEx(false);
        m_Ctrl.point.SetActiveEx(false);
        GameUIManager.Instance.OpenUI<UILotterySaiziScreen>(new UILotterySaiziScreenParameter(half));
    }

    private void OnLotteryBigOrSmall(Lottery_LotteryBigOrSmall.response answer)
    {
        const float untilTheDieRests = 6;
        if (lotteyType != lotteyType.shaizi || answer.action == Collect)
            return;
        // Kept during the six seconds of rolling, so that Leave can still tell it if the screen
        // closes.
        _outcome = answer.isCorrect;
        _round.Own(Scheduler.DaleyScheduler(untilTheDieRests, () => ShowResult(answer)));
    }

    private void ShowResult(Lottery_LotteryBigOrSmall.response answer)
    {
        // The result is shown from here on, so Leave must not tell it again.
        _outcome = null;
        Face(answer.result);
        GameUIManager.Instance.OpenUI<UILotteryResultScreen>(new UILotteryResultScreenParameter(answer.isCorrect ? 1 : 2));
        if (answer.isCorrect)
        {
            ShowDouble();
            // The list in the answer replaces the stake and is not added to it.
            imgs = [.. answer.lotteryReward.OrEmpty()];
            ShowStrip();
        }
        else
        {
            InitButton();
        }

        // Follows the branches because InitButton hides the result. A 3 reads as small, a 4 as
        // large.
        m_Ctrl.result.Text = Text(answer.result > HighestSmall ? TextId.DieIsLarge : TextId.DieIsSmall, answer.result);
        m_Ctrl.result.SetActiveEx(true);
    }

    private void Face(long value)
    {
        m_Ctrl.point.Sprite = UITool.GetLotterySprite("lottery_touzi" + value);
        m_Ctrl.point.SetActiveEx(true);
    }

    /// <summary>
    /// The one place that sets lotteyType. In lottery and shaizi it hides the clock and all the
    /// buttons it governs, because those states wait for an answer and not for a choice.
    /// </summary>
    private void Arrange(lotteyType state)
    {
        lotteyType = state;
        m_Ctrl.btnOne.SetActiveEx(state == lotteyType.start);
        m_Ctrl.btnTen.SetActiveEx(state == lotteyType.start);
        m_Ctrl.btnDouble.SetActiveEx(state == lotteyType.Double);
        m_Ctrl.btnGet.SetActiveEx(state is lotteyType.Double or lotteyType.bigSmall);
        m_Ctrl.btnBig.SetActiveEx(state == lotteyType.bigSmall);
        m_Ctrl.btnSmall.SetActiveEx(state == lotteyType.bigSmall);
        m_Ctrl.timeObj.SetActiveEx(state is lotteyType.Double or lotteyType.bigSmall);
    }

    /// <summary>
    /// Fifteen places whatever the stake: four prizes leave eleven nulls, and a sixteenth prize is
    /// not shown.
    /// </summary>
    private void ShowStrip() => _strip.Show([.. Enumerable.Range(0, StripLength).Select(imgs.ElementAtOrDefault)]);

    private void ShowLottery() =>
        (m_Ctrl.txtOne.Text, m_Ctrl.txtTen.Text) = (StringUtil.GetItemCountAndNum(LotteryBoard.Ticket, 1, ShownRid),
            StringUtil.GetItemCountAndNum(LotteryBoard.Ticket, 10, ShownRid));

    private void OnRoleInfo(long rid)
    {
        // The event also comes for other roles, whose luck does not belong on this screen.
        if (rid == ShownRid)
            LotteryBoard.ShowLuck(Shown, m_Ctrl.imgJD, m_Ctrl.txtJD);
    }
}
