namespace Tests;

/// <summary>The story of the evening bell, which begins when the stars have fallen.</summary>
public sealed class EveningBellTests
{
    public static TheoryData<long> Chapters => [.. Enumerable.Range(1011, 20).Select(group => (long)group)];

    [Theory]
    [MemberData(nameof(Chapters))]
    public void LeadsFromTheFirstPieceToTheShipThatComesHome(long group) => Errands.Play(group);
}
