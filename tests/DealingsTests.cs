using Benchmarks;

namespace Tests;

/// <summary>A short day of ordinary dealings: nothing is lost, hidden or had for nothing, and clients know what their roles own.</summary>
public class DealingsTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void OrdinaryDaysLeaveEverybodyWithWhatIsHis(int day)
    {
        SampleWorld.Ship();
        var dealings = new Dealings(Common.m_Configs!, SampleWorld.Map, day);
        dealings.Play(500, isForged: false);
        Assert.Empty(dealings.Escapes.Keys.Concat(dealings.Faults.Keys));
    }

    /// <summary>Changed clients get nothing but the reason why not.</summary>
    [Fact]
    public void ForgedRequestsBringNothingButAWord()
    {
        SampleWorld.Ship();
        var (dealings, errors) = (new Dealings(Common.m_Configs!, SampleWorld.Map), Console.Error);
        Console.SetError(TextWriter.Null);                                 // numbers out of bounds are told there, one by one
        dealings.Play(3000, isForged: true);
        Console.SetError(errors);
        Assert.Empty(dealings.Escapes.Keys.Concat(dealings.Faults.Keys).Concat(dealings.Silences.Keys));
    }
}
