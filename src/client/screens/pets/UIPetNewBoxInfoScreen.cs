/*
 * Shows the skills, the details and, where the view has them, the blessings of a pet, one panel at
 * a time. Open binds the skill list and the toggles and creates the inner pages; ShowInfo is then
 * called for each pet and passes it to all of them. The details page writes its table through
 * PetTable and blanks it when there is no pet.
 */
namespace Client;

public class UIPetNewBoxInfoCtrl : UISubCtrlBase
{
    public ToggleBase tog1, tog2;
    public Node objJn, objXq, noSkills;
    [Optional] public ToggleBase? tog3;
    [Optional] public UIPetAdmCtrl? admCtrl;
    public ReuseLayout reuseLayout;
    public Image imgSkill;
    public ButtonBase btnJiaoHuan, btnQuXiao;
    public UIPetNewBoxInfoXQCtrl xQCtrl;
}

/// <summary>The skills of the chosen pet, and behind a second tab how it has grown and will grow.</summary>
public class UIPetNewBoxInfoScreen : PetSkillPage<UIPetNewBoxInfoCtrl>
{
    private const int Skills = 1, Details = 2, Blessings = 3;

    public UIPetNewBoxInfoXQScreen newBoxInfoXQScreen;
    private UIPetAdmScreen? _blessings;

    protected override bool HasCommonSkills => !Common.m_Configs.GetConfig().newPetSkillRule;

    protected override void Open()
    {
        BindSkills(m_Ctrl.reuseLayout, m_Ctrl.imgSkill, m_Ctrl.btnJiaoHuan, m_Ctrl.btnQuXiao);
        newBoxInfoXQScreen = m_Ctrl.xQCtrl.Use<UIPetNewBoxInfoXQScreen>();
        // Stays null in views without a blessing panel, which is why later calls on it are
        // conditional.
        _blessings = m_Ctrl.admCtrl?.Use<UIPetAdmScreen>();
        Now.WhenOn(m_Ctrl.tog1.Changed, () => SetMode(Skills));
        Now.WhenOn(m_Ctrl.tog2.Changed, () => SetMode(Details));
        Now.WhenOn(m_Ctrl.tog3?.Changed, () => SetMode(Blessings));
        // Comes after the handlers are bound, so that the change it makes reaches SetMode and
        // opens the skills.
        m_Ctrl.tog1.NewIsOn = true;
    }

    public void SetMode(int n)
    {
        m_Ctrl.objJn.SetActiveEx(n == Skills);
        m_Ctrl.objXq.SetActiveEx(n == Details);
        m_Ctrl.admCtrl.SetActiveEx(n == Blessings);
    }

    /// <summary>
    /// The role is stored first because ShowBlessings reads it; a null pet clears the page instead
    /// of leaving the former one.
    /// </summary>
    public void ShowInfo(PetInfo? pet, Role? role, int petNum)
    {
        this.role = role;
        ShowSkills(pet, petNum);
        // The inner pattern matches a missing list as well as an empty one, so the note shows for
        // a fusion egg pet in both cases.
        m_Ctrl.noSkills.SetActiveEx(pet is { isFusionEgg: true, skills: not { Count: > 0 } });
        ShowBlessings(pet);
        if (pet == null)
            newBoxInfoXQScreen.InitScreen();
        else
            newBoxInfoXQScreen.OnShowInfo(pet);
    }

    /// <summary>Only some kinds of pets take blessings.</summary>
    private void ShowBlessings(PetInfo? pet)
    {
        var settings = Common.m_Configs;
        // The null test stands first, since the kind is looked up by the pet's id.
        var takes = pet != null && settings.GetConfig().petEquipOpen && settings.GetMonsterByID(pet.petId) is { showZf: true };
        m_Ctrl.tog3.SetActiveEx(takes);
        // If the blessings were open for the former pet, the page falls back to the skills;
        // otherwise the panel would stay open with its tab hidden.
        if (!takes && m_Ctrl.tog3 is { IsOn: true })
            m_Ctrl.tog1.NewIsOn = true;
        if (role != null)
            _blessings?.SetRole(role);
    }
}

public class UIPetNewBoxInfoXQCtrl : UISubCtrlBase
{
    /// <summary>
    /// PetTable.Show takes the four value lists in this order and txts as the captions, which
    /// InitScreen writes anew while it blanks the values.
    /// </summary>
    public List<Label> txtCS = [], txtDQ = [], txtYC = [], txtCZ = [], txts = [];
    public Label txtPF;
    public List<Image> imgHide = [];
}

/// <summary>A pet's values at its birth, now and at its highest level, and what each level brings.</summary>
public class UIPetNewBoxInfoXQScreen : Page<UIPetNewBoxInfoXQCtrl>
{
    protected override void Open() => InitScreen();

    public void InitScreen()
    {
        foreach (var text in m_Ctrl.txtCS.Concat(m_Ctrl.txtDQ).Concat(m_Ctrl.txtYC).Concat(m_Ctrl.txtCZ).Append(m_Ctrl.txtPF))
            text.Text = "";
        PetTable.ShowCaptions(m_Ctrl.txts, isFed: false);
    }

    public void OnShowInfo(PetInfo pet)
    {
        var isFed = Singleton<PetLogic>.Instance.isMM(pet.petId);
        m_Ctrl.imgHide.ForEach(image => image.SetActiveEx(!isFed));
        PetTable.Show(pet, m_Ctrl.txtCS, m_Ctrl.txtDQ, m_Ctrl.txtYC, m_Ctrl.txtCZ, m_Ctrl.txts);
        m_Ctrl.txtPF.Text = $"{new PetValues(pet).ForecastPower}";
    }
}
