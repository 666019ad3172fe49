/*
 * Builds a panel out of nodes that stay from frame to frame while the caller describes it anew
 * each time. Begin resets the top group, each call takes the next child of the current group
 * through Next, and Place puts it after those before it. Row and Column make a new group current
 * until they are disposed. End destroys what was not called for again and sets the panel's size.
 * Clicks arrive between descriptions and wait in the element until its call takes them.
 */
namespace Engine;

/// <summary>
/// Describes a panel from top to bottom, in window pixels. Each call finds again what the same call made in the frame before,
/// by its place, so a button can tell whether it was pressed since.
/// </summary>
public sealed class PanelPen
{
    private const float Gap = 4, LineHeight = 30, Margin = 10;
    private const int Layer = 31;                                                                           // no game layer has this number

    private static readonly Color _dark = new(0.1f, 0.1f, 0.12f, 0.92f), _raised = new(0.28f, 0.3f, 0.36f),
        _sunken = new(0.05f, 0.05f, 0.06f), _ink = new(0.92f, 0.92f, 0.92f);

    private readonly Camera _camera;
    private readonly Canvas _canvas;
    private readonly Group _top;
    private Group _group;

    /// <summary>Elements side by side or below each other, and how much room they have taken so far.</summary>
    private sealed class Group(Node node, bool across)
    {
        public readonly Node Node = node;
        public readonly bool Across = across;
        /// <summary>
        /// Includes a gap after each element, the last one too: two buttons 100 wide make a row of
        /// 208.
        /// </summary>
        public Vector2 Size;
        public float Width;
        public int Count;
    }

    /// <summary>What a call has to find again.</summary>
    private sealed class Element : Component
    {
        public string Kind = "", Text = "";
        public object? Owner;
        public bool Pressed;
    }

    private sealed class Opened(PanelPen pen, Group inner, Group outer) : IDisposable
    {
        public void Dispose()
        {
            // The group has its full size only now, so it is placed here and not when it was
            // opened. The outer group must be current again before Place, which adds to the
            // current one. Nested groups have to be disposed innermost first.
            Finish(inner);
            pen._group = outer;
            pen.Place(inner.Node, new(Math.Max(inner.Width, inner.Size.X), inner.Size.Y));
        }
    }

    internal PanelPen(string name)
    {
        var root = new Node($"{name} (panel)") { Persistent = true };
        _camera = new Node("Camera", root) { LocalPosition = new(0, 0, -10) }.Add<Camera>();
        (_camera.Depth, _camera.Mask) = (float.MaxValue, 1 << Layer);
        // The layer is set before anything is put below, because new nodes take their parent's.
        // The canvas too has to come before the elements: it gives the sheet a box, and only below
        // a box do children get theirs.
        var sheet = new Node("Canvas", root) { Layer = Layer };
        _canvas = sheet.Add<Canvas>();
        _canvas.Camera = _camera;
        _top = _group = new(Child(sheet, "Elements"), across: false);
    }

    internal Canvas Canvas => _canvas;

    /// <summary>Darkens the window behind the panel and keeps the pointer from it.</summary>
    public void Cover()
    {
        // Takes a turn in the order but no room, as it never goes through Place. Called first, it
        // lies behind the rest. It undoes the top group's offset: with that at (200, -150), it
        // sits at (-200, 150), the window's corner.
        var cover = Next("cover", "");
        var ground = cover.Node.Get<Image>() ?? cover.Node.Add<Image>();
        ground.Color = _dark;
        (cover.Node.Box!.SizeDelta, cover.Node.Box.Position) = (Runtime.Current.Window, -_top.Node.Box!.Position);
    }

    public void Text(string text, float width = 0)
    {
        var label = Write(Next("text", text).Node, text, Align.Start);
        Place(label.Node, new(width > 0 ? width : label.Preferred.X, LineHeight));
    }

    /// <summary>True once after each press.</summary>
    public bool Button(string text, float width = 0, float height = 0)
    {
        var element = Next("button", text);
        // The parts are added once per element; doing it each frame would pile up click handlers.
        if (element.Node.Get<Button>() == null)
        {
            element.Node.Add<Image>().Color = _raised;
            element.Node.Add<Button>().Clicked.Add(() => element.Pressed = true);
        }
        var label = Write(Inner(element.Node), text, Align.Middle);
        Place(element.Node, new(width > 0 ? width : label.Preferred.X + 2 * Margin, height > 0 ? height : LineHeight));
        return Take(element);
    }

    /// <summary>The state after a press, if there was one.</summary>
    public bool Check(string text, bool on, float width)
    {
        var element = Next("check", text);
        if (element.Node.Get<Button>() == null)
            element.Node.Add<Button>().Clicked.Add(() => element.Pressed = true);
        // A press flips the caller's value, and only the result tells of it. The caller has to
        // keep it and pass it in next time, or the mark falls back a frame later.
        on ^= Take(element);
        Write(element.Node, $"[{(on ? 'x' : ' ')}] {text}", Align.Start);
        Place(element.Node, new(width, LineHeight));
        return on;
    }

