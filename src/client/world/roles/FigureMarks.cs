namespace Client;

/// <summary>Marks over people who have a task to give or to take back. The values are those of the effects they once were.</summary>
public enum Effect { NONE, TASK_FINISH_NO = 13, TASK_FINISH_YES, TASK_ACCEPT_NO, TASK_ACCEPT_YES }

/// <summary>The flag over a team's leader, and the one mark that tells what a figure does or what it has to give.</summary>
public partial class FigureMarks(RoleNormalEvent figure) : FigurePart(figure)
{
    private const double LookSeconds = 0.25;

    /// <summary>What can't be done yet stands back behind what can.</summary>
    private static readonly Vector3 _notYet = new(0.55f, 0.55f, 1);

    private static readonly Vector2 _sizeOfAway = new(0.3f, 0.3f);
    private static readonly Vector3 _besideStatus = new(0.4f, 0, 0);

    private Node? _leader, _status;
    private (long Team, long Status) _shown;
    private Effect _task;
    private double _nextLook;
    private bool _isAway;

    /// <summary>How far they reach up below a title, in units of the world.</summary>
    public float Height => Math.Max(Figure.Title.IsWorn ? 0 : SizeOf(_leader).Y, SizeOf(_status).Y);

    public void Begin()
    {
        _shown = (-1, -1);
        _isAway = false;
        ChangeAway(true);
    }

    /// <summary>On some maps one sees who is away from the keyboard.</summary>
    public void ChangeAway(bool alsoSame)
    {
        if (!alsoSame && Record.isAfk == _isAway || !DataManager.m_levelMapList.ContainsKey(Record.map))
            return;
        var mark = Figure.m_offLineSpriteRender;
        mark.SetActiveEx(Record.isAfk);
        if (Record.isAfk)
            (mark.Sprite, mark.Size) = (AssetsBundleManager.Instance.LoadBattleOutImagedAsset("img_zanli"), _sizeOfAway);
        _isAway = Record.isAfk;
    }

    public void Change(bool alsoSame)
    {
        if (Figure.Sight.IsHidden || !alsoSame && _shown == (Record.teamStatus, Record.status))
            return;
        Figure.checkBattleMove();
        // What changes out of sight is marked once the figure comes into it.
        if (!Node.ActiveInTree)
            return;

        _shown = (Record.teamStatus, Record.status);
        var plates = RoleUIMgr.Instance;
        if (Record.teamStatus != (long)TeamStatus.LEADER)
        {
            plates.recycleLeaderTip(Node, _leader);
            _leader = null;
        }
        else
            _leader = Shown(_leader ?? Parked(plates.InitLeaderTip(Node, Record.rid)));

        if (Record.status == (long)RoleStatus.NORMAL)
            GiveBackStatus();
        else
            plates.setRoleStatusSprite(ShowStatus(), Figure.m_Role);
    }

    /// <summary>Called every frame; but nobody sees tasks change more than a few times a second.</summary>
    public void LookAtTasks()
    {
        if (Record.roleType != (long)RoleType.NPC || Clock.Time < _nextLook)
            return;
        _nextLook = Clock.Time + LookSeconds;
        var mark = HandInMark() is var taking && taking != Effect.NONE ? taking : HoldsGift() ? Effect.TASK_FINISH_YES : OfferMark();
        if (mark == _task)
            return;

        if (mark == Effect.NONE)
            GiveBackStatus();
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
            icon!.LocalScale = mark is Effect.TASK_FINISH_NO or Effect.TASK_ACCEPT_NO ? _notYet : Vector3.One;
            Park(icon);
        }

        _task = mark;
    }

    /// <summary>The flag stands beside a title: a rider's would push it behind the buttons.</summary>
    public void Follow(Node anchor, Vector3 title)
    {
        if (_leader != null)
        {
            var (flag, isTitled) = (SizeOf(_leader), Figure.Title.IsWorn);
            var aside = isTitled ? (flag.X + Figure.Title.Width) / 2 : _status.Alive() ? (flag.X + SizeOf(_status).X) / 2 : 0;
            RoleUIMgr.Instance.setLeaderTipPosByVec(
                _leader, (isTitled ? title - new Vector3(0, flag.Y / 2, 0) : anchor.Position) - new Vector3(aside, 0, 0));
        }

        if (_isAway)
            Figure.m_offLineSpriteRender.Node.Position = anchor.Position + _besideStatus;
        FollowStatus(anchor);
    }

    public void FollowStatus(Node anchor)
    {
        if (_status != null)
            RoleUIMgr.Instance.setRoleStatusPos(_status, anchor);
    }

    public void Park()
    {
        Park(_leader);
        Park(_status);
    }

    public void SetShown(bool shown)
    {
        _leader.SetActiveEx(shown);
        _status.SetActiveEx(shown);
    }

    /// <summary>Whether a point of the world lies on the mark that tells of a task or a fight.</summary>
    public bool IsAt(Vector2 point)
    {
        if (!_status.Alive() || !_status.ActiveInTree)
            return false;
        var (low, high) = _status.Box!.Corners;
        return point.X >= low.X && point.X <= high.X && point.Y >= low.Y && point.Y <= high.Y;
    }

    public void GiveBack()
    {
        RoleUIMgr.Instance.recycleLeaderTip(Node, _leader);
        _leader = null;
        GiveBackStatus();
    }

    internal static Vector2 SizeOf(Node? mark)
    {
        if (!mark.Alive())
            return default;
        var (low, high) = mark.Box!.Corners;
        return high - low;
    }

    private void GiveBackStatus()
    {
        RoleUIMgr.Instance.recycleRoleStatus(Node, _status);
        (_status, _task) = (null, Effect.NONE);
    }

    private Node? ShowStatus() => _status = Shown(_status ?? Parked(RoleUIMgr.Instance.InitRoleStatus(Node, Record.rid)));

    private Node? Shown(Node? mark)
    {
        mark.SetActiveEx(true);
        Figure.m_refreshPos = true;
        return mark;
    }

    private Effect HandInMark()
    {
        var mark = Effect.NONE;
        foreach (var (id, task) in Me.taskInfos)
        {
            if (task.taskStatus == (long)TaskStatus.WAIT || Common.m_Configs.GetTaskByID((int)id)?.endNpc != Record.rid)
                continue;
            if (Singleton<TaskLogic>.Instance.CheckTaskFinishCondition(id))
                return Effect.TASK_FINISH_YES;
            mark = Effect.TASK_FINISH_NO;
        }

        return mark;
    }

    /// <summary>Whether something can be taken in the window that this person shows.</summary>
    private partial bool HoldsGift();

    private Effect OfferMark()
    {
        var task = Singleton<NpcLogic>.Instance.NextOffer(Record.rid);
        return task != null && Singleton<TaskLogic>.Instance.CheckTaskAcceptCondition(task.ID)
            || ModuleManager.NewCaves(Me.roleAttr).Any(cave => cave.Gate.ID == Record.rid) ? Effect.TASK_ACCEPT_YES
            : task == null ? Effect.NONE : Effect.TASK_ACCEPT_NO;
    }
}
