/*
 * Holds points as separate X, Y and Z lanes, so that one instruction works on several of them.
 * PointList stores the points in three arrays; From loads a Pack out of them, arithmetic runs on
 * packs, and Put writes the result back. The indexer reaches single points in the same arrays.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Floats = System.Numerics.Vector<float>;

namespace Art;

/// <summary>As many points as the processor works on at once.</summary>
internal readonly struct Pack(Floats x, Floats y, Floats z)
{
    public readonly Floats X = x, Y = y, Z = z;

    /// <summary>
    /// Repeats one vector in every lane, so a single point can be combined with a whole pack.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static implicit operator Pack(Vector3 v) => new(new(v.X), new(v.Y), new(v.Z));

    public Floats Length => Vector.SquareRoot(Dot(this, this));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Pack operator +(in Pack a, in Pack b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Pack operator -(in Pack a, in Pack b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Pack operator *(in Pack a, Floats f) => new(a.X * f, a.Y * f, a.Z * f);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Floats Dot(in Pack a, in Pack b) => Vector.FusedMultiplyAdd(a.X, b.X, Vector.FusedMultiplyAdd(a.Y, b.Y, a.Z * b.Z));
}

/// <summary>Points side by side, read and written one by one or in packs.</summary>
internal sealed class PointList(int count)
{
    private readonly float[] _x = new float[count], _y = new float[count], _z = new float[count];

    public Vector3 this[int i]
    {
        get => new(_x[i], _y[i], _z[i]);
        set
        {
            _x[i] = value.X;
            _y[i] = value.Y;
            _z[i] = value.Z;
        }
    }

    /// <summary>
    /// Reads Floats.Count points from i on, so that many must exist; lists are best sized to whole
    /// packs.
    /// </summary>
    public Pack From(int i) => new(new(_x, i), new(_y, i), new(_z, i));

    /// <summary>
    /// Overwrites a full pack from i on, including lanes the caller may not care about.
    /// </summary>
    public void Put(int i, in Pack pack)
    {
        pack.X.CopyTo(_x, i);
        pack.Y.CopyTo(_y, i);
        pack.Z.CopyTo(_z, i);
    }
}
