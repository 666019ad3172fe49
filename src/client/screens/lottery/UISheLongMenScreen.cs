/*
 * Leads the table through its phases: sitting down, getting ready, the ante, a draw of one card
 * for who begins, two cards for each seat, then the turns. Timers and random waits move the other
 * seats; the player's moves by button or when the clock runs out. Seats report each step, WhenAll
 * counts the reports, and the last one starts the next phase. During the turns chaozuoPlayerScreen
 * replaces the counter, and OnChaoZuo moves it along longMenFaPaiScreens. NextRound starts again
 * at getting ready, with the pot and the remaining deck kept.
 */
namespace Client;

public enum ShenLongMenType { ZuoXia, ZhunBei, XiaZhu, XianShou, JiXu, FaPai, KanPai }

public class UISheLongMenCtrl : UICtrlBase
{
    public List<UISheLongMenPlayer> playerctrls = [];
    public Label txtFanghao, txtKanPai, txtJiangchi, txtTishi, txtJishi;
    public Image imgJishi, pai, imgXian, imghuoBi, jianchiHuobi;
    public ButtonBase btnZuoXia, btnZhunBei, btnXiaZhu, btnJixu, btnBuYao, btnKanPai, btnNext;
    public Node paiXu, transhuoBi;
}

/// <summary>
/// Eight seats, a common pot, and a gate of two cards for each. The coins are the table's own: nothing is kept when it closes.
/// </summary>
public class UISheLongMenScreen() : Screen<UISheLongMenCtrl>(UIConst.UISheLongMen, "uispr_gantry")
{
    public const int ZongJishi = 15;

    private const int Mine = UISheLongMenPlayerScreen.Mine, Coins = 999999, di = 100, FirstPot = 1000, CardsOfSeat = 3;
    private const float OrderCard = 0.65f;

    /// <summary>
    /// Takes what CardFace.Deal sets up for flying cards. It ends with each round as well as with
    /// the screen.
    /// </summary>
    private readonly Scope _cards = new();
    private CountDown _clock;
    /// <summary>
    /// The first list keeps the places at the table, so an index into it is a seat number. The
    /// second is the order of dealing and of turns, and begins with the winner of the draw once two
    /// cards are dealt.
    /// </summary>
    private List<UISheLongMenPlayerScreen> longMenScreens = [], longMenFaPaiScreens = [];
    private UISheLongMenPlayerScreen? xianPlayerScreen, chaozuoPlayerScreen;
    private List<string> DiPai = [];
    /// <summary>
    /// One counter for the phases in which the seats are waited for, so two such waits must not
    /// overlap.
    /// </summary>
    private int numChaoZuo;

    /// <summary>
    /// Can run ahead of the other seats: GetReady sets XiaZhu while they are still getting ready.
    /// That is why Pay, GoOn and EndMyChoice also look at whether their button is visible.
    /// </summary>
    public ShenLongMenType menType { get; private set; }
    public int daojis { get; internal set; }
    public int ZhongZhu { get; private set; }

    private UISheLongMenPlayerScreen Me => longMenScreens[Mine];
    private bool IsMyTurn => menType == ShenLongMenType.KanPai && chaozuoPlayerScreen == Me;

    protected override void Open()
    {
        _clock = new(ShowTime);
        Now.Own(StopClock);
        Now.Own(_cards.End);
        ZhongZhu = FirstPot;
        DiPai = [];
        numChaoZuo = 0;
        longMenScreens = [.. m_Ctrl.playerctrls.Select(seat => seat.Use<UISheLongMenPlayerScreen>())];
        // The player's place is skipped by its position in the list, because the seats have no
        // number of their own yet. He gets his in SitDown.
        foreach (var ((i, seat), (head, name)) in longMenScreens.Index().Where(s => s.Index != Mine)
            .Zip(TableGuests.Invite(longMenScreens.Count - 1, Shown.roleAttr.headId)))
            seat.Updata(i, Coins, UITool.GetMail(head), name);
        (m_Ctrl.txtFanghao.Text, m_Ctrl.txtKanPai.Text) = ("1", $"{di}");
        m_Ctrl.imghuoBi.SetActiveEx(false);
        ShowPot();
        Arrange(ShenLongMenType.ZuoXia, m_Ctrl.btnZuoXia);
        Listen();
    }

