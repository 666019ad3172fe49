/*
 * Answers a confirmation while the server's reply is held back, asks again, and checks that the
 * question keeps up with what has changed. SayYes compares the server's purse before and after
 * with the numbers in the question, and Press compares a question left standing with one asked
 * afresh. Change alters pets and role in between, so an outdated text can be told from a current
 * one. Faults are gathered and asserted at the end.
 */
using System.Text.RegularExpressions;
using Server;

namespace Tests;

/// <summary>Whoever is asked again before the first answer has come pays what the question says then, and it says what holds.</summary>
public sealed partial class LateQuestionTests : IDisposable
{
    private const int Patience = 8, UntilRead = 20, Least = 20;

    private readonly Rig _game = new();
    private readonly Presser _presser;
    /// <summary>
    /// Sets, so the same question in the same window counts once towards Least.
    /// </summary>
    private readonly HashSet<string> _faults = [], _asked = [];
    private bool _isOdd;

    public LateQuestionTests() => _presser = new(_game);

    private Player Me => _game.Player;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void SayWhatIsPaid()
    {
        WindowSheet.MakeArguments();
        _game.World.Levels.Set(Me, 60);
        foreach (var kind in new[] { 1001, 1002, 1003, 1008 })
            _game.World.Pets.Give(Me, Common.m_Configs.GetMonsterByID(kind)!, 30);
        _presser.Own();
        _game.Frames(60);
        foreach (var screen in Presser.WindowsOfTheGame)
        {
            if (!_presser.Opens(screen))
                continue;
            _presser.PressAll(screen, widget => Press(screen, widget));
            _presser.PressWithChosen(screen, (row, button) =>
            {
                _game.Window.Click(row.Node);
                _game.Frames(3);
                // A tap on the row may already have raised the question; then the row is what has
                // to be pressed to raise it again.
                Press(screen, Windows.GetUIOrLoading<UIConfirmMsgBoxScreen>() == null ? button : row);
            });
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
        // Guards against a run that finds no fault because hardly anything was asked.
        Assert.True(_asked.Count >= Least, $"Only asked: {string.Join('\n', _asked)}");
    }

    private void Press(Type screen, Component button)
    {
        if (Ask(button) is not { } first)
            return;
        _asked.Add($"{screen.Name}: {first}");
        _game.IsAnswerLate = true;
        SayYes(screen, first);
        _game.Frames(2, 0.5);
        var second = Ask(SameAs(button, screen));
        // Comes while the second question is open and the answer still held, so that its text has
        // something to miss.
        if (second != null)
            Change();
        _game.IsAnswerLate = false;
        _game.Frames(4);
        if (second != null && Question is { } standing)
        {
            Windows.CloseUI<UIConfirmMsgBoxScreen>();
            _game.Frames(2, 0.5);
            // Closed and asked again, the question is worked out from the present values, which
            // makes it the measure for the one that stood.
            if (Ask(SameAs(button, screen)) is { } fresh)
            {
                if (fresh != standing)
                    _faults.Add($"{screen.Name} still says {standing} instead of {fresh}");
                SayYes(screen, fresh);
            }
        }

        Windows.CloseUI<UIConfirmMsgBoxScreen>();
        _game.Frames(2);
    }

    /// <summary>Battles and the player's other clients go on meanwhile.</summary>
    private void Change()
    {
        // Swings between two sets of values, so each call differs from the last and scores don't
        // drift: 50 up, then 50 down.
        _isOdd = !_isOdd;
        foreach (var pet in Me.Pets.Values.ToList())
        {
            (pet.level, pet.reheatTimes, pet.score) = _isOdd ? (31, 40, pet.score + 50) : (30, 0, pet.score - 50);
            Pets.Tell(Me, pet);
        }

        Me.Role.randTaskTimes = _isOdd ? 2 : 1;
        Me.Send(new Role_RoleInfo.request { roleAttr = Me.Role });
    }

    /// <summary>The place that a button belonged to may be another now.</summary>
    private static Component SameAs(Component button, Type screen) =>
        button.Alive() && button.Node.ActiveInTree || Windows.GetUI(screen) is not { } window ? button
            : window.ctrl.Node.AllDown<IPointerClick>(hidden: false).Cast<Component>()
                .FirstOrDefault(other => other.Alive() && button.Alive() && other.Node.Name == button.Node.Name) ?? button;

    private static string? Question => Windows.GetUI<UIConfirmMsgBoxScreen>() is { } question
        ? ((UIConfirmMsgBoxCtrl)question.ctrl).mTxtContent.Text : null;

    private string? Ask(Component button)
    {
        if (!button.Alive() || !button.Node.ActiveInTree)
            return null;
        // A question already open or loading is taken as it is; another click could go to what
        // lies beneath it.
        if (Windows.GetUIOrLoading<UIConfirmMsgBoxScreen>() == null)
            _game.Window.Click(button.Node);
        // Waits up to Patience frames for a question to appear, but as long as it takes once the
        // box is loading. Null then means that the button asks nothing.
        for (var i = 0; i < Patience && Question == null || Windows.IsLoading(typeof(UIConfirmMsgBoxScreen)); i++)
            _game.Frames(1);
        return Question;
    }

    private void SayYes(Type screen, string question)
    {
        for (var i = 0; i < UntilRead; i++)
            _game.Frames(1);
        if (Windows.GetUI<UIConfirmMsgBoxScreen>() is not { } box)
            return;
        // Read from the server's player, so a payment can be seen although the client hasn't heard
        // of it.
        var before = Purse;
        _game.Window.Click(Presser.YesTo(box));
        _game.Frames(2);
        // Only losses count. If denar falls from 5000 to 4950, the question must contain 50 as a
        // number of its own; 150 wouldn't do.
        foreach (var paid in before.Zip(Purse, (had, has) => had - has).Where(paid => paid > 0))
        {
            if (!Number().Matches(question).Select(number => long.Parse(number.Value)).Contains(paid))
                _faults.Add($"{screen.Name} takes {paid} after {question}");
        }
    }

    private long[] Purse => [Me.Role.denar, Me.Role.gold, Me.Role.stone, Me.Role.lockDenar];

    [GeneratedRegex(@"\d+")]
    private static partial Regex Number();
}
