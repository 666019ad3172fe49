namespace Engine;

public static partial class Pointer
{
    private const float DragStart = 10;                                    // canvas units
    private const double DoubleClick = 0.4;                                // seconds from one click to the next

    /// <summary>What one finger, or the mouse, is doing.</summary>
    private sealed class Contact(int finger)
    {
        public readonly PointerEvent Event = new() { Finger = finger };
        public Node? Under, First, Pressed, Clicked, Dragged;

        /// <summary>What lies there has changed too short a while ago to be meant.</summary>
        public bool IsLate;

        public double Since;
    }

    /// <summary>What a click has met: where, when, and how it looked before anybody heard of it.</summary>
    private readonly record struct Met(PointerEvent Event, double At, Node? On, (string Place, string Words) Look);

    private const double OwnDoing = 1.5, UntilSeen = 0.35;                 // seconds

    private static Met? _last;

    /// <summary>By whose last click something has been done, and when.</summary>
    private static (Node? On, int Finger, double At) _finished;

    /// <summary>Where something else has come to lie, and when.</summary>
    private static readonly Dictionary<Node, double> _replacements = [];

    private static readonly Dictionary<int, Contact> _contacts = [];
    private static readonly PointerEvent _hover = new();
    private static List<Touch> _touches = [];
    private static Node? _hovered;

    internal static void Read(InputState input)
    {
        _touches = input.Touches;
        _hover.Delta = input.Mouse - _hover.Position;
        _hover.Position = input.Mouse;
    }

    internal static void Clear()
    {
        _contacts.Clear();
        _touches = [];
        _hovered = null;
        _last = null;
        _finished = default;
        ClickedAt = double.NegativeInfinity;
        _replacements.Clear();
        _hover.Position = default;
    }

    /// <summary>First everything is looked up, then everybody hears of it.</summary>
    internal static void Dispatch(Vector2 wheel)
    {
        foreach (var finger in _contacts.Keys)
            if (!IsDown(finger))
                _contacts.Remove(finger);
        foreach (var touch in _touches)
        {
            if (touch.Phase == TouchPhase.Began || !_contacts.TryGetValue(touch.Finger, out var hand))
                _contacts[touch.Finger] = hand = new(touch.Finger) { Event = { Start = touch.Position, Position = touch.Position } };
            hand.Under = Top(touch.Position);
        }

        var below = _touches.Count > 0 ? _contacts[_touches[0].Finger].Under : Top(_hover.Position);
        MoveHover(below);
        Hover.Follow(below);
        foreach (var touch in _touches)
            Handle(_contacts[touch.Finger], touch);
        if (wheel != default && below != null)
            Roll(below, wheel);
    }

    /// <summary>Whoever hears of a click just now.</summary>
    public static Node? Clicked { get; private set; }

    /// <summary>When something was clicked last.</summary>
    public static double ClickedAt { get; private set; } = double.NegativeInfinity;

    /// <summary>
    /// What lies under the finger by now gets the click as well that something over it has had, unless it is what had opened that:
    /// the same button closes it.
    /// </summary>
    public static void PassClick(Node? opener)
    {
        if (_touches is not [var touch, ..] || Top(touch.Position) is not { } below
            || opener != null && Handler<IPointerClick>(below) == opener)
            return;
        var e = _contacts[touch.Finger].Event;
        TextField.PressedOn(below);
        // Text fields wait for the press.
        Send<IPointerPress>(below, h => h.PointerDown(e));
        Send<IPointerPress>(below, h => h.PointerUp(e));
        Click(below, e);
    }

    /// <summary>For keys that press something.</summary>
    public static void Click(Node on)
    {
        const int key = -1;
        var (e, now, button) = (new PointerEvent { Finger = key, Hit = on }, Runtime.Current.Now, Handler<IPointerClick>(on));
        if (IsFinished(key, button, now))
            return;
        _last = new(e, now, button, default);
        Click(on, e);
    }

    private static void Click(Node on, PointerEvent e)
    {
        Clicked = Handler<IPointerClick>(on);
        ClickedAt = Runtime.Current.Now;
        Send<IPointerClick>(on, h => h.PointerClick(e));
        Clicked = null;
    }

    private static bool IsDown(int finger)
    {
        foreach (var touch in _touches)
            if (touch.Finger == finger)
                return true;
        return false;
    }

    private static void MoveHover(Node? below)
    {
        var now = Handler<IPointerHover>(below);
        if (now == _hovered)
            return;
        var before = _hovered;
        _hovered = now;
        _hover.Hit = below;
        if (before.Alive())
            Send<IPointerHover>(before, h => h.PointerExit(_hover));
        if (now.Alive())
            Send<IPointerHover>(now, h => h.PointerEnter(_hover));
    }

