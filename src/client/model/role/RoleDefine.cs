/*
 * Derives lookup tables from the rows of Characters.Images, one row for each character.
 */
namespace Client;

/// <summary>The fixed tables of the twelve playable characters; the first six are male.</summary>
public static class RoleDefine
{
    public const int Colours = Characters.Colours;

    /// <summary>
    /// Must stay above the fields built from it, since static initializers run in textual order.
    /// </summary>
    public static readonly int[][] m_RoleMetamoList = Characters.Images;

    public static readonly int[][] m_RoleImageIdList = [.. m_RoleMetamoList.Select(row => row[..Colours])];

    /// <summary>
    /// Maps each image id to the last id of its row; an id occurring twice would throw.
    /// </summary>
    public static readonly Dictionary<long, long> BaseRoleDef =
        m_RoleMetamoList.SelectMany(row => row.Select(id => (id, row[^1]))).ToDictionary(p => (long)p.id, p => (long)p.Item2);

    public static readonly string[][] m_RoleHeadList =
        [.. m_RoleMetamoList.Select((_, row) => Enumerable.Repeat($"head_{row + 1}", 7).ToArray())];
}
