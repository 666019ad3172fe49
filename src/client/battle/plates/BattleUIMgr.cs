/*
 * Keeps the pictures that go with fighters in dictionaries keyed by the fighter's node. Init has
 * to run first, as it makes the two canvases for bubbles, chat pictures and target frames; state
 * icons and death marks hang on an anchor given by the caller. Bubbles, chat pictures and frames
 * come from Of, which makes a node once and hands it out again. OnAfterFrame places what is said,
 * and ClearAll destroys the pictures kept here.
 */
namespace Client;

/// <summary>What is laid over fighters and is no part of them: state pictures, marks of death, bubbles, frames of targets.</summary>
public partial class BattleUIMgr : SingletonMono<BattleUIMgr>
{
    /// <summary>
    /// Scale by status; a status that is not listed gets 0.4.
    /// </summary>
    public static readonly Dictionary<int, float> m_statusSizeHandle = new() { [60] = 50, [20] = 1 };
    /// <summary>
    /// Keyed by the name SetRoleBattleStatus gives an icon, the status as text. The value is added
    /// to the height of the fighter's own position.
    /// </summary>
    public static readonly Dictionary<string, float> m_statusLowPos = new() { ["60"] = -0.2f };

    private const int OverAll = 32760, UnderPlates = 31990, DieIcon = 300;
    private const float FrameMargin = 20, BetweenIcons = 0.2f;
    private static readonly Vector3 _parked = new(9999, 9999, 0);

    private readonly Dictionary<Node, Node> m_chatList = [], m_sliceChat = [], m_selectEffect = [], m_saveDieGoList = [];
    private readonly Dictionary<Node, List<Node>> m_saveStatusGoList = [];
    private readonly BubblesApart _said = new();

    /// <summary>Frames of targets lie behind names and bars, which they would cross out.</summary>
    private Canvas _frames;

    public Canvas m_Canvas { get; private set; }

    public override void Init()
    {
        Node.SetLayer(ERenderLayer.Role);
        m_Canvas = NewCanvas("BattlePlates", OverAll);
        _frames = NewCanvas("BattleFrames", UnderPlates);
    }

    private Canvas NewCanvas(string name, int order)
    {
        var canvas = new Node(name, Node).Add<Canvas>();
        canvas.Hits = false;
        (canvas.SortLayer, canvas.SortOrder) = ("Building", order);
        return canvas;
    }

    /// <summary>
    /// Frames of targets lie on the other canvas and are not switched here.
    /// </summary>
    public void SetBattleUICanvas(bool show) => m_Canvas.SetActiveEx(show);

    public void ClearAll()
    {
        foreach (var list in new[] { m_sliceChat, m_selectEffect, m_chatList })
            DestroyAll(list);
        _said.Clear();
        ClearAllStatusGo();
    }

    /// <summary>What is said goes with its speakers, but nobody covers the words of others.</summary>
    protected override void OnAfterFrame()
    {
        // Each bubble first takes its place by its speaker; only then can _said deal with them
        // together.
        foreach (var role in m_sliceChat.Keys)
            role.Get<RoleBattleEvent>()?.Bubbles.Place();
        foreach (var role in m_chatList.Keys)
            role.Get<RoleBattleEvent>()?.Bubbles.Place();
        _said.Put(m_chatList.Values, m_Canvas.PixelsPerUnit);
    }

    /// <summary>
    /// Removes the marks of death as well, not the state icons alone.
    /// </summary>
    public void ClearAllStatusGo()
    {
        foreach (var role in m_saveStatusGoList.Keys.ToList())
            ClearOneStatusGo(role);
        m_saveStatusGoList.Clear();
        DestroyAll(m_saveDieGoList);
    }

    public void ClearOneStatusGo(Node role)
    {
        if (!m_saveStatusGoList.TryGetValue(role, out var icons))
            return;
        icons.ForEach(icon => icon.Destroy());
        // The empty list stays in the dictionary and takes the next icon.
        icons.Clear();
    }

    public void ClearOneDieGo(Node role)
    {
        if (m_saveDieGoList.Remove(role, out var mark))
            mark.Destroy();
    }

    public void SetRoleBattleStatus(Node role, int status, Node anchor, int side)
    {
        if (BattleJinglingManager.Instance.GetBattleJingling(status) is not { } template)
            return;
        var icon = Node.Copy(template, anchor);
        (icon.Active, icon.Name) = (true, $"{status}");
        icon.SetLayer(ERenderLayer.Role);
        // Side 0 gets half a turn, and SetRoleBattleSStatusPosByVect later tells such icons by
        // this angle.
        icon.LocalAngles = new(0, side == 0 ? 180 : 0, 0);
        icon.LocalScale = m_statusSizeHandle.TryGetValue(status, out var size) ? new(size, size, 1) : new(0.4f, 0.4f, 1);
        if (!m_saveStatusGoList.TryGetValue(role, out var icons))
            m_saveStatusGoList[role] = icons = [];
        icons.Add(icon);
    }

