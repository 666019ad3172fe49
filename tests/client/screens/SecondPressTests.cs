/*
 * Presses buttons a second time and reports whatever the server then does once more. PressTwice is
 * the core: it clicks, agrees to a question if one comes, and presses again in haste, after a
 * second and after each round of answers. Meanwhile Pass hands what the client sends to the server
 * through Take, which writes changes and tips to _effects, while the answers wait in Me.Packets
 * until PressTwice delivers them. Effects of a second press go to _faults. Other tests check that
 * wanted repetitions all count, and that publishing asks once and for the right task.
 */
using Server;

namespace Tests;

/// <summary>Whoever presses twice means it once: as the second half of a double click, impatiently while the answer is missing, and
/// before he can have seen what the answer has brought.</summary>
public sealed class SecondPressTests : IDisposable
{
    private const int Most = 3, Boxes = 3, Least = 100;
    private const double InHaste = 0.05, Impatiently = 1;

    private Rig _game = new();
    private Presser _presser;
    private readonly HashSet<string> _faults = [], _pressed = [];
    /// <summary>
    /// Counts the presses per button name, so that a button found again and again is not pressed
    /// without end.
    /// </summary>
    private readonly Dictionary<string, int> _often = [];
    private readonly List<string> _effects = [];

    /// <summary>As long as only the client goes on, and asks nothing.</summary>
    private HashSet<(string Place, string Value)>? _kept;

    public SecondPressTests() => _presser = new(_game);

    private Player Me => _game.Player;
    /// <summary>
    /// True outside the Gaming state, without a player, in a fight, or with any role status but
    /// NORMAL. Buttons are not pressed then, and the round over the windows builds a new rig.
    /// </summary>
    private bool IsAway => StateMachine.Instance.CurrentState is not Gaming
        || Me is not { Fight: null, Role.status: (long)RoleStatus.NORMAL };
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void OnePressIsOneDeed()
    {
        Begin();
        foreach (var screen in Presser.WindowsOfTheGame)
        {
            _presser.Own();
            if (Opens())
                _presser.PressAll(screen, button => Press(screen, null, button));
            if (Opens())
                _presser.PressWithChosen(screen, (row, button) => Press(screen, row, button));
            // A press may have led out of the normal game, where the following windows could not
            // be tried. Game and presser are replaced together, since the presser holds on to its
            // game, and Begin must prepare the new player.
            if (!IsAway)
                continue;
            _game.Dispose();
            _game = new();
            _presser = new(_game);
            Begin();

            bool Opens()
            {
                if (!_presser.Opens(screen))
                    return false;
                _game.Frames(8);
                return true;
            }
        }

        // Guards against a run in which hardly any button has an effect and which would therefore
        // find no fault.
        Assert.True(_pressed.Count >= Least, "Nearly nothing is done: " + string.Join('\n', _pressed));
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>What only does something once something has been typed, chosen or paid before.</summary>
    public static readonly TheoryData<string, Action<SecondPressTests>, string> Prepared = new()
    {
        { "points", test => test.Open<UIRoleShowScreen>(new UIRoleShowScreenParam(ERoleInfoMode.newBase), "valueStrength/btnAdd"),
            "baseQLDCtrl/btnOk" },
        { "gift code", test => ((UICDKEYCtrl)test.Open<UICDKEYScreen>().ctrl).input.Text = "morningbell", "exchange" },
        { "first top-up", test => test.Open<UIStonePayScreen>(), "btnPay1" },
    };

    [Theory]
    [MemberData(nameof(Prepared))]
    public void OneWishIsGrantedOnce(string what, Action<SecondPressTests> prepare, string button)
    {
        Begin();
        prepare(this);
        // The button is looked up only after the preparation, because that is what opens its
        // window. A first press without effect fails the test as well, since it would prove
        // nothing.
        Assert.True(PressTwice(what, _game.Find(button).Get<ButtonBase>()!), "Nothing comes of it.");
        Assert.Empty(_faults);
    }

    /// <summary>Where the player sees what each press brings, and goes on until it suits him.</summary>
    public static readonly TheoryData<string, Action<SecondPressTests>, string> Repeated = new()
    {
        { "healing", test => test.Open<UIBuJiScreen>(new UIBuJiScreenParameter(31, 1, Singleton<Role>.Instance, 1)), "reuseRole/btn" },
        { "colour of what is said", test => test.Open<UISettingScreen>(clicked: "togChat"), "chatCtrl/btnRight" },
        { "order of the bounties", test => test.Open<UIXuanShangScreen>(), "guangChangCtrl/btnSX" },
    };

    [Theory]
    [MemberData(nameof(Repeated))]
    public void WhatIsRepeatedCountsEachTime(string what, Action<SecondPressTests> prepare, string button)
    {
        const int times = 4;
        Begin();
        Me.Role.hpMax = Me.Role.mp = 90_000;
        Me.Role.hp = 10;
        // Tells the client the values just set on the server, so that both start from the same hp.
        Me.Send(new Role_RoleInfo.request { roleAttr = Me.Role });
        prepare(this);
        var before = Me.Requests.Count;
        for (var i = 0; i < times; i++)
        {
            _game.Window.ClickAgain(_game.Find(button));
            _game.Frames(24);
        }

        // Heartbeats and walking go on by themselves and are left out. The count must match
        // exactly: three requests mean a swallowed press, five mean one too many.
        Assert.True(Me.Requests.Skip(before).Count(asked => asked is not (System_Heart.request or Role_RoleWalk.request)) == times, what);
    }

    /// <summary>Three can be published, and the first is ticked.</summary>
    private void OfferErrands()
    {
        const int errands = 2;
        Begin();
        // Has to be set before the role is sent and the window opens, as the window offers what
        // the client knows by then.
        Me.Role.finishTasks = [1003, 1007, 1010];
        Me.Send(new Role_RoleInfo.request { roleAttr = Me.Role });
        var kind = Common.m_Configs.WtaskMarketSet.First(kind => kind.taskType == errands).ID;
        Open<UINewFaBuXuanShangScreen>(new UINewFaBuXuanShangScreenParameter(kind), "shangRWCtrl/cellClone0/btn");
    }

    /// <summary>The question what to pay for it comes with the answer.</summary>
    [Fact]
    public void PublishingIsAskedForOnce()
    {
        OfferErrands();
        var publish = _game.Find("shangRWCtrl/btnFB");
        _game.Window.Click(publish);
        // Five more presses, three frames apart, fall into the time before and around the answer.
        for (var i = 0; i < 5; i++)
        {
            _game.Frames(3);
            _game.Window.ClickAgain(publish);
        }

        _game.Frames(60);
        _game.Window.Click(Presser.YesTo(_game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>)));
        _game.Frames(60);
        // The one question has been answered, so a box still open now would come from one of the
        // further presses.
        Assert.False(Windows.IsHasUI<UIConfirmMsgBoxScreen>());
    }

