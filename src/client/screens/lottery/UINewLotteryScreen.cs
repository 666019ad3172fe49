/*
 * Lets the player draw prizes for tickets and then stake them on a wheel until they are collected
 * or lost. A draw leads from Draw through MinerDraw to OfferToDouble; a guess leads from Guess
 * through the server's answer and ComeToRest to ShowResult, and from there to another guess or
 * back to InitStart. lotteryType holds the phase and _isAwaiting tells whether an answer is due;
 * answers that don't fit both are dropped. The scopes _answer, _wheel and _gifts hold the time
 * limit, the turning wheel and the clicks on prizes, so that each can be ended alone.
 */
namespace Client;

public enum NewLotteryType { Init, One, Five, DaXiao = 6 }

public class UINewLotteryCtrl : UICtrlBase
{
    public ButtonBase btn1, btn5, btnFanBei, btnLqu, btnDa, btnXiao, btnBuy, btnLog, btnDepot, btnWanf;
    public List<UINewLotteryItemCtrl> lotteryItemCtrls = [];
    public KuangGongCtrl kuangGong;
    public Image imgZhe, imgIcon, imgZhuan, imgZhi, imgBigSmall, imgJD, imgDi, imgJian, imgFan;
    public List<Image> imgGifts = [];
    public List<Label> txtGiftNum = [];
    public Label result, txtJD, txtSy, txtTickets;

    /// <summary>Where several miners dance.</summary>
    public List<Node> transforms = [];
    public Node trans, transLieKai;
}

/// <summary>Miners dig for the prizes of tickets, and a turntable on which all of them can be staked.</summary>
public class UINewLotteryScreen() : Screen<UINewLotteryCtrl>(UIConst.UINewLottery)
{
    /// <summary>
    /// One message carries all three: 1 and 2 are guesses, and 3 takes the prizes instead of
    /// staking them.
    /// </summary>
    private const long Small = 1, Big = 2, Collect = 3;
    private const int SecondsToChoose = 30, HighestSmall = 3, personAngle = 60, Several = 5;
    private const float LongestSilence = 10;

    private readonly Scope _answer = new(), _wheel = new(), _gifts = new();
    private CountDown _clock;
    private MinerDraw _draw;
    private bool _isAwaiting;

    /// <summary>How a guess has ended on which the wheel still turns.</summary>
    private bool? _outcome;

    /// <summary>
    /// Stays One or Five after a draw until the prizes are staked or taken, which keeps a second
    /// draw from starting.
    /// </summary>
    public NewLotteryType lotteryType { get; private set; }
    public bool IsGuessing => _isAwaiting && lotteryType == NewLotteryType.DaXiao;

    public override void OnClickMask() { }

    protected override void Loaded()
    {
        var isTraditional = LanguageUtil.IsTraditional;
        m_Ctrl.imgJian.SetActiveEx(!isTraditional);
        m_Ctrl.imgFan.SetActiveEx(isTraditional);
        Life.Atlas(MinerArt.Atlas);
    }

