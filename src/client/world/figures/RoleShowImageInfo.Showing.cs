namespace Client;

// One step of the flip-book: the next frame with its place, rider, mask and sound.
public partial class RoleShowImageInfo
{
    private const int HeldFrames = 20;
    private const float Breath = 1.3f;

    /// <summary>Where feet stand, seen from the place of a figure.</summary>
    internal static readonly Vector3 Feet = new(0, 0.23f, 0);

    private static readonly Vector3 _jitter = new(0.02f, 0.01f, 0);

    private readonly HashSet<int> m_playSoundSave = [];                    // where the blow has been held in this pass
    private bool xshake;

    /// <summary>Something stands there already, though not the figure itself.</summary>
    public bool IsEgg { get; private set; }

    /// <summary>The next attack holds the frame on which its blow lands.</summary>
    public bool m_isSlowAttack;

    public void NewShowImage(Role? m_Role, Vector3 m_PrivotRolePos, PlayComplate? playComplate, bool isShowBig, Vector3 wingPos)
    {
        var now = Clock.Now;
        if (m_ImageId < FirstAnimated || m_RoleImageNextPlay > now || m_Go.Pace <= 0)
            return;
        m_RoleImageNextPlay = now + m_RoleImagePlayInterval / m_Go.Pace;
        m_Action = Shown;
        if (m_Dir is DirEnum.MAX or DirEnum.NONE)
            m_Dir = DirEnum.DOWN;
        if (!IsReady(m_PrivotRolePos) || FramesNow() is not { Count: > 0 } frames)
            return;

        // Who can't move stands still, but a blow that is waited for goes on to its end.
        m_RoleFrameIndex = m_roleNoShake && m_Action != ActionEnum.DEAD && !HoldsBlow ? 0
            : (m_RoleFrameIndex % frames.Count + frames.Count) % frames.Count;
        var sprite = RoleCharImageMgr.Instance.GetRoleCharSprite(m_ImageId, frames[m_RoleFrameIndex], m_ImageType, (int)m_Action, m_Go);
        if (sprite is { Texture.IsComing: true } || sprite == null && m_IsRepeat && RoleCharImageMgr.Instance.IsOpening(m_ImageId))
        {
            m_RoleImageNextPlay = now;                                     // the last frame stays until this one has been read
            return;
        }

        if (sprite == null && !m_loadingOk && StandsIn(m_PrivotRolePos))
            return;
        if (sprite != null && m_Action == ActionEnum.STAND)
            Hold(frames);
        var step = 1;
        if (sprite != null && m_IsNear && m_Action == ActionEnum.STAND && !m_IsBaseRidePet && RoleCharImageMgr.Instance.HasNear(m_ImageId))
        {
            if (RoleCharImageMgr.Instance.GetNearSprite(m_ImageId, frames[0], m_Go) is { Texture.IsComing: false } near)
                sprite = near;
            else
                (m_RoleImageNextPlay, step) = (now, 0);                    // so that it takes the small one's place at once
        }

        m_SpriteRenderer.Enabled = sprite != null || !m_loadingOk;         // what was shown before stays until there is something new
        if (sprite != null)
            Show(sprite, frames[m_RoleFrameIndex], m_PrivotRolePos, wingPos);

        if ((m_RoleFrameIndex += step) >= frames.Count)
            EndPass(frames.Count, playComplate);
    }

    private bool IsReady(Vector3 feet)
    {
        if (m_txtFlg || (m_txtFlg = RoleCharImageMgr.Instance.GetTxtInfo(m_ImageId, m_isInBattle)))
            return true;
        StandsIn(feet);
        return false;
    }

    private void FitHitBox(Sprite sprite)
    {
        if (m_BoxCollider2D == null)
            return;
        m_BoxCollider2D.Size = new(sprite.Bounds.Width, sprite.Bounds.Height);
        m_BoxCollider2D.Offset = m_BoxCollider2D.Size * new Vector2(0.5f, -0.5f);
    }

    /// <summary>While its bundle is on the way, a figure is an egg that stands where it will stand itself.</summary>
    private bool StandsIn(Vector3 feet)
    {
        if (m_ImageType != RoleImageType.ROLE || !m_SpriteRenderer.Node.ActiveInTree || !RoleCharImageMgr.Instance.IsOnTheWay(m_ImageId)
            || UITool.Public("icon_wh_egg") is not { } egg)
            return false;
        (m_SpriteRenderer.Sprite, m_SpriteRenderer.Enabled) = (egg, true);
        m_SpriteRenderer.Node.Position = feet + new Vector3(-egg.Bounds.Width / 2, egg.Bounds.Height, 0);
        FitHitBox(egg);
        return IsEgg = true;
    }

