/*
 * Builds the ready-made tweens and works out what each shows at a given moment. A static method on
 * Tween creates the matching class, and its base constructor puts it on the running list. Later
 * the base calls Begin once for the start value, Claim to make earlier tweens let go, and Put for
 * the moment to show. Put turns time into a share from 0 to 1, bends it with the easing curve and
 * passes the result on to be written. An overtaken tween keeps running, but Held or _held stops it
 * from writing what it has lost.
 */
namespace Engine;

public partial class Tween
{
    /// <summary>In the world.</summary>
    public static Tween Move(Node n, Vector3 to, float seconds) => new PlaceTween(n, to, seconds, NodeTween.Place, local: false);
    public static Tween MoveLocal(Node n, Vector3 to, float seconds) => new PlaceTween(n, to, seconds, NodeTween.Place, local: true);

    /// <summary>
    /// The number fills the whole target vector, and the axis flag then lets one coordinate of it
    /// through. A move on x and another on y can therefore run on one node together.
    /// </summary>
    public static Tween MoveAxis(Node n, char axis, float to, float seconds, bool local = false) =>
        new PlaceTween(n, new(to), seconds, axis switch
        {
            'x' or 'X' => NodeTween.X,
            'y' or 'Y' => NodeTween.Y,
            'z' or 'Z' => NodeTween.Z,
            _ => throw new ArgumentException($"no axis '{axis}'; there are x, y and z", nameof(axis)),
        }, local);

    /// <summary>From the present position at one speed over the whole length; curved goes smoothly through all points.</summary>
    public static Tween Path(Node n, IReadOnlyList<Vector3> points, float seconds, bool curved = false, bool local = false) =>
        new PathTween(n, points, seconds, curved, local).With(Ease.Linear);

    /// <summary>
    /// Linear, because the default curve would slow the later hops; the share has to grow evenly
    /// for hops of equal duration.
    /// </summary>
    public static Tween Jump(Node n, Vector3 to, float height, int jumps, float seconds) =>
        new JumpTween(n, to, height, jumps, seconds).With(Ease.Linear);
    public static Tween Scale(Node n, Vector3 to, float seconds) => new ScaleTween(n, to, seconds);

    /// <summary>About the local z axis, also by more than a whole turn.</summary>
    public static Tween Turn(Node n, float degrees, float seconds) => new TurnTween(n, degrees, seconds);

    /// <summary>
    /// The owner supplies the clock, and its end ends the tween; get is called when the tween
    /// begins, not here.
    /// </summary>
    public static Tween Value(Component owner, Func<float> get, Action<float> set, float to, float seconds) =>
        new ValueTween<float>(owner, get, set, to, seconds, static (a, b, share) => a + (b - a) * share);

    public static Tween Tint(Component owner, Func<Color> get, Action<Color> set, Color to, float seconds) =>
        new ValueTween<Color>(owner, get, set, to, seconds, static (a, b, share) =>
            new(a.R + (b.R - a.R) * share, a.G + (b.G - a.G) * share, a.B + (b.B - a.B) * share, a.A + (b.A - a.A) * share));
}

internal static class Easing
{
    /// <summary>
    /// Expects a share from 0 to 1. The two-part curves switch formula at 0.5, where both halves
    /// give 0.5. InOutQuint turns 0.25 into 16 * 0.25^5, about 0.016, and 0.75 into about 0.984;
    /// the last case, OutQuad, turns 0.5 into 0.75.
    /// </summary>
    public static float At(this Ease ease, float share) => ease switch
    {
        Ease.Linear => share,
        Ease.InOutQuint => share < 0.5f ? 16 * Power(share) : 1 - Power(2 - 2 * share) / 2,
        Ease.InOutCirc => share < 0.5f ? (1 - MathF.Sqrt(1 - 4 * share * share)) / 2
            : (MathF.Sqrt(1 - (2 - 2 * share) * (2 - 2 * share)) + 1) / 2,
        _ => 1 - (1 - share) * (1 - share),
    };

    private static float Power(float x) => x * x * x * x * x;
}

/// <summary>Changes something about a node.</summary>
internal abstract class NodeTween : Tween
{
    /// <summary>
    /// One bit for each property, so that sets of them can be joined and removed; Place is 1 + 2 +
    /// 4 = 7.
    /// </summary>
    public const int X = 1, Y = 2, Z = 4, Place = X | Y | Z, Size = 8, Angle = 16;

    protected readonly Node Node;
    protected int Held;                                                    // properties that no later tween has taken over

    private readonly int _changes;

    protected NodeTween(Node node, int changes, float seconds)
    {
        ArgumentNullException.ThrowIfNull(node);
        Node = node;
        _changes = changes;
        Held = changes;
        Length = Math.Max(0, seconds);
    }

    internal override Node? Target => Node;
    internal override bool Lost => Node.Gone;
    internal override bool Moves(Node node) => Node == node;

