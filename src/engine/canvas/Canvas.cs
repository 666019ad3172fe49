namespace Engine;

/// <summary>What lies below it is an interface, measured in canvas units. It is
/// drawn as one unit by the cameras that see its layer.</summary>
public sealed class Canvas : Component
{
    public Camera? Camera;
    public string SortLayer = "";
    public int SortOrder;
    public bool Hits = true;
    public Vector2 Reference = new(1366, 768);
    public bool Expand = true;
    public float PixelsPerUnit = 100;
    public readonly Signal Resized = new();

    private Vector2 _window, _reference;

    /// <summary>Window pixels of one canvas unit, by the camera that shows the canvas.</summary>
    public float Factor =>
        Camera.Alive() && Camera.Target == null && Camera.Size > 0 ? Surface.Window.Y / (2 * Camera.Size * PixelsPerUnit) : Scale;

    internal bool Nested => Node.Parent?.Box != null;

    /// <summary>The window is never smaller than the reference in canvas units, and larger on one axis at most.</summary>
    private float Scale
    {
        get
        {
            var (x, y) = (Surface.Window.X / Reference.X, Surface.Window.Y / Reference.Y);
            return Expand ? Math.Min(x, y) : y;
        }
    }

    internal override void Include() => Surface.Add(this);
    internal override void Exclude() => Surface.Remove(this);

    protected override void OnCreated()
    {
        if (!Nested && Node.LocalScale == Vector3.One)
            Node.LocalScale = Vector3.One / PixelsPerUnit;
        Fit();
    }

    /// <summary>Takes the window's size; true when that or the reference has changed.</summary>
    internal bool Fit()
    {
        if (Nested || Surface.Window == _window && Reference == _reference)
            return false;
        var first = _window == default;
        (_window, _reference) = (Surface.Window, Reference);
        Node.Box!.SizeDelta = _window / Scale;
        return !first;
    }
}

public abstract class Graphic : Drawable
{
    public bool HitTarget = true;

    /// <summary>The size that its contents ask for.</summary>
    internal virtual Vector2 Wanted => default;
}

/// <summary>Changes the corners of the graphic on its node before they are drawn, four for
/// each quad: lower left, upper left, upper right, lower right.</summary>
public interface IVertexEdit { void Edit(List<Vertex> vertices); }

public sealed class Opacity : Component { public float Value = 1; }
public sealed class ClipArea : Component;
