/*
 * Carries a face-to-face trade from the first question to the exchange of goods, with the state of
 * a running trade held in the Trade that both sides share. Ask and Answer begin one, Lay, Agree
 * and Stop act on it, and Swap moves the goods across. What the receiver has no room for goes to
 * SavedItems and SavedPets, from which TakeOut fetches it. A traveller takes part as a Player
 * built for the occasion and kept out of Players; Respond picks his goods and Agree consents for
 * him. Pass advances the clock that Agree relies on and ends trades that are no longer whole.
 */
namespace Server;

/// <summary>Trades face to face: with other players, with travellers, and between the roles of one account.</summary>
internal sealed partial class Trades(World world) : Topic(world)
{
    /// <summary>Whoever agrees sooner can't have been told yet of what has changed.</summary>
    private const double SecondsToSee = 1;

    private readonly Pause _betweenLooks = new(1);

    /// <summary>Seconds of the world.</summary>
    internal double Clock { get; private set; }

    internal override void Pass(double seconds)
    {
        // The clock has to move on before the early return, or the waiting time in Agree would
        // only pass with the looks.
        Clock += seconds;
        if (!_betweenLooks.Ends(seconds))
            return;
        // What lies there may have been used up, sold or sent away.
        foreach (var player in Players.Values)
        {
            if (player.Trade is { IsWhole: false } trade)
                trade.BreakOff();
        }
    }

