/*
 * Lists the skills of a role and lets those that heal be used from here. Open only prepares the
 * rows and the handlers; the list is filled once SetRole has given a role. A tap goes from the
 * cell's Pick to Picked, which opens the healing window or says that the skill is for battles.
 * Later news about the role or its belongings fills the list again through ShowAgain.
 */
namespace Client;

public class UIRoleShowSkillCtrl : UISubCtrlBase { public ReuseLayout reuseLayout; public Label txtNext; }

/// <summary>What a role has learnt, and what the things it wears can do. Skills that heal work outside battles too.</summary>
public class UIRoleShowSkillScreen : Page<UIRoleShowSkillCtrl>, IOfRole
{
    private Rows<SkillInfo> _skills;
    private Role role;

    protected override void Open()
    {
        _skills = new(Now, m_Ctrl.reuseLayout, typeof(UIRoleShowSkillItemScreen), skill => skill.skillId);
        _skills.Picked += (skill, _) =>
        {
            if (!SkillLogic.Heals(skill.skillId, skill.skillLevel))
            {
                Tip(TextId.SkillForBattles);
                return;
            }

            // The last argument is the highest mana cost, or 0 if the skill has no battle row or
            // no cost.
            GameUIManager.Instance.OpenUI<UIBuJiScreen>(new UIBuJiScreenParameter(skill.skillId, skill.skillLevel, role,
                UICommonSkillScreen.BattleRow(skill.skillId, skill.skillLevel)?.costNum?.max ?? 0), isAsycLoad: true);
        };
        Now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid == role?.roleAttr.rid)
                ShowAgain();
        });
        Now.OnOwned(ShowAgain);
    }

    private void ShowAgain()
    {
        // News can come between Open and SetRole, when there is no role to read from yet.
        if (role != null)
            Show(stay: true);
    }

    public void SetRole(Role shown)
    {
        role = shown;
        Show(stay: false);
    }

    /// <summary>
    /// Needs a role. A refresh of the same role passes true for stay, a newly set role false.
    /// </summary>
    private void Show(bool stay)
    {
        _skills.Show(role.Belongings.Skills, stay);
        m_Ctrl.txtNext.Text = Common.m_Configs.NextLesson(role.roleAttr);
    }
}

public class UIRoleShowSkillItemCtrl : UISubCtrlBase
{
    public Image imgIcon;
    public Label txtName, txtDetail, txtMp;
    [Optional] public ButtonBase? btn;
}

public class UIRoleShowSkillItemScreen : Cell<UIRoleShowSkillItemCtrl, SkillInfo>
{
    protected override void Fill()
    {
        // Without a battle row there is nothing to describe: the cell keeps its contents and gets
        // no click.
        if (UICommonSkillScreen.BattleRow(Row.skillId, Row.skillLevel) is not { } row)
            return;
        m_Ctrl.imgIcon.Sprite = UITool.GetSkillSprite(Common.m_Configs.GetSkillByID(Row.skillId)?.skillIcon ?? "");
        m_Ctrl.txtName.Text = DataManager.Instance.GetSkillName(row);
        m_Ctrl.txtDetail.Text = DataManager.Instance.GetSkillRules(row)
            + (SkillLogic.Heals(Row.skillId, Row.skillLevel) ? $"\n{Text(TextId.TapToUseNow)}" : "");
        // A cost of 30 is written out; 0 or a missing cost leaves the label empty.
        m_Ctrl.txtMp.Text = row.costNum?.max is > 0 and var cost ? Text(TextId.SkillCostsMana, cost) : "";
        Now.On(m_Ctrl.btn?.Clicked, Pick);
    }
}