    /// <summary>A line to type in; gives the text as it stands now. Another owner starts with its own text.</summary>
    public string Field(object owner, string text, float width)
    {
        var element = Next("field", "");
        var field = element.Node.Get<TextField>();
        if (field == null)
        {
            element.Node.Add<Image>().Color = _sunken;
            field = element.Node.Add<TextField>();
            field.MarksAll = true;
            field.Label = Write(Inner(element.Node), "", Align.Start);
        }
        // element.Text is what the last call returned. A different text from the caller thus means
        // a change from outside, which waits while the user types. A new owner doesn't wait and
        // also ends the focus. Owners are compared by reference, so a value boxed anew each frame
        // would reset the field each time.
        if (!ReferenceEquals(element.Owner, owner) || element.Text != text && !field.Focused)
        {
            field.Focused &= ReferenceEquals(element.Owner, owner);
            (element.Owner, field.Text) = (owner, text);
        }
        Place(element.Node, new(width, LineHeight));
        return element.Text = field.Text;
    }

    /// <summary>Side by side until it is disposed.</summary>
    public IDisposable Row(float width = 0) => Open("row", across: true, width);

    /// <summary>Below each other until it is disposed.</summary>
    public IDisposable Column() => Open("column", across: false, 0);

    internal void Begin()
    {
        // Makes one canvas unit one window pixel: the camera's size is half the window's height in
        // world units, so 1080 pixels at 100 per unit give 5.4.
        var window = Runtime.Current.Window;
        (_canvas.Reference, _camera.Size) = (window, window.Y / (2 * _canvas.PixelsPerUnit));
        _group = _top;
        Reset(_top);
    }

    internal void End(bool centred = false)
    {
        Finish(_top);
        var window = Runtime.Current.Window;
        // Rounded below to whole pixels; Y is negated because it grows upwards while the panel is
        // described downwards.
        var corner = centred ? (window - _top.Size) / 2 : default;
        (_top.Node.Box!.SizeDelta, _top.Node.Box.Position) = (_top.Size, new(MathF.Round(corner.X), -MathF.Round(corner.Y)));
    }

    internal void Close() => _canvas.Node.Parent?.Destroy();

    private IDisposable Open(string kind, bool across, float width)
    {
        var outer = _group;
        _group = new(Next(kind, "").Node, across) { Width = width };
        return new Opened(this, _group, outer);
    }

    private static void Reset(Group group) => (group.Size, group.Count) = (default, 0);

    private static void Finish(Group group)
    {
        // Children past the count were not called for this time: of five with three described, the
        // last two go.
        foreach (var left in group.Node.Children.Skip(group.Count).ToList())
            left.Destroy();
    }

    /// <summary>The element that stands here since the last frame, or a new one when that was another.</summary>
    private Element Next(string kind, string text)
    {
        var (node, index) = (_group.Node, _group.Count++);
        var element = index < node.Children.Count ? node.Children[index].Get<Element>() : null;
        // A button's text is part of its identity, so a press never passes to another button that
        // moved into its place. With A and B described before and now only B, A is replaced by a
        // fresh B, and the old B goes in Finish.
        if (element == null || element.Kind != kind || kind == "button" && element.Text != text)
        {
            if (element != null)
                element.Node.Destroy();
            var fresh = Child(node, kind);
            // The new node was appended last; the replaced one has already left the list, so this
            // index is its old place.
            fresh.Index = index;
            element = fresh.Add<Element>();
            (element.Kind, element.Text) = (kind, text);
        }
        return element;
    }

    private static bool Take(Element element)
    {
        var pressed = element.Pressed;
        element.Pressed = false;
        return pressed;
    }

    private void Place(Node node, Vector2 size)
    {
        if (node.Box is not { } box)
            return;
        var at = _group.Across ? new Vector2(_group.Size.X, 0) : new Vector2(0, -_group.Size.Y);
        (box.SizeDelta, box.Position) = (size, at);
        _group.Size = _group.Across
            ? new(_group.Size.X + size.X + Gap, Math.Max(_group.Size.Y, size.Y))
            : new(Math.Max(_group.Size.X, size.X), _group.Size.Y + size.Y + Gap);
    }

    private static Node Child(Node parent, string name)
    {
        var node = new Node(name, parent);
        node.Box?.Pin(new(0, 1));
        return node;
    }

    private static Node Inner(Node node)
    {
        if (node.Children.Count > 0)
            return node.Children[0];
        var inner = new Node("Text", node);
        inner.Box?.Fill(Margin / 2);
        return inner;
    }

    private static Label Write(Node node, string text, Align across)
    {
        var label = node.Get<Label>();
        if (label == null)
        {
            label = node.Add<Label>();
            label.Style = new() { Size = 16 };
            label.Color = _ink;
            label.Wrap = false;
            label.Across = across;
        }
        // Runs each frame, so the text is only assigned when it differs; the style and alignment
        // are set once, on creation.
        if (label.Text != text)
            label.Text = text;
        return label;
    }
}
