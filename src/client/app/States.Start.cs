/*
 * Leads from the start of the program to the login. Branch passes straight on to Splash, Splash
 * goes to Preload after a short delay, and Preload changes to Login when its bar is full. Splash
 * and Preload each run their work as a coroutine that yields between pieces, so frames can be
 * drawn meanwhile. What Splash prepares only saves time later, and its timer doesn't wait for it;
 * the steps of Preload run in a fixed order and its change of state waits for the last.
 */
using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>Where the game begins when everything is up to date.</summary>
public partial class Branch() : GameState(EStateConst.Branch)
{
    public override void OnEnter(StateEvent? data)
    {
        Log.Info("Branch 分支处理 ");
        StateMachine.Instance.ChangeState<Splash>();
        Setup.StartConsole();
    }
}

public class Splash() : GameState(EStateConst.Splash)
{
    public override void OnEnter(StateEvent? data)
    {
        Log.Info("Splash OnEnter");
        Scheduler.DaleyScheduler(0.5f, () => StateMachine.Instance.ChangeState<Preload>());
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Waiter, Prepare());
    }

    public override void OnExit(StateEvent? data) => Log.Info("Splash OnExit");

    /// <summary>Makes ready what the next steps will ask for while the title is looked at.</summary>
    private static IEnumerator Prepare()
    {
        yield return null;
        AudioSource.Prepare();
        RoleCharImageMgr.Instance.LoadAllRoleCharConfig();
        foreach (var screen in (ScreenBase[])[new UIVersionUpdaterScreen(), new UIRollTipMsgBoxScreen(), new NewLoginScreen()])
        {
            yield return null;
            // The timer may have moved on to Preload by now. The remaining templates are still
            // loaded, but no longer shown aside.
            if (UITemplates.Load(screen) is { } template && IsShown)
                yield return ShowAside(template);
        }
    }

    private static bool IsShown => StateMachine.Instance.CurrentState is Splash;

    /// <summary>What is drawn for the first time takes longer: here nobody sees it.</summary>
    private static IEnumerator ShowAside(Node template)
    {
        const float far = 10_000;
        // A copy is shown and destroyed, so the template itself stays unchanged for later use.
        var window = Node.Copy(template, GameUIManager.Instance.uiRoot.Parent);
        window.SetLayer(ERenderLayer.UI);
        window.LocalPosition = new(far, 0, 0);
        if (window.Get<UICtrlBase>() is { } controller)
            SpriteSlots.Bind(controller);
        // Waits for the pictures, but gives up when Splash is left, so that the copy doesn't
        // linger behind the next screen.
        while (Bundle.IsDecoding && IsShown)
            yield return null;
        // One more frame, in which the window is drawn with its pictures; destroying it now would
        // lose the point of showing it.
        yield return null;
        window.Destroy();
    }
}

/// <summary>Loads what every screen needs, behind a bar, then goes to the login.</summary>
public class Preload() : GameState(EStateConst.Preload)
{
    /// <summary>
    /// Ends a device code made by setPcId; a stored value without it is replaced.
    /// </summary>
    private const string CodeMark = "_ranoc1";

    /// <summary>
    /// The first is the filled part of the bar, from 0 to 1; the second adds up the time rested
    /// near its end.
    /// </summary>
    private float loadProgress, fakeProgress;

