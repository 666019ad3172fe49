namespace Tests;

/// <summary>The game in its other editions, whose windows lie about the same screens.</summary>
public class EditionTests
{
    /// <summary>What the bars of an edition must lead to, whatever they look like.</summary>
    private static readonly (string Button, Type Window)[] _ways =
    [
        ("btnMore", typeof(UIConvenientTnScreen)), ("btnShouJi", typeof(UIShouJiScreen)), ("btnQinghua", typeof(UIItemQianghuaScreen)),
        ("btnMeiriRw", typeof(UIMeiRiRenWuScreen)), ("luanDou", typeof(UIMeleeScreen)), ("btnSound", typeof(ChatDetailsPanelScreen)),
        ("btnVIP", typeof(UIVIPScreen)),
    ];

    private const long TravelPack = 71255;

    /// <summary>From the town into a fight, where no bar of the edition lies over the commands.</summary>
    [Theory]
    [InlineData("_qe", typeof(UIHome_qe), typeof(UIFunctions_qe), typeof(TopCenter_qe), typeof(UIChatPanel_qe))]
    [InlineData("_dlm", typeof(UIHome_dlm), typeof(UIFunctions_dlm), typeof(TopCenter_dlm))]
    [InlineData("_aoqv")]
    public void LeadsFromTheTownIntoAFight(string ending, params Type[] skins)
    {
        using var edition = new OtherEdition(ending);
        using var game = new Rig();
        var faults = new List<string>();
        Log.Written.Add(line => faults.AddRange(line.Type == LogType.Exception ? [line.Text] : []));
        foreach (var skin in skins)
            game.Until(() => GameUIManager.Instance.uiRoot.AllDown<Component>(hidden: false).Find(skin.IsInstanceOfType));
        foreach (var goal in new[] { () => UICurrencyFlyScreen.Bag, () => UICurrencyFlyScreen.Pets })
            game.Until(() => goal() is { Node.ActiveInTree: true } button ? button : null, "the button to which gains fly");
        game.World.Bag.Give(game.Player, TravelPack, 1);
        game.Until(() => UICurrencyFlyScreen.Bag?.Node.Find("dot") is { ActiveInTree: true } dot ? dot : null, "the mark of a gift");
        foreach (var (button, window) in _ways)
        {
            game.Click(button);
            GameUIManager.Instance.CloseUI(game.Until(() =>
                GameUIManager.Instance.uiContainer.Values.FirstOrDefault(window.IsInstanceOfType)));
        }

        var chat = game.Open<ChatDetailsPanelScreen>();
        Assert.True(chat.OnEnter());
        Assert.Contains(chat.ctrl.Node.AllDown<TextField>(hidden: false), line => line.Focused);
        GameUIManager.Instance.CloseUI(chat);

        game.World.Wild.Start(game.Player, [game.World.Tables.Monster[0]]);
        game.Until(() => GameUIManager.Instance.GetUI<UIBattleHomeScreen>() is { IsChoosing: true } home ? home : null);
        game.Frames(10);
        var commands = game.Find("UIBattleHome/cmdPanel").AllDown<FuncToggle>(hidden: false);
        Assert.NotEmpty(commands);
        Assert.All(commands, command => Assert.True(Hand.Reaches(command.bg.Node), $"{command.cmdType} lies under something"));
        Assert.Empty(faults);
    }

    /// <summary>A tab that only an edition has darkens those that all have, and nothing of their pages is left to press.
    /// It comes back as it was left.</summary>
    [Fact]
    public void OneTabOfTheTopUpsIsOn()
    {
        using var edition = new OtherEdition("_aoqv");
        using var game = new Rig();
        var window = game.Open<UIStonePayScreen>().ctrl.Node;
        game.Frames(10);
        var draw = window.Get<UIStonePay_aoqv>()!;
        game.Window.Click(draw.togXY.Node);
        game.Frames(3);
        Assert.Equal([draw.togXY], window.AllDown<ToggleBase>(hidden: false).Where(tab => tab.IsOn));
        Assert.Empty(window.AllDown<UIPayFristCtrl>(hidden: false));

        EventManager.OnClickDropDownItem.BroadcastMessage("", 1, false, "Xyun");
        game.Frames(3);
        Assert.Equal(Text(TextId.NobodyHasWon), draw.payXyunCtrl.txt1.Text);
        game.Click("togPay");
        game.Window.Click(draw.togXY.Node);
        game.Frames(3);
        Assert.Equal(Text(TextId.NobodyHasWon), draw.payXyunCtrl.txt1.Text);
    }

    /// <summary>The window with the cards lies over the one that has led to it, and so over the diamonds.</summary>
    [Fact]
    public void ThePurseLeadsToDiamondsFromTheWindowWithTheCardsToo()
    {
        using var edition = new OtherEdition("_qe");
        using var game = new Rig();
        var shop = game.Open<UINewStonePayScreen>();
        game.Click("btnPoints");
        var cards = game.Until(GameUIManager.Instance.GetUI<UIStonePayScreen>);
        game.Frames(30);
        Assert.True(cards.ctrl.Node.Index > shop.ctrl.Node.Index);
        game.Click("UICurrency/btn");
        game.Frames(30);
        Assert.True(cards.ctrl.Node.Index < shop.ctrl.Node.Index);
    }

    /// <summary>The same places are cheaper to reach on the pictures of 世界.</summary>
    [Fact]
    public void WhoeverIsTooPoorForTheListOfPlacesReadsOfTheOtherWay()
    {
        using var edition = new OtherEdition("_qe");
        using var game = new Rig();
        game.World.Bag.Earn(game.Player, (ECurrecyType.Stone, 60));
        game.Open<UIMapTransferScreen>();
        game.Click("910000092");
        var refusal = Text(TextId.StonesToTravel)
            + Text(TextId.OnlyTheFareFromWorld, MapItemScreen.FareTo(Common.m_Configs.GetTransferByID(2)));
        Assert.Contains(game.Log, line => line.Contains(refusal));
    }
}
