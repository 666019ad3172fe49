namespace Engine;

// Which presses count. Whoever presses means what he has seen:
// 1. A press where he has clicked last still belongs to that click, until he can have seen what came of it.
// 2. What others have put under the finger a moment ago takes no press.
// Steps, digits and ticks show at once what has come of them, and the next press counts as fast as it comes.
public static partial class Pointer
{
    /// <summary>Seconds. The second half of a double click comes sooner than a moment, and whoever means another one takes longer; who
    /// drums on faster than that still means the first. Where something was done or asked, other words have to be read.</summary>
    private const double Moment = 0.375, Drumming = 0.3, UntilRead = 0.6;

    private const double UntilSeen = 0.35, OwnDoing = 1.5, LongFrame = 0.05;

    /// <summary>Where others have put something else, and when.</summary>
    private static readonly Dictionary<Node, double> _replacements = [];

    /// <summary>The last press that has counted.</summary>
    public static Deed? Last { get; private set; }

    /// <summary>Others have put something else in the place of what a node showed. After a click of his own the player expects it, unless
    /// it was asked for before that click.</summary>
    public static void Replace(Node on, double asked = double.MaxValue)
    {
        var now = Runtime.Current.Now;
        if (now - ClickedAt < OwnDoing && ClickedAt <= asked)
            return;
        foreach (var (node, at) in _replacements)
            if (!node.Alive() || now - at > OwnDoing)
                _replacements.Remove(node);
        _replacements[on] = now;
    }

    private static bool Counts(Deed deed, Deed? last, Node? under)
    {
        for (var node = under; node != null && _replacements.Count > 0; node = node.Parent)
            if (_replacements.TryGetValue(node, out var at) && deed.At - at < UntilSeen)
                return false;
        return last?.Takes(deed) != true;
    }

    /// <summary>What the click does that is heard just now must not be done twice by a double click.</summary>
    public static void DoOnce()
    {
        if (Clicked != null)
            Last?.BeOnce();
    }

    /// <summary>What a press has met, as it was before anybody heard of it, and when something new came of it.</summary>
    public sealed class Deed
    {
        private readonly PointerEvent _event;
        private readonly (string Words, string Row, Vector3 At) _look;

        /// <summary>A frame that takes long has kept the press waiting.</summary>
        private readonly double _earliest = Runtime.Current.Now - Math.Clamp(Runtime.Current.Waited - LongFrame, 0, Moment);

        internal readonly double At = Runtime.Current.Now;
        private double _pressed, _came;
        private bool _isLate;

        internal Deed(PointerEvent e, Node? on)
        {
            (_event, On) = (e, on);
            _look = LookOf(on);
            _pressed = _came = At;
        }

        /// <summary>What hears the click.</summary>
        public Node? On { get; }

        /// <summary>More than a step, or a turn of something.</summary>
        public bool IsOnce { get; private set; }

        public void BeOnce() => (IsOnce, IsOver) = (true, false);

        /// <summary>There is nothing left to see of it: it was a tick, or the player has done something else since.</summary>
        public bool IsOver { get; private set; }

        public void End() => IsOver = true;

        /// <summary>What it has asked for is there, or the list anew that this has changed. Whoever has pressed once more meanwhile was
        /// still waiting.</summary>
        public void Finish(bool isFollowUp = false)
        {
            var isLate = !isFollowUp && Runtime.Current.Now - At > UntilRead;
            Show(isLate);
            if (On != null && Last?.On == On)
                Last.Show(isLate);
        }

        private void Show(bool isLate)
        {
            _came = Runtime.Current.Now;
            _isLate |= isLate;
            IsOnce |= isLate;
        }

        /// <summary>Whether another press still belongs to this one.</summary>
        internal bool Takes(Deed next)
        {
            var (words, row, at) = LookOf(next.On);
            var isOther = words != _look.Words || row != _look.Row;
            if (IsOver || !isOther && !IsOnce || !IsBelow(next, isOther || at != _look.At))
                return false;
            var until = words != _look.Words && IsOnce ? UntilRead : Moment;
            var came = isOther || _isLate ? _came : At;
            if (next._earliest - _pressed >= until && next._earliest - came >= Moment)
                return false;
            if (next.At - _pressed < Drumming)
                _pressed = Math.Max(_pressed, next.At);
            return true;
        }

        /// <summary>The same key, the same place, or the same button as it was.</summary>
        private bool IsBelow(Deed next, bool isOther)
        {
            var (one, two) = (_event, next._event);
            return one.Finger < 0 && one.Finger == two.Finger || On != null && On == next.On && !isOther
                || Math.Min(one.Finger, two.Finger) >= 0
                    && (one.Start - two.Start).Length() <= DragStart * (two.Hit?.Up<Canvas>()?.Factor ?? 1);
        }

        /// <summary>Numbers count on with each click.</summary>
        private static (string Words, string Row, Vector3 At) LookOf(Node? on) =>
            on == null ? ("", "", default)
                : (WordsOf(on) + (on.Get<Button>()?.Subject is { } subject && subject.Alive() ? WordsOf(subject) : ""),
                    $"{on}{WordsOf(RowOf(on))}", on.Position);

        private static string WordsOf(Node node) => node.Get<Toggle>()?.IsOn
            + string.Concat(node.AllDown<Label>(hidden: false).SelectMany(label => label.Text).Where(sign => !char.IsDigit(sign)));

        /// <summary>The row of a list that a node belongs to; the node itself where it stands in none.</summary>
        private static Node RowOf(Node on)
        {
            var list = on.Parent?.Up<ScrollView>()?.Content;
            for (var node = on; list != null && node != null; node = node.Parent)
                if (node.Parent == list)
                    return node;
            return on;
        }
    }
}
