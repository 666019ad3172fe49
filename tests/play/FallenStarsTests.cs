namespace Tests;

/// <summary>The errands of the valley of fallen stars.</summary>
public sealed class FallenStarsTests : IDisposable
{
    private readonly Rig _game = new();

    public static TheoryData<long> Groups => [.. Enumerable.Range(32, 5).Select(group => (long)group)];

    public void Dispose() => _game.Dispose();

    [Theory]
    [MemberData(nameof(Groups))]
    public void GoesOnBeyondTheMeadow(long group) => new Errands(_game).Run(group);
}
