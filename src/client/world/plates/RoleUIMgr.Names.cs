namespace Client;

// Names of people who stand close together move apart, or nobody could read them.
public partial class RoleUIMgr
{
    private const float SecondsApart = 0.15f, Furthest = 1.2f;

    private readonly Dictionary<Node, Spot> m_nameSpots = [];

    /// <summary>A name's usual place, where it was put last, and how far it stands aside.</summary>
    private sealed class Spot(Label label)
    {
        private string? _measured;

        public Vector3 Usual, Put;
        public float? Aside;
        public Vector2 Size { get; private set; }

        public void Measure(float pixelsPerUnit)
        {
            if (_measured == label.Text)
                return;
            _measured = label.Text;
            Size = label.Preferred / pixelsPerUnit;
        }
    }

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        if (!m_Canvas.Node.ActiveInTree)
            return;

        // The player's own name stays, people of the map give way to it, and other players to all.
        var own = Singleton<MainLogic>.Instance.m_MainRoleScript;
        var names = m_npcNameList.Select(name => (Plate: name.Value, Up: true, Rank: 1))
            .Concat(m_nameList.Select(name => (Plate: name.Value, Up: false, Rank: own.Alive() && name.Key == own.Node ? 0 : 2)))
            .Where(name => name.Plate.Alive() && name.Plate.ActiveInTree).OrderBy(name => name.Rank);
        var taken = new List<(Vector2 Middle, Vector2 Size)>();
        foreach (var (plate, up, _) in names)
            PutApart(plate, up, taken);
        foreach (var gone in m_nameSpots.Keys.Where(plate => !plate.Alive()).ToList())
            m_nameSpots.Remove(gone);
    }

    private void PutApart(Node plate, bool up, List<(Vector2 Middle, Vector2 Size)> taken)
    {
        if (!m_nameSpots.TryGetValue(plate, out var spot))
            m_nameSpots[plate] = spot = new(plate.Down<Label>()!);
        if (plate.Position != spot.Put)
            spot.Usual = plate.Position;
        spot.Measure(m_Canvas.PixelsPerUnit);

        var (low, high) = plate.Box!.Corners;
        var middle = (low + high) / 2 + new Vector2(spot.Usual.X - plate.Position.X, spot.Usual.Y - plate.Position.Y);
        var aside = 0f;
        while (Math.Abs(aside) < Furthest
            && taken.FindIndex(other => Overlap(other, middle + new Vector2(0, aside), spot.Size)) is >= 0 and var at)
            aside = taken[at].Middle.Y - middle.Y + (up ? 1 : -1) * (taken[at].Size.Y + spot.Size.Y) / 2;
        taken.Add((middle + new Vector2(0, aside), spot.Size));

        // It glides there, for people pass each other all the time.
        spot.Aside = spot.Aside is { } before ? before + (aside - before) * Math.Min(1, Clock.Delta / SecondsApart) : aside;
        plate.Position = spot.Put = spot.Usual + new Vector3(0, spot.Aside.Value, 0);
    }

    private static bool Overlap((Vector2 Middle, Vector2 Size) other, Vector2 middle, Vector2 size)
    {
        const float touch = 0.01f;
        var (gap, room) = (Vector2.Abs(other.Middle - middle), (other.Size + size) / 2);
        return gap.X < room.X - touch && gap.Y < room.Y - touch;
    }
}