    /// <summary>The fair price is on its way when another task is ticked.</summary>
    [Fact]
    public void WhatIsPublishedIsWhatWasTickedWhenItWasPressed()
    {
        OfferErrands();
        // Holds the price back long enough for the other task to be ticked two frames after the
        // press.
        _game.AnswersAfter = 0.3;
        _game.Window.Click(_game.Find("shangRWCtrl/btnFB"));
        _game.Frames(2);
        _game.Click("shangRWCtrl/cellClone1/btn");
        _game.Frames(60);
        _game.Window.Click(Presser.YesTo(_game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>)));
        _game.Frames(60);
        // Single fails unless the price was asked for exactly once. The tasks named in that
        // request must then be the ones uploaded, in the same order.
        Assert.Equal(Me.Requests.OfType<RoleTaskWTask_GetFairPrice.request>().Single().taskIds,
            Me.Requests.OfType<RoleTaskWTask_UploadWTRoleTaskToMarket.request>().Select(published => published.taskId));
    }

    private ScreenBase Open<S>(ScreenParameter? parameter = null, string? clicked = null) where S : ScreenBase
    {
        var screen = _game.Open<S>(parameter);
        _game.Frames(20);
        if (clicked != null)
            _game.Click(clicked);
        return screen;
    }

    /// <summary>
    /// Settles the game and gives the player points and a payment before sending him his role, so
    /// that the client knows of them. Each test calls it first, and again after the rig is
    /// replaced.
    /// </summary>
    private void Begin()
    {
        _presser.Settle();
        Me.Role.potentialPoint = 50;
        _game.World.Payments.Simulate(Me, 1);
        Me.Send(new Role_RoleInfo.request { roleAttr = Me.Role });
        // The item is looked up when the function is called, not here, so it is one the role has
        // at that moment.
        Samples.Of(() => new UIItemDetailsParam(Singleton<Role>.Instance.itemInfos.Values.First().itemId,
            Singleton<Role>.Instance.itemInfos.Values.First(), EUIItemMode.Useable, 0));
        _game.Frames(60);
    }

    /// <summary>Or the buttons of what opens by it.</summary>
    private void Press(Type screen, Component? row, Component button)
    {
        if (row != null)
        {
            _game.Window.Click(row.Node);
            _game.Frames(4);
        }

        // The click on the row may have removed or hidden the button. Toggles and close buttons
        // are passed over.
        if (!button.Alive() || !button.Node.ActiveInTree || button is ButtonCloseBase || button.Node.Get<Toggle>() != null)
            return;
        var name = $"{screen.Name}: {button.Node.Parent?.Name}/{button.Node.Name}";
        // Without a row, a name is pressed three times at most: TryAdd enters 1 for the first, the
        // next two raise it to 2 and 3, and the fourth makes 4 and is turned away. With a row the
        // limit doesn't apply, since each row is another choice.
        if (IsAway || !_often.TryAdd(name, 1) && row == null && ++_often[name] > Most)
            return;
        PressThrough(name, button, Boxes);
        _game.Frames(3);
    }

    /// <summary>Until something is done by it.</summary>
    private bool PressThrough(string name, Component button, int boxes)
    {
        // Remembered so that only a window opened by this press is searched for further buttons.
        var before = Windows.uiContainer.Values.ToList();
        if (PressTwice(name, button))
            return true;
        _game.Frames(3);
        // No effect yet, so the press may have opened a window that asks for more. The depth falls
        // by one per window and ends the search at 0; starting from 3, up to three windows are
        // followed.
        if (boxes == 0 || Windows.uiContainer.Values.Except(before).LastOrDefault() is not { ctrl: { } box })
            return false;
        _game.Frames(10);
        // Tries up to five buttons of different names, and Exists stops at the first that gets
        // something done. The list is made beforehand, because the presses change the tree that is
        // walked.
        return box.Node.AllDown<ButtonBase>(hidden: false).Where(next => next is not ButtonCloseBase && next.Node.Up<ReuseLayout>() == null)
            .DistinctBy(next => next.Node.Name).Take(5).ToList().Exists(next => PressThrough($"{name}, {next.Node.Name}", next, boxes - 1));
    }

    /// <summary>
    /// Returns whether the first press had an effect. Only then are the further presses made, so
    /// false means that there was nothing to repeat, not that all went well.
    /// </summary>
    private bool PressTwice(string name, Component button)
    {
        if (!button.Alive() || !button.Node.ActiveInTree)
            return false;
        // Other frames have run since the last press and may have changed the world, so the next
        // Take has to read the state anew.
        _kept = null;
        _effects.Clear();
        Click(button.Node);
        Agree();
        if (_effects.Count == 0)
            return false;
        _pressed.Add($"{name} {string.Join(' ', _effects)}");
        // Both come before any answer is delivered: the client has to hold back on its own,
        // without word from the server.
        Again("in haste", InHaste);
        Again("impatiently", Impatiently);
        var line = Common.m_ThreadPoolMgr.GetGameSocketDriver(Role.realCurLoginRid);
        // Each round delivers all waiting answers, gives the client two frames to act on them and
        // presses again. It ends when nothing more has come, or after three rounds.
        for (var answer = 1; answer < 4 && Me.Packets.Count > 0; answer++)
        {
            while (Me.Packets.TryDequeue(out var packet))
                line.m_RecvList.Add(packet);
            Pass(2);
            Again($"after answer {answer}", InHaste, isAnswered: true);
        }

        return true;

        // Whoever is asked once more knows what he agrees to.
        void Again(string when, double seconds, bool isAnswered = false)
        {
            _effects.Clear();
            // A question still open would lie over the button, and the press is meant for the
            // button.
            if (Windows.GetUI<UIConfirmMsgBoxScreen>() is { } question)
                Windows.CloseUI(question);
            // Lets the time pass in one step. What the client sends meanwhile is taken by the Pass
            // after the click and counts as an effect of it.
            App.Step(seconds);
            if (!button.Alive() || !button.Node.ActiveInTree)
                return;
            _game.Window.ClickAgain(button.Node);
            Pass(3);
            // Once the answer is there, a further healing counts as a new wish. Before the answer
            // it is still a fault.
            if (isAnswered)
                _effects.RemoveAll(effect => effect.StartsWith(nameof(NewRole_HealBySkill), StringComparison.Ordinal));
            if (_effects.Count > 0)
                _faults.Add($"{name} {when}: {string.Join(' ', _effects)}");
        }
    }

    private void Click(Node node)
    {
        _game.Window.Click(node);
        Pass(3);
    }

    private void Agree()
    {
        if (Windows.GetUI<UIConfirmMsgBoxScreen>() is not { } question)
            return;
        // Waits until the box has grown to its full size, for 60 frames at most, before its button
        // is clicked.
        for (var i = 0; i < 60 && question.ctrl.Node.LocalScale != Vector3.One; i++)
            Pass(1);
        var yes = Presser.YesTo(question);
        Click(yes);
        // Effects up to here belong to the first yes; only what is added after the second click is
        // a fault.
        var agreed = _effects.Count;
        _game.Window.ClickAgain();
        Pass(3);
        if (_effects.Count > agreed)
            _faults.Add($"agreed twice: {string.Join(' ', _effects)}");
    }

    /// <summary>The server takes what is sent, and its answers wait.</summary>
    private void Pass(int frames)
    {
        var line = Common.m_ThreadPoolMgr.GetGameSocketDriver(Role.realCurLoginRid);
        for (var i = 0; i < frames; i++)
        {
            App.Step(1 / 60.0);
            foreach (var sent in line.m_SendList.ToList())
                Take(sent.msg);
            // Emptied after each frame, or the next one would hand the same messages to the server
            // again.
            line.m_SendList.Clear();
        }
    }

    private void Take(byte[] sent)
    {
        // Within one press the state after the last message serves as the state before this one,
        // which spares a reading. The number of waiting packets marks where the answers to this
        // message begin.
        var (before, told) = (_kept ?? Kept(), Me.Packets.Count);
        _game.World.Receive(Me.Role.rid, sent);
        // Requests are nested types, so the telling name is that of the outer one:
        // Role_RoleInfo.request gives Role_RoleInfo.
        var name = Me.Requests[^1].GetType().DeclaringType!.Name;
        _kept = Kept();
        // A place counts if it holds a value it didn't hold before: from (A, 1) and (B, 2) to (A,
        // 1) and (B, 3), only B is named.
        var changes = _kept.Except(before).Select(value => value.Place).Distinct().ToList();
        var tips = Me.Packets.Skip(told)
            .SelectMany(packet => ((GateMessage.request)new RpcEnd().Decode(packet).Message!).content!)
            .Select(entry => Read(entry.networkMessage!)).OfType<Other_SystemTip.request>().Select(tip => (TextId)tip.lanID)
            .Where(tip => tip != TextId.TooManyRequests).ToList();
        // Walking, heartbeats and requests whose name ends in Info are no deeds, even if something
        // changes with them.
        var isDeed = Me.Requests[^1] is not (Role_RoleWalk.request or System_Heart.request)
            && !name.EndsWith("Info", StringComparison.Ordinal);
        if (isDeed && changes.Count + tips.Count > 0)
            _effects.Add($"{name}({string.Join(',', changes)};{string.Join(',', tips)})");
    }

    /// <summary>
    /// Returns null for a message that can't be decoded; the OfType in Take then drops it.
    /// </summary>
    private static SprotoTypeBase? Read(byte[] message)
    {
        try
        {
            return new RpcEnd().Decode(message).Message;
        }
        catch (SprotoException)
        {
            return null;
        }
    }

    /// <summary>
    /// Values are written out as text, so that two readings compare by content and later changes to
    /// the objects don't reach into an earlier reading.
    /// </summary>
    private HashSet<(string Place, string Value)> Kept()
    {
        var kept = new List<(Server.Place Place, object Value)>();
        _game.World.Copy(kept);
        return [.. kept.Select(value => ($"{value.Place.Name}", SprotoJson.Write(value.Value)))];
    }
}
