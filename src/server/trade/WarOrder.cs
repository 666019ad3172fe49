namespace Server;

/// <summary>What higher levels of the war order bring besides gifts, as the rows of the table say in words.</summary>
internal enum PassPrivilege { BattleExperience = 1, Sweeps, MinutesAway }

/// <summary>The war order: a level that rises with the tasks of each day, gifts for every level, and a wage.</summary>
internal sealed class WarOrder(World world) : Topic(world)
{
    private const int TasksOfPass = 4;
    private const long Open = 0, Done = 1, Claimed = 2, SweepsOfDay = 1;

    /// <summary>Each role has an order of its own.</summary>
    internal static readonly Once Wage = new("war order wage", Each.Role, Per.Day), Task = new("war order tasks", Each.Role, Per.Day),
        LevelGift = new("war order level", Each.Role, Per.Ever);

    private enum PassTask { Thing = 2, Pet }

    /// <summary>What tasks of the other types count.</summary>
    private static readonly Dictionary<long, Feat> _counted = new()
    {
        [1] = Feat.Battles,
        [4] = Feat.Purchases,
        [5] = Feat.Catches,
        [6] = Feat.Meals,
        [7] = Feat.Entrusts,
        [8] = Feat.Quiz,
        [9] = Feat.Bounties,
        [10] = Feat.Melee,
    };

    /// <summary>A new day brings new tasks and sweeps, and the wage again. What was not fetched of the last one comes by letter to those
    /// who have taken gifts here: others don't know of it.</summary>
    internal void Renew(Player player)
    {
        var role = player.Role;
        var isOwed = role.warOrder is { isDayReceive: false } && World.Ledger.PartsOf(player, LevelGift).Count > 0;
        var pass = role.warOrder ??= new() { level = 1, levelGiftReceive = [] };
        (pass.isDayReceive, pass.dayGetExp) = (World.Ledger.Has(player, Wage), 0);
        if (isOwed)
            GiveGifts(player, Tables.GetWarOrderByID(pass.level)?.dailySalary, canWait: false);
        foreach (var level in World.Ledger.PartsOf(player, LevelGift))
            Mark(pass, level);
        role.mopUpCount = SweepsOfDay + Gain(player, PassPrivilege.Sweeps);
        var left = player.WarOrderLeft;
        player.WarOrderLeft = 0;
        Raise(player, left);
        if (!World.Ledger.Has(player, Task))
            DrawTasks(player);
        World.Ledger.Note(player, Task);
        Tell(player);
    }