    /// <summary>They stack downwards; turned ones step to the right.</summary>
    public void SetRoleBattleSStatusPosByVect(Node role, float x, float y)
    {
        // Two turned icons go to x + 0.2, y and x + 0.4, y - 0.2; unturned ones keep x. An icon
        // listed in m_statusLowPos stays by the fighter and takes no step down.
        var (right, down) = (0f, 0f);
        foreach (var icon in m_saveStatusGoList.GetValueOrDefault(role) ?? [])
        {
            if (Math.Abs(icon.LocalAngles.Y) is 180)
                right += BetweenIcons;
            if (m_statusLowPos.TryGetValue(icon.Name, out var low))
            {
                icon.Position = new(role.Position.X, role.Position.Y + low, 0);
                continue;
            }

            icon.Position = new(x + right, y + down, 0);
            down -= BetweenIcons;
        }
    }

    public void SetRoleBattleDie(Node role, Node anchor)
    {
        // One mark for a fighter: further calls change nothing until the mark has been cleared.
        if (m_saveDieGoList.ContainsKey(role))
            return;
        // The configured number counts only above zero; a missing row or a smaller value gives
        // 300.
        var id = Common.m_Configs.GetUiManagerByID("BattleDieIcon")?.EAssetsType is > 0 and var own ? own : DieIcon;
        if (BattleJinglingManager.Instance.GetBattleJingling(id) is not { } template)
            return;
        var mark = m_saveDieGoList[role] = Node.Copy(template, anchor);
        (mark.Active, mark.LocalScale) = (true, Vector3.One);
        mark.SetLayer(ERenderLayer.Role);
    }

    public void SetRoleBattleDiePos(Node role, float x, float y)
    {
        if (m_saveDieGoList.TryGetValue(role, out var mark))
            mark.Position = new(x, y, 0);
    }

    /// <summary>
    /// Knows only "chat", for which it always has a node; getSliceChatImageInBattle relies on that.
    /// </summary>
    public Node? getGo(string name, Node role) => name == "chat" ? Of(m_sliceChat, role, () => NewImage(m_Canvas)) : null;
    public Image getSliceChatImageInBattle(Node role) => getGo("chat", role)!.Get<Image>()!;

    public void recycleSliceChatImage(Node role, Image image)
    {
        if (m_sliceChat.Remove(role, out var shown))
            shown.Destroy();
    }

    public Node initBattleChat(Node role, string text)
    {
        // A fighter has one bubble, so a new text is fitted into the one that is still there.
        var bubble = Of(m_chatList, role, () => RoleUIMgr.NewBubble(m_Canvas.Node));
        RoleUIMgr.FitBubble(bubble, text);
        bubble.Index = bubble.Parent!.Children.Count - 1;                  // over those who spoke before
        _said.Forget(bubble);
        return bubble;
    }

    public void clearBattleChat(Node role, Node? bubble)
    {
        if (bubble != null)
            _said.Forget(bubble);
        bubble?.Destroy();
        // Dropped even when no bubble is given, so that OnAfterFrame no longer hands this one to
        // _said.
        m_chatList.Remove(role);
    }

    public Node getBattleSelectEffectGo(Node role) => Of(m_selectEffect, role, () =>
    {
        var frame = NewImage(_frames);
        var image = frame.Get<Image>()!;
        (image.Mode, image.Sprite) = (ImageMode.Sliced, AssetsBundleManager.Instance.LoadBattleInImagedAsset("img_lvsekuang"));
        return frame;
    });

    public void setBattleSelectEffectPos(Node frame, float x, float y) => frame.Position = new(x, y, 0);

    public void setBattleSelectEffectSize(Node frame, float width, float height, long imageId)
    {
        // A configured size counts only with both sides above zero. Otherwise a box of 1.2 by 1.8
        // gives 120 by 180, and the margin makes it 140 by 200.
        var size = Common.m_Configs.GetBattleSelectSizeByID(imageId)?.size is { x: > 0, y: > 0 } own ? new Vector2(own.x, own.y)
            : new Vector2(width, height) * 100;
        frame.Box!.SizeDelta = size + new Vector2(FrameMargin);
    }

    public void hideBattleSelectEffect(Node role)
    {
        // Moved far off instead of destroyed; the next setBattleSelectEffectPos brings the same
        // frame back.
        if (m_selectEffect.TryGetValue(role, out var frame))
            frame.Position = _parked;
    }

    private static Node NewImage(Canvas canvas)
    {
        var node = new Node("Image", canvas.Node);
        node.Add<Image>();
        return node;
    }

    private static Node Of(Dictionary<Node, Node> list, Node role, Func<Node> make)
    {
        // A node that was destroyed elsewhere is replaced. Each call also resets the scale, so a
        // caller that scales the node must do it afterwards.
        if (!list.TryGetValue(role, out var made) || !made.Alive())
            list[role] = made = make();
        (made.Active, made.LocalScale) = (true, Vector3.One);
        return made;
    }

    private static void DestroyAll(Dictionary<Node, Node> list)
    {
        foreach (var node in list.Values)
            node.Destroy();
        list.Clear();
    }
}
