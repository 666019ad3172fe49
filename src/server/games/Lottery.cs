/*
 * Spends tickets on draws from a board of cells, and lets the player double or lose what was drawn
 * by guessing a die. A round goes from Draw, which fills Stake, through any number of guesses to
 * Bank, which moves Stake into Won; TakeOut then moves things from Won into the bag. Bank also
 * runs when a new draw begins, or when Pass finds by StakedAt that a round was left alone too
 * long. PrizesOfTicket works out the average yield of a ticket from the same cells.
 */
using static SprotoType.Lottery_LotteryInfoGet.response;

namespace Server;

/// <summary>Tickets become prizes, and prizes can be staked on a die. What is won
/// waits in the depot. Payers have a draw of their own.</summary>
internal sealed partial class Lottery(World world) : Topic(world)
{
    internal const long Ticket = 71863;
    /// <summary>
    /// Table rows from FirstCell upward are cells of the board, while row LuckRow holds the length
    /// of the run after which the lucky cell is certain. Diamonds replaces an item id of -1.
    /// </summary>
    private const long Diamonds = 72364, FirstCell = 1000, LuckRow = 1;
    /// <summary>
    /// A die up to HighestSmall counts as small. LuckyDraws makes luck by chance 1 in 25 on a
    /// single draw, and WorthNews is the lowest quality that is proclaimed.
    /// </summary>
    private const int LongestHistory = 300, HighestSmall = 3, LuckyPrizes = 3, LuckyDraws = 25, LongestRound = 180,
        WorthNews = 5;

    /// <summary>
    /// The order matters: LuckOf casts a roll of 1 to 3 to None, Another or All, and the number
    /// goes to the client as goodluckyRule.
    /// </summary>
    private enum Luck { Plain, None, Another, All }

