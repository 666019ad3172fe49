/*
 * Builds a node tree from a tree of layout lines, in passes over the whole tree. Make creates
 * nodes, boxes and components and records them in _made; the later passes go through that list and
 * depend on what the earlier ones left. Faults are collected in errors and building goes on, so
 * one run can report several. Build does not empty _made, and PutSlots takes its first entry for
 * the root, so a builder serves one layout.
 */
namespace Engine;

/// <summary>Makes nodes and components from the lines of a file, sets their fields and then binds them to each other.</summary>
internal sealed partial class LayoutBuilder(List<string> errors, Func<string, string> other)
{
    /// <summary>
    /// Sizes in layouts are measured against Screen: Span and Frame treat a box that reaches it as
    /// one that covers the screen.
    /// </summary>
    private static readonly Vector2 _default = new(100, 100), Screen = new(1366, 768);
    private static readonly Color _hint = Color.Rgb(0x9A7B58);

    /// <summary>
    /// In file order, a parent before its children and the root first. A "+" line has an entry of
    /// its own that shares the node of the line above.
    /// </summary>
    private readonly List<Made> _made = [];

    /// <summary>A line with its node. What stands below a list lies in its content.</summary>
    private sealed record Made(LayoutLine Line, Node Node, Node Inside, Made? Above)
    {
        /// <summary>
        /// A scrolling line has components on its outer node and on its content; where both are one
        /// node, they are listed once.
        /// </summary>
        public IEnumerable<Component> Parts => Inside == Node ? Node.Parts : Node.Parts.Concat(Inside.Parts);
    }

    public Node Build(LayoutLine root, string name)
    {
        var node = Node.Template(name);
        node.NeedBox();
        Make(root, node, null);
        // Waits for all of Make, because "+" lines add components to nodes made earlier.
        foreach (var made in _made)
            AddSlotLists(made);
        foreach (var made in _made)
            SetOptions(made);
        // Needs the pictures noted by all the options, and the final text sizes, which Match
        // copies from hint to label.
        foreach (var made in _made)
            Tint(made);
        foreach (var made in _made)
            Bind(made);
        foreach (var made in _made)
            Finish(made);
        PutSlots();
        foreach (var made in _made)
            Check(made);
        return node;
    }

    private void Make(LayoutLine line, Node node, Made? above)
    {
        PutBox(line, node.Box!, above?.Inside.Box);
        // The box must be placed by now, since the content starts at its size.
        var inside = line.Kind is "list" or "foldlist" or "scroll" ? Scrolling(line, node) : node;
        // A word in Kinds wins over a class of the same name. The components of a list go on its
        // content, those of a "scroll" on the outer node. An unknown word is reported, but its
        // node and children are still made, so their faults show up too.
        if (Layouts.Kinds.TryGetValue(line.Kind, out var kinds))
            foreach (var kind in kinds)
                AddPart(line.Kind == "scroll" ? node : inside, kind);
        else if (Layouts.Class(line.Kind) is { } type)
            AddPart(node, type);
        else
            errors.Add(line.At.Says($"\"{line.Kind}\" is neither a kind nor a component class"));

        var made = new Made(line, node, inside, above);
        _made.Add(made);
        foreach (var child in line.Children)
            Child(child, made);
        // Comes after the children, whose boxes decide the height. Content with a LayoutGroup is
        // left alone.
        if (line.Kind is "scroll" && inside.Get<LayoutGroup>() == null)
            Grow(inside);
    }

    private void Child(LayoutLine line, Made above)
    {
        // These words change an existing tree and are used up by LayoutFile.Change. One that
        // arrives here stood in plain lines, with nothing to change.
        if (line.Kind is "." or "delete")
            errors.Add(line.At.Says($"there is nothing here whose node {line.Name} could be changed"));
        else if (line.Kind != "+")
            Make(line, new(line.Plain.Length > 0 ? line.Plain : line.Kind, above.Inside), above);
        else if (Layouts.Class(line.Name) is { } type)
        {
            // What arranges or measures children has to sit on the node that holds them, which for
            // a list is the content.
            var node = typeof(LayoutGroup).IsAssignableFrom(type) || type == typeof(FitSize) ? above.Inside : above.Node;
            AddPart(node, type);
            _made.Add(new(line, node, node, above));
        }
        else
            errors.Add(line.At.Says($"there is no component class {line.Name}"));
    }

    /// <summary>
    /// The type needs a public constructor without parameters, or CreateInstance throws.
    /// </summary>
    private static Component AddPart(Node node, Type type) => node.Add((Component)Activator.CreateInstance(type)!);

    private static void PutBox(LayoutLine line, Box box, Box? above)
    {
        var root = above == null;
        // The cases follow the order of LayoutLine.Anchors and must change with it: "tr" is index
        // 3 and gives (1, 1), with y pointing up. Both "c" at 0 and no anchor at -1 end in the
        // centre.
        var anchor = Array.IndexOf(LayoutLine.Anchors, line.Anchor) switch
        {
            1 => new Vector2(0, 1),
            2 => new(0.5f, 1),
            3 => new(1, 1),
            4 => new(0, 0.5f),
            5 => new(1, 0.5f),
            6 => new(0, 0),
            7 => new(0.5f, 0),
            8 => new(1, 0),
            _ => new(0.5f, 0.5f),
        };
        var frame = root ? Frame(line) : null;
        // Stretches a box with a fill, a root without a frame, and a child without size whose kind
        // is a component class. With "fill=10,20,30,40" the offsets become (10, 20) and (-30,
        // -40).
        if (line.Fill is { } edges || line.Size == null && (root ? frame == null : Layouts.Class(line.Kind) != null))
        {
            edges = line.Fill ?? default;
            box.AnchorMin = Vector2.Zero;
            box.AnchorMax = Vector2.One;
            box.Pivot = new(0.5f, 0.5f);
            (box.OffsetMin, box.OffsetMax) = (new(edges.X, edges.Y), new(-edges.Z, -edges.W));
            box.Position += line.Place ?? default;
            return;
        }
        box.Pin(anchor);
        box.SizeDelta = line.Size ?? frame ?? (line.Kind == "text" ? new(160, 28) : _default);
        box.Position = line.Place ?? default;
        if (!root)
            Span(box, above!);
    }

