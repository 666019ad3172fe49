/*
 * Runs a trade between two players, with the role's bag or pets beside both offers. Laying down
 * and taking back only send requests; the offers are redrawn from the server's messages, and the
 * bag is then rebuilt less what lies in the own offer. Agreeing hides the buttons that change the
 * offer, and a changed offer from the partner takes the agreement back and blocks the agree button
 * for a moment. The window closes on a server message or a confirmed question, and its end sends a
 * stop to the server.
 */
namespace Client;

public record UITradingScreenParam(long rid, string name) : ScreenParameter;

public class UITradingCtrl : UICtrlBase
{
    public ButtonBase btnSell, btnUnSell, btnOk, btnCancel;
    public Tab Item, pet;
    public ReuseLayout reuseLayout, mySell, otherSell;
    public Image otherWait, otherOk;
    public Label otherName;
    public Node endObj;
}

/// <summary>Two players lay things and pets down, look at what the other gives, and agree. The server keeps both offers.</summary>
public class UITradingScreen() : Screen<UITradingCtrl, UITradingScreenParam>(UIConst.UITrading)
{
    private const int itemMaxCount = 20, Items = 1, Pets = 2;

    /// <summary>A little more than the server wants between a change and the word that all is well.</summary>
    private const float SecondsToLook = 1.5f;

    /// <summary>
    /// Holds only the timer that frees the agree button, so a new offer can end the old timer
    /// without touching the window's other handlers.
    /// </summary>
    private readonly Scope _look = new();

    private Rows<BagEntry> _bag;
    private Rows<ItemPet> _mine, _others;
    private UIConfirmMsgBoxScreenParam? _leaving;
    private int bagAndPet;
    /// <summary>
    /// Whether this side has agreed. Sure changes it and tells the server; Open resets it without a
    /// message.
    /// </summary>
    private bool isOK;

    /// <summary>Chosen on the page that isn't shown.</summary>
    private object[] _chosenElsewhere = [];

    public string? Partner => m_Param?.name;

    /// <summary>Only a question ends a trade, whatever way it is left.</summary>
    protected override void OnClickClose() => OnClickMask();

    public override void OnClickMask() => GameUIManager.Instance.OpenUI<UIConfirmMsgBoxScreen>(_leaving, isAsycLoad: true);

    protected override void Loaded()
    {
        // Built once and kept, because the question that OnClickMask opens must be the same one
        // that is withdrawn when this window goes.
        _leaving = new(Text(TextId.AskToCancelTrade), answer =>
        {
            if (answer == EResult.Yes)
                CloseSelf();
        }, null, EBoxStyle.YesNo, isCanClose: true);
        Life.Own(_leaving.Withdraw);
        Life.Atlas("uispr_uitrading");
        // Bound to the window's life and not to a button, so it covers each path that ends in
        // CloseSelf.
        Life.Own(() => ClientSendProtocolMsg.SendTradeStop(ShownRid));
    }