    private static void Handle(Contact hand, Touch touch)
    {
        var e = hand.Event;
        e.Delta = touch.Position - e.Position;
        e.Position = touch.Position;
        e.Hit = hand.Under;
        if (touch.Phase == TouchPhase.Began)
            Press(hand);
        else if (e.Delta != default)
            Move(hand);
        if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled)
            Release(hand, touch.Phase == TouchPhase.Ended);
    }

    private static void Press(Contact hand)
    {
        hand.First = hand.Under;
        hand.Since = Runtime.Current.Now;
        hand.IsLate = IsLate(hand) || IsUnseen(hand.Under, hand.Since)
            || IsFinished(hand.Event.Finger, Handler<IPointerClick>(hand.Under), hand.Since);
        if (hand.IsLate)
            return;
        TextField.PressedOn(hand.Under);
        hand.Pressed = Handler<IPointerPress>(hand.Under);
        hand.Clicked = Handler<IPointerClick>(hand.Under);
        if (hand.Pressed != null)
            Send<IPointerPress>(hand.Pressed, h => h.PointerDown(hand.Event));
    }

    /// <summary>Others have put something else in the place of what a node showed. Whoever clicks there just now still means what was
    /// there before. After a click of his own he expects it, unless it was asked for before that click.</summary>
    public static void Replace(Node on, double asked = double.MaxValue)
    {
        var now = Runtime.Current.Now;
        if (_last is { } last && now - last.At < OwnDoing && last.At <= asked)
            return;
        foreach (var (node, at) in _replacements)
            if (!node.Alive() || now - at > OwnDoing)
                _replacements.Remove(node);
        _replacements[on] = now;
    }

    /// <summary>What the last click on a node has asked for is done. Nobody has seen yet what another one would do there, and whoever
    /// presses again just now still means the first.</summary>
    public static void Finish(Node on)
    {
        if (_last is { } last && last.On == on)
            _finished = (on, last.Event.Finger, Runtime.Current.Now);
    }

    private static bool IsFinished(int finger, Node? on, double pressed) =>
        on != null && on == _finished.On && finger == _finished.Finger && pressed - _finished.At < UntilSeen;

    private static bool IsUnseen(Node? on, double pressed)
    {
        for (var node = on; node != null && _replacements.Count > 0; node = node.Parent)
            if (_replacements.TryGetValue(node, out var at) && (at > pressed || pressed - at < UntilSeen))
                return true;
        return false;
    }

    /// <summary>Nobody has seen yet what the click before has brought. The same button, as it was, may be clicked as fast as one
    /// likes.</summary>
    private static bool IsLate(Contact hand)
    {
        var e = hand.Event;
        return _last is { } last && last.Event.Finger == e.Finger && Runtime.Current.Now - last.At < DoubleClick
            && (last.Event.Position - e.Start).Length() <= DragStart * UnitPixels(hand)
            && (last.On is { ActiveInTree: false } || last.Look != LookOf(Handler<IPointerClick>(hand.Under)));
    }

    /// <summary>Lists may show the same row with another node by now, or another row in the same place, whose buttons read alike. Numbers
    /// count on with each click.</summary>
    private static (string Place, string Words) LookOf(Node? on) => ($"{on}", on == null ? ""
        : string.Concat(RowOf(on).AllDown<Label>(hidden: false).SelectMany(label => label.Text).Where(sign => !char.IsDigit(sign))));

    /// <summary>The row of a list that a node belongs to; the node itself where it stands in none.</summary>
    private static Node RowOf(Node on)
    {
        var list = on.Parent?.Up<ScrollView>()?.Content;
        for (var node = on; list != null && node != null; node = node.Parent)
            if (node.Parent == list)
                return node;
        return on;
    }

    private static void Move(Contact hand)
    {
        var e = hand.Event;
        if (!e.Dragging && (e.Position - e.Start).Length() > DragStart * UnitPixels(hand)
            && Dragger(hand, e.Position - e.Start) is { } dragged)
        {
            hand.Dragged = dragged;
            e.Dragging = true;
            hand.Clicked = null;
            if (hand.Pressed != dragged)
                Lift(hand);
            Send<IPointerDrag>(dragged, h => h.DragBegin(e));
        }
        if (hand.Dragged.Alive())
            Send<IPointerDrag>(hand.Dragged, h => h.Drag(e));
    }

    private static float UnitPixels(Contact hand) => hand.Under?.Up<Canvas>()?.Factor ?? 1;

    /// <summary>The nearest node that can be dragged this way; a list that runs across lets the one around it move.</summary>
    private static Node? Dragger(Contact hand, Vector2 way)
    {
        var from = hand.Pressed ?? hand.Clicked ?? (hand.First.Alive() ? hand.First : hand.Under);
        for (var node = Handler<IPointerDrag>(from); node != null; node = Handler<IPointerDrag>(node.Parent))
            if (node.Get<ScrollView>() is not { } view || view.Takes(way))
                return node;
        return null;
    }

    private static void Release(Contact hand, bool clicks)
    {
        var e = hand.Event;
        Lift(hand);
        // Buttons that give way under the finger were smaller until now, and the press may have met their rim.
        if (hand.Clicked.Alive() && Top(e.Position) is { } top && Handler<IPointerClick>(top) == hand.Clicked)
            hand.Under = top;
        if (clicks && !hand.IsLate && !e.Dragging)
        {
            _last = new(e, Runtime.Current.Now, hand.Clicked, LookOf(hand.Clicked));
            // Who has chosen something else since then means that.
            if (hand.Clicked != _finished.On)
                _finished = default;
        }

        if (clicks && hand.Clicked.Alive() && Handler<IPointerClick>(hand.Under) == hand.Clicked && !IsUnseen(hand.Clicked, hand.Since)
            && !IsFinished(e.Finger, hand.Clicked, hand.Since))
            Click(hand.Clicked, e);
        if (hand.Dragged.Alive())
            Send<IPointerDrag>(hand.Dragged, h => h.DragEnd(e));
        (hand.Clicked, hand.Dragged) = (null, null);
    }

    private static void Lift(Contact hand)
    {
        var pressed = hand.Pressed;
        hand.Pressed = null;
        if (pressed.Alive())
            Send<IPointerPress>(pressed, h => h.PointerUp(hand.Event));
    }

    private static void Roll(Node below, Vector2 wheel)
    {
        if (below.Up<TextField>()?.Roll(wheel.Y) == true)
            return;
        for (var view = below.Up<ScrollView>(); view != null; view = view.Node.Parent?.Up<ScrollView>())
            if (view.Roll(wheel))
                return;
    }
}
