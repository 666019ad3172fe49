/*
 * Checks how content becomes bundles: what is rebuilt after a change, which fault a bad map
 * reports, how houses are cut and sorted, and which bundles are made before others. Tests that
 * change the source first take a copy of it with Copy into a Folder, then call ContentBuild.Run
 * and look at its count, its files or its exception. Others hand small inputs straight to one
 * part, such as SpriteNames, BundleStore or Art.Library. The built tables are read through the
 * static Common.m_Configs, and Device.BundleMaker is static too, so what one test sets there
 * outlives it unless it is put back.
 */
using System.Diagnostics;
using System.Threading.Tasks;
using Content;

namespace Tests;

public class ContentBuildTests
{
    /// <summary>
    /// Run returns how many bundles it made. The steps work on the same two folders and each counts
    /// on the state that the one before has left, so they can't be reordered.
    /// </summary>
    [Fact]
    public void MakesOnlyWhatChanged()
    {
        using var folder = new Folder();
        var (source, output) = (Copy(Path.Combine(Stage.Source, "content"), folder["content"]), folder["out"]);
        int Build() => ContentBuild.Run(source, output, set: ContentSet.Data);

        Assert.True(Build() > 50);
        // Nothing has changed since the first run, so a count above 0 would mean that some bundle
        // is wrongly held to be out of date.
        Assert.Equal(0, Build());

        File.AppendAllText(Path.Combine(source, "layouts", "UITest.ui"), "\n# changed\n");
        Assert.Equal(1, Build());

        File.Delete(Path.Combine(source, "layouts", "UITest.ui"));
        Build();
        // A layout that is gone must take its bundle with it, or the game could still open what
        // the source no longer has.
        Assert.False(File.Exists(Path.Combine(output, "uiuitest.assetbundle")));

        File.Delete(Path.Combine(output, "mapdata.assetbundle"));
        Assert.Equal(1, Build());
        // A disk was full once.
        var tables = Path.Combine(output, "configs.assetbundle");
        var whole = File.ReadAllBytes(tables);
        // Keeps the first 5000 bytes, as a broken write would. The file is still there, so its
        // presence alone can't tell the build that it is whole.
        File.WriteAllBytes(tables, whole[..5000]);
        Assert.Equal(1, Build());
        // Byte for byte the same: building again from the same source gives the same file.
        Assert.Equal(whole, File.ReadAllBytes(tables));
    }

    /// <summary>By it players hear that their game has become old.</summary>
    [Fact]
    public void OtherTablesHaveAnotherNumber()
    {
        using var folder = new Folder();
        var source = Copy(Path.Combine(Stage.Source, "content"), folder["content"]);
        var settings = Path.Combine(source, "tables", "Config.txt");
        // Taken before the setting is edited, since both calls build into the same folder and the
        // second replaces the tables of the first.
        var before = Number();
        // Replace leaves the text alone if it doesn't find the setting. Should its value in
        // Config.txt change, both numbers are equal and the test fails below.
        File.WriteAllText(settings, File.ReadAllText(settings).Replace("changeName = 300", "changeName = 301", StringComparison.Ordinal));
        Assert.NotEqual(before, Number());

        // Builds the tables, loads them into Common.m_Configs and takes the number from there, so
        // it is the one that a reader of the bundle sees.
        long Number()
        {
            ContentBuild.Run(source, folder["out"], set: ContentSet.Data);
            Assert.True(Common.ReadTables(Path.Combine(folder["out"], "configs.assetbundle")));
            return Common.m_Configs.GetConfig().MD5Version;
        }
    }

    [Fact]
    public void FindsAllPicturesThatALayoutNames()
    {
        using var folder = new Folder();
        File.WriteAllText(folder["UITest.ui"],
            "UITestCtrl unused=4-7\n  image . 9x9 uispr_a/one\nsprites\n  uispr_a 0=two 1,3=three 4-7=four 8,10-12=five\n");
        var found = new List<string>();

        SpriteNames.OfLayout(folder["UITest.ui"], (bundle, sprite) => found.Add($"{bundle}/{sprite}"));

        Assert.Equal(["uispr_a/one", "uispr_a/two", "uispr_a/three", "uispr_a/four", "uispr_a/five"], found);
    }

