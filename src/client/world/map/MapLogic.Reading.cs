namespace Client;

// The file of a map: width and height, then one number for each cell's ground, then
// one for what stands on it. All of 16 bits, highest byte first.
public partial class MapLogic
{
    private const int MapIdAt = 6, SizeAt = 40, CellsAt = 44;

    /// <summary>Reads a number and leaves its two bytes swapped.</summary>
    public static int NetToHostOrderShort(byte[] net, int startIndex)
    {
        (net[startIndex], net[startIndex + 1]) = (net[startIndex + 1], net[startIndex]);
        return net[startIndex] | net[startIndex + 1] << 8;
    }

    /// <summary>Whether there is such a cell on a map of that number.</summary>
    public static bool Has(long map, long x, long y) =>
        map is > 0 and <= int.MaxValue && Decode((int)map, byTool: true) is { } info
            && x >= 0 && x < info.width && y >= 0 && y < info.height;

    /// <summary>The record of a map, or none if its file is missing or damaged.</summary>
    private static MapInfo? Decode(int map, bool byTool = false)
    {
        var data = byTool ? map : DataId(map);
        var read = MapAtlasManager.Instance.GetMapData(data);
        // At once: whoever is sent on in the middle of a change reads the next map before this one is shown.
        MapAtlasManager.Instance.ClearMapData();
        if (read == null)
        {
            Log.Error("创建地图失败mapData==null rolemap:" + map);
            return null;
        }

        var file = (byte[])read.Clone();
        var info = new MapInfo { mapId = map };
        Describe(info, withBans: !byTool);
        if (file.Length >= CellsAt)
            (info.width, info.height) = (NetToHostOrderShort(file, SizeAt), NetToHostOrderShort(file, SizeAt + 2));

        // Checked before anything is made: a damaged size may ask for gigabytes.
        var layer = 2L * info.width * info.height;
        if (file.Length < CellsAt + 2 * layer)
        {
            Log.Error("地图文件损坏!!");
            return null;
        }

        info.mapTile = Layer(file, CellsAt, info);
        info.mapBuilding = Layer(file, CellsAt + (int)layer, info);
        info.isSelfNPCMode |= byTool;
        return info;
    }

    private static int[,] Layer(byte[] file, int at, MapInfo info)
    {
        var cells = new int[info.width, info.height];
        for (var y = 0; y < info.height; y++)
        {
            for (var x = 0; x < info.width; x++, at += 2)
                cells[x, y] = NetToHostOrderShort(file, at);
        }

        return cells;
    }

    /// <summary>Maps may borrow the file of another one.</summary>
    private static int DataId(int map) => Common.m_Configs.GetMapChangeByID(map)?.changeId is >= 1 and var other ? (int)other : map;

    private static void Describe(MapInfo info, bool withBans)
    {
        if (Common.m_Configs.GetMapNameByID(info.mapId) is not { } row)
        {
            info.mapName = Text(TextId.UnknownMap);
            return;
        }

        info.mapBg = row.mapBg;
        info.fightBg = row.fightBg;
        info.isBanSpeedUp = row.banSpeedUp;
        info.mapName = Common.m_Configs.Both(row.mapName);
        info.mapTxName = row.txName ?? "";
        info.isSelfNPCMode = row.specilInfo?.selfAoiMode == true;
        foreach (var cell in withBans ? row.banPos ?? [] : [])
        {
            if (!info.banPosList.TryGetValue(cell.x, out var column))
                info.banPosList[cell.x] = column = [];
            if (!column.Contains(cell.y))
                column.Add(cell.y);
        }
    }
}
