/*
 * Plays the animated picture of a skill over a side of the field. Init loads the picture, sets its
 * place and keeps the callback; OnFrame then drives the animation until End hides the node and
 * calls back. MakeTemplate must have built the node, since Init relies on its sprite view.
 */
namespace Client;

/// <summary>The picture of a skill over one side of the field. Without a callback it goes on until it is deleted.</summary>
public class BattleMagicEffect : Component
{
    private const float GiveUpAfter = 3, Wide = 2.2f;
    private const int OverAll = 9999;

    public SpriteView m_MagicEffectSprite;

    private RoleShowImageInfo? m_roleShowImageInfo;
    private double m_overTime;
    private SelfEffectBattleRoleCallBack? m_MagicEffectCallBack;
    private Vector3 m_PrivotRolePos;
    private Node? m_AttackGo;
    private PlayComplate? _played;

    public static Node MakeTemplate()
    {
        var go = Node.Template("BattleMagicEffect");
        var effect = go.Add<BattleMagicEffect>();
        effect.m_MagicEffectSprite = new Node("Picture", go).Add<SpriteView>();
        (effect.m_MagicEffectSprite.SortLayer, effect.m_MagicEffectSprite.SortOrder) = ("Building", OverAll);
        go.SetLayer(ERenderLayer.Role);
        return go;
    }

    public void Init(long effectId, Node? attackGo, SelfEffectBattleRoleCallBack? cb, SkillDefine? skill, int targetSide, int defenseSide)
    {
        InitMagicEffect(effectId);
        m_overTime = Clock.Now + GiveUpAfter;
        m_MagicEffectCallBack = cb;
        m_AttackGo = attackGo;
        // Chosen before targetSide is replaced below: only a call with -1 draws the picture over
        // everything, while a given side puts it behind.
        m_MagicEffectSprite.SortOrder = targetSide == -1 ? OverAll : -OverAll;
        if (targetSide == -1 && attackGo?.Get<RoleBattleEvent>() is { } attacker)
            targetSide = SideOf(attacker.m_RoleBattlePos, (BattleTarget)(int)(skill?.target ?? 0), defenseSide);

        // Each side has an anchor place and a shift in tiles: the upper one is place 20 and one
        // tile on in Y, the lower one place 0 and one tile back. Any other value takes place 5 and
        // two tiles on.
        var (place, down) = targetSide switch { (int)BattleSide.SIDE_UP => (20, 1), (int)BattleSide.SIDE_DOWN => (0, -1), _ => (5, 2) };
        var tile = Singleton<BattleLogic>.Instance.CacleBattleRolePosition(place, false);
        Node.Position = m_PrivotRolePos = Singleton<MapLogic>.Instance.MapToWorld(tile.X, tile.Y + down);
        Node.Active = true;
    }

    /// <summary>
    /// Takes the picture away without calling the callback.
    /// </summary>
    public void DeleteMagicEffect()
    {
        InitMagicEffect(0);
        Node.Active = false;
    }

    protected override void OnFrame()
    {
        if (m_roleShowImageInfo is not { m_ImageId: >= RoleShowImageInfo.FirstAnimated } info)
            return;
        // The delegate is kept in _played, so that not every frame makes a new one.
        info.NewShowImage(null, m_PrivotRolePos, _played ??= _ => End(), false, default);
        // A picture that hasn't loaded by the deadline counts as played, so that whoever waits for
        // the callback can go on.
        if (m_MagicEffectCallBack != null && !info.m_loadingOk && Clock.Now >= m_overTime)
            End();
    }

    protected override void OnDestroyed()
    {
        // The image manager may be gone before this component, and then the picture is not cleared
        // through it.
        if (RoleCharImageMgr.InstanceExsit())
            m_roleShowImageInfo?.Clear();
    }

    private void InitMagicEffect(long effectId)
    {
        // The previous picture is cleared first; an id of 0 does only that.
        m_roleShowImageInfo?.Clear();
        m_roleShowImageInfo = effectId == 0 ? null : RoleShowImageInfo.GetRoleShowImageInfo(
            m_MagicEffectSprite, effectId, true, RoleImageType.NORMAL, DirEnum.DOWN, ActionEnum.ATTACK, false, m_MagicEffectSprite.Node);
        m_roleShowImageInfo?.Size = Wide;
    }

    private void End()
    {
        // Without a callback the end of a run changes nothing, and the picture stays.
        if (m_MagicEffectCallBack is not { } cb)
            return;
        // Forgotten before it is called, so it runs only once, and a callback that calls Init on
        // this effect again keeps the new one it sets.
        m_MagicEffectCallBack = null;
        DeleteMagicEffect();
        cb(m_AttackGo, null);
    }

    /// <summary>
    /// Targets 101 and 102 lie on the side opposite the attacker and 301 on the given defenseSide;
    /// any other is shown on the attacker's own side.
    /// </summary>
    private static int SideOf(long attacker, BattleTarget target, int defenseSide) => (int)target switch
    {
        101 or 102 => (int)Singleton<BattleLogic>.Instance.FilpSide(attacker),
        301 => defenseSide,
        _ => (int)Singleton<BattleLogic>.Instance.ThisSide(attacker),
    };
}
