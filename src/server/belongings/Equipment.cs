/*
 * Gives new equipment its values, works out what a role is worth in battle, and handles gems and
 * the holes they sit in. Forge rolls the values of a piece once, within the ranges of its kind.
 * Strengthen adds those of worn pieces and their gems to what level, points and sets bring, and
 * writes the totals into the role. Gems and drilling change an item and then call TellChanged,
 * which sends the item and goes on to TellStrength, so that the role's values are worked out and
 * sent again after each change.
 */
namespace Server;

/// <summary>What pieces of equipment and the gems in them are worth.</summary>
internal sealed partial class Equipment(World world) : Topic(world)
{
    /// <summary>
    /// The upper bound of a percentage roll, which gives 0 to 99: a chance of 0 never succeeds and
    /// one of 100 can't fail.
    /// </summary>
    internal const int AllRates = 100;
    private const long HighestLevel = 10;

    /// <summary>
    /// Each row joins the range in a kind's row with the field of the item that takes the rolled
    /// value. Forge walks through all of them, but Strengthen names its fields itself, so a new row
    /// here doesn't reach the role on its own.
    /// </summary>
    private static readonly (Func<ItemDefine, int> Min, Func<ItemDefine, int> Max, Action<ItemInfo, long> Set)[] _values =
    [
        (k => k.hpMin, k => k.hpMax, (i, value) => i.hpMaxFix = value),
        (k => k.mpMin, k => k.mpMax, (i, value) => i.mpMaxFix = value),
        (k => k.spMin, k => k.spMax, (i, value) => i.spMaxFix = value),
        (k => k.luckMin, k => k.luckMax, (i, value) => i.luckFix = value),
        (k => k.charmMin, k => k.charmMax, (i, value) => i.charmFix = value),
        (k => k.agileMin, k => k.agileMax, (i, value) => i.agileFix = value),
        (k => k.attackCountMin, k => k.attackCountMax, (i, value) => i.attackCountFix = value),
        (k => k.physicalAttackMin, k => k.physicalAttackMax, (i, value) => i.physicalAttackFix = value),
        (k => k.physicalDefenseMin, k => k.physicalDefenseMax, (i, value) => i.physicalDefenseFix = value),
        (k => k.physicalDodgeMin, k => k.physicalDodgeMax, (i, value) => i.physicalDodgeFix = value),
        (k => k.physicalCritMin, k => k.physicalCritMax, (i, value) => i.physicalCritFix = value),
        (k => k.poisonResistMin, k => k.poisonResistMax, (i, value) => i.poisonResistFix = value),
        (k => k.chaosResistMin, k => k.chaosResistMax, (i, value) => i.chaosResistFix = value),
        (k => k.paralysisResistMin, k => k.paralysisResistMax, (i, value) => i.paralysisResistFix = value),
        (k => k.sleepResistMin, k => k.sleepResistMax, (i, value) => i.sleepResistFix = value),
        (k => k.stoneResistMin, k => k.stoneResistMax, (i, value) => i.stoneResistFix = value),
        (k => k.drunkResistMin, k => k.drunkResistMax, (i, value) => i.drunkResistFix = value),
        (k => k.dizzinessResistMin, k => k.dizzinessResistMax, (i, value) => i.dizzinessResistFix = value),
        (k => k.barrierResistMin, k => k.barrierResistMax, (i, value) => i.barrierResistFix = value),
    ];

    /// <summary>A new thing has values of its own, within those of its kind, and the holes that can't fail.</summary>
    internal ItemInfo Forge(ItemInfo item)
    {
        // A thing of unknown kind comes back as it was, without values, time limit or treasures.
        if (Tables.GetItemByID(item.itemId) is not { } kind)
            return item;
        foreach (var (min, max, set) in _values)
        {
            // A greatest value of 0 means that the kind lacks this value, and the item's field
            // stays untouched. The upper bound of the roll is left out, hence the 1 on top: a
            // range of 5 to 8 calls Next(5, 9) and gives 5, 6, 7 or 8.
            if (max(kind) > 0)
                set(item, Dice.Next(min(kind), max(kind) + 1));
        }

        // The four elements go together: if the kind has one of them, the others are written too,
        // even as 0.
        if (kind.earth + kind.water + kind.fire + kind.wind > 0)
        {
            item.earth = kind.earth;
            item.water = kind.water;
            item.fire = kind.fire;
            item.wind = kind.wind;
        }
        if (kind.OpenHoles > 0)
            item.inslayNum = kind.OpenHoles;
        if (kind.bind > 0)
            item.bind = kind.bind;
        // The end of its time is set on the item and handed to the bag in one step, so both hold
        // the same moment.
        if (kind.ltime > 0)
            World.Bag.Expect(item.limitTime = Now + kind.ltime);
        World.Treasures.Draw(item, kind);
        World.Growth.Charge(item);
        return item;
    }

