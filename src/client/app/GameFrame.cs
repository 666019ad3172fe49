/*
 * Sets up the managers once in Init, which also hooks the pause and quit handlers to the
 * application. From then on the frame callbacks do the work: time, queued tasks, the state
 * machine, bundles and role views are stepped in that order, and after the frame keys and touches
 * go out as events. Announcements run beside this on a timer that sets itself anew. Quitting takes
 * the managers down again.
 */
namespace Client;

/// <summary>Drives the client: what is stepped in a frame and in which order, what a long pause and the end do.</summary>
public partial class GameFrame : SingletonMono<GameFrame>
{
    public const float AnnounceSeconds = 7200;
    private const float LongestPause = 60;

    /// <summary>
    /// Enum.GetValues builds a new array at each call, so the list is kept rather than made again
    /// in every frame with a key held.
    /// </summary>
    private static readonly Key[] _keys = Enum.GetValues<Key>();
    private Scheduler? m_Scheduler;

    /// <summary>When the client was paused, in real seconds; 0 while it runs.</summary>
    public float pauseTime;

    public override void Init()
    {
        // Configurations that have been read already are kept.
        if (!Common.m_Configs.IsRead)
            Common.InitConfigsData(shipped: true);
        Log.Enabled = true;
        InitAppVersion();
        GameMusicMgr.CreateInstance();
        InitUI();
        InitAnncounce(AnnounceSeconds);
        App.Paused.Add(OnPaused);
        App.Quitting.Add(OnQuit);
    }

    public void InitAppVersion() => AppVersion = Device.Version;

    public void InitUI()
    {
        GameUIManager.CreateInstance();
        HUDManager.CreateInstance();
        RoleUIMgr.CreateInstance();
        BattleUIMgr.CreateInstance();
    }

    /// <summary>Announces something at random after some seconds, and goes on so.</summary>
    public void InitAnncounce(float delay)
    {
        // The waiting timer is dropped first, so that a second call moves the announcement instead
        // of starting another chain.
        m_Scheduler?.StopScheduler();
        m_Scheduler = Scheduler.DaleyScheduler(delay, AnncounceHandle);
    }

    public void AnncounceHandle()
    {
        // Not by whoever shows it: at the login nobody does.
        InitAnncounce(AnnounceSeconds);
        // Null or empty text only skips this turn, as the next one is already set.
        if (DataManager.Instance.getRanAnnounceStr() is { Length: > 0 } text)
            EventManager.OnAnnounceRand.BroadcastMessage(text);
    }

    protected override void OnFrame()
    {
        TimeUtil.Instance.FlowTime();
        TaskQueue.Instance.Dispatch();
        StateMachine.Instance.Update();
        Common.m_AssetBundleMgr.Update();
        RoleUIMgr.Instance.UpdateEx();
    }

    protected override void OnFixedStep()
    {
        Common.m_AssetBundleMgr.CheckFreeCharAssetBundle();
        RoleUIMgr.Instance.FixUpdateEx();
    }

    protected override void OnAfterFrame()
    {
        if (Keys.AnyHeld)
        {
            foreach (var key in _keys)
            {
                if (Keys.Down(key))
                    EventManager.OnKeyDown.BroadcastMessage(key);
                else if (Keys.Up(key))
                    EventManager.OnKeyUp.BroadcastMessage(key);
            }
        }

        for (var i = 0; i < Pointer.Touches.Count; i++)
        {
            var touch = Pointer.Touches[i];
            // Any other phase gives null, and nothing is sent for that touch.
            var heard = touch.Phase switch
            {
                TouchPhase.Began => EventManager.OnMouseDown,
                TouchPhase.Ended => EventManager.OnMouseUp,
                TouchPhase.Moved => EventManager.OnMouseMove,
                _ => null,
            };
            heard?.BroadcastMessage(i, touch.Position);
        }
    }

    private void OnPaused(bool paused)
    {
        var now = (float)Clock.Now;
        // Paused at 100 and resumed at 150, the roles stay; resumed at 170, the 70 seconds exceed
        // the limit and lead to the logout. With no role logged in, no pause does.
        if (!paused && Role.hadLoginRid.Count > 0 && now - pauseTime > LongestPause)
        {
            StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(true));
            // Whoever wakes the computer may still have to unlock it: a tip would be gone by then.
            Note(Text(TextId.PausedTooLong));
        }

        // Set only after the test above, which still needs the moment at which the pause began.
        pauseTime = paused ? now : 0;
    }

    /// <summary>
    /// The order matters: what shows or handles things goes before the atlases, and bundles are
    /// closed last, when their users have been taken down.
    /// </summary>
    private static void OnQuit()
    {
        DownloadManager.Instance.Release();
        BattleRolePoolMange.DestroyInstance();
        BattleUIMgr.DestroyInstance();
        RoleUIMgr.DestroyInstance();
        GameUIManager.DestroyInstance();
        GameMainHandler.DestroyInstance();
        BattleHandler.DestroyInstance();
        ItemAtlasManager.DestroyInstance();
        NpcAtlasManager.DestroyInstance();
        MapAtlasManager.DestroyInstance();
        Common.m_ThreadPoolMgr.ExitAllThread();
        Common.m_AssetBundleMgr.Clear();
        AssetsBundleManager.DestroyInstance();
        EventManager.ClearAllEvent();
        RoleCharImageMgr.DestroyInstance();
        Bundle.CloseAll();
        Bundle.FreeUnused();
    }
}
