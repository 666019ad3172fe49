namespace Client;

/// <summary>What a picture of a figure shows.</summary>
public enum RoleImageType { NONE, NORMAL, ROLE, RIDE, BUFF, EFFECT, ARUA, ATTACKEFFECT, FRONTARUA, BORNARUA, BORNFRONTARUA, WING }

public enum BattleEffectType { BEHIND, FRONT, DOWN }

public delegate void PlayComplate(RoleShowImageInfo info);

/// <summary>
/// One flip-book of a figure: its body, the mount under it, its rider, a wing, an aura or an effect.
/// The figure steps each of its pictures once a frame.
/// </summary>
public partial class RoleShowImageInfo
{
    public const long FirstAnimated = 100000;

    public double m_RoleImageNextPlay;                                     // real seconds
    public float m_RoleImagePlayInterval;                                  // 0 right after a change, so that its first frame shows at once
    public List<int>? m_RoleFrameList;
    public int m_RoleFrameIndex;                                           // the frame to show next
    public required SpriteView m_SpriteRenderer;
    public long m_ImageId;
    public DirEnum m_Dir;
    public ActionEnum m_Action, m_RideAction;
    public RoleImageType m_ImageType;
    public BattleEffectType m_EffectType;
    public required Node m_Go, m_SpriteGo;
    public bool m_OverDelete, m_IsMainRole, m_IsBaseRidePet, m_IsSpin, m_isDelete, m_roleNoShake, m_isRideImage,
        m_StopRun, m_isInBattle, isSkeleton;
    public SpriteView? m_SpriteMaskRender, m_BackSpriteRender;
    public HitBox? m_BoxCollider2D;
    public RoleShowImageInfo? m_RideRoleShow;
    public Vector3 m_OffsetEx;

    /// <summary>How large it is shown, seen from the feet of its figure.</summary>
    public float Size
    {
        get;
        set
        {
            field = value;
            m_SpriteRenderer.Node.LocalScale = new(value, value, 1);
        }
    } = 1;

    /// <summary>Seen larger than its frames were drawn. Who stands would else keep the small one until he blinks.</summary>
    public bool m_IsNear
    {
        get;
        set
        {
            if (field != value)
                (m_RoleImageNextPlay, m_RoleFrameIndex) = (0, 0);
            field = value;
        }
    }

    public long m_ParticalId;
    public Node? m_ParticalGo;
    public bool m_loadingOk;                                               // a frame has been shown
    public bool m_txtFlg;                                                  // the animations are known
    public float m_playComplateOverTime;

    private bool _isSeated;

    private readonly RoleAnima m_RoleAnima = Singleton<RoleAnima>.Instance;

    /// <summary>Else it holds its last frame.</summary>
    public virtual bool m_IsRepeat { get; set; }

    public static RoleShowImageInfo GetRoleShowImageInfo(
        SpriteView spriteRender, long imageId, bool isRepeat, RoleImageType imageType, DirEnum dir, ActionEnum action,
        bool isOverDelete, Node spriteGo,
        bool isMainRole = false, SpriteView? spriteMaskGo = null, SpriteView? backSpriteRender = null,
        ActionEnum rideAction = ActionEnum.MIN, HitBox? boxCollider2D = null,
        bool isBaseRidePet = false, RoleShowImageInfo? rideRoleShow = null, bool stopRun = false, bool isOnBattle = false)
    {
        spriteRender.Masked = MaskMode.None;
        return new()
        {
            m_SpriteRenderer = spriteRender,
            m_ImageId = imageId,
            m_IsRepeat = isRepeat,
            m_ImageType = imageType,
            m_Dir = dir,
            m_Action = action,
            m_OverDelete = isOverDelete,
            m_Go = spriteGo,
            m_SpriteGo = spriteGo,
            m_IsMainRole = isMainRole,
            m_SpriteMaskRender = spriteMaskGo,
            m_BackSpriteRender = backSpriteRender,
            m_RideAction = rideAction,
            m_BoxCollider2D = boxCollider2D,
            m_IsBaseRidePet = isBaseRidePet,
            m_RideRoleShow = rideRoleShow,
            m_StopRun = stopRun,
            m_isInBattle = isOnBattle,
            m_isRideImage = RoleCharImageMgr.RideImageIdInterval(imageId),
        };
    }

    public virtual void ChangeDir(DirEnum dir)
    {
        if (dir is < DirEnum.DOWN or >= DirEnum.MAX || dir == m_Dir)
            return;
        m_Dir = dir;
        Restart();
    }

    public virtual bool ChangeAction(ActionEnum action, bool mustChange = false)
    {
        if (action is < ActionEnum.ATTACK or >= ActionEnum.MAX || (action == m_Action && !mustChange))
            return false;
        if (m_isRideImage)
            Release();                                                     // other poses lie in another bundle
        m_Action = action;
        (m_RoleImagePlayInterval, m_playComplateOverTime) = (0, 0);
        Restart();
        return true;
    }

    public virtual void ChangeImage(long imageId)
    {
        if (imageId == m_ImageId)
            return;
        Release();
        m_ImageId = imageId;
        m_isRideImage = RoleCharImageMgr.RideImageIdInterval(imageId);
        m_playComplateOverTime = 0;
        Restart();
    }

    public void ChangeRideAction(ActionEnum rideAction)
    {
        if (rideAction != m_RideAction)
            Release();
        m_RideAction = rideAction;
        m_RoleFrameList = null;
        m_loadingOk = false;
        m_txtFlg = false;
        m_playComplateOverTime = 0;
    }

    public virtual void Clear()
    {
        m_RoleFrameList = null;
        if (m_ImageId > 0)
        {
            m_SpriteRenderer.Sprite = null;
            Release();
            m_ImageId = 0;
        }

        if (m_ParticalId > 0)
        {
            Common.m_GoManager.PushParticle(m_ParticalId, m_ParticalGo);
            (m_ParticalId, m_ParticalGo) = (0, null);
        }

        m_isDelete = true;
    }

    public static Vector3 OffsetImage(RoleAnimaFrameInfo? frame, Vector3 pivot) =>
        frame == null ? Vector3.Zero : pivot + new Vector3(frame.xoffset / 100, -frame.yoffset / 100, 0);

    private void Restart()
    {
        m_RoleFrameList = null;
        m_RoleFrameIndex = 0;
        m_RoleImageNextPlay = 0;
        (m_loadingOk, m_txtFlg) = (false, false);
    }

    private void Release() => RoleCharImageMgr.Instance.UnLoadAsset(m_ImageId, m_ImageType, (int)Shown, m_Go);

    /// <summary>A rider shows the pose of his mount, unless he is beaten.</summary>
    private ActionEnum Shown => _isSeated && m_Action != ActionEnum.DEAD ? m_RideAction : m_Action;

    /// <summary>A rider stays on his feet until his mount can be seen.</summary>
    private void Sit()
    {
        if (_isSeated)
            return;
        Release();
        _isSeated = true;
        Restart();
    }
}
