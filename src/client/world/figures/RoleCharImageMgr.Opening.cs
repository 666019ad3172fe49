namespace Client;

// Opening and fetching of the bundles, and the tables that come with them.
public partial class RoleCharImageMgr
{
    private const float RetryAfter = 10;

    private readonly HashSet<string> m_DownloadingList = [];
    private HashSet<long> _expected = [];
    private readonly Dictionary<long, double> m_RetryList = [];            // what failed, and when it is tried again

    public bool CheckImageIdIsDownloading(long imageId) => m_DownloadingList.Contains(FileOf(imageId));

    /// <summary>From the server, or from whoever draws it.</summary>
    public bool IsOnTheWay(long imageId) =>
        CheckImageIdIsDownloading(imageId) || Bundle.IsBeingMade(Common.GetAssetBundleRealPath(FileOf(imageId)));

    /// <summary>Whether the animations of a picture number are known.</summary>
    public bool GetTxtInfo(long imageId, bool isInBattle)
    {
        if (imageId > LastWithTables)
            return true;
        if (AssetBundleMgr.CharImageIdInterval(imageId))
        {
            ReadCharacter(imageId);
            return true;
        }

        m_UnloadList.Remove(imageId);
        return LoadCharConfigByTextAsset(imageId, isInBattle);
    }

    public bool LoadCharConfigByTextAsset(long imageId, bool isInBattle)
    {
        var loaded = Singleton<RoleAnima>.Instance.CheckRoleAnimaInfo(imageId);
        if (isInBattle && RideImageIdInterval(imageId))
        {
            var fight = AssetBundleMgr.getRideFightImageId(imageId);
            if (loaded && ImageIsLoaded(fight))
                return true;
            OpenSoon(fight);
        }
        else if (loaded)
            return true;

        OpenSoon(imageId);
        return false;
    }

    public void LoadCharImage(long imageId, Bundle assetBundle) => m_RoleCharImageSpriteList.TryAdd(imageId, new(assetBundle));

    /// <summary>Offsets come first: where the blow of an attack lands follows from their sounds.</summary>
    public void LoadCharConfig(long imageId, Bundle assetBundle)
    {
        if (Singleton<RoleAnima>.Instance.CheckRoleAnimaInfo(imageId))
            return;
        foreach (var text in assetBundle.LoadAll<TextAsset>().OrderByDescending(text => text.Name.Contains("Offset")))
            ReadTable(text, imageId);
    }

    /// <summary>The tables of all player characters, which lie apart from their frames.</summary>
    public void LoadAllRoleCharConfig()
    {
        foreach (var imageId in RoleDefine.m_RoleImageIdList.SelectMany(row => row))
            ReadCharacter(imageId);
    }

    public IEnumerator NewGetRoleCharImageAssetBundle(long imageId)
    {
        if (m_RoleCharImageAssetLoadingList.Contains(imageId) || ImageIsLoaded(imageId))
        {
            Log.Remark("m_RoleCharImageAssetLoadingList:" + imageId);
            yield break;
        }

        var file = FileOf(imageId);
        var path = Common.GetAssetBundleRealPath(file);
        if (!Exists(imageId))
        {
            if (!m_DownloadingList.Add(file))
                yield break;
            DeleteIfThere(path + ".temp");
            yield return null;
            Fetch(imageId, file);
            yield break;
        }

        m_RoleCharImageAssetLoadingList.Add(imageId);
        var opening = Bundle.OpenLater(path, AssetBundleMgr.offsetValue + (ulong)(imageId % 10 * 2));
        yield return opening;
        m_RoleCharImageAssetLoadingList.Remove(imageId);
        // After a logout another one shows the figures, and couldn't open the file a second time.
        if (opening.Bundle is { } bundle)
            Instance.Take(imageId, bundle);
        else
            Damaged(imageId, path);
    }

    private void Take(long imageId, Bundle bundle)
    {
        UnloadCharAsset(noTime: false);                                    // whoever stays on a map for hours would open them all
        LoadCharImage(imageId, bundle);
        // Whoever asked may have gone meanwhile.
        if (!_expected.Contains(imageId))
            m_UnloadList[imageId] = (float)Clock.Now + KeptFor;
        if (imageId <= LastWithTables && !AssetBundleMgr.CharImageIdInterval(imageId))
            LoadCharConfig(imageId, bundle);
    }

