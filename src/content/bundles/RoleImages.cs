namespace Content;

/// <summary>The player characters: twelve looks in four colours, by the numbers that the client knows them by.</summary>
internal static class RoleImages
{
    public static readonly int[][] Grid =
    [
        [100000, 100005, 100010, 100015], [100025, 100030, 100035, 100020], [100055, 100050, 100045, 100040],
        [100060, 100065, 100070, 100075],
        [100095, 100085, 100090, 100080], [100100, 100115, 100110, 100105], [100135, 100120, 100125, 100130],
        [100145, 100140, 100150, 100155],
        [100165, 100170, 100160, 100175], [100190, 100195, 100185, 100180], [100200, 100215, 100210, 100205],
        [100230, 100225, 100220, 100235],
    ];

    /// <summary>The number under which mounts keep what belongs to a rider of this look.</summary>
    public static int Rider(int look) => 100705 + 10 * look;
}
