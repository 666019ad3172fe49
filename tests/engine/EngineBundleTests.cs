/*
 * Checks how bundles are written, opened, loaded from and closed, also while a maker is still
 * producing them or when their bytes are damaged. Most tests write a bundle into a Folder, open it
 * at the same offset and compare what loads; folder.Lines holds the faults reported on the way.
 * Tests that need frames start the app through Frames and quit it at the end. Device.BundleMaker
 * is shared by the whole process, so the tests that set it clear it in a finally block.
 */
using System.Text;
using System.Threading.Tasks;

namespace Tests;

public class EngineBundleTests
{
    /// <summary>
    /// Where the bundle's data begins in the file. Write and Open must be given the same number.
    /// </summary>
    private const ulong Offset = 783;

    private static readonly byte[] _picture = Draw(8, 4);

    [Theory]
    [InlineData("ROLEBATTLE.prefab", true)]
    [InlineData("rolebattle.txt", true)]
    [InlineData("RoleBattle", true)]
    [InlineData("role", false)]
    public void NamesMatchWithoutCaseAndEnding(string name, bool found)
    {
        using var folder = new Folder();
        Bundle.Write(folder["a"], Offset, [("RoleBattle.txt", "戰鬥"u8.ToArray())]);
        var bundle = Bundle.Open(folder["a"], Offset)!;

        Assert.Equal(found ? "戰鬥" : null, bundle.Load<TextAsset>(name)?.Text);
        // Asking for the wrong type gives null and, as the empty Lines below show, is not reported
        // as a fault.
        Assert.Null(bundle.Load<Sprite>(name));
        Assert.All(bundle.Names, n => Assert.NotNull(bundle.Load<TextAsset>(n)));
        Assert.Empty(folder.Lines);
        bundle.Close(true);
    }

    [Fact]
    public void AFileOpensOnceAndWhatWasLoadedOutlivesIt()
    {
        using var folder = new Folder();
        // Every value set here has to survive writing and reading, since the motion is compared as
        // a whole further down.
        var moves = new SpriteMotion
        {
            Lean = 2,
            Flutter = 2.5f,
            Frames = (8, 130, 0.8f),
            Hem = (new(1, 2), new(30, 20), 12, 2),
            Smoke = new(7, 60),
            Wheel = (new(9, 9), new(32, 23), new(0, 31.5f)),
        };
        // "left" is cut out of the page "big", while "1_2.mask" names no page and uses the picture
        // of its own name. The page itself does not appear among the atlas's sprites.
        Bundle.Write(folder["uispr_reward "], Offset, [("1_2.mask.png", _picture), ("big.png", Draw(64, 64)), ("notes.txt", [65])],
            [new("left") { Page = "big", Area = new(0, 32, 32, 32), Border = new(1, 2, 3, 4), Fine = 4 },
                new("1_2.mask") { Pivot = new(0.5f, 0), Point = true, Moves = moves }]);
        var bundle = Bundle.Open(folder["uispr_reward "], Offset)!;
        // A path that is already open gives null, as does a missing file. Neither leaves a line in
        // folder.Lines, which is checked at the end.
        Assert.Null(Bundle.Open(folder["uispr_reward "], Offset));
        Assert.Null(Bundle.Open(folder["missing"], Offset));

        var atlas = bundle.Load<Atlas>("uispr_reward ")!;
        Assert.Equal("notes", Assert.Single(bundle.LoadAll<TextAsset>()).Name);
        bundle.Close(true);
        // Closing twice does no harm. Afterwards the bundle loads nothing more, but the atlas
        // taken from it keeps working.
        bundle.Close(true);
        Assert.Null(bundle.Load<Sprite>("left"));

        Assert.Equal(["1_2.mask", "left"], atlas.All.Select(s => s.Name).Order());
        Assert.Equal((new Rect(0, 32, 32, 32), new Vector4(1, 2, 3, 4)), (atlas["LEFT"]!.Area, atlas["left"]!.Border));
        // A unit is 100 pixels, and Fine divides further: 32 / 100 / 4 = 0.08.
        Assert.Equal((0.08f, 0.08f), (atlas["left"]!.Bounds.Width, atlas["left"]!.Bounds.Height));
        Assert.Equal(moves, atlas["1_2.mask"]!.Moves);
        // 8 by 4 pixels are 0.08 by 0.04 units. The pivot at half the width puts the left edge at
        // -0.04, and Point turns smoothing off.
        Assert.Equal((new Rect(-0.04f, 0, 0.08f, 0.04f), false), (atlas["1_2.mask"]!.Bounds, atlas["1_2.mask"]!.Texture.Smooth));

        bundle = Bundle.Open(folder["uispr_reward "], Offset)!;
        bundle.Close(true);
        Assert.Empty(folder.Lines);
    }

