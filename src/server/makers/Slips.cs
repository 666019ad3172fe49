namespace Server;

/// <summary>Counts wrong passwords of makers. After many in a row none is right for some minutes.</summary>
internal sealed class Slips
{
    private const int Most = 20, Pause = 300;

    private int _number;
    private long _last;

    /// <summary>Each try counts before it is looked at, as several may come at once.</summary>
    public bool MayTry(long now)
    {
        if (now >= _last + Pause || now < _last)
            _number = 0;
        if (Interlocked.Increment(ref _number) > Most)
            return false;
        _last = now;
        return true;
    }

    /// <summary>The last try was right.</summary>
    public void Forget() => _number = 0;
}
