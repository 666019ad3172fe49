namespace Client;

public partial class UIPetNewBoxInfoCtrl : UISubCtrlBase
{
    public ToggleBase tog1, tog2;
    public Node objJn, objXq;
    public ReuseLayout reuseLayout;
    public Image imgSkill;
    public ButtonBase btnJiaoHuan, btnQuXiao;
    public UIPetNewBoxInfoXQCtrl xQCtrl;
}

/// <summary>The skills of the chosen pet, and behind a second tab how it has grown and will grow.</summary>
public partial class UIPetNewBoxInfoScreen(UISubCtrlBase control, ScreenParameter? p) : PetSkillPage<UIPetNewBoxInfoCtrl>(control, p)
{
    private const int Skills = 1, Details = 2;

    public UIPetNewBoxInfoXQScreen newBoxInfoXQScreen;

    protected override bool HasCommonSkills => !Common.m_Configs!.GetConfig().newPetSkillRule;

    protected override void Open()
    {
        BindSkills(m_Ctrl.reuseLayout, m_Ctrl.imgSkill, m_Ctrl.btnJiaoHuan, m_Ctrl.btnQuXiao);
        newBoxInfoXQScreen = m_Ctrl.xQCtrl.Use<UIPetNewBoxInfoXQScreen>();
        Now.On(m_Ctrl.tog1.Changed, on => { if (on) SetMode(Skills); });
        Now.On(m_Ctrl.tog2.Changed, on => { if (on) SetMode(Details); });
        m_Ctrl.tog1.NewIsOn = true;
    }

    public void SetMode(int n)
    {
        m_Ctrl.objJn.SetActiveEx(n == Skills);
        m_Ctrl.objXq.SetActiveEx(n == Details);
    }

    public void ShowInfo(PetInfo? pet, Role? role, int petNum)
    {
        this.role = role;
        ShowSkills(pet, petNum);
        if (pet == null)
            newBoxInfoXQScreen.InitScreen();
        else
            newBoxInfoXQScreen.OnShowInfo(pet);
    }
}

public partial class UIPetNewBoxInfoXQCtrl : UISubCtrlBase
{
    public List<Label> txtCS = [], txtDQ = [], txtYC = [], txtCZ = [], txts = [];
    public Label txtPF;
    public List<Image> imgHide = [];
}

/// <summary>A pet's values at its birth, now and at its highest level, and what each level brings.</summary>
public partial class UIPetNewBoxInfoXQScreen(UISubCtrlBase control, ScreenParameter? p) : Page<UIPetNewBoxInfoXQCtrl, ScreenParameter>(control, p)
{
    protected override void Open() => InitScreen();

    public void InitScreen()
    {
        foreach (var text in m_Ctrl.txtCS.Concat(m_Ctrl.txtDQ).Concat(m_Ctrl.txtYC).Concat(m_Ctrl.txtCZ).Append(m_Ctrl.txtPF))
            text.Text = "";
    }

    public void OnShowInfo(PetInfo pet)
    {
        var isFed = Singleton<PetLogic>.Instance.isMM(pet.petId);
        m_Ctrl.imgHide.ForEach(image => image.SetActiveEx(!isFed));
        PetTable.Show(pet, m_Ctrl.txtCS, m_Ctrl.txtDQ, m_Ctrl.txtYC, m_Ctrl.txtCZ, m_Ctrl.txts);
        m_Ctrl.txtPF.Text = $"{PetTable.Power(pet)}";
    }
}
