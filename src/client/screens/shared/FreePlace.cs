namespace Client;

/// <summary>Where a plate covers nothing that is read on the screen just now, and little that can be clicked.</summary>
internal static class FreePlace
{
    private const float Step = 0.2f, Margin = 0.05f, OfWords = 1000, OfButtons = 20, OfNames = 4, LargestButton = 4, OutOfSight = 50;

    /// <summary>Plates rather go up or down than to one side.</summary>
    private const float Aside = 3;

    /// <summary>Of the player's own figure, with the word over it when its level rises.</summary>
    private static readonly Vector2 _mine = new(1.4f, 2.3f);

    private static readonly List<(Rect At, float Worth)> _taken = [];

    /// <summary>The last window that darkens what lies behind it: nobody reads that. -1: there is none.</summary>
    private static int Darkening
    {
        get
        {
            var windows = GameUIManager.Instance.uiRoot.Children;
            var last = windows.Count - 1;
            while (last >= 0 && (!windows[last].Active || windows[last].Get<UICtrlBase>() is not { Darkens: true }))
                last--;
            return last;
        }
    }

    /// <summary>For the middle of its upper edge, as near as can be to where it is wanted. All lengths are those of the world.</summary>
    public static Vector2 Near(Vector2 wanted, Vector2 size, UICtrlBase plate, bool isNew)
    {
        Read(plate);
        // People and the camera move all the time: nothing gives way to them later.
        if (isNew && Darkening < 0)
            ReadMap();
        var (low, high) = plate.Node.Box!.Corners;
        wanted.Y = Math.Max(wanted.Y, Math.Min(low.Y + size.Y, high.Y));   // where few plates stood, more may reach over the edge
        var (best, least) = (wanted, Cost(wanted));
        for (var x = wanted.X - Fit(wanted.X - size.X / 2 - low.X); x + size.X / 2 <= high.X && least > 0; x += Step)
        {
            for (var y = wanted.Y - Fit(wanted.Y - size.Y - low.Y); y <= high.Y; y += Step)
            {
                if (Cost(new(x, y)) is var cost && cost < least)
                    (best, least) = (new(x, y), cost);
            }
        }

        return best;

        float Cost(Vector2 at) => ((at - wanted) * new Vector2(Aside, 1)).Length()
            + Covered(new(at.X - size.X / 2, at.Y - size.Y, size.X, size.Y));
        static float Fit(float room) => MathF.Floor(Math.Max(0, room) / Step) * Step;
    }

    private static float Covered(in Rect plate)
    {
        var covered = 0f;
        foreach (var (at, worth) in _taken)
            covered += worth * Math.Max(0, Math.Min(plate.X + plate.Width, at.X + at.Width) - Math.Max(plate.X, at.X))
                * Math.Max(0, Math.Min(plate.Y + plate.Height, at.Y + at.Height) - Math.Max(plate.Y, at.Y));
        return covered;
    }

    private static void Read(UICtrlBase plate)
    {
        _taken.Clear();
        var windows = GameUIManager.Instance.uiRoot.Children;
        for (var i = Math.Max(0, Darkening); i < windows.Count; i++)
        {
            if (windows[i] == plate.Node)
                continue;
            foreach (var label in windows[i].AllDown<Label>(hidden: false))
            {
                if (label.Enabled && label.Text.Length > 0)
                    Add(label);
            }

            foreach (var button in windows[i].AllDown<IPointerClick>(hidden: false))
            {
                if (button is Component { Enabled: true, Node: { Box.Corners: var (low, high) } node } && high.X - low.X < LargestButton)
                    Add(node, low, high, OfButtons);
            }
        }

        // A banner's text runs through all of it.
        if (GameUIManager.Instance.GetUI<UIBulletinScreen>() is { IsRunning: true, ctrl: UIBulletinCtrl { obj: { Box: { } banner } bar } })
            Add(bar, banner.Corners.LowerLeft, banner.Corners.UpperRight, OfWords);
    }

    private static void ReadMap()
    {
        if (!RoleUIMgr.InstanceExsit() || CameraMgr.Instance.ObjCamera is not { } map || !RoleUIMgr.Instance.m_Canvas.Node.ActiveInTree)
            return;
        foreach (var name in RoleUIMgr.Instance.m_Canvas.Node.AllDown<Label>(hidden: false))
        {
            var (low, high) = name.Node.Box!.Corners;
            Add(GameUIManager.Instance.uiRoot, OnScreen(low), OnScreen(high), OfNames);
        }

        if (Singleton<MainLogic>.Instance.m_MainRoleScript is { } me && me.Alive())
        {
            var left = new Vector2(me.Node.Position.X - _mine.X / 2, me.Node.Position.Y);
            Add(GameUIManager.Instance.uiRoot, OnScreen(left), OnScreen(left + _mine), OfNames);
        }

        Vector2 OnScreen(Vector2 at) =>
            GameUIManager.Instance.uiCamera.ToWorld(map.ToScreen(new(at, 0))) is var seen ? new(seen.X, seen.Y) : default;
    }

    /// <summary>Its box may be much larger than what stands in it, and lists end before their last row does.</summary>
    private static void Add(Label label)
    {
        var (box, (low, high)) = (label.Node.Box!.Rect, label.Node.Box.Corners);
        if (box is not { Width: > 0, Height: > 0 })
            return;
        var (laid, spare) = (label.Laid, new Vector2(1, 1));
        spare -= Vector2.Min(spare, new(laid.Width / box.Width, laid.Height / box.Height));
        spare *= high - low;
        low += spare * new Vector2(Share(label.Across), 1 - Share(label.Down));
        high -= spare * new Vector2(1 - Share(label.Across), Share(label.Down));
        Add(label.Node, low, high, OfWords);

        static float Share(Align align) => align switch { Align.Start => 0, Align.Middle => 0.5f, _ => 1 };
    }

    private static void Add(Node node, Vector2 low, Vector2 high, float worth)
    {
        if (Math.Abs(node.Position.Z) > OutOfSight)
            return;
        if (node.Up<ClipArea>()?.Node.Box?.Corners is var (from, to))
            (low, high) = (Vector2.Max(low, from), Vector2.Min(high, to));
        if (low.X < high.X && low.Y < high.Y)
            _taken.Add((new(low.X - Margin, low.Y - Margin, high.X - low.X + 2 * Margin, high.Y - low.Y + 2 * Margin), worth));
    }
}
