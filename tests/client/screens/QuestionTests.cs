/*
 * Checks that a confirmation box closes by itself once the role no longer has what it asks about.
 * The test presses the widgets of each window that opens, first alone and then with a row chosen.
 * Whenever a box appears, Press empties the client's Role, runs a few frames, notes whether the
 * box is still there, and puts the role back. The texts land in _closed or _open, which are
 * asserted after all windows.
 */
using Server;

namespace Tests;

/// <summary>A question about what a role has closes when that is gone, before the player says yes to nothing.</summary>
public sealed class QuestionTests : IDisposable
{
    /// <summary>
    /// Patience is how many frames a box may take to appear; Least is how many different questions
    /// must have closed, so a run that hardly asks anything fails.
    /// </summary>
    private const int Patience = 8, Least = 20;

    /// <summary>What they ask about isn't the role's to lose: a drawing, a plan, a talk, a team.</summary>
    private static readonly Type[] _aboutNothing =
    [
        typeof(UIFamlyBadgeScreen), typeof(UIMeleeTimeScreen), typeof(UINewLuanDouScreen), typeof(UINewTeamScreen),
        typeof(UIRoleAttrImportScreen), typeof(UITaskInfoScreen), typeof(UITeamScreen), typeof(UITradingScreen), typeof(UIVIPScreen),
    ];

    private readonly Rig _game = new();
    private readonly Presser _presser;
    /// <summary>
    /// Sets, so a question that several widgets of one window ask in the same words counts once.
    /// </summary>
    private readonly HashSet<string> _closed = [], _open = [];

    public QuestionTests() => _presser = new(_game);

    private Player Me => _game.Player;
    private static Configs Tables => Common.m_Configs;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void CloseWithWhatTheyAreAbout()
    {
        WindowSheet.MakeArguments();
        _presser.Own();
        _game.World.Levels.Set(Me, 60);
        foreach (var kind in new[] { 1001, 1002, 1003, 1008 })
            _game.World.Pets.Give(Me, Tables.GetMonsterByID(kind)!, 30);
        _game.Frames(60);
        foreach (var screen in Presser.WindowsOfTheGame)
        {
            if (!_presser.Opens(screen))
                continue;
            _presser.PressAll(screen, widget => Press(screen, widget));
            _presser.PressWithChosen(screen, (row, button) =>
            {
                // The row is clicked first and given a frame to become the chosen one before the
                // button acts on it.
                _game.Window.Click(row.Node);
                _game.Frames(1);
                Press(screen, button);
            });
        }

        Assert.True(_open.Count == 0, string.Join('\n', _open));
        Assert.True(_closed.Count >= Least, $"Only asked: {string.Join('\n', _closed)}");
    }

    private void Press(Type screen, Component widget)
    {
        _game.Window.Click(widget.Node);
        for (var i = 0; i < Patience && Windows.GetUI<UIConfirmMsgBoxScreen>() == null; i++)
            _game.Frames(1);
        if (Windows.GetUI<UIConfirmMsgBoxScreen>() is not { } question || _aboutNothing.Contains(screen))
            return;
        var asked = $"{screen.Name}: {((UIConfirmMsgBoxCtrl)question.ctrl).mTxtContent.Text}";
        var role = Singleton<Role>.Instance;
        // Keeps the role's own objects, which are replaced below and not emptied, so that they can
        // be put back whole.
        var (things, pets, attr) = (role.itemInfos, role.petInfos, role.roleAttr);
        role.itemInfos = [];
        role.petInfos = [];
        // A new object built from the encoded old one: the five currencies become 0, and attr
        // keeps its amounts for later.
        role.roleAttr = new(attr.encode()) { denar = 0, gold = 0, stone = 0, lockDenar = 0, cashPoint = 0 };
        _game.Frames(3);
        (Windows.GetUI<UIConfirmMsgBoxScreen>() == question ? _open : _closed).Add(asked);
        (role.itemInfos, role.petInfos) = (things, pets);
        // Restored before the box is closed and frames run, so the next widget meets a role that
        // owns things again.
        role.roleAttr = attr;
        Windows.CloseUI(question);
        _game.Frames(2);
    }
}
