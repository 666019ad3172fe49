/*
 * Shows what the role has put up for sale, as a fixed number of places that are filled or free,
 * beside the form for putting up more. Choosing a tab sets the kind and asks for the goods of both
 * kinds; each answer updates the mark on its own tab, but only the chosen kind fills the places.
 * The cells take goods off the market or collect the money, after a question. All this passes
 * through the server, whose answers come back to Show.
 */
namespace Client;

public class UIBourseStallCtrl : UISubCtrlBase
{
    public ToggleBase togItem, togPet;
    public Image tishiItem, tishiPet;
    public ReuseLayout reuseLayout;
    public UIBourseAddedCtrl bourseAddedCtrl;
    public UIBourseAddedPetCtrl bourseAddedPetCtrl;
}

/// <summary>What the role has put up: things or pets, in as many places as it may fill.</summary>
public class UIBourseStallScreen : Page<UIBourseStallCtrl>
{
    private Rows<StallPlace> _places;
    /// <summary>
    /// _hasBegun is set by the first answer about pets after Open, so the tab is picked for the
    /// player once at most.
    /// </summary>
    private bool _arePets, _hasBegun;

    protected override void Open()
    {
        // A filled place is known by its good, a free one by its number, so a good remains the
        // same row when it moves to another place.
        _places = new(Now, m_Ctrl.reuseLayout, typeof(UIBourseStallItemScreen),
            place => place.Good?.uniqueIndex ?? (object)place.Place);
        Now.Route<Other_MyItemShopGoods.response>(answer => Show(answer, arePets: false));
        Now.Route<Other_MyPetShopGoods.response>(answer => Show(answer, arePets: true));
        Now.Answer<Other_NewUploadPetDepotToAh.response>(_ => ClientSendProtocolMsg.SendMyPetShopGoods(1, 0, ShownRid));
        Now.Answer<Other_NewShopSendRedTip.request>(_ => AskForGoods());
        Now.WhenOn(m_Ctrl.togItem.Changed, () => Choose(arePets: false));
        Now.WhenOn(m_Ctrl.togPet.Changed, () => Choose(arePets: true));
        // Cleared before the switch below, which already sends the requests whose answers read it.
        _hasBegun = false;
        m_Ctrl.togItem.NewIsOn = true;
    }

    private void Choose(bool arePets)
    {
        // The goods of the other kind must not be taken back as goods of this one.
        if (_arePets != arePets)
            _places.Show([]);
        _arePets = arePets;
        AskForGoods();
        // The form is made at the first visit to its tab and kept afterwards. It has to exist for
        // Show to tell it the number of goods.
        if (arePets)
            _ = m_Ctrl.bourseAddedPetCtrl.screenBase ?? m_Ctrl.bourseAddedPetCtrl.Use<UIBourseAddedPetScreen>();
        else
            _ = m_Ctrl.bourseAddedCtrl.screenBase ?? m_Ctrl.bourseAddedCtrl.Use<UIBourseAddedScreen>();
        m_Ctrl.bourseAddedCtrl.SetActiveEx(!arePets);
        m_Ctrl.bourseAddedPetCtrl.SetActiveEx(arePets);
    }

    /// <summary>Of both kinds: the tabs tell where money waits.</summary>
    private void AskForGoods()
    {
        ClientSendProtocolMsg.SendMyItemShopGoods(1, 0, ShownRid);
        ClientSendProtocolMsg.SendMyPetShopGoods(1, 0, ShownRid);
    }

    /// <summary>
    /// Called for both kinds, whichever tab is open. A tab is marked if one of its goods is sold or
    /// has run out of time, since both wait for the player.
    /// </summary>
    private void Show(MessageRouteArg answer, bool arePets)
    {
        (arePets ? m_Ctrl.tishiPet : m_Ctrl.tishiItem).SetActiveEx(answer.newshopGoodList.OrEmpty()
            .Exists(good => good.isBuyed || good.overTime <= Role.serverTime));
        // Pets are asked for after things, so their answer is the point at which both marks are
        // expected to be known.
        if (arePets && !_hasBegun)
        {
            // It begins where money waits, or what nobody has bought.
            _hasBegun = true;
            // Only if pets alone have something waiting; if both kinds or neither do, things stay
            // open.
            if (m_Ctrl.tishiPet.GetActiveEx() && !m_Ctrl.tishiItem.GetActiveEx())
                m_Ctrl.togPet.NewIsOn = true;
        }

        // An answer for the other kind ends here, with its mark updated and the places untouched.
        if (arePets != _arePets)
            return;
        var (config, goods) = (Common.m_Configs.GetConfig(),
            answer.newshopGoodList.OrEmpty().OrderByDescending(good => good.overTime).ToList());
        var places = arePets ? config.newShopBoothUpPetMaxNum : config.newShopBoothUpItemMaxNum;
        // The configuration decides the number of places: with 5 places and 2 goods, two are
        // filled, the one that ends last first, and three carry no good.
        _places.Show([.. Enumerable.Range(0, places).Select(i => new StallPlace(i, goods.ElementAtOrDefault(i), arePets))], stay: true);
        // Despite its name, MaxSell receives how many goods are up now, not how many are allowed.
        if (m_Ctrl.bourseAddedCtrl.screenBase is UIBourseAddedScreen things && !arePets)
            things.MaxSell = goods.Count;
        if (m_Ctrl.bourseAddedPetCtrl.screenBase is UIBourseAddedPetScreen pets && arePets)
            pets.MaxSell = goods.Count;
    }
}

