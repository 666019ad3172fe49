/*
 * Writes an update bundle with a soil table and a picture of ripples, has the map logic read maps,
 * and counts the sprites on the Water layer before and after.
 */
using Art;
using Content;

namespace Tests;

public class WaterTests
{
    [Fact]
    public void WaterMovesWhereverAMapHasAny()
    {
        using var game = new Rig();
        var file = Common.GetAssetBundleUpdatePath("mapwater.assetbundle");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        Bundle.Write(file, AssetBundleMgr.offsetValue, [("soils.txt", Tiles.Wet()), ("ripples.png", new Bitmap(4, 4).ToPng())]);
        var map = Singleton<MapLogic>.Instance;

        Assert.True(map.ReadMapInfo(101, 15, 16));
        // The count holds for this map and place only, so both are read again before one tile
        // becomes water on all four corners.
        var before = Parts();
        Assert.True(before > 100);
        Assert.True(map.ReadMapInfo(1005, 20, 20));                        // has the ground of another one
        Assert.True(Parts() > 100);
        Assert.True(map.ReadMapInfo(101, 15, 16));
        map.SetMapTile(101, 15, 16, Tiles.Id([Soil.Water, Soil.Water, Soil.Water, Soil.Water], 15, 16));
        game.Frames(1);
        Assert.True(Parts() > before);

        static int Parts() => Scenes.All<SpriteView>().Count(view => view.Node.Layer == Layers.Index("Water"));
    }
}
