/*
 * Gives the distance from many points at once to one simple shape. The constructor works out what
 * depends on the shape alone, and the meaning of _s, _a, _b and _part differs from shape to shape.
 * Solids passes points relative to C with their squared lengths; a round ball needs just those,
 * while for others the points are turned into the solid's own axes and handed to the formula of
 * its shape. Bound and Soft let Solids skip solids that are too far away to matter, so they must
 * not be too small.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Floats = System.Numerics.Vector<float>;

namespace Art;

/// <summary>A solid of a model, with all that its distances need worked out once.</summary>
internal readonly struct Solid
{
    /// <summary>
    /// The middle of the sphere with radius Bound; for a limb this is not the point given by the
    /// Prim.
    /// </summary>
    public readonly Vector3 C;
    /// <summary>
    /// K is the width over which Solids.Join melts this solid into those before it; at 0 or less
    /// the joint is sharp.
    /// </summary>
    public readonly float K, Bound;

    /// <summary>How far away the surface still bends towards it.</summary>
    public readonly float Soft;

    private readonly Shape _shape;
    private readonly bool _round;
    /// <summary>
    /// _x, _y and _z are the solid's own axes. Distances are true to scale only if they have length
    /// 1 and stand at right angles.
    /// </summary>
    private readonly Vector3 _x, _y, _z, _s;
    private readonly float _r, _a, _b, _part;

    /// <param name="p">What it is.</param>
    /// <param name="soft">How softly it or the softest of those after it melts into what came before.</param>
    public Solid(in Prim p, float soft)
    {
        Soft = soft * 1.25f;
        C = p.C;
        K = p.K;
        Bound = p.Bound;
        _shape = p.Shape;
        _x = p.X;
        _y = p.Y;
        _z = p.Z;
        _s = p.S;
        _r = p.R;
        switch (p.Shape)
        {
            case Shape.Ball:
                _round = p.S.X == p.S.Y && p.S.X == p.S.Z;
                // A round ball keeps its radius, any other the inverse of its half axes, because
                // Ball multiplies by them.
                _s = _round ? p.S : Vector3.One / p.S;
                break;
            case Shape.Limb:
                // seen from its middle, less lies around it
                C += p.Z * (p.S.Z / 2);
                // Half the length plus the thicker end encloses both end balls from the new
                // middle.
                Bound = p.S.Z / 2 + MathF.Max(p.S.X, p.S.Y);
                // Sine and cosine of the side's slant: ends of 0.3 and 0.1 at a length of 0.4 give
                // 0.5 and 0.87. If one end swallows the other the sine passes 1, and the limit at
                // 0 keeps the root valid.
                _b = (p.S.X - p.S.Y) / p.S.Z;
                _a = MathF.Sqrt(MathF.Max(0, 1 - _b * _b));
                break;
            case Shape.Gable:
                _part = 1 / MathF.Sqrt(p.S.Y * p.S.Y + p.S.Z * p.S.Z);
                break;
            case Shape.Cone:
                (_a, _b) = (p.S.Y - p.S.X, 2 * p.S.Z);
                // Inverse of the squared length of the slanted side, for finding the nearest place
                // on it in Cone.
                _part = 1 / (_a * _a + _b * _b);
                break;
        }
    }

    /// <summary>Distance to the surface, below 0 inside.</summary>
    /// <param name="from">The points, seen from the centre.</param>
    /// <param name="square">The squares of their lengths.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Floats Distance(in Pack from, Floats square) =>
        _round ? Vector.SquareRoot(square) - new Floats(_s.X) : Distance(from.X, from.Y, from.Z);

    private Floats Distance(Floats fromX, Floats fromY, Floats fromZ)
    {
        var from = new Pack(fromX, fromY, fromZ);
        Floats x = Pack.Dot(from, _x), y = Pack.Dot(from, _y), z = Pack.Dot(from, _z);
        // Limb measures from its first end, so half the length is added back to undo the shift of
        // C. The gable is the overlap of its side walls, its floor at z = 0 and two roof planes
        // that meet at height _s.Z. Any shape not named is taken as a cone.
        return _shape switch
        {
            Shape.Ball => Ball(new(x, y, z)),
            Shape.Limb => Limb(Length(x, y), z + new Floats(_s.Z * 0.5f)),
            Shape.Box => Box(Vector.Abs(x) - new Floats(_s.X), Vector.Abs(y) - new Floats(_s.Y), Vector.Abs(z) - new Floats(_s.Z)),
            Shape.Gable => Vector.Max(Vector.Max(Vector.Abs(x) - new Floats(_s.X), -z),
                (Vector.Abs(y) * new Floats(_s.Z) + z * new Floats(_s.Y) - new Floats(_s.Y * _s.Z)) * new Floats(_part)),
            Shape.Ring => Length(Length(x, y) - new Floats(_s.X), z) - new Floats(_s.Y),
            _ => Cone(Length(x, y), z),
        };
    }

    private Floats Ball(in Pack at)
    {
        Pack once = new(at.X * new Floats(_s.X), at.Y * new Floats(_s.Y), at.Z * new Floats(_s.Z)),
            twice = new(once.X * new Floats(_s.X), once.Y * new Floats(_s.Y), once.Z * new Floats(_s.Z));
        var length = once.Length;
        // An estimate that is exact on the axes: with a half axis of 2 and a point 3 out, 1.5 *
        // 0.5 / 0.75 = 1. The lower limit avoids dividing by zero at the centre.
        return length * (length - Floats.One) / Vector.Max(twice.Length, new Floats(1e-6f));
    }

    private Floats Limb(Floats across, Floats z)
    {
        // The place along the slanted side decides which part is nearest: below 0 the first ball,
        // beyond a * high the second, and the side in between.
        Floats a = new(_a), b = new(_b), high = new(_s.Z), along = a * z - b * across;
        var below = Vector.LessThan(along, Floats.Zero);
        var above = Vector.GreaterThan(along, a * high);
        var end = Length(across, Vector.ConditionalSelect(above, z - high, z))
            - Vector.ConditionalSelect(above, new Floats(_s.Y), new Floats(_s.X));
        return Vector.ConditionalSelect(below | above, end, across * a + z * b - new Floats(_s.X));
    }

    private Floats Box(Floats x, Floats y, Floats z)
    {
        // Takes how far the point lies beyond each pair of faces. Outside, the positive parts
        // count: 3, 4 and -1 give 5. Inside, the face that is nearest counts, below 0. _r then
        // grows the box and rounds its edges.
        var outside = new Pack(Vector.Max(x, Floats.Zero), Vector.Max(y, Floats.Zero), Vector.Max(z, Floats.Zero)).Length;
        return outside + Vector.Min(Vector.Max(x, Vector.Max(y, z)), Floats.Zero) - new Floats(_r);
    }

    private Floats Cone(Floats across, Floats z)
    {
        Floats high = new(_s.Z), low = new(_s.X), top = new(_s.Y), kx = new(_a), ky = new(_b);
        // How far the point lies beyond the nearer end disc; endX is 0 for points within the
        // disc's radius.
        Floats endX = across - Vector.Min(across, Vector.ConditionalSelect(Vector.LessThan(z, Floats.Zero), low, top)),
            endY = Vector.Abs(z) - high;
        // Nearest place on the side, from 0 at the top rim to 1 at the bottom rim.
        var t = Vector.Min(Vector.Max(((top - across) * kx + (high - z) * ky) * new Floats(_part), Floats.Zero), Floats.One);
        Floats sideX = across - top + kx * t, sideY = z - high + ky * t;
        var distance = Vector.SquareRoot(Vector.Min(endX * endX + endY * endY, sideX * sideX + sideY * sideY));
        // Both squares hide the sign, so it is set here: a point is inside when it is within the
        // side and between the ends.
        return Vector.ConditionalSelect(Vector.LessThan(sideX, Floats.Zero) & Vector.LessThan(endY, Floats.Zero), -distance, distance)
            - new Floats(_r);
    }

    private static Floats Length(Floats x, Floats y) => Vector.SquareRoot(x * x + y * y);
}
