namespace Client;

/// <summary>What both journals show of a line of tasks. A line is named by its first step.</summary>
public static class TaskJournal
{
    private const int FirstStep = 1, Steps = 100_000;

    private static TaskLogic Logic => Singleton<TaskLogic>.Instance;

    public static long FirstOf(long group) => group * Steps + FirstStep;
    public static string NameOf(long group) =>
        Common.m_Configs.GetTaskByID(FirstOf(group)) is { } task ? DataManager.Instance.GetTaskName(task.ID) : "null";

    /// <summary>What it is about, and what one learns by it.</summary>
    public static string StoryOf(long group)
    {
        if (Common.m_Configs.GetTaskExplanByID(group) is not { } row)
            return "null";
        var experience = RewardsOfSteps(group).Sum(reward => reward.exp);
        return Text(row.explan) + (experience > 0 ? "\n" + Text(TextId.TaskBringsExperience, experience) : "");
    }

    /// <summary>Things and pets first, then the money: of the whole line, and of each step on its way.</summary>
    public static List<taskexinfo> RewardsOf(long group)
    {
        var (last, steps) = (Common.m_Configs.GetTaskExplanByID(group)?.reward ?? [], RewardsOfSteps(group));
        var things = steps.Where(reward => Common.m_Configs.GetItemByID(reward.itemId) is { type: not (int)ItemType.TASK })
            .Select(reward => new taskexinfo { itemId = reward.itemId, itemNum = reward.itemNum })
            .Concat(last.Where(reward => reward.itemId > 0)).GroupBy(reward => reward.itemId)
            .Select(same => new taskexinfo { itemId = same.Key, itemNum = same.Sum(reward => Math.Max(1, reward.itemNum)) });
        taskexinfo[] money =
        [
            new() { stone = last.Sum(reward => reward.stone) + steps.Sum(reward => reward.stone) },
            new() { gold = last.Sum(reward => reward.gold) + steps.Sum(reward => reward.gold) },
            new() { denar = last.Sum(reward => reward.denar) + steps.Sum(reward => reward.denar) },
            new() { lockDenar = last.Sum(reward => reward.lockDenar) + steps.Sum(reward => reward.lockDenar) },
            new() { active = last.Sum(reward => reward.active) + steps.Sum(reward => reward.active) },
        ];
        return
        [
            .. things, .. last.Where(reward => reward is { itemId: < 1, petId: > 0 }),
            .. money.Where(sum => sum.stone + sum.gold + sum.denar + sum.lockDenar + sum.active > 0),
        ];
    }

    private static List<taskReward> RewardsOfSteps(long group) =>
        [.. Common.m_Configs.Task.Where(step => step.ID / Steps == group).SelectMany(step => step.reward)];

    public static bool IsUnderWay(long group) => Logic.CheckTaskDoing(group) || Logic.CheckTaskWaiting(group);

    /// <summary>The level that a line still waits for; nothing once the role has reached it.</summary>
    public static string LevelAwaited(Role role, long group) => LevelOf(group) is { } needs
        && (needs.level > role.roleAttr.level || needs.trans > role.roleAttr.trans)
            ? Text(TextId.Needs, Logic.LevelNeeded(needs.trans, needs.level)) : "";

    /// <summary>Of a line that hasn't begun. Where it names none, that of the lines that come before it.</summary>
    private static taskCondition? LevelOf(long group) =>
        Logic.CheckOnTask(group) || Logic.CheckTaskFinish(group) || Common.m_Configs.GetTaskByID(FirstOf(group)) is not { } task ? null
            : task.condition.FindLast(c => c.level >= 1 || c.trans >= 1)
                ?? task.finishTasks.Select(before => LevelOf(before)).MaxBy(needs => (needs?.trans, needs?.level));

    /// <summary>Asks before a line is given up for its price, as that can't be taken back.</summary>
    public static void GiveUp(long group, long rid, TextId poor)
    {
        if (Common.m_Configs.GetTaskExplanByID(group)?.needinfo is not [var price, ..])
            return;
        var (money, sum) = ((ECurrecyType)price.currencyType, price.currencyValue);
        Ask(Text(TextId.AskToGiveUpTask, StringUtil.CurrecyToString(money, sum) ?? "", NameOf(group)),
            () => Affords(rid, poor, (money, sum)),
            () => ClientSendProtocolMsg.SendTaskReset(group, rid), EBoxStyle.Del);
    }
}

/// <summary>One reward: a pet, an item or a sum.</summary>
public abstract class TaskRewardScreen<C> : Cell<C, taskexinfo>
    where C : TaskRewardCtrl
{
    protected override void Fill() => Updata(Row);

    public virtual void Updata(taskexinfo reward)
    {
        var isPet = reward is { itemId: < 1, petId: > 0 };
        m_Ctrl.petCtrl.SetActiveEx(isPet);
        m_Ctrl.itemCtrl.SetActiveEx(!isPet);
        if (isPet)
            m_Ctrl.petCtrl.Use<CommonPetScreen>(new CommonPetScreenParameter(ShowPet)).UpdatePet(reward.petId, 0, 0, true, "");
        else
            m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByReward(reward);
    }

    private static void ShowPet(int petId) =>
        GameUIManager.Instance.OpenUI<CommonPetInfoScreen>(new CommonPetInfoScreenParameter(petId), true);
}

public abstract class TaskRewardCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public CommonPetCtrl petCtrl;
}
