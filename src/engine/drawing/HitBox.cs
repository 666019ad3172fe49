/*
 * Finds the boxes under a point and reports when moving boxes meet or leave standing ones.
 * Contacts measures every box, notes the changes in a list and raises the signals only afterwards,
 * so listeners cannot disturb the search. Two moving boxes never start a contact, nor do two
 * standing ones. Clicks are tested against the turned rectangle itself, contacts against the
 * upright area around it. Find orders hits by what is drawn for them, front first.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A rectangle in its node's plane that can be clicked, and that others run into.</summary>
public sealed class HitBox : Component
{
    public Vector2 Size, Offset;
    public bool Moves;                                                     // runs into those that stand
    public readonly Signal<HitBox> Touched = new(), Parted = new();

    /// <summary>
    /// Kept on both sides: Begin and End change the lists of both boxes.
    /// </summary>
    internal readonly List<HitBox> Touching = [];
    /// <summary>
    /// X and Y are the lowest corner, Z and W the highest.
    /// </summary>
    internal Vector4 Area;                                                 // lowest and highest corner in the world, as of the last step

    internal override void Include() => Runtime.Current.HitBoxes.Add(this);
    internal override void Exclude() => Runtime.Current.HitBoxes.Remove(this);

    /// <summary>
    /// Takes the point back into the node's plane, so turned and scaled boxes are exact. A matrix
    /// that cannot be inverted, as with a scale of 0, holds no point. The point and the matrix must
    /// share a space: world units in At, pixels in Under.
    /// </summary>
    internal bool Holds(Vector2 point, in Matrix4x4 world) =>
        Matrix3x2.Invert(new(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42), out var back)
        && new Rect(Offset.X - Size.X / 2, Offset.Y - Size.Y / 2, Size.X, Size.Y).Contains(Vector2.Transform(point, back));

    internal void Measure()
    {
        ref readonly var world = ref Node.World;
        var middle = Vector2.Transform(Offset, world);
        // Half of what both turned sides span along each axis. A box of 4 x 2 turned by 90 degrees
        // gives (0, 4) + (2, 0), halved (1, 2): 2 wide and 4 high.
        var half = (Vector2.Abs(new Vector2(world.M11, world.M12) * Size.X) + Vector2.Abs(new Vector2(world.M21, world.M22) * Size.Y)) / 2;
        Area = new(middle - half, middle.X + half.X, middle.Y + half.Y);
    }
}

public static class HitBoxes
{
    /// <summary>Front to back.</summary>
    public static List<HitBox> At(Vector2 world) => Find(b => b.Holds(world, b.Node.World));

    /// <summary>The front-most one on a layer that the camera sees.</summary>
    public static HitBox? Under(Camera camera, Vector2 screen)
    {
        var toPixels = camera.ToPixels;
        return Find(b => Drawing.Sees(camera, b.Node) && b.Holds(screen, b.Node.World * toPixels)).FirstOrDefault();
    }

    /// <summary>Moving boxes against those that stand. A box that was hidden or destroyed has parted from what it touched.</summary>
    internal static void Contacts(Runtime run)
    {
        // Of the standing boxes only: it tells how far to the left of a moving box one may begin
        // and still reach it.
        var widest = 0f;
        foreach (var box in run.HitBoxes)
        {
            box.Measure();
            if (box.Moves)
                continue;
            run.Standing.Add(box);
            widest = Math.Max(widest, box.Area.Z - box.Area.X);
        }

        run.Standing.Sort(static (a, b) => a.Area.X.CompareTo(b.Area.X));
        var standing = CollectionsMarshal.AsSpan(run.Standing);
        foreach (var box in run.HitBoxes)
        {
            // On is asked first, since a box that is off may not have been measured in this step.
            // A pair that parts can be noted from both sides; End lets the second one pass.
            for (var t = box.Touching.Count - 1; t >= 0; t--)
                if (box.Touching[t] is var other && (!other.On || !Meet(box.Area, other.Area)))
                    run.Contacts.Add((box, other, false));
            if (!box.Moves)
                continue;
            // Standing boxes are sorted by their left edge. With widest 3 and a moving box from 10
            // to 12, the search starts with those that begin at 7 and stops at the first that
            // begins at 12 or later.
            for (var i = First(standing, box.Area.X - widest); i < standing.Length && standing[i].Area.X < box.Area.Z; i++)
                if (Meet(box.Area, standing[i].Area) && !box.Touching.Contains(standing[i]))
                    run.Contacts.Add((box, standing[i], true));
        }

        run.Standing.Clear();
        for (var i = 0; i < run.Contacts.Count; i++)
        {
            var (box, other, begins) = run.Contacts[i];
            if (begins)
                Begin(box, other);
            else
                End(box, other);
        }
        run.Contacts.Clear();
    }

    /// <summary>The first that begins at x or to the right of it.</summary>
    private static int First(ReadOnlySpan<HitBox> standing, float x)
    {
        // Halves the range until it is empty. For left edges 1, 4, 4, 9 and x 4 it returns 1, the
        // first of the equal ones; if all lie to the left, the length.
        var (from, to) = (0, standing.Length);
        while (from < to)
            if (standing[(from + to) / 2].Area.X < x)
                from = (from + to) / 2 + 1;
            else
                to = (from + to) / 2;
        return from;
    }

    internal static void End(HitBox box, HitBox other)
    {
        if (!box.Touching.Remove(other))
            return;
        other.Touching.Remove(box);
        box.Parted.Raise(other);
        other.Parted.Raise(box);
    }

    private static void Begin(HitBox box, HitBox other)
    {
        // Asked again, because a listener of an earlier contact may have switched a box off.
        if (!box.On || !other.On || box.Touching.Contains(other))
            return;
        box.Touching.Add(other);
        // Both lists are complete before the first signal, so a listener finds the same on either
        // side.
        other.Touching.Add(box);
        box.Touched.Raise(other);
        other.Touched.Raise(box);
    }

    /// <summary>
    /// Strict on all sides: boxes that only share an edge do not meet.
    /// </summary>
    private static bool Meet(in Vector4 a, in Vector4 b) => a.X < b.Z && b.X < a.Z && a.Y < b.W && b.Y < a.W;

    private static List<HitBox> Find(Func<HitBox, bool> holds)
    {
        var run = Runtime.Current;
        // The comparison below uses places in the drawing order, which have to be up to date.
        run.Sorted.Sort();
        var found = run.HitBoxes.FindAll(b => Math.Abs(b.Node.World.M43) <= Drawing.Sight && holds(b));
        // b before a puts the front-most first; at the same place the higher Order wins.
        found.Sort(static (a, b) => SortedList.Compare(Shown(b), Shown(a)) is not 0 and var order ? order : b.Order.CompareTo(a.Order));
        return found;
    }

    /// <summary>What is drawn for a box: a picture on its node, the thing it belongs to, or else a picture below.</summary>
    private static SortedUnit? Shown(HitBox box)
    {
        // Goes upwards from the box's own node, and the nearest part with a place in the order
        // counts. Only if there is none does it look below.
        for (var node = box.Node; node != null; node = node.Parent)
            foreach (var part in node.Parts)
                if (part.Sorted is { } unit)
                    return unit;
        return box.Node.Down<Drawable>(hidden: false)?.Sorted;
    }
}

internal sealed partial class Runtime
{
    /// <summary>
    /// Standing, like Contacts, is filled and emptied within one call of HitBoxes.Contacts; only
    /// the memory is kept.
    /// </summary>
    public readonly List<HitBox> HitBoxes = [], Standing = [];
    public readonly List<(HitBox Box, HitBox Other, bool Begins)> Contacts = [];
}
