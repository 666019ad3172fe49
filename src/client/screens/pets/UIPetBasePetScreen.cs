/*
 * Draws one chosen pet's name, level, state and locks, decides which action buttons it may have,
 * and opens the window behind each. A pet arrives through the parameter of Open or through
 * OnClickPetHead; both lead to ShowInfo, which stores it in Pet and lets ShowButtons do the
 * choosing. Button handlers are bound once and look up Pet when they are clicked, so they act on
 * the pet shown last. OnShowHuiLu runs both ways: ShowInfo announces whether the pet may be
 * reheated, and the handler here opens a window when asked for one.
 */
namespace Client;

public record UIPetBasePetScreenParameter(PetInfo? Pet, int index, Role role) : RoleParameter(role);

public class UIPetBasePetCtrl : UISubCtrlBase
{
    public Label _name, txtlevel;
    public ButtonBase btnMelt, btnName, btnLock, btnDel, exp1, exp2, exp3, btnRiding, btnPlayed, btnAwait;
    public Image imgLock1, imgLock2, imgRiding, imgPlayed, imgAwait;
    public Node petStage, noPet;
    public ButtonBase btnGem, petSvae, petRise, petFeed, btnMMsee, btnXiSui;
    [Optional] public ButtonBase? petMelted, btnWeiYang, btnRebirth;
}

/// <summary>What a role can do with the pet that is shown.</summary>
public partial class UIPetBasePetScreen : Page<UIPetBasePetCtrl, UIPetBasePetScreenParameter>
{
    /// <summary>Values of OnShowHuiLu: what the buttons of an edition ask for, and whether this pet may have them.</summary>
    private const int Reheat = 0, MayReheat = 1, MayNotReheat = 2, Melt = 3;

    /// <summary>
    /// Null while no pet is shown. Each ShowInfo replaces it, so code that runs later must test it
    /// again.
    /// </summary>
    public PetInfo? Pet;
    public int PetIndex;
    public Role role;

    private static ConfigDefine Settings => Common.m_Configs.GetConfig();
    private static PetLogic Pets => Singleton<PetLogic>.Instance;

    /// <summary>
    /// The role is stored first because ShowInfo reads role.Belongings, and ShowInfo comes last so
    /// that all handlers are in place when it broadcasts.
    /// </summary>
    protected override void Open()
    {
        role = m_Param!.role;
        Now.On(EventManager.OnClickPetHead, ShowInfo);
        Now.On(EventManager.OnShowHuiLu, OnShowHuiLu);
        Now.Answer<NewPet_MMWatchSceneFly.response>(answer => OnMMWatchSceneFly(answer.petIndex));
        BindStates();
        BindPrices();
        BindWindows();
        On(m_Ctrl.btnLock, _ => Lock());
        On(m_Ctrl.btnDel, Release);
        On(m_Ctrl.btnName, Rename);
        // On runs its handler only when Pet is set, which is why Pet! can't meet a null here.
        On(m_Ctrl.btnMMsee, _ => ClientSendProtocolMsg.SendMMWatchSceneFly(Pet!.petIndex, role.roleAttr.rid));
        ShowInfo(m_Param.Pet, null, m_Param.index);
    }

    /// <summary>
    /// Only swaps the role and redraws nothing. UIPetBaseScreen.SetRole calls ShowHead right after
    /// it, and the broadcast from there brings ShowInfo with a pet of the new role.
    /// </summary>
    public void SetRole(Role role) => this.role = role;

    public void ShowInfo(PetInfo? pet, Node? select, int petNum)
    {
        Pet = pet;
        m_Ctrl.petStage.SetActiveEx(pet != null);
        m_Ctrl.noPet.SetActiveEx(pet == null);
        ShowButtons(pet);
        if (pet == null)
        {
            (m_Ctrl._name.Text, m_Ctrl.txtlevel.Text) = ("", "");
            return;
        }

        // Reached only with a pet, so the -1 that comes with an empty choice never gets into
        // PetIndex.
        PetIndex = petNum;
        m_Ctrl._name.Text = PetLogic.GetBareName(pet);
        m_Ctrl.txtlevel.Text = Text(TextId.FullLevel, pet.trans, pet.level);
        SetPetStatus((PetStatus)pet.status);
        m_Ctrl.btnRiding.Node.SetGrey(role.Belongings.WhyNotRide(pet) != 0);
        // Just the value 1 shows imgLock1; 0 and every other value show imgLock2.
        m_Ctrl.imgLock1.SetActiveEx(pet.petLock == 1);
        m_Ctrl.imgLock2.SetActiveEx(pet.petLock != 1);
        // This page hears its own broadcast. OnShowHuiLu below does nothing for MayReheat and
        // MayNotReheat, so there is no loop and no window opens.
        EventManager.OnShowHuiLu.BroadcastMessage(MayBeReheated(pet) ? MayReheat : MayNotReheat);
    }

