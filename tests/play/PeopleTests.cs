/*
 * Walks a strong, rich player to each visible person of a map, clicks every answer offered and
 * collects those that lead to nothing. Meet brings the player there and opens the dialog; Try
 * clicks one answer and compares tips, dialog text and State from before and after. The
 * constructor must come to rest before it fills _always, since windows are judged by what is open
 * beyond that set. Failures are gathered in a list, so one run names all of a map's dead answers.
 */
namespace Tests;

/// <summary>Everybody who stands in the sample world: whatever one answers him, something comes of it.</summary>
public sealed class PeopleTests : IDisposable
{
    private const string Leave = "999999999";

    private readonly Rig _game = new();
    /// <summary>
    /// Windows that prove nothing when open: those present after the set-up, and two that are named
    /// because they may not be open at that moment.
    /// </summary>
    private readonly HashSet<string> _always;

    public PeopleTests()
    {
        var (me, world) = (_game.Player, _game.World);
        world.Wild.IsOn = false;
        world.Levels.Set(me, 60);
        var role = me.Role;
        // Means to pay with, and hp at 1, so that healing shows as a change in State.
        role.stone = 1_000_000;
        (role.gold, role.denar) = (10_000, 10_000);
        (role.hp, role.fastBattleFlg) = (1, true);
        role.finishTasks = [.. world.Tables.TaskExplan.Select(group => (long)group.ID)];
        world.Pets.Give(me, world.Tables.GetMonsterByID(1003)!, 60);
        world.Pets.Give(me, world.Tables.GetMonsterByID(1015)!, 60);
        // The fields were set on the server's role directly; this tells the client about them.
        me.Send(new Role_RoleInfo.request { roleAttr = role });
        _game.Frames(30);
        _always = [.. Windows.uiContainer.Keys, nameof(UIRollTipMsgBoxScreen), nameof(UINetMsgScreen)];
    }

    private static GameUIManager Windows => GameUIManager.Instance;
    private static List<string> Tips => Windows.GetUI<UIRollTipMsgBoxScreen>() is { IsFresh: true } tips
        ? [.. tips.ctrl.Node.AllDown<Label>(hidden: false).Select(label => label.Text).Where(text => text.Length > 0)] : [];
    private static UINPCDialogCtrl? Talk => Windows.GetUI<UINPCDialogScreen>()?.ctrl as UINPCDialogCtrl;
    /// <summary>
    /// Read anew from the dialog on each use, and empty when none is open.
    /// </summary>
    private static List<Node> Answers => [.. Talk?.funcLayout.Children.Where(answer => answer.Active && answer.Name != Leave) ?? []];

    public void Dispose() => _game.Dispose();

    public static TheoryData<int> Maps => [101, 102, 103, 104, 105, 106, 107];

    [Theory]
    [MemberData(nameof(Maps))]
    public void WhateverIsAnsweredLeadsSomewhere(int map)
    {
        var dead = new List<string>();
        foreach (var npc in Common.m_Configs.Npc.Where(npc => npc.map == map && npc.visable))
        {
            if (!Meet(npc))
                dead.Add($"{npc.nameTn} says nothing: {string.Join(" / ", Tips)}");
            // An answer may close or change the dialog, so Meet opens it afresh before the next
            // index is looked up.
            for (var i = 0; i < Answers.Count; i++)
            {
                var words = Answers[i].Down<Label>()!.Text;
                if (!Try(Answers[i], npc.defaultMsgTw))
                    dead.Add($"{npc.nameTn}: {words}");
                Meet(npc);
            }
        }

        Assert.True(dead.Count == 0, string.Join('\n', dead));
    }

