/*
 * Draws one frame. Draw sorts the parts and cameras, collects the quads of the window's cameras,
 * lets CameraPictures do the same for render textures and draw them, and only then draws the
 * window. Collect walks the sorted units from back to front, calls itself for sort groups and
 * leaves the quads in the camera's painter. Listeners hear of it in Finish, when all drawing is
 * done.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Collects what every camera sees and hands it to the backend: first the pictures that others show, then the window's own
/// cameras by depth.
/// </summary>
internal static class Drawing
{
    public const float Sight = 50;                                         // a node further away from the plane is out of sight

    /// <summary>
    /// List.Sort does not keep the order of equals, so cameras of the same depth are told apart by
    /// Order and cannot swap between frames.
    /// </summary>
    private static readonly Comparison<Camera> _byDepth =
        static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Order.CompareTo(b.Order);

    public static void Draw(Runtime run)
    {
        run.Sorted.Sort();
        run.Cameras.Sort(_byDepth);
        foreach (var camera in run.Cameras)
            if (camera.Target == null)
                Collect(camera, camera.ToPixels, camera.Pixels);
        // After the collecting above, which settles what the window shows, and before the window
        // is drawn with these pictures in it.
        CameraPictures.Draw(run);

        // Cameras up to the last one with passes draw into a picture that the passes can read;
        // later ones go straight to the window. With passes only on the second of three, the first
        // two share the picture, Show follows, and the third draws over it. Without passes this is
        // -1.
        var (screen, last) = (run.Screen, run.Cameras.FindLastIndex(static c => c.Target == null && c.Passes.Count > 0));
        var clear = (Color?)new Color(0, 0, 0);                            // nothing of the frame before shines through
        for (var i = 0; i < run.Cameras.Count; i++)
        {
            var camera = run.Cameras[i];
            if (camera.Target != null)
                continue;
            run.Drawn.Add(camera);
            run.Backend.Draw(camera.Painter.Quads, i <= last ? screen.Front(run.Window) : null, camera.Clear ?? clear,
                still: camera.Still != null);
            // Only the first window camera gets the black; later ones draw over it unless they
            // have a Clear of their own.
            clear = null;
            if (i <= last)
                foreach (var pass in camera.Passes)
                    screen.Pass(run, pass);
            if (i == last)
                screen.Show(run);
        }
        // Still set when no camera drew to the window, which then has to be cleared by itself.
        if (clear != null)
            run.Backend.Draw([], null, clear);
        Finish(run);
    }

    public static void Collect(Camera camera, in Matrix4x4 toPixels, Vector2 size)
    {
        camera.Painter.Begin(toPixels, size);
        if (camera.Margin > 0 && camera.Target == null && (camera.Still ??= new(camera)).Collect(size))
            return;
        // Without a still view, the moving layers are drawn together with the rest.
        Collect(Runtime.Current.Sorted, camera, camera.Mask | camera.Moving);
    }

    public static void Collect(SortedList list, Camera camera, int mask, float opacity = 1)
    {
        camera.Painter.IsLive = camera is { Target: null, Margin: 0 };
        var (painter, brightness) = (camera.Painter, camera.IsLit ? Runtime.Current.Brightness : 1);
        painter.Blue = Runtime.Current.Blue;
        // A group to be drawn a second time, at the opacity of Through, over what came after it:
        // before the next visible canvas, or else at the end. A later group of this kind replaces
        // it.
        SortGroup? hidden = null;
        foreach (var unit in CollectionsMarshal.AsSpan(list.Units))
            if ((unit.Mask & mask) == 0)
                continue;
            else if (unit.Part is SortGroup group)
            {
                Collect(group.Inside, camera, mask, opacity);
                if (group.Through > 0)
                    hidden = group;
            }
            else if (!Sees(mask, unit.Part.Node))
                continue;
            else if (unit.Part is Canvas canvas)
            {
                if (hidden != null)                                        // below the names
                    Collect(hidden.Inside, camera, mask, hidden.Through);
                hidden = null;
                Interface.Draw(canvas, camera, painter.Quads);
            }
            else if (unit.Part is Drawable drawable)
            {
                painter.Place(drawable.Node.World * painter.View, 1, opacity, null);
                painter.Brightness = drawable.IsLit ? brightness : 1;
                drawable.TryPaint(painter);
                // Put back, so that the dimming of this drawable does not reach what the painter
                // does next.
                painter.Brightness = 1;
            }
        if (hidden != null)
            Collect(hidden.Inside, camera, mask, hidden.Through);
    }

    public static bool Sees(Camera camera, Node node) => Sees(camera.Mask, node);

    /// <summary>
    /// The shift comes before the &amp;: mask 5 sees layers 0 and 2, but not 1. M43 is the node's z
    /// in the world.
    /// </summary>
    public static bool Sees(int mask, Node node) => (mask >> node.Layer & 1) != 0 && Math.Abs(node.World.M43) <= Sight;

    /// <summary>Listeners may destroy cameras or make new ones.</summary>
    private static void Finish(Runtime run)
    {
        // By index, since a foreach would throw if a listener led to a change of the list.
        for (var i = 0; i < run.Drawn.Count; i++)
            if (!run.Drawn[i].Gone)
                run.Drawn[i].Rendered.Raise();
        run.Drawn.Clear();
    }
}

internal sealed partial class Runtime
{
    public readonly List<Camera> Drawn = [];
    public readonly WindowPictures Screen = new();
}
