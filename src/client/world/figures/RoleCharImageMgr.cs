namespace Client;

/// <summary>One open bundle of frames.</summary>
public sealed class RoleCharImageSprtieInfo(Bundle assetBundle)
{
    public readonly Bundle assetBundle = assetBundle;
    public readonly Dictionary<int, Sprite?> SprtieList = [];              // by frame; a figure needs the same few all the time
    public readonly Dictionary<(long Frame, long Rider), Sprite> MaskSprtieList = [];
    public readonly HashSet<Node> useGoList = [];
}

/// <summary>
/// The frames of characters, pets, mounts and effects: a bundle for each picture number, opened when a frame is first asked for,
/// fetched when it is missing, closed some time after nobody shows it any more.
/// </summary>
public partial class RoleCharImageMgr : SingletonTemplate<RoleCharImageMgr>
{
    private const long LastWithTables = 999999;

    /// <summary>A window that is opened again soon finds its figures as they were.</summary>
    private const float KeptFor = 60;

    private readonly HashSet<long> m_RoleCharImageAssetLoadingList = [];
    private readonly Dictionary<long, RoleCharImageSprtieInfo> m_RoleCharImageSpriteList = [];
    private readonly Dictionary<long, float> m_UnloadList = [];

    public bool ImageIsLoaded(long imageId) => m_RoleCharImageSpriteList.ContainsKey(imageId);
    public bool IsOpening(long imageId) => m_RoleCharImageAssetLoadingList.Contains(imageId);

    /// <summary>None until the bundle is open; then the node counts as its user.</summary>
    public Sprite? GetRoleCharSprite(long imageId, long textureId, RoleImageType type, int action, Node go)
    {
        imageId = BundleOf(imageId, type, action);
        m_UnloadList.Remove(imageId);
        if (!m_RoleCharImageSpriteList.TryGetValue(imageId, out var open))
        {
            OpenSoon(imageId);
            return null;
        }

        open.useGoList.Add(go);
        if (!open.SprtieList.TryGetValue((int)textureId, out var sprite))
            open.SprtieList[(int)textureId] = sprite = open.assetBundle.Load<Sprite>($"{textureId}");
        return sprite;
    }

    /// <summary>Whether somebody's standing pictures were also drawn larger, for windows.</summary>
    public bool HasNear(long imageId) => ImageIsLoaded(NearBundle(imageId)) || Exists(NearBundle(imageId));

    public Sprite? GetNearSprite(long imageId, long textureId, Node go) =>
        GetRoleCharSprite(NearBundle(imageId), textureId, RoleImageType.NONE, 0, go);

    public void UnLoadAsset(long imageId, RoleImageType type, int action, Node go)
    {
        GiveBack(NearBundle(imageId), go);
        GiveBack(BundleOf(imageId, type, action), go);
    }

    private void GiveBack(long imageId, Node go)
    {
        if (m_RoleCharImageSpriteList.TryGetValue(imageId, out var open) && open.useGoList.Remove(go) && open.useGoList.Count == 0)
            m_UnloadList[imageId] = (float)Clock.Now + KeptFor;
    }

    /// <summary>The part of a mount that lies before its rider, on one frame.</summary>
    public Sprite? LoadRideMask(long imageId, long animaId, long rideRoleImageId, int action)
    {
        if (!RoleDefine.BaseRoleDef.TryGetValue(rideRoleImageId, out var rider)
            || !m_RoleCharImageSpriteList.TryGetValue(BundleOf(imageId, RoleImageType.ROLE, action), out var open))
            return null;
        if (!open.MaskSprtieList.TryGetValue((animaId, rider), out var mask)
            && (mask = open.assetBundle.Load<Sprite>($"{animaId}_{rider}.mask")) != null)
            open.MaskSprtieList[(animaId, rider)] = mask;
        return mask;
    }

    /// <summary>Closes what nobody has shown since it was given back, or only what has
    /// waited for its time and is not expected either.</summary>
    public void UnloadCharAsset(bool noTime)
    {
        foreach (var imageId in m_UnloadList.Where(due => noTime || due.Value <= Clock.Now && !_expected.Contains(due.Key))
            .Select(due => due.Key).ToList())
        {
            m_UnloadList.Remove(imageId);
            if (!m_RoleCharImageSpriteList.Remove(imageId, out var open))
                continue;
            open.assetBundle.Close(dropLoaded: true);
            Log.Info("AB卸载成功：" + imageId);
        }
    }

    public void ClearAllRoleCharImageSpriteList()
    {
        foreach (var open in m_RoleCharImageSpriteList.Values)
            open.assetBundle.Close(dropLoaded: true);
        m_RoleCharImageSpriteList.Clear();
    }

    public override void UnInit()
    {
        m_UnloadList.Clear();
        m_RoleCharImageAssetLoadingList.Clear();
        m_DownloadingList.Clear();
        m_RetryList.Clear();
        ClearAllRoleCharImageSpriteList();
    }

    public static bool RideImageIdInterval(long imageId) =>
        imageId is > 0 and <= int.MaxValue && Common.m_Configs.GetRideByID((int)imageId) != null;

    /// <summary>Where riders of a look keep a pose: the digits of their first look, then those of the pose's first frame.</summary>
    public static long GetCharPosImageId(long imageId, int action)
    {
        if (Singleton<RoleAnima>.Instance.GetAnimaFrames(imageId, (int)DirEnum.DOWN, action) is not [var first, ..])
            return 0;
        return long.Parse($"{(long)MathF.Floor((imageId - 100000) * 0.05f) * 20 + 100002}{first}");
    }

    private static long NearBundle(long imageId) => imageId * 10 + 1;

    private static long BundleOf(long imageId, RoleImageType type, int action) => type switch
    {
        RoleImageType.ROLE when (ActionEnum)action is not (ActionEnum.STAND or ActionEnum.WALK) && RideImageIdInterval(imageId) =>
            AssetBundleMgr.getRideFightImageId(imageId),
        RoleImageType.RIDE when (ActionEnum)action is > (ActionEnum)13 and not ActionEnum.RIDE_SIT => GetCharPosImageId(imageId, action),
        _ => imageId,
    };
}
