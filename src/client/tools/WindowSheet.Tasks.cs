/*
 * Gives the role buffs and tasks drawn from the config tables, writing them directly into its
 * attributes and taskInfos.
 */
namespace Client;

public static partial class WindowSheet
{
    private static void MakeBuffs(Role role) =>
        role.roleAttr.newRolebuffs = Common.m_Configs.RoleBuff.Take(4)
            .ToDictionary(row => (long)row.ID,
                row => new newRolebuffs { buffId = row.ID, buffOverTime = row.ID == 1 ? -1 : 4000 * row.ID });

    /// <summary>Tasks that are offered, under way and over, as the table has them.</summary>
    private static void MakeTasks(Role role)
    {
        var logic = Singleton<TaskLogic>.Instance;
        var groups = Common.m_Configs.TaskExplan.Select(row => (long)row.ID).ToList();
        role.roleAttr.finishTasks = [.. groups.Take(1)];
        // DefaultIfEmpty lets a task without conditions count as level 0 instead of making Max
        // throw.
        var latest = Common.m_Configs.Task.MaxBy(task => task.condition.Select(c => c.level).DefaultIfEmpty().Max())!;
        // Positions 0 to 2 are accepted groups, 3 is the latest task's group and waits, 4 is
        // accepted. groups[4] requires five groups.
        foreach (var (i, group) in groups.Skip(1).Take(3).Append(logic.GetTaskGroup(latest.ID)).Append(groups[4]).Index())
        {
            if (Common.m_Configs.Task.Find(task => logic.GetTaskGroup(task.ID) == group) is { } task)
                role.taskInfos[task.ID] =
                    new() { taskId = task.ID, taskStatus = i == 3 ? (long)TaskStatus.WAIT : (long)TaskStatus.ACCEPT, taskSchedule = 1 };
        }
    }
}
