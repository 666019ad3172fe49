namespace Client;

/// <summary>Seconds that run down where everybody can see them, and what follows then.</summary>
public sealed class CountDown(Action<int> show)
{
    private Scheduler? _ticks;

    public int Left { get; private set; }

    public void Start(Component host, int seconds, Action end)
    {
        Stop();
        Left = seconds;
        _ticks = Scheduler.Get(host, seconds, 1, () =>
        {
            show(--Left);
            if (Left > 0)
                return;
            Stop();
            end();
        }).StartScheduler();
    }

    public void Stop()
    {
        _ticks?.StopScheduler();
        (_ticks, Left) = (null, 0);
    }
}
