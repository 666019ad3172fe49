/*
 * Adds a daily draw to the top-up window and runs its page. The tab hides the other areas and
 * attaches the page when it is first switched on. The page asks for the dates, the date choice
 * asks for the chosen day, and the answer fills prizes, winners and ticket. Buy uses the price
 * that came with that day, so a day must have been answered before its price is known.
 */
namespace Client;

/// <summary>The top-up window of an edition with a draw among those who pay.</summary>
public class UIStonePay_aoqv : HomeEdition
{
    public UIImgHuanPi_qe huanPi_Qe;
    public ToggleBase togXY;
    public UIPayXyunCtrl payXyunCtrl;
    public UIPayFristCtrl Frist;
    public UIPayPayCtrl Pay;
    public UIPayPowerCtrl Power;
    public UIStoneTopUpCtrl topUpCtrl;
    public UIStoneDayCtrl dayCtrl;

    protected override void Begin()
    {
        payXyunCtrl.SetActiveEx(false);
        Heard.On(togXY.Changed, on =>
        {
            if (on)
            {
                // The other areas are hidden here when the draw comes on, since they share the
                // window with it.
                foreach (var area in new UISubCtrlBase[] { Frist, Pay, Power, topUpCtrl, dayCtrl })
                    area.SetActiveEx(false);
                // The page is attached once; later switches find screenBase set and just show the
                // area again.
                if (payXyunCtrl.screenBase == null)
                    payXyunCtrl.Use<UIPayXyunScreen>();
            }

            payXyunCtrl.SetActiveEx(on);
        });
        Heard.Own(payXyunCtrl.Free);
    }
}

public class UIPayXyunCtrl : UISubCtrlBase
{
    public ReuseLayout reuse1, reuse2, reuse3;
    public Label txt1, txt2, txt3, txtCash;
    public CommonDropDown dropDown;
    public ButtonBase btn;
    public Image img;
}

/// <summary>A draw for each day: its prizes, who has won them, and a ticket for cash points.</summary>
public class UIPayXyunScreen : Page<UIPayXyunCtrl>, IOfRole
{
    private DateChoice<long> _days;
    /// <summary>
    /// Price of the ticket for the last day that was shown, kept for Buy.
    /// </summary>
    private long cash;

    protected override void Open()
    {
        _days = new(Now, m_Ctrl.dropDown, "Xyun", day =>
            ClientSendProtocolMsg.SendLotteryEveryRechargeInfo(day, ShownRid));
        // The dates are those of the server, and always the role on the screen asks for them.
        Now.AnswerOfAnyRole<Lottery_LotteryEveryRechargeDate.response>(answer =>
            _days.Offer(answer.dateList.OrEmpty(), day => TimeUtil.ConvertUnixTimeToString(day, noHour: true),
                stay: !_days.IsAtFirst));
        Now.Answer<Lottery_LotteryEveryRechargeInfo.response>(answer =>
        {
            // Late answers may tell of the day that was shown before.
            if (answer.date == _days.Chosen)
                ShowDay(answer);
        });
        // A purchase swaps the button for the picture at once, without asking for the day again,
        // if its day is still the chosen one.
        Now.Answer<Lottery_LotteryEveryRechargeBuy.response>(answer =>
        {
            if (answer.date == _days.Chosen)
                ShowTicket(canBuy: false, has: true);
        });
        Now.OnNewDay(AskForDates);
        Now.On(m_Ctrl.btn.Clicked, Buy);
        // Neither button nor picture shows until a day has been answered.
        ShowTicket(canBuy: false, has: false);
        AskForDates();
    }

    /// <summary>
    /// Shown changes before OnInit, so that the requests that follow are made for the new role.
    /// </summary>
    public void SetRole(Role role)
    {
        Shown = role;
        OnInit();
    }

    private void AskForDates() => ClientSendProtocolMsg.SendLotteryEveryRechargeDate(ShownRid);

    private void ShowDay(Lottery_LotteryEveryRechargeInfo.response day)
    {
        var winners = day.rewardList?.Values.ToList() ?? [];
        // Index counts from 0 and the server's places from 1, so the first list and label take the
        // prizes and the winner with index 1.
        foreach (var (i, (list, name)) in new[]
        {
            (m_Ctrl.reuse1, m_Ctrl.txt1), (m_Ctrl.reuse2, m_Ctrl.txt2), (m_Ctrl.reuse3, m_Ctrl.txt3),
        }.Index())
        {
            // If several winners share a place, the last in the list is named. Without a winner,
            // the text says so once the draw is over and stays empty before that.
            name.Text = winners.FindLast(winner => winner.index == i + 1) is { } winner ? StringUtil.TypedName(winner.name)
                : day.isOver ? Text(TextId.NobodyHasWon) : "";
            var prizes = day.itemList.OrEmpty().FindAll(prize => prize.index == i + 1);
            list.Show<UIPayXyunItemScreen>(prizes.Count, (cell, row) => cell.Updata(prizes[row]));
        }

        cash = day.cash;
        // A draw that is over shows neither, an open one shows the button, and an open one with
        // getFlg set shows the picture.
        ShowTicket(!day.isOver && !day.getFlg, !day.isOver && day.getFlg);
        if (!day.isOver && !day.getFlg)
            m_Ctrl.txtCash.Text = Text(TextId.BuyForPoints, cash);
    }

    private void ShowTicket(bool canBuy, bool has)
    {
        m_Ctrl.btn.SetActiveEx(canBuy);
        m_Ctrl.img.SetActiveEx(has);
    }

    private void Buy()
    {
        // A chosen day of 0 means that no date has been picked yet.
        if (_days.Chosen == 0)
            return;
        // Role, date and price are held fixed while the question is open, so switching the role
        // can't move the purchase to another one.
        var (of, date, price) = (Shown, _days.Chosen, cash);
        // The date is checked before the points: if another day has been chosen meanwhile, the
        // purchase is refused as not for sale.
        Ask(Text(TextId.AskToBuyDailyGift, price),
            () => IsFine(_days.Chosen == date ? 0 : TextId.NotForSaleNow) && IsFine(of.roleAttr.cashPoint >= price ? null
                : Told(TextId.TooPoor) + LanguageUtil.InBothScripts(TextId.PointsAndTheirSource, price)),
            () => ClientSendProtocolMsg.SendLotteryEveryRechargeBuy(date, of.roleAttr.rid));
    }
}

public class UIPayXyunItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; }

public class UIPayXyunItemScreen : Sub<UIPayXyunItemCtrl>
{
    public void Updata(EveryRechargeItemList prize) =>
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(prize.itemId, (int)prize.itemNum, -1);
}
