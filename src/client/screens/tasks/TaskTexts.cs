using System.Text;

namespace Client;

public partial class TaskPanelItemScreen
{
    /// <summary>All that a task asks for as one text, with the pictures of the pets in it.</summary>
    public static string GetTaskRequestContent(out long petImage, out List<long> petImageList, TaskInfo task)
    {
        (petImage, petImageList) = (0, []);
        if (Common.m_Configs?.GetTaskByID(task.taskId) is not { } row)
            return "";

        var pets = Singleton<PetLogic>.Instance;
        var text = new StringBuilder("<so c=black>");
        if (task.taskStatus != (long)TaskStatus.WAIT)
            text.Append(DataManager.Instance.GetTaskDes(row.ID)).Append("#r");
        foreach (var c in row.condition)
        {
            if (c.level > 0 || c.trans > 0)
                text.Append("#[milkwhite]").Append(Text(TextId.LevelNeeded, c.trans, c.level)).Append("#r");
            if (c.itemId > 0)
                AddItem(text, c.itemId, c.itemNum);
            if (c.petId > 0 || c.petImage > 0)
            {
                var (held, needed) = (pets.GetPetCountByImageId(c.petId, c.petImage, c.petLevel, c.petTrans, c.petPoint, 0, 0),
                    Math.Max(1, c.petNum));
                Add(text, pets.GetPetNameById(c.petId), held, needed, c.petLevel);
                if (c.petImage > 0)
                    petImageList.Add(c.petImage);
            }

            if (c.monsterId > 0)
                text.Append($"#[milkwhite]{pets.GetPetNameById(c.monsterId)}#[orange]{(int)task.taskSchedule}/{c.monsterNum}#r");
            if (c.roleLevel >= 1)
                text.Append(Text(TextId.RoleLevelNeeded, c.roleLevel));
        }

        foreach (var item in row.waitItem)
            AddItem(text, item.itemId, item.itemNum);
        if (row.waitPet is { petId: > 0 } pet)
        {
            Add(text, pets.GetPetNameById(pet.petId), pets.GetPetCount(pet.petId, pet.petLevel, 0, 0, 0, 0, 0), 1, pet.petLevel);
            petImage = pets.GetPetImageIdByPetId(pet.petId);
        }

        if (task.taskStatus == (long)TaskStatus.WAIT)
            text.Append(Text(TextId.TapToTakeTask)).Append("#r");
        return text.ToString();
    }

    private static void AddItem(StringBuilder text, long itemId, int number)
    {
        var logic = Singleton<ItemLogic>.Instance;
        Add(text, logic.GetItemName(itemId), logic.GetItemCount(itemId, 0, null), Math.Max(1, number), 0);
    }

    private static void Add(StringBuilder text, string name, long held, long needed, int level) =>
        text.Append($"#[milkwhite]{name}#[orange]{Math.Min(needed, held)}/{needed}").Append(level > 0 ? $"(Lv.{level})" : "").Append("#r");
}
