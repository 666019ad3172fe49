/*
 * Collects the solids of a figure as a flat list of Prim, each already placed in model space. The
 * shape methods turn their arguments into sizes, a rotation and a bounding radius, and Add applies
 * the current transform T to them. Push, Scale and Pop change T for the solids added afterwards,
 * never for earlier ones. The order of Prims matters, since distance blending goes through them in
 * turn.
 */
using System.Numerics;

namespace Art;

/// <summary>
/// A new shape needs its own case in both Field.Dist and Prim.Reach: their default branches compute
/// a cone and a gable.
/// </summary>
public enum Shape : byte { Ball, Limb, Box, Ring, Cone, Gable }

public record struct Prim
{
    public Shape Shape;
    /// <summary>
    /// C is the place and X, Y, Z are unit axes. S depends on the shape: radii for a ball, two
    /// radii and the length for a limb, half sizes for a box, big and small radius for a ring, end
    /// radii and half height for a cone, half length, half width and height for a gable.
    /// </summary>
    public Vector3 C, X, Y, Z, S;
    /// <summary>
    /// R is a rounding added outside S, K the blend width, and Bound the radius of a sphere about C
    /// that holds the unblended solid.
    /// </summary>
    public float R, K, Bound;
    public Mat M;

    /// <summary>How far it goes from its place in a direction, with what it swells where it melts into others.</summary>
    public readonly float Reach(Vector3 along)
    {
        // The direction must have unit length, or across, the sine of its angle to the Z axis,
        // comes out wrong.
        float x = Vector3.Dot(X, along), y = Vector3.Dot(Y, along), z = Vector3.Dot(Z, along), across = MathF.Sqrt(MathF.Max(0, 1 - z * z));
        return R + K * 0.4f + Shape switch
        {
            Shape.Ball => (S * new Vector3(x, y, z)).Length(),
            Shape.Limb => MathF.Max(S.X, S.Z * z + S.Y),
            Shape.Box => Vector3.Dot(S, Vector3.Abs(new(x, y, z))),
            Shape.Ring => S.X * across + S.Y,
            Shape.Cone => MathF.Max(S.X * across - S.Z * z, S.Y * across + S.Z * z),
            _ => S.X * MathF.Abs(x) + MathF.Max(S.Y * MathF.Abs(y), S.Z * z),
        };
    }
}

/// <summary>A figure made of soft solid shapes. Model space: x right, y away from the viewer, z up, ground z = 0.</summary>
public sealed class Model
{
    private const float Shining = 0.5f;
    private static readonly Mat _dark = new(Vector3.Zero, 0);

    public readonly List<Prim> Prims = [];
    public Matrix4x4 T = Matrix4x4.Identity;
    /// <summary>Places by name that somebody asks for when the picture is drawn.</summary>
    public readonly Dictionary<string, Vector3> Spots = [];

    private readonly Stack<Matrix4x4> _stack = new();

    /// <summary>
    /// Roll acts first, then pitch, yaw and the move, and last the transform already in force, so
    /// nested calls add up. Each call needs its Pop.
    /// </summary>
    public Model Push(Vector3 at, float pitch = 0, float roll = 0, float yaw = 0)
    {
        _stack.Push(T);
        T = Matrix4x4.CreateRotationY(roll) * Matrix4x4.CreateRotationX(pitch) * Matrix4x4.CreateRotationZ(yaw)
            * Matrix4x4.CreateTranslation(at) * T;
        return this;
    }

    /// <summary>
    /// T is not saved here, so only a Pop for an earlier Push undoes the scaling.
    /// </summary>
    public Model Scale(float s) { T = Matrix4x4.CreateScale(s) * T; return this; }

    public void Pop() => T = _stack.Pop();

    /// <summary>
    /// The place is fixed with T as it is now; a second spot of the same name replaces the first.
    /// </summary>
    public void Spot(string name, Vector3 at) => Spots[name] = Vector3.Transform(at, T);

