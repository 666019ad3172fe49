/*
 * Draws one skill place and decides what a click on it does. Updata hands over the whole state of
 * the place, and the click handlers work from those fields, so it must run before a click can be
 * handled. While skills are being moved, clicks on a filled or an empty place broadcast
 * OnPetSkillMove; otherwise they open the skill's window or the one for learning. A locked place
 * offers its purchase instead.
 */
namespace Client;

public class UIPetSkillItemCtrl : UISubCtrlBase
{
    public Image imgIcon, imgKuang, select, imgLock;
    public ButtonBase btnAdd, btn, btnLock;
    public List<Image> imgs = [];
    public Label txtNum;
}

/// <summary>One place for a skill of a pet in the pet window: filled, free to learn, or still to be bought.</summary>
public class UIPetSkillItemScreen : Page<UIPetSkillItemCtrl>
{
    private const int PriceSize = 24;

    public SkillDefine? skill;
    /// <summary>
    /// index counts from 0; the number shown and the one sent when moving are one higher.
    /// </summary>
    public int level, index, PetIndex, skillList = -1;
    public PetInfo? Pet;
    public Role role;
    public bool isShowDel, lockSkill;
    public UIPetPanelScreen? panelScreen;

    private static ConfigDefine Settings => Common.m_Configs.GetConfig();

    private bool IsMoving => panelScreen?.skillJiaoHuan == true;

    /// <summary>Under the old rule the first two places can't be moved.</summary>
    private bool IsFixed => !Settings.newPetSkillRule && index < 2;

    protected override void Open()
    {
        m_Ctrl.select.SetActiveEx(false);
        m_Ctrl.btnLock.SetActiveEx(false);
        m_Ctrl.imgLock.SetActiveEx(false);
        Now.On(m_Ctrl.btnAdd.Clicked, OnClickAdd);
        Now.On(m_Ctrl.btn.Clicked, OnClickSkill);
        Now.On(m_Ctrl.btnLock.Clicked, OnClickLock);
    }

    public void Updata(SkillDefine? skill, int level, PetInfo? pet, int petIndex, Role role, bool isShowDel, int index,
        int skillList, bool lockSkill)
    {
        this.skill = skill;
        this.level = level;
        Pet = pet;
        PetIndex = petIndex;
        this.role = role;
        this.isShowDel = isShowDel;
        this.index = index;
        this.skillList = skillList;
        this.lockSkill = lockSkill;
        // In any other window this is null, and IsMoving is then false.
        panelScreen = m_Ctrl.parentScreen as UIPetPanelScreen;

        m_Ctrl.txtNum.Text = pet == null ? "" : $"{index + 1}";
        if (skill != null)
            m_Ctrl.imgIcon.Sprite = UITool.GetSkillSprite(skill.skillIcon);
        m_Ctrl.imgIcon.SetActiveEx(skill != null);
        m_Ctrl.imgKuang.SetActiveEx(skill != null);
        // An empty place offers learning only if there is a pet to learn.
        m_Ctrl.btnAdd.SetActiveEx(skill == null && pet != null);
        // These patterns don't match null, so an empty place hides all three marks. The list needs
        // at least three images.
        m_Ctrl.imgs[0].SetActiveEx(skill is { isPassive: false });
        m_Ctrl.imgs[1].SetActiveEx(skill is { isPassive: true });
        m_Ctrl.imgs[2].SetActiveEx(skill is { skillClass: 4 });
        m_Ctrl.btnLock.SetActiveEx(lockSkill);
        // Two different locks: btnLock is for a place still to be bought, imgLock marks one that
        // can't be moved while moving is on.
        m_Ctrl.imgLock.SetActiveEx(IsMoving && IsFixed);
    }

    /// <summary>Moving skills begins or ends.</summary>
    public void QuXiao(bool b)
    {
        m_Ctrl.imgLock.SetActiveEx(b && IsFixed);
        if (!b)
            m_Ctrl.select.SetActiveEx(false);
    }

    private void OnClickAdd()
    {
        // An empty locked place shows btnAdd too, so the lock has to be checked here.
        if (Pet == null || lockSkill)
            return;
        if (IsMoving)
            Move();
        else
            GameUIManager.Instance.OpenUI<UILearningSkillsScreen>(new UILearningSkillsScreenParameter(Pet, PetIndex, role),
                isAsycLoad: true);
    }

    private void OnClickSkill()
    {
        if (IsMoving)
        {
            if (!lockSkill)
                Move();
        }
        else if (skill != null)
        {
            // The new rule counts all places from 1, the old one leaves out the first two. Index 4
            // is place 5 under the new rule and 3 under the old, where index 0 and 1 give -1 and
            // 0.
            var place = Settings.newPetSkillRule ? index + 1 : index - 1;
            GameUIManager.Instance.OpenUI<UICommonSkillPanelScreen>(
                new UICommonSkillPanelParameter(skill, null, UICommonSkillScreen.BattleRow(skill.ID, level), true, false, isShowDel, level,
                    PetIndex, skill.ID, role.roleAttr.rid, place), isAsycLoad: true);
        }
    }

    private void Move() => EventManager.OnPetSkillMove.BroadcastMessage(skillList, index + 1, PetIndex, m_Ctrl.select);

    private void OnClickLock()
    {
        // Updata may give this item another pet while the question is open, so the purchase keeps
        // to the pet of the click.
        var (pet, petIndex, rid) = (Pet, PetIndex, role.roleAttr.rid);
        if (!lockSkill || Next() == null)
            return;
        // The number of places already bought picks the price: with extraSkillNum 2 it is the
        // third entry. Past the end of the list Next gives null, which means there is nothing left
        // to buy. Price and that check are passed as functions, so they can be worked out again
        // from the pet's count.
        AskToPay(() => Text(TextId.AskToOpenSkillPlace, StringUtil.CurrecyToString(Price().Money, Price().Amount, PriceSize) ?? ""), Price,
            rid, () => ClientSendProtocolMsg.SendUnlockPetSkillPos(petIndex, rid), () => Next() == null ? TextId.PetSkillsAreFull : 0);

        // Each place costs more than the one before.
        familyBattleReward? Next() => Settings.extraCanLearnSkillNum.ElementAtOrDefault((int)Math.Max(0, pet?.extraSkillNum ?? 0));
        (ECurrecyType Money, long Amount) Price() => ((ECurrecyType)(Next()?.currencyType ?? 0), Next()?.currencyValue ?? 0);
    }
}
