/*
 * Toggles between the map in the corner and the large one: each click flips m_isShow, copies it to
 * IsMapLarge, and then makes the map picture, camera mode, visible nodes and button sprite agree
 * with it.
 */
namespace Client;

/// <summary>On the button that leads from the map in the corner to a large one, and back.</summary>
public class MapChangeEvent : Component
{
    public Node m_MapBorder, m_MiniMapGo;

    private bool m_isShow;

    private static MainLogic Main => Singleton<MainLogic>.Instance;

    public void OnChangeMap()
    {
        m_isShow = Main.IsMapLarge = !m_isShow;
        var large = m_isShow ? m_MiniMapGo.AllDown<RawImage>()[0] : null;
        if (large != null)
            MiniMapManager.Instance.SetRawImage(large);
        MiniMapManager.Instance.WriteFor(large);
        CameraMgr.Instance.SwicthMode(Main.isOpenMiniMap ? CameraMode.MiniMap : CameraMode.Main);
        m_MapBorder.Active = !m_isShow;
        m_MiniMapGo.Active = m_isShow;
        Node.Get<Image>()!.Sprite = UITool.FromAtlas("uispr_uihome", m_isShow ? "mapSmall" : "mapBig");
    }

    protected override void OnCreated() => Node.Get<Button>()!.Clicked.Add(OnChangeMap);

    protected override void OnStarted()
    {
        // A new component starts with m_isShow false, so a single toggle brings back a large map.
        if (Main.IsMapLarge)
            OnChangeMap();
    }
}