    protected override void Open()
    {
        Now.Own(Leave);
        // Zip stops at the shorter list, so a pit without a row isn't used.
        var cells = m_Ctrl.lotteryItemCtrls.Zip(LotteryBoard.Rows, (pit, row) => (Cell: pit.Use<UINewLotteryItemScreen>(), Row: row))
            .ToList();
        foreach (var (i, (cell, row)) in cells.Index())
            cell.Updata(row, i);
        // _draw and _clock must exist before InitStart, whose StopAll uses both.
        _draw = new(m_Ctrl, [.. cells.Select(c => c.Cell)]);
        _clock = new(left => m_Ctrl.txtSy.Text = Text(TextId.SecondsLeft, left));
        foreach (var template in new Component[] { m_Ctrl.imgIcon, m_Ctrl.kuangGong, m_Ctrl.imgBigSmall })
            template.SetActiveEx(false);
        LightWheel(false);
        InitStart();
        OnRoleInfo(ShownRid);
        OnItemInfo(ShownRid);

        Now.On(m_Ctrl.btn1.Clicked, () => Draw(NewLotteryType.One, 1));
        Now.On(m_Ctrl.btn5.Clicked, () => Draw(NewLotteryType.Five, Several));
        Press(m_Ctrl.btnFanBei, InitDaXiao);
        Press(m_Ctrl.btnLqu, Take);
        Press(m_Ctrl.btnDa, () => Guess(Big));
        Press(m_Ctrl.btnXiao, () => Guess(Small));
        Press(m_Ctrl.btnBuy, () => LotteryBoard.BuyTickets<UILotteryBuyScreen>(ShownRid));
        Press(m_Ctrl.btnLog, () => Now.Open<UILotteryNewLogScreen>(isAsycLoad: false));
        Press(m_Ctrl.btnDepot, () => Now.Open<UILotteryChangKuScreen>(isAsycLoad: false));
        PrizeDot.Follow(Now, m_Ctrl.btnDepot);
        Press(m_Ctrl.btnWanf, () => Now.Open<UILotteryNewTipsScreen>(isAsycLoad: false));
        Now.On(EventManager.OnRoleInfo, OnRoleInfo);
        Now.On(EventManager.OnItemInfo, OnItemInfo);
        Now.Answer<Lottery_LotteryBegin.response>(OnLotteryBegin);
        Now.Answer<Lottery_LotteryBigOrSmall.response>(OnLotteryBigOrSmall);
    }

    private void Press(ButtonBase button, Action act) => Now.On(button.Clicked, () =>
    {
        LotterySound.Play("503");
        act();
    });

    private void Leave()
    {
        // Sent in whatever phase the screen closes. An outcome that the wheel hasn't shown yet is
        // told next, as ShowResult won't run any more.
        Now.Asks(() => ClientSendProtocolMsg.SendLotteryBigOrSmall(Collect, ShownRid));
        LotteryBoard.TellOutcome(_outcome);
        _outcome = null;
        StopAll();
        _gifts.End();
    }

    private void StopAll()
    {
        StopAwaiting();
        _wheel.End();
        _clock.Stop();
        _draw.End();
    }

    /// <summary>Ready for the next draw.</summary>
    private void InitStart()
    {
        StopAll();
        lotteryType = NewLotteryType.Init;
        m_Ctrl.imgZhe.SetActiveEx(false);
        ShowGifts([]);
        Offer(m_Ctrl.btn1, m_Ctrl.btn5);
    }

    private void Draw(NewLotteryType type, int tickets)
    {
        if (lotteryType != NewLotteryType.Init)
            return;
        LotterySound.Play("503");
        // Without enough tickets the phase is still Init, so the buttons go on working.
        if (!LotteryBoard.HasTickets(tickets, ShownRid))
            return;
        lotteryType = type;
        Offer();
        LightWheel(false);
        m_Ctrl.imgBigSmall.SetActiveEx(false);
        _draw.Begin(tickets, OfferToDouble);
        ClientSendProtocolMsg.SendLotteryBegin(tickets, ShownRid);
        Await();
    }

    private void OnLotteryBegin(Lottery_LotteryBegin.response answer)
    {
        // Drops an answer that comes after the time limit, when Take has already put the phase
        // back to Init.
        if (!_isAwaiting || lotteryType is not (NewLotteryType.One or NewLotteryType.Five))
            return;
        StopAwaiting();
        _draw.Answer(answer.lotteryReward.OrEmpty());
    }

    private void OfferToDouble(List<LotteryRewardInfo> prizes)
    {
        if (prizes.Count == 0)
        {
            InitStart();
            Tip(TextId.NothingDrawn);
            return;
        }

        ShowGifts(prizes);
        LightWheel(true);
        Offer(m_Ctrl.btnFanBei, m_Ctrl.btnLqu);
        // Comes after Offer, which hides imgDi; CountDown shows it again.
        CountDown();
    }

    private void InitDaXiao()
    {
        lotteryType = NewLotteryType.DaXiao;
        Offer(m_Ctrl.btnDa, m_Ctrl.btnXiao, m_Ctrl.btnLqu);
        CountDown();
    }

    private void Take()
    {
        Now.Asks(() => ClientSendProtocolMsg.SendLotteryBigOrSmall(Collect, ShownRid));
        InitStart();
    }

