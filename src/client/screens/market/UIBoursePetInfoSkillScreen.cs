/*
 * Shows the skill places of a pet and the text of the one that was tapped. ShowIn builds the
 * places with PetSkillSlots and fills a cell for each. A tapped cell does not call the page but
 * broadcasts its skill together with its own mark; Choose then moves the highlight and writes name
 * and description. The page has to listen before a cell can be tapped, so Open subscribes first
 * and fills the list last.
 */
namespace Client;

public record UIBoursePetInfoSkillScreenParameter(PetInfo pet) : ScreenParameter;
public class UIBoursePetInfoSkillCtrl : UISubCtrlBase { public ReuseLayout reuseLayout; public Label _name, info; }

/// <summary>What a pet can do, and what it could still learn.</summary>
public class UIBoursePetInfoSkillScreen : Page<UIBoursePetInfoSkillCtrl, UIBoursePetInfoSkillScreenParameter>
{
    /// <summary>
    /// The mark of the place chosen last, null until the first choice. It belongs to a cell; the
    /// page only switches it.
    /// </summary>
    private Node? Select;

    protected override void Open()
    {
        m_Ctrl._name.Text = "";
        m_Ctrl.info.Text = Text(TextId.TapSkillToRead);
        Select = null;
        Now.On(EventManager.OnClickBoursePetInfoSkill, Choose);
        UIBoursePetInfoSkillItemScreen.ShowIn(m_Ctrl.reuseLayout, m_Param!.pet);
    }

    private void Choose(SkillBattleDefine skill, int index, Node mark)
    {
        // The old mark goes off before the new one comes on. In the other order, tapping the same
        // place twice would leave it unmarked.
        Select.SetActiveEx(false);
        Select = mark;
        Select.SetActiveEx(true);
        (m_Ctrl._name.Text, m_Ctrl.info.Text) = (DataManager.Instance.GetSkillName(skill), DataManager.Instance.GetSkillDes(skill));
    }
}

public class UIBoursePetInfoSkillItemCtrl : UISubCtrlBase
{
    public ButtonBase btn;
    public Image icon, imgLock, select;

    /// <summary>Marks of active skills, of all others, and of those that only this pet has.</summary>
    public List<Image> imgs = [];
}

/// <summary>A place for a skill: taken, free or locked.</summary>
public class UIBoursePetInfoSkillItemScreen : Sub<UIBoursePetInfoSkillItemCtrl>
{
    private SkillBattleDefine? skillBattleDef;
    private int index;

    /// <summary>Each skill at the place that it has in the window of its owner.</summary>
    public static void ShowIn(ReuseLayout list, PetInfo pet)
    {
        var slots = new PetSkillSlots(pet, hasCommon: !Common.m_Configs.GetConfig().newPetSkillRule);
        // A place whose skill has not been learned is described at level 1.
        list.Show<UIBoursePetInfoSkillItemScreen>(slots.Count, (cell, i) => cell.Updata(slots[i].Skill,
            (int)(slots[i].Learned?.skillLevel ?? 1), pet, (int)pet.petIndex, i, slots[i].IsLocked));
    }

    public override void OnInit()
    {
        // Starts unmarked; from then on Choose switches the mark.
        m_Ctrl.select.SetActiveEx(false);
        Now.On(m_Ctrl.btn.Clicked, OnClick);
    }

    public void Updata(SkillDefine? skill, int level, PetInfo? Pet, int PetIndex, int index, bool isLock)
    {
        const int own = 4;
        this.index = index;
        // Battle definitions are keyed by skill and level together: skill 12 at level 3 is looked
        // up as 12003. An empty place has none.
        skillBattleDef = skill == null ? null : Common.m_Configs.GetSkillBattleByID(skill.ID * 1000 + level);
        if (skill != null)
            m_Ctrl.icon.Sprite = UITool.GetSkillSprite(skill.skillIcon);
        m_Ctrl.icon.SetActiveEx(skill != null);
        // For an empty place all three tests are false, so no mark is left over from an earlier
        // skill.
        m_Ctrl.imgs[0].SetActiveEx(skill is { isPassive: false });
        m_Ctrl.imgs[1].SetActiveEx(skill is { isPassive: true });
        m_Ctrl.imgs[2].SetActiveEx(skill?.skillClass == own);
        m_Ctrl.imgLock.SetActiveEx(isLock);
    }

    public void OnClick()
    {
        // Empty places, and skills without a battle definition at this level, do not react to a
        // tap.
        if (skillBattleDef != null)
            EventManager.OnClickBoursePetInfoSkill.BroadcastMessage(skillBattleDef, index, m_Ctrl.select.Node);
    }
}
