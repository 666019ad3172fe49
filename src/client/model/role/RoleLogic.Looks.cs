namespace Client;

// What follows from the number of a character's picture.
public partial class RoleLogic
{
    /// <summary>The colour, 0 for pictures of nobody.</summary>
    public static int getRoleColor(long imageId)
    {
        foreach (var row in RoleDefine.m_RoleMetamoList)
        {
            if (Array.IndexOf(row, (int)imageId, 0, row.Length - 1) is >= 0 and var colour)
                return colour;
        }

        return 0;
    }

    /// <summary>1 male, 2 female, 0 no character.</summary>
    public static int IsBoyOrGirl(long imageId) =>
        Array.FindIndex(RoleDefine.m_RoleMetamoList, row => row.Contains((int)imageId)) switch { < 0 => 0, < 6 => 1, _ => 2 };

    /// <summary>The picture of a rider: some mounts turn him into another character of his colour.</summary>
    public static long GetSpecilRideImage(long imageId, RideDefine? ride)
    {
        if (ride?.specilChange is not { } change)
            return imageId;
        var other = IsBoyOrGirl(imageId) switch { 1 => (int)change.reRole, 2 => (int)change.LastRole, _ => 0 };
        return other > 0 ? RoleDefine.m_RoleMetamoList[other - 1][getRoleColor(imageId)] : imageId;
    }
}
