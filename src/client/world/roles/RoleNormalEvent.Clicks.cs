namespace Client;

// Taps on a figure, and what it says.
public partial class RoleNormalEvent
{
    private const float BubbleSeconds = 2;

    // The cells from which one talks to somebody, the nearest first.
    private static readonly (int X, int Y)[] _talkFrom = [.. new[] { 1, 2 }.SelectMany(d => new[] { (0, -d), (0, d), (d, 0), (d, d), (d, -d), (-d, 0), (-d, d), (-d, -d) })];

    private Node? m_chatGo;
    private Image? m_SliceChatImage;
    private Scheduler? sliceChatScheduler;

    public void ClickRole(bool force)
    {
        EventManager.OnClickRole.BroadcastMessage(this);
        var role = m_Role.roleAttr;
        var isPreview = role.roleType == (long)RoleType.UIRole;
        if (!isPreview && !force && Common.EnterUI())
            return;
        if (isPreview)
        {
            NextDir();
            return;
        }

        if (role.roleType != (long)RoleType.NPC || Me.roleAttr.IsTeamMember() || Singleton<NpcLogic>.Instance.CheckFrontNpc(role.nowPos, role.dir))
            return;
        foreach (var (x, y) in _talkFrom)
        {
            if (m_MainLogic.MainRoleMove(new(m_curPos.X + x, m_curPos.Y + y, 0)))
                return;
        }
    }

    /// <summary>Whether a point of the world lies on the figure's picture or on its name.</summary>
    public bool IsSeenAt(Vector2 point)
    {
        return m_isShowAll && (Covers(m_RideRoleSpriteRender) || Covers(m_RideBackSpriteRender)) || m_newNameGo.Alive() && IsOnName(m_newNameGo);

        bool Covers(SpriteView view) => view.Node is { ActiveInTree: true, Position: var at } && view.Sprite?.Bounds.Contains(point - new Vector2(at.X, at.Y)) == true;

        // A plate may be much wider than what is written on it.
        bool IsOnName(Node plate)
        {
            var (low, high) = plate.Box!.Corners;
            return plate.ActiveInTree && point.Y >= low.Y && point.Y <= high.Y
                && Math.Abs(point.X - (low.X + high.X) / 2) <= plate.Down<Label>()!.Preferred.X / 2 / RoleUIMgr.Instance.m_Canvas.PixelsPerUnit;
        }
    }

    // Bubbles come through ShowNewChatTip.
    public void ShowChatTip(ChatMsgInfo message) { }
    public void HideChatTip() { }

    public void ShowNewChatTip(string text)
    {
        if (text.Length == 0)
            return;
        if (sliceChatScheduler is { isStart: false })
            sliceChatScheduler.StartScheduler();
        m_chatGo = RoleUIMgr.Instance.initGameChat(Node, text);
        if (m_chatGo.Alive())
            m_chatGo.Position = m_Tile.Position;
        sliceChatScheduler = Scheduler.DaleyScheduler(BubbleSeconds, () => m_chatGo.SetActiveEx(false));
    }

    public void NewPlaySliceChat(long sliceChatId)
    {
        sliceChatScheduler?.StopScheduler();
        m_SliceChatImage ??= RoleUIMgr.Instance.getSliceChatImage(Node);
        if (m_SliceChatImage == null)
            return;
        m_SliceChatImage.SetActiveEx(true);
        m_SliceChatImage.Sprite = AssetsBundleManager.Instance.LoadChatIconAsset("chat_" + sliceChatId);
        m_SliceChatImage.NativeSize();
        sliceChatScheduler = Scheduler.DaleyScheduler(BubbleSeconds, RecycleSliceChat);
    }

    public IEnumerator PlaySliceChat(int sliceChatId)
    {
        yield return null;
    }

    public void setSliceChatImagePos(Vector3 position)
    {
        if (m_SliceChatImage.Alive())
            m_SliceChatImage.Node.Position = position;
    }

    private void RecycleSliceChat()
    {
        if (m_SliceChatImage != null)
            RoleUIMgr.Instance.recycleSliceChatImage(Node, m_SliceChatImage);
        m_SliceChatImage = null;
    }
}
