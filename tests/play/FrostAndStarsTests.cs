namespace Tests;

/// <summary>The errands of the frozen land and the valley of fallen stars.</summary>
public sealed class FrostAndStarsTests : IDisposable
{
    private readonly Rig _game = new();

    public static TheoryData<long> Groups => [.. Enumerable.Range(27, 10).Select(group => (long)group)];

    public void Dispose() => _game.Dispose();

    [Theory]
    [MemberData(nameof(Groups))]
    public void GoesOnBeyondTheMeadow(long group) => new Errands(_game).Run(group);
}