    private List<int>? FramesNow()
    {
        if (m_RoleFrameList == null && (m_RoleFrameList = m_RoleAnima.GetAnimaFrames(m_ImageId, (int)m_Dir, (int)m_Action)) != null)
            m_RoleImagePlayInterval = m_RoleAnima.GetAnimaPlayTime(m_ImageId, (int)m_Dir, (int)m_Action);
        return m_RoleFrameList;
    }

    /// <summary>Whoever stands is placed anew only where another picture follows.</summary>
    private void Hold(List<int> frames)
    {
        for (; m_RoleFrameIndex + 1 < frames.Count && frames[m_RoleFrameIndex + 1] == frames[m_RoleFrameIndex]; m_RoleFrameIndex++)
            m_RoleImageNextPlay += m_RoleImagePlayInterval / m_Go.Pace;
    }

    private void EndPass(int count, PlayComplate? playComplate)
    {
        playComplate?.Invoke(this);
        if (m_OverDelete)
            Clear();
        else
        {
            m_RoleFrameIndex = m_IsRepeat ? 0 : count - 1;
            m_playSoundSave.Clear();
        }
    }

    private void Show(Sprite sprite, int texture, Vector3 pivot, Vector3 wingPos)
    {
        (m_SpriteRenderer.Sprite, IsEgg) = (sprite, false);
        var frame = m_RoleAnima.GetRoleOffsetAndSound(m_ImageId, texture);
        if (frame is { isLocalPos: > 0 })
        {
            m_SpriteGo.LocalPosition = new(frame.xoffset, frame.yoffset, 0);
            m_loadingOk = true;
            return;
        }

        var at = m_ImageType == RoleImageType.WING ? OffsetImage(frame, wingPos) : OffsetImage(frame, pivot) + m_OffsetEx;
        if (Size != 1)
            at = Vector3.Lerp(pivot + Feet, at, Size);
        if (m_Action == ActionEnum.DAMAGE)
        {
            at += xshake ? -_jitter : _jitter;
            xshake = !xshake;
        }

        if (!_isSeated)                                                    // the mount places its rider
        {
            if (m_SpriteMaskRender != null)
                m_SpriteMaskRender.Node.Position = at;
            m_SpriteRenderer.Node.Position = at;
        }

        FitHitBox(sprite);

        if (m_ImageType == RoleImageType.ROLE)
        {
            // A mount would rise without its rider.
            m_SpriteRenderer.Breath = m_Action == ActionEnum.STAND && !m_IsBaseRidePet && !m_roleNoShake ? Breath : 0;
            if (m_IsBaseRidePet)
                PlaceRider(sprite, texture, at);
            else if (m_BackSpriteRender != null)
                m_BackSpriteRender.Sprite = null;
        }

        if (frame is { soundNo: > 0 } && m_Action != ActionEnum.STAND)
            Strike(sprite, frame);
        m_loadingOk = true;
    }

    /// <summary>Sets the rider on the mount, and what of the mount lies before him over him.</summary>
    private void PlaceRider(Sprite sprite, int texture, Vector3 at)
    {
        if (m_RideRoleShow is not { } rider)
            return;
        rider.Sit();
        if (m_RoleAnima.GetRideAnimaOffsetInfo(m_ImageId, texture, rider.m_ImageId) is not { } seat)
            return;
        rider.m_SpriteRenderer.Node.Position = at + new Vector3(seat.roleOffsetX / 100f, seat.roleOffsetY / 100f, 0);
        if (m_SpriteMaskRender is not { } front)
            return;
        if (seat.maskWidth < 1 || seat.maskHeight < 1)
        {
            front.Masked = MaskMode.None;
            front.Sprite = null;
            front.Enabled = false;
            return;
        }

        if (RoleCharImageMgr.Instance.LoadRideMask(m_ImageId, texture, rider.m_ImageId, (int)m_Action) is not { } mask)
            return;
        front.Sprite = mask;
        front.Node.Position = at + MaskOffset(seat, sprite.Bounds.Width);
        front.Enabled = true;
    }

    public static Vector3 MaskOffset(RoleRideAnimaOffsetInfo seat, float width) => new(
        MathF.Max(0, (seat.maskPos == 2 ? width - seat.maskWidth / 100f : 0) + seat.maskOffsetX / 100f),
        MathF.Min(0, seat.maskOffsetY / 100f), 0);

    private void Strike(Sprite sprite, RoleAnimaFrameInfo frame)
    {
        Sound.PlayBattleSound(frame.soundNo);
        if (!m_isSlowAttack || !HoldsBlow || m_Action != ActionEnum.ATTACK || frame.attackPlaySoundFrame != m_RoleFrameIndex
            || !m_playSoundSave.Add(m_RoleFrameIndex))
            return;
        Log.Info($"m_isSlowAttack:{sprite.Name}#{m_RoleFrameIndex}#{m_RoleFrameList!.Count}");
        m_RoleImageNextPlay = Clock.Now + m_RoleImagePlayInterval * HeldFrames / m_Go.Pace;
        m_isSlowAttack = false;
    }
}
