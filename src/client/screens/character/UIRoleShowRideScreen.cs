/*
 * Fills a mount page that works through its shared base: one layout holds the kinds, the other the
 * rides, each with its own cell type. A click on a cell calls Pick, and a chosen ride comes back
 * to Choose, which passes it on as an event.
 */
namespace Client;

public class UIRoleShowRideCtrl : RidesCtrl
{
    public ToggleBase togHas;
    public ReuseLayout itemReuseLayout, itemDetailReuseLayout;

    public override ToggleBase Own => togHas;
    public override ReuseLayout Kinds => itemReuseLayout;
    public override ReuseLayout Rides => itemDetailReuseLayout;
}

/// <summary>The mounts there are. A click shows the role on one.</summary>
public class UIRoleShowRideScreen()
    : RidesPage<UIRoleShowRideCtrl, ScreenParameter>(typeof(UIRoleShowRideItemScreen), typeof(UIRoleShowRideItemDetailScreen)), IOfRole
{
    protected override void Open()
    {
        base.Open();
        // Another role being shown takes the mark off, so the list doesn't go on pointing at a
        // ride chosen for the role before.
        Now.On(EventManager.OnShowRole, Unmark);
    }

    /// <summary>
    /// Nothing is sent to the server and no role is changed here; showing the ride is left to those
    /// who listen.
    /// </summary>
    protected override void Choose(RideDefine ride) => EventManager.OnSelectShowRide.BroadcastMessage(ride);
}

public class UIRoleShowRideItemCtrl : UISubCtrlBase { public ButtonBase btn; public Image select, imgIcon; public Label txt; }

public class UIRoleShowRideItemScreen : Cell<UIRoleShowRideItemCtrl, PetDataDefine>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        m_Ctrl.txt.Text = Text(Row.GroupName);
        m_Ctrl.imgIcon.Sprite = UITool.GetPetGroupIcon($"{Row.ImageID}");
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);
}

public class UIRoleShowRideItemDetailCtrl : RideCellCtrl
{
    public CommonPetCtrl petCtrl;
    public ButtonBase imgBg;
    public Image select;
}

public class UIRoleShowRideItemDetailScreen : RideCell<UIRoleShowRideItemDetailCtrl>
{
    protected override void Fill()
    {
        base.Fill();
        Now.On(m_Ctrl.imgBg.Clicked, Pick);
        m_Ctrl.petCtrl.Use<CommonPetScreen>().PetHeadImage(Row.Ride.ID);
    }

    public override void Mark(bool chosen) => m_Ctrl.select.SetActiveEx(chosen);
}
