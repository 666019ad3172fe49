namespace Engine;

public sealed class Routine : Pending { public extern bool Running { get; } public extern void Stop(); }
public sealed class Wait
{
    public static extern Wait Seconds(float seconds);                      // scaled; holds no state, may be shared
    public static extern Wait EndOfFrame { get; }
}
