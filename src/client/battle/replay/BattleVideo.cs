namespace Client;

/// <summary>Recorded battles on the server: fetched once, then played from this device.</summary>
public static class BattleVideo
{
    private static readonly HashSet<string> s_coming = [];

    public static bool IsHere(string name) => NetDataManager.IsDownloadName(name) && File.Exists(Common.GetAssetBundleUpdatePath(name));

    /// <summary>Tells of its progress from 0 to 1, and at the end whether the file has come. A file that is on its way is not asked for again.</summary>
    public static void Fetch(string name, Action<float> progress, Action<bool> done)
    {
        if (!s_coming.Add(name))
            return;
        Setup.AtClear(s_coming.Clear);
        CoroutineMgr.Instance.StartCoroutine(
            EWorkType.Geming,
            NetDataManager.Instance.httpBestDownload(
                NetDataManager.Instance.GetDownLoadVideosUrl() + Uri.EscapeDataString(name), name, (got, all) => progress(all > 0 ? (float)got / all : 0), ok =>
                {
                    s_coming.Remove(name);
                    done(ok);
                }));
    }

    /// <summary>Not while the role is busy, nor on maps that forbid it.</summary>
    public static void Play(string name)
    {
        var attr = Singleton<Role>.Instance.roleAttr;
        if (attr.status == (long)RoleStatus.NORMAL && Common.m_Configs?.GetTeamCountLimitByID((int)attr.map, null)?.banWatchVideo != true)
            StateMachine.Instance.ChangeState<WatchBattle>(new WatchBattleStateData(Common.GetAssetBundleUpdatePath(name), ""));
    }
}
