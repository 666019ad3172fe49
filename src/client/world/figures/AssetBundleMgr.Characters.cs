namespace Client;

// Pictures of characters outside the map. Their bundles are shared with the figures, since a file opens only once.
public partial class AssetBundleMgr
{
    /// <summary>Seconds until a bundle that didn't open is tried again.</summary>
    private const float DamagedRest = 10;

    public readonly Dictionary<long, bool> m_DownLoadCharFlag = [];
    private readonly HashSet<long> _missing = [];

    public static bool CharImageIdInterval(long imageId) => imageId is >= 100000 and <= 100235;
    public static long getRideFightImageId(long imageId) => imageId * 10;

    /// <summary>Adds the sprites of one animation to the map; false while they are not
    /// there yet. Asked again until it answers true.</summary>
    public bool LoadCharSprite(long imageId, Node go, ref Dictionary<long, Sprite>? sprites, int dir, int action)
    {
        if (imageId < 1)
            return false;

        var images = RoleCharImageMgr.Instance;
        if (!images.ImageIsLoaded(imageId))
        {
            OpenCharacter(imageId);
            return false;
        }

        if (Singleton<RoleAnima>.Instance.GetAnimaFrames(imageId, dir, action) is not { Count: > 0 } frames)
            return false;

        foreach (var frame in frames)
        {
            if (images.GetRoleCharSprite(imageId, frame, RoleImageType.NONE, action, go) is { } sprite)
                (sprites ??= []).TryAdd(frame, sprite);
        }

        return true;
    }

    public void CheckFreeCharAssetBundle() { }
    public void MandatoryFreeCharAssetBundle() { }

    private void OpenCharacter(long imageId)
    {
        var name = $"char{imageId}.assetbundle";
        if (!Bundle.Exists(Common.GetAssetBundleRealPath(name)))
        {
            if (_missing.Add(imageId))
                Log.Error($"downloadCharAb error:{name} is not exsit");
            return;
        }

        if (m_DownLoadCharFlag.TryAdd(imageId, true))
            CoroutineMgr.Instance.StartCoroutine(EWorkType.Assets, Open());

        IEnumerator Open()
        {
            yield return RoleCharImageMgr.Instance.NewGetRoleCharImageAssetBundle(imageId);
            if (!RoleCharImageMgr.Instance.ImageIsLoaded(imageId))
                yield return WaitForSecondsCache.GetWaitForSeconds(DamagedRest);
            m_DownLoadCharFlag.Remove(imageId);
        }
    }
}
