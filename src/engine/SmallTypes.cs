/*
 * Basic values and helpers shared by the whole engine: colours, rectangles, signals, the base of
 * everything a task can wait for, random numbers and smoothing.
 */
namespace Engine;

/// <summary>
/// The default alpha of 1 applies only through the constructor. default(Color) has alpha 0, which
/// is what an unset field such as Particles.EndColor holds.
/// </summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static extern Color Rgb(uint rrggbb);                           // 0xFFCA00
    public static extern bool TryParse(string text, out Color color);      // hex form or registered name
    public extern string ToHex();                                          // "#FFCA00"
    public static readonly Dictionary<string, Color> Names = [];
}
public readonly record struct Rect(float X, float Y, float Width, float Height) { public extern bool Contains(Vector2 p); }
/// <summary>
/// Remove takes the delegate, so keep a lambda in a variable if it must be taken off again.
/// </summary>
public sealed class Signal { public extern void Add(Action a); public extern void Remove(Action a); public extern void Clear(); public extern void Raise(); }
public sealed class Signal<T> { public extern void Add(Action<T> a); public extern void Remove(Action<T> a); public extern void Clear(); public extern void Raise(T value); }
/// <summary>
/// Only subclasses can set Done; waiting code just reads it.
/// </summary>
public abstract class Pending { public bool Done { get; protected set; } }                 // anything a task can wait for
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class)] public sealed class SettingAttribute : Attribute;     // its fields are copied with a template
/// <summary>
/// The upper bound of Int is excluded: Int(0, 3) gives 0, 1 or 2.
/// </summary>
public static class Rng { public static extern void Seed(int seed); public static extern int Int(int from, int below); public static extern float Float(float from, float to); }
public static class Maths { public static extern float Perlin(float x, float y); public static extern float SmoothDamp(float now, float to, ref float speed, float time, float delta); }
