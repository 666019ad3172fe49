namespace Engine;

/// <summary>What runs, in order of starting.</summary>
internal sealed class TweenList
{
    private readonly List<Tween?> _tweens = [];

    public void Add(Tween tween)
    {
        if (tween.Listed)
            return;
        tween.Listed = true;
        _tweens.Add(tween);
    }

    public void Advance(Runtime run)
    {
        var ended = false;
        for (var (i, count) = (0, _tweens.Count); i < count; i++)
        {
            if (_tweens[i] is not { } tween)
                continue;
            if (tween.Within == null && Step(tween, run))
                continue;
            tween.Listed = false;                                          // a later tween may start it anew in this very pass
            _tweens[i] = null;
            ended = true;
        }
        if (ended)
            _tweens.RemoveAll(static t => t == null);
    }

    /// <summary>Earlier tweens leave to this one what it changes; those of its own sequence follow one another anyway.</summary>
    public void Claim(Tween tween)
    {
        var root = tween;
        while (root.Within != null)
            root = root.Within;
        foreach (var other in _tweens)
            if (other is { Within: null } && other != root)
                other.Yield(tween);
    }

    public void Kill(Node node)
    {
        foreach (var tween in _tweens)
            if (tween is { Within: null, Running: true } && tween.Moves(node))
                tween.Kill();
    }

    private static bool Step(Tween tween, Runtime run)
    {
        try
        {
            return tween.Advance(run);
        }
        catch (Exception e)
        {
            tween.Kill();
            Log.Exception(e);
            return false;
        }
    }
}

internal sealed partial class Runtime
{
    public readonly TweenList Tweens = new();
}
