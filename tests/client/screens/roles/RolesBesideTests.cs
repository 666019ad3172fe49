/*
 * Checks the one panel, UIWuKaiScreen, that several windows share. Some tests let a Scope stand
 * for a window, asking with Roles and letting go with End; others open the mail window itself.
 * What the panel announces through OnMessageHead is collected in a list, whose last entry tells
 * which role it shows and for which window.
 */
namespace Tests;

/// <summary>The panel of the logged-in roles, which stands beside several windows in turn.</summary>
public sealed class RolesBesideTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly Scope _bag = new(), _mail = new();
    private readonly List<(long Rid, HeadType Type)> _heard = [];

    /// <summary>
    /// A second logged-in role gives the tests someone to choose besides role 1. Listening starts
    /// before any panel opens, so its first announcement is heard too.
    /// </summary>
    public RolesBesideTests()
    {
        (Role.hadLoginRid[2], MultiDataMgr<Role>.GetEx(2).roleAttr) = (true, new() { rid = 2, name = "2", headId = 2 });
        EventManager.OnMessageHead.AddEventListener(Hear);
    }

    public void Dispose()
    {
        // The event is static and outlives the test, so a listener left behind would go on being
        // called.
        EventManager.OnMessageHead.RemoveListener(Hear);
        _stage.Dispose();
    }

    [Fact]
    public void ServesTheWindowOnTopAndRemembersTheOneBelow()
    {
        _bag.Roles(HeadType.bag);
        _stage.Until(typeof(UIWuKaiScreen));
        Choose(2);
        Assert.Equal((2, HeadType.bag), _heard[^1]);

        _mail.Roles(HeadType.mail);
        // A new window begins with role 1, whatever was chosen for the one below. When it ends,
        // the earlier choice is announced again.
        Assert.Equal((1, HeadType.mail), _heard[^1]);
        _mail.End();
        Assert.Equal((2, HeadType.bag), _heard[^1]);
        _bag.End();
        Assert.False(_stage.Windows.IsHasUI<UIWuKaiScreen>());
    }

    [Fact]
    public void StaysWithTheUpperWindowWhenTheLowerOneCloses()
    {
        _bag.Roles(HeadType.bag);
        _mail.Roles(HeadType.mail);
        _bag.End();
        _stage.Until(typeof(UIWuKaiScreen));
        Choose(2);
        Assert.Equal((2, HeadType.mail), _heard[^1]);
        _mail.End();
        Assert.False(_stage.Windows.IsHasUI<UIWuKaiScreen>());
    }

    [Fact]
    public void LiesOverItsWindowAndUnderWhatIsOpenedLater()
    {
        var (owner, panel) = (_stage.Open<UIMailScreen>(), _stage.Until(typeof(UIWuKaiScreen)));
        var later = _stage.Open<UINewzhuangbanScreen>();
        Assert.Equal([owner, panel, later], new[] { later, panel, owner }.OrderBy(window => window.ctrl.Node.Index));
        // Opening the mail window again raises it, and the panel must come along directly above
        // it.
        _stage.Open<UIMailScreen>();
        Assert.Equal([later, owner, panel], new[] { later, panel, owner }.OrderBy(window => window.ctrl.Node.Index));
    }

    /// <summary>Letters stay open when the leader takes the role to another map.</summary>
    [Fact]
    public void StaysBesideItsWindowWhenTheMapChanges()
    {
        _stage.Open<UIMailScreen>();
        _stage.Until(typeof(UIWuKaiScreen));
        Singleton<MapLogic>.Instance.Clear();
        Assert.True(_stage.Windows.IsHasUI<UIMailScreen>() && _stage.Windows.IsHasUI<UIWuKaiScreen>());
    }

    /// <summary>
    /// Throws if the panel is not open or lacks that head, so wait for the panel first.
    /// </summary>
    private void Choose(long rid) =>
        _stage.Click(_stage.Windows.GetUI<UIWuKaiScreen>()!.GetSubScreens<UIMessageHeadScreen>()
            .Single(head => head.rid == rid).ctrl!.Node.Down<ToggleBase>()!);
    private void Hear(long rid, Node point, HeadType type) => _heard.Add((rid, type));
}
