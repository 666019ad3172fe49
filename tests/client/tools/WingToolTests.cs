/*
 * Tries the window that shows the same wings on a crowd of figures and lets them be shifted by
 * keys. The constructor opens the window in a full game, whose buttons and keys then act on the
 * shared WingTool; Main reads the attributes of its main figure, and Copied checks the text that
 * goes to the clipboard.
 */
namespace Tests;

/// <summary>The figures that show wings in all bodies, and how far the wings are moved.</summary>
public sealed class WingToolTests : IDisposable
{
    private readonly Rig _game = new();

    public WingToolTests() => _game.Open<UITestRoleScreen>(new UITestRoleScreenParameter(null));

    private static WingTool Tool => WingTool.Instance;
    private static RoleAttr Main => Tool.m_testWingRole[WingTool.MainRole].m_Role.roleAttr;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheFiguresChangeTogetherAndOnceOnly()
    {
        Assert.Equal(13, Tool.m_testWingRole.Count);
        Assert.Equal(Enumerable.Range(0, 10).Select(dir => (long)dir), Tool.m_wingExraPos.Keys);
        // Opening the window again must replace the figures; a second set would make 26.
        _game.Open<UITestRoleScreen>(new UITestRoleScreenParameter(null));
        _game.Frames(2);
        Assert.Equal(13,
            Scenes.All<RoleNormalEvent>()
                .Count(figure => figure.Node.ActiveInTree && figure.m_Role?.roleAttr.rid >= 20000000
                    && figure.m_Role.roleAttr.map == WingTool.TestMap));

        var rides = Common.m_Configs.Ride;
        // The first ride is appended once more, because a click after the last one has to begin
        // again from the front.
        foreach (var ride in rides.Append(rides[0]))
        {
            _game.Click("UITestRole/btn1");
            Assert.Equal(ride.ID, Main.ridePetImage);
        }

        _game.Click("UITestRole/btn2");
        Assert.All(Tool.m_testWingRole.Values,
            figure => Assert.Equal((100005, 0), (figure.m_Role.roleAttr.imageId, figure.m_Role.roleAttr.ridePetImage)));
        _game.Click("UITestRole/btnLeft");
        _game.Click("UITestRole/changeAction");
        Assert.All(Tool.m_testWingRole.Values,
            figure => Assert.Equal((1, (long)ActionEnum.WALK), (figure.m_Role.roleAttr.dir, figure.m_Role.roleAttr.action)));
    }

    [Fact]
    public void WingsAreMovedByKeysAndTheirPlacesCopied()
    {
        _game.Find("UITestRole/beizhupinput").Get<TextField>()!.Text = "note";
        // Nothing has been moved yet, so only the heading is copied.
        Copied("[图像号:100005 翅膀ID:1 备注:note]");

        _game.Window.Tap(Key.W);
        _game.Frames(3);
        Assert.Equal(new Vector2(0, 0.1f), WingTool.ExtraOf(Main));
        // The player's own role must not take part in the shifting.
        Assert.Equal(default, WingTool.ExtraOf(Singleton<Role>.Instance.roleAttr));
        _game.Click("UITestRole/changeAction");
        _game.Window.Tap(Key.A);
        _game.Frames(3);
        Assert.Equal(new Vector2(-0.1f, 0.1f), WingTool.ExtraOf(Main));
        // Each action lists its own shift: 0.1 up for action 3 and 0.1 to the left for action 4.
        // The figure in action 4 shows the sum of both, (-0.1, 0.1), as checked above.
        Copied("[图像号:100005 翅膀ID:1 备注:note action:3 dir:0 x:0.000 y:0.100| action:4 dir:0 x:-0.100 y:0.000|]");
    }

    private void Copied(string text)
    {
        _game.Click("UITestRole/writeData");
        Assert.Equal(text, _game.Window.Clipboard);
    }
}
