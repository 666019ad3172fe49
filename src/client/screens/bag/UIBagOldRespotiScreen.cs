/*
 * Shows a depot page as a row without gaps: the place on screen is the rank in the list, not a
 * stored position. Store and TakeOut send a request, its answer leads to RequestPage, and the page
 * arrives through one of the two refresh events, where Take replaces the private or the public
 * list and redraws. At reads whichever list IsPublic selects.
 */
namespace Client;

public record UIBagOldRespotiScreenParam(EUIBagRespotiMode mode, Role role) : UIBagRespotiScreenParam(mode, role);
public class UIBagOldRespotiCtrl : DepotCtrl { public Label txtTips; }

/// <summary>The depot as it was: its things stand one behind the other.</summary>
public class UIBagOldRespotiScreen : DepotPage<UIBagOldRespotiCtrl, UIBagOldRespotiScreenParam>
{
    private List<ItemDepotInfo> itemDepotInfos = [], itemPublicDepotInfos = [];
    /// <summary>
    /// The thing just stored, to be chosen once its page arrives; -1 when none is awaited.
    /// </summary>
    private long addItemDepotIndex = -1;

    protected override EUIBagMode Mode => EUIBagMode.OldRepository;

    protected override void Listen()
    {
        m_Ctrl.txtTips.SetActiveEx(Common.m_Configs.GetConfig() is { newItemDepotOpen: true, oldItemDepotOpen: true });
        Now.On(EventManager.OnRefreshDepot, (rid, places) => Take(rid, ref itemDepotInfos, places));
        Now.On(EventManager.OnRefreshPublicDepot, (rid, places) => Take(rid, ref itemPublicDepotInfos, places));
        Now.Answer<Item_NewItemDepotSave.response>(answer =>
        {
            if (answer.isPublic != IsPublic)
                return;
            // Set before the page is asked for, since Take looks for it when the page comes. The
            // server may have put the thing on another page, which is then opened.
            addItemDepotIndex = answer.addItemDepotIndex;
            if (answer.addItemDepotPage == PageIndex)
                RequestPage();
            else
                GoTo((int)answer.addItemDepotPage);
        });
        // A refusal reloads too, so that the list shows what is really there.
        Now.AnswerOrRefusal<Item_NewItemDepotGet.response>(_ => RequestPage());
    }

    protected override void RequestPage() => Now.Asks(() =>
    {
        if (IsPublic)
            ClientSendProtocolMsg.SendGetItemPublicDepotByPage(PageIndex, Rid);
        else
            ClientSendProtocolMsg.SendGetItemDepotByPage(PageIndex, Rid);
    });

    protected override void Store(long itemIndex) => ClientSendProtocolMsg.SendNewItemDepotSave(IsPublic, itemIndex, Rid);
    protected override void TakeOut(long index) => ClientSendProtocolMsg.SendNewItemDepotGet(IsPublic, index, Rid);

    /// <summary>
    /// Place 1 is element 0. A place past the end, or a row without itemInfo, counts as empty and
    /// gives index -1.
    /// </summary>
    protected override (long Index, ItemInfo? Item) At(int place) =>
        (IsPublic ? itemPublicDepotInfos : itemDepotInfos).ElementAtOrDefault(place - 1) is { itemInfo: { } item } held
            ? (held.itemDepotIndex, item) : (-1, null);

    protected override void GoTo(int page)
    {
        // What is still shown would be taken out of the other half.
        itemDepotInfos = [];
        itemPublicDepotInfos = [];
        Places.Forget();
        ShowAll();
        base.GoTo(page);
    }

    private void Take(long rid, ref List<ItemDepotInfo> rows, Dictionary<long, ItemDepotInfo> places)
    {
        if (rid != Rid)
            return;
        rows = [.. places.Values];
        Places.Forget();
        ShowAll();
        // Found at 4, the thing stands at place 5; FindIndex gives -1 when it is not on this page.
        if ((IsPublic ? itemPublicDepotInfos : itemDepotInfos).FindIndex(held => held.itemDepotIndex == addItemDepotIndex)
            is >= 0 and var stored)
            Places.Choose((long)stored + 1);
        // Cleared whether found or not, so a later refresh does not move the choice again.
        addItemDepotIndex = -1;
    }
}
