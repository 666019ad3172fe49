using System.Diagnostics;

namespace Engine;

/// <summary>What the engine needs of a machine: window, input, drawing, sound.</summary>
public abstract class Backend
{
    private static readonly long _begun = Stopwatch.GetTimestamp();

    public virtual int Width { get; set; } = 1366;
    public virtual int Height { get; set; } = 768;
    public virtual bool FullScreen { get; set; }
    public virtual double Now => Stopwatch.GetElapsedTime(_begun).TotalSeconds;
    public virtual string Clipboard { get; set; } = "";

    /// <summary>Somebody sits there who can answer.</summary>
    public bool HasUser { get; set; } = true;

    /// <summary>Takes in what was done since the last frame. Some systems only answer once nobody holds the frame of the window any more:
    /// until then the game goes on with whole frames between.</summary>
    internal virtual void Hear(Action? between = null) { }

    /// <summary>The next thing that was done.</summary>
    public virtual void Poll(InputState into) { }

    /// <summary>Text is wanted for a caret, which stands here in the window; or no text at all.</summary>
    internal virtual void Write(Rect? caret) { }

    /// <summary>In pixels of the window or of the target, from the lower left. What is still may soon not be drawn again.</summary>
    public virtual void Draw(IReadOnlyList<Quad> quads, RenderTexture? target, Color? clear, bool still = false, Rect? part = null) { }

    public virtual Bitmap Capture() => new(Width, Height);
    public virtual void Show() { }
    public virtual void OpenSound() { }
    public virtual IVoice Play(AudioClip clip, bool loop, float volume) => new SilentVoice(clip, loop, volume, () => Now);
    public virtual bool Open(Uri address) => false;

    /// <summary>Whether somebody sees every frame. Else one is drawn only for those who look at it.</summary>
    internal virtual bool IsWatched => true;

    /// <summary>Its clock runs by itself.</summary>
    internal virtual bool IsTimed => true;

    /// <summary>A frame begins; its length in seconds, 0 = by the backend's own clock.</summary>
    internal virtual void Advance(double seconds) { }
    internal virtual void Close() { }

    internal virtual bool MakeReady() => false;

    /// <summary>Gives back what is only needed now and then.</summary>
    internal virtual void FreeUnused() { }

    /// <summary>The pixels of a texture that holds none itself any more.</summary>
    internal virtual Bitmap Read(Texture texture) => new(texture.Width, texture.Height);
}

public sealed class InputState
{
    public List<Touch> Touches = [];
    public HashSet<Key> Held = [];
    public string Typed = "";

    /// <summary>What an input method is still making of the keys.</summary>
    public string Composed = "";

    /// <summary>Keys that have gone down, in their order, and held ones that repeat. The text came after them.</summary>
    public List<Key> Struck = [];
    public Vector2 Mouse, Wheel;

    /// <summary>The mouse has left the window.</summary>
    public bool IsAway;

    /// <summary>Something else was done after this, and comes before the next picture.</summary>
    public bool HasMore;
    public bool Close;

    public void Clear()
    {
        Touches.Clear();
        Held.Clear();
        Struck.Clear();
        Typed = Composed = "";
        Wheel = default;
    }
}

/// <summary>Colours are not premultiplied.</summary>
public readonly record struct Vertex(Vector2 At, Vector2 Uv, Color Color);

/// <summary>Corners in order: lower left, upper left, upper right, lower right.</summary>
public readonly record struct Quad(Vertex A, Vertex B, Vertex C, Vertex D, Texture? Texture, Material? Material, Rect? Clip);

public interface IVoice
{
    bool Playing { get; }
    float Volume { get; set; }

    /// <summary>Above 1 it sounds higher than its clip, and ends sooner.</summary>
    float Pitch { set; }
    void Pause(bool on);
    void Stop();
}
