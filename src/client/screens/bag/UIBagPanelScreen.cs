/*
 * Switches between the bag, the two depots and the recipe book, and hands them the role to show.
 * Open connects the tabs and turns one on, which leads to SetScreenMode; that shows the controls
 * of the mode and makes its pages on first use. The pages are then kept until the next Open. A
 * click on a role's head reaches OnMessageHead, which passes the new role to the pages made so
 * far, hidden ones included.
 */
namespace Client;

public enum EUIBagMode { Bag, Repository, ItemMap, OldRepository }
public record UIBagPanelScreenParam(EUIBagMode mode) : ScreenParameter;

public class UIBagPanelCtrl : UICtrlBase
{
    public Tab tabBag, tabRepository, tabOldfRepository, tabMap;
    public UIBagBaseCtrl baseCtrl;
    public UIBagBoxCtrl boxCtrl;
    public UIBagRespotiCtrl respotiCtrl;
    public UIBagOldRespotiCtrl oldRespotiCtrl;
    public UIBagMapCtrl mapCtrl;
    public Label txtChangku;
}

/// <summary>What a role has: worn, in its bag, in its depots, and what it could make. The panel beside it chooses the role.</summary>
public partial class UIBagPanelScreen() : Screen<UIBagPanelCtrl, UIBagPanelScreenParam>(UIConst.UIBagPanel)
{
    private UIBagBaseScreen? baseScreen;
    private UIBagRespotiScreen? respotiScreen;
    private UIBagOldRespotiScreen? oldRespotiScreen;
    private UIBagMapScreen? mapScreen;

    /// <summary>
    /// UIBagBoxScreen reads this to decide whether its things are for use or for depositing.
    /// </summary>
    public EUIBagMode mode { get; private set; }

    /// <summary>What leaves the bag or comes into it is seen beside it.</summary>
    public bool IsDepotShown => mode is EUIBagMode.Repository or EUIBagMode.OldRepository;

    public UIBagBoxScreen? bagBoxScreen { get; private set; }

    protected override void Loaded() => Life.Roles(HeadType.bag);

    protected override void Open()
    {
        // SetScreenMode makes a page only where its field is null, so pages of an earlier opening
        // have to be forgotten first.
        baseScreen = null;
        bagBoxScreen = null;
        respotiScreen = null;
        oldRespotiScreen = null;
        mapScreen = null;
        var settings = Common.m_Configs.GetConfig();
        var tabs = new Dictionary<EUIBagMode, Tab>
        {
            [EUIBagMode.Bag] = m_Ctrl.tabBag,
            [EUIBagMode.Repository] = m_Ctrl.tabRepository,
            [EUIBagMode.OldRepository] = m_Ctrl.tabOldfRepository,
            [EUIBagMode.ItemMap] = m_Ctrl.tabMap,
        };
        Now.On(EventManager.OnMessageHead, OnMessageHead);
        foreach (var (opened, tab) in tabs)
            Now.WhenOn(tab.onValueChanged, () => SetScreenMode(opened));

        m_Ctrl.tabRepository.SetActiveEx(settings.newItemDepotOpen);
        m_Ctrl.tabOldfRepository.SetActiveEx(settings.oldItemDepotOpen);
        m_Ctrl.txtChangku.SetActiveEx(settings.newItemDepotOpen);
        // The tab is called the new depot only while the old one is open beside it; alone it is
        // simply the depot.
        m_Ctrl.txtChangku.Text = Text(settings is { newItemDepotOpen: true, oldItemDepotOpen: true } ? TextId.NewDepot : TextId.Depot);
        // Comes last because turning the tab on is what calls SetScreenMode, and the handlers
        // above must be there to hear it. Without a parameter the bag opens.
        tabs[m_Param?.mode ?? EUIBagMode.Bag].isOn = true;
    }

    public void SetScreenMode(EUIBagMode chosen)
    {
        // Set before the bag is given its role below, as drawing its places reads the mode.
        mode = chosen;
        m_Ctrl.mapCtrl.SetActiveEx(mode == EUIBagMode.ItemMap);
        m_Ctrl.baseCtrl.SetActiveEx(mode == EUIBagMode.Bag);
        m_Ctrl.boxCtrl.SetActiveEx(mode != EUIBagMode.ItemMap);
        m_Ctrl.respotiCtrl.SetActiveEx(mode == EUIBagMode.Repository);
        m_Ctrl.oldRespotiCtrl.SetActiveEx(mode == EUIBagMode.OldRepository);
        // The bag stands beside both depots as well, so it is made for three of the four modes.
        // SetRole runs at each switch, even for the same role: the places are redrawn for the new
        // mode, and what was picked or marked is let go.
        if (mode != EUIBagMode.ItemMap)
            (bagBoxScreen ??= CreateSubScreen<UIBagBoxScreen>(m_Ctrl.boxCtrl, null))?.SetRole(Shown);
        switch (mode)
        {
            case EUIBagMode.Bag:
                (baseScreen ??= CreateSubScreen<UIBagBaseScreen>(m_Ctrl.baseCtrl, null))?.SetRole(Shown);
                break;
            // A new page gets the role through its parameter; one that exists already is told by
            // SetRole in the next case.
            case EUIBagMode.Repository when respotiScreen == null:
                respotiScreen = CreateSubScreen<UIBagRespotiScreen>(m_Ctrl.respotiCtrl,
                    new UIBagRespotiScreenParam(EUIBagRespotiMode.Private, Shown));
                break;
            case EUIBagMode.Repository:
                respotiScreen.SetRole(Shown);
                break;
            case EUIBagMode.OldRepository when oldRespotiScreen == null:
                oldRespotiScreen = CreateSubScreen<UIBagOldRespotiScreen>(m_Ctrl.oldRespotiCtrl,
                    new UIBagOldRespotiScreenParam(EUIBagRespotiMode.Private, Shown));
                break;
            case EUIBagMode.OldRepository:
                oldRespotiScreen.SetRole(Shown);
                break;
            case EUIBagMode.ItemMap:
                // Needs no SetRole on a later visit: OnMessageHead has kept an existing page at
                // the current role.
                mapScreen ??= CreateSubScreen<UIBagMapScreen>(m_Ctrl.mapCtrl, new UIBagMapScreenParameter(Shown));
                break;
        }
    }

    public void OnMessageHead(long rid, Node obj, HeadType type)
    {
        // Heads of other lists use the same event. The role already shown is passed over, which
        // keeps what is picked or marked in the bag.
        if (type != HeadType.bag || rid == ShownRid)
            return;
        // Pages not made yet are skipped below and get this role when their tab is first opened.
        Shown = MultiDataMgr<Role>.GetEx(rid);
        bagBoxScreen?.SetRole(Shown);
        baseScreen?.SetRole(Shown);
        respotiScreen?.SetRole(Shown);
        mapScreen?.SetRole(Shown);
        oldRespotiScreen?.SetRole(Shown);
    }
}

/// <summary>What one edition adds: marks of its own, and arrows at both ends of the things.</summary>
public class UIBagPanel_qe : Component { public UIImgHuanPi_qe huanPi_Qe; public Node up, down; }
