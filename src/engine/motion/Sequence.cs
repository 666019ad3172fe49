/*
 * Plays tweens and calls laid out on a timeline, each step with the moment it begins. Append,
 * Join, Wait and Call build the list and extend Length; Put compares the new moment with the one
 * shown last to decide which steps to run, forwards or backwards. A tween that is put in gets this
 * sequence as its Within and is driven from here through Show.
 */
namespace Engine;

/// <summary>Tweens, waits and calls one after another, or side by side.</summary>
public sealed class Sequence : Tween
{
    private readonly record struct Step(float At, Tween? Tween, Action? Call);

    private readonly List<Step> _steps = [];
    private float _joint, _last = -1;                                      // where the last step began; the moment shown last

    /// <summary>Begins when everything before has ended.</summary>
    public Sequence Append(Tween t) => Insert(t, Length);

    /// <summary>Begins together with the step before.</summary>
    public Sequence Join(Tween t) => Insert(t, _joint);

    public Sequence Wait(float seconds)
    {
        // The start of the wait, so a Join after it runs alongside the wait, while an Append
        // follows it.
        _joint = Length;
        Length += Math.Max(0, seconds);
        return this;
    }

    public Sequence Call(Action a)
    {
        _joint = Length;
        _steps.Add(new(Length, null, a));
        return this;
    }

    /// <summary>
    /// The first tween stands for all. Without one, Find gives a default step, whose Tween is null.
    /// </summary>
    internal override Node? Target => _steps.Find(static step => step.Tween != null).Tween?.Target;

    /// <summary>Nothing is left to play on.</summary>
    internal override bool Lost
    {
        get
        {
            // Needs at least one tween, so a sequence of mere calls and waits doesn't count as
            // lost.
            var lost = false;
            foreach (var step in _steps)
                if (step.Tween is { } tween)
                {
                    if (!tween.Lost)
                        return false;
                    lost = true;
                }
            return lost;
        }
    }

    internal override bool Moves(Node node)
    {
        foreach (var step in _steps)
            if (step.Tween is { Dead: false } tween && tween.Moves(node))
                return true;
        return false;
    }

    internal override void Yield(Tween to)
    {
        foreach (var step in _steps)
            step.Tween?.Yield(to);
    }

    internal override void Claim()
    {
        // Only tweens whose span holds the moment shown last; the start belongs to it, the end
        // doesn't.
        foreach (var step in _steps)
            if (step.Tween is { } tween && step.At <= _last && _last < step.At + tween.Total)
                tween.Claim();
    }

    /// <summary>Every run begins with all parts as they were before the first.</summary>
    internal override void NewCycle()
    {
        // Backwards, so that where several tweens change the same thing, the earliest has the last
        // word.
        for (var i = _steps.Count - 1; i >= 0; i--)
            _steps[i].Tween?.Rewind();
        // Lies before every step, so a call at 0 runs again in the next cycle.
        _last = -1;
    }

    internal override void Restore() { }

    internal override void Put(float time)
    {
        var last = _last;
        // Set before the steps run, so that Claim sees the new moment if it is called meanwhile.
        _last = time;
        if (time >= last)
            for (var i = 0; i < _steps.Count && !Dead; i++)
            {
                var step = _steps[i];
                if (step.At > time)
                    continue;
                // Calls run only forwards, when their moment is crossed. A tween that a long frame
                // skips still gets its end: from 1 to 4, one that spans 2 to 3 is shown at 2, past
                // its length of 1. A lost one is shown only as its start is crossed.
                if (step.Call != null && step.At > last)
                    Guard.Run(step.Call);
                else if (step.Tween is { Lost: false } tween && last < step.At + tween.Total || step.Tween != null && step.At > last)
                    step.Tween.Show(time - step.At);
            }
        else
            for (var i = _steps.Count - 1; i >= 0 && !Dead; i--)
                if (_steps[i] is { Tween: { Lost: false } tween } step && step.At < last && time < step.At + tween.Total)
                {
                    tween.Reopen();
                    // Going back from 4 to 1, a tween that spans 2 to 3 would get -1, so it is
                    // shown at its start.
                    tween.Show(Math.Max(0, time - step.At));
                }
    }

    private Sequence Insert(Tween t, float at)
    {
        ArgumentNullException.ThrowIfNull(t);
        if (t.Within != null || t == this)
            throw new ArgumentException("a tween can be part of one sequence only", nameof(t));
        t.Within = this;
        _joint = at;
        _steps.Add(new(at, t, null));
        // A joined tween may end earlier than what is there: a Length of 5 stays 5 when 2 s are
        // joined at 1.
        Length = Math.Max(Length, at + t.Total);
        return this;
    }
}
