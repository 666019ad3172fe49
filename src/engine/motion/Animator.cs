/*
 * Runs one clip at a time on the nodes of its player. Play finds the clip by name and hands it to
 * a ClipPose; each Animate call first follows a matching way to another clip, then advances the
 * time and puts the pose for it. Parameters keep their value until Set overwrites them, so a way
 * can also be taken long after the call.
 */
namespace Engine;

/// <summary>Plays states one at a time, the first one whenever it is shown.</summary>
public sealed class Animator : Component, IAnimated
{
    public List<Clip> Clips = [];
    public readonly Signal Stepped = new();
    public readonly Signal<string> Left = new();

    private readonly Dictionary<string, int> _parameters = [];
    private ClipPose? _pose;
    private Clip _clip = new();
    private float _time;

    public string State => _clip.Name;
    // 1 = played through once; runs on past 1
    public float Progress => _clip.Length > 0 ? _time / _clip.Length : _time > 0 ? 2 : 0;

    public void Play(string state)
    {
        var left = _clip.Name;
        // An unknown name gives an empty clip of that name: State still reports it, and the pose
        // returns to rest.
        _clip = Clips.Find(c => c.Name == state) ?? new() { Name = state };
        _time = 0;
        _pose ??= new(Node);
        _pose.Take(_clip);
        _pose.Put(0);
        if (left != "")
            Left.Raise(left);
    }

    public void Set(string parameter, int value) => _parameters[parameter] = value;                         // flags are 0 and 1

    protected override void OnEnabled()
    {
        if (Clips.Count > 0)
            Play(Clips[0].Name);
    }

    void IAnimated.Animate(float delta)
    {
        // The first matching way wins. Ways to the current state are skipped, or a lasting
        // parameter would restart the clip on every call.
        foreach (var (parameter, value, clip) in _clip.Ways)
            if (clip != State && _parameters.GetValueOrDefault(parameter) == value)
            {
                Play(clip);
                break;
            }

        _time += delta;
        // At 3.0 s a loop of 1.2 s shows 0.6; a clip played once stays at its end.
        _pose?.Put(_clip.Loop && _clip.Length > 0 ? _time % _clip.Length : Math.Min(_time, _clip.Length));
        Stepped.Raise();
    }
}
