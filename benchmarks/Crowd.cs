/*
 * Measures what the engine needs for a busy scene, which Build puts together from generated
 * pictures. Measure first runs it on a backend without a window, for the time per frame and for
 * the memory allocated once everything stands still. It keeps the quads drawn there, starts the
 * scene again in a real window, and compares the time per frame with plain Raylib drawing the same
 * quads. Fonts and the scene must be set up before App.Start, and each run quits before the next
 * begins.
 */
using System.Numerics;
using Engine;

namespace Benchmarks;

/// <summary>A hundred figures that walk between houses, each with shadow, hit box, name and bar over its head.</summary>
public sealed class Crowd : IBenchmark
{
    private const int People = 100, Looks = 30, Houses = 15, Warm = 200, Frames = 300, Scene = 80;

    private static readonly Vector2 _room = new(12, 7);

    /// <summary>
    /// Build fills in the fields right after adding the component. With steps still empty, a frame
    /// would divide by zero.
    /// </summary>
    private sealed class Walker : Component
    {
        public Sprite[] steps = [];
        public SpriteView body = null!;
        public SortGroup group = null!;
        public Node plate = null!;
        public float phase;

        protected override void OnFrame()
        {
            phase += Clock.Delta;
            // Ten pictures per unit of phase: at 1.25 with eight steps, 12 % 8 picks index 4.
            body.Sprite = steps[(int)(phase * 10) % steps.Length];
            Node.Position += new Vector3(MathF.Cos(phase), MathF.Sin(phase * 0.7f), 0) * 0.01f;
            // The lower a figure stands, the higher its order: y = -2 gives 102, where a house
            // gets 100.
            group.SortOrder = -(int)(51 * Node.Position.Y);
            // The plate hangs under the canvas and not under the figure, so it must be moved
            // along.
            plate.Position = Node.Position + new Vector3(0, 1.5f, 0);
        }
    }

    public IEnumerable<Figure> Measure()
    {
        Client.Setup.Register();
        Scenes.Define(Scene, Build);
        var (font, face) = new Content.Packages(Path.GetTempPath(), Console.WriteLine).TextFont();
        Texts.Fonts(Typeface.FromFile(font, face));
        var window = new TestBackend();
        App.Start(window, Scene);
        Run(Warm);
        yield return new("100 figures without a window, main thread per frame", Program.Quickest(5, () => Run(Frames)) / Frames, 2, "ms");

        // Stopping the clock is not enough for stillness: walkers move by a step that does not
        // depend on Clock.Delta, so they are switched off too.
        Clock.Scale = 0;
        foreach (var walker in Scenes.All<Walker>())
            walker.Enabled = false;
        Run(Warm);
        yield return new("allocated in a frame in which nothing happens", Enumerable.Range(0, 3).Min(_ => Allocated()), 0, "B");
        // Copied before the game quits, since plain Raylib gets the same quads later.
        List<Quad> quads = [.. window.Drawn];
        App.Quit();

        if (OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")))
            yield break;
        var shown = new WindowBackend("Crowd");
        App.Start(shown, Scene);
        // So high that waiting for the next frame hardly counts as work.
        App.FrameRate = 10_000;
        Run(Warm);
        var own = Program.Quickest(Frames, () => Run(1));
        var calls = shown.DrawCalls;
        App.Quit();
        var plain = PlainRaylib.Measure(quads, Frames);
        yield return new("100 figures in a window, draw calls", calls, 100, "");
        // The limit is a sixtieth of a second, or more where plain Raylib itself is slow: at 10 ms
        // it stays 16.7, at 20 ms it becomes 25.
        yield return new($"100 figures in a window, per frame (plain Raylib {plain:0.0})", own, Math.Max(1000 / 60.0, plain / 0.8), "ms");
    }

    private static double Allocated()
    {
        // Counts this thread only, so what other threads allocate does not show.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(Frames);
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)Frames;
    }

    private static void Run(int frames)
    {
        for (var i = 0; i < frames; i++)
            App.Step(1 / 60.0);
    }

