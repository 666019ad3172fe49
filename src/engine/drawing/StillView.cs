using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The picture of a camera whose sprites hardly change, painted with a margin. While the view moves inside it, one quad takes the
/// place of hundreds, which matters most where the processor draws.
/// </summary>
internal sealed class StillView(Camera camera)
{
    private const int Restless = 4, Calm = 10;                             // frames in a row

    private readonly List<Quad> _shown = [];
    private RenderTexture? _picture;
    private (int Seen, float Size, Vector2 Window, Quaternion Turn, Color? Clear) _painted;
    private Vector2 _middle;
    private int _seen, _changes, _calm;

    /// <summary>Fills the camera's painter; false if what it sees can't be kept.</summary>
    public bool Collect(Vector2 window)
    {
        var run = Runtime.Current;
        if (Signature(run.Sorted) is not { } seen)
            return false;
        if (IsRestless(seen))
            return false;
        var scale = window.Y / (2 * camera.Size);
        var now = (seen, camera.Size, window, camera.Node.WorldRotation, camera.Clear);
        var margin = Vector2.Min(new(MathF.Round(camera.Margin * scale)), window);
        var at = camera.Node.Position;
        var moved = Turned(new Vector2(at.X, at.Y) - _middle) * scale;
        if (_picture == null || now != _painted || Math.Abs(moved.X) > margin.X || Math.Abs(moved.Y) > margin.Y)
        {
            _painted = now;
            _middle = new(at.X, at.Y);
            moved = default;
            Paint(run, window, margin);
        }

        var from = new Vector2(-margin.X - MathF.Round(moved.X), -margin.Y - MathF.Round(moved.Y));
        var size = new Vector2(_picture!.Width, _picture.Height);
        var white = new Color(1, 1, 1);
        camera.Painter.Quads.Add(new(
            new(from, default, white), new(new(from.X, from.Y + size.Y), new(0, 1), white), new(from + size, new(1, 1), white),
            new(new(from.X + size.X, from.Y), new(1, 0), white), _picture, null, null));
        return true;
    }

    /// <summary>Something moves all the time: then every frame would paint the margin in vain.</summary>
    private bool IsRestless(int seen)
    {
        (_changes, _calm) = seen != _seen ? (_changes + 1, 0) : (_changes, _calm + 1);
        _seen = seen;
        if (_calm >= Calm)
            _changes = 0;
        return _changes > Restless;
    }

    private void Paint(Runtime run, Vector2 window, Vector2 margin)
    {
        var size = window + 2 * margin;
        if (_picture == null || _picture.Width != (int)size.X || _picture.Height != (int)size.Y)
        {
            _picture?.Return();
            _picture = RenderTexture.Take((int)size.X, (int)size.Y);
            _picture.Smooth = false;                                       // it stands on whole pixels
        }
        var painter = camera.Painter;
        var view = painter.View;
        painter.Begin(view * Matrix4x4.CreateTranslation(margin.X, margin.Y, 0), size);
        Drawing.Collect(run.Sorted, camera);
        _shown.Clear();
        _shown.AddRange(painter.Quads);
        run.Backend.Draw(_shown, _picture, camera.Clear ?? default(Color), still: true);
        painter.Begin(view, window);
    }

    private Vector2 Turned(Vector2 way)
    {
        var turned = Vector3.Transform(new Vector3(way, 0), Quaternion.Inverse(camera.Node.WorldRotation));
        return new(turned.X, turned.Y);
    }

    /// <summary>Changes whenever one of the sprites does; none if there is more than sprites to see.</summary>
    private int? Signature(SortedList list)
    {
        var hash = new HashCode();
        hash.Add(Runtime.Current.Brightness);
        return Sign(list, ref hash) ? hash.ToHashCode() : null;
    }

    private bool Sign(SortedList list, ref HashCode hash)
    {
        foreach (var unit in CollectionsMarshal.AsSpan(list.Units))
        {
            if ((unit.Mask & camera.Mask) == 0)
                continue;
            if (unit.Part is SortGroup group)
            {
                if (!Sign(group.Inside, ref hash))
                    return false;
                continue;
            }
            if (!Drawing.Sees(camera, unit.Part.Node))
                continue;
            if (unit.Part is not SpriteView { Material: null, GlowWidth: 0 } view)
                return false;
            ref readonly var world = ref view.Node.World;
            hash.Add(view.Sprite);
            hash.Add(view.Sprite is { Texture.IsComing: true });
            hash.Add(view.Color);
            hash.Add(view.Size);
            hash.Add(new Vector4(world.M41, world.M42, world.M11, world.M22));
            hash.Add(world.M12);
        }
        return true;
    }
}