    /// <summary>
    /// Fill makes what isNow picks and leaves the rest for later. A job that fails doesn't undo the
    /// others: battle is made in the call that throws, so the next one makes only shop and returns
    /// 1.
    /// </summary>
    [Fact]
    public void WhatIsNotNeededNowFollowsLaterAndIsNeverOutOfDate()
    {
        using var folder = new Folder();
        var made = new List<string>();
        var isShopSound = false;
        // Each call gets a new store, so whatever it knows of earlier calls comes from the two
        // folders. The version is part of every job's key: "1town" becomes "2town", and all three
        // are out of date at once.
        int Fill(string version, Func<string, bool>? isNow = null) => new BundleStore(folder["cache"], folder["out"], _ => { })
            .Fill([.. new[] { "town", "battle", "shop" }.Select(n => new BundleJob(n, version + n, () => Make(n)))], version, isNow);

        Assert.Equal(1, Fill("1", name => name == "town"));
        Assert.Equal(["town"], made);
        Assert.Throws<AggregateException>(() => Fill("1"));
        isShopSound = true;
        Assert.Equal(1, Fill("1"));
        // Three names after three calls: nothing was made twice.
        Assert.Equal(["battle", "shop", "town"], made.Order());

        Fill("2", name => name == "town");
        // With version 2 only town is made now. The old battle and shop must be gone from the
        // output rather than stay there out of date, and Left names them as still to be made.
        Assert.Equal(["town.assetbundle"], Directory.EnumerateFiles(folder["out"], "*.assetbundle").Select(Path.GetFileName));
        Assert.Equal(["battle", "shop"], BundleStore.Left(folder["out"])!.Order());

        Parcel Make(string name)
        {
            if (name == "shop" && !isShopSound)
                throw new InvalidDataException("no shop");
            // A list can't take additions from several threads at once. The lock lets jobs run
            // side by side, and as their order is then open, the checks sort the names.
            lock (made)
                made.Add(name);
            return new Parcel().Text("a.txt", name);
        }
    }

    /// <summary>
    /// The text replaces map 101. Faults of a single line name the file and the line; those that
    /// show only on the whole map name the map and the cell. In the last case the ground has two
    /// rows, 0 and 1, so a house at 0,0 that is deeper than that leaves it at 0,2.
    /// </summary>
    [Theory]
    [InlineData("warp 20,10 102", "101.txt:1: ")]
    [InlineData("climate rain", "101.txt:1: a map has no setting \"climate\"")]
    [InlineData("ground\nggg\ngg", "101.txt:3: has 2 letters, not 3")]
    [InlineData("ground\nggg\nthings\ncastle 1,1", "101.txt:4: things.txt has no \"castle\"")]
    [InlineData("ground\nggg\nggg\nthings\noak 1,1 1,1", "map 101: oak stands on another thing at 1,1")]
    [InlineData("ground\nggg\nggg\nthings\nhouse-red 0,0", "map 101: house-red reaches out of the map at 0,2")]
    public void SaysWhereAMapIsWrong(string text, string fault)
    {
        using var folder = new Folder();
        var source = Copy(Path.Combine(Stage.Source, "content"), folder["content"]);
        if (!text.Contains("ground"))
            text += "\nground\nggg";
        if (!text.Contains("things"))
            text += "\nthings";
        File.WriteAllText(Path.Combine(source, "maps", "101.txt"), text);

        // Assert.Throws wants exactly this type, so a fault that came wrapped in an
        // AggregateException would fail here.
        var error = Assert.Throws<InvalidDataException>(() => ContentBuild.Run(source, folder["out"], set: ContentSet.Data));

        Assert.StartsWith(fault, error.Message);
    }

    /// <summary>Figures are sorted against the strips of a house by the numbers of their cells, here and far down a map.</summary>
    [Theory]
    [InlineData("house-red", 10)]
    [InlineData("house-green", 40)]
    [InlineData("hall", 60)]
    [InlineData("fountain", 90)]
    public void WhoeverStandsBesideAHouseIsSortedRightly(string name, int row)
    {
        var house = Thing.Read(Path.Combine(Stage.Source, "content", "maps", "things.txt"))[name];
        const int column = 20, near = 3, half = 16;
        // The last column and the last row that the house covers, both inclusive.
        var (right, low) = (column + house.Wide - 1, row + house.Deep - 1);
        var wrong = new List<string>();
        for (var x = column - near; x <= right + near; x++)
            for (var y = row - near; y <= low + near; y++)
            {
                // Left of the house or below it means before it, right of it or above it means
                // behind it. Cells where both or neither hold say nothing about the order and are
                // skipped.
                var (before, behind) = (x < column || y > low, x > right || y < row);
                if (before == behind)                                      // inside, or beside it without touching its picture
                    continue;
                // Only strips at the same place across the screen matter. With whole cells one
                // step of x + y is 32, more than half, so those with an equal sum remain.
                foreach (var strip in house.Strips().Where(s => Math.Abs(32 * (x + y - column - s.X - row - s.Y)) <= half))
                    if (51 * y - 100 * x > 50 * (row + strip.Y) - 100 * (column + strip.X) != before)
                        wrong.Add($"{x},{y} at {strip.X},{strip.Y}");
            }

        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }

    [Theory]
    [InlineData("inn")]
    [InlineData("smithy")]
    [InlineData("hall")]
    public void AHouseCutIntoStripsHasNoSteps(string name)
    {
        var house = Thing.Read(Path.Combine(Stage.Source, "content", "maps", "things.txt"))[name];
        // A cell further in Y raises the term by 23 and one further in X lowers it by 23. OffsetY
        // must make up for exactly that, so the sum is the same for all strips; a second value
        // would be a visible step.
        Assert.Single(house.Strips().Select(s => s.OffsetY + 23 * (s.Y - s.X)).Distinct());
    }

    [Fact]
    public void ADyeTakesClothAndLeavesSteelWoodAndGold()
    {
        // Pixel 0 is the cloth and must become exactly the dye. These four follow it and must come
        // out unchanged.
        string[] kept = ["#c2ccdc", "#b07a45", "#9a6238", "#ffc23a"];
        using var picture = new SkiaSharp.SKBitmap(1 + kept.Length, 1);
        picture.SetPixel(0, 0, SkiaSharp.SKColor.Parse("#e2344a"));
        foreach (var (i, colour) in kept.Index())
            picture.SetPixel(i + 1, 0, SkiaSharp.SKColor.Parse(colour));

        using var dyed = SkiaSharp.SKBitmap.FromImage(Art.Library.Dye(SkiaSharp.SKImage.FromBitmap(picture), "#3a5ae0"));
        // SKColor writes itself as #aarrggbb, so each expected colour gets ff for full opacity
        // before its six digits.
        Assert.Equal(["#ff3a5ae0", .. kept.Select(colour => $"#ff{colour[1..]}")], dyed.Pixels.Select(pixel => $"{pixel}"));
    }

    /// <summary>Every object that code copies from a bundle opens without a fault in its template.</summary>
    [Fact]
    public void ObjectTemplatesOpen()
    {
        SampleWorld.Ship();
        using var stage = new Stage();
        // The first word of a line is the bundle, the second the object in it. Lines with fewer
        // than four words and those that start with # are passed over.
        var objects = File.ReadLines(Path.Combine(Stage.Source, "content", "art", "objects.txt"))
            .Select(l => l.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Where(w => w.Length > 3 && w[0][0] != '#').ToList();

        foreach (var bundle in objects.GroupBy(o => o[0]))
        {
            var opened = Bundle.Open(Common.GetAssetBundlePath(bundle.Key + ".assetbundle"), AssetBundleMgr.offsetValue)!;
            foreach (var one in bundle)
                Node.Copy(opened.Load<Node>(one[1]) ?? throw new FileNotFoundException(one[1]), null).Destroy();
            opened.Close(dropLoaded: true);
        }

        // Without this an empty list, or one whose lines no longer have four words, would pass
        // with nothing opened.
        Assert.True(objects.Count > 50);
        Assert.Empty(stage.Faults);
    }

    /// <summary>Signs that both scripts share may have two forms, as 逃 does and 行 doesn't.</summary>
    [Fact]
    public void WordsArePaintedForTheReadersOfEitherScript()
    {
        const string font = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";
        Assert.SkipUnless(File.Exists(font), "the typeface is not installed");
        Art.Library.Use(font, 3, null, null);
        var jobs = EffectTemplates.Jobs(Path.Combine(Stage.Source, "content", "effects")).ToDictionary(job => job.Name);
        Assert.NotEqual(Painted("taopao"), Painted("taopao_cn"));
        Assert.Equal(Painted("nono"), Painted("nono_cn"));

        // Compares the finished picture and not the text, since the two scripts may share a sign
        // and differ only in its form. Exactly one file of the bundle may be called page0.png.
        byte[] Painted(string bundle) => Assert.Single(jobs[bundle].Make().Pack().Files, file => file.Name == "page0.png").Data;
    }

    /// <summary>
    /// Copies all files below a folder and returns the target, so that a call can stand where the
    /// path is needed. File.Copy doesn't overwrite, so the target must not hold these files yet.
    /// </summary>
    private static string Copy(string from, string to)
    {
        foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }

        return to;
    }

