namespace Client;

/// <summary>Shows a text where a list has nothing to show, and an empty nest above it where there is room.</summary>
public class EmptyNote : Component
{
    private const float Side = 84, Above = 64, Room = 115;

    /// <summary>Seconds after which an answer may be lost.</summary>
    private const float Patience = 20;

    /// <summary>Seconds in which a window that opens fills its list.</summary>
    private const float Opening = 0.1f;

    /// <summary>Seconds by which some windows ask before they open.</summary>
    private const double AsksBefore = 0.5;

    public ReuseLayout? list;
    private Image? _nest;
    private int _filling;
    private float _waited;
    private double _since;
    private bool _isTold;

    /// <summary>What the server may still list isn't missing yet, nor is what it can't be asked for without a line. What was asked
    /// before the list was there isn't about it.</summary>
    private bool IsAnswerDue => Common.m_ThreadPoolMgr.IsLost(Role.realCurLoginRid)
        || Common.m_ThreadPoolMgr.GetAllGameSocketDriver().Values.Any(line => line.Open.IsAnySince(_since));

    protected override void OnEnabled()
    {
        (_isTold, _waited) = (false, 0);
        _since = Clock.Now - AsksBefore;
        Show();
    }

    protected override void OnStarted()
    {
        if (list?.Node.Box is not { } around || Node.Box is not { } own)
            return;
        // The window may still be growing.
        var (low, high) = own.Corners;
        if ((around.Corners.UpperRight.Y - (low.Y + high.Y) / 2) * own.Rect.Height < Room * (high.Y - low.Y))
            return;
        var nest = new Node("nest", Node) { Layer = Node.Layer };
        _nest = nest.Add<Image>();
        _nest.Sprite = UITool.Public("icon_empty");
        _nest.HitTarget = false;
        nest.Box!.SizeDelta = new(Side, Side);
        nest.Box.Position = new(0, Above);
    }

    protected override void OnFrame()
    {
        // A list that begins anew, or is hidden until its rows are there, says nothing about them yet.
        var isEmpty = list is { cellCount: 0, Node.Active: true };
        if (!isEmpty || (_filling != list!.Fillings && IsAnswerDue))
            (_isTold, _waited) = (false, 0);
        _filling = list?.Fillings ?? 0;
        if (isEmpty && !_isTold)
        {
            _waited += Clock.RealDelta;
            _isTold = _waited > (IsAnswerDue ? Patience : Opening);
        }

        Show();
    }

    private void Show()
    {
        if (Node.Get<Label>() is { } note)
            note.Enabled = _isTold;
        if (_nest != null)
            _nest.Enabled = _isTold;
    }
}
