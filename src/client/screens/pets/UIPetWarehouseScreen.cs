/*
 * Shows the pet clicked last and moves it between the role and the depot. Clicks on either side
 * end in Info, which sets Pet, petNum and _isStored together and shows the button that fits.
 * TakeOut and Deposit first pass MayMove, then send the request of the depot kind that isNew
 * names. When a pet has been taken out, the answer is matched to the present choice by IsChosen,
 * and Leave clears it.
 */
using System.Diagnostics.CodeAnalysis;

namespace Client;

public record UIPetWarehouseScreenParameter(PetInfo? Pet, int index, Role role, bool isNew) : RoleParameter(role);

public class UIPetWarehouseCtrl : UISubCtrlBase
{
    public Label _name;
    public List<Label> symbols = [];
    public UISetProperty property;
    public ButtonBase takeOut, deposit;
    public RawImage raw;
    public Node hint;
}

/// <summary>The pet that was clicked last, which can be put into the depot or taken out of it.</summary>
public class UIPetWarehouseScreen : Page<UIPetWarehouseCtrl, UIPetWarehouseScreenParameter>
{
    private const float FigureScale = 0.75f;

    public PetInfo? Pet;
    /// <summary>
    /// The meaning follows _isStored: for a pet of the role it is the key in role.petInfos, for a
    /// stored one its place in the depot.
    /// </summary>
    public int petNum;
    public bool isNew;
    public EUIBagRespotiMode Mode;
    public Role role;

    private PetFigure _figure;
    private bool _isStored;

    private bool IsPublic => Mode == EUIBagRespotiMode.Public;
    private bool IsBusy => role.roleAttr.status != (long)RoleStatus.NORMAL;
    /// <summary>
    /// Each half has its own current page, kept on the role.
    /// </summary>
    private long DepotPage => IsPublic ? role.curPetPublicDepotPage : role.curPetDepotPage;

    protected override void Open()
    {
        role = m_Param!.role;
        isNew = m_Param.isNew;
        Mode = EUIBagRespotiMode.Private;
        // Must exist before the ShowInfo at the end of this method, which draws with it.
        _figure = new(Now, "PetWarehouse", m_Ctrl.raw, FigureScale);
        Now.On(EventManager.OnClickPetHead, ShowInfo);
        Now.On(EventManager.OnClickPetWarehouse, OnClickPetWarehouse);
        Now.On(EventManager.OnClickRespotiMode, SetMode);
        Now.On(EventManager.OnIsNewRespotiMode, OnIsNewRespotiMode);
        // Both kinds of depot are listened to whatever isNew says, so an answer is still matched
        // if the kind has changed since the request.
        Now.Answer<NewPet_GetPetFromNewDepot.request, NewPet_GetPetFromNewDepot.response>(IsChosen, _ => Leave());
        Now.Answer<Pet_NewPetDepotGet.request, Pet_NewPetDepotGet.response>(IsChosen, _ => Leave());
        Now.Refused<NewPet_GetPetFromNewDepot.request, NewPet_GetPetFromNewDepot.response>(IsChosen, _ => LeaveIfGone());
        Now.Refused<Pet_NewPetDepotGet.request, Pet_NewPetDepotGet.response>(IsChosen, _ => LeaveIfGone());
        Now.On(m_Ctrl.takeOut.Clicked, TakeOut);
        Now.On(m_Ctrl.deposit.Clicked, Deposit);
        ShowInfo(m_Param.Pet, null, m_Param.index);
    }

    /// <summary>
    /// Changes only whom later requests are for; the pet on show stays until the next Info.
    /// </summary>
    public void SetRole(Role role) => this.role = role;

    /// <summary>A pet in one half isn't in the other.</summary>
    public void SetMode(EUIBagRespotiMode mode)
    {
        // Choosing the half that is already open keeps the pet.
        if (mode != Mode)
            Leave();
        Mode = mode;
    }

    public void OnIsNewRespotiMode(bool flag) => isNew = flag;

    public void ShowInfo(PetInfo? pet, Node? select, int petNum) => Info(pet, petNum, isStored: false);
    public void OnClickPetWarehouse(PetInfo? pet, Node? select, int petNum) => Info(pet, petNum, isStored: true);

