/*
 * Shows the right-hand area of the pet ranking: the text of the chosen species, then the name,
 * stats, figure and skills of the pet in a chosen row. A species event clears the area through
 * InitPet. A row event only stores the place; the pet arrives in the detail answer, which
 * OnGetRankDetailInfo draws with the aura of that place. Its skills become PetRankSkill rows, one
 * cell each, and the button opens a pet picker whose result goes to Submit.
 */
namespace Client;

public class UIBillboardPetRightCtrl : UISubCtrlBase
{
    public Label txtName, txtHp, txtAtc, txtDef, txtAig, txtHuilu, txtGift;
    public UISetProperty setProperty;
    public RawImage raw;
    public ReuseLayout reuseLayout;
    public ButtonBase btnSubmit;
}

/// <summary>What the chosen species is ranked for, and the pet of the chosen row.</summary>
public class UIBillboardPetRightScreen : Page<UIBillboardPetRightCtrl>
{
    private const float FigureScale = 1.2f;
    private const string Figure = "BillboardPet";

    private Rows<PetRankSkill> _skills;
    /// <summary>
    /// Place from the last OnPhbIndex event, read when the detail answer comes, so the event has to
    /// come first. InitPet puts it back to 0.
    /// </summary>
    private int index;

    protected override void Open()
    {
        _skills = new(Now, m_Ctrl.reuseLayout, typeof(UIBillboardNewSkillScreen), key: slot => slot.Place);
        Now.Answer<Rank_GetRankDetailInfo.response>(OnGetRankDetailInfo);
        Now.On(EventManager.OnClickPetItem, (monster, _, _) => ShowSpecies(monster));
        Now.On(EventManager.OnPhbIndex, place => index = place);
        // Kind is read in the lambda, so it follows the species chosen by then, or 0 if there is
        // none. WhyNot gives 0 instead of a text for a pet whose kind has a row in the ranking
        // table.
        Now.Opens<UISelectPetMsgBoxScreen>(m_Ctrl.btnSubmit,
            () => new UISelectPetMsgBoxScreenParam(Submit, 0, 0, ShowPetType.bag, StatusType.noOperability, TextId.ChoosePet, 0, false)
            {
                Fits = UISelectPetMsgBoxScreenParam.IsHatched,
                WhyNot = pet => Common.m_Configs.GetPetRankDataByID(pet.petId) == null ? TextId.KindNotRanked : 0,
                Kind = parentScreen?.GetSubScreen<UIBillboardPetDownScreen>()?.Species?.ID ?? 0,
            });
        Now.Own(() => UIRoleAgenter.Instance.HideUIRole(Figure));
        ShowSpecies(parentScreen?.GetSubScreen<UIBillboardPetDownScreen>()?.Species);
    }

    private void InitPet()
    {
        index = 0;
        m_Ctrl.setProperty.SetProperty(null);
        foreach (var text in new[]
        {
            m_Ctrl.txtName, m_Ctrl.txtHp, m_Ctrl.txtAtc, m_Ctrl.txtDef, m_Ctrl.txtAig, m_Ctrl.txtHuilu, m_Ctrl.txtGift,
        })
            text.Text = "";
        UIRoleAgenter.Instance.HideUIRole(Figure);
        m_Ctrl.raw.SetActiveEx(false);
        _skills.Show([]);
    }

    /// <summary>
    /// Clears first, so a species that is null or has no ranking row leaves the area empty instead
    /// of keeping the pet shown before.
    /// </summary>
    private void ShowSpecies(MonsterDefine? monster)
    {
        InitPet();
        if (monster == null || Common.m_Configs.GetPetRankDataByID(monster.ID) is not { } row)
            return;
        // Languages other than these two give an empty text. The table writes a line break as a
        // backslash and an n, which the next line turns into a real one.
        var text = LocalStore.GetStringValue(LocalName.Language) switch { "scn" => row.lanCn, "tcn" => row.lanTn, _ => "" };
        m_Ctrl.txtGift.Text = text.Replace("\\n", "\n");
    }

