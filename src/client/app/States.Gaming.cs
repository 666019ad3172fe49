namespace Client;

/// <summary>The role stands on its map.</summary>
public partial class Gaming() : GameState(EStateConst.Gaming)
{
    private const float ReleaseAfter = 5, Widest = 2;

    private readonly MapLogic m_MapLogic = Singleton<MapLogic>.Instance;
    private bool _looksForBattle;
    private RoleNormalEvent? _pointed;

    public override void OnEnter(StateEvent? data)
    {
        Log.Info("Gaming OnEnter");
        EventManager.OnGaming.BroadcastMessage(true);
        GameMainHandler.CreateInstance();
        BattleUIMgr.Instance.SetBattleUICanvas(false);
        RoleUIMgr.Instance.SetRoleUICanvas(true);
        LocalStore.FillMissing();
        LocalStore.SetStringValue(LocalName.LastRole, $"{Role.realCurLoginRid}");
        UITool.ShowMainScene();
        GameUIManager.Instance.OpenUI<UIRollTipsRadioScreen>();
        Scheduler.DaleyScheduler(1, EndLoading);
        CameraMgr.Instance.SwicthMode(Singleton<MainLogic>.Instance.isOpenMiniMap ? CameraMode.MiniMap : CameraMode.Main);
        CameraMgr.Instance.ResetCameraOrthographicSize(0, -1, 0);
        Clock.Scale = Common.m_Configs.GetConfig().normalSpeed;
        WeatherSystem.Instance.SetEnable(true);
        WeatherSystem.Instance.SetSystemSunType();
        RoleView.Restore();
    }

    /// <summary>The login's windows and what reading left behind go: at once, which takes a frame or two, and again when the map's
    /// surroundings have come. By then somebody may be walking.</summary>
    private static void EndLoading()
    {
        if (StateMachine.Instance.PreviousState is not LoginGame && GameUIManager.Instance.GetUI<UILoadingScreen>() == null)
            return;
        MapBgAtlasManager.Instance.ClearAllSpriteAtlas();
        Bundle.FreeUnused();
        Scheduler.DaleyScheduler(0, Singleton<MainLogic>.Instance.Uncover);    // in a frame of its own, for it draws the whole town
        Scheduler.DaleyScheduler(ReleaseAfter, () => Bundle.FreeUnused(atOnce: false));
    }

    /// <summary>Asks for the battle that the role is in, or watches. One that has just begun comes by itself until then.</summary>
    internal void LookForBattle() => _looksForBattle = true;

    public override void OnExecute(StateEvent? data)
    {
        var role = Singleton<Role>.Instance.roleAttr;
        if (_looksForBattle && role is { fastBattleFlg: false, status: (long)RoleStatus.BATTLE } or { status: (long)RoleStatus.WATCH })
            ClientSendProtocolMsg.SendBattleAllInfo(role.rid, 0);
        _looksForBattle = false;
        LocalStore.WarnIfUnsaved();
        Light(Pointed());
        Singleton<MainLogic>.Instance.m_MainRoleScript?.Talk.With(UITool.Met);
        SwitchRole.UpdateSwitchRoleUI();
        if (!CheckSelectRole())
            CheckSelectTile();
        if (Tapped(CameraMgr.Instance.TileCamera, (camera, _) => Mouse.IsRightButtonUp(camera)) is { } at)
            ChangeMainRoleDir(CellOf(at));
    }

    /// <summary>Looks at a point of the map without going there.</summary>
    public void ChangeMainRoleDir(Vector2 at)
    {
        if (Singleton<MainLogic>.Instance.m_MainRoleScript is not { m_IsInit: true, Walk: { IsUnderWay: false } walk } figure || !MayWalk)
            return;
        var dir = Singleton<BattleLogic>.Instance.GetDirWithPos(new(walk.At, 0), new(MathF.Round(at.X), MathF.Round(at.Y), 0), false);
        if (dir == DirEnum.MAX || (long)dir == figure.m_Role.roleAttr.dir)
            return;
        figure.Face(dir);
        ClientSendProtocolMsg.SendRoleDirChange((long)dir, figure.m_Role.roleAttr.rid);
    }

