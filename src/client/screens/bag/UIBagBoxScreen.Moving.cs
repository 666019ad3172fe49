namespace Client;

// Moving things: the first click takes one, the second says where to.
public partial class UIBagBoxScreen
{
    private ItemInfo? _picked;

    private void MoveOrPick(BagPlace place)
    {
        EventManager.OnItemSwap.BroadcastMessage(place.Item, place.Pos, true);
        if (_picked is not { } moved)
            _picked = place.Item;
        else if (ItemLogic.TwoItemCanMerge(moved, place.Item, ShownRid))
            AskToMerge(moved, place.Item!, ShownRid);
        else if (place.Item != moved)
            Move(moved, place.Pos);
        _places.Forget();
        ShowAll();
    }

    /// <summary>The second click went into the depot. Answers whether anything was being moved.</summary>
    internal bool LetGo()
    {
        if (_picked == null)
            return false;
        _picked = null;
        _places.Forget();
        ShowAll();
        Tip(TextId.MovesOnOneSideOnly);
        return true;
    }

    /// <summary>Whatever has happened to the bag by the time of the answer, it is about these two.</summary>
    private void AskToMerge(ItemInfo moved, ItemInfo other, long rid)
    {
        PileQuestion.Ask(AreHeld, Answer);

        bool AreHeld()
        {
            var owner = MultiDataMgr<Role>.GetEx(rid);
            return owner.Holds(moved) && owner.Holds(other);
        }

        void Answer(bool isMerge)
        {
            if (_picked == moved)
                _picked = null;
            if (AreHeld())
                ClientSendProtocolMsg.SendItemChangePos(moved.itemIndex, other.itemPos, isMerge, rid);
        }
    }

    /// <summary>Shown at once; what the server makes of it follows.</summary>
    private void Move(ItemInfo moved, long to)
    {
        _picked = null;
        ClientSendProtocolMsg.SendItemChangePos(moved.itemIndex, to, isMerge: false, ShownRid);
        var from = itemList.First(held => held.Value.itemInfo == moved).Key;
        var other = itemList.GetValueOrDefault(to);
        itemList[to] = itemList[from];
        if (other != null)
            itemList[from] = other;
        else
            itemList.Remove(from);
    }
}
