/*
 * Shows one damage or heal text over a fighter and then gives it back to the pool.
 * ShowNewDamageHeal clears the timers and starts the move through ShowDamageHeal; the end of the
 * tween calls OnShowComplect, which tells the caller and lets OnFrame begin to count. OnFrame then
 * calls HideSelf, either shortly after the fighter has left its damage or defence action or at a
 * fixed limit.
 */
namespace Client;

/// <summary>A number as text, which takes a short way and goes when its fighter has recovered.</summary>
public partial class BattleDamageHealEvent : Component
{
    private const float WaySeconds = 0.7f, Longest = 1.5f, Rest = 0.5f;

    public Label m_Text;

    private PlayBattleDamageHealCallback? m_cb;
    private RoleBattleEvent? m_RoleBattleEvent;
    private bool m_canHide;
    private double m_hideTime, m_mustTime;

    public static Node MakeTemplate()
    {
        var go = Node.Template("BattleDamageHeal");
        var number = go.Add<BattleDamageHealEvent>();
        number.m_Text = go.Add<Label>();
        number.m_Text.Across = Align.Middle;
        number.m_Text.Wrap = false;
        number.m_Text.Style = new() { Size = 26, Bold = true, Outline = Color.Rgb(0x2B2018), OutlineWidth = 4 };
        go.SetLayer(ERenderLayer.Role);
        return go;
    }

    public void ShowNewDamageHeal(string text, Node parent, PlayBattleDamageHealCallback? cb, bool isFloating,
        float delay, RoleBattleEvent role)
    {
        m_canHide = false;
        m_hideTime = 0;
        m_mustTime = 0;
        m_RoleBattleEvent = role;
        ShowDamageHeal(text, parent, cb, isFloating, delay);
    }

    public void ShowDamageHeal(string text, Node parent, PlayBattleDamageHealCallback? cb, bool isFloating, float delay)
    {
        m_cb = cb;
        Common.SetParent(Node, parent, resetPosition: true);
        m_Text.Text = text;
        Node.LocalPosition = new(0, 55, 0);
        var side = isFloating ? Rng.Int(1, 100) <= 50 ? -20 : 20 : 0;
        Vector3[] way =
            isFloating ? [new(0, 85, 0), new(side, 125, 0), new(2 * side, 85, 0), new(3 * side, 45, 0)] : [new(0, 85, 0), new(0, 45, 0)];
        // The delay lengthens the move instead of putting off its start: 0.3 gives a move of 1.0
        // seconds.
        Tween.Path(Node, way, delay + WaySeconds, local: true).OnDone(OnShowComplect);
    }

    public void OnShowComplect()
    {
        m_canHide = true;
        // Emptied before the call, so that OnDestroyed after a finished move does not tell the
        // caller twice.
        var cb = m_cb;
        m_cb = null;
        cb?.Invoke();
    }

    protected override void OnDestroyed() => OnShowComplect();

    public void HideSelf()
    {
        m_Text.Text = "";
        BattleRolePoolMange.Instance.hideOneDamgeHealGo(this);
    }

    protected override void OnFrame()
    {
        if (!m_canHide)
            return;
        var now = Clock.Now;
        // Zero means not yet set. With the move done at 10.0 the limit is 11.5; a fighter that
        // recovers at 10.3 brings the end forward to 10.8.
        if (m_mustTime == 0)
            m_mustTime = now + Longest;
        if (m_hideTime == 0 && m_RoleBattleEvent is { m_Role: not null } role
            && role.GetAction() is not (ActionEnum.DAMAGE or ActionEnum.DEFENSE))
            m_hideTime = now + Rest;
        if (m_hideTime > 0 && now >= m_hideTime || now >= m_mustTime)
            HideSelf();
    }
}
