using System.Diagnostics;

namespace Server;

/// <summary>How long the server has worked for an account. It is forgotten little by little, but not while somebody only goes on.</summary>
internal sealed class Effort(Limits limits)
{
    /// <summary>Whoever plays pauses before.</summary>
    private const double LongestRun = 1;

    /// <summary>So many bytes tell what somebody asks for. Coming in takes longer.</summary>
    private const int Sample = 2000;

    private readonly Lock _lock = new();
    private int _busy, _bytes;
    private double _ofBytes;
    private long _since = Stopwatch.GetTimestamp();

    public double Seconds { get; private set; }

    /// <summary>Has taken more than anybody needs who plays.</summary>
    public bool IsGreedy => Seconds > limits.OwnSeconds;

    private double Passed => Stopwatch.GetElapsedTime(_since).TotalSeconds;

    public void Take(double seconds)
    {
        lock (_lock)
            (Seconds, _ofBytes) = (Seconds + seconds, _ofBytes + seconds);
    }

    /// <summary>How long it will take to do what waits in so many bytes, judging by the last ones.</summary>
    public double Expect(int done, int waiting)
    {
        lock (_lock)
        {
            _bytes += done;
            if (_bytes > Sample)
                (_bytes, _ofBytes) = (_bytes / 2, _ofBytes / 2);
            return _ofBytes / (Sample + _bytes) * waiting;
        }
    }

    /// <summary>One of the connections has something to do, or nothing more.</summary>
    public void Change(bool isBusy)
    {
        lock (_lock)
        {
            if (isBusy && _busy == 0)
                Seconds = Math.Max(0, Seconds - limits.OwnShare * Passed);
            if (isBusy ? _busy == 0 : _busy == 1 && Passed > LongestRun)
                _since = Stopwatch.GetTimestamp();
            _busy += isBusy ? 1 : -1;
        }
    }
}
