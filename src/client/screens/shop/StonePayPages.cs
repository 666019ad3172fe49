/*
 * Fills the pages of the top-up window: the gift for a first payment, the diamond offers, and the
 * month and season cards. A page gets its role through SetRole, and the gift and card pages redraw
 * when role info comes in as well. Purchases go to CashPoints, while claims go to the server as
 * messages. CardWage holds the rule for the daily fetch of a card, which the dots on the tabs rely
 * on too.
 */
namespace Client;

public class UIPayFristCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public CommonPetCtrl pet;
    public ButtonBase btnPay, btnPay1, btnPay2;
}

/// <summary>The gift for the first top-up of a role.</summary>
public class UIPayFristScreen : Page<UIPayFristCtrl>, IOfRole
{
    protected override void Open()
    {
        GiftCells.Show(m_Ctrl.reuseLayout, Common.m_Configs.GetConfig().firstRechargeItem);
        ShowPet(m_Ctrl.pet);
        Now.On(m_Ctrl.btnPay.Clicked, () => (m_Ctrl.parentScreen as IPayWindow)?.GoToPay());
        Now.On(m_Ctrl.btnPay1.Clicked, () => ClientSendProtocolMsg.SendGetFirstReChargeReward(ShownRid));
        Now.OnShown(EventManager.OnRoleInfo, SetBtn);
        SetBtn();
    }

    public void SetRole(Role role)
    {
        Shown = role;
        SetBtn();
    }

    /// <summary>
    /// One of the three buttons shows at a time: btnPay while nothing was paid, btnPay1 once
    /// something was, and btnPay2 when the gift is taken, whatever was paid. A claim changes
    /// nothing here by itself; the buttons follow when role info brings the new state.
    /// </summary>
    private void SetBtn()
    {
        var (has, isTaken) = (HasToppedUp(Shown.roleAttr), Shown.roleAttr.firstReChargeReward);
        m_Ctrl.btnPay.SetActiveEx(!isTaken && !has);
        m_Ctrl.btnPay1.SetActiveEx(!isTaken && has);
        m_Ctrl.btnPay2.SetActiveEx(isTaken);
    }

    /// <summary>The pet that comes with the gift. A tap tells more about it.</summary>
    public static void ShowPet(CommonPetCtrl cell)
    {
        var pet = Common.m_Configs.GetConfig().firstRechargePet;
        cell.Use<CommonPetScreen>(new CommonPetScreenParameter((_, _) =>
            GameUIManager.Instance.OpenUI<CommonPetInfoScreen>(new CommonPetInfoScreenParameter((int)pet), true)))
            .UpdatePet(pet, 0, 0, true, "");
    }

    /// <summary>
    /// The card times count once they are above 0, even when they have passed, so a role whose
    /// month card ran out still has topped up.
    /// </summary>
    public static bool HasToppedUp(RoleAttr role) => role.monthCardTime > 0 || role.rechargeDenar > 0 || role.jiCardTime > 0;
}

internal static class GiftCells
{
    public static void Show(ReuseLayout list, List<familyBattleReward> gifts, Action<UICommonItemCtrl>? shown = null)
    {
        list.Show<UICommonItemScreen>(gifts.Count, (cell, i) =>
        {
            var item = (UICommonItemCtrl)cell.ctrl!;
            TopUpGift.Of(gifts[i]).Show(item);
            shown?.Invoke(item);
        });
    }
}

public class UIPayPayCtrl : UISubCtrlBase { public ReuseLayout reuseLayout; }

/// <summary>Diamonds for cash points.</summary>
public class UIPayPayScreen : Page<UIPayPayCtrl>, IOfRole
{
    private const int PayItemMaxCount = 6;

    private Rows<PayOffer> _offers;

    protected override void Open() => _offers = new(Now, m_Ctrl.reuseLayout, typeof(UIPayPayItemScreen), offer => offer.Row.ID);

    /// <summary>
    /// Ids 1 to 6 are looked up in turn and OfType drops those that find no row, so a gap in the
    /// table gives fewer offers, not an empty one. The role travels with each offer, so that a
    /// purchase goes to the role the list was made for.
    /// </summary>
    public void SetRole(Role role) =>
        _offers.Show([.. Enumerable.Range(1, PayItemMaxCount).Select(id => Common.m_Configs.GetTradeReChargeByID(id))
            .OfType<TradeReChargeDefine>().Select(row => new PayOffer(row, role))]);
}

public sealed record PayOffer(TradeReChargeDefine Row, Role Role);

public class UIPayPayItemCtrl : UISubCtrlBase { public Image imgIcon; public Label txtContent, txtPrice, txtExtra; public ButtonBase btn; }

public class UIPayPayItemScreen : Cell<UIPayPayItemCtrl, PayOffer>
{
    protected override void Fill()
    {
        m_Ctrl.imgIcon.Sprite = UITool.GetUIIcon($"img_baoshi-{Row.Row.ID}");
        m_Ctrl.imgIcon.NativeSize();
        m_Ctrl.txtPrice.Text = CashPoints.PriceOf(Row.Row);
        m_Ctrl.txtContent.Text = $"{Row.Row.reward.FirstOrDefault()?.currencyValue ?? 0}";
        m_Ctrl.txtExtra.Text = Row.Row.extraReward.OrEmpty().FirstOrDefault() is { currencyType: > 0 } extra
            ? Text(TextId.WithExtra, StringUtil.CurrecyToString((ECurrecyType)extra.currencyType, extra.currencyValue) ?? "") : "";
        Now.On(m_Ctrl.btn.Clicked, () => CashPoints.AskToBuy(Row.Row, Row.Role));
    }
}

