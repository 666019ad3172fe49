/*
 * Opens the handbook and tells of the kind chosen in it: figure, name, description, skills,
 * possible strength and the ways to get one. The outer screen creates the info page and gives it
 * the role before base.Open runs. The info page then follows the OnClickPetItem event, keeps the
 * kind and redraws everything for it, passing the strength tables on to UIPetNewMapSWInfoScreen. A
 * changed role replays the kept kind.
 */
namespace Client;

public record UIPetNewMapScreenParameter(int petId, Role role) : PetBookParameter(petId, role);
public class UIPetNewMapCtrl : UISubCtrlBase { public FoldReuseLayout foldReuseLayout; public UIPetNewMapInfoCtrl newMapInfoCtrl; }

/// <summary>The handbook: every kind of pet, and how strong it can become.</summary>
public class UIPetNewMapScreen : PetBookScreen<UIPetNewMapCtrl, UIPetNewMapScreenParameter>
{
    public UIPetNewMapInfoScreen petMapInfoScreen;

    protected override FoldReuseLayout Groups => m_Ctrl.foldReuseLayout;

    protected override void Open()
    {
        petMapInfoScreen = m_Ctrl.newMapInfoCtrl.Use<UIPetNewMapInfoScreen>();
        // Comes before base.Open, so that a kind chosen while the list opens already finds a role.
        petMapInfoScreen.SetRole(m_Param!.role);
        base.Open();
    }

    public void SetRole(Role role)
    {
        this.role = role;
        petMapInfoScreen.SetRole(role);
    }
}

public class UIPetNewMapInfoCtrl : UISubCtrlBase
{
    public RawImage raw;
    public UISetProperty property;
    public UIPetNewMapSWInfoCtrl mapSWInfoCtrl;
    public ReuseLayout skills;
    public Node nameObj, nothing;
    public Label _name, txtJS;
    public ButtonBase btnArrest, btnSynthesis;
}

/// <summary>What the handbook tells of a kind, with the ways to get one.</summary>
public class UIPetNewMapInfoScreen : Page<UIPetNewMapInfoCtrl>
{
    private const float FigureScale = 0.75f;

    public UIPetNewMapSWInfoScreen newMapSWInfoScreen;
    public Role role;
    public MonsterDefine? MonsterDefine;
    public PetDataDefine? PetData;
    /// <summary>
    /// Recipe for making the shown kind; only a number above 0 counts, and it is handed to the
    /// synthesis screen.
    /// </summary>
    public int m_makeScId;

    private PetFigure _figure;

    protected override void Open()
    {
        _figure = new(Now, "PetNewMap", m_Ctrl.raw, FigureScale);
        newMapSWInfoScreen = m_Ctrl.mapSWInfoCtrl.Use<UIPetNewMapSWInfoScreen>();
        // Until a kind is chosen the page shows only the empty state; OnClickPetItem swaps the two
        // nodes.
        m_Ctrl.nameObj.SetActiveEx(false);
        m_Ctrl.nothing.SetActiveEx(true);
        Now.On(EventManager.OnClickPetItem, OnClickPetItem);
        Now.On(m_Ctrl.btnArrest.Clicked, () => PetCatching.Ask(PetData!, MonsterDefine!, role));
        // The parameter is built by a function, so it holds the recipe and role current when the
        // screen is opened.
        Now.Opens<UIPetSynthesisScreen>(m_Ctrl.btnSynthesis, () => new UIPetSynthesisParameter(m_makeScId, role));
    }

    /// <summary>
    /// The role is stored before the replay; with no kind chosen yet the replay returns at once and
    /// the empty state stays.
    /// </summary>
    public void SetRole(Role role)
    {
        this.role = role;
        OnClickPetItem(MonsterDefine, PetData, null);
    }

    /// <summary>
    /// The mark is not used here. If either the kind or its group is missing, the page keeps what
    /// it showed before.
    /// </summary>
    private void OnClickPetItem(MonsterDefine? kind, PetDataDefine? group, Node? mark)
    {
        if (kind == null || group == null)
            return;
        (MonsterDefine, PetData) = (kind, group);
        // The recipe is looked up first, since the button below depends on it and would otherwise
        // follow the former kind.
        m_makeScId = PetCatching.RecipeOf(group, kind);
        m_Ctrl.btnArrest.SetActiveEx(PetCatching.CanCatch(group, kind));
        m_Ctrl.btnSynthesis.SetActiveEx(m_makeScId > 0);
        m_Ctrl.nameObj.SetActiveEx(true);
        m_Ctrl.nothing.SetActiveEx(false);
        m_Ctrl._name.Text = DataManager.Instance.GetPetNameById(kind.ID);
        // The group is passed along with the kind because it holds the descriptions and decides
        // whether the kind can be caught or made.
        m_Ctrl.txtJS.Text = About(group, kind);
        m_Ctrl.property.SetMonsterProperty(kind);
        _figure.Show(kind.imageId, light: kind.lightEffectId);
        UIPetMapSkillItemScreen.Show(m_Ctrl.skills, kind);
        newMapSWInfoScreen.UpdataItem(kind, group);
    }

    /// <summary>What is told of a kind, which is only written in the two forms of Chinese, and where it can be met.</summary>
    private static string About(PetDataDefine group, MonsterDefine kind)
    {
        // Any other language gives null, which OrEmpty turns into an empty list, so that the
        // search below finds nothing and the text stays empty.
        var texts = LocalStore.GetStringValue(LocalName.Language) switch { "scn" => group.TxtCn, "tcn" => group.TxtTn, _ => null };
        // A group has entries for several kinds, so the one for this kind is searched by id; a
        // missing entry or text becomes an empty string.
        var told = texts.OrEmpty().Find(entry => entry.petId == kind.ID)?.aruaStr ?? "";
        // Trim removes the line break left over when one half is empty: with no description, only
        // the place remains, without a blank line above it.
        return $"{told}\n{Source(group, kind)}".Trim();
    }

    /// <summary>Where a kind can be met; merchants have those that neither live anywhere nor can be called or made.</summary>
    private static string Source(PetDataDefine group, MonsterDefine kind) =>
        DataManager.Instance.GetPetHome(kind.ID) is { Length: > 0 } home ? Text(TextId.LivesIn, home)
        : PetCatching.CanCatch(group, kind) || PetCatching.RecipeOf(group, kind) > 0 ? "" : Text(TextId.SoldAtMarket);
}
