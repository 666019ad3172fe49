/*
 * Changes scenes through one coroutine, LoadSceneAsync, whose callback enters the matching state
 * once the scene is there. SwitchGame closes the listed UI groups and opens the loading screen
 * first; SwitchLogin closes that screen last, after the Login state is entered.
 */
namespace Client;

/// <summary>Loads the login scene or the game scene, then enters the state that belongs to it.</summary>
public class SceneSwitchMgr : SingletonTemplate<SceneSwitchMgr>
{
    public const int StartScene = 0, LoginScene = 1, GameScene = 2, InstallScene = 3;

    private static readonly EUIType[] _groups = [EUIType.Battle, EUIType.Game, EUIType.Login, EUIType.Resident, EUIType.System];

    public static void CloseEveryScreen()
    {
        foreach (var group in _groups)
            UIRegister.Instance.CloseUI(group);
    }

    public void SwitchGame()
    {
        // Closing comes first, so that it can't take the loading screen away again.
        CloseEveryScreen();
        GameUIManager.Instance.OpenUI<UILoadingScreen>();
        CoroutineMgr.Instance.Run(LoadSceneAsync(GameScene, _ => StateMachine.Instance.ChangeState<LoginGame>()));
    }

    public void SwitchLogin() => CoroutineMgr.Instance.Run(LoadSceneAsync(LoginScene, _ =>
    {
        StateMachine.Instance.ChangeState<Login>();
        GameUIManager.Instance.CloseUI<UILoadingScreen>();
    }));

    public IEnumerator LoadSceneAsync(int sceneIndex, Action<int> completed)
    {
        yield return WaitForSecondsCache.GetWaitForSeconds(0.1f);
        // If the scene is already active nothing is loaded, but the callback still runs after the
        // short wait.
        if (Scenes.Active != sceneIndex)
        {
            var load = Scenes.Load(sceneIndex);
            while (!load.Done && load.Progress < 1)
            {
                // Once progress passes 0.9 activation is allowed, and the |= keeps it allowed.
                load.AllowActivation |= load.Progress > 0.9f;
                yield return null;
            }

            if (!load.Done || load.Progress <= 0.9f)
                yield break;
        }

        completed(sceneIndex);
    }

    /// <summary>Nothing pooled in the last scene may be used in the next.</summary>
    public void OnSwitched(int scene)
    {
        Common.m_GoManager.Release();
        PoolManager.Instance.ClearGoPool();
    }
}