    protected override void Open()
    {
        m_Ctrl.otherName.Text = StringUtil.TypedName(m_Param?.name);
        m_Ctrl.endObj.SetActiveEx(false);
        ShowPartner(isSure: false);
        Confirm(false);
        m_Ctrl.btnOk.Interactable = true;
        // Without this, a timer started by the last offer could still reach for the button after
        // closing.
        Now.Own(_look.End);
        // The number window calls back into Lay, so it must not outlive the trade it was opened
        // for.
        Now.Own(GameUIManager.Instance.CloseUI<UITradingInputScreen>);

        _bag = new(Now, m_Ctrl.reuseLayout, typeof(UITradingBagItemScreen), entry => entry.Key);
        // An item and a pet may have the same index, so the type is part of the key.
        _mine = new(Now, m_Ctrl.mySell, typeof(UITradingMySellItemScreen), thing => (thing.type, thing.index))
        { Buttons = [m_Ctrl.btnUnSell] };
        _others = new(Now, m_Ctrl.otherSell, typeof(UITradingMySellItemScreen), thing => (thing.type, thing.index));
        _bag.Picked += (entry, _) => Show(entry.Item, entry.Pet);
        _mine.Picked += (thing, _) =>
            Show(thing.type == Items ? Shown.itemInfos.GetValueOrDefault(thing.index) : null,
                thing.type == Pets ? Shown.petInfos.GetValueOrDefault(thing.index) : null);
        // The own things are looked up in the shown role's data, but the partner's details have to
        // be asked for and are shown when the answer arrives.
        _others.Picked += (thing, _) => AskDetails(thing);
        _mine.Show([]);
        _others.Show([]);
        _chosenElsewhere = [];

        Now.On(m_Ctrl.btnSell.Clicked, PutUp);
        Now.On(m_Ctrl.btnUnSell.Clicked, TakeBack);
        Now.On(m_Ctrl.btnOk.Clicked, () => Sure(true));
        Now.On(m_Ctrl.btnCancel.Clicked, () => Sure(false));
        Listen();
        Now.WhenOn(m_Ctrl.Item.onValueChanged, () => Turn(Items));
        Now.WhenOn(m_Ctrl.pet.onValueChanged, () => Turn(Pets));
        // Comes last, since turning to the page runs Turn, which needs _bag and _mine in place.
        m_Ctrl.Item.isOn = true;
    }

    private void Listen()
    {
        Now.Answer<RoleTrade_TradeUploadThing.response>(own =>
        {
            _mine.Show(ItemPet.Of(own.itemList, own.petList));
            // Follows the update of _mine, because the bag subtracts what Laid finds there.
            ShowBag();
        });
        Now.Answer<RoleTrade_TradeChangeThing.request>(OnPartnerOffer);
        Now.Answer<RoleTrade_TradeSureSend.request>(partner => ShowPartner(partner.sure));
        Now.Answer<RoleTrade_TradeGetItemInfo.response>(answer => Show(answer.itemInfo, null));
        Now.Answer<RoleTrade_TradeGetPetInfo.response>(answer => Show(null, answer.petInfo));
        Now.Answer<RoleTrade_TradeHandleing.request>(exchange =>
        {
            const int begins = 1, ends = 2;
            if (exchange.stauts == begins)
                m_Ctrl.endObj.SetActiveEx(true);
            else if (exchange.stauts == ends)
            {
                Tip(TextId.TradeDone, m_Ctrl.otherName.Text);
                CloseSelf();
            }
        });
        Now.Answer<RoleTrade_TradeStopSend.request>(stop =>
        {
            // Only a target id that is present and 0 gives the text for a broken trade. Any other
            // value, or a missing one, says that the partner cancelled.
            Tip(stop is { HasTargetRid: true, targetRid: 0 } ? TextId.TradeBrokeOff : TextId.PartnerCancelledTrade);
            CloseSelf();
        });
        // The server has ended it with the line.
        Now.Answer<Role_RoleLogin.response>(_ =>
        {
            Tip(TextId.TradeLostWithLine);
            CloseSelf();
        });
        Now.Answer<Item_ItemInfo.request>(_ => ShowBag());
        Now.Answer<Pet_PetInfo.request>(_ => ShowBag());
    }

    private void Turn(int page)
    {
        // Read before ShowBag replaces the rows. The two pages swap their choices through
        // _chosenElsewhere: the one made here is put aside, and the one put aside earlier is
        // chosen again.
        object[] chosen = [.. _bag.Chosen.Select(entry => entry.Key)];
        bagAndPet = page;
        ShowBag();
        _bag.Choose(_chosenElsewhere);
        _chosenElsewhere = chosen;
    }

