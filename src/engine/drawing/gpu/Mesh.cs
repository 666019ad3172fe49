using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>A buffer of quads, filled anew for every frame.</summary>
internal sealed unsafe class Mesh
{
    [StructLayout(LayoutKind.Sequential)]
    private struct Corner
    {
        public Vector2 At, Uv;
        public uint Color;                                                 // premultiplied
        public Vector4 Frame;                                              // lowest and highest uv of its quad
    }

    private readonly Corner[] _corners;
    private readonly uint _array, _vertices, _indices;

    public Mesh(int quads)
    {
        _corners = GC.AllocateArray<Corner>(quads * 4, pinned: true);
        var indices = new ushort[quads * 6];
        for (var i = 0; i < quads; i++)
            for (var (c, order) = (0, "012023"); c < 6; c++)
                indices[i * 6 + c] = (ushort)(i * 4 + order[c] - '0');

        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        _vertices = Rlgl.LoadVertexBuffer(null, _corners.Length * sizeof(Corner), true);
        Attribute(0, 2, Rlgl.FLOAT, 0);
        Attribute(1, 2, Rlgl.FLOAT, 8);
        Attribute(2, 4, Rlgl.UNSIGNED_BYTE, 16);
        Attribute(3, 4, Rlgl.FLOAT, 20);
        fixed (ushort* data = indices)
            _indices = Rlgl.LoadVertexBufferElement(data, indices.Length * 2, false);
        Rlgl.DisableVertexArray();
    }

    public int Count { get; private set; }

    public void Add(in Quad quad)
    {
        var (low, high) = (Vector2.Min(Vector2.Min(quad.A.Uv, quad.B.Uv), Vector2.Min(quad.C.Uv, quad.D.Uv)),
            Vector2.Max(Vector2.Max(quad.A.Uv, quad.B.Uv), Vector2.Max(quad.C.Uv, quad.D.Uv)));
        var frame = new Vector4(low.X, low.Y, high.X, high.Y);
        var to = _corners.AsSpan(Count++ * 4, 4);
        Put(ref to[0], quad.A, frame);
        Put(ref to[1], quad.B, frame);
        Put(ref to[2], quad.C, frame);
        Put(ref to[3], quad.D, frame);
    }

    public void Send()
    {
        if (Count == 0)
            return;
        fixed (Corner* data = _corners)
            Rlgl.UpdateVertexBuffer(_vertices, data, Count * 4 * sizeof(Corner), 0);
    }

    public void Draw(int first, int count)
    {
        Rlgl.EnableVertexArray(_array);
        Rlgl.DrawVertexArrayElements(first * 6, count * 6, null);
    }

    public void Clear() => Count = 0;

    public void Free()
    {
        Rlgl.UnloadVertexBuffer(_vertices);
        Rlgl.UnloadVertexBuffer(_indices);
        Rlgl.UnloadVertexArray(_array);
    }

    private static void Put(ref Corner to, in Vertex from, Vector4 frame)
    {
        var alpha = Math.Clamp(from.Color.A, 0, 1) * 255;
        var color = Vector3.Clamp(new(from.Color.R, from.Color.G, from.Color.B), Vector3.Zero, Vector3.One) * alpha + new Vector3(0.5f);
        to.At = from.At;
        to.Uv = from.Uv;
        to.Color = (uint)(byte)color.X | (uint)(byte)color.Y << 8 | (uint)(byte)color.Z << 16 | (uint)(byte)(alpha + 0.5f) << 24;
        to.Frame = frame;
    }

    private static void Attribute(uint index, int parts, int type, int offset)
    {
        Rlgl.SetVertexAttribute(index, parts, type, type == Rlgl.UNSIGNED_BYTE, sizeof(Corner), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
