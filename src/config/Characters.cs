namespace Data;

/// <summary>The pictures of the twelve playable characters; the first six are male.</summary>
public static class Characters
{
    public const int Colours = 4;

    /// <summary>Four colours, a fifth look, and the base look under which mounts keep what belongs to the character.</summary>
    public static readonly int[][] Images =
    [
        [100000, 100005, 100010, 100015, 100700, 100705],
        [100025, 100030, 100035, 100020, 100710, 100715],
        [100055, 100050, 100045, 100040, 100720, 100725],
        [100060, 100065, 100070, 100075, 100730, 100735],
        [100095, 100085, 100090, 100080, 100740, 100745],
        [100100, 100115, 100110, 100105, 100750, 100755],
        [100135, 100120, 100125, 100130, 100760, 100765],
        [100145, 100140, 100150, 100155, 100770, 100775],
        [100165, 100170, 100160, 100175, 100780, 100785],
        [100190, 100195, 100185, 100180, 100790, 100795],
        [100200, 100215, 100210, 100205, 100800, 100805],
        [100230, 100225, 100220, 100235, 100810, 100815],
    ];

    /// <summary>The number of the character that has this picture in one of its colours; 0 for none.</summary>
    public static int HeadOf(long image) => Array.FindIndex(Images, row => Array.IndexOf(row, (int)image, 0, Colours) >= 0) + 1;
}
