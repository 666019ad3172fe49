/*
 * Runs the frame loop and keeps it apart from the platform. App.Start takes a Backend and a first
 * scene, and each App.Step then makes one frame, until Quit. The backend fills an InputState in
 * Poll, takes finished quads in Draw and hands back an IVoice for each sound, so the same program
 * runs in a window or under a TestBackend that records what it gets.
 */
namespace Engine;

public static class App
{
    public static extern void Start(Backend backend, int scene);
    /// <summary>
    /// As 0 picks the real clock, a frame of no length can't be asked for.
    /// </summary>
    public static extern bool Step(double seconds = 0);                    // one frame; 0 = by the real clock; false after Quit
    public static extern void Quit();
    public static extern void Post(Action work);                           // from any thread; runs in stage 3
    public static int FrameRate { get; set; } = 60;                        // 30, 60, 100; at once
    public static readonly Signal<bool> Paused = new(); public static readonly Signal Quitting = new();
}
public static class Clock
{
    public static extern double Now { get; }                               // real seconds since program start
    public static extern double Time { get; }                              // scaled
    public static extern float Delta { get; }
    public static extern float RealDelta { get; }  // length of this frame, scaled and real
    public static float Scale { get; set; } = 1;
    /// <summary>
    /// A constant 50 steps to a second, whatever FrameRate is: at 60, a frame of about 0.0167 is
    /// shorter than one step.
    /// </summary>
    public const float FixedStep = 0.02f;
}
public abstract class Backend
{
    public virtual extern int Width { get; set; }
    public virtual extern int Height { get; set; }
    public virtual extern double Now { get; }
    public virtual extern string Clipboard { get; set; }
    public virtual extern void Poll(InputState into);
    /// <summary>
    /// The order of the list is the drawing order, so later quads cover earlier ones.
    /// </summary>
    public virtual extern void Draw(IReadOnlyList<Quad> quads, RenderTexture? target, Color? clear);       // in pixels of the window or target
    public virtual extern Bitmap Capture();
    public virtual extern void Show();                                     // stage 15
    public virtual extern IVoice Play(AudioClip clip, bool loop, float volume);
    public virtual extern bool Open(Uri address);
}
public sealed class WindowBackend : Backend { public extern WindowBackend(string title); }
public sealed class TestBackend : Backend
{
    /// <summary>
    /// The list stays the same object, so a test that compares two frames must copy the first.
    /// </summary>
    public readonly List<Quad> Drawn = [];                                 // the last frame, in drawing order
    public readonly List<Uri> Opened = [];                                 // addresses "opened in the browser"
    public extern void Press(Vector2 at); public extern void Drag(Vector2 to); public extern void Release();
    public extern void Click(Node node); public extern void Tap(Key key); public extern void Type(string text);
}
public sealed class InputState { public List<Touch> Touches = []; public HashSet<Key> Held = []; public string Typed = ""; public Vector2 Mouse, Wheel; public bool Close; }
public readonly record struct Vertex(Vector2 At, Vector2 Uv, Color Color);
public readonly record struct Quad(Vertex A, Vertex B, Vertex C, Vertex D, Texture? Texture, Material? Material, Rect? Clip);
public interface IVoice { bool Playing { get; } float Volume { get; set; } void Pause(bool on); void Stop(); }
