/*
 * Hands out plates by role node, with one dictionary for each kind. The Init and get methods go
 * through Of, which reuses a live plate or makes one, the set methods move or change it, and the
 * recycle methods destroy it and drop its entry. Names and bubbles are also known to _names and
 * _said, which shift them after each frame, so whoever removes one must tell these to forget it.
 * Init has to run first, because the plates hang on m_Canvas.
 */
namespace Client;

/// <summary>
/// What floats over roles on the map and is no part of their pictures: names, marks and bubbles, each on one canvas for all.
/// A role gets its own of each kind when it first asks, and gives it back.
/// </summary>
public partial class RoleUIMgr : SingletonMono<RoleUIMgr>
{
    private const float QuietMark = 0.55f;
    internal const int OverAll = 30000;
    private static readonly Vector3 _parked = new(9999, 9999, 0), _underFeet = new(-0.05f, -0.2f, 0);

    private readonly Dictionary<Node, Node> m_nameList = [], m_npcNameList = [], m_sliceChat = [], m_leaderTipList = [],
        m_roleStatus = [], m_chatList = [];

    public Canvas m_Canvas { get; private set; }

    public override void Init()
    {
        Node.SetLayer(ERenderLayer.Role);
        m_Canvas = new Node("RolePlates", Node).Add<Canvas>();
        m_Canvas.Hits = false;
        m_Canvas.SortLayer = "Building";
        m_Canvas.SortOrder = OverAll;
    }

    public override void UnInit() => clearAll();

    /// <summary>
    /// Reaches the other roles only, not the player's own; a caller has to drive this and
    /// FixUpdateEx.
    /// </summary>
    public void UpdateEx()
    {
        foreach (var role in Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values)
            role.updateByMgr();
    }

    public void FixUpdateEx()
    {
        // A time of 0 means no tip is waiting. HideRoadTip(0) sets it back to 0, so this happens
        // once for each tip.
        if (m_roadTime > 0 && Clock.Now >= m_roadTime)
            HideRoadTip(0);
        foreach (var role in Singleton<MainLogic>.Instance.m_OtherRoleScriptMaps.Values)
            role.FixUpdateByMgr();
    }

    /// <summary>
    /// While the canvas is off, OnAfterFrame returns at once and no plate is moved apart.
    /// </summary>
    public void SetRoleUICanvas(bool flg) => m_Canvas.SetActiveEx(flg);

    public Node InitName(Node roleGo, long rid, string name, int trans, bool isNpc, out bool isNewNpcName)
    {
        isNewNpcName = isNpc;
        var plate = isNpc ? InitNpcName(roleGo, rid, name, trans) : InitRoleName(roleGo, rid, name, trans);
        if (isNpc || rid != Role.realCurLoginRid)
            // the player's own name lies over those of whoever stands close by
            plate.Index = 0;
        return plate;
    }

    public Node InitRoleName(Node roleGo, long rid, string name, int trans) => Write(Of(m_nameList, roleGo, NewName), name, trans);

    public Node InitNpcName(Node roleGo, long rid, string name, int trans)
    {
        var plate = Write(Of(m_npcNameList, roleGo, NewNpcName), name, trans);
        // Has to follow Write, as the preferred size depends on the text: one of 60 by 16 gets a
        // ground of 88 by 22.
        plate.Box!.SizeDelta = plate.Down<Label>()!.Preferred + new Vector2(28, 6);
        return plate;
    }

    /// <summary>
    /// Keeps the Z of the role, while the variants that take a position lay the plate flat at Z 0.
    /// </summary>
    public void setNamePos(Node nameGo, Node followGo) => nameGo.Position = followGo.Position + _underFeet;
    public void setNamePosByNpc(Node nameGo, Vector3 pos) => nameGo.Position = pos with { Z = 0 };

    public void recycleRoleName(Node roleGo, Node? nameGo)
    {
        if (!nameGo.Alive())
            return;
        // The caller does not say which kind of name it was, so the role is taken out of both
        // lists.
        m_nameList.Remove(roleGo);
        m_npcNameList.Remove(roleGo);
        _names.Forget(nameGo);
        nameGo.Destroy();
    }

    public Node InitRoleStatus(Node roleGo, long rid)
    {
        var status = Of(m_roleStatus, roleGo, NewImage);
        status.Position = _parked;
        return status;
    }