    private static void Build()
    {
        // A fixed seed puts houses and people in the same places in both runs, which keeps them
        // comparable.
        var random = new Random(1);
        Vector3 Somewhere() => new((random.NextSingle() - 0.5f) * _room.X, (random.NextSingle() - 0.5f) * _room.Y, 0);

        var ground = See("ground", 10, "Default");
        (ground.Clear, ground.Margin) = (new Color(0, 0, 0), 0.26f);
        var eye = See("objects", 20, "Role");
        var tile = Sheet(1, 128, 64, 0.3f, soft: false)[0];
        // Odd rows are shifted by half a tile, also below zero, since -3 & 1 is 1.
        for (var row = -16; row <= 16; row++)
            for (var column = -9; column <= 9; column++)
                Show(new Node("tile") { Position = new(column * 1.28f + (row & 1) * 0.64f, row * 0.32f, 0) }, tile, "Tile", 0);

        for (var i = 0; i < Houses; i++)
        {
            var house = new Node("house") { Position = Somewhere(), Layer = Layers.Index("Role") };
            Show(house, Sheet(1, 400, 380, i / (float)Houses, soft: false)[0], "Building", -(int)(50 * house.Position.Y));
            house.Add<HitBox>().Size = new(3, 3);
        }

        var plates = new Node("plates") { Layer = eye.Node.Layer }.Add<Canvas>();
        plates.Camera = eye;
        plates.SortLayer = "Building";
        plates.SortOrder = 100_000;
        plates.Hits = false;
        plates.Node.Layer = Layers.Index("Role");
        var looks = Enumerable.Range(0, Looks).Select(i => Sheet(8, 100, 140, i / (float)Looks, soft: true)).ToList();
        var shadow = Sheet(1, 60, 20, 0, soft: true)[0];
        for (var i = 0; i < People; i++)
        {
            var man = new Node("man") { Position = Somewhere(), Layer = Layers.Index("Role") };
            var walker = man.Add<Walker>();
            walker.group = man.Add<SortGroup>();
            // Men 0, 30, 60 and 90 share one sheet, and so one texture.
            walker.steps = looks[i % Looks];
            walker.phase = i;
            walker.group.SortLayer = "Building";
            Show(new("shadow", man), shadow, "", 0).Color = new(0, 0, 0, 0.4f);
            walker.body = Show(new("body", man), walker.steps[0], "", 1);
            var box = man.Add<HitBox>();
            (box.Size, box.Moves) = (new(0.6f, 1), true);

            walker.plate = new("plate", plates.Node);
            var bar = new Node("bar", walker.plate).Add<Image>();
            (bar.Sprite, bar.Node.Box!.SizeDelta) = (shadow, new(60, 6));
            var name = new Node("name", walker.plate).Add<Label>();
            name.Text = $"旅人 {i}";
            name.Node.Box!.Position = new(0, 16);
            name.Node.Box.SizeDelta = new(160, 24);
        }
    }

    private static Camera See(string name, float depth, string layer)
    {
        var camera = new Node(name) { Position = new(0, 0, -10) }.Add<Camera>();
        (camera.Depth, camera.Mask) = (depth, 1 << Layers.Index(layer));
        return camera;
    }

    private static SpriteView Show(Node node, Sprite sprite, string layer, int order)
    {
        var view = node.Add<SpriteView>();
        view.Sprite = sprite;
        view.SortLayer = layer;
        view.SortOrder = order;
        return view;
    }

    /// <summary>Frames side by side in one picture, round or rectangular.</summary>
    private static Sprite[] Sheet(int frames, int width, int height, float hue, bool soft)
    {
        var pixels = new Bitmap(frames * width, height);
        for (var y = 0; y < height; y++)
            for (var x = 0; x < pixels.Width; x++)
            {
                // Place within the single frame, from -1 to 1: at width 100, x = 250 lies in frame
                // 2 with dx = 0. If soft, only an ellipse around the middle is painted. The frame
                // number tints the blue, from 0.3 in frame 0 to 0.65 in frame 7, so the steps
                // differ.
                var (dx, dy) = (x % width / (width / 2f) - 1, y / (height / 2f) - 1);
                if (!soft || dx * dx + dy * dy < 0.7f)
                    pixels[x, y] = new(hue, 1 - hue, 0.3f + 0.05f * (x / width));
            }
        var texture = new Texture(pixels.Width, height);
        texture.Put(pixels);
        return [.. Enumerable.Range(0, frames).Select(i => new Sprite($"{i}", texture, new(i * width, 0, width, height), new(0.5f, 0)))];
    }
}