    /// <summary>
    /// "late" gets its file after a moment, the making of "failed" ends without one, and "unknown"
    /// has no maker. Exists is true for the first two, because it counts what is being made and not
    /// what will succeed.
    /// </summary>
    [Theory]
    [InlineData("late", true)]
    [InlineData("failed", false)]
    [InlineData("unknown", false)]
    public void WaitsForABundleThatIsStillBeingMade(string name, bool comes)
    {
        using var folder = new Folder();
        Frames.Start();
        try
        {
            Device.BundleMaker = new Maker(folder[name]);
            Assert.Equal(name != "unknown", Bundle.Exists(folder[name]));
            // Called outside a frame, Open waits for the maker: it returns the finished bundle for
            // "late", and null for "failed" once the task is over.
            var opened = Bundle.Open(folder[name], Offset);
            Assert.Equal(comes, opened != null);
            opened?.Close(true);

            File.Delete(folder[name]);
            // A Maker starts its work when constructed, so the old file must be deleted first, or
            // the new one would be lost with it.
            Device.BundleMaker = new Maker(folder[name]);
            var opening = Bundle.OpenLater(folder[name], Offset);
            Frames.Until(opening);
            Assert.Equal(comes, opening.Bundle != null);
        }
        finally
        {
            App.Quit();
            Device.BundleMaker = null;
        }
    }

    [Fact]
    public void AFrameWaitsForNoBundleAndItsPicturesComeLater()
    {
        using var folder = new Folder();
        Frames.Start();
        // The test itself decides when the making ends, so the bundle is surely still coming
        // during the first frame.
        var made = new TaskCompletionSource();
        Device.BundleMaker = new Slow(made.Task);
        try
        {
            Bundle? bundle = null;
            var image = new Node("picture", new Node("canvas").Add<Canvas>().Node).Add<Image>();
            Sprite? cut = null;
            // Posted work runs within a frame, where Open must not block. It returns a bundle that
            // is still coming, whose texts are null but whose sprites and atlas entries are
            // objects that fill in later.
            App.Post(() =>
            {
                bundle = Bundle.Open(folder["late"], Offset)!;
                Assert.Null(bundle.Load<TextAsset>("a"));
                (image.Sprite, cut) = (bundle.Load<Sprite>("1"), bundle.Load<Atlas>("late")!["1"]);
                // The size is not known yet. The request is remembered and applied when the
                // picture arrives, which gives 8 by 4 below.
                image.NativeSize();
            });
            App.Step(0.1);
            Assert.True(bundle!.IsComing && image.Sprite!.IsComing && cut!.IsComing);

            // The file must be complete before the task is, since the end of the task is the sign
            // to read it.
            Bundle.Write(folder["late"], Offset, [("a.txt", [65]), ("1.png", _picture)]);
            made.SetResult();
            Frames.Until(() => !bundle.IsComing);

            Assert.Equal("A", bundle.Load<TextAsset>("a")!.Text);
            Assert.Equal((8, 4), (cut!.Area.Width, cut.Texture.Height));
            Assert.Equal(new Vector2(8, 4), image.Node.Box!.SizeDelta);
            bundle.Close(true);
        }
        finally
        {
            Device.BundleMaker = null;
            App.Quit();
        }
    }

