/*
 * Takes the colour out of widgets, rounds the corners of images and blends colours over vertices.
 * SetGrey finds or adds the UIGrey of a node and calls Apply or UnApply, which swap the materials
 * of images and labels and put the remembered ones back; isHui tells which state holds.
 * RoundRectImage sets up its material when created and needs another Apply after its size or angle
 * changes. GradientEx rewrites the vertices that are handed to Edit.
 */
namespace Client;

/// <summary>Draws an image, or all images below, without colour, and the words on them.</summary>
public class UIGrey : Component
{
    public bool ischilds;
    public List<Image> img = [];

    private static readonly string _grey = "Custom/UIGrey";
    private List<(Graphic Part, Material? Own)> _greyed = [];

    public bool isHui { get; private set; }

    public void Apply()
    {
        // A second run would remember the grey materials as the parts' own, and UnApply could not
        // bring the colours back.
        if (isHui)
            return;
        // Filled only while empty, so a list set beforehand wins and images added after the first
        // Apply are not picked up.
        if (img.Count == 0)
            img.AddRange(ischilds ? Node.AllDown<Image>() : Node.Get<Image>() is { } own ? [own] : []);
        isHui = true;
        // The list is built at once, so each material is read before the loop below replaces it.
        // Without ischilds only the first image counts, but all labels below still do.
        _greyed = [.. img.Take(ischilds ? img.Count : 1).Concat<Graphic>(Node.AllDown<Label>()).Select(part => (part, part.Material))];
        var (grey, ground) = (new Material(_grey), new Material(_grey));
        ground.Set("_Dim", ischilds ? 0 : 0.6f);                           // or cream buttons would turn white
        ground.Set("_Lift", !ischilds && Node.Get<ButtonBase>() != null ? 0.7f : 0); // and red ones darker than others
        foreach (var (part, _) in _greyed)
            part.Material = part is Label ? grey : ground;
    }

    public void UnApply()
    {
        if (!isHui)
            return;
        isHui = false;
        foreach (var (part, own) in _greyed)
            part.Material = own;
    }
}

public static partial class GameObjectEx
{
    public static void SetGrey(this Node image, bool grey)
    {
        var look = image.Get<UIGrey>() ?? image.Add<UIGrey>();
        if (grey)
            look.Apply();
        else
            look.UnApply();
    }
}

/// <summary>Rounds the corners of an image.</summary>
public class RoundRectImage : Component
{
    public Image img;
    public float angle;
    public Material? material;

    public void Apply()
    {
        img = Node.Get<Image>()!;
        img.Material = material ??= new Material("Custom/RoundMask");
        material.Set("_Width", Node.Box!.Rect.Width);
        material.Set("_Height", Node.Box.Rect.Height);
        material.Set("_RoundRadius", angle);
    }

    protected override void OnCreated() => Apply();
}

public enum GradientDirection { UPDOWN, LEFTRIGHT }

/// <summary>Colours a graphic from one side to the other.</summary>
public class GradientEx : Component, IVertexEdit
{
    public GradientDirection mode;
    public Color topColor = new(1, 1, 1), bottomColor = new(0, 0, 0);

    public void Edit(List<Vertex> vertices)
    {
        if (!Enabled || vertices.Count == 0)
            return;
        var vertical = mode == GradientDirection.UPDOWN;
        // The first value gets bottomColor and the second topColor, so LEFTRIGHT runs from
        // topColor at the left to bottomColor at the right.
        var (from, to) = vertical ? (vertices.Min(v => v.At.Y), vertices.Max(v => v.At.Y))
            : (vertices.Max(v => v.At.X), vertices.Min(v => v.At.X));
        for (var i = 0; i < vertices.Count; i++)
        {
            var at = vertical ? vertices[i].At.Y : vertices[i].At.X;
            // A shape without extent would divide by zero; it takes topColor throughout.
            vertices[i] = vertices[i] with { Color = Between(to == from ? 1 : Math.Clamp((at - from) / (to - from), 0, 1)) };
        }
    }

    private Color Between(float t)
    {
        return new(Channel(bottomColor.R, topColor.R), Channel(bottomColor.G, topColor.G), Channel(bottomColor.B, topColor.B),
            Channel(bottomColor.A, topColor.A));

        // Rounds down to steps of 1/255: halfway from 0 to 1 gives 127.5, so 127/255. The 0.001
        // keeps a product just under a whole number from losing a step.
        float Channel(float bottom, float top) => MathF.Floor((bottom + (top - bottom) * t) * 255 + 0.001f) / 255;
    }
}
