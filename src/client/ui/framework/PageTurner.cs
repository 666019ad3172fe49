namespace Client;

/// <summary>Arrows that tell whether there is more, beside a page number or at the ends of a list.</summary>
public static class PageArrows
{
    /// <summary>Each is grey while it leads to no other page. In a ring the first one follows the last.</summary>
    public static void Show(ButtonBase back, ButtonBase on, int page, int pages, bool isRing = false) =>
        (back.Interactable, on.Interactable) = isRing ? (pages > 1, pages > 1) : (page > 1, page < pages);

    public static void Show(ButtonBase back, ButtonBase on, Label number, int page, int pages, bool isRing = false)
    {
        number.Text = $"{page}/{pages}";
        Show(back, on, page, pages, isRing);
    }

    public static void Follow(Scope scope, ScrollView view, Node up, Node down)
    {
        const float end = 0.01f;
        scope.On(view.Moved, Point);
        Point(view.Position);

        void Point(Vector2 at)
        {
            var isLong = view.Content!.Box!.Rect.Height > (view.Viewport ?? view.Node).Box!.Rect.Height + 1;
            (up.Active, down.Active) = (isLong && at.Y < 1 - end, isLong && at.Y > end);
        }
    }
}

/// <summary>The page number between two arrows. Servers count rows from 1, pages are counted from 0.</summary>
public sealed class PageTurner
{
    private readonly ButtonBase _left, _right;
    private readonly Label _shown;
    private readonly int _size;
    private readonly Action _turned;
    private readonly string _of;

    /// <summary>The size is how many rows make a page: 1 where the server counts pages itself.</summary>
    public PageTurner(Scope scope, ButtonBase left, ButtonBase right, Label shown, int size, Action turned, string of = "/")
    {
        (_left, _right) = (left, right);
        (_shown, _of) = (shown, of);
        _size = size;
        _turned = () => scope.Asks(turned);
        scope.On(left.Clicked, () => Turn(-1));
        scope.On(right.Clicked, () => Turn(1));
        Open(0);
    }

    /// <summary>The first page follows the last.</summary>
    public bool IsRing { get; init; }

    public int Page { get; private set; }
    public int Pages { get; private set; } = 1;
    public long First => Page * _size + 1;
    public long Last => Page * _size + _size;

    public void Begin() => Open(0);

    /// <summary>Of rows that are still to be counted.</summary>
    public void Open(int page)
    {
        (Page, Pages) = (page, page + 1);
        Show();
    }

    /// <summary>Turns back to the last page where the one that is open has gone.</summary>
    public void Count(long rows, int fewest = 1)
    {
        Pages = (int)Math.Max(fewest, (rows + _size - 1) / _size);
        var isGone = Page > 0 && Page >= Pages;
        if (isGone)
            Page = Math.Max(0, Pages - 1);
        Show();
        if (isGone)
            _turned();
    }

    /// <summary>The rows of the page; the last ones if it lies beyond the end.</summary>
    public List<T> Of<T>(IReadOnlyCollection<T> rows)
    {
        Page = Math.Min(Page, Math.Max(0, (rows.Count - 1) / _size));
        Count(rows.Count);
        return [.. rows.Skip(Page * _size).Take(_size)];
    }

    private void Show()
    {
        _shown.Text = $"{Page + 1}{_of}{Pages}";
        PageArrows.Show(_left, _right, Page + 1, Pages, IsRing);
    }

    private void Turn(int by)
    {
        var to = Page + by;
        if (IsRing)
            to = (to + Pages) % Pages;
        if (to < 0 || to >= Pages)
            return;
        Page = to;
        _turned();
    }
}
