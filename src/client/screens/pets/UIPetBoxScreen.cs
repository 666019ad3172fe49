/*
 * Shows experience, loyalty, hit points, the four values and the skills of the pet that
 * OnClickPetHead brings. ShowInfo hands the pet to the PetBox helpers and to the inherited
 * ShowSkills, and without a pet it empties its own texts. The growth button picks its window by
 * the configuration.
 */
namespace Client;

public class UIPetBoxCtrl : UISubCtrlBase
{
    public Image expBar, hpBar, imgSkill;
    public Label expText, hpText, txtHp, txtAtc, txtDef, txtAgi, loyal, melt, allGrow, power;
    public ButtonBase add, minus, btnGrowth, btnJiaoHuan, btnQuXiao;
    public UISetProperty property;
    public ReuseLayout reuseLayout;
}

/// <summary>The values and skills of the chosen pet, in games without looks for pets.</summary>
public class UIPetBoxScreen : PetSkillPage<UIPetBoxCtrl>
{
    /// <summary>Kinds whose growth the new window can't foretell.</summary>
    private static readonly long[] _odd = [2545, 1479];

    protected override bool HasCommonSkills => true;

    protected override void Open()
    {
        BindSkills(m_Ctrl.reuseLayout, m_Ctrl.imgSkill, m_Ctrl.btnJiaoHuan, m_Ctrl.btnQuXiao);
        // The function is asked again at each use, so the buttons work on the current pet and role
        // rather than on those of the opening.
        PetBox.BindLoyalty(Now, m_Ctrl.add, m_Ctrl.minus, () => (Pet, role));
        Now.On(m_Ctrl.btnGrowth.Clicked, ShowGrowth);
        Now.On(EventManager.OnClickPetHead, ShowInfo);
    }

    /// <summary>
    /// The role is replaced before the redraw, which repeats the pet and place already held.
    /// </summary>
    public void SetRid(Role role)
    {
        this.role = role;
        ShowInfo(Pet, null, PetIndex);
    }

    public void ShowInfo(PetInfo? pet, Node? select, int petNum)
    {
        PetBox.ShowExperience(pet, m_Ctrl.expBar, m_Ctrl.expText);
        PetBox.ShowLoyalty(pet, m_Ctrl.loyal, m_Ctrl.add, m_Ctrl.minus);
        PetBox.ShowCounts(pet, m_Ctrl.melt, m_Ctrl.allGrow, m_Ctrl.power, m_Ctrl.property);
        (m_Ctrl.hpBar.Fill, m_Ctrl.hpText.Text) = pet == null ? (0, "") : ((float)pet.hp / pet.hpMax, $"{pet.hp}/{pet.hpMax}");
        // Values, all and added are null together when there is no pet, so testing all is enough
        // for added! below. The order of texts must match the order of All: life, attack, defence,
        // agility.
        var values = pet == null ? null : new PetValues(pet);
        var (all, added) = (values?.Current.All, values?.Blessed.All);
        Label[] texts = [m_Ctrl.txtHp, m_Ctrl.txtAtc, m_Ctrl.txtDef, m_Ctrl.txtAgi];
        for (var i = 0; i < texts.Length; i++)
            texts[i].Text = all == null ? "" : PetValues.WithAdded(i, all[i], added![i]);
        ShowSkills(pet, petNum);
    }

    private void ShowGrowth()
    {
        if (Pet is not { } pet)
            return;
        // Odd kinds and a configuration without this row both give null, which ends in
        // UIPetGrowScreen. Any other name is opened as it stands with a UIPetGrowScreenParameter,
        // so a window named there has to accept that type.
        var window = _odd.Contains(pet.petId) ? null : Common.m_Configs.GetUiManagerByID("PetGrowWin")?.abname;
        if (window == nameof(UINewPetGrowScreen))
            GameUIManager.Instance.OpenUI<UINewPetGrowScreen>(new UINewPetGrowScreenParameter(pet), isAsycLoad: true);
        else
            GameUIManager.Instance.OpenUI(window ?? nameof(UIPetGrowScreen), new UIPetGrowScreenParameter(pet), isAsycLoad: true);
    }
}
