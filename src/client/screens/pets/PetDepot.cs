/*
 * Shows the stored pets of a role page by page and lets the player change the half, turn pages and
 * buy more of them. Every change of half, role or page ends in Request; the subclass sends it and
 * hands the answer to Show, which drops what no longer fits the role and half on view. The
 * subclass supplies Listen and Request for its own messages. Mode decides which of two page
 * numbers is current, so it has to be set before Page is used. Cells report clicks by event, and
 * the screen answers by moving the mark.
 */
namespace Client;

public record UIPetRespotiScreenParameter(EUIBagRespotiMode mode, Role role) : RoleParameter(role);

public class UIPetRespotiCtrl : UISubCtrlBase
{
    public Tab tabPrivate, tabPublic;
    public ReuseLayout reuseLayout;
    public ButtonBase btnLeft, btnRight, btnExpansion;
    public Label txtNum;
}

/// <summary>A pet in the depot, and the number by which the server knows it there.</summary>
public readonly record struct StoredPet(PetInfo Pet, int Index);

/// <summary>
/// The pets that a role does not carry, in pages: its own, and those that all roles of the account can reach. The old and
/// the new depot differ in their messages only.
/// </summary>
public abstract class PetDepotScreen : Page<UIPetRespotiCtrl, UIPetRespotiScreenParameter>
{
    /// <summary>
    /// The list has this many cells on each page; those beyond the pets received are drawn as empty
    /// places.
    /// </summary>
    private const int Places = 20;

    /// <summary>
    /// Both count from 1 and are kept apart, so going back to a tab returns to the page last seen
    /// there.
    /// </summary>
    public int respotiPetDepotIndex = 1, respotiPublicDepotIndex = 1;
    public EUIBagRespotiMode Mode;
    public Role? role;

    private List<StoredPet> _pets = [];
    /// <summary>
    /// The depot number of the marked pet, not its place in the list. A click on a pet head outside
    /// the depot sets it to 0 to take the mark away.
    /// </summary>
    private int _chosen;

    protected bool IsPublic => Mode == EUIBagRespotiMode.Public;
    protected long Rid => role!.roleAttr.rid;

    private int Page
    {
        get => IsPublic ? respotiPublicDepotIndex : respotiPetDepotIndex;
        set =>
            (respotiPublicDepotIndex, respotiPetDepotIndex) = IsPublic ? (value, respotiPetDepotIndex) : (respotiPublicDepotIndex, value);
    }

    /// <summary>
    /// At least 1, even if the role's count is 0, because Turn divides by it and page 1 must stay
    /// valid.
    /// </summary>
    private int Pages => (int)Math.Max(1, IsPublic ? role!.roleAttr.pPetDepotPlace : role!.roleAttr.petDepotPlace);

