namespace Client;

/// <summary>Walks the player's figure while a stick is held.</summary>
public class JoystickEvent : Component
{
    private const int Reach = 6;

    private static DirEnum m_curDir = DirEnum.NONE;

    private DirEnum m_lastDir = DirEnum.NONE;
    private bool m_MoveFlag, _isLed;                                       // held; and whether the figure walks by it

    private static TextId WhyNot => Singleton<Role>.Instance.roleAttr switch
    {
        var role when role.IsTeamMember() => TextId.NotWhileFollowing,
        { status: (long)RoleStatus.BATTLE } => TextId.NotWhileInBattle,    // one that isn't shown
        _ => TextId.None,
    };

    private static RoleNormalEvent? Figure =>
        Singleton<MainLogic>.Instance.m_MainRoleScript is { } figure && figure.Alive() ? figure : null;

    /// <summary>Whatever way the figure was sent before, it is the stick's now.</summary>
    public void OnMoveStart()
    {
        (m_MoveFlag, _isLed) = (true, false);
        if (WhyNot is not TextId.None and var why)
            Tip(Text(why), inChat: false);
    }

    public void OnMoveEnd() => m_MoveFlag = false;

    public static void StopMove()
    {
        m_curDir = DirEnum.NONE;
        Figure?.CancleMove(false, true);
    }

    /// <summary>The stick's place, -1 to 1 on each axis. Wherever it is pushed, some direction is the nearest.</summary>
    public void OnMove(float x, float y) => m_lastDir = (x, y) switch
    {
        (0, 0) => m_lastDir,
        ( > 0, >= -0.2f and <= 0.2f) => DirEnum.RIGHT,
        ( < 0, >= -0.2f and <= 0.2f) => DirEnum.LEFT,
        ( >= -0.2f and <= 0.2f, > 0) => DirEnum.UP,
        ( >= -0.2f and <= 0.2f, < 0) => DirEnum.DOWN,
        ( > 0, > 0) => DirEnum.RIGHT_UP,
        ( > 0, _) => DirEnum.RIGHT_DOWN,
        (_, > 0) => DirEnum.LEFT_UP,
        _ => DirEnum.LEFT_DOWN,
    };

    public bool CheckCanMove(int x, int y) =>
        Singleton<MapLogic>.Instance is var map && map.m_TileGameObject.TryGetValue(x, out var column)
            && column.TryGetValue(y, out var tile) && tile.IsWalkAble() && map.m_TilePoint?[x, y]?.IsWalkable(null) != false;

    protected override void OnCreated()
    {
        if (Node.Get<Joystick>() is not { } stick)
            return;
        stick.Started.Add(OnMoveStart);
        stick.Moved.Add(at => OnMove(at.X, at.Y));
        stick.Ended.Add(OnMoveEnd);
    }

    protected override void OnFixedStep()
    {
        if (m_MoveFlag && m_curDir != DirEnum.NONE && m_curDir != m_lastDir)
            StopMove();                                                    // once: what follows may be a walk to a tapped cell
        if (!m_MoveFlag || WhyNot != TextId.None || Singleton<Role>.Instance.isTransfering || Figure is not { } figure
            || figure.m_isMoveing && _isLed)
            return;

        var from = Singleton<Role>.Instance.roleAttr.nowPos;
        var (x, y) = ((int)from.x, (int)from.y);
        var (dx, dy) = Directions.Step(m_lastDir);
        var steps = 0;
        while (steps < Reach && CheckCanMove(x + dx, y + dy))
        {
            (x, y) = (x + dx, y + dy);
            steps++;
        }

        if (steps == 0)
            return;
        (m_curDir, _isLed) = (m_lastDir, true);
        Singleton<MainLogic>.Instance.MainRoleMove(new(x, y, 0));
    }
}