    private void Listen()
    {
        Press(m_Ctrl.btnZuoXia, SitDown, ShenLongMenType.ZuoXia);
        Press(m_Ctrl.btnZhunBei, GetReady, ShenLongMenType.ZhunBei);
        Press(m_Ctrl.btnXiaZhu,
            () => GameUIManager.Instance.OpenUI<UISheLongMenDiZhuScreen>(new UISheLongMenDiZhuScreenParameter(Pay, Me.Myhuobi, di, this)),
            ShenLongMenType.XiaZhu);
        Press(m_Ctrl.btnJixu, GoOn, ShenLongMenType.JiXu);
        Press(m_Ctrl.btnBuYao, Pass, ShenLongMenType.KanPai);
        Press(m_Ctrl.btnKanPai,
            () => GameUIManager.Instance.OpenUI<UISheLongMenKanPaiScreen>(new UISheLongMenKanPaiScreenParameter(Me.XiaZhu, 1, Me.Myhuobi,
                Dare, this)), ShenLongMenType.KanPai);
        Now.On(m_Ctrl.btnNext.Clicked, NextRound);
        Now.Answer<NewEmail_GetNewFriendRoleInfo.response>(answer =>
        {
            // Other windows ask the same about other people.
            if (menType != ShenLongMenType.ZuoXia && answer.isFristName && answer.tarGetRid == ShownRid)
                Me.Updata(Mine, Me.Myhuobi, UITool.GetMail((int)answer.headId), answer.name);
        });
    }

    private void Press(ButtonBase button, Action act, ShenLongMenType phase) => Now.On(button.Clicked, () =>
    {
        if (menType == phase)
            act();
    });

    private void SitDown()
    {
        Me.Updata(Mine, Coins, UITool.GetHeadSprite(Shown.roleAttr.headId), Shown.roleAttr.name ?? "");
        // The seat is filled from local data first; the answer, handled in Listen, replaces
        // picture and name and leaves the coins alone.
        ClientSendProtocolMsg.SendGetNewFriendRoleInfo(ShownRid, ShownRid);
        OnZhunBei();
    }

    private void OnZhunBei()
    {
        Arrange(ShenLongMenType.ZhunBei, m_Ctrl.btnZhunBei);
        Run(OneAfterTheOther(seat => seat.OnZhunBei()));
        // The clock acts for the player alone. The other seats follow their random waits, which
        // may take longer than its 15 seconds.
        CountDown(GetReady);
    }

    private void GetReady()
    {
        // The clock keeps running after the button was pressed and calls this again; the phase has
        // moved on by then, so the seat is not counted twice.
        if (menType != ShenLongMenType.ZhunBei)
            return;
        menType = ShenLongMenType.XiaZhu;                                  // what the player does counts once in each step
        m_Ctrl.btnZhunBei.SetActiveEx(false);
        Me.OnZhunBei();
    }

    public void OnPlayerZunBei() => WhenAll(longMenScreens.Count, () =>
    {
        Arrange(ShenLongMenType.XiaZhu, m_Ctrl.btnXiaZhu);
        Run(OneAfterTheOther(seat => seat.OnTouZhu(di)));
        CountDown(() => Pay(di));
    });

    private void Pay(int ante)
    {
        // Reached from the betting window and from the clock. After the first payment the phase
        // has changed, so a second call takes no coins.
        if (menType != ShenLongMenType.XiaZhu || !m_Ctrl.btnXiaZhu.GetActiveEx())
            return;
        menType = ShenLongMenType.XianShou;
        m_Ctrl.btnXiaZhu.SetActiveEx(false);
        Me.OnTouZhu(ante);
    }

    public void OnPlayerTouzhu(int num, int index)
    {
        // The pot grows with each ante, before the count can start the draw: eight antes of 100
        // lift a first pot of 1000 to 1800.
        SetZongZhu(num, index);
        WhenAll(longMenScreens.Count, OnXianshou);
    }

    /// <summary>The player's seat is counted as well when it pays early: the draw begins when all have paid.</summary>
    private void OnXianshou()
    {
        Arrange(ShenLongMenType.XianShou);
        Run(OpenPaiXuPai());
    }

