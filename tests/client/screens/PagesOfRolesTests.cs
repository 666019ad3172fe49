/*
 * Reaches each page of the windows with several role heads in two orders, role first and page
 * first, and expects the same content both times. After that it presses the page's buttons and
 * checks that the second role sends nothing but its heartbeat. Both roles are provided for by
 * Begin, the second one after it has joined. Choose reopens the window for each order, so neither
 * run inherits the other's state.
 */
using Benchmarks;
using Server;

namespace Tests;

/// <summary>Windows with the heads of several roles beside them: each page is about the role that is chosen there.</summary>
public sealed class PagesOfRolesTests : IDisposable
{
    private const int First = 1, Second = 2;

    private readonly Rig _game = new();
    private readonly Presser _presser;
    private readonly HashSet<string> _faults = [];

    public PagesOfRolesTests() => _presser = new(_game);

    private Player Me => _game.Player;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    /// <summary>Whether the player chooses the role before or after the page, and the other role sends nothing.</summary>
    [Fact]
    public void PagesAreAboutTheRoleWhoseHeadIsChosen()
    {
        Begin();
        foreach (var offer in Common.m_Configs.TradeReCharge)
            _game.World.Payments.Simulate(Me, offer.ID);
        _game.Join(Second, "二");
        Begin();
        var pages = 0;
        foreach (var screen in Reopening.Windows)
        {
            // Windows with fewer than two heads are left out. Page 0 is tried even if there are no
            // tabs; with three tabs the rounds are 0, 1 and 2.
            for (var tab = 0; _presser.Opens(screen) && Heads().Count > 1 && (tab == 0 || tab < Tabs(screen).Count); tab++)
            {
                List<string>[] seen = [.. new[] { false, true }.Select(isPageFirst => Choose(screen, tab, isPageFirst))];
                // Compares in both directions, so text found in only one of the two orders is a
                // fault, whichever it is.
                if (seen[0].Except(seen[1]).Concat(seen[1].Except(seen[0])).ToList() is { Count: > 0 } apart)
                    _faults.Add($"{screen.Name}, page {tab}: {string.Join(", ", apart.Take(4))}");
                pages++;
                var asked = _game.World.Players[Second].Requests.Count;
                foreach (var button in Buttons(screen))
                {
                    // The list was made before the first press, and an earlier button may have
                    // removed or hidden this one.
                    if (button.Alive() && button.Node.ActiveInTree)
                        _presser.Press(button);
                }

                _faults.UnionWith(_game.World.Players[Second].Requests.Skip(asked)
                    .Select(request => Protocol.Instance[request.MessageTag].Name)
                    .Where(name => name != nameof(System_Heart)).Select(name => $"{screen.Name}, page {tab}: the other role sends {name}"));
            }
        }

        Assert.True(pages > 20, $"only {pages} pages");
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    private void Begin()
    {
        WindowSheet.MakeArguments();
        _game.World.Levels.Set(Me, 60);
        Provide();
        _game.Frames(30);
    }

    private void Provide()
    {
        _presser.Own();
        // Adds one pet for each of these kinds of which the player has fewer than two.
        foreach (var kind in new[] { 1001, 1002, 1003, 1008 }.Where(kind => Me.Pets.Values.Count(pet => pet.petId == kind) < 2))
            _game.World.Pets.Give(Me, Common.m_Configs.GetMonsterByID(kind)!, 30);
    }

    private void Pass(double seconds)
    {
        // Time passes in small steps, so 0.6 seconds are about twelve frames and not one long one.
        for (var passed = 0.0; passed < seconds; passed += 0.05)
            _game.Frames(1, seconds: 0.05);
    }

    private List<string> Choose(Type screen, int tab, bool isPageFirst)
    {
        _presser.Opens(screen);
        var head = Heads().Find(head => head.screenBase is UIMessageHeadScreen { rid: First })!.toggle;
        // The order is page, then role; reversed it is role, then page. A missing tab is skipped,
        // but its pause is still kept.
        Component?[] steps = [Tabs(screen).ElementAtOrDefault(tab), head];
        foreach (var step in isPageFirst ? steps : steps.Reverse())
        {
            if (step != null)
                _presser.Press(step);
            Pass(0.6);
        }

        return [.. Reopening.Seen(Windows.GetUI(screen)!)];
    }

    private static List<UIMessageHeadCtrl> Heads() =>
        Windows.GetUI<UIWuKaiScreen>()?.ctrl.Node.AllDown<UIMessageHeadCtrl>(hidden: false) ?? [];

    /// <summary>
    /// Toggles inside a head or a list choose a role or a row, not a page.
    /// </summary>
    private static List<Tab> Tabs(Type screen) => [.. (Windows.GetUI(screen)?.ctrl.Node.AllDown<Tab>(hidden: false) ?? [])
        .Where(tab => tab.Node.Up<UIMessageHeadCtrl>() == null && tab.Node.Up<ReuseLayout>() == null)];

    /// <summary>
    /// Heads are left out because pressing one would change the role, and close buttons because
    /// they would end the page.
    /// </summary>
    private static List<ButtonBase> Buttons(Type screen) => [.. (Windows.GetUI(screen)?.ctrl.Node.AllDown<ButtonBase>(hidden: false) ?? [])
        .Where(button => button is not ButtonCloseBase && button.Node.Up<UIMessageHeadCtrl>() == null)];
}
