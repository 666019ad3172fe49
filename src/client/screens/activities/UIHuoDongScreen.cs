/*
 * Offers a reward for finishing three groups of tasks, in two windows that share IsEarned and the
 * same requests. IsEarned reads the tasks known here, while isOK, isGet and overDate come from the
 * server; the button works only when both sides allow it. Each window registers its handlers
 * before it asks, and after a reward is taken it asks again, so that the new answer redraws the
 * button. UIHuoDongItemScreen shows one group and leads the role to the task where it can go on.
 */
namespace Client;

public class UIHuoDongCtrl : UICtrlBase
{
    public Label txtTime;
    public UICommonItemCtrl itemCtrl;
    public CommonPetCtrl petCtrl;
    public ButtonBase btnLinQu;
    public List<UIHuoDongItemCtrl> itemCtrls = [];
    public List<Node> effect = [];
    public Label txtGetNum;
    public ButtonBase btnLog;
}

/// <summary>A reward for new roles, with the tasks that lead to it.</summary>
public class UIHuoDongScreen() : Screen<UIHuoDongCtrl>(UIConst.UIHuoDong)
{
    internal const int Reward = 1;
    private const long Pet = 1845, Thing = 71255;

    /// <summary>
    /// In the order of the lines on screen. ShowTasks pairs them with itemCtrls and stops at the
    /// shorter list, so a further group needs a further line, though IsEarned would count it either
    /// way.
    /// </summary>
    private static readonly long[] _tasks = [2035, 2037, 2036];

    /// <summary>
    /// The text that the layout brings along, saved on loading because Open blanks the label.
    /// </summary>
    private string _promise = "";
    private Activity_RoleLevelActivityInfo.response? _known;

    internal static bool IsEarned => Array.TrueForAll(_tasks, group => Singleton<TaskLogic>.Instance.CheckTaskFinish(group));

    /// <summary>Whether the reward waits for the current role. The server is asked once it is earned.</summary>
    internal static bool IsDue(Role role)
    {
        if (IsEarned && role.NewcomersReward == null)
        {
            // Set before the request as a sign that the server has been asked; later calls find it
            // and send nothing more.
            role.NewcomersReward = new();
            ClientSendProtocolMsg.SendRoleLevelActivityInfo(role.roleAttr.rid);
        }

        return IsEarned && role.NewcomersReward is { isOK: true, isGet: false };
    }

    protected override void Loaded()
    {
        Life.Atlas("uispr_active popup");
        _promise = m_Ctrl.txtTime.Text;
    }

    protected override void Open()
    {
        Now.Opens<UIHuoDongLogScreen>(m_Ctrl.btnLog);
        Now.On(m_Ctrl.btnLinQu.Clicked, () => ClientSendProtocolMsg.SendRoleLevelActivityGetReward(Reward, ShownRid));
        // Forgets the answer of an earlier opening, so a change in the role's things cannot draw
        // from it before the new one arrives.
        _known = null;
        Now.AnswerOrRefusal<Activity_RoleLevelActivityInfo.response>(answer =>
        {
            _known = answer;
            ShowReward();
        });
        Now.Answer<Activity_RoleLevelActivityGetReward.response>(_ => ClientSendProtocolMsg.SendRoleLevelActivityInfo(ShownRid));
        m_Ctrl.effect.ForEach(light => light.SetActiveEx(false));
        m_Ctrl.btnLinQu.SetActiveEx(false);
        m_Ctrl.txtTime.Text = "";                                          // its time may be over
        m_Ctrl.txtGetNum.Text = "0/80";
        m_Ctrl.petCtrl.Use<CommonPetScreen>(new CommonPetScreenParameter((int pet) => UITool.OpenUIPetDetailsScreen(pet, null)))
            .UpdatePet(Pet, 0, 0, true, "");
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(Thing, 1, -1);
        ShowTasks();
        Now.OnOwned(() =>
        {
            ShowTasks();
            ShowReward();
        });
        ClientSendProtocolMsg.SendRoleLevelActivityInfo(ShownRid);
    }

    private void ShowTasks()
    {
        foreach (var (cell, task) in m_Ctrl.itemCtrls.Zip(_tasks))
            cell.Use<UIHuoDongItemScreen>().Updata(task);
    }

    private void ShowReward()
    {
        if (_known is not { } reward)
            return;
        // Three cases: the time is over, the reward is taken and only the layout's text remains,
        // or it still waits and the end date is added.
        m_Ctrl.txtTime.Text = !reward.isOK ? Text(TextId.NewcomersTimeIsOver)
            : reward.isGet ? _promise : _promise + Text(TextId.ValidUntil, TimeUtil.ConvertUnixTimeToString(reward.overDate, noMin: true));
        // A taken reward keeps its button, which is disabled and relabelled; only a reward whose
        // time is over hides it.
        m_Ctrl.btnLinQu.SetActiveEx(reward.isOK);
        m_Ctrl.btnLinQu.Interactable = IsEarned && !reward.isGet;
        m_Ctrl.btnLinQu.Node.Down<Label>()!.Text = Text(reward.isGet ? TextId.TakenAlready : TextId.Take);
        m_Ctrl.effect.ForEach(light => light.SetActiveEx(IsEarned && reward is { isOK: true, isGet: false }));
    }
}

public class UIHuoDongItemCtrl : UISubCtrlBase { public Label txtName, txtWhat, txtGet; public ButtonBase btn; }

