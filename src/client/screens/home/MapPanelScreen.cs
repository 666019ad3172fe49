/*
 * Shows the map's name and the role's position, with a small map that folds away. A scheduler
 * started in Open calls ShowPlace, which writes the position through ShowNumbers and, if that
 * succeeds, lets Picture renew the still picture shown while the map is folded. Whether it is
 * unfolded is kept in MainLogic, and where the last picture was taken in MiniMapManager, so both
 * outlast this page.
 */
namespace Client;

public class MapPanelCtrl : UISubCtrlBase
{
    public Label txtMapName, txtMapPos;
    public ButtonBase btnOpen, btnSmallMap;
    public Node smallMap;
    public ButtonBase btnAdd, btnSub;
    public RawImage raw;
    [Optional] public RawImage? place;
}

/// <summary>Where the role is, and a small map that unfolds.</summary>
public class MapPanelScreen : Page<MapPanelCtrl>
{
    /// <summary>
    /// With the last picture at 10,10, a role at 11,11 is about 1.4 away and keeps it; at 12,10 the
    /// distance is 2, no longer below the limit, and a new one is taken.
    /// </summary>
    private const int TilesToPicture = 2;

    private int mapId, mapX, mapY;

    private static MainLogic Main => Singleton<MainLogic>.Instance;
    private static MapLogic.MapInfo? Map => Singleton<MapLogic>.Instance.m_CurMapInfo;

    protected override void Open()
    {
        Now.Own(CameraMgr.Instance.closeMiniMapCam);
        Now.Opens<UIMapTransferScreen>(m_Ctrl.btnOpen);
        Now.On(m_Ctrl.btnSmallMap.Clicked, () => Unfold(!m_Ctrl.smallMap.Active));
        Now.On(m_Ctrl.btnAdd.Clicked, MiniMapManager.Instance.SubField);
        Now.On(m_Ctrl.btnSub.Clicked, MiniMapManager.Instance.AddField);
        Unfold(Main.IsMapUnfolded);
        Now.Own(Scheduler.Get(CoroutineMgr.Instance, -1, 0.5f, ShowPlace).StartScheduler());
        Now.On(EventManager.OnMapDrawOk, _ =>
        {
            ShowName();
            ShowNumbers();
            // Forgets where the last picture was taken, so that Picture finds the role far from it
            // and takes one of the newly drawn map.
            MiniMapManager.Instance.Pictured = default;
        });
        ShowName();
        // A picture of this very map can be shown at once. Without a current map the comparison
        // with null is false and the image is left alone.
        if (m_Ctrl.place is { } place && MiniMapManager.Instance.Pictured.Z == Map?.mapId)
        {
            MiniMapManager.Instance.SetRawImage(place);
            place.SetActiveEx(true);
        }
    }

    private void ShowName() => m_Ctrl.txtMapName.Text = Map?.mapName ?? "";

    private void Unfold(bool isOpen)
    {
        m_Ctrl.smallMap.Active = Main.IsMapUnfolded = isOpen;
        if (isOpen)
            MiniMapManager.Instance.SetRawImage(m_Ctrl.raw);
        CameraMgr.Instance.SwicthMode(Main.isOpenMiniMap ? CameraMode.MiniMap : CameraMode.Main);
    }

    /// <summary>Folded, the map is a still picture of the place, taken anew as the role goes on.</summary>
    private void Picture()
    {
        var (here, map) = (new Vector3(mapX, mapY, mapId), MiniMapManager.Instance);
        // A picture that is not yet visible is taken whatever the distance, since the distance
        // counts only while the node is active.
        if (m_Ctrl.place is not { } place || m_Ctrl.smallMap.Active || StateMachine.Instance.CurrentState is not Gaming
            || place.Node.Active && Vector3.Distance(here, map.Pictured) < TilesToPicture)
            return;
        CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, map.TakePicture(place, here));
    }

    private void ShowPlace()
    {
        m_Ctrl.btnOpen.Interactable = ModuleManager.Instance.IsModuleEnable(ModuleType.Transfer);
        // ShowNumbers must run first, as Picture works with the mapX, mapY and mapId it stores. It
        // returns true for an unchanged position as well.
        if (ShowNumbers())
            Picture();
    }

    private bool ShowNumbers()
    {
        // Whoever is taken elsewhere has his new place before the map is there.
        if (Shown.roleAttr.nowPos is not { } at || Map is not { } map || map.mapId != Shown.roleAttr.map)
            return false;
        // The casts cut off fractions, so moving from 12.2 to 12.9 leaves the label untouched. On
        // map 5 at 12.9 and 30.1 it reads 5:12,30.
        var now = ((int)map.mapId, (int)at.x, (int)at.y);
        if (now != (mapId, mapX, mapY))
        {
            (mapId, mapX, mapY) = now;
            m_Ctrl.txtMapPos.Text = $"{mapId}:{mapX},{mapY}";
        }

        return true;
    }
}
