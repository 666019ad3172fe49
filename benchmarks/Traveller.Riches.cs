using Server;
using SprotoType;

namespace Benchmarks;

// What somebody can buy who has all the money in the world.
internal sealed partial class Traveller
{
    /// <summary>The best of everything that fits, strengthened and full of gems, all
    /// looks, and a pet that is fed until it wants no more.</summary>
    public void BuyAll()
    {
        const long feast = 2023, rabbit = 1003;
        var sold = Tables.Npc.SelectMany(npc => npc.npcArgs.OrEmpty()).Select(good => (long)good.itemId)
            .Concat(Tables.ShopMall.Select(good => (long)good.goodsId));
        foreach (var place in sold.Where(item => Worth(item) > 0).GroupBy(PlaceOf))
        {
            World.Bag.Give(Me, place.MaxBy(Worth), 1);
            var piece = InBag(place.MaxBy(Worth))!;
            Perfect(piece);
            Wear(piece);
        }

        var role = Me.Role;
        role.titleAttrIdList = [.. Tables.Tile.Select(row => (long)row.ID)];
        role.wingAttrIdList = [.. Tables.Wing.Select(row => (long)row.ID)];
        role.aruaAttrIdList = [.. Tables.Arua.Select(row => (long)row.ID)];
        World.Equipment.Strengthen(Me);
        World.Pets.Give(Me, Tables.GetMonsterByID(rabbit)!, 1);
        World.Uses.FeedWithBread(Me, Tables.GetItemByID(feast)!, 10_000, Me.Pets.Values.First());
    }

    private void Perfect(ItemInfo piece)
    {
        const long gem = 3102;
        const int bestStep = 10;
        if (Tables.GetItemUpByID(piece.itemId, null) is { } steps)
            Equipment.SetLevel(piece, steps, bestStep);
        do
            World.Bag.Give(Me, gem, 1);
        while (World.Equipment.SetGem(Me, piece.itemIndex, InBag(gem)!.itemIndex, out _));
    }

    /// <summary>How many of a hundred fights in the hardest place are won by somebody who comes to each of them rested.</summary>
    public double WinsAtTheEndOfTheWorld()
    {
        const int fights = 100;
        var (area, before, role) = (Tables.Encount.MaxBy(LevelOf)!, Lost, Me.Role);
        for (var i = 0; i < fights; i++)
        {
            (role.hp, role.mp) = (role.hpMax, role.mpMax);
            Roam(area);
        }

        return fights - (Lost - before);
    }
}
