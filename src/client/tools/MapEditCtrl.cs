/*
 * Connects the fields and buttons of the map editor to the MapEditEvent on the same node, which
 * does the editing itself. On each frame it also writes the player's place and the tile and
 * building found there.
 */
namespace Client;

/// <summary>The fields and buttons of the map editor. What is typed counts at once.</summary>
public class MapEditCtrl : Component
{
    public TextField map, tile, building, x, y;
    public ButtonBase btnMap, btnTile, btnNoTile, btnBuilding, btnNoBuilding, btnWarp, btnSave, btnPicture;
    public Label txtPlace;

    protected override void OnStarted()
    {
        SpriteSlots.Bind(this);
        var editor = Node.Get<MapEditEvent>()!;
        map.Changed.Add(editor.MapEditEnd);
        tile.Changed.Add(editor.TileEditEnd);
        building.Changed.Add(editor.BuildingEditEnd);
        x.Changed.Add(editor.PointXEditEnd);
        y.Changed.Add(editor.PointYEditEnd);
        btnMap.Clicked.Add(editor.LoadMap);
        btnTile.Clicked.Add(editor.LoadTile);
        btnNoTile.Clicked.Add(editor.RemoveTile);
        btnBuilding.Clicked.Add(editor.LoadBuilding);
        btnNoBuilding.Clicked.Add(editor.RemoveBuilding);
        btnWarp.Clicked.Add(editor.WarpTo);
        btnSave.Clicked.Add(editor.Save);
        btnPicture.Clicked.Add(editor.Screenshot);
    }

    protected override void OnFrame()
    {
        // Until there is a map with both layers and a position, the label keeps its last text.
        if (Singleton<MapLogic>.Instance.m_CurMapInfo is not { mapTile: { } tiles, mapBuilding: { } buildings } shown
            || Singleton<Role>.Instance.roleAttr.nowPos is not { } at)
            return;
        var (column, row) = ((int)at.x, (int)at.y);
        // Guards the array reads below: on a map 50 wide, columns 0 to 49 count as inside.
        // Outside, only the map and the place are shown.
        var here = column >= 0 && row >= 0 && column < shown.width && row < shown.height;
        txtPlace.Text = $"{shown.mapId}: {column},{row}" + (here ? $"   {tiles[column, row]} / {buildings[column, row]}" : "");
    }
}
