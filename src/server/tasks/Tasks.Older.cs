namespace Server;

// Worlds that were stored before the story led through all lands.
internal sealed partial class Tasks
{
    /// <summary>Up to 2026 the chapters beyond the meadow were side stories, with the numbers 17 to 36. No other task may ever have these:
    /// whoever had done it would have done a chapter after the next start.</summary>
    internal static long Today(long group) => group is >= 17 and <= 36 ? group - 17 + 1034 : group;

    internal static void TakeOver(Player player)
    {
        player.Role.finishTasks = player.Role.finishTasks?.Select(Today).Distinct().ToList();
        foreach (var task in player.Tasks.Values.Where(task => Today(GroupOf(task.taskId)) != GroupOf(task.taskId)).ToList())
        {
            player.Tasks.Remove(task.taskId);
            task.taskId += (Today(GroupOf(task.taskId)) - GroupOf(task.taskId)) * StepsOfGroup;
            player.Tasks[task.taskId] = task;
        }
    }
}
