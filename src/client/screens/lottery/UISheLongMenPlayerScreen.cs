/*
 * Plays one seat of a card table: shows its coins, cards, score and clock, and moves by itself
 * unless it is the player's. The table calls the method for the step that is due; the seat shows
 * it, often in a coroutine, and reports back so that the table can count the answers or pass the
 * turn on. A dared turn runs from OnChaoZuo through the choice and the table's third card to
 * OnSheLongMenJIeGuo and OpenPaiLongMen. Pending timers live in _turn, and ending it cancels them.
 */
namespace Client;

public class UISheLongMenPlayer : UISubCtrlBase
{
    public Image imgIcon, imgXian, zongOrno;
    public Label txtName, txtNO, txtHuoBi, txtType, txtDaDi, txtKanPai, txtQi;
    public Node paiTran, kanPai, jifen, daoJiShi;
    [Optional] public Node? LiangPai;
}

/// <summary>A seat at the table. All but one play by themselves.</summary>
public partial class UISheLongMenPlayerScreen : Sub<UISheLongMenPlayer>
{
    public const int Mine = 5;

    private const float Thinking = 5, OwnCard = 1, OthersCard = 0.57f, CardWidth = 72;
    private const int Stake = 100, Seconds = 15;

    /// <summary>
    /// Holds the clock and the delayed move of the current wait. StopCounting, Clear and the next
    /// Count drop both together.
    /// </summary>
    private readonly Scope _turn = new();
    private int diFen, getFen;

    public int Index { get; private set; } = -1;
    /// <summary>
    /// False until Updata has given the number, even for the player's own seat, so code that runs
    /// before he sits down can't rely on it.
    /// </summary>
    public bool isMe => Index == Mine;
    public int Myhuobi
    {
        get;
        set
        {
            field = value;
            m_Ctrl.txtHuoBi.Text = $"{value}";
        }
    }

    public int XiaZhu { get; private set; } = Stake;
    public int type { get; private set; }
    public List<string> pais { get; set; } = [];
    public string longMen { get; set; } = "";
    public float size => isMe ? OwnCard : OthersCard;
    public Node XianTr => m_Ctrl.imgXian.Node;
    public Node HuoBiTr => m_Ctrl.txtHuoBi.Node;
    public Node FaPai => m_Ctrl.paiTran;
    public Node KanPai => m_Ctrl.kanPai;

    private UISheLongMenScreen Table => (UISheLongMenScreen)m_Ctrl.parentScreen!;

    public override void OnInit()
    {
        Now.Own(() => _turn.End());
        Index = -1;
        m_Ctrl.imgIcon.SetActiveEx(false);
        foreach (var label in new[] { m_Ctrl.txtName, m_Ctrl.txtNO, m_Ctrl.txtHuoBi, m_Ctrl.txtType })
            label.Text = "";
        Clear();
    }

    public void Updata(int index, int huobi, Sprite? head, string name)
    {
        (Index, Myhuobi) = (index, huobi);
        m_Ctrl.imgIcon.Sprite = head;
        m_Ctrl.imgIcon.SetActiveEx(true);
        (m_Ctrl.txtNO.Text, m_Ctrl.txtName.Text) = ($"{index + 1}", StringUtil.TypedName(name));
    }

    public void OnKaiShi()
    {
        Clear();
        m_Ctrl.txtType.Text = Text(TextId.CardsAwaited);
    }

    public void OnZhunBei()
    {
        m_Ctrl.txtType.Text = Text(TextId.CardsReady);
        Table.OnPlayerZunBei();
    }

    public void OnTouZhu(int num)
    {
        XiaZhu = num;
        // The ante leaves the purse here, which is why Fold shows the loss but takes no coins.
        Myhuobi -= num;
        (m_Ctrl.txtType.Text, m_Ctrl.txtDaDi.Text) = (Text(TextId.CardsLookedAt), $"{num}");
        Table.OnPlayerTouzhu(num, Index);
    }

    /// <summary>Spreads the cards. Own ones are turned, and so is the single one that decides who begins.</summary>
    public void OnZhankai()
    {
        var cards = CardFace.Of(m_Ctrl.paiTran);
        // The gap shrinks with the cards: 72 for the player's, 72 * 0.57 or about 41 for the
        // others.
        CardFace.Spread(cards, m_Ctrl.paiTran, CardWidth * size);
        if (isMe || cards.Count == 1)
            Run(OpenPai());
    }

    /// <summary>Waits for the others before the cards come; at last it goes on by itself.</summary>
    public void OnXianShouJiXu() => Count(OnJixu);

    public void OnJixu()
    {
        // The table calls this after 5 seconds, while the seat's clock would run for 15. Stopping
        // the clock keeps the seat from being counted twice.
        StopCounting();
        Table.OnXianShouJiXu();
    }

    public void SetXian(bool show) => m_Ctrl.imgXian.SetActiveEx(show);

    public void OnChaoZuo()
    {
        if (isMe)
        {
            Table.OnKanPai();
            return;
        }

        // The clock is for show here: the move comes after 5 of its 15 seconds. Count has to run
        // first, since it ends _turn and would cancel a move scheduled before it.
        Count(() => { });
        _turn.Own(Scheduler.DaleyScheduler(Thinking, () =>
        {
            StopCounting();
            NPCcaoZupJieGuo();
        }));
    }

