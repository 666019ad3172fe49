/*
 * Hands out copies of effect and interface templates. A getter takes its template from the pool of
 * its kind, or for particles from m_PaticleDic, and Made copies it and notes the copy in a list.
 * No copy comes back for another use: Recycle and DestroyAll destroy what the lists hold.
 */
namespace Client;

// Nodes that are made anew each time and noted, so that the end of a turn or a battle can destroy them all.
public partial class GoManager
{
    private readonly Dictionary<long, Node?> m_PaticleDic = [];
    private readonly List<Node> testlist = [], m_BattleMagicEffecGoList = [], m_BattleAruaEffecGoList = [], m_BattleBuffEffecGoList = [];
    private readonly List<Node> m_EnchantmentEffectGo = [], m_uiRoleNomalGoList = [];
    private readonly Dictionary<long, Node> m_roleNomalGoList = [];

    public Node? PopParticle(long id)
    {
        // A template that failed to load is stored as null and counts as absent here, so the next
        // call tries the bundle again.
        if (!m_PaticleDic.TryGetValue(id, out var template) || template == null)
            m_PaticleDic[id] = template =
                Common.m_AssetBundleMgr.GetAssetBundle(AssetBundleEnum.PARTICLE_BEGIN + (int)id)?.Load<Node>($"Particle_{id}.prefab");
        return Made(template, testlist);
    }

    public void ReleaseParticle() => DestroyAll(testlist);

    /// <summary>
    /// The node is destroyed, not kept for PopParticle; its entry in testlist goes with the next
    /// Made for that list or with ReleaseParticle. While logoutFlag is set nothing is done.
    /// </summary>
    public void PushParticle(long id, Node? go, PushGoCallback? callback = null, bool isRemove = false)
    {
        if (Singleton<Role>.Instance.logoutFlag || !go.Alive())
            return;
        go.StopAllCoroutines();
        go.StopTween();
        go.Destroy();
    }

    public Node? getBattleMagicEffectGo() => Made(Of(AssetBundleEnum.BATTLE_MAGIC_EFFECT).prefab, m_BattleMagicEffecGoList);
    public Node? getEnchantmentEffectGo() => Made(Of(AssetBundleEnum.EnchantmentEffect).prefab, m_EnchantmentEffectGo);
    public Node? getUiRoleNomalGo() => Made(Of(AssetBundleEnum.UI_ROLE_NORMAL_PREFAB).prefab, m_uiRoleNomalGoList);

    public void recycleBattleMagicEffectGo(bool isAll) => Recycle(m_BattleMagicEffecGoList, isAll);
    public void recycleBattleAruaEffectGo(bool isAll) => Recycle(m_BattleAruaEffecGoList, isAll);
    public void recycleBattleBuffEffectGo(bool isAll) => Recycle(m_BattleBuffEffecGoList, isAll);
    public void recycleAllEnchantmentEffectGo() => DestroyAll(m_EnchantmentEffectGo);

    private static Node? Made(Node? template, List<Node> into)
    {
        if (template == null)
            return null;
        var made = Node.Copy(template);
        // Most go by themselves, with their window, say, and whoever notes them still would keep all that they hold.
        into.RemoveAll(static go => !go.Alive());
        into.Add(made);
        return made;
    }

    private static void Recycle(List<Node> made, bool isAll)
    {
        if (isAll)
        {
            DestroyAll(made);
            return;
        }

        // Living nodes that are not active in the tree go, and the others stay noted. ToList
        // copies first, since the loop removes from the same list.
        foreach (var hidden in made.Where(go => go.Alive() && !go.ActiveInTree).ToList())
        {
            made.Remove(hidden);
            hidden.Destroy();
        }
    }

    private static void DestroyAll(List<Node> made)
    {
        made.ForEach(go => go.Destroy());
        made.Clear();
    }
}
