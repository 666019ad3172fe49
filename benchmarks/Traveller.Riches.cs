using Data;
using Server;
using SprotoType;

namespace Benchmarks;

// What somebody can buy who has all the money in the world.
internal sealed partial class Traveller
{
    private const long Rabbit = 1003;

    /// <summary>The best of everything that fits, strengthened and full of gems, all
    /// looks, and a pet that is fed until it wants no more.</summary>
    public void BuyAll()
    {
        const long feast = 2023;
        foreach (var piece in BestOfAll())
        {
            Perfect(piece);
            Wear(piece);
        }

        var role = Me.Role;
        role.titleAttrIdList = [.. Tables.Tile.Select(row => (long)row.ID)];
        role.wingAttrIdList = [.. Tables.Wing.Select(row => (long)row.ID)];
        role.aruaAttrIdList = [.. Tables.Arua.Select(row => (long)row.ID)];
        World.Equipment.Strengthen(Me);
        World.Pets.Give(Me, Tables.GetMonsterByID(Rabbit)!, 1);
        World.Uses.FeedWithBread(Me, Tables.GetItemByID(feast)!, 10_000, Me.Pets.Values.First());
    }

    /// <summary>A role of some level with what shops have for it, and a pet that has grown up beside it.</summary>
    public void GrowUpTo(long level)
    {
        World.Levels.Set(Me, level);
        foreach (var piece in BestOfAll())
            Wear(piece);
        World.Pets.Give(Me, Tables.GetMonsterByID(Rabbit)!, level);
    }

    /// <summary>The best piece on sale for each place, one after the other: what is taken off makes room.</summary>
    private IEnumerable<ItemInfo> BestOfAll()
    {
        var sold = Tables.Npc.SelectMany(npc => npc.npcArgs.OrEmpty()).Select(good => (long)good.itemId)
            .Concat(Tables.ShopMall.Select(good => (long)good.goodsId));
        foreach (var place in sold.Where(item => Worth(item) > 0).GroupBy(PlaceOf))
        {
            World.Bag.Give(Me, place.MaxBy(Worth), 1);
            yield return InBag(place.MaxBy(Worth))!;
        }
    }

    private void Perfect(ItemInfo piece)
    {
        const long gem = 3102;
        const int bestStep = 10;
        if (Tables.GetItemUpByID(piece.itemId) is { } steps)
            Equipment.SetLevel(piece, steps, bestStep);
        do
            World.Bag.Give(Me, gem, 1);
        while (World.Equipment.SetGem(Me, piece.itemIndex, InBag(gem)!.itemIndex, out _));
    }

    /// <summary>How many of a hundred fights in the hardest place are won.</summary>
    public double WinsAtTheEndOfTheWorld() => WinsIn(Tables.Encount.MaxBy(LevelOf)!);

    /// <summary>As many in the best of those places where wild pets are as old as the role.</summary>
    public double WinsAmongItsEquals() =>
        Tables.Encount.Where(area => Tables.GetWildPlaceByID(area.ID)!.levelMax >= Me.Role.level).Max(WinsIn);

    /// <summary>By somebody who comes to each of them rested.</summary>
    private double WinsIn(EncountDefine area)
    {
        const int fights = 100;
        var (before, role) = (Lost, Me.Role);
        for (var i = 0; i < fights; i++)
        {
            (role.hp, role.mp) = (role.hpMax, role.mpMax);
            Roam(area);
        }

        return fights - (Lost - before);
    }
}
