/*
 * Follows the pointer over a label and paints the link beneath it by overwriting the corner
 * colours of its characters. PointerEnter and OnFrame find the link, Light saves the old colours
 * and paints, and Unlight puts them back. A lit link must go through Unlight before the next
 * Light, which clears the saved colours. Clicks are handled apart from this and broadcast the
 * parsed link id.
 */
namespace Client;

/// <summary>Makes the links of a label clickable and colours the one under the pointer.</summary>
public class RichTextEvent : Component, IPointerClick, IPointerHover, IPointerPress
{
    private static readonly Color _lit = new(1, 0, 0);
    private readonly Dictionary<int, Color[]> _colours = [];
    private string _text = "";
    private bool _isOver;

    public Label TextComponent;
    public int enterLinkIndex { get; private set; } = -1;

    /// <summary>Only its links do, each by itself.</summary>
    bool IPointerClick.Answers => false;

    public void PointerClick(PointerEvent e)
    {
        var link = TextComponent.LinkAt(e.Position);
        // A negative index means no link, and an id for which PareLinkID returns null is passed
        // over.
        if (link >= 0 && RichTextUtils.PareLinkID(TextComponent.Links[link].Id) is { } set)
            EventManager.OnClickRichTextLink.BroadcastMessage(set);
    }

    public void PointerEnter(PointerEvent e)
    {
        _isOver = true;
        Light(TextComponent.LinkAt(e.Position));
    }

    public void PointerExit(PointerEvent e)
    {
        _isOver = false;
        Unlight();
    }

    public void PointerDown(PointerEvent e) { }
    public void PointerUp(PointerEvent e) { }

    protected override void OnCreated() => TextComponent ??= Node.Get<Label>()!;

    protected override void OnFrame()
    {
        // Away from the label the index is compared with itself, so nothing changes until the
        // pointer enters again.
        var link = _isOver ? TextComponent.LinkAt(Pointer.Position) : enterLinkIndex;
        if (link == enterLinkIndex)
            return;
        Unlight();
        Light(link);
    }

    private void Light(int index)
    {
        enterLinkIndex = index;
        if (index < 0)
            return;
        var (link, lit) = (TextComponent.Links[index], _lit.Beside(TextComponent.Color));
        _text = TextComponent.Text;
        _colours.Clear();
        for (var i = link.First; i < link.First + link.Length; i++)
        {
            if (!TextComponent[i].Visible)
                continue;
            // The copy is needed because Array.Fill overwrites the same array in the next step.
            _colours[i] = [.. TextComponent[i].Corners];
            Array.Fill(TextComponent[i].Corners, lit);
        }

        TextComponent.Repaint();
    }

    /// <summary>The label may show another text by now, as lists do that move on.</summary>
    private void Unlight()
    {
        if (enterLinkIndex < 0)
            return;
        // Reset before the text check, so that a label whose text has changed also counts as
        // unlit. Its saved colours are not written back, as they belong to the characters of the
        // old text.
        enterLinkIndex = -1;
        if (TextComponent.Text != _text)
            return;
        foreach (var (i, colours) in _colours)
            colours.CopyTo(TextComponent[i].Corners, 0);
        TextComponent.Repaint();
    }
}
