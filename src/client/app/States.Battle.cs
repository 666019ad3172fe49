/*
 * Switches the client from the map to a battle and back. OnEnter opens the battle window and
 * canvas, creates the battle singletons and hands over to InitBattle; OnExecute then drives
 * BattleSeqEvent, and OnExit closes the window before BattleEnd takes the scene down. InitBattle
 * and BattleEnd are static and keep nothing in this class, and the replay state calls them too,
 * giving BattleEnd a different event to raise.
 */
namespace Client;

/// <summary>A battle is shown in place of the map.</summary>
public partial class Battle() : GameState(EStateConst.Battle)
{
    private const int BattlesPerSweep = 50;

    public override void OnEnter(StateEvent? data)
    {
        Log.Info("Battle OnEnter");
        EventManager.OnBattle.BroadcastMessage(true);
        GameUIManager.Instance.OpenUI<UIBattleHomeScreen>(new UIBattleHomeScreenParam(BattleScene.Instance.isWatchBattle
            ? EUIBattleMode.OnLineWatch : EUIBattleMode.Battle));
        BattleUIMgr.Instance.SetBattleUICanvas(true);
        RoleUIMgr.Instance.SetRoleUICanvas(false);
        UIBattleAtcManager.Instance.InitBattleWeaponMgr();
        BattleHandler.CreateInstance();
        BattleEnchantMgr.CreateInstance();
        UITool.HideMainScene();
        InitBattle();
        // Counted here and not in InitBattle, so a replay, which calls InitBattle itself, brings
        // the sweep in OnExit no nearer.
        BattleLogic.BattleCount++;
    }

    public override void OnExecute(StateEvent? data) => BattleSeqEvent.Instance.Update();

    public override void OnExit(StateEvent? data)
    {
        Log.Info("Battle OnExit");
        EventManager.OnBattle.BroadcastMessage(false);
        UIRegister.Instance.CloseUI(EUIType.Battle);
        BattleEnd(EventManager.OnEndBattle);
        // At a count of 49 the exit ends here; at 50 the count goes back to 0 and unused bundles
        // are freed.
        if (BattleLogic.BattleCount < BattlesPerSweep)
            return;
        BattleLogic.BattleCount = 0;
        Bundle.FreeUnused(atOnce: false);
    }

    /// <summary>The map gives way to a battle, one of the player's own or a recorded one.</summary>
    internal static void InitBattle()
    {
        // Has to precede the loop at the end of this method, which starts coroutines under the
        // same work type: clearing later would stop them.
        CoroutineMgr.Instance.ClearCoroutines(EWorkType.Battle);
        if (Singleton<MainLogic>.Instance.m_MainRoleScript is { } figure && figure.Alive())
        {
            figure.CancleMove(true, false);
            figure.CanCleNavigate(true);
        }

        GameUIManager.Instance.CloseUI<UINavigateScreen>();
        RoleUIMgr.Instance.HideRoadTip(0);
        var role = Singleton<Role>.Instance;
        role.roleBattlePos = -1;
        CameraMgr.Instance.SwicthMode(CameraMode.Battle);
        CameraMgr.Instance.ExtendCamera();
        Sound.PlayImpl(SoundEnum.BATTLE_BEGIN);
        PoolManager.Instance.ClearGoPool();
        GameMusicMgr.Instance.PlayMapBGM(false, -1);
        GameMusicMgr.Instance.PlayBattleBGM(true);
        AOIHandler.Instance.ClearAllOtherRoles(true, true);
        foreach (var mark in HitMarks.OfBlows)
            CoroutineMgr.Instance.StartCoroutine(EWorkType.Battle, RoleCharImageMgr.Instance.Prepare(mark, BattleUIMgr.Instance.Node));
    }

    /// <summary>The other way round.</summary>
    internal static void BattleEnd(FEvent<long> told)
    {
        // Raised before the reset and the DestroyInstance calls below, so a listener that runs at
        // once still finds the battle in place.
        told.BroadcastMessage(0);
        BattleScene.Instance.Reset();
        var main = Singleton<MainLogic>.Instance;
        CameraMgr.Instance.SwicthMode(CameraMode.Main);
        // The mode is Main either way; whether the small camera shows follows the flag kept in
        // MainLogic.
        CameraMgr.Instance.MiniCamera.SetActiveEx(main.isOpenMiniMap);
        CameraMgr.Instance.ExtendCamera();
        BattleEffectMgr.Instance.ClearAll();
        BattleUIMgr.Instance.ClearAll();
        Singleton<BattleLogic>.Instance.CleanCoroutineList();

        main.RefreshMainRole();
        GameMusicMgr.Instance.PlayBattleBGM(false);
        GameMusicMgr.Instance.PlayMapBGM(true, -1);

        Common.m_GoManager.ReleaseParticle();
        BattleRolePoolMange.Instance.hideDamgeHealGo();
        Common.m_GoManager.recycleBattleMagicEffectGo(true);
        Common.m_GoManager.recycleBattleAruaEffectGo(true);
        Common.m_GoManager.recycleBattleBuffEffectGo(true);
        UITool.ShowHideUI(true);

        BattleHandler.DestroyInstance();
        BattleScene.DestroyInstance();
        BattleSeqEvent.DestroyInstance();
        BattleEnchantMgr.DestroyInstance();
        UIBattleAtcManager.DestroyInstance();
        BattleJinglingManager.DestroyInstance();
        // Ends what still runs for the battle, such as picture preparations begun in InitBattle.
        CoroutineMgr.Instance.ClearCoroutines(EWorkType.Battle);
    }
}
