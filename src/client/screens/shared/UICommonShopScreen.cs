/*
 * Lets the player choose how many of one thing to buy and hands the count to the opener's
 * callback. Open finds the shop row, wires the buttons and starts at one. Every change of the
 * count, by step or by typing, goes through OnInputNumber, which bounds it and refreshes number,
 * buttons and price together. A derived screen gives the template and may override PriceOf.
 */
namespace Client;

public record UICommonShopScreenParameter(long itemId, Func<int, ShopMallDefine, bool>? cb) : ScreenParameter
{
    /// <summary>Buys, or says why not and leaves the player at the counter.</summary>
    public Func<int, ShopMallDefine, bool>? cb = cb;
}

public class UICommonShopCtrl : UICtrlBase
{
    [Optional] public UICommonItemCtrl? commonItemCtrl;
    public ButtonBase subtract, add, input, btnOk;
    [Optional] public ButtonBase? btnNo;
    public Label inputNum, txtPice;
    [Optional] public Node? pos;
}

/// <summary>How many of one thing to buy. The opener buys.</summary>
public abstract class CountToBuyScreen(string template) : Screen<UICommonShopCtrl, UICommonShopScreenParameter>(template)
{
    private int itemNum;
    private ShopMallDefine? ShopMall;

    protected override void Open()
    {
        var id = m_Param?.itemId ?? 0;
        m_Ctrl.commonItemCtrl?.Use<UICommonItemScreen>().UpdateItemById(id, 0, -1);
        // The first row with this goodsId counts. Without one the OK button is disabled and no
        // price is worked out.
        ShopMall = Common.m_Configs.ShopMall.FirstOrDefault(row => row.goodsId == id);
        m_Ctrl.btnOk.Interactable = ShopMall != null;

        Now.On(m_Ctrl.subtract.Clicked, () => OnInputNumber(itemNum - 1));
        Now.On(m_Ctrl.add.Clicked, () => OnInputNumber(itemNum + 1));
        Now.AsksNumber(m_Ctrl.input, () => itemNum, OnInputNumber);
        Now.On(m_Ctrl.btnNo?.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            // Only an explicit false keeps the window open. A missing callback yields null, which
            // differs from false and closes it.
            if (ShopMall != null && m_Param?.cb?.Invoke(itemNum, ShopMall) != false)
                CloseSelf();
        });
        // Has to follow the search for the row, because the price is taken from ShopMall.
        OnInputNumber(1);
    }

    /// <summary>At least one, and no more than the role may take.</summary>
    private void OnInputNumber(long num)
    {
        // The upper limit is applied last and wins: 0 becomes 1, and 500 with a weight of 99
        // becomes 99. The input is a long, so it is bounded before the cast to int.
        itemNum = (int)Math.Min(Math.Max(num, 1), Shown.roleAttr.weight);
        m_Ctrl.inputNum.Text = itemNum.ToString();
        Stepper.Bound(m_Ctrl.subtract, m_Ctrl.add, itemNum, 1, Shown.roleAttr.weight);
        // Widened before multiplying: 100,000 pieces at 50,000 make 5,000,000,000, more than an
        // int holds.
        m_Ctrl.txtPice.Text = ShopMall == null ? "" : PriceOf((ECurrecyType)ShopMall.group, (long)itemNum * ShopMall.priceDefaultInit);
    }

    protected virtual string PriceOf(ECurrecyType currency, long amount) => StringUtil.CurrecyToString(currency, amount) ?? "";
}

public class UICommonShopScreen() : CountToBuyScreen(UIConst.UICommonShop);
