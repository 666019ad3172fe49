namespace Client;

/// <summary>Which day or event of the past a page tells of: the first on the list until the
/// player picks another. Without any there is nothing to see of it.</summary>
internal sealed class DateChoice<T>
{
    private readonly CommonDropDown _widget;
    private readonly string _sign;
    private readonly Action<T> _picked;
    private List<T> _dates = [];
    private List<string> _names = [];
    private int _shown;

    /// <param name="scope">Ends it.</param>
    /// <param name="widget">The drop-down.</param>
    /// <param name="sign">Tells its entries from those of other drop-downs.</param>
    /// <param name="picked">Asks for what happened then.</param>
    public DateChoice(Scope scope, CommonDropDown widget, string sign, Action<T> picked)
    {
        _widget = widget;
        _sign = sign;
        _picked = date => scope.Asks(() => picked(date));
        widget.SetActiveEx(false);
        scope.On(EventManager.OnClickDropDownItem, (_, index, _, its) =>
        {
            // Not while another page covers this one.
            if (its == sign && _widget.Node.ActiveInTree)
                Pick(index);
        });
    }

    public T? Chosen { get; private set; }

    /// <summary>Whoever looks at the first may want to go on to a newer one.</summary>
    public bool IsAtFirst => _dates.Count == 0 || Equals(Chosen, _dates[0]);

    /// <summary>Begins with the first on the list or the one of that name, or stays with the one that is chosen if it is still
    /// there.</summary>
    public void Offer(IEnumerable<T> dates, Func<T, string> name, bool stay = false, string first = "")
    {
        var before = stay && Chosen is { } chosen ? name(chosen) : first;
        (_dates, Chosen) = ([.. dates], default);
        _widget.SetActiveEx(_dates.Count > 0);
        if (_dates.Count == 0)
            return;
        List<string> names = [.. _dates.Select(name)];
        var shown = Math.Max(0, names.IndexOf(before));
        // A list that is open stays so.
        if (shown != _shown || !names.SequenceEqual(_names))
        {
            _names = names;
            _widget.Free();
            _widget.Use<CommonDropDownScreen>(new CommonDropDownScreenParam(names, shown, false, _sign));
        }

        Pick(shown);
    }

    /// <summary>The latest first. Where there was more than one on a day, its hour tells them apart.</summary>
    public void OfferLatest(IEnumerable<T> dates, Func<T, long> begin, bool stay = false)
    {
        List<T> latest = [.. dates.OrderByDescending(begin)];
        var busy = latest.CountBy(Day).Where(count => count.Value > 1).Select(count => count.Key).ToHashSet();
        Offer(latest, date => busy.Contains(Day(date)) ? $"{Day(date)} {Begin(date):HH:mm}" : Day(date), stay);

        DateTime Begin(T date) => TimeUtil.UnixTimeToDateTime(begin(date));
        string Day(T date) => $"{Begin(date):yyyy-M-d}";
    }

    private void Pick(int index)
    {
        if (index >= _dates.Count)
            return;
        Chosen = _dates[_shown = index];
        _picked(Chosen);
    }
}