    /// <summary>
    /// All three conditions must hold. The banned list is compared with the image of the pet, not
    /// with its petId, and a null list counts as empty.
    /// </summary>
    private static bool MayBeReheated(PetInfo pet) =>
        !pet.isFusionEgg && !Pets.isMM(pet.petId) && !Settings.banReHeating.OrEmpty().Contains((int)pet.imageId);

    /// <summary>Every button stands for something that this pet can get now. An egg only wants to be fed.</summary>
    private void ShowButtons(PetInfo? shown)
    {
        // For an egg both pet and kind become null, so tests such as "kind is { quality: 0 }" and
        // "pet != null" fail without naming eggs. Only btnWeiYang looks at shown, and ShowPrices
        // gets null for an egg too.
        var pet = shown is { isFusionEgg: true } ? null : shown;
        var (data, kind) = (DataManager.Instance, pet == null ? null : Common.m_Configs.GetMonsterByID(pet.petId));
        var isFed = pet != null && Pets.isMM(pet.petId);
        m_Ctrl.btnMMsee.SetActiveEx(data.GetMMWatchFlg(pet));
        m_Ctrl.btnGem.SetActiveEx(kind is { showZf: true } && Settings.petEquipOpen);
        m_Ctrl.btnWeiYang.SetActiveEx(shown is { isFusionEgg: true });
        m_Ctrl.btnMelt.SetActiveEx(Settings.fullArgOpen && kind is { quality: 0 });
        // Any quality below 1 will do, whereas btnMelt wants exactly 0. A kind exists only when
        // there is a pet, hence pet! after that test. The image also needs its own row for rising,
        // and both switches must be on.
        m_Ctrl.petRise.SetActiveEx(kind is { quality: < 1 } && pet!.petStar < UIPetRiseScreen.MostStars
            && Common.m_Configs.GetUpStarByID(pet.imageId) != null
            && Settings.petUpstarNewSystem && data.isOpenPetUpStar);
        // Saving and feeding exclude each other: this needs a pet that is not fed, petFeed one
        // that is. A fed pet above LastFedLevel gets neither.
        m_Ctrl.petSvae.SetActiveEx(pet != null && Settings.petSaveMaxCount > 0 && !isFed);
        m_Ctrl.btnXiSui.SetActiveEx(pet != null && data.GetXiSuiShow(pet));
        // The click on btnRebirth repeats these two questions in the same order. Keep both places
        // alike, or the button may appear and then do nothing.
        m_Ctrl.btnRebirth.SetActiveEx(UIPetSuicideScreen.HelperFor(pet, role) != null || WayToNextLife(pet) != 0);
        m_Ctrl.petMelted.SetActiveEx(pet != null && MayBeReheated(pet));
        m_Ctrl.petFeed.SetActiveEx(isFed && pet!.level <= PetGrowth.LastFedLevel);
        ShowPrices(pet);
    }

    /// <summary>Where a pet that is grown up begins anew; nothing for one that isn't, or has no other life before it.</summary>
    private static TextId WayToNextLife(PetInfo? pet) =>
        pet == null ? 0
        : pet.level >= PetLogic.LevelToBeginAnew(pet.trans) ? TextId.TeacherRenewsPet
        : UIPetSuicideScreen.MayBeHelped(pet) && pet.level >= Settings.HighestPetLevel(pet.trans) ? TextId.FriendRenewsPet
        : 0;