    private IEnumerator OpenPaiXuPai()
    {
        const int lowest = 3;
        var cards = CardFace.Of(m_Ctrl.paiXu);
        m_Ctrl.paiXu.Active = true;
        cards.ForEach(card =>
        {
            CardFace.Close(card);
            (card.Node.LocalPosition, card.Node.LocalScale) = (default, new(OrderCard, OrderCard, 1));
        });
        CardFace.Spread(cards, m_Ctrl.paiXu, 72);
        yield return Wait.Seconds(0.8f);
        // Shows the cards that are about to be drawn, open and in order: with eight of them, d-3
        // to d-10.
        for (var turn = CardFace.Turn(cards, OrderCard, (card, i) => CardFace.Open(card, $"d-{i + lowest}")); turn.MoveNext();)
            yield return turn.Current;
        yield return Wait.Seconds(2);
        for (var turn = CardFace.Turn(cards, OrderCard, (card, _) => CardFace.Close(card)); turn.MoveNext();)
            yield return turn.Current;
        cards.ForEach(card => Tween.MoveLocal(card.Node, default, CardFace.Flight));
        yield return Wait.Seconds(CardFace.Flight);
        // The draw is dealt in seat order. Its pile has one card for each seat and each value
        // once, so the highest card names one beginner.
        longMenFaPaiScreens = [.. longMenScreens];
        Run(Deal([.. Enumerable.Range(lowest, longMenScreens.Count).Select(value => $"d-{value}")], 1));
    }

    private IEnumerator Deal(List<string> pile, int number)
    {
        for (var round = 0; round < number; round++)
        {
            foreach (var seat in longMenFaPaiScreens)
            {
                // Only the picture of a card flies here; which card it is gets decided after the
                // last one has been sent off.
                CardFace.Deal(_cards, m_Ctrl.pai, seat.FaPai, seat.size);
                yield return Wait.Seconds(0.05f);
            }
        }

        foreach (var seat in longMenFaPaiScreens)
        {
            // The cards must be known before OnZhankai, which may start turning them at once.
            seat.pais = [.. Enumerable.Range(0, number).Select(_ => GateGame.Draw(pile))];
            seat.OnZhankai();
        }

        yield return Wait.Seconds(CardFace.Flight);
        // The draw stops here and goes on in ShowFirst when the last seat has turned its card.
        // ShowFirst reads xianPlayerScreen, so it has to be set by then.
        if (menType == ShenLongMenType.XianShou)
        {
            xianPlayerScreen = longMenScreens.MaxBy(seat => GateGame.ValueOf(seat.pais[0]));
            yield break;
        }

        m_Ctrl.pai.SetActiveEx(false);
        // Set before the first turn starts, because OnGetPai ignores reports in other phases. If
        // the player begins, his turn starts with that report.
        menType = ShenLongMenType.KanPai;
        numChaoZuo = 0;
        chaozuoPlayerScreen = longMenFaPaiScreens[0];
        if (!chaozuoPlayerScreen.isMe)                                     // the player chooses once his own cards lie open
            chaozuoPlayerScreen.OnChaoZuo();
    }

    public void OnPlayerFanPai()
    {
        // Cards are also turned during the turns; those must not touch the counter.
        if (menType == ShenLongMenType.XianShou)
            WhenAll(longMenScreens.Count, ShowFirst);
    }

    private void ShowFirst()
    {
        // Arrange hides imgXian, so the marker is shown after it. It then flies for 2 seconds from
        // its resting place to the beginner's seat, where the seat's own marker takes over.
        Arrange(ShenLongMenType.JiXu, m_Ctrl.btnJixu);
        CountDown(GoOn);
        m_Ctrl.imgXian.Node.LocalPosition = default;
        m_Ctrl.imgXian.SetActiveEx(true);
        Now.Own(Tween.Move(m_Ctrl.imgXian.Node, xianPlayerScreen!.XianTr.Position, 2).OnDone(() =>
        {
            m_Ctrl.imgXian.SetActiveEx(false);
            xianPlayerScreen.SetXian(true);
        }).Kill);
        var others = longMenScreens.Where(seat => !seat.isMe).ToList();
        others.ForEach(seat => seat.OnXianShouJiXu());
        Now.Own(Scheduler.DaleyScheduler(5, () => others.ForEach(seat => seat.OnJixu())));
    }

    private void GoOn()
    {
        // The phase stays JiXu until the other seats are done, so the hidden button is what stops
        // a second call by the clock.
        if (!m_Ctrl.btnJixu.GetActiveEx())
            return;
        m_Ctrl.btnJixu.SetActiveEx(false);
        Me.OnJixu();
    }

