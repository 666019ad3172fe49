/*
 * Shows one pet in a window: figure, name, level and grade on top, and below them tabs for
 * properties, blessings and skills. Open takes the pet from the parameter, draws the shared part
 * with ShowPet and hands the same PetInfo to the page of each tab. The data is what the caller
 * passed in; nothing here requests it anew. The blessings page, also defined here, splits the
 * pet's totals into its own part and the part that blessings add.
 */
namespace Client;

public record UIBoursePetInfoScreenParameter(PetInfo info) : ScreenParameter;

public class UIBoursePetInfoCtrl : UICtrlBase
{
    public Image level, bangImg;
    public RawImage raw;
    public Label _name, lv, txtMatl;
    public UISetProperty property;
    public Tab tabProperty, tabGlyph, tabSkill;
    public UIPetPropertyCtrl petPropertyCtrl;
    public UIBoursePetInfoGlyphCtrl boursePetInfoGlyphCtrl;
    public UIBoursePetInfoSkillCtrl boursePetInfoSkillCtrl;
}

/// <summary>A pet that may belong to anybody, as it was when it was looked at.</summary>
public class UIBoursePetInfoScreen() : Screen<UIBoursePetInfoCtrl, UIBoursePetInfoScreenParameter>(UIConst.UIBoursePetInfo)
{
    private const string Figure = "Pet";
    private const float FigureScale = 3;

    protected override void Loaded() => Life.Atlas("uispr_boursepetinfo");

    protected override void Open()
    {
        // Without a pet the window stays unfilled and its tabs get no pages.
        if (m_Param?.info is not { } pet)
            return;
        var kind = Common.m_Configs.GetMonsterByID(pet.petId);
        // Needs both a kind that has blessings and the feature switched on. A pet without a
        // definition has no such tab.
        m_Ctrl.tabGlyph.SetActiveEx(kind?.showZf == true && Common.m_Configs.GetConfig().petEquipOpen);
        ShowPet(pet, kind);

        var pages = new Pages(this, Now);
        pages.Add<UIPetPropertyScreen>(m_Ctrl.tabProperty.toggle, m_Ctrl.petPropertyCtrl, new UIPetPropertyScreenParameter(pet));
        pages.Add<UIBoursePetInfoGlyphScreen>(m_Ctrl.tabGlyph.toggle, m_Ctrl.boursePetInfoGlyphCtrl,
            new UIBoursePetInfoGlyphScreenParameter(pet));
        pages.Add<UIBoursePetInfoSkillScreen>(m_Ctrl.tabSkill.toggle, m_Ctrl.boursePetInfoSkillCtrl,
            new UIBoursePetInfoSkillScreenParameter(pet));
        // Comes last, so that the page belonging to this tab is already registered when it is
        // switched on.
        m_Ctrl.tabProperty.isOn = true;
    }

    private void ShowPet(PetInfo pet, MonsterDefine? kind)
    {
        var figures = UIRoleAgenter.Instance;
        // The figure is known by a fixed name, so one still shown under it is removed before the
        // new one is made.
        figures.HideUIRole(Figure);
        var shown = CloseUp.Of(figures.ShowUIRoleToRawImage(
            Figure, m_Ctrl.raw, pet.ShownImage, 0, 1, (int)ActionEnum.STAND, pet.petUseAruaId, 0, pet.lightEffectId, true,
            FigureScale, ERenderLayer.NewUiRole));
        // Ties the removal of the figure to the life of this opening, so it does not outlast the
        // window.
        Now.Own(() => figures.HideUIRole(Figure));
        m_Ctrl.raw.SetActiveEx(true);
        // The button is looked for on the first child of the image, and there may be none.
        // m_UIRole is read at the click and not now, so a figure that is not there yet is passed
        // over.
        Now.On(m_Ctrl.raw.Node.Children.FirstOrDefault()?.Get<ButtonBase>()?.Clicked, () => shown.m_UIRole?.ClickRole(false));

        m_Ctrl._name.Text = Singleton<PetLogic>.Instance.GetPetName(pet);
        m_Ctrl.lv.Text = Text(TextId.LevelAfterRebirths, pet.trans, pet.level);
        m_Ctrl.property.SetProperty(pet);
        m_Ctrl.txtMatl.Text = $"{pet.reheatTimes}";
        // The picture is looked up from the definition, so a pet without one shows no grade even
        // where grades are open.
        var isGraded = DataManager.Instance.isOpenPetUpStar && kind != null;
        if (isGraded)
            m_Ctrl.level.Sprite = UITool.GetLevelSprite(kind!, (int)pet.petStar);
        m_Ctrl.level.SetActiveEx(isGraded);
        m_Ctrl.bangImg.SetActiveEx(pet.bind > 0);
    }
}

public record UIBoursePetInfoGlyphScreenParameter(PetInfo pet) : ScreenParameter;
public class UIBoursePetInfoGlyphCtrl : UISubCtrlBase { public ReuseLayout reuseLayout; public Node no; public Label hp, atc, def, aig; }

/// <summary>The blessings of a pet, and what they add to it.</summary>
public class UIBoursePetInfoGlyphScreen : Page<UIBoursePetInfoGlyphCtrl, UIBoursePetInfoGlyphScreenParameter>
{
    protected override void Open()
    {
        var (list, pet, role) = (m_Ctrl.reuseLayout, m_Param!.pet, Shown);
        // A pet that has no saved blessings gives an empty list: the notice appears and the sums
        // are 0.
        var blessings = pet.petNewZfSave.OrEmpty().Values.ToList();
        m_Ctrl.no.SetActiveEx(blessings.Count == 0);
        list.Show<UIPetInscriptionScreen>(blessings.Count, (cell, i) => cell.Updata(pet, i, role, EUIItemMode.Look));
        m_Ctrl.hp.Text = With(pet.hpMax, blessings.Sum(g => g.hpMaxFix), "#00d8ff");
        m_Ctrl.atc.Text = With(pet.physicalAttack, blessings.Sum(g => g.physicalAttackFix), "#ff0000");
        m_Ctrl.def.Text = With(pet.physicalDefense, blessings.Sum(g => g.physicalDefenseFix), "#36ff00", " ");
        m_Ctrl.aig.Text = With(pet.agile, blessings.Sum(g => g.agileFix), "#fff000");
    }

    /// <summary>
    /// The total already contains the blessings, so they are taken off to get the pet's own part. A
    /// total of 1200 with blessings of 150 and 50 reads 1000 + (200), the 200 in colour.
    /// </summary>
    private static string With(long whole, long added, string colour, string after = "") =>
        $"{whole - added} + (<color={colour}>{added}{after}</color>)";
}
