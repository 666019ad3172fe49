namespace Client;

public enum TaskGroupType
{
    MIN = 1, MAIN_LINE = 1, SIDE_LINE, GUIDE, DAILY, DUNGEO, ASSAULT, JOB, NEW, GUILD_TASK_1, GUILD_TASK_2, GUILD_TASK_3, MAX,
}

/// <summary>The tasks of every role. The number of a task is made of its group and its step.</summary>
public partial class TaskLogic
{
    private const int Steps = 100_000, GroupsOfType = 1000, FirstSideGroup = 6000;

    private readonly ItemLogic m_ItemLogic = Singleton<ItemLogic>.Instance;
    private readonly PetLogic m_PetLogic = Singleton<PetLogic>.Instance;

    private static Role Me => Singleton<Role>.Instance;

    /// <summary>Whether what the task asks for waits in the depot of its giver.</summary>
    public static bool IsKeptByGiver(TaskDefine task) =>
        Common.m_Configs.GetNpcScriptByID(task.startScript)?.script is { petId: > 0 } or { itemId: > 0 };

    /// <summary>Whether the way to the task first leads to wild pets: to beat them, to catch one or to find what they have.</summary>
    public static bool IsHunt(TaskDefine task) => task.taskNavigate is { Count: > 1 }
        && (task.waitPet is { petId: > 0 } || task.waitItem.Count > 0 || task.condition.Exists(c => c.monsterId > 0) || IsCatch(task));

    /// <summary>Whether a pet is wanted that lives at a stop on the way.</summary>
    public static bool IsCatch(TaskDefine task) => task.taskNavigate is { Count: > 1 } && !IsKeptByGiver(task)
        && task.condition.Exists(c => (c.petId > 0 || c.petDna > 0) && c.reheatTimes < 1);

    /// <summary>Whether a pet is wanted that the player has to bring up first.</summary>
    public static bool IsForAGrownPet(TaskDefine task) => !IsKeptByGiver(task) && !IsCatch(task)
        && task.condition.Exists(c => c.petImage > 0 || c.petId > 0 || c.petDna > 0);

    /// <summary>From whom something is to be fetched for the task; 0 for none.</summary>
    public static long FetchedFrom(TaskDefine task) => task.taskNavigate is { Count: > 1 } stops
        && (IsKeptByGiver(task) || task.condition.Exists(c => c.itemId > 0 || c.reheatTimes > 0)) ? PersonAt(stops[^2]) : 0;

    private static long PersonAt(taskNavigate stop) => Common.m_Configs.Npc.Where(npc => npc.map == stop.map)
        .MinBy(npc => Vector2.DistanceSquared(new(npc.x, npc.y), new(stop.x, stop.y)))?.ID ?? 0;

    [Handles]
    public MessageRouteArg? OnTaskInfoResponse(Task_TaskInfo.request told, long rid)
    {
        var (arg, role) = (new MessageRouteArg { rid = rid, updateMode = [] }, MultiDataMgr<Role>.GetEx(rid));
        foreach (var (id, task) in told.taskInfo.OrEmpty())
        {
            var status = (TaskStatus)task.taskStatus;
            if (status is TaskStatus.FINISH or TaskStatus.GIVEUP)
                role.taskInfos.Remove(id);
            else if (status is TaskStatus.WAIT or TaskStatus.ACCEPT or TaskStatus.UPDATE || role.taskInfos.ContainsKey(id))
                role.taskInfos[id] = task;
            if (role.loginOk && Row(id) is { } row)
                TellStory(arg, status, row);
            arg.updateMode.Add(task.taskStatus);
        }

        Sort(role);
        return arg;
    }

    /// <summary>Lists show the tasks of a role in the order in which it has them, and people offer to take them back so: the story, chapter
    /// by chapter, what was taken last, what came last with a new level, then what comes soonest.</summary>
    public void Sort(Role role)
    {
        var me = role.roleAttr;
        List<taskCondition> NeedsOf(long task) => Row(task)?.condition ?? [];
        role.taskInfos = role.taskInfos.OrderByDescending(task => IsOfTheStory(task.Key)).ThenByDescending(task => task.Value.acceptTime)
            .ThenBy(task => IsOfTheStory(task.Key) ? task.Key : 0)
            .ThenBy(task => NeedsOf(task.Key).Select(c => (Math.Max(0, c.trans - me.trans), Math.Max(0, c.level - me.level)))
                .DefaultIfEmpty().Max())
            .ThenByDescending(task => NeedsOf(task.Key).Select(c => (c.trans, c.level)).DefaultIfEmpty().Max())
            .ToDictionary();
    }

