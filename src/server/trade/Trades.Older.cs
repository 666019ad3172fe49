/*
 * Turns one set of trade messages into requests of the other set, so that both end in the same
 * rules of this class. Laying down and taking back share one helper, and their callers add the
 * answer that fits their own message.
 */
namespace Server;

// Trades face to face under the names of the first messages for them.
internal sealed partial class Trades
{
    private const long AnItem = 1, APet = 2;

    [Rule]
    internal IEnumerable<SprotoTypeBase> Propose(Player player, Role_TransRequest.request q) =>
        Ask(player, new RoleTrade_TradeRequest.request { targetRid = q.targetRid });

    /// <summary>
    /// A count below 1 is raised to 1, because a count of 0 takes a thing back.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Lay(Player player, Role_PostTransItemPet.request q) =>
        [.. Lay(player, q.itemIndex, q.petIndex, Math.Max(1, q.itemCount)), new Role_PostTransItemPet.response()];

    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeBack(Player player, Role_PullTransItemPet.request q) =>
        [.. Lay(player, q.itemIndex, q.petIndex, 0), new Role_PullTransItemPet.response()];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Agree(Player player, Role_SureTrans.request q) =>
        Agree(player, new RoleTrade_TradeSure.request { sure = true });

    [Rule]
    internal IEnumerable<SprotoTypeBase> Disagree(Player player, Role_UnSureTrans.request q) =>
        Agree(player, new RoleTrade_TradeSure.request { sure = false });

    [Rule]
    internal IEnumerable<SprotoTypeBase> Stop(Player player, Role_CancleTrans.request q) => Stop(player, new RoleTrade_TradeStop.request());

    /// <summary>
    /// An item index above 0 decides for the item, otherwise the pet index is used. The inner
    /// method's answer is dropped, or the client would get two.
    /// </summary>
    private IEnumerable<SprotoTypeBase> Lay(Player player, long item, long pet, long number) =>
        player.Trade == null ? [Tell(TextId.PartnerCannotTrade)]
            : Lay(player,
                new RoleTrade_TradeUploadThing.request { type = item > 0 ? AnItem : APet, index = item > 0 ? item : pet, count = number })
                    .Where(said => !said.IsAnswer);
}
