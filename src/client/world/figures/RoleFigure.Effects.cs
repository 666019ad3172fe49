/*
 * Starts, replaces and ends the figure's lights, its trail and its title. Lights and title are
 * effect objects held in fields and ended through Destroy, while the trail is known only by its id
 * and shown or hidden through Common.
 */
namespace Client;

// Lights round the figure and the title over it, which follow it by themselves.
public abstract partial class RoleFigure
{
    public BattleEffectObject? m_BattleEffectObjectRole, m_BattleEffectObjectRide;
    public RoleTileEffect? m_roleTile;

    internal void ChangeLight(long light, ERenderLayer layer)
    {
        // The old lights go before the new id is checked, so zero or an unknown id leaves the
        // figure unlit.
        ClearLight();
        m_useLightEffectId = light;
        if (light < 1 || Common.m_Configs.GetLightEffectByID(light) is not { } row)
            return;
        (m_BattleEffectObjectRole, m_BattleEffectObjectRide) = (Show(m_RideRoleSpriteRender), Show(m_RideBackSpriteRender));

        OutLineAuraEffect? Show(SpriteView follower) => BattleEffectMgr.Instance.ShowBattleEffect<OutLineAuraEffect>(
            row.stringName, default, -1, follower.Node, layer, new OutLineAuraEffectParam(BattleEffectMgr.OutLineAuraEffectParam));
    }

    internal void ClearLight()
    {
        Destroy(ref m_BattleEffectObjectRole);
        Destroy(ref m_BattleEffectObjectRide);
    }

    internal void ChangeTrailEffect(long trail, ERenderLayer layer, bool reFresh, bool isInBattle)
    {
        // The same trail is not started again unless reFresh asks for it, for instance to apply
        // another layer.
        if (!reFresh && trail == m_useTrailId)
            return;
        if (trail < 1)
            Common.HideRoleTrailEffect(Node);
        else
            Common.ShowRoleTrailEffect(Node, trail, layer, isInBattle);
        m_useTrailId = trail;
    }

    internal void ClearTitle() => Destroy(ref m_roleTile);

    private static void Destroy<T>(ref T? effect) where T : BattleEffectObject
    {
        // Without a manager there is nothing to call, but the field is emptied either way, so
        // clearing twice does no harm.
        if (effect != null && BattleEffectMgr.InstanceExsit())
            BattleEffectMgr.Instance.DestroyBattleEffect(effect);
        effect = null;
    }
}