    private void Light(RoleNormalEvent? figure)
    {
        if (figure == _pointed)
            return;
        _pointed?.Light(false);
        _pointed = figure;
        figure?.Light(true);
    }

    /// <summary>The foremost of those under the mouse.</summary>
    private static RoleNormalEvent? Pointed()
    {
        if (!Pointer.IsOverWorld || CameraMgr.Instance.ObjCamera is not { } camera || !camera.Alive())
            return null;
        var (at, first) = (camera.ToWorld(Pointer.Position), (RoleNormalEvent?)null);
        foreach (var role in AOIHandler.Instance.m_OtherRoleScriptMaps.Values)
            if (Math.Abs(role.m_PrivotRolePos.X - at.X) < Widest && (first == null || role.Depth.Order > first.Depth.Order)
                && role.Alive() && role.IsSeenAt(new(at.X, at.Y)) && !role.isHideRoleImage())
                first = role;
        return first;
    }

    public override void OnExit(StateEvent? data)
    {
        Light(null);
        EventManager.OnGaming.BroadcastMessage(false);
        // Whoever a fight interrupts goes on talking afterwards.
        var me = Singleton<Role>.Instance;
        if (me.roleAttr.status == (long)RoleStatus.BATTLE && UITool.Met is > 0 and var person)
            me.waitRid = person;
        // A role may also be made during the game.
        UIRegister.Instance.CloseUI([EUIType.Game, EUIType.Login]);
    }

    /// <summary>Whether somebody was meant, and not the ground behind him.</summary>
    public bool CheckSelectRole() => Tapped(CameraMgr.Instance.ObjCamera, Mouse.IsLeftButtonUp) is { } at && SelectRole(at);

    public void CheckSelectTile()
    {
        if (Tapped(CameraMgr.Instance.TileCamera, Mouse.IsLeftButtonDown) is { } at)
            SelectTile(CellOf(at));
    }

    public void CheckSelectAllPos(Vector2 at)
    {
        if (m_MapLogic.m_CurMapInfo?.isSelfNPCMode == true && MayWalk)
            m_MapLogic.MoveRoleBySelfNPCMod(new(at, 0));
    }

    private bool SelectRole(Vector3 at)
    {
        var (point, cell) = (new Vector2(at.X, at.Y), CellOf(at));
        var others = AOIHandler.Instance.m_OtherRoleScriptMaps.Values.Where(role => role.Alive() && !role.isHideRoleImage()).ToList();
        var seen = others.FindAll(role => role.IsSeenAt(point));
        if (seen.Count == 0)
            seen = others.FindAll(role => role.Marks.IsAt(point));         // whoever stands behind one comes first
        EventManager.OnShowSelectRole.BroadcastMessage(others.FindAll(role => Vector2.Distance(role.m_curPos, cell) < 1).Union(seen)
            .ToDictionary(role => role.Node, _ => true));
        return seen.Count > 0;
    }

    /// <summary>The nearest of the cells that a tap may mean.</summary>
    private void SelectTile(Vector2 at)
    {
        var tile = m_MapLogic.m_TileGameObject.Values.SelectMany(column => column.Values)
            .Select(t => (Tile: t, Away: Vector2.Distance(new(t.m_Pos.X, t.m_Pos.Y), at))).Where(t => t.Away < 1)
            .OrderBy(t => t.Away).FirstOrDefault().Tile;
        if (tile == null)
            CheckSelectAllPos(at);
        else if (MayWalk)
            tile.MoveRole(true);
        else if (Singleton<Role>.Instance.roleAttr is { status: (long)RoleStatus.BATTLE, fastBattleFlg: true })
            Tip(Text(TextId.NotWhileInBattle), inChat: false);             // the battle isn't shown
    }

    private static bool MayWalk => Singleton<Role>.Instance is { isTransfering: false, roleAttr.status: 0 };

    private Vector2 CellOf(Vector3 at)
    {
        var cell = m_MapLogic.WorldToMap(at);
        return new(cell.X, cell.Y);
    }

    private static Vector3? Tapped(Camera? camera, Func<Camera, bool, Vector3> pick) =>
        camera.Alive() && pick(camera, false) is var at && !Mouse.IsNone(at) ? at : null;
}
