namespace Client;

/// <summary>
/// A delayed, repeating callback, hosted on a component and ended with it. It goes on while a replay stands still, and is no faster in one.
/// </summary>
public sealed partial class Scheduler
{
    /// <summary>Those that run: a timer that has been stopped must not keep its window.</summary>
    private static readonly List<Scheduler> s_container = [];

    private readonly Component? _go;
    private readonly int _time;
    private readonly float _duration;
    private readonly Action? _cb;
    private float _daley;
    private Action? _complate;
    private Routine? _co;
    private bool _isPlayed;

    private Scheduler(Component? go, int time, float duration, Action? cb)
    {
        _go = go;
        _time = time;
        _duration = duration;
        _cb = cb;
    }

    public bool isStart { get; private set; }

    /// <summary>Ticks <paramref name="time"/> times (-1: for ever), <paramref name="duration"/> seconds apart.</summary>
    public static Scheduler Get(Component? go, int time, float duration, Action? cb) => new(go, time, duration, cb);

    public static Scheduler DaleyScheduler(float daley, Action? cb) =>
        Get(CoroutineMgr.Instance, 1, 0, cb).SetDaley(daley).StartScheduler();

    /// <summary>Once, as a part of a battle: as much sooner or later as that is played.</summary>
    public static Scheduler InBattle(float daley, Action? cb, Component? go = null)
    {
        var timer = Get(go ?? CoroutineMgr.Instance, 1, 0, cb).SetDaley(daley);
        timer._isPlayed = true;
        return timer.StartScheduler();
    }

    public Scheduler SetDaley(float d)
    {
        _daley = d;
        return this;
    }

    public Scheduler SetComplate(Action? comp)
    {
        _complate = comp;
        return this;
    }

    public Scheduler StartScheduler()
    {
        if (isStart)
            return this;
        if (!_go.Alive() || !_go.Node.ActiveInTree)
        {
            Log.Warning("Scheduler go is not active");
            return this;
        }

        isStart = true;
        s_container.Add(this);
        _co = _go.Run(UpdateScheduler());
        return this;
    }

    public Scheduler StopScheduler()
    {
        s_container.Remove(this);
        if (isStart && _go.Alive())
        {
            _co?.Stop();
            isStart = false;
        }

        return this;
    }

    public IEnumerator UpdateScheduler()
    {
        yield return _isPlayed ? WaitForSecondsCache.GetWaitForSeconds(_daley) : Wait.SteadySeconds(_daley);
        var pause = _duration > 0 ? Wait.SteadySeconds(_duration) : null;
        for (var left = _time; left is > 0 or -1;)
        {
            if (left > 0)
                left--;
            _cb?.Invoke();
            yield return pause;
        }

        _complate?.Invoke();
        s_container.Remove(this);
    }
}

/// <summary>One wait object for each number of seconds.</summary>
public static class WaitForSecondsCache
{
    private static readonly Dictionary<float, Wait> s_dic = [];

    public static Wait GetWaitForSeconds(float t) => s_dic.TryGetValue(t, out var wait) ? wait : s_dic[t] = Wait.Seconds(t);
}