public sealed record StallPlace(int Place, newshopGoodList? Good, bool IsPet);

public class UIBourseStallItemCtrl : UISubCtrlBase
{
    public Node item, add;
    public UICommonItemCtrl CommonItemCtrl;
    public CommonPetCtrl CommonPetCtrl;
    public Label txtQianghua, timeData;
    public UISetCurrecy currecy;
    public ButtonBase unShelve, btnGet, btn;
}

public class UIBourseStallItemScreen : Cell<UIBourseStallItemCtrl, StallPlace>
{
    protected override void Fill()
    {
        var item = Row is { Good: { } thing, IsPet: false } ? Common.m_Configs.GetItemByID(thing.type) : null;
        // A thing whose definition is unknown is treated like no good at all, and its place looks
        // free. Pets are not checked this way.
        var good = Row.IsPet || item != null ? Row.Good : null;
        m_Ctrl.item.SetActiveEx(good != null);
        m_Ctrl.add.SetActiveEx(good == null);
        // A free place leaves before the buttons below are wired.
        if (good == null)
            return;

        m_Ctrl.btnGet.SetActiveEx(good.isBuyed);
        m_Ctrl.unShelve.SetActiveEx(!good.isBuyed);
        m_Ctrl.currecy.Use<UISetCurrecyScreen>().SetCurrecy((ECurrecyType)good.currency, good.price);
        // The first line tells when the sale ends or that it is over. The second says that the
        // good is sold, or else gives its content if there is any; being sold takes precedence.
        m_Ctrl.timeData.Text = (good.overTime > Role.serverTime
            ? Text(TextId.EndsAt, TimeUtil.ConvertUnixTimeToString(good.overTime)) : Text(TextId.SaleIsOver))
            + (good.isBuyed ? "\n" + Text(TextId.HasBeenSold) : good.content?.Length > 0 ? "\n" + good.content : "");
        m_Ctrl.txtQianghua.SetActiveEx(good.itemLevel > 0);
        m_Ctrl.txtQianghua.Text = $"+{good.itemLevel}";
        m_Ctrl.CommonItemCtrl.SetActiveEx(!Row.IsPet);
        m_Ctrl.CommonPetCtrl.SetActiveEx(Row.IsPet);
        if (Row.IsPet)
            m_Ctrl.CommonPetCtrl.Use<CommonPetScreen>().UpdatePet(good.type, (int)good.trans, (int)good.level, true, "");
        else
            m_Ctrl.CommonItemCtrl.Use<UICommonItemScreen>().UpdateItemByItemDefine(item, (int)good.itemNum, -1, true);

        Now.On(m_Ctrl.unShelve.Clicked, () => TakeBack(Text(TextId.AskToTakeOffMarket), good));
        // The question names what is left after tax, not the price on the cell, and falls back to
        // the bare number if the currency has no text form.
        var (money, left) = ((ECurrecyType)good.currency, Common.m_Configs.GetConfig().AfterTax((ECurrecyType)good.currency, good.price));
        Now.On(m_Ctrl.btnGet.Clicked, () => TakeBack(Text(TextId.AskToCollectMoney, StringUtil.CurrecyToString(money, left) ?? $"{left}"),
            good));
        // Details are requested for unsold goods only. ShownRid is sent twice because the role is
        // here both seller and onlooker.
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            if (!good.isBuyed)
                ClientSendProtocolMsg.SendGetNewShopGoodByIndex(Row.IsPet ? BourseGoods.Pets : BourseGoods.Items,
                    good.uniqueIndex, ShownRid, ShownRid);
        });
    }

    /// <summary>
    /// Serves both buttons: taking back an unsold good and collecting the money are the same
    /// request. The check runs once the player has agreed and compares the good of the question
    /// with the one now in the row. If it is the same good but was sold meanwhile, HasBeenSold is
    /// the result instead of 0, so the player does not agree to one thing and get another.
    /// </summary>
    private void TakeBack(string question, newshopGoodList good)
    {
        const long takeBack = 3;
        // Kept from the moment of the click, so the request goes to the right kind even if the row
        // is filled anew while the question is open.
        var isPet = Row.IsPet;
        // While the player thinks, somebody may buy it.
        Ask(question, () => Row.Good is { } now && now.uniqueIndex == good.uniqueIndex && now.isBuyed != good.isBuyed
            ? TextId.HasBeenSold : 0, () =>
        {
            if (isPet)
                ClientSendProtocolMsg.SendMyPetShopGoods(takeBack, good.uniqueIndex, ShownRid);
            else
                ClientSendProtocolMsg.SendMyItemShopGoods(takeBack, good.uniqueIndex, ShownRid);
        });
    }
}
