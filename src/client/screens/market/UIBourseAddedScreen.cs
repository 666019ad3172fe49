/*
 * Offers some or all pieces of one pile from the bag for sale. Choose takes a pile, and from then
 * on number and price per piece depend on each other: SetNumber caps the number and works out a
 * price, SetPrice bounds it so that the whole fits into 32 bits and writes the labels. OnUsual
 * runs the same path again when the usual price arrives. OnItemInfo keeps the choice in step with
 * the bag, and Sell checks everything, asks the player and sends the whole price.
 */
namespace Client;

public class UIBourseAddedCtrl : BourseOfferCtrl
{
    public UICommonItemCtrl CommonItemCtrl;
    public Label txtQiangHua, type, info, txtsellEnd;
    public ButtonBase subtract, add, btnNum, subtractsell, addsell;
    [Optional] public Node? posNum;
}

/// <summary>Puts pieces of a thing from the bag up for sale.</summary>
public class UIBourseAddedScreen : BourseOfferScreen<UIBourseAddedCtrl>
{
    private const int IconSize = 76;

    private Rows<SellPlace> _bag;
    private ItemInfo? itemInfo;
    private long sellNum = 1;

    /// <summary>What the keypad was last opened for.</summary>
    private bool _typesNumber;

    /// <summary>Whether the player has named a price himself. Until then it is the usual one.</summary>
    private bool _isPriced;

    protected override bool ArePets => false;
    protected override long Kind => itemInfo?.itemId ?? 0;
    /// <summary>
    /// Only a thing without upgrades, inlays or content of its own can be compared with others of
    /// its kind. SetNumber uses the usual price for nothing else; without a chosen item this is
    /// false.
    /// </summary>
    protected override bool IsLikeOthers => itemInfo is { itemUpLevel: < 1 } item && item.inslaySave.OrEmpty().Count == 0
        && Common.m_Configs.ContentOf(item).Length == 0;
    /// <summary>
    /// The size of the chosen pile, or 0 with nothing chosen.
    /// </summary>
    private long sellMax => itemInfo?.overlay ?? 0;

    protected override void Open()
    {
        _bag = new(Now, m_Ctrl.reuseLayout, typeof(UIBourseAddedItemScreen), place => place.Place);
        _bag.Picked += (place, _) => Choose(place.Item!);
        base.Open();
        Now.On(EventManager.OnItemInfo, OnItemInfo);
        // Only an answer about the chosen pile counts, and only a successful one clears. If the
        // player has gone on to another pile meanwhile, his new choice stays.
        Now.Answer<Other_MyItemShopGoods.request, Other_MyItemShopGoods.response>(asked => asked.itemIndex == itemInfo?.itemIndex, answer =>
        {
            if (answer.isUploadOk)
                Clear();
        });
        OnChosen(m_Ctrl.subtract, () => SetNumber(Math.Max(1, sellNum - 1)));
        OnChosen(m_Ctrl.add, () => SetNumber(sellNum + 1));
        OnChosen(m_Ctrl.subtractsell, () => Price(sell - 1));
        OnChosen(m_Ctrl.addsell, () => Price(sell + 1));
        OnChosen(m_Ctrl.btnNum, () => OpenPad(number: true));
        OnChosen(m_Ctrl.input, () => OpenPad(number: false));
        // The number is the pieces to sell. A price is kept only if the player named it; otherwise
        // it is worked out anew on return.
        Now.Keeps(UIConst.UIBourse + nameof(UIBourseAddedScreen), () => itemInfo is { } item
            ? new BegunOffer(item.itemIndex, item.itemId, sellNum, _isPriced ? sell : null, Curreny, yijia) : null, TakeUp);
    }

    private void TakeUp(BegunOffer left)
    {
        // Index and itemId must both match, since another thing may lie under the old index. If
        // the pile is gone, the kept offer is dropped silently.
        if (_bag.All.FirstOrDefault(place => place.Item is { } item && item.itemIndex.Equals(left.Place) && item.itemId == left.Kind)
            is not { Item: { } item } place)
            return;
        _bag.Choose((object)place.Place);
        // Choose has to come before number and price, because it sets the number to 1 and forgets
        // that a price was named.
        Choose(item);
        GoOn(left);
        SetNumber(left.Number);
        if (left.Price is { } price)
            Price(price);
    }

    protected override void Clear()
    {
        // ShowBag and SetPrice may run after this; with no item SetPrice does nothing, so the
        // emptied labels stay empty.
        itemInfo = null;
        _bag.Forget();
        ShowBag();
        m_Ctrl.CommonItemCtrl.SetActiveEx(false);
        m_Ctrl.txtQiangHua.SetActiveEx(false);
        m_Ctrl.txtsellEnd.Text = "";
        m_Ctrl.sellNum.Text = "";
        m_Ctrl.info.Text = "";
        m_Ctrl.type.Text = "";
        // They tell that something must be chosen first.
        foreach (var button in new[] { m_Ctrl.subtract, m_Ctrl.add, m_Ctrl.subtractsell, m_Ctrl.addsell })
            button.Interactable = true;
        base.Clear();
    }

