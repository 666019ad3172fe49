namespace Client;

public record UIBattleSelectSkillScreenParam(RoleType type, List<SkillInfo> skills, List<SkillLimitInfoEx> limits,
    bool showLastSkill, long rid) : RoleParameter(rid);

public class UIBattleSelectSkllCtrl : UICtrlBase
{
    public Label txtTitle, txtNone;
    public ToggleBase togFast;
    public ReuseLayout reuseLayout;
}

/// <summary>The skills that a character or its pet can use now, each in its place. The one used last is marked.</summary>
public class UIBattleSelectSkillScreen() : Screen<UIBattleSelectSkllCtrl, UIBattleSelectSkillScreenParam>(UIConst.UIBattleSelectSkll)
{
    private Rows<SkillInfo> _rows;
    private long _opened, _last;

    /// <summary>One click uses a skill; otherwise the first one tells what it does.</summary>
    internal static bool IsFast =>
        !DataManager.Instance.isNewBattleSkillSelcet() || LocalStore.GetIntValue(LocalName.BattleSkillFastSelect) != 0;

    protected override void Open()
    {
        var (type, rid) = (m_Param?.type ?? RoleType.ROLE, ShownRid);
        m_Ctrl.txtTitle.Text = Text(type == RoleType.PET ? TextId.PetSkills : TextId.RoleSkills);
        m_Ctrl.togFast.SetActiveEx(DataManager.Instance.isNewBattleSkillSelcet());
        m_Ctrl.togFast.IsOn = IsFast;
        Now.On(m_Ctrl.togFast.Changed, on =>
        {
            LocalStore.SetIntValue(LocalName.BattleSkillFastSelect, on ? 1 : 0);
            Unfold(0);
        });

        _opened = 0;
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(BattleSkillRowScreen), skill => skill.skillId);
        var skills = Offered(type);
        m_Ctrl.txtNone.SetActiveEx(skills.Count == 0);
        _rows.Picked += (skill, _) => BattleCmdScreens.PickSkill(skill.skillId, skill.skillLevel, type, rid);
        var row = ((BattleSkillRowCtrl)m_Ctrl.reuseLayout.cell).item;
        m_Ctrl.reuseLayout.RowLength =
            i => m_Ctrl.reuseLayout.cellSize.Y + (IsUnfolded(_rows.All[i].skillId) ? row.details.Box!.SizeDelta.Y : 0);
        _last = m_Param?.showLastSkill == true ? LastOf(skills, type, rid) : 0;
        _rows.Show(skills);
        if (skills.FindIndex(skill => IsLast(skill.skillId)) is >= 0 and var at)
            m_Ctrl.reuseLayout.Reveal(at);
    }

    internal bool IsLast(long skillId) => skillId == _last;

    internal bool IsUnfolded(long skillId) => skillId == _opened;

    /// <summary>Shows what a skill does and whom it can hit, and moves the others out of the way; 0 folds all.</summary>
    internal void Unfold(long skillId)
    {
        _opened = skillId;
        ShowReach();
        _rows.Show(_rows.All, stay: true);
        if (_rows.All.ToList().FindIndex(s => s.skillId == skillId) is >= 0 and var at)
            m_Ctrl.reuseLayout.Reveal(at);
    }

    /// <summary>Whom a tap would hit now.</summary>
    internal void ShowReach() => BattleSeqEvent.Instance.ShowReach(Unfolded, m_Param?.type ?? RoleType.ROLE, ShownRid);

    private SkillInfo? Unfolded => _rows.All.FirstOrDefault(s => IsUnfolded(s.skillId) && !IsPlain(s.skillId));
    private static bool IsPlain(long skillId) => (BattleCmdIcon)skillId is BattleCmdIcon.ATTACK or BattleCmdIcon.DEFENSE;

    /// <summary>Whoever reads what a skill does and taps a target means that skill. Answers whether it can't be used.</summary>
    internal bool IsReadInVain() =>
        Unfolded is { } skill && !BattleCmdScreens.TakeSkill(skill.skillId, skill.skillLevel, m_Param?.type ?? RoleType.ROLE, ShownRid);

    /// <summary>Closing without a choice is giving it up.</summary>
    protected override void OnClickClose() => OnClickMask();

    public override void OnClickMask()
    {
        CloseSelf();
        if (m_Param?.type != RoleType.PET)
            BattleCmdScreens.GiveUp(EBattleCmdType.Skill);
        else
            BattleSeqEvent.Instance.ShowReach(null, RoleType.PET, ShownRid);
    }

    internal (long Used, bool IsLimited) UsedOf(long skillId) =>
        m_Param?.limits.Find(l => l.skillId == skillId) is { } limit ? (limit.times, true) : (-1, false);

    /// <summary>Pets find plain blows and defence in their list. Whoever doesn't keeps the skill that he used before them; things and pets
    /// are remembered in its place, but have no level.</summary>
    private static long LastOf(List<SkillInfo> skills, RoleType type, long rid)
    {
        var (command, _, arg, argEx) = BattleKeys.Of(type);
        var plain = (BattleCmd)Common.tonum64(LocalStore.GetStringValue(command, rid)) switch
        {
            BattleCmd.ATTACK => (long)BattleCmdIcon.ATTACK,
            BattleCmd.DEFENSE => (long)BattleCmdIcon.DEFENSE,
            _ => 0,
        };
        return skills.Exists(skill => skill.skillId == plain) ? plain
            : Common.tonum64(LocalStore.GetStringValue(argEx, rid)) > 0 ? Common.tonum64(LocalStore.GetStringValue(arg, rid)) : 0;
    }

    private List<SkillInfo> Offered(RoleType type)
    {
        List<SkillInfo> skills = [.. (m_Param?.skills ?? []).Where(BattleCmdScreens.IsForBattle)];
        if (type == RoleType.PET && Common.m_Configs.GetConfig().newPetSkillRule != true)
            skills.InsertRange(0,
                [new() { skillId = (long)BattleCmdIcon.ATTACK, skillLevel = 1 },
                    new() { skillId = (long)BattleCmdIcon.DEFENSE, skillLevel = 1 }]);
        return skills;
    }
}

