namespace Engine;

public enum Ease { OutQuad, Linear, InOutQuint, InOutCirc }

/// <summary>
/// A change over time. It begins by itself with the tweens of the next frame part, reads its start value only then, and ends
/// silently when its target is gone. Of several on one property the latest has the say.
/// </summary>
public abstract partial class Tween
{
    private enum State { Playing, Paused, Ended, Killed }

    private readonly List<(Action<int> Call, bool Reached)> _onPoint = [];
    private Action? _onStart, _onUpdate, _onDone;
    private State _state;
    private const float Tolerance = 1e-5f;                                 // frames that add up to its length end it

    private float _delay;
    private double _time;
    private int _loops = 1, _cycle;
    private bool _backAndForth, _real, _kept, _backwards, _begun, _started;

    protected Tween() => Runtime.Current.Tweens.Add(this);

    internal Sequence? Within;
    internal bool Listed;

    /// <summary>Seconds of one run, without delay.</summary>
    internal float Length { get; private protected set; }
    internal Ease Curve { get; private set; }
    internal float Total => _delay + (_loops < 0 ? Length : Length * _loops);
    internal bool Dead => _state is State.Killed;

    public bool Running => _state == State.Playing && !Lost && (Within?.Running ?? true);

    public Tween With(Ease ease) => Self(Curve = ease);
    public Tween Delay(float seconds) => Self(_delay = Math.Max(0, seconds));

    /// <summary>A negative count never ends.</summary>
    public Tween Loops(int count, bool backAndForth = false) => Self((_loops, _backAndForth) = (count == 0 ? 1 : count, backAndForth));

    /// <summary>Goes on while the game's time stands still.</summary>
    public Tween RealTime() => Self(_real = true);

    /// <summary>Can be played again after its end.</summary>
    public Tween Keep() => Self(_kept = true);

    public Tween OnStart(Action a) => Self(_onStart += a);
    public Tween OnUpdate(Action a) => Self(_onUpdate += a);

    /// <summary>At the end; not when it is killed, nor at the beginning that it was played back to.</summary>
    public Tween OnDone(Action a) => Self(_onDone += a);

    /// <summary>Of a path: the way towards a point begins.</summary>
    public Tween OnLeg(Action<int> towards)
    {
        _onPoint.Add((towards, false));
        return this;
    }

    /// <summary>Of a path: the point is reached.</summary>
    public Tween OnReached(Action<int> point)
    {
        _onPoint.Add((point, true));
        return this;
    }

    /// <summary>Stops where it is, without completion.</summary>
    public void Kill() => _state = State.Killed;

    public void Pause() => _state = _state == State.Playing ? State.Paused : _state;

    public void Resume()
    {
        if (_state != State.Paused)
            return;
        _state = State.Playing;
        if (_begun)
            Claim();
    }

    public void Restart()
    {
        if (!Play(backwards: false))
            return;
        Rewind();
        _time = 0;
    }

    public void PlayBackwards()
    {
        if (_begun)
            Play(backwards: true);
    }

    /// <summary>Ends what runs on the place, scale and angle of a node; what is paused may still resume.</summary>
    public static void KillAll(Node n) => Runtime.Current.Tweens.Kill(n);

    /// <summary>Whose time it keeps.</summary>
    internal abstract Node? Target { get; }

    /// <summary>The target is gone.</summary>
    internal virtual bool Lost => false;
    internal virtual bool Moves(Node node) => false;

    /// <summary>Reads the start value.</summary>
    internal virtual void Begin() { }

    /// <summary>Shows the moment, from 0 to <see cref="Length"/>.</summary>
    internal virtual void Put(float time) { }

    /// <summary>Tells of points that were passed by then.</summary>
    internal virtual void Report(float time) { }

    /// <summary>Shows the beginning again without a word to anybody.</summary>
    internal virtual void Restore() => Put(0);

    /// <summary>Another tween takes over properties of this one.</summary>
    internal virtual void Yield(Tween to) { }
    internal virtual void Claim() { }
    internal virtual void NewCycle() { }

    /// <summary>One frame; false when it needs no more of them.</summary>
    internal bool Advance(Runtime run)
    {
        if (_state is State.Ended or State.Killed || Lost)
            return false;
        if (_state == State.Paused)
            return true;
        var delta = _real ? run.RealDelta : run.DeltaOf(Target);
        if (delta <= 0 && (_begun || !_real))
            return true;
        _time = _backwards ? Math.Max(0, Math.Min(_time, Total) - delta) : _time + delta;
        Show((float)_time);
        if (_backwards && _time <= _delay + Tolerance && _state == State.Playing)
            _state = _kept ? State.Ended : State.Killed;
        return _state is State.Playing or State.Paused;
    }

    /// <summary>Shows the moment counted from the beginning of the delay, and tells who listens.</summary>
    internal void Show(float time)
    {
        var at = time - _delay;
        if (at < 0 && !_begun || _state == State.Killed)
            return;
        if (!_begun)
        {
            _begun = true;
            Begin();
        }
        if (!_started)
        {
            _started = true;
            Claim();
            Call(_onStart);
        }

        var ended = _loops >= 0 && at >= Length * _loops - Tolerance;
        var cycle = ended ? _loops - 1 : Length > 0 ? (int)(at / Length) : 0;
        while (_cycle < cycle && _state != State.Killed)                   // nothing of a run is left out, however long the frame was
        {
            Put(_backAndForth && (_cycle & 1) == 1 ? 0 : Length);
            Report(Length);
            _cycle++;
            if (!_backAndForth)
                NewCycle();
        }
        _cycle = cycle;
        if (_state == State.Killed)
            return;
        var within = ended ? Length : Math.Max(0, at - cycle * Length);
        Put(_backAndForth && (cycle & 1) == 1 ? Length - within : within);
        if (!PlayingBack)
            Report(within);
        Call(_onUpdate);
        if (!ended || _backwards || _state is State.Ended or State.Killed || Within is { PlayingBack: true })
            return;
        _state = _kept || Within != null ? State.Ended : State.Killed;
        Call(_onDone);
    }

    /// <summary>Back to the beginning, as a sequence does it with its parts before a new run.</summary>
    internal void Rewind()
    {
        if (!_begun || _state == State.Killed)
            return;
        NewCycle();
        Restore();
        (_cycle, _started) = (0, false);
        if (Within != null)
            _state = State.Playing;
    }

    /// <summary>A sequence that is played back comes through here again.</summary>
    internal void Reopen() => _state = _state == State.Ended ? State.Playing : _state;

    internal bool PlayingBack => _backwards || (Within?.PlayingBack ?? false);

    private protected void Pass(int point, bool reached)
    {
        foreach (var (call, onReached) in _onPoint.ToArray())
            if (onReached == reached && !Dead)
                Guard.Run(call, point);
    }

    private bool Play(bool backwards)
    {
        if (_state == State.Killed || Lost)
            return false;
        (_state, _backwards) = (State.Playing, backwards);
        if (Within == null)
            Runtime.Current.Tweens.Add(this);
        if (_begun)
            Claim();
        return true;
    }

    private static void Call(Action? all)
    {
        if (all == null)
            return;
        if (all.HasSingleTarget)
            Guard.Run(all);
        else
            foreach (var one in Delegate.EnumerateInvocationList(all))
                Guard.Run(one);
    }

    private Tween Self<T>(T _) => this;
}
