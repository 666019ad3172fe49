namespace Client;

/// <summary>One side of a figure on the map, such as its walk or its name, with the state that belongs to it.</summary>
public abstract class FigurePart(RoleNormalEvent figure)
{
    protected static Role Me => Singleton<Role>.Instance;
    protected static MapLogic Map => Singleton<MapLogic>.Instance;
    protected static MainLogic Main => Singleton<MainLogic>.Instance;

    protected RoleNormalEvent Figure => figure;
    protected Node Node => figure.Node;
    protected RoleAttr Record => figure.m_Role.roleAttr;
    protected bool IsMine => figure.m_Role.isMainRole;

    protected static RoleAttr.RolePos Cell(long x, long y) => new() { x = x, y = y, z = 0 };
    protected static RoleAttr.RolePos Cell(Vector2 at) => Cell((long)at.X, (long)at.Y);

    /// <summary>Plates wait far off the screen until they are placed.</summary>
    protected static void Park(Node? plate)
    {
        if (plate.Alive())
            plate.Position = MapBuildingPrefab.Parked;
    }

    protected static Node? Parked(Node? plate)
    {
        Park(plate);
        return plate;
    }
}
