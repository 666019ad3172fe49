/*
 * Fills a cell with a skill, or with an add button where there is none, and opens the details on a
 * click. Open fills it from the parameter. Later the cell can be filled anew by definition or by
 * id, and SetPet adds whose skill it is. Both ways of filling use Show, which finds the battle row
 * for the level, and ShowParts, which switches the pictures. OnClick passes on what these calls
 * left in the fields.
 */
namespace Client;

public class UICommonSkillCtrl : UISubCtrlBase
{
    public Image icon;
    public Label _name;
    public ButtonBase btn;
    [Optional] public ButtonBase? Add;
    [Optional] public Image? kuang, imgZhu, imgBei;
    public bool isShowName = true, isShowDel;
}

public record UICommonSkillScreenParameter(SkillDefine? skillDefine, int skillLevel, bool isShowMp, Action? action) : ScreenParameter;

/// <summary>A skill, or an empty place for one. A click opens the skill's details.</summary>
public partial class UICommonSkillScreen : Page<UICommonSkillCtrl, UICommonSkillScreenParameter>
{
    public SkillDefine? skillDef;
    public SkillBattleDefine? skillBattleDef;
    public Node? pos;
    public bool isShowMp, isShowDel;
    public long skillLevel, petIndex, skillId, rid;

    protected override void Open()
    {
        m_Ctrl.btn.AddListener(OnClick);
        // Overwrites the field, so SetPet has to be called after Open for its choice to last.
        isShowDel = m_Ctrl.isShowDel;
        pos = m_Ctrl.Node;
        UpdateItemBySkillId(m_Param?.skillDefine, m_Param?.skillLevel ?? 0, m_Param?.isShowMp ?? false, m_Param?.action);
    }

    public void UpdateItemBySkillId(SkillDefine? skillDefine, int skillLevel, bool showMp, Action? action)
    {
        m_Ctrl.Add?.AddListener(() => action?.Invoke());
        skillDef = skillDefine;
        isShowMp = showMp;
        if (skillDefine != null)
        {
            Show(skillDefine, skillLevel);
            m_Ctrl._name.SetActiveEx(m_Ctrl.isShowName);
            return;
        }

        // With null for passive, neither imgZhu nor imgBei is shown, since null equals neither
        // true nor false.
        ShowParts(filled: false, passive: null);
        m_Ctrl._name.SetActiveEx(false);
    }

    /// <summary>
    /// An id without a definition leaves skillDef null, so a click opens nothing, and the pictures
    /// stay as they were. The level given here only picks the battle row. The field that OnClick
    /// may read is set by SetPet.
    /// </summary>
    public void UpdateItemBySkillId(long skillId, long skillLevel, Node pos, bool isShowName, bool isShowMp)
    {
        (this.isShowMp, this.pos) = (isShowMp, pos);
        skillDef = Common.m_Configs.GetSkillByID(skillId);
        m_Ctrl._name.SetActiveEx(isShowName);
        if (skillDef != null)
            Show(skillDef, skillLevel);
    }

    /// <summary>Whose skill this is, so that the details can offer to forget it.</summary>
    public void SetPet(long skillLevel, long petIndex, long skillId, long rid, bool isShowDel)
    {
        this.skillLevel = skillLevel;
        this.petIndex = petIndex;
        this.skillId = skillId;
        this.rid = rid;
        // The cell has a veto: the caller's wish counts only where the cell's own isShowDel is set
        // too.
        this.isShowDel = isShowDel && m_Ctrl.isShowDel;
    }

    public void OnClick()
    {
        if (skillDef == null)
            return;
        // The parameter's level goes first, even when it is 0. The one from SetPet counts only for
        // a cell opened without a parameter.
        var level = m_Param?.skillLevel ?? (int)skillLevel;
        GameUIManager.Instance.OpenUI<UICommonSkillPanelScreen>(new UICommonSkillPanelParameter(
            skillDef, pos ?? m_Ctrl.Node, skillBattleDef, true, isShowMp, isShowDel, level, petIndex, skillId, rid, -1), true);
    }

    /// <summary>The row that holds what depends on a skill's level.</summary>
    public static SkillBattleDefine? BattleRow(long skill, long level) => Common.m_Configs.GetSkillBattleByID(skill * 1000 + level);

    private void Show(SkillDefine skill, long level)
    {
        // The row's id joins skill and level: skill 12 at level 3 is row 12003. Levels therefore
        // have to stay below 1000, or they would run into the next skill's rows.
        skillBattleDef = BattleRow(skill.ID, level);
        m_Ctrl._name.Text = DataManager.Instance.GetSkillName(skillBattleDef);
        m_Ctrl.icon.Sprite = UITool.GetSkillSprite(skill.skillIcon);
        ShowParts(filled: true, skill.isPassive);
    }

    /// <summary>
    /// Whether the place is filled and whether the skill is passive are told apart, because an
    /// empty place is neither active nor passive.
    /// </summary>
    private void ShowParts(bool filled, bool? passive)
    {
        m_Ctrl.icon.SetActiveEx(filled);
        m_Ctrl.kuang.SetActiveEx(filled);
        m_Ctrl.Add.SetActiveEx(!filled);
        m_Ctrl.imgZhu.SetActiveEx(passive == false);
        m_Ctrl.imgBei.SetActiveEx(passive == true);
    }
}
