/*
 * Sorts solids into square cells on the plane across W, so that a ray along W needs to test only
 * the solids of one cell. The constructor measures the plane and fills the cells once; At then
 * projects a point and returns the cell's indices into the same prims array. That array must keep
 * its order and places afterwards.
 */
using System.Numerics;

namespace Art;

/// <summary>Finds the solids near a ray: their discs, sorted into square cells across one direction of view.</summary>
public sealed class Grid
{
    public Vector3 U, V, W;
    public float U0, V0, Inv;
    public int Nu, Nv;
    public int[][] Cells = [];

    public Grid(Prim[] prims, Vector3 u, Vector3 v, Vector3 w, float cell, float margin)
    {
        (U, V, W, Inv) = (u, v, w, 1 / cell);
        float u1 = float.MinValue, v1 = float.MinValue;
        U0 = V0 = float.MaxValue;
        foreach (ref var p in prims.AsSpan())
        {
            float a = Vector3.Dot(p.C, u), b = Vector3.Dot(p.C, v), r = p.Bound + p.K * 0.5f + margin;
            U0 = MathF.Min(U0, a - r); u1 = MathF.Max(u1, a + r);
            V0 = MathF.Min(V0, b - r); v1 = MathF.Max(v1, b + r);
        }
        Nu = (int)((u1 - U0) * Inv) + 1;
        Nv = (int)((v1 - V0) * Inv) + 1;
        var lists = new List<int>?[Nu * Nv];
        // Going through the solids by rising index keeps each cell's list in model order, on which
        // the blending in Field depends.
        for (int i = 0; i < prims.Length; i++)
        {
            float a = Vector3.Dot(prims[i].C, u) - U0, b = Vector3.Dot(prims[i].C, v) - V0, r = prims[i].Bound + prims[i].K * 0.5f + margin;
            for (int y = Math.Max(0, (int)((b - r) * Inv)); y <= Math.Min(Nv - 1, (int)((b + r) * Inv)); y++)
                for (int x = Math.Max(0, (int)((a - r) * Inv)); x <= Math.Min(Nu - 1, (int)((a + r) * Inv)); x++)
                {
                    // These are the gaps from the disc's centre to the cell, 0 when it lies
                    // within, so corner cells of the bounding square that the disc misses are left
                    // out.
                    float dx = MathF.Max(0, MathF.Max(x / Inv - a, a - (x + 1) / Inv)), dy = MathF.Max(0, MathF.Max(y / Inv - b, b - (y + 1) / Inv));
                    if (dx * dx + dy * dy <= r * r)
                        (lists[y * Nu + x] ??= []).Add(i);
                }
        }
        Cells = [.. lists.Select(l => l?.ToArray() ?? [])];
    }

    /// <summary>
    /// A point outside the cells gets an empty list. Otherwise the stored array itself is returned,
    /// so callers must not change it.
    /// </summary>
    public int[] At(Vector3 p)
    {
        int x = (int)((Vector3.Dot(p, U) - U0) * Inv), y = (int)((Vector3.Dot(p, V) - V0) * Inv);
        return x < 0 || y < 0 || x >= Nu || y >= Nv ? [] : Cells[y * Nu + x];
    }
}
