/*
 * Handles the use of a player's things, and also splitting piles, buying bag places and gaining
 * looks and mounts. Apply checks the thing, its function and the pet, then Use picks the method by
 * function number. The result steers what follows: a positive count is taken from the pile by
 * Apply, NotUsed makes it say that the thing is useless now, and Settled keeps it silent. The Gain
 * methods share GainLook, while Open and OpenMany share Unpack, which takes the boxes itself.
 */
using System.Globalization;

namespace Server;

/// <summary>What becomes of things that are used, by the number of their function.</summary>
internal sealed partial class Uses(World world) : Topic(world)
{
    /// <summary>How many pieces of a pile are still to be taken: none, as they do nothing now, or none, and the player knows why.</summary>
    internal const long NotUsed = 0, Settled = -1;

    private const long Forever = -1, BreadExp = 100;

    /// <summary>As many of a pile as have served their purpose go.</summary>
    internal void Apply(Player player, ItemInfo item, long number, Item_ItemUse.request q)
    {
        // The function number comes with the request, so it must be among those that the thing's
        // own row lists.
        if (Tables.GetItemByID(item.itemId) is not { } kind || !IsFree(player) || !kind.scripts.Contains((int)q.itemScriptId))
            return;
        // The first entry of the data is read as a pet's index. Missing or unreadable data reads
        // as 0, and pet is null if nothing is carried under that index.
        var pet = player.Pets.GetValueOrDefault(NumberIn(q.data, 0));
        if (player.Belongings.WhyNotUse(item, q.itemScriptId, pet) is not 0 and var fault)
        {
            Refuse(player, fault, pet?.name ?? "", $"{Lessons.MostAhead}");
            return;
        }

        // The pet may still be null here. The methods that work on one depend on WhyNotUse having
        // turned such a use down.
        var used = q.itemScriptId == Belongings.ReadBook ? ReadBook(player, item, pet!)
            : Use(player, item, kind, q.itemScriptId, number, q.data.OrEmpty(), pet!);
        // Settled is -1 and meets neither condition, so nothing is taken and no second message
        // follows.
        if (used > 0)
            World.Bag.Take(player, item, used);
        else if (used == NotUsed)
            player.Send(Tell(TextId.ItemUselessNow));
    }

    /// <summary>How many pieces of a pile have served their purpose.</summary>
    private long Use(Player player, ItemInfo item, ItemDefine kind, long function, long number, List<string> data, PetInfo pet) =>
        function switch
        {
            1009 => World.Character.TakeBackPoints(player),
            Belongings.GiveMount => LearnToRide(player, NumberIn(kind.arg, 0)),
            Belongings.GiveAura or Belongings.GiveSkin or Belongings.GiveTitle or Belongings.GiveTrail or Belongings.GiveWings =>
                PutOn(player, function, NumberIn(kind.arg, 0)),
            1072 => HatchToOrder(player, kind, data),
            Belongings.ConvertPet => ConvertPet(player, kind, pet),
            Treasures.FollowsMap => World.Treasures.Follow(player),
            Belongings.FeedPet => FeedWithBread(player, kind, number, pet),
            Belongings.OpenBox => Open(player, item, number),
            Away.Hourglass => Away.TurnHourglass(player, NumberIn(kind.arg, 0) * number) > 0 ? number : NotUsed,
            Belongings.DressPet => DressPet(player, NumberIn(kind.arg, 0), pet),
            Belongings.GiveLook => GivePetALook(player, pet),
            _ => NotUsed,
        };

    /// <summary>Whoever takes a look out of his bag also wants to be seen in it.</summary>
    private long PutOn(Player player, long function, long id)
    {
        var used = function switch
        {
            Belongings.GiveAura => GainAura(player, id, isPutOn: true),
            Belongings.GiveSkin => GainSkin(player, id, isPutOn: true),
            Belongings.GiveTitle => GainTitle(player, id, isPutOn: true),
            Belongings.GiveTrail => GainTrail(player, id),
            _ => GainWings(player, id),
        };
        // NotUsed from GainLook means an id of 0 or less or a look already owned. It becomes
        // Settled, so that Apply doesn't add its own message to this refusal.
        if (used != NotUsed)
            return used;
        Refuse(player, TextId.LookOwned);
        return Settled;
    }