    protected override void Open()
    {
        role = m_Param!.role;
        ClientSendProtocolMsg.SendPublicDepotSafeFlg(ClientSendProtocolMsg.EPublicDepotSafeFlgType.Pet, Rid);
        Now.Answer<Pet_NewPetDepotUnlock.response>(_ => ShowDepotPlace());
        // The server may have put the pet on another page than the one asked for. Only a request
        // for the page now on view may move the view.
        Now.Answer<Pet_NewPetDepotSave.request, Pet_NewPetDepotSave.response>(asked => IsOpen(asked.page, asked.isPublic),
            answer => Follow((int)answer.page));
        Now.Answer<NewPet_SavePetToNewDepot.request, NewPet_SavePetToNewDepot.response>(asked => IsOpen(asked.page, asked.isPublic),
            answer => Follow((int)answer.page));
        // Another role may have been faster.
        Now.Refused<Pet_NewPetDepotGet.response>(_ => Request(Page));
        Now.Refused<NewPet_GetPetFromNewDepot.response>(_ => Request(Page));
        Now.On(EventManager.OnFiveOpen, rid =>
        {
            if (rid == Rid)
                SetMode(Mode);
        });
        // The role may be catching pets while its depot is looked at.
        Now.Answer<Other_SystemTip.request>(tip =>
        {
            // Other system tips pass by; this one means that the page may have gained a pet.
            if (tip.lanID == (long)TextId.CaughtIntoDepot)
                Request(Page);
        });
        Now.On(EventManager.OnClickPetWarehouse, (_, _, index) => Mark(index));
        Now.On(EventManager.OnClickPetHead, (_, _, _) => Mark(0));
        Listen();
        Now.WhenOn(m_Ctrl.tabPrivate.onValueChanged, () => SetMode(EUIBagRespotiMode.Private));
        Now.WhenOn(m_Ctrl.tabPublic.onValueChanged, () => SetMode(EUIBagRespotiMode.Public));
        Now.On(m_Ctrl.btnExpansion.Clicked, Expand);
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        m_Ctrl.reuseLayout.cellScreenBase = typeof(UIPetRespotiItemScreen);
        m_Ctrl.reuseLayout.onUpdateCell = OnUpdata;
        m_Ctrl.reuseLayout.cellCount = Places;
        // The tabs come last, when their handlers and the list are ready, so that a change heard
        // from them can go through SetMode and ask for its page.
        m_Ctrl.tabPrivate.isOn = m_Param.mode == EUIBagRespotiMode.Private;
        m_Ctrl.tabPublic.isOn = m_Param.mode == EUIBagRespotiMode.Public;
    }

    /// <summary>Hears the pages that the server sends.</summary>
    protected abstract void Listen();

    protected abstract void Request(int page);

    /// <summary>
    /// Empties the list only when the half changes, so a refresh in the same mode keeps the pets on
    /// view until the answer comes. Without a role, or in the mode Traing, the mode is stored but
    /// nothing is requested.
    /// </summary>
    public void SetMode(EUIBagRespotiMode mode)
    {
        if (mode != Mode)
            Clear();
        Mode = mode;
        if (role == null || mode == EUIBagRespotiMode.Traing)
            return;
        // The page may lie beyond what this role has: page 5 with 3 pages becomes 3.
        Page = Math.Min(Page, Pages);
        Request(Page);
        SetP();
    }

    public void SetP() => EventManager.OnClickRespotiMode.BroadcastMessage(Mode);

    /// <summary>
    /// The same role again changes nothing. For another one the list is cleared here, since SetMode
    /// gets the mode it already has and would leave the old role's pets standing.
    /// </summary>
    public void SetRole(Role role)
    {
        if (role.roleAttr.rid == this.role?.roleAttr.rid)
            return;
        this.role = role;
        Clear();
        ClientSendProtocolMsg.SendPublicDepotSafeFlg(ClientSendProtocolMsg.EPublicDepotSafeFlgType.Pet, Rid);
        SetMode(Mode);
    }

    /// <summary>What belongs to another role, or to the half that is not shown, would offer the wrong pets.</summary>
    protected void Show(long rid, bool isPublic, IEnumerable<StoredPet> pets)
    {
        if (role == null || rid != Rid || isPublic != IsPublic)
            return;
        _pets = [.. pets];
        m_Ctrl.reuseLayout.Rebuild();
        ShowDepotPlace();
    }

    /// <summary>Until the pets of the other half or role come there is nothing to choose.</summary>
    private void Clear()
    {
        _pets = [];
        m_Ctrl.reuseLayout.Rebuild();
    }

    private void Mark(int chosen)
    {
        _chosen = chosen;
        m_Ctrl.reuseLayout.FillAgain();
    }

    /// <summary>
    /// A page may hold fewer pets than cells; the rest get null.
    /// </summary>
    private void OnUpdata(SubScreenBase cell, int index) =>
        ((UIPetRespotiItemScreen)cell).Updata(index < _pets.Count ? _pets[index] : null, _chosen);

