/*
 * Lets client and server run together for an hour of game time, to see that the helper does for
 * each role what it was told and that the client doesn't grow meanwhile. Enter logs the roles in
 * one after another, Tell clicks each one's settings in the window, and Pass draws frames while it
 * moves the server's clock. Measure is taken after five minutes and again at the end, and the two
 * are compared. The last checks read the roles and the server's save.
 */
using System.Text.Json.Nodes;

namespace Tests;

/// <summary>Five roles of one player are told different things through the helper's window, and left to themselves.</summary>
public sealed class HelperHourTests : IDisposable
{
    private const int Minute = 60, Hour = 60 * Minute;
    /// <summary>
    /// Game time of one frame: five make a second, about 18,000 an hour.
    /// </summary>
    private const double Step = 0.2;
    /// <summary>
    /// The last five are role ids, named after what Tell sets for them. Fighter has no settings of
    /// his own and shows what happens without any.
    /// </summary>
    private const long Meadow = 102, Fighter = 1, Healer = 2, Catcher = 3, Chooser = 4, Learner = 5;

    private readonly Rig _game = new();
    /// <summary>
    /// Pass works the clock out anew from this same number, so the two must stay equal.
    /// </summary>
    private long _now = 1_800_000_000;
    private double _seconds;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void FiveRolesGoOnForAnHourEachAsSet()
    {
        _game.World.Now = () => _now;
        _game.World.Accounts.Register("ann", "secret");
        _game.World.Accounts.Find("ann", "secret")!.Roles.AddRange([1, 2, 3, 4, 5]);
        for (var rid = Healer; rid <= Learner; rid++)
            _game.World.Create(new() { rid = rid, name = $"role {rid}", imageId = 100000, headId = 1 });
        // Goes down to Fighter, so that he is logged in last and is the role on the screen.
        for (var rid = Learner; rid >= Fighter; rid--)
            Enter(rid);

        _game.Open<UIModifierScreen>();
        _game.Frames(5);
        // The one on the screen last: from its first battle on the map is drawn anew again and again.
        for (var rid = Learner; rid >= Fighter; rid--)
            Tell(rid);
        GameUIManager.Instance.CloseUI<UIModifierScreen>();

        Pass(5 * Minute);
        // The yardstick is taken after five minutes, when what is loaded for the first fights is
        // already there and doesn't count as growth.
        var early = Measure();
        Pass(Hour - 5 * Minute);
        var late = Measure();
        Console.WriteLine($"after five minutes {early}, after an hour {late}");
        // The main screen may show a mark or two more.
        Assert.InRange(late.Listeners, 0, early.Listeners + 5);
        Assert.InRange(late.Nodes, 0, early.Nodes + 30);
        Assert.Equal(early.Tasks, late.Tasks);
        Assert.InRange(late.Megabytes, 0, early.Megabytes + 6);

        var players = _game.World.Players;
        // The one whose fights are shown wins 48 to 60 of them, as the dice fall.
        Assert.All(players.Values,
            player => Assert.True(player.Role is { autoEncountFlag: true, level: > 5 }
                && player.Victories > 40, $"{player.Role.rid}: {player.Victories} fights"));
        Assert.Equal((true, 80), (players[Healer].Role.battleSetting.hpRoleCmdFlg, players[Healer].Role.battleSetting.hpRoleHpRolePer));
        // Reads the save and not the living roles, so it also proves that the depot and the
        // released pets are written. Each list must name one role: a setting that reached another
        // role as well would fail here.
        var kept = JsonNode.Parse(_game.World.Write())!["roles"]!.AsArray()
            .ToDictionary(role => (long)role!["role"]!["rid"]!, role => role!);
        Assert.Equal([Catcher], kept.Where(role => role.Value["Depot"]!["Pets"]!.AsObject().Count > 0).Select(role => role.Key));
        Assert.Equal([Chooser], kept.Where(role => role.Value["LetGo"]!.AsObject().Count > 0).Select(role => role.Key));
        Assert.Equal([Learner], players.Values.Where(player => player.Role.potentialPoint == 0).Select(player => player.Role.rid));
    }

    private sealed record Size(double Megabytes, int Listeners, int Nodes, int Tasks);

    /// <summary>Always on the map, where the same windows are open.</summary>
    private Size Measure()
    {
        // The map comes back piece by piece: the next battle waits for it, and so does the aura that comes with many victories.
        var (shown, victories) = (_game.Player, _game.Player.Victories);
        // Keeps new fights from starting while the count settles; switched on again further down.
        shown.Role.autoEncountFlag = false;
        shown.Victories = 0;
        // Goes on until two counts in a row agree. Away from the map, or with more than one task
        // running, a round yields -2, -3, -4 and so on instead of a count; these differ from each
        // other and from any count, so such rounds can't end the loop.
        var (nodes, before) = (0, -1);
        for (var i = 0; i < 1000 && nodes != before; i++)
        {
            Pass(1);
            _game.Frames(30);
            (before, nodes) = (nodes, StateMachine.Instance.CurrentState is Gaming && Stage.Tasks == 1 ? Nodes() : -2 - i);
        }

        shown.Role.autoEncountFlag = true;
        // Adds and doesn't assign, so a fight won during the wait counts: 30 put aside and 1 won
        // give 31.
        shown.Victories += victories;
        // Recorded requests and the log grow with playing time and would be taken for a leak in
        // the memory figure.
        foreach (var player in _game.World.Players.Values)
            player.Requests.Clear();
        _game.Log.Clear();
        return new(Math.Round(GC.GetTotalMemory(forceFullCollection: true) / 1e6, 1), Stage.Listeners.Count, Nodes(), Stage.Tasks);
    }