public class UIPayPowerCtrl : UISubCtrlBase { public UIPayPowerItemCtrl item1, item2; }

/// <summary>The month card and the season card.</summary>
public class UIPayPowerScreen : Page<UIPayPowerCtrl>, IOfRole
{
    private const int MonthCard = 8, SeasonCard = 9;

    protected override void Open() => Now.OnShown(EventManager.OnRoleInfo, SetItem);

    public void SetRole(Role role)
    {
        Shown = role;
        SetItem();
    }

    private void SetItem()
    {
        foreach (var (panel, id) in new[] { (m_Ctrl.item1, MonthCard), (m_Ctrl.item2, SeasonCard) })
        {
            if (Common.m_Configs.GetTradeReChargeByID(id) is { } card)
                panel.Use<UIPayPowerItemScreen>().Updata(card, Shown);
        }
    }
}

public class UIPayPowerItemCtrl : UISubCtrlBase
{
    public ButtonBase btnPay, btnGet, btn;
    public UICommonItemCtrl CommonItem;
    public Node trans;
    public Label txtTime, txtPrice;
}

public class UIPayPowerItemScreen : Sub<UIPayPowerItemCtrl>
{
    private const int IconSize = 60;

    public void Updata(TradeReChargeDefine card, Role role)
    {
        // Positions in the wage list: the entry at 0 gives the number of diamonds, the one at 1 a
        // further item, shown only if it has an id.
        const int diamonds = 0, shown = 1;
        // Updata runs again with new role info. Ending the scope first drops the copies and click
        // handlers of the last run; without it the items would double and one press would ask
        // twice.
        Now.End();
        var (config, of, isMonth) = (Common.m_Configs.GetConfig(), role.roleAttr, card.isMonthCard);
        m_Ctrl.CommonItem.SetActiveEx(false);
        var wage = isMonth ? config.monthCard : config.jiCard;
        Show(isMonth ? 72574 : 72576, (int)(wage.ElementAtOrDefault(diamonds)?.currencyValue ?? 0));
        if (wage.ElementAtOrDefault(shown) is { itemId: > 0 } gift)
            Show(gift.itemId, gift.itemNum);
        Show(isMonth ? 72575 : 72577, 0);

        m_Ctrl.txtPrice.Text = CashPoints.PriceOf(card);
        Now.On(m_Ctrl.btnPay.Clicked, () => CashPoints.AskToBuy(card, role));
        new CardWage(m_Ctrl.btnGet, m_Ctrl.btn, m_Ctrl.txtTime).Show(Now, of, isMonth);
    }

    /// <summary>
    /// Adds one cell as a copy of the hidden template. A number of 0 leaves the count off.
    /// </summary>
    private void Show(long item, int number)
    {
        var cell = Now.Copy(m_Ctrl.CommonItem, m_Ctrl.trans);
        cell.showNum = number > 0;
        cell.Use<UICommonItemScreen>().UpdateItemById(item, number, -1);
        UITool.SetImageSize(cell.imgIcon, EImageSizeType.MatchWidthAdaptive, new(IconSize));
        cell.SetActiveEx(true);
    }
}

/// <summary>What a card brings each day, and how long it does. It is fetched wherever cards are sold.</summary>
internal sealed class CardWage(ButtonBase get, ButtonBase taken, Label until)
{
    /// <summary>
    /// Compares calendar days, not hours: fetched at 23:50, it is due again at 00:10. A last fetch
    /// of 0 counts as none so far, and a card that ends at this very second is no longer due.
    /// </summary>
    public static bool IsDue(RoleAttr of, bool isMonth)
    {
        var (end, last) = isMonth ? (of.monthCardTime, of.lastMonthCardGet) : (of.jiCardTime, of.lastJiCardGet);
        var today = TimeUtil.UnixTimeToDateTime(Role.serverTime).Date;
        return end > Role.serverTime && (last <= 0 || TimeUtil.UnixTimeToDateTime(last).Date != today);
    }

    public void Show(Scope scope, RoleAttr of, bool isMonth)
    {
        var end = isMonth ? of.monthCardTime : of.jiCardTime;
        until.Text = Text(TextId.ValidUntil, TimeUtil.ConvertUnixTimeToString(end, noMin: true));
        Show(end > Role.serverTime, !IsDue(of, isMonth));
        // An open window must not offer the wage past the end of the card, so the buttons and the
        // date go when it comes.
        scope.At(end, () => Show(false, false));
        scope.On(get.Clicked, () =>
        {
            if (isMonth)
                ClientSendProtocolMsg.SendGetMonthCardReward(of.rid);
            else
                ClientSendProtocolMsg.SendGetJiCardReward(of.rid);
            // Marked as taken without waiting for the answer, so that a second press has nothing
            // to hit.
            Show(true, true);
        });
    }

    private void Show(bool isActive, bool isTaken)
    {
        get.SetActiveEx(isActive && !isTaken);
        taken.SetActiveEx(isActive && isTaken);
        until.SetActiveEx(isActive);
    }
}
