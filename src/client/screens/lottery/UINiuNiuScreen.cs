/*
 * Plays a card game between the player and guests who act by themselves, round after round until
 * the screen closes. The coroutine Play runs the steps in order; where a step waits for the player
 * it looks at niuType in each frame, and buttons or the countdown move it on by changing that
 * field. Arrange sets the phase and hides the clock, the pile and the buttons, so whatever a step
 * wants to show must come after it. The seats keep their own coins, bets and hands, while Dichi is
 * the shared pot. UITouZhuScreen chooses the bet and returns it through the action it was given.
 */
namespace Client;

public enum NiuNiuType { ZhunBei = 1, Touzhu, JiaZhu, Fapai, LiangPai, Jiesuan }

public class UINiuNiuCtrl : UICtrlBase
{
    public ButtonBase btnZunbei, btnTouzhu, btnLiangPai, btnNext;
    public Label txtFanghao, txtXiaxian, txtDichi, txtDaohis;
    public Image imgDaojis, pai, huobi;
    public List<UINiuNiuPlayerCtrl> niuPlayerCtrls = [];
    public Node huobiTrans;
}

/// <summary>
/// Five cards for each seat and one pot, from which the better hands are paid first.
/// The coins are the table's own: nothing is kept when it closes.
/// </summary>
public class UINiuNiuScreen() : Screen<UINiuNiuCtrl>(UIConst.UINiuNiu)
{
    private const int Coins = 999999, BetOfOthers = 100, XiaXian = 1, Seconds = 15, CardsOfSeat = 5;

    private readonly Scope _cards = new();
    private List<UINiuNiuPlayerScreen> niuniuFapai = [];
    private UINiuNiuPlayerScreen _me;
    private CountDown _clock;

    public NiuNiuType niuType { get; private set; }
    public int Dichi { get; private set; }

    protected override void Open()
    {
        var seats = m_Ctrl.niuPlayerCtrls.Select(seat => seat.Use<UINiuNiuPlayerScreen>()).ToList();
        var guests = TableGuests.Invite(seats.Count, Shown.roleAttr.headId);
        foreach (var (i, seat) in seats.Index())
        {
            // The player sits at index 5, so the table needs at least six seats. The guest with
            // that index isn't used.
            var (head, name) = i == UINiuNiuPlayerScreen.Mine ? (Shown.roleAttr.headId, Shown.roleAttr.name ?? "") : guests[i];
            seat.Updata(i, Coins, head, name);
        }

        _me = seats[UINiuNiuPlayerScreen.Mine];
        // The player's seat comes first, then the others round the table: with eight seats 5, 6,
        // 7, 0, 1, 2, 3, 4. Cards are dealt in this order.
        niuniuFapai = [.. seats.Skip(UINiuNiuPlayerScreen.Mine), .. seats.Take(UINiuNiuPlayerScreen.Mine)];
        // The cast keeps the fraction: 6 of 15 seconds fill 0.4, where a division of whole numbers
        // would give 0.
        _clock = new(left => (m_Ctrl.txtDaohis.Text, m_Ctrl.imgDaojis.Fill) = ($"{left}", (float)left / Seconds));
        Now.Own(_clock.Stop);
        Now.Own(_cards.End);
        Now.Own(GameUIManager.Instance.CloseUI<UITouZhuScreen>);
        (m_Ctrl.txtFanghao.Text, m_Ctrl.txtXiaxian.Text) = ("1", $"{XiaXian}");
        m_Ctrl.huobi.SetActiveEx(false);

        Press(m_Ctrl.btnZunbei, NiuNiuType.ZhunBei, () => niuType = NiuNiuType.Touzhu);
        Press(m_Ctrl.btnTouzhu, NiuNiuType.Touzhu,
            () => GameUIManager.Instance.OpenUI<UITouZhuScreen>(new UITouZhuScreenParameter(1, _me.Myhuobi, XiaXian, Bet)));
        Press(m_Ctrl.btnLiangPai, NiuNiuType.LiangPai, () => niuType = NiuNiuType.Jiesuan);
        Press(m_Ctrl.btnNext, NiuNiuType.Jiesuan, () => niuType = NiuNiuType.ZhunBei);
        Now.Own(m_Ctrl.Run(Play()).Stop);
    }

