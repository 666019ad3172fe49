/*
 * Moves the figure over the tiles by tweens, one at a time, held in _move. Every tween starts in
 * Move, which ends the one before, turns the figure, notes the goal tile and sets out; ResetPos
 * places the figure without a tween. The callback for the way home waits in m_MoveBackCallBack
 * until arrival or until another move takes over. An empty m_MoveBackCallBack is what IsMoveBack
 * reports as true.
 */
namespace Client;

// Ways over the field. A figure counts as being where it goes from the moment it sets out.
public partial class RoleBattleEvent
{
    private const float SecondsPerTile = 0.1f, FleeingDistance = 10;

    /// <summary>
    /// In tiles, not world units; SetTile writes the same value to the role record, so change it
    /// only there.
    /// </summary>
    public Vector3 m_curPos;
    public MoveBackBattleRoleCallBack? m_MoveBackCallBack;
    public Scheduler? PlayDodgeScheduler;

    private Tween? _move;

    public void ResetPos(Vector3 tile)
    {
        // A tween left running would pull the node away from its new place. Unlike GiveWay, this
        // leaves a pending callback for the way home where it is.
        DropMove();
        SetTile(tile);
        Node.Position = m_PrivotRolePos = ToWorld(tile);
    }

    public void MoveTo(
        float x, float y, float z, float speed, MoveBattleRoleCallBack? cb, Node? target, bool moveOverDelete,
        bool changeDir, bool changeAction,
        Vector3[]? path = null, float pathDuration = 0) =>
        Move(new(x, y, z), speed, () =>
        {
            if (cb != null)
                CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle, cb(Node, target));
            if (moveOverDelete)
                DeleteBattleRole();
        }, changeDir, changeAction, path, pathDuration);

    /// <summary>Home. A copy has none: it runs on and is gone.</summary>
    public void MoveBack(MoveBackBattleRoleCallBack? cb, bool moveBackDie, float speed, bool faceSelf)
    {
        if (_isClone)
        {
            // From tile (4, 6) the lower side runs to (4, 16) and the other to (4, -4).
            var away = m_curPos + new Vector3(0, Side == BattleSide.SIDE_DOWN ? FleeingDistance : -FleeingDistance, 0);
            Move(away, speed, DeleteBattleRole, changeDir: true, changeAction: true);
            // Told at once, not on arrival, because the copy deletes itself there.
            cb?.Invoke(Node, moveBackDie);
            return;
        }

        // Rest stands in when there is no cb or faceSelf is set; for a dying figure it leads to
        // PlayDie.
        var atHome = faceSelf || cb == null ? (_, die) => Rest(die) : cb;
        // A battleTargetPos of zero counts as not set, and the place is worked out from
        // m_RoleBattlePos.
        var home = m_Role.battleTargetPos == Vector3.Zero ? Logic.CacleBattleRolePosition(m_RoleBattlePos, false) : m_Role.battleTargetPos;
        Move(home, moveBackDie ? 0.5f : speed, () =>
        {
            if (!moveBackDie)
                Rest(false);
            TellHome(moveBackDie);
        }, changeDir: !moveBackDie, changeAction: !moveBackDie);
        // Must come after Move: GiveWay inside it would take this callback for that of an older
        // way home and call it with die false.
        m_MoveBackCallBack = atHome;
    }

    public void MoveFall(float speed, bool changeAction, int tiles) =>
        Move(Logic.GetBackPos(m_RoleBattlePos, tiles), speed, null, changeDir: false, changeAction);

    public void PlayDodge(bool mainTarget)
    {
        MoveFall(1, false, 2);
        PlayDodgeScheduler?.StopScheduler();
        // The main target stays two tiles back until someone else moves it; the others start home
        // after half a second.
        PlayDodgeScheduler = mainTarget ? null : Later(0.5f, () => MoveBack(null, false, 1.5f, true));
    }

    public void PlayEarthRound(MoveBattleRoleCallBack cb)
    {
        // While this is set, CheckBackPos holds true wherever the figure is; Surface clears it.
        m_Role.earthRound = true;
        var entry = Logic.CacleBattleRolePosition(m_RoleBattlePos, true);
        MoveTo(entry.X, entry.Y, entry.Z, 3, cb, null, moveOverDelete: false, changeDir: true, changeAction: true);
    }

    /// <summary>Whoever went underground acts on the field again. One that is to come up under its enemy does so later.</summary>
    public void Surface(bool underEnemy)
    {
        if (Node.Active || underEnemy)
            return;
        m_Role.earthRound = false;
        Node.Active = true;
        SetActiveTrueCallBack();
        ResetPos(m_Role.battleTargetPos);
        PlayStand(false);
        FaceSelfPos();
    }

    public bool IsMoveBack() => m_MoveBackCallBack == null;
    public bool CheckBackPos() => m_IsFlying || m_Role.earthRound || m_curPos == m_Role.battleTargetPos;

    /// <summary>Turns towards a tile; true when the figure looked there already.</summary>
    public bool GetRoleMoveDir(Vector3 from, Vector3 to)
    {
        var dir = Logic.GetDirWithPos(from, to, true);
        // MAX gives no direction to turn to, so the figure keeps its own.
        if (dir == DirEnum.MAX || dir == Dir)
            return dir == Dir;
        m_Role.roleAttr.dir = (long)dir;
        ChangeDir();
        return false;
    }

    public void FaceToPos(Vector3 tile) => GetRoleMoveDir(m_curPos, tile);

    public void FaceSelfPos()
    {
        m_Role.roleAttr.dir = Logic.GetRawDirByPos(m_RoleBattlePos);
        ChangeDir();
    }

    private static Vector3 ToWorld(Vector3 tile) => Singleton<MapLogic>.Instance.MapToWorld(tile.X, tile.Y);

    private void Move(Vector3 tile, float speed, Action? arrived, bool changeDir, bool changeAction,
        Vector3[]? path = null, float pathDuration = 0)
    {
        GiveWay();
        if (changeDir)
            GetRoleMoveDir(m_curPos, tile);
        if (changeAction)
            Act(ActionEnum.WALK, repeat: true);

        // Measured before SetTile overwrites m_curPos with the goal. Six tiles at speed 3 take 6 *
        // 0.1 / 3 = 0.2 seconds; a path takes pathDuration whatever the speed.
        var seconds = path != null ? pathDuration : Vector3.Distance(m_curPos, tile) * SecondsPerTile / speed;
        SetTile(tile);
        SetOrderLayer(0, 0, 0);
        _move = (path != null ? Tween.Path(Node, path, seconds) : Tween.Move(Node, ToWorld(tile), seconds)).With(Ease.Linear).OnDone(() =>
        {
            // Cleared before arrived runs, since that may start a new move whose tween would
            // otherwise be forgotten.
            _move = null;
            arrived?.Invoke();
        });
    }

    /// <summary>The end of a move that another one replaces is forgotten, except that steps wait for the way home.</summary>
    private void GiveWay()
    {
        DropMove();
        _hurtBack = null;
        if (m_MoveBackCallBack is not { } cb)
            return;
        // Emptied first, so the callback is told only once, and with die false as the way was cut
        // short.
        m_MoveBackCallBack = null;
        After(0, () => cb(Node, false));
    }

    private void DropMove()
    {
        _move?.Kill();
        _move = null;
    }

    private void TellHome(bool die)
    {
        var cb = m_MoveBackCallBack;
        // Emptied before the call: a callback that starts a move would otherwise be called again
        // by GiveWay.
        m_MoveBackCallBack = null;
        cb?.Invoke(Node, die);
    }

    private void Rest(bool die)
    {
        if (m_Role == null)
            return;
        if (die)
        {
            PlayDie();
            return;
        }

        PlayStand(false);
        FaceSelfPos();
    }

    private void SetTile(Vector3 tile)
    {
        m_curPos = tile;
        if (m_Role != null)
            m_Role.battleNowPos = tile;
    }
}