    /// <summary>What a role's level, points, equipment and looks are worth in battle.</summary>
    internal void Strengthen(Player player)
    {
        var role = player.Role;
        // Places from WEAPON upwards count as worn; what lies in the bag adds nothing.
        var worn = player.Items.Values.Where(i => i.itemStorge >= (long)ItemStorge.WEAPON).ToList();
        // Each worn piece is put in front of its own gems, so that one sum over this list covers
        // both, and gems count by the same fields as pieces.
        var (things, sets) = (worn.SelectMany(i => i.inslaySave.OrEmpty().Prepend(i)).ToList(), SetsOf(player, worn));
        role.lightEffectId = Looks.LightOf(worn.Find(i => i.itemStorge == (long)ItemStorge.WEAPON)?.itemUpLevel ?? 0, HighestLevel);
        // At level 10 with 20 points of strength and 30 from things and sets, this is 25 + 40 + 20
        // + 30 = 115. It is worked out from the ground up, so running it again adds nothing twice.
        role.physicalAttack = 25 + 4 * role.level + role.strength + Of(i => i.physicalAttackFix, s => s.physicalAttackFix);
        role.physicalDefense = 10 + 2 * role.level + role.stamina + Of(i => i.physicalDefenseFix, s => s.physicalDefenseFix);
        role.agile = 12 + 2 * role.level + role.speed + Of(i => i.agileFix, s => s.agileFix);
        // Hit isn't rolled for a single piece; it comes from the sets and from the kinds of what
        // is worn.
        role.physicalHit = sets.Sum(s => s.physicalHitFix) + player.Belongings.KindsWorn.Sum(kind => kind.physicalHitFix);
        role.physicalDodge = Of(i => i.physicalDodgeFix, s => s.physicalDodgeFix);
        role.physicalCrit = Of(i => i.physicalCritFix, s => s.physicalCritFix);
        role.poisonResist = Of(i => i.poisonResistFix, s => s.poisonResistFix);
        role.chaosResist = Of(i => i.chaosResistFix, s => s.chaosResistFix);
        role.paralysisResist = Of(i => i.paralysisResistFix, s => s.paralysisResistFix);
        role.sleepResist = Of(i => i.sleepResistFix, s => s.sleepResistFix);
        role.stoneResist = Of(i => i.stoneResistFix, s => s.stoneResistFix);
        role.drunkResist = Of(i => i.drunkResistFix, s => s.drunkResistFix);
        role.dizzinessResist = Of(i => i.dizzinessResistFix, s => s.dizzinessResistFix);
        role.barrierResist = Of(i => i.barrierResistFix, s => s.barrierResistFix);

        // The greatest life and magic also hold shares from elsewhere, so only the difference to
        // the last worn share is added. With 500 in all, 100 of it worn, a new share of 150 gives
        // 550. The share must be stored right after, or the next call would add it again. Current
        // life and magic are only cut down to the new limits, never filled up.
        var (life, magic) = (Of(i => i.hpMaxFix, s => s.hpMaxFix), Of(i => i.mpMaxFix, s => s.mpMaxFix));
        (role.hpMax, role.mpMax) = (role.hpMax + life - player.WornLife, role.mpMax + magic - player.WornMagic);
        (player.WornLife, player.WornMagic) = (life, magic);
        // Pass compares this number with what the role may ride now; without storing it here, it
        // would strengthen the role again at each turn.
        player.Mounts = MountsOf(player);
        (role.hp, role.mp) = (Math.Min(role.hp, role.hpMax), Math.Min(role.mp, role.mpMax));

        // Adds one value over worn pieces and gems, and its counterpart over the sets.
        long Of(Func<ItemInfo, long> thing, Func<SkillAttrDefine, int> set) => things.Sum(thing) + sets.Sum(set);
    }

    /// <summary>The values that change with what a role wears.</summary>
    internal void TellStrength(Player player)
    {
        // The old light is read first, because Strengthen overwrites it; Show is called only if it
        // has changed.
        var (role, light) = (player.Role, player.Role.lightEffectId);
        Strengthen(player);
        if (role.lightEffectId != light)
            player.Show(new() { rid = role.rid, lightEffectId = role.lightEffectId });
        player.TellSelf(new()
        {
            hp = role.hp,
            hpMax = role.hpMax,
            mp = role.mp,
            mpMax = role.mpMax,
            physicalAttack = role.physicalAttack,
            physicalDefense = role.physicalDefense,
            agile = role.agile,
            physicalHit = role.physicalHit,
            physicalDodge = role.physicalDodge,
            physicalCrit = role.physicalCrit,
            lightEffectId = role.lightEffectId,
            poisonResist = role.poisonResist,
            chaosResist = role.chaosResist,
            paralysisResist = role.paralysisResist,
            sleepResist = role.sleepResist,
            stoneResist = role.stoneResist,
            drunkResist = role.drunkResist,
            dizzinessResist = role.dizzinessResist,
            barrierResist = role.barrierResist,
        });
    }

