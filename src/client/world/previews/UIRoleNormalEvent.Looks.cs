/*
 * Brings the parts of a figure into line with m_Role.roleAttr, which the caller must have changed
 * beforehand. Body, auras, wing, title and light are compared with the ids last shown, which are
 * kept in fields, and are renewed when these differ or, where a method takes reFresh, when it is
 * set. A new body or title also sets m_refreshPos, upon which the drawing places the texts again.
 * SetOrderLayer and SetOrderWing settle which part covers which, and so follow a change of parts.
 */
namespace Client;

// Bodies, auras, wings, titles and lights as the record names them. Windows change the record and then call what has changed.
public partial class UIRoleNormalEvent
{
    /// <summary>
    /// The index of a row in RoleDefine.m_RoleImageIdList picks the name, so the order must match
    /// that list and no row may lack a name.
    /// </summary>
    private static readonly string[] _characters =
        ["douding", "saiyaren", "bianzinan", "kuge", "xiongp", "panzi", "doudingnv", "xiongpinv", "maozinv",
            "duanfajianv", "shotaonv", "lamei"];

    public void ChangeImage()
    {
        // The pair is compared after Bodies has resolved it, since a mount and character with a
        // joint picture count as one body without a mount.
        var now = Bodies(m_Role.roleAttr);
        if (now == (m_RoleImageId, m_RoleRidePetImageId))
            return;
        (m_RoleImageId, m_RoleRidePetImageId) = now;
        if (GetRoleShowImageByType(RoleImageType.ROLE) == null && m_RoleImageId > 0)
            NewBody(m_RoleImageId, m_RoleRidePetImageId);
        else
            ChangeBody(m_RoleImageId, m_RoleRidePetImageId);
        changeBornArua("Role", false);
        // The height of the old body no longer holds. It stays -1 until PlaceTexts has measured
        // the new one, which m_refreshPos requests without waiting for frame 0.
        m_roleHight = -1;
        m_refreshPos = true;
    }

    public void ChangeArua(string layerName, bool reFresh, ERenderLayer layer)
    {
        var role = m_Role.roleAttr;
        // The three auras are renewed together, so a change in one of them is enough to go on.
        if (!reFresh && (role.useAruaId, role.itemAruaUseId, role.itemAruaUseIdA) == (m_UseAruaId, m_itemAruaUseId, m_itemAruaUseIdA))
            return;

        foreach (var kind in Enum.GetValues<AruaKind>())
            ClearAruaParts(kind);
        var isWorn = m_AruaGo != null || GetRoleShowImageByType(RoleImageType.ARUA) != null
            || GetRoleShowImageByType(RoleImageType.FRONTARUA) != null;
        if (isWorn && Common.m_Configs.GetAruaByID(m_UseAruaId) == null)
            return;
        ReleaseParticle();
        ClearAruaImages();

        if (role.useAruaId > 0 && Common.m_Configs.GetAruaByID(role.useAruaId) is { } row)
        {
            if (row.particleId > 0)
                ShowParticle(row.particleId, layerName);
            // The picture behind is asked for only if the row has no particle.
            NewAruaImages(row, isBehind: row.particleId <= 0);
        }

        NewAruaParts(AruaKind.Own, role.useAruaId, layer);
        NewAruaParts(AruaKind.Item, role.itemAruaUseId, layer);
        NewAruaParts(AruaKind.ItemA, role.itemAruaUseIdA, layer);
        // The order can be set only now that the new parts exist.
        SetOrderLayer();
        // Noted last, because the check and the clearing above still need the ids that were worn
        // until now.
        m_UseAruaId = role.useAruaId;
        m_itemAruaUseId = role.itemAruaUseId;
        m_itemAruaUseIdA = role.itemAruaUseIdA;
    }

    /// <summary>
    /// Passes the ids as the record has them, not the pair that Bodies makes of them.
    /// </summary>
    public void changeBornArua(string layer, bool reFresh) =>
        ChangeImageArua(m_Role.roleAttr.imageId, m_Role.roleAttr.ridePetImage, reFresh);

