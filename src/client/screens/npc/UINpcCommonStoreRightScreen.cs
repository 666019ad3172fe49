/*
 * Shows the good picked in the store's list and buys some of it. The pick arrives through
 * EventManager.OnSelectNpcItem; OnSelectItem keeps it, describes it, sets the allowed range with
 * Limit and then the number with OnInputNumber, which also shows the cost. The OnOwned handler
 * repeats these steps with the number last wanted.
 */
namespace Client;

public class UINpcCommonStoreRightCtrl : UISubCtrlBase
{
    public Label txtName, txtDes, txtCost;
    public ValueAddSub addSub;
    public ButtonBase btnBuy, btn;
    public Image imgCurrency2;
    [Optional] public Node? pos;
}

/// <summary>The chosen good, and how many of it to buy.</summary>
public class UINpcCommonStoreRightScreen : Page<UINpcCommonStoreRightCtrl, UINpcCommonStoreScreenParam>
{
    private const int MostAtOnce = 999, SellScript = 300000;

    private npcArgs? _good;
    private long curSelectIndex;
    private int MaxNum;
    /// <summary>
    /// The number asked for before it is cut to the room. Wanting 20 with room for 5 shows 5; once
    /// there is room for 30, it shows 20 again.
    /// </summary>
    private long _wanted;

    private ItemDefine? Item => Common.m_Configs.GetItemByID(_good!.itemId);
    private long Cost => (long)m_Ctrl.addSub.Num * _good!.price;

    protected override void Open()
    {
        _good = null;
        Now.On(EventManager.OnSelectNpcItem, OnSelectItem);
        Now.On(m_Ctrl.addSub.onValueChange, number => OnInputNumber(number));
        Now.On(m_Ctrl.btn.Clicked, () => AskNumber(() => m_Ctrl.addSub.Num, OnInputNumber));
        Now.On(m_Ctrl.btnBuy.Clicked, OnClickBuy);
        Now.OnOwned(() =>
        {
            if (_good == null)
                return;
            Describe(Item!);
            Limit();
            OnInputNumber(_wanted);
        });
    }

    private void OnSelectItem(npcArgs good, long index)
    {
        (_good, curSelectIndex) = (good, index);
        // Item reads _good, so that is set first; an unknown item takes it back, and buying then
        // does nothing.
        if (Item is not { } item)
        {
            _good = null;
            return;
        }

        UITool.ShowItemName(m_Ctrl.txtName, item);
        Describe(item);
        m_Ctrl.imgCurrency2.Sprite = UITool.GetCurrencyImage((int)good.currency);
        // The range must be set before the number, which is clamped to it.
        Limit();
        OnInputNumber(Math.Max(1, TaskLogic.LackingForTasks(Shown, item.ID)));
    }

    private void Describe(ItemDefine item) => m_Ctrl.txtDes.Text = UITool.DescribeGood(item, Shown);

    private void Limit()
    {
        m_Ctrl.addSub.max = MaxNum = (int)Math.Min(MostAtOnce, Shown.Belongings.RoomFor(_good!.itemId));
        // Without room both bounds are 0. A minimum of 1 over a maximum of 0 would make Math.Clamp
        // throw.
        m_Ctrl.addSub.minNum = Math.Min(1, MaxNum);
    }

    /// <summary>What the player has chosen stays, as far as there is room for it.</summary>
    private void OnInputNumber(long number)
    {
        m_Ctrl.addSub.Num = (int)Math.Clamp(number, m_Ctrl.addSub.minNum, MaxNum);
        // Stored after Num is set, so that a change event raised by that, carrying the cut number,
        // can't replace the wanted one.
        _wanted = number;
        ShowCost();
    }

    private void ShowCost() => m_Ctrl.txtCost.Text = _good == null ? "" : $"{Cost}";

    private void OnClickBuy()
    {
        if (_good is not { } good)
            return;
        if (m_Ctrl.addSub.Num < 1)
        {
            Tip(TextId.BagIsFull);
            return;
        }

        // Taken now, so that the request matches the question even if another good is picked
        // meanwhile.
        var (npcId, index, number, owner, money, cost) =
            (m_Param!.npcId, curSelectIndex, m_Ctrl.addSub.Num, Shown, (ECurrecyType)good.currency, Cost);
        AskToPay(Text(TextId.AskToBuyFor, StringUtil.CurrecyToString(money, cost, 24) ?? $"{cost}",
            DataManager.Instance.GetItemNameById(good.itemId), number), money, cost, ShownRid, () =>
        {
            ClientSendProtocolMsg.SendNpcInteract(npcId, SellScript, index + 1, number, ShownRid);
            // The page may be gone or show another good by now; only the same good goes back to 1.
            if (ctrl != null && _good == good)
                OnInputNumber(1);
        }, () => owner.Belongings.WhyNoRoom(good.itemId, number));
    }
}
