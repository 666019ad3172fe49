namespace Client;

/// <summary>Which frames make up the animations of each picture number, where they stand and how they sound.</summary>
public partial class RoleAnima
{
    public readonly float m_RoleSpeed = 2.5f;
    public readonly Dictionary<long, Dictionary<long, Dictionary<long, RoleAnimaInfo>>> m_RoleAnimaDic = [];
    public readonly Dictionary<long, OrderedDictionary<long, Dictionary<long, RoleRideAnimaOffsetInfo>>> m_RoleRideAnimaDic = [];
    public readonly Dictionary<long, RoleOffsetAnimaInfo> m_RoleOffsetAnimaDic = [];

    public bool CheckRoleAnimaInfo(long imageId) => m_RoleAnimaDic.ContainsKey(imageId);
    public bool CheckRoleRideInfo(long imageId) => m_RoleRideAnimaDic.ContainsKey(imageId);
    public List<int>? GetAnimaFrames(long animaId, int dir, int action) => Find(animaId, dir, action)?.frameList;

    /// <summary>Seconds for one frame.</summary>
    public float GetAnimaPlayTime(long animaId, int dir, int action) =>
        Find(animaId, dir, action) is { frameList.Count: > 0 } info ? info.delay / 1000f / info.frameList.Count / m_RoleSpeed : 0;

    public RoleAnimaFrameInfo? GetRoleOffsetAndSound(long animaId, long imageId) =>
        m_RoleOffsetAnimaDic.GetValueOrDefault(animaId)?.imageInfos.GetValueOrDefault((int)imageId);

    /// <summary>Where a rider sits on a frame of the mount; riders the mount doesn't know sit like its first one.</summary>
    public RoleRideAnimaOffsetInfo? GetRideAnimaOffsetInfo(long animaId, long imageId, long rideRoleImageId)
    {
        if (!RoleDefine.BaseRoleDef.TryGetValue(rideRoleImageId, out var rider) || !m_RoleRideAnimaDic.TryGetValue(animaId, out var riders))
            return null;
        if (!riders.TryGetValue(rider, out var frames) && riders.Count > 0)
            frames = riders.GetAt(0).Value;
        return frames?.GetValueOrDefault(imageId);
    }

    private RoleAnimaInfo? Find(long animaId, int dir, int action) =>
        m_RoleAnimaDic.GetValueOrDefault(animaId)?.GetValueOrDefault(dir)?.GetValueOrDefault(action);
}

public sealed class RoleAnimaInfo
{
    public List<int> frameList = [];
    public int delay;                                                      // milliseconds for one pass
}

public sealed class RoleOffsetAnimaInfo
{
    public OrderedDictionary<int, RoleAnimaFrameInfo> imageInfos = [];
}

/// <summary>Where one frame stands, in pixels with y downwards, and its sound.</summary>
public sealed class RoleAnimaFrameInfo(long imageId, float xoffset, float yoffset, int soundNo, int isLocalPos)
{
    public long imageId = imageId;
    public float xoffset = xoffset, yoffset = yoffset;
    public int soundNo = soundNo;
    public int isLocalPos = isLocalPos;                                    // above 0: the offsets are a local position
    public int attackPlaySoundFrame = -1;                                  // where in an attack the blow lands
}

/// <summary>Where a rider sits on one frame of a mount, and the part of the mount that lies before him.</summary>
public sealed class RoleRideAnimaOffsetInfo
{
    public long imageId, rid;
    public int maskPos, maskOffsetX, maskOffsetY, maskWidth, maskHeight, roleOffsetX, roleOffsetY;

    public RoleRideAnimaOffsetInfo() { }

    public RoleRideAnimaOffsetInfo(int roleOffsetX, int roleOffsetY) => (this.roleOffsetX, this.roleOffsetY) = (roleOffsetX, roleOffsetY);

    public RoleRideAnimaOffsetInfo(long imageId, int maskPos, int maskOffsetX, int maskOffsetY, int maskWidth, int maskHeight,
        int roleOffsetX, int roleOffsetY, long rid)
        : this(roleOffsetX, roleOffsetY)
    {
        this.imageId = imageId;
        this.rid = rid;
        this.maskPos = maskPos;
        this.maskOffsetX = maskOffsetX;
        this.maskOffsetY = maskOffsetY;
        this.maskWidth = maskWidth;
        this.maskHeight = maskHeight;
    }

    public RoleRideAnimaOffsetInfo Clone() => (RoleRideAnimaOffsetInfo)MemberwiseClone();
}
