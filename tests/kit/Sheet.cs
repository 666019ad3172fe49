/*
 * Sets up an otherwise empty scene with one camera and one canvas, on which a test places
 * components through Add or Text. Time passes only through Frames, each of them 0.02 seconds.
 */
namespace Tests;

/// <summary>A canvas that fills a window of 1366 x 768, so that pixels and canvas units are the same.</summary>
public sealed class Sheet : IDisposable
{
    private const int Empty = 93;

    public readonly TestBackend Window = new();
    public readonly Node Root;

    /// <summary>Without typefaces: Chinese signs are one em wide, others 0.55.</summary>
    public Sheet()
    {
        Texts.Fonts();
        // The scene must be defined before the app starts in it; its setup does nothing.
        Scenes.Define(Empty, () => { });
        App.Start(Window, Empty);
        var camera = new Node("camera") { Position = new(0, 0, -10) }.Add<Camera>();
        // -1 has all bits set, so the camera leaves out no layer.
        camera.Mask = -1;
        Root = new("canvas");
        Root.Add<Canvas>().Camera = camera;
    }

    /// <summary>
    /// Half of 1366 x 768.
    /// </summary>
    public static Vector2 Middle => new(683, 384);

    public void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
            App.Step(0.02);
    }

    public T Add<T>(string name, float x, float y, float width, float height, Node? parent = null) where T : Component, new()
    {
        var node = new Node(name, parent ?? Root);
        (node.Box!.Position, node.Box.SizeDelta) = (new(x, y), new(width, height));
        return node.Add<T>();
    }

    public Label Text(string text, float size, float width, float height = 400)
    {
        var label = Add<Label>("text", 0, 0, width, height);
        label.Text = text;
        label.Style.Size = size;
        label.Down = Align.Start;
        // Repaints at once, so the caller needs no frame before looking at the result.
        label.Repaint();
        return label;
    }

    public void Dispose() => App.Quit();
}
