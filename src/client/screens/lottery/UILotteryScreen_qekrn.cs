namespace Client;

public enum ChouKaType { Init, One, Five, Ten }

public class UILotteryCtrl_qekrn : UICtrlBase
{
    public Image imgXingYun, imgMask;
    public Label txtXingYun, txtKaPianShuLiang;
    public ButtonBase btn1, btn5, btn10, btnWanFaShuoMing, btnCangKu, btnRiZhi, btnYiJianGouMai, skipAni;

    /// <summary>One card, and where its copies lie.</summary>
    public ChouKaItemCtrl card;
    public Node parent;
}

/// <summary>A card that turns itself over. It sparkles once it shows a prize.</summary>
public class ChouKaItemCtrl : Component
{
    private const float Turning = 0.25f;

    public Image imgBack, imgIcon;
    public Label LotteryName, LotteryCount;
    public Node face, texiao, blank;
    public bool isPlayTeXiao { get; private set; }

    public void TurnAfter(float seconds) => new Sequence().Wait(seconds).Append(Tween.Scale(Node, new(0, 1, 1), Turning)).Call(() =>
    {
        face.Active = true;
        imgBack.SetActiveEx(false);
    }).Append(Tween.Scale(Node, Vector3.One, Turning));

    /// <summary>Bad luck may leave a card without a prize.</summary>
    public void Show(LotteryRewardInfo? prize)
    {
        blank.Active = prize == null;
        if (prize == null)
            return;
        imgIcon.Sprite = LotteryBoard.IconOf(prize);
        LotteryName.Text = DataManager.Instance.GetItemNameById(LotteryBoard.ItemOf(prize));
        LotteryCount.Text = $"×{prize.itemNum}";
        isPlayTeXiao = true;
    }

    protected override void OnFrame() => texiao.Active = face.Active && isPlayTeXiao;
}

/// <summary>Tickets for cards. What they show lies in the depot once they have turned.</summary>
public class UILotteryScreen_qekrn() : Screen<UILotteryCtrl_qekrn>(UIConst.NewChouKa_qekrn, "uispr_newchouka")
{
    private const long Collect = 3;
    private const float LongestSilence = 10, BeforeFirst = 0.6f, BetweenCards = 0.2f;

    private readonly Scope _hand = new(), _answer = new();
    private List<ChouKaItemCtrl> _cards = [];
    private bool _isAwaiting, _isStaked;

    public ChouKaType chouKaType { get; private set; }

    protected override void Open()
    {
        Now.Own(Leave);
        Skip();
        OnJiangPiaoChange(ShownRid);
        Now.On(m_Ctrl.skipAni.Clicked, Skip);
        Now.On(m_Ctrl.btn1.Clicked, () => Draw(ChouKaType.One, 1));
        Now.On(m_Ctrl.btn5.Clicked, () => Draw(ChouKaType.Five, 5));
        Now.On(m_Ctrl.btn10.Clicked, () => Draw(ChouKaType.Ten, 10));
        Press(m_Ctrl.btnRiZhi, () => GameUIManager.Instance.OpenUI<UIChouKaRiZhiScreen>());
        Press(m_Ctrl.btnCangKu, () => GameUIManager.Instance.OpenUI<UIChouKaCangKuScreen>());
        PrizeDot.Follow(Now, m_Ctrl.btnCangKu);
        Press(m_Ctrl.btnWanFaShuoMing, () => GameUIManager.Instance.OpenUI<UIChouKaWanFaShuoMingScreen>());
        Press(m_Ctrl.btnYiJianGouMai, () => LotteryBoard.BuyTickets<UIChouKaGouMaiScreen>(ShownRid));
        Now.On(EventManager.OnRoleInfo, OnRoleInfo);
        Now.On(EventManager.OnItemInfo, OnJiangPiaoChange);
        Now.Answer<Lottery_LotteryBegin.response>(OnLotteryBegin);
    }

    private void Press(ButtonBase button, Action act) => Now.On(button.Clicked, () =>
    {
        LotterySound.Play("503");
        act();
    });

    private void Draw(ChouKaType type, int number)
    {
        if (chouKaType != ChouKaType.Init)
            return;
        if (_isAwaiting)                                                   // the cards were put away before the answer came
        {
            Tip(TextId.HandlingData);
            return;
        }

        LotterySound.Play("503");
        if (!LotteryBoard.HasTickets(number, ShownRid))
            return;
        (chouKaType, _isAwaiting) = (type, true);
        m_Ctrl.imgMask.SetActiveEx(true);
        Deal(number);
        ClientSendProtocolMsg.SendLotteryBegin(number, ShownRid);
        _answer.Own(Scheduler.DaleyScheduler(LongestSilence, () =>
        {
            _isAwaiting = false;                                           // the server stays silent when it refuses
            Skip();
        }));
    }

    private void Deal(int number)
    {
        for (var i = 0; i < number; i++)
        {
            var card = _hand.Copy(m_Ctrl.card, m_Ctrl.parent);
            card.SetActiveEx(true);
            card.TurnAfter(BeforeFirst + BetweenCards * i);
            _cards.Add(card);
        }
    }

    /// <summary>Luck may bring more prizes than cards. Those of cards that have been put away are taken all the same.</summary>
    private void OnLotteryBegin(Lottery_LotteryBegin.response answer)
    {
        var prizes = answer.lotteryReward.OrEmpty();
        _answer.End();
        _isAwaiting = false;
        if (_cards.Count > 0)
            Deal(prizes.Count - _cards.Count);
        foreach (var (i, card) in _cards.Index())
            card.Show(prizes.ElementAtOrDefault(i));
        // Others hear of a rare prize as soon as it is taken, but not before its card has turned.
        _isStaked = true;
        _answer.Own(Scheduler.DaleyScheduler(BeforeFirst + BetweenCards * _cards.Count, Take));
    }

    private void Take()
    {
        if (_isStaked)
            Now.Asks(() => ClientSendProtocolMsg.SendLotteryBigOrSmall(Collect, ShownRid));
        _isStaked = false;
    }

    private void Skip()
    {
        Take();
        _hand.End();
        _cards = [];
        m_Ctrl.imgMask.SetActiveEx(false);
        chouKaType = ChouKaType.Init;
        OnRoleInfo(ShownRid);
    }

    /// <summary>Nobody else would take the prizes of a draw that is still under way.</summary>
    private void Leave()
    {
        _isStaked |= _isAwaiting;
        Take();
        _isAwaiting = false;
        _answer.End();
        _hand.End();
    }

    private void OnRoleInfo(long rid)
    {
        if (rid == ShownRid)
            LotteryBoard.ShowLuck(Shown, m_Ctrl.imgXingYun, m_Ctrl.txtXingYun);
    }

    private void OnJiangPiaoChange(long rid)
    {
        if (rid == ShownRid)
            m_Ctrl.txtKaPianShuLiang.Text = $"{LotteryBoard.Tickets(ShownRid)}";
    }
}
