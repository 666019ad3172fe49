/*
 * Builds the nodes that the rest of the class hands out: names, icons, the leader's tip and speech
 * bubbles. The New methods make a plate once, and text, colour and place are filled in later by
 * others. Labelled and Filling are the shared steps, one for the lettering and one for a child
 * that fills its parent. Later code finds the text by searching down from the plate for its Label,
 * so each name and bubble must keep one.
 */
namespace Client;

// What the plates are made of.
public partial class RoleUIMgr
{
    private const float NameSize = 15, NpcNameSize = 13.5f, BubbleWidth = 220, LongBubbleWidth = 360;
    private const int BubbleLines = 6;
    private static readonly Color _outline = Color.Rgb(0x2B2018), _ink = Color.Rgb(0x5C3D26);
    private static readonly Vector2 _margin = new(14, 8), _tail = new(16, 10);

    private Node NewName()
    {
        var plate = new Node("Name", m_Canvas.Node);
        // PlatesApart takes this up when it first puts the plate, and sets it to 0 where the name
        // must not be seen; a plate without one is never hidden.
        plate.Add<Opacity>();
        Labelled(plate, NameSize);
        (plate.Box!.SizeDelta, plate.Box.Pivot) = (new(240, 40), new(0.5f, 0));
        return plate;
    }

    /// <summary>What an edition brings of its own, in a bundle that is named after both.</summary>
    private static Node? OfEdition(string name, Node parent)
    {
        var own = UIAtlasManager.GetABName(name);
        // An unchanged name means that the edition has nothing of its own. Null, here or below,
        // tells the caller to build the usual plate.
        if (own == name || Common.OpenBundle(own) is not { } bundle)
            return null;
        var template = bundle.Load<Node>(own);
        // Closed before the check for null, so both ways out leave it closed; what was loaded is
        // kept, as the copy is still to be made from it.
        bundle.Close(dropLoaded: false);
        if (template == null)
            return null;
        var copy = Node.Copy(template, parent);
        copy.SetLayer(parent.Layer, children: true);
        copy.Active = true;
        return copy;
    }

    private Node NewNpcName()
    {
        if (OfEdition("uinpcname", m_Canvas.Node) is { } own)
            return own;
        var plate = new Node("NpcName", m_Canvas.Node);
        var ground = plate.Add<Image>();
        ground.Sprite = UIAtlasManager.Instance.LoadUISpriteFromAbAssetBundle(UIAtlasManager.GetABName("uispr_uihome"), "bg_Npc_name");
        // Without a sprite the ground would be a plain block of colour, so it becomes fully
        // transparent.
        ground.Color = ground.Sprite == null ? default : new(1, 1, 1);
        Labelled(Filling(plate), NpcNameSize);
        plate.Add<Opacity>();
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
        setNpcStatusSprite(tip, "img_duizhang");
        return tip;
    }

    /// <summary>It stands on the tip under it.</summary>
    public static Node NewBubble(Node canvas)
    {
        var bubble = new Node("Chat", canvas);
        Paper(bubble, "chat_bg_saidsomething");
        bubble.Box!.Pivot = new(0.5f, 0);
        var room = Filling(bubble);
        // Cuts off the text beyond the lines for which FitBubble leaves room.
        room.Add<ClipArea>();
        var text = Labelled(room, NameSize);
        (text.Across, text.Down) = (Align.Start, Align.Start);
        text.Color = _ink;
        text.Style = new() { Size = NameSize, Bold = true, Sheet = RichTextSpriteAssetMgr.Emoji };

        var tail = new Node("Tail", bubble);
        Paper(tail, "chat_bg_saidtail");
        // Both anchors at the middle of the lower edge and a pivot at its own top make the tail
        // hang below the bubble; the position of 1 lets it reach slightly into the paper.
        tail.Box!.AnchorMin = new(0.5f, 0);
        tail.Box.AnchorMax = new(0.5f, 0);
        tail.Box.Pivot = new(0.5f, 1);
        (tail.Box.SizeDelta, tail.Box.Position) = (_tail, new(0, 1));
        return bubble;

        static void Paper(Node node, string name)
        {
            var paper = node.Add<Image>();
            paper.Sprite = AssetsBundleManager.Instance.LoadBattleOutImagedAsset(name);
            paper.Color = paper.Sprite == null ? new(1, 1, 1, 0.9f) : new(1, 1, 1);
        }
    }

    /// <summary>Nobody hides the others behind what he says: the chat has all of it.</summary>
    public static void FitBubble(Node bubble, string text)
    {
        var label = bubble.Down<Label>()!;
        // links are bright, for dark ground
        label.Text = text.Replace("#69B0FF", "#2B74CC", StringComparison.Ordinal).Replace("#20FCF9", "#12827F", StringComparison.Ordinal);
        // Long ones grow wide before they grow high, as the buttons lie over what is high.
        var twoLines = Texts.Measure(text, label.Style).Width / 2 + 2 * NameSize;
        var size = Texts.Measure(text, label.Style, Math.Clamp(twoLines, BubbleWidth, LongBubbleWidth));
        // Up to six lines keep their full height; nine lines get 6/9 of it. The cast matters,
        // since whole numbers would divide to 0.
        bubble.Box!.SizeDelta = new Vector2(size.Width + 1, size.Height * Math.Min(1, (float)BubbleLines / size.Lines)) + 2 * _margin;
        // The text fills its parent, so a negative size leaves 14 free at each side and 8 above
        // and below.
        label.Node.Box!.SizeDelta = -2 * _margin;
    }

    private static Label Labelled(Node node, float size)
    {
        var label = node.Add<Label>();
        label.Across = Align.Middle;
        label.Style = new() { Size = size, Bold = true, Outline = _outline, OutlineWidth = 3.5f };
        return label;
    }

    private static Node Filling(Node parent)
    {
        var node = new Node("Text", parent);
        node.Box!.Fill();
        return node;
    }
}
