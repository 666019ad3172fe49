/*
 * Works out the single mark shown over an NPC from the state of the player's tasks.
 * RefreshTaskIcon polls on a timer, asks HandInMark first and OfferMark only when that gives NONE,
 * and touches the icon only when the answer differs from m_taskEffect. The icon node is the one
 * that also shows a role's status, so RecycleStatus gives it back and resets m_taskEffect
 * together.
 */
namespace Client;

/// <summary>Marks over people who have a task to give or to take back. The values are those of the effects they once were.</summary>
public enum Effect { NONE, TASK_FINISH_NO = 13, TASK_FINISH_YES, TASK_ACCEPT_NO, TASK_ACCEPT_YES }

public partial class RoleNormalEvent
{
    private const double LookSeconds = 0.25;

    /// <summary>What can't be done yet stands back behind what can.</summary>
    private static readonly Vector3 s_notYet = new(0.55f, 0.55f, 1);

    private Effect m_taskEffect;
    private double _nextLook;

    /// <summary>Called every frame; but nobody sees tasks change more than a few times a second.</summary>
    public void RefreshTaskIcon()
    {
        if (m_Role.roleAttr.roleType != (long)RoleType.NPC || Clock.Time < _nextLook)
            return;
        _nextLook = Clock.Time + LookSeconds;
        // Taking back goes before offering: an NPC who waits for one task and offers another shows
        // the TASK_FINISH mark until the first is handed in.
        var mark = HandInMark() is var taking && taking != Effect.NONE ? taking : OfferMark();
        if (mark == m_taskEffect)
            return;

        if (mark == Effect.NONE)
            RecycleStatus();
        else if (Node.ActiveInTree)
        {
            var icon = ShowStatus();
            RoleUIMgr.Instance.setNpcStatusSprite(icon, mark switch
            {
                Effect.TASK_FINISH_NO => "anima_wenhao2",
                Effect.TASK_FINISH_YES => "anima_wenhao1",
                Effect.TASK_ACCEPT_NO => "anima_gantanhao2",
                _ => "anima_gantanhao1",
            });
            // What can't be done yet is drawn at 0.55 of its width and height. The scale is set
            // for both cases because the same node is reused when the mark changes.
            icon!.LocalScale = mark is Effect.TASK_FINISH_NO or Effect.TASK_ACCEPT_NO ? s_notYet : Vector3.One;
            Park(m_roleUIRoleStatusGo);
        }

        m_taskEffect = mark;
    }

    private Effect HandInMark()
    {
        foreach (var (id, task) in Me.taskInfos)
        {
            // The first task past WAIT that ends at this NPC decides, and later ones are not
            // looked at. A task counts as ready by its FINISH status or, before that status has
            // come, by its conditions being met.
            if (task.taskStatus != (long)TaskStatus.WAIT && Common.m_Configs?.GetTaskByID((int)id, null)?.endNpc == m_Role.roleAttr.rid)
                return task.taskStatus == (long)TaskStatus.FINISH || Singleton<TaskLogic>.Instance.CheckTaskFinishCondition(id) ? Effect.TASK_FINISH_YES : Effect.TASK_FINISH_NO;
        }

        return Effect.NONE;
    }

    private Effect OfferMark()
    {
        if (Common.m_Configs?.GetNpcByID(m_Role.roleAttr.rid, null)?.beginTask is not { } offers)
            return Effect.NONE;
        var tasks = Singleton<TaskLogic>.Instance;
        foreach (var offer in offers)
        {
            var group = tasks.GetTaskGroup(offer.taskId);
            // Groups already finished or under way are passed over, and the first one left
            // decides. With offers A (finished), B (conditions not met) and C (acceptable), the
            // result is TASK_ACCEPT_NO because of B.
            if (!tasks.CheckTaskFinish(group) && !tasks.CheckOnTask(group))
                return tasks.CheckTaskAcceptCondition(offer.taskId) ? Effect.TASK_ACCEPT_YES : Effect.TASK_ACCEPT_NO;
        }

        return Effect.NONE;
    }
}
