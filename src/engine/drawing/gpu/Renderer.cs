using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Collects the quads of a frame and draws them with few calls. Pictures are uploaded while it collects, when nothing
/// of the frame is drawn yet: a software driver would otherwise wait for the drawing each time.
/// </summary>
internal sealed unsafe partial class Renderer
{
    private const int MeshQuads = 4000;

    /// <summary>One draw call.</summary>
    private struct Batch
    {
        public int Mesh, First, Count;
        public uint Texture;
        public Vector2 TextureSize;
        public Material? Material;
        public Rect? Clip;
    }

    /// <summary>What goes into one target at a time.</summary>
    private struct Pass
    {
        public Target? Into;
        public Color? Clear;
        public Vector2 From, Size;                                         // all of it, or a part
        public int Batches;
    }

    private readonly List<Mesh> _meshes = [];
    private readonly List<Batch> _batches = [];
    private readonly List<Pass> _passes = [];
    private readonly Stack<nint> _marks = new();
    private readonly ConcurrentQueue<Upload> _unused = new();
    private readonly SharedPage _shared, _still;
    private readonly Programs _programs = new();
    private readonly uint _white;
    private Queue<(Material Shader, bool InPicture)>? _unprepared;
    private int _mesh;

    public Renderer()
    {
        (_shared, _still) = (new(DrawCollected), new(DrawCollected));
        Gl.BlendFunc(Gl.One, Gl.OneMinusSrcAlpha);
        Gl.Enable(Gl.Blend);
        var white = uint.MaxValue;
        _white = Load(&white, 1, 1);
    }

    /// <summary>Draw calls of the last frame.</summary>
    public int Calls { get; private set; }

