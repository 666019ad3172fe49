/*
 * Drives the role creation window of a running game by mouse and keyboard and reads the outcome
 * from what the window shows. xUnit constructs the class anew for each case, so points spent in
 * one case don't reach the next. `Bar` finds the row of an element, and `Percent` turns its fill
 * into a number that can be compared.
 */
namespace Tests;

/// <summary>How a new role's points are given out.</summary>
public sealed class RoleCreationTests : IDisposable
{
    private readonly Rig _game = new();
    private readonly UICreateRoleCtrl _window;

    public RoleCreationTests() => _window = (UICreateRoleCtrl)_game.Open<UICreateRoleScreen>().ctrl;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("EEWW", "60/20/20/0/0")]                                     // steps of ten, and of one point
    [InlineData("EF", "90/10/0/0/0")]                                        // opposed elements exclude each other
    [InlineData("FEeE", "90/0/0/10/0")]
    [InlineData("WW+++-", "80/0/20/0/2")]
    [InlineData("EEEEEEEEEEEEW", "0/100/0/0/0")]
    public void ElementsComeInStepsAndOnlyBesideTheirNeighbours(string clicks, string expected)
    {
        var (earth, water, fire) = (Bar(EAttrProgressType.Earth), Bar(EAttrProgressType.Water), Bar(EAttrProgressType.Fire));
        var points = _window.attributes[0];
        Dictionary<char, ButtonBase> buttons = new()
        {
            ['E'] = earth.btnAdd,
            ['e'] = earth.btnSub,
            ['W'] = water.btnAdd,
            ['F'] = fire.btnAdd,
            ['+'] = points.btnAdd,
            ['-'] = points.btnSub,
        };
        foreach (var click in clicks)
        {
            _game.Window.Click(buttons[click].Node);
            _game.Frames(3);
        }

        // Points left times ten, then earth, water and fire in percent, then the first attribute.
        // `FEeE` gives 90/0/0/10/0: fire takes one step, after which earth can be neither raised
        // nor lowered.
        string[] shown =
            [$"{10 * int.Parse(_window.txtElements.Text)}", Percent(earth), Percent(water), Percent(fire), _window.txtAttributes[0].Text];
        Assert.Equal(expected, string.Join('/', shown));
    }

    /// <summary>One that has been typed is only changed where the pointer says.</summary>
    [Fact]
    public void ANameIsTypedInThePlaceOfTheOneThatIsOffered()
    {
        _game.Click("inputName");
        _game.Window.Type("小米");
        _game.Frames(3);
        Assert.Equal("小米", _window.inputName.Text);

        _game.Window.Tap(Key.Enter);
        _game.Frames(3);
        _game.Click("inputName");
        // End puts the caret behind the typed name, so the next characters are appended instead of
        // replacing it.
        _game.Window.Tap(Key.End);
        _game.Window.Type("二號");
        _game.Frames(3);
        Assert.Equal("小米二號", _window.inputName.Text);
    }

    [Fact]
    public void ABattleIsntHiddenBehindIt()
    {
        _game.World.Battles.StartDuel(_game.Player, _game.World.Create(new() { name = "bo", hp = 100, hpMax = 100 }));
        // In another state the cast gives null, which keeps the wait going.
        _game.Until(() => StateMachine.Instance.CurrentState as Battle);
        _game.Frames(3);
        Assert.False(GameUIManager.Instance.IsHasUI<UICreateRoleScreen>());
    }

    private UIRoleAttrCtrl Bar(EAttrProgressType type) => _window.elements.Find(bar => bar.attrProgress.type == type)!;

    /// <summary>
    /// Rounding removes float error, so a fill of 0.2 reads 20.
    /// </summary>
    private static string Percent(UIRoleAttrCtrl bar) => $"{MathF.Round(100 * bar.attrProgress.imgProgress.Fill)}";
}