    private void BindWindows()
    {
        // The parameter is built at the click, not here, so PetIndex and role have their values of
        // that moment.
        void Opens<S>(ButtonBase? button, Func<PetInfo, ScreenParameter> parameter)
            where S : ScreenBase => On(button, pet => Show<S>(parameter(pet)));

        Opens<UIPetZhuFuScreen>(m_Ctrl.btnGem, pet => new UIPetZhuFuScreenParameter(pet, role));
        Opens<UIPetSaveScreen>(m_Ctrl.petSvae, pet => new UIPetSaveScreenParameter(pet, PetIndex, role.roleAttr.rid));
        Opens<UIPetRiseScreen>(m_Ctrl.petRise, pet => new UIPetRiseScreenParameter(pet, PetIndex, role));
        Opens<UIFeedMMScreen>(m_Ctrl.petFeed, pet => new UIFeedMMScreenParameter(pet, role));
        Opens<UIXiShuiScreen>(m_Ctrl.btnXiSui, pet => new UIXiShuiScreenParameter(pet, role));
        Opens<UIWeiYangPetScreen>(m_Ctrl.btnWeiYang, pet => new UIWeiYangPetScreenParameter(pet, role));
        On(m_Ctrl.btnRebirth, pet =>
        {
            // A helper goes first and opens the window at once. Without one, WayToNextLife picks
            // the tip by level: the teacher from LevelToBeginAnew on, else a friend at the highest
            // level if the pet may be helped, else 0, which shows nothing.
            if (UIPetSuicideScreen.HelperFor(pet, role) is { } helper)
                Show<UIPetSuicideScreen>(new UIPetSuicideScreenParameter(pet, (int)helper.petIndex, role.roleAttr.rid));
            else if (WayToNextLife(pet) is not 0 and var way)
                Tip(way, Pets.GetPetName(pet),
                    string.Join('、', Settings.eatSpriteStonePet.Select(kind => DataManager.Instance.GetPetNameById(kind))));
        });
        On(m_Ctrl.petMelted, pet =>
        {
            // The configuration picks the window by class name. A row that doesn't exist or names
            // something else leads to UIPetMeltedScreen.
            if (Common.m_Configs.GetUiManagerByID("UIPetNewHuiLu")?.abname == nameof(UIPetNewHuiLuScreen))
                Show<UIPetNewHuiLuScreen>(new UIPetNewHuiLuScreenParameter(pet, PetIndex, role));
            else
                Show<UIPetMeltedScreen>(new UIPetMeltedScreenParameter(pet, PetIndex, role));
        });
        On(m_Ctrl.btnMelt, pet =>
        {
            // The lock is asked first, so a locked pet gets that tip even when its growth is at
            // the top. MayGain needs one of four growths below its cap; it is also false when
            // GetGrowthCaps gives null, and then the tip about the highest growth appears.
            if (pet.petLock != 0)
                Tip(TextId.PetIsLocked);
            else if (MayGain(pet))
                Show<UIMaeltTipsScreen>(new UIMaeltTipsScreenParameter(pet, role));
            else
                Tip(TextId.PetGrowthIsHighest);
        });
    }

    private void OnShowHuiLu(int value)
    {
        if (Pet == null)
            return;
        // The place is taken from the pet itself here, not from PetIndex.
        if (value == Melt)
            Show<UIPetMeltedScreen>(new UIPetMeltedScreenParameter(Pet, (int)Pet.petIndex, role));
        else if (value == Reheat)
            Show<UIHuiLuScreen>(new UIHuiLuScreenParameter(Pet, role));
    }

    /// <summary>Another pet may have been chosen since.</summary>
    private void OnMMWatchSceneFly(long index)
    {
        // A pet that has left role.petInfos before the answer comes gives null, and no window
        // opens.
        if (role.petInfos.GetValueOrDefault(index) is { } pet)
            Show<UIMMSeeScreen>(new UIMMSeeScreenParameter(role, pet));
    }

    /// <summary>Whether some growth lies below its highest value.</summary>
    private static bool MayGain(PetInfo pet) => Pets.GetGrowthCaps(pet) is { } caps
        && (pet.vitArg < caps[0] || pet.atkArg < caps[1] || pet.defArg < caps[2] || pet.dexArg < caps[3]);

    private static void Show<S>(ScreenParameter parameter)
        where S : ScreenBase => GameUIManager.Instance.OpenUI<S>(parameter, isAsycLoad: true);

    /// <summary>
    /// Pet is read when the click comes, so one binding serves all pets shown later; a click with
    /// no pet does nothing.
    /// </summary>
    private void On(ButtonBase? button, Action<PetInfo> clicked) => Now.On(button?.Clicked, () =>
    {
        if (Pet != null)
            clicked(Pet);
    });
}
