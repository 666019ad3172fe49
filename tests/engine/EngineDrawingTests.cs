/*
 * Checks what the cameras draw and in which order, how world and window positions relate, when
 * pictures are painted anew, and which hit boxes are found or touch. The constructor starts a test
 * window and a main camera for each test, and Dispose quits the app. Tests build nodes with View
 * and Camera, step a frame and read the quads the window received. Drawn turns these into node
 * names by their textures, which is why View gives each sprite a texture of its own.
 */
namespace Tests;

public sealed class EngineDrawingTests : IDisposable
{
    /// <summary>
    /// Layer numbers, which become bits in a camera's mask: 0 gives 1 and 4 gives 16.
    /// </summary>
    private const int Default = 0, Role = 4;

    private readonly TestBackend _window;
    private readonly Camera _camera;

    public EngineDrawingTests()
    {
        Setup.Register();
        _window = Frames.Start();
        _camera = Camera(depth: 10, Default);
    }

    public void Dispose() => App.Quit();

    private static Camera Camera(float depth, params int[] layers)
    {
        // Stands ten units before the plane z = 0 on which the views lie. Summing the bits is the
        // same as joining them as long as no layer is given twice.
        var camera = new Node("camera") { Position = new(0, 0, -10) }.Add<Camera>();
        (camera.Depth, camera.Mask) = (depth, layers.Sum(l => 1 << l));
        return camera;
    }

    private static SpriteView View(string name, Node? parent = null, int order = 0, string sortLayer = "", float size = 100)
    {
        var view = new Node(name, parent).Add<SpriteView>();
        // The pivot is the upper left corner, so a picture of 100 pixels reaches one unit to the
        // right and one down from its node.
        view.Sprite = new(name, new Texture((int)size, (int)size), new(0, 0, size, size), new(0, 1));
        (view.SortOrder, view.SortLayer) = (order, sortLayer);
        return view;
    }

    private string Drawn()
    {
        App.Step(0.01);
        // Throws if two views share a texture, so this fits only scenes whose sprites come
        // straight from View.
        var names = Scenes.All<SpriteView>().ToDictionary(v => v.Sprite!.Texture, v => v.Node.Name);
        return string.Join(' ', _window.Drawn.Select(q => names[q.Texture!]));
    }

    [Fact]
    public void LayerThenOrderThenAgeDecideAndAGroupIsOneUnit()
    {
        View("roof", sortLayer: "Building", order: -5);
        View("old");
        View("new");
        View("low", order: -1);
        var figure = new Node("figure");
        var group = figure.Add<SortGroup>();
        View("hair", figure, order: 100);
        View("body", new Node("inner", figure), order: 3);
        // The sort layer comes first, so roof is last despite its -5. The figure counts as one
        // unit of order 0, younger than old and new; 3 and 100 only order body and hair within it.
        Assert.Equal("low old new body hair roof", Drawn());

        (group.SortLayer, group.SortOrder) = ("Building", 1);
        Assert.Equal("low old new roof body hair", Drawn());

        // Without the group, body and hair compete with the rest by their own 3 and 100.
        group.Enabled = false;
        Assert.Equal("low old new body hair roof", Drawn());
        View("hat").Node.SetParent(figure);
        group.Enabled = true;
        // The hat has order 0 and therefore comes before body, though it joined the figure last.
        Assert.Equal("low old new roof hat body hair", Drawn());
    }

    [Fact]
    public void CamerasSeeTheirLayersNearTheirPlane()
    {
        View("ground");
        View("man").Node.Layer = Role;
        // Behind the camera, which stands at z = -10. The next one is in front of it but far to
        // the side.
        View("parked").Node.Position = new(0, 0, -60);
        View("far").Node.Position = new(9999, 9999, 0);
        Assert.Equal("ground", Drawn());
        // Cameras draw by rising depth, so this one comes before the main camera at 10.
        Camera(depth: 5, Role);
        Assert.Equal("man ground", Drawn());
        _camera.Enabled = false;
        Assert.Equal("man", Drawn());
    }

    [Fact]
    public void AFigureIsSeenThroughWhatHidesItButNotThroughNames()
    {
        var figure = new Node("figure");
        var group = figure.Add<SortGroup>();
        View("man", figure);
        View("tree", order: 1);
        var plates = new Node("plates").Add<Canvas>();
        (plates.Camera, plates.SortOrder) = (_camera, 2);
        new Node("name", plates.Node).Add<Image>();
        string Opacities()
        {
            App.Step(0.01);
            return string.Join(' ', _window.Drawn.Select(quad => quad.A.Color.A));
        }

        Assert.Equal("1 1 1", Opacities());
        group.Through = 0.5f;
        // The figure is drawn a second time at half opacity, after the tree that hides it but
        // before the canvas of order 2: man, tree, man again, name.
        Assert.Equal("1 1 0.5 1", Opacities());
    }

