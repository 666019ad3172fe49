using Benchmarks;

namespace Tests;

/// <summary>A short day of ordinary dealings: nothing is lost, hidden or had for nothing, and clients know what their roles own.</summary>
public class DealingsTests
{
    /// <summary>Much depends on the hour and the day of the week.</summary>
    private static readonly long _noon = new DateTimeOffset(2026, 12, 24, 4, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();

    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 12)]
    public void OrdinaryDaysLeaveEverybodyWithWhatIsHis(int day, int hoursAfterNoon)
    {
        SampleWorld.Ship();
        var dealings = new Dealings(Common.m_Configs, SampleWorld.Map, day, _noon + hoursAfterNoon * 3600);
        dealings.Play(500, isForged: false);
        Assert.Empty(dealings.Escapes.Keys.Concat(dealings.Faults.Keys));
    }

    [Fact]
    public void PetsAndThingsStayWhatTheyAre()
    {
        SampleWorld.Ship();
        var same = new Sameness(Common.m_Configs, SampleWorld.Map, seed: 1);
        same.Play(1500);
        Assert.Empty(same.Faults);
    }

    /// <summary>Changed clients get nothing but the reason why not.</summary>
    [Fact]
    public void ForgedRequestsBringNothingButAWord()
    {
        SampleWorld.Ship();
        var (dealings, errors) = (new Dealings(Common.m_Configs, SampleWorld.Map, begin: _noon), Console.Error);
        Console.SetError(TextWriter.Null);                                 // numbers out of bounds are told there, one by one
        dealings.Play(3000, isForged: true);
        Console.SetError(errors);
        Assert.Empty(dealings.Escapes.Keys.Concat(dealings.Faults.Keys).Concat(dealings.Silences.Keys));
    }
}