    private void ShowBag()
    {
        // Zip stops at the shorter sequence, so the range fixes the number of places: 20 for pets,
        // BagPlaces for items. Places count from 0 here, so with a bagNum of 30 the places 0 to 29
        // are open and the next one is locked.
        _bag.Show([.. Enumerable.Range(0, bagAndPet == Pets ? itemMaxCount : Shown.BagPlaces)
            .Zip(bagAndPet == Pets ? FreePets() : FreeItems(),
                (place, entry) => entry with { IsLocked = bagAndPet != Pets && place >= Shown.roleAttr.bagNum })], stay: true);
        m_Ctrl.btnSell.Node.SetGrey(!_bag.All.Any(entry => entry.IsFree));
    }

    /// <summary>Each in its place, less what has been laid down.</summary>
    private IEnumerable<BagEntry> FreeItems()
    {
        // A pile of 10 with 4 laid down is listed with 6, and one laid down whole leaves its place
        // empty. Grouping keeps the first item where two claim the same place; ToDictionary alone
        // would throw on the duplicate.
        var free = Shown.itemInfos.Values.Where(item => item.itemStorge == (long)ItemStorge.BAG)
            .Select(item => new BagEntry(item, null, item.overlay - Laid(Items, item.itemIndex), item.itemPos)
            { Refusal = Shown.Belongings.WhyNot(item, Aim.Give) })
            .Where(entry => entry.Free > 0).GroupBy(entry => entry.Place).ToDictionary(place => place.Key, place => place.First());
        return Enumerable.Range(1, Shown.BagPlaces).Select(place => free.GetValueOrDefault(place) ?? new(null, null, 0, place));
    }

    /// <summary>
    /// Pets in the offer drop out and the rest are numbered from 1 without gaps. Empty entries
    /// follow, so the page is full even without pets; their places run from 0 down to -19 and can't
    /// equal that of a pet.
    /// </summary>
    private IEnumerable<BagEntry> FreePets() => Shown.petInfos.Values
        .Where(pet => Laid(Pets, pet.petIndex) == 0).OrderBy(pet => pet.petIndex)
            .Select((pet, i) => new BagEntry(null, pet, 1, i + 1) { Refusal = Shown.Belongings.WhyNot(pet, Aim.Give) })
        .Concat(Enumerable.Range(0, itemMaxCount).Select(i => new BagEntry(null, null, 0, -i)));

    /// <summary>
    /// Pieces of this thing in the own offer as the server last reported it, or 0 if it isn't
    /// there.
    /// </summary>
    private long Laid(int type, long index) => _mine.All.FirstOrDefault(thing => thing.type == type && thing.index == index)?.count ?? 0;

    /// <summary>What keeps all that the role has out of the list, where nothing is left to choose.</summary>
    private TextId WhyNothing() =>
        _bag.All.Any(entry => entry.IsFree) ? 0
        : bagAndPet == Pets ? Shown.Belongings.WhyNot(Shown.petInfos.Values, Aim.Give)
        : Shown.Belongings.WhyNot(Shown.itemInfos.Values.Where(item => item.itemStorge == (long)ItemStorge.BAG), Aim.Give);

    private void PutUp()
    {
        // An empty place counts as nothing chosen. The lock is tested before Refusal, so a locked
        // thing gets its own text. A pet or a single free piece goes at once, and only two or more
        // pieces ask for a number.
        if (_bag.Chosen.FirstOrDefault(entry => !entry.IsEmpty) is not { } entry)
            Tip(WhyNothing() is not 0 and var why ? why : TextId.ChooseThingToOffer);
        else if (entry is { Pet.petLock: >= 1 } or { Item.itemLock: true })
            Tip(TextId.LockedNotTradable);
        else if (entry.Refusal != 0)
            Tip(entry.Refusal);
        else if (entry.Pet is { } pet)
            Lay(Pets, pet.petIndex, 1);
        else if (entry.Free == 1)
            Lay(Items, entry.Item!.itemIndex, 1);
        else
        {
            var index = entry.Item!.itemIndex;
            // With 4 of 10 pieces laid down Free is 6, so the number window offers 1 to 6 and
            // leaves the other 4 out of its recounts.
            var most = new UITradingInputScreenParam(entry.Item, number => Lay(Items, index, number), isNoZero: true, entry.Free);
            GameUIManager.Instance.OpenUI<UITradingInputScreen>(most, isAsycLoad: true);
        }
    }

