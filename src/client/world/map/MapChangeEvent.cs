namespace Client;

/// <summary>On the button that leads from the map in the corner to a large one, and back.</summary>
public class MapChangeEvent : Component
{
    public Node m_MapBorder, m_MiniMapGo;

    private bool m_isShow, _wasOpen;

    public void OnChangeMap()
    {
        var main = Singleton<MainLogic>.Instance;
        m_isShow = !m_isShow;
        if (m_isShow)
        {
            _wasOpen = main.isOpenMiniMap;
            MiniMapManager.Instance.SetRawImage(m_MiniMapGo.AllDown<RawImage>()[0]);
        }

        main.isOpenMiniMap = m_isShow || _wasOpen;
        CameraMgr.Instance.SwicthMode(main.isOpenMiniMap ? CameraMode.MiniMap : CameraMode.Main);
        m_MapBorder.Active = !m_isShow;
        m_MiniMapGo.Active = m_isShow;
        Node.Get<Image>()!.Sprite = UITool.FromAtlas("uispr_uihome", m_isShow ? "mapSmall" : "mapBig");
    }

    protected override void OnCreated() => Node.Get<Button>()!.Clicked.Add(OnChangeMap);
}
