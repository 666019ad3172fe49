namespace Client;

// Where the client connects to, and what it fetches over HTTP.
public partial class NetDataManager : SingletonTemplate<NetDataManager>
{
    private const string NoHost = "127.0.0.1";
    private const int PingPauses = 22, LongestPing = 999;

    private static readonly string[] _ownFiles = ["MD5", "app.ver", "qv.apk"];

    /// <summary>The host that the last account login has named.</summary>
    public string? aliyunIp;

    public int accountServerPort => GetGameIpInfo()?.accountPort is > 0 and var port ? port : 9999;

    private static ConfigDefine? Settings => Common.m_Configs.GetConfig();

    private static partial bool IsTest { get; }

    /// <summary>A server that stands in for every line of the tables.</summary>
    public static netRoadInfo? Road { get; set; }

    /// <summary>Where the server on this machine is that a line of the tables leads to: its usual ports may be taken.</summary>
    public static Detour? Detour { get; set; }

    /// <summary>The chosen line; none when the tables lack it.</summary>
    public netRoadInfo? GetGameIpInfo()
    {
        var line = Road ?? Common.m_Configs.GetNetRoadByID(Math.Max(0, LocalStore.GetIntValue(LocalName.NetRoadID)))?.ipInfo;
        return Detour is { } detour && (line?.ip, line?.netPort) == (detour.Usual.ip, detour.Usual.netPort) ? detour.Now : line;
    }

    /// <summary>From now on everything goes over this line; what the last one has named counts no more.</summary>
    public void Choose(NetRoadDefine line)
    {
        LocalStore.SetIntValue(LocalName.NetRoadID, line.ID);
        aliyunIp = null;
        EventManager.OnIP.BroadcastMessage(line.ID);
    }

    /// <summary>The host of the gateway, or that of the HTTP requests.</summary>
    public string GetConnectIp(bool isLoginReal)
    {
        var named = isLoginReal ? aliyunIp : Settings?.aliyunDunDomain;
        return !string.IsNullOrEmpty(named) && !IsTest ? named : GetGameIpInfo()?.ip ?? NoHost;
    }

    public int GetGamePort() => GetGameIpInfo()?.gamePort ?? 11000;
    public int GetNetPort() => GetGameIpInfo()?.netPort ?? 80;

    public string GetDownLoadVideosUrl() => AddressOf(Settings?.videosUrl);

    /// <summary>Where an address of the tables leads: what they put on this machine, the server of the line has.</summary>
    public static string AddressOf(string? usual) =>
        Instance.GetGameIpInfo() is { downPort: > 0 } server
            && Uri.TryCreate(usual, UriKind.Absolute, out var address) && address.IsLoopback
            ? new UriBuilder(address) { Host = server.ip, Port = server.downPort }.ToString() : usual ?? "";

    public IEnumerator httpGet(string getName, OrderedDictionary<string, string?> str, Action<string> action, Action<bool> errorcb) =>
        Get(getName, str, action, errorcb);

    public IEnumerator loginAccounthttpGet<T>(
        string getName, OrderedDictionary<string, string?> str, Action<string, Action<bool, T>> action,
        Action<bool, T> callBack, Action<bool> errorcb)
    {
        str["pcIp"] = Role.pcIp;
        return Get(getName, str, text => action(text, callBack), errorcb);
    }

    public IEnumerator regAccounthttpGet<T>(
        string getName, OrderedDictionary<string, string?> str, Action<string, Action<bool, T>> action,
        Action<bool, T> callBack, Action<bool> errorcb) =>
        Get(getName, str, text => action(text, callBack), errorcb);

    public IEnumerator changeAccounthttpGet<T>(
        string getName, OrderedDictionary<string, string?> str, Action<string, Action<bool, T>> action,
        Action<bool, T> callBack, Action<bool> errorcb) =>
        Get(getName, str, text => action(text, callBack), errorcb);

    /// <summary>Of a machine, in milliseconds; none where nothing answers.</summary>
    public static IEnumerator AskDelay(string ip, Action<int?> told)
    {
        var ping = Ping.Start(ip);
        for (var pauses = 0; !ping.Done && pauses < PingPauses; pauses++)
            yield return Wait.Seconds(0.1f);
        told(ping is { Done: true, Milliseconds: >= 0 } ? Math.Min(ping.Milliseconds, LongestPing) : null);
    }

    /// <summary>Into the folder of updated files, where the name must not reach any of the game's own.</summary>
    public IEnumerator httpBestDownload(string url, string name, Action<long, long>? progressCb, Action<bool> successCb)
    {
        if (!IsDownloadName(name))
        {
            successCb(false);
            yield break;
        }

        var get = HttpGet.Start(url, new() { File = Common.GetAssetBundleUpdatePath(name), Progress = progressCb });
        yield return get;
        if (!get.Ok)
            Log.Info("失败");
        successCb(get.Ok);
    }

    public static bool IsDownloadName(string name) =>
        name.Length > 0 && name.IndexOfAny(['/', '\\', ':', '\0']) < 0 && name is not ("." or "..")
        && !name.EndsWith(".assetbundle", StringComparison.OrdinalIgnoreCase)
        && !_ownFiles.Contains(name, StringComparer.OrdinalIgnoreCase);

    /// <summary>Only the address without its query is ever logged: the rest holds passwords.</summary>
    private IEnumerator Get(string getName, OrderedDictionary<string, string?> values, Action<string> action, Action<bool> errorcb)
    {
        const float seconds = 10;                                          // on a slow line each way may take two of them
        var address = $"http://{GetConnectIp(false)}:{GetNetPort()}/{getName}";
        Log.Info($"http get:{address}");
        var query = string.Concat(values.Select(pair => $"{Uri.EscapeDataString(pair.Key)}={Uri.EscapeDataString(pair.Value ?? "")}&"));
        var get = HttpGet.Start($"{address}?{query}", new() { ConnectTimeout = seconds, Timeout = seconds, Limit = seconds });
        yield return get;
        if (get.Ok)
        {
            action(get.Text);
            yield break;
        }

        Log.Error("http get error:" + address);
        errorcb(true);
    }
}

/// <summary>Where it leads is looked up each time, as a login goes there.</summary>
public sealed record Detour(netRoadInfo Usual, Func<netRoadInfo> Find)
{
    public netRoadInfo Now => Find();
}