    public void Info(PetInfo? pet, int petNum, bool isStored)
    {
        (Pet, this.petNum) = (pet, petNum);
        _isStored = isStored;
        m_Ctrl.takeOut.SetActiveEx(isStored);
        m_Ctrl.deposit.SetActiveEx(!isStored);
        m_Ctrl.takeOut.Node.SetGrey(pet == null);
        m_Ctrl.deposit.Node.SetGrey(pet == null);
        m_Ctrl.property.SetProperty(pet);
        m_Ctrl.hint.SetActiveEx(pet == null);
        if (pet == null)
        {
            _figure.Hide();
            m_Ctrl._name.Text = "";
            m_Ctrl.symbols.ForEach(text => text.Text = "");
            return;
        }

        _figure.Show(pet);
        m_Ctrl._name.Text = Singleton<PetLogic>.Instance.GetPetName(pet);
        // There are four values, so the window may have at most four labels, in this order.
        string[] values = [$"{pet.hp}/{pet.hpMax}", $"{pet.physicalAttack}", $"{pet.physicalDefense}", $"{pet.agile}"];
        for (var i = 0; i < m_Ctrl.symbols.Count; i++)
            m_Ctrl.symbols[i].Text = values[i];
    }

    public void OnDeposit(int index)
    {
        if (isNew)
            ClientSendProtocolMsg.SendSavePetToNewDepot(index, DepotPage, IsPublic, role.roleAttr.rid);
        else
            ClientSendProtocolMsg.SendNewPetDepotSave(index, DepotPage, IsPublic, role.roleAttr.rid);
    }

    /// <summary>
    /// Here a pet is known by its own number, so its place doesn't matter.
    /// </summary>
    private bool IsChosen(NewPet_GetPetFromNewDepot.request asked) => _isStored && asked.uniqueIndex == Pet?.uniqueIndex;
    /// <summary>
    /// Here only place and half name the pet. If place 7 was asked for and 8 has been clicked
    /// since, the two differ and the new choice stays.
    /// </summary>
    private bool IsChosen(Pet_NewPetDepotGet.request asked) =>
        _isStored && (asked.depotPetIndex, asked.isPublic) == (petNum, IsPublic);

    /// <summary>Another pet may come to lie where the chosen one was.</summary>
    private void Leave()
    {
        if (!_isStored)
            return;
        // This page hears its own message, and ShowInfo then switches it to the role's side. The
        // Info below must therefore come second, to bring back the button for taking out. Other
        // listeners, such as a UIPetPropertyScreen that follows the heads, are emptied too.
        EventManager.OnClickPetHead.BroadcastMessage(null, null, -1);
        Info(null, 0, isStored: true);
    }

    /// <summary>With room for it, only a pet that isn't there any more is refused.</summary>
    private void LeaveIfGone()
    {
        // A role with no room left may have been refused for that reason, so the choice is kept.
        if (role.petInfos.Count < Belongings.MostPets)
            Leave();
    }

    private void TakeOut()
    {
        if (!MayMove())
            return;
        // The first request names the pet by its own number along with the page; the second names
        // only its place and half.
        if (isNew)
            ClientSendProtocolMsg.SendGetPetFromNewDepot(DepotPage, IsPublic, Pet.uniqueIndex, role.roleAttr.rid);
        else
            ClientSendProtocolMsg.SendNewPetDepotGet(petNum, IsPublic, role.roleAttr.rid);
    }

    private void Deposit()
    {
        if (!MayMove())
            return;
        // Another click may change petNum while the question is open. The copy keeps the request
        // to this pet's key, and the question checks that the role still has a pet there.
        var index = petNum;
        if (IsPublic && !Singleton<PetLogic>.Instance.CheckPetCanSavePublicDepot(Pet))
            Tip(TextId.NotInPublicDepot, Singleton<PetLogic>.Instance.GetPetName(Pet));
        else if (Pet.status is (long)PetStatus.BATTLE or (long)PetStatus.RIDE)
            Ask(Text(TextId.AskToRestPetFirst), () => role.petInfos.ContainsKey(index) ? 0 : TextId.NoSuchPet, () => OnDeposit(index));
        else
            OnDeposit(index);
    }

    /// <summary>
    /// The attribute tells the compiler that Pet isn't null after a true result, which TakeOut and
    /// Deposit rely on. On false the player has already been told why, a missing pet being named
    /// before a busy role.
    /// </summary>
    [MemberNotNullWhen(true, nameof(Pet))]
    private bool MayMove()
    {
        if (Pet != null && !IsBusy)
            return true;
        Tip(Pet == null ? TextId.ChoosePetFirst : TextId.NotWhileInBattle);
        return false;
    }
}
