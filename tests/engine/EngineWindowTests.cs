/*
 * Runs the engine in a real window and checks what reaches the screen and what real key and mouse
 * events do. InWindow surrounds each test: it skips without a display, starts an empty scene,
 * hands over a camera and a way to take pictures, and quits the app even after a failure. Input
 * tests send events with xdotool through InOneFrame, mostly after HearKeys has made sure that the
 * window listens. Drawing tests read single pixels, with the screen's middle at 683, 384 and 100
 * pixels to a unit. The window is held in a static field, so only one such test can run at a time.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tests;

/// <summary>What only the graphics card can show. Needs a display; a virtual one will do.</summary>
public sealed class EngineWindowTests
{
    private class Shot : Component
    {
        public Bitmap? Picture;

        /// <summary>
        /// Steps the app until the coroutine has put a picture there, so a call moves time on by at
        /// least one frame. The field is emptied first, or an earlier picture would be returned.
        /// </summary>
        public Bitmap Take()
        {
            Picture = null;
            Run(Steps());
            while (Picture == null)
                App.Step(0.01);
            return Picture;
        }

        private IEnumerator Steps()
        {
            // The screen is read only when the frame is complete; earlier, parts of it could be
            // missing.
            yield return Wait.EndOfFrame;
            Picture = Bitmap.Screen();
        }
    }

    /// <summary>
    /// Set anew by InWindow for each test and read by the helpers, which therefore work only inside
    /// it.
    /// </summary>
    private static WindowBackend _window = null!;

    private static void InWindow(Action<Camera, Func<Bitmap>> look)
    {
        // The pattern covers both an unset and an empty variable, and on other systems than Linux
        // the display isn't asked about.
        Assert.SkipWhen(OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null or "", "no display");
        Setup.Register();
        Scenes.Define(92, () => { });
        App.Start(_window = new("Test"), 92);
        try
        {
            // Frames are run until no kept picture is left, so the test looks at live ones.
            while (App.IsPictureKept)
                App.Step(0.01);
            // The camera sees layer 0 and clears to black, which is why bare places are expected
            // to be #000000.
            var camera = new Node("camera") { Position = new(0, 0, -10) }.Add<Camera>();
            (camera.Mask, camera.Clear) = (1, new(0, 0, 0));
            var shot = new Node("shot").Add<Shot>();
            look(camera, shot.Take);
        }
        finally
        {
            App.Quit();
        }
    }

    /// <summary>
    /// Sends all the events, waits until xdotool has ended and only then runs a single frame, so
    /// that frame finds everything at once. One call may chain several xdotool commands. The test
    /// is skipped where the program can't be started.
    /// </summary>
    private static void InOneFrame(params string[] acts)
    {
        try
        {
            using var typist = Process.Start("xdotool", acts);
            typist.WaitForExit();
        }
        catch (System.ComponentModel.Win32Exception)
        {
            Assert.Skip("no xdotool");
        }

        // This waits for the screen, which first hands over all that was typed.
        _window.Width = _window.Width;
        App.Step(0.01);
    }

    /// <summary>A new window hears no keys before the screen has turned to it.</summary>
    private static void HearKeys(Func<bool> isHeard, string keys)
    {
        // It gives up quietly after 20 tries, and the caller's own checks then fail. The key may
        // have been heard more than once, so callers empty the field afterwards.
        for (var i = 0; i < 20 && !isHeard(); i++)
            InOneFrame("mousemove", "200", "200", "key", "--delay", "0", keys);
    }

    /// <summary>100 x 100, the lower half in one colour, the upper half in another.</summary>
    private static SpriteView View(Color low, Color high, float x, bool smooth = true)
    {
        var pixels = new Bitmap(100, 100);
        // Row 0 is the lowest, so y below 50 is the lower half.
        for (var y = 0; y < 100; y++)
            for (var i = 0; i < 100; i++)
                pixels[i, y] = y < 50 ? low : high;
        var texture = new Texture(100, 100) { Smooth = smooth };
        texture.Put(pixels);
        var view = new Node("view") { Position = new(x, 0, 0) }.Add<SpriteView>();
        // With its pivot in the middle, the view covers one unit, half of it on each side of x.
        view.Sprite = new("view", texture, new(0, 0, 100, 100), new(0.5f, 0.5f));
        return view;
    }

    /// <summary>
    /// Builds a canvas seen by the camera with one field on it. The field gets its label before the
    /// focus, so typed keys have somewhere to go at once.
    /// </summary>
    private static TextField OpenField(Camera camera)
    {
        var canvas = new Node("canvas").Add<Canvas>();
        canvas.Camera = camera;
        var field = new Node("field", canvas.Node).Add<TextField>();
        field.Label = new Node("label", field.Node).Add<Label>();
        field.Focused = true;
        return field;
    }

    [Fact]
    public void NothingTypedOrClickedIsLostInASlowFrame() => InWindow((camera, _) =>
    {
        var field = OpenField(camera);
        App.Step(0.01);
        var phrase = string.Concat(Enumerable.Range(0, 12).Select(i => $"word{i} "));

        HearKeys(() => field.Text.Length > 0, "a");
        field.Text = "";
        InOneFrame("type", "--delay", "0", phrase);
        Assert.Equal(phrase, field.Text);
        // Control goes down in one frame and is let go in the next, right after the a. It must
        // still count as held for that a, so everything is selected and c replaces it.
        InOneFrame("keydown", "ctrl");
        InOneFrame("key", "a", "keyup", "ctrl");
        InOneFrame("type", "c");
        Assert.Equal("c", field.Text);
        // In a window 1000 wide the pointer leaves at 1200 and comes back. Control stays held
        // throughout, so a still selects everything.
        _window.Width = 1000;
        InOneFrame("keydown", "ctrl", "mousemove", "1200", "200", "mousemove", "200", "200", "key", "a", "keyup", "ctrl", "key", "c");
        Assert.Equal("c", field.Text);
        // Step by step: c, cab, back to c, cd, then the caret goes before the d and e makes ced.
        InOneFrame("key", "--delay", "5", "a", "b", "BackSpace", "BackSpace", "d", "Left", "e");
        Assert.Equal("ced", field.Text);

        var next = new Node("next", field.Node.Parent).Add<TextField>();
        next.Label = new Node("label", next.Node).Add<Label>();
        next.Node.Add<Image>();
        App.Step(0.01);
        // The focus changes in the middle of the frame: f still goes to the first field, g and h
        // to the next.
        InOneFrame("key", "--delay", "5", "End", "f", "Tab", "g", "h");
        Assert.Equal(("cedf", "gh"), (field.Text, next.Text));
    });

    [Fact]
    public void WhatIsTypedBeforeItsWindowHasOpenedWaitsForIt() => InWindow((camera, _) =>
    {
        var field = OpenField(camera);
        HearKeys(() => field.Text.Length > 0, "a");
        (field.Focused, field.Text) = (false, "");
        App.Step(0.01);

        App.IsOpening = true;
        // No field has the focus and a window is opening, so the letters are held back until both
        // have changed.
        InOneFrame("type", "--delay", "0", "hello");
        (field.Focused, App.IsOpening) = (true, false);
        App.Step(0.01);
        Assert.Equal("hello", field.Text);

        (field.Kind, App.IsOpening) = (FieldKind.Password, true);          // its own letters never wait
        App.Step(0.01);
        InOneFrame("type", "--delay", "0", "you");
        // Read while the window is still opening, since a password must not wait. The flag is
        // cleared before the check, so a failure can't leave it set.
        var typed = field.Text;
        App.IsOpening = false;
        Assert.Equal("helloyou", typed);
    });

    [Fact]
    public void AnInputMethodMayBeginLateAndStartAnewAndWritesNoNumbers() => InWindow((camera, _) =>
    {
        Assert.SkipUnless(OperatingSystem.IsLinux() && File.Exists("/usr/bin/dbus-daemon"), "no bus");
        // The process number keeps test runs at the same time from meeting on one bus.
        var address = $"unix:abstract=/test/{Environment.ProcessId}";
        Environment.SetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS", address);
        Environment.SetEnvironmentVariable("XMODIFIERS", "@im=ibus");
        // The type is found by its name at run time, so renaming it or Begin breaks this test
        // without a compile error.
        var begin = typeof(WindowBackend).Assembly.GetType("Engine.XInputMethod")!.GetMethod("Begin")!;
        TextField field;
        using (var method = new InputMethod(address))
        {
            // Begin runs and a field opens before the method is ready, so text has to come through
            // once it is.
            begin.Invoke(null, null);
            field = OpenField(camera);
            App.Step(0.01);
            method.Ready.SetResult();
            Assert.Equal("字", Type());
        }

        // A second method appears at the same address and Begin isn't called again, so the engine
        // must find it by itself.
        using (var method = new InputMethod(address))
        {
            method.Ready.SetResult();
            Assert.Equal("字", Type());
            field.Kind = FieldKind.Whole;
            App.Step(0.01);
            // In a field for whole numbers the key's own 5 arrives, not the sign that the method
            // would write.
            Assert.Equal("5", Type("5"));
        }

        // Empties the field first, so that any text in it afterwards comes from the new key.
        string Type(string key = "a")
        {
            field.Text = "";
            HearKeys(() => field.Text.Length > 0, key);
            return field.Text;
        }

        // The environment belongs to the whole process, so the variable is removed and Begin runs
        // once more without it.
        Environment.SetEnvironmentVariable("XMODIFIERS", null);
        begin.Invoke(null, null);
    });

    [Fact]
    public void AButtonStaysDownWhileAKeyWaitsForItsWindow() => InWindow((_, _) =>
    {
        HearKeys(() => Keys.Down(Key.A), "a");
        App.IsOpening = true;
        InOneFrame("mousedown", "1");
        // The b has to wait for the opening window. The button pressed before it must count as
        // held meanwhile and must not be struck a second time when the waiting ends.
        InOneFrame("key", "b");
        var isHeld = Keys.Held(Key.MouseLeft);
        App.IsOpening = false;
        App.Step(0.01);
        var isStruckAgain = Keys.Down(Key.MouseLeft);
        InOneFrame("mouseup", "1");
        Assert.Equal((true, false), (isHeld, isStruckAgain));
    });

    [Fact]
    public void APasswordIsWhatStandsOnTheKeys() => InWindow((camera, _) =>
    {
        const string switchesDigits = "Num_Lock", one = "87", two = "88", three = "89";
        Assert.SkipUnless(OperatingSystem.IsLinux(), "other numbers of keys");
        var field = OpenField(camera);
        field.Kind = FieldKind.Password;
        App.Step(0.01);
        HearKeys(() => field.Text.Length > 0, "a");
        field.Text = "";
        InOneFrame("key", switchesDigits);
        InOneFrame("key", "b", one, two, three);
        // The locks belong to the display, not to the window, so each is pressed again to leave it
        // as it was.
        InOneFrame("key", switchesDigits);
        InOneFrame("key", "Caps_Lock");
        // Under Caps Lock, c gives C, shift+d gives d, and shift+1 still gives an exclamation
        // mark.
        InOneFrame("key", "c", "shift+d", "shift+1");
        InOneFrame("key", "Caps_Lock");
        Assert.Equal("b123Cd!", field.Text);
    });

    /// <summary>Frames are parted by a bar. Side by side lie two buttons, a field and a list.</summary>
    [Theory]
    [InlineData("mousemove 300 384 click 1 mousemove 600 384", "left")]
    [InlineData("mousemove 300 384 click 1 mousemove 600 384 click 1", "left middle")]
    [InlineData("mousemove 300 384 mousedown 1 | mouseup 1 mousemove 600 384 mousedown 1 | mouseup 1", "left middle")]
    [InlineData("mousemove 300 384 mousedown 1 | mousemove 600 384 mouseup 1 mousemove 300 384", "")]
    [InlineData("mousemove 900 384 click 1 key a b mousemove 300 384 click 1 key c", "ab left")]
    [InlineData("mousemove 900 384 click 1 key a Return b", "a")]
    [InlineData("mousemove 900 384 click 1 key a b c shift+Left d Return", "abd")]
    [InlineData("mousemove 900 384 click 1 key a b c keydown BackSpace sleep 1 key shift sleep 0.2 keyup BackSpace key Return", "")]
    [InlineData("mousemove 1200 384 click 5 click 5 click 5 mousemove 600 384", "3 notches")]
    public void WhatIsDoneInOneFrameIsHeardInItsOrderAndWhereItWasDone(string acts, string heard) => InWindow((camera, _) =>
    {
        var canvas = new Node("canvas").Add<Canvas>();
        canvas.Camera = camera;
        var all = new List<string>();
        // The places follow from the middle at 683: -383 lies at 300, -83 at 600, 217 at 900 and
        // 517 at 1200, the numbers used in the acts.
        Place<Button>("left", -383).Clicked.Add(() => all.Add("left"));
        Place<Button>("middle", -83).Clicked.Add(() => all.Add("middle"));
        var field = Place<TextField>("field", 217);
        field.Label = new Node("label", field.Node).Add<Label>();
        var list = Place<ScrollView>("list", 517);
        list.Content = new("rows", list.Node);
        list.Content.Box!.SizeDelta = new(100, 1000);
        field.Focused = true;
        App.Step(1);                                                       // nobody means what has only just come
        var top = list.Content.Box.Position.Y;
        HearKeys(() => field.Text.Length > 0, "a");
        (field.Focused, field.Text) = (false, "");
        // Listening starts only now, so the letters used to wake the window aren't heard.
        field.EditEnded.Add(all.Add);

        // Each event counts where the pointer was at that moment, not where it ends. Pressing on
        // the left and letting go over the middle clicks neither, and a b after Return no longer
        // belongs to the field.
        foreach (var frame in acts.Split(" | "))
            InOneFrame(frame.Split(' '));
        // A notch scrolls by 60, so three make 180. A list that stayed where it was adds nothing.
        if (list.Content.Box.Position.Y - top is > 0 and var way)
            all.Add($"{way / 60:0} notches");
        Assert.Equal(heard, string.Join(' ', all));

        T Place<T>(string name, float x) where T : Component, new()
        {
            var node = new Node(name, canvas.Node);
            node.Add<Image>();
            node.Box!.Position = new(x, 0);
            return node.Add<T>();
        }
    });

    [Fact]
    public void AFrameInWhichNothingIsDoneAllocatesNothing() => InWindow((_, _) =>
    {
        InOneFrame("mousemove", "200", "200");
        // The least of nine runs counts, so buffers that grow once or code compiled on first use
        // don't fail the test, while an allocation in every run does.
        Assert.Equal(0, Enumerable.Range(0, 9).Min(_ => Allocated()));

        static long Allocated()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 60; i++)
                App.Step(1 / 60.0);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    });

    [Fact]
    public void AltWithEnterFillsTheScreenAndSendsNothingHoweverShort() => InWindow((_, _) =>
    {
        App.Step(0.01);
        // The trying stops as soon as the screen is filled, since another press could switch it
        // back.
        HearKeys(() => _window.FullScreen, "alt+Return");
        Assert.Equal((true, false), (_window.FullScreen, Keys.Down(Key.Enter)));
    });

    /// <summary>There is no window manager here, so the test tells the window what one would.</summary>
    [Fact]
    public void AMinimisedWindowPlaysOn() => InWindow((_, _) =>
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "no X");
        // The values that X defines for the WM_STATE property.
        const int normal = 1, iconic = 3;
        InOneFrame("mousemove", "200", "200");
        // Finds the window's number by the title that InWindow gave it.
        using var search =
            Process.Start(new ProcessStartInfo("xdotool", ["search", "--name", "^Test$"]) { RedirectStandardOutput = true })!;
        var window = nint.Parse(search.StandardOutput.ReadLine()!);
        var isRescued = false;
        // If a frame hangs because the window counts as minimised, this restores the window from
        // another thread, so the test fails instead of standing still.
        using var rescue = new System.Threading.Timer(_ =>
        {
            isRescued = true;
            Become(normal);
        });
        Become(iconic);
        for (var i = 0; i < 5; i++)
        {
            // The timer is wound up anew before each frame and fires once at most.
            rescue.Change(Frames.Lost, System.Threading.Timeout.Infinite);
            InOneFrame("mousemove", "210", "200");
        }

        Assert.False(isRescued);

        void Become(int state)
        {
            // Opens a connection of its own each time, because the timer calls this while the main
            // thread may be stuck in a frame. Closing it also sends what is still waiting.
            var display = XOpenDisplay(0);
            // C needs the closing zero, and ToArray wouldn't include the one that the compiler
            // puts behind the literal.
            var name = XInternAtom(display, "WM_STATE\0"u8.ToArray(), 0);
            // For 32-bit properties Xlib reads an array of C longs, which are 8 bytes wide on
            // 64-bit Linux, hence nint rather than int.
            _ = XChangeProperty(display, window, name, name, 32, 0, [state, 0], 2);
            _ = XCloseDisplay(display);
        }
    });

    [Fact]
    public void TheRealClockTakesOverFromFramesOfAGivenLength() => InWindow((_, _) =>
    {
        // Puts the clock 100 s ahead of real time. The steps without a length must go on from
        // there, neither standing still until time has caught up nor jumping.
        App.Step(100);
        var reached = Clock.Now;
        for (var i = 0; i < 5; i++)
            App.Step();
        Assert.InRange(Clock.Now - reached, 0.02, 50);
    });

    [Fact]
    public void PicturesOfAllSizesAreDrawnWithOneCall() => InWindow((_, take) =>
    {
        // Gives 160 textures of different heights. They can go into one call only if they share a
        // page.
        for (var height = 20; height < 500; height += 3)
        {
            var pixels = new Bitmap(30, height);
            for (var i = 0; i < 30 * height; i++)
                pixels[i % 30, i / 30] = new(1, 1, 1);
            var texture = new Texture(30, height);
            texture.Put(pixels);
            new Node("view").Add<SpriteView>().Sprite = new("view", texture, new(0, 0, 30, height), new(0.5f, 0.5f));
        }

        take();
        Assert.Equal(1, _window.DrawCalls);
    });

    [Fact]
    public void MorePicturesThanAPageHoldsAreWholeAtOnceAndShareALargerOne() => InWindow((_, take) =>
    {
        const int count = 20, side = 500, wide = 20;
        static Color Of(int i) => Color.Rgb(0x10A0E0 + (uint)i);
        var files = new List<(string, byte[])>();
        for (var i = 0; i < count; i++)
        {
            var pixels = new Bitmap(side, side);
            pixels[0, 0] = pixels[side - 1, side - 1] = new(1, 1, 1);      // else the transparent edges would not count
            // Each picture has its own stripe, 24 further right than the one before, the last
            // ending at 476 of 500. The pictures lie on top of each other, so every stripe shows
            // through the transparent rest of the others.
            for (var at = 0; at < wide * side; at++)
                pixels[i * (wide + 4) + at % wide, at / wide] = Of(i);
            files.Add(($"{i}.png", pixels.ToPng()));
        }

        var path = Path.GetTempFileName();
        Bundle.Write(path, 0, files, files.Select((_, i) => new SpriteLine($"{i}") { Pivot = new(0.5f, 0.5f) }));
        var bundle = Bundle.Open(path, 0)!;
        for (var i = 0; i < count; i++)
            new Node("view").Add<SpriteView>().Sprite = bundle.Load<Sprite>($"{i}");
        File.Delete(path);

        // The very first picture must be complete, and later ones must stay so while the pages are
        // rearranged. The point read is the middle of each stripe, at 443 for the first.
        foreach (var picture in new[] { take(), take(), take() })
            Assert.All(Enumerable.Range(0, count),
                i => Assert.Equal(Of(i).ToHex(), picture[683 - side / 2 + i * (wide + 4) + wide / 2, 384].ToHex()));
        Assert.Equal(1, _window.DrawCalls);
    });

    [Fact]
    public void PicturesStayWholeWhileOthersTakeTheRoomOfThoseThatHaveGone() => InWindow((_, take) =>
    {
        const int rounds = 25, wide = 6, high = 4, largest = 340;
        // The fixed seed gives the same sizes and colours in each run, so a failure can be
        // repeated.
        var dice = new Random(5);
        for (var round = 0; round < rounds; round++)
        {
            var shown = new List<(Node Node, float X, float Y, Color Color)>();
            for (var i = 0; i < wide * high; i++)
            {
                var (width, height, color) = (dice.Next(8, largest), dice.Next(8, largest), Color.Rgb((uint)dice.Next(1 << 24)));
                var pixels = new Bitmap(width, height);
                for (var at = 0; at < width * height; at++)
                    pixels[at % width, at / width] = color;
                var texture = new Texture(width, height);
                texture.Put(pixels);
                // The places are 1.8 apart. The largest picture, 339 pixels at half scale, is just
                // under 1.7 wide, so none covers another.
                var (x, y) = ((i % wide - wide / 2) * 1.8f, (i / wide - high / 2) * 1.8f);
                var node = new Node("view") { Position = new(x, y, 0), LocalScale = new(0.5f, 0.5f, 1) };
                node.Add<SpriteView>().Sprite = new("view", texture, new(0, 0, width, height), new(0, 0));
                // The pivot is the lower left corner. Half the width at half scale and 100 pixels
                // to a unit makes width / 400 to the middle.
                shown.Add((node, x + width / 400f, y + height / 400f, color));
            }

            foreach (var picture in new[] { take(), take() })              // also once what came last has been copied
                Assert.All(shown, view => Assert.Equal(view.Color.ToHex(), At(picture, view.X, view.Y)));
            for (var i = 0; i < 30; i++)                                   // until their room may be taken
                App.Step(0.01);
            foreach (var (node, _, _, _) in shown)
                node.Destroy();
        }
    });

    /// <summary>What is painted while nobody sees it takes several frames. Whoever asks for a complete picture waits for the last one, as
    /// the small map does when a battle is over.</summary>
    [Theory]
    [InlineData(0.01)]
    [InlineData(2)]
    public void WhatIsShownAfterAWaitLacksNothing(double seconds) => InWindow((camera, take) =>
    {
        const int count = 12, side = 500;
        var pixels = new Bitmap(side, side);
        for (var at = 0; at < side * side; at++)
            pixels[at % side, at / side] = new(1, 1, 1);
        for (var i = 0; i < count; i++)
        {
            var texture = new Texture(side, side);
            texture.Put(pixels);
            var view = new Node("view") { Position = new(X(i), 0, 0), LocalScale = new(0.1f, 0.1f, 1) }.Add<SpriteView>();
            view.Sprite = new("view", texture, new(0, 0, side, side), new(0.5f, 0.5f));
        }

        camera.Margin = 0.13f;
        // The old picture is kept while the new things are painted. Whether the next step is short
        // or long, the picture taken afterwards must hold all twelve and nothing may be kept any
        // longer.
        App.KeepPicture();
        App.Step(0.01);
        App.Step(seconds);
        var picture = take();
        Assert.All(Enumerable.Range(0, count), i => Assert.Equal("#FFFFFF", At(picture, X(i), 0)));
        Assert.False(App.IsPictureKept);

        // Puts the twelve one unit apart, from -5.5 to 5.5.
        static float X(int i) => i - count / 2 + 0.5f;
    });

    /// <summary>The stretched middle of a frame is often a single line of its picture.</summary>
    [Fact]
    public void FramesKeepTheirMiddleWhereverAListCutsThem() => InWindow((_, take) =>
    {
        const int count = 40, side = 24, border = 12, wide = 30;
        var pixels = new Bitmap(3 * side, 3 * side);
        for (var i = 0; i < 9 * side * side; i++)
            pixels[i % (3 * side), i / (3 * side)] = new(1, 1, 1);
        var texture = new Texture(3 * side, 3 * side);
        texture.Put(pixels);
        var list = new Node("list", new Node("canvas").Add<Canvas>().Node);
        list.Add<ClipArea>();
        list.Box!.SizeDelta = new(1300, 200);
        for (var i = 0; i < count; i++)
        {
            var frame = new Node("frame", list).Add<Image>();
            frame.Node.Box!.SizeDelta = new(wide, 100);
            // The list is cut at 100 below the middle. Each frame stands 0.73 higher than the
            // last, so the cut falls on another fraction of a pixel each time.
            frame.Node.Box.Position = new((i - count / 2) * (wide + 1), -100 + i * 0.73f);
            // Two borders of 12 use up the whole 24, which leaves no width for the middle. The
            // shifting corner tries this at different places of the texture.
            frame.Sprite = new("frame", texture, new(side + i % 7, side - i % 5, side, side), new(0.5f, 0.5f), new(border));
        }

        var picture = take();
        // The point read is 5 pixels above the cut.
        Assert.All(Enumerable.Range(0, count),
            i => Assert.Equal("#FFFFFF", picture[683 + (i - count / 2) * (wide + 1) - border / 2, 384 - 95].ToHex()));
    });

    /// <summary>
    /// Turns units into a pixel, with y counted upwards. It holds only while the main camera looks
    /// straight at 0, 0.
    /// </summary>
    private static string At(Bitmap picture, float x, float y) => picture[(int)(683 + x * 100), (int)(384 + y * 100)].ToHex();

    [Fact]
    public void PicturesStandUprightAndBlendWithoutDarkEdges() => InWindow((_, take) =>
    {
        var (red, blue, half) = (new Color(1, 0, 0), new Color(0, 0, 1), new Color(1, 1, 1, 0.5f));
        View(red, blue, -3);
        View(red, blue, -1, smooth: false).Node.LocalScale = new(1, -1, 1);
        // The quarter turn takes the blue top to the left and the half turn about y takes it to
        // the right, so blue is read at 1.2. The view is seen from behind and must be drawn all
        // the same.
        View(red, blue, 1).Node.LocalAngles = new(0, 180, 90);
        View(half, half, 3).Color = new(0, 1, 0, 0.5f);
        var picture = take();
        Assert.Equal(("#FF0000", "#0000FF"), (At(picture, -3, -0.2f), At(picture, -3, 0.2f)));
        Assert.Equal(("#0000FF", "#FF0000"), (At(picture, -1, -0.2f), At(picture, -1, 0.2f)));
        Assert.Equal(("#0000FF", "#FF0000"), (At(picture, 1.2f, 0), At(picture, 0.8f, 0)));
        // The alpha of the picture and that of the view multiply to 0.25, and a quarter of full
        // green on black is about 64.
        Assert.Equal(64, picture[683 + 300, 384].G * 255, 1.5f);
        Assert.Equal("#000000", At(picture, 0, 0));
    });

    [Fact]
    public void APictureOfACameraKeepsItsAlphaAndCanBeRead() => InWindow((_, take) =>
    {
        // It stands 50 units aside, so that the main camera sees the view only through the eye's
        // texture.
        var eye = new Node("eye") { Position = new(50, 0, -10) }.Add<Camera>();
        eye.Mask = 1;
        eye.Size = 0.5f;
        eye.Clear = default(Color);
        eye.Target = RenderTexture.Take(100, 100);
        var white = View(new(1, 1, 1), new(1, 1, 1), 50);
        white.Color = new(1, 1, 1, 0.5f);
        var frame = View(default, default, 0);
        frame.Sprite = new("frame", eye.Target, new(0, 0, 100, 100), new(0.5f, 0.5f));
        var picture = take();
        Assert.Equal(128, picture[683, 384].R * 255, 1.5f);
        var read = eye.Target.Read();
        // Reading gives the colour without its alpha worked in, so red is 255 although half of it
        // shows on the screen as 128. The two differences together must stay below 2.
        Assert.Equal((255, 128), (read[50, 50].R * 255, read[50, 50].A * 255),
            (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 2);
    });

    [Fact]
    public void ValuesBelongToTheMaterialAndPassesToTheirCamera() => InWindow((camera, take) =>
    {
        // Red comes from the material's value, green and blue from the picture. White thus turns
        // to #00FFFF where the value is 0, and two materials of one shader must not share it.
        Shaders.Define("Test/Red", "uniform float _Red; vec4 paint() { return vec4(_Red, texture(picture, uv).gb, 1.0); }");
        Shaders.Define("Test/Broken", "vec4 paint() { return nothing; }");
        var white = new Color(1, 1, 1);
        foreach (var (x, red) in new[] { (-2, 1f), (0, 0f) })
        {
            var view = View(white, white, x);
            view.Material = new("Test/Red");
            view.Material.Set("_Red", red);
        }
        // A shader that doesn't compile must leave the view drawn as usual.
        View(white, white, 2).Material = new("Test/Broken");
        var picture = take();
        Assert.Equal(("#FFFFFF", "#00FFFF", "#FFFFFF"), (At(picture, -2, 0), At(picture, 0, 0), At(picture, 2, 0)));

        camera.Passes.Add(new("Custom/UIGrey"));
        var grey = take()[683, 384];
        // The middle view was cyan, so three equal channels show that the pass has run.
        Assert.True(grey.R > 0.5f && grey.R == grey.G && grey.G == grey.B);
    });

    [Theory]
    [InlineData(MaskMode.Inside, "#FFFFFF", "#000000")]
    [InlineData(MaskMode.Outside, "#000000", "#FFFFFF")]
    public void MaskedPicturesAreCutByTheShape(MaskMode mode, string covered, string beside) => InWindow((_, take) =>
    {
        var white = new Color(1, 1, 1);
        View(white, white, 0).Masked = mode;
        var cut = View(default, white, 0);
        // The view itself is switched off so that only its shape counts. Its lower half is
        // transparent, so the mask covers the point at 0.3 and not the one at -0.3.
        cut.Enabled = false;
        cut.Node.Add<SpriteCut>().Sprite = cut.Sprite;
        var picture = take();
        Assert.Equal((covered, beside), (At(picture, 0, 0.3f), At(picture, 0, -0.3f)));
    });

    [Fact]
    public void AChangedPictureIsShownChangedWhereverItIs() => InWindow((_, take) =>
    {
        var view = View(new(1, 0, 0), new(1, 0, 0), 0);
        Look(from: 0, at: 3);
        Look(from: 0, at: -3);
        // Everything has to be drawn once before the change, or the cameras would see the new
        // pixels anyway.
        Assert.Equal("#FF0000", At(take(), 3, 0));
        for (var i = 0; i < 100; i++)
            view.Sprite!.Texture.Put(i, 50, new(0, 1, 0));
        var picture = take();
        Assert.Equal(("#00FF00", "#00FF00", "#00FF00"), (At(picture, 0, 0), At(picture, 3, 0), At(picture, -3, 0)));
    });

    /// <summary>Shows in one place what a camera sees of another.</summary>
    private static void Look(float from, float at, float up = 0)
    {
        var eye = new Node("eye") { Position = new(from, up, -10) }.Add<Camera>();
        eye.Mask = 1;
        eye.Size = 0.5f;
        eye.Target = RenderTexture.Take(100, 100);
        // The view's own transparent picture is only a start and is replaced by what the eye
        // draws.
        View(default, default, at).Sprite = new("frame", eye.Target, new(0, 0, 100, 100), new(0.5f, 0.5f));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(0.13f, false)]
    [InlineData(0, true)]
    public void APictureFromAFileAppearsWhereverItIsShown(float margin, bool inPicture) => InWindow((camera, take) =>
    {
        using var folder = new Folder();
        var pixels = new Bitmap(1500, 1500);
        for (var y = 0; y < 1500; y++)
            for (var x = 0; x < 1500; x++)
                pixels[x, y] = new(1, 0, 0);
        Bundle.Write(folder["a"], 0, [("red.png", pixels.ToPng())]);
        camera.Margin = margin;
        // Draws a frame without the picture, so that it arrives in a view already painted.
        take();

        // 1500 pixels are 15 units, so from its centre at -7.5, 7.5 the picture reaches just to
        // the middle of the screen, where it is looked for.
        var view = new Node("red") { Position = new(inPicture ? 50 : -7.5f, inPicture ? 0 : 7.5f, 0) }.Add<SpriteView>();
        view.Sprite = Bundle.Open(folder["a"], 0)!.Load<Sprite>("red");
        if (inPicture)
            Look(from: 51, at: 0, up: -1);
        // The file is decoded while frames go on, so pictures are taken until that is over, and at
        // least once.
        do
            take();
        while (Bundle.IsDecoding);

        Assert.Equal("#FF0000", take()[683, 384].ToHex());
        // The bundle is closed before the folder goes at the end of the block.
        Bundle.CloseAll();
    });

    [Fact]
    public void WhatMovesOverAViewThatIsKeptIsSeenToMoveEverywhere() => InWindow((camera, take) =>
    {
        Shaders.Define("Test/Clock", "vec4 paint() { return vec4(fract(time / 20.0), 0.0, 0.0, 1.0); }");
        (camera.Margin, camera.Moving) = (0.13f, 1 << 1);
        var texture = new Texture(1, 1);
        texture.Put(0, 0, new(1, 1, 1));
        var view = new Node("light") { Layer = 1 }.Add<SpriteView>();
        (view.Sprite, view.Size) = (new("white", texture, new(0, 0, 1, 1), new(0.5f, 0.5f)), new(16, 9));
        view.Material = new("Test/Clock");

        var before = take();
        // One second moves the shader's red by a twentieth, about 13 of 255, enough to tell the
        // pictures apart.
        for (var i = 0; i < 60; i++)
            App.Step(1 / 60.0);
        var after = take();

        // The heights run almost from edge to edge of the 768, so a strip that stood still at the
        // rim would be noticed too.
        Assert.All([5, 200, 384, 600, 762], y => Assert.NotEqual(before[683, y].ToHex(), after[683, y].ToHex()));
    });

    /// <summary>
    /// The library is looked for at the first call, so systems that skip the test don't need it.
    /// </summary>
    [DllImport("libX11.so.6")]
    private static extern nint XOpenDisplay(nint name);

    [DllImport("libX11.so.6")]
    private static extern nint XInternAtom(nint display, byte[] name, int isKnown);

    [DllImport("libX11.so.6")]
    private static extern int XChangeProperty(nint display, nint window, nint name, nint type, int bits, int mode, nint[] data, int count);

    [DllImport("libX11.so.6")]
    private static extern int XCloseDisplay(nint display);
}
