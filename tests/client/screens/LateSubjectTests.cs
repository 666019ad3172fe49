/*
 * Looks for answers that land in the wrong pet's window. For each screen whose sample parameter is
 * a PetParameter, the test opens the window for a first pet and presses one button at a time with
 * IsAnswerLate set. If the press sent requests, Press opens the same window for a second pet, lets
 * the answers through, and compares the labels with those of a fresh opening for that second pet.
 * Faults and questions gather in two sets, judged only after the last window.
 */
using Server;

namespace Tests;

/// <summary>A window that has been opened for another pet meanwhile shows nothing of what was asked for the first one.</summary>
public sealed class LateSubjectTests : IDisposable
{
    /// <summary>
    /// Least counts distinct window, button and request combinations, so a run in which hardly
    /// anything was asked fails instead of passing empty.
    /// </summary>
    private const int UntilOpen = 20, Least = 4;

    private readonly Rig _game = new();
    private readonly HashSet<string> _faults = [], _asked = [];

    private Player Me => _game.Player;
    private static Role Role => Singleton<Role>.Instance;
    private static GameUIManager Windows => GameUIManager.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AnswersAreForThePetThatWasShown()
    {
        var presser = new Presser(_game);
        WindowSheet.MakeArguments();
        _game.World.Levels.Set(Me, 60);
        // Only some can have their values drawn anew, once they are grown up.
        var kind = Common.m_Configs.Monster.First(kind => Common.m_Configs.PetAttrRand.Exists(row => row.ID == kind.imageId));
        for (var i = 0; i < 2; i++)
            _game.World.Pets.Give(Me, kind, Common.m_Configs.GetConfig().HighestPetLevel(0));
        foreach (var pet in Me.Pets.Values)
            (pet.petStar, pet.petStarExp) = (1, 1_000_000);
        presser.Own();
        _game.Frames(60);
        Note("");                                                          // the first question takes longer to come
        _game.Until(Windows.GetUI<UIConfirmMsgBoxScreen>);
        foreach (var screen in WindowSheet.Screens)
        {
            if (Samples.ParameterOf(screen) is not PetParameter sample)
                continue;
            var (first, second) = (Of(sample, Role.petInfos.Values.First()), Of(sample, Role.petInfos.Values.Last()));
            // The window is reopened for each index because a press may have changed or closed it.
            // With three buttons it opens four times, and the fourth finds no button and ends the
            // loop.
            for (var i = 0; Open(screen, first) && Buttons(screen).ElementAtOrDefault(i) is { } button; i++)
                Press(presser, screen, button, second);
        }

        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
        Assert.True(_asked.Count >= Least, $"Only asked: {string.Join('\n', _asked)}");
    }

    private void Press(Presser presser, Type screen, ButtonBase button, PetParameter second)
    {
        var asked = Me.Requests.Count;
        _game.IsAnswerLate = true;
        presser.Press(button);
        List<string> names = [.. Me.Requests.Skip(asked).Select(request => Protocol.Instance[request.MessageTag].Name)
            .Except([nameof(System_Heart)])];
        // The second pet takes over while the answers are still outstanding; a press that asked
        // nothing has nothing to be late.
        if (names.Count > 0)
        {
            Windows.OpenUI(screen, second, true);
            _game.Frames(UntilOpen);
        }

        _game.IsAnswerLate = false;
        _game.Frames(UntilOpen);
        if (names.Count == 0 || Windows.GetUI(screen)?.param != second)
            return;
        // The labels must be read here, because Open below closes the window they stand in.
        var (name, shown) = ($"{screen.Name}: {button.Node.Name} asks {string.Join(' ', names)}", Said(screen));
        _asked.Add(name);
        // Only labels that a fresh window lacks count as strange; labels that are missing are not
        // reported.
        if (Open(screen, second) && shown.Except(Said(screen)).ToList() is { Count: > 0 } strange)
            _faults.Add($"{name} shows {string.Join(", ", strange)}");
    }

    private bool Open(Type screen, PetParameter parameter)
    {
        Windows.CloseAllUI();
        _game.Frames(1);
        Windows.OpenUI(screen, parameter, true);
        _game.Frames(2 * UntilOpen);
        return Windows.GetUI(screen) != null;
    }

    private static IEnumerable<ButtonBase> Buttons(Type screen) => Windows.GetUI(screen)!.ctrl.Node.AllDown<ButtonBase>(hidden: false)
        .Where(button => button is not ButtonCloseBase);

    /// <summary>The same for a pet that the role has.</summary>
    private static PetParameter Of(PetParameter sample, PetInfo pet)
    {
        // The copy keeps the shared sample unchanged while its properties are overwritten below.
        var parameter = sample with { Subject = pet, Shown = Role };
        foreach (var property in parameter.GetType().GetProperties().Where(property => property.CanWrite))
        {
            // Any property ending in petIndex, in whatever case, follows the pet too. The number
            // is converted because SetValue refuses a long for an int property.
            if (property.PropertyType == typeof(PetInfo))
                property.SetValue(parameter, pet);
            else if (property.Name.EndsWith("petIndex", StringComparison.OrdinalIgnoreCase))
                property.SetValue(parameter, Convert.ChangeType(pet.petIndex, property.PropertyType));
        }

        return parameter;
    }

    /// <summary>
    /// Pairing text with node name makes the same words in another label a difference.
    /// </summary>
    private static List<string> Said(Type screen) => [.. Windows.GetUI(screen)!.ctrl.Node.AllDown<Label>(hidden: false)
        .Where(label => label.Text.Length > 0).Select(label => $"{label.Node.Name}={label.Text}")];
}
