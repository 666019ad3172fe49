/*
 * Lays animated pictures before or behind the figure and flashes an icon beside it. NewEffect
 * builds a picture and lists it in _effects; EndEffect takes its callbacks, removes it if it is
 * meant to go, and then calls them; RemoveEffect drops it without calling them. The icon is a
 * single node, shared by miss, block, counter, protection and critical hit, so a new one replaces
 * the last.
 */
namespace Client;

// Effects that are laid over the figure, and the words that flash up beside it.
public partial class RoleBattleEvent
{
    private const float LongestEffect = 3, IconSeconds = 1, IconGap = 0.55f, OverNumber = 1.32f;
    private const int ShieldEffect = 200053, CriticalEffect = 200221;
    private static readonly Vector3 s_overFeet = new(0, 0.1f, 0);

    public Node _iconGo;

    private readonly List<RoleShowImageInfo> _effects = [];
    private RoleShowImageInfo? _shield;
    private Scheduler? _iconTimer;
    private float _iconGap;

    /// <summary>
    /// The caller's scb gets null as its first node, whatever Tell passes; a null scb stays null
    /// and is skipped.
    /// </summary>
    public void SetSelfEffect(
        int effectId, BattleEffectType type, Vector3 offset, SelfEffectBattleRoleCallBack? scb, BattleMonsterCallCallback? mcb,
        bool isOverDelete, bool isRepeat, RoleImageType imageType) =>
        NewEffect(effectId, type, offset, scb == null ? null : (_, _) => scb(null, Node), mcb, isOverDelete, isRepeat, imageType);

    /// <summary>
    /// The attacker is caught in the callback, since Tell knows only this figure's own node.
    /// </summary>
    public void PlaySelfEffect(Node? attacker, int effectId, BattleEffectType type, SelfEffectBattleRoleCallBack? cb) =>
        NewEffect(effectId, type, s_overFeet, (_, _) => cb?.Invoke(attacker, Node), null, isOverDelete: true,
            isRepeat: false, RoleImageType.EFFECT);

    public void PlayReflex(Node? defender, SelfEffectBattleRoleCallBack? cb) =>
        PlaySelfEffect(defender, 160010, BattleEffectType.FRONT, cb);

    /// <summary>Hit marks repeat until the blow is over.</summary>
    public void FreeAttackEffect()
    {
        foreach (var info in _effects.Where(e => e.m_ImageType == RoleImageType.ATTACKEFFECT).ToList())
            RemoveEffect(info);
    }

    public void SetDamageEffect(string type, bool hideAll)
    {
        if (hideAll)
            FreeAttackEffect();
        else if (type == "crit")
        {
            NewEffect(CriticalEffect, BattleEffectType.FRONT, s_overFeet, null, null, isOverDelete: true,
                isRepeat: false, RoleImageType.EFFECT);
            ShowIcon("baoji", gap: OverNumber);
        }
    }

    public void PlayMiss() => ShowIcon("miss");
    public void PlayBlockImage() => ShowIcon("block");
    public void PlayCounterImage() => ShowIcon("fanji", gap: OverNumber);
    public void PlayProtectImage() => ShowIcon("baohu");

    /// <summary>While something absorbs blows, it shows.</summary>
    public void RefreshShieldAbsorb(int value)
    {
        if (_isClone || value == -1)
            return;
        m_Role.shieldAbsorb = value;
        // Compares two yes-or-no answers: from 300 to 120 both are true and the picture stays;
        // from 120 to 0 they differ and it goes.
        if (value > 0 == (_shield != null))
            return;
        if (_shield != null)
            RemoveEffect(_shield);
        _shield = value > 0
            ? NewEffect(ShieldEffect, BattleEffectType.FRONT, s_overFeet, null, null, isOverDelete: false, isRepeat: true,
                RoleImageType.EFFECT) : null;
    }

    private RoleShowImageInfo? NewEffect(
        long effectId, BattleEffectType type, Vector3 offset, SelfEffectBattleRoleCallBack? scb, BattleMonsterCallCallback? mcb,
        bool isOverDelete, bool isRepeat, RoleImageType imageType)
    {
        // Ids below FirstAnimated get no picture, yet their callbacks are still called, so nobody
        // waits in vain; callers must expect null.
        if (effectId < RoleShowImageInfo.FirstAnimated)
        {
            After(0, () => Tell(scb, mcb));
            return null;
        }

        var order = type switch { BattleEffectType.FRONT => BodyOrder + 8, BattleEffectType.BEHIND => BodyOrder - 3, _ => -7 };
        // Later effects of one type lie over earlier ones: with BodyOrder 20, the first in front
        // gets 28, the second 29. The count is taken before this one is listed.
        var (view, go) = View("Effect", m_AllSpriteList, order + _effects.Count(e => e.m_EffectType == type));
        go.Layer = m_AllSpriteList.Layer;
        var info = NewOneRoleShowImageInfo(view, effectId, isRepeat, imageType, (long)DirEnum.DOWN,
            (long)ActionEnum.ATTACK, isOverDelete, go);
        (info.m_EffectType, info.m_OffsetEx, info.m_SelfEffectCallBack, info.m_MonsterCallCallback) = (type, offset, scb, mcb);
        info.m_playComplateOverTime = (float)Clock.Now + LongestEffect;
        _effects.Add(info);
        return info;
    }

    private void EndEffect(RoleShowImageInfo info)
    {
        // Taken out before they are called, so that an effect ended twice, or from within its own
        // callback, tells only once.
        var (scb, mcb) = (info.m_SelfEffectCallBack, info.m_MonsterCallCallback);
        (info.m_SelfEffectCallBack, info.m_MonsterCallCallback, info.m_playComplateOverTime) = (null, null, 0);
        if (info.m_OverDelete)
            RemoveEffect(info);
        Tell(scb, mcb);
    }

    private void Tell(SelfEffectBattleRoleCallBack? scb, BattleMonsterCallCallback? mcb)
    {
        scb?.Invoke(Node, Node);
        mcb?.Invoke();
    }

    private void RemoveEffect(RoleShowImageInfo info)
    {
        m_AllShowImageInfos.Remove(info);
        _effects.Remove(info);
        info.Clear();
        // Destroys only nodes with the name that NewEffect gives them, so the two places must
        // agree on it.
        if (info.m_SpriteGo.Alive() && info.m_SpriteGo.Name == "Effect")
            info.m_SpriteGo.Destroy();
    }

    private void ClearEffects()
    {
        ClearStateParticles();
        // Or the next RefreshShieldAbsorb would think the shield still shown and lay none; the
        // loop below removes its picture.
        _shield = null;
        foreach (var info in _effects.ToList())
            RemoveEffect(info);
    }

    private void ShowIcon(string name, float seconds = IconSeconds, float gap = IconGap)
    {
        _iconGap = gap;
        Common.ShowCmdTag(_iconGo, name);
        _iconGo.Active = true;
        // Else the old timer would hide the new icon: a miss at 0 and a block at 0.6 would end at
        // 1.0, not 1.6.
        _iconTimer?.StopScheduler();
        _iconTimer = Later(seconds, HideIcon);
    }

    private void HideIcon() => _iconGo.Active = false;

    /// <summary>Pictures hang from their upper left corner.</summary>
    private void PlaceIcon() =>
        _iconGo.LocalPosition = new(-(_iconGo.Down<SpriteView>()?.Sprite?.Bounds.Width ?? 0) / 2, _height + _iconGap, 0);
}
