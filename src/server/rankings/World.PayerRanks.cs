/*
 * Answers which months the ranking of payers covers, and who leads in one of them. ListMonths
 * sends spans made by Month, and RankPayers finds the month again by the overDate that comes back,
 * so both depend on Month giving the same spans. Nothing is stored: each ranking is worked out
 * anew from _looks and the world's players.
 */
using Payer = SprotoType.RechargeRankProtocl_GetRechargeRankInfo.response.rechargeRankInfo;
using Period = SprotoType.RechargeRankProtocl_GetRankDateList.response.RankDateInfo;

namespace Server;

// Who has topped up the most, month by month.
public sealed partial class World
{
    internal const int Months = 3, MostPayers = 20;

    internal static IEnumerable<SprotoTypeBase> ListMonths(Player player, RechargeRankProtocl_GetRankDateList.request q) =>
        [new RechargeRankProtocl_GetRankDateList.response { isOK = true, list = [.. Enumerable.Range(0, Months).Select(player.World.Month)] }];

    internal static IEnumerable<SprotoTypeBase> RankPayers(Player player, RechargeRankProtocl_GetRechargeRankInfo.request q)
    {
        var world = player.World;
        // An overDate that fits none of the months gives 3, which below means isOK false and an
        // empty list.
        var month = Enumerable.Range(0, Months).FirstOrDefault(ago => world.Month(ago).overDate == q.overDate, Months);
        // The remainder is taken before the product: for i 1, month 0 and more than seven looks,
        // the price is 60 + 7 * 330 = 2370.
        var people = _looks.Select((someone, i) => new Payer { rid = FirstTraveller + i, price = 60 + (i * 7 + month * 5) % _looks.Length * 330, name = someone.Name, imageId = someone.Image });
        // A role has one sum that names no month, so players are only listed for the current one.
        var players = month > 0 ? [] : world.Players.Values.Where(p => p.Role.rechargeDenar > 0).Select(p => new Payer { rid = p.Role.rid, price = p.Role.rechargeDenar, name = p.Role.name, imageId = p.Role.imageId, ridePetImage = p.Role.ridePetImage });
        yield return new RechargeRankProtocl_GetRechargeRankInfo.response { isOK = month < Months, list = month < Months ? [.. people.Concat(players).OrderByDescending(payer => payer.price).Take(MostPayers)] : [] };
    }

    internal Period Month(int ago)
    {
        var now = DateTimeOffset.FromUnixTimeSeconds(Now()).ToOffset(TimeSpan.FromSeconds(ZoneOfServer));
        // Months begin at midnight in the server's zone, not in UTC.
        var begin = new DateTimeOffset(now.Year, now.Month, 1, 0, 0, 0, now.Offset).AddMonths(-ago);
        return new() { beginDate = begin.ToUnixTimeSeconds(), overDate = begin.AddMonths(1).ToUnixTimeSeconds() - 1 };
    }
}
