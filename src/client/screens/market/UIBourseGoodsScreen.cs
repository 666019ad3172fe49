/*
 * Lists the offers for one kind of thing or pet, with its prices, and lets the player buy or
 * bargain. The events for booth, kind and currency set the fields that AskPage sends and that
 * answers are checked against. An accepted answer fills the rows, tells whether they are pets, and
 * then asks for the prices. Each row is a UIBourseGoodsItemScreen; its confirmed purchase comes
 * back to the page as OnClickBourseBuyItem, and the page sends the order. Letters, purchases and
 * vanished offers make a visible page ask again.
 */
namespace Client;

public class UIBourseGoodsCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Label page, txtPrices, txtLow, txtAverage;
    public ButtonBase btnUp, btnDown;
    public Node no;
    public List<Image> pices = [];
}

/// <summary>Who sells a kind of thing or pet, and for how much.</summary>
public class UIBourseGoodsScreen : Page<UIBourseGoodsCtrl>
{
    private PageTurner _page;
    private Rows<newshopTypeListInfo> _offers;
    /// <summary>
    /// The chosen booth. While it is null, AskPage sends nothing.
    /// </summary>
    private ShopBoothNameDefine? define;
    /// <summary>
    /// Index is the id of the chosen kind, 0 until one is chosen. A currency of 0 asks for offers
    /// in any currency, and Priced then falls back to diamonds.
    /// </summary>
    private int Index, currency;
    /// <summary>
    /// Known only from the last accepted answer, not from the choice of a kind, so whatever depends
    /// on it has to run after that answer.
    /// </summary>
    private bool _arePets;

    /// <summary>Since the kind was chosen: no older answer turns the page back.</summary>
    private bool _isTurned;

    /// <summary>Those who look for any currency see what was paid in diamonds.</summary>
    private int Priced => currency > 0 ? currency : (int)ECurrecyType.Diamond;

    protected override void Open()
    {
        define = null;
        Index = 0;
        currency = 0;
        m_Ctrl.txtLow.Text = "";
        m_Ctrl.txtAverage.Text = "";
        _page = new(Now, m_Ctrl.btnUp, m_Ctrl.btnDown, m_Ctrl.page, 1, () =>
        {
            _isTurned = true;
            AskPage();
        });
        _offers = new(Now, m_Ctrl.reuseLayout, typeof(UIBourseGoodsItemScreen), offer => offer.uniqueIndex);
        // The event carries the row's number, the request the offer's own index and its seller.
        _offers.Picked += (offer, row) =>
        {
            EventManager.OnClickBourseGoodsItem.BroadcastMessage(_arePets ? BourseGoods.Pets : BourseGoods.Items, row);
            ClientSendProtocolMsg.SendGetNewShopGoodByIndex(_arePets ? BourseGoods.Pets : BourseGoods.Items,
                offer.uniqueIndex, offer.sellerRid, ShownRid);
        };

        (int, int, long) seen = default;
        // The request carries the currency as text in extra, so currency 0 matches "0". Until the
        // player turns the page, any page number is accepted for the chosen kind.
        Now.Answer<Other_GetNewShopBoothGoodInfo.request, Other_GetNewShopBoothGoodInfo.response>(asked =>
            asked.goodId == Index && asked.extra == $"{currency}" && (!_isTurned || asked.page == _page.First), answer =>
        {
            // Has to be set before AskPrice below, which sends it along.
            _arePets = answer.type != BourseGoods.Items;
            var shown = answer.newshopGoodInfo.OrEmpty();
            m_Ctrl.no.SetActiveEx(shown.Count == 0);
            m_Ctrl.txtPrices.Text = Text(_arePets ? TextId.AverageOfLevels : TextId.AverageOfPieces);
            _page.Open((int)answer.page - 1);
            _page.Count(answer.maxPage);
            // stay is true only if kind, currency and page equal those of the last accepted
            // answer. After (5, 0, 2), another (5, 0, 2) is a refresh, while (5, 0, 3) is a new
            // list. Hence seen is replaced only after this call.
            _offers.Show(shown, stay: seen == (Index, currency, answer.page));
            seen = (Index, currency, answer.page);
            AskPrice();
        });
        // Prices may arrive after the player has moved on; those for another kind or currency are
        // ignored.
        Now.HearPrices((arePets, kind, priceType, price) =>
        {
            if (arePets == _arePets && kind == Index && priceType == Priced)
                BourseGoods.ShowPrices(m_Ctrl.txtAverage, m_Ctrl.txtLow, price);
        });
        Now.On(EventManager.OnClickBourseTabItem, booth => define = booth);
        // Nothing is requested here: UIBourseCategoryScreen sends the request for page 1 on the
        // same event, and the new Index lets its answer through.
        Now.On(EventManager.OnClickBourseCategoryItem, kind =>
        {
            Index = kind;
            _isTurned = false;
        });
        Now.On(EventManager.OnBoursePriceType, SetMode);
        // Raised by Buy of a row once the player has agreed. The offer leaves the list at once,
        // before the server has answered.
        Now.On(EventManager.OnClickBourseBuyItem,
            (offer, type) =>
            {
                ClientSendProtocolMsg.SendNewShopBuyGood(type, offer.uniqueIndex, offer.sellerRid, ShownRid);
                // Nobody is asked about it again. Where the sale fails, it comes back with the next list.
                _offers.Show([.. _offers.All.Where(other => other.uniqueIndex != offer.uniqueIndex)], stay: true);
            });
        Now.LookAgain(m_Ctrl, AskPage);
        // Sellers who let the price down say so by letter.
        Now.Answer<StrangerEmail_SendStrangerEmailMsgToRole.request>(_ => AskIfSeen());
        Now.Answer<NewEmail_SendNewEmailMsgToClient.request>(_ => AskIfSeen());
        // What can't be bought or looked at is no longer there.
        Now.Answer<Other_NewShopBuyGood.response>(_ => AskIfSeen());
        Now.Route<Other_GetNewShopGoodByIndex.response>(answer =>
        {
            if (answer is { itemInfo: null, petInfo: null })
                AskIfSeen();
        });
    }

