/*
 * Keeps what hangs over the figure in step with it: the plate, its target mark, and the bubbles it
 * speaks in. BindPlate ties the plate to the fighter and hides its canvas. PlacePlate measures the
 * body once its pictures are there, shows the canvas, and derives the other positions from that
 * _height. Bubbles are placed when made and again by PlacePlate, and go when their timers run out.
 */
namespace Client;

// The plate over the figure, its marks as a target, and what it says.
public partial class RoleBattleEvent
{
    private const float PlateGap = 0.5f, BubbleGap = 0.1f, NameHeight = -0.04f, ChatSeconds = 2;

    public HUDBattleRoleCtrl roleCtrl;
    public BattleSelectEffectMgr m_BattleSelectEffectMgr;

    private Node? _bubble;
    private Scheduler? _bubbleTimer, _chatTimer, _skillTimer;
    private Image? _chat;
    private bool _isTarget;
    /// <summary>
    /// Serves until PlacePlate has measured a loaded body. Measured values are never below 0.4.
    /// </summary>
    private float _height = 1.2f;

    public HUDBattleRoleScreen? roleScreen { get; private set; }

    public void ShowHp(bool show)
    {
        // The fallen get no plate, even when one is asked for. Hiding it also takes away the
        // command tip and the target mark below.
        show &= !m_Role.isBattleDie;
        roleScreen?.SetBaseInfo(show);
        ShowReady();
        if (show)
            return;
        SetBattleCmdTip(false);
        HideTargetEffect();
    }

    /// <summary>An hourglass while the fighter's command is awaited.</summary>
    public void ShowReady() => roleScreen?.SetFunnel(m_Role?.readyStatus == (long)BattleReady.NO);

    public void SetBattleCmdTip(bool show) => roleScreen?.SetCmdTip(show);
    public void showNameFlg(bool show) => roleScreen?.SetName(show);

    /// <summary>
    /// Sets the flag that IsTarget reports, the mark on the plate and the selection effect.
    /// HideTargetEffect undoes all three, so change them together.
    /// </summary>
    public void ShowTargetEffect(int effectId, int targetNum, int targetEx, bool onlySide)
    {
        _isTarget = true;
        roleScreen?.SetSelectObj(true);
        m_BattleSelectEffectMgr.setCanSelect(true, targetNum, targetEx, onlySide);
    }

    public void HideTargetEffect()
    {
        _isTarget = false;
        roleScreen?.SetSelectObj(false);
        m_BattleSelectEffectMgr.setCanSelect(false, 0, 0, false);
    }

    public bool IsTarget() => _isTarget;

    /// <summary>Lets the figure say something for some seconds.</summary>
    public void PlayBattleDTip(string text, float seconds)
    {
        if (text.Length == 0)
            return;
        _bubble = BattleUIMgr.Instance.initBattleChat(Node, text);
        // The old timer would otherwise cut the new text short: one begun at 0 s for 1.5 s would
        // clear a text begun at 1 s after only half a second.
        _bubbleTimer?.StopScheduler();
        _bubbleTimer = Later(seconds, ClearBubble);
        PlaceBubbles();
    }

    public void NewPlaySliceChat(long sliceChatId)
    {
        _chat = BattleUIMgr.Instance.getSliceChatImageInBattle(Node);
        _chat.Sprite = AssetsBundleManager.Instance.LoadChatIconAsset("chat_" + sliceChatId);
        _chat.NativeSize();
        _chatTimer?.StopScheduler();
        _chatTimer = Later(ChatSeconds, ClearChat);
        PlaceBubbles();
    }

    private void BindPlate()
    {
        if (roleScreen == null)
            roleScreen = new(roleCtrl, new HUDBattleRoleScreenParam(this));
        else
            roleScreen.UpDataRoleBattleEvent(this);
        roleScreen.InitScreen();
        if (_isClone)
            roleScreen.SetBaseInfo(false);
        m_battleDamgeCanva.Active = false;                                 // until the figure can be seen
    }

    /// <summary>
    /// Offset for this image from the configuration, or zero where there is no entry.
    /// </summary>
    private Vector2 Fix =>
        Common.m_Configs?.GetBattleSelectSizeByID(m_Role.roleAttr.imageId, null)?.fixSize is { } fix ? new(fix.x, fix.y) : default;

    private void PlacePlate()
    {
        // The figure's height standing; it must not jump with every blow.
        if (GetRoleShowImageByType(RoleImageType.ROLE) is { m_loadingOk: true, m_SpriteRenderer.Sprite.Texture.IsComing: false } body
            && (GetAction() == ActionEnum.STAND || !m_battleDamgeCanva.Active))
        {
            m_battleDamgeCanva.Active = true;
            // On a base ride pet the rider's picture gives the height, not that of the mount.
            var head = body.m_IsBaseRidePet ? body.m_RideRoleShow!.m_SpriteRenderer : body.m_SpriteRenderer;
            _height = MathF.Max(0.4f, head.Node.Position.Y - Node.Position.Y);
        }

        m_RoleBattleUIGo.LocalPosition = new(0, _height, 0);
        m_bloodEffect.LocalPosition = new(0, _height * 0.6f, 0);
        // The plate lies in a canvas scaled down to pixels, hence the factor. A height of 1.2
        // without a fix gives (1.2 + 0.5) * 100 = 170.
        roleCtrl.Node.LocalPosition = new(0, (_height + Fix.Y + PlateGap) * 100, 0);
        if (roleCtrl.m_name != null)
            roleCtrl.m_name.Node.Position = Node.Position + new Vector3(0, NameHeight, 0);
        if (_iconGo.Active)
            PlaceIcon();
        PlaceBubbles();
    }

    private void PlaceBubbles()
    {
        // World positions, so they must be set again whenever the figure moves. At height 1.2
        // without a fix the text is 1.3 above the node and the picture 1.7.
        var at = Node.Position + new Vector3(Fix.X, _height + Fix.Y + BubbleGap, 0);
        if (_bubble.Alive())
            _bubble.Position = at;
        if (_chat.Alive())
            _chat.Node.Position = at + new Vector3(0, 0.4f, 0);
    }

    /// <summary>
    /// Takes the chat picture along, even if its own two seconds aren't over.
    /// </summary>
    private void ClearBubble()
    {
        if (_bubble != null)
            BattleUIMgr.Instance.clearBattleChat(Node, _bubble);
        _bubble = null;
        ClearChat();
    }

    private void ClearChat()
    {
        if (_chat != null)
            BattleUIMgr.Instance.recycleSliceChatImage(Node, _chat);
        _chat = null;
    }
}
