namespace Client;

// Names of people who stand close together move apart, and so does what they say, or nobody could read it.
public partial class RoleUIMgr
{
    private const float SecondsApart = 0.15f, Furthest = 1.2f, FurthestSaid = 3;

    private readonly Dictionary<Node, NameSpot> m_nameSpots = [];
    private readonly NameField _field = new(), _said = new();
    private readonly List<Node> _saying = [];

    protected override void OnAfterFrame()
    {
        if (!m_Canvas.Node.ActiveInTree)
            return;

        // The player's own name stays, people of the map give way to it, and other players to all.
        _field.Clear();
        var own = Singleton<MainLogic>.Instance.m_MainRoleScript is { } me && me.Alive() ? m_nameList.GetValueOrDefault(me.Node) : null;
        PutApart(own, up: false);
        foreach (var plate in m_npcNameList.Values)
            PutApart(plate, up: true);
        foreach (var plate in m_nameList.Values)
            if (plate != own)
                PutApart(plate, up: false);

        // The last words stay with their speaker, and those before them rise.
        _said.Clear();
        _saying.Clear();
        foreach (var bubble in m_chatList.Values)
            if (bubble.Alive() && bubble.Active)
                _saying.Add(bubble);
        _saying.Sort(static (a, b) => b.Index.CompareTo(a.Index));
        foreach (var bubble in _saying)
            PutApart(bubble, up: true, _said, FurthestSaid);
    }

    private void PutApart(Node? plate, bool up) => PutApart(plate, up, _field, Furthest);

    private void PutApart(Node? plate, bool up, NameField field, float furthest)
    {
        if (!plate.Alive() || !plate.ActiveInTree)
            return;
        if (!m_nameSpots.TryGetValue(plate, out var spot))
            m_nameSpots[plate] = spot = new(plate.Down<Label>()!, field == _said ? plate.Box : null);
        if (plate.Position != spot.Put)
            spot.Usual = plate.Position;
        spot.Measure(m_Canvas.PixelsPerUnit, field == _field ? MiniMapManager.Instance.Grown(NameSize, m_Canvas.PixelsPerUnit) : 1);

        var (low, high) = plate.Box!.Corners;
        var middle = (low + high) / 2 + new Vector2(spot.Usual.X - plate.Position.X, spot.Usual.Y - plate.Position.Y);
        spot.Middle = middle;
        while (Math.Abs(spot.Middle.Y - middle.Y) < furthest && field.Under(spot) is { } other)
            spot.Middle.Y = other.Middle.Y + (up ? 1 : -1) * (other.Size.Y + spot.Size.Y) / 2;
        field.Add(spot);

        // It glides there, for people pass each other all the time.
        var aside = spot.Middle.Y - middle.Y;
        spot.Aside = spot.Aside is { } before ? before + (aside - before) * Math.Min(1, Clock.Delta / SecondsApart) : aside;
        plate.Position = spot.Put = spot.Usual + new Vector3(0, spot.Aside.Value, 0);
    }
}

/// <summary>The usual place of a name, or of a bubble with its box, where it was put last, and how far it stands aside.</summary>
internal sealed class NameSpot(Label label, Box? bubble)
{
    private const float Touch = 0.01f;
    private static readonly Vector2 _tail = new(4, 12);

    private (string Text, float Grown) _measured;

    public Vector3 Usual, Put;
    public Vector2 Middle;
    public float? Aside;
    public Vector2 Size { get; private set; }

    public void Measure(float pixelsPerUnit, float grown)
    {
        if (_measured == (label.Text, grown))
            return;
        _measured = (label.Text, grown);
        Size = (bubble == null ? label.Preferred : bubble.SizeDelta + _tail) * grown / pixelsPerUnit;
    }

    public bool Overlaps(NameSpot other)
    {
        var (gap, room) = (Vector2.Abs(other.Middle - Middle), (other.Size + Size) / 2);
        return gap.X < room.X - Touch && gap.Y < room.Y - Touch;
    }
}

/// <summary>The names that have their place already, by the cells that they cover: in a crowd only neighbours are compared.</summary>
internal sealed class NameField
{
    private const int Lists = 1024;                                        // cells far from each other share one
    private static readonly Vector2 _cell = new(1, 0.25f);

    private readonly List<NameSpot>[] _cells = [.. Enumerable.Range(0, Lists).Select(_ => new List<NameSpot>())];

    public void Clear()
    {
        foreach (var cell in _cells)
            cell.Clear();
    }

    public void Add(NameSpot spot)
    {
        var (left, bottom, right, top) = Covered(spot);
        for (var x = left; x <= right; x++)
            for (var y = bottom; y <= top; y++)
                Cell(x, y).Add(spot);
    }

    /// <summary>One that lies where this one would.</summary>
    public NameSpot? Under(NameSpot spot)
    {
        var (left, bottom, right, top) = Covered(spot);
        for (var x = left; x <= right; x++)
            for (var y = bottom; y <= top; y++)
                foreach (var other in Cell(x, y))
                    if (other.Overlaps(spot))
                        return other;
        return null;
    }

    private static (int Left, int Bottom, int Right, int Top) Covered(NameSpot spot)
    {
        var (low, high) = ((spot.Middle - spot.Size / 2) / _cell, (spot.Middle + spot.Size / 2) / _cell);
        return ((int)MathF.Floor(low.X), (int)MathF.Floor(low.Y), (int)MathF.Floor(high.X), (int)MathF.Floor(high.Y));
    }

    private List<NameSpot> Cell(int x, int y) => _cells[(x * 31 + y) & (Lists - 1)];
}
