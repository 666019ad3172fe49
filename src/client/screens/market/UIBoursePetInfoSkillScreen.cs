namespace Client;

public class UIBoursePetInfoSkillScreenParameter(PetInfo pet) : ScreenParameter { public PetInfo pet = pet; }
public class UIBoursePetInfoSkillCtrl : UISubCtrlBase { public ReuseLayout reuseLayout; public Label _name, info; }

/// <summary>What a pet can do and what it could still learn: two skills that every pet has, then a place for each other one.</summary>
public class UIBoursePetInfoSkillScreen(UISubCtrlBase control, ScreenParameter? p)
    : Page<UIBoursePetInfoSkillCtrl, UIBoursePetInfoSkillScreenParameter>(control, p)
{
    private const int Fixed = 2;

    private readonly Dictionary<long, int> skilPoss = [];
    private int _places, lockSkill;
    private Node? Select;

    protected override void Open()
    {
        m_Ctrl._name.Text = "";
        m_Ctrl.info.Text = Text(TextId.TapSkillToRead);
        Select = null;
        Now.On(EventManager.OnClickBoursePetInfoSkill, Choose);
        Arrange(m_Param!.pet);
        var list = m_Ctrl.reuseLayout;
        list.cellScreenBase = typeof(UIBoursePetInfoSkillItemScreen);
        list.onUpdateCell = (cell, i) => Fill((UIBoursePetInfoSkillItemScreen)cell, i);
        list.cellCount = _places;
        list.Rebuild();
    }

    /// <summary>Skills with a place of their own go there, the others to the first places that are left.</summary>
    private void Arrange(PetInfo pet)
    {
        skilPoss.Clear();
        _places = 0;
        if (!pet.HasSkills)
            return;
        var (logic, skills, homeless) = (Singleton<PetLogic>.Instance, pet.skills.OrEmpty(), new List<int>());
        lockSkill = logic.GetPetLockSkill(pet);
        // Kinds of pets list the two that all have among their own.
        var own = Enumerable.Range(0, skills.Count).Where(i => !Lessons.KnownToAll.Contains(skills[i].skillId)).ToList();
        _places = Fixed + own.Count + Math.Max(0, logic.GetPetLeftStudySkillNum(pet));
        (skilPoss[1], skilPoss[2]) = (-1, -1);
        foreach (var i in own)
        {
            if (skills[i] is { HasSkillPos: true, skillPos: > 0 and var place })
                skilPoss[place + Fixed] = i;
            else
                homeless.Add(i);
        }

        foreach (var skill in homeless)
        {
            if (Enumerable.Range(1, _places).FirstOrDefault(place => !skilPoss.ContainsKey(place)) is > 0 and var free)
                skilPoss[free] = skill;
        }
    }

    private void Fill(UIBoursePetInfoSkillItemScreen cell, int i)
    {
        var (pet, configs) = (m_Param!.pet, Common.m_Configs);
        var isLocked = i >= Fixed && i + lockSkill >= _places;
        if (i < Fixed)
            cell.Updata(configs?.GetSkillByID(Lessons.KnownToAll[i]), 1, pet, (int)pet.petIndex, i, false);
        else if (isLocked || !skilPoss.TryGetValue(i + 1, out var at))
            cell.Updata(null, 0, pet, (int)pet.petIndex, i, isLocked);
        else if (pet.skills.OrEmpty() is var skills)
            cell.Updata(configs?.GetSkillByID(skills[at].skillId), i - Fixed < skills.Count ? (int)skills[at].skillLevel : 1, pet,
                (int)pet.petIndex, i, false);
    }

    private void Choose(SkillBattleDefine skill, int index, Node mark)
    {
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
public class UIBoursePetInfoSkillItemScreen(UISubCtrlBase control, ScreenParameter? p) : Sub<UIBoursePetInfoSkillItemCtrl>(control, p)
{
    private SkillBattleDefine? skillBattleDef;
    private int index;

    public override void OnInit()
    {
        base.OnInit();
        m_Ctrl.select.SetActiveEx(false);
        Now.On(m_Ctrl.btn.Clicked, OnClick);
    }

    public void Updata(SkillDefine? skill, int level, PetInfo? Pet, int PetIndex, int index, bool isLock)
    {
        const int own = 4;
        this.index = index;
        skillBattleDef = skill == null ? null : Common.m_Configs?.GetSkillBattleByID(skill.ID * 1000 + level, null);
        if (skill != null)
            m_Ctrl.icon.Sprite = UITool.GetSkillSprite(skill.skillIcon);
        m_Ctrl.icon.SetActiveEx(skill != null);
        m_Ctrl.imgs[0].SetActiveEx(skill is { isPassive: false });
        m_Ctrl.imgs[1].SetActiveEx(skill is { isPassive: true });
        m_Ctrl.imgs[2].SetActiveEx(skill?.skillClass == own);
        m_Ctrl.imgLock.SetActiveEx(isLock);
    }

    public void OnClick()
    {
        if (skillBattleDef != null)
            EventManager.OnClickBoursePetInfoSkill.BroadcastMessage(skillBattleDef, index, m_Ctrl.select.Node);
    }
}
