/*
 * Builds a window straight from the layout file named after its type, on a canvas and camera made
 * for it.
 */
namespace Tests;

/// <summary>The windows that stand before the game, which no manager opens.</summary>
public static class Updating
{
    public static T Copy<T>() where T : Component
    {
        var file = typeof(T).Name + ".ui";
        var canvas = new Node("Canvas") { Layer = Layers.Index("UI") }.Add<Canvas>();
        canvas.Camera = new Node("MainCamera").Add<Camera>();
        // The mask has one bit per layer, so this camera takes in the UI layer alone.
        canvas.Camera.Mask = 1 << Layers.Index("UI");
        var copy = Node.Copy(Layouts.Read(file, File.ReadAllText(Path.Combine(Stage.Source, "content", "layouts", file)), _ => ""),
            canvas.Node);
        copy.SetLayer(ERenderLayer.UI);
        copy.Active = true;
        return copy.Get<T>()!;
    }
}
