/*
 * Keeps the option texts and the index of the chosen one, and builds the list out of nodes when it
 * opens. A click leads to Open, which covers the canvas and calls Option for each text; a row's
 * click leads to Pick, which stores the choice, closes and raises Picked. _list is the root of
 * those nodes, and the list counts as open while it is alive.
 */
namespace Engine;

/// <summary>Shows its caption in the label on or below its node; a click opens the list of options above everything else.</summary>
public sealed class DropDown : Component, IPointerClick, IArranged
{
    private const float RowHeight = 34, TallestList = 340;

    public string Caption = "";
    public readonly Signal<int> Picked = new();

    [Setting] private List<string> _options = [];
    private Node? _list;

    public int Index { get; private set; }

    /// <summary>
    /// Raises no Picked. The index is held within the options: of three, a shown of 7 gives 2; with
    /// none it is 0 and the caption is empty.
    /// </summary>
    public void Refill(IEnumerable<string> options, int shown)
    {
        _options.Clear();
        _options.AddRange(options);
        Index = Math.Clamp(shown, 0, Math.Max(0, _options.Count - 1));
        Caption = _options.ElementAtOrDefault(Index) ?? "";
        // Open rows hold indexes into the former options, so they have to go.
        Close();
    }

    void IPointerClick.PointerClick(PointerEvent e)
    {
        if (_list.Alive())
            Close();
        else if (_options.Count > 0)
            Open();
    }

    void IArranged.Arrange()
    {
        if (Node.Down<Label>() is { } label && label.Text != Caption)
            label.Text = Caption;
    }

    /// <summary>
    /// The list hangs under the canvas and not under this node, so it has to be taken down here.
    /// </summary>
    protected override void OnDisabled() => Close();

    private void Close()
    {
        _list?.Destroy();
        _list = null;
    }

    private void Pick(int option)
    {
        (Index, Caption) = (option, _options[option]);
        // Closed before the signal, so that a listener finds Index and Caption set and no list
        // open.
        Close();
        Picked.Raise(option);
    }

    private void Open()
    {
        var canvas = Node.Up<Canvas>()!.Node;
        _list = Cover(new("Options", canvas));                             // a click beside the list closes it
        _list.Add<Image>().Color = default;
        _list.Add<Button>().Clicked.Add(() =>
        {
            Close();
            Pointer.PassClick(Node);
        });

        var own = Node.Box!.Rect;
        // Ten rows show at most: 4 options give 136, while 12 give 340 with 408 to scroll through.
        var height = Math.Min(TallestList, _options.Count * RowHeight);
        var frame = new Node("Viewport", _list);
        frame.Box!.Pivot = new(0, 1);
        frame.Box.SizeDelta = new(own.Width, height);
        frame.Position = Vector3.Transform(new(own.X, own.Y, 0), Node.World);
        frame.Add<Image>().Color = Color.Rgb(0xFFFAF0);
        frame.Add<ClipArea>();

        var content = new Node("Content", frame);
        content.Box!.AnchorMin = new(0, 1);
        content.Box.AnchorMax = new(1, 1);
        content.Box.Pivot = new(0.5f, 1);
        content.Box.SizeDelta = new(0, _options.Count * RowHeight);
        var scroll = frame.Add<ScrollView>();
        (scroll.Content, scroll.Viewport) = (content, frame);
        for (var i = 0; i < _options.Count; i++)
            Option(content, i);
    }

    /// <summary>
    /// The index is a parameter so that each row's click keeps its own; a lambda over the loop's
    /// counter would see its last value.
    /// </summary>
    private void Option(Node content, int index)
    {
        var row = new Node(_options[index], content);
        row.Box!.AnchorMin = new(0, 1);
        row.Box.AnchorMax = new(1, 1);
        row.Box.Pivot = new(0.5f, 1);
        (row.Box.SizeDelta, row.Box.Position) = (new(0, RowHeight), new(0, -index * RowHeight));
        row.Add<Image>().Color = index == Index ? Color.Rgb(0xFFE6A4) : default;
        row.Add<Button>().Clicked.Add(() => Pick(index));

        var label = Cover(new("Text", row)).Add<Label>();
        label.Text = _options[index];
        label.Across = Align.Middle;
        label.Wrap = false;
        label.HitTarget = false;
        label.Color = Color.Rgb(0x5C3D26);
        label.Style = new() { Size = 18 };
    }

    private static Node Cover(Node node)
    {
        node.Box!.Fill();
        return node;
    }
}
