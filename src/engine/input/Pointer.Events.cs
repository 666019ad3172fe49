/*
 * Turns each frame's touches and mouse position into hover, press, click, drag and wheel calls on
 * nodes. Dispatch works on what Read has stored: it looks up what lies under the fingers before
 * any handler runs, lets Watch note what has changed, and then sends the calls. A Contact carries
 * one finger from Press through Move to Release; Takes decides whether its press counts, and
 * Counts is asked again at the release. Keys and PassClick join at the private Click, which
 * records each click in _last for those rules.
 */
namespace Engine;

public static partial class Pointer
{
    private const float DragStart = 10;                                    // canvas units

    /// <summary>What one finger, or the mouse, is doing.</summary>
    private sealed class Contact(int finger)
    {
        public readonly PointerEvent Event = new() { Finger = finger };
        /// <summary>
        /// Under is looked up anew each frame, while First stays what the press met. The others are
        /// handler nodes, and null means that no call is owed.
        /// </summary>
        public Node? Under, First, Pressed, Clicked, Dragged;
        public Look Look;
        public double Since;
        /// <summary>
        /// False until Takes has accepted a press, and OverInterface then treats the finger as
        /// taken by the interface.
        /// </summary>
        public bool Counts;
    }

    private static readonly Dictionary<int, Contact> _contacts = [];
    private static readonly PointerEvent _hover = new();
    private static List<Touch> _touches = [];
    private static Node? _hovered;

    internal static void Read(InputState input)
    {
        _touches = input.Touches;
        _hover.Delta = input.Mouse - _hover.Position;
        _hover.Position = input.Mouse;
        if (input.Typed.Length + input.Written.Length > 0 || input.Wheel != default)
            Expect();
    }

    internal static void Clear()
    {
        _contacts.Clear();
        // A new list, as the old one belongs to the input state.
        _touches = [];
        _hovered = null;
        ClickedAt = double.NegativeInfinity;
        (_changed, _presses) = (default, default);
        _last = default;
        Expect();
        _hover.Position = default;
    }

    /// <summary>First everything is looked up, then everybody hears of it.</summary>
    internal static void Dispatch(Vector2 wheel)
    {
        // A finger that has just ended is still among the touches, so its contact lasts through
        // that frame and goes in the next. Removing while walking the keys is allowed for a
        // Dictionary, adding is not.
        foreach (var finger in _contacts.Keys)
            if (!IsDown(finger))
                _contacts.Remove(finger);
        foreach (var touch in _touches)
        {
            // A finger number may be used again, so a new beginning replaces the old contact. A
            // finger first met halfway gets a contact too, but no Press and thus no click.
            if (touch.Phase == TouchPhase.Began || !_contacts.TryGetValue(touch.Finger, out var hand))
                _contacts[touch.Finger] = hand = new(touch.Finger) { Event = { Start = touch.Position, Position = touch.Position } };
            hand.Under = Top(touch.Position);
        }

        var first = _touches.Count > 0 ? _contacts[_touches[0].Finger] : null;
        var below = first != null ? first.Under : Top(_hover.Position);
        // Has to come before the touches are handled: Press asks when the place under the finger
        // last changed, and that is noted here.
        Watch(first != null ? _touches[0].Position : _hover.Position, below, first?.Clicked);
        MoveHover(below);
        Hover.Follow(below);
        IsOverWorld = below == null && _touches.Count == 0 && !Runtime.Current.Input.IsAway;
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
        // Goes past Takes, so this click is not held back as too early or as a repetition.
        Click(below, e, Runtime.Current.Now);
    }

    /// <summary>For keys that press something, each as a finger in a place of its own. Whoever leaves one window after another needn't
    /// read them. False if it doesn't count.</summary>
    public static bool Click(Node on, Key key = Key.Enter)
    {
        var (e, now) = (new PointerEvent { Finger = -(int)key, Hit = on }, Runtime.Current.Now);
        // All keys press at the same place, _keyboard, which lies infinitely far off; IsNear finds
        // it by equality, since a distance between infinities is no number.
        if (key != Key.Escape && !Takes(on, now, _keyboard))
            return false;
        Click(on, e, now);
        return true;
    }