    public void ChangeWing(bool reFresh)
    {
        if (reFresh || m_Role.roleAttr.useWingId != m_UseWingId)
            ChangeWingImage(m_Role.roleAttr.useWingId);
        // The order is set again even if the wing stays the same.
        SetOrderWing();
    }

    public void ChangeDir()
    {
        if (GetRoleShowImageByType(RoleImageType.ROLE) is not { } body)
            return;
        body.ChangeDir(Dir);
        GetRoleShowImageByType(RoleImageType.RIDE)?.ChangeDir(Dir);
        GetRoleShowImageByType(RoleImageType.WING)?.ChangeDir(Dir);
        // Place and order of the wing depend on the direction, so they come after the pictures
        // have turned.
        resetWingPos();
        SetOrderWing();
    }

    public void ChangeAction() => ShowAction();

    public void ChangeTile(bool reFresh)
    {
        var title = m_Role.roleAttr.useTileId;
        if (title == m_useTileId && !reFresh)
            return;
        if (title < 1)
            GiveBackTitle();
        else if (Common.m_Configs.GetTileByID(title) is { animaName: { Length: > 0 } name })
        {
            m_roleNewTile = RoleTileMgr.Instance.InitNewTileForUI(Node, name, Node);
            // The new title has no place yet; PlaceTexts gives it one at the next drawing.
            m_refreshPos = true;
        }

        // Noted even if no row or picture was found, so the same id is not looked up again unless
        // reFresh is set.
        m_useTileId = title;
    }

    public void ChangeTrail(bool reFresh, ERenderLayer layer) =>
        ChangeTrailEffect(m_Role.roleAttr.useTrailId, layer, reFresh, isInBattle: false);

    public void ChangeLightEffect(bool reFresh, ERenderLayer layer)
    {
        if (reFresh || m_Role.roleAttr.lightEffectId != m_useLightEffectId)
            ChangeLight(m_Role.roleAttr.lightEffectId, layer);
    }

    public void SetOrderLayer()
    {
        // Both numbers rise from Own over Item to ItemA, so the kinds keep the same order among
        // themselves on either side.
        OrderAruaParts(AruaKind.Own, -10, 7);
        OrderAruaParts(AruaKind.Item, -1, 8);
        OrderAruaParts(AruaKind.ItemA, 0, 9);
        m_roleTile?.UpdateOrder(7);
        SetOrderWing();
    }

    /// <summary>Some mounts have one picture together with each character, which is then the whole body.</summary>
    public static long GetSpRide(long ride, long imageId) => GetRidData(ride)?.RiderImage(getRoleCharatorNo(imageId)) ?? 0;

    /// <summary>
    /// If several rows contain the id, the last one counts. An id in the first row gives "douding",
    /// and one in no row gives "none".
    /// </summary>
    public static string getRoleCharatorNo(long imageId) =>
        Array.FindLastIndex(RoleDefine.m_RoleImageIdList, row => row.Contains((int)imageId)) is >= 0 and var row
            ? _characters[row] : "none";

    /// <summary>
    /// If mount 30 and character 12 have the joint picture 5001, the result is 5001 and 0,
    /// otherwise 12 and 30.
    /// </summary>
    private static (long Image, long Ride) Bodies(RoleAttr role) =>
        GetSpRide(role.ridePetImage, role.imageId) is > 0 and var both ? (both, 0) : (role.imageId, role.ridePetImage);

    private void ShowParticle(long id, string layerName)
    {
        if (Common.m_GoManager.PopParticle(id) is not { } particle)
            return;
        (m_AruaGo, m_ParticleId) = (particle, id);
        Common.SetParent(particle, Node, resetPosition: true);
        particle.Layer = Layers.Index(layerName);
    }

    private void ReleaseParticle()
    {
        if (m_AruaGo != null)
            Common.m_GoManager.PushParticle(m_ParticleId, m_AruaGo, null, true);
        // With the field empty, a second release gives nothing back, and isWorn no longer counts
        // the particle.
        m_AruaGo = null;
    }

    private void GiveBackTitle()
    {
        // Only a title that is held is given back, and the field is emptied after it, so that
        // repeated calls do no harm.
        if (m_roleNewTile != null)
            RoleTileMgr.Instance.ClearNewTile(Node, m_roleNewTile);
        m_roleNewTile = null;
    }
}