/// <summary>A line of tasks with what it gives, and the way to its beginning.</summary>
public class UIHuoDongItemScreen : Sub<UIHuoDongItemCtrl>
{
    /// <summary>
    /// A task's id is its group times this number plus its step, so group 2035 begins with task
    /// 203500001.
    /// </summary>
    private const long StepsOfGroup = 100_000;

    public long taskGroup;

    public void Updata(long group)
    {
        // Updata runs again whenever the role's things change. Ending the earlier scope first
        // keeps a second click handler from being added to the button.
        Now.End();
        taskGroup = group;
        m_Ctrl.txtName.Text = DataManager.Instance.GetTaskGroupName(group);
        m_Ctrl.txtWhat.Text = FirstOf(group) is { } task ? DataManager.Instance.GetTaskDes(task.ID) : "";
        // Takes the last gift that is an item, and writes its number only above one, such as × 3.
        if (Common.m_Configs.GetTaskExplanByID(group)?.reward.FindLast(gift => gift.itemId >= 1) is { } gift)
            m_Ctrl.txtGet.Text = DataManager.Instance.GetItemNameById(gift.itemId) + (gift.itemNum > 1 ? $" × {gift.itemNum}" : "");
        if (Singleton<TaskLogic>.Instance.CheckTaskFinish(group))
            (m_Ctrl.btn.Node.Down<Label>()!.Text, m_Ctrl.btn.Interactable) = (Text(TextId.TaskDone), false);
        Now.On(m_Ctrl.btn.Clicked, OnClickGo);
    }

    private static TaskDefine? FirstOf(long group) => Common.m_Configs.GetTaskByID(group * StepsOfGroup + 1);

    private void OnClickGo()
    {
        var task = FirstOf(taskGroup);
        if (task == null)
            return;
        // A task with a starting character is accepted there. Without one, the role is sent to the
        // task it holds on the way, and if it holds none, Accept is used after all.
        if (task.startNpc <= 0 && NextOnTheWay() is { } next)
        {
            // Read before the window closes, since Shown belongs to this screen.
            var role = Shown;
            GameUIManager.Instance.CloseUI<UIHuoDongScreen>();
            TaskSteps.Go(role, next);
        }
        else
            TaskSteps.Accept(Shown, task);
    }

    /// <summary>A line that nobody gives is over as soon as those before it are; this is what the role can do about them now.</summary>
    private TaskInfo? NextOnTheWay()
    {
        var (tasks, held) = (Singleton<TaskLogic>.Instance, Shown.taskInfos);
        // Starts at this group and, while the role holds no task in it, steps back to the first
        // unfinished group that its first task requires. If 2036 needed 2035 and 2037 and only
        // 2035 were done, the search would go on at 2037. It ends with null when nothing
        // unfinished is left or a first task is missing. The requirements must not form a circle,
        // as nothing else stops the walk.
        for (var group = taskGroup; group > 0; group = FirstOf(group)?.finishTasks.Find(before => !tasks.CheckTaskFinish(before)) ?? 0)
        {
            if (held.Values.FirstOrDefault(task => tasks.GetTaskGroup(task.taskId) == group) is { } next)
                return next;
        }

        return null;
    }
}

public class UINewHuoDongCtrl : UICtrlBase
{
    public Label txtTime, txt1, txt2;
    public UICommonItemCtrl ItemCtrl;
    public Node Trans1, Trans2;
    public ButtonBase btnLingQu, btnLog;
    public Image imgYiLingQu, imgJieShu;
}

/// <summary>The same reward with the day on which it ends.</summary>
public class UINewHuoDongScreen() : Screen<UINewHuoDongCtrl>(UIConst.UINewHuoDong)
{
    private string _label = "";

    /// <summary>
    /// Saved before Open blanks the label; each answer puts the date behind this text, so it must
    /// not be read back from the label later.
    /// </summary>
    protected override void Loaded() => _label = m_Ctrl.txtTime.Text;

    protected override void Open()
    {
        m_Ctrl.ItemCtrl.SetActiveEx(false);
        m_Ctrl.txtTime.Text = "";
        Now.Opens<UIHuoDongLogScreen>(m_Ctrl.btnLog);
        Now.On(m_Ctrl.btnLingQu.Clicked, () => ClientSendProtocolMsg.SendRoleLevelActivityGetReward(UIHuoDongScreen.Reward, ShownRid));
        Now.AnswerOrRefusal<Activity_RoleLevelActivityInfo.response>(OnRoleLevelActivityInfo);
        Now.Answer<Activity_RoleLevelActivityGetReward.response>(_ => ClientSendProtocolMsg.SendRoleLevelActivityInfo(ShownRid));
        // Changes only whether the button can be pressed; whether it is visible depends on the
        // server's answer.
        Now.OnOwned(() => m_Ctrl.btnLingQu.Interactable = UIHuoDongScreen.IsEarned);
        ClientSendProtocolMsg.SendRoleLevelActivityInfo(ShownRid);
    }

    private void OnRoleLevelActivityInfo(Activity_RoleLevelActivityInfo.response answer)
    {
        // Exactly one of the three shows: the mark for the end if isOK is false, the mark for
        // taken if isGet is true as well, or else the button.
        m_Ctrl.imgJieShu.SetActiveEx(!answer.isOK);
        m_Ctrl.imgYiLingQu.SetActiveEx(answer.isOK && answer.isGet);
        m_Ctrl.btnLingQu.SetActiveEx(answer.isOK && !answer.isGet);
        m_Ctrl.btnLingQu.Interactable = UIHuoDongScreen.IsEarned;
        m_Ctrl.txtTime.Text = _label + TimeUtil.ConvertUnixTimeToString(answer.overDate);
    }
}
