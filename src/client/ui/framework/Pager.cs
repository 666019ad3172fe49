namespace Client;

/// <summary>Arrows that tell whether there is more, beside a page number or at the ends of a list.</summary>
public static class PageArrows
{
    /// <summary>Each is there only while it leads to another page. In a ring the first one follows the last.</summary>
    public static void Show(ButtonBase back, ButtonBase on, int page, int pages, bool isRing = false)
    {
        back.SetActiveEx(isRing ? pages > 1 : page > 1);
        on.SetActiveEx(isRing ? pages > 1 : page < pages);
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

/// <summary>The page number between two arrows. It wraps round, and answers to a page that has been left are dropped.</summary>
public sealed class Pager
{
    private readonly ButtonBase _back, _on;
    private readonly Label _shown;
    private readonly Action<int> _request;

    public Pager(Scope scope, ButtonBase back, ButtonBase on, Label shown, Action<int> request)
    {
        (_back, _on) = (back, on);
        (_shown, _request) = (shown, request);
        scope.On(back.Clicked, () => Turn(-1));
        scope.On(on.Clicked, () => Turn(1));
    }

    public int Page { get; private set; } = 1;
    public int Pages { get; private set; } = 1;

    public void Begin()
    {
        Pages = 1;
        Fetch(1);
    }

    /// <summary>Whether an answer is for the page asked for.</summary>
    public bool Takes(long page, long pages)
    {
        if (page != Page)
            return false;
        Pages = (int)Math.Max(1, pages);
        Page = Math.Min(Page, Pages);
        Write();
        return true;
    }

    private void Fetch(int page)
    {
        Page = page;
        Write();
        _request(page);
    }

    private void Turn(int by) => Fetch((Page - 1 + by + Pages) % Pages + 1);

    private void Write()
    {
        _shown.Text = $"{Page}/{Pages}";
        PageArrows.Show(_back, _on, Page, Pages, isRing: true);
    }
}
