/*
 * Works out which stops a journey to a task or a treasure still needs and hands them to the
 * player's figure. TaskNavigate and ItemDigNavigate first check whether the role may travel and
 * whether it is already at the last stop; then Plan shortens the list, SetOut ends what was going
 * on, and SetNavigateData stores the journey. The stored values live in the Journey singleton,
 * from which GoNavigate starts again, running through the same checks.
 */
namespace Client;

/// <summary>Plans journeys to tasks and treasures, and starts them.</summary>
public partial class RoleNavigate : SingletonTemplate<RoleNavigate>
{
    public Routine? coroutine;

    /// <summary>The last journey of one role.</summary>
    private sealed class Journey : MultiSingleton
    {
        public bool IsDig;
        public long Id, ItemIndex;
    }

    public static bool m_isDig => Last.IsDig;
    public static long m_id => Last.Id;
    public static long m_itemIndex => Last.ItemIndex;

    private static Journey Last => Singleton<Journey>.Instance;
    private static Role Me => Singleton<Role>.Instance;

    /// <summary>
    /// A map without a row is not forbidden, since the pattern fails on null.
    /// </summary>
    public static bool IsForbiddenOn(long map) => Common.m_Configs.GetTeamCountLimitByID((int)map) is { noTaskNavigate: true };