    /// <summary>
    /// Takes back the full set before telling the others, since a tween that resumes or is replayed
    /// is again the latest.
    /// </summary>
    internal override void Claim()
    {
        Held = _changes;
        Runtime.Current.Tweens.Claim(this);
    }

    /// <summary>
    /// Drops just the shared bits: a Place tween (7) that yields to one on X (1) keeps 6 and goes
    /// on moving y and z.
    /// </summary>
    internal override void Yield(Tween to)
    {
        if (to is NodeTween other && other.Node == Node)
            Held &= ~other._changes;
    }

    /// <summary>
    /// A length of 0 counts as share 1, which shows the target at once and avoids dividing by zero.
    /// </summary>
    internal override void Put(float time)
    {
        if (Held != 0 && !Node.Gone)
            Set(Curve.At(Length > 0 ? Math.Min(1, time / Length) : 1));
    }

    protected abstract void Set(float share);

    /// <summary>
    /// Takes the held coordinates from the new value and leaves the others as they are now, so
    /// another tween's work on them survives.
    /// </summary>
    protected Vector3 Mixed(Vector3 old, Vector3 now) =>
        new((Held & X) != 0 ? now.X : old.X, (Held & Y) != 0 ? now.Y : old.Y, (Held & Z) != 0 ? now.Z : old.Z);
}

internal class PlaceTween(Node node, Vector3 to, float seconds, int axes, bool local) : NodeTween(node, axes, seconds)
{
    protected Vector3 From;

    internal override void Begin() => From = At;

    protected Vector3 At
    {
        get => local ? Node.LocalPosition : Node.Position;
        set
        {
            if (local)
                Node.LocalPosition = value;
            else
                Node.Position = value;
        }
    }

    /// <summary>
    /// The present position is read back only when some axis is not held; the full move needs just
    /// its own two ends.
    /// </summary>
    protected override void Set(float share) =>
        At = Held == Place ? Vector3.Lerp(From, to, share) : Mixed(At, Vector3.Lerp(From, to, share));
}

internal sealed class JumpTween(Node node, Vector3 to, float height, int jumps, float seconds)
    : PlaceTween(node, to, seconds, Place, local: false)
{
    private readonly Vector3 _to = to;

    protected override void Set(float share)
    {
        // The fraction of the current hop, with at least one hop. With 2 jumps a share of 0.25
        // gives 0.5, the top, where 4 * height * 0.5 * 0.5 is the full height; at 0.5 it is 0 and
        // the node touches down.
        var jump = share * Math.Max(1, jumps) % 1;
        At = Mixed(At, Vector3.Lerp(From, _to, share) + new Vector3(0, share >= 1 ? 0 : 4 * height * jump * (1 - jump), 0));
    }
}

internal sealed class ScaleTween(Node node, Vector3 to, float seconds) : NodeTween(node, Size, seconds)
{
    private Vector3 _from;

    internal override void Begin() => _from = Node.LocalScale;
    protected override void Set(float share) => Node.LocalScale = Vector3.Lerp(_from, to, share);
}

internal sealed class TurnTween(Node node, float degrees, float seconds) : NodeTween(node, Angle, seconds)
{
    private float _from;

    internal override void Begin() => _from = Node.LocalAngles.Z % 360;    // or a wheel that has turned ten times whirls back first
    /// <summary>
    /// Mixes plain numbers and does not look for the shorter way: from 350 to 10 it turns back
    /// through 340 degrees.
    /// </summary>
    protected override void Set(float share) => Node.LocalAngles = Node.LocalAngles with { Z = _from + (degrees - _from) * share };
}

internal sealed class ValueTween<T> : Tween
{
    private readonly Component _owner;
    private readonly Func<T> _get;
    private readonly Action<T> _set;
    private readonly Func<T, T, float, T> _mix;
    private readonly T _to;
    private T _from = default!;
    private bool _held = true;

    public ValueTween(Component owner, Func<T> get, Action<T> set, T to, float seconds, Func<T, T, float, T> mix)
    {
        ArgumentNullException.ThrowIfNull(owner);
        _owner = owner;
        _get = get;
        _set = set;
        _to = to;
        _mix = mix;
        Length = Math.Max(0, seconds);
    }

    internal override Node? Target => _owner.Node;
    internal override bool Lost => _owner.Gone;
    internal override void Begin() => _from = _get();

    internal override void Claim()
    {
        _held = true;
        Runtime.Current.Tweens.Claim(this);
    }

    /// <summary>One setter on one target is one property.</summary>
    internal override void Yield(Tween to)
    {
        // Delegates are equal when method and target object are the same, so setters that capture
        // variables in separate closures count as different properties.
        if (to is ValueTween<T> other && other._set == _set)
            _held = false;
    }

    internal override void Put(float time)
    {
        if (_held)
            _set(_mix(_from, _to, Curve.At(Length > 0 ? Math.Min(1, time / Length) : 1)));
    }
}