    /// <summary>
    /// The first check that fails tells its reason, and nothing is sent. The least price is
    /// measured against the whole, not the piece: 5 pieces at 2 count as 10. SetPrice has bounded
    /// that product.
    /// </summary>
    protected override void Sell()
    {
        if (itemInfo is not { } item || Curreny == 0)
            Tip(TextId.ChooseItemFirst);
        else if (sellNum < 1)
            Tip(TextId.EnterNumber);
        else if (sellNum * sell < Terms.LeastPrice)
            Tip(TextId.PriceTooLow);
        else if (MaxSell >= Common.m_Configs.GetConfig().newShopBoothUpItemMaxNum)
            Tip(TextId.TooManyGoods);
        else
        {
            // Copied, so that what is sent is what the player was asked about. The price is that
            // of all pieces together.
            var (role, index, number, currency, price, canBargain) = (Shown, item.itemIndex, sellNum, Curreny, sellNum * sell, yijia);
            // The bag may change while the question is open. The index must still hold the same
            // itemId, in the bag, with at least the number offered; a pile shrunk from 8 to 5
            // refuses an offer of 6. Only then does WhyKept decide.
            AskSure(Singleton<ItemLogic>.Instance.GetFullName(item), number, price, () =>
                role.itemInfos.GetValueOrDefault(index) is { itemStorge: (long)ItemStorge.BAG } now && now.itemId == item.itemId
                    && now.overlay >= number ? ThingCells.WhyKept(role, now) : TextId.NotForSaleNow,
                () => ClientSendProtocolMsg.SendMyItemShopGoods(index, number, currency, price, canBargain, ShownRid));
        }
    }

    private void ShowBag()
    {
        var (things, role) = (DataManager.Instance.GetBagAllItem(ShownRid, ItemStorge.BAG), Shown);
        // Places count from 1, and those past bagNum are locked: with a bagNum of 30, place 31 is
        // the first locked one. Empty places get a row too.
        _bag.Show([.. Enumerable.Range(1, role.BagPlaces)
            .Select(place => new SellPlace(place, things.GetValueOrDefault(place)?.itemInfo, place > role.roleAttr.bagNum))], stay: true);
        m_Ctrl.btnSell.Node.SetGrey(_bag.All.All(place => place.Item == null));
    }

    private void OnItemInfo(long rid)
    {
        if (rid != ShownRid)
            return;
        // The pile may have been used up, or be smaller than what was to be sold.
        if (itemInfo is { } chosen)
        {
            if (Shown.itemInfos.GetValueOrDefault(chosen.itemIndex)
                is { itemStorge: (long)ItemStorge.BAG, overlay: > 0 } now && now.itemId == chosen.itemId)
            {
                // The new info replaces the old, as sellMax reads the pile from it. SetNumber then
                // cuts the number: 8 pieces chosen and 5 left make 5. A price the player named is
                // kept, within its bounds.
                itemInfo = now;
                ShowIcon(now);
                SetNumber(sellNum);
            }
            else
                Clear();
        }

        ShowBag();
    }

    private void Choose(ItemInfo item)
    {
        itemInfo = item;
        m_Ctrl.CommonItemCtrl.SetActiveEx(true);
        ShowIcon(item);
        m_Ctrl.txtQiangHua.SetActiveEx(item.itemUpLevel > 0);
        m_Ctrl.txtQiangHua.Text = $"+{item.itemUpLevel}";
        m_Ctrl.info.Text = DataManager.Instance.GetItemDesByInfo(item, item is { exp: <= 0, checktType: < 1 });
        m_Ctrl.type.Text =
            Singleton<ItemLogic>.Instance.GetItemTypeName((ItemType)(Common.m_Configs.GetItemByID(item.itemId)?.type ?? -1));
        // The text has just changed, so its parent is laid out before the scroll position is set.
        if (m_Ctrl.info.Node.Parent is { } text)
            Layout.Settle(text);
        m_Ctrl.info.Node.Up<ScrollView>()?.Position = Vector2.One;
        (sell, _isPriced) = (Terms.LeastPrice, false);
        // Fills the labels at once. If no usual price is known yet, the least price stands until
        // OnUsual calls SetNumber again.
        SetNumber(1);
        AskPrice();
        ShowBargaining();
    }

