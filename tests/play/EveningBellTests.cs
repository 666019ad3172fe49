namespace Tests;

/// <summary>The story of the evening bell, which begins when the stars have fallen.</summary>
public sealed class EveningBellTests : IDisposable
{
    private readonly Rig _game = new();

    public static TheoryData<long> Chapters => [.. Enumerable.Range(1011, 20).Select(group => (long)group)];

    public void Dispose() => _game.Dispose();

    [Theory]
    [MemberData(nameof(Chapters))]
    public void LeadsFromTheFirstPieceToTheShipThatComesHome(long group) => new Errands(_game).Run(group);
}