    [Fact]
    public void WhoeverTheFirstTasksLeadToIsDrawnBeforeAllOthers()
    {
        using var stage = new Stage();
        var tables = Common.m_Configs;
        var names = NewcomerBundles.Names(tables).ToList();

        // IndexOf gives -1 for a name that is missing, which lies outside 0 to 5 and fails as
        // well.
        Assert.All(["旅店老闆娘", "巡邏隊長"],
            name => Assert.InRange(names.IndexOf($"char{tables.Npc.First(npc => npc.nameTn == name).imageId}"), 0, 5));
        Assert.Contains($"char{tables.Monster.First(pet => pet.nameTn == "小黃啾").imageId}", names);
        Assert.DoesNotContain("bgm_0", names);
    }

    /// <summary>The other program that draws the rest holds the same output: it ends when both have.</summary>
    [Fact]
    public async Task WhatTheGameWaitsForComesFirstAndNothingIsDrawnOnceItHasEnded()
    {
        const string last = "mapbg7";
        using var folder = new Folder();
        using var painter = Process.Start(new ProcessStartInfo("dotnet",
            [Path.Combine(AppContext.BaseDirectory, "Content.dll"), Path.Combine(Stage.Source, "content"), folder["out"], "rest"])
        { RedirectStandardInput = true, RedirectStandardOutput = true })!;
        // The painter's first line is a word, a space and then the names of all bundles that it
        // still has to make.
        var due = painter.StandardOutput.ReadLine()!.Split(' ', 2)[1].Split(Orders.Between);
        Assert.Contains(last, due);

        painter.StandardInput.WriteLine(last);
        // Ends at the line that reports the wanted bundle, or at null if the painter has closed
        // its output. The checks below tell the two apart.
        while (painter.StandardOutput.ReadLine() is { } line && line != Orders.Made + last) { }
        Assert.True(File.Exists(Path.Combine(folder["out"], last + ".assetbundle")));
        Assert.False(painter.HasExited);

        // The end of its input tells the painter that the game has ended. Reading its output to
        // the end then waits until it has stopped, for at most Frames.Lost milliseconds.
        painter.StandardInput.Close();
        var now = TestContext.Current.CancellationToken;
        await painter.StandardOutput.ReadToEndAsync(now).WaitAsync(TimeSpan.FromMilliseconds(Frames.Lost), now);
        // At least one bundle that was due is missing, so the painter broke off instead of
        // finishing its list.
        Assert.Contains(due, name => !File.Exists(Path.Combine(folder["out"], name + ".assetbundle")));
    }

    /// <summary>Whoever has just cloned the project waits for all others one by one, in the middle of a frame. People come
    /// and go: their figures may follow.</summary>
    [Fact]
    public void TheTownOpensOnlyBundlesThatAreMadeFirst()
    {
        var asked = new Asked();
        Device.BundleMaker = asked;
        try
        {
            using var rig = new Rig();
            rig.Frames(60);
        }
        finally
        {
            // The maker is static: left in place, it would go on hearing what later tests open.
            Device.BundleMaker = null;
        }

        var workshop = new Workshop(Path.Combine(Stage.Source, "content"), ContentSet.Town, _ => { });
        workshop.Jobs();
        // Shows that the maker was asked at all. With no names the next check would pass without
        // having looked at anything.
        Assert.Contains("mapbg11", asked.Names);
        Assert.DoesNotContain(asked.Names, name => !workshop.IsOnTheWay(name)
            && !name.StartsWith("char", StringComparison.Ordinal) && !name.StartsWith("npcstaticpic", StringComparison.Ordinal));
    }

    /// <summary>Hears which bundles are missing.</summary>
    private sealed class Asked : IBundleMaker
    {
        public readonly HashSet<string> Names = [];

        /// <summary>
        /// Null means that nothing is on its way, so there is no task to wait for. The name is kept
        /// without folder and ending, as the workshop knows it, and under a lock because bundles
        /// may be asked for from several threads.
        /// </summary>
        public System.Threading.Tasks.Task? Coming(string path)
        {
            lock (Names)
                Names.Add(Path.GetFileNameWithoutExtension(path));
            return null;
        }
    }
}
