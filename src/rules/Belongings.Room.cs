namespace Rules;

// What finds room in the bag.
public readonly partial record struct Belongings
{
    public const int OpenBox = 1082;

    private static readonly Dictionary<ItemInfo, long> _nothing = [];

    public long FreePlaces => Role.bagNum - Items.Values.Count(item => item.itemStorge == (long)ItemStorge.BAG);

    /// <summary>The piles of a kind that take more of it.</summary>
    public IEnumerable<ItemInfo> OpenPiles(long itemId) => Items.Values.Where(item => item.itemId == itemId
        && item is { itemStorge: (long)ItemStorge.BAG, itemUpLevel: 0, limitTime: 0 });

    /// <summary>How many pieces of a thing could come.</summary>
    public long RoomFor(long itemId) => Math.Max(0, FreePlaces) * Tables.SizeOfPile(itemId) + RoomOnPiles(itemId, _nothing);

    public bool HasRoom(long itemId, long number) => HasRoom([(itemId, number)]);

    /// <summary>Why so many pieces of a thing can't come, or 0.</summary>
    public TextId WhyNoRoom(long itemId, long number) => HasRoom(itemId, number) ? 0 : TextId.BagIsFull;

    /// <summary>Whether all of it finds room when the pieces are gone that are given for it. Gems in them stay with the role.</summary>
    public bool HasRoom(IEnumerable<(long Item, long Number)> coming, IReadOnlyDictionary<ItemInfo, long>? going = null)
    {
        var (owner, gone) = (this, going ?? _nothing);
        var needed = coming.GroupBy(part => part.Item, part => part.Number)
            .Sum(kind => owner.PlacesFor(kind.Key, kind.Sum() - owner.RoomOnPiles(kind.Key, gone)));
        return needed == 0 || needed <= FreePlaces + gone.Where(part => part.Key.overlay <= part.Value)
            .Sum(part => 1 - part.Key.inslaySave.OrEmpty().Count);
    }

    /// <summary>Why so many boxes can't be opened now: whatever may come out must find room, or a full bag would choose.</summary>
    public TextId WhyNotOpen(ItemInfo box, long number)
    {
        if (Tables.GetItemByID(box.itemId)?.Inside is not { Contents.Count: > 0 } inside)
            return TextId.ItemUselessNow;
        var (owner, opened) = (this, new Dictionary<ItemInfo, long> { [box] = number });
        var things = inside.Contents.FindAll(part => !part.Money);
        return (inside.IsAll ? HasRoom(things.Select(part => (part.Id, part.Number * number)), opened)
            : things.TrueForAll(part => owner.HasRoom([(part.Id, part.Number)], opened))) ? 0 : TextId.BagIsFull;
    }

    /// <summary>A box that costs nothing to open.</summary>
    public bool IsUnopenedGift(ItemInfo item) =>
        Tables.GetItemByID(item.itemId)?.scripts.Contains(OpenBox) == true && WhyNot(item, Aim.Use) == 0 && WhyNotOpen(item, 1) == 0;

    /// <summary>How many places of the bag so many pieces take, if they lie on none of the piles there.</summary>
    public long PlacesFor(long itemId, long number) =>
        Math.Max(0, (number + Tables.SizeOfPile(itemId) - 1) / Tables.SizeOfPile(itemId));

    private long RoomOnPiles(long itemId, IReadOnlyDictionary<ItemInfo, long> gone)
    {
        var size = Tables.SizeOfPile(itemId);
        return OpenPiles(itemId).Where(pile => pile.overlay > gone.GetValueOrDefault(pile))
            .Sum(pile => Math.Max(0, size - pile.overlay + gone.GetValueOrDefault(pile)));
    }
}
