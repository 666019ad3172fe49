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

    private Role role;

    protected override void Begin()
    {
        role = GameUIManager.Instance.GetUI<UIStonePayScreen>()?.Shown ?? Singleton<Role>.Instance;
        payXyunCtrl.SetActiveEx(false);
        Heard.On(togXY.Changed, on =>
        {
            if (on)
            {
                foreach (var area in new UISubCtrlBase[] { Frist, Pay, Power, topUpCtrl, dayCtrl })
                    area.SetActiveEx(false);
                payXyunCtrl.Use<UIPayXyunScreen>().SetRole(role);
            }

            payXyunCtrl.SetActiveEx(on);
        });
        Heard.On(EventManager.OnMessageHead, (rid, _, type) =>
        {
            if (type != HeadType.pay)
                return;
            role = MultiDataMgr<Role>.GetEx(rid);
            (payXyunCtrl.screenBase as UIPayXyunScreen)?.SetRole(role);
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
public class UIPayXyunScreen(UISubCtrlBase control, ScreenParameter? p) : Page<UIPayXyunCtrl, ScreenParameter>(control, p), IOfRole
{
    private const string Sign = "Xyun";

    private List<long> dateList = [];
    private int clickItem;
    private Role? role;
    private long cash;

    protected override void Open()
    {
        // The dates are those of the server, and always the role on the screen asks for them.
        Now.AnswerOfAnyRole<Lottery_LotteryEveryRechargeDate.response>(answer => ShowDates(answer.dateList.OrEmpty()));
        Now.Answer<Lottery_LotteryEveryRechargeInfo.response>(answer =>
        {
            // Late answers may tell of the day that was shown before.
            if (answer.date == dateList.ElementAtOrDefault(clickItem))
                ShowDay(answer);
        });
        Now.Answer<Lottery_LotteryEveryRechargeBuy.response>(answer =>
        {
            if (answer.date == dateList.ElementAtOrDefault(clickItem))
                ShowTicket(canBuy: false, has: true);
        });
        Now.On(EventManager.OnClickDropDownItem, (_, index, _, sign) =>
        {
            if (sign == Sign)
                Pick(index);
        });
        Now.On(m_Ctrl.btn.Clicked, Buy);
        ShowTicket(canBuy: false, has: false);
        m_Ctrl.dropDown.SetActiveEx(false);
    }

    public void SetRole(Role role)
    {
        this.role = role;
        ClientSendProtocolMsg.SendLotteryEveryRechargeDate();
    }

    private void ShowDates(List<long> dates)
    {
        dateList = dates;
        m_Ctrl.dropDown.SetActiveEx(dates.Count > 0);
        if (dates.Count == 0)
            return;
        m_Ctrl.dropDown.Use<CommonDropDownScreen>(new CommonDropDownScreenParam([.. dates.Select(date => TimeUtil.ConvertUnixTimeToString(date, noHour: true))], 0, false, Sign));
        Pick(0);
    }

    private void Pick(int index)
    {
        clickItem = index;
        if (role != null && index < dateList.Count)
            ClientSendProtocolMsg.SendLotteryEveryRechargeInfo(dateList[index], role.roleAttr.rid);
    }

    private void ShowDay(Lottery_LotteryEveryRechargeInfo.response day)
    {
        var winners = day.rewardList?.Values.ToList() ?? [];
        foreach (var (i, (list, name)) in new[] { (m_Ctrl.reuse1, m_Ctrl.txt1), (m_Ctrl.reuse2, m_Ctrl.txt2), (m_Ctrl.reuse3, m_Ctrl.txt3) }.Index())
        {
            name.Text = StringUtil.TypedName(winners.FindLast(winner => winner.index == i + 1)?.name);
            var prizes = day.itemList.OrEmpty().FindAll(prize => prize.index == i + 1);
            list.cellScreenBase = typeof(UIPayXyunItemScreen);
            list.onUpdateCell = (cell, row) => ((UIPayXyunItemScreen)cell).Updata(prizes[row]);
            list.cellCount = prizes.Count;
            list.Rebuild();
        }

        cash = day.cash;
        ShowTicket(!day.isOver && !day.getFlg, !day.isOver && day.getFlg);
        if (!day.isOver && !day.getFlg)
            m_Ctrl.txtCash.Text = Text(TextId.Points, cash);
    }

    private void ShowTicket(bool canBuy, bool has)
    {
        m_Ctrl.btn.SetActiveEx(canBuy);
        m_Ctrl.img.SetActiveEx(has);
    }

    private void Buy()
    {
        if (role == null || clickItem >= dateList.Count)
            return;
        var (of, date) = (role.roleAttr, dateList[clickItem]);
        Ask(Text(TextId.AskToBuyDailyGift), () =>
        {
            if (of.cashPoint < cash)
                Tip(TextId.TooPoor);
            else
                ClientSendProtocolMsg.SendLotteryEveryRechargeBuy(date, of.rid);
        });
    }
}

public class UIPayXyunItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; }

public class UIPayXyunItemScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UIPayXyunItemCtrl>(control, p)
{
    public void Updata(EveryRechargeItemList prize) => m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(prize.itemId, (int)prize.itemNum, -1);
}
