/*
 * Gathers quads in memory, four corners each, and draws runs of them through one vertex array. Add
 * converts and appends, Send copies what was added to the graphics card, Draw shows a run given by
 * its first quad and its length, and Clear starts over. Send has to come after the last Add and
 * before Draw, since Draw reads only the card's buffer. The indices are written once, because the
 * corners of every quad are joined in the same pattern.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A buffer of quads, filled anew for every frame.</summary>
internal sealed unsafe class Mesh
{
    /// <summary>
    /// The constructor repeats this layout as bare offsets: At 0, Uv 8, Color 16, Frame 20, 36
    /// bytes in all. A field that is added or moved must be changed there too.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Corner
    {
        public Vector2 At, Uv;
        public uint Color;                                                 // premultiplied
        public Vector4 Frame;                                              // lowest and highest uv of its quad
    }

    private readonly Corner[] _corners;
    private readonly uint _array, _vertices;

    public Mesh(int quads)
    {
        _corners = GC.AllocateArray<Corner>(quads * 4, pinned: true);
        var indices = new ushort[quads * 6];
        // Quad 1 becomes 4, 5, 6, 4, 6, 7: two triangles that share a diagonal. Indices have 16
        // bits, so they would wrap beyond 16384 quads.
        for (var i = 0; i < quads; i++)
            for (var (c, order) = (0, "012023"); c < 6; c++)
                indices[i * 6 + c] = (ushort)(i * 4 + order[c] - '0');

        (_array, _vertices) = (Gl.New(Gl.GenVertexArrays), Gl.New(Gl.GenBuffers));
        Gl.BindVertexArray(_array);
        Gl.BindBuffer(Gl.ArrayBuffer, _vertices);
        Gl.BufferData(Gl.ArrayBuffer, _corners.Length * sizeof(Corner), null, Gl.DynamicDraw);
        Attribute(0, 2, Gl.Float, 0);
        Attribute(1, 2, Gl.Float, 8);
        Attribute(2, 4, Gl.UnsignedByte, 16);
        Attribute(3, 4, Gl.Float, 20);
        // The vertex array remembers this binding, so it must still be bound here; Draw then binds
        // nothing else.
        Gl.BindBuffer(Gl.ElementArrayBuffer, Gl.New(Gl.GenBuffers));
        fixed (ushort* data = indices)
            Gl.BufferData(Gl.ElementArrayBuffer, indices.Length * 2, data, Gl.StaticDraw);
    }

    public int Count { get; private set; }

    public void Add(in Quad quad)
    {
        var (low, high) = (Vector2.Min(Vector2.Min(quad.A.Uv, quad.B.Uv), Vector2.Min(quad.C.Uv, quad.D.Uv)),
            Vector2.Max(Vector2.Max(quad.A.Uv, quad.B.Uv), Vector2.Max(quad.C.Uv, quad.D.Uv)));
        var frame = new Vector4(low.X, low.Y, high.X, high.Y);
        // Throws once the mesh is full, so callers must watch Count.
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
        Gl.BindBuffer(Gl.ArrayBuffer, _vertices);
        fixed (Corner* data = _corners)
            Gl.BufferSubData(Gl.ArrayBuffer, 0, Count * 4 * sizeof(Corner), data);
    }

    public void Draw(int first, int count)
    {
        Gl.BindVertexArray(_array);
        Gl.DrawElements(Gl.Triangles, count * 6, Gl.UnsignedShort, first * 6 * sizeof(ushort));
    }

    public void Clear() => Count = 0;

    private static void Put(ref Corner to, in Vertex from, Vector4 frame)
    {
        // Full red at alpha 0.5 gives 127.5, and the added half makes it 128, the same as alpha:
        // no colour exceeds its alpha.
        var alpha = Math.Clamp(from.Color.A, 0, 1) * 255;
        var color = Vector3.Clamp(new(from.Color.R, from.Color.G, from.Color.B), Vector3.Zero, Vector3.One) * alpha + new Vector3(0.5f);
        to.At = from.At;
        to.Uv = from.Uv;
        to.Color = (uint)(byte)color.X | (uint)(byte)color.Y << 8 | (uint)(byte)color.Z << 16 | (uint)(byte)(alpha + 0.5f) << 24;
        to.Frame = frame;
    }

    private static void Attribute(uint index, int parts, uint type, int offset)
    {
        Gl.VertexAttribPointer(index, parts, type, type == Gl.UnsignedByte ? (byte)1 : (byte)0, sizeof(Corner), offset);
        Gl.EnableVertexAttribArray(index);
    }
}
