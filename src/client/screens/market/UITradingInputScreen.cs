/*
 * Lets the player pick a number of pieces, then broadcasts it and hands it to the callback. The
 * buttons, the typed number and the recount all go through Choose, which keeps the number within
 * its limits. While the window is open, changes to the owner's items lead to a recount, and the
 * window closes when nothing is left to choose.
 */
namespace Client;

public record UITradingInputScreenParam : ScreenParameter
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
    public ButtonBase subtract, add, input, btnOk, btnNo;
    public Label inputNum;
    [Optional] public Node? pos;
}

/// <summary>How many pieces of a thing, from one pile or several.</summary>
public class UITradingInputScreen() : Screen<UITradingInputCtrl, UITradingInputScreenParam>(UIConst.UITradingInput, "uispr_uitradinginput")
{
    private List<ItemInfo> _piles = [];
    private int itemNum, allNum, _kept;

    private int Least => m_Param?.isNoZero == true ? 1 : 0;

    protected override void Open()
    {
        _piles = m_Param?.itemInfo is { } one ? [one] : m_Param?.itemInfos ?? [];
        // The first role in hadLoginRid that holds one of the piles. If none does, item changes
        // are ignored.
        var owner = Role.hadLoginRid.Keys.Select(MultiDataMgr<Role>.GetEx).FirstOrDefault(role => _piles.Exists(role.Holds));
        // Pieces held back when a single pile comes with its own count. A pile of 10 with 7 given
        // keeps 3; if the pile falls to 8, the recount offers 8 - 3 = 5.
        _kept = m_Param is { itemInfo: not null, count: not -1 and var given } ? Count(_piles) - (int)given : 0;
        allNum = Count(_piles) - _kept;
        ShowMost();
        Now.On(EventManager.OnItemInfo, rid =>
        {
            if (owner is { loginOk: true } && rid == owner.roleAttr.rid)
                CountAgain(owner);
        });

        // The long literal keeps the step from overflowing before Choose limits it.
        Now.On(m_Ctrl.subtract.Clicked, () => Choose(itemNum - 1L));
        Now.On(m_Ctrl.add.Clicked, () => Choose(itemNum + 1L));
        Now.AsksNumber(m_Ctrl.input, () => itemNum, Choose);
        Now.On(m_Ctrl.btnNo.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnOk.Clicked, Confirm);
        Choose(allNum);
    }

    private static int Count(List<ItemInfo> piles) => (int)piles.Sum(pile => pile.overlay - pile.transCount);

    private void ShowMost()
    {
        if (_piles is [var first, ..])
            m_Ctrl.commonItemCtrl.Use<UICommonItemScreen>()
                .UpdateItemByItemDefine(Common.m_Configs.GetItemByID(first.itemId), allNum, m_Param!.itemInfo?.itemIndex ?? -1, true);
    }

    /// <summary>Meals are eaten, and things are found, also while the player thinks.</summary>
    private void CountAgain(Role owner)
    {
        // _piles still has the piles from the opening, so those the owner no longer holds must be
        // left out of the count.
        allNum = Count(_piles.FindAll(owner.Holds)) - _kept;
        if (allNum < 1)
        {
            Tip(TextId.TooFewItems);
            CloseSelf();
            return;
        }

        ShowMost();
        // Brings the earlier number down where less is left: 9 chosen with 5 left becomes 5.
        Choose(itemNum);
    }

    private void Choose(long wanted)
    {
        // The upper limit is applied last and so wins over Least: with Least 1 and allNum 0 the
        // result is 0.
        itemNum = (int)Math.Min(Math.Max(wanted, Least), allNum);
        m_Ctrl.inputNum.Text = $"{itemNum}";
        Stepper.Bound(m_Ctrl.subtract, m_Ctrl.add, itemNum, Least, allNum);
    }

    private void Confirm()
    {
        // Both are read first, so the listeners and the callback get the same number whatever they
        // do to the window.
        var (chosen, tell) = (itemNum, m_Param?.cb);
        EventManager.OnClickInputOk.BroadcastMessage(chosen);
        tell?.Invoke(chosen);
        CloseSelf();
    }
}
