using System.Diagnostics;

namespace Server;

/// <summary>How long the server has worked for an account lately, or for all of an address together: it isn't the number of requests that
/// keeps others waiting.</summary>
internal sealed class Effort(Limits limits, double share)
{
    /// <summary>No request takes longer by itself, unless it is the first of its kind.</summary>
    private const double LongestPiece = 0.05;

    /// <summary>After this much work there is no hurry any more. Coming in takes far less, also on a machine that is busy.</summary>
    private const double Usual = 0.5;

    /// <summary>How much longer the others have the server for themselves after each piece of work for those without hurry.</summary>
    private const int Rest = 4;

    private static readonly TimeSpan _shortest = TimeSpan.FromMilliseconds(1);

    private readonly Lock _lock = new();
    private double _seconds, _own;
    private long _at = Stopwatch.GetTimestamp();

    /// <summary>Seconds until the server has time for him again.</summary>
    public double Wait => Math.Max(0, (Add(0) - limits.FreeSeconds) / share);

    /// <summary>How long the thread has worked since then.</summary>
    public static double Since(double begin) => Math.Min(WorkClock.Now - begin, LongestPiece);

    /// <summary>Lets work be done that tells how many seconds it took. What everybody needs who plays, each account has for itself; what
    /// is more counts for all of the address together. Those who have had much of it wait for each other: then the answer is yes. Whoever
    /// isn't served for too long, as others have had less, is given up.</summary>
    public async Task<bool> Do(Lane lane, Effort address, Func<double> work, CancellationToken end)
    {
        Add(0);
        if (_own < limits.OwnSeconds)
        {
            Add(work());
            return false;
        }

        if (Math.Max(Add(0), address.Add(0)) < Usual)
        {
            var seconds = work();
            Add(seconds);
            address.Add(seconds);
            return false;
        }

        // What he has for himself comes back meanwhile, and then he needs no turn.
        var wait = Math.Max(0, (_own - limits.OwnSeconds) / limits.OwnShare);
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(end);
        patience.CancelAfter(TimeSpan.FromSeconds(Math.Min(wait, limits.LongestWait)));
        try
        {
            await lane.Enter(_own, patience.Token).ConfigureAwait(false);
        }
        catch (OperationCanceledException) when (wait < limits.LongestWait && !end.IsCancellationRequested)
        {
            Add(work());
            return true;
        }

        try
        {
            // A machine with much else to do takes longer for it, and so do those who have waited meanwhile.
            var begin = Stopwatch.GetTimestamp();
            Add(work());
            var rest = Rest * TimeSpan.FromSeconds(Math.Min(Stopwatch.GetElapsedTime(begin).TotalSeconds, LongestPiece));
            await Task.Delay(rest > _shortest ? rest : _shortest, end).ConfigureAwait(false);
        }
        finally
        {
            lane.Leave();
        }

        return true;
    }

    /// <summary>Nothing that a player does leads there, so he has to wait as long as anybody may.</summary>
    public void Exhaust() => Add(limits.FreeSeconds + share * limits.LongestWait);

    public double Add(double seconds)
    {
        lock (_lock)
        {
            var since = _at;
            _at = Stopwatch.GetTimestamp();
            var passed = Stopwatch.GetElapsedTime(since, _at).TotalSeconds;
            _own = Math.Max(0, _own - limits.OwnShare * passed) + seconds;
            return _seconds = Math.Max(0, _seconds - share * passed) + seconds;
        }
    }
}
