/*
 * Shows, hides and places things in the scene: cameras, the light, particles, marks in lists and
 * frames over a target. Many are found by name or path through Scenes.Find, so these strings must
 * follow the names in the scene; where nothing is found, that step is left out.
 * InitAllCameraAndAndio has to run before ShowAllCameraAndAudio. SetTargetHint and SetTargetHight
 * share Cover, each with a frame of its own.
 */
namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public static partial class Common
{
    public static void HideParent(Node go)
    {
        go.Active = false;
        if (go.Parent is { Active: true } parent)
            parent.Active = false;
    }

    public static void InitAllCameraAndAndio()
    {
        // Starting afresh keeps a second call from listing nodes twice or holding on to old ones.
        // OfType drops the names that were not found.
        m_AllCameraGos.Clear();
        m_AllCameraGos.AddRange(m_allGoNames.Select(Scenes.Find).OfType<Node>());
    }

    public static void ShowAllCameraAndAudio(bool show) => m_AllCameraGos.ForEach(go => go.SetActiveEx(show));

    public static void SetWorldLight(bool bright)
    {
        // Looked up again only when the remembered light is gone.
        if (!m_WorldLight.Alive())
            m_WorldLight = Scenes.Find("WorldLight")?.Get<Light>();
        if (m_WorldLight != null)
            m_WorldLight.Intensity = bright ? 1 : 0.8f;
    }

    public static Vector3 GetScreenCenterWorldPos(Camera camera) => ScreenPart(camera, 0.5f, 0.5f);
    /// <summary>
    /// About 0.33 of the width and 0.71 of the height.
    /// </summary>
    public static Vector3 GetScreenLeftUpWorldPos(Camera camera) => ScreenPart(camera, 1 / 3f, 1 / 1.4f);
    /// <summary>
    /// About 0.67 of the width and 0.38 of the height.
    /// </summary>
    public static Vector3 GetScreenRightDownWorldPos(Camera camera) => ScreenPart(camera, 1 / 1.5f, 1 / 2.6f);

    public static Node? ShowParticleUIPos(long particle, Node go, string layer)
    {
        if (m_GoManager.PopParticle(particle) is not { } shown)
            return null;
        // If either camera is missing, the particle is still returned, but at the position it came
        // with.
        if (Scenes.Find("MainCamera")?.Get<Camera>() is { } ui && Scenes.Find("UIRoleCamera")?.Get<Camera>() is { } role)
            shown.Position = GetUIParticlePos(ui, role, go);
        ChangeLayer(shown, Layers.Index(layer));
        return shown;
    }

    public static void RecycleListItem(Node list, AssetBundleEnum type, PushGoCallback? callback = null)
    {
        // Walks a copy, since pushing an item back may take it out of the children during the
        // loop.
        foreach (var item in list.Children.Where(c => c.Active).ToList())
            m_GoManager.PushGameObject(type, item, callback);
    }

    public static void HideNewUIRole(Component role) => m_GoManager.PushGameObject(AssetBundleEnum.UI_ROLE_NORMAL_PREFAB, role.Node);

    /// <summary>Marks one of the cells of a list.</summary>
    public static void ShowListCheck(Node go)
    {
        // A node without a parent has no others to clear and is simply marked.
        foreach (var other in go.Parent?.Children.Where(c => c != go && c.Active) ?? [])
            other.Find("Border/Check").SetActiveEx(false);
        go.Find("Border/Check").SetActiveEx(true);
    }

    public static void SetTargetHint(Node? parent) => Cover(ref m_HintTargetGo, "ItemTarget", parent);
    /// <summary>
    /// close wins: the frame is hidden even when a parent is given.
    /// </summary>
    public static void SetTargetHight(Node? parent, bool close) => Cover(ref m_ObjectHightGo, "ObjectHight", close ? null : parent);
    public static void PlaySceneEffect(Vector3 position, long effect, string layer) { }
    public static void HideCountDown() { }

    /// <summary>Hands a pointer event to what lies under the node that got it.</summary>
    public static void PassEvent<T>(PointerEvent data, Action<T> call) where T : class
    {
        // The node that got the event is passed over, or it would be handed its own event again.
        // With nothing else under the pointer the event is dropped.
        if (Pointer.Hits(data.Position).Find(hit => hit != data.Hit) is { } below)
            Pointer.Send(below, call);
    }

    private static Vector3 ScreenPart(Camera camera, float x, float y) => camera.FromViewport(new(x, y));

    private static void Cover(ref Node? frame, string template, Node? parent)
    {
        // The template stays where it is and only a copy travels, so it can be copied again if the
        // frame dies with its parent.
        if (!frame.Alive() && Scenes.Find("MainCamera/UIRoot/MainCanvas/" + template) is { } original)
            frame = Node.Copy(original, original.Parent);
        // No parent means hide; the frame is kept for the next call.
        frame.SetActiveEx(parent != null);
        if (!frame.Alive() || parent == null)
            return;

        SetParent(frame, parent, resetPosition: true);
        // With zero offsets the edges lie on the anchors, so the frame takes its size from the new
        // parent and not from the last one.
        if (frame.Box is { } box)
            (box.OffsetMin, box.OffsetMax) = (default, default);
    }
}
