/*
 * Leads the player's figure through a list of stops. A Begin method copies the stops and either
 * walks to the first or asks the server for it. The end of a walk comes back through
 * CheckNextNavigate, a move by the server through TaskNextNavigate. A stop leaves m_Navigate as
 * soon as it is set out for, so an empty list at either point means the goal is reached, and
 * Arrive ends the journey.
 */
namespace Client;

// A journey of the player's figure: stop by stop, by foot on the map shown and with the server's help to others.
public partial class RoleNormalEvent
{
    /// <summary>
    /// Stops not yet set out for; the one being walked to is already gone from it.
    /// </summary>
    public List<taskNavigate> m_Navigate = [];
    public long m_NavigateTaskId, m_NavigateNpcId;
    /// <summary>
    /// Chooses the request that CheckNextNavigate sends: digging with m_DigId, or the task with
    /// m_NavigateTaskId.
    /// </summary>
    public bool m_IsDig;
    public int m_DigId;

    /// <summary>
    /// Expects at least one stop. As an iterator it does nothing until a coroutine steps it, and
    /// then runs through in one step.
    /// </summary>
    public IEnumerator BeginNavigate(List<taskNavigate> stops, long taskId, long navigateNpcId)
    {
        m_IsDig = false;
        // An id of 0 keeps the task of the journey before, which later requests then name.
        if (taskId > 0)
            m_NavigateTaskId = taskId;
        TakeOver(stops, navigateNpcId);
        AddNavigateTitle(taskId);                                          // first, as only who is on a journey is helped over long ways
        if (IsHere(stops[0]))
            WalkToNext();
        else
        {
            Log.Info("SendTaskRequestNavigate !");
            AskServerForNext();
        }

        yield break;
    }

    public IEnumerator BeginDigNavigate(List<taskNavigate> stops, int id, long digTreasureNpcId)
    {
        m_IsDig = true;
        if (id > 0)
            m_DigId = id;
        TakeOver(stops, digTreasureNpcId);

        var now = m_Role.roleAttr.nowPos;
        var first = stops[0];
        // Digging goes on foot only if the stop lies within half the search square, beyond which
        // no way can be found.
        if (first.map == m_Role.roleAttr.map && Vector2.Distance(new(first.x, first.y), new(now.x, now.y)) <= m_SearchBorder)
            WalkToNext();
        else
        {
            // Warp cells at the front are skipped, as the server takes the figure further by
            // itself: of warp, warp, goal just the goal is asked for. Count > 1 keeps one stop for
            // TakeNext.
            while (m_Navigate.Count > 1 && m_MapLogic.m_MapMgr.CheckWarpPoint(m_Navigate[0].map, m_Navigate[0].x, m_Navigate[0].y))
                m_Navigate.RemoveAt(0);
            var next = TakeNext();
            ClientSendProtocolMsg.SendRoleDigTreasure(id, next.map, next.x, next.y);
        }

        AddNavigateTitle(0);
        yield break;
    }

    /// <summary>A walk has ended: on to the next stop, or the journey is over.</summary>
    public IEnumerator CheckNextNavigate(bool wait)
    {
        // Until the transfer ends the record may still name the old map, and IsHere would judge by
        // it.
        while (Me.isTransfering)
            yield return null;

        if (m_Navigate.Count == 0)
            Arrive();
        else if (IsHere(m_Navigate[0]))
            WalkToNext();
        else if (!RoleNavigate.IsForbiddenOn(m_Role.roleAttr.map))
        {
            if (wait)
                yield return WaitForSecondsCache.GetWaitForSeconds(1);
            // The journey may have been cancelled during the wait, and TakeNext fails on an empty
            // list.
            if (m_Navigate.Count == 0)
                yield break;
            if (m_IsDig)
            {
                var next = TakeNext();
                ClientSendProtocolMsg.SendRoleDigTreasure(m_DigId, next.map, next.x, next.y);
            }
            else
            {
                Me.isTransfering = true;
                AskServerForNext();
            }
        }
    }

    /// <summary>The server has moved the figure to the place it was asked for.</summary>
    public void TaskNextNavigate()
    {
        // Doesn't ask IsHere, since the server has just settled where the figure is.
        if (m_Navigate.Count == 0)
            Arrive();
        else
            WalkToNext();
    }

    public void AddNavigateTitle(long taskId)
    {
        // ContinueNavigat reads this flag to go on to the next stop rather than test for a warp.
        m_Role.isNavigate = true;
        GameUIManager.Instance.OpenUI<UINavigateScreen>();
    }

    public void CanCleNavigate(bool noChangeRoleStatus) => DeleteNavigateTitle(noChangeRoleStatus);

    public void DeleteNavigateTitle(bool noChangeRoleStatus)
    {
        m_Navigate.Clear();
        // With noChangeRoleStatus true the stops and the screen go, but the figure still counts as
        // being on a journey.
        if (!noChangeRoleStatus)
            m_Role.isNavigate = false;
        m_NavigateNpcId = 0;
        GameUIManager.Instance.CloseUI<UINavigateScreen>();
    }

    /// <summary>
    /// Copies the list, because TakeNext removes stops and the caller's own must stay whole.
    /// </summary>
    private void TakeOver(List<taskNavigate> stops, long npc) => (m_Navigate, m_NavigateNpcId) = ([.. stops], npc);

    /// <summary>
    /// A stop marked fly is left to the server even on the map shown.
    /// </summary>
    private bool IsHere(taskNavigate stop) => stop.map == m_Role.roleAttr.map && !stop.fly;

    private taskNavigate TakeNext()
    {
        var next = m_Navigate[0];
        m_Navigate.RemoveAt(0);
        return next;
    }

    private void WalkToNext()
    {
        var next = TakeNext();
        m_Role.roleAttr.targetPos = Cell(next.x, next.y);
        MoveTo(ERoleMoveMode.Local);
    }

    private void AskServerForNext()
    {
        var next = TakeNext();
        ClientSendProtocolMsg.SendTaskRequestNavigate(m_NavigateTaskId, next.map, next.x, next.y);
    }

    private void Arrive()
    {
        var npc = m_NavigateNpcId;
        // If the NPC is already there he is clicked at once; otherwise his id is left in waitRid,
        // provided his table row names this map.
        if (npc > 0 && m_MainLogic.m_OtherRoleScriptMaps.TryGetValue(npc, out var waiting))
            waiting.ClickRole(true);
        else if (Common.m_Configs?.GetNpcByID(npc, null)?.map == m_Role.roleAttr.map)
            Me.waitRid = npc;                                              // on a map just entered people appear a little later
        CanCleNavigate(false);
    }
}
