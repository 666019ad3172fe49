namespace Client;

/// <summary>The plate over a fighter, and its marks as a target.</summary>
public class FighterPlate(RoleBattleEvent figure) : FighterPart(figure)
{
    private const float Gap = 0.5f, NameHeight = 0.01f, HalfHeight = 0.05f, Beside = 104, Lower = 58;

    private Scheduler? _skillTimer;

    public HUDBattleRoleScreen? Screen { get; private set; }

    public bool IsTarget { get; private set; }

    /// <summary>The figure's height standing; it must not jump with every blow.</summary>
    public float Height { get; private set; } = 1.2f;

    /// <summary>How far the plates of this kind of figure are moved from their usual place.</summary>
    public Vector2 Fix =>
        Common.m_Configs.GetBattleSelectSizeByID(Record.imageId)?.fixSize is { } fix ? new(fix.x, fix.y) : default;

    public void Bind()
    {
        if (Screen == null)
            Screen = (HUDBattleRoleScreen)SubScreenBase.Make(typeof(HUDBattleRoleScreen), Figure.roleCtrl,
                new HUDBattleRoleScreenParam(Figure));
        else
            Screen.UpDataRoleBattleEvent(Figure);
        Screen.InitScreen();
        if (Figure.IsCopy)
            Screen.SetBaseInfo(false);
        Figure.m_battleDamgeCanva.Active = false;                          // until the figure can be seen
    }

    public void SetShown(bool shown)
    {
        shown &= !Role.isBattleDie;
        Screen?.SetBaseInfo(shown);
        ShowReady();
        if (shown)
            return;
        Screen?.SetCmdTip(false);
        HideTarget();
    }

    /// <summary>An hourglass while the fighter's command is awaited. After a turn everybody counts as awaited, also those whom
    /// nobody commands.</summary>
    public void ShowReady() => Screen?.SetFunnel(IsBound && Role.readyStatus == (long)BattleReady.NO
        && (RoleType)Record.roleType is RoleType.ROLE or RoleType.PET);

    /// <summary>A skill's name goes with the figure for a while.</summary>
    public void ShowSkill(string name, long skillId, float seconds)
    {
        Screen?.ShowSkill(name, skillId);
        _skillTimer?.StopScheduler();
        _skillTimer = Later(seconds, () => Screen?.ShowSkill("", 0));
    }

    /// <summary>Before somebody else acts, or the name would seem to be his.</summary>
    public void EndSkill()
    {
        _skillTimer?.StopScheduler();
        Screen?.ShowSkill("", 0);
    }

    public void ShowTarget(int targetNum, int targetEx, bool onlySide)
    {
        IsTarget = true;
        Screen?.SetSelectObj(true);
        Figure.m_BattleSelectEffectMgr.setCanSelect(true, targetNum, targetEx, onlySide);
    }

    public void HideTarget()
    {
        IsTarget = false;
        Screen?.SetSelectObj(false);
        Figure.m_BattleSelectEffectMgr.setCanSelect(false, 0, 0, false);
    }

    public void Place()
    {
        var canvas = Figure.m_battleDamgeCanva;
        if (Figure.GetRoleShowImageByType(RoleImageType.ROLE) is { } body && (body.m_loadingOk || body.IsEgg)
            && (Figure.Pose.Now == ActionEnum.STAND || !canvas.Active))
        {
            canvas.Active = true;
            var head = body.m_IsBaseRidePet ? body.m_RideRoleShow!.m_SpriteRenderer : body.m_SpriteRenderer;
            Height = MathF.Max(0.4f, head.Node.Position.Y - Node.Position.Y);
        }

        Figure.m_RoleBattleUIGo.LocalPosition = new(0, Height, 0);
        Figure.m_bloodEffect.LocalPosition = new(0, Height * 0.6f, 0);
        var over = Math.Min(Height + Fix.Y + Gap + (Screen?.Lift ?? 0) / 100, FighterIcon.Highest - HalfHeight - Node.Position.Y);
        Figure.roleCtrl.Node.LocalPosition = new(0, over * 100, 0);
        if (Figure.roleCtrl.m_name != null)
            Figure.roleCtrl.m_name.Node.Position = Node.Position + new Vector3(0, NameHeight, 0);
        Screen?.FitName();
        // Others stand behind whoever strikes, and on his other side the one he has struck.
        Screen?.MoveSkill(Figure.Moves.FromHome * new Vector2(Side == BattleSide.SIDE_DOWN ? Beside : -Beside, -Lower));
        Figure.Icon.Place(Height);
    }
}
