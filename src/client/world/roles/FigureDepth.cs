namespace Client;

/// <summary>What of the map a figure hides, and which houses become transparent because they hide it.</summary>
public class FigureDepth(RoleNormalEvent figure) : FigurePart(figure)
{
    private const float Mine = 0.6f;

    private readonly List<MapBuildingPrefab> _buildings = [];

    /// <summary>Where the figure stands in the order of drawing.</summary>
    public int Order { get; private set; }

    public void Update()
    {
        Order = Map.GetSortingOrder(Figure) + (IsMine ? 1 : 0);            // players see themselves among those on the same cell
        Figure.SetOrderLayer();
        foreach (var building in _buildings)
            building.Fade();
        ShowThrough();
    }

    /// <summary>Players see more of themselves behind a tree than of others.</summary>
    private void ShowThrough() =>
        Figure.m_SortingGroup.Through = IsMine && _buildings.Exists(building => building.Hides(Figure)) ? Mine : 0;

    /// <summary>Whether the figure makes houses transparent that hide it.</summary>
    public void SetBody()
    {
        var isOn = Common.m_Configs.GetConfig().openBuildingTransparent;
        if (Node.Get<Collider2DHelper>() is not { } helper)
            return;
        helper.Enabled = isOn;
        helper.collider2D.Enabled = isOn;
        helper.collider2D.Moves = isOn && Record.roleType != (long)RoleType.NPC;
    }

    public void Listen()
    {
        if (Node.Get<Collider2DHelper>()?.collider2D is not { } body)
            return;
        body.Touched.Add(other => Meet(other.Node.Get<MapBuildingPrefab>(), true));
        body.Parted.Add(other => Meet(other.Node.Get<MapBuildingPrefab>(), false));
    }

    private void Meet(MapBuildingPrefab? building, bool isNear)
    {
        if (building == null)
            return;
        if (isNear)
            _buildings.Add(building);
        else
            _buildings.Remove(building);
        building.Touch(Figure, isNear);
        ShowThrough();
    }
}
