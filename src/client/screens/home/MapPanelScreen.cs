namespace Client;

public class MapPanelCtrl : UISubCtrlBase
{
    public Label txtMapName, txtMapPos;
    public ButtonBase btnOpen, btnSmallMap;
    public Node smallMap;
    public ButtonBase btnAdd, btnSub;
    public RawImage raw;
}

/// <summary>Where the role is, and a small map that unfolds.</summary>
public class MapPanelScreen(UISubCtrlBase control, ScreenParameter? p) : Page<MapPanelCtrl, ScreenParameter>(control, p)
{
    private int mapId, mapX, mapY;

    private static MapLogic.MapInfo? Map => Singleton<MapLogic>.Instance.m_CurMapInfo;

    protected override void Open()
    {
        Now.Own(CameraMgr.Instance.closeMiniMapCam);
        Now.Opens<UIMapTransferScreen>(m_Ctrl.btnOpen);
        Now.On(m_Ctrl.btnSmallMap.Clicked, Fold);
        Now.On(m_Ctrl.btnAdd.Clicked, MiniMapManager.Instance.SubField);
        Now.On(m_Ctrl.btnSub.Clicked, MiniMapManager.Instance.AddField);
        m_Ctrl.smallMap.Active = false;
        Now.Own(Scheduler.Get(CoroutineMgr.Instance, -1, 0.5f, ShowPlace).StartScheduler());
        Now.On(EventManager.OnMapDrawOk, _ => ShowName());
        ShowName();
    }

    private void ShowName() => m_Ctrl.txtMapName.Text = Map?.mapName ?? "";

    private void Fold()
    {
        m_Ctrl.smallMap.Active = !m_Ctrl.smallMap.Active;
        if (m_Ctrl.smallMap.Active)
            MiniMapManager.Instance.SetRawImage(m_Ctrl.raw);
        CameraMgr.Instance.SwicthMode(m_Ctrl.smallMap.Active ? CameraMode.MiniMap : CameraMode.Main);
    }

    private void ShowPlace()
    {
        m_Ctrl.btnOpen.Interactable = ModuleManager.Instance.IsModuleEnable(ModuleType.Transfer);
        if (Singleton<Role>.Instance.roleAttr.nowPos is not { } at || Map is not { } map)
            return;
        var now = ((int)map.mapId, (int)at.x, (int)at.y);
        if (now == (mapId, mapX, mapY))
            return;
        (mapId, mapX, mapY) = now;
        m_Ctrl.txtMapPos.Text = $"{mapId}:{mapX},{mapY}";
    }
}
