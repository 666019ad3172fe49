namespace Tests;

/// <summary>The player's figure on the sample town.</summary>
public sealed class WorldTests : IDisposable
{
    private readonly Rig _game = new();

    private static MainLogic Main => Singleton<MainLogic>.Instance;
    private static RoleNormalEvent Figure => Main.m_MainRoleScript!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Walks()
    {
        Assert.True(Singleton<MapLogic>.Instance.m_readMapOk);
        Assert.True(Main.MainRoleMove(new(14, 10, 0)));
        _game.Frames(120);
        Assert.Equal(new Vector2(14, 10), Figure.m_curPos);
    }
}
