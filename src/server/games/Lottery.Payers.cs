/*
 * Runs a daily draw among ticket holders. Join sells a player one ticket a day, for today only;
 * Pass calls DrawForPayers, which settles the tickets of earlier days on the first pass of a new
 * day. WinnersAt picks up to three winners when a finished day is first asked about and stores
 * them in DrawnOn, so Draw and DrawForPayers agree whichever comes first.
 */
namespace Server;

// A draw each day among those who have bought a ticket with cash points.
internal sealed partial class Lottery
{
    private const long PriceOfTicket = 30;
    private const int DaysOfDraw = 4;

    /// <summary>
    /// Prize is the rank, 1 to 3, and a winner gets every entry of his rank.
    /// </summary>
    private static readonly (long Item, long Number, long Prize)[] _prizes =
        [(2015, 1, 1), (3001, 20, 1), (71863, 10, 2), (2013, 5, 2), (2012, 5, 3), (2022, 5, 3), (2021, 10, 3)];

    /// <summary>Who has won on which day.</summary>
    [Kept] private Dictionary<long, List<long>> DrawnOn = [];
    /// <summary>
    /// The day of the last settling, which keeps DrawForPayers from going through the tickets on
    /// each pass.
    /// </summary>
    private long _drawnUntil;

    [Rule]
    internal IEnumerable<SprotoTypeBase> Draws(Player player, Lottery_LotteryEveryRechargeDate.request q) =>
        [new Lottery_LotteryEveryRechargeDate.response
        {
            isOK = true,
            dateList = [.. Enumerable.Range(0, DaysOfDraw).Select(ago => Days.StartOf(World.Days.Today - ago))],
        }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Draw(Player player, Lottery_LotteryEveryRechargeInfo.request q)
    {
        var day = Days.DayOf(q.date);
        var isOver = day < World.Days.Today;
        // Today must not reach WinnersAt: its first call fixes the winners, and tickets are still
        // on sale.
        var winners = isOver ? WinnersOf(day) : [];
        yield return new Lottery_LotteryEveryRechargeInfo.response
        {
            isOK = true,
            date = q.date,
            isOver = isOver,
            getFlg = player.Tickets.Contains(day),
            cash = PriceOfTicket,
            itemList = [.. _prizes.Select(p => new EveryRechargeItemList { itemId = p.Item, itemNum = p.Number, index = p.Prize })],
            rewardList = winners.ToDictionary(winner => winner.Prize,
                winner => new rewardLotteryListInfo { uid = winner.Prize, index = winner.Prize, name = winner.Name }),
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Join(Player player, Lottery_LotteryEveryRechargeBuy.request q)
    {
        var day = Days.DayOf(q.date);
        var isOK = day != World.Days.Today || player.Tickets.Contains(day) ? Refuse(player, TextId.NotForSaleNow)
            : player.Role.cashPoint >= PriceOfTicket || Refuse(player, TextId.TooFewPoints, $"{PriceOfTicket}");
        if (isOK)
        {
            Payments.AddCash(player, -PriceOfTicket);
            player.Tickets.Add(day);
        }

        yield return new Lottery_LotteryEveryRechargeBuy.response { isOK = isOK, date = q.date };
    }

    /// <summary>Whoever has won gets his prize when the day is over, whether he looks or not. The others hear that they haven't.</summary>
    private void DrawForPayers()
    {
        var today = World.Days.Today;
        if (_drawnUntil == today)
            return;
        _drawnUntil = today;
        // A set, so that a player with several losing tickets gets the message once.
        var losers = new HashSet<Player>();
        // ToList is needed because the loop removes from the Tickets lists that the query reads.
        foreach (var (player, day) in Players.Values.SelectMany(player => player.Tickets.Select(day => (player, day)))
            .Where(ticket => ticket.day < today).ToList())
        {
            // Has to come before the ticket is removed, as a first lookup draws from the tickets
            // still held. IndexOf gives -1 for a loser, so 0 means no prize; with rids [7, 3, 9],
            // player 3 gets prize 2.
            var prize = WinnersAt(day).IndexOf(player.Role.rid) + 1;
            player.Tickets.Remove(day);
            if (prize == 0)
            {
                losers.Add(player);
                continue;
            }

            World.News.Report(player, TextId.PayersDrawWon, $"{"一二三"[prize - 1]}");
            World.Gifts.Give(player, _prizes.Where(p => p.Prize == prize).Select(p => new Gift(p.Item, p.Number)));
        }

        foreach (var loser in losers)
            World.News.Report(loser, TextId.PayersDrawLost);
    }

    /// <summary>Without those who have left the game since.</summary>
    private IEnumerable<(long Prize, string Name)> WinnersOf(long day) =>
        from winner in WinnersAt(day).Index()
        let name = Players.GetValueOrDefault(winner.Item)?.Role.name
        where name != null
        select (winner.Index + 1L, name);

    /// <summary>Of those who have paid, and nobody else. The same for everybody who asks, also later.</summary>
    private List<long> WinnersAt(long day)
    {
        if (!DrawnOn.TryGetValue(day, out var rids))
        {
            // An old day without tickets gets an empty answer and no entry, so requests for
            // arbitrary past dates don't fill DrawnOn. Today - 4 is the first day that Draws no
            // longer lists.
            if (day <= World.Days.Today - DaysOfDraw && !Players.Values.Any(player => player.Tickets.Contains(day)))
                return [];
            // Shuffles the ticket holders and takes the first three, whose order is their rank.
            // Fewer holders mean fewer winners.
            DrawnOn[day] = rids = [.. Players.Values.Where(p => p.Tickets.Contains(day)).Select(p => p.Role.rid)
                .OrderBy(_ => Dice.Next()).Take(3)];
        }

        return rids;
    }
}

public sealed partial class Player
{
    /// <summary>The days of the draws that the role takes part in.</summary>
    [Kept] internal readonly List<long> Tickets = [];
}