    /// <summary>
    /// A node can carry several components, so it is counted once.
    /// </summary>
    private static int Nodes() => Scenes.All<Component>().Select(c => c.Node).Distinct().Count();

    private void Enter(long rid)
    {
        var player = _game.World.Players[rid];
        player.Role.map = Meadow;
        // Side by side, at x 11 to 15. Position and target are the same, so nobody sets out
        // walking.
        player.Role.nowPos = new() { x = 10 + rid, y = 10 };
        player.Role.targetPos = new() { x = 10 + rid, y = 10 };
        player.Role.hp = 3000;
        player.Role.hpMax = 3000;
        player.Role.mp = 300;
        player.Role.mpMax = 300;
        _game.World.Pets.Give(player, _game.World.Tables.GetMonsterByID(1003)!, 5);
        // Stands in for a finished connection. The role id must be set before the change of state,
        // which begins the login for it.
        Singleton<ThreadPoolMgr>.Instance.GetGameSocketDriver(rid).connectState = E_ConnectState.PacketGame;
        Role.realCurLoginRid = rid;
        StateMachine.Instance.ChangeState<LoginGame>();
        // Null means wait: neither during the transfer nor in another state is the map ready.
        _game.Until(() => Singleton<Role>.Instance.isTransfering ? null : StateMachine.Instance.CurrentState as Gaming);
        _game.Frames(5);
    }

    /// <summary>As a player does it: the role first, then its switches.</summary>
    private void Tell(long rid)
    {
        var window = GameUIManager.Instance.GetUI<UIModifierScreen>()!;
        var cell = _game.Until(() =>
            window.ctrl.Node.AllDown<UIModifierPlayerItemCtrl>(hidden: false)
                .Find(cell => cell.Node.ActiveInTree && cell.screenBase is UIModifierPlayerItemScreen { Row: { } of }
                    && of.roleAttr.rid == rid));
        _game.Window.Click(cell.btn.Node);
        _game.Frames(5);
        // Checked before any switch is touched, as the clicks below would otherwise set another
        // role's helper.
        Assert.Equal(rid, window.role!.roleAttr.rid);
        _game.Click("btnZD");
        switch (rid)
        {
            case Learner:
                _game.Click("tog4");
                _game.Click("rightBianJieCtrl/tog2");
                _game.Click("btnTJ");
                _game.Click("tog2");
                break;
            case Chooser:
                _game.Click("rightAtcCtrl/tog3");
                ChooseRabbit();
                _game.Click("btnZhuaChong");
                _game.Click("btnDiuqi");
                Type("btnGong", 9, 9, 9);
                break;
            case Catcher:
                ChooseRabbit();
                _game.Click("btnZhuaChong");
                _game.Click("btnChangku");
                break;
            case Healer:
                _game.Click("rightAtcCtrl/tog1");
                _game.Click("buXueCtrl/btnJinLing");
                // Typed as 8 and 0, this is the 80 that the test later finds as the healer's
                // limit.
                Type("btnJLRenWuSet", 8, 0);
                break;
        }

        _game.Click("btnAtc");
        _game.Frames(3);
        Assert.True(_game.World.Players[rid].Role is { isAuto: 1, autoEncountFlag: true });
    }

    private void ChooseRabbit()
    {
        _game.Click("dropDownXiao/btn");
        var list = _game.Until(GameUIManager.Instance.GetUI<UIXiaLaScreen>);
        // The entry is found by its text, but the click goes to the node above the label.
        _game.Window.Click(_game.Until(() => list.ctrl.Node.AllDown<Label>(hidden: false).Find(label => label.Text == "雪絨兔")).Node.Parent!);
        _game.Frames(3);
    }

    private void Type(string opener, params int[] digits)
    {
        _game.Click(opener);
        var pad = (UIJiSuanQiCtrl)_game.Until(GameUIManager.Instance.GetUI<UIJiSuanQiScreen>).ctrl;
        // For 8 and 0 this clicks btnNum[8], btnNum[0] and then txtOk, which closes the entry.
        foreach (var key in digits.Select(digit => pad.btnNum[digit]).Append(pad.txtOk))
        {
            _game.Window.Click(key.Node);
            _game.Frames(3);
        }
    }

    private void Pass(int seconds)
    {
        // _seconds runs on over all calls, so the clock goes on where the last call left it. The
        // server sees whole seconds, which change about every fifth frame.
        for (var end = _seconds + seconds; _seconds < end; _seconds += Step)
        {
            _game.Frames(1, Step);
            _now = 1_800_000_000 + (long)_seconds;
        }
    }
}