    public void AskPage()
    {
        if (define != null)
            ClientSendProtocolMsg.SendGetNewShopBoothGoodInfo(define.groupType, Index, _page.First, currency, ShownRid);
    }

    /// <summary>
    /// For refreshes that nobody asked for: a hidden page sends nothing and does not remember that
    /// it was told to.
    /// </summary>
    private void AskIfSeen()
    {
        if (m_Ctrl.Node.ActiveInTree)
            AskPage();
    }

    /// <summary>
    /// The icons follow the currency even when no kind is chosen; the request needs an Index of at
    /// least 1.
    /// </summary>
    private void AskPrice()
    {
        m_Ctrl.pices.ForEach(icon => icon.Sprite = UITool.GetCurrencyImage(Priced));
        if (Index >= 1)
            Now.AskPrice(_arePets, Index, Priced);
    }

    /// <summary>
    /// Choosing the same currency again changes nothing. Otherwise the page is set back before
    /// AskIfSeen, because AskPage sends _page.First. The prices are requested even if the page is
    /// hidden, as AskPrice does not look at that.
    /// </summary>
    private void SetMode(int priceType)
    {
        if (currency == priceType)
            return;
        currency = priceType;
        _page.Begin();
        _offers.Show([]);
        m_Ctrl.no.SetActiveEx(false);
        AskIfSeen();
        AskPrice();
    }
}

public class UIBourseGoodsItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl CommonItemCtrl;
    public CommonPetCtrl CommonPetCtrl;
    public Label txtQiangHua, timeData;
    [Optional] public Label? level, txtID;
    public UISetCurrecy currecy;
    public ButtonBase buy, btnNegotiate, btn;
    public Image leavel;
    public RawImage raw;
}

/// <summary>One offer. All of it is bought or nothing.</summary>
public class UIBourseGoodsItemScreen : Cell<UIBourseGoodsItemCtrl, newshopTypeListInfo>
{
    private const string LinkColour = "#fcff0f";

    /// <summary>Pets have a level, things have none.</summary>
    private bool IsPet => Row.level > 0;

    protected override void Fill()
    {
        m_Ctrl.currecy.Use<UISetCurrecyScreen>().SetCurrecy((ECurrecyType)Row.currency, Row.price);
        m_Ctrl.timeData.Text = Text(TextId.ValidUntil, Timer.ConvertUnixTimeToStringA(Row.overTime));
        // Only things with a level above 0 show it. The text is written regardless, so a hidden
        // label may read "+0".
        m_Ctrl.txtQiangHua.SetActiveEx(!IsPet && Row.itemLevel > 0);
        m_Ctrl.txtQiangHua.Text = $"+{Row.itemLevel}";
        m_Ctrl.CommonItemCtrl.SetActiveEx(!IsPet);
        m_Ctrl.CommonPetCtrl.SetActiveEx(IsPet);
        if (IsPet)
            ShowPet();
        else
            ShowItem();
        // The buy button goes by the role that is shown, the bargain button by Role.IsMine. The
        // latter also needs canCallPrice to be both present and true.
        m_Ctrl.buy.SetActiveEx(Row.sellerRid != ShownRid);
        m_Ctrl.btnNegotiate.SetActiveEx(Row is { HasCanCallPrice: true, canCallPrice: true } && !Role.IsMine(Row.sellerRid));
        // The seller's id is shown only to accounts that gmCdkey in the configuration contains.
        m_Ctrl.txtID.SetActiveEx(Common.m_Configs.GetConfig().gmCdkey.Contains(Role.account));
        if (m_Ctrl.txtID != null)
            m_Ctrl.txtID.Text = $"{Row.sellerRid}";

        Now.On(m_Ctrl.btn.Clicked, Pick);
        Now.On(m_Ctrl.buy.Clicked, Buy);
        Now.On(m_Ctrl.btnNegotiate.Clicked, Negotiate);
    }

