/*
 * Puts the pages of the top-up window behind toggles: offers, rewards of the day, rewards for all
 * top-ups and, where the layout has it, the list of lucky payers. Open registers the pages, starts
 * the dots and then switches the offers on; GoToPay, which the reward pages call through
 * IPayWindow, goes back to them the same way. The two reward pages take their behaviour from
 * TopUpsOfAll and TopUpsOfDay.
 */
namespace Client;

public class UINewStonePayCtrl : UICtrlBase
{
    public ButtonBase btnPoints;
    public ToggleBase togZZ, togMeiR, togLeiJ;
    [Optional] public ToggleBase? togbaoJ;
    public UINewStonePayZanZhuCtrl stonePayZanZhuCtrl;
    public UINewStonePayMeiriCtrl stonePayMeiriCtrl;
    public UINewStonePayLeiJiCtrl payLeiJiCtrl;
    public UINewStonePayBaoJi baoji;
    public Node up, down, up1, down1, tishiDay, tishiAll, tishiCard, tishiFirst, tishiGift;
}

/// <summary>Offers for money, what topping up is rewarded with, and who was lucky with it.</summary>
public class UINewStonePayScreen() : Screen<UINewStonePayCtrl>(UIConst.UINewStonePay), IPayWindow
{
    public void GoToPay() => m_Ctrl.togZZ.NewIsOn = true;

    protected override void Loaded() => Life.Atlas("uispr_uipaycn");

    protected override void Open()
    {
        var pages = new Pages(this, Now);
        Now.Opens<UIStonePayScreen>(m_Ctrl.btnPoints, () => new UIStonePayScreenParameter(UIStonePayShowMode.Power));
        pages.Add<UINewStonePayZanZhuScreen>(m_Ctrl.togZZ, m_Ctrl.stonePayZanZhuCtrl);
        // Coming back passes the same role again, which keeps the numbers on screen and asks the
        // server for new ones.
        pages.Add<UINewStonePayMeiriScreen>(m_Ctrl.togMeiR, m_Ctrl.stonePayMeiriCtrl, again: page => page.SetRole(Shown));
        pages.Add<UINewStonePayLeiJiScreen>(m_Ctrl.togLeiJ, m_Ctrl.payLeiJiCtrl);
        if (m_Ctrl.togbaoJ != null)
            pages.Add<UINewStonePayBaoJiScreen>(m_Ctrl.togbaoJ, m_Ctrl.baoji,
                again: _ => ClientSendProtocolMsg.SendGetRechargeCritList(ShownRid));
        // The five nodes are told apart by position alone: day, all, cards, first, both cards.
        // Swapped ones would still compile.
        TopUpDots.Follow(Now, () => Shown,
            new(m_Ctrl.tishiDay, m_Ctrl.tishiAll, m_Ctrl.tishiCard, m_Ctrl.tishiFirst, m_Ctrl.tishiGift));
        // Comes last, since the pages must be registered before a toggle can bring one up.
        m_Ctrl.togZZ.NewIsOn = true;
    }
}

public class UINewStonePayLeiJiCtrl : TopUpTiersCtrl;
public class UINewStonePayLeiJiScreen : TopUpsOfAll<UINewStonePayLeiJiCtrl>;
public class UINewStonePayMeiriCtrl : TopUpTiersCtrl;
public class UINewStonePayMeiriScreen : TopUpsOfDay<UINewStonePayMeiriCtrl>;

public class UINewStonePayBaoJi : UISubCtrlBase
{
    public List<UINewStonePayBaoJiItemCtrl> itemCtrls = [];
    public Node noInfo;
}

/// <summary>Who got more than was paid for.</summary>
public class UINewStonePayBaoJiScreen : Page<UINewStonePayBaoJi>
{
    protected override void Open()
    {
        // Hides the rows until the answer comes. noInfo is left alone here, as it is not yet known
        // whether the list is empty.
        Show([]);
        Now.Answer<ReCharge_GetRechargeCritList.response>(crits =>
        {
            Show(crits.list.OrEmpty());
            m_Ctrl.noInfo.SetActiveEx(crits.list.OrEmpty().Count == 0);
        });
        ClientSendProtocolMsg.SendGetRechargeCritList(ShownRid);
    }

    /// <summary>
    /// The rows are fixed in the layout. With 10 rows and 3 entries the first 3 are filled and 7
    /// hidden; entries beyond the last row are not shown.
    /// </summary>
    private void Show(List<rechargeCritInfo> list)
    {
        foreach (var (i, row) in m_Ctrl.itemCtrls.Index())
        {
            row.SetActiveEx(i < list.Count);
            if (i < list.Count)
                row.Use<UINewStonePayBaoJiItemScreen>().Updata(list[i]);
        }
    }
}

public class UINewStonePayBaoJiItemCtrl : UISubCtrlBase { public Label txtName, txtJiangLi; public Image imgTuBiao; }

public class UINewStonePayBaoJiItemScreen : Sub<UINewStonePayBaoJiItemCtrl>
{
    /// <summary>
    /// Type 1 shows a number of diamonds, anything else an item by its name, without a number.
    /// </summary>
    public void Updata(rechargeCritInfo info)
    {
        const long diamonds = 1;
        m_Ctrl.txtName.Text = StringUtil.TypedName(info.name);
        if (info.type == diamonds)
        {
            m_Ctrl.imgTuBiao.Sprite = UITool.GetCurrencyImage((int)ECurrecyType.Diamond);
            m_Ctrl.txtJiangLi.Text = $"x{info.num}";
        }
        else if (Common.m_Configs.GetItemByID(info.itemId) is { } item)
        {
            m_Ctrl.imgTuBiao.Sprite = UITool.GetItemSprite(item.imageId);
            m_Ctrl.txtJiangLi.Text = DataManager.Instance.GetItemNameById(info.itemId);
        }
    }
}

public class UINewStonePay_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UINewStonePay_dlm : Component { public UIImgHuanPi_dlm huanPi_Dlm; }