    [Rule(Needs.Peace | Needs.OwnItem, "itemIndex", "gemItemIndex")]
    internal IEnumerable<SprotoTypeBase> SetGem(Player player, Item_InslayGem.request q)
    {
        // On failure the answer names the item but no gem.
        var isSet = SetGem(player, q.itemIndex, q.gemItemIndex, out var gem);
        yield return isSet ? new Item_InslayGem.response { itemIndex = q.itemIndex, gemItemId = gem!.itemId, rid = player.Role.rid }
            : new Item_InslayGem.response { itemIndex = q.itemIndex };
    }

    /// <summary>A gem leaves the bag and fills the first free hole. What stands against it is told.</summary>
    internal bool SetGem(Player player, long itemIndex, long gemIndex, out ItemInfo? gem)
    {
        // Either index may be unknown and give null. WhyNotSet has to find a fault then, since
        // both are used without a check further down.
        gem = player.Items.GetValueOrDefault(gemIndex);
        var item = player.Items.GetValueOrDefault(itemIndex);
        if (player.Belongings.WhyNotSet(gem, item) is not 0 and var fault)
            return Refuse(player, fault);

        // Only one piece leaves the pile. It goes to the end of the list, and its place there is
        // what TakeGem later counts by.
        item!.inslaySave = [.. item.inslaySave.OrEmpty(), World.Bag.TakePart(player, gem!, 1)];
        TellChanged(player, item);
        return true;
    }

    [Rule(Needs.Peace | Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> TakeGem(Player player, Item_RemoveGem.request q)
    {
        var price = Tables.GetConfig().itemGemOffCost;
        var item = player.Items[q.itemIndex];
        // Places count from 1, so 1 reads the first gem; 0 or a place beyond the last gives null
        // and is refused.
        var gem = item.inslaySave.OrEmpty().ElementAtOrDefault((int)q.gemPos - 1);
        var fault = gem == null ? TextId.NoSuchItem
            : Bag.FreePlace(player) == 0 ? TextId.BagIsFull
            : 0;
        // Payment comes after the checks for the gem and for room, so a refusal there costs
        // nothing. Without a currency or a value above 0 in the configuration, taking a gem out is
        // free.
        var mayLeave = fault != 0 ? Refuse(player, fault) : price is not { currencyType: > 0, currencyValue: > 0 }
            || World.Bag.Pay(player, ((ECurrecyType)price.currencyType, price.currencyValue));
        if (!mayLeave)
        {
            yield return new Item_RemoveGem.response { itemIndex = q.itemIndex };
            yield break;
        }

        // The gems behind it move up: once the first of three is out, the second answers to place
        // 1.
        item.inslaySave = [.. item.inslaySave!.Where(one => one != gem)];
        gem!.overlay = 1;
        World.Bag.Put(player, gem);
        TellChanged(player, item);
        yield return new Item_RemoveGem.response { itemIndex = q.itemIndex, gemItemId = gem.itemId, rid = player.Role.rid };
    }

    /// <summary>Opens one more hole with some luck. The tool is gone either way.</summary>
    internal void Drill(Player player, ItemInfo tool, long itemIndex)
    {
        var item = player.Items.GetValueOrDefault(itemIndex);
        if (player.Belongings.WhyNotDrill(item) is not 0 and var fault)
        {
            Refuse(player, fault);
            return;
        }

        World.Bag.Take(player, tool, 1);
        // The chance is read at the number of holes there already are: with two holes, entry 2
        // holds the chance of the third. The list must therefore be longer than that number.
        var isOpen = Dice.Next(AllRates) < Tables.GetItemByID(item!.itemId)!.maxInslay[(int)item.inslayNum];
        player.Send(Tell(isOpen ? TextId.SocketOpened : TextId.SocketNotOpened));
        if (!isOpen)
            return;
        item.inslayNum++;
        TellChanged(player, item);
    }

    /// <summary>
    /// Call this after the items have been changed. They are keyed by their index, so the same item
    /// must not be passed twice, or ToDictionary throws.
    /// </summary>
    internal void TellChanged(Player player, params ItemInfo[] items)
    {
        player.Send(new Item_ItemInfo.request { itemInfo = items.ToDictionary(item => item.itemIndex), rid = player.Role.rid });
        TellStrength(player);
    }
}

public sealed partial class Player
{
    /// <summary>What worn things add to the role's greatest life and magic.</summary>
    [Kept] internal long WornLife, WornMagic;
}
