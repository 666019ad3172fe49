/*
 * Plays the client's start-up update against a local server, and the replacement of the whole game
 * by a signed archive. Offer publishes a version and a list of bundles, Have puts files where
 * earlier downloads lie, and Open starts the updater. Until then runs frames and transfers until a
 * condition holds, mostly that a question is shown or that the game has been entered. Between
 * these steps the tests break, block or forge something and check what is fetched, told to the
 * player and left on disk.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Tasks;

namespace Tests;

public sealed class UpdaterTests : IDisposable
{
    private const string Bundles = "AssetBundle/Android/";

    private readonly Folder _folder = new();
    private readonly FileServer _server = new();
    private readonly TestBackend _window = new();
    private UIUpdate _updater = null!;

    public UpdaterTests()
    {
        SampleWorld.Ship();
        Setup.Register();
        Scenes.Define(91, () => { });
        App.Start(_window, 91);
        // The program is 1.2.4 and the offer below is 1.2.3 with an empty list. By default there
        // is thus neither a newer program nor a bundle to fetch, and the updater goes straight
        // into the game.
        GameFrame.AppVersion = "1.2.4";
        UIUpdate.mainDomain = _server.Address;
        Offer("1.2.3");
    }

    /// <summary>
    /// The updater is done when it has handed over to the Splash state.
    /// </summary>
    private static bool IsInGame => StateMachine.Instance.CurrentState is Splash;
    private UIUpdateConfirm Box => _updater.m_UIUpdateConfirm;

    public void Dispose()
    {
        App.Quit();
        Setup.Clear();
        // Serving is static, and one test replaces it by a task of its own, so it goes back to a
        // finished one.
        UIUpdate.Serving = Task.CompletedTask;
        _server.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void FetchesWhatHasChangedAndNothingElse()
    {
        // One bundle matches the list, one is outdated and one is missing. The figure is outdated
        // too, but it is not fetched here: its old copy is only removed, which is why the count
        // below says 2 and not 3.
        Have("same.assetbundle", "same");
        Have("old.assetbundle", "old");
        Have("char100001.assetbundle", "old figure");
        Offer("1.2.3", ("same.assetbundle", "same"), ("old.assetbundle", "new"), ("more.assetbundle", "more"),
            ("char100001.assetbundle", "new figure"));

        Open();
        Until(() => Box.m_comfirmWin.Active);
        // Nothing may be fetched before the player has agreed.
        Assert.Empty(Fetched);
        _window.Click(Box.m_comfirmOk.Node);
        Until(() => _updater.text1.Text == "已完成 0 / 2");
        Until(() => IsInGame);

        Assert.Equal(["more.assetbundle", "old.assetbundle"], Fetched.Order());
        Assert.Equal(("same", "new", "more", ""),
            (Read("same.assetbundle"), Read("old.assetbundle"), Read("more.assetbundle"), Read("char100001.assetbundle")));
        // The version is the first line of the list that Offer writes, stored once the update is
        // through.
        Assert.Equal(77, LocalStore.GetIntValue(LocalName.MD5Version));
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("forged")]
    [InlineData("endless")]
    [InlineData("gone")]
    public void KeepsTheOldFileUntilTheNewOneIsWholeAndRight(string fault)
    {
        Have("a.assetbundle", "old");
        // The list keeps the hash and size of "new content"; the faults below change only what the
        // server delivers.
        Offer("1.2.3", ("a.assetbundle", "new content"));
        _server.Broken = fault == "cut" ? Bundles + "a.assetbundle" : null;
        // The forged text is 11 characters long, just like the right one, so only its hash gives
        // it away. The endless one has 5000 instead of 11.
        if (fault == "forged")
            Put("a.assetbundle", "old content");
        else if (fault == "endless")
            Put("a.assetbundle", new('x', 5000));
        else if (fault == "gone")
            _server.Files.Remove(Bundles + "a.assetbundle");

        Open();
        Until(() => Box.m_comfirmWin.Active);
        _window.Click(Box.m_comfirmOk.Node);
        // All four faults end in the same refusal with a button to try again. The old file must
        // still be readable, and the game not yet entered.
        Until(() => Box.m_comfirmWin.Active && Box.m_confirmString.Text.Contains("拒絕"));
        Assert.Equal("再試一次", Box.m_comfirmOk.Node.Down<Label>()!.Text);
        Assert.Equal("old", Read("a.assetbundle"));
        Assert.False(IsInGame);

        _server.Broken = null;
        Put("a.assetbundle", "new content");
        _window.Click(Box.m_comfirmOk.Node);
        Until(() => IsInGame);
        Assert.Equal("new content", Read("a.assetbundle"));
    }

    [Fact]
    public void WaitsForAServerThatIsStillStarting()
    {
        var serving = new TaskCompletionSource();
        (UIUpdate.Serving, UIUpdate.mainDomain) = (serving.Task, "");
        Open();
        // One second of frames passes while the server isn't ready. No state may be entered and no
        // request sent.
        for (var i = 0; i < 10; i++)
            App.Step(0.1);
        Assert.Null(StateMachine.Instance.CurrentState);
        Assert.Empty(_server.Asked);

        // The address is set before the task completes, because the updater may read it as soon as
        // it stops waiting.
        UIUpdate.mainDomain = _server.Address;
        serving.SetResult();
        Until(() => IsInGame);
        Assert.Contains("Version/Android/app.ver", _server.Asked);
    }

    [Fact]
    public void AnotherGameMayFetchTheSameJustNow()
    {
        string left = Common.GetAssetBundleUpdatePath("a.assetbundle.1.new"), taken = Common.GetAssetBundleUpdatePath("app.ver.new");
        // A folder under this name makes it impossible to write a file there, as when another game
        // holds it; the updater has to get by. Creating it also creates the update folder that the
        // next line needs.
        Directory.CreateDirectory(taken);
        File.WriteAllText(left, "half");
        // A day back, so that it looks like a leftover and not like a transfer still going on.
        // Such a file has to be cleared away.
        File.SetLastWriteTimeUtc(left, DateTime.UtcNow.AddDays(-1));
        Open();
        Until(() => IsInGame);
        Assert.False(File.Exists(left));
    }

    [Fact]
    public void SizesThatLieKeepNobodyOut()
    {
        Offer("1.2.3", ("a.assetbundle", "a"), ("b.assetbundle", "b"));
        // Both sizes turn from 1 into the largest long, so adding them up would overflow. The
        // hashes still match, and the files must be accepted. The replacement would also hit a
        // hash that begins with 1, which matters if the contents are changed.
        Put("MD5", Encoding.UTF8.GetString(_server.Files[Bundles + "MD5"]).Replace(",1", $",{long.MaxValue}"));
        Open();
        Until(() => Box.m_comfirmWin.Active);
        _window.Click(Box.m_comfirmOk.Node);
        Until(() => IsInGame);
        Assert.Equal("ab", Read("a.assetbundle") + Read("b.assetbundle"));
    }

    [Fact]
    public void RefusesNamesThatLeaveTheFolder()
    {
        // One name climbs out of the folder and the other is absolute. The question still speaks
        // of 2 files, but none of them is asked for, and the game starts all the same.
        Offer("1.2.3", ("../../evil.txt", "x"), ("/tmp/evil.txt", "x"));
        Open();
        Until(() => Box.m_comfirmWin.Active);
        Assert.Contains("2", Box.m_confirmString.Text);
        _window.Click(Box.m_comfirmOk.Node);
        Until(() => IsInGame);
        Assert.Empty(Fetched);
    }

    [Theory]
    [InlineData("", "tcn", "無法寫入", "再試一次")]
    [InlineData("a.assetbundle", "scn", "无法写入", "再试一次")]
    public void SaysWhatCanNotBeWrittenAndGoesOnOnceItCan(string name, string language, string told, string button)
    {
        LocalStore.SetStringValue(LocalName.Language, language);
        Offer("1.2.3", ("a.assetbundle", "new"));
        // An empty name gives the update folder itself, whose trailing slash has to go before a
        // file can be put in its place.
        var path = Common.GetAssetBundleUpdatePath(name).TrimEnd('/');
        if (name == "")
            File.WriteAllText(path, "in the way of the folder");
        else
            Directory.CreateDirectory(Path.Combine(path, "in the way of the file"));

        Open();
        Until(() => Box.m_comfirmWin.Active);
        // A blocked folder is reported before any question about updates, so there is nothing to
        // agree to yet. A blocked file shows only once the download is allowed.
        if (name != "")
            _window.Click(Box.m_comfirmOk.Node);
        // The first round tries again with the obstacle still there and must get the same message.
        // The second leaves the box open, to be clicked after the obstacle is gone.
        for (var i = 0; i < 2; i++)
        {
            Until(() => Box.m_comfirmWin.Active && Box.m_confirmString.Text.Contains(told));
            Assert.Contains(path, Box.m_confirmString.Text);
            Assert.Equal(button, Box.m_comfirmOk.Node.Down<Label>()!.Text);
            if (i == 0)
                _window.Click(Box.m_comfirmOk.Node);
        }

        if (name == "")
            File.Delete(path);
        else
            Directory.Delete(path, recursive: true);
        _window.Click(Box.m_comfirmOk.Node);
        // With the folder writable again, the updater only now gets to ask about the update, so
        // this case needs one more click.
        if (name == "")
        {
            Until(() => Box.m_comfirmWin.Active && Box.m_confirmString.Text.Contains("需要更新"));
            _window.Click(Box.m_comfirmOk.Node);
        }

        Until(() => IsInGame);
        Assert.Equal("new", Read("a.assetbundle"));
    }

    /// <summary>
    /// Against 1.2.4, the test expects 1.0.10 to count as newer: its last number, 10 against 4,
    /// outweighs the lower middle one. What follows an @ is not part of the version, so the third
    /// case is equal and the game starts.
    /// </summary>
    [Theory]
    [InlineData("1.3.0", true)]
    [InlineData("1.0.10", true)]
    [InlineData("1.2.4@http://elsewhere/", false)]
    public void ANewerProgramIsNeitherFetchedNorStarted(string online, bool isNewer)
    {
        Offer(online);
        Open();
        Until(() => isNewer ? Box.m_comfirmWin.Active : IsInGame);
        Assert.Equal(isNewer, !IsInGame);
        Assert.DoesNotContain("qv.apk", _server.Asked);
    }

    [Fact]
    public void AnUnreachableServerIsAskedAgain()
    {
        // Without the version file the updater can't go on and shows its box. Agreeing must ask
        // the server again, not repeat the old failure.
        _server.Files.Remove("Version/Android/app.ver");
        Open();
        Until(() => Box.m_comfirmWin.Active);
        Offer("1.2.3");
        _window.Click(Box.m_comfirmOk.Node);
        Until(() => IsInGame);
    }

    [Theory]
    [InlineData("signed", "")]
    [InlineData("signed by another", "已拒絕安裝")]
    [InlineData("without a signature", "下載失敗")]
    [InlineData("signed long ago", "比現在的還舊")]
    [InlineData("stopped half way", "可以繼續玩")]
    public void AWholeGameIsUnpackedOnlyWhenItsPublisherHasSignedIt(string how, string told)
    {
        var isInstalled = how == "signed";
        using var key = RSA.Create(2048);
        using var other = RSA.Create(2048);
        var zip = new MemoryStream();
        // The archive has to be disposed before the bytes are taken, because its directory is
        // written only then. The stream stays open for that.
        using (var archive = new ZipArchive(zip, ZipArchiveMode.Create, leaveOpen: true))
        {
            // 1.10.0 is newer than the running 1.2.4 when its parts are compared as numbers,
            // though not as text, and 0.9.9 is older. The licences entry comes second; in the last
            // case a file stands in its way, so the unpacking fails there.
            foreach (var name in new[] { $"program/{(how == "signed long ago" ? "0.9.9" : "1.10.0")}/game.txt", "licences/all.txt" })
            {
                using var entry = new StreamWriter(archive.CreateEntry(name).Open());
                entry.Write("new game");
            }
        }

        _server.Files["lumbo.zip"] = zip.ToArray();
        // The signature by another key is sound in itself but doesn't belong to the publisher's
        // key that the installer knows.
        _server.Files["lumbo.zip.sig"] = (how == "signed by another" ? other : key)
            .SignData(zip.ToArray(), HashAlgorithmName.SHA256, RSASignaturePadding.Pss);
        if (how == "without a signature")
            _server.Files.Remove("lumbo.zip.sig");
        (UIPcUpdate.PublisherKey, UIPcUpdate.GameFolder) = (key.ExportSubjectPublicKeyInfoPem(), _folder["game"]);
        Directory.CreateDirectory(_folder["game"]);
        if (how == "stopped half way")
            File.WriteAllText(_folder["game/licences"], "in the way of the folder");

        var installer = Updating.Copy<UIPcUpdate>();
        App.Step(0.01);
        // The text fits a countdown from ten seconds: 10 - 3.517 = 6.483, shown as 6.5. The next
        // step of 7 seconds goes past its end.
        App.Step(3.517);
        Assert.StartsWith("6.5 ", installer.tip.Text);
        App.Step(7);
        Until(() => isInstalled ? File.Exists(_folder["game/licences/all.txt"]) : installer.tip.Text.Contains(told));
        // Whatever the outcome, no downloaded part or marker may stay behind in the update folder.
        Until(() => Directory.GetFiles(Common.GetAssetBundleUpdatePath("")).Length == 0);
        Assert.Equal(isInstalled, File.Exists(_folder["game/program/1.10.0/game.txt"]));
        // A refused or broken installation must not leave even an empty version folder, which
        // could be taken for an installed game.
        Assert.Equal(isInstalled, Directory.Exists(_folder["game/program/1.10.0"]));
    }

    /// <summary>Somebody has switched the machine off, and plays the old game again.</summary>
    [Fact]
    public void WhatAnInstallerHasLeftGoesAtTheNextStartUnlessItStillRuns()
    {
        UIPcUpdate.GameFolder = _folder["game"];
        var begun = Directory.CreateDirectory(_folder["game/program/1.10.0"]);
        Directory.CreateDirectory(_folder["game/program/1.9.0"]);
        Have("lumbo.zip.part", "half a game");
        // Names the version whose unpacking had begun. Only that folder may be removed later;
        // 1.9.0 is complete and stays.
        Have("lumbo.zip.begun", "1.10.0");
        Have("a.assetbundle", "an update");

        // Holding the marker open without sharing stands for an installer that is still at work,
        // so the clearing must leave everything alone. Once it is released, the same call removes
        // the marker, the partial archive and the begun folder, but not the ordinary bundle.
        using (File.Open(Common.GetAssetBundleUpdatePath("lumbo.zip.begun"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            UIPcUpdate.ClearUp();
        Assert.True(begun.Exists);
        Assert.Equal("half a game", Read("lumbo.zip.part"));

        UIPcUpdate.ClearUp();
        Assert.Equal([_folder["game/program/1.9.0"]], Directory.GetDirectories(_folder["game/program"]));
        Assert.Equal("a.assetbundle", Path.GetFileName(Assert.Single(Directory.GetFiles(Common.GetAssetBundleUpdatePath("")))));
    }

    /// <summary>
    /// The bundles the server was asked for, without the folder prefix and without the list itself.
    /// It is evaluated anew at each use, so it reflects the requests made up to then.
    /// </summary>
    private IEnumerable<string> Fetched =>
        _server.Asked.Where(a => a.StartsWith(Bundles, StringComparison.Ordinal) && a != Bundles + "MD5").Select(a => a[Bundles.Length..]);

    private void Offer(string version, params (string Name, string Content)[] bundles)
    {
        _server.Files["Version/Android/app.ver"] = Encoding.UTF8.GetBytes(version);
        foreach (var (name, content) in bundles)
            Put(name, content);
        // The list starts with its version, followed by lines of name, MD5 in lower-case hex and
        // size; "new content" gets the size 11. The size counts characters, which equals the bytes
        // only for plain ASCII contents. Bundles of an earlier offer stay on the server but leave
        // the list.
        Put("MD5", "77\n"
            + string.Join('\n',
                bundles.Select(b => $"{b.Name},{Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(b.Content)))},{b.Content.Length}")));
    }

    private void Put(string name, string content)
    {
        // The server may be answering a request while a test changes its files, hence the lock.
        lock (_server.Files)
            _server.Files[Bundles + name] = Encoding.UTF8.GetBytes(content);
    }

    /// <summary>
    /// Puts a file where the client keeps its downloads, as if an earlier update had fetched it.
    /// </summary>
    private static void Have(string name, string content)
    {
        Directory.CreateDirectory(Common.GetAssetBundleUpdatePath(""));
        File.WriteAllText(Common.GetAssetBundleUpdatePath(name), content);
    }

    /// <summary>
    /// A missing file reads as an empty text, which lets a test compare removed and present files
    /// in one go.
    /// </summary>
    private static string Read(string name) =>
        File.Exists(Common.GetAssetBundleUpdatePath(name)) ? File.ReadAllText(Common.GetAssetBundleUpdatePath(name)) : "";

    /// <summary>
    /// Not part of the constructor, because a test first has to arrange the server and the disk
    /// that the updater will meet.
    /// </summary>
    private void Open() => _updater = Updating.Copy<UIUpdate>();

    private void Until(Func<bool> holds) => Frames.Until(holds, () => _folder.Lines, DownloadManager.Instance.Update);
}