    /// <summary>Some tasks count only what is done on certain maps.</summary>
    internal void Count(Player player, Feat feat, int times)
    {
        var (isChanged, land) = (false, $"{Tables.InTheOpen(player.Role.map).Map}");
        foreach (var task in player.Role.warOrderTaskList.OrEmpty().Where(task => task.taskStatus == Open))
        {
            if (Tables.GetWarOrderTaskByID(task.taskID) is not { } row || !_counted.TryGetValue(row.type, out var counted)
                || counted != feat || row.map.Length > 0 && !row.map.Split(',').Contains(land))
                continue;
            task.taskCount = Math.Min(row.num, task.taskCount + times);
            (task.taskStatus, isChanged) = (task.taskCount >= row.num ? Done : Open, true);
        }

        if (isChanged)
            Tell(player);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> DrawAgain(Player player, WarOrder_RefreshWarOrderTask.request q)
    {
        var buyer = Named(player, q.pcRid);
        var isOK = (buyer.Role.WarOrderRoom(Tables) > 0 || Refuse(player, TextId.WarOrderDrawTomorrow))
            && PayFor(buyer, Tables.GetWarOrderByID(buyer.Role.warOrder?.level ?? 1)?.refreshConsume);
        if (isOK)
            DrawTasks(buyer);
        Tell(buyer);
        yield return new WarOrder_RefreshWarOrderTask.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeWage(Player player, WarOrder_ReceiveWarOrderDayWages.request q)
    {
        var owner = Named(player, q.pcRid);
        var isOK = owner.Role.warOrder is { } pass && !World.Ledger.Has(owner, Wage)
            ? GiveGifts(owner, Tables.GetWarOrderByID(pass.level)?.dailySalary) : Refuse(player, TextId.NothingToFetch);
        if (isOK)
        {
            World.Ledger.Note(owner, Wage);
            owner.Role.warOrder.isDayReceive = true;
        }

        Tell(owner);
        yield return new WarOrder_ReceiveWarOrderDayWages.response { isOK = isOK };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> TakeGift(Player player, WarOrder_ReceiveWarOrderLevelGift.request q)
    {
        var owner = Named(player, q.pcRid);
        var pass = owner.Role.warOrder;
        var isOK = pass != null && q.levelID >= 1 && q.levelID <= pass.level && !World.Ledger.Has(owner, LevelGift, q.levelID)
            ? GiveGifts(owner, Tables.GetWarOrderByID(q.levelID)?.reward) : Refuse(player, TextId.NothingToFetch);
        if (isOK)
        {
            World.Ledger.Note(owner, LevelGift, q.levelID);
            Mark(pass!, q.levelID);
        }

        Tell(owner);
        yield return new WarOrder_ReceiveWarOrderLevelGift.response { isOK = isOK };
    }

    /// <summary>As windows find it: a one at the place of each level whose gift was taken.</summary>
    private static void Mark(WarOrderData pass, long level)
    {
        var taken = pass.levelGiftReceive.OrEmpty();
        taken.AddRange(Enumerable.Repeat(0L, Math.Max(0, (int)level - taken.Count)));
        taken[(int)level - 1] = 1;
        pass.levelGiftReceive = taken;
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Work(Player player, WarOrder_HandleWarOrderTask.request q)
    {
        const long go = 1, giveThing = 2, givePet = 3, claim = 4, finish = 5;
        var owner = Named(player, q.pcRid);
        var task = owner.Role.warOrderTaskList.OrEmpty().ElementAtOrDefault((int)q.nTaskIndex);
        var isOK = task?.taskStatus == (q.nType == claim ? Done : Open) && Tables.GetWarOrderTaskByID(task!.taskID) is { } row
            ? q.nType switch
            {
                go => (Needs.Peace | Needs.OwnWay).FaultOf(owner) is not 0 and var fault ? Refuse(player, fault)
                    : World.Walking.MaySetOut(owner) && CarryTo(owner, row) || Refuse(player, TextId.NotAllowedThere),
                giveThing => HandInThing(owner, q.ObjIndex, row),
                givePet => HandInPet(owner, q.ObjIndex, row),
                // Whatever is done by the end of the day brings its experience on the next one.
                claim => owner.Role.WarOrderRoom(Tables) <= 0 ? Refuse(player, TextId.WarOrderFullToday) : GiveGifts(owner, row.reward),
                finish => (owner.Role.WarOrderRoom(Tables) > 0 || Refuse(player, TextId.WarOrderFinishTomorrow))
                    && World.Bag.Pay(owner, (ECurrecyType.Diamond, Tables.GetConfig().warOrderOneKeyPrice)),
                _ => false,
            } : Refuse(player, TextId.NothingToFetch);
        if (isOK && q.nType != go)
        {
            task!.taskStatus = q.nType == claim ? Claimed : Done;
            task.taskCount = Math.Max(task.taskCount, Tables.GetWarOrderTaskByID(task.taskID)?.num ?? 0);
        }

        Tell(owner);
        yield return new WarOrder_HandleWarOrderTask.response { isOK = isOK };
    }

    /// <summary>The prizes of a cave that the role has mastered before, without going there.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Sweep(Player player, WarOrder_RemoteSweepNpc.request q)
    {
        var owner = Named(player, q.pcRid);
        var cave = Tables.RemoteSweeping.Find(row => row.sweepID == q.npcId);
        if (owner.Role.mopUpCount < 1 || cave == null || !owner.Role.dareBarrierPass.OrEmpty().Contains(q.npcId)
            || Tables.GetNpcScriptByID(cave.sweepScriptID)?.script?.dungeoId != q.dungeoId)
        {
            yield return Topic.Tell(owner.Role.mopUpCount < 1 ? TextId.NoSweepsLeft : TextId.TaskFoesNotBeaten);
            yield return new WarOrder_RemoteSweepNpc.response { isOK = false };
            yield break;
        }

        owner.Role.mopUpCount--;
        World.Dungeons.Sweep(owner, q.dungeoId);
        Tell(owner);
        yield return new WarOrder_RemoteSweepNpc.response { isOK = true };
    }

    /// <summary>Whoever has beaten the master of a cave may sweep it from then on.</summary>
    internal void Master(Player player, NpcDefine beaten)
    {
        if (Tables.RemoteSweeping.Find(row => row.npcImage == beaten.imageId) is not { } row)
            return;
        if (player.Role.dareBarrierPass.OrEmpty().Contains(row.sweepID))
            return;
        player.Role.dareBarrierPass = [.. player.Role.dareBarrierPass.OrEmpty(), row.sweepID];
        Tell(player);
    }

    /// <summary>The price is written as gifts are: a kind, a number and how many.</summary>
    private bool PayFor(Player player, string? price)
    {
        const long thing = 1;
        if (string.IsNullOrEmpty(price))
            return true;
        var (bill, parts) = (new Bill(World, player), Array.ConvertAll(price.Split(','), long.Parse));
        if (parts[0] == thing)
            bill.Add(new requireInfo { itemId = parts[1], itemNum = (int)parts[2] });
        else
            bill.Add((currencyEnum)parts[1], parts[2]);
        return bill.Settle();
    }

    /// <summary>Others than before, as far as there are any: somebody may have paid for
    /// it. What is done is rewarded, fetched or not, or waits for a day that has room for its experience.</summary>
    private void DrawTasks(Player player)
    {
        var before = player.Role.warOrderTaskList.OrEmpty();
        var waiting = new List<WarOrderTaskData>();
        foreach (var task in before.Where(task => task.taskStatus == Done))
        {
            if (player.Role.WarOrderRoom(Tables) <= 0)
                waiting.Add(task);
            else
                GiveGifts(player, Tables.GetWarOrderTaskByID(task.taskID)?.reward, canWait: false);
        }

        player.Role.warOrderTaskList =
        [
            .. waiting,
            .. Tables.WarOrderTask.Where(row => !waiting.Exists(task => task.taskID == row.ID))
                .OrderBy(row => before.Exists(task => task.taskID == row.ID)).ThenBy(_ => Dice.Next()).Take(TasksOfPass)
                .OrderBy(row => row.ID).Select(row => new WarOrderTaskData { taskID = row.ID, taskCount = 0, taskStatus = Open }),
        ];
    }

    /// <summary>How much of it the role's level brings.</summary>
    internal long Gain(Player player, PassPrivilege privilege) =>
        Tables.GetWarOrderByID(player.Role.warOrder?.level ?? 0)?.privilege.Split(',').Contains($"{(long)privilege}") == true
            ? Tables.GetPrivilegeByID((long)privilege)?.value ?? 0 : 0;

    /// <summary>What counts everywhere is done where wild pets are a match for the role.</summary>
    private bool CarryTo(Player player, WarOrderTaskDefine row)
    {
        if (!long.TryParse(row.callGoto.Split('#')[^1], out var map))
            return false;
        var isWild = Tables.Encount.Exists(area => area.mapId == map);
        if (row.map.Length == 0 && isWild)
            map = Tables.Encount.Select(area => (long)area.mapId).Where(wild => Tables.LevelOf(wild) <= player.Role.level)
                .DefaultIfEmpty(map).MaxBy(Tables.LevelOf);
        if (World.GroundOf(map) is not { } ground)
            return false;
        // Not to the camps, where no wild pets are.
        var (x, y) = World.People.Somewhere(ground, cell => !isWild || Tables.AreaAt(map, cell.X, cell.Y) != null);
        return World.Walking.Carry(player, map, x, y);
    }

    private bool HandInPet(Player player, long index, WarOrderTaskDefine row)
    {
        var pet = player.Pets.GetValueOrDefault(index);
        if (Needs.FreePet.FaultOf(player, pet) is not 0 and var fault)
            return Refuse(player, fault);
        if (row.type != (long)PassTask.Pet || $"{pet!.petId}" != row.condition)
            return Refuse(player, TextId.NotThePetAskedFor);
        World.Pets.Lose(player, index);
        return true;
    }

    private bool HandInThing(Player player, long index, WarOrderTaskDefine row)
    {
        if (row.type != (long)PassTask.Thing || !player.Items.TryGetValue(index, out var item) || $"{item.itemId}" != row.condition)
            return Refuse(player, TextId.TooFewItems);
        var bill = new Bill(World, player, [index]);
        bill.Add(new requireInfo { itemId = item.itemId, itemNum = (int)row.num });
        return bill.Settle();
    }

    /// <summary>Each text names a kind, a number and how many: 1 things, 2 pets, 3 money or
    /// experience. All of it or nothing, unless it can't wait.</summary>
    internal bool GiveGifts(Player player, List<string>? gifts, bool canWait = true)
    {
        const long thing = 1, pet = 2, money = 3, experience = 12;
        var parts = gifts.OrEmpty().Select(gift => gift.Split(',').Select(long.Parse).ToArray()).Where(gift => gift.Length >= 3).ToList();
        var all = parts.FindAll(gift => gift is not [money, experience, ..]).ConvertAll(gift => gift[0] switch
        {
            thing => new Gift(gift[1], gift[2]),
            pet => new(Pet: gift[1]),
            _ => new(Currency: gift[1], Amount: gift[2]),
        });
        if (parts.Count == 0 || canWait && !World.Gifts.GiveAll(player, all))
            return false;
        if (!canWait)
            World.Gifts.Send(player, all);
        foreach (var gift in parts.Where(gift => gift is [money, experience, ..]))
            Raise(player, gift[2]);
        return true;
    }

    /// <summary>What the day has no room for comes with the next one.</summary>
    private void Raise(Player player, long gained)
    {
        var pass = player.Role.warOrder;
        var exp = Math.Min(gained, player.Role.WarOrderRoom(Tables));
        if (gained > 0 && exp <= 0)
        {
            player.WarOrderLeft += gained;
            player.Send(Tell(TextId.WarOrderRestTomorrow, $"{gained}"));
        }

        if (exp <= 0)
            return;
        (pass.dayGetExp, pass.curExp) = (pass.dayGetExp + exp, pass.curExp + exp);
        var (sweeps, minutes) = (Gain(player, PassPrivilege.Sweeps), Gain(player, PassPrivilege.MinutesAway));
        while (Tables.GetWarOrderByID(pass.level + 1) is { } next && pass.curExp >= next.needExp)
            (pass.level, pass.curExp) = (pass.level + 1, pass.curExp - next.needExp);
        // What a new level brings each day, it brings on this one, too.
        player.Role.mopUpCount += Gain(player, PassPrivilege.Sweeps) - sweeps;
        Away.Extend(player, 60 * (Gain(player, PassPrivilege.MinutesAway) - minutes));
        // A new level may have made room.
        Raise(player, gained - exp);
    }

    /// <summary>The role that a request names, if it is the player's own.</summary>
    private Player Named(Player player, long rid)
    {
        var role = World.Roles.Of(player).FirstOrDefault(role => role.Role.rid == rid) ?? player;
        // It may not have been in the game today.
        World.Days.Begin(role);
        return role;
    }

    private static void Tell(Player player)
    {
        var role = player.Role;
        player.TellSelf(new()
        {
            warOrder = role.warOrder ?? new() { level = 1 },
            warOrderTaskList = role.warOrderTaskList.OrEmpty(),
            mopUpCount = role.mopUpCount,
            dareBarrierPass = role.dareBarrierPass.OrEmpty(),
        });
    }
}

public sealed partial class Player
{
    [Kept] internal long WarOrderLeft;
}
