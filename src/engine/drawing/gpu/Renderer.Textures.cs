using Raylib_cs;

namespace Engine;

/// <summary>A picture as the graphics card has it.</summary>
internal class Upload(Renderer owner) : IDisposable
{
    public readonly Renderer Owner = owner;
    public uint Id;
    public bool Smooth = true, Repeats;

    ~Upload() => Owner.Forget(this);

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Free();
    }

    public virtual void Free() => Rlgl.UnloadTexture(Id);
}

/// <summary>A picture that can be drawn into.</summary>
internal sealed class Target(Renderer owner) : Upload(owner)
{
    public uint Buffer;

    public override void Free()
    {
        Rlgl.UnloadFramebuffer(Buffer);
        base.Free();
    }
}

internal sealed unsafe partial class Renderer
{
    private const int Strip = 64;

    /// <summary>From a finaliser: the main thread frees it at the end of a frame.</summary>
    public void Forget(Upload upload) => _unused.Enqueue(upload);

    public Bitmap Read(Texture texture)
    {
        var upload = texture is RenderTexture target ? Hold(target) : Hold(texture, default);
        var data = (byte*)Rlgl.ReadTexturePixels(upload.Id, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8);
        var bitmap = new Bitmap(texture.Width, texture.Height);
        Premultiplied.Undo(new(data, bitmap.Bytes.Length), bitmap.Bytes);
        Raylib.MemFree(data);
        return bitmap;
    }

    public Bitmap Capture(int width, int height)
    {
        var data = Rlgl.ReadScreenPixels(width, height);
        var bitmap = new Bitmap(width, height);
        for (var row = 0; row < height; row++)
            new ReadOnlySpan<byte>(data + (height - 1 - row) * width * 4, width * 4).CopyTo(bitmap.Row(row));
        Raylib.MemFree(data);
        return bitmap;
    }

    /// <summary>For pictures that a shader reads besides the one it draws.</summary>
    public uint Upload(Texture? texture) => texture == null ? _white : Hold(texture, default).Id;

    private Target Hold(RenderTexture texture)
    {
        if (texture.Held is Target known && known.Owner == this)
        {
            if (known.Smooth != texture.Smooth)
                SetFilter(known.Id, known.Smooth = texture.Smooth);
            return known;
        }
        var target = new Target(this) { Id = Load(null, texture.Width, texture.Height), Buffer = Rlgl.LoadFramebuffer() };
        Rlgl.FramebufferAttach(target.Buffer, target.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.EnableFramebuffer(target.Buffer);
        Rlgl.Viewport(0, 0, texture.Width, texture.Height);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
        Rlgl.DisableFramebuffer();
        texture.Held = target;
        return target;
    }

    /// <summary>Uploads a whole picture; its pixels leave the memory unless somebody keeps changing them.</summary>
    private Upload Hold(Texture texture, in Quad quad)
    {
        if (texture is RenderTexture target)
            return Hold(target);
        Update(texture);
        if (texture.Held is not Upload upload || upload.Owner != this)
        {
            texture.Held = upload = new(this) { Id = Load(texture) };
            if (!texture.Edited)
                (texture.Stored, texture.Pixels) = (null, null);
        }
        if (upload.Smooth != texture.Smooth)
            SetFilter(upload.Id, upload.Smooth = texture.Smooth);
        if (!upload.Repeats && (Outside(quad.A.Uv) || Outside(quad.C.Uv)))
        {
            upload.Repeats = true;
            Rlgl.TextureParameters(upload.Id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_REPEAT);
            Rlgl.TextureParameters(upload.Id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_REPEAT);
        }
        return upload;
    }

    /// <summary>What was changed in place is copied anew, wherever it lies.</summary>
    private void Update(Texture texture)
    {
        if (texture.Changed.Right == 0)
            return;
        _shared.Forget(texture);
        _still.Forget(texture);
        var (left, bottom, right, top) = texture.Changed;
        texture.Changed = default;
        if (texture.Held is Upload upload && upload.Owner == this
            && (texture.Pixels ?? texture.Stored?.Cut(0, 0, texture.Width, texture.Height)) is { } pixels)
            fixed (byte* data = Premultiplied.Of(pixels, left, bottom, right - left, top - bottom))
                Rlgl.UpdateTexture(upload.Id, left, bottom, right - left, top - bottom, PixelFormat.UncompressedR8G8B8A8, data);
    }

    private static bool Outside(Vector2 uv) => uv.X is < -0.001f or > 1.001f || uv.Y is < -0.001f or > 1.001f;

    /// <summary>In strips: copies of whole pictures would leave large gaps in memory.</summary>
    private static uint Load(Texture texture)
    {
        var id = Load(null, texture.Width, texture.Height);
        for (var y = 0; y < texture.Height; y += Strip)
        {
            var height = Math.Min(Strip, texture.Height - y);
            var (pixels, from) = texture.Stored is { } stored ? (stored.Cut(0, y, texture.Width, height), 0) : (texture.Pixels, y);
            if (pixels != null)
                fixed (byte* data = Premultiplied.Of(pixels, 0, from, texture.Width, height))
                    Rlgl.UpdateTexture(id, 0, y, texture.Width, height, PixelFormat.UncompressedR8G8B8A8, data);
        }
        return id;
    }

    public static uint Load(byte* data, int width, int height)
    {
        var id = Rlgl.LoadTexture(data, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        SetFilter(id, smooth: true);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
        return id;
    }

    private static void SetFilter(uint id, bool smooth)
    {
        var filter = smooth ? Rlgl.TEXTURE_FILTER_LINEAR : Rlgl.TEXTURE_FILTER_NEAREST;
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, filter);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, filter);
    }
}
