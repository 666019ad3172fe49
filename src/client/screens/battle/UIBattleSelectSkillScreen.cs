namespace Client;

public class UIBattleSelectSkillScreenParam(RoleType type, List<SkillInfo> skills, List<SkillLimitInfoEx> limits, bool showLastSkill, long rid) : ScreenParameter
{
    public RoleType type = type;
    public List<SkillInfo> skills = skills;
    public List<SkillLimitInfoEx> limits = limits;
    public bool showLastSkill = showLastSkill;
    public long rid = rid;
}

public class UIBattleSelectSkllCtrl : UICtrlBase
{
    public UIImgHuanPi huanPi;
    public Label txtTitle, txtNone;
    public ButtonBase btnClose;
    public ToggleBase togFast;
    public ReuseLayout reuseLayout;
}

/// <summary>The skills that a character or its pet can use now, the one used last on top.</summary>
public class UIBattleSelectSkillScreen(ScreenParameter? p) : Screen<UIBattleSelectSkllCtrl, UIBattleSelectSkillScreenParam>(UIConst.UIBattleSelectSkll, p)
{
    private static bool IsFast => !DataManager.Instance.isNewBattleSkillSelcet() || LocalStore.GetIntValue(LocalName.BattleSkillFastSelect) != 0;

    protected override void Open()
    {
        var (type, rid) = (m_Param?.type ?? RoleType.ROLE, m_Param?.rid ?? 0);
        m_Ctrl.txtTitle.Text = Text(type == RoleType.PET ? TextId.PetSkills : TextId.RoleSkills);
        Now.On(m_Ctrl.btnClose.Clicked, OnClickMask);
        m_Ctrl.togFast.SetActiveEx(DataManager.Instance.isNewBattleSkillSelcet());
        m_Ctrl.togFast.IsOn = IsFast;
        Now.On(m_Ctrl.togFast.Changed, on => LocalStore.SetIntValue(LocalName.BattleSkillFastSelect, on ? 1 : 0));

        var rows = new Rows<SkillInfo>(Now, m_Ctrl.reuseLayout, typeof(BattleSkillRowScreen), skill => skill.skillId);
        var skills = Offered(type, rid);
        m_Ctrl.txtNone.SetActiveEx(skills.Count == 0);
        rows.Picked += (skill, _) => BattleCmdScreens.PickSkill(skill.skillId, skill.skillLevel, type, rid);
        rows.Show(skills);
    }

    /// <summary>Closing without a choice is giving it up.</summary>
    public override void OnClickMask()
    {
        CloseSelf();
        if (m_Param?.type != RoleType.PET)
            BattleCmdScreens.GiveUp(EBattleCmdType.Skill);
    }

    internal (long Used, bool IsLimited) UsedOf(long skillId) =>
        m_Param?.limits.Find(l => l.skillId == skillId) is { } limit ? (limit.times, true) : (-1, false);

    private List<SkillInfo> Offered(RoleType type, long rid)
    {
        List<SkillInfo> skills = [.. (m_Param?.skills ?? []).Where(BattleCmdScreens.IsForBattle)];
        if (type == RoleType.PET && Common.m_Configs?.GetConfig()?.newPetSkillRule != true)
            skills.InsertRange(0, [new() { skillId = (long)BattleCmdIcon.ATTACK, skillLevel = 1 }, new() { skillId = (long)BattleCmdIcon.DEFENSE, skillLevel = 1 }]);

        // The same key also remembers items and pets.
        var last = Common.tonum64(LocalStore.GetStringValue(BattleKeys.Of(type).Arg, rid));
        if (m_Param?.showLastSkill == true && skills.Find(s => s.skillId == last) is { } used)
        {
            skills.Remove(used);
            skills.Insert(0, used);
        }

        return skills;
    }
}

public class BattleSkillRowCtrl : UISubCtrlBase { public BattleSelectSkillItemCtrl item; }

/// <summary>One row: the shared cell, which a click opens or, with fast choice, uses.</summary>
public class BattleSkillRowScreen(UISubCtrlBase control, ScreenParameter? p) : Cell<BattleSkillRowCtrl, SkillInfo>(control, p)
{
    protected override void Fill()
    {
        var window = (UIBattleSelectSkillScreen)parentScreen!;
        var type = (window.param as UIBattleSelectSkillScreenParam)?.type ?? RoleType.ROLE;
        var cell = m_Ctrl.item.Use<BattleSelectSkillItemScreen>();
        cell.isCanShow = DataManager.Instance.isNewBattleSkillSelcet() && LocalStore.GetIntValue(LocalName.BattleSkillFastSelect) == 0;
        cell.UpdateItem(Row.skillId, Row.skillLevel, window.UsedOf(Row.skillId).Used, type);
        cell.SetState(false);
        Now.On(m_Ctrl.item.btnHead.Clicked, () => { if (!cell.isCanShow) Pick(); });
        Now.On(m_Ctrl.item.btnUse.Clicked, Pick);
    }
}
