namespace Client;

/// <summary>The map that is shown. Only the cells round the player's figure exist as objects.</summary>
public partial class MapLogic
{
    /// <summary>Clean-ups since the last full collection of memory.</summary>
    public static int m_GCTimes;

    /// <summary>Cells beyond half a screen that are kept on every side.</summary>
    public static int m_OutTileCheck = UsualMargin;

    /// <summary>Half the side of the square in which figures look for their way.</summary>
    public static int m_SearchSize = 30;

    private const int UsualMargin = 30;

    public readonly MapMgr m_MapMgr = Singleton<MapMgr>.Instance;
    public readonly Dictionary<int, Dictionary<int, MapTilePrefab>> m_TileGameObject = [];
    public readonly Dictionary<int, Dictionary<int, MapBuildingPrefab>> m_BuildingGameObject = [];
    public readonly Dictionary<int, Dictionary<int, Node>> m_WarpPointGameObject = [];

    /// <summary>Cells on which people stand: their y values by x.</summary>
    public readonly Dictionary<long, List<long>> m_npcWallList = [];

    public MapInfo? m_CurMapInfo;

    /// <summary>Where figures can walk; a cell has no node until something was built on it.</summary>
    public AStarPathNode?[,]? m_TilePoint;

    public int m_LastMap;
    public bool m_readMapOk, m_isCleaning;

    private readonly GoManager m_GoManager = Common.m_GoManager;
    private Scheduler? m_Scheduler;
    private Node? _water;

    private bool _isWaterOld;

    /// <summary>Whether drops fall on the water.</summary>
    internal bool IsRaining
    {
        get;
        set
        {
            if (field != value)
                Water.LetRain(_water, field = value);
        }
    }

    /// <summary>A map as its file and its rows describe it.</summary>
    public class MapInfo
    {
        public readonly Dictionary<int, List<int>> banPosList = [];
        public int mapId, width, height, mapBg, fightBg;
        public int MinX, MinY, MaxX, MaxY;
        public string mapName = "", mapTxName = "";
        public int[,]? mapTile, mapBuilding;
        public bool isSelfNPCMode, isBanSpeedUp;

        /// <summary>Buildings whose picture is missing; the map's numbers stay as they are, for the editor saves them.</summary>
        internal readonly HashSet<(int X, int Y)> Unseen = [];
    }

    public bool isManorFightMap(long map) => Common.m_Configs.GetConfig().manorFightMap?.Any(m => m.map == map) == true;
    public bool isRandomPkMap(long map) => map == Common.m_Configs.GetConfig().randomPkMap;

    /// <summary>Removes the whole scene of the map.</summary>
    public void Clear()
    {
        m_isCleaning = true;
        UIRegister.Instance.CloseUI(EUIType.Game);
        foreach (var (x, column) in m_TileGameObject)
        {
            foreach (var y in column.Keys)
                DeleteTile(x, y, false);
        }

        foreach (var (x, column) in m_BuildingGameObject)
        {
            foreach (var y in column.Keys)
                DeleteBuilding(x, y, false);
        }

        if (m_CurMapInfo is { } map)
        {
            map.banPosList.Clear();
            (map.mapTile, map.mapBuilding) = (null, null);
        }

        _water?.Destroy();
        _water = null;
        RoleUIMgr.Instance.ClearAllWarpPoint();
        UIRoleAgenter.Instance.HideAllUIRole();
        m_WarpPointGameObject.Clear();
        m_TileGameObject.Clear();
        m_BuildingGameObject.Clear();
        m_TilePoint = null;
        _skillIcons = [];
        m_LastMap = 0;
        m_readMapOk = false;
        Common.m_AssetBundleMgr.Clear();
        m_isCleaning = false;
    }

    /// <summary>Shows the map again after a battle, or hides it for one that has a picture of its own behind it.</summary>
    public void ShowMapBuildWarp(bool flag)
    {
        var cameras = CameraMgr.Instance;
        if (m_CurMapInfo is { } map)
        {
            if (flag)
            {
                SetCellsActive(true);
                cameras.ShowFightBg(map.fightBg, false);
                cameras.ShowMapBg(map.mapBg, true);
            }
            else if (map.fightBg != 0)
            {
                var picture = Singleton<BattleLogic>.Instance.getBattleMapId();
                Log.Info("battleMap:" + picture);
                cameras.ShowFightBg(picture < 1 ? map.fightBg : picture, true);
                // A first start may still be drawing it: until then they fight on the map.
                if (cameras.m_fightBg is { Sprite: { IsComing: true } field })
                    field.WhenHere(() => SetCellsActive(!cameras.m_fightBg.Node.Active));
                else
                    SetCellsActive(false);
            }
        }

        foreach (var marker in m_WarpPointGameObject.Values.SelectMany(column => column.Values))
            marker.SetActiveEx(flag);
    }

    private void ShowWater()
    {
        _isWaterOld = false;
        _water?.Destroy();
        _water = m_CurMapInfo is { mapTile: not null } map ? Water.Of(map) : null;
        Water.LetRain(_water, IsRaining);
    }

    private void SetCellsActive(bool active)
    {
        foreach (var building in m_BuildingGameObject.Values.SelectMany(column => column.Values))
            building.SetActiveEx(active);
        foreach (var tile in m_TileGameObject.Values.SelectMany(column => column.Values))
            tile.SetActiveEx(active);
        _water.SetActiveEx(active);
    }

    /// <summary>A tap on a map on which one may walk anywhere.</summary>
    public void MoveRoleBySelfNPCMod(Vector3 pos)
    {
        var role = Singleton<Role>.Instance;
        if (role.roleAttr.IsTeamMember() || role.forbidWalk || role.roleAttr.status == (long)RoleStatus.BATTLE || Common.EnterUI()
            || m_CurMapInfo is not { isSelfNPCMode: true })
            return;
        Log.Info($"{pos}");
        Singleton<MainLogic>.Instance.m_MainRoleScript?.ChangePos(pos);
    }
}
