/*
 * Keeps drawables, groups and canvases in nested lists, with the root in Runtime.Sorted and one
 * inside each group. Place moves a component's unit to the list it belongs to; Sort then drops
 * units that have left, renews the keys and orders each list, going down into groups. Compare
 * relies on those keys, so a Sort has to come between a change and a comparison.
 */
namespace Engine;

/// <summary>What is sorted as one thing: a drawable, a group or a canvas.</summary>
internal sealed class SortedUnit(Component part)
{
    public readonly Component Part = part;
    public SortedList? In;
    public long Key;
    public int Mask;                                                       // layers of what it draws

    private (string Name, int Index) _layer = ("", 0);

    public int IndexOf(string layer)
    {
        // Compares references, not text: another string object with the same name only costs a new
        // lookup.
        if (!ReferenceEquals(layer, _layer.Name))
            _layer = (layer, SortLayers.Index(layer));
        return _layer.Index;
    }
}

/// <summary>Units from back to front: by sorting layer, then order, then age.</summary>
internal sealed class SortedList(SortGroup? owner = null)
{
    public readonly List<SortedUnit> Units = [];
    public readonly List<SpriteCut> Cuts = [];                             // the newest counts

    private int _mask;

    /// <summary>Puts a component among its siblings in the nearest group above, or takes it out if it does not count any more.</summary>
    public static void Place(Component part)
    {
        if (part is not (Drawable or SortGroup or Canvas) || part is Graphic)
            return;
        var list = part.On ? Around(part) : null;
        // Also true if it has no unit and needs none.
        if (part.Sorted?.In == list)
            return;
        if (part.Sorted != null)
            part.Sorted.In = null;                                         // dropped at the next sorting
        part.Sorted = null;
        if (list != null)
            list.Units.Add(part.Sorted = new(part) { In = list });
    }

    public void Sort()
    {
        var (kept, sorted, last) = (0, true, default(SortedUnit));
        _mask = 0;
        for (var i = 0; i < Units.Count; i++)
        {
            var unit = Units[i];
            if (unit.In != this)
                continue;
            // The key has to be fresh before the unit is compared with the one before it. Units
            // that stay move up in the same pass, and a full sort follows only if some pair was
            // out of order.
            unit.Key = Key(unit);
            sorted &= last == null || _order(last, unit) <= 0;
            Units[kept++] = last = unit;
            if (unit.Part is SortGroup group)
                group.Inside.Sort();
            // A group's layers are those that its own Sort has just gathered, so that has to run
            // first.
            unit.Mask = unit.Part is SortGroup { Inside: var inside } ? inside._mask : 1 << unit.Part.Node.Layer;
            _mask |= unit.Mask;
        }
        Units.RemoveRange(kept, Units.Count - kept);
        if (!sorted)
            Units.Sort(_order);
    }

    /// <summary>Compares what is drawn in any group: the groups count where they part.</summary>
    public static int Compare(SortedUnit? a, SortedUnit? b)
    {
        // Null comes before any unit; two nulls, or a unit and itself, are equal.
        if (a == null || b == null || a == b)
            return (a == null ? 0 : 1) - (b == null ? 0 : 1);
        // The deeper one climbs first, until both stand at the same depth: for a drawable in a
        // root group and another in the root, the group itself is compared with the other.
        var (deepA, deepB) = (Depth(a), Depth(b));
        var (upA, upB) = (a, b);
        for (; deepA > deepB; deepA--)
            upA = upA.In!.Unit!;
        for (; deepB > deepA; deepB--)
            upB = upB.In!.Unit!;
        // One lies within the other: the deeper counts as in front of its group.
        if (upA == upB)
            return Depth(a).CompareTo(Depth(b));
        while (upA.In != upB.In)
            (upA, upB) = (upA.In!.Unit!, upB.In!.Unit!);
        return _order(upA, upB);
    }

    private SortedUnit? Unit => owner?.Sorted;

    private static int Depth(SortedUnit unit) => unit.In?.Unit is { } around ? Depth(around) + 1 : 0;

    public static SortedList Around(Component part)
    {
        // A group starts at its parent, or it would find itself. Groups that are off are passed
        // over, and their content goes to the next one above.
        for (var node = part is SortGroup ? part.Node.Parent : part.Node; node != null; node = node.Parent)
            foreach (var other in node.Parts)
                if (other is SortGroup { On: true } group)
                    return group.Inside;
        return Runtime.Current.Sorted;
    }

    private static long Key(SortedUnit unit)
    {
        var (layer, order) = unit.Part switch
        {
            Drawable d => (d.SortLayer, d.SortOrder),
            SortGroup g => (g.SortLayer, g.SortOrder),
            Canvas c => (c.SortLayer, c.SortOrder),
            _ => ("", 0),
        };
        // The layer fills the upper half. Flipping the sign bit puts negative orders first as
        // unsigned numbers: -1 becomes 0x7FFFFFFF, 0 becomes 0x80000000.
        return (long)unit.IndexOf(layer) << 32 | (uint)(order ^ int.MinValue);
    }

    /// <summary>
    /// List.Sort isn't stable, so equal keys need this second comparison to keep their order from
    /// frame to frame.
    /// </summary>
    private static readonly Comparison<SortedUnit> _order = static (a, b) =>
        a.Key != b.Key ? a.Key.CompareTo(b.Key) : a.Part.Order.CompareTo(b.Part.Order);
}

internal sealed partial class Runtime
{
    public readonly SortedList Sorted = new();
}