    [Fact]
    public void LightsDimTheMapAndNoCanvas()
    {
        var ground = View("ground");
        ground.Color = new(1, 0.5f, 0, 0.5f);
        var canvas = new Node("canvas").Add<Canvas>();
        canvas.Camera = _camera;
        new Node("plate", canvas.Node).Add<Image>();
        new Node("light").Add<Light>().Intensity = 0.8f;
        App.Step(0.01);

        // Light of 0.8 scales red, green and blue, so 0.5 becomes 0.4, but leaves alpha alone. The
        // canvas keeps its full white.
        Assert.Equal([new(0.8f, 0.4f, 0, 0.5f), new Color(1, 1, 1)], _window.Drawn.Select(quad => quad.A.Color));

        // Either switch is enough to keep the light off: the view's own here, the camera's below.
        ground.IsLit = false;
        App.Step(0.01);
        Assert.Equal(new(1, 0.5f, 0, 0.5f), _window.Drawn[0].A.Color);

        (ground.IsLit, _camera.IsLit) = (true, false);
        App.Step(0.01);
        Assert.Equal(new(1, 0.5f, 0, 0.5f), _window.Drawn[0].A.Color);
    }

    [Fact]
    public void WorldAndWindowLeadIntoEachOther()
    {
        _window.Width = 1000;
        _window.Height = 768;
        View("a").Node.Position = new(1, -1, 0);
        App.Step(0.01);
        var quad = _window.Drawn[0];
        // The window's middle (500, 384) is the world's origin, at 100 pixels a unit and with y
        // upwards. The node at (1, -1) is the upper left corner (600, 284), so A, the lower left,
        // is 100 below it.
        Assert.Equal((new(600, 184), new(700, 284)), (quad.A.At, quad.C.At));
        Assert.Equal((Vector2.Zero, Vector2.One), (quad.A.Uv, quad.C.Uv));

        _camera.Node.LocalAngles = new(0, 0, 90);
        // Size is half the visible height: 768 pixels for 15.36 units makes 50 a unit. With the
        // camera turned by 90 degrees, one unit up in the world is 50 pixels to the right, so x is
        // 550.
        _camera.Size = 7.68f;
        _camera.Node.Position = new(2, 3, -10);
        Assert.Equal(new(500, 384), _camera.ToScreen(new(2, 3, 0)));
        var up = _camera.ToScreen(new(2, 4, 0));
        Assert.True((up - new Vector2(550, 384)).Length() < 0.01f);
        // The 10 is the distance from the camera at z = -10 to the plane of the point.
        Assert.True((_camera.ToWorld(up, 10) - new Vector3(2, 4, 0)).Length() < 1e-4f);
        Assert.True((_camera.FromViewport(_camera.ToViewport(new(5, 6, 0))) - new Vector3(5, 6, 0)).Length() < 1e-4f);
    }

    [Fact]
    public void APictureIsPaintedOnlyWhileShownAndChanged()
    {
        var (painted, eye) = (0, Camera(depth: 1, Role));
        eye.Rendered.Add(() => painted++);
        eye.Target = RenderTexture.Take(100, 100);
        var man = View("man");
        man.Node.Layer = Role;
        App.Step(0.01);
        // Nothing shows the camera's target yet, so it isn't painted.
        Assert.Equal(0, painted);

        var frame = View("frame");
        frame.Sprite = new("frame", eye.Target, new(0, 0, 100, 100), new(0, 1));
        for (var i = 0; i < 3; i++)
            App.Step(0.01);
        // Shown in three frames, but painted once, as nothing the camera sees has changed.
        Assert.Equal(1, painted);
        man.Node.Position += new Vector3(0.1f, 0, 0);
        App.Step(0.01);
        frame.Node.Position = new(100, 0, 0);
        man.Node.Position += new Vector3(0.1f, 0, 0);
        App.Step(0.01);
        // The first move is painted while the frame is in view. The second is not, because the
        // frame has left it by then.
        Assert.Equal(2, painted);
    }

    [Fact]
    public void GroundIsOnePictureUntilItChangesOrTheViewLeavesIt()
    {
        for (var i = 0; i < 20; i++)
            View($"{i}").Node.Position = new(i - 10, 0, 0);
        (_camera.Margin, _camera.Clear) = (0.13f, new(0, 0, 1));
        App.Step(0.01);
        var ground = Assert.Single(_window.Drawn).Texture;
        // A margin of 0.13 of the height 768 is about 100 pixels, added on each side.
        Assert.Equal((1366 + 200, 768 + 200), (ground!.Width, ground.Height));
        Assert.Equal(new(-100, -100), _window.Drawn[0].A.At);

        _camera.Node.Position += new Vector3(0.9f, 0, 0);
        App.Step(0.01);
        // 0.9 units are 90 pixels, still within the margin of 100: the old picture is only
        // shifted.
        Assert.Equal(new(-190, -100), _window.Drawn[0].A.At);
        var passerBy = new Node("passer-by");
        passerBy.Add<SortGroup>();
        View("man", passerBy).Node.Layer = Role;
        App.Step(0.01);
        // A figure with a sort group that appears does not make the ground be painted anew.
        Assert.Equal(new(-190, -100), _window.Drawn[0].A.At);

        _camera.Node.Position += new Vector3(0.2f, 0, 0);
        App.Step(0.01);
        // 110 pixels in all exceed the margin, so a new picture is painted around the new position
        // and its corner is back at -100.
        Assert.Equal(new(-100, -100), _window.Drawn[0].A.At);
    }