    /// <summary>
    /// The picture is held until some frames pass with nothing new. With three arriving, Arrive
    /// runs in frames one to four and the hold ends after frame seven. With 100 it ends after frame
    /// eleven, about one second, though things still come.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 4)]
    [InlineData(3, 0, 7)]
    [InlineData(0, 5, 7)]
    [InlineData(100, 0, 11)]
    [InlineData(0, 100, 11)]
    public void TheWindowKeepsItsPictureWhileThingsArriveButNeverForLong(int arriving, int appearing, int kept)
    {
        Frames.Start();
        try
        {
            App.Step(2);
            Assert.False(App.IsPictureKept);
            App.KeepPicture();
            var frames = 0;
            App.Post(Arrive);
            do
            {
                if (appearing-- > 0)
                    _ = new Node("figure");
                App.Step(0.1);
                frames++;
            }
            while (App.IsPictureKept);
            Assert.Equal(kept, frames);
        }
        finally
        {
            App.Quit();
        }

        void Arrive()
        {
            // Posting from within posted work puts the next call into the following frame, so each
            // arrival keeps one more frame busy.
            if (arriving-- > 0)
                App.Post(Arrive);
        }
    }

    internal sealed class Slow(Task making) : IBundleMaker
    {
        /// <summary>
        /// The same task answers for every path, so all bundles asked for are coming until the test
        /// completes it.
        /// </summary>
        public Task? Coming(string path) => making;
    }

    /// <summary>Takes a moment for "late", fails at "failed" and knows of no other.</summary>
    private sealed class Maker(string file) : IBundleMaker
    {
        /// <summary>
        /// Runs from construction on, whether or not anyone asks. For names other than "late" it
        /// ends without writing a file, and without an exception.
        /// </summary>
        private readonly Task _making = Task.Run(async () =>
        {
            await Task.Delay(20);
            if (Path.GetFileName(file) == "late")
                Bundle.Write(file, Offset, [("a.txt", [65])]);
        });

        public Task? Coming(string path) => Path.GetFileName(path) is "late" or "failed" ? _making : null;
    }

    [Fact]
    public void LaterLoadsArriveWithAFrame()
    {
        using var folder = new Folder();
        Bundle.Write(folder["a"], Offset, [("1.png", _picture)]);
        Frames.Start();
        var opening = Bundle.OpenLater(folder["a"], Offset);
        // The first request already holds the path, so the second one finishes with no bundle.
        var second = Bundle.OpenLater(folder["a"], Offset);
        Frames.Until(opening, second);
        Assert.Null(second.Bundle);

        var loading = opening.Bundle!.LoadLater<Sprite>("1");
        // Closing with false while a load is under way does not cancel it; the sprite still
        // arrives.
        opening.Bundle.Close(false);
        Frames.Until(loading);
        Assert.Equal(8, loading.Asset!.Area.Width);
        App.Quit();
    }

    [Fact]
    public void DamageCostsOneLineAndShowsAPlaceholder()
    {
        using var folder = new Folder();
        // The picture stops after 45 bytes, the sound is no sound and the template has no valid
        // syntax. The text is sound, is never loaded and so adds no line.
        Bundle.Write(folder["a"], Offset,
            [("cut.png", _picture[..45]), ("text.txt", Encoding.UTF8.GetBytes("text")), ("tune.ogg", [1, 2, 3]),
                ("window.ui", Encoding.UTF8.GetBytes("  nonsense"))]);
        var bundle = Bundle.Open(folder["a"], Offset)!;

        // The second round asks again after a collection, so whatever was only weakly held may be
        // gone. The faults must still not be reported again.
        for (var twice = 0; twice < 2; twice++)
        {
            // The real picture would be 8 wide, so a greater width shows that a placeholder stands
            // in. A damaged sound has none and is null, and a damaged template becomes a node with
            // a picture.
            Assert.True(bundle.Load<Sprite>("cut")!.Area.Width > 8);
            Assert.Null(bundle.Load<AudioClip>("tune"));
            Assert.NotNull(bundle.Load<Node>("window")!.Get<Image>()!.Sprite);
            GC.Collect();
        }
        Assert.Equal(["a/cut.png", "a/tune.ogg", "a/window.ui"], folder.Lines.Select(l => l.Split(": ")[1]));
        bundle.Close(true);
    }