    /// <summary>What was drawn from edge to edge of the screen reaches them in a window of any shape.</summary>
    private static void Span(Box box, Box above)
    {
        // Decided per axis, and just where the parent is itself stretched. A box of 1366 x 60
        // anchored at (0.5, 1) gets all = (1, 0), so its anchors run from (0, 1) to (1, 1) and its
        // SizeDelta becomes (0, 60). A width of 1400 would leave 34 as overhang.
        var all = new Vector2(Reaches(box.SizeDelta.X, Screen.X, above.AnchorMin.X, above.AnchorMax.X),
            Reaches(box.SizeDelta.Y, Screen.Y, above.AnchorMin.Y, above.AnchorMax.Y));
        (box.AnchorMin, box.AnchorMax) = (box.AnchorMin * (Vector2.One - all), Vector2.Max(box.AnchorMax, all));
        box.SizeDelta -= all * Screen;

        static float Reaches(float length, float screen, float from, float to) => length >= screen && to > from ? 1 : 0;
    }

    /// <summary>
    /// A window is as large as the picture it begins with, so that corners mean those of its frame. One without a frame
    /// has no size of its own: it fills the screen, and corners are those of the screen.
    /// </summary>
    private static Vector2? Frame(LayoutLine root) =>
        root.Children.Find(c => c.Kind != "+") is { Size: { } size, Place: null, Anchor: "" } && size.X < Screen.X && size.Y < Screen.Y
            ? size : null;

    /// <summary>The view that clips, and in it the content that moves.</summary>
    private static Node Scrolling(LayoutLine line, Node node)
    {
        var view = new Node("Viewport", node);
        view.Box!.Fill();
        view.Add<Image>().Color = default;                                 // takes the drags between the rows
        view.Add<ClipArea>();
        var content = new Node("Content", view);
        // Pinned to the top left corner, so that more height extends downwards.
        content.Box!.Pin(new(0, 1));
        content.Box.SizeDelta = node.Box!.Size;
        if (line.Kind != "scroll")
            node.Add<ScrollView>();
        return content;
    }

    /// <summary>Content placed by hand is as large as what lies in it.</summary>
    private static void Grow(Node content)
    {
        // With y pointing up from the content's top, the lowest edge is negative: at -500 the
        // content needs a height of 500. Content is not made smaller, and DefaultIfEmpty keeps Min
        // from throwing when there are no children.
        var lowest = content.Children.Select(c => c.Box!).Select(b => b.Local.Y + b.RawRect.Y).DefaultIfEmpty(0).Min();
        if (-lowest > content.Box!.SizeDelta.Y)
            content.Box.SizeDelta = content.Box.SizeDelta with { Y = -lowest };
    }

    /// <summary>Parts that a control needs and the file leaves to it.</summary>
    private static void Complete(Made made)
    {
        // A "+" line has the same node inside and out, so it does not overwrite the content its
        // parent line has set.
        if (made.Node.Get<ScrollView>() is { } scroll && made.Inside != made.Node)
            (scroll.Content, scroll.Viewport) = (made.Inside, made.Inside.Parent);
        if (made.Node.Get<Slider>() is { } slider && made.Line.Kind is "slider" or "bar")
        {
            // A part the file brings under the expected name is kept. The same test stops a second
            // set when a "+" line comes to this node again.
            if (made.Node.Find("Fill") == null)
                Stretched("Fill", made.Node).Add<Image>().Color = Color.Rgb(0xF29A28);
            if (slider is not ScrollBar && made.Node.Find("Handle") == null)
                Handle(made.Node);
        }
        if (made.Node.Get<TextField>() is { } field)
        {
            if (made.Node.Find("Hint") == null)
                field.Hint = FieldLabel("Hint", made.Node, field, _hint);
            if (made.Node.Find("Label") == null)
            {
                field.Label = FieldLabel("Label", made.Node, field, Color.Rgb(0x5C3D26));
                if (field.Hint?.Node.Box is { } hint)
                    field.Label.Node.Box?.CopyFrom(hint);                  // typed text begins where the hint did
            }
        }
    }

    private static Node Stretched(string name, Node parent, float margin = 0)
    {
        var node = new Node(name, parent);
        node.Box!.Fill(margin);
        return node;
    }

    private static void Handle(Node slider)
    {
        var handle = Stretched("Handle", slider);
        handle.Box!.SizeDelta = new(16, 8);
        handle.Add<Image>().Color = Color.Rgb(0x63CDB8);
    }

    private static Label FieldLabel(string name, Node parent, TextField field, Color color)
    {
        var margin = parent.Box!.Rect.Width > 160 ? 14 : 8;                // long fields have rounder ends
        var label = Stretched(name, parent, margin).Add<Label>();
        label.Color = color;
        label.Wrap = field.Lines;
        label.Down = field.Lines ? Align.Start : Align.Middle;
        // On a stretched box SizeDelta is the difference from the parent: a field 200 wide has
        // margin 14, which gives (-28, -16).
        if (field.Lines)
            label.Node.Box!.SizeDelta = new(-2 * margin, -16);
        return label;
    }
}
