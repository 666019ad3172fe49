/*
 * Lets the player put two pets, and optionally a third, into places, previews what their fusion
 * can yield, and sends the request. A click on a place opens the pet selection; the choice is
 * stored in the place, which reports through Filled, and the screen then removes that pet from the
 * other places and redraws the result. When what the shown role has changes, the places check
 * their pets again before the result is worked out. The places hold the chosen pets themselves;
 * the screen keeps no second copy.
 */
namespace Client;

public class UIRongHeCtrl : UICtrlBase
{
    public ButtonBase btn;
    public List<UIRongHeItemCtrl> heItemCtrls = [];
    public Image imgIcon;
    public Label txtName;
    [Optional] public Label? txt, txtHint;
    public UISetProperty SetProperty;
}

/// <summary>Fuses two pets into an egg; a third one may help.</summary>
public class UIRongHeScreen() : Screen<UIRongHeCtrl>(UIConst.UIRongHe, "uispr_ronghe")
{
    /// <summary>
    /// Main, Second and Extra are positions in heItemScreens, and so depend on the order of
    /// heItemCtrls. None is sent as the index of the third pet when its place is empty.
    /// </summary>
    private const int Main = 0, Second = 1, Extra = 2, None = -1;

    private List<UIRongHeItemScreen> heItemScreens = [];

    protected override void Open()
    {
        Now.On(m_Ctrl.btn.Clicked, Fuse);
        heItemScreens = [.. m_Ctrl.heItemCtrls.Select(place => place.Use<UIRongHeItemScreen>())];
        heItemScreens.ForEach(place => place.Filled = SetRongHePet);
        ShowResult();
        Now.On(EventManager.OnFiveOpen, rid =>
        {
            // The event carries a role id, and a change of another role has no bearing on the pets
            // shown here.
            if (rid != ShownRid)
                return;
            // Following comes first because it may empty a place, and ShowResult reads the pets
            // that are left.
            heItemScreens.ForEach(place => place.Follow());
            ShowResult();
        });
    }

    /// <summary>A pet stands in one place only.</summary>
    private void SetRongHePet(UIRongHeItemScreen filled)
    {
        // If pet 7 stands in the first place and is then chosen for the second, the first is
        // emptied. petInfo is set here, since Choose assigns it before it invokes Filled.
        heItemScreens.Where(place => place != filled).ToList().ForEach(place => place.SetRongHePet(filled.petInfo!));
        ShowResult();
    }

    private void ShowResult()
    {
        // Without both main pets the list stays empty and the hint takes the place of the result.
        // The third pet doesn't enter into the preview.
        var kinds = heItemScreens[Main].petInfo is { } main && heItemScreens[Second].petInfo is { } second
            ? PetMixInfo.GetPetFusionKinds(main, second) : [];
        var kind = kinds.FirstOrDefault();
        m_Ctrl.txtHint?.SetActiveEx(kind == null);
        m_Ctrl.imgIcon.SetActiveEx(kind != null);
        m_Ctrl.txtName.SetActiveEx(kind != null);
        m_Ctrl.SetProperty.SetActiveEx(kind != null);
        if (kind == null)
            return;
        m_Ctrl.imgIcon.Sprite = UITool.GetPetStaticImage(kind.imageId);
        // The name lists all possible kinds, while picture and elements come from the first one
        // only.
        m_Ctrl.txtName.Text = string.Join(" / ", kinds.Select(one => DataManager.Instance.GetPetNameById(one.ID)));
        m_Ctrl.SetProperty.SetMonsterProperty(kind);
    }

    private void Fuse()
    {
        if (heItemScreens[Main].petInfo is not { } main || heItemScreens[Second].petInfo is not { } second)
        {
            Tip(TextId.ChoosePetFirst);
            return;
        }

        // Pets, owner and role id are captured before the question, so the answer still concerns
        // what was asked, even if the places or the shown role change meanwhile.
        var (extra, owner, rid) = (heItemScreens[Extra].petInfo, Shown, ShownRid);
        List<PetInfo> fused = [.. new[] { main, second, extra }.OfType<PetInfo>()];
        // The check gives the first text id that isn't 0, going through the pets in the order
        // main, second, extra. A pet that the owner no longer holds yields NoSuchPet before
        // WhyNotFuse is asked.
        Ask(Text(TextId.AskToFuse, string.Join("、", fused.Select(NameOf))),
            () => fused.Select(pet => owner.Holds(pet) ? owner.Belongings.WhyNotFuse(pet) : TextId.NoSuchPet)
                .FirstOrDefault(fault => fault != 0),
            () => ClientSendProtocolMsg.SendPetFusion(main.petIndex, second.petIndex, extra?.petIndex ?? None, rid));
    }

