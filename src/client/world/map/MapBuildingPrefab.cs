namespace Client;

/// <summary>Whatever stands on a cell of the map.</summary>
public class MapBuildingPrefab : Component
{
    /// <summary>Where things wait that must not be seen.</summary>
    public static readonly Vector3 Parked = new(9999, 9999, 0);

    private static readonly (int From, int To)[] _flat =
        [(10681, 10723), (10880, 10889), (10947, 10957), (11423, 11442), (13523, 13633), (14000, 14400)];

    // These are so wide that figures beside them would vanish behind them otherwise.
    private static readonly HashSet<int> _wide =
    [
        15001, 15004, 15005, 15101, 15104, 15105, 15151, 15154, 15155, 15201, 15204, 15205, 15301, 15304, 15305,
        15429, 15432, 15433, 15449, 15452, 15453, 15469, 15472, 15473, 15489, 15492, 15493, 15701, 15704, 15705,
    ];

    private const float OverMe = 0.6f, OverOthers = 0.8f;

    public Vector3 m_Pos;
    public int m_MapId, m_xland, m_yland;
    public SpriteView m_SpriteRender;
    public HitBox m_Collider;

    private readonly List<RoleNormalEvent> _near = [];

    public static Node MakeTemplate()
    {
        var go = Node.Template("MapBuilding");
        var building = go.Add<MapBuildingPrefab>();
        building.m_SpriteRender = go.Add<SpriteView>();
        building.m_Collider = go.Add<HitBox>();
        return go;
    }

    public bool SetSprite(Sprite? sprite, Sprite? light = null, Sprite? wheel = null)
    {
        m_SpriteRender.Sprite = sprite;
        (m_SpriteRender.Light, m_SpriteRender.Wheel) = (light, wheel);
        if (sprite == null)
        {
            Log.Error("地图建筑缺失id:" + m_MapId);
            Node.Position = Parked;
            return false;
        }

        var bounds = sprite.Bounds;
        m_Collider.Size = new(bounds.Width, bounds.Height);
        m_Collider.Offset = new(bounds.X + bounds.Width / 2, bounds.Y + bounds.Height / 2);
        return true;
    }

    public void SetTransparent(float a) => m_SpriteRender.Color = new(1, 1, 1, a);

    /// <summary>A figure came near or left.</summary>
    public void Touch(RoleNormalEvent role, bool isNear)
    {
        if (isNear)
            _near.Add(role);
        else
            _near.Remove(role);
        Fade();
    }

    public bool Hides(RoleNormalEvent role) => role.Depth.Order < m_SpriteRender.SortOrder;

    /// <summary>Lets those be seen whom the building hides.</summary>
    public void Fade()
    {
        var whole = Whole();
        var alpha = 1f;
        foreach (var part in whole)
        {
            foreach (var role in part._near)
            {
                if (part.Hides(role) && !role.isHideRoleImage())
                    alpha = Math.Min(alpha, role.m_Role.isMainRole ? OverMe : OverOthers);
            }
        }

        whole.ForEach(part => part.SetTransparent(alpha));
    }

    /// <summary>Wide buildings are drawn in strips with successive numbers, each on the next cell of their front.</summary>
    private List<MapBuildingPrefab> Whole()
    {
        var whole = new List<MapBuildingPrefab> { this };
        for (var part = Next(this, -1); part != null; part = Next(part, -1))
            whole.Add(part);
        for (var part = Next(this, 1); part != null; part = Next(part, 1))
            whole.Add(part);
        return whole;
    }

    private static MapBuildingPrefab? Next(MapBuildingPrefab part, int step)
    {
        var (x, y) = ((int)part.m_Pos.X, (int)part.m_Pos.Y);
        return At(x, y + step) ?? At(x + step, y);

        MapBuildingPrefab? At(int u, int v) =>
            Singleton<MapLogic>.Instance.m_BuildingGameObject.GetValueOrDefault(u)?.GetValueOrDefault(v) is { } other
                && other.m_MapId == part.m_MapId + step ? other : null;
    }

    /// <summary>Lies on the ground, so that figures walk over it.</summary>
    public bool isTileBuilding() => m_MapId < 9940 || _flat.Any(range => m_MapId >= range.From && m_MapId <= range.To);

    public void SetOrder()
    {
        // What lies on the ground hides nobody and belongs to the picture of the ground.
        var isFlat = isTileBuilding();
        m_Collider.Enabled = !isFlat;
        Node.Layer = Layers.Index(isFlat ? "Default" : "Role");

        var weight = _wide.Contains(m_MapId) ? 5 : 50;
        (m_SpriteRender.SortLayer, m_SpriteRender.SortOrder) = isFlat ? ("Tile", (int)m_Pos.Y)
            : ("Building", -(int)(100 * m_Pos.X - weight * m_Pos.Y));
    }
}
