namespace Client;

/// <summary>What several say at once: the last words stay with their speaker, and those before them rise.</summary>
internal sealed class BubblesApart
{
    private readonly PlatesApart _places = new(furthest: 3, areBubbles: true);
    private readonly List<Node> _saying = [];

    public void Put(Dictionary<Node, Node>.ValueCollection bubbles, float pixelsPerUnit)
    {
        _saying.Clear();
        foreach (var bubble in bubbles)
            if (bubble.Alive() && bubble.Active)
                _saying.Add(bubble);
        if (_saying.Count == 0)
            return;
        _saying.Sort(static (a, b) => b.Index.CompareTo(a.Index));
        _places.Begin();
        foreach (var bubble in _saying)
            _places.Put(bubble, up: true, pixelsPerUnit);
    }

    public void Forget(Node bubble) => _places.Forget(bubble);
    public void Clear() => _places.Clear();
}

/// <summary>Plates that would cover each other give way, each to those that were put before it.</summary>
internal sealed class PlatesApart(float furthest, bool areBubbles)
{
    private const float SecondsApart = 0.15f;

    private readonly Dictionary<Node, NameSpot> _spots = [];
    private readonly NameField _field = new();

    /// <summary>Where nothing is to be seen.</summary>
    public readonly List<(Vector2 Low, Vector2 High)> Hidden = [];

    public void Begin() => _field.Clear();
    public void Forget(Node plate) => _spots.Remove(plate);
    public void Clear() => _spots.Clear();

    /// <summary>Whether one of those that were put so far lies there.</summary>
    public bool IsTaken(Rect area) =>
        _field.Under(new(area.X + area.Width / 2, area.Y + area.Height / 2), new(area.Width, area.Height)) != null;

    public void Put(Node? plate, bool up, float pixelsPerUnit, float grown = 1)
    {
        if (!plate.Alive() || !plate.ActiveInTree)
            return;
        if (!_spots.TryGetValue(plate, out var spot))
            _spots[plate] = spot = new(plate.Down<Label>()!, areBubbles ? plate.Box : null, plate.Get<Opacity>());
        if (plate.Position != spot.Put)
            spot.Usual = plate.Position;
        spot.Measure(pixelsPerUnit, grown);

        var (low, high) = plate.Box!.Corners;
        var middle = (low + high) / 2 + new Vector2(spot.Usual.X - plate.Position.X, spot.Usual.Y - plate.Position.Y);
        spot.Middle = middle;
        while (Math.Abs(spot.Middle.Y - middle.Y) < furthest && _field.Under(spot.Middle, spot.Size) is { } other)
            spot.Middle.Y = other.Middle.Y + (up ? 1 : -1) * (other.Size.Y + spot.Size.Y) / 2;
        _field.Add(spot);

        // It glides there, for people pass each other all the time.
        var aside = spot.Middle.Y - middle.Y;
        spot.Aside = spot.Aside is { } before ? before + (aside - before) * Math.Min(1, Clock.Delta / SecondsApart) : aside;
        plate.Position = spot.Put = spot.Usual + new Vector3(0, spot.Aside.Value, 0);
        spot.HideIn(Hidden);
    }
}

/// <summary>The usual place of a name, or of a bubble with its box, where it was put last, and how far it stands aside.</summary>
internal sealed class NameSpot(Label label, Box? bubble, Opacity? veil)
{
    private const float Touch = 0.01f;
    private static readonly Vector2 _tail = new(4, 12);

    private readonly float _opacity = veil?.Value ?? 1;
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

    public void HideIn(List<(Vector2 Low, Vector2 High)> areas)
    {
        if (veil == null)
            return;
        veil.Value = _opacity;
        foreach (var (low, high) in areas)
        {
            var (gap, room) = (Vector2.Abs((low + high) / 2 - Middle), (high - low + Size) / 2);
            if (gap.X < room.X && gap.Y < room.Y)
                veil.Value = 0;
        }
    }

    public bool Overlaps(Vector2 middle, Vector2 size)
    {
        var (gap, room) = (Vector2.Abs(middle - Middle), (size + Size) / 2);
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
        var (left, bottom, right, top) = Covered(spot.Middle, spot.Size);
        for (var x = left; x <= right; x++)
            for (var y = bottom; y <= top; y++)
                Cell(x, y).Add(spot);
    }

    /// <summary>One that lies where another would.</summary>
    public NameSpot? Under(Vector2 middle, Vector2 size)
    {
        var (left, bottom, right, top) = Covered(middle, size);
        for (var x = left; x <= right; x++)
            for (var y = bottom; y <= top; y++)
                foreach (var other in Cell(x, y))
                    if (other.Overlaps(middle, size))
                        return other;
        return null;
    }

    private static (int Left, int Bottom, int Right, int Top) Covered(Vector2 middle, Vector2 size)
    {
        var (low, high) = ((middle - size / 2) / _cell, (middle + size / 2) / _cell);
        return ((int)MathF.Floor(low.X), (int)MathF.Floor(low.Y), (int)MathF.Floor(high.X), (int)MathF.Floor(high.Y));
    }

    private List<NameSpot> Cell(int x, int y) => _cells[(x * 31 + y) & (Lists - 1)];
}
