/*
 * Runs a paged depot of 20 places per page, private or public, for windows that differ in how they
 * request, store and take out things. Choosing a tab leads through SetMode and GoTo, which
 * remembers the page, updates the page number and calls RequestPage; ShowAll then builds the
 * places from what the derived class returns from At. Quick double clicks and the buttons of the
 * details come back as one event, which ends in Store or TakeOut after the checks here. The role
 * must be set before anything else, since page count, requests and event filters depend on it.
 */
namespace Client;

public enum EUIBagRespotiMode { Private, Public, Traing }

public record UIBagRespotiScreenParam(EUIBagRespotiMode mode, Role role) : RoleParameter(role);

public abstract class DepotCtrl : UISubCtrlBase
{
    public Tab tabPrivate, tabPublic;
    public ReuseLayout reuseLayout;
    public ButtonBase btnLeft, btnRight, btnExpansion;
    public Label txtNum, hint;
}

/// <summary>The pages of a role's own depot, and of the one that all roles of the account share.</summary>
public abstract class DepotPage<C, P> : Page<C, P>
    where C : DepotCtrl where P : UIBagRespotiScreenParam
{
    protected const int itemMaxCount = 20;
    private const int PriceSize = 24;

    /// <summary>
    /// Both count from 1 and are kept apart, so changing between the tabs returns to the page last
    /// seen on each.
    /// </summary>
    private int respotiPageIndex = 1, publicRespotiPageIndex = 1;
    private PlaceClicks _clicks;

    protected Rows<BagPlace> Places { get; private set; }
    protected Role role { get; private set; }
    protected EUIBagRespotiMode mode { get; private set; }
    protected long Rid => role.roleAttr.rid;
    protected bool IsPublic => mode == EUIBagRespotiMode.Public;
    protected int PageIndex => IsPublic ? publicRespotiPageIndex : respotiPageIndex;

    /// <summary>
    /// Null when the page stands in another window than the bag panel; callers then treat the bag
    /// as having no mode and no click to take.
    /// </summary>
    protected UIBagBoxScreen? Box => (parentScreen as UIBagPanelScreen)?.bagBoxScreen;

    /// <summary>
    /// At least 1, so that Turn never divides by zero and a role without depot places still has a
    /// page to show.
    /// </summary>
    private int PageCount => (int)Math.Max(1, IsPublic ? role.roleAttr.pItemDepotPlace : role.roleAttr.itemDepotPlace);

    /// <summary>The mode of the bag in which this page takes and gives things.</summary>
    protected abstract EUIBagMode Mode { get; }

    protected abstract void RequestPage();
    protected abstract void Store(long itemIndex);
    protected abstract void TakeOut(long index);
    protected abstract void Listen();

    /// <summary>What stands at a place of the page, counted from 1, and the index that requests use.</summary>
    protected abstract (long Index, ItemInfo? Item) At(int place);

    protected override void Open()
    {
        role = m_Param!.role;
        _clicks = new(Now);
        Places = new(Now, m_Ctrl.reuseLayout, typeof(UIBagBaseItemScreen), place => place.Pos);
        Places.Picked += (place, _) => Click(place);
        BagNames.Follow(Now, m_Ctrl.reuseLayout);
        Now.On(EventManager.OnClickItemDetailsFunc, OnClickItemDetailsFunc);
        // The event comes for other roles too; only news of the shown one can change the page
        // count here.
        Now.On(EventManager.OnRoleInfo, rid => { if (rid == Rid) ShowDepotPlace(); });
        Now.Answer<Item_NewItemDepotUnlock.response>(_ => ShowDepotPlace());
        Now.AnswerOrRefusal<Item_PublicDepotSafeFlg.response>(answer => m_Ctrl.tabPublic.interactable = answer.isOK);
        // Both handlers must be registered before Open turns a tab on as its last step, because
        // SetMode is reached through them.
        Now.WhenOn(m_Ctrl.tabPrivate.onValueChanged, () => SetMode(EUIBagRespotiMode.Private));
        Now.WhenOn(m_Ctrl.tabPublic.onValueChanged, () => SetMode(EUIBagRespotiMode.Public));
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.On(m_Ctrl.btnExpansion.Clicked, OnLock);
        Now.On(EventManager.OnClickBagEditor, ShowBagMode);
        ShowBagMode(Box?.mode ?? EBagMode.None);
        Listen();
        AskWhetherPublic();
        (m_Param.mode == EUIBagRespotiMode.Public ? m_Ctrl.tabPublic : m_Ctrl.tabPrivate).isOn = true;
    }

    /// <summary>Asks anew for a role that is shown again, too: the other depot window reaches the same things.</summary>
    public void SetRole(Role shown)
    {
        // The remembered page numbers outlive the change of role; SetMode cuts them down if the
        // new role has fewer pages.
        if (shown.roleAttr.rid != Rid)
        {
            role = shown;
            AskWhetherPublic();
        }

        SetMode(mode);
    }

    /// <summary>
    /// The mode is set before PageIndex and PageCount are read, as both depend on it. With page 5
    /// remembered and only 3 pages, page 3 is opened. Traing has no pages and asks for the trade
    /// list instead.
    /// </summary>
    public void SetMode(EUIBagRespotiMode chosen)
    {
        _clicks.Forget();
        mode = chosen;
        if (mode == EUIBagRespotiMode.Traing)
            ClientSendProtocolMsg.SendGetTradeSaveList(ShownRid);
        else
            GoTo(Math.Min(PageIndex, PageCount));
    }

    /// <summary>
    /// A first click on the old page must not pair with one on the new page, so it is forgotten.
    /// </summary>
    protected virtual void GoTo(int page)
    {
        _clicks.Forget();
        if (IsPublic)
            publicRespotiPageIndex = page;
        else
            respotiPageIndex = page;
        ShowDepotPlace();
        RequestPage();
    }

    /// <summary>
    /// The pattern only takes the pair apart and always matches, so every position gets a place,
    /// empty ones included. The TakeOut mode makes a double click take the thing out.
    /// </summary>
    protected void ShowAll() =>
        Places.Show([.. Enumerable.Range(1, itemMaxCount)
            .Select(pos => At(pos) is var (index, item) ? new BagPlace(pos, index, item, role, EUIItemMode.TakeOut) : null!)], stay: true);

    /// <summary>
    /// LetGo gets the click first; only if it doesn't return true, or there is no box, does the
    /// click count for details or a double click.
    /// </summary>
    protected virtual void Click(BagPlace place)
    {
        if (Box?.LetGo() != true)
            _clicks.Click(place);
    }

    /// <summary>While things are moved or thrown away, two clicks don't store them.</summary>
    protected virtual void ShowBagMode(EBagMode edited) => m_Ctrl.hint.SetActiveEx(edited == EBagMode.None);

    private void AskWhetherPublic() =>
        ClientSendProtocolMsg.SendPublicDepotSafeFlg(ClientSendProtocolMsg.EPublicDepotSafeFlgType.Item, Rid);

    private void ShowDepotPlace()
    {
        m_Ctrl.txtNum.Text = $"{Text(TextId.Page)}{PageIndex}/{PageCount}";
        PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, PageIndex, PageCount, isRing: true);
    }

    /// <summary>
    /// Goes round in a ring by counting from 0 in between. With 5 pages, back from page 1 is (0 - 1
    /// + 5) % 5 + 1 = 5, and on from page 5 is (4 + 1 + 5) % 5 + 1 = 1.
    /// </summary>
    private void Turn(int by) => GoTo((PageIndex - 1 + by + PageCount) % PageCount + 1);

    private void OnLock()
    {
        // Taken now, so that the payment still goes to this depot and role if the player switches
        // while the question is open.
        var (isPublic, rid) = (mode != EUIBagRespotiMode.Private, Rid);
        var (most, price) = Common.m_Configs.GetConfig().DepotPages(isPublic, ofPets: false);
        if (PageCount >= most)
        {
            Tip(TextId.ItemDepotIsLargest);
            return;
        }

        AskToPay(Text(TextId.AskToUnlockDepotPage, StringUtil.CurrecyToString(ECurrecyType.Diamond, price, PriceSize)!),
            ECurrecyType.Diamond, price, rid, () => ClientSendProtocolMsg.SendNewItemDepotUnlock(isPublic, rid), style: EBoxStyle.Yes);
    }

    private void OnClickItemDetailsFunc(long itemId, long funcId, long itemIndex, int num)
    {
        // The event reaches all its listeners, so a page acts only when its own bag panel is in
        // the mode it belongs to.
        if (parentScreen is not UIBagPanelScreen bag || bag.mode != Mode)
            return;
        // Taking out may need a question first. Storing in the public depot is refused if either
        // the table row or this single item is banned from it. Other functions are left to other
        // listeners.
        if (funcId == (long)EItemScripts.TakeOut)
            AskToTakeOut(itemIndex);
        else if (funcId != (long)EItemScripts.TakeIn)
            return;
        else if (IsPublic
            && (Common.m_Configs.GetItemByID(itemId)?.banPubDepot == true
                || role.itemInfos.GetValueOrDefault(itemIndex)?.banPubDepot == true))
            Tip(TextId.NotInPublicDepot, DataManager.Instance.GetItemNameById(itemId));
        else
            Store(itemIndex);
    }

    private void AskToTakeOut(long index)
    {
        // Looks through the current page anew at each call, so the question notices when the thing
        // has gone in the meantime.
        ItemInfo? Held() => Enumerable.Range(1, itemMaxCount).Select(At)
            .FirstOrDefault(place => place.Item != null && place.Index == index).Item;
        // Only a thing with a time limit that has passed needs a question: a limitTime of 1000
        // asks at second 1001 but not at 1000, and 0 never asks.
        if (Held() is { limitTime: > 0 } item && item.limitTime < TimeUtil.Instance.UnifiedStandardTimeSeconds)
            Ask(Text(TextId.AskToTakeExpired), () => Held() == null ? TextId.NoSuchItem : 0, () => TakeOut(index),
                EBoxStyle.Yes);
        else
            TakeOut(index);
    }
}
