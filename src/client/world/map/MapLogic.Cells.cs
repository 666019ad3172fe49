/*
 * Builds and removes the nodes of single cells and keeps the walking grid m_TilePoint in step with
 * them. NewTile and NewBuilding take nodes from the pool and enter them in dictionaries keyed by
 * x, then y; DeleteTile and DeleteBuilding give them back. LoadBuilding goes through the cells
 * that a building covers, and Cover decides for each whether it can be passed. Cover looks up the
 * tiles and warp markers that NewTile has entered, so the ground of a cell should exist before its
 * building.
 */
namespace Client;

// Ground, buildings and warps of single cells, and what they mean for walking.
public partial class MapLogic
{
    private const int FirstPicture = 100, PlainTile = 100;

    /// <summary>Puts the ground of a cell into the scene; an empty one can be clicked but shows nothing.</summary>
    public bool NewTile(int x, int y, bool isEmpty)
    {
        if (m_isCleaning || !IsOnMap(x, y))
            return false;

        var id = m_CurMapInfo!.mapTile![x, y];
        // "And" binds first here: a cell is blank if the caller says so, or if its number is 0 in
        // isSelfNPCMode.
        var isBlank = isEmpty || id == 0 && m_CurMapInfo.isSelfNPCMode;
        if (!isBlank && id < FirstPicture || At(m_TileGameObject, x, y) != null)
            return false;
        if (m_GoManager.PopGameObject(AssetBundleEnum.MAP_TILE_PREFAB)?.Get<MapTilePrefab>() is not { } tile)
            return false;

        tile.Node.SetParent(GameObjectMgr.MapRoot);
        (tile.m_Pos, tile.m_MapId) = (new(x, y, 0), id);
        // Nodes from the pool may still carry the picture and state of their last cell.
        tile.ClearSprite();
        tile.WalkAble();
        Put(m_TileGameObject, x, y, tile);
        // Comes before the sprite, because LoadTileSprite keeps a warp cell open even where its
        // ground is not walkable.
        var isWarp = NewWarpPoint(x, y);
        if (isBlank)
            OffsetMapTile(tile, PlainTile, x, y);
        else
            LoadTileSprite(tile, id, x, y, isWarp);
        setNpcWall(m_LastMap, x, y);
        SetBanPos(x, y);
        return true;
    }

    public void LoadTileSprite(MapTilePrefab tile, int id, int x, int y, bool warpFlg)
    {
        if (m_MapMgr.GetMapImageInfo(id) is not { } row)
            return;

        OffsetMapTile(tile, id, x, y);
        tile.SetSprite(MapAtlasManager.Instance.GetMapTile(id));
        var isOpen = m_TilePoint != null && (row.walkable != 0 || warpFlg);
        if (isOpen)
            tile.WalkAble();
        else
            tile.UnWalkAble();
        // An entry that already exists is kept, so drawing the ground again does not undo what was
        // decided for the cell.
        if (m_TilePoint != null)
            m_TilePoint[x, y] ??= new(x, y, !isOpen);
    }

    public bool NewBuilding(int x, int y)
    {
        // Unseen holds cells whose building had no picture; skipping them avoids a new attempt
        // each time. Change removes a cell from it after an edit.
        if (m_isCleaning || !IsOnMap(x, y) || At(m_BuildingGameObject, x, y) != null || m_CurMapInfo!.Unseen.Contains((x, y)))
            return false;
        var id = m_CurMapInfo.mapBuilding![x, y];
        if (id is < FirstPicture or 14999 or 15999
            || m_GoManager.PopGameObject(AssetBundleEnum.MAP_BUILDING_PREFAB)?.Get<MapBuildingPrefab>() is not { } building)
            return false;

        building.Node.SetParent(GameObjectMgr.MapRoot);
        (building.m_Pos, building.m_MapId) = (new(x, y, 0), id);
        // LoadBuilding may return before it sets a sprite, so the old picture and any fading are
        // cleared here.
        building.m_SpriteRender.Sprite = null;
        building.SetTransparent(1);
        var row = m_MapMgr.GetMapImageInfo(id);
        if (row != null)
            (building.m_xland, building.m_yland) = (row.xland, row.yland);
        Put(m_BuildingGameObject, x, y, building);
        LoadBuilding(row, building, id, x, y);
        // Needs m_MapId and m_Pos, from which layer, collider and drawing order follow.
        building.SetOrder();
        return true;
    }

