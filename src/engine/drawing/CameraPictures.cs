/*
 * Redraws the render textures that were seen in this frame and whose content differs from the last
 * time. Draw first gathers the quads of all cameras behind such textures, then drops the targets
 * for which Changed finds nothing new, and draws the rest. What was drawn last is remembered on
 * each camera, and the number of cameras on the target. It relies on the window's cameras having
 * been collected before.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Cameras that draw into pictures: only while something visible shows the
/// picture, and only when what they see has changed.</summary>
internal static class CameraPictures
{
    public static void Draw(Runtime run)
    {
        var order = run.TargetOrder;
        order.Clear();
        // Goes round again after each find, as collecting one picture may bring another into
        // sight. The check against the list ends it, even if two pictures show each other.
        for (var found = true; found;)                                     // a picture may show another one
        {
            found = false;
            foreach (var camera in run.Cameras)
                if (camera.Target is { } target && target.Seen == run.FrameNumber && !order.Contains(target))
                {
                    order.Add(target);
                    found = true;
                    Collect(run, target);
                }
        }
        // All are asked before one is drawn: a texture tells only until then that it has changed.
        order.RemoveAll(static target => !Changed(Runtime.Current, target));
        // Backwards, so that what is shown is ready before what shows it: if the window shows A
        // and A shows B, the order is A, B, and B is drawn first.
        for (var i = order.Count - 1; i >= 0; i--)
            Draw(run, order[i]);
    }

    private static void Collect(Runtime run, RenderTexture target)
    {
        foreach (var camera in run.Cameras)
            if (camera.Target == target)
                Drawing.Collect(camera, camera.ToPixels, camera.Pixels);
    }

    /// <summary>Compares with the quads that were drawn last; several cameras may share one picture.</summary>
    private static bool Changed(Runtime run, RenderTexture target)
    {
        // The count reveals a camera that has left the target, as it has no quads here to compare.
        var (changed, count) = (false, 0);
        foreach (var camera in run.Cameras)
            if (camera.Target == target)
            {
                count++;
                var now = CollectionsMarshal.AsSpan(camera.Painter.Quads);
                var before = CollectionsMarshal.AsSpan(camera.LastQuads);
                // A camera with passes counts as changed each time.
                var same = !run.PaintsAnew && camera.Passes.Count == 0 && camera.LastClear == camera.Clear && camera.LastTarget == target
                    && now.Length == before.Length;
                // Equal quads are not enough: a material that is not plain, a render texture or a
                // texture with a changed area can look different with the same quad.
                for (var i = 0; same && i < now.Length; i++)
                    same = now[i] == before[i] && now[i].Material?.Plain != false && now[i].Texture is not RenderTexture
                        && now[i].Texture is not { Changed.Right: > 0 };
                if (same)
                    continue;
                changed = true;
                // While a texture is still coming, no target is remembered, so the next comparison
                // fails and the picture is drawn again.
                var isWhole = !camera.Painter.Quads.Exists(static q => q.Texture is { IsComing: true });
                (camera.LastClear, camera.LastTarget) = (camera.Clear, isWhole ? target : null);
                camera.LastQuads.Clear();
                // Copied, because the painter's own list is filled anew at the next collecting.
                camera.LastQuads.AddRange(camera.Painter.Quads);
            }
        changed |= target.Cameras != count;
        target.Cameras = count;
        return changed;
    }

    private static void Draw(Runtime run, RenderTexture target)
    {
        var isWindow = run.Window == new Vector2(target.Width, target.Height);   // what it showed goes on there, and is at hand
        foreach (var camera in run.Cameras)
            if (camera.Target == target)
            {
                run.Drawn.Add(camera);
                run.Backend.Draw(camera.Painter.Quads, target, camera.Clear, still: !isWindow || camera.Still != null);
                foreach (var pass in camera.Passes)
                {
                    // The pass reads the target and writes to a borrowed picture, which is then
                    // drawn back, so no picture is read while it is written.
                    var copy = RenderTexture.Take(target.Width, target.Height);
                    run.Backend.Draw(run.Screen.Whole(target, pass), copy, default(Color));
                    run.Backend.Draw(run.Screen.Whole(copy, null), target, default(Color));
                    copy.Return();
                }
            }
    }
}

internal sealed partial class Runtime
{
    public readonly List<RenderTexture> TargetOrder = [];
}