    public void TaskNavigate(long taskId)
    {
        var role = Me.roleAttr;
        if (Refuse(role.status == (long)RoleStatus.BATTLE, TextId.NotWhileInBattle)
            || Refuse(IsForbiddenOn(role.map), TextId.NoWayFromThisMap))
            return;
        var task = Common.m_Configs.GetTaskByID(taskId);
        if (Refuse(task?.taskNavigate is not { Count: > 0 }, TextId.TaskHasNoPlace))
            return;

        // The way to pets that are to be beaten or caught leads there first, and to the last stop when that is done;
        // what is kept, sold or swapped elsewhere is fetched first.
        var (stops, goal) = (task!.taskNavigate, (long)task.endNpc);
        var source = TaskLogic.FetchedFrom(task);
        var isDone = Singleton<TaskLogic>.Instance.CheckTaskFinishCondition(taskId);
        // With stops A, B and C, an unfinished task leads over A and B to the source, a finished
        // one straight to C and the task's endNpc.
        if (source > 0 || TaskLogic.IsHunt(task))
            (stops, goal) = isDone ? (stops[^1..], goal) : (stops[..^1], source);
        var figure = Singleton<MainLogic>.Instance.m_MainRoleScript;
        // Already there: the figure greets at once, and the stored journey and any running routine
        // are left alone.
        if (Me.IsWhether(stops[^1].map, stops[^1].x, stops[^1].y))
        {
            if (figure.Alive())
                figure.Journey.Greet(goal);
            return;
        }

        Log.Info("navigateData.Count:" + stops.Count);
        stops = Plan(stops, skipOwnCell: true);
        if (stops.Count == 0)
        {
            Log.Error("没有寻路目标位置！");
            return;
        }

        // It comes after the refusals, so a refused request does not disturb a journey under way,
        // and before the new routine starts, because it stops the one in the field and empties it.
        SetOut();
        // A task has no item, so the index of the last dig is passed through unchanged.
        SetNavigateData(false, taskId, m_itemIndex);
        if (figure.Alive())
            coroutine = CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, figure.BeginNavigate(stops, taskId, goal));
    }

    public void ItemDigNavigate(long funcId, long itemIndex)
    {
        if (!Me.itemInfos.TryGetValue(itemIndex, out var item)
            || Refuse(Me.roleAttr.status == (long)RoleStatus.BATTLE, TextId.NotWhileInBattle)
            || Refuse(IsForbiddenOn(Me.roleAttr.map), TextId.NoWayFromThisMap))
            return;
        if (Common.m_Configs.GetDigTreasureByID(item.digTreasure)?.taskNavigate is not { Count: > 0 } places
            || Refuse(Me.roleAttr.teamStatus == (long)TeamStatus.MEMBER, TextId.NotWhileFollowing))
            return;
        if (Singleton<MainLogic>.Instance.m_MainRoleScript is not { } figure || !figure.Alive())
            return;
        // On the spot the item is used right away; otherwise its use is sent below, just before
        // the walk is started.
        if (Me.IsWhether(places[^1].map, places[^1].x, places[^1].y))
        {
            ClientSendProtocolMsg.SendItemUse(itemIndex, 1, funcId, Role.realCurLoginRid, null, false);
            figure.Journey.Greet(item.digTreasureNpcId);
            return;
        }

        var stops = places.Select(p => p.map <= 0 ? new taskNavigate() : new taskNavigate { map = p.map, x = p.x, y = p.y }).ToList();
        // Of equal stops in a row only the last is kept, so A, A, B becomes A, B. The final stop
        // has no successor to compare with and always stays.
        stops = Plan([.. stops.Where((stop, i) => i == stops.Count - 1 || !IsSame(stop, stops[i + 1]))], skipOwnCell: false);
        if (stops.Count == 0)
        {
            Log.Error("没有寻路目标位置！");
            return;
        }

        SetOut();
        SetNavigateData(true, funcId, itemIndex);
        ClientSendProtocolMsg.SendItemUse(itemIndex, 1, funcId, Role.realCurLoginRid, null, false);
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming,
            figure.BeginDigNavigate(stops, (int)item.digTreasure, item.digTreasureNpcId));
    }

    public static void SetNavigateData(bool isDig, long id, long itemIndex)
    {
        Last.IsDig = isDig;
        Last.Id = id;
        Last.ItemIndex = itemIndex;
    }

    /// <summary>Starts the last journey again.</summary>
    public void GoNavigate()
    {
        if (m_isDig)
            ItemDigNavigate(m_id, m_itemIndex);
        else
            TaskNavigate(m_id);
    }

    /// <summary>
    /// Hands the condition back, so that refusals can be chained with ||: the first that applies
    /// ends the chain, and only its text is shown.
    /// </summary>
    private static bool Refuse(bool isRefused, TextId text)
    {
        if (isRefused)
            UITool.ShowRollTipMsgBox(Text(text), isSendToChat: true);
        return isRefused;
    }

    private static bool IsSame(taskNavigate a, taskNavigate b) => (a.map, a.x, a.y) == (b.map, b.x, b.y);

    /// <summary>The stops that are still worth walking to: from the nearest one on this map on.</summary>
    private static List<taskNavigate> Plan(List<taskNavigate> stops, bool skipOwnCell)
    {
        var (map, now) = (Me.roleAttr.map, Me.roleAttr.nowPos);
        var first = stops.FindIndex(stop => stop.map == map);
        if (first >= 0)
        {
            stops = stops[first..];
            // Among stops on this map the nearest wins, and the earlier one on a tie. On map 1 at
            // (5, 5), the stops (0, 0) and (6, 5) there and one on map 2 leave the last two. If
            // skipOwnCell rules out each candidate, DefaultIfEmpty yields index 0 and nothing is
            // cut here.
            var nearest = Enumerable.Range(0, stops.Count)
                .Where(i => stops[i].map == map && (!skipOwnCell || !IsOwnCell(stops[i])))
                .DefaultIfEmpty()
                .MinBy(i => Vector2.DistanceSquared(new(stops[i].x, stops[i].y), new(now.x, now.y)));
            stops = stops[nearest..];
        }

        // A first stop on the role's own cell needs no walk. If it was the only one the list is
        // empty, which the callers log and give up on. Both branches make a new list, so the
        // configured one is not handed out.
        return stops.Count > 0 && IsOwnCell(stops[0]) ? stops[1..] : [.. stops];

        bool IsOwnCell(taskNavigate stop) => stop.map == map && stop.x == now.x && stop.y == now.y;
    }

    private void SetOut()
    {
        MainLogic.RestFromFights();
        Me.waitRid = -1;
        CoroutineMgr.Instance.StopCoroutine(EWorkType.Geming, coroutine);
        coroutine = null;
    }
}