    public bool CheckTaskAcceptCondition(long taskId) => Row(taskId) is { } row
        && row.condition.TrueForAll(c => c.level <= Me.roleAttr.level && c.trans <= Me.roleAttr.trans)
        && row.finishTasks.TrueForAll(group => CheckTaskFinish(group));

    /// <summary>Whether the player has left the task to others.</summary>
    public static bool IsOnBoard(TaskInfo task) => task.isMarketingIndex >= 2;

    /// <summary>Whether a tap leads to somebody who gives the task.</summary>
    public bool IsOpen(TaskInfo task) => task.taskStatus == (long)TaskStatus.WAIT && CheckTaskAcceptCondition(task.taskId);

    /// <summary>What keeps the current role from taking a task, as its giver says it, and what it can do meanwhile.</summary>
    public string WhyNotYet(TaskDefine task)
    {
        var before = Row(task.finishTasks.Find(group => !CheckTaskFinish(group)) * Steps + 1);
        var needs = task.condition.Find(c => c.level > Me.roleAttr.level || c.trans > Me.roleAttr.trans);
        var after = before == null ? "" : Text(TextId.TaskComesAfter, RichTextUtils.LinkTo(RichTextLinkSet.Errand, before.ID));
        if (task.taskPrompt > 0)
            return $"{Text(task.taskPrompt)}\n{(task.startNpc < 1 ? "" : after)}".Trim();
        if (before != null && CheckTaskAcceptCondition(before.ID))
            return after;
        var level = Common.m_Configs.LevelInWords(Math.Max(needs?.trans ?? 0, Me.roleAttr.trans), needs?.level ?? 0);
        return $"{(after.Length > 0 ? after : Text(TextId.TaskComesAtLevel, level))}\n{Meanwhile()}";
    }

    /// <summary>What brings the current role on until it is old enough, with a link that leads there: an errand, a cave that it has never
    /// been through, or wild pets.</summary>
    private string Meanwhile() =>
        NextErrand() is { } errand ? Text(TextId.MeanwhileErrand, RichTextUtils.LinkTo(RichTextLinkSet.Errand, errand.taskId))
        : ModuleManager.NewCaves(Me.roleAttr).LastOrDefault() is { Gate: { } gate, Cave: var cave }
            ? Text(TextId.MeanwhileCave, cave.Name, RichTextUtils.LinkTo(RichTextLinkSet.Person, gate.ID))
        : Text(TextId.MeanwhileLand, RichTextUtils.LinkTo(RichTextLinkSet.Land, Common.m_Configs.LandFor(Me.roleAttr.level)));

    /// <summary>What is done and waits for its reward, what the current role has begun, or what somebody asks of it.</summary>
    private TaskInfo? NextErrand()
    {
        var tasks = Me.taskInfos.Values.Where(task => !IsOnBoard(task));
        return tasks.FirstOrDefault(task => CheckTaskFinishCondition(task.taskId))
            ?? tasks.FirstOrDefault(task => task.taskStatus != (long)TaskStatus.WAIT && Row(task.taskId) is { } row && !IsForAGrownPet(row))
            ?? tasks.FirstOrDefault(IsOpen);
    }

    /// <summary>What the current role still has to reach. Whoever was reborn would take "0 轉 40 級" for something long behind him.</summary>
    public string LevelNeeded(long trans, long level) => StringUtil.GetLevel(Math.Max(trans, Me.roleAttr.trans), level);

    /// <summary>What is still to be done of a task that somebody has given, waits for or has something for, as he says it; null if
    /// there is none, and nothing if he can take one back.</summary>
    public string? WhatIsLeft(long npcId)
    {
        var tasks = Me.taskInfos.Values.Where(task => task.taskStatus != (long)TaskStatus.WAIT)
            .Select(task => Row(task.taskId)).OfType<TaskDefine>().ToList();
        if (tasks.Exists(task => task.endNpc == npcId && CheckTaskFinishCondition(task.ID)))
            return "";
        return (tasks.Find(task => task.endNpc == npcId) ?? tasks.Find(task => task.startNpc == npcId)
            ?? tasks.Find(task => FetchedFrom(task) == npcId && !CheckTaskFinishCondition(task.ID))) is not { } task ? null
            : Text(TextId.TaskNotDoneYet, DataManager.Instance.GetTaskName(task.ID), DataManager.Instance.GetTaskDes(task.ID));
    }

