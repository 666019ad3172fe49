using System.Globalization;

namespace Client;

/// <summary>Brings the bundles up to date before the game starts.</summary>
public partial class UIUpdate : Component
{
    private const string appVerName = "app.ver", appResName = "MD5";

    // The same in every language: they are gone before anybody has read them.
    private const string CheckingVersion = "now check the version please wait", GettingList = "now download the md5 please wait..",
        ListComes = "downloading md5";

    public Label text1, text2;
    public Image lan, Cheng, background;
    public Node m_lineObj;
    public UIUpdateConfirm m_UIUpdateConfirm;
    public UIImgHuanPi huanPi;

    /// <summary>How files end that are still coming. Another game may fetch the same ones just now.</summary>
    private static readonly string _coming = $".{Environment.ProcessId}.new";

    private string? _blocked;

    /// <summary>Fetches into the download folder. A file that is there stays until the new one has come whole.</summary>
    public static void FileDownLoad(string url, string name, DownFinishCallback? finished, DownProgressCallback? progress,
        DownExceptionCallback? failed, long most = 0) =>
        DownloadManager.Instance.DownloadAnew(url, finished, progress, failed, Common.GetAssetBundleUpdatePath(name + _coming), most);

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
        if (!Common.m_Configs.IsRead)
            Common.InitConfigsData(shipped: true);
        AssetsBundleManager.Instance.LoadFontAssetBundle();
        SpriteSlots.Bind(this);
        background.Sprite = MapBgAtlasManager.Instance.GetMapBgSprite(UIAtlasManager.GetABName("login_bg"));
        TitlePeople.Before(background);
        m_lineObj.Active = false;
        LocalStore.InitAll();
        EventManager.OnChangeLanguage.BroadcastMessage();                  // there may have been none until now
        setAllText("", 1);
        setChengText("", 0);
        Run(Begin());
    }

    private IEnumerator Begin()
    {
        while (!Serving.IsCompleted)
            yield return null;
        if (mainDomain.Length == 0)
            EnterGame();
        else
            CheckVersion();
    }

    private void CheckVersion()
    {
        m_lineObj.Active = true;
        setAllText(CheckingVersion, 1);
        Fetch(mainDomain + "Version/Android/" + appVerName, appVerName, "", CheckVersion, CompareVersion);
        FileDownLoad(m_ResAssetBundleUrlEx + appResName, appResName, null, null, null);   // is wanted next, and comes meanwhile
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

    /// <summary>A program can't be replaced from here, least of all by one that nobody
    /// has signed: the player is told, and the game ends.</summary>
    private void UpdateApp()
    {
        Log.Info("UpdateApp");
        m_UIUpdateConfirm.InitConfirm(Text(TextId.NewVersionIsOut), End, End);

        void End() => m_UIUpdateConfirm.InitConfirm(Text(TextId.ProgramTooOld), App.Quit, null, TextId.LeaveGame);
    }

    private void DownAndCheckAbFileMd5()
    {
        Log.Info("DownAndCheckAbFileMd5");
        setAllText(GettingList, 1);
        Fetch(m_ResAssetBundleUrlEx + appResName, appResName, ListComes, DownAndCheckAbFileMd5,
            text => Check(new(text)));
    }

    /// <summary>Fetches a small text; asks the player when that fails.</summary>
    private void Fetch(string url, string name, string status, Action again, Action<string> got)
    {
        Log.Info(url);
        FileDownLoad(url, name, Read, part => setChengText(status, part), _ => AskAgain(again));

        void Read(string coming)
        {
            var text = File.ReadAllText(coming);
            if (Keep(coming))
                got(text);
            else
                AskAgain(again);
        }
    }

    private void AskAgain(Action again)
    {
        if (_blocked == null)
            FindCause(appVerName);
        m_UIUpdateConfirm.InitConfirm(_blocked == null ? Text(TextId.UpdateServerUnreachable) : Text(TextId.CannotWriteUpdate, _blocked),
            again, App.Quit, TextId.TryAgain, TextId.LeaveGame);
        _blocked = null;
    }

    /// <summary>A transfer has failed: the network did it, unless the file's folder takes no files.</summary>
    private void FindCause(string name) => IsDone(Path.GetDirectoryName(Common.GetAssetBundleUpdatePath(name))!, folder =>
    {
        const int size = 4096;
        Directory.CreateDirectory(folder);
        var sample = Path.Combine(folder, "sample.new");
        File.WriteAllBytes(sample, new byte[size]);
        File.Delete(sample);
    });

    /// <summary>Puts what has come in the place of the old file. It is as old as on the server.</summary>
    private bool Keep(string coming, DateTime? made = null) => IsDone(coming[..^_coming.Length], path =>
    {
        File.SetLastWriteTimeUtc(coming, made ?? DateTime.UtcNow);
        File.Delete(path);                                                 // Windows moves nothing over the pictures that this window shows
        File.Move(coming, path, overwrite: true);
    });

    /// <summary>Changes a file, unless missing rights, a full disk or another program prevent it; the player is told then.</summary>
    private bool IsDone(string path, Action<string> change)
    {
        try
        {
            change(path);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path}: {e.Message}");
            _blocked = path;
            return false;
        }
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
