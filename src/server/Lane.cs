using System.Diagnostics;

namespace Server;

/// <summary>Where all who ask something of the world wait for each other. Whoever has taken least of its time is next. The greedy, who have
/// taken more than anybody needs who plays, get what the others leave, and all of them together may only make so much noise.</summary>
internal sealed class Lane
{
    /// <summary>Hardly any request takes longer by itself, but one may be the first of its kind, or meet the garbage collector.</summary>
    private const double LongestPiece = 0.001;

    /// <summary>What the greedy haven't used for so many seconds they may still have.</summary>
    private const double Moment = 0.1;

    /// <summary>What it takes to encrypt and send a byte that somebody is told.</summary>
    private const double SecondsPerByte = 20e-9;

    private readonly PriorityQueue<(Effort Who, Action Work, TaskCompletionSource Done), (double Taken, long Turn)> _waiting = new();
    private readonly World _world;
    private readonly CancellationToken _stop;
    private long _last;

    /// <summary>When it is the turn of the greedy again, in seconds.</summary>
    private double _ofGreedy;

    public Lane(World world, CancellationToken stop)
    {
        (_world, _stop) = (world, stop);
        new Thread(Serve) { IsBackground = true, Name = nameof(Lane) }.Start();
    }

    private static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    /// <summary>As soon as it is his turn, with the world locked.</summary>
    public Task Do(Effort who, Action work)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        lock (_waiting)
        {
            if (_stop.IsCancellationRequested)
                return Task.FromCanceled(_stop);
            _waiting.Enqueue((who, work, done), (who.Seconds, ++_last));
            Monitor.Pulse(_waiting);
        }

        return done.Task;
    }

    /// <summary>For what can't wait. What others hear of it costs as much as it takes to tell them.</summary>
    public void DoAtOnce(Effort who, Action work)
    {
        lock (_world)
        {
            var (begin, told, isGreedy) = (WorkClock.Now, _world.Told, who.IsGreedy);
            try
            {
                work();
            }
            finally
            {
                var sending = SecondsPerByte * (_world.Told - told);
                who.Take(Math.Min(WorkClock.Now - begin, LongestPiece) + sending);
                if (isGreedy)
                    _ofGreedy = Math.Max(_ofGreedy, Now - Moment) + sending / _world.Limits.ShareOfGreedy;
            }
        }
    }

    private void Serve()
    {
        using var waking = _stop.Register(() =>
        {
            lock (_waiting)
                Monitor.Pulse(_waiting);
        });
        while (Next() is var (who, work, done))
        {
            Exception? fault = null;
            try
            {
                DoAtOnce(who, work);
            }
            catch (Exception e)
            {
                fault = e;
            }

            if (fault == null)
                done.SetResult();
            else
                done.SetException(fault);
        }
    }

    /// <summary>None once the server is to stop.</summary>
    private (Effort Who, Action Work, TaskCompletionSource Done)? Next()
    {
        lock (_waiting)
        {
            while (!_stop.IsCancellationRequested)
            {
                var wait = Timeout.Infinite;
                if (_waiting.TryPeek(out var next, out _))
                {
                    wait = next.Who.IsGreedy ? (int)Math.Ceiling(1000 * (_ofGreedy - Now)) : 0;
                    if (wait <= 0)
                        return _waiting.Dequeue();
                }

                Monitor.Wait(_waiting, wait);
            }

            while (_waiting.TryDequeue(out var left, out _))
                left.Done.SetCanceled(_stop);
            return null;
        }
    }
}
