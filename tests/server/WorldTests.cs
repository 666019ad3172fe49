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

    /// <summary>A tap at somebody's feet means him, whom the figure goes to, and the ground that he stands on.</summary>
    [Fact]
    public void ACellThatCannotBeReachedTakesNoWalkAway()
    {
        const long mayor = 7001;
        var his = Common.m_Configs.GetNpcByID(mayor)!;
        _game.Until(() => Main.m_OtherRoleScriptMaps.GetValueOrDefault(mayor));
        Assert.True(Main.MainRoleMove(new(his.x, his.y - 1, 0)));
        Assert.False(Main.MainRoleMove(new(his.x, his.y, 0)));
        _game.Frames(120);
        Assert.Equal(new Vector2(his.x, his.y - 1), Figure.m_curPos);
        Assert.Equal((his.x, his.y - 1), _game.Player.Walk.At);
    }
}
