namespace Client;

/// <summary>What both journals show of a line of tasks. A line is named by its first step.</summary>
internal static class TaskJournal
{
    private const int FirstStep = 1, Steps = 100_000;

    private static TaskLogic Logic => Singleton<TaskLogic>.Instance;

    public static long FirstOf(long group) => group * Steps + FirstStep;
    public static string NameOf(long group) =>
        Common.m_Configs?.GetTaskByID(FirstOf(group)) is { } task ? DataManager.Instance.GetTaskName(task.ID) : "null";
    public static string StoryOf(long group) => Common.m_Configs?.GetTaskExplanByID(group) is { } row ? Text(row.explan) : "null";
    public static List<taskexinfo> RewardsOf(long group) => Common.m_Configs?.GetTaskExplanByID(group)?.reward ?? [];
    public static bool IsUnderWay(long group) => Logic.CheckTaskDoing(group) || Logic.CheckTaskWaiting(group);

    /// <summary>Asks before a line is given up for its price, as that can't be taken back.</summary>
    public static void GiveUp(long group, long rid)
    {
        if (Common.m_Configs?.GetTaskExplanByID(group)?.needinfo is not [var price, ..])
            return;
        var (money, sum) = ((ECurrecyType)price.currencyType, price.currencyValue);
        Ask(Text(TextId.AskToGiveUpTask, StringUtil.CurrecyToString(money, sum) ?? "", NameOf(group)), () => Affords(rid, (money, sum)),
            () => ClientSendProtocolMsg.SendTaskReset(group, rid), EBoxStyle.DelNo);
    }
}

/// <summary>One reward: a pet, an item or a sum.</summary>
public abstract class TaskRewardScreen<C>(UISubCtrlBase control, ScreenParameter? p) : Cell<C, taskexinfo>(control, p)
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
