/*
 * Opens each window for the same role twice, once with that role in front and once with another,
 * and compares what the window says after every click. Use drives one such pass on a fresh Stage
 * and returns the texts by step, while it notes messages that went out on the other role's
 * connection. The test gathers the differences and the stray messages of all windows before it
 * fails, so one run lists them together.
 */
namespace Tests;

/// <summary>Windows that show another role than the one in front: they ask the server for that role, and count what it has.</summary>
public class ShownRoleTests
{
    private const long Shown = 1, Other = 2;

    [Fact]
    public void DontMindWhichRoleIsInFront()
    {
        var faults = new List<string>();
        foreach (var screen in WindowSheet.Screens)
        {
            // The faults of the first pass go into a list that is thrown away; it only provides
            // the expected texts. If it answers null, the second pass isn't run.
            if (Use(screen, Shown, []) is not { } expected || Use(screen, Other, faults) is not { } seen)
                continue;
            foreach (var (step, texts) in expected)
            {
                // A step that only one pass reached is skipped. The key holds index and name, so
                // "3 btnA" is never compared with "3 btnB".
                if (seen.GetValueOrDefault(step) is { } there && !there.SequenceEqual(texts))
                    faults.Add($"{screen.Name}, {step}: {string.Join(" / ", there.Except(texts).Take(3))}"
                        + $" instead of {string.Join(" / ", texts.Except(there).Take(3))}");
            }
        }

        Assert.True(faults.Count == 0, string.Join("\n", faults.Distinct()));
    }

    /// <summary>Clicks everything and confirms every question. Answers what the window says after each click; nothing if it can only
    /// show the role in front.</summary>
    private static Dictionary<string, List<string>>? Use(Type screen, long inFront, List<string> faults)
    {
        using var stage = new Stage();
        if (Samples.ParameterOf(screen) is not RoleParameter shown)
            return null;

        // The other role gets a name and level of its own, so that its data in the window would
        // differ from that of the shown role.
        MultiDataMgr<Role>.GetEx(Other).roleAttr = new() { rid = Other, name = "別人", level = 60 };
        (Role.hadLoginRid[Other], Role.realCurLoginRid) = (true, inFront);
        var connection = Common.m_ThreadPoolMgr.GetGameSocketDriver(Other);
        connection.connectState = E_ConnectState.PacketGame;
        Open(stage, screen, shown);
        var said = new Dictionary<string, List<string>> { ["at first"] = Texts(stage, screen) };
        // Ends when i passes the last visible widget. The list is read anew in each round, because
        // a click can add, hide or replace widgets.
        for (var i = 0; ; i++)
        {
            // The last click may have closed the window or turned it to another role; the next one
            // must start from the shown role again.
            if (!stage.Windows.IsHasUI(screen) || stage.Until(screen).ShownRid != Shown)
                Open(stage, screen, shown);
            if (Widgets(stage, screen).ElementAtOrDefault(i) is not { } widget)
                return said;
            // Drops what opening the window sent, so that what is found below comes from this
            // click and its confirmation.
            connection.m_SendList.Clear();
            stage.Click(widget);
            if (stage.Windows.GetUI<UIConfirmMsgBoxScreen>()?.ctrl is UIConfirmMsgBoxCtrl question)
                stage.Click(question.mBtnYes.GetActiveEx() ? question.mBtnYes : question.mBtn);
            // If the click turned the window to another role, messages on that role's connection
            // are expected and not counted. A window that closed itself is still held to account.
            if (!stage.Windows.IsHasUI(screen) || stage.Until(screen).ShownRid == Shown)
                faults.AddRange(connection.m_SendList.Select(sent =>
                    $"{screen.Name}, {widget.Node.Name}: sends {new RpcEnd().Decode(sent.msg).Message?.GetType().DeclaringType!.Name}"));
            if (stage.Windows.IsHasUI(screen) && stage.Until(screen).ShownRid == Shown)
                said[$"{i} {widget.Node.Name}"] = Texts(stage, screen);
            // Runs after Texts, which also reads the other windows. ToList is needed because
            // closing changes the collection that is being walked.
            foreach (var other in stage.Windows.uiContainer.Values.Where(s => s.GetType() != screen).ToList())
                stage.Windows.CloseUI(other);
        }
    }

    private static List<Component> Widgets(Stage stage, Type screen) =>
        [.. stage.Until(screen).ctrl.Node.AllDown<IPointerClick>(hidden: false).OfType<Component>()];

    private static List<string> Texts(Stage stage, Type screen) =>
        [.. stage.Until(screen).ctrl.Node.AllDown<Label>(hidden: false).Select(label => label.Text),
            .. stage.Windows.uiContainer.Values.Where(s => s.GetType() != screen)
                .SelectMany(s => s.ctrl.Node.AllDown<Label>(hidden: false).Select(label => $"{s.GetType().Name}: {label.Text}"))];

    /// <summary>
    /// Announces the shown role for every HeadType as well as in the parameter, so that windows
    /// which follow the head messages turn to it whoever is in front.
    /// </summary>
    private static void Open(Stage stage, Type screen, ScreenParameter? shown)
    {
        stage.Windows.OpenUI(screen, shown, true);
        stage.Until(screen);
        stage.Frames(5);
        foreach (var kind in Enum.GetValues<HeadType>())
            EventManager.OnMessageHead.BroadcastMessage(Shown, new Node("head"), kind);
        EventManager.OnWaiGuaRole.BroadcastMessage(MultiDataMgr<Role>.GetEx(Shown));
        stage.Frames(3);
    }
}
