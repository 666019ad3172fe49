/*
 * Draws one kind of the handbook: figure, name, skills, growth ranges by star, and the buttons to
 * catch or make it. OnClickPetItem keeps the kind and calls ShowStages, which shows the fitting
 * star toggles and turns one on. A toggle's handler stores m_star, broadcasts OnClickLevel, which
 * this page also hears, and has ShowPetStar write the ranges. SetRole replays the kept kind for
 * another role.
 */
namespace Client;

public class UIPetMapInfoCtrl : UISubCtrlBase
{
    public RawImage raw;
    public List<Tab> level = [];
    public UISetProperty property;
    public List<Label> symbols = [];
    public ReuseLayout skills;
    public Node nameObj, nothing, imgLevel;
    public Label _name;
    public ButtonBase btnSelectLevel, btnArrest, btnSynthesis;
    public Image imgLevelSpr;
}

/// <summary>What the older handbook tells of a kind: how it grows at each of its grades.</summary>
public class UIPetMapInfoScreen : Page<UIPetMapInfoCtrl>
{
    /// <summary>
    /// NobleStage bounds the ordinary stars: toggles 1 to 5 lie below it, and star 6 is treated
    /// like a first star.
    /// </summary>
    private const int SoldForCatching = 70653, NobleStage = 6;
    private const float FigureScale = 0.75f;

    /// <summary>
    /// m_star counts from 1 and level from 0, so the third star is m_star 3 and level 2.
    /// </summary>
    public int m_star, level, m_makeScId;
    public Role role;
    public MonsterDefine? MonsterDefine;
    public PetDataDefine? PetData;

    private PetFigure _figure;

    protected override void Open()
    {
        _figure = new(Now, "PetMap", m_Ctrl.raw, FigureScale);
        m_Ctrl.nameObj.SetActiveEx(false);
        m_Ctrl.nothing.SetActiveEx(true);
        m_Ctrl.imgLevel.SetActiveEx(false);
        Now.On(EventManager.OnClickPetItem, OnClickPetItem);
        Now.On(EventManager.OnClickLevel, OnClickLevel);
        for (var i = 0; i < m_Ctrl.level.Count; i++)
        {
            // Each handler needs its own copy; the loop variable is shared, and all handlers would
            // see its final value.
            var star = i + 1;
            m_Ctrl.level[i].SetActiveEx(false);
            Now.WhenOn(m_Ctrl.level[i].onValueChanged, () =>
            {
                m_star = star;
                // The broadcast comes back to OnClickLevel here, which sets the buttons, the index
                // and the sprite; ShowPetStar then reads the m_star stored above.
                EventManager.OnClickLevel.BroadcastMessage(star);
                ShowPetStar();
            });
        }

        Now.On(m_Ctrl.btnSelectLevel.Clicked, () =>
        {
            m_Ctrl.imgLevel.SetActiveEx(!m_Ctrl.imgLevel.Active);
            m_Ctrl.level[level].isOn = true;
        });
        Now.On(m_Ctrl.btnArrest.Clicked, () => PetCatching.Ask(PetData!, MonsterDefine!, role, SoldForCatching));
        Now.Opens<UIPetSynthesisScreen>(m_Ctrl.btnSynthesis, () => new UIPetSynthesisParameter(m_makeScId, role));
    }

    /// <summary>
    /// Without a kept kind this only stores the role, as OnClickPetItem returns on null.
    /// </summary>
    public void SetRole(Role role)
    {
        this.role = role;
        OnClickPetItem(MonsterDefine, PetData, null);
    }

    public void OnClickLevel(int star)
    {
        if (MonsterDefine is not { } kind)
            return;
        ShowWays(star);
        // Kept as an index into the toggles, which btnSelectLevel uses to mark the current star
        // again.
        level = star - 1;
        m_Ctrl.imgLevelSpr.Sprite = UITool.GetLevelSprite(kind, star);
        m_Ctrl.imgLevelSpr.SetActiveEx(DataManager.Instance.isOpenPetUpStar);
    }

    public void ShowPetStar()
    {
        if (MonsterDefine is not { } kind)
            return;
        var pets = Singleton<PetLogic>.Instance;
        pets.CaclePetMaxGrow((int)kind.ID, out var maxLife, out var maxAttack, out var maxDefence, out var maxAgility, null, m_star);
        // Least and most growth are asked for the same star without a particular pet, so the two
        // results pair up as ranges.
        pets.CaclePetMinGrow((int)kind.ID, out var minLife, out var minAttack, out var minDefence, out var minAgility, null, m_star);
        (float Least, float Most)[] ranges =
            [(minLife, maxLife), (minAttack, maxAttack), (minDefence, maxDefence), (minAgility, maxAgility),
                (minAttack + minDefence + minAgility, maxAttack + maxDefence + maxAgility)];
        // The fifth range adds attack, defence and agility but leaves out life: least values of
        // 1.00, 1.10 and 0.90 give 3.00. There are five ranges, so there may be at most five
        // labels, in this same order.
        for (var i = 0; i < m_Ctrl.symbols.Count; i++)
            m_Ctrl.symbols[i].Text = $"{ranges[i].Least:F2} ~ {ranges[i].Most:F2}";
    }

    private void OnClickPetItem(MonsterDefine? kind, PetDataDefine? group, Node? mark)
    {
        if (kind == null || group == null)
            return;
        (MonsterDefine, PetData) = (kind, group);
        m_Ctrl.nameObj.SetActiveEx(true);
        m_Ctrl.nothing.SetActiveEx(false);
        m_Ctrl._name.Text = DataManager.Instance.GetPetNameById(kind.ID);
        m_Ctrl.property.SetMonsterProperty(kind);
        _figure.Show(kind.imageId, light: kind.lightEffectId);
        UIPetMapSkillItemScreen.Show(m_Ctrl.skills, kind);
        ShowStages(kind);
        // Needed besides the toggle handler, because a kind of stage 0 turns no toggle on and its
        // ranges would not be written.
        ShowPetStar();
    }

    /// <summary>Common kinds have a grade for each star, the best ones a single one.</summary>
    private void ShowStages(MonsterDefine kind)
    {
        var stage = PetTable.StageOf(kind);
        // Stage 1 shows toggles 1 to 5, stage 6 only the sixth, and stage 0 none.
        for (var i = 0; i < m_Ctrl.level.Count; i++)
            m_Ctrl.level[i].SetActiveEx(stage == 1 ? i + 1 < NobleStage : i + 1 == stage);
        if (stage == 0)
        {
            ShowWays(0);
            return;
        }

        m_Ctrl.btnSelectLevel.SetActiveEx(stage == 1 && DataManager.Instance.isOpenPetUpStar);
        // Turning the toggle on sends the star through its handler, so the toggles have to be
        // shown and hidden before this.
        m_Ctrl.level[stage - 1].isOn = true;
    }

    /// <summary>Pets are only had with their first star.</summary>
    private void ShowWays(int star)
    {
        // Stars 0, 1 and 6 pass, 2 to 5 do not; the 0 comes from ShowStages for a kind without a
        // stage.
        var isFirst = star is < 2 or >= NobleStage;
        m_makeScId = PetCatching.RecipeOf(PetData!, MonsterDefine!);
        m_Ctrl.btnArrest.SetActiveEx(isFirst && PetCatching.CanCatch(PetData!, MonsterDefine!));
        m_Ctrl.btnSynthesis.SetActiveEx(isFirst && m_makeScId > 0);
    }
}
