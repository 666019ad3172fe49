/*
 * Switches the pet window between its pages. Turning on a tab leads to SetScreenMode, which shows
 * the controls of that mode and hides the others, then makes the page if its field is still null
 * or refreshes the one that is there. One base page is shared by the pet and depot modes and is
 * told through Handover which side it serves. OnMessageHead puts the chosen role in Shown and
 * passes it to the pages made so far; later pages take it from Shown when they are made.
 */
namespace Client;

public record UIPetPanelScreenParam(EUIPetMode mode, int petid) : ScreenParameter
{
    /// <summary>The pet of the role that is shown first.</summary>
    public PetInfo? Chosen { get; init; }
}

public class UIPetPanelCtrl : UICtrlBase
{
    public Tab tabPet, tabWarehouse, tabNewWarehouse, tabManual;
    [Optional] public Tab? tabHuishou;
    public UIPetBaseCtrl baseCtrl;
    public UIPetBoxCtrl boxCtrl;
    public UIPetNewBoxCtrl newboxCtrl;
    public UIPetRespotiCtrl petRespotiCtrl, petNewRespotiCtrl;
    public UIPetMapCtrl petMapCtrl;
    public UIPetNewMapCtrl petNewMapCtrl;
    [Optional] public UIPetHuiShouCtrl? huiShouCtrl;
}

/// <summary>A role's pets, its depot, the handbook and the bin, each behind a tab. Pages are made when they are first shown.</summary>
public class UIPetPanelScreen() : Screen<UIPetPanelCtrl, UIPetPanelScreenParam>(UIConst.UIPetPanel)
{
    private const int RecycledPerPage = 20;

    public UIPetBaseScreen? baseScreen;
    public UIPetBoxScreen? petBoxScreen;
    public UIPetNewBoxScreen? newBoxScreen;
    public UIPetRespotiScreen? petRespotiScreen;
    public UIPetNewRespotiScreen? petNewRespotiScreen;
    public UIPetMapScreen? petMapScreen;
    public UIPetNewMapScreen? newMapScreen;
    public UIPetHuiShouScreen? huiShouScreen;

    /// <summary>Whether taps on skills move them.</summary>
    public bool skillJiaoHuan;

    /// <summary>Pets that leave the role or come to it are seen beside it.</summary>
    public bool IsDepotShown { get; private set; }

    /// <summary>
    /// Only the two handbook pages use this. It is -1 when the window was opened without a
    /// parameter.
    /// </summary>
    private int PetId => m_Param?.petid ?? -1;

    protected override void Open()
    {
        // A window that is opened anew has lost its pages.
        baseScreen = null;
        // SetScreenMode reads null as "not made yet", so a page field that kept its old value here
        // would never get a new page.
        petBoxScreen = null;
        newBoxScreen = null;
        petRespotiScreen = null;
        petNewRespotiScreen = null;
        petMapScreen = null;
        newMapScreen = null;
        huiShouScreen = null;
        skillJiaoHuan = false;

        // The setting decides which of the two depot tabs is seen, so the player meets one depot
        // tab and not both.
        var (isNewDepot, data) = (Common.m_Configs.GetConfig().openNewPetDepot, DataManager.Instance);
        m_Ctrl.tabWarehouse.SetActiveEx(!isNewDepot);
        m_Ctrl.tabNewWarehouse.SetActiveEx(isNewDepot);
        Now.On(EventManager.OnMessageHead, OnMessageHead);
        // The mode is worked out when the tab is turned on, not here, so a change in NewPetManual
        // is taken up at the next turn. Handlers are bound before isOn is set below, so that the
        // first tab can already reach SetScreenMode.
        Bind(m_Ctrl.tabPet, () => data.NewPetManual() ? EUIPetMode.newPet : EUIPetMode.Pet);
        Bind(m_Ctrl.tabWarehouse, () => EUIPetMode.Warehouse);
        Bind(m_Ctrl.tabNewWarehouse, () => EUIPetMode.NewWarehouse);
        Bind(m_Ctrl.tabManual, () => data.NewPetManual() ? EUIPetMode.NewManual : EUIPetMode.Manual);
        Bind(m_Ctrl.tabHuishou, () => EUIPetMode.HuiShou);

        var mode = m_Param?.mode ?? EUIPetMode.Pet;
        // Callers ask for Pet, Warehouse or Manual, and the newer variant is found from the
        // settings. With Warehouse and openNewPetDepot true, tabNewWarehouse is turned on and its
        // binding asks for NewWarehouse.
        m_Ctrl.tabPet.isOn = mode == EUIPetMode.Pet;
        m_Ctrl.tabWarehouse.isOn = mode == EUIPetMode.Warehouse && !isNewDepot;
        m_Ctrl.tabNewWarehouse.isOn = mode == EUIPetMode.Warehouse && isNewDepot;
        m_Ctrl.tabManual.isOn = mode == EUIPetMode.Manual;
        Life.Roles(HeadType.pet);
    }