    private void Guess(long half)
    {
        // Otherwise the clock could run out and take the prizes while the guess is under way.
        _clock.Stop();
        Offer();
        m_Ctrl.imgBigSmall.SetActiveEx(false);
        WheelSound("cjj_gun1");
        _wheel.Own(m_Ctrl.Run(Spin()).Stop);
        ClientSendProtocolMsg.SendLotteryBigOrSmall(half, ShownRid);
        Await();
    }

    private IEnumerator Spin()
    {
        const int faster = 10, fastest = 101;
        // Degrees for each frame: 11, 21, 31 and so on up to 101, where it stays. The loop has no
        // end of its own; ending _wheel stops it.
        for (var step = faster + 1; ; step = Math.Min(step + faster, fastest))
        {
            m_Ctrl.imgZhuan.Node.LocalAngles -= new Vector3(0, 0, step);
            yield return null;
        }
    }

    private void OnLotteryBigOrSmall(Lottery_LotteryBigOrSmall.response answer)
    {
        // An answer to Collect has the same type and must not bring the wheel to rest.
        if (!IsGuessing || answer.action == Collect)
            return;
        StopAwaiting();
        _outcome = answer.isCorrect;
        // Ends Spin and its sound first, since Spin and ComeToRest turn the same node.
        _wheel.End();
        _wheel.Own(m_Ctrl.Run(ComeToRest((int)answer.result, () => ShowResult(answer))).Stop);
    }

    /// <summary>After many turns, and at times after a last swing back, the pointer stands on what has come up.</summary>
    private IEnumerator ComeToRest(int result, Action done)
    {
        var (turns, swing) = (Rng.Int(10, 20), Rng.Int(0, 3));
        var wheel = m_Ctrl.imgZhuan.Node;
        // Spin may leave the wheel at any angle, while the targets below count from zero.
        wheel.LocalAngles = default;
        // The goal is 60 times (1 - result) degrees, so -180 for a result of 4. Whole turns aside,
        // swing 0 first goes one place too far, to -240, swing 1 stops one place short, at -120,
        // and swing 2 goes straight to -180. The detours take 3 seconds and 2 more to the goal, as
        // long as the straight turn's 5.
        var sequence = new Sequence()
            .Append(Tween.Turn(wheel, -360 * turns - personAngle * (result - swing switch { 0 => 0, 1 => 2, _ => 1 }), swing == 2 ? 5 : 3)
                .With(Ease.InOutCirc));
        if (swing != 2)
            sequence.Append(Tween.Turn(wheel, personAngle * (1 - result), 2).With(Ease.InOutCirc));
        _wheel.Own(sequence.Kill);
        var roll = WheelSound("cjj_gun1");
        // The two rolling sounds last 3 and 1.9 seconds, so the last sound starts just before the
        // 5 seconds of turning are over.
        yield return Wait.Seconds(3);
        roll();
        roll = WheelSound("cjj_gun2");
        yield return Wait.Seconds(1.9f);
        roll();
        LotterySound.Play("cjj_gun3");
        while (sequence.Running)
            yield return null;
        done();
    }

    private void ShowResult(Lottery_LotteryBigOrSmall.response answer)
    {
        // The result is shown now, so Leave has nothing left to tell.
        _outcome = null;
        GameUIManager.Instance.OpenUI<UILotteryNewResultScreen>(new UILotteryNewResultScreenParameter(answer.isCorrect));
        if (answer.isCorrect)
        {
            // A right guess stays in DaXiao, so the prizes that came with the answer can be staked
            // again. A wrong one clears them through InitStart.
            InitDaXiao();
            ShowGifts(answer.lotteryReward.OrEmpty());
        }
        else
        {
            InitStart();
        }

        // Up to 3 is small, from 4 on large. The text stays in view until the next draw or guess
        // hides imgBigSmall.
        m_Ctrl.result.Text = Text(answer.result <= HighestSmall ? TextId.SmallCame : TextId.LargeCame);
        m_Ctrl.imgBigSmall.SetActiveEx(true);
    }

