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
}