    private void OnGetRankDetailInfo(Rank_GetRankDetailInfo.response answer)
    {
        if (answer.petInfo is not { } pet)
            return;
        m_Ctrl.txtName.Text = DataManager.Instance.GetPetNameById(pet.petId);
        m_Ctrl.setProperty.SetProperty(pet);
        m_Ctrl.txtHp.Text = $"{pet.hpMax}";
        m_Ctrl.txtAtc.Text = Hidden(pet.physicalAttack);
        m_Ctrl.txtDef.Text = Hidden(pet.physicalDefense);
        m_Ctrl.txtAig.Text = Hidden(pet.agile);
        m_Ctrl.txtHuilu.Text = $"{pet.reheatTimes}";
        var figures = UIRoleAgenter.Instance;
        figures.HideUIRole(Figure);
        // An aura won by rank goes before the pet's own: if AuraOf finds 12, 12 is shown; if it
        // returns 0, petUseAruaId is.
        var aura = AuraOf(pet.petId, index) is > 0 and var won ? won : pet.petUseAruaId;
        CloseUp.Of(figures.ShowUIRoleToRawImage(Figure, m_Ctrl.raw, pet.ShownImage, 0, 1, (int)ActionEnum.STAND, aura, 0,
            pet.lightEffectId, true, FigureScale, ERenderLayer.UIRole));
        m_Ctrl.raw.SetActiveEx(true);
        _skills.Show(PetRankSkill.Of(pet));
    }

    /// <summary>
    /// With HideRankAttribute on, 1234 becomes four asterisks.
    /// </summary>
    private static string Hidden(long value) =>
        Common.m_Configs.GetConfig().HideRankAttribute ? new('*', $"{value}".Length) : $"{value}";

    /// <summary>
    /// Gives 0 when the species has no row, no list, or no aura above 0 for this place.
    /// </summary>
    private static long AuraOf(long species, int place) =>
        Common.m_Configs.GetPetRankDataByID(species)?.petRankAruaList.Find(won => won.rankNum == place && won.aruaId > 0)?.aruaId
            ?? 0;

    /// <summary>
    /// A pet that is not in petInfos when the picker answers is not sent.
    /// </summary>
    private void Submit(long kind, long petIndex, bool isKept, string several)
    {
        if (Shown.petInfos.ContainsKey(petIndex))
            ClientSendProtocolMsg.SendGetRank(petIndex, UIBillboardPetDownScreen.RankType, ShownRid);
    }
}

/// <summary>A place for a skill, counted from 1; some are still locked.</summary>
public sealed record PetRankSkill(int Place, SkillDefine? Skill, int Level, PetInfo Pet, bool IsLocked)
{
    public static List<PetRankSkill> Of(PetInfo pet)
    {
        var slots = new PetSkillSlots(pet, hasCommon: !Common.m_Configs.GetConfig().newPetSkillRule);
        // With an Offset of 1 and 3 skills, places 1 to 4 tell the learned level and later ones 1.
        // A place with nothing learned also tells 1.
        return [.. Enumerable.Range(0, slots.Count)
            .Select(i => new PetRankSkill(i + 1, slots[i].Skill, LevelAt(i), pet, slots[i].IsLocked))];

        // Behind as many places as there are skills their levels are not told.
        int LevelAt(int i) =>
            slots.Offset == 0 || i < slots.Offset + pet.skills.OrEmpty().Count ? (int)(slots[i].Learned?.skillLevel ?? 1) : 1;
    }
}

public class UIBillboardNewSkillCtrl : UISubCtrlBase
{
    public UICommonSkillCtrl skillCtrl;
    public List<Image> imgs = [];
    public Image imgLock;
}

public class UIBillboardNewSkillScreen : Cell<UIBillboardNewSkillCtrl, PetRankSkill>
{
    private const int Special = 4;

    protected override void Fill()
    {
        var skill = Row.Skill;
        m_Ctrl.skillCtrl.Free();
        var cell = m_Ctrl.skillCtrl.Use<UICommonSkillScreen>(new UICommonSkillScreenParameter(skill, Row.Level, false, null));
        if (skill != null)
            cell.SetPet(Row.Level, Row.Pet.petIndex, skill.ID, 0, false);
        // Null matches none of these three patterns, so a place without a skill shows none of the
        // images.
        m_Ctrl.imgs[0].SetActiveEx(skill is { isPassive: false });
        m_Ctrl.imgs[1].SetActiveEx(skill is { isPassive: true });
        m_Ctrl.imgs[2].SetActiveEx(skill is { skillClass: Special });
        m_Ctrl.imgLock.SetActiveEx(Row.IsLocked);
    }
}