    public void OnXianShouJiXu() => WhenAll(longMenScreens.Count, () =>
    {
        Arrange(ShenLongMenType.FaPai);
        m_Ctrl.paiXu.Active = false;
        // Has to follow Arrange, which hides this picture.
        m_Ctrl.pai.SetActiveEx(true);
        longMenScreens.ForEach(seat => seat.DelPai());
        // Turns the seat order round to the beginner: if seat 3 of eight won the draw, the order
        // is 3 to 7, then 0 to 2.
        var first = longMenScreens.IndexOf(xianPlayerScreen!);
        longMenFaPaiScreens = [.. longMenScreens.Skip(first), .. longMenScreens.Take(first)];
        // A round may need three cards for each seat, two for the gate and one to draw: 24 with
        // eight seats. With fewer left, a new deck is copied from StringUtil.pais, so that drawing
        // doesn't use up the shared list.
        if (DiPai.Count < CardsOfSeat * longMenFaPaiScreens.Count)
            DiPai = [.. StringUtil.pais];
        Run(Deal(DiPai, 2));
    });

    /// <summary>The player's own turn: to pass, or to dare it.</summary>
    public void OnKanPai()
    {
        m_Ctrl.btnBuYao.SetActiveEx(true);
        // Without coins there is nothing to stake, and passing is the one choice left.
        m_Ctrl.btnKanPai.SetActiveEx(Me.Myhuobi > 0);
        CountDown(Pass);
    }

    private void Pass()
    {
        if (!EndMyChoice())
            return;
        Me.OnMeCaoZuo(false, 0);
        // The seat doesn't report a pass, so the turn is handed on here. After a dare the seat
        // does it itself, once the third card is open.
        OnChaoZuo(Mine);
    }

    private void Dare(int stake)
    {
        if (stake > 0 && EndMyChoice())
            Me.OnMeCaoZuo(true, stake);
    }

    /// <summary>A window that was opened in time may answer too late.</summary>
    private bool EndMyChoice()
    {
        // The visible button marks a choice still open. The first answer hides it, so a later one
        // from the window, a button or the clock changes nothing.
        if (!IsMyTurn || !m_Ctrl.btnBuYao.GetActiveEx())
            return false;
        StopClock();
        m_Ctrl.btnBuYao.SetActiveEx(false);
        m_Ctrl.btnKanPai.SetActiveEx(false);
        return true;
    }

    public void OnGetPai(int index)
    {
        // The player's cards open right after the deal, often while another seat is playing. That
        // report is dropped, and his turn comes through OnChaoZuo instead.
        if (menType != ShenLongMenType.KanPai || chaozuoPlayerScreen?.Index != index)
            return;
        if (chaozuoPlayerScreen.isMe)
            chaozuoPlayerScreen.OnChaoZuo();
        else
            Run(OnSheLongMen(chaozuoPlayerScreen));
    }

    public void OnMyGetPai() => Run(OnSheLongMen(Me));

    private IEnumerator OnSheLongMen(UISheLongMenPlayerScreen seat)
    {
        m_Ctrl.pai.SetActiveEx(true);
        CardFace.Deal(_cards, m_Ctrl.pai, seat.KanPai, seat.size);
        // Taken from the same deck as the gates, and set before the seat judges its three cards.
        seat.longMen = GateGame.Draw(DiPai);
        yield return Wait.Seconds(CardFace.Flight);
        m_Ctrl.pai.SetActiveEx(false);
        seat.OnSheLongMenJIeGuo();
    }

    /// <summary>A seat is done: the next one, or the end of the round.</summary>
    public void OnChaoZuo(int index)
    {
        var at = longMenFaPaiScreens.FindIndex(seat => seat.Index == index);
        // A report from a seat that is not at play is ignored, so a turn can't be passed on twice.
        // The index must belong to a seat in the list.
        if (chaozuoPlayerScreen != longMenFaPaiScreens[at])
            return;
        // Null after the last seat. That also makes IsMyTurn false, although the phase stays
        // KanPai until the next round.
        chaozuoPlayerScreen = longMenFaPaiScreens.ElementAtOrDefault(at + 1);
        if (chaozuoPlayerScreen != null)
        {
            chaozuoPlayerScreen.OnChaoZuo();
            return;
        }

        m_Ctrl.btnNext.SetActiveEx(true);
        CountDown(NextRound);
    }

    private void NextRound()
    {
        longMenScreens.ForEach(seat => seat.OnKaiShi());
        // A player who can't pay the smallest ante of 100 gets a full purse again; the other
        // seats' coins are left as they are.
        if (Me.Myhuobi < di)
        {
            Me.Myhuobi = Coins;
            Tip(TextId.CardsCoinsAnew);
        }

        _cards.End();
        numChaoZuo = 0;
        OnZhunBei();
    }

