namespace Engine;

public enum Ease { OutQuad, Linear, InOutQuint, InOutCirc }              // the first is the default
public class Tween
{
    protected extern Tween();
    public static extern Tween Move(Node n, Vector3 to, float seconds);                      // world
    public static extern Tween MoveLocal(Node n, Vector3 to, float seconds);
    public static extern Tween MoveAxis(Node n, char axis, float to, float seconds, bool local = false);
    public static extern Tween Path(Node n, IReadOnlyList<Vector3> points, float seconds, bool curved = false, bool local = false);
    public static extern Tween Jump(Node n, Vector3 to, float height, int jumps, float seconds);
    public static extern Tween Scale(Node n, Vector3 to, float seconds);
    public static extern Tween Turn(Node n, float degrees, float seconds);                   // local z, past 360 allowed
    public static extern Tween Value(Component owner, Func<float> get, Action<float> set, float to, float seconds);
    public static extern Tween Tint(Component owner, Func<Color> get, Action<Color> set, Color to, float seconds);
    public extern Tween With(Ease ease); public extern Tween Delay(float seconds); public extern Tween Loops(int count, bool backAndForth = false);
    public extern Tween RealTime(); public extern Tween Keep();                              // Keep: usable again after its end
    public extern Tween OnStart(Action a); public extern Tween OnUpdate(Action a); public extern Tween OnDone(Action a);
    public extern Tween OnLeg(Action<int> towards); public extern Tween OnReached(Action<int> point);
    public extern bool Running { get; }
    public extern void Kill(); public extern void Pause(); public extern void Resume(); public extern void Restart(); public extern void PlayBackwards();
    public static extern void KillAll(Node n);
}
public sealed class Sequence : Tween
{
    public extern Sequence Append(Tween t); public extern Sequence Join(Tween t); public extern Sequence Wait(float seconds); public extern Sequence Call(Action a);
}
