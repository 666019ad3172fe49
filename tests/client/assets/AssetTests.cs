/*
 * Exercises how the client finds, opens, fetches and pools its assets, from bundles on disk to
 * layouts, pictures, transfers and sounds. A test writes small bundles to the shipped or the
 * update path, asks a manager for their content and checks what comes back, what was logged or
 * what the local server was asked for. The managers are reached through static members, so the
 * constructor starts a fresh app and Dispose tears it down around every test case. Work that spans
 * frames goes on only while a test steps the app, mostly through Frames.Until, and transfers also
 * need DownloadManager.Update.
 */
using System.Reflection;
using System.Text;
using Content;

namespace Tests;

public sealed class AssetTests : IDisposable
{
    private readonly Folder _folder = new();
    private readonly FileServer _server = new();
    private readonly TestBackend _window = new();

    /// <summary>
    /// xUnit makes a new instance for each test case, so this runs before every one. The scene must
    /// be defined before App.Start names it, and the program folder is set first so that the app
    /// starts with its shipped files inside the temporary folder.
    /// </summary>
    public AssetTests()
    {
        Setup.Register();
        Scenes.Define(93, () => { });
        Device.ProgramFolder = _folder["shipped"];
        App.Start(_window, 93);
    }

    /// <summary>
    /// The app stops before the server and the folder it works with go away. The configs are static
    /// and some tests fill them, so a new object keeps their rows out of the next test.
    /// </summary>
    public void Dispose()
    {
        App.Quit();
        Setup.Clear();
        Common.m_Configs = new();
        _server.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void ADownloadedBundleWinsOverTheShippedOne()
    {
        // Both copies carry the same bundle name and differ only in folder and text. Deleting the
        // update at the end must bring the shipped text back, which shows that the choice is made
        // again after a clearing and not remembered.
        Write(Common.GetAssetBundlePath("mapdata.assetbundle"), ("101.txt", "shipped"));
        Assert.Equal("shipped", MapText());
        Write(Common.GetAssetBundleUpdatePath("mapdata.assetbundle"), ("101.txt", "newer"));
        Assert.Equal("newer", MapText());
        File.Delete(Common.GetAssetBundleUpdatePath("mapdata.assetbundle"));
        Assert.Equal("shipped", MapText());

        static string MapText()
        {
            var bytes = MapAtlasManager.Instance.GetMapData(101)!;
            // Map data is handed out once: a second request straight after the first gives null.
            // ClearMapData has to follow, or the next MapText would get null instead of reading
            // the bundle again.
            Assert.Null(MapAtlasManager.Instance.GetMapData(101));
            MapAtlasManager.Instance.ClearMapData();
            return Encoding.UTF8.GetString(bytes);
        }
    }

    [Fact]
    public void ABundleCloseWhenItsLastUserGoes()
    {
        Write(Common.GetAssetBundlePath("effect.assetbundle"), ("effect.txt", "x"));
        var bundles = AssetsBundleManager.Instance;
        // Three loads count as three users of one bundle. After two unloads it is still held, so
        // OpenBundle gives null; the third unload frees it and opening succeeds.
        for (var i = 0; i < 3; i++)
            Assert.NotNull(bundles.LoadAssets<TextAsset>(EAssetsType.BattleEffect, "effect"));
        bundles.UnLoadAssets("effect", false);
        bundles.UnLoadAssets("effect", false);
        Assert.Null(Common.OpenBundle("effect"));
        bundles.UnLoadAssets("effect", false);
        Assert.NotNull(Common.OpenBundle("effect"));
    }

    [Fact]
    public void PaintedWordsFollowThePlayersScript()
    {
        Write(Common.GetAssetBundlePath("miss.assetbundle"), ("miss.txt", "閃避"));
        Write(Common.GetAssetBundlePath("miss_cn.assetbundle"), ("miss.txt", "闪避"));
        Write(Common.GetAssetBundlePath("flee.assetbundle"), ("flee.txt", "逃跑"));
        // Going back to the first script at the end shows that a picture loaded for one script
        // does not stick. Only "miss" has a _cn bundle, so "flee" has to come from its plain
        // bundle under both scripts.
        foreach (var (script, miss) in new[] { ("tcn", "閃避"), ("scn", "闪避"), ("tcn", "閃避") })
        {
            LocalStore.SetStringValue(LocalName.Language, script);
            Assert.Equal((miss, "逃跑"), (Text("miss"), Text("flee")));
        }

        static string? Text(string name) => AssetsBundleManager.Instance.LoadAssets<TextAsset>(EAssetsType.BattleEffect, name)?.Text;
    }

    [Fact]
    public void CommasStandInTheMiddleInTaiwanAndAtTheLeftOnTheMainland()
    {
        const string font = "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc";
        // The glyphs must come from a real typeface, so the test is skipped on machines without it
        // rather than failing there.
        Assert.SkipUnless(File.Exists(font), "the typeface is not installed");
        using var sheet = new Sheet();
        Write(Common.GetAssetBundlePath("fonts.assetbundle"), FontBundles.Job([(font, 3)]).Make().Files);
        AssetsBundleManager.Instance.LoadFontAssetBundle();
        sheet.Text("，", 100, 100);
        Assert.Equal((50, 20, 50), (Middle("tcn"), Middle("scn"), Middle("tcn")));
        Texts.Fonts();

        int Middle(string script)
        {
            LocalStore.SetStringValue(LocalName.Language, script);
            // The stored language alone does not change text that is already laid out. Rereading
            // comes after the language is set and before the frames are drawn, so that the single
            // drawn item belongs to the new script.
            Texts.Reread();
            sheet.Frames();
            var comma = Assert.Single(sheet.Window.Drawn);
            // Turns the comma's centre into a place on a scale where 50 is the middle, rounded to
            // the nearest ten so that small differences between typefaces don't matter. An offset
            // of -31 from the middle gives 19, then 1.9, then 20.
            return (int)MathF.Round(((comma.A.At.X + comma.C.At.X) / 2 - Sheet.Middle.X + 50) / 10) * 10;
        }
    }

    /// <summary>As when a window is closed before it has come, and opened again.</summary>
    [Fact]
    public void ALayoutThatIsStillBeingReadComesForWhoeverAsksNext()
    {
        Write(Common.GetAssetBundlePath("uibox.assetbundle"), ("Box.ui", "node\n  image ~face 10x10"));
        var (come, layouts) = (new List<Node?>(), AssetsBundleManager.Instance);
        // Both requests are started before the test waits on any frame, so the second comes while
        // the first may still be reading. Both callbacks must fire, and with the same node, not
        // with two copies of it.
        for (var i = 0; i < 2; i++)
            CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, layouts.LoadUIPrefabAsyc(EAssetsType.NewUI, "Box", come.Add));
        Frames.Until(() => come.Count == 2, () => _folder.Lines);
        Assert.NotNull(come[0]);
        Assert.Same(come[0], come[1]);
    }