public class BattleSkillRowCtrl : UISubCtrlBase { public BattleSelectSkillItemCtrl item; public Label txtLast; }

/// <summary>One row: the shared cell, which a click opens or, with fast choice, uses.</summary>
public class BattleSkillRowScreen : Cell<BattleSkillRowCtrl, SkillInfo>
{
    /// <summary>How far a name stands over the middle when how often it was used stands below.</summary>
    private const float AboveMore = 8;

    protected override void Fill()
    {
        var window = (UIBattleSelectSkillScreen)parentScreen!;
        var type = (window.param as UIBattleSelectSkillScreenParam)?.type ?? RoleType.ROLE;
        var cell = m_Ctrl.item.Use<BattleSelectSkillItemScreen>();
        cell.isCanShow = !UIBattleSelectSkillScreen.IsFast && Row.skillId != (long)BattleCmdIcon.DEFENSE;
        var used = window.UsedOf(Row.skillId).Used;
        cell.UpdateItem(Row.skillId, Row.skillLevel, used, type);
        var name = m_Ctrl.item.txtName.Node.Box!;
        name.Position = name.Position with { Y = used >= 0 ? AboveMore : 0 };
        cell.SetState(window.IsUnfolded(Row.skillId));
        var place = Singleton<BattleLogic>.Instance.GetBattleNoByRid(ShownRid, type);
        m_Ctrl.txtLast.SetActiveEx(window.IsLast(Row.skillId));
        m_Ctrl.item.icon.Node.SetGrey(!NetDataManager.IsSkillReady(Row, place, type));
        Now.On(m_Ctrl.item.btnHead.Clicked, () =>
        {
            if (cell.isCanShow)
                window.Unfold(cell.isShow ? Row.skillId : 0);
            else
                Pick();
        });
        Now.On(m_Ctrl.item.btnUse.Clicked, Pick);
    }
}
