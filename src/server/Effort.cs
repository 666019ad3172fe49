using System.Diagnostics;

namespace Server;

/// <summary>How long the server has worked for an account lately: it isn't the number of requests that keeps others waiting.</summary>
internal sealed class Effort(Limits limits)
{
    /// <summary>No request takes longer by itself. The machine may be busy with something else.</summary>
    private const double LongestPiece = 0.05;

    /// <summary>After this much work there is no hurry any more. Coming in takes far less, also on a machine that is busy.</summary>
    private const double Usual = 0.5;

    /// <summary>How much longer the others have the server for themselves after each piece of work for those without hurry.</summary>
    private const int Rest = 4;

    private static readonly TimeSpan _shortest = TimeSpan.FromMilliseconds(1);

    private readonly Lock _lock = new();
    private double _seconds;
    private long _at = Stopwatch.GetTimestamp();

    /// <summary>Seconds until the server has time for him again.</summary>
    public double Wait => Math.Max(0, (Add(0) - limits.FreeSeconds) / limits.ShareOfTime);

    /// <summary>Lets work be done that tells how many seconds it took. Those who have had much of it wait for each other.</summary>
    public async Task Do(SemaphoreSlim lane, Func<double> work, CancellationToken end)
    {
        if (Add(0) < Usual)
        {
            Add(Math.Min(work(), LongestPiece));
            return;
        }

        await lane.WaitAsync(end).ConfigureAwait(false);
        try
        {
            var seconds = Math.Min(work(), LongestPiece);
            Add(seconds);
            var rest = TimeSpan.FromSeconds(Rest * seconds);
            await Task.Delay(rest > _shortest ? rest : _shortest, end).ConfigureAwait(false);
        }
        finally
        {
            lane.Release();
        }
    }

    /// <summary>Nothing that a player does leads there, so he has to wait as long as anybody may.</summary>
    public void Exhaust() => Add(limits.FreeSeconds + limits.ShareOfTime * limits.LongestWait);

    public double Add(double seconds)
    {
        lock (_lock)
        {
            var since = _at;
            _at = Stopwatch.GetTimestamp();
            return _seconds = Math.Max(0, _seconds - limits.ShareOfTime * Stopwatch.GetElapsedTime(since, _at).TotalSeconds) + seconds;
        }
    }
}
