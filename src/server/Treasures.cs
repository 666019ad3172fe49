namespace Server;

/// <summary>Treasure maps: somebody waits where the treasure lies, and only who holds the map sees him.</summary>
internal sealed class Treasures(World world) : Topic(world)
{
    private const long Keeper = 7112;
    internal const int FollowsMap = 1080;
    private const int KeepsTreasure = 2;

    /// <summary>A new treasure map shows one of the places.</summary>
    internal void Draw(ItemInfo item, ItemDefine kind)
    {
        if (!kind.scripts.Contains(FollowsMap) || Tables.DigTreasure is not { Count: > 0 } places)
            return;
        var place = places[Dice.Next(places.Count)];
        item.digTreasure = place.ID;
        item.digTreasureNpcId = Keeper;
        if (place.pos is { } at && Tables.GetMapNameByID(at.map) is { } map)
            item.itemBoxPosTip = $"{Tables.Both(map.mapName)} ({at.x}, {at.y})";
    }

    internal IEnumerable<RoleAttr> KeepersFor(Player player)
    {
        if (Tables.GetNpcByID(Keeper) is not { } keeper)
            yield break;
        foreach (var place in player.Items.Values.Select(item => item.digTreasure).Distinct()
            .Select(id => Tables.GetDigTreasureByID(id)))
        {
            if (place?.pos is not { } at || at.map != player.Role.map)
                continue;
            var person = People.Person(keeper);
            person.map = at.map;
            person.nowPos = World.Cell(at.x, at.y);
            person.targetPos = World.Cell(at.x, at.y);
            person.npcExtraType = KeepsTreasure;
            person.npcExtraId = place.ID;
            person.name = $"{(long)place.name}";
            yield return person;
        }
    }

    /// <summary>Where somebody sits, who sits at a place only for those who look for it.</summary>
    internal DigTreasureDefine? KeptBy(NpcDefine npc, NpcInteractArgInfo chosen) =>
        npc.ID == Keeper ? Tables.GetDigTreasureByID(chosen.npcExtraId) : null;

    /// <summary>The player sets out; the map is used up where it leads to.</summary>
    internal long Follow(Player player)
    {
        if (KeepersFor(player).ToList() is { Count: > 0 } here)
            player.Send(new Role_RoleInfoList.request { roleAttr = here });
        return Uses.Settled;
    }

    [Word("digTreasure")]
    internal IEnumerable<SprotoTypeBase> Unearth(Player player, Talk talk)
    {
        if (player.Items.Values.OrderBy(item => item.itemLock)
            .FirstOrDefault(item => item.digTreasure > 0 && item.digTreasure == talk.Chosen.npcExtraId
            && item.itemStorge == (long)ItemStorge.BAG) is not { } map)
            return [Tell(TextId.NothingBuriedHere)];
        World.Uses.Unpack(player, map, 1);
        return [];
    }

    /// <summary>With a map its keeper comes, too: the player may already be where it leads.</summary>
    internal void Remember(Player player, IEnumerable<ItemInfo> things)
    {
        if (things.Any(thing => thing.digTreasure > 0))
            Follow(player);
    }

    /// <summary>With the last map of a treasure its keeper goes, too.</summary>
    internal void Forget(Player player, ItemInfo map)
    {
        if (map.digTreasure > 0 && !KeepersFor(player).Any())
        {
            var gone = new RoleAttr { rid = Keeper, aoiDelete = true, aoiDelMap = player.Role.map };
            player.Send(new Role_RoleInfoList.request { roleAttr = [gone] });
        }
    }
}
