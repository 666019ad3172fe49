/*
 * Starts the app on a test backend and steps it by hand until the login state and scene are both
 * reached. On the way it records each state entered and the updater's progress, then checks the
 * order of both and the log.
 */
namespace Tests;

/// <summary>The whole way from the updater to the login, with the sample world's data.</summary>
public sealed class StartTests : IDisposable
{
    private readonly Folder _folder = new();
    private readonly string _before = Device.ProgramFolder;

    public StartTests()
    {
        SampleWorld.Ship();
        Setup.Register();
        App.Start(new TestBackend(), SceneSwitchMgr.StartScene);
    }

    public void Dispose()
    {
        // The app stops before its setup is cleared and before the folder goes. The program folder
        // is static, so it must be put back for later tests.
        App.Quit();
        Setup.Clear();
        Device.ProgramFolder = _before;
        _folder.Dispose();
    }

    [Fact]
    public void GoesThroughEveryStateToTheLogin()
    {
        List<string> states = [];
        List<float> bar = [];
        EventManager.OnChangeStateMachine.AddEventListener((_, to) => states.Add(to.GetType().Name));
        // Gives up after 2000 steps of 1/60 s, about 33 seconds of game time, so that a start that
        // hangs fails instead of running forever.
        for (var i = 0; i < 2000 && (StateMachine.Instance.CurrentState is not Login || Scenes.Active != SceneSwitchMgr.LoginScene); i++)
        {
            App.Step(1 / 60.0);
            if (GameUIManager.Instance.GetUI<UIVersionUpdaterScreen>()?.ctrl is UIVersionUpdaterCtrl shown)
                bar.Add(shown.imgProgress.Fill);
        }

        // Comes first because its message carries the last 40 log lines, which tell where the
        // start got stuck.
        Assert.True(Scenes.Active == SceneSwitchMgr.LoginScene,
            string.Join('\n', _folder.Lines.Where(l => !l.Contains("SetInt")).TakeLast(40)));
        Assert.Equal(["Splash", "Splash", "Preload", "Login"], states);
        // The sorted values equal the recorded ones only if the bar never moved backwards.
        Assert.Equal(bar.Order(), bar);
        Assert.Equal(1, bar[^1]);
        Assert.DoesNotContain(_folder.Lines, l => l.StartsWith("Exception", StringComparison.Ordinal));
    }
}