    [Fact]
    public void GroundIsNoPictureWhileTheViewGrows()
    {
        for (var i = 0; i < 20; i++)
            View($"{i}").Node.Position = new(i / 10f, 0, 0);
        _camera.Margin = 0.13f;
        for (var i = 0; i < 30; i++, _camera.Size += 0.01f)
            App.Step(0.01);
        // While the size changes each frame a picture would be outdated at once, so the 20 views
        // are drawn singly. Once the size rests, they become one.
        Assert.Equal(20, _window.Drawn.Count);
        for (var i = 0; i < 30; i++)
            App.Step(0.01);
        Assert.Single(_window.Drawn);
    }

    [Fact]
    public void BoxesAreFoundFrontToBackOnTheCamerasLayers()
    {
        HitBox Box(SpriteView view)
        {
            // Size and offset make the box cover just the picture, which hangs to the right of and
            // below its node.
            var box = view.Node.Add<HitBox>();
            (box.Size, box.Offset) = (new(1, 1), new(0.5f, -0.5f));
            return box;
        }

        var (back, front) = (Box(View("back")), Box(View("front", order: 5)));
        var figure = new Node("figure");
        figure.Add<SortGroup>().SortOrder = 3;
        var man = Box(View("man", figure, order: 99));
        man.Node.Layer = Role;
        App.Step(0.01);

        // The man's group counts with 3, between 5 and 0; his own 99 matters only inside it. This
        // search ignores layers, while Under goes by the camera's mask and passes him over.
        Assert.Equal([front, man, back], HitBoxes.At(new(0.2f, -0.2f)));
        Assert.Empty(HitBoxes.At(new(0.2f, 0.2f)));
        var spot = _camera.ToScreen(new(0.2f, -0.2f, 0));
        Assert.Same(front, HitBoxes.Under(_camera, spot));
        front.Enabled = false;
        Assert.Same(back, HitBoxes.Under(_camera, spot));
        Assert.Same(man, HitBoxes.Under(Camera(depth: 1, Role), spot));
    }

    [Fact]
    public void MovingBoxesTouchAndPart()
    {
        var said = new List<string>();
        HitBox Box(string name, float x, bool moves)
        {
            var box = new Node(name) { Position = new(x, 0, 0) }.Add<HitBox>();
            (box.Size, box.Moves) = (new(1, 1), moves);
            box.Touched.Add(o => said.Add($"{name}+{o.Node.Name}"));
            box.Parted.Add(o => said.Add($"{name}-{o.Node.Name}"));
            return box;
        }

        string Step()
        {
            said.Clear();
            // Steps by exactly one fixed step, the beat at which touches are looked for.
            App.Step(Clock.FixedStep);
            return string.Join(' ', said);
        }

        var (house, man, other) = (Box("house", 0, false), Box("man", 5, true), Box("tower", 0, false));
        // House and tower lie on each other, but neither moves, so nothing is said.
        Assert.Equal("", Step());
        man.Node.Position = new(0.9f, 0, 0);
        // At a distance of 0.9 boxes one unit wide overlap. Both sides are told, the moving one
        // first.
        Assert.Equal("man+house house+man man+tower tower+man", Step());
        Assert.Equal("", Step());
        other.Enabled = false;
        Assert.Equal("man-tower tower-man", Step());
        man.Node.Destroy();
        // Destroying a node parts its boxes too, and the destroyed side still hears of it.
        Assert.Equal("house-man man-house", Step());
        Assert.True(house.Alive());

        var (dog, cat) = (Box("dog", 9, true), Box("cat", 9, true));
        // Two moving boxes don't touch each other. As soon as one of them stands still, they do.
        Assert.Equal("", Step());
        dog.Moves = false;
        Assert.Equal("cat+dog dog+cat", Step());
    }

    [Fact]
    public void AFrameWithoutEventsAllocatesNothing()
    {
        for (var i = 0; i < 50; i++)
        {
            var figure = new Node("figure") { Position = new(i * 0.1f, 0, 0) };
            figure.Add<SortGroup>();
            View("body", figure);
            figure.Add<HitBox>().Moves = true;
        }
        // The first frames may still allocate while buffers grow, so they run before the counting
        // starts.
        for (var i = 0; i < 10; i++)
            App.Step(0.02);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 10; i++)
            App.Step(0.02);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
