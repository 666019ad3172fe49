/*
 * Shows whether the chosen line is under way, not taken or over, and for one under way also its
 * present step with the items and pets it asks for. The group comes in through onCliCkTaskId and
 * is kept in _group, so that a task message can draw it again. Show decides on the state, ShowOnly
 * switches the three nodes, and ShowStep fills in the step and hands the needs to two sets of
 * rows.
 */
namespace Client;

public class UITaskInfoRightCtrl : UISubCtrlBase
{
    public Node objJX, objDai, objWC, objInfo, objTJ, objPet, objItem;
    public Image imgZhu;
    public Label txtName, txtInfo, txtTJ;
    public ReuseLayout reusePet, reuseItem;
}

public class UITaskInfoRightItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public Label txt; }
public class UITaskInfoRightPetCtrl : UISubCtrlBase { public CommonPetCtrl petCtrl; public Label txt; }

/// <summary>How far the chosen line has come, and what its present step asks for.</summary>
public class UITaskInfoRightScreen : Page<UITaskInfoRightCtrl>
{
    public List<TaskItemSet> taskItems = [];
    public List<TaskPetSet> taskPetSets = [];

    private Rows<TaskPetSet> _pets;
    private Rows<TaskItemSet> _items;
    private long _group;

    protected override void Open()
    {
        _pets = new(Now, m_Ctrl.reusePet, typeof(UITaskInfoRightPetScreen), pet => pet);
        _items = new(Now, m_Ctrl.reuseItem, typeof(UITaskInfoRightItemScreen), item => item);
        Now.On(EventManager.onCliCkTaskId, row => Show(_group = row.m_taskGroupId));
        Now.Answer<Task_TaskInfo.request>(_ =>
        {
            // Zero means that no line has been picked so far, and there is nothing to draw again.
            if (_group > 0)
                Show(_group);
        });
        // Null equals none of the three nodes, so all three are hidden until a line is picked.
        ShowOnly(null);
    }

    private void ShowOnly(Node? part)
    {
        foreach (var node in new[] { m_Ctrl.objJX, m_Ctrl.objDai, m_Ctrl.objWC })
            node.Active = node == part;
    }

    private void Show(long group)
    {
        // Being over is tested first, so a finished line isn't shown as under way, whatever
        // IsUnderWay says of it.
        if (Singleton<TaskLogic>.Instance.CheckTaskFinish(group))
            ShowOnly(m_Ctrl.objWC);
        else if (TaskJournal.IsUnderWay(group))
        {
            ShowOnly(m_Ctrl.objJX);
            ShowStep(group);
        }
        else
            ShowOnly(m_Ctrl.objDai);
    }

    private void ShowStep(long group)
    {
        var logic = Singleton<TaskLogic>.Instance;
        // The role holds tasks by their id, not by line, so the present step is the held task
        // whose group matches. If no configuration row belongs to it, step is null and the text
        // and the level condition stay blank.
        var current = Shown.taskInfos.Keys.FirstOrDefault(id => logic.GetTaskGroup(id) == group);
        var step = Common.m_Configs.GetTaskByID(current);
        m_Ctrl.imgZhu.Sprite = TaskSteps.Badge(logic.IsMainTask(group));
        // Wins brings its own leading space: 3 of 10 fights won adds " 3/10". A single fight, or a
        // task that isn't held, adds nothing.
        m_Ctrl.txtName.Text = TaskJournal.NameOf(group) + TaskSteps.Wins(Shown.taskInfos.GetValueOrDefault(current));
        // The cost gets a line of its own, and only where there is one; conditions that ask for
        // 100 and 50 stones appear as one sum of 150.
        m_Ctrl.txtInfo.Text = step == null ? "" : DataManager.Instance.GetTaskDes(step.ID)
            + (TaskSteps.Cost(step) is { Length: > 0 } cost ? $"\n{Text(TextId.Needs, cost)}" : "");
        m_Ctrl.txtTJ.Text = step == null ? "" : TaskSteps.LevelText(Shown, step);
        (taskItems, taskPetSets) = (DataManager.Instance.GetTaskItemList(current), DataManager.Instance.GetTaskPetList(current));
        m_Ctrl.objInfo.Active = true;
        m_Ctrl.objTJ.Active = m_Ctrl.txtTJ.Text.Length > 0;
        m_Ctrl.objItem.Active = taskItems.Count > 0;
        m_Ctrl.objPet.Active = taskPetSets.Count > 0;
        _items.Show(taskItems);
        _pets.Show(taskPetSets);
    }
}

public class UITaskInfoRightItemScreen : Cell<UITaskInfoRightItemCtrl, TaskItemSet>
{
    protected override void Fill() => Updata(Row);

    public void Updata(TaskItemSet item)
    {
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(item.itemId, 0, -1);
        m_Ctrl.txt.Text = item.Count(Shown);
    }
}

public class UITaskInfoRightPetScreen : Cell<UITaskInfoRightPetCtrl, TaskPetSet>
{
    protected override void Fill() => Updata(Row);

    public void Updata(TaskPetSet needed)
    {
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(needed.petId, needed.petTrun, needed.petLevel, true, "");
        // One fitting pet is enough here: a count of 3 reads "1/1" just as 1 does, and 0 reads
        // "0/1".
        var isThere = needed.CountOf(Shown) > 0;
        m_Ctrl.txt.Text = isThere ? "1/1" : "0/1";
        m_Ctrl.txt.Color = isThere ? ColorConst.Enough : ColorConst.Short;
    }
}
