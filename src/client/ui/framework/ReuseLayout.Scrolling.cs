namespace Client;

public partial class ReuseLayout
{
    /// <summary>Scrolls shortly after, when what was added has its place.</summary>
    public void ScrollTo(Vector2 pos) => Scheduler.DaleyScheduler(0.2f, () =>
    {
        if (scrollRect.Alive())
            scrollRect.Position = pos;
    });

    public IEnumerator ScrollPos(float pos)
    {
        while (scrollRect.Alive() && Math.Abs(pos - Along) > 0.01f)
        {
            Along += (pos - Along) * Math.Clamp(Clock.RealDelta, 0, 1);
            yield return null;
        }
    }

    /// <summary>Before rows are filled that have moved: what the player reads or is about to press stays where it is. Whoever is
    /// at the start sees what comes there.</summary>
    public void FollowRows(int places)
    {
        if (!initOk || Scrolled < 1 || RowLength != null)
            return;
        var way = places / ColOrRowCount * (LineLength(0) + LineGap);
        Node.Box!.Position += IsVertical ? new Vector2(0, way) : new(-way, 0);
    }

    /// <summary>Scrolls no further than it takes to see all of a row.</summary>
    public void Reveal(int index)
    {
        var (line, hidden) = (index / ColOrRowCount, _lines[^1] - ViewLength);
        if (hidden <= 0)
            return;
        var part = Math.Min(Math.Max(Scrolled, _lines[line] + LineLength(line) - ViewLength), _lines[line]) / hidden;
        Along = IsVertical ? 1 - part : part;
        Place(refill: false);                                              // a view that is only opening tells of no move yet
    }

    /// <summary>Brings a row into view and reports its cell as selected.</summary>
    public IEnumerator SelectCell(int index, bool isImmediately)
    {
        yield return null;
        if (index >= cellCount || !this.Alive())
            yield break;

        // The top of a list is 1, its left end 0.
        var part = PartOf(index);
        var pos = IsVertical ? 1 - part : part;
        if (isImmediately)
        {
            if (!IsSeenWhole(index))
                Along = pos;
            yield return null;
        }
        else
        {
            yield return ScrollPos(pos);
        }

        if (childList.TryGetValue(index, out var placed) && placed.screenBase is { } sub)
            onSelectCell?.Invoke(sub);
    }

    private bool IsSeenWhole(int index)
    {
        var line = index / ColOrRowCount;
        return _lines[line] >= Scrolled - 1 && _lines[line] + LineLength(line) <= Scrolled + ViewLength + 1;
    }

    /// <summary>Where the list stands when a row is as far down the view as it is down the list, and all of it in view.</summary>
    private float PartOf(int index)
    {
        var hidden = _lines[^1] - ViewLength;
        if (hidden <= 0)
            return 0;
        var line = index / ColOrRowCount;
        var lowest = _lines[line] + LineLength(line) - ViewLength;
        return Math.Clamp(Math.Max(lowest, Math.Min(_lines[line], index / (float)cellCount * hidden)) / hidden, 0, 1);
    }

    private float Along
    {
        get => scrollRect == null ? 0 : IsVertical ? scrollRect.Position.Y : scrollRect.Position.X;
        set
        {
            if (scrollRect.Alive())
                scrollRect.Position = IsVertical ? scrollRect.Position with { Y = value } : scrollRect.Position with { X = value };
        }
    }

    /// <summary>A list that ends between two rows, or only just cuts one, looks whole, whatever follows. Where half a row is seen it says
    /// enough.</summary>
    private protected virtual bool MayLookWhole
    {
        get
        {
            const float least = 0.25f;
            var row = IsVertical ? cellSize.Y : cellSize.X;
            var length = IsVertical ? ViewSize().Y : ViewSize().X;
            var seen = (length - MathF.Floor((length + LineGap) / (row + LineGap)) * (row + LineGap)) / row;
            return seen is < least or > 1 - least;
        }
    }

    private void AddBar()
    {
        const float breadth = 4, reach = 4;
        if (scrollRect is not { Bar: null } view || view is NWScrollView || m_PointingEndArrow != null || !MayLookWhole)
            return;
        var bar = new Node("bar", view.Node);
        var (along, across) = IsVertical ? (Vector2.UnitY, Vector2.UnitX) : (Vector2.UnitX, -Vector2.UnitY);
        var corner = IsVertical ? Vector2.UnitX : Vector2.Zero;
        bar.Box!.Pin(corner);
        bar.Box.AnchorMax = corner + along;
        bar.Box.SizeDelta = Vector2.Abs(across) * breadth;
        bar.Box.Position = across * breadth;                               // lists end 6 px before their frame
        var thumb = new Node("Fill", bar);
        thumb.Box!.Fill();
        Paint(bar, 0xD8C193);
        Paint(thumb, 0x45B3A6);
        // So thin a bar would be hard to take hold of.
        var hold = new Node("hold", bar);
        hold.Box!.Fill(-reach);
        hold.Add<Image>().Color = default;
        view.Bar = bar.Add<ScrollBar>();

        static void Paint(Node part, uint color)
        {
            var picture = part.Add<Image>();
            (picture.Color, picture.HitTarget) = (Color.Rgb(color), false);
        }
    }

    private void ShowArrow()
    {
        if (cellCount > 0 && !m_IsShowArrow)
            return;
        m_PointingFirstArrow.SetActiveEx(cellCount > 0 && Scrolled > _lines[0] + 0.5f);
        m_PointingEndArrow.SetActiveEx(cellCount > 0 && Scrolled + ViewLength < _lines[^1] - 0.5f);
    }
}