    private static void Click(Node on, PointerEvent e, double pressed)
    {
        (Clicked, ClickedAt) = (Handler<IPointerClick>(on), Runtime.Current.Now);
        // Taken before the handlers run, as they may change what the button says or remove it.
        var look = LookOf(on);
        // IsOnce survives only if the same thing is clicked again, whatever its words; a click on
        // anything else starts with false.
        _last = (look, pressed, IsLast(look) && _last.IsOnce, Clicked);
        // Watch will date what this click changes back to the press. DoOnce and Expect may
        // overwrite it from within the handlers, so it is set before they are called.
        _foreseen = pressed;
        Send<IPointerClick>(on, h => h.PointerClick(e));
        // From here on DoOnce does nothing, and Renew takes the current time instead of that of
        // the press.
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
        // Compares the handlers and not the nodes below, so moving between two children of one
        // button sends neither exit nor enter.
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
        // Needs the old position, so it comes before that is overwritten.
        e.Delta = touch.Position - e.Position;
        e.Position = touch.Position;
        e.Hit = hand.Under;
        if (touch.Phase == TouchPhase.Began)
            Press(hand);
        else if (e.Delta != default)
            Move(hand);
        // Comes after Move, so a finger that crosses the drag threshold in its last frame still
        // ends as a drag and not as a click.
        if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled)
            Release(hand, touch.Phase == TouchPhase.Ended);
    }

    private static void Press(Contact hand)
    {
        hand.First = hand.Under;
        // Dated back by the time the input has waited: at 10.0 with 0.1 waited, the press was at
        // 9.9.
        hand.Since = Runtime.Current.Now - Runtime.Current.Waited;
        hand.Counts = Takes(hand.Under, hand.Since, hand.Event.Start);
        // Pressed and Clicked stay null, so no click can follow, but First is set and a drag may
        // still start from there.
        if (!hand.Counts)
            return;
        TextField.PressedOn(hand.Under);
        hand.Pressed = Handler<IPointerPress>(hand.Under);
        (hand.Clicked, hand.Look) = (Handler<IPointerClick>(hand.Under), LookOf(hand.Under));
        if (hand.Pressed != null)
            Send<IPointerPress>(hand.Pressed, h => h.PointerDown(hand.Event));
    }

    private static void Move(Contact hand)
    {
        var e = hand.Event;
        // Measured from the start and not from the last frame, so slow movement adds up. With a
        // canvas factor of 2 the finger has to go more than 20 pixels.
        if (!e.Dragging && (e.Position - e.Start).Length() > DragStart * UnitPixels(hand)
            && Dragger(hand, e.Position - e.Start) is { } dragged)
        {
            hand.Dragged = dragged;
            e.Dragging = true;
            hand.Clicked = null;
            // Another node takes over, so the pressed one hears PointerUp now. If both are the
            // same, it hears that at the release.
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
        // A press that didn't count has neither Pressed nor Clicked, so the search starts at what
        // it met, or at what lies there now if that is gone.
        var from = hand.Pressed ?? hand.Clicked ?? (hand.First.Alive() ? hand.First : hand.Under);
        for (var node = Handler<IPointerDrag>(from); node != null; node = Handler<IPointerDrag>(node.Parent))
            if (node.Get<ScrollView>() is not { } view || view.Takes(way))
                return node;
        return null;
    }

    /// <summary>
    /// A click needs a Clicked node that is still alive, the same Look under the finger as at the
    /// press, and another yes from Counts. A cancelled touch still ends its press and its drag, but
    /// never clicks.
    /// </summary>
    private static void Release(Contact hand, bool clicks)
    {
        var e = hand.Event;
        Lift(hand);
        // Buttons that give way under the finger were smaller until now, and a list may show the same row by another cell.
        if (clicks && hand.Clicked.Alive() && Top(e.Position) is { } top && LookOf(top) == hand.Look
            && Counts(top, hand.Since, e.Start))
            Click(top, e, hand.Since);
        if (hand.Dragged.Alive())
            Send<IPointerDrag>(hand.Dragged, h => h.DragEnd(e));
        (hand.Clicked, hand.Dragged) = (null, null);
    }

    private static void Lift(Contact hand)
    {
        var pressed = hand.Pressed;
        // Cleared before the call, so that no second PointerUp can follow from Release after a
        // drag has lifted it.
        hand.Pressed = null;
        if (pressed.Alive())
            Send<IPointerPress>(pressed, h => h.PointerUp(hand.Event));
    }

    private static void Roll(Node below, Vector2 wheel)
    {
        if (below.Up<TextField>()?.Roll(wheel.Y) == true)
            return;
        // Goes outwards until a view accepts the wheel, so an inner list that refuses it passes it
        // on.
        for (var view = below.Up<ScrollView>(); view != null; view = view.Node.Parent?.Up<ScrollView>())
            if (view.Roll(wheel))
                return;
    }
}
