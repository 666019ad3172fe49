using System.Numerics;
using System.Runtime.CompilerServices;
using Floats = System.Numerics.Vector<float>;

namespace Art;

/// <summary>All solids of a model, which melt into each other where they are soft.</summary>
internal sealed class Solids
{
    private readonly Solid[] _all;

    public Solids(IReadOnlyList<Prim> prims)
    {
        _all = new Solid[prims.Count];
        float soft = 0;
        for (int i = _all.Length - 1; i >= 0; i--)
            _all[i] = new(prims[i], soft = MathF.Max(soft, prims[i].K));
    }

    public int Count => _all.Length;

    public ref readonly Solid this[int i] => ref _all[i];

    /// <summary>Distance to the listed solids; above <paramref name="cap"/> it need not be exact.</summary>
    public Floats Distance(ReadOnlySpan<int> list, in Pack at, Floats cap)
    {
        var distance = new Floats(1e9f);
        foreach (int i in list)
        {
            ref readonly var solid = ref _all[i];
            var from = at - solid.C;
            Floats square = Pack.Dot(from, from),
                reach = Vector.Max(Vector.Min(distance + new Floats(solid.K), cap + new Floats(solid.Soft)) + new Floats(solid.Bound),
                    Floats.Zero);
            if (Vector.LessThanAny(square, reach * reach))
                Join(ref distance, solid.Distance(from, square), solid.K);
        }
        return distance;
    }

    /// <summary>Takes in one more solid.</summary>
    /// <returns>Its share of the surface.</returns>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Floats Join(ref Floats distance, Floats other, float soft)
    {
        var nearer = Vector.LessThan(other, distance);
        if (soft <= 0)
        {
            distance = Vector.Min(distance, other);
            return Vector.ConditionalSelect(nearer, Floats.One, Floats.Zero);
        }
        Floats melt = Vector.Max(new Floats(soft) - Vector.Abs(distance - other), Floats.Zero) * new Floats(1 / soft), square = melt * melt,
            share = square * new Floats(0.5f);
        distance = Vector.Min(distance, other) - square * new Floats(soft * 0.25f);
        return Vector.ConditionalSelect(nearer, Floats.One - share, share);
    }

    /// <summary>Which of the listed solids show at points of the surface, and how much of each before those that follow cover it.</summary>
    public int Shares(ReadOnlySpan<int> list, in Pack at, int[] shown, float[] shares)
    {
        int count = 0;
        var distance = new Floats(1e9f);
        foreach (int i in list)
        {
            ref readonly var solid = ref _all[i];
            var from = at - solid.C;
            var square = Pack.Dot(from, from);
            float reach = solid.Bound + solid.Soft + 0.02f;
            if (!Vector.LessThanAny(square, new Floats(reach * reach)))
                continue;
            var share = Join(ref distance, solid.Distance(from, square), solid.K);
            if (!Vector.GreaterThanAny(share, new Floats(0.01f)))
                continue;
            share.CopyTo(shares, count * Floats.Count);
            shown[count++] = i;
        }
        return count;
    }

    /// <summary>Lists the solids whose discs touch a rectangle, all seen along one direction.</summary>
    public ReadOnlySpan<int> Touching(in Area area, Vector3 right, Vector3 up, float margin, int[] list)
    {
        int count = 0;
        for (int i = 0; i < _all.Length; i++)
        {
            ref readonly var solid = ref _all[i];
            float x = Vector3.Dot(solid.C, right), y = Vector3.Dot(solid.C, up),
                r = solid.Bound + MathF.Max(solid.Soft, solid.K * 0.5f + margin);
            float dx = MathF.Max(0, MathF.Max(area.X0 - x, x - area.X1)), dy = MathF.Max(0, MathF.Max(area.Y0 - y, y - area.Y1));
            if (dx * dx + dy * dy <= r * r)
                list[count++] = i;
        }
        return list.AsSpan(0, count);
    }

    /// <summary>Where along a direction the listed solids begin and end.</summary>
    public (float First, float Last) Reach(ReadOnlySpan<int> list, Vector3 along)
    {
        var (first, last) = (float.MaxValue, float.MinValue);
        foreach (int i in list)
        {
            float middle = Vector3.Dot(_all[i].C, along), r = _all[i].Bound;
            (first, last) = (MathF.Min(first, middle - r), MathF.Max(last, middle + r));
        }
        return (first, last);
    }
}

internal readonly record struct Area(float X0, float X1, float Y0, float Y1);
