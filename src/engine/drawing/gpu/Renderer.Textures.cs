/*
 * Keeps whole pictures and render targets as OpenGL textures, and reads them back. The Hold
 * methods return what a texture already has from this renderer, or create it, and bring filter and
 * wrapping up to date. Pixels pass through Send, which premultiplies them, while Read divides them
 * again. An Upload that is disposed or collected only enters a queue, and its Free runs when the
 * queue is emptied. Many helpers bind the texture they work on to the active slot and leave it
 * there.
 */
namespace Engine;

/// <summary>A picture as the graphics card has it.</summary>
internal unsafe class Upload(Renderer owner) : IDisposable
{
    public readonly Renderer Owner = owner;
    public uint Id;
    public bool Smooth = true, Repeats;

    /// <summary>
    /// The finalizer runs on a thread of its own, where OpenGL can't be called. The queue keeps the
    /// object alive until it is freed.
    /// </summary>
    ~Upload() => Owner.Forget(this);

    /// <summary>This frame may still show it.</summary>
    public void Dispose()
    {
        // Without this the same upload would be queued a second time by the finalizer.
        GC.SuppressFinalize(this);
        Owner.Forget(this);
    }

    public virtual void Free() => Gl.Free(Gl.DeleteTextures, Id);
}

/// <summary>A picture that can be drawn into.</summary>
internal sealed unsafe class Target(Renderer owner) : Upload(owner)
{
    public uint Buffer;

    public override void Free()
    {
        Gl.Free(Gl.DeleteFramebuffers, Buffer);
        base.Free();
    }
}

internal sealed unsafe partial class Renderer
{
    /// <summary>
    /// Rows per strip: a picture 150 high is sent as 64, 64 and 22.
    /// </summary>
    private const int Strip = 64;

    private static byte[] _sent = [];

    /// <summary>From any thread: the main thread frees it at the end of a frame.</summary>
    public void Forget(Upload upload) => _unused.Enqueue(upload);

    public Bitmap Read(Texture texture)
    {
        // An empty quad has all its uv at 0, so reading never switches the texture to repeating.
        var upload = texture is RenderTexture target ? Hold(target) : Hold(texture, default);
        var bitmap = new Bitmap(texture.Width, texture.Height);
        Gl.BindTexture(Gl.Texture2D, upload.Id);
        fixed (byte* data = bitmap.Bytes)
            Gl.GetTexImage(Gl.Texture2D, 0, Gl.Rgba, Gl.UnsignedByte, data);
        Premultiplied.Undo(bitmap.Bytes, bitmap.Bytes);
        return bitmap;
    }

    public Bitmap Capture(int width, int height)
    {
        // Reads whatever framebuffer is bound, from its lower left corner.
        var bitmap = new Bitmap(width, height);
        fixed (byte* data = bitmap.Bytes)
            Gl.ReadPixels(0, 0, width, height, Gl.Rgba, Gl.UnsignedByte, data);
        // Alpha left over from blending would make the capture partly transparent, so every fourth
        // byte is set to opaque.
        for (var i = 3; i < bitmap.Bytes.Length; i += 4)
            bitmap.Bytes[i] = byte.MaxValue;
        return bitmap;
    }

    /// <summary>For pictures that a shader reads besides the one it draws.</summary>
    public uint Upload(Texture? texture) => texture == null ? _white : Hold(texture, default).Id;

    private Target Hold(RenderTexture texture)
    {
        // What another renderer made doesn't count, and a new target takes its place.
        if (texture.Held is Target known && known.Owner == this)
        {
            if (known.Smooth != texture.Smooth)
                SetFilter(known.Id, known.Smooth = texture.Smooth);
            return known;
        }
        var target = new Target(this) { Id = Load(null, texture.Width, texture.Height), Buffer = Gl.New(Gl.GenFramebuffers) };
        Gl.BindFramebuffer(Gl.Framebuffer, target.Buffer);
        Gl.FramebufferTexture2D(Gl.Framebuffer, Gl.ColorAttachment0, Gl.Texture2D, target.Id, 0);
        // Memory reserved without data has undefined content, so a new target is cleared to
        // transparent before anything is blended onto it.
        Gl.ClearColor(0, 0, 0, 0);
        Gl.Clear(Gl.ColorBufferBit);
        Mark();
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
        texture.Held = target;
        return target;
    }