    public void Add(IReadOnlyList<Quad> quads, RenderTexture? target, Color? clear, Vector2 window, bool still, Rect? part)
    {
        var into = target == null ? null : Hold(target);
        _passes.Add(new()
        {
            Into = into,
            Clear = clear,
            From = part is { } at ? new(at.X, at.Y) : default,
            Size = part is { } area ? new(area.Width, area.Height) : target == null ? window : new(target.Width, target.Height),
            Batches = _batches.Count,
        });
        var shared = still ? _still : _shared;
        for (var i = 0; i < quads.Count; i++)
        {
            var quad = quads is List<Quad> list ? list[i] : quads[i];
            if (quad.Texture is { IsComing: true })
                continue;
            if (shared.IsFull)
            {
                Runtime.Current.KeepPicture();                             // the rest follows in the next frame
                break;
            }

            var clip = quad.Clip;
            if (clip != null && !Clipping.Cut(ref quad, ref clip))
                continue;
            var (texture, size) = Place(ref quad, shared);
            var material = quad.Material is { Plain: true } ? null : quad.Material;
            if (_batches.Count == _passes[^1].Batches || _batches[^1] is var last
                && (last.Texture != texture || !Material.Same(last.Material, material) || last.Clip != clip
                    || _meshes[_mesh].Count >= MeshQuads))
            {
                NeedMesh();
                _batches.Add(new()
                {
                    Mesh = _mesh,
                    First = _meshes[_mesh].Count,
                    Texture = texture,
                    TextureSize = size,
                    Material = material,
                    Clip = clip,
                });
            }
            _meshes[_mesh].Add(quad);
            System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_batches)[^1].Count++;
        }
    }

    /// <summary>Draws what was collected.</summary>
    public void Flush()
    {
        foreach (var mesh in _meshes)
            mesh.Send();
        var batches = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_batches);
        for (var i = 0; i < _passes.Count; i++)
        {
            var pass = _passes[i];
            var end = i + 1 < _passes.Count ? _passes[i + 1].Batches : batches.Length;
            Begin(pass);
            foreach (ref readonly var batch in batches[pass.Batches..end])
                Draw(batch, pass.Size);
            if (i + 1 == _passes.Count || _passes[i + 1].Into != pass.Into)
                Mark();
        }
        Release();
        Calls += batches.Length;
        Gl.Disable(Gl.ScissorTest);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
        foreach (var mesh in _meshes)
            mesh.Clear();
        _passes.Clear();
        _batches.Clear();
        _mesh = 0;
    }

    /// <summary>The page of what is still, or a shader. Drivers compile one when it first draws, and once more when it first draws into a
    /// picture, so it draws a quad without any size.</summary>
    public bool MakeReady()
    {
        if (_still.MakeReady())
            return true;
        _unprepared ??= new(from name in Shaders.Names from inPicture in (bool[])[false, true] select (new Material(name), inPicture));
        if (!_unprepared.TryDequeue(out var next))
            return false;
        var target = next.InPicture ? RenderTexture.Take(1, 1) : null;
        Add([new(default, default, default, default, null, next.Shader, null)], target, null, Vector2.One, still: false, null);
        target?.Return();
        return true;
    }

    /// <summary>What is still being collected goes on over it.</summary>
    private void DrawCollected()
    {
        var pass = _passes[^1] with { Clear = null, Batches = 0 };
        Flush();
        _passes.Add(pass);
    }

    public void EndFrame()
    {
        LastCalls = Calls;
        Calls = 0;
        _shared.EndFrame();
        _still.EndFrame();
        while (_unused.TryDequeue(out var upload))
            upload.Free();
    }

    public int LastCalls { get; private set; }

    /// <summary>Mesa's software driver keeps a lock for each picture it draws, and frees it as soon as the last thread has told that it is
    /// ready: that thread then unlocks what may already belong to others. What has a mark is not freed.</summary>
    private void Mark() => _marks.Push(Gl.FenceSync(Gl.Drawn, 0));

    /// <summary>Once the last lock has been taken, no thread holds any. Other drivers don't wait here.</summary>
    private void Release()
    {
        if (_marks.TryPeek(out var last))
            Gl.WaitSync(last, 0, ulong.MaxValue);
        while (_marks.TryPop(out var mark))
            Gl.DeleteSync(mark);
    }

    private void Begin(in Pass pass)
    {
        Gl.Disable(Gl.ScissorTest);
        Gl.BindFramebuffer(Gl.Framebuffer, pass.Into?.Buffer ?? 0);
        Gl.Viewport((int)pass.From.X, (int)pass.From.Y, (int)pass.Size.X, (int)pass.Size.Y);
        if (pass.Clear is not { } clear)
            return;
        if (pass.Into != null)                                             // a part is cleared alone
        {
            Gl.Enable(Gl.ScissorTest);
            Gl.Scissor((int)pass.From.X, (int)pass.From.Y, (int)pass.Size.X, (int)pass.Size.Y);
        }

        Gl.ClearColor(clear.R * clear.A, clear.G * clear.A, clear.B * clear.A, clear.A);
        Gl.Clear(Gl.ColorBufferBit);
    }

    private void Draw(in Batch batch, Vector2 size)
    {
        if (batch.Clip is { } clip)
        {
            var (left, bottom) = ((int)MathF.Round(clip.X), (int)MathF.Round(clip.Y));
            Gl.Enable(Gl.ScissorTest);
            Gl.Scissor(left, bottom, (int)MathF.Round(clip.X + clip.Width) - left, (int)MathF.Round(clip.Y + clip.Height) - bottom);
        }
        else
            Gl.Disable(Gl.ScissorTest);
        _programs.Use(batch.Material, size, batch.TextureSize, this);
        Gl.ActiveTexture(Gl.Texture0);
        Gl.BindTexture(Gl.Texture2D, batch.Texture);
        _meshes[batch.Mesh].Draw(batch.First, batch.Count);
    }

    private void NeedMesh()
    {
        if (_mesh < _meshes.Count && _meshes[_mesh].Count >= MeshQuads)
            _mesh++;
        if (_mesh == _meshes.Count)
            _meshes.Add(new(MeshQuads));
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private (uint Texture, Vector2 Size) Place(ref Quad quad, SharedPage shared)
    {
        if (quad.Texture is not { } texture)
            return (_white, Vector2.One);
        Update(texture);
        if (texture is not RenderTexture && shared.Place(ref quad, texture) is { } page)
            return (page.Id, page.Size);
        return (Hold(texture, quad).Id, new(texture.Width, texture.Height));
    }
}