    /// <summary>A button leads on from its own phase only.</summary>
    private void Press(ButtonBase button, NiuNiuType phase, Action act) => Now.On(button.Clicked, () =>
    {
        // The phase alone isn't enough for btnNext: Jiesuan begins before the hands are paid, but
        // the button is shown only after that.
        if (niuType == phase && button.GetActiveEx())
            act();
    });

    private IEnumerator Play()
    {
        while (true)
        {
            yield return GetReady();
            yield return TakeBets();
            yield return Deal();
            yield return ShowHands();
            yield return PayOut();
            // PayOut returns only after btnNext was pressed, so the hands stay in view until then.
            // The seats and the dealt copies must be cleared before the next deal.
            niuniuFapai.ForEach(seat => seat.OnJieSuan());
            _cards.End();
        }
    }

    private IEnumerator GetReady()
    {
        // What the hands have left in the pot isn't carried into the next game.
        Dichi = 0;
        ShowPot();
        Arrange(NiuNiuType.ZhunBei, m_Ctrl.btnZunbei);
        niuniuFapai.ForEach(seat => seat.OnZhunBei(seat != _me));
        while (niuType == NiuNiuType.ZhunBei)
            yield return null;
        _me.OnZhunBei(true);
        // The new coins are added to what is left, so a player with 1 coin goes on with 1000000.
        if (_me.Myhuobi <= 1)
        {
            _me.AddHuobi(Coins);
            Tip(TextId.CardsCoinsAnew);
        }
    }

    private IEnumerator TakeBets()
    {
        Arrange(NiuNiuType.Touzhu, m_Ctrl.btnTouzhu);
        // Each guest bets 100 and so puts 600 into the pot.
        foreach (var seat in niuniuFapai.Where(seat => seat != _me))
            Stake(seat, BetOfOthers);
        // When the time is over, the lowest bet is placed for the player.
        Count(() => Bet(XiaXian));
        while (niuType == NiuNiuType.Touzhu)
            yield return null;
        // The player has bet, but the coins may still be on their way to the pot; dealing waits
        // for them.
        while (TableCoins.AreFlying(m_Ctrl.huobiTrans))
            yield return null;
    }

    /// <summary>The player bets once, whether by hand or because the time is over.</summary>
    private void Bet(int bet)
    {
        if (niuType != NiuNiuType.Touzhu)
            return;
        // Leaves Touzhu first, so that a second call returns above, and stops the clock, which
        // would otherwise bet as well.
        Arrange(NiuNiuType.JiaZhu);
        // The screen may still be open when the clock has placed the bet.
        GameUIManager.Instance.CloseUI<UITouZhuScreen>();
        Stake(_me, bet);
    }

    private void Stake(UINiuNiuPlayerScreen seat, int bet)
    {
        var stake = seat.OnTouZhu(bet);
        Dichi += stake;
        ShowPot();
        Fly(seat.Place, m_Ctrl.huobiTrans.Position, stake);
    }

    private IEnumerator Deal()
    {
        Arrange(NiuNiuType.Fapai);
        // Arrange has just hidden the pile, so it is shown again for the deal.
        m_Ctrl.pai.SetActiveEx(true);
        // A fresh copy for each game, shared by all seats, so that drawing from it leaves
        // StringUtil.pais as it is.
        List<string> pile = [.. StringUtil.pais];
        for (var round = 0; round < CardsOfSeat; round++)
        {
            foreach (var seat in niuniuFapai)
            {
                CardFace.Deal(_cards, m_Ctrl.pai, seat.FaPai, seat.size);
                yield return Wait.Seconds(0.05f);
            }
        }

        yield return Wait.Seconds(CardFace.Flight);
        m_Ctrl.pai.SetActiveEx(false);
        // The cards have flown without a value; each seat gets its five only here. The player's
        // are turned at once, the others' in ShowHands.
        foreach (var seat in niuniuFapai)
            seat.SetPai([.. Enumerable.Range(0, CardsOfSeat).Select(_ => GateGame.Draw(pile))]);
        yield return _me.OpenPai();
    }

    private IEnumerator ShowHands()
    {
        Arrange(NiuNiuType.LiangPai, m_Ctrl.btnLiangPai);
        Count(() => niuType = NiuNiuType.Jiesuan);
        while (niuType == NiuNiuType.LiangPai)
            yield return null;
        // A click or the clock has only changed niuType. Arrange also stops the clock and takes
        // the button away.
        Arrange(NiuNiuType.Jiesuan);
        niuniuFapai.ForEach(seat => seat.OnLiangpai());
        yield return Wait.Seconds(0.5f);
    }

