/*
 * Draws a breathing frame round a fighter that can be chosen, and round those the command would
 * hit with it. setCanSelect opens the choice, and Watch enters Frame in the Rendered list of the
 * object camera. While m_hit is set, Frame marks the others found by AlsoHit with m_mustHit, and
 * their own Frame draws them. setHit(false) hides the frame and releases those that were marked.
 */
namespace Client;

/// <summary>Frames a fighter while it can become the target, and with it all others that the command would hit.</summary>
public partial class BattleSelectEffectMgr : Component
{
    private const int ManyTargets = 9;
    private const float Breath = 0.04f, BreathSeconds = 1.1f;

    public bool m_canSelect, m_hit, m_mustHit, m_onlySelectSideTarget;
    public int m_canTargetNum, m_tartGetEx, m_battleNo;
    public RoleBattleEvent? m_RoleBattleEvent;

    private readonly List<BattleSelectEffectMgr> m_mustHitList = [];
    private List<HitBox> colliders = [];
    private Camera? _camera;

    public void setBattleNo(long position, RoleBattleEvent owner) => (m_battleNo, m_RoleBattleEvent) = ((int)position, owner);

    public void setCanSelect(bool flag, int targetNum, int targetEx, bool onlySide)
    {
        m_canSelect = flag;
        m_canTargetNum = targetNum;
        m_tartGetEx = targetEx;
        m_onlySelectSideTarget = onlySide;
        Watch(flag && Node.ActiveInTree);
        if (flag)
            return;
        m_mustHit = false;
        Hide();
    }

    public void setHit(bool flag)
    {
        m_hit = flag;
        // A fighter that another one has marked keeps its frame when its own hit ends.
        if (flag || m_mustHit)
            return;
        Hide();
        m_mustHitList.ForEach(other => other.setMustHit(false));
        m_mustHitList.Clear();
    }

    public void setMustHit(bool flag)
    {
        m_mustHit = flag;
        if (!flag)
            Hide();
    }

    protected override void OnCreated() => colliders = Node.AllDown<HitBox>();

    protected override void OnEnabled() => Watch(m_canSelect);
    protected override void OnDisabled() => Watch(false);

    private void Watch(bool on)
    {
        // Removed first, and from the remembered camera, so repeated calls leave a single entry
        // even if ObjCamera has changed in between.
        _camera?.Rendered.Remove(Frame);
        _camera = on ? CameraMgr.Instance.ObjCamera : null;
        _camera?.Rendered.Add(Frame);
    }

    private void Hide()
    {
        if (BattleUIMgr.InstanceExsit())
            BattleUIMgr.Instance.hideBattleSelectEffect(Node);
    }

    private void Frame()
    {
        if (!m_canSelect || !(m_hit || m_mustHit) || m_RoleBattleEvent is not { m_Role: { } role })
            return;
        var plates = BattleUIMgr.Instance;
        // The boxes share the one frame of this Node, so the last box decides its place and size.
        foreach (var box in colliders)
        {
            var frame = plates.getBattleSelectEffectGo(Node);
            var grown = m_RoleBattleEvent.Body.Size;
            var middle = box.Node.Position + new Vector3(box.Offset, 0) * grown;
            plates.setBattleSelectEffectPos(frame, middle.X, middle.Y);
            plates.setBattleSelectEffectSize(frame, box.Size.X * grown, box.Size.Y * grown, role.roleAttr.imageId);
            frame.LocalScale = new(1 + Breath * MathF.Sin((float)(Clock.Time % BreathSeconds / BreathSeconds) * MathF.Tau));
        }

        // Only the fighter hit directly spreads the mark; otherwise each marked one would mark
        // others in turn.
        if (!m_hit)
            return;
        foreach (var other in AlsoHit())
        {
            other.m_mustHit = true;
            if (!m_mustHitList.Contains(other))
                m_mustHitList.Add(other);
        }
    }

    private IEnumerable<BattleSelectEffectMgr> AlsoHit()
    {
        var logic = Singleton<BattleLogic>.Instance;
        // The first three go by place alone: from 12, behind is 7, and left and right are 6, 7 and
        // 8. The other two take m_canTargetNum - 1, since this fighter counts as one: with 3 they
        // are the first two by Targets.Away in the row.
        return (BattleTarget)m_tartGetEx switch
        {
            BattleTarget.EMEMY_ONE_ROW => At(logic.GetOneRowSideBattleNoList(m_battleNo)),
            BattleTarget.ENEMY_BEHIND_BACK => At([m_battleNo - 5]),
            BattleTarget.ENEMY_LEFT_RIGHT => At([m_battleNo - 6, m_battleNo - 5, m_battleNo - 4]),
            _ when m_canTargetNum >= ManyTargets => At(BattleScene.Instance.m_battleRoleGo.Keys.Select(place => (int)place))
                .Where(other => other.m_canSelect
                    && (!m_onlySelectSideTarget || logic.ThisSide(other.m_battleNo) == logic.ThisSide(m_battleNo)))
                        .Take(m_canTargetNum - 1),
            _ => At(logic.GetOneRowSideBattleNoList(m_battleNo).OrderBy(place => Targets.Away(m_battleNo, place)))
                .Where(other => other.m_canSelect).Take(m_canTargetNum - 1),
        };
    }

    /// <summary>
    /// Empty places drop out. This fighter is left out because, once marked itself, setHit(false)
    /// would return early and not release the rest.
    /// </summary>
    private IEnumerable<BattleSelectEffectMgr> At(IEnumerable<int> places) => places
        .Select(place => BattleScene.Instance.m_battleRoleGo.GetValueOrDefault(place)?.Get<BattleSelectEffectMgr>())
            .OfType<BattleSelectEffectMgr>().Where(other => other != this);
}
