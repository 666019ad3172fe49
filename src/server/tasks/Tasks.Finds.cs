namespace Server;

// Battles help with tasks: they count, and what is looked for turns up sooner.
internal sealed partial class Tasks
{
    private const int FindsOfHundred = 70, MeetingsOfHundred = 50;

    private IEnumerable<(TaskInfo Task, TaskDefine Row)> UnderWay(Player player) =>
        from task in player.Tasks.Values
        where IsTaken(task)
        let row = Tables.GetTaskByID(task.taskId)
        where row != null
        select (task, row);

    internal void CountBeaten(Player player, List<Fighter> beaten)
    {
        var changes = new Dictionary<long, TaskInfo>();
        foreach (var (task, row) in UnderWay(player))
        {
            foreach (var c in row.condition.Where(c => c.monsterId > 0 && task.taskSchedule < c.monsterNum))
            {
                var more = beaten.Count(f => f.Kind?.ID == c.monsterId);
                if (more == 0)
                    continue;
                task.taskSchedule = Math.Min(c.monsterNum, task.taskSchedule + more);
                changes[task.taskId] = task;
            }
        }

        if (changes.Count > 0)
            player.Send(new Task_TaskInfo.request { taskInfo = changes });
    }

    /// <summary>Whoever lets his role fight by itself would beat what he has to catch again and again.</summary>
    internal void TellOfMissed(Player player, List<Fighter> beaten)
    {
        if (player.Role.isAuto >= 1 && ToCatch(player).FirstOrDefault(kind => beaten.Exists(f => f.Kind?.ID == kind)) is > 0 and var missed)
            player.Send(Tell(TextId.PreyBeaten, Tables.GetMonsterByID(missed)!.Name));
    }

    internal bool HasToCatch(Player player, long kind) => ToCatch(player).Contains(kind);

    /// <summary>A thing that one of the role's tasks still waits for, if the beaten had one.</summary>
    internal long? Find(Player player)
    {
        var missing = UnderWay(player).SelectMany(t => t.Row.waitItem).Where(i => player.Belongings.WhyNot(i) == TextId.ItemsMissing)
            .ToList();
        return missing.Count > 0 && Dice.Next(100) < FindsOfHundred ? missing[Dice.Next(missing.Count)].itemId : null;
    }

    /// <summary>Whoever a task waits for comes young, and has yet to grow up with the role.</summary>
    internal long? WaitedLevel(Player player, long kind) =>
        UnderWay(player).Select(t => t.Row.waitPet)
            .FirstOrDefault(pet => pet?.petId == kind && player.Pets.Values.All(p => p.petId != kind)) is { } waited
                ? Math.Max(1, waited.petLevel) : null;

    private IEnumerable<long> KindsOf(taskCondition c) =>
        c.petId <= 0 && Tables.GetMonsterDNAByID(c.petDna) is { } family ? family.petID.Select(kind => (long)kind) : [c.petId];

    private IEnumerable<long> ToCatch(Player player) =>
        UnderWay(player).SelectMany(t => t.Row.condition.Append(t.Row.waitPet.AsCondition()))
            .Where(c => !player.Belongings.HasPetsForTask(c)).SelectMany(KindsOf)
            .Where(kind => kind > 0 && player.Pets.Values.All(pet => pet.petId != kind));

    /// <summary>One of the kinds here that the role has to beat or to catch; none as often as not.</summary>
    internal MonsterDefine? Wanted(Player player, EncountDefine area)
    {
        var here = area.Groups.Select(met => Tables.GetGroupByID(met.Group)).OfType<GroupDefine>()
            .SelectMany(group => group.Pets).Select(pet => pet.Kind).ToHashSet();
        var wanted = UnderWay(player).SelectMany(t => t.Row.condition.Where(c => t.Task.taskSchedule < c.monsterNum)
                .Select(c => (long)c.monsterId))
            .Concat(ToCatch(player)).Where(here.Contains).ToList();
        return wanted.Count > 0 && Dice.Next(100) < MeetingsOfHundred ? Tables.GetMonsterByID(wanted[Dice.Next(wanted.Count)])
            : null;
    }
}