    public void SetZongZhu(int num, int index)
    {
        // The change is signed: antes and lost stakes add to the pot, winnings are negative. The
        // sign also sets the way the coins fly, while their number is taken without it.
        ZhongZhu += num;
        ShowPot();
        var (seat, pot) = (longMenScreens[index].HuoBiTr.Position, m_Ctrl.transhuoBi.Position);
        TableCoins.Fly(Now, m_Ctrl.imghuoBi, m_Ctrl.transhuoBi, num >= 1 ? seat : pot, num >= 1 ? pot : seat, Math.Abs(num), dances: true);
    }

    private void ShowPot()
    {
        m_Ctrl.txtJiangchi.Text = $"{ZhongZhu}";
        // Chooses the picture by size: 0 to 500 gives 4, up to 10000 gives 3, up to 20000 gives 2,
        // and more gives 1. A pot of 1000 thus shows slm_niubi_03. Below zero the last picture
        // stays.
        var heap = ZhongZhu switch { < 0 => 0, <= 500 => 4, <= 10000 => 3, <= 20000 => 2, _ => 1 };
        if (heap > 0)
            m_Ctrl.jianchiHuobi.Sprite = UITool.FromAtlas("uispr_gantry", $"slm_niubi_0{heap}");
    }

    /// <summary>The last of them leads on.</summary>
    private void WhenAll(int number, Action next)
    {
        // With eight seats, seven calls just count and the eighth goes on.
        if (++numChaoZuo < number)
            return;
        // Reset before next runs, since next may open a phase that counts with the same field.
        numChaoZuo = 0;
        next();
    }

    private void Arrange(ShenLongMenType phase, ButtonBase? offered = null)
    {
        menType = phase;
        // The clock of the phase before must not fire into the new one. A caller that wants its
        // own clock starts it after Arrange.
        StopClock();
        foreach (var button in new[]
        {
            m_Ctrl.btnZuoXia, m_Ctrl.btnZhunBei, m_Ctrl.btnXiaZhu, m_Ctrl.btnJixu, m_Ctrl.btnBuYao, m_Ctrl.btnKanPai, m_Ctrl.btnNext,
        })
            button.SetActiveEx(button == offered);
        // Sets the pictures for the phase and hides the marker and the flying card; a phase that
        // needs one of these shows it afterwards.
        m_Ctrl.txtTishi.SetActiveEx(phase == ShenLongMenType.ZuoXia);
        m_Ctrl.imgXian.SetActiveEx(false);
        m_Ctrl.paiXu.SetActiveEx(phase is ShenLongMenType.XianShou or ShenLongMenType.JiXu);
        m_Ctrl.pai.SetActiveEx(false);
    }

    private void CountDown(Action end)
    {
        daojis = ZongJishi;
        m_Ctrl.imgJishi.Node.Parent.SetActiveEx(true);
        _clock.Start(m_Ctrl, ZongJishi, () =>
        {
            // Stopped first, because end may start the next countdown, which a later stop would
            // cancel.
            StopClock();
            end();
        });
    }

    private void ShowTime(int left)
    {
        daojis = left;
        m_Ctrl.txtJishi.Text = $"{left}";
        // The cast keeps the division from being a whole one: 6 seconds left fill 6 / 15 = 0.4,
        // not 0.
        m_Ctrl.imgJishi.Fill = (float)left / ZongJishi;
    }

    /// <summary>What was to be chosen in time goes with it.</summary>
    private void StopClock()
    {
        _clock.Stop();
        daojis = 0;
        GameUIManager.Instance.CloseUI<UISheLongMenDiZhuScreen>();
        GameUIManager.Instance.CloseUI<UISheLongMenKanPaiScreen>();
        m_Ctrl.imgJishi.Node.Parent.SetActiveEx(false);
    }

    private IEnumerator OneAfterTheOther(Action<UISheLongMenPlayerScreen> act)
    {
        foreach (var seat in longMenScreens)
        {
            if (!seat.isMe)
                act(seat);
            // The wait comes after the player's seat too, though nothing is done for it. With
            // eight seats the walk takes between 0.8 and 24 seconds.
            yield return Wait.Seconds(Rng.Float(0.1f, 3));
        }
    }

    /// <summary>
    /// Ends the coroutine with the screen, so that no later step of it reaches for a closed table.
    /// </summary>
    private void Run(IEnumerator task) => Now.Own(CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, task).Stop);
}