    public void FileDownLoad(string url, string fileName, DownFinishCallback? cb, DownProgressCallback? pcb, DownExceptionCallback? ecb) =>
        DownloadManager.Instance.DownloadAnew(url, cb, pcb, ecb, Common.GetAssetBundleUpdatePath(fileName));

    private static void DeleteIfThere(string path)
    {
        if (File.Exists(path))
            File.Delete(path);
    }

    public static bool Exists(long imageId) => Bundle.Exists(Common.GetAssetBundleRealPath(FileOf(imageId)));

    private static string FileOf(long imageId) => $"char{imageId}.assetbundle";

    /// <summary>Opens what is likely to be seen soon, and lets go of what was expected before and shows nobody.</summary>
    public void Expect(IEnumerable<long> images)
    {
        foreach (var before in _expected.Where(before => m_RoleCharImageSpriteList.TryGetValue(before, out var open)
            && open.useGoList.Count == 0))
            m_UnloadList[before] = 0;
        _expected = [.. images.Where(image => image >= RoleShowImageInfo.FirstAnimated)];
        foreach (var image in _expected)
        {
            m_UnloadList.Remove(image);
            OpenSoon(image);
        }
    }

    /// <summary>Has the pictures of an effect read before it is first shown: it would begin a moment after what it belongs to.</summary>
    public IEnumerator Prepare(long effect, Node reader)
    {
        while (!GetTxtInfo(effect, isInBattle: false) || !ImageIsLoaded(effect))
        {
            OpenSoon(effect);
            yield return null;
        }

        foreach (var frame in Singleton<RoleAnima>.Instance.GetAnimaFrames(effect, (int)DirEnum.DOWN, (int)ActionEnum.ATTACK).OrEmpty())
            GetRoleCharSprite(effect, frame, RoleImageType.EFFECT, 0, reader);
        UnLoadAsset(effect, RoleImageType.EFFECT, 0, reader);
    }

    private void OpenSoon(long imageId)
    {
        if (ImageIsLoaded(imageId) || m_RoleCharImageAssetLoadingList.Contains(imageId) || CheckImageIdIsDownloading(imageId))
            return;
        if (m_RetryList.TryGetValue(imageId, out var due) && Clock.Now < due)
            return;
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Assets, NewGetRoleCharImageAssetBundle(imageId));
    }

    private void Fetch(long imageId, string file) => FileDownLoad(UIUpdate.m_ResAssetBundleUrlEx + file, file, _ =>
    {
        Log.Info("下载char补丁完毕：" + file);
        m_DownloadingList.Remove(file);
    }, null, _ =>
    {
        m_DownloadingList.Remove(file);
        m_RetryList[imageId] = Clock.Now + RetryAfter;
    });

    /// <summary>A downloaded copy that doesn't open is fetched anew; what came with the game stays.</summary>
    private void Damaged(long imageId, string path)
    {
        Log.Error($"{path} does not open");
        m_RetryList[imageId] = Clock.Now + RetryAfter;
        if (path == Common.GetAssetBundleUpdatePath(FileOf(imageId)))
            File.Delete(path);
    }

    private static void ReadCharacter(long imageId)
    {
        if (Singleton<RoleAnima>.Instance.CheckRoleAnimaInfo(imageId) || Common.OpenBundle($"chardata{imageId}") is not { } bundle)
            return;
        var texts = bundle.LoadAll<TextAsset>();
        if (texts.Find(text => text.Name.Contains("Offset")) is { } offsets)
            ReadTable(offsets, imageId);
        foreach (var text in texts.Where(text => !text.Name.Contains("Offset")))
            ReadTable(text, imageId);
        bundle.Close(dropLoaded: true);
    }

    /// <summary>A fault in one text costs its remaining lines, not the start of the game.</summary>
    private static void ReadTable(TextAsset text, long imageId)
    {
        try
        {
            Singleton<RoleAnima>.Instance.SetRoleAnimdInfo(text.Name, text.Text, imageId);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException or IndexOutOfRangeException)
        {
            Log.Error($"{text.Name} of {imageId}: {fault.Message}");
        }
    }
}
