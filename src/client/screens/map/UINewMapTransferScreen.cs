/*
 * Offers destinations on four pages of picture buttons, of which SetMode shows one at a time. Each
 * page is a MapTransferPage that labels its buttons from the transfer table and, on a click,
 * checks the fare through MapItemScreen before it asks the server for the journey.
 */
namespace Client;

/// <summary>On a button: the place that it leads to.</summary>
public class MapBtnType : Component { public int ID; }

public class UINewMapTransferCtrl : UICtrlBase
{
    public ToggleBase tog1, tog2, tog3, tog4;
    public UINewMapTransferItem1Ctrl item1Ctrl;
    public UINewMapTransferItem2Ctrl item2Ctrl;
    public UINewMapTransferItem3Ctrl item3Ctrl;
    public UINewMapTransferItem4Ctrl item4Ctrl;
}

/// <summary>Destinations on pictures of four regions.</summary>
public class UINewMapTransferScreen() : Screen<UINewMapTransferCtrl>(UIConst.UINewMapTransfer)
{
    protected override void Open()
    {
        Now.WhenOn(m_Ctrl.tog1.Changed, () => SetMode(1));
        Now.WhenOn(m_Ctrl.tog2.Changed, () => SetMode(2));
        Now.WhenOn(m_Ctrl.tog3.Changed, () => SetMode(3));
        Now.WhenOn(m_Ctrl.tog4.Changed, () => SetMode(4));
        CreateSubScreen<UINewMapTransferItem1Screen>(m_Ctrl.item1Ctrl, null);
        CreateSubScreen<UINewMapTransferItem2Screen>(m_Ctrl.item2Ctrl, null);
        CreateSubScreen<UINewMapTransferItem3Screen>(m_Ctrl.item3Ctrl, null);
        CreateSubScreen<UINewMapTransferItem4Screen>(m_Ctrl.item4Ctrl, null);
        // Comes last, so that the handlers and the four pages exist when the first page is shown.
        m_Ctrl.tog1.NewIsOn = true;
    }

    /// <summary>
    /// Pages count from 1; any other number than 1 to 4 hides all four.
    /// </summary>
    public void SetMode(int page)
    {
        m_Ctrl.item1Ctrl.SetActiveEx(page == 1);
        m_Ctrl.item2Ctrl.SetActiveEx(page == 2);
        m_Ctrl.item3Ctrl.SetActiveEx(page == 3);
        m_Ctrl.item4Ctrl.SetActiveEx(page == 4);
    }
}

public class UINewMapTransferItemCtrl : UISubCtrlBase { public List<ButtonBase> btns = []; }
public class UINewMapTransferItem1Ctrl : UINewMapTransferItemCtrl;
public class UINewMapTransferItem2Ctrl : UINewMapTransferItemCtrl;
public class UINewMapTransferItem3Ctrl : UINewMapTransferItemCtrl;
public class UINewMapTransferItem4Ctrl : UINewMapTransferItemCtrl;

public class UINewMapTransferItem1Screen : MapTransferPage<UINewMapTransferItem1Ctrl>;
public class UINewMapTransferItem2Screen : MapTransferPage<UINewMapTransferItem2Ctrl>;
public class UINewMapTransferItem3Screen : MapTransferPage<UINewMapTransferItem3Ctrl>;
public class UINewMapTransferItem4Screen : MapTransferPage<UINewMapTransferItem4Ctrl>;

public abstract class MapTransferPage<C> : Page<C>
    where C : UINewMapTransferItemCtrl
{
    /// <summary>
    /// The running timer that ends the wait after a journey; null until the first one.
    /// </summary>
    private Scheduler? scheduler;

    /// <summary>One journey a second.</summary>
    public bool isTran;

    protected override void Open()
    {
        isTran = false;
        // Reads the field only when the page's scope ends, so it stops the latest timer, not the
        // one known now.
        Now.Own(() => scheduler?.StopScheduler());
        foreach (var btn in m_Ctrl.btns)
        {
            var place = btn.Node.Get<MapBtnType>();
            // A button without a place looks up ID 0. Where no row is found, the button keeps the
            // text it has.
            if (Common.m_Configs.GetTransferByID(place?.ID ?? 0) is { } row)
                btn.Node.Down<Label>()!.Text =
                    $"{Text(row.nameId)} {MapItemScreen.FareTo(row)}\n{MapItemScreen.DangerAt(Shown, row)}";
            Now.On(btn.Clicked, () => Go(place));
        }
    }

    private void Go(MapBtnType? place)
    {
        // The order counts: Affords may show a tip, so it is asked last, and clicks during the
        // wait stay silent.
        if (place == null || isTran || !MapItemScreen.Affords(Shown, Common.m_Configs.GetTransferByID(place.ID)))
            return;
        ClientSendProtocolMsg.SendMapTransferTo(place.ID, ShownRid);
        isTran = true;
        // An older timer is stopped first, or it could end the new wait too early. The new one
        // clears isTran after 1 second, whatever the server has answered.
        scheduler?.StopScheduler();
        scheduler = Scheduler.DaleyScheduler(1, () => isTran = false);
    }
}