    /// <summary>Whether the current role can hand the task in; one that is only offered it can't.</summary>
    public bool CheckTaskFinishCondition(long taskId) =>
        Me.taskInfos.Values.FirstOrDefault(t => t.taskId == taskId) is { } task && task.taskStatus != (long)TaskStatus.WAIT
        && (task.taskStatus == (long)TaskStatus.FINISH
            || Row(taskId) is { } row && row.condition.TrueForAll(c => IsMet(c, task)) && HasWhatItWaitsFor(row));

    public bool CheckTaskFinish(long group) => Me.roleAttr.finishTasks.OrEmpty().Contains(group);
    public bool CheckOnTask(long group) => Holds(group, status => status != TaskStatus.WAIT);
    public bool CheckTaskDoing(long group) => Holds(group, status => status == TaskStatus.ACCEPT);
    public bool CheckTaskWaiting(long group) => Holds(group, status => status == TaskStatus.WAIT);
    public bool isCanResetTask(long group) => Common.m_Configs.GetTaskExplanByID(group)?.needinfo.Count > 0;

    public bool IsMainTask(long group) =>
        Common.m_Configs.GetConfig().newTaskCheckFlg ? Row(group * Steps + 1)?.isImportant ?? false : group < FirstSideGroup;

    public long GetTaskGroup(long taskId) => taskId / Steps;
    public long GetTaskGroupType(long taskId) => taskId / Steps / GroupsOfType;
    public bool IsOfTheStory(long taskId) => GetTaskGroupType(taskId) is (long)TaskGroupType.MAIN_LINE or (long)TaskGroupType.SIDE_LINE;

    /// <summary>How many pieces of a thing the tasks under way still ask for.</summary>
    public static long LackingForTasks(Role role, long item)
    {
        var asked = role.taskInfos.Values.Where(task => task.taskStatus != (long)TaskStatus.WAIT)
            .SelectMany(task => DataManager.Instance.GetTaskItemList(task.taskId)).Where(needs => needs.itemId == item)
            .Sum(needs => Math.Max(1, needs.itemNum));
        return Math.Max(0, asked - role.Belongings.CountOf(item, Aim.Show));
    }

    private static TaskDefine? Row(long taskId) => Common.m_Configs.GetTaskByID(taskId);
    private static bool Holds(long group, Func<TaskStatus, bool> isMeant) =>
        Me.taskInfos.Any(t => t.Key / Steps == group && isMeant((TaskStatus)t.Value.taskStatus));

    /// <summary>What is shown and said when a task begins or ends.</summary>
    private static void TellStory(MessageRouteArg arg, TaskStatus status, TaskDefine row)
    {
        if (status is not (TaskStatus.ACCEPT or TaskStatus.FINISH))
            return;
        var (chat, npc) = status == TaskStatus.ACCEPT ? (row.taskBeginSliceChat, row.startNpc) : (row.taskEndSliceChat, row.endNpc);
        if (status == TaskStatus.ACCEPT && row.taskBeginVideo.Length > 0)
            arg.taskBeginVideo = row.taskBeginVideo;
        if (status == TaskStatus.FINISH && row.taskEndVideo.Length > 0)
            arg.taskEndVideo = row.taskEndVideo;
        if (chat >= 1)
            (arg.sliceChatId, arg.rid) = (chat, npc);
    }

    private static bool HasWhatItWaitsFor(TaskDefine row) => row.waitItem.TrueForAll(waited => Me.Belongings.WhyNot(waited) == 0)
        && (row.waitPet == null || Me.Belongings.HasPetsForTask(row.waitPet.AsCondition()));

    private static bool IsMet(taskCondition c, TaskInfo task) =>
        Me.Belongings.IsGrownFor(c) && Me.Belongings.WhyNot(c) == 0 && Me.Belongings.HasPetsForTask(c)
            && (c.monsterId < 1 || task.taskSchedule >= c.monsterNum)
            && Me.roleAttr.stone >= c.stone;
}