    public override void OnEnter(StateEvent? data)
    {
        Log.Info("Preload OnEnter");
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Waiter, initAll());
    }

    public override void OnExit(StateEvent? data) => Log.Info("Preload OnExit");

    private IEnumerator initAll()
    {
        InitConfig();
        AssetsBundleManager.Instance.LoadFontAssetBundle();
        InitAssetBundle();
        GameUIManager.Instance.OpenUI<UIVersionUpdaterScreen>(new UIVersionUpdaterScreenParam(""));
        // Has to follow OpenUI: Show looks the window up and does nothing when there is none.
        Show(0, TextId.ReadingGameData);
        yield return null;

        AppConfig();
        setPcId();
        yield return null;

        InitGame();
        RoleCharImageMgr.Instance.LoadAllRoleCharConfig();
        yield return null;

        DataManager.Instance.InitLevelMap();
        Log.Info("InitFireWall");
        // One step of 0.01 in each frame makes about 99 frames, some 3.3 seconds at 30 frames a
        // second, and the rest comes on top.
        while (!Advance())
            yield return null;
        yield return null;

        Compalte();
    }

    public static void InitConfig()
    {
        Common.InitConfigsData(shipped: false);
        Log.Info("Data Config is Ok");
    }

    public static void InitAssetBundle()
    {
        Common.m_AssetBundleMgr.Init();
        Common.m_AssetBundleMgr.LoadNewAtlasPrefab();
        if (UIAtlasManager.Emoji != null)
            Log.Info("emoji sprites loaded");
        RoleUIMgr.Instance.GetWarpPointObjFromAb();
    }

    public static void InitGame()
    {
        // 0 stands for no role: logging out stores the account name only for an id above 0.
        Role.realCurLoginRid = 0;
        NetDataManager.Instance.initChatListData();
        SoundBgmManager.CreateInstance();
        Scenes.Loaded.Add(scene => CameraMgr.Instance.LoadSceenCallBack(scene));
        Scenes.Loaded.Add(SceneSwitchMgr.Instance.OnSwitched);
        GameMusicMgr.CreateInstance();
        Log.Info("InitGame is Ok");
    }

    private static void AppConfig()
    {
        Device.KeepAwake = true;
        // A setting that is neither 1 nor 2 gives 100 frames.
        App.FrameRate = LocalStore.GetIntValue(LocalName.NowSpeed) switch { 1 => 30, 2 => 60, _ => 100 };
        Log.Info("App Config is Ok");
    }

    /// <summary>The code that names this device to the server, made once.</summary>
    private static void setPcId()
    {
        LocalStore.InitAll();
        var code = LocalStore.GetStringValue(LocalName.onlyOneCode);
        if (!code.Contains(CodeMark))
        {
            var device = Device.Model + Device.Os + Device.Processor + DataManager.Instance.randString();
            // The first four bytes of the hash, lowest first, become a number from 0 to
            // 4294967295: bytes 1, 2, 0, 0 give 513. The random part makes the result differ from
            // call to call, so it has to be stored or the device would get a new name at each
            // start.
            code = BinaryPrimitives.ReadUInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(device))) + CodeMark;
            LocalStore.SetStringValue(LocalName.onlyOneCode, code);
        }

        // It is also the name of a guest's account, so it is never logged.
        Role.pcId = code + Device.Id + "_ANDROID";
        Log.Info("pcid: set");
    }

    private static void Show(float progress, TextId text) =>
        GameUIManager.Instance.GetUI<UIVersionUpdaterScreen>()?.SetDownloadInfo(progress, LanguageUtil.GetLanguageMsgByID(text));

    /// <summary>One step of the bar; it rests for half a second before its end.</summary>
    private bool Advance()
    {
        loadProgress += 0.01f;
        // While resting, the bar isn't redrawn and keeps its last value. loadProgress goes on
        // growing past 0.99, which does no harm because the finished bar is shown as exactly 1.
        if (loadProgress >= 0.99f && fakeProgress < 0.5f)
        {
            fakeProgress += Clock.Delta;
            return false;
        }

        var isDone = loadProgress >= 0.99f;
        Show(isDone ? 1 : loadProgress, TextId.LoadingMap);
        return isDone;
    }

    private static void Compalte()
    {
        MessageDispatch.CreateInstance();
        NetHepler.CreateInstance();
        GameUIManager.Instance.OpenUI<UIRollTipMsgBoxScreen>();
        GameUIManager.Instance.CloseUI<UIVersionUpdaterScreen>();
        // Comes last, once the message and network helpers exist and the window with the bar is
        // closed, because Login starts its own work on entering.
        StateMachine.Instance.ChangeState<Login>();
    }
}
