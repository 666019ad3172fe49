namespace Client;

/// <summary>
/// What roles on the map, previews in windows and fighters have in common: the pictures they are put together from,
/// the mount under them, the wing on their back, and the places that follow from it.
/// </summary>
public abstract partial class RoleFigure : Component
{
    /// <summary>Marks a place that has to be measured again.</summary>
    protected const float Unknown = 999;

    public Role m_Role;

    // Set on the template.
    public Node m_AllSpriteList, m_RideRoleImageGo, m_RideBackImageGo, m_RideFrontImageGo;
    public SpriteView m_RideRoleSpriteRender, m_RideBackSpriteRender, m_RideFrontSpriteRender;
    public Node m_BackEffectGo, m_FrontEffectGo, m_AruaEffectGo, m_AruaEffectGo1;
    public SpriteView m_BackEffectSpriteRender, m_FrontEffectSpriteRender, m_AruaEffectSpriteRender, m_AruaEffectSpriteRender1;
    public SpriteView m_BornAruaEffectSpriteRender, m_BornAruaEffectSpriteRender1, m_WingSpriteRender;
    public HitBox m_BoxCollider2D;

    public Vector3 m_PrivotRolePos;
    public float m_WingX = Unknown, m_WingY = Unknown;
    public bool m_refreshPos = true;
    public long m_UseAruaId, m_UseWingId, m_UseBornAruaId, m_useTileId, m_useTrailId, m_useLightEffectId;

    /// <summary>How far from its place it is drawn.</summary>
    internal Vector3 Aside
    {
        get;
        set
        {
            if (field != value)
                m_AllSpriteList.LocalPosition = field = value;
        }
    }

    private Vector2? _wing;                                                // where it hung when it was last measured

    /// <summary>With the figure, however far that has gone since the wing was last drawn.</summary>
    public Vector3 m_WingPos => _wing is { } at ? m_PrivotRolePos + Aside + new Vector3(at, 0) : default;

    /// <summary>At most one of each kind, except one-shot effects.</summary>
    public List<RoleShowImageInfo> m_AllShowImageInfos { get; } = [];

    protected virtual bool IsInBattle => false;

    public RoleShowImageInfo? GetRoleShowImageByType(RoleImageType type)
    {
        foreach (var info in m_AllShowImageInfos)
        {
            if (info.m_ImageType == type)
                return info;
        }

        return null;
    }

    public RoleShowImageInfo NewOneRoleShowImageInfo(
        SpriteView render, long imageId, bool isRepeat, RoleImageType type, long dir, long action, bool isOverDelete,
        Node spriteGo, bool isMainRole = false,
        SpriteView? mask = null, SpriteView? back = null, long rideAction = -1, HitBox? collider = null, bool isBaseRidePet = false,
        RoleShowImageInfo? rider = null)
    {
        var info = RoleShowImageInfo.GetRoleShowImageInfo(
            render, imageId, isRepeat, type, (DirEnum)dir, (ActionEnum)action, isOverDelete, spriteGo, isMainRole, mask, back,
            (ActionEnum)rideAction, collider,
            isBaseRidePet, rider, isOnBattle: IsInBattle);
        m_AllShowImageInfos.Add(info);
        return info;
    }

    public void RemoveShowImageInfo(RoleImageType type)
    {
        if (GetRoleShowImageByType(type) is not { } info)
            return;
        info.Clear();
        m_AllShowImageInfos.Remove(info);
    }

    public void ClearAllShowImageInfos()
    {
        m_AllShowImageInfos.ForEach(info => info.Clear());
        m_AllShowImageInfos.Clear();
        ClearRideSprites();
        SpriteFxHelper.Instance.DelAnySpriteFx(this);
    }

    public void ClearRideSprites()
    {
        m_RideRoleSpriteRender.Sprite = null;
        m_RideBackSpriteRender.Sprite = null;
        m_RideFrontSpriteRender.Sprite = null;
    }

    public void resetWingPos() => m_WingX = m_WingY = Unknown;

    /// <summary>The wing lies behind who looks at us, before who turns his back.</summary>
    public virtual void SetOrderWing() =>
        m_WingSpriteRender.SortOrder =
            m_RideRoleSpriteRender.SortOrder + (Dir is DirEnum.DOWN or DirEnum.LEFT_DOWN or DirEnum.RIGHT_DOWN ? -1 : 3);

    protected DirEnum Dir => (DirEnum)m_Role.roleAttr.dir;

    /// <summary>Measures once where the wing hangs on the body, or on the rider's if it carries one.</summary>
    internal void PlaceWing(RoleShowImageInfo body)
    {
        var wearer = (body.m_RideRoleShow ?? body).m_SpriteRenderer;
        if (m_UseWingId <= 0 || m_WingX is not Unknown || wearer.Sprite is not { } sprite)
            return;
        var (at, corner, size) = (m_PrivotRolePos + Aside, wearer.Node.Position, sprite.Bounds);
        var feet = body.m_RideRoleShow == null ? at : corner + new Vector3(size.Width / 2, -size.Height, 0);
        var anchor = WingAnchor(corner, size, feet) + WingCorrection(body.m_ImageId) + TriedCorrection();
        (m_WingX, m_WingY) = (anchor.X - at.X, anchor.Y - at.Y);
        _wing = new(m_WingX, m_WingY);
        if (GetRoleShowImageByType(RoleImageType.WING) is not { } wing)
            return;
        wing.m_RoleImageNextPlay = 0;                                      // it has been drawn already, where it hung before
        ShowImageImpl(wing);
    }

    private Vector2 WingAnchor(Vector3 corner, Rect sprite, Vector3 feet)
    {
        var middle = corner.Y - sprite.Height / 2;
        return Dir switch
        {
            DirEnum.LEFT_DOWN => new(corner.X + sprite.Width, feet.Y + sprite.Height / 2 + 0.2f),
            DirEnum.LEFT or DirEnum.LEFT_UP => new(corner.X + sprite.Width, middle),
            DirEnum.RIGHT_UP or DirEnum.RIGHT => new(corner.X, middle),
            DirEnum.RIGHT_DOWN => new(corner.X, feet.Y + sprite.Height / 2 + 0.2f),
            _ => new(feet.X, middle + 0.1f),
        };
    }

    private Vector2 WingCorrection(long imageId)
    {
        var tables = Common.m_Configs;
        if ((tables.GetFixWingByID(imageId * 1000 + m_UseWingId) ?? tables.GetFixWingByID(m_UseWingId)) is not { } row)
            return default;
        Vector2 For(ActionEnum action) =>
            row.fixWingPos.Find(fix => fix.dir == (int)Dir && fix.action == (int)action) is { } fix ? new(fix.x, fix.y) : default;
        return For(ActionEnum.STAND) + ((ActionEnum)m_Role.roleAttr.action == ActionEnum.WALK ? For(ActionEnum.WALK) : default);
    }

    /// <summary>How far a maker who tries wings on all bodies has moved this one.</summary>
    private partial Vector2 TriedCorrection();
}
