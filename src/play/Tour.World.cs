using Client;
using Engine;

namespace Play;

// What a player does on the maps.
internal sealed partial class Tour
{
    private const long StartMap = 101, Meadow = 102;

    private static Role Player => Singleton<Role>.Instance;

    private static (long X, long Y) At => (Player.roleAttr.nowPos.x, Player.roleAttr.nowPos.y);

    private void Arrive(long map)
    {
        if (Guide.Seen("UICreateRole/btnCreate") is { } create)
            _guide.Click(create);
        _guide.Until($"map {map}", () => IsOnMap && Player is { isTransfering: false, roleAttr.map: var here } && here == map);
        _guide.Wait(0.5);
    }

    /// <summary>Whether a map is shown, with nothing in front of it any more.</summary>
    public static bool IsOnMap => StateMachine.Instance.CurrentState is Gaming && !GameUIManager.Instance.IsHasUI<UILoadingScreen>();

    private void ClickCell(int x, int y) =>
        _guide.Click(CameraMgr.Instance.TileCamera!.ToScreen(Singleton<MapLogic>.Instance.MiddleOf(x, y)));

    /// <summary>To somebody with a task; whoever stands beside him is offered too.</summary>
    private void Talk()
    {
        var someone = Common.m_Configs.Npc.First(npc => npc.map == StartMap && npc is { visable: true, beginTask.Count: > 0 });
        if (Guide.Seen("UINPCDialog") != null)                             // greeted on the way
        {
            _guide.Press(Key.Escape);
            _guide.Until("the end of the greeting", () => Guide.Seen("UINPCDialog") == null);
        }

        ClickCell(someone.x, someone.y);
        _guide.Until("an answer", () => Guide.Seen("UINPCDialog") != null || Guide.Seen("UIRoleSelector") != null);
        if (Guide.Seen("UIRoleSelector")?.AllDown<Label>(hidden: false).Find(label => label.Text.Contains(someone.nameTn)) is { } name)
            _guide.Click(name.Node);
        _guide.Until("something to say", () => Guide.Seen("UINPCDialog/funcLayout")?.Children.Any(answer => answer.ActiveInTree) == true);
    }

    /// <summary>That of the first task. People may stand in the way to its keeper.</summary>
    private void OpenShop()
    {
        const int keeper = 7002;
        _guide.Press(Key.Escape);
        GameUIManager.Instance.OpenUI<UINpcCommonStoreScreen>(new UINpcCommonStoreScreenParam(keeper));
        _guide.Find("UINpcCommonStore/btnClose");
    }

    private void OpenBag()
    {
        _guide.Press(Key.Escape);
        _guide.Click("UIFunctions/btnBag");
        _guide.Find("UIBagPanel/btnClose");
    }

    /// <summary>None of them is blank any more.</summary>
    private void SeeThings(string window) => _guide.Until("the pictures", () => Guide.Seen(window) is { } seen
        && !seen.AllDown<Image>(hidden: false).Exists(image => image.Sprite is { Texture.IsComing: true }), Longest);

    /// <summary>Or beside it, where somebody stands there.</summary>
    private void WalkTo(int x, int y, int aside = 1)
    {
        const int tries = 5, low = 200;
        // Where players write from the main screen itself, the panel begins so tall that it covers the way.
        if (Guide.Seen("UIChatPanel/simpleChatRectTrans")?.Box!.Rect.Height > low)
            _guide.Click("UIChatPanel/btnUp");
        for (var i = 0; i < tries; i++)
        {
            var beside = i % 2 * aside;
            ClickCell(x - beside, y);
            if (_guide.Wait(6, () => At == (x - beside, y) || IsInBattle || Player.IsBetweenMaps))
                return;
            // Somebody stood there, has been greeted instead, and may stay for long.
            _guide.Press(Key.Escape);
        }

        throw new TimeoutException($"the cell {x},{y} was not reached");
    }

    /// <summary>Over the shining ring behind the town, to the meadow.</summary>
    private void Warp()
    {
        _guide.Press(Key.Escape);
        WalkTo(16, 10);
        WalkTo(20, 10, aside: 0);
        Arrive(Meadow);
    }
}
