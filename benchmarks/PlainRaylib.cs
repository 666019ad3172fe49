/*
 * Draws the quads frame by frame through Rlgl and returns the quickest frame in milliseconds. The
 * window comes first and closes last, since textures can be loaded and unloaded only while its
 * graphics context exists. Each distinct texture gets one of the same size without pixel data.
 */
using Engine;
using Raylib_cs;
using Texture = Engine.Texture;

namespace Benchmarks;

/// <summary>What a program reaches that hands the same quads straight to Raylib, in a window of the same size.</summary>
internal static unsafe class PlainRaylib
{
    public static double Measure(IReadOnlyList<Quad> quads, int frames)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitWindow(1366, 768, "Raylib");
        var textures = new Dictionary<Texture, uint>();
        foreach (var quad in quads)
            if (quad.Texture is { } texture && !textures.ContainsKey(texture))
                textures[texture] = Rlgl.LoadTexture(null, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1);

        var best = Program.Quickest(frames, () =>
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Raylib_cs.Color.Black);
            // Quads turned either way round must show, or mirrored ones would drop out of the
            // work.
            Rlgl.DisableBackfaceCulling();
            foreach (var quad in quads)
                Draw(quad, quad.Texture == null ? Rlgl.GetTextureIdDefault() : textures[quad.Texture]);
            // Sends off what is still batched, so this belongs inside the measured time.
            Raylib.EndDrawing();
        });
        foreach (var id in textures.Values)
            Rlgl.UnloadTexture(id);
        Raylib.CloseWindow();
        return best;
    }

    private static void Draw(in Quad quad, uint texture)
    {
        Rlgl.SetTexture(texture);
        Rlgl.Begin(DrawMode.Quads);
        Corner(quad.A);
        Corner(quad.B);
        Corner(quad.C);
        Corner(quad.D);
        Rlgl.End();
    }

    /// <summary>
    /// Colour and texture coordinates come first, because Vertex2f takes those set last.
    /// </summary>
    private static void Corner(in Vertex vertex)
    {
        Rlgl.Color4f(vertex.Color.R, vertex.Color.G, vertex.Color.B, vertex.Color.A);
        Rlgl.TexCoord2f(vertex.Uv.X, vertex.Uv.Y);
        Rlgl.Vertex2f(vertex.At.X, vertex.At.Y);
    }
}
