namespace Tests;

/// <summary>The chapters of the maple road and the singing shore.</summary>
public sealed class MapleAndShoreTests
{
    public static TheoryData<long> Groups => [.. Enumerable.Range(1034, 10).Select(group => (long)group)];

    [Theory]
    [MemberData(nameof(Groups))]
    public void GoesOnBeyondTheMeadow(long group) => Errands.Play(group);
}
