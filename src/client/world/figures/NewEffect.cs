/*
 * Steps through the frames of one effect and moves its child sprite to the offset of each.
 * SetEffectData looks up frames and interval; OnFixedStep repeats that until the frames are there,
 * then shows them in order once and sets m_isPlayOver.
 */
namespace Client;

/// <summary>Plays the frames of an animation on its child "spritef", at most one in each fixed step.</summary>
public partial class NewEffect : Component
{
    public int m_EffectID;

    private readonly RoleAnima _anima = Singleton<RoleAnima>.Instance;
    private List<int>? _frames;
    private SpriteView? _sprite;
    private Vector3 _pivot;
    private double _shownAt;
    private float _interval;
    private int _frame;

    public bool m_isPlayOver { get; private set; }
    public bool m_EnablePlay { get; private set; }

    public void SetEffectData(int id)
    {
        m_EffectID = id;
        _frames = _anima.GetAnimaFrames(id, 0, 0);
        if (_frames != null)
            _interval = _anima.GetAnimaPlayTime(id, 0, 0);
    }

    /// <summary>
    /// Offsets are pixels with y downwards, 100 to a unit: 50 and 30 move the sprite by 0.5 and
    /// -0.3 from its pivot.
    /// </summary>
    public Vector3 OffsetImage(RoleAnimaFrameInfo? frame) =>
        frame == null ? Vector3.Zero : new(_pivot.X + frame.xoffset / 100, _pivot.Y - frame.yoffset / 100, _pivot.Z);

    protected override void OnStarted()
    {
        _sprite = Node.Find("spritef")?.Get<SpriteView>();
        // Taken before a frame moves the child, so that offsets don't add up.
        _pivot = _sprite?.Node.LocalPosition ?? default;
    }

    protected override void OnFixedStep()
    {
        if (!m_EnablePlay)
            return;
        if (_frames is not { Count: > 0 })
        {
            Request(0);
            SetEffectData(m_EffectID);
            return;
        }

        if (_frame < _frames.Count && Clock.Now - _shownAt >= _interval)
        {
            // Counted from now, so a late step delays the rest and skips no frame.
            _shownAt = Clock.Now;
            if (Request(_frames[_frame]) is { } sprite && _sprite != null)
            {
                (_sprite.Sprite, _sprite.Size) = (sprite, new(sprite.Bounds.Width, sprite.Bounds.Height));
                _sprite.Node.LocalPosition = OffsetImage(_anima.GetRoleOffsetAndSound(m_EffectID, _frames[_frame]));
            }

            // Goes on even without a sprite, or a missing picture would keep the effect from
            // ending.
            _frame++;
        }

        m_isPlayOver |= _frame >= _frames.Count;
    }

    private Sprite? Request(long frame) => RoleCharImageMgr.Instance.GetRoleCharSprite(m_EffectID, frame, RoleImageType.NONE, 3, Node);
}
