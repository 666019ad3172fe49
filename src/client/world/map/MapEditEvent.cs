/*
 * Lets a developer load a map by number, move a figure over it and change the ground or building
 * of the cell where it stands. The EditEnd methods parse typed text into fields, which the
 * loading, removing and warping methods then use. LoadMap has to come first, since MapLogic
 * changes its record only if m_MapId is the loaded map. In each frame CheckRaycastHit looks for a
 * tapped tile and passes the tap on to it. Save and Screenshot write their files below the tool
 * folder through IsSaved.
 */
using System.Globalization;

namespace Client;

/// <summary>Edits maps cell by cell. The place of the editor's figure is the cursor.</summary>
public class MapEditEvent : Component
{
    public static bool m_EditMapMode;

    public long m_MapId;
    public int m_TileId, m_BuildingId, m_WarpX, m_WarpY;

    private readonly MapLogic m_MapLogic = Singleton<MapLogic>.Instance;
    private readonly MainLogic m_MainLogic = Singleton<MainLogic>.Instance;
    private readonly GoManager m_GoManager = Common.m_GoManager;
    /// <summary>
    /// Filled by CheckCamreRaycast and emptied by CheckRaycastHit within the same frame, so that a
    /// tap is handled once.
    /// </summary>
    private readonly List<MapTilePrefab> m_RaycastMapTileList = [];
    private Node? m_RoleGo;
    private Camera? m_TileCamera;

    private static Role m_MainRole => Singleton<Role>.Instance;

    /// <summary>
    /// Falls back to cell (0, 0) while the role has no place.
    /// </summary>
    private (int X, int Y) Cursor => m_MainRole.roleAttr.nowPos is { } now ? ((int)now.x, (int)now.y) : default;

    public void MapEditEnd(string text) => m_MapId = Parse(text, m_MapId);
    public void TileEditEnd(string text) => m_TileId = (int)Parse(text, m_TileId);
    public void BuildingEditEnd(string text) => m_BuildingId = (int)Parse(text, m_BuildingId);
    public void PointXEditEnd(string text) => m_WarpX = (int)Parse(text, m_WarpX);
    public void PointYEditEnd(string text) => m_WarpY = (int)Parse(text, m_WarpY);

    public void LoadMap()
    {
        if (m_MapId < 1 || m_MapLogic.m_CurMapInfo?.mapId == m_MapId)
            return;
        if (!MapLogic.Has(m_MapId, 0, 0))
        {
            Tip(TextId.UnknownMap);
            return;
        }

        // The former figure returns to the pool before another is taken, or it would stay behind
        // in the scene.
        if (m_RoleGo.Alive())
            m_GoManager.PushGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, m_RoleGo);

