namespace Client;

/// <summary>The page number between two arrows that stop at the ends. Servers count rows from 1, pages are counted from 0.</summary>
internal sealed class PageTurner
{
    private readonly ButtonBase _left, _right;
    private readonly Label _shown;
    private readonly int _size;
    private readonly Action _turned;

    public PageTurner(Scope scope, ButtonBase left, ButtonBase right, Label shown, int size, Action turned)
    {
        (_left, _right) = (left, right);
        (_shown, _size) = (shown, size);
        _turned = turned;
        scope.On(left.Clicked, () => Turn(-1));
        scope.On(right.Clicked, () => Turn(1));

        void Turn(int by)
        {
            if (Page + by < 0 || Page + by >= Pages)
                return;
            Page += by;
            turned();
        }
    }

    public int Page { get; private set; }
    public int Pages { get; private set; } = 1;
    public long First => Page * _size + 1;
    public long Last => Page * _size + _size;

    public void Begin() => Page = 0;

    public void Open(int page) => Page = page;

    /// <summary>Turns back to the last page where the one that is open has gone.</summary>
    public void Count(long rows, int fewest = 1)
    {
        Pages = (int)Math.Max(fewest, (rows + _size - 1) / _size);
        var isGone = Page > 0 && Page >= Pages;
        if (isGone)
            Page = Math.Max(0, Pages - 1);
        _shown.Text = $"{Page + 1}/{Pages}";
        PageArrows.Show(_left, _right, Page + 1, Pages);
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
}