    private void ShowIcon(ItemInfo item)
    {
        m_Ctrl.CommonItemCtrl.Use<UICommonItemScreen>().UpdateItemByInfo(item, item.itemIndex);
        UITool.SetImageSize(m_Ctrl.CommonItemCtrl.imgIcon, EImageSizeType.MatchWidthAdaptive, new(IconSize));
    }

    private void OpenPad(bool number)
    {
        // One keypad serves both number and price. The flag is set before it opens, for it decides
        // which value is shown and where Typed puts the answer.
        _typesNumber = number;
        AskNumber(() => _typesNumber ? sellNum : sell, Typed);
    }

    private void Typed(long typed)
    {
        if (_typesNumber)
            SetNumber(typed);
        else
            Price(typed);
    }

    private void Price(long price)
    {
        _isPriced = true;
        SetPrice(price);
    }

    /// <summary>
    /// It goes through SetNumber because the proposed price depends on the number of pieces.
    /// </summary>
    protected override void OnUsual() => SetNumber(sellNum);

    private void SetNumber(long number)
    {
        // Only the top is bounded. A typed 0 stays 0, and Sell then asks for a number.
        sellNum = Math.Min(number, sellMax);
        // Until the player names a price, it is worked out anew for each number. A cheque costs
        // its sum in the chosen currency. A thing unlike others, or a usual price of 0, gives the
        // least price. The rest take the usual price, made whole, but no less than LeastPiece
        // gives for that number.
        if (!_isPriced && Usual is { } usual)
            sell = itemInfo is { checktValue: > 0 } cheque
                ? Math.Max(Terms.LeastPrice, cheque.SumIn((ECurrecyType)Curreny))
                : usual == 0 || !IsLikeOthers ? Terms.LeastPrice
                : Math.Max(Whole(usual), Terms.LeastPiece(Math.Max(1, sellNum)));
        SetPrice(sell);
    }

    /// <summary>Buyers give more than usual for a thing as long as nobody earns by it.</summary>
    private long Whole(double usual)
    {
        // Rounds up if the seller gets no more after tax than the usual price, and down otherwise.
        // Take a usual price of 10.4 and 10 pieces: 11 each makes 110. If a tax of a tenth leaves
        // 99, that is within 104 and 11 stands; untaxed, 110 is too much and it is 10.
        var more = (long)Math.Ceiling(usual);
        return Common.m_Configs.GetConfig().AfterTax((ECurrecyType)Curreny, more * sellNum) <= usual * sellNum ? more : (long)usual;
    }

    /// <summary>The whole price is a number of 32 bits on its way.</summary>
    private void SetPrice(long price)
    {
        if (itemInfo == null)
            return;
        // The division rounds down, so price times number can't pass int.MaxValue: 3 pieces cost
        // at most 715827882 each, 2147483646 together. A number of 0 counts as 1, or this would
        // divide by zero.
        sell = Math.Clamp(price, 1, int.MaxValue / Math.Max(1, sellNum));
        m_Ctrl.sellNum.Text = $"{sellNum}";
        m_Ctrl.currencyNum.Text = $"{sell}";
        m_Ctrl.txtsellEnd.Text = $"{sell * sellNum}";
        Stepper.Bound(m_Ctrl.subtract, m_Ctrl.add, sellNum, 1, sellMax);
        // The same bounds as in the clamp above; change both together.
        Stepper.Bound(m_Ctrl.subtractsell, m_Ctrl.addsell, sell, 1, int.MaxValue / Math.Max(1, sellNum));
    }
}

public sealed record SellPlace(int Place, ItemInfo? Item, bool IsLocked);

public class UIBourseAddedItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public Label txtQiangHua;
    public Image imgLock, imgSelect, stop;
    public ButtonBase btn;
}

public class UIBourseAddedItemScreen : Cell<UIBourseAddedItemCtrl, SellPlace>
{
    protected override void Fill()
    {
        var item = Row.Item;
        var refusal = ThingCells.WhyKept(Shown, item);
        m_Ctrl.imgLock.SetActiveEx(Row.IsLocked);
        m_Ctrl.itemCtrl.SetActiveEx(item != null);
        m_Ctrl.stop.SetActiveEx(refusal != 0);
        m_Ctrl.txtQiangHua.SetActiveEx(item?.itemUpLevel > 0);
        if (item == null)
            return;
        m_Ctrl.txtQiangHua.Text = $"+{item.itemUpLevel}";
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByInfo(item, item.itemIndex);
        // Reached only with an item, so an empty place gets no handler here. A refused item shows
        // its reason instead of being picked.
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            if (refusal != 0)
                Tip(refusal);
            else
                Pick();
        });
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen && Row.Item != null);

    public override void Announce() =>
        EventManager.OnClickBourseAddItem.BroadcastMessage(Row.Item!, Row.Item!.itemId, m_Ctrl.imgSelect.Node);
}
