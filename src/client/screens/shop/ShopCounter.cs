/*
 * Lets the player pick a number of one shop good and buy it for the role shown. UpdateScreen takes
 * the good and starts at one; the buttons and the number input go through Choose, and Write puts
 * number and cost on screen. ShowOwned measures the room in the bag anew when the belongings
 * change. Buy freezes the choice and hands it to AskToPay. A derived class supplies the
 * description of the good.
 */
namespace Client;

public abstract class ShopCounterCtrl : UISubCtrlBase
{
    public Label txtTitle, txtHasDiamond, txtCost, txtNum;
    public ButtonBase btnOk, btnSub, btnAdd, btnInput;
    public Image imgCurrecy, imgCurrecy1;
}

/// <summary>How many of the chosen good to buy, for whom and for how much.</summary>
public abstract class ShopCounter<C> : Page<C>, IShopCounter
    where C : ShopCounterCtrl
{
    private const int MostAtOnce = 999;

    private ShopMallDefine? shop;
    private int wanted, MaxNum;

    /// <summary>
    /// What is wanted, cut to what fits: 5 wanted with room for 3 gives 3, and with no room it is 0
    /// although Choose keeps wanted at 1 or more. Keeping both lets the number grow back when room
    /// is made.
    /// </summary>
    private int buyCount => Math.Min(wanted, MaxNum);
    private long Cost => (long)buyCount * (shop?.priceDefaultInit ?? 0);

    protected override void Open()
    {
        shop = null;
        Now.On(m_Ctrl.btnOk.Clicked, Buy);
        Now.On(m_Ctrl.btnAdd.Clicked, () => Choose(buyCount + 1L));
        Now.On(m_Ctrl.btnSub.Clicked, () => Choose(buyCount - 1L));
        Now.AsksNumber(m_Ctrl.btnInput, () => buyCount, Choose);
        Now.OnOwned(ShowOwned);
    }

    public void SetRole(Role role)
    {
        Shown = role;
        if (shop != null)
            UpdateScreen(shop);
    }

    public void UpdateScreen(ShopMallDefine shop)
    {
        this.shop = shop;
        if (Common.m_Configs.GetItemByID(shop.goodsId) is not { } item)
            return;
        UITool.ShowItemName(m_Ctrl.txtTitle, item);
        m_Ctrl.imgCurrecy.Sprite = m_Ctrl.imgCurrecy1.Sprite = UITool.GetCurrencyImage(shop.group);
        wanted = 1;
        ShowOwned();
    }

    /// <summary>What the player has chosen stays, as far as there is room for it.</summary>
    private void ShowOwned()
    {
        if (shop == null || Common.m_Configs.GetItemByID(shop.goodsId) is not { } item)
            return;
        Describe(item);
        // The cap of 999 is applied before the cast, so a very large room can't overflow the int.
        MaxNum = (int)Math.Min(MostAtOnce, Shown.Belongings.RoomFor(item.ID));
        m_Ctrl.txtHasDiamond.Text = $"{Owned()}";
        Write();
    }

    protected abstract void Describe(ItemDefine item);

    private long Owned() => Shown.roleAttr.Owned((ECurrecyType)(shop?.group ?? 0)) ?? 0;

    /// <summary>A full bag is worth a word, the end of the scale isn't.</summary>
    private void Choose(long number)
    {
        if (number > MaxNum && MaxNum != MostAtOnce)
            Tip(Told(TextId.LargestNumberReached) + Told(TextId.BagIsFull), inChat: true);
        // With no room MaxNum is 0, and Math.Clamp throws when its upper bound lies below the
        // lower one; hence the inner Max.
        wanted = (int)Math.Clamp(number, 1, Math.Max(1, MaxNum));
        Write();
    }

    private void Write()
    {
        (m_Ctrl.txtNum.Text, m_Ctrl.txtCost.Text) = ($"{buyCount}", $"{Cost}");
        Stepper.Bound(m_Ctrl.btnSub, m_Ctrl.btnAdd, buyCount, 1, MostAtOnce);
    }

    private void Buy()
    {
        if (shop == null)
            return;
        if (buyCount < 1)
        {
            Tip(Told(TextId.NothingToBuy) + Told(TextId.BagIsFull), inChat: true);
            return;
        }

        // Copied before the question is asked, because the player may answer after another good or
        // role has been set, and what is bought must be what was asked about.
        var (good, number, owner, money, cost, buyer) = (shop, buyCount, Shown, (ECurrecyType)shop.group, Cost, ShownRid);
        AskToPay(() => UITool.OwnedBefore(good.goodsId, owner, number) + Text(TextId.AskToPay,
            StringUtil.CurrecyToString(money, cost) ?? "", DataManager.Instance.GetItemNameById(good.goodsId), number),
            () => (money, cost), buyer, () =>
        {
            ClientSendProtocolMsg.SendBuyShopMallItem(good.ID, number, buyer, good.goodsId);
            wanted = 1;
            if (ctrl != null)
                ShowOwned();
        }, () => owner.Belongings.WhyNoRoom(good.goodsId, number), EBoxStyle.Yes, TextId.BalanceTooLow);
    }
}
