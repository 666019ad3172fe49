/*
 * Shows one road tip that is moved about, and one warp marker for each cell of the map.
 * ShowRoadTip starts a timer that FixUpdateEx checks, which then calls HideRoadTip to park the tip
 * for its next use. Warp markers are kept by x and then y, and hiding only switches them off, so
 * InitWarpPoint can bring the same one back.
 */
namespace Client;

// Marks on the ground: where a click leads, and where one leaves the map.
public partial class RoleUIMgr
{
    private const float RoadTipSeconds = 5;
    private const long Glow = 161009, Destination = 161011;
    private static readonly Vector3 _overGround = new(0, 0.36f, 0);

    private readonly Dictionary<int, Dictionary<int, Node>> m_warpPointList = [];
    private Node? m_RoadTip;
    private double m_roadTime;

    public void ShowRoadTip(Vector2 pos)
    {
        if (!m_RoadTip.Alive())
        {
            m_RoadTip = NewMark("RoadTip", Destination, Node);
            m_RoadTip.Down<SpriteView>()!.SortLayer = "Tile";
        }

        m_RoadTip.Position = Singleton<MapLogic>.Instance.MapToWorld(pos.X, pos.Y);
        m_roadTime = Clock.Now + RoadTipSeconds;
    }

    public void HideRoadTip(float delayTime)
    {
        // Zero means that no timer runs. A positive delay only sets a new end and leaves the tip
        // in sight until then.
        m_roadTime = delayTime > 0 ? Clock.Now + delayTime : 0;
        if (delayTime <= 0 && m_RoadTip.Alive())
            m_RoadTip.Position = _parked;
    }

    /// <summary>Its pictures are opened before the first map.</summary>
    public void GetWarpPointObjFromAb() => RoleCharImageMgr.Instance.GetTxtInfo(Glow, isInBattle: false);

    public Node InitWarpPoint(int x, int y)
    {
        if (!m_warpPointList.TryGetValue(x, out var column))
            m_warpPointList[x] = column = [];
        // The edition's own marker is preferred. The built one gives its picture an offset of
        // -0.36, the opposite of the 0.36 by which the marker is raised below.
        if (!column.TryGetValue(y, out var marker) || !marker.Alive())
            column[y] = marker = OfEdition("warppoint", Node) ?? NewMark("WarpPoint", Glow, Node, -_overGround);
        marker.Active = true;
        marker.Position = Singleton<MapLogic>.Instance.MapToWorld(x, y) + _overGround;
        // Each step in y adds 52 and each step in x takes off 100: cell (2, 3) gets 156 - 200 + 50
        // = 6.
        marker.AllDown<SpriteView>().ForEach(view => view.SortOrder = y * 52 - x * 100 + 50);
        return marker;
    }

    public void HideWarpPoint(int x, int y) => m_warpPointList.GetValueOrDefault(x)?.GetValueOrDefault(y).SetActiveEx(false);

    public void ClearAllWarpPoint()
    {
        foreach (var marker in m_warpPointList.Values.SelectMany(column => column.Values))
            marker.Destroy();
        m_warpPointList.Clear();
    }

    private static Node NewMark(string name, long imageId, Node parent, Vector3 offset = default)
    {
        var mark = new Node(name, parent);
        var view = new Node("Picture", mark).Add<SpriteView>();
        view.SortLayer = "Building";
        mark.Add<RoleImageLoop>().Show(view, imageId, offset);
        return mark;
    }
}
