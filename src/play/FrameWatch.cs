using System.Diagnostics;
using System.Globalization;
using Engine;

namespace Play;

/// <summary>Notes the longest frame, and how much of it the game itself took: the rest other programs had the processor.</summary>
internal sealed class FrameWatch
{
    private const string Account = "/proc/thread-self/schedstat";

    /// <summary>Seconds that a frame counts for, however soon it is drawn: nobody waits for walks and battles.</summary>
    private const double Length = 0.1;

    private (double Whole, double Own) _longest;

    public bool Step()
    {
        var (start, waited) = (Stopwatch.GetTimestamp(), Waited());
        var goesOn = App.Step(Length);
        var whole = Stopwatch.GetElapsedTime(start).TotalSeconds;
        if (whole > _longest.Whole)
            _longest = (whole, whole - (Waited() - waited));
        return goesOn;
    }

    /// <summary>What there was since it was last asked.</summary>
    public string Tell()
    {
        var (whole, own) = _longest;
        _longest = default;
        return string.Create(CultureInfo.InvariantCulture, $"frames up to {whole:0.00} s, {own:0.00} s of them its own");
    }

    /// <summary>For how many seconds this thread has been ready to go on, but had no processor.</summary>
    private static double Waited() => File.Exists(Account)
        ? long.Parse(File.ReadAllText(Account).Split(' ')[1], CultureInfo.InvariantCulture) / 1e9 : 0;
}
