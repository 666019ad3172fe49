/*
 * Builds the buttons for a talk with somebody on the map, and answers what tasks he has and
 * whether he is near. GetNpcMenu takes the scripts from one source, chosen by pet, extra type or
 * tasks, then adds those of the record and the closing button. GetTaskScriptFromNpc fills the same
 * list, and its result decides whether the ordinary scripts are added; HasTaskFor calls it with a
 * list that is thrown away. The task checks go through TaskLogic and the Role singleton.
 */
namespace Client;

/// <summary>One button of the talk with somebody.</summary>
public class NpcMenuButtonInfo(long npcId, long scriptId, long taskId, long serverScirptId, bool isPetNpc,
    long npcExtraId, long npcExtraType)
{
    public long npcId = npcId, scriptId = scriptId, taskId = taskId, serverScirptId = serverScirptId;
    public bool isPetNpc = isPetNpc;
    public long npcExtraId = npcExtraId, npcExtraType = npcExtraType;
}

/// <summary>What people on the map offer.</summary>
public partial class NpcLogic
{
    private const long CloseScript = 999999999;
    private const int Near = 2;

    private readonly ItemLogic m_ItemLogic = Singleton<ItemLogic>.Instance;
    private readonly TaskLogic m_TaskLogic = Singleton<TaskLogic>.Instance;
    private readonly PetLogic m_PetLogic = Singleton<PetLogic>.Instance;

    public List<NpcMenuButtonInfo> GetNpcMenu(long npcId, bool addDefault, bool isPetNpc, RoleAttr npcAttr)
    {
        var buttons = new List<NpcMenuButtonInfo>();
        void Add(long script, long extraId = 0, long extraType = 0) =>
            buttons.Add(new(npcId, script, 0, script, isPetNpc, extraId, extraType));

        var (id, type) = (npcAttr.npcExtraId, npcAttr.npcExtraType);
        if (isPetNpc)
            Add(Common.m_Configs.GetConfig().pickupPet);
        else if (type != 0)
        {
            // A missing row and an unlisted type both give null, and then no button is added for
            // the extra type.
            var script = type switch
            {
                1 => Common.m_Configs.GetAttackCityNewByID((int)id)?.npcScId,
                2 => Common.m_Configs.GetDigTreasureByID(id)?.npcScId,
                _ => null,
            };
            if (script is { } offered)
                Add(offered, id, type);
            Log.Info("npcAttr.npcExtraType:" + type);
        }
        else if (!GetTaskScriptFromNpc(npcId, ref buttons))
        {
            // Reached when no task can be handed in. Tasks on offer may already be in the list,
            // and the ordinary scripts then follow them; a single task to hand in leaves the
            // ordinary scripts out.
            foreach (var script in Common.m_Configs.GetNpcByID(npcId)?.script ?? [])
                Add(script);
        }

        foreach (var script in isPetNpc ? [] : npcAttr.addScriptList.OrEmpty())
        {
            Add(script, id, type);
            Log.Info("npcAttr.addScriptList:" + script);
        }

        if (addDefault)
            buttons.Add(new(npcId, CloseScript, 0, 0, false, 0, 0));
        return buttons;
    }

    /// <summary>Adds the tasks that somebody gives and takes back; true if there is one to hand in.</summary>
    public bool GetTaskScriptFromNpc(long npcId, ref List<NpcMenuButtonInfo> buttons)
    {
        foreach (var offer in Common.m_Configs.GetNpcByID(npcId)?.beginTask ?? [])
        {
            var group = m_TaskLogic.GetTaskGroup(offer.taskId);
            // A task is offered only while its group is neither finished nor under way and the
            // role meets its conditions.
            if (!m_TaskLogic.CheckTaskFinish(group) && !m_TaskLogic.CheckOnTask(group)
                && m_TaskLogic.CheckTaskAcceptCondition(offer.taskId))
                buttons.Add(new(npcId, offer.scriptId, offer.taskId, offer.scriptId, false, 0, 0));
        }

        // Counted after the offers, so that they don't affect the result: with two offers and
        // nothing to hand in, both counts are 2 and the answer is false.
        var before = buttons.Count;
        // The keys are copied, so the loop does not depend on taskInfos staying unchanged during
        // the checks.
        foreach (var id in Singleton<Role>.Instance.taskInfos?.Keys.ToList() ?? [])
        {
            if (Common.m_Configs.GetTaskByID((int)id) is { ID: > 0 } task
                && task.endNpc == npcId && m_TaskLogic.CheckTaskFinishCondition(id))
                buttons.Add(new(npcId, task.endScript, task.ID, task.endScript, false, 0, 0));
        }

        return buttons.Count > before;
    }

    /// <summary>What somebody would ask of the current role next: first of all what it can do already.</summary>
    public TaskDefine? NextOffer(long npcId)
    {
        var offers = (Common.m_Configs.GetNpcByID(npcId)?.beginTask).OrEmpty().FindAll(offer =>
            m_TaskLogic.GetTaskGroup(offer.taskId) is var group && !m_TaskLogic.CheckTaskFinish(group) && !m_TaskLogic.CheckOnTask(group));
        // Without an acceptable task the first remaining offer is taken, so a result does not mean
        // that the role can accept it now.
        var next = offers.Find(offer => m_TaskLogic.CheckTaskAcceptCondition(offer.taskId)) ?? offers.FirstOrDefault();
        return next == null ? null : Common.m_Configs.GetTaskByID(next.taskId);
    }

    /// <summary>Whether somebody has a task to give, now or later, or waits for the end of one.</summary>
    public bool HasTaskFor(long npcId)
    {
        var buttons = new List<NpcMenuButtonInfo>();
        return GetTaskScriptFromNpc(npcId, ref buttons) || NextOffer(npcId) != null;
    }

    /// <summary>
    /// Near spans a square, not a circle: from (10, 10) the cell (12, 8) counts and (13, 10) does
    /// not. If either position is missing the answer is false. Maps are not compared.
    /// </summary>
    public bool CheckFrontNpc(RoleAttr.RolePos? position, long dir) =>
        position != null && Singleton<Role>.Instance.roleAttr.nowPos is { } now && Math.Abs(now.x - position.x) <= Near
            && Math.Abs(now.y - position.y) <= Near;

    /// <summary>On some maps one talks only to those who are near enough.</summary>
    public bool IsOutOfEarshot(RoleAttr npc) =>
        Common.m_Configs.GetMapNpcTalkByID(Singleton<Role>.Instance.roleAttr.map) is { talkLimit: >= 1 and var limit }
            && Singleton<Role>.Instance.roleAttr.nowPos is { } now && npc.nowPos is { } there
            && Math.Max(Math.Abs(now.x - there.x), Math.Abs(now.y - there.y)) > limit;

    /// <summary>
    /// An id without a row gives an empty name, and DataManager is not asked.
    /// </summary>
    public string GetNpcName(int npcId) =>
        Common.m_Configs.GetNpcByID(npcId) == null ? "" : DataManager.Instance.GetNpcNameById(npcId);
}
