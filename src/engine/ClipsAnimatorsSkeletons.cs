namespace Engine;

public sealed class Clip { public static extern List<Clip> Parse(string text); public string Name = ""; public float Length; public bool Loop; }
public sealed class Animator : Component
{
    public List<Clip> Clips = [];
    public extern void Play(string state);
    public extern string State { get; }
    public extern float Progress { get; }                                  // 1 = played through once; runs on past 1
    public extern void Set(string parameter, int value);                   // flags are 0 and 1
    public readonly Signal Stepped = new(); public readonly Signal<string> Left = new();
}
public sealed class Skeleton : Drawable
{
    public List<Clip> Clips = []; public string Tag = "";
    public extern void Play(string clip, bool loop);                       // replaces the present clip at once
    public readonly Signal<string> Completed = new();                      // at the end of every cycle, looping clips too
}