    /// <summary>Some people sell them, and two come with cards.</summary>
    [Fact]
    public void EachLastingEffectCanBeHad()
    {
        var (me, world) = (_game.Player, _game.World);
        foreach (var card in world.Tables.TradeReCharge.Where(offer => offer.isMonthCard || offer.isJiCard))
            world.Payments.Simulate(me, card.ID);
        // Compares in order: the table's IDs must already ascend, and each must come from an offer
        // or from a card bought above, with none left over.
        Assert.Equal(world.Tables.RoleBuff.Select(buff => buff.ID),
            world.Tables.Npc.SelectMany(npc => npc.npcArgs.OrEmpty()).Select(offer => (long)offer.addBuff).Where(buff => buff > 0)
                .Concat(me.Role.newRolebuffs!.Keys).Distinct().Order());
    }

    /// <summary>Goes to somebody and clicks him; whether a window opens.</summary>
    private bool Meet(NpcDefine npc)
    {
        var (me, world) = (_game.Player, _game.World);
        // A fight left over from the last answer has to end first; the bound of 1000 keeps an
        // endless one from hanging the test.
        for (var second = 0; me.Fight != null && second < 1000; second++)
            world.Pass(1);
        _game.Until(() => StateMachine.Instance.CurrentState as Gaming);
        // Copied to a list because closing a window may change the dictionary that is being read.
        foreach (var window in Windows.uiContainer.Keys.Except(_always).ToList())
            Windows.CloseUI(window);
        _game.Frames(30);
        // The larger of the two distances counts: from (12, 9) a person at (10, 10) is 2 away and
        // the player stays, from (13, 10) it is 3 and he travels to (10, 11).
        if (me.Role.map != npc.map || Math.Max(Math.Abs(me.Role.nowPos.x - npc.x), Math.Abs(me.Role.nowPos.y - npc.y)) > 2)
            world.Walking.Travel(me, npc.map, npc.x, npc.y + 1);
        _game.Frames(60);
        var figures = Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps;
        // The figure may appear some frames after the arrival, so the click waits until it is
        // there and alive.
        _game.Until(() => figures.GetValueOrDefault(npc.ID) is { } there && there.Alive() ? there : null, npc.nameTn)
            .ClickRole(force: true);
        for (var frame = 0; frame < 100 && !Windows.uiContainer.Keys.Except(_always).Any(); frame++)
            _game.Frames(1);
        // A window that shuts again within these frames doesn't count.
        _game.Frames(30);
        return Windows.uiContainer.Keys.Except(_always).Any();
    }

    /// <summary>Gives an answer, and the one that it is asked for; whether anything has come of it.</summary>
    private bool Try(Node answer, string greeting)
    {
        var (before, words) = (State(), greeting);
        _game.Window.Click(answer);
        _game.Frames(20);
        // Names above 999999000 mark a confirming answer. Leave lies in that range too, but
        // Answers has already dropped it.
        if (Answers.Find(next => long.Parse(next.Name) > 999_999_000) is { } confirm)
        {
            // The question becomes the text to compare with, or else the question itself would
            // pass for a result.
            words = Talk!.txtContent.Text;
            _game.Window.Click(confirm);
            _game.Frames(20);
        }

        var told = Tips;
        var isToldMore = Talk is { } more && !more.txtContent.Text.StartsWith(words, StringComparison.Ordinal);
        // Either of these two tips means failure, even if something else changed. Otherwise a tip,
        // a new text or a changed State is enough.
        return !told.Contains(Text(TextId.NotOpenYet)) && !told.Contains(Text(TextId.TooFarAway))
            && (told.Count > 0 || isToldMore || State() != before);
    }

    /// <summary>What a player notices, besides what he is told.</summary>
    private string State()
    {
        var role = _game.Player.Role;
        // The dialog is left out, as its mere closing is no result.
        return string.Join(' ', Windows.uiContainer.Keys.Except([.. _always, nameof(UINPCDialogScreen)]))
            + $" {role.map} {role.nowPos.x} {role.nowPos.y} {role.hp} {role.stone} {_game.Player.Fight?.Number}";
    }
}
