namespace Tests;

/// <summary>The errands of the maple road and the singing shore.</summary>
public sealed class MapleAndShoreTests : IDisposable
{
    private readonly Rig _game = new();

    public static TheoryData<long> Groups => [.. Enumerable.Range(17, 10).Select(group => (long)group)];

    public void Dispose() => _game.Dispose();

    [Theory]
    [MemberData(nameof(Groups))]
    public void GoesOnBeyondTheMeadow(long group) => new Errands(_game).Run(group);
}
