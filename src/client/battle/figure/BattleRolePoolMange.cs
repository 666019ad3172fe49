/*
 * Hands out battle figures and damage numbers copied from prefab templates, and takes them back.
 * Figures are keyed by position: hideBattleRoleGo only deactivates them for the next use, while
 * recycleBattleRoleGo destroys them and empties the dictionary. Numbers live in two lists, one for
 * each kind, and hideDamgeHealGo empties the one that DataManager's current setting selects. Nodes
 * can die while they are still listed, so Alive is checked before a stored entry is used again.
 */
namespace Client;

/// <summary>One figure for each place of a battle, kept from battle to battle, and the numbers that fly off them.</summary>
public partial class BattleRolePoolMange : SingletonTemplate<BattleRolePoolMange>
{
    private const int NumbersBeforeReuse = 6;

    private readonly Dictionary<long, RoleBattleEvent> m_BattleRoleGoList = [];
    private readonly List<BattleDamageHealEvent> m_DamageList = [];
    private readonly List<PiaoXue> m_NewDamageList = [];

    /// <summary>Those that can be seen.</summary>
    internal IEnumerable<PiaoXue> Numbers => m_NewDamageList.Where(number => number.Alive() && number.Node.Active);

    public override void UnInit()
    {
        recycleBattleRoleGo();
    }

    public RoleBattleEvent getRoleBattleGo(long position)
    {
        // A missing entry and a dead one are treated alike: a new figure is made and takes over
        // the slot, so a position holds one figure at most.
        if (!m_BattleRoleGoList.TryGetValue(position, out var figure) || !figure.Alive())
            m_BattleRoleGoList[position] = figure = Make<RoleBattleEvent>(AssetBundleEnum.ROLE_BATTLE_PREFAB);
        figure.Node.Active = true;
        return figure;
    }

    public void hideBattleRoleGo()
    {
        foreach (var figure in m_BattleRoleGoList.Values.Where(figure => figure.Alive()))
        {
            figure.HideBattleRole();
            figure.Node.Active = false;
        }
    }

    public void recycleBattleRoleGo()
    {
        foreach (var figure in m_BattleRoleGoList.Values.Where(figure => figure.Alive()))
            figure.Node.Destroy();
        m_BattleRoleGoList.Clear();
    }

    public PiaoXue GetNewDamageHealGo()
    {
        // The first six numbers are new ones even if an idle one exists. From then on an inactive
        // one is reused, and the list grows further only when none is idle.
        var idle = m_NewDamageList.Count < NumbersBeforeReuse ? null
            : m_NewDamageList.Find(number => number.Alive() && !number.Node.Active);
        if (idle == null)
            m_NewDamageList.Add(idle = Make<PiaoXue>(AssetBundleEnum.NEW_BATTLE_DAMAGE_HEAL));
        idle.Node.Active = true;
        return idle;
    }

    public BattleDamageHealEvent getDamageHealGo(long position)
    {
        var number = Make<BattleDamageHealEvent>(AssetBundleEnum.BATTLE_DAMAGE_HEAL);
        m_DamageList.Add(number);
        return number;
    }

    /// <summary>
    /// The entry stays in m_DamageList until DestroyAll, which passes over what is no longer alive
    /// and then clears the list.
    /// </summary>
    public void hideOneDamgeHealGo(BattleDamageHealEvent number) => number.Node.Destroy();

    public void hideDamgeHealGo()
    {
        if (DataManager.Instance.UseNewBattleDamageShow())
            DestroyAll(m_NewDamageList);
        else
            DestroyAll(m_DamageList);
    }

    private static void DestroyAll<T>(List<T> numbers) where T : Component
    {
        foreach (var number in numbers.Where(number => number.Alive()))
            number.Node.DestroyNow();
        numbers.Clear();
    }

    private static T Make<T>(AssetBundleEnum type) where T : Component =>
        Node.Copy(Common.m_AssetBundleMgr.GetPrefabAssetBundle(type) ?? throw new InvalidOperationException($"there is no template {type}"))
            .Get<T>()!;
}
