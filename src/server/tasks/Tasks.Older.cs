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

        // The king in the cave now gives the clapper with his last words: whoever carries it has only the way to the town before him.
        const long lastWords = 101000002, clapper = 5003;
        if (player.Items.Values.Any(item => item.itemId == clapper) && player.Tasks.Remove(lastWords, out var held))
            player.Tasks[++held.taskId] = held;
    }
}
