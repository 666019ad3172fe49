/*
 * Cells for what a task asks for: a pet to have, wild pets to beat, an item, or somebody to fight.
 * Each hands the picture to a nested common screen and writes the progress into its own label, in
 * most cases counted for the role in Shown. The item cell gets its data as the Row of a list,
 * while the others are filled by a direct call.
 */
namespace Client;

public class TaskPanelItemPetItemCtrl : UISubCtrlBase { public CommonPetCtrl petCtrl; public Label task; }
public class TaskPanelItemKillPetItemCtrl : UISubCtrlBase { public CommonPetCtrl petCtrl; public Label task; }
public class UITaskPanelItemItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public Label txt; }
public class UITaskPanelNpcItemCtrl : UISubCtrlBase { public UICommonThumbCtrl thumbCtrl; public Label txt; }

/// <summary>A pet that a task wants to see.</summary>
public class TaskPanelItemPetItemScreen : Sub<TaskPanelItemPetItemCtrl>
{
    public void Updata(TaskPetSet pet)
    {
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(pet.petId, pet.petTrun, pet.petLevel, true, "");
        // One such pet is enough: none gives 0/1 in red, and three give 3/1 in green. TrimEnd
        // takes off the blank that is left when there are no further terms.
        var held = pet.CountOf(Shown);
        var (level, more) = (StringUtil.GetLevel(pet.petTrun, pet.petLevel), StringUtil.PetTerms(0, 0, pet.petPoint, pet.reheatTimes));
        m_Ctrl.task.Text = $"<color={(held < 1 ? "#ff0000" : "#36ff00")}>{held}/1</color>({level}) {more}".TrimEnd();
    }
}

/// <summary>A kind of wild pet that a task wants beaten.</summary>
public class TaskPanelItemKillPetItemScreen : Sub<TaskPanelItemKillPetItemCtrl>
{
    public void Updata(TaskKillPet monster, long taskId)
    {
        m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(monster.petId, 0, 0, false, "");
        // Searched by task id; a task that the role doesn't have counts as 0. With petNum 10, 4
        // beaten is red and 10 is green.
        var beaten = Shown.taskInfos.Values.FirstOrDefault(task => task.taskId == taskId)?.taskSchedule ?? 0;
        m_Ctrl.task.Text = $"<color={(beaten < monster.petNum ? "#ff0000" : "#36ff00")}>{beaten}/{monster.petNum}</color>";
    }
}

/// <summary>An item that a task asks for.</summary>
public class UITaskPanelItemItemScreen : Cell<UITaskPanelItemItemCtrl, TaskItemSet>
{
    protected override void Fill() => UpdateScreen(Row);

    public void UpdateScreen(TaskItemSet item)
    {
        // Without a row in the table the picture is left alone, but the count is still written.
        if (Common.m_Configs.GetItemByID(item.itemId) is { } row)
            m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemByItemDefine(row, 0, -1, true);
        m_Ctrl.itemCtrl.txtName?.Color = m_Ctrl.txt.Color;                 // the ink for its quality is for light paper
        m_Ctrl.txt.Text = item.Count(Shown);
    }
}

/// <summary>Somebody who wants to be fought more than once.</summary>
public class UITaskPanelNpcItemScreen : Sub<UITaskPanelNpcItemCtrl>
{
    public void UpdateScreen(TaskNpcSet npc, int hasTime)
    {
        m_Ctrl.thumbCtrl.Use<UICommonThumbScreen>()
            .UpdateScreen(UITool.GetHeadSprite(Common.m_Configs.GetNpcByID(npc.NpcId)?.imageId ?? 0), "");
        m_Ctrl.txt.Text = Text(TextId.BattleProgress, $"{hasTime}/{npc.time}");
    }
}
