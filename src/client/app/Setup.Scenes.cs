/*
 * Builds the scenes in code: each of the four gets the same cameras and canvases from
 * BuildCameras, and two of them get an update window as well. RegisterScenes only hands over the
 * builders. Within a builder the cameras must come first, because BuildWindow looks up MainCamera
 * by its name. CanvasCamera then fits that camera to its canvas frame by frame.
 */
namespace Client;

public static partial class Setup
{
    /// <summary>
    /// Half is the cameras' starting size; it equals what CanvasCamera computes for a canvas 768
    /// high, 768 / 200 = 3.84.
    /// </summary>
    private const float Half = 3.84f, GroundMargin = 0.13f, SmallMap = 5;

    // All three scenes have the same cameras, found by their names; the start scene has the updater besides.
    private static void RegisterScenes()
    {
        Scenes.Define(SceneSwitchMgr.StartScene, () =>
        {
            BuildCameras();
            GameFrame.CreateInstance();
            BuildWindow(nameof(UIUpdate));
        });
        Scenes.Define(SceneSwitchMgr.LoginScene, BuildCameras);
        Scenes.Define(SceneSwitchMgr.GameScene, BuildCameras);
        Scenes.Define(SceneSwitchMgr.InstallScene, () =>
        {
            BuildCameras();
            BuildWindow(nameof(UIPcUpdate));
        });
    }

    /// <summary>
    /// The depths rise in steps of ten from the background to the small map. Other code finds the
    /// nodes by name, so renaming one breaks the lookup.
    /// </summary>
    private static void BuildCameras()
    {
        var background = AddCamera("MapBgCamera", 0, "Back");
        var pictures = AddCanvas("Canvas", background, "Back");
        pictures.Hits = false;
        foreach (var name in new[] { "MapBg", "FightBgImage" })
        {
            var picture = Filling(name, pictures.Node).Add<Image>();
            (picture.Mode, picture.Node.Active) = (ImageMode.Cover, false);
        }

        // Off at the start, like both pictures on its canvas; whoever shows a picture has to
        // switch on both.
        background.Enabled = false;

        var ground = AddCamera("TileCamera", 10, "Default");
        (ground.Clear, ground.Margin) = (new Color(0, 0, 0), GroundMargin);
        // A mask with the single bit of Water, kept apart from Mask, which holds only Default
        // here.
        ground.Moving = 1 << Layers.Index("Water");
        ground.Node.Add<CameraFollow>();
        AddCamera("ObjCamera", 20, "Role", "Npc", "RTGo").Node.Add<CameraFollow>();
        AddCamera("HudCamera", 30, "HUD").Node.Add<CameraFollow>();
        var main = AddCamera("MainCamera", 40, "UI");
        main.Node.Add<CanvasCamera>();
        AddCamera("UIRoleCamera", 50, "UIRole");
        AddCamera("TopUICamera", 60, "TopUI", "TopUIRole");

        var map = AddCamera("MiniMapCamera", 70, "Default", "Role");
        (map.Clear, map.Size) = (Color.Rgb(0x2F6F8A), SmallMap);
        map.Node.Add<CameraFollow>();
        // The small map is inactive until something activates its node.
        map.Node.Active = false;

        new Node("MainAudio");
        new Node("WorldLight").Add<Light>().Blue = 1;

        // Hangs below MainCamera by way of UIRoot, where CanvasCamera's search downwards finds it.
        var frames = AddCanvas("MainCanvas", main, "UI", new Node("UIRoot", main.Node));
        foreach (var name in new[] { "ItemTarget", "ObjectHight" })
        {
            var frame = Filling(name, frames.Node).Add<Image>();
            frame.Color = new Color(1, 0.8f, 0, 0.35f);
            frame.HitTarget = false;
            frame.Node.Active = false;
        }
    }

    /// <summary>Puts a window into the scene that the managers of windows don't know of.</summary>
    public static void BuildWindow(string layout)
    {
        var canvas = AddCanvas($"{layout}Canvas", Scenes.Find("MainCamera")!.Get<Camera>()!, "UI");
        canvas.SortOrder = -1;
        // Without the template the error is logged and the new canvas stays empty.
        if (AssetsBundleManager.Instance.LoadUIPrefab(EAssetsType.NewUI, layout) is not { } template)
        {
            Log.Error("the shipped content has no " + layout);
            return;
        }

        var updater = Node.Copy(template, canvas.Node);
        updater.SetLayer(ERenderLayer.UI);
        updater.Active = true;
    }

    private static Camera AddCamera(string name, float depth, params string[] layers)
    {
        var camera = new Node(name) { Position = new(0, 0, -10) }.Add<Camera>();
        (camera.Size, camera.Depth) = (Half, depth);
        // Sets one bit for each layer: indexes 4 and 5 give 16 | 32 = 48. The layers must be
        // defined beforehand.
        camera.Mask = layers.Aggregate(0, (mask, layer) => mask | 1 << Layers.Index(layer));
        return camera;
    }

    private static Canvas AddCanvas(string name, Camera camera, string layer, Node? parent = null)
    {
        var canvas = new Node(name, parent ?? camera.Node) { Layer = Layers.Index(layer) }.Add<Canvas>();
        canvas.Camera = camera;
        return canvas;
    }

    private static Node Filling(string name, Node parent)
    {
        var node = new Node(name, parent) { Layer = parent.Layer };
        node.Box!.Fill();
        return node;
    }
}

/// <summary>Keeps the interface's camera as high as the canvas, whatever the window's shape.</summary>
public class CanvasCamera : Component
{
    private Camera _camera;

    protected override void OnCreated() => _camera = Node.Get<Camera>()!;

    protected override void OnFrame()
    {
        // Without a canvas the camera keeps its last size.
        if (Node.Down<Canvas>()?.Node.Box is { } box)
            _camera.Size = box.Rect.Height / 200;
    }
}
