namespace Client;

// Where things and pets are found.
public partial class DataManager
{
    public string GetMapName(int mapId) => Rows.GetMapNameByID(mapId) is { } row ? Text(row.mapName) : "";

    /// <summary>The easiest land in which pets of a kind live; empty where none do.</summary>
    public string GetPetHome(long kind) =>
        Rows.Homes.Where(home => home.Kind == kind).Select(home => home.Area).MinBy(area => Rows.PlaceOf(area).levelMin) is { } home
            ? GetMapName(home.mapId) : "";

    /// <summary>How to come by a pet of a kind, in a line; empty where it can neither be met nor called.</summary>
    public string TellPetHome(long kind) => GetPetHome(kind) is { Length: > 0 } home ? Text(TextId.LivesIn, home)
        : Rows.PetData.Exists(group => group.CatchInfo.OrEmpty().Exists(entry => entry.petId == kind && entry.itemId != 0))
            ? Text(TextId.CalledFromHandbook) : "";

    /// <summary>The easiest land in which won battles may bring a thing; empty where none do.</summary>
    public string GetFindPlace(int item) =>
        Rows.Encount.Where(area => Rows.PlaceOf(area).finds.OrEmpty().Contains(item)).MinBy(area => Rows.PlaceOf(area).levelMin) is { } area
            ? GetMapName(area.mapId) : "";

    /// <summary>Who sells a thing, and where: whoever is easiest to reach; empty where nobody does.</summary>
    public string GetSeller(long item) => PlaceOf(SellerOf(item));

    private string PlaceOf(NpcDefine? person) =>
        person == null ? "" : $"{GetMapName(person.map)}\n{GetNpcNameById(person.ID)}".TrimStart('\n');

    /// <summary>How to come by a thing, in a line; empty where nothing is known.</summary>
    public string GetSource(long item) => GetSeller(item) is { Length: > 0 } seller ? Text(TextId.SoldAt, seller.Replace('\n', ' '))
        : GetFindPlace((int)item) is { Length: > 0 } place ? Text(TextId.FoundInBattles, place)
        : IsMadeAtForge(item) ? Text(TextId.MadeAtForge)
        : Rows.ShopMall.Exists(good => good.goodsId == item) ? Text(TextId.SoldInMall)
        : PlaceOf(ExchangerOf(item)) is { Length: > 0 } exchanger ? Text(TextId.ExchangedAt, exchanger.Replace('\n', ' '))
        : Rows.GetKillItemByID((int)item) != null ? Text(TextId.GivenForOfferings)
        : Rows.Lottery.Exists(cell => cell.Item.OrEmpty().Exists(prize => prize.itemId == item)) ? Text(TextId.WonAtWheel) : "";

    public NpcDefine? SellerOf(long item) =>
        Rows.Npc.Where(npc => npc.npcArgs.OrEmpty().Exists(good => good.itemId == item)).MinBy(npc => Rows.LevelOf(npc.map));

    /// <summary>Who gives a thing for others.</summary>
    private NpcDefine? ExchangerOf(long item) =>
        Rows.Npc.Where(npc => npc.composeArg.OrEmpty().Exists(offer => Rows.GetExchangeItemByID(offer)?.targetId == item))
            .MinBy(npc => Rows.LevelOf(npc.map));
}
