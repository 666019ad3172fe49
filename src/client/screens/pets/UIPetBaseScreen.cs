/*
 * Keeps the chosen pet of a role, draws its figure, and switches between the page of actions and
 * the depot. A choice travels through an event: ShowHead fills the heads and calls OnClick on the
 * chosen one, whose broadcast of OnClickPetHead comes back to ShowInfo here and also reaches
 * UIPetBasePetScreen. SetRole has to come before Handover, which hands the role to the page it
 * creates. Both pages are created at their first Handover and kept.
 */
namespace Client;

public enum HandoverType { Base = 0, Warehouse = 2 }

public class UIPetBaseCtrl : UISubCtrlBase
{
    public List<UIPetHeadCtrl> Item = [];
    public Image leavel;
    public Node bangImg, Base;
    public RawImage raw;
    public UIPetBasePetCtrl petBasePetCtrl;
    public UIPetWarehouseCtrl petWarehouseCtrl;
}

/// <summary>The pets of a role, the chosen one large, and beside it what can be done with it here or in the depot.</summary>
public class UIPetBaseScreen : Page<UIPetBaseCtrl>
{
    private const float FigureScale = 0.75f;

    public Node? Select;
    public PetInfo? Pet, WarehousePet;
    /// <summary>
    /// PetIndex outlives the pet: it stays when Pet becomes null, so ShowHead can find a neighbour.
    /// With -1 the lowest place wins.
    /// </summary>
    public int PetIndex = -1, WarehousePetIndex;
    public UIPetWarehouseScreen? petWarehouseScreen;
    public UIPetBasePetScreen? petBasePetScreen;
    public Role? role;

    private PetFigure _figure;

    protected override void Open()
    {
        _figure = new(Now, "PetPanel", m_Ctrl.raw, FigureScale);
        Now.On(EventManager.OnClickPetHead, ShowInfo);
        Now.On(EventManager.OnClickPetWarehouse, OnClickPetWarehouse);
        Now.On(EventManager.OnFiveOpen, OnFiveOpen);
    }

    /// <summary>
    /// The parameters, isNew among them, reach a page only when it is first created. Afterwards it
    /// learns of changes through SetRole and the broadcasts.
    /// </summary>
    public void Handover(HandoverType handover, bool isNew)
    {
        m_Ctrl.Base.SetActiveEx(handover == HandoverType.Base);
        m_Ctrl.petWarehouseCtrl.SetActiveEx(handover == HandoverType.Warehouse);
        if (handover == HandoverType.Warehouse)
            petWarehouseScreen ??= parentScreen?.CreateSubScreen<UIPetWarehouseScreen>(m_Ctrl.petWarehouseCtrl,
                new UIPetWarehouseScreenParameter(Pet, PetIndex, role!, isNew));
        else
            petBasePetScreen ??= parentScreen?.CreateSubScreen<UIPetBasePetScreen>(m_Ctrl.petBasePetCtrl,
                new UIPetBasePetScreenParameter(Pet, PetIndex, role!));
        ShowHead();
    }

    public void SetRole(Role role)
    {
        // A place held by one role says nothing about another's pets. The same role keeps its
        // place.
        if (this.role != role)
            PetIndex = -1;
        this.role = role;
        petBasePetScreen?.SetRole(role);
        petWarehouseScreen?.SetRole(role);
        ShowHead();
    }

    /// <summary>Shows the heads anew. Who was chosen stays so, else it is the next pet, or nobody.</summary>
    public void ShowHead(bool picksFirst = true)
    {
        var pets = role?.petInfos ?? [];
        // Noted before Pet is cleared, because the last step of this method still has to know that
        // somebody has left.
        var isGone = Pet != null && !pets.Values.Contains(Pet);
        if (isGone)
            Pet = null;
        // Places from PetIndex upwards come first, as false sorts before true, then the nearest.
        // If 3 has left, 1, 2 and 5 give 5, while 1 and 2 give 2. An empty collection gives null.
        if (Pet == null && picksFirst)
            Pet = pets.OrderBy(place => place.Key < PetIndex).ThenBy(place => Math.Abs(place.Key - PetIndex)).FirstOrDefault().Value;
        for (var i = 0; i < m_Ctrl.Item.Count; i++)
        {
            // Places count from 1 and heads from 0, so the first head shows place 1.
            var pet = pets.GetValueOrDefault(i + 1);
            var head = m_Ctrl.Item[i].Use<UIPetHeadScreen>(new UIPetHeadScreenParameter(pet, (int)(pet?.petIndex ?? 0)));
            if (pet != null && Pet == pet)
                head.OnClick();
        }

        // No head was clicked in these cases, so the pages must be told to clear themselves. If
        // nobody was chosen before, as after a click in the depot, nothing is sent and the depot's
        // pet stays in view.
        if (pets.Count == 0 || isGone && !picksFirst)
            EventManager.OnClickPetHead.BroadcastMessage(null, null, -1);
    }

    public void ShowInfo(PetInfo? pet, Node? select, int petNum)
    {
        Pet = pet;
        if (pet != null)
        {
            PetIndex = petNum;
            Info(pet, select);
            return;
        }

        _figure.Hide();
        m_Ctrl.leavel.SetActiveEx(false);
        m_Ctrl.bangImg.SetActiveEx(false);
    }

    /// <summary>
    /// Pet is set to null so that a later ShowHead(picksFirst: false) clicks no head and leaves
    /// this figure alone. PetIndex stays, and on the way back to the base page ShowHead picks from
    /// there.
    /// </summary>
    public void OnClickPetWarehouse(PetInfo? pet, Node? select, int petNum)
    {
        if (pet == null)
            return;
        WarehousePet = pet;
        WarehousePetIndex = petNum;
        Pet = null;
        Info(pet, select);
    }

    /// <summary>Beside the depot nobody takes the place of a pet that has moved: a double click would move him as well.</summary>
    public void OnFiveOpen(long rid)
    {
        if (rid == role?.roleAttr.rid)
            ShowHead(picksFirst: m_Ctrl.Base.Active);
    }

    private void Info(PetInfo pet, Node? select)
    {
        // The old mark goes out before the new one is lit. The other way round, a second click on
        // the same head would leave it dark.
        Select.SetActiveEx(false);
        Select = select;
        Select.SetActiveEx(true);
        _figure.Show(pet);
        m_Ctrl.leavel.SetActiveEx(DataManager.Instance.isOpenPetUpStar);
        if (Common.m_Configs.GetMonsterByID(pet.petId) is { } kind)
            m_Ctrl.leavel.Sprite = UITool.GetLevelSprite(kind, (int)pet.petStar);
        m_Ctrl.bangImg.SetActiveEx(pet.bind > 0);
    }
}
