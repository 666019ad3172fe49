/*
 * Shows a skill's icon, name, description, cost and limit of uses, and leads to the question
 * whether to forget it. Open first sets what can be decided without a battle row and stops there
 * if none was given. The rest comes from that row, with ShowCost and Amount turning its cost rule
 * and range into text. Nothing is forgotten here: the button opens UIDelSkillScreen with the same
 * skill and closes the panel.
 */
namespace Client;

public record UICommonSkillPanelParameter(
    SkillDefine skill, Node? form, SkillBattleDefine? skillBattleDef, bool isAdapter, bool isShowMp, bool showDel,
    int skillLevel, long petIndex, long skillId, long rid, int skillPos) : RoleParameter(rid);

public class UICommonSkillPanelCtrl : UICtrlBase
{
    public Image icon;
    public Label _name, type, info, consume, txtTime;
    [Optional] public Box? rect;
    public NewTxtConfig red = new(), blue = new();
    public ButtonBase btn;
}

/// <summary>What a skill does and costs; from here it can be forgotten.</summary>
public class UICommonSkillPanelScreen() : Screen<UICommonSkillPanelCtrl, UICommonSkillPanelParameter>(UIConst.CommonSkillPanl)
{
    protected override void Open()
    {
        if (m_Param is not { } shown)
            return;
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            GameUIManager.Instance.OpenUI<UIDelSkillScreen>(
                new UIDelSkillScreenParameter(shown.skill, shown.skillLevel, shown.petIndex, shown.skillId, shown.skillPos, ShownRid),
                true);
            CloseSelf();
        });

        var battle = shown.skillBattleDef;
        // The pattern covers both ids before && applies, so either of the two skills hides the
        // button unless newPetSkillRule is true. A rule that is not set counts as not true.
        var kept = battle?.ID is 9000001 or 8000001 && Common.m_Configs.GetConfig().newPetSkillRule != true;
        m_Ctrl.btn.SetActiveEx(shown.showDel && !kept);
        m_Ctrl.icon.Sprite = UITool.GetSkillSprite(shown.skill.skillIcon);
        m_Ctrl.type.Text = Text(TextId.Skill);
        // A comparison with null is false, so a skill without a battle row shows neither cost nor
        // time.
        m_Ctrl.consume.SetActiveEx(shown.isShowMp && battle?.costRule > 0);
        m_Ctrl.txtTime.SetActiveEx(battle?.limitTime?.num > 0);
        if (battle == null)
            return;
        m_Ctrl._name.Text = DataManager.Instance.GetSkillName(battle);
        m_Ctrl.info.Text = DataManager.Instance.GetSkillDes(battle);
        ShowCost(battle);
        if (battle.limitTime?.num is { } most)
            m_Ctrl.txtTime.Text = Text(TextId.SkillUses, most);
    }

    private void ShowCost(SkillBattleDefine battle)
    {
        // For other rules, or without a costNum, text and style of the cost stay untouched.
        if (battle.costRule is not (101 or 102 or 201 or 202) || battle.costNum is not { } cost)
            return;
        // The hundreds tell what is paid: 101 and 102 take life and are styled with red, 201 and
        // 202 take mana and are styled with blue. A last digit of 2 marks a share. So rule 102
        // with 50 to 100 reads "5%-10%" of life.
        var life = battle.costRule < 200;
        var amount = Amount(cost.min, cost.max, share: battle.costRule % 100 == 2);
        m_Ctrl.consume.Text = life ? Text(TextId.UsesLife, amount) : $"{Text(TextId.SkillUses, amount)} {Text(TextId.Mana)}";
        m_Ctrl.consume.Node.Get<RichTextConfig>()?.SetConfig(life ? m_Ctrl.red : m_Ctrl.blue);
    }

    /// <summary>Shares are stored in thousandths.</summary>
    private static string Amount(int min, int max, bool share)
    {
        // Whole division drops what is below one percent: 125 thousandths show as 12%.
        var (from, to, unit) = share ? (min / 10, max / 10, "%") : (min, max, "");
        return min == max ? $"{from}{unit}" : $"{from}{unit}-{to}{unit}";
    }
}
