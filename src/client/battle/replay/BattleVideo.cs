namespace Client;

/// <summary>Recorded battles on the server: fetched once, then played from this device.</summary>
public static class BattleVideo
{
    /// <summary>What is said of those that are on their way, or have not come.</summary>
    private static readonly Dictionary<string, string> _said = [];

    private static readonly HashSet<string> _coming = [];
    private static readonly Signal<string> _told = new();

    /// <summary>Lets a button fetch a record, and later play it. Its caption tells how far it has come, whoever has asked for it.</summary>
    public static void Offer(Scope scope, ButtonBase button, Label caption, string name)
    {
        caption.Text = CaptionOf(name);
        scope.On(_told, told =>
        {
            if (told == name)
                caption.Text = CaptionOf(name);
        });
        scope.On(button.Clicked, () =>
        {
            if (IsHere(name))
                Play(name, button.Node.Up<UICtrlBase>()?.screenBase);
            else if (_coming.Add(name))
                Fetch(name);
        });
    }

    /// <summary>Where a list of records goes on if its window comes back after one of them. Tells where it stands from now on.</summary>
    public static ReplayPlace? PlaceOf(Component list, Func<ReplayPlace> now)
    {
        var window = list.Node.Up<UICtrlBase>()?.screenBase;
        if (window != null)
            window.ReplaysShown = now;
        return window?.param?.Replays;
    }

    /// <summary>Opens the window again for whoever has left it to watch a battle that is still fought.</summary>
    public static void LeadBack(Scope scope, ScreenBase window) => scope.On(EventManager.OnGaming, isOnMap =>
    {
        if (isOnMap || !BattleScene.Instance.isWatchBattle)
            return;
        var (rid, back, watch) = (Role.realCurLoginRid, WayBackTo(window), new Scope());
        watch.On(EventManager.OnChangeStateMachine, (before, now) =>
        {
            if (before is not Battle)
                return;
            watch.End();
            if (now is Gaming && Role.realCurLoginRid == rid)
                back();
        });
    });

    private static bool IsHere(string name) =>
        NetDataManager.IsDownloadName(name) && File.Exists(Common.GetAssetBundleUpdatePath(name));

    private static string CaptionOf(string name) => _said.GetValueOrDefault(name) ?? Text(IsHere(name) ? TextId.Play : TextId.Download);

    private static void Fetch(string name)
    {
        Setup.AtClear(() =>
        {
            _coming.Clear();
            _said.Clear();
        });
        Tell(name, $"{0:P1}");
        // Unlike most other work this one goes on when another role is shown.
        CoroutineMgr.Instance.StartCoroutine(EWorkType.Assets, NetDataManager.Instance.httpBestDownload(
            NetDataManager.Instance.GetDownLoadVideosUrl() + Uri.EscapeDataString(name), name,
            (got, all) => Tell(name, $"{(all > 0 ? (float)got / all : 0):P1}"),
            ok =>
            {
                _coming.Remove(name);
                Tell(name, ok ? null : Text(TextId.DownloadFailed));
            }));
    }

    private static void Tell(string name, string? said)
    {
        if (said == null)
            _said.Remove(name);
        else
            _said[name] = said;
        _told.Raise(name);
    }

    private static void Play(string name, ScreenBase? window)
    {
        var attr = Singleton<Role>.Instance.roleAttr;
        if (attr.status != (long)RoleStatus.NORMAL)
            Tip(TextId.NotWhileInBattle);
        else if (Common.m_Configs.GetTeamCountLimitByID((int)attr.map)?.banWatchVideo == true)
            Tip(TextId.NotUsableHere);
        else
        {
            StateMachine.Instance.ChangeState<WatchBattle>(new WatchBattleStateData(Common.GetAssetBundleUpdatePath(name), "")
            {
                Back = window == null ? null : WayBackTo(window),
            });
        }
    }

    private static Action WayBackTo(ScreenBase window)
    {
        var parameter = window.ForReplays ?? new();                        // as long as the window knows what is chosen in it
        parameter.Replays = window.ReplaysShown?.Invoke();
        return () => GameUIManager.Instance.OpenUI(window.GetType(), parameter, isAsycLoad: true);
    }
}