    /// <summary>
    /// Runs the same fault through both ways of loading: at once, and as a coroutine that delivers
    /// in a later frame.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnUpdateWithAFaultInItsLayoutLeavesTheWindowAsItWas(bool isLater)
    {
        Write(Common.GetAssetBundlePath("uibox.assetbundle"), ("Box.ui", "node\n  image ~shipped 10x10"));
        // The word "imagine" on the second line is what the layout reader can't accept. The loader
        // then has to fall back to the shipped layout and log the place as Box.ui:2, so that the
        // faulty line can be found.
        Write(Common.GetAssetBundleUpdatePath("uibox.assetbundle"), ("Box.ui", "node\n  imagine ~newer 10x10"));
        var layouts = AssetsBundleManager.Instance;
        var come = isLater ? null : layouts.LoadUIPrefab(EAssetsType.NewUI, "Box");
        if (isLater)
            CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, layouts.LoadUIPrefabAsyc(EAssetsType.NewUI, "Box", found => come = found));
        Frames.Until(() => come != null, () => _folder.Lines);
        Assert.NotNull(come!.Find("shipped"));
        Assert.Contains(_folder.Lines, line => line.Contains("Box.ui:2", StringComparison.Ordinal));
    }

    [Fact]
    public void ItemPicturesComeFromTheAtlasOfTheirNumber()
    {
        // This list has a single line and yields no range, so the sprite is null and the failure
        // is logged.
        Write(Common.GetAssetBundlePath("itemaltlist.assetbundle"), ("ItemAltList.txt", "first,last,atlas is no header\n"));
        Assert.Null(ItemAtlasManager.Instance.GetItemSprite(15));
        Assert.Contains("Error: 读取道具图集配置文件失败", _folder.Lines);
        // The manager keeps the list it has read. Without this the corrected list below would not
        // be looked at.
        ItemAtlasManager.DestroyInstance();

        File.Delete(Common.GetAssetBundlePath("itemaltlist.assetbundle"));
        // The first line is skipped as a header, and blanks and both kinds of line ending occur on
        // purpose. Number 11 lies in the first and the last range, 15 only in the first. Since 15
        // must give null although the atlas holds a 15.png, the later range that also starts at 10
        // is expected to count instead of the earlier one.
        Write(Common.GetAssetBundlePath("itemaltlist.assetbundle"), ("ItemAltList.txt", "header\n 10, 20 ,1\r\n30,40,2\n10,12,1\n"));
        var png = new Bitmap(2, 2).ToPng();
        Bundle.Write(Common.GetAssetBundlePath("itemalt_1.assetbundle"), AssetBundleMgr.offsetValue, [("11.png", png), ("15.png", png)]);
        Assert.NotNull(ItemAtlasManager.Instance.GetItemSprite(11));
        Assert.Null(ItemAtlasManager.Instance.GetItemSprite(15));
    }

    [Fact]
    public void AtMostFiveFilesComeAtOnceAndEachOnlyOnce()
    {
        // Seven files are asked for twice each, which makes 14 callbacks but only 7 requests. The
        // missing file adds one more request, hence 8 in the server's record.
        var (done, failed, most) = (new List<string>(), new List<string>(), 0);
        for (var i = 0; i < 7; i++)
        {
            _server.Files[$"f{i}"] = [1];
            foreach (var _ in new[] { 1, 2 })
                DownloadManager.Instance.Download($"{_server.Address}f{i}", path => done.Add(Path.GetFileName(path)),
                    null, null, _folder[$"f{i}"]);
        }

        DownloadManager.Instance.Download(_server.Address + "none", null, null, failed.Add, _folder["none"]);
        Frames.Until(() => done.Count == 14 && failed.Count > 0, () => _folder.Lines, () =>
        {
            DownloadManager.Instance.Update();
            // Sampled after every update, so the highest value is the real peak of transfers
            // running together, here 5 of the 8 wanted.
            most = Math.Max(most, DownloadManager.Instance.DowningLoaderCount);
        });

        Assert.Equal((14, 7, 1, 5), (done.Count, done.Distinct().Count(), failed.Count, most));
        Assert.Equal(8, _server.Asked.Count);
        Assert.False(File.Exists(_folder["none"]));
        // The target file exists already, so the callback comes at once, without an update and
        // without the address being used. That is why the count is checked on the very next line.
        DownloadManager.Instance.Download("never asked", path => done.Add(path), null, null, _folder["f1"]);
        Assert.Equal(15, done.Count);
    }

    [Fact]
    public void WhatHasJustComeIsNotFetchedAnew()
    {
        var (done, url) = (new List<string>(), _server.Address + "list");
        _server.Files["list"] = [1];
        // One update starts the transfer. The wait that follows runs no further updates, so the
        // file reaches the disk while the manager has yet to deal with its completion.
        DownloadManager.Instance.DownloadAnew(url, null, null, null, _folder["list"]);
        DownloadManager.Instance.Update();
        Frames.Until(() => File.Exists(_folder["list"]), () => _folder.Lines);
        for (var i = 0; i < 2; i++)
        {
            DownloadManager.Instance.DownloadAnew(url, done.Add, null, null, _folder["list"]);
            Frames.Until(() => done.Count > i, () => _folder.Lines, DownloadManager.Instance.Update);
            // Waits until no loader is counted, so that the second round is a new request. The
            // first round is served by the transfer that has just finished, leaving 1 request; the
            // second really fetches and makes it 2.
            Frames.Until(() => DownloadManager.Instance.DowningLoaderCount == 0, () => _folder.Lines, DownloadManager.Instance.Update);
            Assert.Equal(1 + i, _server.Asked.Count);
        }
    }

    [Fact]
    public void TransfersWaitForTheNetworkAndGoOnWithIt()
    {
        // The known state of the network is a private static field, so the test sets it by
        // reflection in place of a real change of connection.
        var network = typeof(Network).GetField("_known", BindingFlags.Static | BindingFlags.NonPublic)!;
        var done = new List<string>();
        // Puts the file on the server, asks for it and updates once, which gives the transfer its
        // chance to start under the network state set just before.
        void Ask(string name)
        {
            _server.Files[name] = [1];
            DownloadManager.Instance.Download(_server.Address + name, done.Add, null, null, _folder[name]);
            DownloadManager.Instance.Update();
        }

        try
        {
            network.SetValue(null, Reach.Local);
            Ask("first");
            // The network goes away after the first transfer has begun. That one still has to
            // finish, while the second must stay waiting without being counted as a running
            // loader.
            network.SetValue(null, Reach.None);
            Frames.Until(() => done.Count == 1, () => _folder.Lines, DownloadManager.Instance.Update);
            Ask("second");
            DownloadManager.Instance.Update();
            Assert.Equal(0, DownloadManager.Instance.DowningLoaderCount);
        }
        finally
        {
            // The field is static, so the forced value must be cleared even when an assertion
            // fails. Here it also lets the waiting second transfer go on.
            network.SetValue(null, null);
        }

        Frames.Until(() => done.Count == 2, () => _folder.Lines, DownloadManager.Instance.Update);
    }

    [Fact]
    public void PooledNodesComeBackAndDeadOnesDont()
    {
        Common.m_Configs = new();
        Bundle.Write(Common.GetAssetBundlePath("rolenormal.assetbundle"), AssetBundleMgr.offsetValue,
            [("RoleNormal.ui", Encoding.UTF8.GetBytes("node\n"))]);
        // Init comes after the bundle is written, so that the role template is there for it to
        // find.
        Common.m_AssetBundleMgr.Init();
        var pools = Common.m_GoManager;

        var first = pools.PopGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, pools.PopRoleCallback, "Role")!;
        Assert.Equal("Role", Layers.Name(first.Layer));
        pools.PushGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, first);
        // Pushing the same node twice must not store it twice. Otherwise the two pops below would
        // hand one node to two users.
        pools.PushGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, first);
        Assert.False(first.Active);
        Assert.Same(first, pools.PopGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB));
        var second = pools.PopGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB)!;
        Assert.NotSame(first, second);

        pools.PushGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB, first);
        // The node dies while it lies in the pool, so the next pop has to pass over it and give a
        // living one.
        first.Destroy();
        Assert.True(pools.PopGameObject(AssetBundleEnum.ROLE_NORMAL_PREFAB).Alive());
        // Releasing the pools may touch only what lies in them; a node that is in use stays alive.
        pools.Release();
        Assert.True(second.Alive());
    }

    [Theory]
    [InlineData("", "rolebattle")]
    [InlineData("x", "rolebattlex")]
    public void AnUpdateChangesTheTemplatesOfItsEdition(string edition, string file)
    {
        Common.m_Configs = new();
        // The edition is the abname of the RoleBattleUI row and is added to "rolebattle" to find
        // the bundle: "x" leads to rolebattlex. Both bundles exist in both cases, so only the row
        // decides. It must be added and indexed before Init reads the templates.
        Common.m_Configs.UiManager.Add(new() { ID = "RoleBattleUI", abname = edition });
        Common.m_Configs.Index();
        Write(Common.GetAssetBundleUpdatePath("mtile.assetbundle"),
            ("MapTile.ui", "MapTilePrefab\n  sprite m_SpriteRender SortLayer=Tile SortOrder=7\n"));
        Write(Common.GetAssetBundleUpdatePath("rolebattle.assetbundle"), ("ROLEBATTLE.ui", "node\n  node ~rolebattle\n"));
        Write(Common.GetAssetBundleUpdatePath("rolebattlex.assetbundle"), ("ROLEBATTLEX.ui", "node\n  node ~rolebattlex\n"));
        Common.m_AssetBundleMgr.Init();

        Assert.Equal(7, Common.m_GoManager.PopGameObject(AssetBundleEnum.MAP_TILE_PREFAB)!.Get<MapTilePrefab>()!.m_SpriteRender.SortOrder);
        Assert.Equal(file, Common.m_GoManager.PopGameObject(AssetBundleEnum.ROLE_BATTLE_PREFAB)!.Children[0].Name);
        // No bundle is written for this template here, yet it must come with its component: an
        // update of some templates leaves the others usable.
        Assert.NotNull(Common.m_GoManager.PopGameObject(AssetBundleEnum.BATTLE_DAMAGE_HEAL)!.Get<BattleDamageHealEvent>());
    }

    [Fact]
    public void TheFirstShortSoundAndSilenceShareAHandle()
    {
        var music = GameMusicMgr.Instance;
        Bundle.Write(Common.GetAssetBundlePath("gsound.assetbundle"), AssetBundleMgr.offsetValue, [("gsound_204.wav", HalfASecond())]);
        var clip = Common.m_AssetBundleMgr.GetAudioClip(204)!;
        // No clip gives handle 0, and so does the first real sound, so a caller can't tell the two
        // apart by the handle.
        Assert.Equal(0, music.PlayUISound(null));
        Assert.Equal((0, 1), (music.PlayUISound(clip), music.PlayUISound(clip, loop: true)));
        Assert.Equal(2, Scenes.All<UISource>().Count(s => s.Node.Active));
        // Sixty steps make one second, twice the length of the clip. The single sound has ended by
        // then and its source is inactive, while the looping one plays on.
        for (var i = 0; i < 60; i++)
            App.Step(1 / 60.0);
        Assert.Equal(1, Scenes.All<UISource>().Count(s => s.Node.Active));
        music.StopUISound(1);
        // Stopping a handle twice must do no harm. The next sound gets the new handle 2 but reuses
        // a source, so there are still two.
        music.StopUISound(1);
        Assert.Equal(2, music.PlayUISound(clip));
        Assert.Equal(2, music.Node.AllDown<UISource>().Count);

        EventManager.OnHandleAllSond.BroadcastMessage(false);
        Assert.False(music.Node.Active);
        // With sound switched off the node is inactive, and further requests must not pile up new
        // sources.
        for (var i = 0; i < 5; i++)
            music.PlayUISound(clip);
        Assert.Equal(2, music.Node.AllDown<UISource>().Count);
    }

    [Fact]
    public void ATuneGoesOnUntilThereIsAnother()
    {
        foreach (var name in (string[])["bgm_2", "bgm_3"])
            Bundle.Write(Common.GetAssetBundlePath(name + ".assetbundle"), AssetBundleMgr.offsetValue, [(name + ".wav", HalfASecond())]);
        // Four requests lead to three starts, because asking for the tune that is already playing
        // does not begin it again.
        foreach (var number in (int[])[2, 2, 3, 2])
            GameMusicMgr.Instance.PlayMapBGM(true, number);
        Assert.Equal(["bgm_2", "bgm_3", "bgm_2"], _window.Played.Select(clip => clip.Name));
    }

    [Fact]
    public void ATuneGoesOnAfterABattleWhereItWas()
    {
        foreach (var name in (string[])["bgm_2", "bgm_3", "bgm_5", "bgm_6"])
            Bundle.Write(Common.GetAssetBundlePath(name + ".assetbundle"), AssetBundleMgr.offsetValue, [(name + ".wav", HalfASecond())]);
        var manager = GameMusicMgr.Instance;
        manager.PlayMapBGM(true, 2);
        // Returning to the tune from before the battle continues it without a new start. From 2,
        // the sequence 2, 3, 2, 2 therefore starts only 3 and then 2, which with the first start
        // gives bgm_2, bgm_3, bgm_2.
        foreach (var after in (int[])[2, 3, 2, 2])
        {
            manager.PlayMapBGM(false, -1);
            manager.PlayBattleBGM(true);
            manager.Pause();
            manager.Resume();
            // The first source carries the map tune and the second the battle tune. Resuming after
            // a pause may wake only the one that was playing, not the map tune that the battle has
            // silenced.
            Assert.Equal([false, true], manager.Node.AllDown<AudioSource>().Select(tune => tune.Playing));
            manager.PlayBattleBGM(false);
            manager.PlayMapBGM(true, after);
            Assert.Equal([true, false], manager.Node.AllDown<AudioSource>().Select(tune => tune.Playing));
        }

        // Battle tunes are recorded too, so only the names of the map tunes are compared.
        Assert.Equal(["bgm_2", "bgm_3", "bgm_2"], _window.Played.Select(clip => clip.Name).Where(name => name is "bgm_2" or "bgm_3"));
    }

    /// <summary>
    /// Builds a WAV file in memory: 8000 samples a second, one byte each, 4000 bytes, hence half a
    /// second. The RIFF size is 36 + 4000 = 4036, which is everything after that field.
    /// </summary>
    private static byte[] HalfASecond()
    {
        const int rate = 8000, length = rate / 2;
        var file = new MemoryStream();
        var to = new BinaryWriter(file);
        to.Write("RIFF"u8);
        to.Write(36 + length);
        to.Write("WAVEfmt "u8);
        // Each int is written in little-endian order, so two 16-bit fields fit into one. 1 | 1 <<
        // 16 is format 1 (PCM) followed by one channel, and 1 | 8 << 16 is a block of one byte
        // followed by 8 bits a sample.
        foreach (var word in new[] { 16, 1 | 1 << 16, rate, rate, 1 | 8 << 16 })
            to.Write(word);
        to.Write("data"u8);
        to.Write(length);
        to.Write(new byte[length]);
        return file.ToArray();
    }

    private static void Write(string path, params (string Name, string Text)[] files) =>
        Write(path, files.Select(f => (f.Name, Encoding.UTF8.GetBytes(f.Text))));

    /// <summary>
    /// Creates the folder first, since the temporary one starts without the bundle folders. The
    /// offset has to be the one the client uses when it opens a bundle.
    /// </summary>
    private static void Write(string path, IEnumerable<(string Name, byte[] Data)> files)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Bundle.Write(path, AssetBundleMgr.offsetValue, files);
    }
}