    private void Add(Shape shape, Vector3 c, Matrix4x4 rot, Vector3 size, float r, float bound, Mat m, float k)
    {
        var t = rot * Matrix4x4.CreateTranslation(c) * T;
        // One axis gives the scale for all sizes, which holds because Scale is uniform: Scale(0.5)
        // halves radii, rounding, blend and bound alike.
        float s = Vector3.TransformNormal(Vector3.UnitX, t).Length();
        Prims.Add(new Prim
        {
            Shape = shape,
            M = m,
            K = k * s,
            S = size * s,
            R = r * s,
            Bound = bound * s,
            C = t.Translation,
            X = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitX, t)),
            Y = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitY, t)),
            Z = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, t)),
        });
    }

    /// <summary>The same in black, except for what shines by itself.</summary>
    public Model AtNight()
    {
        var night = new Model();
        // Prim is a struct, so the darkened copies leave this model as it was. Spots are not
        // carried over.
        night.Prims.AddRange(Prims.Select(p => p.M.Glow >= Shining ? p : p with { M = _dark }));
        return night;
    }

    /// <summary>Whether the two differ at most in their colours.</summary>
    public bool IsShapedAs(Model other) =>
        this == other
            || Prims.Count == other.Prims.Count && Prims.Zip(other.Prims).All(p => (p.First with { M = p.Second.M }).Equals(p.Second));

    private static Matrix4x4 Rot(Vector3 e) =>
        Matrix4x4.CreateRotationX(e.X) * Matrix4x4.CreateRotationY(e.Y) * Matrix4x4.CreateRotationZ(e.Z);

    /// <summary>
    /// Gives a rotation whose Z axis is d. The helper axis changes to X when d is close to Y, where
    /// the cross product would vanish. A zero d has no direction, so the two ends of a limb or cone
    /// must differ.
    /// </summary>
    private static Matrix4x4 Along(Vector3 d)
    {
        d = Vector3.Normalize(d);
        var x = Vector3.Normalize(Vector3.Cross(MathF.Abs(d.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY, d));
        var y = Vector3.Cross(d, x);
        return new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, d.X, d.Y, d.Z, 0, 0, 0, 0, 1);
    }

    public void Ball(Vector3 c, Vector3 r, Mat m, float k = 0, Vector3 e = default) =>
        Add(Shape.Ball, c, Rot(e), r, 0, MathF.Max(r.X, MathF.Max(r.Y, r.Z)), m, k);

    public void Ball(Vector3 c, float r, Mat m, float k = 0) => Ball(c, new Vector3(r), m, k);

    public void Limb(Vector3 a, Vector3 b, float ra, float rb, Mat m, float k = 0)
    {
        float h = (b - a).Length();
        Add(Shape.Limb, a, Along(b - a), new Vector3(ra, rb, h), 0, h + MathF.Max(ra, rb), m, k);
    }

    /// <summary>
    /// The rounding is taken off the half sizes and added back by the distance, so the outer size
    /// stays as asked. It must not exceed the smallest half size.
    /// </summary>
    public void Box(Vector3 c, Vector3 half, float round, Mat m, float k = 0, Vector3 e = default) =>
        Add(Shape.Box, c, Rot(e), half - new Vector3(round), round, half.Length(), m, k);

    public void Ring(Vector3 c, float big, float small, Mat m, float k = 0, Vector3 e = default) =>
        Add(Shape.Ring, c, Rot(e), new Vector3(big, small, 0), 0, big + small, m, k);

    /// <summary>Triangular prism on a floor: half length along x, half width along y, height.</summary>
    public void Gable(Vector3 c, float length, float width, float height, Mat m) =>
        Add(Shape.Gable, c, Matrix4x4.Identity, new Vector3(length, width, height), 0,
            MathF.Sqrt(length * length + MathF.Max(width * width, height * height)), m, 0);

    /// <summary>Truncated cone from a to b with flat ends.</summary>
    public void Cone(Vector3 a, Vector3 b, float ra, float rb, float round, Mat m, float k = 0)
    {
        // A cone is placed by its middle, unlike a limb, so h is half the length and the bound
        // reaches from there to the wider rim.
        float h = (b - a).Length() / 2;
        Add(Shape.Cone, (a + b) / 2, Along(b - a), new Vector3(ra - round, rb - round, h - round), round,
            new Vector2(h, MathF.Max(ra, rb)).Length(), m, k);
    }
}