    [Rule(Needs.Peace | Needs.FreeHands)]
    internal IEnumerable<SprotoTypeBase> Ask(Player player, RoleTrade_TradeRequest.request q)
    {
        // For a traveller this builds a new merchant with fresh goods on each call.
        var other = PartnerOf(player, q.targetRid);
        var fault = other == null ? TextId.NotOnline : player.Role.WhyNotTrade(other.Card());
        // TakesNoRequests is let through here, because it only forbids a new question: a partner
        // who acts by himself, or who asked this player first, can still trade.
        if (other == null || fault is not (0 or TextId.TakesNoRequests))
            return [Tell(fault, other?.Role.name ?? "")];
        // Questions are kept with the one who was asked. If the other's question to this player is
        // still open, asking back counts as a yes and the trade begins at once.
        if (ActsByItself(other, player) || player.AskedToTrade.Answer(other.Role.rid, Now))
            Trade.Begin(player, other);
        else if (fault != 0 || World.Friends.Blocks(other, player.Role.rid))
            return [Tell(TextId.TakesNoRequests)];
        else
            return [other.AskedToTrade.Ask(other, player.Role.rid, Now,
                new RoleTrade_TradeRequestGet.request { requestRid = player.Role.rid, requestName = player.Role.name })];

        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Answer(Player player, RoleTrade_TradeResponse.request q)
    {
        // With no trade the left side is null and matches no number, so the answer is handled
        // below.
        if (player.Trade?.Against(player).Player.Role.rid == q.targetRid)
            return [];                                                     // both had asked
        // A late yes is told that it came too late or that the asker is gone, while a late no
        // needs no reply.
        var isInTime = player.AskedToTrade.Answer(q.targetRid, Now);
        if (!isInTime || Players.GetValueOrDefault(q.targetRid) is not { Online: true } asker)
            return q.result ? [Tell(isInTime ? TextId.NotOnline : TextId.MessageMayBeExpired)] : [];
        // The player's own state is checked now, as it may have changed since the question came. A
        // no from somebody who couldn't trade anyway reaches the asker as being unable, not as
        // declining.
        var fault = (Needs.Peace | Needs.FreeHands).FaultOf(player);
        if (!q.result)
            asker.Send(fault == 0 ? Tell(TextId.PartnerDeclinedTrade, player.Role.name ?? "") : Tell(TextId.PartnerCannotTrade));
        else if (fault != 0)
        {
            // With somebody else, most likely, while this question was still open.
            asker.Send(Tell(TextId.PartnerCannotTrade));
            return [Tell(fault)];
        }
        else if (asker.Trade != null || !IsFree(asker))
            return [Tell(TextId.PartnerCannotTrade)];
        else
            Trade.Begin(asker, player);
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Lay(Player player, RoleTrade_TradeUploadThing.request q)
    {
        if (player.Trade is not { } trade)
        {
            yield return Tell(TextId.PartnerCannotTrade);
            yield return new RoleTrade_TradeUploadThing.response();
            yield break;
        }

        // A count of 0 takes the thing back.
        trade.Lay(player, q.type, q.index, q.count);
        var side = trade.Of(player);
        // The lists are read before the traveller reacts, and Respond runs only when the caller
        // reads on past this answer.
        yield return new RoleTrade_TradeUploadThing.response { itemList = side.ItemList, petList = side.PetList };
        if (MerchantOf(trade.Against(player).Player) is { } traveller)
            Respond(trade, traveller);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Agree(Player player, RoleTrade_TradeSure.request q)
    {
        if (player.Trade is not { } trade)
            return [];
        var other = trade.Against(player);
        var isByItself = ActsByItself(other.Player, player);
        // If the other side changed something at 100.0, a yes at 100.6 is refused and one at 101.0
        // is accepted. Taking a yes back is possible at once, and partners who act by themselves
        // cause no wait.
        if (q.sure && !isByItself && Clock < other.ChangedAt + SecondsToSee)
            return [Tell(TextId.PartnerJustChanged)];
        trade.Agree(player, q.sure);
        // The first consent may have ended the trade, so the partner follows only while the player
        // is still in this same one. He copies a no as well as a yes.
        if (player.Trade == trade && isByItself)
            trade.Agree(other.Player, q.sure);
        return [];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Stop(Player player, RoleTrade_TradeStop.request q)
    {
        player.Trade?.Stop(player);
        return [];
    }

    /// <summary>
    /// Only what the other side has laid down can be looked at; for any other index the answer
    /// comes back empty.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Look(Player player, RoleTrade_TradeGetItemInfo.request q) =>
        [player.Trade?.Against(player) is { } side && side.Items.ContainsKey(q.index)
            && side.Player.Items.TryGetValue(q.index, out var item) ? new RoleTrade_TradeGetItemInfo.response { itemInfo = item }
                : new RoleTrade_TradeGetItemInfo.response()];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Look(Player player, RoleTrade_TradeGetPetInfo.request q) =>
        [player.Trade?.Against(player) is { } side && side.Pets.Contains(q.index) && side.Player.Pets.TryGetValue(q.index, out var pet)
            ? new RoleTrade_TradeGetPetInfo.response { petInfo = pet } : new RoleTrade_TradeGetPetInfo.response()];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Saved(Player player, RoleTrade_GetTradeSaveList.request q) =>
        [new RoleTrade_GetTradeSaveList.response { itemSaveList = player.SavedItems, petSaveList = player.SavedPets }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeOut(Player player, RoleTrade_GetTradeSaveItemPet.request q)
    {
        const long item = 1;
        // The window counts from 1, so index 1 is place 0. Index 0 becomes -1, which finds nothing
        // and ends in NothingToFetch.
        var at = (int)q.index - 1;
        var (thing, pet) = q.type == item ? (player.SavedItems.ElementAtOrDefault(at), null)
            : ((ItemInfo?)null, player.SavedPets.ElementAtOrDefault(at));
        // Receive returns 0 once it has handed the thing over. Only then is it removed from the
        // list, so a refusal leaves it waiting there.
        var refusal = thing == null && pet == null ? TextId.NothingToFetch : World.Gifts.Receive(player, thing, pet);
        if (refusal != 0)
            yield return Tell(refusal);
        else if (q.type == item)
            player.SavedItems.RemoveAt(at);
        else
            player.SavedPets.RemoveAt(at);
        yield return ShowDepot(player);
        yield return new RoleTrade_GetTradeSaveItemPet.response { isOK = refusal == 0, index = q.index };
    }

    /// <summary>Both take what is theirs away first, so that there is room for the rest.</summary>
    internal void Swap(Trade.Side one, Trade.Side other)
    {
        var (fromOne, fromOther) = (PickUp(one), PickUp(other));
        HandOver(other.Player, fromOne);
        HandOver(one.Player, fromOther);
    }

    /// <summary>
    /// Everything laid down must still be with its owner, since a missing index throws here, when
    /// part of the goods may already have been taken.
    /// </summary>
    private (List<ItemInfo> Items, List<PetInfo> Pets) PickUp(Trade.Side side)
    {
        var (items, pets) = (new List<ItemInfo>(), new List<PetInfo>());
        foreach (var (index, number) in side.Items)
            items.Add(World.Bag.TakePart(side.Player, side.Player.Items[index], number));

        // The list is completed before the first release, so that changes to the owner's pets
        // can't disturb the lookup.
        foreach (var pet in side.Pets.Select(index => side.Player.Pets[index]).ToList())
        {
            pets.Add(pet);
            World.Pets.Release(side.Player, pet);
        }

        return (items, pets);
    }

    /// <summary>What finds no room waits in the trade warehouse, and what its window can't show comes by letter.</summary>
    private void HandOver(Player player, (List<ItemInfo> Items, List<PetInfo> Pets) things)
    {
        const int mostItems = 20, mostPets = 5;
        // The filter itself hands things over and keeps those that were refused. ToList makes it
        // run just once; without it, each later use would give the goods again.
        var items = things.Items.Where(item => World.Gifts.Receive(player, item, null) != 0).ToList();
        var pets = things.Pets.Where(pet => World.Gifts.Receive(player, null, pet) != 0).ToList();
        // With 18 items saved there are 2 places: of 5 refused items 2 are saved and 3 go to Keep.
        // Max guards against a list that is already over the limit.
        var (places, petPlaces) = (Math.Max(0, mostItems - player.SavedItems.Count), Math.Max(0, mostPets - player.SavedPets.Count));
        player.SavedItems.AddRange(items.Take(places));
        player.SavedPets.AddRange(pets.Take(petPlaces));
        if (items.Count > places || pets.Count > petPlaces)
            World.Gifts.Keep(player, [.. items.Skip(places)], [.. pets.Skip(petPlaces)]);
        if (Math.Min(items.Count, places) + Math.Min(pets.Count, petPlaces) > 0)
            player.Send(Tell(TextId.GoodsInTradeDepot));
        player.Send(ShowDepot(player));
    }

    /// <summary>
    /// Must be called after the saved lists have changed, as it works the flag out from their
    /// counts. It stores the flag in the role and returns a message with just that flag.
    /// </summary>
    private static Role_RoleInfo.request ShowDepot(Player player)
    {
        player.Role.tradeDepotFlg = player.SavedItems.Count + player.SavedPets.Count > 0;
        return new() { roleAttr = new() { rid = player.Role.rid, tradeDepotFlg = player.Role.tradeDepotFlg } };
    }

    /// <summary>Travellers, and a role whose player looks at another of the same account.</summary>
    private bool ActsByItself(Player other, Player player) =>
        MerchantOf(other) != null || (World.Accounts.Of(player) is { } account && World.Accounts.Of(other) == account);

    /// <summary>
    /// A merchant carries the traveller's number but isn't registered in Players, so whoever is not
    /// found there under his own number is taken for one. Adding merchants to Players would break
    /// this.
    /// </summary>
    private Player? MerchantOf(Player player) => Players.GetValueOrDefault(player.Role.rid) == player ? null : player;

    private Player? PartnerOf(Player player, long rid)
    {
        if (Players.TryGetValue(rid, out var other))
            return other.Online && other != player ? other : null;
        if (World.People.TravellerOf(rid) is not { } traveller)
            return null;
        // The role is copied by encoding it, so that the status and bag size set here stay with
        // this merchant and don't touch the traveller.
        var merchant = new Player(World, new(traveller.Role.encode())) { IsScripted = true };
        (merchant.Role.status, merchant.Role.bagNum) = ((long)RoleStatus.NORMAL, Tables.GetConfig().initItemPlace);
        // Shuffles the rows that have a price and bind 0, and stocks up to twelve of them in
        // random amounts.
        foreach (var row in Tables.Item.Where(row => row is { price: > 0, bind: 0 } && row.overlay != 0)
            .OrderBy(_ => Dice.Next()).Take(12))
            World.Bag.Give(merchant, row.ID, 1 + Dice.Next(20));
        return merchant;
    }

    /// <summary>
    /// A traveller lays down as much as what lies there is worth, less a little for the trouble, and nothing that he is offered himself.
    /// </summary>
    private void Respond(Trade trade, Player traveller)
    {
        var offered = trade.Against(traveller);
        if (!offered.IsWhole)
            return;
        // Only the pieces laid down count, not the whole pile they come from.
        var left = 0.9
            * (offered.Items.Sum(part => World.Market.WorthOf(new() { Item = Part(offered.Player.Items[part.Key], part.Value) }))
                + offered.Pets.Sum(index => World.Market.WorthOf(new() { Pet = offered.Player.Pets[index] })));
        // His earlier goods are taken back first, so each answer is reckoned anew from the full
        // offer. The keys are copied because Lay changes the collection being walked.
        foreach (var index in trade.Of(traveller).Items.Keys.ToList())
            trade.Lay(traveller, 1, index, 0);
        var kinds = offered.Items.Keys.Select(index => offered.Player.Items[index].itemId).ToHashSet();
        // The dearest goods come first and cheaper ones fill the rest. For an offer worth 1000 he
        // has 900 to spend: at 400 apiece he lays 2 and keeps 100, then 3 at 30 apiece from a pile
        // of 3, leaving 10.
        foreach (var item in traveller.Items.Values.Where(item => !kinds.Contains(item.itemId))
            .OrderByDescending(item => World.Market.AskedFor(new() { Item = Part(item, 1) })))
        {
            var each = World.Market.AskedFor(new() { Item = Part(item, 1) });
            var number = Math.Min(item.overlay, (long)(left / each));
            // A single piece costs more than what is left, but a cheaper kind may still fit.
            if (number < 1)
                continue;
            trade.Lay(traveller, 1, item.itemIndex, number);
            left -= number * each;
        }

        // An empty offer gets no message, for instance after the player has taken everything back.
        if (trade.Of(traveller).Items.Count == 0 && offered.Items.Count + offered.Pets.Count > 0)
            offered.Player.Send(Tell(TextId.NothingInReturn, traveller.Role.name));
    }

    /// <summary>Some pieces of a pile, as a pile of their own.</summary>
    internal static ItemInfo Part(ItemInfo pile, long number) => new(pile.encode()) { overlay = number };
}

public sealed partial class Player
{
    /// <summary>
    /// Null while the player isn't trading; the rules for laying, agreeing and looking all start
    /// from this.
    /// </summary>
    internal Trade? Trade;

    /// <summary>
    /// Questions put to this player, found by the number of the role that asked.
    /// </summary>
    internal readonly Questions AskedToTrade = new();

    /// <summary>
    /// TakeOut finds things by their place in these lists, so removing one moves the later ones up.
    /// </summary>
    [Kept] internal readonly List<ItemInfo> SavedItems = [];
    [Kept] internal readonly List<PetInfo> SavedPets = [];
}
