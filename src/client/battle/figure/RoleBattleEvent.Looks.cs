namespace Client;

// The fighter's record, and how the figure looks by it.
public partial class RoleBattleEvent
{
    private const int HighestOrder = 9000;

    private BattleRoleInfo? _cached;

    /// <summary>What the server says of a fighter counts when the turn has been shown; only a new picture shows at once.</summary>
    public void CacheRoleInfo(BattleRoleInfo info)
    {
        _cached = info;
        if (info.roleAttr is not { imageId: > 0 } attr || attr.imageId == m_Role.roleAttr.imageId)
            return;
        m_Role.roleAttr.imageId = attr.imageId;
        ChangeImage();
    }

    public void UpdateCacheRoleInfo()
    {
        if (_cached is not { } info || m_Role == null)
            return;
        _cached = null;
        if (info.roleAttr is { } from)
            CopyValues(from, m_Role.roleAttr);
        if (info.roleSkills != null)
            m_Role.roleAttr.skills = info.roleSkills;
        if (info.skillRoleUseTimesInfo != null)
            m_Role.skillRoleUseTimesInfo = info.skillRoleUseTimesInfo;
        if (info.HasShieldAbsorb)
            RefreshShieldAbsorb((int)info.shieldAbsorb);
        if (info.rideAttr != null)
            m_Role.rideAttr = info.rideAttr;
        if (info.roleBuffs != null)
        {
            m_Role.buffInfos.Clear();
            _hasFreshBuffs = true;
        }

        BattleLogic.AddBuffs(m_Role, info);

        roleScreen?.UpdateScreen();
        RefreshRoleBuffInfo(false);
    }

    public void ChangeImage()
    {
        if (GetRoleShowImageByType(RoleImageType.ROLE) == null)
            NewBody(m_Role.roleAttr.imageId, Ride);
        else
            ChangeBody(m_Role.roleAttr.imageId, Ride);
        ChangeImageArua(m_Role.roleAttr.imageId, Ride, false);
        Calm();
    }

    public void FallHorse()
    {
        if (m_Role.roleAttr.rawImageId > 0)
            m_Role.roleAttr.imageId = m_Role.roleAttr.rawImageId;
        m_Role.roleAttr.ridePetImage = 0;
        m_Role.rideAttr = null;
        ChangeImage();
        roleScreen?.SetBaseInfo(true);
    }

    public void ChangeLightEffect() => ChangeLight(m_Role.roleAttr.lightEffectId, ERenderLayer.Role);

    public void ChangeWing() => hideWing(LocalStore.GetIntValue("BattleWingFlg") != 1);

    public void hideWing(bool hide)
    {
        ChangeWingImage(hide ? 0 : m_Role.roleAttr.useWingId);
        SetOrderWing();
    }

    public void SetOrderLayer(int add, int x, int y)
    {
        if ((add, x, y) == default)
            (x, y) = ((int)m_curPos.X, (int)m_curPos.Y);
        m_SortingGroup.SortOrder = Singleton<MapLogic>.Instance.GetSortingOrder(x, y) + add;
    }

    public void SetHighestOrderLayer1() => m_SortingGroup.SortOrder = HighestOrder;

    /// <summary>The picture of the mount. Some records name the picture of mount and rider together: its mount is looked up.</summary>
    private long Ride
    {
        get
        {
            var ride = m_Role.roleAttr.ridePetImage;
            return ride < 1 || GetRidData(ride) != null ? ride
                : Common.m_Configs?.Ride.Find(row => row.RiderImages.Contains((int)ride))?.ID ?? ride;
        }
    }

    private void ChangeLooks()
    {
        var role = m_Role.roleAttr;
        if (role.useAruaId > 0 && Common.m_Configs?.GetAruaByID(role.useAruaId, null) is { } row)
            NewAruaImages(row);
        NewAruaParts(AruaKind.Own, role.useAruaId, ERenderLayer.Role);
        NewAruaParts(AruaKind.Item, role.itemAruaUseId, ERenderLayer.Role);
        NewAruaParts(AruaKind.ItemA, role.itemAruaUseIdA, ERenderLayer.Role);
        OrderAruaParts(AruaKind.Own, -2, BodyOrder + 7);
        OrderAruaParts(AruaKind.Item, -1, BodyOrder + 9);
        OrderAruaParts(AruaKind.ItemA, 0, BodyOrder + 10);
        ChangeImageArua(role.imageId, Ride, true);
        ChangeWing();
        ChangeTrailEffect(role.useTrailId, ERenderLayer.Role, true, isInBattle: true);
        ChangeLightEffect();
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

    private static void CopyValues(RoleAttr from, RoleAttr to)
    {
        if (from.HasHp)
            to.hp = from.hp;
        if (from.HasHpMax)
            to.hpMax = from.hpMax;
        if (from.HasMp)
            to.mp = from.mp;
        if (from.HasMpMax)
            to.mpMax = from.mpMax;
        if (from.HasSp)
            to.sp = from.sp;
        if (from.HasSpMax)
            to.spMax = from.spMax;
        if (from.HasIsRemoteWeapon)
            to.isRemoteWeapon = from.isRemoteWeapon;
        if (from.HasSkillLimitInfo)
            to.skillLimitInfo = from.skillLimitInfo;
        if (from.skills != null)
            to.skills = from.skills;
    }
}
