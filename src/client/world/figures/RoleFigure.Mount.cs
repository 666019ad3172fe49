namespace Client;

// The body alone, or on a mount: then the mount is the body, and its rider a picture of his own.
public abstract partial class RoleFigure
{
    private static int _bodies;

    public static RideDefine? GetRidData(long rideImageId) =>
        rideImageId < 1 ? null : Common.m_Configs.GetRideByID((int)rideImageId) is { ID: not 0 } row ? row : null;

    /// <summary>Makes the pictures of a figure that has none yet.</summary>
    internal void NewBody(long imageId, long ride)
    {
        var row = GetRidData(ride);
        var rider = row == null ? null : NewRider(imageId, row);
        NewOneRoleShowImageInfo(
            m_RideRoleSpriteRender, row == null ? imageId : ride, m_Role.isRepeat, RoleImageType.ROLE, m_Role.roleAttr.dir,
            m_Role.roleAttr.action, false, m_RideFrontImageGo,
            m_Role.isMainRole, ride > 0 && row == null ? null : m_RideFrontSpriteRender, m_RideBackSpriteRender, -1,
            m_BoxCollider2D, row != null, rider).m_RoleFrameIndex = 17 * _bodies++;   // or all would blink at once
        m_RideFrontImageGo.Active = row != null;
        m_refreshPos = true;
    }

    /// <summary>Mounts, dismounts or changes the picture; an unknown mount leaves the figure as it is.</summary>
    internal void ChangeBody(long imageId, long ride)
    {
        ClearRideSprites();
        if (GetRoleShowImageByType(RoleImageType.ROLE) is not { } body)
            return;
        body.m_RoleImageNextPlay = 0;
        resetWingPos();
        var rider = GetRoleShowImageByType(RoleImageType.RIDE);
        var row = GetRidData(ride);
        if (ride < 1)
        {
            RemoveShowImageInfo(RoleImageType.RIDE);
            body.m_RideRoleShow = null;
            body.m_IsBaseRidePet = false;
            body.m_IsMainRole = m_Role.isMainRole;
            body.m_SpriteRenderer.Masked = MaskMode.None;
            body.ChangeImage(imageId);
        }
        else if (row == null)
            return;
        else if (rider == null)
        {
            body.m_RideRoleShow = NewRider(imageId, row);
            body.m_IsBaseRidePet = true;
            body.m_IsMainRole = false;
            body.m_SpriteMaskRender ??= m_RideFrontSpriteRender;
            body.ChangeImage(ride);
            body.m_SpriteRenderer.Sprite = null;                           // the rider himself is seen until the mount is
        }
        else
        {
            body.ChangeImage(ride);
            rider.ChangeRideAction((ActionEnum)row.rideType.type);
            rider.ChangeImage(RoleLogic.GetSpecilRideImage(imageId, row));
        }

        m_RideFrontImageGo.Active = ride > 0;
    }

    private RoleShowImageInfo NewRider(long imageId, RideDefine row) => NewOneRoleShowImageInfo(
        m_RideBackSpriteRender, RoleLogic.GetSpecilRideImage(imageId, row), true, RoleImageType.RIDE, m_Role.roleAttr.dir,
        m_Role.roleAttr.action, false, m_RideRoleImageGo,
        false, m_RideFrontSpriteRender, m_RideBackSpriteRender, (long)row.rideType.type);
}
