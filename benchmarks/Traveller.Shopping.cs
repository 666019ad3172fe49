using Data;
using Server;
using SprotoType;

namespace Benchmarks;

// Food and gear for stones.
internal sealed partial class Traveller
{
    /// <summary>Something that is for sale, and its place on the list of whoever sells it.</summary>
    private sealed record Offer(NpcDefine Npc, int Place, long Item, long Price);

    /// <summary>One better piece at a time, as soon as it can be paid for, and something to eat on the way.</summary>
    private void Shop()
    {
        var (purse, goods) = (Me.Role.stone, Goods());
        if (Meals.Sum(item => item.overlay) < 3
            && goods.Where(good => IsFood(good.Item) && good.Price * 20 <= purse).MaxBy(good => good.Price) is { } meal)
            Buy(meal, 10);
        var better = goods.Where(good => good.Price <= Me.Role.stone && Gain(good.Item) > 0.15 * Worth(good.Item));
        if (better.MaxBy(good => Gain(good.Item) / good.Price) is { } chosen && Buy(chosen, 1) is { } piece)
            Wear(piece);
    }

    private IEnumerable<ItemInfo> Meals => Me.Items.Values.Where(item => IsFood(item.itemId));

    private bool IsFood(long item) => Tables.GetItemByID(item)?.skillBattleId / 1000 == 36;

    private List<Offer> Goods() =>
    [
        .. from npc in Tables.Npc
           where npc.visable && npc.script.OrEmpty().Contains(Store)
           from good in npc.npcArgs.OrEmpty().Index()
           where good.Item.itemId > 0 && good.Item.currency == currencyType.stone
           select new Offer(npc, good.Index + 1, good.Item.itemId, good.Item.price),
    ];

    private ItemInfo? Buy(Offer good, int number)
    {
        Talk(good.Npc, Store, new() { itemShopIndex = good.Place, itemBuyCount = number });
        return InBag(good.Item);
    }

    private ItemInfo? InBag(long item) =>
        Me.Items.Values.FirstOrDefault(held => held.itemId == item && held.itemStorge == (long)ItemStorge.BAG);

    private void Wear(ItemInfo piece)
    {
        World.Receive(Me, new ItemHandle_itemEquipOn.request { itemIndex = piece.itemIndex }, null);
        See($"gear {Tables.GetItemByID(piece.itemId)!.nameTn}");
        // What is no longer worn is given away.
        var old = Me.Items.Values.Where(item => item.itemStorge == (long)ItemStorge.BAG && Worth(item.itemId) > 0);
        World.Receive(Me, new Item_batchDelItem.request { itemIndexList = [.. old.Select(item => item.itemIndex)] }, null);
    }

    private ItemStorge PlaceOf(long item) => ((ItemType)Tables.GetItemByID(item)!.type).Place();

    /// <summary>How much a piece helps on average; nothing where the role can't wear it.</summary>
    private double Worth(long item) =>
        Tables.GetItemByID(item) is { } kind && PlaceOf(item) > ItemStorge.ITEM_DEPOT && kind.level <= Me.Role.level
        ? kind.physicalAttackMin + kind.physicalDefenseMin + kind.agileMin / 2.0 + kind.hpMin / 5.0
        : 0;

    /// <summary>How much more than what is worn in its place.</summary>
    private double Gain(long item) =>
        Worth(item) - Me.Items.Values.Where(worn => worn.itemStorge == (long)PlaceOf(item)).Sum(worn => Worth(worn.itemId));
}
