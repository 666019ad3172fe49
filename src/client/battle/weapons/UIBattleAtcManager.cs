/*
 * Throws weapons from a node to its targets and reports the hits through a callback.
 * InitBattleWeaponAsset loads the templates, without which the throws do nothing. Throw sends one
 * weapon per pair of target and hit, while BoomerangMove sends a single one past all targets. Both
 * get their weapons from Take, which keeps the copies in one list per kind; after a flight
 * UIBattleWuQi.End turns the weapon inactive, and Take may hand it out again.
 */
namespace Client;

/// <summary>Arrows, boomerangs, stones and axes.</summary>
public class UIBattleAtcManager : SingletonTemplate<UIBattleAtcManager>
{
    /// <summary>
    /// Until a list holds this many weapons, Take makes a new copy even if one lies idle.
    /// </summary>
    private const int BeforeReuse = 10;
    private const float ArrowSeconds = 0.65f, StoneSeconds = 0.75f, BoomerangSeconds = 2, Height = 2;

    private readonly List<Node> m_jianList = [], m_biaoList = [], m_shiTouList = [], m_fuTouList = [];
    private Node? m_Jian, m_Biao, m_ShiTou, m_Futoiu;
    private Bundle? m_assetBundle;
    private TrajectoryOverCallback? m_boomCb;
    private List<AttackDamageInfo> m_boomAllDamageInfo = [];

    public void InitBattleWeaponMgr() => InitBattleWeaponAsset();

    public override void UnInit()
    {
        // The copies go before the bundle that their templates were loaded from is closed.
        ClearAllObj();
        UnInitBattleWeaponAsset();
    }

    public void InitBattleWeaponAsset()
    {
        // An open bundle makes a second call do nothing; if opening fails, the field stays null
        // and a later call tries again.
        if (m_assetBundle != null || (m_assetBundle = Common.OpenBundle("battleweapon")) is not { } bundle)
            return;
        m_Jian = bundle.Load<Node>("GongJian");
        m_Biao = bundle.Load<Node>("HuiXuanBiao");
        m_ShiTou = bundle.Load<Node>("shitou");
        m_Futoiu = bundle.Load<Node>("Futou");
    }

    public void UnInitBattleWeaponAsset()
    {
        if (m_assetBundle == null)
            return;
        m_Jian = null;
        m_Biao = null;
        m_ShiTou = null;
        m_Futoiu = null;
        m_assetBundle.Close(dropLoaded: true);
        m_assetBundle = null;
    }

    public void ArrowMove(List<Node> targets, Node thrower, Node? unused, TrajectoryOverCallback? cb, List<AttackDamageInfo> hits) =>
        Throw(getJianGameObject, targets, thrower, cb, hits, ArrowSeconds, 252, isAimed: true);

    public void ShiTouMove(List<Node> targets, Node thrower, Node? unused, TrajectoryOverCallback? cb, List<AttackDamageInfo> hits) =>
        Throw(getShiTouGameObject, targets, thrower, cb, hits, StoneSeconds, 251);

    public void FuTouMove(List<Node> targets, Node thrower, Node? unused, TrajectoryOverCallback? cb, List<AttackDamageInfo> hits) =>
        Throw(getFuTouGameObject, targets, thrower, cb, hits, StoneSeconds, 250);