    private IEnumerator PayOut()
    {
        // The highest Niu comes first, and among equals the highest card. Each payout is worked
        // out from what is left in the pot, so the order decides who may find it smaller.
        foreach (var seat in niuniuFapai.OrderByDescending(seat => seat.Hand.Niu).ThenByDescending(seat => seat.Hand.HighestCard))
        {
            var payout = seat.Hand.Payout(seat.XiaZhu, Dichi);
            Dichi -= payout;
            ShowPot();
            seat.AddHuobi(payout);
            seat.ShowJIeSuanNum(payout);
            // A seat that gets nothing still shows its result, but no coins fly and no second is
            // spent on it.
            if (payout <= 0)
                continue;
            Fly(m_Ctrl.huobiTrans.Position, seat.Place, payout);
            yield return Wait.Seconds(1);
        }

        m_Ctrl.btnNext.SetActiveEx(true);
        while (niuType == NiuNiuType.Jiesuan)
            yield return null;
    }

    private void Fly(Vector3 from, Vector3 to, int amount) => TableCoins.Fly(Now, m_Ctrl.huobi, m_Ctrl.huobiTrans, from, to, amount);
    private void ShowPot() => m_Ctrl.txtDichi.Text = $"{Dichi}";

    private void Arrange(NiuNiuType phase, ButtonBase? offered = null)
    {
        niuType = phase;
        _clock.Stop();
        m_Ctrl.imgDaojis.Node.Parent.SetActiveEx(false);
        m_Ctrl.pai.SetActiveEx(false);
        foreach (var button in new[] { m_Ctrl.btnZunbei, m_Ctrl.btnTouzhu, m_Ctrl.btnLiangPai, m_Ctrl.btnNext })
            button.SetActiveEx(button == offered);
    }

    private void Count(Action end)
    {
        m_Ctrl.imgDaojis.Node.Parent.SetActiveEx(true);
        _clock.Start(m_Ctrl, Seconds, end);
    }
}

public class UINiuNiuPlayerCtrl : UISubCtrlBase
{
    public Image imgIcon, imgNiu;
    public Label txtName, txtHuobi, txtZunbei, txtNiu, txtJiFen, txtHuoDe;
    public Node pai;
}

/// <summary>A seat at the table. All but one play by themselves.</summary>
public class UINiuNiuPlayerScreen : Sub<UINiuNiuPlayerCtrl>
{
    public const int Mine = 5, ShareAtRisk = 6;

    private const float OwnCard = 1, OthersCard = 0.57f, CardWidth = 72;

    private List<string> pais = [];
    private bool isMe;

    public int Myhuobi { get; private set; }
    public int XiaZhu { get; private set; }
    public BullHand Hand { get; private set; }
    public float size => isMe ? OwnCard : OthersCard;
    public Node FaPai => m_Ctrl.pai;
    public Vector3 Place => m_Ctrl.txtHuobi.Node.Position;

    public void Updata(int index, int huobi, long headid, string name)
    {
        (isMe, Myhuobi) = (index == Mine, huobi);
        m_Ctrl.imgIcon.Sprite = UITool.GetHeadSprite(headid);
        m_Ctrl.txtName.Text = StringUtil.TypedName(name);
        AddHuobi(0);
        OnJieSuan();
    }

    public void OnZhunBei(bool isReady) => m_Ctrl.txtZunbei.Text = Text(isReady ? TextId.CardsReady : TextId.CardsAwaited);

    /// <returns>What goes into the pot: more than the bet, as the others' hands may be worth several times theirs.</returns>
    public int OnTouZhu(int bet)
    {
        XiaZhu = bet;
        m_Ctrl.txtZunbei.Text = Text(TextId.BetPlaced, bet);
        AddHuobi(-ShareAtRisk * bet);
        return ShareAtRisk * bet;
    }

    /// <summary>
    /// The sum is changed inside the text, so coins and label stay in step. Updata passes 0 just to
    /// write the label.
    /// </summary>
    public void AddHuobi(int coins) => m_Ctrl.txtHuobi.Text = $"{Myhuobi += coins}";

    /// <summary>
    /// The copies must already lie in the seat, since they are spread here. OpenPai and OnLiangpai
    /// match them with these texts by position.
    /// </summary>
    public void SetPai(List<string> cards)
    {
        (pais, Hand) = (cards, BullHand.Of(cards));
        m_Ctrl.txtNiu.Text = Hand.Name;
        CardFace.Spread(CardFace.Of(m_Ctrl.pai), m_Ctrl.pai, CardWidth * size);
    }

