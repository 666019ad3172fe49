/*
 * Shows one page of a depot in which each thing has a stored position, and lets things be moved
 * there while the bag beside it is in Editor mode. Store, TakeOut and Move only send requests;
 * their answers, refusals of the last two included, ask for the page again, and
 * OnGetNewItemDepotInfo fills NewItemInfos from what arrives. A move takes two clicks, with
 * _picked holding the first. Bag and depot tell each other of such clicks through OnItemSwap, so
 * that a move begun on one side is dropped when the other is clicked.
 */
namespace Client;

public class UIBagRespotiCtrl : DepotCtrl { public Image imgEditor; }

/// <summary>A depot whose things keep the place that they are given.</summary>
public class UIBagRespotiScreen : DepotPage<UIBagRespotiCtrl, UIBagRespotiScreenParam>
{
    /// <summary>
    /// The things of the open page by position; an empty place has no entry.
    /// </summary>
    private readonly Dictionary<long, ItemInfo> NewItemInfos = [];
    /// <summary>
    /// uniqueIndex of the thing just stored, kept until the next page arrives so that it can be
    /// chosen there; -1 when none is awaited.
    /// </summary>
    private long saveIndex = -1;
    private BagPlace? _picked;

    protected override EUIBagMode Mode => EUIBagMode.Repository;

    protected override void Listen()
    {
        Now.On(EventManager.OnBagNewDepot, OnGetNewItemDepotInfo);
        // True means a click in the bag. This page's own clicks send false and must not undo the
        // pick they are making.
        Now.On(EventManager.OnItemSwap, (_, _, isBag) => { if (isBag) LetGo(); });
        Now.Answer<ItemHandle_SaveItemToNewDepot.request, ItemHandle_SaveItemToNewDepot.response>(
            asked => IsShown(asked.page, asked.isPublic), answer =>
            {
                saveIndex = answer.uniqueIndex;
                if (answer.page == PageIndex)
                    RequestPage();
                else
                    GoTo((int)answer.page);                                // the open one was full
            });
        // What another role has taken out is refused, and still stands here.
        Now.AnswerOrRefusal<ItemHandle_GetItemToNewDepot.response>(answer =>
        {
            if (IsShown(answer.page, answer.isPublic))
                RequestPage();
        });
        Now.AnswerOrRefusal<ItemHandle_SortItemToNewDepot.response>(answer =>
        {
            if (IsShown(answer.page, answer.isPublic))
                RequestPage();
        });
    }

    protected override void RequestPage() =>
        Now.Asks(() => ClientSendProtocolMsg.SendNewGetItemDepotByPage(PageIndex, IsPublic, Rid));

    protected override void Store(long itemIndex) => ClientSendProtocolMsg.SendNewSaveItemToNewDepot(PageIndex, IsPublic, itemIndex, Rid);
    protected override void TakeOut(long index) => ClientSendProtocolMsg.SendNewGetItemToNewDepot(PageIndex, IsPublic, index, Rid);
    protected override (long Index, ItemInfo? Item) At(int place) =>
        NewItemInfos.GetValueOrDefault(place) is { } item ? (item.uniqueIndex, item) : (-1, null);

    protected override void GoTo(int page)
    {
        _picked = null;
        // Emptied before the new page is asked for, so that no click meanwhile can act on things
        // of the old one.
        NewItemInfos.Clear();
        Places.Forget();
        ShowAll();
        base.GoTo(page);
    }

    protected override void ShowBagMode(EBagMode edited)
    {
        base.ShowBagMode(edited);
        m_Ctrl.imgEditor.SetActiveEx(edited == EBagMode.Editor);
        _picked = null;
        Places.Forget();
        ShowAll();
    }

    protected override void Click(BagPlace place)
    {
        // Without a bag beside it the mode is null, which also takes the ordinary click.
        if (Box?.mode != EBagMode.Editor)
        {
            base.Click(place);
            return;
        }

        EventManager.OnItemSwap.BroadcastMessage(place.Item, place.Pos, false);
        // An empty place cannot be picked, and a second click on the picked place leaves it in
        // hand.
        if (_picked is not { } moved)
            _picked = place.Item == null ? null : place;
        else if (moved.Pos != place.Pos)
            Move(moved, place);
        Places.Forget();
        // Forget has cleared the choice. _picked is still set after a first click or while the
        // merge question is open, and has to be marked again.
        if (_picked != null)
            Places.Choose(_picked);
        ShowAll();
    }

    /// <summary>The second click went into the bag.</summary>
    private void LetGo()
    {
        if (_picked == null)
            return;
        _picked = null;
        Places.Forget();
        ShowAll();
        Tip(TextId.MovesOnOneSideOnly);
    }

    private bool IsShown(long page, bool isPublic) => isPublic == IsPublic && page == PageIndex;

    private void OnGetNewItemDepotInfo(long rid, ItemHandle_GetNewItemDepotInfo.response answer)
    {
        // An answer for a page, half or role that has been left meanwhile would overwrite the one
        // now shown.
        if (rid != Rid || !answer.isOK || !IsShown(answer.page, answer.isPublic))
            return;
        NewItemInfos.Clear();
        // Should two things claim one position, the first is kept and nothing is thrown.
        foreach (var item in answer.itemInfoList.OrEmpty().Values)
            NewItemInfos.TryAdd(item.itemPos, item);
        (_picked, var stored) = (null, NewItemInfos.Values.FirstOrDefault(item => item.uniqueIndex == saveIndex));
        // Cleared once looked up, found or not, so that a later reload does not choose the same
        // thing again.
        saveIndex = -1;
        Places.Forget();
        ShowAll();
        if (stored != null)
            Places.Choose(stored.itemPos);
    }

    /// <summary>The page comes anew once the server has moved it. Whoever closes the question still has it in hand.</summary>
    private void Move(BagPlace moved, BagPlace to)
    {
        // Taken now because the question may be answered after the page has been turned.
        var (page, isPublic, rid) = (PageIndex, IsPublic, Rid);
        if (ItemLogic.TwoItemCanMerge(moved.Item, to.Item, rid))
            PileQuestion.Ask(AreThere, Send);
        else
            Send(isMerge: false);

        // An empty target counts as unchanged while it is still empty. After a change of page the
        // dictionary no longer holds the moved thing, so nothing is sent.
        bool AreThere() =>
            NewItemInfos.GetValueOrDefault(moved.Pos) == moved.Item && NewItemInfos.GetValueOrDefault(to.Pos) == to.Item;

        void Send(bool isMerge)
        {
            // Let go even when the things have changed and no request follows.
            _picked = null;
            if (AreThere())
                ClientSendProtocolMsg.SendSortItemToNewDepot(page, isPublic, moved.Pos, to.Pos, isMerge, rid);
        }
    }
}
