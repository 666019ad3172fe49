/*
 * Holds what the transitions share: a texture of the window's size, the turning of cameras to it
 * and back, the running routine, and the base class of the overlays. An overlay's constructor
 * hangs a hidden node into the UI canvas and fills it with pieces; Excessive then shows and moves
 * them. Start keeps the routine in m_ExcessiveCoroutine, which is how StopExcessive can break it
 * off and undo what it has changed.
 */
namespace Client;

// Transitions: the cameras of the map draw into a picture that lies under the windows and is folded, torn or put together again.
public partial class CameraMgr
{
    /// <summary>As large as the window.</summary>
    public RenderTexture? ExcessiveRenderTexture;

    /// <summary>The transition that is running.</summary>
    public Routine? m_ExcessiveCoroutine;

    public ExcessiveData? excessiveEntryData, excessiveQuitData, excessiveSceneData;

    /// <summary>
    /// The overlay is built at the first call and used again afterwards.
    /// </summary>
    public void ExcessiveSceneSwitch(int step) => (excessiveSceneData ??= new ExcessiveSceneData(this)).Excessive(step);

    /// <summary>Ends a transition half-way, so that the map and the windows are seen again.</summary>
    public void StopExcessive()
    {
        if (m_ExcessiveCoroutine != null)
            CoroutineMgr.Instance.StopCoroutine(EWorkType.Geming, m_ExcessiveCoroutine);
        m_ExcessiveCoroutine = null;
        // A routine that is broken off never reaches its own closing steps, so cameras, overlays
        // and windows are put back here.
        DrawInto(null, MapBgCamera, TileCamera, ObjCamera);
        foreach (var effect in new[] { excessiveEntryData, excessiveQuitData, excessiveSceneData })
            effect?.transform.SetActiveEx(false);
        if (GameUIManager.InstanceExsit())
            GameUIManager.Instance.ShowWhole();
    }

    private void MakeExcessiveTexture()
    {
        var (width, height) = ((int)App.WindowSize.X, (int)App.WindowSize.Y);
        // The texture is kept while the window has the same size; a change from 1366 by 768 to
        // 1920 by 1080 returns it and takes another.
        if (ExcessiveRenderTexture is { } made && (made.Width, made.Height) == (width, height))
            return;
        Log.Info("ExcessiveRenderTexture !!!!");
        ExcessiveRenderTexture?.Return();
        ExcessiveRenderTexture = RenderTexture.Take(width, height);
    }

    /// <summary>
    /// Null as the texture sends the cameras back to the screen. Cameras that are missing or gone
    /// are passed over.
    /// </summary>
    private void DrawInto(RenderTexture? texture, params Camera?[] cameras)
    {
        foreach (var camera in cameras)
        {
            if (camera.Alive())
                camera.Target = texture;
        }

        // Must come after the loop, because ClearGround compares the targets of TileCamera and
        // MapBgCamera.
        ClearGround();
    }

    /// <summary>An overlay that shows the picture in pieces.</summary>
    public abstract class ExcessiveData
    {
        protected const float screenX = 1366, screenY = 768;
        protected static readonly Rect rect = new(0, 0, screenX, screenY);
        /// <summary>
        /// One still picture for all overlays, made at the first capture and written over by each
        /// later one.
        /// </summary>
        protected static Texture? texture2D;

        public readonly Node transform;
        protected readonly Dictionary<string, RawImage> GameObjects = [];
        protected readonly Dictionary<string, Vector2> positions = [];
        protected readonly Dictionary<string, Rect> Rects = [];
        protected readonly CameraMgr Cameras;

        protected ExcessiveData(CameraMgr cameras)
        {
            Cameras = cameras;
            transform = new Node(GetType().Name, GameUIManager.Instance.uiCanvas.Node) { Index = 0 };
            var ground = transform.Add<Image>();
            (ground.Color, ground.Node.Box!.SizeDelta) = (new(0, 0, 0), new(screenX, screenY));
            ground.HitTarget = false;                                      // whoever walks on means the place that unfolds
            transform.Active = false;
        }

        public virtual void Excessive(int step) { }

        public static void CaptureScreen()
        {
            texture2D ??= new((int)rect.Width, (int)rect.Height);
            var screen = Bitmap.Screen();
            // The smaller measure of each pair keeps the cut inside both the screen and the
            // texture.
            texture2D.Put(screen.Cut(0, 0, Math.Min(screen.Width, texture2D.Width), Math.Min(screen.Height, texture2D.Height)));
        }

        /// <summary>
        /// The key leads to the piece, its resting place and its part of the picture, so it must be
        /// unique within an overlay: a repeated one would replace the entries while both nodes
        /// stay.
        /// </summary>
        protected RawImage Piece(string key, string name, Vector2 at, Vector2 size, Rect part)
        {
            var piece = new Node(name, transform).Add<RawImage>();
            piece.HitTarget = false;
            piece.Node.Box!.SizeDelta = size;
            piece.Node.Box.Position = at;
            piece.Uv = part;
            GameObjects[key] = piece;
            positions[key] = at;
            Rects[key] = part;
            return piece;
        }

        protected void Start(IEnumerator steps)
        {
            // Before the routine starts, so that its steps find a texture that fits the window.
            Cameras.MakeExcessiveTexture();
            Cameras.m_ExcessiveCoroutine = CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming, steps);
        }

        /// <summary>Moves a piece from a place on the canvas to another.</summary>
        protected static void Fly(RawImage piece, Vector2 from, Vector2 to, float seconds)
        {
            piece.Node.LocalPosition = new(from, 0);
            Tween.MoveLocal(piece.Node, new(to, 0), seconds);
        }

        protected static IEnumerator Seconds(float seconds)
        {
            yield return WaitForSecondsCache.GetWaitForSeconds(seconds);
        }
    }
}
