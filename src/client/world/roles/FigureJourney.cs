namespace Client;

/// <summary>A journey of the player's figure: stop by stop, by foot on the map shown and with the server's help to others.</summary>
public class FigureJourney(RoleNormalEvent figure) : FigurePart(figure)
{
    public List<taskNavigate> Stops { get; private set; } = [];
    public long TaskId { get; private set; }
    public long NpcId { get; private set; }
    public bool IsDig { get; private set; }
    public int DigId { get; private set; }

    public IEnumerator Begin(List<taskNavigate> stops, long taskId, long npcId)
    {
        ShowTitle();                                                       // first, as only who is on a journey is helped over long ways
        while (Me.isTransfering)
            yield return null;
        if (!Figure.m_Role.isNavigate)
            yield break;
        IsDig = false;
        if (taskId > 0)
            TaskId = taskId;
        (Stops, NpcId) = ([.. stops], npcId);
        if (IsHere(stops[0]))
            WalkToNext();
        else
        {
            Log.Info("SendTaskRequestNavigate !");
            AskServerFor(TakeNext());
        }
    }

    public IEnumerator BeginDig(List<taskNavigate> stops, int id, long npcId)
    {
        ShowTitle();
        while (Me.isTransfering)
            yield return null;
        if (!Figure.m_Role.isNavigate)
            yield break;
        IsDig = true;
        if (id > 0)
            DigId = id;
        (Stops, NpcId) = ([.. stops], npcId);

        var (now, first) = (Record.nowPos, stops[0]);
        if (first.map == Record.map && Vector2.Distance(new(first.x, first.y), new(now.x, now.y)) <= FigureSearch.Reach)
            WalkToNext();
        else
        {
            while (Stops.Count > 1 && Map.m_MapMgr.CheckWarpPoint(Stops[0].map, Stops[0].x, Stops[0].y))
                Stops.RemoveAt(0);
            AskServerFor(TakeNext());
        }
    }

    /// <summary>A walk has ended: on to the next stop, or the journey is over.</summary>
    public IEnumerator Next(bool wait)
    {
        while (Me.isTransfering)
            yield return null;

        if (Stops.Count == 0)
            Arrive();
        else if (IsHere(Stops[0]))
            WalkToNext();
        else if (!RoleNavigate.IsForbiddenOn(Record.map))
        {
            if (wait)
                yield return WaitForSecondsCache.GetWaitForSeconds(1);
            if (Stops.Count > 0)
                AskServerFor(TakeNext());
        }
    }

    /// <summary>The server has moved the figure to the place it was asked for. It may have set out from there already.</summary>
    public void WasBrought()
    {
        if (Figure.Walk.IsUnderWay)
            return;
        if (Stops.Count == 0)
            Arrive();
        else
            WalkToNext();
    }

    /// <summary>Whoever is taken elsewhere by anything but his journey has given it up.</summary>
    public void WasTaken()
    {
        if (!Array.Exists([nameof(Task_RequestNavigate), nameof(Role_DigTreasure)],
            asked => Common.m_ThreadPoolMgr.IsAwaited(Record.rid, asked)))
            GiveUp();
    }

    public void GiveUp()
    {
        if (!Figure.m_Role.isNavigate)
            return;
        End(false);
        Tip(TextId.JourneyStopped);
    }

    /// <summary>Where no way is known to lead, the server brings the role, as long as it is on a journey.</summary>
    public void AskForHelp(RoleAttr.RolePos target)
    {
        if (Figure.m_Role.isNavigate)
            AskServerFor(new() { map = (int)Record.map, x = (int)target.x, y = (int)target.y });
    }

    public void ShowTitle()
    {
        Figure.m_Role.isNavigate = true;
        UITool.ShowNavigation(true);
    }

    public void End(bool noChangeRoleStatus)
    {
        Forget();
        if (!noChangeRoleStatus)
            Figure.m_Role.isNavigate = false;
        UITool.ShowNavigation(false);
    }

    /// <summary>The figure may soon be another role's.</summary>
    public void Forget()
    {
        Stops.Clear();
        NpcId = 0;
    }

    private bool IsHere(taskNavigate stop) => stop.map == Record.map && !stop.fly;

    private taskNavigate TakeNext()
    {
        var next = Stops[0];
        Stops.RemoveAt(0);
        return next;
    }

    private void WalkToNext()
    {
        ShowTitle();                                                       // the last map has taken it along with all windows
        var next = TakeNext();
        Record.targetPos = Cell(next.x, next.y);
        Figure.Walk.To(ERoleMoveMode.Local);
    }

    private void AskServerFor(taskNavigate stop)
    {
        if (IsDig)
            ClientSendProtocolMsg.SendRoleDigTreasure(DigId, stop.map, stop.x, stop.y, 0);
        else
            ClientSendProtocolMsg.SendTaskRequestNavigate(TaskId, stop.map, stop.x, stop.y, 0);
    }

    /// <summary>The journey is over before it begins, as the figure stands there already.</summary>
    public void Greet(long npcId)
    {
        NpcId = npcId;
        Arrive();
    }

    /// <summary>Somebody whom the figure has come to talks to it: not over a window that the player reads, and not once it has gone
    /// on. A new login may draw them anew meanwhile.</summary>
    public void Meet(long who, Action<RoleNormalEvent> talk)
    {
        var (me, map, at) = (Me, Record.map, Figure.Walk.At);
        CallWaiter.CallBackByConditios(() => !GameUIManager.Instance.IsMapCovered, () =>
        {
            if (me == Me && Figure.Alive() && (Record.map, Figure.Walk.At) == (map, at) && Record.status != (long)RoleStatus.BATTLE
                && Main.m_OtherRoleScriptMaps.TryGetValue(who, out var waiting))
                talk(waiting);
        });
    }

    private void Arrive()
    {
        if (NpcId > 0 && Main.m_OtherRoleScriptMaps.ContainsKey(NpcId))
            Meet(NpcId, waiting => waiting.ClickRole(true));
        else if (Common.m_Configs.GetNpcByID(NpcId)?.map == Record.map)
            Me.waitRid = NpcId;                                            // on a map just entered people appear a little later
        else if (NpcId == 0 && TaskId > 0 && !IsDig)
        {
            var seeksThings = Common.m_Configs.GetTaskByID(TaskId)?.waitItem.Count > 0;
            UITool.ShowRollTipMsgBox(Text(seeksThings ? TextId.FindsAreNear : TextId.PetsAreNear), isSendToChat: true);
        }

        End(false);
    }
}
