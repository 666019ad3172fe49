namespace Client;

[Setting]
public class UIImagName
{
    public Image image;
    public string txtName = "";
}

/// <summary>The numbered images of a template. Which sprites they get is decided when the window opens.</summary>
public class UIImgHuanPi : Component, IImageSlots
{
    public List<UIImagName> images = [];

    public void Put(int slot, Image image)
    {
        while (images.Count <= slot)
            images.Add(new());
        images[slot].image = image;
    }
}

public class UIImgHuanPi_qe : UIImgHuanPi;
public class UIImgHuanPi_dlm : UIImgHuanPi;
public class UIImgHuanPi_qeKrn : UIImgHuanPi;

public abstract partial class ScreenBase
{
    /// <summary>Gives the numbered images of the template their sprites, in the art of this edition.</summary>
    protected void OnHuanPi() => SpriteSlots.Bind(ctrl);
}

public static partial class SpriteSlots
{
    /// <summary>Applies the sprite rows that the layout file holds for the slot lists on and below a controller.</summary>
    public static void Bind(Component controller)
    {
        if (controller.Node.Get<SpriteRows>() is not { } rows)
            return;
        var lists = ListsOf(controller.Node, rows);
        foreach (var row in rows.Rows)
        {
            if (row.Parent != null)
                Decorate(controller, row);
            else if ((lists[row.List].ElementAtOrDefault(row.Slot)?.image ?? rows.Own(row)) is { } image)
            {
                image.Sprite = UITool.FromAtlas(row.Bundle, row.Name);
                image.Node.Get<ButtonBase>()?.IsGolden = row.Name == "btn_6_big";
            }
        }
    }

    private static Dictionary<string, List<UIImagName>> ListsOf(Node root, SpriteRows rows) =>
        rows.Rows.Select(r => r.List).Distinct()
            .ToDictionary(name => name, name => ListOf(root, name.Length == 0 ? "huanPi" : name)?.images ?? []);

    private static UIImgHuanPi? ListOf(Node root, string field) =>
        root.AllDown<Component>().Select(c => c.GetType().GetField(field)?.GetValue(c) as UIImgHuanPi).FirstOrDefault(l => l != null);

    private static void Decorate(Component controller, SpriteRow row)
    {
        // An edition may hide a widget of the plain game and bring one of the same name, which comes after it and may be hidden as yet.
        if ((Below(controller.Node, row.Parent!, hidden: false) ?? Below(controller.Node, row.Parent!, hidden: true)) is { } parent
            && Decorate(parent, row.Name, row.Bundle) is { } copy)
            (copy.LocalScale, copy.Index) = (new(1, row.Flip ? -1 : 1, 1), row.First ? 0 : copy.Index);
    }

    /// <summary>Puts a small object of an atlas into the middle of a widget; none when the atlas lacks it.</summary>
    public static Node? Decorate(Node parent, string name, string bundle = "uispr_animation")
    {
        if (UIAtlasManager.Instance.LoadUIObjFromAbAssetBundle(UIAtlasManager.GetABName(bundle), name) is not { } template)
            return null;
        var copy = Node.Copy(template, parent);
        copy.SetLayer(parent.Layer, children: true);
        copy.LocalPosition = parent.Box is { Rect: var around } ? new(around.X + around.Width / 2, around.Y + around.Height / 2, 0)
            : Vector3.Zero;
        copy.Active = true;
        return copy;
    }

    private static Node? Below(Node node, string name, bool hidden)
    {
        var found = node.Children.Where(c => hidden || c.Active).Select(c => Below(c, name, hidden)).OfType<Node>();
        return node.Name == name ? node : hidden ? found.LastOrDefault() : found.FirstOrDefault();
    }
}
