/*
 * Holds the effects that BattleEffectMgr creates and drives: it calls Start once and Update after
 * each frame. The base class sets the timer and follows the node; RoleTileEffect adds visibility,
 * and OutLineAuraEffect also copies the follower's picture. The manager calls Update even while
 * the node is inactive, which is how a hidden effect can show itself again.
 */
namespace Client;

public class BattleEffectParam;

public class OutLineAuraEffectParam(float scale) : BattleEffectParam
{
    public float scale = scale;
}

/// <summary>An effect that stays where its follower is.</summary>
public partial class BattleEffectObject(Node gameObject, float duration, Node? follower)
{
    public Node gameObject { get; set; } = gameObject;
    public float duration = duration;                                      // seconds; -1: until it is destroyed
    public Node? follower = follower;
    public Particles? particle = gameObject.Get<Particles>();

    public virtual void Start()
    {
        // The timer goes through the manager rather than calling Destroy, so that the effect also
        // leaves the list.
        if (duration != -1)
            Scheduler.InBattle(duration, () => BattleEffectMgr.Instance.DestroyBattleEffect(this));
    }

    public virtual void Update()
    {
        // Once the follower is gone, the effect stays at its last position until it ends.
        if (follower.Alive())
            gameObject.Position = follower.Position;
    }

    public void Destroy() => gameObject.DestroyNow();
}

/// <summary>A title over a role.</summary>
public class RoleTileEffect(Node gameObject, float duration, Node? follower) : BattleEffectObject(gameObject, duration, follower)
{
    public SpriteView? spRenderer = gameObject.Down<SpriteView>();

    /// <summary>Night dims its wearer, but not what is written.</summary>
    public override void Start()
    {
        base.Start();
        if (spRenderer != null)
            spRenderer.IsLit = false;
    }

    /// <summary>It comes and goes with its wearer.</summary>
    public override void Update()
    {
        base.Update();
        // Without a follower the title is always shown; with one that has been destroyed it is
        // hidden.
        gameObject.Active = follower == null || follower.Alive() && follower.ActiveInTree;
    }

    public void UpdateOrder(int order)
    {
        if (spRenderer != null)
            spRenderer.SortOrder = order;
    }
}

/// <summary>A copy of the follower's picture, drawn with a light round it just behind the figure.</summary>
public class OutLineAuraEffect : BattleEffectObject
{
    private readonly SpriteView? spriteRenderer, followerSpriteRender;
    private readonly OutLineAuraEffectParam _param;

    public OutLineAuraEffect(Node gameObject, float duration, Node? follower, OutLineAuraEffectParam param)
        : base(gameObject, duration, follower)
    {
        // Both views are looked up once. If either is missing, Update only moves the node.
        spriteRenderer = gameObject.Get<SpriteView>();
        followerSpriteRender = follower?.Get<SpriteView>();
        _param = param;
        gameObject.LocalScale = new(param.scale, param.scale, 1);
    }

    public override void Update()
    {
        if (!follower.Alive())
            return;
        // The position is set afresh in each update, so the shift added at the end doesn't pile
        // up.
        gameObject.Position = follower.Position;
        if (spriteRenderer == null || followerSpriteRender is not { } shown)
            return;
        gameObject.Active = follower.ActiveInTree && shown.Enabled;
        spriteRenderer.Sprite = shown.Sprite;
        // One below the order of the figure's group: a figure at 50 puts the light at 49.
        if (follower.Up<SortGroup>() is { } figure)
            (spriteRenderer.SortLayer, spriteRenderer.SortOrder) = (figure.SortLayer, figure.SortOrder - 1);
        // Scaling works from the node's origin and would push the middle of the picture away, so
        // the shift brings it back. With the middle at height 1 and a scale of 1.2 it would land
        // at 1.2; adding 1 * (1 - 1.2) = -0.2 returns it to 1.
        if (shown.Sprite?.Bounds is { } bounds)
            gameObject.Position += new Vector3(bounds.X + bounds.Width / 2, bounds.Y + bounds.Height / 2, 0) * (1 - _param.scale);
    }
}
