namespace Client;

// What the plates are made of.
public partial class RoleUIMgr
{
    private const float NameSize = 15, BubbleWidth = 220, BubbleMargin = 12;
    private static readonly Color s_outline = Color.Rgb(0x2B2018);

    private Node NewName()
    {
        var plate = new Node("Name", m_Canvas.Node);
        Labelled(plate, NameSize);
        (plate.Box!.SizeDelta, plate.Box.Pivot) = (new(240, 40), new(0.5f, 0));
        return plate;
    }

    private Node NewNpcName()
    {
        var plate = new Node("NpcName", m_Canvas.Node);
        var ground = plate.Add<Image>();
        ground.Sprite = UIAtlasManager.Instance.LoadUISpriteFromAbAssetBundle(UIAtlasManager.GetABName("uispr_uihome"), "bg_Npc_name");
        ground.Color = ground.Sprite == null ? default : new(1, 1, 1);
        Labelled(Filling(plate), NameSize);
        return plate;
    }

    private Node NewImage()
    {
        var icon = new Node("Icon", m_Canvas.Node);
        icon.Add<Image>();
        icon.Box!.Pivot = new(0.5f, 0);
        return icon;
    }

    private Node NewLeaderTip()
    {
        var tip = NewImage();
        setNpcStatusSprite(tip, "img_xinghao-1");
        return tip;
    }

    /// <summary>It stands on its lower edge.</summary>
    public static Node NewBubble(Node canvas)
    {
        var bubble = new Node("Chat", canvas);
        var ground = bubble.Add<Image>();
        ground.Sprite = AssetsBundleManager.Instance.LoadBattleOutImagedAsset("home_bg_black1");
        ground.Color = ground.Sprite == null ? new(0, 0, 0, 0.6f) : new(1, 1, 1);
        bubble.Box!.Pivot = new(0.5f, 0);
        Labelled(Filling(bubble), NameSize).Across = Align.Start;
        return bubble;
    }

    public static void FitBubble(Node bubble, string text)
    {
        var label = bubble.Down<Label>()!;
        label.Text = text;
        var size = Texts.Measure(text, label.Style, BubbleWidth);
        bubble.Box!.SizeDelta = new Vector2(size.Width + 1, size.Height) + new Vector2(2 * BubbleMargin);
        label.Node.Box!.SizeDelta = new(-2 * BubbleMargin);
    }

    private static Label Labelled(Node node, float size)
    {
        var label = node.Add<Label>();
        label.Across = Align.Middle;
        label.Style = new() { Size = size, Bold = true, Outline = s_outline, OutlineWidth = 3.5f };
        return label;
    }

    private static Node Filling(Node parent)
    {
        var node = new Node("Text", parent);
        (node.Box!.AnchorMin, node.Box.AnchorMax, node.Box.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        return node;
    }
}
