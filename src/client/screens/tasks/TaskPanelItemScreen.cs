/*
 * Shows one task as a row of blocks: title, level, opponent, items, cost and pets, where a block
 * with nothing to show is hidden. UpdateItem with a task stores the task, its page and its table
 * row, and then runs the parts, which all read those fields. A click goes first to the page, which
 * marks the chosen row, and then to TaskSteps, which takes the next step.
 */
namespace Client;

public class TaskPanelItemCtrl : UISubCtrlBase
{
    public Node goTitle, goDes, goConditions, goMat, petGo, killpet, goCost, goNpc;
    public Image imgType;
    public Label txtTitle, txtDetail, txtConditions, txtCost, txtWait;
    public ReuseLayout reuseLayoutMat;
    public TaskPanelItemPetItemCtrl taskPanelCtrl;
    public TaskPanelItemKillPetItemCtrl killPetItemCtrl;
    public UITaskPanelNpcItemCtrl npcItemCtrl;
    public ButtonBase btn;
    public Image imgSelect;
}

/// <summary>A task with what it still asks for. A click on it takes the next step.</summary>
public partial class TaskPanelItemScreen : Sub<TaskPanelItemCtrl>
{
    public TaskInfo taskInfo;
    public TaskDefine taskDef;
    public List<TaskItemSet> taskItemSets = [];
    public List<TaskPetSet> taskPetSets = [];
    public List<TaskKillPet> taskKillPets = [];
    public TaskPanelTaskScreen taskScreen;

    private bool IsOffered => taskInfo.taskStatus == (long)TaskStatus.WAIT;

    /// <summary>
    /// Empty for an offered task, as txtWait already tells the player to tap. Otherwise the next
    /// step, and the hint for beginners where there is none.
    /// </summary>
    private string WhatATapDoes => IsOffered ? ""
        : TaskSteps.NextStep(taskInfo) is { Length: > 0 } next ? next : TaskSteps.ForBeginners(Shown, taskInfo);

    public override void OnInit()
    {
        // Cleared before the click is hooked, so that running this again doesn't make one click
        // count twice.
        Now.End();
        Now.On(m_Ctrl.btn.Clicked, OnClick);
    }

    /// <summary>For tasks that stand in the table.</summary>
    public void UpdateItem(TaskInfo task, TaskPanelTaskScreen page)
    {
        // The parts below read these fields, so they are set first. The page makes a fresh copy of
        // the row for each call; the pet cells are copied anew each time, so a second call on the
        // same row would add to them.
        taskInfo = task;
        taskScreen = page;
        // The page skips tasks without a row in the table, which is what the null-forgiving mark
        // relies on.
        taskDef = Common.m_Configs.GetTaskByID(task.taskId)!;
        UpdateBase();
        UpdateConditions();
        UpdateNpc();
        UpdateItem();
        UpdateCost();
        UpdatePet();
        UpdateTaskState();
        UpdateKillPet();
        m_Ctrl.Node.Name = $"{task.taskId}";
    }

    /// <summary>
    /// Only paints the mark. The page decides which row is chosen and calls this on all of its
    /// rows.
    /// </summary>
    public void SetSelect(bool isChosen) => m_Ctrl.imgSelect.SetActiveEx(isChosen);

    public void OnClick()
    {
        // Chosen before the step is taken, as the page notes the task's id and finds the row by it
        // when the list is built again.
        taskScreen.SetSelect(this);
        TaskSteps.Go(Shown, taskInfo);
    }

    private void UpdateBase()
    {
        m_Ctrl.txtTitle.Text = DataManager.Instance.GetTaskName(taskDef.ID);
        var (what, tap) = (DataManager.Instance.GetTaskDes(taskDef.ID), WhatATapDoes);
        m_Ctrl.txtDetail.Text = tap.Length == 0 ? what : $"{what}\n<color=#ffb43a>{tap}</color>";
        m_Ctrl.imgType.Sprite = TaskSteps.Badge(Singleton<TaskLogic>.Instance.IsOfTheStory(taskInfo.taskId));
    }

    private void UpdateConditions()
    {
        var level = TaskSteps.LevelText(Shown, taskDef);
        m_Ctrl.txtConditions.Text = level;
        m_Ctrl.goConditions.Active = level.Length > 0;
    }

    private void UpdateNpc()
    {
        var npc = DataManager.Instance.GetTaskNpcList(taskDef.ID);
        m_Ctrl.goNpc.Active = npc != null;
        // For a task of this kind taskSchedule holds the number of battles, shown against
        // npc.time.
        if (npc != null)
            m_Ctrl.npcItemCtrl.Use<UITaskPanelNpcItemScreen>().UpdateScreen(npc, (int)taskInfo.taskSchedule);
    }

    private void UpdateItem()
    {
        taskItemSets = DataManager.Instance.GetTaskItemList(taskDef.ID);
        m_Ctrl.goMat.Active = taskItemSets.Count > 0;
        var rows = new Rows<TaskItemSet>(Now, m_Ctrl.reuseLayoutMat, typeof(UITaskPanelItemItemScreen), item => item);
        rows.Show(taskItemSets);
    }

    private void UpdateCost()
    {
        m_Ctrl.txtCost.Text = TaskSteps.Cost(taskDef);
        // Read back from the label, so the text has to be written first.
        m_Ctrl.goCost.Active = m_Ctrl.txtCost.Text.Length > 0;
    }

    private void UpdatePet()
    {
        taskPetSets = DataManager.Instance.GetTaskPetList(taskDef.ID);
        m_Ctrl.petGo.Active = taskPetSets.Count > 0;
        // The template stays hidden and only its copies are shown, so each copy is switched on by
        // hand.
        m_Ctrl.taskPanelCtrl.SetActiveEx(false);
        foreach (var pet in taskPetSets)
        {
            var cell = Now.Copy(m_Ctrl.taskPanelCtrl, m_Ctrl.petGo);
            cell.SetActiveEx(true);
            cell.Use<TaskPanelItemPetItemScreen>().Updata(pet);
        }
    }

    private void UpdateTaskState()
    {
        m_Ctrl.txtWait.Text = Text(TextId.TapToTakeTask);
        m_Ctrl.txtWait.SetActiveEx(IsOffered);
    }

    private void UpdateKillPet()
    {
        taskKillPets = DataManager.Instance.GetTaskKillPet(taskDef.ID);
        m_Ctrl.killpet.Active = taskKillPets.Count > 0;
        m_Ctrl.killPetItemCtrl.SetActiveEx(false);
        foreach (var monster in taskKillPets)
        {
            var cell = Now.Copy(m_Ctrl.killPetItemCtrl, m_Ctrl.killpet);
            cell.SetActiveEx(true);
            // The cell gets the task's id because it looks up the number beaten by itself.
            cell.Use<TaskPanelItemKillPetItemScreen>().Updata(monster, taskInfo.taskId);
        }
    }
}