    public void SetScreenMode(EUIPetMode mode)
    {
        IsDepotShown = mode is EUIPetMode.Warehouse or EUIPetMode.NewWarehouse;
        m_Ctrl.boxCtrl.SetActiveEx(mode == EUIPetMode.Pet);
        m_Ctrl.newboxCtrl.SetActiveEx(mode == EUIPetMode.newPet);
        // This rests on the order of EUIPetMode: the modes that call Handover must be declared
        // before Manual, or the base page would be hidden while it is in use. Mind this when
        // adding a mode.
        m_Ctrl.baseCtrl.SetActiveEx(mode < EUIPetMode.Manual);
        m_Ctrl.petRespotiCtrl.SetActiveEx(mode == EUIPetMode.Warehouse);
        m_Ctrl.petNewRespotiCtrl.SetActiveEx(mode == EUIPetMode.NewWarehouse);
        m_Ctrl.petMapCtrl.SetActiveEx(mode == EUIPetMode.Manual);
        m_Ctrl.petNewMapCtrl.SetActiveEx(mode == EUIPetMode.NewManual);
        m_Ctrl.huiShouCtrl.SetActiveEx(mode == EUIPetMode.HuiShou);
        switch (mode)
        {
            case EUIPetMode.Pet:
                // The role is given only at creation, since OnMessageHead keeps an existing page
                // up to date. If no page could be made the field stays null, and the next visit
                // tries again.
                if (petBoxScreen == null)
                    (petBoxScreen = CreateSubScreen<UIPetBoxScreen>(m_Ctrl.boxCtrl, null))?.SetRid(Shown);
                Handover(HandoverType.Base, isNew: false);
                break;
            case EUIPetMode.newPet:
                if (newBoxScreen == null)
                    (newBoxScreen = CreateSubScreen<UIPetNewBoxScreen>(m_Ctrl.newboxCtrl, null))?.SetRid(Shown);
                Handover(HandoverType.Base, isNew: false);
                break;
            case EUIPetMode.Warehouse:
                if (petRespotiScreen == null)
                    petRespotiScreen = CreateSubScreen<UIPetRespotiScreen>(m_Ctrl.petRespotiCtrl,
                        new UIPetRespotiScreenParameter(EUIBagRespotiMode.Private, Shown));
                else
                    petRespotiScreen.SetP();
                EnterDepot(isNew: false);
                break;
            case EUIPetMode.NewWarehouse:
                if (petNewRespotiScreen == null)
                    petNewRespotiScreen = CreateSubScreen<UIPetNewRespotiScreen>(m_Ctrl.petNewRespotiCtrl,
                        new UIPetRespotiScreenParameter(EUIBagRespotiMode.Private, Shown));
                else
                    petNewRespotiScreen.SetP();
                EnterDepot(isNew: true);
                break;
            case EUIPetMode.Manual:
                petMapScreen ??= CreateSubScreen<UIPetMapScreen>(m_Ctrl.petMapCtrl, new UIPetMapScreenParameter(PetId, Shown));
                break;
            case EUIPetMode.NewManual:
                newMapScreen ??= CreateSubScreen<UIPetNewMapScreen>(m_Ctrl.petNewMapCtrl, new UIPetNewMapScreenParameter(PetId, Shown));
                break;
            // A window may lack this control; then the case doesn't match and no page is made.
            case EUIPetMode.HuiShou when m_Ctrl.huiShouCtrl != null:
                if (huiShouScreen == null)
                {
                    huiShouScreen = CreateSubScreen<UIPetHuiShouScreen>(m_Ctrl.huiShouCtrl, new UIPetHuiShouScreenParameter(Shown));
                }
                else
                {
                    // A return to the bin starts again at page 1, so the field and the request
                    // must agree.
                    huiShouScreen.page = 1;
                    huiShouScreen.GetHuiShouPet(1, RecycledPerPage);
                }

                break;
        }
    }

    /// <summary>
    /// The tab may be missing, as tabHuishou can be, in which case null is passed on as the event.
    /// </summary>
    private void Bind(Tab? tab, Func<EUIPetMode> mode) => Now.WhenOn(tab?.onValueChanged, () => SetScreenMode(mode()));

    private void EnterDepot(bool isNew)
    {
        Handover(HandoverType.Warehouse, isNew);
        // An open UIPetWarehouseScreen takes its isNew from this message, and by it chooses which
        // depot requests to send. Handover comes first, so the base page has been asked for by
        // then.
        EventManager.OnIsNewRespotiMode.BroadcastMessage(isNew);
    }

    private void Handover(HandoverType side, bool isNew)
    {
        // Whichever mode needs the base page first makes it. The chosen pet is therefore set once,
        // before the role is, and later changes of tab don't bring it back.
        if (baseScreen == null && (baseScreen = CreateSubScreen<UIPetBaseScreen>(m_Ctrl.baseCtrl, null)) is { } page)
        {
            page.Pet = m_Param?.Chosen;
            page.SetRole(Shown);
        }

        baseScreen?.Handover(side, isNew);
    }

    private void OnMessageHead(long rid, Node point, HeadType type)
    {
        if (type != HeadType.pet)
            return;
        // Shown is set before the pages are told, and also serves those not made yet.
        Shown = MultiDataMgr<Role>.GetEx(rid);
        baseScreen?.SetRole(Shown);
        newBoxScreen?.SetRid(Shown);
        petRespotiScreen?.SetRole(Shown);
        petNewRespotiScreen?.SetRole(Shown);
        petBoxScreen?.SetRid(Shown);
        petMapScreen?.SetRole(Shown);
        newMapScreen?.SetRole(Shown);
        huiShouScreen?.SetRole(Shown);
    }
}
