/*
 * Dresses the figure from its role record: body and mount, arua parts, wing, trail, light and
 * shield. ChangeLooks puts on the extras and ClearLooks takes them off, while ChangeImage makes or
 * swaps the body with its mount. FallHorse edits the record first and then goes through
 * ChangeImage, since the pictures are chosen from the record. The order of drawing follows the
 * tile the figure counts as being on.
 */
namespace Client;

// How the figure looks by the fighter's record.
public partial class RoleBattleEvent
{
    private const int HighestOrder = 9000;

    public void ChangeImage()
    {
        // The first call has no body picture yet and makes one; later calls change the one there
        // is.
        if (GetRoleShowImageByType(RoleImageType.ROLE) == null)
            NewBody(m_Role.roleAttr.imageId, Ride);
        else
            ChangeBody(m_Role.roleAttr.imageId, Ride);
        ChangeImageArua(m_Role.roleAttr.imageId, Ride, false);
        States.Calm();
    }

    public void FallHorse()
    {
        // All this must be set before ChangeImage, which reads imageId and, through Ride,
        // ridePetImage. A rawImageId of 0 leaves the present picture.
        if (m_Role.roleAttr.rawImageId > 0)
            m_Role.roleAttr.imageId = m_Role.roleAttr.rawImageId;
        m_Role.roleAttr.ridePetImage = 0;
        m_Role.rideAttr = null;
        ChangeImage();
        Plate.Screen?.SetBaseInfo(BattleSeqEvent.Instance.IsPlayOver);         // as of all others while a turn is played
    }

    public void ChangeLightEffect() => ChangeLight(m_Role.roleAttr.lightEffectId, ERenderLayer.Role);

    public void ChangeWing() => hideWing(LocalStore.GetIntValue("BattleWingFlg") != 1);

    public void hideWing(bool hide)
    {
        // Picture 0 stands for no wing; the record keeps useWingId, so the wing can be shown
        // again.
        ChangeWingImage(hide ? 0 : m_Role.roleAttr.useWingId);
        SetOrderWing();
    }

    public void SetOrderLayer(int add, int x, int y)
    {
        // Three zeros mean the figure's own tile. With add 5 and x and y 0 the tuple is no longer
        // default, and tile (0, 0) is taken literally.
        if ((add, x, y) == default)
            (x, y) = ((int)Moves.At.X, (int)Moves.At.Y);
        m_SortingGroup.SortOrder = Singleton<MapLogic>.Instance.GetSortingOrder(x, y) + add;
    }

    public void SetHighestOrderLayer1() => m_SortingGroup.SortOrder = HighestOrder;

    /// <summary>The picture of the mount. Some records name the picture of mount and rider together: its mount is looked up.</summary>
    private long Ride
    {
        get
        {
            var ride = m_Role.roleAttr.ridePetImage;
            // Below 1 there is no mount to look up. A number that has neither mount data nor a row
            // listing it comes back unchanged.
            return ride < 1 || GetRidData(ride) != null
                ? ride
                : Common.m_Configs.Ride.Find(row => row.RiderImages.Contains((int)ride))?.ID ?? ride;
        }
    }

    private void ChangeLooks()
    {
        var role = m_Role.roleAttr;
        if (role.useAruaId > 0 && Common.m_Configs.GetAruaByID(role.useAruaId) is { } row)
            NewAruaImages(row);
        NewAruaParts(AruaKind.Own, role.useAruaId, ERenderLayer.Role);
        NewAruaParts(AruaKind.Item, role.itemAruaUseId, ERenderLayer.Role);
        NewAruaParts(AruaKind.ItemA, role.itemAruaUseIdA, ERenderLayer.Role);
        // Each kind gets its own step, rising from Own through Item to ItemA, so that no two share
        // an order.
        OrderAruaParts(AruaKind.Own, -2, BodyOrder + 7);
        OrderAruaParts(AruaKind.Item, -1, BodyOrder + 9);
        OrderAruaParts(AruaKind.ItemA, 0, BodyOrder + 10);
        ChangeImageArua(role.imageId, Ride, true);
        ChangeWing();
        ChangeTrailEffect(role.useTrailId, ERenderLayer.Role, true, isInBattle: true);
        ChangeLightEffect();
        // The value is already in the record; the call is made for the picture it shows.
        if (m_Role.shieldAbsorb > 0)
            RefreshShieldAbsorb((int)m_Role.shieldAbsorb);
    }

    private void ClearLooks()
    {
        foreach (var kind in Enum.GetValues<AruaKind>())
            ClearAruaParts(kind);
        ClearLight();
        Common.HideRoleTrailEffect(Node);
        m_UseAruaId = m_UseBornAruaId = m_UseWingId = m_useTrailId = m_useLightEffectId = 0;
        m_AruaEffectSpriteRender.SetActiveEx(false);
        m_AruaEffectSpriteRender1.SetActiveEx(false);
    }
}
