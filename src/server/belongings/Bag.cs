/*
 * Answers requests to use, wear, take off, lock, discard and move the things a player carries,
 * which lie in player.Items under their index. A thing's itemStorge says whether it is in the bag
 * or worn, and its itemPos is its place in the bag, from 1 to bagNum. Wear and TakeOff change
 * these two and then call TellWorn, which works out the role's equipment anew and sends it. Use
 * hands a thing on to the cheques, the equipment or the meal in Feed, Consume and Share. Merge and
 * Join, which the depots call as well, unite piles.
 */
namespace Server;

/// <summary>What a role carries, what it does with it, and its money.</summary>
public sealed partial class Bag(World world) : Topic(world)
{
    /// <summary>
    /// Scripts that Use tells apart by itself; the rest go to World.Uses.Apply.
    /// </summary>
    private const long Discard = (long)EItemScripts.Discarded, Eat = 1003, FillHole = 1067, OpenHole = 1068;

    /// <summary>A thing does only what it is made for.</summary>
    [Rule(Needs.Peace | Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> Use(Player player, Item_ItemUse.request q)
    {
        var item = player.Items[q.itemIndex];
        if (item.itemStorge == (long)ItemStorge.BAG)
        {
            // At least one piece and at most the whole pile: of 5, a request for 0 uses 1 and a
            // request for 9 uses 5.
            var number = Math.Clamp(q.itemNum, 1, item.overlay);
            // The order of the cases matters: discarding comes before cheques, so a cheque can be
            // thrown away without being cashed, and both come before the check that the kind has
            // this script. A kind missing from the tables gives null there, not false, and so goes
            // on to the later cases.
            if (q.itemScriptId == Discard && player.Belongings.WhyNotDiscard(item) is not 0 and var fault)
                yield return Tell(fault);
            else if (q.itemScriptId == Discard)
                UseUp(player, item, number);
            else if (item.checktValue > 0)
                World.Cheques.Cash(player, item);
            else if (Tables.GetItemByID(item.itemId)?.scripts.Contains((int)q.itemScriptId) == false)
                yield return Tell(TextId.ItemUselessNow);
            else if (q.itemScriptId == Eat)
                Feed(player, item, number);
            else if (q.itemScriptId is FillHole or OpenHole && long.TryParse(q.data.OrEmpty().FirstOrDefault(), out var chosen))
            {
                // For a gem, chosen is the index of the thing that takes it. Where the first entry
                // of data is no number, this case is passed over and the script goes to
                // World.Uses.Apply.
                if (q.itemScriptId == OpenHole)
                    World.Equipment.Drill(player, item, chosen);
                else if (World.Equipment.SetGem(player, chosen, item.itemIndex, out _))
                    yield return Tell(TextId.GemSet, NameOf(item), NameOf(player.Items[chosen]));
            }
            else
                World.Uses.Apply(player, item, number, q);
        }
        else
            yield return Tell(TextId.TakeItOffFirst);

        yield return new Item_ItemUse.response();
    }

    [Rule(Needs.Peace | Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> PutOn(Player player, ItemHandle_itemEquipOn.request q)
    {
        var isOK = Wear(player, q.itemIndex);
        // Wear answers a bare false, so the reason is looked up again here. An unknown index or
        // kind gets no words, just isOK false.
        if (!isOK && player.Items.TryGetValue(q.itemIndex, out var item) && Tables.GetItemByID(item.itemId) is { } kind)
            yield return kind.level > player.Role.level ? Tell(TextId.WearingNeedsLevel, $"{kind.level}") : Tell(TextId.ItemUselessNow);
        yield return new ItemHandle_itemEquipOn.response { isOK = isOK, itemIndex = q.itemIndex };
    }

    /// <summary>Puts a thing from the bag on, in place of what was worn there.</summary>
    internal bool Wear(Player player, long index)
    {
        // Kinds whose Place() isn't above ITEM_DEPOT can't be worn.
        if (!player.Items.TryGetValue(index, out var item) || Tables.GetItemByID(item.itemId) is not { } kind
            || ((ItemType)kind.type).Place() is not (> ItemStorge.ITEM_DEPOT and var place) || kind.level > player.Role.level)
            return false;
        // The two trade places, so this works with a full bag: if the new thing lay on 7, the old
        // one goes to 7. It has to happen before the new thing gets its storage, or the search
        // could take that one for the worn one.
        if (player.Items.Values.FirstOrDefault(i => i.itemStorge == (long)place) is { } worn)
            (worn.itemStorge, worn.itemPos) = ((long)ItemStorge.BAG, item.itemPos);
        item.itemStorge = (long)place;
        TellWorn(player);
        return true;
    }

    [Rule(Needs.Peace | Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> TakeOff(Player player, ItemHandle_itemEquipOff.request q)
    {
        var item = player.Items[q.itemIndex];
        // A worn thing needs a free place, as nothing trades places with it here.
        var isOK = item.itemStorge < (long)ItemStorge.WEAPON ? Refuse(player, TextId.ItemUselessNow)
            : FreePlace(player) > 0 || Refuse(player, TextId.BagIsFull);
        // The right side is worked out first, while the thing still counts as worn, so its old
        // itemPos doesn't block a place in FreePlace.
        if (isOK)
        {
            (item.itemStorge, item.itemPos) = ((long)ItemStorge.BAG, FreePlace(player));
            TellWorn(player);
        }

        yield return new ItemHandle_itemEquipOff.response { isOK = isOK, itemIndex = q.itemIndex };
    }

    [Rule(Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> Lock(Player player, Item_ItemLock.request q)
    {
        var item = player.Items[q.itemIndex];
        // Each request turns the lock over, whatever state the client believed in, so the answer
        // carries the new one.
        item.itemLock = !item.itemLock;
        yield return new Item_ItemInfo.request { itemInfo = new() { [item.itemIndex] = item }, rid = player.Role.rid };
        yield return new Item_ItemLock.response { isOK = true, isLock = item.itemLock, itemIndex = q.itemIndex };
    }

    [Rule(Needs.FreeItem, nameof(Item_batchDelItem.request.itemIndexList))]
    internal IEnumerable<SprotoTypeBase> Discarded(Player player, Item_batchDelItem.request q)
    {
        // Distinct keeps an index that is named twice from being used up twice, and ToList fetches
        // the things before UseUp changes the bag.
        var items = q.itemIndexList.OrEmpty().Distinct().Select(index => player.Items[index]).ToList();
        // The whole list is checked before anything is touched: a single fault leaves all of it in
        // the bag, and the first one found is told.
        var fault = items.Select(player.Belongings.WhyNotDiscard).FirstOrDefault(fault => fault != 0);
        var isOK = fault == 0 || Refuse(player, fault);
        if (isOK)
            items.ForEach(item => UseUp(player, item, item.overlay));
        yield return new Item_batchDelItem.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Move(Player player, Item_ItemChangePos.request q)
    {
        var isOK = player.Items.TryGetValue(q.itemIndex, out var item) && item.itemStorge == (long)ItemStorge.BAG && q.targetPos >= 1
            && q.targetPos <= player.Role.bagNum;
        if (isOK)
        {
            var changed = new Dictionary<long, ItemInfo> { [item!.itemIndex] = item };
            if (player.Items.Values.FirstOrDefault(i => i != item && i.itemStorge == (long)ItemStorge.BAG && i.itemPos == q.targetPos)
                is { } other)
            {
                // Where merging isn't asked for or isn't possible, the two swap places.
                if (!q.isMerge || !Merge(item, other))
                    (item.itemPos, other.itemPos) = (q.targetPos, item.itemPos);
                // In one message with the other pile, or the player would hear of a loss and a gain.
                changed[other.itemIndex] = other;
                // Gone from the bag, but still in changed, so that the client gets its count of 0.
                if (other.overlay == 0)
                    player.Items.Remove(other.itemIndex);
            }

            // The moved pile takes the target unless another with pieces left still lies there.
            // That happens when Merge filled the other up: the rest then stays at its old place.
            if (!changed.Values.Any(moved => moved != item && moved.overlay > 0 && moved.itemPos == q.targetPos))
                item.itemPos = q.targetPos;
            yield return new Item_ItemInfo.request { itemInfo = changed, rid = player.Role.rid };
        }

        yield return new Item_ItemChangePos.response { isOK = isOK };
    }

    /// <summary>Lays one pile onto another: it takes all of it, or fills it up and keeps the rest. False where nothing can move.</summary>
    internal bool Merge(ItemInfo pile, ItemInfo onto)
    {
        // If all fits, the pieces end up in pile, not in onto: with 99 to a pile, 30 onto 40
        // leaves 70 and 0, and the caller has to remove the emptied one. 80 onto 40 leaves 21 and
        // 99.
        var (sum, most) = (pile.overlay + onto.overlay, Tables.SizeOfPile(pile.itemId));
        if (!MayJoin(pile, onto))
            return false;
        // A lock on either passes to the pile that holds the joined pieces; a rest left behind
        // keeps its own.
        onto.itemLock |= pile.itemLock;
        if (sum <= most)
            pile.itemLock = onto.itemLock;
        (pile.overlay, onto.overlay) = sum <= most ? (sum, 0) : (sum - most, most);
        return true;
    }

    /// <summary>
    /// The limitTime of both needs to agree by date only. A full pile takes nothing, so Merge
    /// answers false for it and Move swaps instead.
    /// </summary>
    private bool MayJoin(ItemInfo pile, ItemInfo onto) =>
        pile.itemId == onto.itemId && pile.bind == onto.bind && onto.overlay < Tables.SizeOfPile(pile.itemId)
        && Days.DateOf(pile.limitTime) == Days.DateOf(onto.limitTime);

    /// <summary>Lays a thing onto piles of the same if they take all of it. Answers the last of them.</summary>
    internal ItemInfo? Join(ItemInfo item, IEnumerable<ItemInfo> piles)
    {
        var fitting = piles.Where(pile => MayJoin(item, pile)).ToList();
        // Too little room leaves every pile untouched. With 99 to a pile, 10 pieces find room for
        // 9 and 4 on piles of 90 and 95: the first takes 9, the second takes 1 and is the one
        // answered.
        if (fitting.Sum(RoomOn) < item.overlay)
            return null;
        ItemInfo? last = null;
        // TakeWhile asks again before each pile. The item itself ends with overlay 0, so a caller
        // that needs its number must read it before the call.
        foreach (var pile in fitting.TakeWhile(_ => item.overlay > 0))
        {
            var part = Math.Min(RoomOn(pile), item.overlay);
            pile.overlay += part;
            item.overlay -= part;
            pile.itemLock |= item.itemLock;
            last = pile;
        }

        return last;

        long RoomOn(ItemInfo pile) => Tables.SizeOfPile(pile.itemId) - pile.overlay;
    }

    /// <summary>The first place of the bag that holds nothing, counted from 1; 0 when it is full.</summary>
    internal static long FreePlace(Player player)
    {
        // Worn things keep an old itemPos and mustn't count. With 1, 2 and 4 taken, the answer is
        // 3.
        var taken = player.Items.Values.Where(i => i.itemStorge == (long)ItemStorge.BAG).Select(i => i.itemPos).ToHashSet();
        for (var place = 1; place <= player.Role.bagNum; place++)
        {
            if (!taken.Contains(place))
                return place;
        }

        return 0;
    }

    /// <summary>Out of the role's hands; what becomes of it is the caller's.</summary>
    internal static void Drop(Player player, ItemInfo item)
    {
        player.Items.Remove(item.itemIndex);
        // The 0 goes out in a fresh ItemInfo, because the item may live on in a depot with its
        // full count.
        player.Send(new Item_ItemInfo.request
        {
            itemInfo = new() { [item.itemIndex] = new() { itemIndex = item.itemIndex, itemId = item.itemId, overlay = 0 } },
            rid = player.Role.rid,
        });
        player.World.Treasures.Forget(player, item);
    }

    private string NameOf(ItemInfo item) => Tables.GetItemByID(item.itemId)?.Name ?? "";

    /// <summary>With as many pieces as the role and its pet have need of.</summary>
    private void Feed(Player player, ItemInfo item, long number)
    {
        var (role, pet) = (player.Role, Battles.PetOf(player));
        // One piece restores mana and life at once, and Share gives role and pet the full life
        // each, so the greatest need decides, not the sum. What doesn't feed keeps the number
        // asked for, and Consume turns it down.
        var needed = Magic.Of(Tables, item) is { Feeds: true } food
            ? Math.Max(Pieces(role.mpMax - role.mp, food.Mana(role.mpMax)),
                Pieces(Math.Max(role.hpMax - role.hp, pet?.hpMax - pet?.hp ?? 0), food.RestoresLife ? food.Life(role.physicalAttack) : 0))
            : number;
        if (needed > 0 || Refuse(player, TextId.NothingToRestore))
            Consume(player, item, Math.Min(number, needed));

        // Rounds up: a lack of 250 at 100 a piece takes 3. A piece worth nothing gives 0, which
        // also avoids a division by zero.
        static long Pieces(long lack, long worth) => lack > 0 && worth > 0 ? (lack + worth - 1) / worth : 0;
    }

    internal void Consume(Player player, ItemInfo item, long number)
    {
        // The number is taken as it comes; Feed has already cut it down to the need. A player who
        // isn't free gets no word here.
        if (!IsFree(player))
            return;
        var role = player.Role;
        if (Magic.Of(Tables, item) is not { Feeds: true } food)
        {
            player.Send(Tell(TextId.ItemForBattles));
            return;
        }

        // What goes beyond the maximum is lost, while the full number of pieces is still taken.
        role.mp = Math.Min(role.mpMax, role.mp + number * food.Mana(role.mpMax));
        if (food.RestoresLife)
            Share(player, number * food.Life(role.physicalAttack));
        Take(player, item, number);
        World.Days.Achieve(player, Feat.Meals, (int)number);
        player.TellSelf(new() { hp = role.hp, mp = role.mp });
    }

    /// <summary>The pet that fights beside its owner eats with him.</summary>
    private static void Share(Player player, long life)
    {
        player.Role.hp = Math.Min(player.Role.hpMax, player.Role.hp + life);
        // The role's own hp is told by Consume afterwards; the pet needs its own message, and gets
        // none when it is full already.
        if (Battles.PetOf(player) is not { } pet || pet.hp >= pet.hpMax)
            return;
        pet.hp = Math.Min(pet.hpMax, pet.hp + life);
        Pets.Tell(player, pet);
    }

    private void TellWorn(Player player)
    {
        // Storages are read from Items, so callers must have moved the thing before. 0 stands for
        // an empty place. The same change is handed to the role and sent to the client.
        var change = new RoleAttr { rid = player.Role.rid };
        long Worn(ItemStorge place) => player.Items.Values.FirstOrDefault(i => i.itemStorge == (long)place)?.itemIndex ?? 0;
        change.weaponEquip = Worn(ItemStorge.WEAPON);
        change.shieldEquip = Worn(ItemStorge.SHIELD);
        change.headEquip = Worn(ItemStorge.HEAD);
        change.armorEquip = Worn(ItemStorge.ARMOR);
        change.shoesEquip = Worn(ItemStorge.SHOES);
        change.beltEquip = Worn(ItemStorge.BELT);
        change.gloveEquip = Worn(ItemStorge.GLOVE);
        change.necklaceEquip = Worn(ItemStorge.NECKLACE);
        change.ringEquip = Worn(ItemStorge.RING);
        change.amuletEquip = Worn(ItemStorge.AMULET);
        player.Role.Take(change);
        player.Send(new Item_ItemInfo.request { itemInfo = player.Items, rid = player.Role.rid });
        player.Send(new Role_RoleInfo.request { roleAttr = change });
        World.Equipment.TellStrength(player);
    }
}
