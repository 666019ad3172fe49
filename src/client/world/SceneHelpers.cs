/*
 * Small helpers for things in the scene: reading touches as world points, fitting hit boxes to
 * sprites, shaking a node and hanging a value on one. The two box components differ in that
 * SpriteCollider copies the present sprite after each frame, while Collider2DHelper only lets its
 * box grow. ShakeAnimation remembers where its node stood, runs tweens on it and sets it back
 * through Rest, whether the tweens finish or Stop is called with the animation.
 */
namespace Client;

/// <summary>Where in the world a single touch has just begun or ended; zero when it hasn't.</summary>
public static partial class Mouse
{
    public static Vector3 IsLeftButtonDown(Camera camera, bool noUICheck = false) => Pick(camera, TouchPhase.Began, noUICheck);
    public static Vector3 IsLeftButtonUp(Camera camera, bool noUICheck = false) => Pick(camera, TouchPhase.Began, noUICheck);

    /// <summary>The right button is no touch.</summary>
    public static Vector3 IsRightButtonUp(Camera camera) =>
        Keys.Up(Key.MouseRight) && Pointer.Hits(Pointer.Position).Count == 0 ? camera.ToWorld(Pointer.Position) : default;

    /// <summary>
    /// Anything within 0.00001 of the origin counts as no touch, since lengths are compared
    /// squared; this matches the default that Pick returns.
    /// </summary>
    public static bool IsNone(Vector3 point) => point.LengthSquared() < 1e-10;

    /// <summary>
    /// The pattern wants exactly one touch, so two fingers at once give zero, as does a touch on
    /// the UI unless noUICheck is set.
    /// </summary>
    private static Vector3 Pick(Camera camera, TouchPhase phase, bool noUICheck) =>
        Pointer.Touches is [var only] && only.Phase == phase && (noUICheck || !Common.EnterUI()) ? camera.ToWorld(only.Position) : default;
}

/// <summary>Keeps the hit box on the sprite that is shown.</summary>
public class SpriteCollider : Component
{
    private HitBox? _collider2D;
    private SpriteView? spriteRenderer;

    protected override void OnCreated()
    {
        _collider2D = Node.Get<HitBox>();
        spriteRenderer = Node.Get<SpriteView>();
    }

    protected override void OnAfterFrame()
    {
        if (_collider2D == null)
            return;
        // Without a sprite the box is switched off and keeps its last size until a sprite is shown
        // again.
        _collider2D.Enabled = spriteRenderer?.Sprite != null;
        if (spriteRenderer?.Sprite is not { } sprite)
            return;
        _collider2D.Size = new(sprite.Bounds.Width, sprite.Bounds.Height);
        // A sprite of 40 by 60 gives an offset of (20, -30).
        _collider2D.Offset = _collider2D.Size * new Vector2(0.5f, -0.5f);
    }
}

/// <summary>Follows the largest frame shown so far, so the click box does not jump with the animation.</summary>
public class Collider2DHelper : Component
{
    public HitBox collider2D;
    public SpriteView spriteRenderer;
    public RoleNormalEvent? roleNormalEvent;
    public float colliderArea;
    public bool b;

    protected override void OnStarted()
    {
        roleNormalEvent = Node.Get<RoleNormalEvent>();
        // A node without a RoleNormalEvent compares null with the NPC type and gets false, so its
        // box takes the plain sprite size.
        b = roleNormalEvent?.m_Role.roleAttr.roleType == (long)RoleType.NPC;
    }

    protected override void OnFrame()
    {
        if (spriteRenderer.Sprite is not { } sprite)
            return;

        var size = new Vector2(sprite.Bounds.Width, sprite.Bounds.Height);
        var area = size.X * size.Y * (b ? 2 : 1);
        // After a frame of 30 by 40 (1200), one of 20 by 50 (1000) changes nothing, though it is
        // taller: area decides, not either side.
        if (area <= colliderArea)
            return;

        colliderArea = area;
        collider2D.Size = b ? size * 2 : size;
        // Lifts the box by half its height, so that one centred on its node stands on the parent's
        // origin however large it grows.
        collider2D.Node.LocalPosition = new(0, collider2D.Size.Y / 2, 0);
    }
}

/// <summary>Shakes a node back and forth and puts it back.</summary>
public sealed class ShakeAnimation
{
    private readonly Node go;
    private readonly Vector3 shakeDir;
    private readonly float shakeDis, duration;
    private readonly Action? onUpdate;
    private Vector3 pos;

    private ShakeAnimation(Node go, Vector3 dir, float dis, float duration, Action? onUpdate)
    {
        this.go = go;
        shakeDir = dir;
        shakeDis = dis;
        this.duration = duration;
        this.onUpdate = onUpdate;
    }

    public bool isPlaying { get; private set; }

    public static ShakeAnimation Start(Node go, Vector3 dir, float dis, float duration, Action? onUpdate = null)
    {
        var shake = new ShakeAnimation(go, dir, dis, duration, onUpdate);
        shake.StartShake();
        return shake;
    }

    public void StartShake()
    {
        // Starting again during a shake would store a displaced position as the one to return to.
        if (isPlaying)
            return;
        isPlaying = true;
        pos = go.Position;

        var way = shakeDir * shakeDis;
        // Out to one side, across to the other, then the same way back: four stretches of the
        // given duration, so 0.1 makes a shake of 0.4 seconds.
        new Sequence()
            .Append(Tween.Move(go, pos + way, duration).With(Ease.Linear))
            .Append(Tween.Move(go, pos - way, duration).With(Ease.Linear))
            .Loops(2, backAndForth: true).OnUpdate(() => onUpdate?.Invoke()).OnDone(Rest);
    }

    public static void Stop(ShakeAnimation shake)
    {
        // Ends all tweens of the node, not just those of the shake. Rest is called directly, so
        // the return does not hang on OnDone.
        Tween.KillAll(shake.go);
        shake.Rest();
    }

    public static void Stop(Node go) => Tween.KillAll(go);

    private void Rest()
    {
        go.Position = pos;
        isPlaying = false;
    }
}

/// <summary>Carries one value on a node.</summary>
public class AdditionalParameter : Component
{
    private object? data;

    public static void Additional(Node go, object? value) => (go.Get<AdditionalParameter>() ?? go.Add<AdditionalParameter>()).Push(value);
    /// <summary>
    /// Reading leaves the value in place. A missing component or a stored null gives the default,
    /// while a value of another type throws: an int cannot be read as a long.
    /// </summary>
    public static T? Extract<T>(Node go) => go.Get<AdditionalParameter>()?.Pop() is { } value ? (T)value : default;

    public void Push(object? value) => data = value;
    public object? Pop() => data;
}
