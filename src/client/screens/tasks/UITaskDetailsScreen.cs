/*
 * Lists lines of tasks under two tabs and lets a details page tell about the picked one. A tab
 * calls SetTaskList, which has the rows follow the source for that mode; a pick is then broadcast
 * through OnSelectTaskDetails as a task of that line, and the details page fills itself from the
 * event. The cells draw themselves from the group id in Row.
 */
namespace Client;

public enum ETaskDetatilsMode { None, Doing, Complate }

public class UITaskDetails_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UITaskDetailsCtrl : UICtrlBase
{
    public ReuseLayout taskReuseLayout;
    public Tab tabDoing, tabComplate;
    public UITaskDetailsShowCtrl taskDetailsShowCtrl;
}

/// <summary>Lines of tasks that are open, and those that are over.</summary>
public class UITaskDetailsScreen() : Screen<UITaskDetailsCtrl>(UIConst.UITaskDetails, "uispr_uitaskdetails")
{
    public UITaskDetailsShowScreen taskDetailsShowScreen;
    public ETaskDetatilsMode curMode;

    private Rows<long> _lines;

    protected override void Open()
    {
        // None differs from the modes of both tabs, so the first SetTaskList after opening gets
        // past its test for an unchanged mode.
        curMode = ETaskDetatilsMode.None;
        _lines = new(Now, m_Ctrl.taskReuseLayout, typeof(UITaskDetailsItemScreen), group => group);
        _lines.Picked += (group, _) => EventManager.OnSelectTaskDetails.BroadcastMessage(TaskJournal.FirstOf(group));
        Now.OnOwned(PickIfNone);
        taskDetailsShowScreen = m_Ctrl.taskDetailsShowCtrl.Use<UITaskDetailsShowScreen>();
        Now.On(EventManager.OnSelectTaskDetails, taskDetailsShowScreen.UpdateSubScreen);
        Now.WhenOn(m_Ctrl.tabDoing.onValueChanged, () => SetTaskList(ETaskDetatilsMode.Doing));
        Now.WhenOn(m_Ctrl.tabComplate.onValueChanged, () => SetTaskList(ETaskDetatilsMode.Complate));
        // This stays last: turning the tab on leads through SetTaskList to the first pick and its
        // broadcast, for which the handlers above must be in place.
        m_Ctrl.tabDoing.isOn = true;
    }

    public void SetTaskList(ETaskDetatilsMode mode)
    {
        if (mode == curMode)
            return;
        curMode = mode;
        _lines.Forget();
        _lines.Follow(() => mode == ETaskDetatilsMode.Complate ? Shown.roleAttr.finishTasks.OrEmpty() : GetUnComplateTaskIds());
        PickIfNone();
    }

    /// <summary>
    /// Picks the first row only while none is chosen, so that the player's own choice stays. An
    /// empty list has nothing to tell, and hides the details.
    /// </summary>
    private void PickIfNone()
    {
        m_Ctrl.taskDetailsShowCtrl.SetActiveEx(_lines.All.Count > 0);
        if (_lines.All.Count > 0 && !_lines.Chosen.Any())
            _lines.PickFirst();
    }

    /// <summary>What is in progress comes first, then what can be taken.</summary>
    public static List<long> GetUnComplateTaskIds()
    {
        var logic = Singleton<TaskLogic>.Instance;
        // Distinct lets a group with several rows appear once. The sort is stable, so equal keys
        // keep the order of the table: 10 (waiting), 20 (neither) and 30 (doing) come out as 30,
        // 10, 20.
        return [.. Common.m_Configs.TaskExplan.Select(row => (long)row.ID).Where(group => !logic.CheckTaskFinish(group)).Distinct()
            .OrderBy(group => logic.CheckTaskDoing(group) ? 0 : logic.CheckTaskWaiting(group) ? 1 : 2)];
    }
}

public class UITaskDetailsItemCtrl : UISubCtrlBase
{
    public Label txtTitle, txtLevel, goUseTxt;
    public Image ImgActive, ImgType;
    public ButtonBase btn;
    public Node goUse;
}

public class UITaskDetailsItemScreen : Cell<UITaskDetailsItemCtrl, long>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        var logic = Singleton<TaskLogic>.Instance;
        m_Ctrl.txtTitle.Text = TaskJournal.NameOf(Row);
        m_Ctrl.txtLevel.Text = TaskJournal.LevelAwaited(Shown, Row);
        m_Ctrl.txtLevel.SetActiveEx(m_Ctrl.txtLevel.Text.Length > 0);
        m_Ctrl.ImgType.Sprite = TaskSteps.Badge(logic.IsMainTask(Row));
        m_Ctrl.goUse.Active = TaskJournal.IsUnderWay(Row);
        // The text is written only while its node shows; what is under way but not being done
        // reads as waiting.
        if (m_Ctrl.goUse.Active)
            m_Ctrl.goUseTxt.Text = Text(logic.CheckTaskDoing(Row) ? TextId.TaskRunning : TextId.TaskWaiting);
    }

    public override void Mark(bool chosen) => m_Ctrl.ImgActive.SetActiveEx(chosen);
}
