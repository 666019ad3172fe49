/*
 * Checks that the newest data wins however game versions and updates follow one another. Every
 * version or update has a number, which is written into its bundles as a picture width and a table
 * ID and into their file times as an hour. Ship installs a version, Offer fills the update folder,
 * Start publishes that folder on a local server and lets the client update itself, and Shows reads
 * the number back in four ways. The fields _shipped and _offered carry the expected state from
 * step to step.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using Server;

namespace Tests;

/// <summary>Versions are shipped and updates offered, in any order: the newest counts, for the client and for its server.</summary>
public sealed class CopyTests : IDisposable
{
    private const string Offers = "AssetBundle/Android/", Picture = "uispr_show";
    private const long Figure = 101003;
    /// <summary>
    /// The figure's bundle is kept apart from the others because its offset depends on its number;
    /// see OffsetOf.
    /// </summary>
    private static readonly string _figureFile = $"char{Figure}.assetbundle";
    private static readonly DateTime _begin = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly Folder _folder = new();
    private readonly FileServer _server = new();
    private readonly RSA _key = RSA.Create(2048);
    /// <summary>
    /// Bundle names joined with the number of the offer they came from, kept over all starts of one
    /// test, so that a second fetch is noticed.
    /// </summary>
    private readonly HashSet<string> _fetched = [];
    private TestBackend _window = new();
    /// <summary>
    /// The numbers of the version and the update put in place last, not the highest so far; 0 means
    /// none yet.
    /// </summary>
    private int _shipped, _offered;

    public CopyTests() => SampleWorld.Ship();

    public void Dispose()
    {
        End();
        _key.Dispose();
        _server.Dispose();
        _folder.Dispose();
    }

    /// <summary>Odd ones are versions of the game, even ones updates; each is made an hour after the one before.</summary>
    [Theory]
    [InlineData("1 2 3 4")]
    [InlineData("1 2 4 3")]
    [InlineData("1 3 2 4")]
    [InlineData("1 3 4 2")]
    [InlineData("1 4 2 3")]
    [InlineData("1 4 3 2")]
    [InlineData("3 1 2 4")]
    [InlineData("3 2 1 4")]
    [InlineData("3 4 1 2")]
    [InlineData("2 3 1 4")]
    [InlineData("2 1 4 3")]
    [InlineData("4 3 2 1")]
    public void TheNewestCounts(string order)
    {
        // In the order 3 2 1 4 the expected numbers are 3, 3, 2 and 4. Shipping 1 after 3 puts the
        // older program in place, so update 2 is then the newest.
        foreach (var number in order.Split(' ').Select(int.Parse))
        {
            if (number % 2 == 1)
                Ship(number);
            else
                Offer(number);
            // An update may be offered before there is any game, as in 2 1 4 3, and then there is
            // nothing to start.
            if (_shipped == 0)
                continue;
            // The second start finds nothing new on the server, and Start fails if a bundle is
            // fetched again.
            for (var starts = 0; starts < 2; starts++)
                Start();
            Shows(Math.Max(_shipped, _offered));
        }

        // With the updates withdrawn, the client has to show the shipped data again, even if an
        // earlier start has fetched something newer.
        Directory.Delete(_folder["update"], recursive: true);
        Start();
        _offered = 0;
        Shows(_shipped);
    }

    /// <summary>An unpacking that breaks off would leave windows in pieces, and a town without ground.</summary>
    [Fact]
    public void APackageKnowsWhatItHasLost()
    {
        Ship(1);
        var folder = Path.Combine(Device.ProgramFolder, "AssetBundles");
        var bundles = new DirectoryInfo(folder).GetFiles("*.assetbundle");
        // One line for each bundle, its length and then its name. Damaged finds what is missing or
        // too short against this list, and null means that the package is whole.
        File.WriteAllLines(Path.Combine(folder, "packed-files.txt"), bundles.Select(bundle => $"{bundle.Length} {bundle.Name}"));
        Assert.Null(BundleCopies.Damaged());

        using (var cut = bundles[^1].OpenWrite())
            cut.SetLength(cut.Length / 2);
        Assert.Equal(bundles[^1].Name, BundleCopies.Damaged());
        // Now two bundles are wrong, the first and the last of the list, and the one listed first
        // is named.
        bundles[0].Delete();
        Assert.Equal(bundles[0].Name, BundleCopies.Damaged());
    }

    private void Shows(int newest)
    {
        var tables = Common.m_Configs;
        var picture = Common.OpenBundle(Picture);
        var figure = Bundle.Open(Common.GetAssetBundleRealPath(_figureFile), OffsetOf(_figureFile));
        // Reads the number as the client's picture, as the client's figure, from the client's
        // tables, and from the newer of the shipped and the offered tables. Loading tables
        // replaces the shared configs, so each ID is read right after its own load. Something
        // missing gives null or 0 and so can't pass for the right number.
        var seen = (picture?.Load<Sprite>("it")?.Area.Width, figure?.Load<Sprite>("it")?.Area.Width,
            Common.InitConfigsData(shipped: false) ? Common.m_Configs.NetRoad[0].ID : 0,
            Common.ReadTables(BundleCopies.Newer(Common.TablesBundle, UpdateFolder.PathOf(_folder["update"], Common.TablesBundle)))
                ? Common.m_Configs.NetRoad[0].ID : 0);
        picture?.Close(dropLoaded: true);
        figure?.Close(dropLoaded: true);
        // Puts back the configs that the two table loads have replaced. This and the closing of
        // the bundles come before the assertion, so they happen even if it fails.
        Common.m_Configs = tables;
        Assert.Equal((newest, newest, newest, newest), seen);
    }

    /// <summary>By the installer where there is an older game already, else by hand. All are newer than this one.</summary>
    private void Ship(int number)
    {
        var (package, archive) = (_folder[$"package{number}"], _folder[$"{number}.zip"]);
        var bundles = Path.Combine("program", $"9.0.{number}", "AssetBundles");
        Write(Path.Combine(package, bundles), number);
        // Holds the same moment as the write times of the bundles, in Unix milliseconds.
        File.WriteAllText(Path.Combine(package, bundles, "packed.txt"), $"{new DateTimeOffset(Time(number)).ToUnixTimeMilliseconds()}");
        ZipFile.CreateFromDirectory(package, archive);
        // After 1, version 3 goes through the installer. After 3, version 1 is unpacked by hand,
        // as going back to an older game is not an update.
        if (_shipped == 0 || _shipped > number)
            ZipFile.ExtractToDirectory(archive, _folder["game"]);
        else
            Install(File.ReadAllBytes(archive));
        (Device.ProgramFolder, _shipped) = (Path.Combine(_folder["game"], "program", $"9.0.{number}"), number);
    }

    private void Install(byte[] archive)
    {
        _server.Files["lumbo.zip"] = archive;
        _server.Files["lumbo.zip.sig"] = _key.SignData(archive, HashAlgorithmName.SHA256, RSASignaturePadding.Pss);
        (UIPcUpdate.PublisherKey, UIPcUpdate.GameFolder) = (_key.ExportSubjectPublicKeyInfoPem(), _folder["game"]);
        Begin();
        var installer = Updating.Copy<UIPcUpdate>();
        App.Step(0.01);
        // Eleven seconds in one step carry the installer past its countdown. The wait then ends
        // when it asks for a restart.
        App.Step(11);
        Until(() => installer.tip.Text == Text(TextId.RestartByHand));
    }

    /// <summary>A full disk can leave it so.</summary>
    [Fact]
    public void AnEmptyListOfUpdatesIsWrittenAnew()
    {
        Publish();
        var list = UpdateFolder.PathOf(_folder["update"], "MD5");
        var before = File.ReadAllText(list);
        // The file is still there but empty, and must not be taken for an up-to-date list.
        File.WriteAllText(list, "");
        Publish();
        Assert.Equal(before, File.ReadAllText(list));
    }

    private void Offer(int number)
    {
        Write(_folder["update/" + Offers], number);
        _offered = number;
    }

    private void Publish()
    {
        // The list is made first, so that it is among the files copied to the server. Clearing the
        // server drops what an earlier offer had. Names use forward slashes, as they are matched
        // against request paths.
        UpdateFolder.List(_folder["update"], "1.0.0");
        _server.Files.Clear();
        foreach (var file in Directory.EnumerateFiles(_folder["update"], "*", SearchOption.AllDirectories))
            _server.Files[Path.GetRelativePath(_folder["update"], file).Replace('\\', '/')] = File.ReadAllBytes(file);
    }

    /// <summary>Whoever is asked agrees; nobody is asked for the same bundle twice.</summary>
    private void Start()
    {
        Begin();
        Publish();
        // Cleared after publishing, so that the check at the end sees only the requests of this
        // start.
        _server.Asked.Clear();
        var updater = Updating.Copy<UIUpdate>();
        // The progress line is hidden before the updater gets going as well as after it ends.
        // Without waiting for it to appear, the next wait could end at once.
        Until(() => updater.m_lineObj.Active);
        Until(() =>
        {
            if (updater.m_UIUpdateConfirm.m_comfirmWin.Active)
                _window.Click(updater.m_UIUpdateConfirm.m_comfirmOk.Node);
            return !updater.m_lineObj.Active;
        });
        // Adding the same name for the same offer a second time gives false and fails the test.
        // The same name under a later offer is a new entry and allowed.
        Assert.All(_server.Asked.Where(name => name.EndsWith(".assetbundle", StringComparison.Ordinal)),
            name => Assert.True(_fetched.Add($"{name} {_offered}"), $"{name} {_offered} came again"));
    }

    private void Begin()
    {
        // Ends any app from an earlier start, then builds a new one with a new window, so that
        // nothing held in memory can hide what is on disk.
        End();
        Setup.Register();
        Scenes.Define(95, () => { });
        App.Start(_window = new(), 95);
        // Equal to the version that Publish puts in the list, so the updater sees no newer program
        // and turns to the bundles.
        GameFrame.AppVersion = "1.0.0";
        UIUpdate.mainDomain = _server.Address;
    }

    private static void End()
    {
        App.Quit();
        Setup.Clear();
    }

    private static void Write(string folder, int number)
    {
        Directory.CreateDirectory(folder);
        var source = Directory.CreateTempSubdirectory("show-tables").FullName;
        // The table has one row whose ID is the number, and the pictures are that many pixels
        // wide; Shows reads both back.
        File.WriteAllText(Path.Combine(source, "NetRoad.txt"), $"ID | nameTn\n{number} | it\n");
        var tables = TableText.Build(source).Bytes;
        Directory.Delete(source, recursive: true);
        foreach (var (name, file, data) in new[]
        {
            (Picture + ".assetbundle", "it.png", new Bitmap(number, 1).ToPng()), (_figureFile, "it.png", new Bitmap(number, 1).ToPng()),
            (Common.TablesBundle, "Configs.txt", tables),
        })
        {
            var path = Path.Combine(folder, name);
            Bundle.Write(path, OffsetOf(name), [(file, data)]);
            // Set after the bundle is written, since writing would stamp it with the present time
            // and the order of the numbers would be lost.
            File.SetLastWriteTimeUtc(path, Time(number));
        }
    }

    /// <summary>
    /// The figure's last digit is doubled and added: 101003 gives 3, hence 6 more than the common
    /// offset. Writing and opening must agree on this, so both go through here.
    /// </summary>
    private static ulong OffsetOf(string file) => AssetBundleMgr.offsetValue + (file == _figureFile ? (ulong)(Figure % 10 * 2) : 0);

    private static DateTime Time(int number) => _begin.AddHours(number);

    private void Until(Func<bool> holds) => Frames.Until(holds, () => _folder.Lines, DownloadManager.Instance.Update);
}
