/*
 * Turns task rows into the items, pets, kills and fights a task asks for, and a commission's
 * status and dates into a stage number. The lists are built anew on each call from what the task
 * waits for and its conditions; an unknown task gives an empty list, or null from GetTaskNpcList.
 * The small set classes carry the results, and TaskItemSet and TaskPetSet also count what a role
 * has towards them through its Belongings.
 */
namespace Client;

public class TaskItemSet(long itemId, int itemNum)
{
    public long itemId = itemId;
    public int itemNum = itemNum;

    /// <summary>Some tasks only want to see a thing, and it stays.</summary>
    public Aim aim = Aim.Use;

    /// <summary>
    /// Reads the fields, so an aim set after construction still decides what counts.
    /// </summary>
    public string Count(Role role) => StringUtil.OwnedOfNeeded(role.Belongings.CountOf(itemId, aim), itemNum);
}

/// <summary>A pet that a task asks for. It may stand for its whole family.</summary>
public class TaskPetSet(long petId, taskCondition terms)
{
    public long petId = petId;
    /// <summary>
    /// Copied from terms for reading; CountOf goes by terms alone, so changing these has no effect
    /// on the count.
    /// </summary>
    public int petLevel = terms.petLevel, petTrun = terms.petTrans, reheatTimes = terms.reheatTimes, petPoint = terms.petPoint;
    public taskCondition terms = terms;

    /// <summary>How many pets of the role will do.</summary>
    public int CountOf(Role role) => role.Belongings.PetsForTask(terms).Count;

    /// <summary>
    /// One fitting pet is enough, so the need is fixed at 1.
    /// </summary>
    public string Count(Role role) => StringUtil.OwnedOfNeeded(CountOf(role), 1);
}

public class TaskKillPet(long petId, long petNum)
{
    public long petId = petId, petNum = petNum;
}

/// <summary>
/// As GetTaskNpcList fills it, NpcId is the task's endNpc and time is a number of fights.
/// </summary>
public class TaskNpcSet(long npcId, int time)
{
    public long NpcId = npcId;
    public int time = time;
}

// What tasks ask for, and how far a commission has come.
public partial class DataManager
{
    public List<TaskItemSet> GetTaskItemList(long taskId) => Rows.GetTaskByID(taskId) is not { } task ? [] :
    [
        .. task.waitItem.Where(i => i.itemId >= 1).Select(i => new TaskItemSet(i.itemId, i.itemNum)),
        .. task.condition.Where(c => c.itemId >= 1)
            .Select(c => new TaskItemSet(c.itemId, c.itemNum) { aim = c.noDelItem ? Aim.Show : Aim.Use }),
    ];

    public List<TaskPetSet> GetTaskPetList(long taskId)
    {
        var pets = new List<TaskPetSet>();
        if (Rows.GetTaskByID(taskId) is not { } task)
            return pets;

        if (task.waitPet is { petId: >= 1 } pet)
            pets.Add(new(pet.petId, pet.AsCondition()));
        pets.AddRange(task.condition.Where(c => c.petId >= 1).Select(c => new TaskPetSet(c.petId, c)));
        // priority is the place in petID of the pet that stands for the family. A place outside
        // the list reads as 0, so such a family is skipped and doesn't throw.
        foreach (var c in task.condition.Where(c => c.petDna >= 1))
        {
            // One pet stands for its whole family.
            if (Rows.GetMonsterDNAByID(c.petDna) is { } family && family.petID.ElementAtOrDefault(family.priority) is > 0 and var kind)
                pets.Add(new(kind, c));
        }

        return pets;
    }

    public List<TaskKillPet> GetTaskKillPet(long taskId) =>
        [.. (Rows.GetTaskByID(taskId)?.condition ?? []).Where(c => c.monsterId >= 1)
            .Select(c => new TaskKillPet(c.monsterId, c.monsterNum))];

    /// <summary>
    /// Where several conditions have a fightCount, the last one counts.
    /// </summary>
    public TaskNpcSet? GetTaskNpcList(long taskId) =>
        Rows.GetTaskByID(taskId) is { } task && task.condition.FindLast(c => c.fightCount >= 1) is { } fight
            ? new(task.endNpc, fight.fightCount) : null;

    /// <summary>For who has posted the commission.</summary>
    public int GetMyUpRecordStage(WtaskMarketInfo info) => info switch
    {
        { isDone: true } => 1,
        { status: 2 } => 2,
        { status: 1 } => IsOver(info.overDate) ? 4 : IsOver(info.selfDate) ? 5 : 6,
        { status: 0 } => IsOver(info.selfDate) || info.overDate > 0 && info.overDate >= Role.serverTime ? 5 : 0,
        { status: 3 } => 3,
        _ => 0,
    };

    /// <summary>For who has taken it.</summary>
    public int GetMyDoRecordStage(WtaskMarketInfo info) => info switch
    {
        { isDone: true } => 1,
        { status: 3 } => 3,
        { status: 2 } => 2,
        { status: 1 } when IsOver(info.selfDate) || IsOver(info.overDate) => 4,
        _ => 0,
    };

    /// <summary>
    /// A date of 0 or less counts as not set and is never over. At server time 100 a date of 100 is
    /// over and 101 is not.
    /// </summary>
    private static bool IsOver(long date) => date > 0 && date <= Role.serverTime;
}
