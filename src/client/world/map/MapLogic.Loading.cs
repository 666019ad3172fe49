namespace Client;

// From the role's record to the first cells of its map.
public partial class MapLogic
{
    private const float FoldSeconds = 0.6f, UnloadDelay = 10;

    private List<Sprite> _skillIcons = [];                                 // kept, so that they are decoded when a battle shows them

    public bool InitMapInfo(int roleMapId, int roleX, int roleY) => ReadMapInfo(roleMapId, roleX, roleY);

    /// <summary>Shows a map at once; without a number that of the current role.</summary>
    public bool ReadMapInfo(int roleMapId, int roleX, int roleY)
    {
        m_Scheduler?.StopScheduler();
        var (map, x, y) = RolePlace();
        if (roleMapId >= 1)
        {
            map = roleMapId;
            x = roleX;
            y = roleY;
            Log.Info($"{map}#{x}#{y}");
        }

        try
        {
            if (Decode(map) is not { } info)
                return false;
            ForgetMap(map);
            Show(info, x, y);
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            return false;
        }
    }

    /// <summary>Goes over to the map of the current role, behind a transition.</summary>
    public IEnumerator MapCreate(bool cleanSameMapRoleObj) => Change(cleanSameMapRoleObj, byTool: false);

    /// <summary>The same for developers: the whole map at once, and one may walk anywhere.</summary>
    public IEnumerator MapCreateByTool(bool cleanSameMapRoleObj) => Change(cleanSameMapRoleObj, byTool: true);

    public void UnloadCharAsset() => RoleCharImageMgr.Instance.UnloadCharAsset(noTime: true);

    private IEnumerator Change(bool cleanSameMapRoleObj, bool byTool)
    {
        var (map, x, y) = RolePlace();
        m_Scheduler?.StopScheduler();
        m_Scheduler = null;
        var cameras = CameraMgr.Instance;
        cameras.ExcessiveSceneSwitch(1);
        yield return WaitForSecondsCache.GetWaitForSeconds(FoldSeconds);
        cameras.ExcessiveSceneSwitch(2);
        yield return null;

        var main = Singleton<MainLogic>.Instance;
        main.m_MainRoleGo?.StopTween();
        if (main.m_MainRoleScript.Alive())
            main.m_MainRoleScript.CancleMove(false, false);

        // Read before the old map goes, so that a damaged file leaves something to stand on.
        if (Decode(map, byTool) is not { } info)
        {
            Fail(map);
            yield break;
        }

        if (m_LastMap != 0)
            yield return null;
        ForgetMap(map);
        if (byTool)
            m_OutTileCheck = Math.Max(info.width, info.height);
        Show(info, x, y);
        m_OutTileCheck = UsualMargin;
        main.OnDrawMainMapOKHandle(cleanSameMapRoleObj);
        cameras.ExcessiveSceneSwitch(3);
        m_Scheduler = Scheduler.DaleyScheduler(UnloadDelay, UnloadCharAsset);
        yield return null;
        Log.Info("加载地图成功!!");
    }

    /// <summary>The pictures that a battle on a map needs: of the pets there, of the own ones, and of a blow.</summary>
    private static List<long> OfBattles(int map)
    {
        var (config, role) = (Common.m_Configs, Singleton<Role>.Instance);
        var land = config.InTheOpen(map).Map;
        var met = config.Encount.Where(area => area.mapId == land).SelectMany(area => area.Groups).Select(area => area.Group).Distinct()
            .Select(group => config.GetGroupByID(group)).OfType<GroupDefine>().SelectMany(group => group.Pets).ToList();
        if (met.Count == 0)
            return [];
        return [.. met.Select(pet => config.GetMonsterByID(pet.Kind)?.imageId ?? 0L),
            .. role.petInfos.Values.Select(pet => pet.ShownImage), role.roleAttr.imageId, HitMarks.DefaultHitEffect];
    }

    private static void Fail(long map)
    {
        CameraMgr.Instance.ExcessiveSceneSwitch(3);
        UITool.ShowRollTipMsgBox(Text(TextId.MapDamaged, map), isSendToChat: false);
    }

    private static (int Map, int X, int Y) RolePlace()
    {
        var role = Singleton<Role>.Instance.roleAttr;
        return ((int)role.map, (int)(role.nowPos?.x ?? 0), (int)(role.nowPos?.y ?? 0));
    }

    private void ForgetMap(int next)
    {
        if (next != m_LastMap)
            m_npcWallList.Clear();
        m_readMapOk = false;
        if (m_LastMap != 0)
            Clear();
    }

    private void Show(MapInfo info, int x, int y)
    {
        m_CurMapInfo = info;
        m_TilePoint = new AStarPathNode[info.width, info.height];
        m_LastMap = info.mapId;
        FindVertex(x, y);
        InitMapMesh();
        ShowWater();
        CameraMgr.Instance.ShowMapBg(info.mapBg, true);
        App.Post(() => PrepareBattles(info));                              // this frame has enough to do
        m_readMapOk = true;
        EventManager.OnMapDrawOk.BroadcastMessage(m_LastMap);
    }

    private void PrepareBattles(MapInfo info)
    {
        if (OfBattles(info.mapId) is not [_, ..] pictures)
            return;
        MapAtlasManager.Instance.ExpectFightBg(info.fightBg);
        RoleCharImageMgr.Instance.Expect(pictures);
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Assets, AssetsBundleManager.Instance.LoadUIPrefabAsyc(
            EAssetsType.NewUI, UIAtlasManager.GetABName(UIConst.UIBattleHome), null));
        _skillIcons = [.. Singleton<Role>.Instance.roleAttr.skills.OrEmpty()
            .Select(skill => UITool.GetSkillSprite(Common.m_Configs.GetSkillByID(skill.skillId)?.skillIcon ?? "")).OfType<Sprite>()];
    }
}
