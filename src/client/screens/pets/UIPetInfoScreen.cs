/*
 * Shows somebody's pet with its figure and heading, and four tabs of details below. Open draws the
 * heading, ties a page to each tab and then turns on the first. The page of values,
 * UIPetInfoPropertyScreen, can also stand in the pet window, where it follows the clicked heads.
 * Heading and values are both redrawn when a Pet_PetInfo request comes.
 */
namespace Client;

public record UIPetInfoScreenParameter(PetInfo info) : ScreenParameter;

public class UIPetInfoCtrl : UICtrlBase
{
    public Image level;
    public Node bangImg;
    public RawImage raw;
    public Label _name, lv, txtMatl;
    public UISetProperty property;
    public Tab tabProperty, tabGlyph, tabSkill, tabSkin;
    public UIPetInfoPropertyCtrl petPropertyCtrl;
    public UIPetInfoGlyphCtrl boursePetInfoGlyphCtrl;
    public UIPetInfoSkillCtrl boursePetInfoSkillCtrl;
    public UIPetInfoSkinCtrl petInfoSkinCtrl;
}

/// <summary>Somebody's pet to look at.</summary>
public class UIPetInfoScreen() : Screen<UIPetInfoCtrl, UIPetInfoScreenParameter>(UIConst.UIPetInfo, "uispr_boursepetinfo")
{
    private const float FigureScale = 0.75f;

    protected override void Open()
    {
        // Without a pet nothing is drawn, bound or added.
        if (m_Param?.info is not { } pet)
            return;
        // May be null for an unknown petId. The blessing tab is then hidden, and ShowInfo shows no
        // level picture.
        var kind = Common.m_Configs.GetMonsterByID(pet.petId);
        m_Ctrl.tabGlyph.SetActiveEx(kind is { showZf: true } && Common.m_Configs.GetConfig().petEquipOpen);
        new PetFigure(Now, "PetInfo", m_Ctrl.raw, FigureScale).Show(pet);
        // Pet and kind are those of the opening, as this window shows one pet as long as it is
        // open.
        Now.Answer<Pet_PetInfo.request>(_ => ShowInfo(pet, kind));
        ShowInfo(pet, kind);
        var pages = new Pages(this, Now);
        pages.Add<UIPetInfoPropertyScreen>(m_Ctrl.tabProperty.toggle, m_Ctrl.petPropertyCtrl, new UIPetInfoPropertyScreenParameter(pet));
        pages.Add<UIPetInfoGlyphScreen>(m_Ctrl.tabGlyph.toggle, m_Ctrl.boursePetInfoGlyphCtrl, new UIPetInfoGlyphScreenParameter(pet));
        pages.Add<UIPetInfoSkillScreen>(m_Ctrl.tabSkill.toggle, m_Ctrl.boursePetInfoSkillCtrl, new UIPetInfoSkillScreenParameter(pet));
        pages.Add<UIPetInfoSkinScreen>(m_Ctrl.tabSkin.toggle, m_Ctrl.petInfoSkinCtrl, new UIPetInfoSkinScreenParameter(pet));
        // Turned on after all pages are added, so that the toggle finds its page.
        m_Ctrl.tabProperty.isOn = true;
    }

    private void ShowInfo(PetInfo pet, MonsterDefine? kind)
    {
        m_Ctrl._name.Text = Singleton<PetLogic>.Instance.GetPetName(pet);
        m_Ctrl.lv.Text = Text(TextId.LevelAfterRebirths, pet.trans, pet.level);
        m_Ctrl.txtMatl.Text = $"{pet.reheatTimes}";
        m_Ctrl.property.SetProperty(pet);
        m_Ctrl.level.Sprite = kind == null ? null : UITool.GetLevelSprite(kind, (int)pet.petStar);
        // Two conditions: there must be a kind to take the picture from, and the rising of pets
        // must be open. Otherwise the sprite may be set but stays hidden.
        m_Ctrl.level.SetActiveEx(kind != null && DataManager.Instance.isOpenPetUpStar);
        m_Ctrl.bangImg.SetActiveEx(pet.bind > 0);
    }
}

public record UIPetInfoPropertyScreenParameter(PetInfo pet) : ScreenParameter;

public class UIPetInfoPropertyCtrl : UISubCtrlBase
{
    public List<Label> initial = [], now = [], forecast = [], growth = [], txts = [];
    public Label allGrow, power, power2;
    public ButtonBase grow;

    /// <summary>Whether the page follows the heads of the pet window.</summary>
    public bool isOn;
}

public class UIPetInfoPropertyScreen : Page<UIPetInfoPropertyCtrl, UIPetInfoPropertyScreenParameter>
{
    /// <summary>
    /// The pet shown last, or null. The button and the redraw read it when they run, so they follow
    /// a change of pet.
    /// </summary>
    public PetInfo? Pet;

    protected override void Open()
    {
        // Read only while the page opens; setting isOn later binds nothing.
        if (m_Ctrl.isOn)
            Now.On(EventManager.OnClickPetHead, ShowInfo);
        Now.On(m_Ctrl.grow.Clicked, () =>
        {
            if (Pet is not { } pet)
                return;
            // The pet is held in a local before the window closes, so its petId is still at hand
            // for the panel that opens next.
            GameUIManager.Instance.CloseUI<UIPetInfoScreen>();
            GameUIManager.Instance.OpenUI<UIPetPanelScreen>(new UIPetPanelScreenParam(EUIPetMode.Manual, (int)pet.petId), isAsycLoad: true);
        });
        // Uses the field rather than the parameter: after a click on another head, the parameter
        // would bring back the first pet.
        Now.Answer<Pet_PetInfo.request>(_ => ShowInfo(Pet, null, 0));
        ShowInfo(m_Param?.pet, null, 0);
    }

    public void ShowInfo(PetInfo? pet, Node? select, int petNum)
    {
        Pet = pet;
        // Null leaves the old texts standing, but Pet is already cleared, so the grow button does
        // nothing.
        if (pet == null)
            return;
        PetTable.Show(pet, m_Ctrl.initial, m_Ctrl.now, m_Ctrl.forecast, m_Ctrl.growth, m_Ctrl.txts);
        (m_Ctrl.power.Text, m_Ctrl.power2.Text) = ($"{pet.score}", $"{new PetValues(pet).ForecastPower}");
        m_Ctrl.allGrow.Text = $"{Singleton<PetLogic>.Instance.CaclePetGrow(pet):F2}";
        // The button leads to the panel in its Manual mode, so it appears only for kinds that
        // IsInHandbook accepts.
        m_Ctrl.grow.SetActiveEx(UITool.IsInHandbook(pet.petId));
    }
}