    /// <summary>More of a pile adds to what lies there already.</summary>
    private void Lay(int type, long index, long number)
    {
        // The number window calls this later, when this screen's ctrl may be gone.
        if (ctrl == null || number < 1)
            return;
        // For an item the message carries the new total, not the addition: 4 laid down and 3 more
        // sends 7.
        ClientSendProtocolMsg.SendTradeUploadThing(type, index, type == Items ? number + Laid(type, index) : number, ShownRid);
        _bag.Forget();
        _chosenElsewhere = [];
    }

    private void TakeBack()
    {
        if (_mine.Chosen.FirstOrDefault() is not { } thing)
        {
            Tip(TextId.ChooseThingToTakeBack);
            return;
        }

        // Since an upload states the total, 0 takes the whole thing out of the offer.
        ClientSendProtocolMsg.SendTradeUploadThing(thing.type, thing.index, 0, ShownRid);
        _mine.Forget();
    }

    private void Sure(bool isSure)
    {
        // Two empty offers can't be agreed to, but an agreement can be taken back whatever lies
        // there.
        if (isSure && _mine.All.Count + _others.All.Count == 0)
        {
            Tip(TextId.NothingToTrade);
            return;
        }

        Confirm(isSure);
        ClientSendProtocolMsg.SendTradeSure(isSure, ShownRid);
    }

    /// <summary>
    /// Changes only the window, so that Open can set the first state without sending anything.
    /// </summary>
    private void Confirm(bool isSure)
    {
        isOK = isSure;
        foreach (var button in new[] { m_Ctrl.btnSell, m_Ctrl.btnUnSell, m_Ctrl.btnOk })
            button.SetActiveEx(!isSure);
        m_Ctrl.btnCancel.SetActiveEx(isSure);
    }

    /// <summary>Agreed was to what lay there before.</summary>
    private void OnPartnerOffer(RoleTrade_TradeChangeThing.request offer)
    {
        var things = ItemPet.Of(offer.itemList, offer.petList);
        // Compared before _others.Show replaces the old offer. The order counts too, so the same
        // things in another order are a change.
        if (isOK && !things.SequenceEqual(_others.All))
        {
            Sure(false);
            Tip(TextId.PartnerJustChanged);
        }

        _others.Show(things);
        m_Ctrl.btnOk.Interactable = false;
        // Each offer starts the wait anew. If the old timer ran on, offers at 0 and 1 seconds
        // would free the button at 1.5, only half a second after the last one.
        _look.End();
        _look.Own(Scheduler.Get(m_Ctrl, 1, 0, () => m_Ctrl.btnOk.Interactable = true).SetDaley(SecondsToLook).StartScheduler());
    }

    /// <summary>Another role of the player agrees together with this one: nobody has to wait for it.</summary>
    private void ShowPartner(bool isSure)
    {
        m_Ctrl.otherWait.SetActiveEx(!isSure && !Role.IsMine(m_Param?.rid ?? 0));
        m_Ctrl.otherOk.SetActiveEx(isSure && !isOK);
    }

    private void AskDetails(ItemPet thing)
    {
        if (thing.type == Items)
            ClientSendProtocolMsg.SendTradeGetItemInfo(thing.index, ShownRid);
        else
            ClientSendProtocolMsg.SendTradeGetPetInfo(thing.index, ShownRid);
    }

    /// <summary>
    /// Opens whichever of the two is given. With neither, as when a thing has left the role's data,
    /// nothing happens.
    /// </summary>
    private void Show(ItemInfo? item, PetInfo? pet)
    {
        if (item != null)
            UITool.OpenUIItemDetailsScreen(item.itemId, item, EUIItemMode.Look, ShownRid);
        else if (pet != null)
            UITool.OpenUIPetDetailsScreen(pet.petId, pet);
    }
}