    public void OnMeCaoZuo(bool dares, int amount)
    {
        if (m_Ctrl.LiangPai is { } open)
        {
            foreach (var (card, text) in CardFace.Of(open).Zip(pais))
                CardFace.Open(card, text);
            open.Active = true;
        }

        DelPai();
        // A pass reports nothing to the table, whose Pass hands on the turn itself. A dare goes on
        // to the third card through OnMyGetPai.
        if (!dares)
        {
            Fold();
            return;
        }

        diFen = amount;
        m_Ctrl.txtKanPai.Text = $"{amount}";
        Table.OnMyGetPai();
    }

    public void OnSheLongMenJIeGuo()
    {
        type = GateGame.Judge(pais, longMen);
        // Settled before the third card is turned, and with the pot as it stands before
        // SetZongZhu. The second value is the pot's signed change, not its new size: -300 takes
        // 300 out and sends coins to this seat.
        var (coins, pot, score) = GateGame.Settle(type, XiaZhu, diFen, Table.ZhongZhu);
        (Myhuobi, getFen) = (Myhuobi + coins, score);
        Table.SetZongZhu(pot, Index);
        Run(OpenPaiLongMen());
    }

    public void DelPai() => CardFace.Clear(m_Ctrl.paiTran);

    private void NPCcaoZupJieGuo()
    {
        // A wide gate is dared for a fixed 100, and OpenPai then reaches the third card through
        // the table's OnGetPai. Any other gate is folded and the turn handed on at once.
        if (GateGame.IsWide(pais))
        {
            diFen = Stake;
            Run(OpenPai());
            return;
        }

        Fold();
        Table.OnChaoZuo(Index);
    }

    private void Fold()
    {
        getFen = -XiaZhu;
        SetFeng();
        m_Ctrl.txtQi.SetActiveEx(true);
    }

    private IEnumerator OpenPai()
    {
        yield return Wait.Seconds(0.8f);
        // Card i takes its face from pais[i], so pais must be filled before this runs; the table's
        // Deal does that before it calls OnZhankai.
        for (var turn = CardFace.Turn(CardFace.Of(m_Ctrl.paiTran), size, (card, i) => CardFace.Open(card, pais[i])); turn.MoveNext();)
            yield return turn.Current;
        // Both reports go out after each opening, and the table picks by phase: the first counts
        // in the draw for the beginner, the second matters to the seat whose turn it is.
        Table.OnPlayerFanPai();
        Table.OnGetPai(Index);
    }

    private IEnumerator OpenPaiLongMen()
    {
        yield return Wait.Seconds(0.8f);
        for (var turn = CardFace.Turn(CardFace.Of(m_Ctrl.kanPai), size, (card, _) => CardFace.Open(card, longMen)); turn.MoveNext();)
            yield return turn.Current;
        SetFeng();
        yield return Wait.Seconds(0.5f);
        m_Ctrl.zongOrno.Sprite = UITool.FromAtlas("uispr_gantry", type == GateGame.Hit ? "img_jieguo_zhongle" : "img_jieguo_meizhong");
        if (isMe)
            GameUIManager.Instance.OpenUI<UISheLongMenJieGuoScreen>(new UISheLongMenJieGuoScreenParameter(type, pais,
                () => m_Ctrl.zongOrno.SetActiveEx(true)));
        else
            m_Ctrl.zongOrno.SetActiveEx(true);
        // The turn passes on without waiting for the player to close the result window.
        Table.OnChaoZuo(Index);
    }

    private void SetFeng()
    {
        m_Ctrl.txtType.Text = "";
        // Zero is written as a gain: 250 gives "+250", -100 gives "-100" and 0 gives "+0".
        ShowSigns(m_Ctrl.jifen, getFen < 0 ? "img_shuzi_h" : "img_shuzi_y", $"{getFen:+0;-0;+0}");
    }

    private static void ShowSigns(Node row, string style, string text)
    {
        // Grows the row by copying its first picture, so it needs at least one child; pictures
        // left from a longer text are hidden below. "-100" in the style img_shuzi_h takes
        // img_shuzi_hjian, img_shuzi_h1 and img_shuzi_h0 twice.
        while (row.Children.Count < text.Length)
            Node.Copy(row.Children[0], row);
        foreach (var (i, picture) in row.Children.Index())
        {
            picture.Active = i < text.Length;
            if (picture.Active)
                picture.Get<Image>()!.Sprite = UITool.FromAtlas("uispr_gantry", style + (text[i] == '-' ? "jian" : text[i]));
        }

        row.Active = true;
    }

    private void Clear()
    {
        _turn.End();
        foreach (var part in new[] { m_Ctrl.zongOrno.Node, m_Ctrl.imgXian.Node, m_Ctrl.jifen, m_Ctrl.txtQi.Node, m_Ctrl.daoJiShi })
            part.Active = false;
        (m_Ctrl.txtDaDi.Text, m_Ctrl.txtKanPai.Text) = ("", "");
        m_Ctrl.LiangPai.SetActiveEx(false);
        DelPai();
        CardFace.Clear(m_Ctrl.kanPai);
    }

    private void Count(Action end)
    {
        _turn.End();
        var clock = new CountDown(left => ShowSigns(m_Ctrl.daoJiShi, "img_longmen_daojishi", $"{left:00}"));
        _turn.Own(clock.Stop);
        clock.Start(m_Ctrl, Seconds, () =>
        {
            // Ended before the callback runs, so that the callback may start a new wait in the
            // same scope.
            StopCounting();
            end();
        });
    }

    private void StopCounting()
    {
        _turn.End();
        m_Ctrl.daoJiShi.SetActiveEx(false);
    }

    private void Run(IEnumerator task) => Now.Own(CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, task).Stop);
}
