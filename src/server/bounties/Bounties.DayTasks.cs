namespace Server;

// Tasks of the day: each role gets some, does them or leaves them to others.
public sealed partial class Bounties
{
    private const int TasksOfDay = 5;

    /// <summary>Each role gets its own.</summary>
    internal static readonly Once DayTasks = new("tasks of the day", Each.Role, Per.Day);

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListDayTasks(Player player, NewRoleWTask_GetTaskInfo.request q)
    {
        Tend();
        if (player.DayTasks.Values.All(task => task.overDate <= Now))
            MakeDayTasks(player);
        yield return new NewRoleWTask_GetTaskInfo.response { isOK = true, wtList = player.DayTasks };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> HandIn(Player player, NewRoleWTask_UploadWTask.request q)
    {
        var isOK = player.DayTasks.TryGetValue(q.uniqueIndex, out var task) && task is { isDone: false, isMarketing: false }
            && Now < task.overDate ? GiveNeeded(player, task.needList.OrEmpty(), q.petIndex) : Refuse(player, TextId.BountyGone);
        if (isOK)
            EndDayTask(player, task!);
        yield return new NewRoleWTask_UploadWTask.response { isOK = isOK, uniqueIndex = q.uniqueIndex };
    }

    private List<activityrequireInfo>? Prizes => Tables.OpenActivity(3)?.reward;

    private void MakeDayTasks(Player player)
    {
        player.DayTasks.Clear();
        if (World.Ledger.Has(player, DayTasks))
            return;
        World.Ledger.Note(player, DayTasks);
        var money = Prizes is [_, _, var coins, ..] ? coins.currencyValue * ((ECurrecyType)coins.currencyType).InStones : 0;
        var over = Days.StartOf(World.Days.Today + 1);
        for (var i = 0; i < TasksOfDay; i++)
        {
            var task = new newWtTaskInfo
            {
                uniqueIndex = ++LastNumber,
                needList = MakeNeeds(player.Role.level, money),
                date = Now,
                overDate = over,
            };
            player.DayTasks[task.uniqueIndex] = task;
        }
    }

    private void EndDayTask(Player player, newWtTaskInfo task)
    {
        if (task.isDone)
            return;
        (task.isDone, task.isMarketing) = (true, false);
        World.Days.Achieve(player, Feat.Bounties);
        if (Prizes is not [_, var thing, var money, ..])
            return;
        World.Gifts.Give(player, new Gift(thing.extraItemId, thing.extraItemNum, (long)money.currencyType,
            money.PaidAt(player.Role.level)));
    }

    /// <summary>Some things from the shops, or a pet from the wild, as a role of some level finds them. Of dear things there are
    /// fewer, so that all together cost about so many stones at most.</summary>
    private List<newWtTaskInfothingInfo> MakeNeeds(long level, long stones = long.MaxValue)
    {
        const int thing = 1, pet = 2, mostOfEach = 8, mostThings = 3;
        if (Dice.Next(100) < Entrusts.PetsOfHundred && World.Wild.Wish(level) is var (kind, age))
            return [new() { type = pet, id = kind, num = 1, level = age }];
        var goods = Tables.CheapThings(level).OrderBy(_ => Dice.Next()).Take(Dice.Next(1, mostThings + 1)).ToList();
        return [.. goods.Select(good => new newWtTaskInfothingInfo
        {
            type = thing,
            id = good.Id,
            num = Dice.Next(1, (int)Math.Clamp(stones / goods.Count / Math.Max(1, good.Price), 1, mostOfEach) + 1),
        })];
    }

    /// <summary>All of it or nothing. A pet must be of exactly the rebirths that are asked for.</summary>
    private bool GiveNeeded(Player player, List<newWtTaskInfothingInfo> needs, long petIndex)
    {
        const int pet = 2;
        var bill = new Bill(World, player);
        foreach (var need in needs)
        {
            if (need.type != pet)
                bill.Add(new requireInfo { itemId = need.id, itemNum = (int)need.num });
            else if (player.Pets.GetValueOrDefault(petIndex) is { } given && given.trans != need.trans)
                return Refuse(player, TextId.NotThePetAskedFor);
            else if (!bill.Add(player.Pets.GetValueOrDefault(petIndex), new() { petId = need.id, petLevel = (int)need.level }))
                return false;
        }

        return needs.Count > 0 && bill.Settle();
    }
}

public sealed partial class Player
{
    /// <summary>By their number, in the order they were given.</summary>
    [Kept] public readonly Dictionary<long, newWtTaskInfo> DayTasks = [];
}