    /// <summary>Whoever left in the middle of a round finds his prizes in the depot.</summary>
    internal override void Pass(double seconds)
    {
        DrawForPayers();
        foreach (var player in Players.Values.Where(player => player.Stake.Count > 0 && Now - player.StakedAt > LongestRound))
            Bank(player);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Draw(Player player, Lottery_LotteryBegin.request q)
    {
        var lack = player.Belongings.WhyNot(Ticket, q.times, Aim.Use);
        var isOK = q.times is 1 or 5 or 10 && lack == 0;
        var (luck, prizes) = (Luck.Plain, new List<LotteryRewardInfo>());
        if (isOK)
        {
            // Prizes of an earlier round go to the depot first, or they would be staked again
            // along with the new ones.
            Bank(player);
            World.Bag.Take(player, Ticket, q.times);
            // Raised before luck is worked out, because IsLuckFull counts back from a total that
            // includes this draw.
            player.Role.lotteryAllTimes += q.times;
            player.TellSelf(new() { lotteryAllTimes = player.Role.lotteryAllTimes });
            luck = q.times == 1 ? LuckOf(player) : Luck.Plain;
            // None brings no prize and All brings three; Another brings one, as Plain does on a
            // single draw.
            prizes = Prizes(luck switch { Luck.None => 0, Luck.All => LuckyPrizes, _ => (int)q.times });
            // A draw of 5 or 10 that completes a run has its first prize swapped for the lucky
            // cell. There is a prize to swap, since the board has at least that cell.
            if (q.times > 1 && IsLuckFull(player, q.times) && Cells.LastOrDefault(row => row.extraRule.Count > 0) is { } lucky)
                prizes[0] = PrizeOf(lucky);
            player.Stake.AddRange(prizes);
            player.StakedAt = Now;
            // The history gets copies: Guess doubles itemNum on the staked objects, which would
            // otherwise change the record too.
            player.LotteryDraws.Insert(0,
                new()
                {
                    date = Now,
                    times = q.times,
                    itemList = [.. prizes.Select(prize =>
                        new LotteryRewardInfo { itemId = prize.itemId, itemNum = prize.itemNum, targetId = prize.targetId })],
                });
            // The newest stand first, so the tail is cut: with 301 entries, 1 is removed at index
            // 300; with 10, the count is 0 and nothing goes.
            player.LotteryDraws.RemoveRange(Math.Min(LongestHistory, player.LotteryDraws.Count),
                Math.Max(0, player.LotteryDraws.Count - LongestHistory));
        }
        else
            yield return Tell(lack == TextId.UnlockItemFirst ? lack : TextId.TooFewTickets);

        yield return new Lottery_LotteryBegin.response { isOK = isOK, times = q.times, goodluckyRule = (long)luck, lotteryReward = prizes };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Guess(Player player, Lottery_LotteryBigOrSmall.request q)
    {
        const long small = 1, big = 2, collect = 3;
        // Collecting ends here, and so does a guess with nothing staked or an unknown action. Only
        // collect is answered with isOK, even if the stake was empty.
        if (q.action is not (small or big) || player.Stake.Count == 0)
        {
            Bank(player);
            if (q.action != collect)
                yield return Tell(TextId.NothingThere);
            yield return new Lottery_LotteryBigOrSmall.response { isOK = q.action == collect, action = q.action };
            yield break;
        }

        var rolled = Dice.Next(1, 7);
        // The > binds tighter than the ==: a 5 is big, so it is right only if big was guessed.
        var isRight = rolled > HighestSmall == (q.action == big);
        player.StakedAt = Now;
        // Doubled prizes stay at stake, so a right guess can be followed by another.
        if (isRight)
            player.Stake.ForEach(prize => prize.itemNum *= 2);
        else
        {
            player.Stake.Clear();
            // Whoever goes before the die rests reads it when he is back.
            player.TellLater(Tell(TextId.StakeIsLost), after: 2);
        }

        player.LotteryGuesses.Insert(0, new() { date = Now, result = rolled, isCorrect = isRight });
        player.LotteryGuesses.RemoveRange(Math.Min(LongestHistory, player.LotteryGuesses.Count),
            Math.Max(0, player.LotteryGuesses.Count - LongestHistory));
        yield return new Lottery_LotteryBigOrSmall.response
        {
            isOK = true,
            action = q.action,
            result = rolled,
            isCorrect = isRight,
            lotteryReward = [.. player.Stake],
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> WonThings(Player player, Lottery_LotteryDepotInfo.request q) =>
        [new Lottery_LotteryDepotInfo.response { isOK = true, depotInfo = player.Won }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeOut(Player player, Lottery_LotteryDepotGet.request q)
    {
        // HasRoom is asked last, so a refusal with enough in the depot can only mean a full bag.
        var isOK = player.Won.TryGetValue(q.itemId, out var prize) && q.itemNum >= 1 && q.itemNum <= prize.itemNum
            && player.Belongings.HasRoom(q.itemId, q.itemNum);
        if (isOK)
        {
            prize!.itemNum -= q.itemNum;
            if (prize.itemNum == 0)
                player.Won.Remove(q.itemId);
            World.Bag.Give(player, q.itemId, q.itemNum);
        }
        else
            yield return Tell(prize == null || q.itemNum < 1 || q.itemNum > prize.itemNum ? TextId.NothingToFetch : TextId.BagIsFull);

        yield return new Lottery_LotteryDepotGet.response { isOK = isOK, itemId = q.itemId, itemNum = q.itemNum };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> History(Player player, Lottery_LotteryInfoGet.request q)
    {
        const long guesses = 1;
        // Indices count from 1 and include both ends: 21 to 40 skips 20 and takes 20. Clamping
        // brings the values into 0 to 300 before the cast to int.
        var (skip, take) = ((int)Math.Clamp(q.firstIndex - 1, 0, LongestHistory),
            (int)Math.Clamp(q.lastIndex - q.firstIndex + 1, 0, LongestHistory));
        var answer = new Lottery_LotteryInfoGet.response { isOK = true, type = q.type };
        if (q.type == guesses)
            answer.resultInfoList = [.. player.LotteryGuesses.Skip(skip).Take(take)];
        else
            answer.rewardInfoList = [.. player.LotteryDraws.Skip(skip).Take(take)];
        yield return answer;
    }

    /// <summary>Prizes that are no longer at stake. Others hear of them only now: before, the wheel may still turn.</summary>
    private void Bank(Player player)
    {
        // Several prizes of one item are proclaimed once. For an id without an item row, the
        // comparison with null is false and it is left out.
        foreach (var rare in player.Stake.Select(prize => prize.itemId).Distinct()
            .Where(id => Tables.GetItemByID(id)?.quality >= WorthNews))
            World.Chat.Proclaim(TextId.WonRarePrize, (SystemPara.None, player.Role.name), (SystemPara.ItemName, rare));
        foreach (var prize in player.Stake)
        {
            if (player.Won.TryGetValue(prize.itemId, out var pile))
                pile.itemNum += prize.itemNum;
            else
                player.Won[prize.itemId] = new() { itemId = prize.itemId, itemNum = prize.itemNum };
        }

        // Whoever has left in the middle of a round hasn't seen them.
        if (player.Stake.Count > 0)
            World.News.Report(player, TextId.PrizesInDepot);
        player.Stake.Clear();
    }

    /// <summary>The lucky cell comes for certain after so many draws, and now and then by chance. Not every board has one.</summary>
    private Luck LuckOf(Player player) => !Cells.Exists(cell => cell.extraRule.Count > 0) ? Luck.Plain
        : IsLuckFull(player, 1) ? Luck.All : Dice.Next(LuckyDraws) == 0 ? (Luck)Dice.Next(1, 4) : Luck.Plain;

    private bool IsLuckFull(Player player, long draws)
    {
        var run = Tables.GetLotteryByID(LuckRow)?.extraRule.FirstOrDefault()?.rate ?? 0;
        // True if these draws crossed a multiple of run: with run 50, a total of 52 and 5 draws,
        // 52 / 50 = 1 is more than 47 / 50 = 0. A run of 0 turns the rule off.
        return run > 0 && player.Role.lotteryAllTimes / run > (player.Role.lotteryAllTimes - draws) / run;
    }

    private List<LotteryDefine> Cells => CellsOf(Tables.Lottery);

    private static List<LotteryDefine> CellsOf(List<LotteryDefine> rows) => rows.FindAll(row => row.ID >= FirstCell && row.Item.Count > 0);

    /// <summary>What a ticket brings on the average: any cell, and now and then the lucky one for certain.</summary>
    internal static IEnumerable<(long Thing, double Number)> PrizesOfTicket(Configs rows)
    {
        var (cells, run) = (CellsOf(rows.Lottery), rows.GetLotteryByID(LuckRow)?.extraRule.FirstOrDefault()?.rate ?? 0);
        var (lucky, certain) = (cells.FindLast(cell => cell.extraRule.Count > 0), run > 0 ? 1.0 / run : 0);
        // With 10 cells and a run of 50, certain is 0.02: a plain cell counts 0.98 / 10 = 0.098
        // times and the lucky one 0.118 times.
        return cells.Select(cell => (Prize: PrizeOf(cell), Times: (1 - certain) / cells.Count + (cell == lucky ? certain : 0)))
            .Select(cell => (cell.Prize.itemId, cell.Prize.itemNum * cell.Times));
    }

    private List<LotteryRewardInfo> Prizes(int number)
    {
        var cells = Cells;
        // Cells are drawn with replacement, so one can come up more than once.
        return cells.Count == 0 ? [] : [.. Enumerable.Range(0, number).Select(_ => PrizeOf(cells[Dice.Next(cells.Count)]))];
    }

    /// <summary>
    /// Makes a new object each time, so doubling a stake touches neither the table nor another
    /// prize. The row needs at least one item, which CellsOf ensures; a number that can't be parsed
    /// counts as 1.
    /// </summary>
    private static LotteryRewardInfo PrizeOf(LotteryDefine row) =>
        new()
        {
            targetId = row.ID,
            itemId = row.Item[0].itemId is var item and not -1 ? item : Diamonds,
            itemNum = long.TryParse(row.Item[0].itemNumStr, out var pieces) ? pieces : 1,
        };
}

public sealed partial class Player
{
    /// <summary>Prizes of the round under way, and those that wait to be taken.</summary>
    [Kept] public readonly List<LotteryRewardInfo> Stake = [];
    /// <summary>
    /// Time of the last draw or guess. While it is 0, a stake that is there goes to the depot on
    /// the next Pass.
    /// </summary>
    internal long StakedAt;
    /// <summary>
    /// By item id; TakeOut removes an entry that reaches 0.
    /// </summary>
    [Kept] public readonly Dictionary<long, LotteryRewardInfo> Won = [];
    /// <summary>
    /// Newest first and cut to LongestHistory, as LotteryDraws is; History relies on that order.
    /// </summary>
    [Kept] public readonly List<resultListInfo> LotteryGuesses = [];
    [Kept] public readonly List<rewardListInfo> LotteryDraws = [];
}
