namespace Tests;

/// <summary>The errands of the frozen land.</summary>
public sealed class FrozenLandTests : IDisposable
{
    private readonly Rig _game = new();

    public static TheoryData<long> Groups => [.. Enumerable.Range(27, 5).Select(group => (long)group)];

    public void Dispose() => _game.Dispose();

    [Theory]
    [MemberData(nameof(Groups))]
    public void GoesOnBeyondTheMeadow(long group) => new Errands(_game).Run(group);
}