    [Rule(Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> OpenMany(Player player, ItemHandle_oneKeyOpenPic.request q)
    {
        var item = player.Items[q.itemIndex];
        // The number opened must lie between 1 and the size of the pile, and the price is per
        // piece: 3 boxes at 20 cost 60. The local Open asks Affords first, since Unpack hands out
        // the contents before Pay is reached.
        var isOK = Tables.GetItemByID(item.itemId) is { price: > 0 } kind && kind.scripts.Contains(1073)
            ? q.itemNum >= 1 && q.itemNum <= item.overlay ? Open(kind.price * q.itemNum) : Refuse(player, TextId.TooFewItems)
            : Refuse(player, TextId.CannotBeOpened);

        // What finds no room isn't paid for.
        bool Open(long price) =>
            Bag.Affords(player, (ECurrecyType.Diamond, price)) && Unpack(player, item, q.itemNum)
                && World.Bag.Pay(player, (ECurrecyType.Diamond, price));
        yield return new ItemHandle_oneKeyOpenPic.response { isOK = isOK };
    }

    [Rule(Needs.OwnItem)]
    internal IEnumerable<SprotoTypeBase> Split(Player player, Other_ItemBreak.request q)
    {
        var item = player.Items[q.itemIndex];
        // A split must leave at least one piece behind, so a pile of 10 allows 1 to 9. The part
        // also needs a free place of its own.
        var isOK = item.itemStorge != (long)ItemStorge.BAG || q.breakNum < 1 || q.breakNum >= item.overlay
            ? Refuse(player, TextId.CannotBeSplit) : Bag.FreePlace(player) > 0 || Refuse(player, TextId.BagIsFull);
        if (isOK)
        {
            var part = new ItemInfo().Take(item);
            // Index, place and number are set anew after Take, so that the part doesn't share them
            // with the old pile. Both index and place are found before the part joins the player's
            // things.
            part.itemIndex = Bag.NextIndex(player);
            part.itemPos = Bag.FreePlace(player);
            part.overlay = q.breakNum;
            player.Items[part.itemIndex] = part;
            // What the part got leaves the old pile, which keeps the sum: 10 split by 4 becomes 6
            // and 4. Both piles go out in one message.
            item.overlay -= q.breakNum;
            yield return new Item_ItemInfo.request
            {
                itemInfo = new() { [item.itemIndex] = item, [part.itemIndex] = part },
                rid = player.Role.rid,
            };
        }

        yield return new Other_ItemBreak.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> BuyPlaces(Player player, Item_UnlockBag.request q)
    {
        var (role, settings) = (player.Role, Tables.GetConfig());
        // No further step means that the bag can't grow. If the payment fails, the size stays and
        // only the response is yielded here.
        if (settings.MorePlaces(role.bagNum) is not { } step)
            yield return Tell(TextId.BagIsLargest);
        else if (World.Bag.Pay(player, (ECurrecyType.Diamond, step.price)))
        {
            // The last step may be cut short: 95 places plus 10, with a maximum of 100, makes 100.
            role.bagNum = Math.Min(role.bagNum + step.num, settings.maxItemPlace);
            yield return player.Changed(new() { bagNum = role.bagNum });
        }

        yield return new Item_UnlockBag.response();
    }

    /// <summary>
    /// A null list, a place outside it and text that isn't a whole number all give 0, so callers
    /// can't tell these from a written 0.
    /// </summary>
    internal static long NumberIn(List<string>? texts, int at) =>
        long.TryParse(texts?.ElementAtOrDefault(at), CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>
    /// Supplies GainLook with what differs for auras: the list in the role, the id within an entry,
    /// how to make an entry and which request dresses it. The other Gain methods do the same for
    /// their own lists.
    /// </summary>
    internal long GainAura(Player player, long aura, bool isPutOn = false) => GainLook(player, aura, Tables.GetAruaByID(aura)?.name,
        r => r.aruaIds ??= [], owned => owned.aruaId, id => new() { aruaId = id, aruaTime = Forever }, (r, all) => r.aruaIds = all,
        isPutOn, action => World.Looks.Dress(player, new NewRole_NewSwitchArua.request { Id = aura, action = action }));

    internal long GainSkin(Player player, long skin, bool isPutOn = false) => GainLook(player, skin, Tables.GetSkinByID(skin)?.name,
        r => r.skinList ??= [], owned => owned.skinId, id => new() { skinId = id, skinTime = Forever }, (r, all) => r.skinList = all,
        isPutOn, action => World.Looks.Dress(player, new Role_SwitchSkin.request { skinId = skin, action = action }));

    /// <summary>
    /// Unlike the other looks, a title is announced with its own text, GainedTitle.
    /// </summary>
    internal long GainTitle(Player player, long title, bool isPutOn = false) => GainLook(player, title,
        Tables.GetTileByID(title)?.name,
        r => r.tileIds ??= [], owned => owned.tileId, id => new() { tileId = id, tileTime = Forever }, (r, all) => r.tileIds = all,
        isPutOn, action => World.Looks.Dress(player, new NewRole_NewSwitchTile.request { Id = title, action = action }),
        TextId.GainedTitle);

    private long GainTrail(Player player, long trail) => GainLook(player, trail, Tables.GetTrailByID(trail)?.name,
        r => r.trailIds ??= [], owned => owned.id, id => new() { id = id, time = Forever }, (r, all) => r.trailIds = all,
        isPutOn: true, action => World.Looks.Dress(player, new NewRole_NewSwitchTrail.request { Id = trail, action = action }));

    private long GainWings(Player player, long wings) => GainLook(player, wings, Tables.GetWingByID(wings)?.name,
        r => r.wingIds ??= [], owned => owned.wingId, id => new() { wingId = id, wingTime = Forever }, (r, all) => r.wingIds = all,
        isPutOn: true, action => World.Looks.Dress(player, new NewRole_NewSwitchWing.request { Id = wings, action = action }));

    /// <summary>Looks strengthen from the first moment on, as is said of them.</summary>
    private long GainLook<T>(Player player, long id, TextId? name, Func<RoleAttr, List<T>> owned, Func<T, long> idOf, Func<long, T> make,
        Action<RoleAttr, List<T>> set, bool isPutOn, Func<long, IEnumerable<SprotoTypeBase>> dress, TextId told = TextId.GainedLook)
    {
        // The accessors create a missing list on the role itself, so adding to it below changes
        // the role.
        var all = owned(player.Role);
        if (id <= 0 || all.Exists(one => idOf(one) == id))
            return NotUsed;
        all.Add(make(id));
        // Only the role's id and the one list that grew are filled in, not the whole role.
        var change = new RoleAttr { rid = player.Role.rid };
        set(change, all);
        player.Send(new Role_RoleInfo.request { roleAttr = change });
        if (name is { } text)
            player.Send(Tell(told, Tables.Both(text)));
        // Count walks through the sequence, which a lazily yielding Dress needs in order to run at
        // all. The messages it yields are dropped.
        _ = dress(Looks.UseBonus).Count();
        // Answers are left out, as the player sent no dressing request that they could answer.
        if (isPutOn)
            dress(Looks.ShowLook).Where(said => !said.IsAnswer).ToList().ForEach(player.Send);
        return 1;
    }

    internal long LearnToRide(Player player, long ride)
    {
        // Has to come first: the row is read below without a null check.
        if (player.Belongings.WhyNotLearn(ride) is not 0 and var fault)
        {
            Refuse(player, fault);
            return Settled;
        }

        var (row, rules) = (Tables.GetRideByID((int)ride)!, player.Role.rideRule ??= []);
        // What is stored is the rule of the ride's row, not the ride's own id.
        rules.Add(row.rule);
        player.TellSelf(new() { rideRule = rules });
        player.Send(Tell(TextId.GainedMount, BothScripts.Join(row.nameTn, row.nameCn)));
        World.Equipment.TellStrength(player);
        return 1;
    }

    private long Open(Player player, ItemInfo item, long number)
    {
        Unpack(player, item, number);
        // Unpack has already taken the boxes or refused; returning the number would make Apply
        // take them a second time.
        return Settled;
    }

    /// <summary>What is in it stands behind it in the table: things and money with their number, one of them or all.</summary>
    internal bool Unpack(Player player, ItemInfo item, long number)
    {
        // Nothing is drawn, taken or given before this check has passed, so a refusal leaves the
        // pile whole.
        if (player.Belongings.WhyNotOpen(item, number) is not 0 and var fault)
            return Refuse(player, fault);
        var (isAll, contents) = Tables.GetItemByID(item.itemId)!.Inside;
        // Each box is drawn separately unless isAll hands out everything. Equal gifts are then
        // added up: draws of 2, 2 and 5 of thing 7 become one gift of 9. This also keeps the ids
        // of things unique, without which ToDictionary below would throw.
        var gifts = Enumerable.Range(0, (int)number).SelectMany(_ => isAll ? contents : [contents[Dice.Next(contents.Count)]])
            .GroupBy(c => (c.Money, c.Id)).Select(g => (g.Key.Money, g.Key.Id, Number: g.Sum(c => c.Number))).ToList();
        World.Bag.Take(player, item, number);
        // First, as the window that shows them takes away what has been said before: that something found no room, say.
        if (gifts.Exists(gift => !gift.Money))
            player.Send(new Other_ItemEffects.request
            {
                itemIndexList = gifts.Where(gift => !gift.Money)
                    .ToDictionary(gift => gift.Id,
                        gift => new Other_ItemEffects.request.itemEffectInfo { itemId = gift.Id, itemNum = gift.Number }),
            });
        // Money is passed on by currency and amount, things by id and number, in a single call.
        World.Gifts.Give(player,
            gifts.Select(gift => gift.Money ? new Gift(Currency: gift.Id, Amount: gift.Number) : new(gift.Id, gift.Number)));
        return true;
    }
}