    public IEnumerator OpenPai()
    {
        yield return Wait.Seconds(0.8f);
        yield return CardFace.Turn(CardFace.Of(m_Ctrl.pai), size, (card, i) => CardFace.Open(card, pais[i]));
        m_Ctrl.imgNiu.SetActiveEx(true);
    }

    public void OnLiangpai()
    {
        // This includes the player's own cards, which OpenPai has turned before.
        foreach (var (card, text) in CardFace.Of(m_Ctrl.pai).Zip(pais))
            CardFace.Open(card, text);
        m_Ctrl.imgNiu.SetActiveEx(true);
    }

    public void ShowJIeSuanNum(int payout)
    {
        // With a bet of 100, a payout of 250 shows +150, one of 100 shows 0 and none shows -100.
        // Zero doesn't count as a gain, so it takes the second colour and leaves txtJiFen hidden.
        var gain = payout - XiaZhu;
        m_Ctrl.txtJiFen.SetActiveEx(gain > 0);
        m_Ctrl.txtHuoDe.Text = gain > 0 ? $"<color=#fff000>+{gain}</color>" : $"<color=#ff0000>{gain}</color>";
        m_Ctrl.txtHuoDe.SetActiveEx(true);
    }

    /// <summary>Clears the seat for the next game.</summary>
    public void OnJieSuan()
    {
        OnZhunBei(false);
        foreach (var part in new Component[] { m_Ctrl.imgNiu, m_Ctrl.txtJiFen, m_Ctrl.txtHuoDe })
            part.SetActiveEx(false);
    }
}

/// <summary>
/// huobi only picks the picture of the coin. zuiDi is the lowest bet and also the one shown first.
/// </summary>
public record UITouZhuScreenParameter(int huobi, int myHuobi, int zuiDi, Action<int>? action) : ScreenParameter;

public class UITouZhuCtrl : UICtrlBase
{
    public ButtonBase btnLeft, btnRight, btn, input;
    public Image imgHuoBi;
    public Label txtMy, txtShuru, txtDongJie, txtAll;
}

/// <summary>How much to bet, and how much more lies in the pot until the hands are known.</summary>
public class UITouZhuScreen() : Screen<UITouZhuCtrl, UITouZhuScreenParameter>(UIConst.UITouZhu)
{
    /// <summary>
    /// A bet of 10 is shown as 60 in all, 50 of them frozen.
    /// </summary>
    private const int Whole = UINiuNiuPlayerScreen.ShareAtRisk, Frozen = Whole - 1;

    private int num;

    protected override void Open()
    {
        if (m_Param is not { } table)
            return;
        m_Ctrl.imgHuoBi.Sprite = UIAtlasManager.Instance.GetUICowSprite(table.huobi == 1 ? "cow_niubi1" : "cow_niubi2");
        m_Ctrl.txtMy.Text = $"{table.myHuobi}";
        // The whole stake leaves the player's coins, not only the bet.
        var most = Math.Max(table.zuiDi, table.myHuobi / Whole);
        // With 999999 coins the highest bet is 166666, as the division drops the rest. It can't
        // fall below zuiDi, since Math.Clamp throws when its bounds are crossed. The bet is
        // clamped as a long before the cast, so a number too large for int ends at the highest
        // bet.
        void Choose(long bet)
        {
            ShouNum((int)Math.Clamp(bet, table.zuiDi, most));
            Stepper.Bound(m_Ctrl.btnLeft, m_Ctrl.btnRight, num, table.zuiDi, most);
        }

        Now.On(m_Ctrl.btnLeft.Clicked, () => Choose(num - 1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Choose(num + 1));
        Now.AsksNumber(m_Ctrl.input, () => num, Choose);
        Now.Own(GameUIManager.Instance.CloseUI<UIInputNumberPopupScreen>);
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            table.action?.Invoke(num);
            CloseSelf();
        });
        // Fills the labels and sets both step buttons before the first click.
        Choose(table.zuiDi);
    }

    private void ShouNum(int bet)
    {
        num = bet;
        m_Ctrl.txtShuru.Text = $"{bet}";
        m_Ctrl.txtDongJie.Text = $"{Frozen * bet}";
        m_Ctrl.txtAll.Text = $"{Whole * bet}";
    }
}
