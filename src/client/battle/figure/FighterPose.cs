namespace Client;

/// <summary>What a fighter does on its spot, and where it looks.</summary>
public class FighterPose(RoleBattleEvent figure) : FighterPart(figure)
{
    private const float LongestUnseen = 1.5f, JumpHeight = 0.35f;
    private const int Jumps = 3;
    private const double SpinSeconds = 0.06;

    private double _spunAt, _posedAt;

    /// <summary>Looks round in all directions, as fast as pictures change.</summary>
    public bool IsSpinning;

    /// <summary>Whoever waits for the end of the pose must not wait for pictures that don't come.</summary>
    public bool IsOverdue => Clock.Now > _posedAt + LongestUnseen;

    public ActionEnum Now => (ActionEnum)Record.action;

    public void Act(ActionEnum action, bool repeat)
    {
        Record.action = (long)action;
        Role.isRepeat = repeat;
        _posedAt = Clock.Now;
        if (Figure.GetRoleShowImageByType(RoleImageType.ROLE) is not { } body)
            return;
        body.m_IsRepeat = repeat;
        body.ChangeAction(action, mustChange: action == ActionEnum.ATTACK);
        Figure.GetRoleShowImageByType(RoleImageType.RIDE)?.ChangeAction(action);
        Figure.resetWingPos();
    }

    public void Stand()
    {
        Figure.m_ShakeFlag = false;
        Act(ActionEnum.STAND, repeat: true);
        if (!Role.isBattleDie)
            return;
        Role.isBattleDie = Figure.Fate.IsDown = false;
        BattleUIMgr.Instance.ClearOneDieGo(Node);
        Figure.States.Refresh();
    }

    /// <summary>Stands and looks at the enemy, or lies down for good.</summary>
    public void Rest(bool die)
    {
        if (!IsBound)
            return;
        if (die)
        {
            Figure.Fate.Die();
            return;
        }

        Stand();
        FaceEnemy();
    }

    /// <summary>Turns to the player and jumps for joy.</summary>
    public void Rejoice(float seconds)
    {
        Face((long)DirEnum.DOWN);
        Act(ActionEnum.HAPPY, repeat: true);
        Tween.Jump(Node, Node.Position, JumpHeight, Jumps, seconds);
        BattleUIMgr.Instance.SetRoleBattleStatus(Node, BattleJinglingManager.Joy, Figure.m_RoleBattleUIGo, (int)BattleSide.SIDE_UP);
    }

    /// <summary>Looks towards a tile; true when the figure looked there already.</summary>
    public bool Face(Vector3 from, Vector3 to)
    {
        var dir = Logic.GetDirWithPos(from, to, true);
        if (dir == DirEnum.MAX || (long)dir == Record.dir)
            return (long)dir == Record.dir;
        Face((long)dir);
        return false;
    }

    public void Face(Vector3 tile) => Face(Figure.m_curPos, tile);

    public void FaceEnemy() => Face(Logic.GetRawDirByPos(Spot));

    public void TurnRound() => Face((long)((DirEnum)Record.dir == DirEnum.LEFT_UP ? DirEnum.RIGHT_DOWN : DirEnum.LEFT_UP));

    public void Spin()
    {
        if (!IsSpinning || Clock.Now - _spunAt < SpinSeconds)
            return;
        _spunAt = Clock.Now;
        if (Figure.GetRoleShowImageByType(RoleImageType.ROLE) is not { } body)
            return;
        body.ChangeDir((DirEnum)(((int)body.m_Dir + 1) % (int)DirEnum.MAX));
        Figure.GetRoleShowImageByType(RoleImageType.RIDE)?.ChangeDir(body.m_Dir);
    }

    private void Face(long dir)
    {
        Record.dir = dir;
        Figure.ChangeDir();
    }
}
