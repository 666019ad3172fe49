namespace Client;

/// <summary>Recorded battles on the server: fetched once, then played from this device.</summary>
public static class BattleVideo
{
    private static readonly HashSet<string> s_coming = [];

    public static bool IsHere(string name) => NetDataManager.IsDownloadName(name) && File.Exists(Common.GetAssetBundleUpdatePath(name));

    /// <summary>Tells of its progress from 0 to 1, and at the end whether the file has
    /// come. A file that is on its way is not asked for again.</summary>
    public static void Fetch(string name, Action<float> progress, Action<bool> done)
    {
        if (!s_coming.Add(name))
            return;
        Setup.AtClear(s_coming.Clear);
        // Unlike most other work this one goes on when another role is shown.
        CoroutineMgr.Instance.StartCoroutine(
            EWorkType.Assets,
            NetDataManager.Instance.httpBestDownload(
                NetDataManager.Instance.GetDownLoadVideosUrl() + Uri.EscapeDataString(name), name,
                (got, all) => progress(all > 0 ? (float)got / all : 0), ok =>
                {
                    s_coming.Remove(name);
                    done(ok);
                }));
    }

    /// <summary>Lets a button fetch a record and later play it. Its caption tells which, for as long as the scope lasts.</summary>
    public static void Offer(Scope scope, ButtonBase button, Label caption, string name)
    {
        var isShown = true;
        scope.Own(() => isShown = false);
        void Tell(string text)
        {
            if (isShown)
                caption.Text = text;
        }

        Tell(Text(IsHere(name) ? TextId.Play : TextId.Download));
        scope.On(button.Clicked, () =>
        {
            if (IsHere(name))
                Play(name);
            else
                Fetch(name, progress => Tell($"{progress:P1}"), ok => Tell(Text(ok ? TextId.Play : TextId.DownloadFailed)));
        });
    }

    /// <summary>Not while the role is busy, nor on maps that forbid it.</summary>
    public static void Play(string name)
    {
        var attr = Singleton<Role>.Instance.roleAttr;
        if (attr.status == (long)RoleStatus.NORMAL && Common.m_Configs?.GetTeamCountLimitByID((int)attr.map, null)?.banWatchVideo != true)
            StateMachine.Instance.ChangeState<WatchBattle>(new WatchBattleStateData(Common.GetAssetBundleUpdatePath(name), ""));
    }
}