        // The figure is initialised from this role below, so map, place and image must be in the
        // record by then.
        var role = m_MainRole.roleAttr;
        role.map = m_MapId;
        role.nowPos = new() { x = 0, y = 0 };
        role.imageId = RoleShowImageInfo.FirstAnimated;
        m_RoleGo = m_GoManager.PopGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, m_GoManager.PopRoleCallback, "Role");
        m_MapLogic.ReadMapInfo((int)m_MapId, 0, 0);
        if (m_RoleGo?.Get<RoleNormalEvent>() is not { } figure)
            return;
        figure.Init(m_MainRole);
        (m_MainLogic.m_MainRoleGo, m_MainLogic.m_MainRoleScript) = (m_RoleGo, figure);
        m_MainLogic.MoveCamera(m_RoleGo);
    }

    public void LoadTile()
    {
        // Zero would mean an empty cell; that is left to RemoveTile.
        if (m_TileId > 0)
            m_MapLogic.SetMapTile(m_MapId, Cursor.X, Cursor.Y, m_TileId);
    }

    public void LoadBuilding()
    {
        if (m_BuildingId > 0)
            m_MapLogic.SetMapBuilding(m_MapId, Cursor.X, Cursor.Y, m_BuildingId);
    }

    public void RemoveTile() => m_MapLogic.RemoveMapTile(m_MapId, Cursor.X, Cursor.Y);
    public void RemoveBuilding() => m_MapLogic.RemoveMapBuilding(m_MapId, Cursor.X, Cursor.Y);
    public void WarpTo() => MoveRole(m_WarpX, m_WarpY);

    /// <summary>The map follows the figure.</summary>
    public void MoveRole(long x, long y)
    {
        // Cells count from zero: on a map 50 wide, x = 49 is accepted and x = 50 gives the tip.
        if (m_MapLogic.m_CurMapInfo is not { } map || x < 0 || y < 0 || x >= map.width || y >= map.height)
        {
            Tip(TextId.NoSuchPlace);
            return;
        }

        m_MainRole.roleAttr.nowPos = new() { x = x, y = y };
        m_RoleGo?.Get<RoleNormalEvent>()?.InitRolePos();
    }

    public void Save()
    {
        // The file gets the number of the loaded map, not the typed one, because Write packs the
        // cells of m_CurMapInfo.
        if (m_MapId <= 0 || m_MapLogic.m_CurMapInfo is not { mapTile: not null } map)
            return;
        if (IsSaved(Path.Combine("MapData", map.mapId + ".txt"), m_MapLogic.Write()))
            Tip(TextId.MapSaved, map.mapId);
    }

    public void Screenshot()
    {
        // Runs on the camera's node, because StartScreenshot switches the node of this component
        // off.
        var host = Scenes.Find("MainCamera");
        (host?.Get<CoroutineEvent>() ?? host?.Add<CoroutineEvent>())?.Run(StartScreenshot());
    }

    public IEnumerator StartScreenshot()
    {
        var windows = GameUIManager.Instance.uiCanvas;
        m_RoleGo.SetActiveEx(false);
        windows.SetActiveEx(false);
        Node.Active = false;
        // The hidden windows and figure need a new frame to vanish, and the screen is read only
        // once that frame is drawn.
        yield return null;
        yield return Wait.EndOfFrame;
        // The wide colons are deliberate: Windows forbids the ordinary colon in file names.
        var name = DateTime.Now.ToString("yyyy-MM-dd_HH：mm：ss", CultureInfo.InvariantCulture) + ".jpg";
        var picture = Bitmap.Screen().ToPng();
        yield return null;
        yield return null;
        Node.Active = true;
        windows.SetActiveEx(true);
        m_RoleGo.SetActiveEx(true);
        IsSaved(Path.Combine("Texture", "MapBg", name), picture);
    }

    /// <summary>If not, the maker reads why, and can try again.</summary>
    private static bool IsSaved(string name, byte[] content)
    {
        var path = Path.Combine(Device.ToolFolder, "Assets", name);
        // Only failures of the disk or of access rights become a tip; any other exception goes on
        // to the caller.
        try
        {
            FileTool.Replace(path, content);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Tip(TextId.CannotWriteUpdate, path);
            return false;
        }
    }

    public IEnumerator LoadAssert()
    {
        // One bundle per frame spreads the work, and the copied list keeps the loop valid if the
        // dictionary changes between frames. The atlas follows after the last bundle.
        foreach (var type in Common.m_AssetBundleMgr.m_PrefabNames.Keys.ToList())
        {
            Common.m_AssetBundleMgr.GetAssetBundle(type);
            yield return null;
        }

        Common.m_AssetBundleMgr.LoadAtlasPrefab();
    }

    public void CheckRaycastHit()
    {
        if (m_TileCamera == null)
            return;
        CheckCamreRaycast(m_TileCamera, false, false);
        if (m_RaycastMapTileList is [var first, ..])
            first.MoveRole(false);
        m_RaycastMapTileList.Clear();
    }

    /// <summary>Notes the ground that was just tapped.</summary>
    public void CheckCamreRaycast(Camera camera, bool noUICheck, bool onlyUIRole)
    {
        var at = Mouse.IsLeftButtonUp(camera, noUICheck);
        if (Mouse.IsNone(at) || onlyUIRole)
            return;
        var cell = m_MapLogic.WorldToMap(at);
        // Whole numbers are the middles of cells, so rounding finds the nearest: (3.4, 6.7)
        // becomes cell (3, 7). A cell without a tile adds nothing.
        if (m_MapLogic.m_TileGameObject.GetValueOrDefault((int)MathF.Round(cell.X))?.GetValueOrDefault((int)MathF.Round(cell.Y))
            is { } tile)
            m_RaycastMapTileList.Add(tile);
    }

    protected override void OnCreated()
    {
        Common.InitConfigsData(true);
        Common.m_AssetBundleMgr.Init(false);
        m_EditMapMode = true;
        m_TileCamera = Scenes.Find("TileCamera")?.Get<Camera>();
    }

    protected override void OnStarted() => Run(LoadAssert());
    protected override void OnFrame() => CheckRaycastHit();

    /// <summary>
    /// Empty or unreadable text keeps the former value: with 12 before, "" and "1x" both leave 12,
    /// and only "1x" is logged. A leading sign is allowed, so callers check the range.
    /// </summary>
    private static long Parse(string text, long before)
    {
        if (text.Length == 0)
            return before;
        if (long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number))
            return number;
        Log.Error($"{text} is no number");
        return before;
    }
}
