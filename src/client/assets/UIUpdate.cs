using System.Globalization;

namespace Client;

/// <summary>Brings the bundles up to date before the game starts.</summary>
public partial class UIUpdate : Component
{
    private const string appVerName = "app.ver", appResName = "MD5";

    public Label text1, text2;
    public Image lan, Cheng, background;
    public Node m_lineObj;
    public UIUpdateConfirm m_UIUpdateConfirm;
    public UIImgHuanPi huanPi;

    /// <summary>The update server's root, with a slash at its end. None: the game starts as it is.</summary>
    public static string mainDomain { get; set; } = "";

    /// <summary>Where bundles come from, also those that are fetched during the game.</summary>
    public static string m_ResAssetBundleUrlEx => mainDomain + "AssetBundle/Android/";

    /// <summary>Fetches into the download folder. A file that is there stays until the new one has come whole.</summary>
    public static void FileDownLoad(string url, string name, DownFinishCallback? finished, DownProgressCallback? progress, DownExceptionCallback? failed)
    {
        var coming = Common.GetAssetBundleUpdatePath(name + ".new");
        Directory.CreateDirectory(Path.GetDirectoryName(coming)!);
        File.Delete(coming);
        DownloadManager.Instance.Download(url, finished, progress, failed, coming);
    }

    public void EnterGame()
    {
        Log.Info("进入游戏");
        m_lineObj.Active = false;
        text1.SetActiveEx(false);
        text2.SetActiveEx(false);
        StateMachine.InitState<Branch>(null);
    }

    protected override void OnStarted()
    {
        if (Common.m_Configs == null)
            Common.InitConfigsData(shipped: true);
        AssetsBundleManager.Instance.LoadFontAssetBundle();
        SpriteSlots.Bind(this);
        background.Sprite = MapBgAtlasManager.Instance.GetMapBgSprite(UIAtlasManager.GetABName("login_bg"));
        m_lineObj.Active = false;
        LocalStore.InitAll();
        setAllText("", 1);
        setChengText("", 1);
        if (mainDomain.Length == 0)
            EnterGame();
        else
            CheckVersion();
    }

    private void CheckVersion()
    {
        m_lineObj.Active = true;
        setAllText("now check the version please wait", 1);
        Fetch(mainDomain + "Version/Android/" + appVerName, appVerName, "", CheckVersion, CompareVersion);
    }

    private void CompareVersion(string text)
    {
        var (online, own) = (Number(text.Split('@')[0]), Number(GameFrame.AppVersion));
        Log.Info($"onLineVersion{online}");
        Log.Info($"appNowVersion{own}");
        if (own < online)
            UpdateApp();
        else
            DownAndCheckAbFileMd5();
    }

    /// <summary>A program can't be replaced from here, least of all by one that nobody has signed: the player is told, and the game ends.</summary>
    private void UpdateApp()
    {
        Log.Info("UpdateApp");
        m_UIUpdateConfirm.InitConfirm("遊戲程式有新版本，目前的版本已無法使用。請安裝新版本後再開始遊戲。", App.Quit, App.Quit);
    }

    private void DownAndCheckAbFileMd5()
    {
        Log.Info("DownAndCheckAbFileMd5");
        setAllText("now download the md5 please wait..", 1);
        Fetch(m_ResAssetBundleUrlEx + appResName, appResName, "downloading md5", DownAndCheckAbFileMd5,
            text => CoroutineMgr.Instance.StartCoroutine(EWorkType.Waiter, CheckBundles(new UpdateList(text))));
    }

    /// <summary>Fetches a small text; asks the player when that fails.</summary>
    private void Fetch(string url, string name, string status, Action again, Action<string> got)
    {
        Log.Info(url);
        FileDownLoad(url, name, path => got(File.ReadAllText(Keep(path))), part => setChengText(status, part), _ => AskAgain(again));
    }

    private void AskAgain(Action again) => m_UIUpdateConfirm.InitConfirm("無法連線到更新伺服器。請檢查網路後再試一次，或結束遊戲。", again, App.Quit);

    /// <summary>Puts what has come in the place of the old file.</summary>
    private static string Keep(string coming)
    {
        var path = coming[..^".new".Length];
        File.Move(coming, path, overwrite: true);
        return path;
    }

    // Versions are compared without their dots.
    private static int Number(string version)
    {
        if (int.TryParse(version.Replace(".", ""), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
            return number;
        Log.Error("no version: " + version);
        return 0;
    }

    private void setAllText(string? text, float fill) => Show(text1, lan, text, fill);
    private void setChengText(string? text, float fill) => Show(text2, Cheng, text, fill);

    private static void Show(Label label, Image bar, string? text, float fill)
    {
        if (text != null)
            label.Text = text;
        bar.Fill = fill;
    }
}
