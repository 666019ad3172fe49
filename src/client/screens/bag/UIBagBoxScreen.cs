/*
 * Draws the places of a role's bag and turns a click on one into details, a move, a mark for
 * discarding or a purchase, depending on mode. SetRole and SetMode both end in Refresh, which
 * reloads itemList and lets ShowAll build the places anew. Server news about the shown role takes
 * the same path. _picked and _doomed hold what the player has chosen so far; Refresh drops from
 * them what has left the bag, and a change of mode or role empties both.
 */
namespace Client;

public enum EBagMode { None, Editor, Delete }

public class UIBagBoxCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public ButtonBase btnShowName, btnEditor, btnCancel, btnDelMgr, btnDel, btnDelCancel;
    public Image imgEditor, imgDel;
    public Label txtEditor, txtDel, txtRoom, txtShowName;
}

/// <summary>The places of a role's bag. Things can be moved about, put together and thrown away.</summary>
public partial class UIBagBoxScreen : Page<UIBagBoxCtrl>
{
    private const int LeastPlaces = 20;

    /// <summary>
    /// Holds item indexes, not positions, so a mark stays with its thing when that moves to another
    /// place.
    /// </summary>
    private readonly HashSet<long> _doomed = [];
    /// <summary>
    /// Keyed by position, counted from 1. Move also changes it by hand, until the next Refresh
    /// replaces it.
    /// </summary>
    private Dictionary<long, ItemSet> itemList = [];
    private Rows<BagPlace> _places;
    private PlaceClicks _clicks;

    public EBagMode mode { get; private set; }
    /// <summary>
    /// A parent that is no bag panel fails the pattern and gives Useable, as the panel's Bag tab
    /// does.
    /// </summary>
    private EUIItemMode ItemMode =>
        parentScreen is UIBagPanelScreen { mode: not EUIBagMode.Bag } ? EUIItemMode.Deposit : EUIItemMode.Useable;

    protected override void Open()
    {
        _clicks = new(Now);
        _places = new(Now, m_Ctrl.reuseLayout, typeof(UIBagBaseItemScreen), place => place.Pos);
        _places.Picked += (place, _) => Click(place);
        BagNames.Follow(Now, m_Ctrl.reuseLayout);
        Now.On(m_Ctrl.btnShowName.Clicked, BagNames.Toggle);
        Now.On(EventManager.OnShowBagName, SayWhatNamesDo);
        SayWhatNamesDo(BagNames.AreShown);
        Now.On(m_Ctrl.btnEditor.Clicked, () => SetMode(EBagMode.Editor));
        Now.On(m_Ctrl.btnDelMgr.Clicked, () => SetMode(EBagMode.Delete));
        Now.On(m_Ctrl.btnCancel.Clicked, () => SetMode(EBagMode.None));
        Now.On(m_Ctrl.btnDelCancel.Clicked, () => SetMode(EBagMode.None));
        Now.On(m_Ctrl.btnDel.Clicked, OnClickDel);
        Now.On(EventManager.OnRoleInfo, Refresh);
        Now.On(EventManager.OnItemInfo, Refresh);
        // The bag's own clicks broadcast true and are passed over here; false comes from the
        // depot, where a move begun in the bag cannot end.
        Now.On(EventManager.OnItemSwap, (_, _, isBag) => { if (!isBag) LetGo(); });
        Now.Answer<ItemHandle_GetItemToNewDepot.response>(answer =>
        {
            if (!Shown.itemInfos.TryGetValue(answer.getItemIndex, out var back))
                return;
            _places.Choose(back.itemPos);
            // Positions count from 1 and cells from 0: a thing put at position 21 is in cell 20.
            m_Ctrl.reuseLayout.Reveal((int)back.itemPos - 1);
        });
        // Has to come after _clicks and _places are made, since SetMode uses both.
        SetMode(EBagMode.None);
    }

    private void SayWhatNamesDo(bool areShown) => m_Ctrl.txtShowName.Text = Text(areShown ? TextId.HideNames : TextId.ShowNames);

    public void SetRole(Role shown)
    {
        // Whoever had gone down in the other bag would see this one end in empty places.
        if (shown != Shown)
            _places.Show([]);
        (Shown, _picked) = (shown, null);
        // Setting the same mode again keeps it but empties _doomed, so marks made for one role are
        // not carried over to the next.
        SetMode(mode);
    }

    public void SetMode(EBagMode chosen)
    {
        (mode, _picked) = (chosen, null);
        _clicks.Forget();                                                  // nobody wants to read of it any more
        _doomed.Clear();
        // mode is already changed here, so a listener that reads it from this page sees the new
        // one.
        EventManager.OnClickBagEditor.BroadcastMessage(mode);
        foreach (var widget in new Component[] { m_Ctrl.btnEditor, m_Ctrl.btnDelMgr })
            widget.SetActiveEx(mode == EBagMode.None);
        foreach (var widget in new Component[] { m_Ctrl.btnCancel, m_Ctrl.imgEditor, m_Ctrl.txtEditor })
            widget.SetActiveEx(mode == EBagMode.Editor);
        foreach (var widget in new Component[] { m_Ctrl.btnDel, m_Ctrl.btnDelCancel, m_Ctrl.imgDel, m_Ctrl.txtDel })
            widget.SetActiveEx(mode == EBagMode.Delete);
        Refresh(ShownRid);
    }