    /// <summary>
    /// Also notes the page on the role, separately for each half, so it must run after Page has
    /// changed.
    /// </summary>
    private void ShowDepotPlace()
    {
        if (IsPublic)
            role!.curPetPublicDepotPage = Page;
        else
            role!.curPetDepotPage = Page;
        m_Ctrl.txtNum.Text = $"{Text(IsPublic ? TextId.PublicDepotPage : TextId.PrivateDepotPage)}{Page}/{Pages}";
        PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, Page, Pages, isRing: true);
    }

    /// <summary>
    /// Runs in a ring. From page 1 of 5, one back is (1 - 1 - 1 + 5) % 5 + 1 = 5; from 5, one on is
    /// 10 % 5 + 1 = 1. Pages is added because % keeps the sign of a negative number in C#.
    /// </summary>
    private void Turn(int by) => GoTo((Page - 1 + by + Pages) % Pages + 1);

    /// <summary>
    /// The number changes at once, while the pets of the former page stay until Show gets the new
    /// ones.
    /// </summary>
    private void GoTo(int page)
    {
        Page = page;
        Request(Page);
        ShowDepotPlace();
    }

    private bool IsOpen(long page, bool isPublic) => page == Page && isPublic == IsPublic;

    /// <summary>From a full page a pet goes to one that has room.</summary>
    private void Follow(int page)
    {
        if (page != Page)
            GoTo(page);
    }

    private void Expand()
    {
        // Both are taken before the question, so the page is bought for the half and role it was
        // asked about, even if the view changes meanwhile.
        var (isPublic, rid) = (IsPublic, Rid);
        var (most, price) = Common.m_Configs.GetConfig().DepotPages(isPublic, ofPets: true);
        if (Pages >= most)
        {
            Tip(TextId.PetDepotIsLargest);
            return;
        }

        AskToPay(Text(TextId.AskToUnlockPetPage, price), ECurrecyType.Diamond, price, rid,
            () => ClientSendProtocolMsg.SendNewPetDepotUnlock(isPublic, rid));
    }
}

public class UIPetRespotiItemCtrl : UISubCtrlBase
{
    public Image icon;
    public Label _name, level, score;
    public ButtonBase btn;
    public Node select, petCtrl, locked;
}

/// <summary>A pet on a page of the depot, or a place without one.</summary>
public class UIPetRespotiItemScreen : Page<UIPetRespotiItemCtrl>
{
    public PetInfo? petInfo;
    public int index;

    /// <summary>
    /// The fields are read at the click, not when binding, since a cell is filled again with other
    /// pets.
    /// </summary>
    protected override void Open() =>
        Now.On(m_Ctrl.btn.Clicked, () => EventManager.OnClickPetWarehouse.BroadcastMessage(petInfo, m_Ctrl.select, index));

    public void Updata(StoredPet? stored, int chosen)
    {
        // An empty place is never marked: null equals no number, not even the 0 that stands for no
        // choice.
        m_Ctrl.select.SetActiveEx(stored?.Index == chosen);
        m_Ctrl.btn.SetActiveEx(stored != null);
        m_Ctrl.petCtrl.SetActiveEx(stored != null);
        (petInfo, index) = (stored?.Pet, stored?.Index ?? 0);
        // An empty place keeps its old texts and picture; the lines above have already switched
        // its nodes off.
        if (petInfo is not { } pet)
            return;

        var pets = Singleton<PetLogic>.Instance;
        // The stars get a line of their own above the level, and only where the star feature is
        // open.
        var grade = DataManager.Instance.isOpenPetUpStar ? $"[{pets.GetPetStarText(pet.petStar, pet.petId)}]\n" : "";
        m_Ctrl.level.Text = grade + StringUtil.GetLevel(pet.trans, pet.level);
        m_Ctrl.score.Text = Text(TextId.OfScore, pet.score);
        m_Ctrl.locked.SetActiveEx(pet.petLock == 1);
        m_Ctrl._name.Text = pets.GetPetName(pet);
        m_Ctrl.icon.Sprite = UITool.GetHeadSprite(pet.ShownImage);
    }
}
