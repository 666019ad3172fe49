namespace Server;

// A draw each day among those who have bought a ticket with cash points.
internal sealed partial class Lottery
{
    private const long PriceOfTicket = 30;
    private const int DaysOfDraw = 4;

    private static readonly (long Item, long Number, long Prize)[] s_prizes = [(2015, 1, 1), (3001, 20, 1), (71863, 10, 2), (2013, 5, 2), (2012, 5, 3), (2022, 5, 3), (2021, 10, 3)];

    /// <summary>Who has won on which day.</summary>
    [Kept] private Dictionary<long, List<long>> DrawnOn = [];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Draws(Player player, Lottery_LotteryEveryRechargeDate.request q) =>
        [new Lottery_LotteryEveryRechargeDate.response { isOK = true, dateList = [.. Enumerable.Range(0, DaysOfDraw).Select(ago => (World.Days.Today - ago) * Days.SecondsOfDay - Days.ZoneOfServer)] }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Draw(Player player, Lottery_LotteryEveryRechargeInfo.request q)
    {
        var day = Days.DayOf(q.date);
        var isOver = day < World.Days.Today;
        var winners = isOver ? WinnersOf(day) : [];
        var prize = winners.FindIndex(winner => winner.Rid == player.Role.rid) + 1;
        if (prize > 0 && player.Tickets.Remove(day))
            World.Barters.HandOver(player, ([.. s_prizes.Where(p => p.Prize == prize).SelectMany(p => World.Bag.Make(p.Item, p.Number))], []));
        yield return new Lottery_LotteryEveryRechargeInfo.response
        {
            isOK = true,
            date = q.date,
            isOver = isOver,
            getFlg = player.Tickets.Contains(day),
            cash = PriceOfTicket,
            itemList = [.. s_prizes.Select(p => new EveryRechargeItemList { itemId = p.Item, itemNum = p.Number, index = p.Prize })],
            rewardList = winners.Select((winner, i) => new rewardLotteryListInfo { uid = i + 1, index = i + 1, name = winner.Name }).ToDictionary(winner => winner.uid),
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Join(Player player, Lottery_LotteryEveryRechargeBuy.request q)
    {
        var day = Days.DayOf(q.date);
        var isOK = day == World.Days.Today && !player.Tickets.Contains(day) && player.Role.cashPoint >= PriceOfTicket;
        if (isOK)
        {
            Payments.AddCash(player, -PriceOfTicket);
            player.Tickets.Add(day);
        }

        yield return new Lottery_LotteryEveryRechargeBuy.response { isOK = isOK, date = q.date };
    }

    /// <summary>The same for everybody who asks, also later.</summary>
    private List<(long Rid, string Name)> WinnersOf(long day)
    {
        if (!DrawnOn.TryGetValue(day, out var rids))
        {
            if (day <= World.Days.Today - DaysOfDraw)
                return [];
            var people = People.Faces.Select((_, i) => People.FirstTraveller + i).Concat(Players.Values.Where(p => p.Tickets.Contains(day)).Select(p => p.Role.rid)).OrderBy(_ => Dice.Next());
            DrawnOn[day] = rids = [.. people.Take(3)];
        }

        return [.. rids.Select(rid => (rid, Players.TryGetValue(rid, out var player) ? player.Role.name : People.Faces[(int)((rid - People.FirstTraveller) % People.Faces.Length)].Name))];
    }
}

public sealed partial class Player
{
    /// <summary>The days of the draws that the role takes part in.</summary>
    [Kept] internal readonly List<long> Tickets = [];
}