    public void LoadBuilding(MapOffsetDefine? row, MapBuildingPrefab building, int id, int x, int y)
    {
        if (row == null || m_TilePoint == null)
            return;

        OffsetMapBuilding(building, id, x, y);
        var pictures = MapAtlasManager.Instance;
        // Without a picture SetSprite parks the node out of sight, and the loop below starts each
        // column open, so an invisible building does not block by itself.
        var isMissing = !building.SetSprite(pictures.GetMapBuild(id), pictures.GetMapLight(id), pictures.GetMapWheel(id));
        if (isMissing)
            m_CurMapInfo!.Unseen.Add((x, y));

        // The land reaches up in x and down in y: 2 by 3 at (5, 8) covers x 5 to 6 and y 8 to 6.
        // If it is not walkable and a warp lies at (5, 7), then (5, 8) is closed, while (5, 7) and
        // (5, 6) are open unless an NPC or a ban closes them.
        for (var i = 0; i < row.xland; i++)
        {
            // What closes a cell closes those below it, until a warp opens them again.
            var isOpen = row.walkable != 0 || isMissing;
            for (var j = 0; j < row.yland; j++)
                isOpen = Cover(building, x + i, y - j, isOpen);
        }
    }

    /// <summary>
    /// With remove false the node goes to the pool but its entry stays, so the caller must drop the
    /// entry before the cell is filled again.
    /// </summary>
    public void DeleteTile(int x, int y, bool remove)
    {
        if (Take(m_TileGameObject, x, y, remove) is { } tile)
            m_GoManager.PushGameObject(AssetBundleEnum.MAP_TILE_PREFAB, tile.Node);
        DeleteWarpPoint(x, y);
    }

    public void DeleteBuilding(int x, int y, bool remove)
    {
        if (Take(m_BuildingGameObject, x, y, remove) is { } building)
            m_GoManager.PushGameObject(AssetBundleEnum.MAP_BUILDING_PREFAB, building.Node);
    }

    /// <summary>
    /// True means that the cell is a warp, even when no marker could be made for it.
    /// </summary>
    public bool NewWarpPoint(int x, int y)
    {
        if (!m_MapMgr.CheckWarpPoint(m_LastMap, x, y))
            return false;
        if (RoleUIMgr.Instance.InitWarpPoint(x, y) is { } marker)
        {
            marker.SetParent(GameObjectMgr.MapRoot);
            Put(m_WarpPointGameObject, x, y, marker);
        }

        return true;
    }

    public void DeleteWarpPoint(int x, int y)
    {
        if (Take(m_WarpPointGameObject, x, y, remove: true) != null)
            RoleUIMgr.Instance.HideWarpPoint(x, y);
    }

    /// <summary>A cell under a building; answers whether one can pass it.</summary>
    private bool Cover(MapBuildingPrefab building, int x, int y, bool isOpen)
    {
        // Beyond the edge nothing is changed, and the state passes on to the next cell of the
        // column.
        if (!IsOnMap(x, y))
            return isOpen;

        // A warp opens a closed cell, but an NPC or a ban closes it in either case.
        isOpen = (isOpen || At(m_WarpPointGameObject, x, y) != null) && !checkIsNpcPoint(x, y) && !CheckBanPos(x, y);
        SetWall(x, y, !isOpen);
        if (isOpen || building.isTileBuilding())
            At(m_TileGameObject, x, y)?.WalkAble();
        return isOpen;
    }

    private bool IsOnMap(int x, int y) => m_CurMapInfo is { mapTile: not null } map && x >= 0 && y >= 0 && x < map.width && y < map.height;

    private static T? At<T>(Dictionary<int, Dictionary<int, T>> cells, int x, int y) where T : class =>
        cells.TryGetValue(x, out var column) && column.TryGetValue(y, out var found) ? found : null;

    private static void Put<T>(Dictionary<int, Dictionary<int, T>> cells, int x, int y, T made)
    {
        if (!cells.TryGetValue(x, out var column))
            cells[x] = column = [];
        column[y] = made;
    }

    private static T? Take<T>(Dictionary<int, Dictionary<int, T>> cells, int x, int y, bool remove) where T : class
    {
        if (!cells.TryGetValue(x, out var column) || !column.TryGetValue(y, out var found))
            return null;
        if (!remove)
            return found;
        column.Remove(y);
        // Empty columns go too, so each column left by Put and Take holds at least one cell.
        if (column.Count == 0)
            cells.Remove(x);
        return found;
    }
}
