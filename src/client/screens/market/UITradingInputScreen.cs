namespace Client;

public class UITradingInputScreenParam : ScreenParameter
{
    public ItemInfo? itemInfo;
    public List<ItemInfo>? itemInfos;
    public Action<int>? cb;
    public bool isNoZero;

    /// <summary>The most there is to choose; -1 when the piles themselves tell.</summary>
    public long count = -1;

    public UITradingInputScreenParam(ItemInfo? itemInfo, Action<int>? cb, bool isNoZero, long count = -1)
    {
        this.itemInfo = itemInfo;
        this.cb = cb;
        this.isNoZero = isNoZero;
        this.count = count;
    }

    public UITradingInputScreenParam(List<ItemInfo>? itemInfos, Action<int>? cb, bool isNoZero)
    {
        this.itemInfos = itemInfos;
        this.cb = cb;
        this.isNoZero = isNoZero;
    }
}

public class UITradingInputCtrl : UICtrlBase
{
    public UICommonItemCtrl commonItemCtrl;
    public ButtonBase subtract, add, input, btnOk, btnNo, btnClose;
    public Label inputNum;
    [Optional] public Node? pos;
    public UIImgHuanPi huanPi;
}

/// <summary>How many pieces of a thing, from one pile or several.</summary>
public class UITradingInputScreen(ScreenParameter? p) : Screen<UITradingInputCtrl, UITradingInputScreenParam>(UIConst.UITradingInput, p)
{
    private int itemNum, allNum;

    private int Least => m_Param?.isNoZero == true ? 1 : 0;

    protected override void Loaded() => Life.Atlas("uispr_uitradinginput");

    protected override void Open()
    {
        var piles = m_Param?.itemInfo is { } one ? [one] : m_Param?.itemInfos ?? [];
        allNum = (int)(m_Param is { itemInfo: not null, count: not -1 and var given } ? given
            : piles.Sum(pile => pile.overlay - pile.transCount));
        if (piles is [var first, ..])
            m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>()
                .UpdateItemByItemDefine(Common.m_Configs?.GetItemByID(first.itemId), allNum, m_Param!.itemInfo?.itemIndex ?? -1, true);

        Now.On(m_Ctrl.subtract.Clicked, () => Choose(itemNum - 1L));
        Now.On(m_Ctrl.add.Clicked, () => Choose(itemNum + 1L));
        Now.On(m_Ctrl.input.Clicked, () => AskNumber(() => itemNum, Choose));
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnNo.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnOk.Clicked, Confirm);
        Choose(allNum);
    }

    private void Choose(long wanted)
    {
        itemNum = (int)Math.Min(Math.Max(wanted, Least), allNum);
        m_Ctrl.inputNum.Text = $"{itemNum}";
    }

    private void Confirm()
    {
        var (chosen, tell) = (itemNum, m_Param?.cb);
        EventManager.OnClickInputOk.BroadcastMessage(chosen);
        tell?.Invoke(chosen);
        CloseSelf();
    }
}
