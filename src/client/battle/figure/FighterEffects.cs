/*
 * Creates the pictures of effects under the fighter's sprite list and keeps them in _all until
 * they are removed. Show registers an effect with its callbacks, and End takes those callbacks
 * off, removes the effect if it is marked for that, and then calls them. The shield and the net
 * are shown with isOverDelete false, so they outlast their animation and are held in fields of
 * their own until somebody takes them away.
 */
namespace Client;

/// <summary>Effects that are laid over a fighter.</summary>
public class FighterEffects(RoleBattleEvent figure) : FighterPart(figure)
{
    private const float Longest = 3;
    private const int ShieldEffect = 200053, CriticalEffect = 200221;
    private const int Net = 161026, TornNet = 161027, Stars = 161028;
    private static readonly Vector3 _overFeet = new(0, 0.1f, 0);

    private readonly List<RoleShowImageInfo> _all = [];
    private RoleShowImageInfo? _shield, _net;

    public RoleShowImageInfo? Show(
        long effectId, BattleEffectType type, Vector3 offset, SelfEffectBattleRoleCallBack? scb = null,
        BattleMonsterCallCallback? mcb = null, bool isOverDelete = true, bool isRepeat = false,
        RoleImageType imageType = RoleImageType.EFFECT)
    {
        // An id below FirstAnimated draws nothing. The callbacks still come, through After, so
        // that a step waiting for the effect isn't stuck; callers must expect null.
        if (effectId < RoleShowImageInfo.FirstAnimated)
        {
            After(0, () => Tell(scb, mcb));
            return null;
        }

        var order = type switch
        {
            BattleEffectType.FRONT => RoleFigure.BodyOrder + 8,
            BattleEffectType.BEHIND => RoleFigure.BodyOrder - 3,
            _ => -7,
        };
        // Each effect of the same type already present raises the order by one, so a later one
        // lies over the earlier: with two in front, the third gets BodyOrder + 10.
        var (view, go) = RoleFigure.View("Effect", Figure.m_AllSpriteList, order + _all.Count(e => e.m_EffectType == type));
        go.Layer = Figure.m_AllSpriteList.Layer;
        var info = Figure.NewOneRoleShowImageInfo(
            view, effectId, isRepeat, imageType, (long)DirEnum.DOWN, (long)ActionEnum.ATTACK, isOverDelete, go);
        info.m_EffectType = type;
        info.m_OffsetEx = offset;
        info.m_SelfEffectCallBack = scb;
        info.m_MonsterCallCallback = mcb;
        info.m_playComplateOverTime = (float)Clock.Now + Longest;
        _all.Add(info);
        return info;
    }

    public void ShowAtFeet(
        int effectId, BattleEffectType type = BattleEffectType.FRONT, SelfEffectBattleRoleCallBack? scb = null, float size = 1)
    {
        // The sprite list is scaled by Body.Size, and EffectSize takes part of that back: at a
        // Size of 2.1 it is about 0.82, so the effect appears about 1.71 times as large, against
        // 1.4 on a usual fighter.
        if (Show(effectId, type, _overFeet, scb) is { } info)
            info.Size = size * Figure.Body.EffectSize;
    }

    public void ShowCritical() => ShowAtFeet(CriticalEffect);

    /// <summary>While something absorbs blows, it shows.</summary>
    public void ShowShield(bool shown)
    {
        // Repeated calls with the same state change nothing, so the running shield doesn't start
        // over.
        if (shown == (_shield != null))
            return;
        if (_shield != null)
            Remove(_shield);
        _shield = shown ? Show(ShieldEffect, BattleEffectType.FRONT, _overFeet, isOverDelete: false, isRepeat: true) : null;
    }

    /// <summary>A net comes down on the figure, closes round it and stays.</summary>
    public void ShowNet()
    {
        // Dividing by Body.Size undoes the scale of the parent: with a Height of 1.05 and a Size
        // of 1.4 the net gets 0.75, and 0.75 times 1.4 is 1.05 again.
        if (Show(Net, BattleEffectType.FRONT, _overFeet, isOverDelete: false) is { } net)
            (_net, net.Size) = (net, Figure.Body.Height / Figure.Body.Size);
        foreach (var end in new[] { Stars, TornNet })
            Figure.Run(RoleCharImageMgr.Instance.Prepare(end, Node));
    }

    /// <summary>Whoever was dragged along in it is free, also where the throw breaks off.</summary>
    public void TakeNet()
    {
        // Without a net the spinning is left alone, since a figure that flies off the field spins
        // too.
        if (_net == null)
            return;
        Remove(_net);
        _net = null;
        Figure.Pose.IsSpinning = false;
    }

    /// <summary>What comes of the net is seen where it was, also when the figure is gone.</summary>
    public void OpenNet(FighterEffects? capturer, bool isCaught)
    {
        TakeNet();
        if (capturer == null)
            return;
        var (size, way) = (Figure.Body.Height, Node.Position - capturer.Node.Position);
        // Shown by the capturer, as this figure may be about to go. The offset leads from him to
        // here, and the size is divided by his scale, not by this figure's.
        if (capturer.Show(isCaught ? Stars : TornNet, BattleEffectType.FRONT, _overFeet + way / size) is { } rest)
            rest.Size = size / capturer.Figure.Body.Size;
    }

    public void End(RoleShowImageInfo info)
    {
        // Taken off before they are called, so a second End for the same effect tells nobody. The
        // removal comes first, too, so a callback finds the effect gone and can show another.
        var (scb, mcb) = (info.m_SelfEffectCallBack, info.m_MonsterCallCallback);
        info.m_SelfEffectCallBack = null;
        info.m_MonsterCallCallback = null;
        info.m_playComplateOverTime = 0;
        if (info.m_OverDelete)
            Remove(info);
        Tell(scb, mcb);
    }

    public void Remove(RoleImageType type)
    {
        // Remove changes _all, and a list can't be changed while it is enumerated, hence the copy.
        foreach (var info in _all.Where(e => e.m_ImageType == type).ToList())
            Remove(info);
    }

    public void Clear()
    {
        // The fields are emptied along with the list; a _shield left set would make the next
        // ShowShield(true) return at once.
        _shield = _net = null;
        foreach (var info in _all.ToList())
            Remove(info);
    }

    private void Tell(SelfEffectBattleRoleCallBack? scb, BattleMonsterCallCallback? mcb)
    {
        scb?.Invoke(Node, Node);
        mcb?.Invoke();
    }

    private void Remove(RoleShowImageInfo info)
    {
        Figure.m_AllShowImageInfos.Remove(info);
        _all.Remove(info);
        info.Clear();
        // Only nodes that bear the name given in Show are destroyed.
        if (info.m_SpriteGo.Alive() && info.m_SpriteGo.Name == "Effect")
            info.m_SpriteGo.Destroy();
    }
}