    private void Refresh(long rid)
    {
        if (rid != ShownRid)
            return;
        itemList = DataManager.Instance.GetBagAllItem(ShownRid, ItemStorge.BAG);
        // ShowAll looks the picked thing up with First, which throws when it is missing, so a
        // thing that has left the bag must be let go before.
        if (!itemList.Values.Any(held => held.itemInfo == _picked))
            _picked = null;
        _doomed.IntersectWith(itemList.Values.Select(held => held.itemIndex));
        _places.Forget();
        ShowAll();
    }

    private void ShowAll()
    {
        var (bought, used) = (Shown.roleAttr.bagNum, itemList.Values.Count(held => held.itemId > 0));
        // With 30 places bought and a configured limit of 100, 100 places are drawn and 31 to 100
        // are locked; LeastPlaces counts when both numbers are below 20.
        var most = Math.Max(LeastPlaces, Math.Max(bought, Common.m_Configs.GetConfig().maxItemPlace));
        m_Ctrl.txtRoom.Text = $"{used} / {bought}";
        _places.Show([.. Enumerable.Range(1, (int)most).Select(pos => itemList.GetValueOrDefault(pos) is { itemId: > 0 } held
            ? new BagPlace(pos, held.itemIndex, held.itemInfo, Shown,
                ItemMode) { IsLocked = pos > bought, IsDoomed = _doomed.Contains(held.itemIndex) }
            : new BagPlace(pos, -1, null, Shown, ItemMode) { IsLocked = pos > bought })], stay: true);
        if (_picked != null)
            _places.Choose(itemList.First(held => held.Value.itemInfo == _picked).Key);
    }

    private void Click(BagPlace place)
    {
        // Asked before the lock, so a click on a locked place opens no purchase while things are
        // being marked.
        if (mode == EBagMode.Delete)
        {
            Doom(place);
            return;
        }

        if (place.IsLocked)
            BuyPlaces();
        else if (mode == EBagMode.Editor)
            MoveOrPick(place);
        else
            _clicks.Click(place);
    }

    private void Doom(BagPlace place)
    {
        if (place.Item is not { } item)
            return;
        // A fault is told and the mark left alone. Otherwise the click toggles: Remove answers
        // false for an unmarked thing, which is then added.
        if (Shown.Belongings.WhyNotDiscard(item) is not 0 and var fault)
            Tip(fault);
        else if (!_doomed.Remove(place.Index))
            _doomed.Add(place.Index);
        ShowAll();
    }

    private void OnClickDel()
    {
        // Copied because the answer comes later: by then the page may show another role, and
        // SetMode empties _doomed.
        var (owner, rid, doomed) = (Shown, ShownRid, _doomed.ToList());
        var names = Singleton<ItemLogic>.Instance.GetNamesAndNumbers(
            doomed.Select(index => owner.itemInfos.GetValueOrDefault(index)).OfType<ItemInfo>());
        Ask(Text(TextId.AskToDiscard, names), () => IsFine(WhyNot()), () =>
        {
            ClientSendProtocolMsg.SendBatchDelItem(doomed, rid);
            // The page may have been closed while the question stood open.
            if (m_Ctrl.Alive())
                SetMode(EBagMode.None);
        }, EBoxStyle.Del);

        // The first reason wins: battle, then an empty choice, then the first thing that may not
        // be discarded. Zero means that nothing stands against it.
        TextId WhyNot() => owner.roleAttr.status == (long)RoleStatus.BATTLE ? TextId.ForbiddenInBattle
            : doomed.Count == 0 ? TextId.ChooseItemFirst
            : doomed.Select(index => owner.Belongings.WhyNotDiscard(owner.itemInfos.GetValueOrDefault(index)))
                .FirstOrDefault(fault => fault != 0);
    }

    private void BuyPlaces()
    {
        var buyer = Shown.roleAttr;
        AskToPay(() => Text(TextId.AskToUnlockBag, Next()?.num ?? 0, Price()), () => (ECurrecyType.Diamond, Price()), buyer.rid,
            () => ClientSendProtocolMsg.SendItemUnlockBag(buyer.rid), () => Next() == null ? TextId.LimitReached : 0, EBoxStyle.Yes);

        // Worked out anew at each call from buyer.bagNum. Null means there is no further step to
        // buy; number and price then read 0 and the purchase is answered with LimitReached.
        unlockPlaceBag? Next() => Common.m_Configs.GetConfig().MorePlaces(buyer.bagNum);
        long Price() => Next()?.price ?? 0;
    }
}
