namespace Engine;

/// <summary>Moves the parts below it; a part is any node that a clip names.</summary>
public sealed class Skeleton : Drawable, IAnimated
{
    public List<Clip> Clips = [];
    public string Tag = "";
    // at the end of every cycle, looping clips too
    public readonly Signal<string> Completed = new();

    private ClipPose? _pose;
    private Clip? _clip;
    private float _time;
    private bool _loop;
    private int _turn;
    private (string Layer, int Order) _sorted = ("", 0);

    /// <summary>Replaces the present clip at once, which then reports nothing. A clip that is missing ends on the next frame.</summary>
    public void Play(string clip, bool loop)
    {
        _clip = Clips.Find(c => c.Name == clip) ?? new() { Name = clip };
        (_time, _loop) = (0, loop);
        _turn++;
        _pose ??= new(Node);
        _pose.Take(_clip);
        _pose.Put(0);
    }

    /// <summary>Its parts take its place among the other pictures; among themselves the later ones are in front.</summary>
    private void Sort()
    {
        if (_sorted == (SortLayer, SortOrder))
            return;
        _sorted = (SortLayer, SortOrder);
        foreach (var part in Node.AllDown<SpriteView>())
            (part.SortLayer, part.SortOrder) = _sorted;
    }

    void IAnimated.Animate(float delta)
    {
        Sort();
        if (_clip is not { } clip || delta <= 0)
            return;
        _time += delta;
        var ended = _time >= clip.Length;
        _pose!.Put(!ended ? _time : _loop && clip.Length > 0 ? _time % clip.Length : clip.Length);
        var turn = _turn;
        while (ended && turn == _turn)
        {
            _time -= clip.Length;
            ended = _loop && clip.Length > 0 && _time >= clip.Length;
            if (!_loop)
                _clip = null;
            Completed.Raise(clip.Name);
        }
    }
}