    private void ShowGifts(List<LotteryRewardInfo> prizes)
    {
        // Drops the clicks of the former prizes, which would otherwise open their details along
        // with those of the new ones.
        _gifts.End();
        foreach (var (i, (slot, number)) in m_Ctrl.imgGifts.Zip(m_Ctrl.txtGiftNum).Index())
        {
            var prize = prizes.ElementAtOrDefault(i);
            // Slots without a prize are hidden, and prizes beyond the last slot aren't shown.
            slot.SetActiveEx(prize != null);
            number.Text = prize == null ? "" : $"{prize.itemNum}";
            if (prize == null)
                continue;
            slot.Sprite = LotteryBoard.IconOf(prize);
            _gifts.On(slot.Node.Get<ButtonBase>()?.Clicked,
                () => UITool.OpenUIItemDetailsScreen(LotteryBoard.ItemOf(prize), null, EUIItemMode.Look, ShownRid));
        }
    }

    private void LightWheel(bool on)
    {
        m_Ctrl.imgZhuan.Sprite = MinerArt.Get(on ? "img_cjj_pan_yes" : "img_cjj_pan_no");
        m_Ctrl.imgZhi.SetActiveEx(on);
    }

    private void CountDown()
    {
        m_Ctrl.imgDi.SetActiveEx(true);
        // If 30 seconds pass without a choice, the prizes are taken.
        _clock.Start(m_Ctrl, SecondsToChoose, Take);
    }

    /// <summary>Only these buttons can be pressed now.</summary>
    private void Offer(params ButtonBase[] offered)
    {
        foreach (var button in new[] { m_Ctrl.btn1, m_Ctrl.btn5, m_Ctrl.btnFanBei, m_Ctrl.btnLqu, m_Ctrl.btnDa, m_Ctrl.btnXiao })
            button.SetActiveEx(offered.Contains(button));
        m_Ctrl.imgDi.SetActiveEx(false);
    }

    /// <summary>The server stays silent when it refuses. Nobody shall dig for ever.</summary>
    private void Await()
    {
        _isAwaiting = true;
        _answer.Own(Scheduler.DaleyScheduler(LongestSilence, () =>
        {
            // Asked before Take, which clears both values behind IsGuessing.
            if (IsGuessing)
                Tip(TextId.GuessTimedOut);
            Take();
        }));
    }

    private void StopAwaiting()
    {
        _isAwaiting = false;
        _answer.End();
    }

    private Action WheelSound(string name)
    {
        var id = LotterySound.Play(name, loop: true);
        // The sound can end in two ways: by the returned action at its proper moment, or with
        // _wheel when the turning is broken off. Stop may therefore be called twice for one id.
        _wheel.Own(() => LotterySound.Stop(id));
        return () => LotterySound.Stop(id);
    }

    private void OnRoleInfo(long rid)
    {
        if (rid == ShownRid)
            LotteryBoard.ShowLuck(Shown, m_Ctrl.imgJD, m_Ctrl.txtJD);
    }

    private void OnItemInfo(long rid)
    {
        if (rid == ShownRid)
            m_Ctrl.txtTickets.Text = $"{LotteryBoard.Tickets(ShownRid)}";
    }
}

public record UILotteryNewResultScreenParameter(bool Result) : ScreenParameter;
public class UILotteryNewResultCtrl : UICtrlBase { public Node win, lose; public ButtonBase btn; }

/// <summary>Whether the guess was right. It goes by itself, or with a click on it.</summary>
public class UILotteryNewResultScreen() : Screen<UILotteryNewResultCtrl, UILotteryNewResultScreenParameter>(UIConst.UILotteryNewResult)
{
    private const float Seconds = 8;

    public override void OnClickMask() { }

    protected override void Open()
    {
        Now.On(m_Ctrl.btn.Clicked, CloseSelf);
        // A missing parameter counts as a wrong guess.
        var isRight = m_Param?.Result == true;
        (m_Ctrl.win.Active, m_Ctrl.lose.Active) = (isRight, !isRight);
        LotterySound.Play(isRight ? "cjj_win" : "cjj_lose");
        Now.Own(Scheduler.DaleyScheduler(Seconds, CloseSelf));
    }
}
