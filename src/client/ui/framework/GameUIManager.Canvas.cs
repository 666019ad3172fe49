/*
 * Init builds the tree that windows live in: a canvas, the still picture as its first child, and
 * after it UIRoot, under which the copies of window layouts are hung. It has to run before a
 * window opens, because the root, its opacity and the canvas don't exist until then. Fading works
 * on the one opacity of UIRoot, so it leaves each window's own state alone.
 */
namespace Client;

public partial class GameUIManager
{
    private Routine? _fade;

    public Node m_uiRoot;
    public Canvas uiCanvas { get; private set; }
    public RawImage screenShot { get; private set; }
    public Opacity uiCanvasGroup { get; private set; }
    public Node uiRoot => m_uiRoot;
    public Camera uiCamera => uiCanvas.Camera!;
    public float pixelsPerUnit => uiCanvas.PixelsPerUnit;

    public override void Init()
    {
        var canvas = new Node("MainCanvas", Node) { Layer = Layers.Index(nameof(ERenderLayer.UI)), Steady = true };
        uiCanvas = canvas.Add<Canvas>();
        uiCanvas.Resized.Add(() => uiStatus.ForEach(s => s.FitMask()));
        screenShot = Filling("ScreenShot").Add<RawImage>();
        screenShot.Enabled = false;
        m_uiRoot = Filling("UIRoot");
        uiCanvasGroup = m_uiRoot.Add<Opacity>();
        FindCamera(0);
        Scenes.Loaded.Add(FindCamera);
    }

    public override void UnInit()
    {
        Scenes.Loaded.Remove(FindCamera);
        CloseAllUI();
    }

    /// <summary>Sets the opacity of all windows at once, or fades it in half a second.</summary>
    public void ExcessiveGradualUI(bool isEnter, bool isExcessive)
    {
        _fade?.Stop();
        // A fade starts from the opposite end of where it leads: entering with a fade sets 1 and
        // runs down to 0, while entering without one sets 0 at once.
        uiCanvasGroup.Value = isEnter == isExcessive ? 1 : 0;
        if (isExcessive)
            _fade = Run(UpdateGradualUI(isEnter));
    }

    /// <summary>Whatever was fading is seen again.</summary>
    public void ShowWhole()
    {
        _fade?.Stop();
        uiCanvasGroup.Value = 1;
    }

    private IEnumerator UpdateGradualUI(bool isEnter)
    {
        var to = isEnter ? 0 : 1;
        do
        {
            yield return null;
            // A step of 2 a second crosses the range in half a second. The clamp lands exactly on
            // 0 or 1, without which the loop's exact comparison might never be met.
            uiCanvasGroup.Value = Math.Clamp(uiCanvasGroup.Value + (isEnter ? -2 : 2) * Clock.Delta, 0, 1);
        }
        while (uiCanvasGroup.Value != to);
    }

    /// <summary>
    /// A scene without a MainCamera leaves the canvas with the camera it had.
    /// </summary>
    private void FindCamera(int scene) => uiCanvas.Camera = Scenes.Find("MainCamera")?.Get<Camera>() ?? uiCanvas.Camera;

    private Node Filling(string name, Node? parent = null)
    {
        var node = new Node(name, parent ?? uiCanvas.Node) { Layer = uiCanvas.Node.Layer };
        node.Box!.Fill();
        return node;
    }
}
