namespace Tests;

/// <summary>The chapters of the valley of fallen stars.</summary>
public sealed class FallenStarsTests
{
    public static TheoryData<long> Groups => [.. Enumerable.Range(1049, 5).Append(1055).Select(group => (long)group)];

    [Theory]
    [MemberData(nameof(Groups))]
    public void GoesOnBeyondTheMeadow(long group) => Errands.Play(group);
}