    private static string NameOf(PetInfo pet) =>
        Singleton<PetLogic>.Instance.GetNamesAndLevels([pet]) + (pet.status == (long)PetStatus.BATTLE ? $"（{Text(TextId.IsSentOut)}）" : "");
}

public class UIRongHeItemCtrl : UISubCtrlBase
{
    public Image img, imgIcon, imgAdd;
    public Label txtName, txtLevel, txtHp, txtAtc, txtDef, txtAgi;
    public UISetProperty SetProperty;
    public ButtonBase btn;
}

public class UIRongHeItemScreen : Sub<UIRongHeItemCtrl>
{
    public PetInfo? petInfo { get; private set; }
    internal Action<UIRongHeItemScreen>? Filled { get; set; }

    public override void OnInit()
    {
        // Ending the scope before subscribing keeps a repeated OnInit from leaving two click
        // handlers on the button.
        Now.End();
        Now.On(m_Ctrl.btn.Clicked, OnClick);
        InitScreen();
    }

    public void InitScreen()
    {
        petInfo = null;
        m_Ctrl.img.SetActiveEx(false);
        m_Ctrl.imgAdd.SetActiveEx(true);
    }

    public void SetRongHePet(PetInfo taken)
    {
        // An empty place compares null with an index, which is false, so it is left alone.
        if (petInfo?.petIndex == taken.petIndex)
            InitScreen();
    }

    /// <summary>A pet stays chosen, whatever changes, as long as it can be fused.</summary>
    internal void Follow()
    {
        if (petInfo is not { } pet)
            return;
        // A pet that stays is drawn again, because its level or values may be what has changed.
        if (Shown.Holds(pet) && Shown.Belongings.WhyNotFuse(pet) == 0)
            Show(pet);
        else
            InitScreen();
    }

    public void OnClick() => GameUIManager.Instance.OpenUI<UISelectPetMsgBoxScreen>(
        new UISelectPetMsgBoxScreenParam((_, index, _, _) => Choose(index), 0, 0, ShowPetType.bag, StatusType.noOperability,
            TextId.ChoosePet, ShownRid, false)
        { Fits = UISelectPetMsgBoxScreenParam.IsHatched, WhyNot = pet => Shown.Belongings.WhyNotFuse(pet) }, isAsycLoad: true);

    private void Choose(long index)
    {
        // The selection returns only an index. If the shown role has no such pet by then, the
        // place keeps what it had.
        if (Shown.petInfos.GetValueOrDefault(index) is not { } pet)
            return;
        petInfo = pet;
        Show(pet);
        Filled?.Invoke(this);
    }

    private void Show(PetInfo pet)
    {
        (m_Ctrl.txtLevel.Text, m_Ctrl.txtName.Text) = (Text(TextId.LevelAfterRebirths, pet.trans, pet.level),
            Singleton<PetLogic>.Instance.GetPetName(pet));
        m_Ctrl.imgIcon.Sprite = UITool.GetPetStaticImage(pet.ShownImage);
        // What comes out depends on what the pet is, whatever it wears.
        m_Ctrl.SetProperty.SetMonsterProperty(pet.earth, pet.water, pet.fire, pet.wind);
        m_Ctrl.txtHp.Text = $"{pet.hpMax}";
        m_Ctrl.txtAtc.Text = $"{pet.physicalAttack}";
        m_Ctrl.txtDef.Text = $"{pet.physicalDefense}";
        m_Ctrl.txtAgi.Text = $"{pet.agile}";
        m_Ctrl.img.SetActiveEx(true);
        m_Ctrl.imgAdd.SetActiveEx(false);
    }
}