    /// <summary>One for all: out over the first target, past each of them, and back.</summary>
    public void BoomerangMove(List<Node> targets, Node thrower, Node? unused, TrajectoryOverCallback? cb, List<AttackDamageInfo> hits)
    {
        // The targets are checked first: the path needs a first and a last one, and taking a
        // weapon would already activate it.
        if (targets.Count == 0 || getBiaoGameObject() is not { } boomerang)
            return;
        (m_boomCb, m_boomAllDamageInfo) = (cb, hits);
        var from = thrower.Position;
        Vector3[] way =
        [
            from, (from + targets[0].Position) / 2 + new Vector3(0, Height, 0), .. targets.Select(target => target.Position),
            (from + targets[^1].Position) / 2 - new Vector3(0, Height, 0), from,
        ];
        boomerang.Position = from;
        Tween.Path(boomerang, way, BoomerangSeconds).OnReached(point =>
        {
            // The path starts with the thrower and the high point, so the targets begin at index
            // 2. With two targets, points 2 and 3 give hits 0 and 1, while point 4, the low point
            // of the way back, gives 2 and is ignored.
            var at = point - 2;
            if (at < 0 || at >= m_boomAllDamageInfo.Count || at >= targets.Count)
                return;
            var hit = m_boomAllDamageInfo[at].m_DefenseDamageInfo;
            if (hit.m_Damage > 0)
                Sound.PlayBattleSound(254);
            m_boomCb?.Invoke(hit);
        }).OnDone(() => boomerang.Get<UIBattleWuQi>()?.End());
    }

    public Node? getJianGameObject() => Take(m_jianList, m_Jian);
    public Node? getBiaoGameObject() => Take(m_biaoList, m_Biao);
    public Node? getShiTouGameObject() => Take(m_shiTouList, m_ShiTou);
    public Node? getFuTouGameObject() => Take(m_fuTouList, m_Futoiu);

    public void ClearJianList() => Clear(m_jianList);
    public void ClearBiaoList() => Clear(m_biaoList);
    public void ClearShitouList() => Clear(m_shiTouList);
    public void ClearFutouList() => Clear(m_fuTouList);

    public void ClearAllObj()
    {
        ClearJianList();
        ClearBiaoList();
        ClearShitouList();
        ClearFutouList();
    }

    private static void Throw(
        Func<Node?> take, List<Node> targets, Node thrower, TrajectoryOverCallback? cb, List<AttackDamageInfo> hits, float seconds,
        int sound, bool isAimed = false)
    {
        // Zip stops at the shorter list, so three targets with two hits get two weapons.
        foreach (var (target, hit) in targets.Zip(hits, (target, hit) => (target, hit.m_DefenseDamageInfo)))
        {
            if (take() is not { } weapon)
                return;
            var (from, to) = (thrower.Position, target.Position);
            // The peak of the arc is the midpoint raised by Height: from (0, 0) to (6, 0) it is
            // (3, 2).
            var top = (from + to) / 2 + new Vector3(0, Height, 0);
            weapon.Position = from;
            var flight = Tween.Path(weapon, [from, top, to], seconds, curved: true);
            if (isAimed)
            {
                PointAlong(weapon, top - from);
                var before = from;
                // Each arrow captures its own before, so it points along the step it has made
                // since its last update.
                flight.OnUpdate(() =>
                {
                    PointAlong(weapon, weapon.Position - before);
                    before = weapon.Position;
                });
            }

            flight.OnDone(() =>
            {
                if (hit.m_Damage > 0)
                    Sound.PlayBattleSound(sound);
                weapon.Get<UIBattleWuQi>()?.End();
                cb?.Invoke(hit);
            });
        }
    }

    /// <summary>Arrows are painted with their heads to the left.</summary>
    private static void PointAlong(Node arrow, Vector3 way)
    {
        // No movement leaves the angle as it is. Both parts are negated because of the left-facing
        // picture: flying left gives 0 degrees, flying up gives -90.
        if (way != default)
            arrow.LocalAngles = new(0, 0, float.RadiansToDegrees(MathF.Atan2(-way.Y, -way.X)));
    }

    private static Node? Take(List<Node> list, Node? template)
    {
        if (template == null)
            return null;
        // From ten weapons on, the first living inactive one is reused; if there is none, a new
        // copy is added and the list grows.
        var weapon = list.Count < BeforeReuse ? null : list.Find(made => made.Alive() && !made.Active);
        if (weapon == null)
            list.Add(weapon = Node.Copy(template));
        weapon.SetLayer(ERenderLayer.Role);
        weapon.Active = true;
        return weapon;
    }

    private static void Clear(List<Node> list)
    {
        list.ForEach(weapon => weapon.Destroy());
        list.Clear();
    }
}