    private void ShowItem()
    {
        var item = Common.m_Configs.GetItemByID(Row.goodId);
        m_Ctrl.CommonItemCtrl.Use<UICommonItemScreen>().UpdateItemById(Row.goodId, (int)Row.goodNum, -1);
        m_Ctrl.CommonItemCtrl.Use<UICommonItemScreen>().Specify(Row.content);
        // The grade is a matter for pets, so a thing has to hide it.
        m_Ctrl.leavel.SetActiveEx(false);
        BourseGoods.ShowMount(m_Ctrl.raw, item, Now);
    }

    private void ShowPet()
    {
        m_Ctrl.CommonPetCtrl.Use<CommonPetScreen>().UpdatePet(Row.goodId, (int)Row.trans, (int)Row.level, true, Row.petName);
        var kind = Common.m_Configs.GetMonsterByID(Row.goodId);
        // The grade's picture is looked up from the pet's definition, so without a definition, or
        // with the feature closed, the image is hidden.
        var isGraded = DataManager.Instance.isOpenPetUpStar && kind != null;
        if (isGraded)
            m_Ctrl.leavel.Sprite = UITool.GetLevelSprite(kind!, (int)Row.petStar);
        m_Ctrl.leavel.SetActiveEx(isGraded);
        m_Ctrl.raw.SetActiveEx(false);
    }

    /// <summary>
    /// Row and Shown are read once, at the click. The question is answered later, and by then the
    /// row may hold another offer; the copies keep question, checks and purchase on the same one.
    /// </summary>
    private void Buy()
    {
        var (offer, isPet, buyer, money) = (Row, IsPet, Shown, (ECurrecyType)Row.currency);
        var type = isPet ? BourseGoods.Pets : BourseGoods.Items;
        // Where the currency has no text form, the bare number is shown.
        var price = StringUtil.CurrecyToString(money, offer.price) ?? $"{offer.price}";
        // Takes the question, a check and the deed. Money is checked first, and room only if the
        // money suffices; a text id of 0 stands for no objection. With MostPets already owned,
        // TooManyPets is the result. The price is for the whole offer: 20 pieces at a price of 500
        // need 500, not 10000.
        Ask(() => isPet ? Text(TextId.AskToBuy,
                $"{StringUtil.GetPetNameById(offer.goodId)}（{Text(TextId.LevelAfterRebirths, offer.trans, offer.level)}）", 1, price)
            : UITool.OwnedBefore(offer.goodId, buyer)
                + Text(TextId.AskToBuy, NameOf(offer), offer.goodNum, price),
            () => Affords(buyer.roleAttr.rid, TextId.CurrencyLacking, (money, offer.price)) && IsFine(isPet
                ? buyer.petInfos.Count < Belongings.MostPets ? 0 : TextId.TooManyPets
                : buyer.Belongings.WhyNoRoom(offer.goodId, offer.goodNum)),
            () => EventManager.OnClickBourseBuyItem.BroadcastMessage(offer, type));
    }

    /// <summary>
    /// The offer's level and content are part of the name, so the question and the link describe
    /// this very piece and not just its kind.
    /// </summary>
    private static string NameOf(newshopTypeListInfo offer) => DataManager.Instance.GetItemNameById(offer.goodId, offer.itemLevel)
        + LanguageUtil.InOwnScript(offer.content);

    private void Negotiate()
    {
        // A thing is named by NameOf, a pet by the name it was given, and a pet without one by the
        // name of its kind.
        var name = !IsPet ? NameOf(Row) : string.IsNullOrEmpty(Row.petName)
            ? StringUtil.GetPetNameById(Row.goodId) : Row.petName;
        var link = StringUtil.GetShopBoothLink(Row.sellerRid, IsPet ? BourseGoods.Pets : BourseGoods.Items,
            Row.uniqueIndex, name, LinkColour);
        // Who sells several of a kind must know which one is meant.
        var number = Row.goodNum > 1 ? $" × {Row.goodNum}" : "";
        // Link, number and sum become one text for the seller. With goodNum 5 it contains " × 5"
        // after the link; with 1 the number is left out.
        var offer = $"{link}{number}（{Text(((ECurrecyType)Row.currency).Sum, $"{Row.price}")}）";
        GameUIManager.Instance.OpenUI<UINegotiateScreen>(new UINegotiateScreenParameter(Row.sellerRid, offer), isAsycLoad: true);
    }
}