    public void setRoleStatusSprite(Node? statusGo, Role role)
    {
        // A team index from 1 up picks one of three pictures: 4 gives 4 % 3 + 1 = 2, so
        // "anima_vs2". Below 1 the number is drawn at random. Any status not listed gives an empty
        // name.
        setNpcStatusSprite(statusGo, role.roleAttr.status switch
        {
            1 => $"anima_vs{(role.roleAttr.teamIndex >= 1 ? role.roleAttr.teamIndex % 3 + 1 : Rng.Int(1, 3))}",
            2 or 98 => "kanluxiang",
            3 => "jiaoyizhong",
            99 => "lixianzhong",
            _ => "",
        });
        // Fights are to be seen from afar; what others do in peace must not cover their neighbours.
        if (statusGo != null)
            statusGo.LocalScale = new(role.roleAttr.status == (long)RoleStatus.BATTLE ? 1 : QuietMark);
    }

    public void setNpcStatusSprite(Node? statusGo, string status)
    {
        if (statusGo?.Get<Image>() is not { } image)
            return;
        // An empty name leaves the picture that was there; only the size is set again.
        if (status.Length > 0)
            image.Sprite = AssetsBundleManager.Instance.LoadBattleOutImagedAsset(status);
        image.NativeSize();
    }

    public void setRoleStatusPos(Node statusGo, Node followGo) => setRoleStatusPosByVec(statusGo, followGo.Position);
    public void setRoleStatusPosByVec(Node statusGo, Vector3 pos) => statusGo.Position = pos with { Z = 0 };
    public void recycleRoleStatus(Node roleGo, Node? statusGo) => GiveBack(m_roleStatus, roleGo, statusGo);

    public Node InitLeaderTip(Node roleGo, long rid)
    {
        var tip = Of(m_leaderTipList, roleGo, NewLeaderTip);
        // Of sets the scale back to one on each call, so the smaller one has to be set after it.
        tip.LocalScale = new(0.8f, 0.8f, 1);
        return tip;
    }

    public void setLeaderTipPosByVec(Node leaderGo, Vector3 pos) => leaderGo.Position = pos with { Z = 0 };
    public void recycleLeaderTip(Node roleGo, Node? leaderGo) => GiveBack(m_leaderTipList, roleGo, leaderGo);

    public Image getSliceChatImage(Node roleGo) => Of(m_sliceChat, roleGo, NewImage).Get<Image>()!;

    public void recycleSliceChatImage(Node roleGo, Image? image)
    {
        // Found by the role alone, and calling it for a role without such an image does nothing.
        if (m_sliceChat.Remove(roleGo, out var shown))
            shown.Destroy();
    }

    public Node initGameChat(Node roleGo, string txt)
    {
        var bubble = Of(m_chatList, roleGo, () => NewBubble(m_Canvas.Node));
        FitBubble(bubble, txt);
        // New words start afresh: with no earlier shift remembered, the bubble goes straight to
        // its free place instead of gliding there from the last one.
        _said.Forget(bubble);
        return bubble;
    }

    public void clearGameChat(Node roleGo, Node? chatGo)
    {
        GiveBack(m_chatList, roleGo, chatGo);
        // Not left to GiveBack, which returns early for a node that is already destroyed; its
        // remembered place would then stay behind.
        if (chatGo != null)
            _said.Forget(chatGo);
    }

    public void clearAll()
    {
        foreach (var list in new[] { m_nameList, m_npcNameList, m_sliceChat, m_leaderTipList, m_roleStatus, m_chatList })
        {
            foreach (var plate in list.Values)
                plate.Destroy();
            list.Clear();
        }

        _names.Clear();
        _said.Clear();
        ClearAllWarpPoint();
    }

    private Node Of(Dictionary<Node, Node> list, Node roleGo, Func<Node> make)
    {
        // A plate can be destroyed from elsewhere and leave its entry, so a dead one counts as
        // missing and is replaced under the same key.
        if (!list.TryGetValue(roleGo, out var plate) || !plate.Alive())
            list[roleGo] = plate = make();
        plate.Active = true;
        plate.LocalScale = Vector3.One;
        return plate;
    }

    private static void GiveBack(Dictionary<Node, Node> list, Node roleGo, Node? plate)
    {
        // Null or already destroyed: nothing is left to destroy, and an entry that remains is
        // replaced by Of when the role asks again.
        if (!plate.Alive())
            return;
        list.Remove(roleGo);
        plate.Destroy();
    }

    private static Node Write(Node plate, string name, int trans)
    {
        var label = plate.Down<Label>()!;
        label.Text = name;
        label.Color = ColorConst.GetRoleNameColor(trans);
        return plate;
    }
}