    [Fact]
    public void ATemplateBringsItsClipsAndTheirPictures()
    {
        using var folder = new Folder();
        Bundle.Write(folder["a"], Offset,
            [("die.ui", "node\n  image ~face 10x10\n  + Animator Clips=dice"u8.ToArray()),
                ("dice.clips", "roll loop 1\n0 face sprite 5"u8.ToArray()), ("5.png", _picture)]);
        Frames.Start();
        var bundle = Bundle.Open(folder["a"], Offset)!;

        // Only the template is asked for by name. Its Clips entry leads to dice.clips, and the key
        // at time 0 there leads to picture 5. The copy shows it at once, without a frame having
        // run.
        var die = Node.Copy(bundle.Load<Node>("die")!);

        Assert.Empty(folder.Lines);
        Assert.Equal("5", die.Find("face")!.Get<Image>()!.Sprite!.Name);
        App.Quit();
    }

    [Fact]
    public void ABrokenOrFalselyOpenedFileIsNone()
    {
        using var folder = new Folder();
        Bundle.Write(folder["a"], Offset, [("1.txt", [.. Enumerable.Repeat((byte)65, 5000)]), ("2.txt", [66])]);
        var bytes = File.ReadAllBytes(folder["a"]);
        // A zip file ends with a record of at least 22 bytes that leads to its directory. Without
        // the last 30 bytes the directory can't be found, so nothing opens.
        File.WriteAllBytes(folder["short"], bytes[..^30]);
        File.WriteAllBytes(folder["empty"], []);
        // A zip entry begins with 30 header bytes and its name, here five more, so byte 40 lies in
        // the data of 1.txt. The directory stays whole: the bundle opens, and only that one file
        // is lost.
        bytes[(int)Offset + 40] ^= 0xFF;
        File.WriteAllBytes(folder["flipped"], bytes);

        Assert.Null(Bundle.Open(folder["short"], Offset));
        Assert.Null(Bundle.Open(folder["empty"], Offset));
        Assert.Equal(2, folder.Lines.Count);

        var flipped = Bundle.Open(folder["flipped"], Offset)!;
        Assert.Null(flipped.Load<TextAsset>("1"));
        Assert.Equal("B", flipped.Load<TextAsset>("2")!.Text);
        Assert.Contains("flipped/1.txt", folder.Lines[2]);
        flipped.Close(true);
    }

    /// <summary>
    /// Both sizes are far above the real 5000 bytes. The greater stays one below 0xFFFFFFFF, which
    /// zip reserves to mean that the size is stored elsewhere.
    /// </summary>
    [Theory]
    [InlineData(int.MaxValue)]
    [InlineData(uint.MaxValue - 1)]
    public void ASizeThatLiesIsDamage(uint size)
    {
        using var folder = new Folder();
        Bundle.Write(folder["a"], 0, [("1.txt", [.. Enumerable.Repeat((byte)65, 5000)])]);
        var bytes = File.ReadAllBytes(folder["a"]);
        // PK 1 2 marks an entry in the zip directory, and the unpacked size stands 24 bytes after
        // the start of that mark. With a single entry the first match is the right one.
        BitConverter.GetBytes(size).CopyTo(bytes, bytes.AsSpan().IndexOf("PK\u0001\u0002"u8) + 24);
        File.WriteAllBytes(folder["a"], bytes);
        var bundle = Bundle.Open(folder["a"], 0)!;
        Assert.Null(bundle.Load<TextAsset>("1"));
        Assert.Single(folder.Lines);
        bundle.Close(true);
    }

    private static byte[] Draw(int width, int height)
    {
        var pixels = new Bitmap(width, height);
        // Sets one red pixel in each column, climbing a row at a time and starting over at the
        // top: with height 4, column 5 gets row 1.
        for (var x = 0; x < width; x++)
            pixels[x, x % height] = new(1, 0, 0);
        return pixels.ToPng();
    }
}
