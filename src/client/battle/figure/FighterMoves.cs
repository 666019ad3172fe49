/*
 * Moves a figure between tiles with one tween at a time. Go first gives way, that is, it stops the
 * running move and tells whoever waits in AtHome, then sets the new tile and starts the tween;
 * most other ways are built on it. At holds the logical tile and is copied to the role, while
 * Node.Position follows in world coordinates as the tween runs. GoHome, Dodge and GoUnderground
 * add what is to happen on arrival.
 */
namespace Client;

/// <summary>Ways over the field. A figure counts as being where it goes from the moment it sets out.</summary>
public class FighterMoves(RoleBattleEvent figure) : FighterPart(figure)
{
    private const float SecondsPerTile = 0.1f, FleeingDistance = 10;

    private Tween? _move;

    public Vector3 At { get; private set; }

    /// <summary>Who waits for it to come home.</summary>
    public MoveBackBattleRoleCallBack? AtHome { get; private set; }

    public Scheduler? BackFromDodge { get; private set; }

    public bool IsMoving => _move != null;

    /// <summary>
    /// Flying and underground figures count as in place wherever they are, so nobody waits for them
    /// to come home.
    /// </summary>
    public bool IsInPlace => Figure.m_IsFlying || Role.earthRound || At == Role.battleTargetPos;

    /// <summary>From 0, at home, to 1, where it strikes.</summary>
    public float FromHome => Math.Min(1, Vector3.Distance(Node.Position, ToWorld(Role.battleTargetPos)));

    private Vector3 Entry => Logic.CacleBattleRolePosition(Spot, true);

    public void Put(Vector3 tile)
    {
        Stop();
        SetTile(tile);
        Node.Position = Figure.m_PrivotRolePos = ToWorld(tile);
    }

    public void Go(
        Vector3 tile, float speed, Action? arrived, bool turns = true, bool walks = true, Vector3[]? path = null, float pathDuration = 0)
    {
        // Has to precede GoHome's setting of AtHome, and Face and the distance need the old At, so
        // SetTile comes only after them.
        GiveWay();
        if (turns)
            Figure.Pose.Face(At, tile);
        if (walks)
            Figure.Pose.Act(ActionEnum.WALK, repeat: true);

        // Six tiles at speed 2 take 6 * 0.1 / 2 = 0.3 seconds. With a path, pathDuration counts
        // and speed is not used.
        var seconds = path != null ? pathDuration : Vector3.Distance(At, tile) * SecondsPerTile / speed;
        SetTile(tile);
        Figure.SetOrderLayer(0, 0, 0);
        Start(path != null ? Tween.Path(Node, path, seconds) : Tween.Move(Node, ToWorld(tile), seconds), arrived);
    }

    /// <summary>Home. A copy has none: it runs on and is gone.</summary>
    public void GoHome(MoveBackBattleRoleCallBack? cb, bool dies, float speed, bool restsThere)
    {
        // The callback comes at once, without waiting for the run, because the copy is deleted at
        // its end.
        if (Figure.IsCopy)
        {
            Go(Outwards(FleeingDistance), speed, Figure.DeleteBattleRole);
            cb?.Invoke(Node, dies);
            return;
        }

        var atHome = restsThere || cb == null ? (_, die) => Figure.Pose.Rest(die) : cb;
        // A zero vector is taken as no home set, and the place is then worked out from the spot.
        var home = Role.battleTargetPos == Vector3.Zero ? Logic.CacleBattleRolePosition(Spot, false) : Role.battleTargetPos;
        Go(home, dies ? 0.5f : speed, () =>
        {
            if (!dies)
                Figure.Pose.Rest(false);
            // Cleared before the call: if the callback starts another move, GiveWay would
            // otherwise find it still waiting and call it again.
            var waiting = AtHome;
            AtHome = null;
            waiting?.Invoke(Node, dies);
        }, turns: !dies, walks: !dies);
        // Set only after Go, whose GiveWay would otherwise take this callback for that of the
        // replaced move and report it before the figure is home.
        AtHome = atHome;
    }

    public void Fall(float speed, int tiles, Action? arrived = null, bool walks = false) =>
        Go(Logic.GetBackPos(Spot, tiles), speed, arrived, turns: false, walks);

    public void Dodge(bool staysThere)
    {
        Fall(1, 2);
        BackFromDodge?.StopScheduler();
        // Falling back two tiles at speed 1 takes about 0.2 seconds, so the figure pauses before
        // it returns at 0.5. Attack cancels the return through StayAfterDodge.
        BackFromDodge = staysThere ? null : Later(0.5f, () => GoHome(null, false, 1.5f, true));
    }

    public void StayAfterDodge()
    {
        BackFromDodge?.StopScheduler();
        BackFromDodge = null;
    }

    public void GoUnderground(MoveBattleRoleCallBack cb)
    {
        // Set before the move, so IsInPlace is true on the way already.
        Role.earthRound = true;
        Go(Entry, 3, () => CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle, cb(Node, null)));
    }

    /// <summary>Whoever went underground acts on the field again. One that is to come up under its enemy does so later.</summary>
    public void Surface(bool underEnemy)
    {
        // An active node shows that the figure isn't hidden, so there is nothing to bring up.
        if (Node.Active || underEnemy)
            return;
        Role.earthRound = false;
        Node.Active = true;
        Figure.ChangeLightEffect();
        Put(Role.battleTargetPos);
        Figure.Pose.Stand();
        Figure.Pose.FaceEnemy();
    }

    /// <summary>Through the air, off the field.</summary>
    public void FlyOff(float tiles, float seconds, Action landed)
    {
        Stop();
        // Unlike Go, this leaves At unchanged: the figure isn't counted as standing on the tile it
        // flies to.
        Start(Tween.Move(Node, ToWorld(Outwards(tiles)), seconds), landed);
    }

    public void Clear()
    {
        Stop();
        StayAfterDodge();
        AtHome = null;
    }

    private static Vector3 ToWorld(Vector3 tile) => Singleton<MapLogic>.Instance.MapToWorld(tile.X, tile.Y);

    private Vector3 Outwards(float tiles) => At + new Vector3(0, Side == BattleSide.SIDE_DOWN ? tiles : -tiles, 0);

    private void Start(Tween move, Action? arrived) => _move = move.With(Ease.Linear).OnDone(() =>
    {
        // Cleared before arrived runs, since that may start the next move, whose tween would
        // otherwise be lost from _move.
        _move = null;
        arrived?.Invoke();
    });

    /// <summary>The end of a move that another one replaces is forgotten, except that steps wait for the way home.</summary>
    private void GiveWay()
    {
        Stop();
        Figure.Hits.ForgetReeling();
        if (AtHome is not { } cb)
            return;
        AtHome = null;
        // Those waiting are told through After and not at once, so their steps don't run in the
        // middle of the Go that is replacing the move.
        After(0, () => cb(Node, false));
    }

    private void Stop()
    {
        _move?.Kill();
        _move = null;
    }

    private void SetTile(Vector3 tile)
    {
        At = tile;
        // At is kept even without a role; the role gets its copy only while one is bound.
        if (IsBound)
            Role.battleNowPos = tile;
    }
}