    /// <summary>Uploads a whole picture; its pixels leave the memory unless somebody keeps changing them.</summary>
    private Upload Hold(Texture texture, in Quad quad)
    {
        // The overload is chosen by declared type, so a target passed as a plain Texture has to be
        // led on here.
        if (texture is RenderTexture target)
            return Hold(target);
        // Comes first so that an existing upload receives the changed part. If there is none yet,
        // the new one loads everything anyway.
        Update(texture);
        if (texture.Held is not Upload upload || upload.Owner != this)
        {
            texture.Held = upload = new(this) { Id = Load(texture) };
            if (!texture.Edited)
                (texture.Stored, texture.Pixels) = (null, null);
        }
        if (upload.Smooth != texture.Smooth)
            SetFilter(upload.Id, upload.Smooth = texture.Smooth);
        // A and C are opposite corners, so they cover the range of an upright part. Once switched
        // on, repeating stays for as long as the upload lives.
        if (!upload.Repeats && (Outside(quad.A.Uv) || Outside(quad.C.Uv)))
        {
            upload.Repeats = true;
            SetWrap(upload.Id, Gl.Repeat);
        }
        return upload;
    }

    /// <summary>What was changed in place is copied anew, wherever it lies.</summary>
    private void Update(Texture texture)
    {
        // A right edge of 0 stands for no change.
        if (texture.Changed.Right == 0)
            return;
        // Both pages must hear of it while Changed still holds the region; the next lines empty
        // it.
        _shared.Forget(texture);
        _still.Forget(texture);
        var (left, bottom, right, top) = texture.Changed;
        texture.Changed = default;
        if (texture.Held is Upload upload && upload.Owner == this)
            Send(texture, upload.Id, left, bottom, right - left, top - bottom);
    }

    /// <summary>
    /// The tolerance lets a rounding error such as 1.0005 pass as inside.
    /// </summary>
    private static bool Outside(Vector2 uv) => uv.X is < -0.001f or > 1.001f || uv.Y is < -0.001f or > 1.001f;

    /// <summary>In strips: copies of whole pictures would leave large gaps in memory.</summary>
    private static uint Load(Texture texture)
    {
        var id = Load(null, texture.Width, texture.Height);
        for (var y = 0; y < texture.Height; y += Strip)
            Send(texture, id, 0, y, texture.Width, Math.Min(Strip, texture.Height - y));
        return id;
    }

    private static void Send(Texture texture, uint id, int x, int y, int width, int height)
    {
        // With no pixels in either form the texture keeps what it has.
        if (texture is { Pixels: null, Stored: null })
            return;
        // Glimpse already returns just the wanted part, so it is read from 0, 0, while full pixels
        // are read from x, y. Stored wins if both are present.
        fixed (byte* data = texture.Stored is { } stored ? Premultiplied.Of(Bitmap.Glimpse(stored, x, y, width, height, ref _sent), 0, 0,
                width, height) : Premultiplied.Of(texture.Pixels!, x, y, width, height))
            Update(id, x, y, width, height, data);
    }

    /// <summary>
    /// Without data it only reserves the memory. TexImage2D works on the texture that SetFilter and
    /// SetWrap have left bound.
    /// </summary>
    public static uint Load(void* data, int width, int height)
    {
        var id = Gl.New(Gl.GenTextures);
        SetFilter(id, smooth: true);
        SetWrap(id, Gl.ClampToEdge);
        Gl.TexImage2D(Gl.Texture2D, 0, Gl.Rgba8, width, height, 0, Gl.Rgba, Gl.UnsignedByte, data);
        return id;
    }

    public static void Update(uint id, int x, int y, int width, int height, byte* data)
    {
        Gl.BindTexture(Gl.Texture2D, id);
        Gl.TexSubImage2D(Gl.Texture2D, 0, x, y, width, height, Gl.Rgba, Gl.UnsignedByte, data);
    }

    private static void SetFilter(uint id, bool smooth)
    {
        // OpenGL's default for shrinking expects mipmaps, which are not made here, so a texture
        // without this call would not be usable.
        var filter = smooth ? Gl.Linear : Gl.Nearest;
        Gl.BindTexture(Gl.Texture2D, id);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMinFilter, filter);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMagFilter, filter);
    }

    private static void SetWrap(uint id, int wrap)
    {
        Gl.BindTexture(Gl.Texture2D, id);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapS, wrap);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapT, wrap);
    }
}
