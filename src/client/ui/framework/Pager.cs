namespace Client;

/// <summary>The page number between two arrows. It wraps round, and answers to a page that has been left are dropped.</summary>
public sealed class Pager(Label shown, Action<int> request)
{
    public int Page { get; private set; } = 1;
    public int Pages { get; private set; } = 1;

    public void Turn(int by)
    {
        if (Pages > 1)
            Fetch((Page - 1 + by + Pages) % Pages + 1);
    }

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
        request(page);
    }

    private void Write() => shown.Text = $"{Page}/{Pages}";
}
