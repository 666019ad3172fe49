/*
 * Brings a figure's looks in line with the ids in m_Role.roleAttr. The Change methods compare a
 * wanted id with the one last worn, and where they differ, or where reFresh is true, take the old
 * look off and build the new one. The worn ids are the shared memory behind this, so a look
 * removed without resetting its id comes back only through a forced refresh. HideLooks and
 * ShowLooksAgain rely on that memory while the figure is out of sight, whereas UnLoadLooks wipes
 * it. Draw orders are set again after auras and wings change.
 */
namespace Client;

// Bodies, auras, titles and trails as the record names them.
public partial class RoleNormalEvent
{
    private const long LevelUp = 160005;

    /// <summary>
    /// Holds a title made from a row's animaName, which goes back through RoleTileMgr; titles made
    /// from an animaId are kept in m_roleTile instead.
    /// </summary>
    private Node? m_roleNewTile;
    private float m_roleTileOffsetX, m_roleTileOffsetY;
    private long m_UseItemAruaId, m_UseItemAruaIdA;

    public void InitRoleImageArgs()
    {
        if (!isHideRoleImage())
            NewBody(m_Role.roleAttr.imageId, m_Role.roleAttr.ridePetImage);
    }

    public void ChangeImage()
    {
        var role = m_Role.roleAttr;
        // && binds tighter than ||, so a visible figure is left alone only if body and ride both
        // match: going from (5, 0) to (5, 7) rebuilds it.
        if (isHideRoleImage() || role.imageId == m_RoleImageId && role.ridePetImage == m_RoleRideImageId)
            return;
        SetAllSpriteActive(false);
        // Clears m_isShowAll, without which ShowImageInfo would not switch the sprites hidden
        // above on again once the new ones have loaded.
        HideUntilLoaded();
        (m_RoleImageId, m_RoleRideImageId) = (role.imageId, role.ridePetImage);
        ChangeBody(role.imageId, role.ridePetImage);
        resetHeadPos();
    }

    /// <summary>
    /// With zeros stored, the next ChangeImage rebuilds even an unchanged body, unless the record
    /// itself holds 0 for both ids.
    /// </summary>
    public void ResetRoleImageIdData() => m_RoleImageId = m_RoleRideImageId = 0;

    public void ChangeArua(int layer, bool reFresh)
    {
        var arua = m_Role.roleAttr.useAruaId;
        if (isHideRoleImage() || !reFresh && arua == m_UseAruaId)
            return;
        ClearNewArua();
        ClearAruaImages();
        // An id of 0 or one without a row gets no images, so after the two clears above the figure
        // is left without them.
        if (arua > 0 && Common.m_Configs?.GetAruaByID(arua, null) is { } row)
            NewAruaImages(row);
        NewAruaParts(AruaKind.Own, arua, ERenderLayer.Role);
        SetOrderLayer();
        // Stored even if no row was found, so an unknown id is not looked up again on each
        // unforced call.
        m_UseAruaId = arua;
    }

    public void SetNpcArua(int useAruaId)
    {
        // Matches just an NPC whose record has no aura yet. The first aura given therefore stays:
        // after SetNpcArua(12), a call with 15 changes nothing.
        if (m_Role.roleAttr is not { roleType: (long)RoleType.NPC, useAruaId: < 1 } npc)
            return;
        npc.useAruaId = useAruaId;
        ChangeArua((int)ERenderLayer.Role, false);
    }

    /// <summary>
    /// The worn id goes in by ref, so one routine serves both item auras while each keeps its own
    /// memory and its own kind of parts.
    /// </summary>
    public void ChangeItemArua(bool reFresh) => ChangeItem(AruaKind.Item, m_Role.roleAttr.itemAruaUseId, ref m_UseItemAruaId, reFresh);
    public void ChangeItemAruaA(bool reFresh) => ChangeItem(AruaKind.ItemA, m_Role.roleAttr.itemAruaUseIdA, ref m_UseItemAruaIdA, reFresh);

    /// <summary>
    /// The three clears leave the worn id as it is; to put the same aura back, call the matching
    /// Change method with reFresh true.
    /// </summary>
    public void ClearNewArua() => ClearAruaParts(AruaKind.Own);
    public void ClearItemArua() => ClearAruaParts(AruaKind.Item);
    public void ClearItemAruaA() => ClearAruaParts(AruaKind.ItemA);

    public void changeBornArua(int layer, bool reFresh)
    {
        if (isHideRoleImage())
            return;
        ChangeImageArua(m_Role.roleAttr.imageId, m_Role.roleAttr.ridePetImage, reFresh);
    }

    public void ChangeWing(bool reFresh)
    {
        var wing = m_Role.roleAttr.useWingId;
        if (isHideRoleImage() || !reFresh && wing == m_UseWingId)
            return;
        ChangeWingImage(wing);
        SetOrderWing();
    }

    public RoleShowImageInfo? GetWingSpriteInfo() => GetRoleShowImageByType(RoleImageType.WING);

    public void ChangeTile(bool reFresh)
    {
        // Checked before the id comparison, so the player's setting wins over reFresh too.
        if (LocalStore.GetIntValue(LocalName.NoTile) == 1)
        {
            GiveBackTitle();
            return;
        }

        var title = m_Role.roleAttr.useTileId;
        if (isHideRoleImage() || !reFresh && title == m_useTileId)
            return;
        if (title < 1)
        {
            (m_roleTileOffsetX, m_roleTileOffsetY) = (0, 0);
            GiveBackTitle();
        }
        else if (Common.m_Configs?.GetTileByID(title, null) is { } row)
            ShowTitle(row);
        m_useTileId = title;
    }

    public void ChangeTrail(bool reFresh)
    {
        if (!isHideRoleImage())
            ChangeTrailEffect(m_Role.roleAttr.useTrailId, ERenderLayer.Role, reFresh, isInBattle: false);
    }

    public void ChangeLightEffect(bool reFresh)
    {
        // Unlike the other looks, light is not held back by isHideRoleImage.
        if (reFresh || m_Role.roleAttr.lightEffectId != m_useLightEffectId)
            ChangeLight(m_Role.roleAttr.lightEffectId, ERenderLayer.Role);
    }

    /// <summary>A ring of light when the level rises.</summary>
    public void ChangeLevel()
    {
        // Tests for a difference, not a rise. GetRoleName also writes m_level when it rebuilds a
        // plate, so call this before a forced name refresh or the ring is skipped.
        if (m_Role.roleAttr.level == m_level)
            return;
        NewOneRoleShowImageInfo(m_BackEffectSpriteRender, LevelUp, false, RoleImageType.NORMAL, (long)DirEnum.DOWN, (long)ActionEnum.ATTACK, true, m_BackEffectGo);
        m_level = m_Role.roleAttr.level;
    }

    private void ChangeItem(AruaKind kind, long arua, ref long worn, bool reFresh)
    {
        if (isHideRoleImage() || !reFresh && arua == worn)
            return;
        ClearAruaParts(kind);
        NewAruaParts(kind, arua, ERenderLayer.Role);
        SetOrderLayer();
        worn = arua;
    }

    private void ShowTitle(TileDefine row)
    {
        // An animaId wins over an animaName; an animaId of 12 asks for the effect "RoleTile_12".
        if (row.animaId > 0)
        {
            (m_roleTileOffsetX, m_roleTileOffsetY) = (row.offsetX, row.offsetY);
            ClearTitle();
            m_roleTile = BattleEffectMgr.Instance.ShowRoleTile($"RoleTile_{row.animaId}", default, -1, m_Tile, ERenderLayer.Role, default);
        }
        else if (row.animaName is { Length: > 0 } name)
            m_roleNewTile = RoleTileMgr.Instance.InitNewTile(Node, name, m_Role.roleAttr.rid);
        resetHeadPos();
        // Makes ShowImageImpl place a one-picture figure again on its next step, together with
        // what hangs on it.
        m_refreshPos = true;
    }

    private void GiveBackTitle()
    {
        ClearTitle();
        if (m_roleNewTile != null)
            RoleTileMgr.Instance.ClearNewTile(Node, m_roleNewTile);
        // Forgotten once handed back, so a second call can't return the same node twice.
        m_roleNewTile = null;
    }

    /// <summary>Draw orders of the auras' particles, which stay between the body and what lies before it.</summary>
    private void SetOrderArua()
    {
        // Own auras lie lowest and ItemA highest: a BodyOrder of 100 gives 107, 109 and 110.
        OrderAruaParts(AruaKind.Own, -2, BodyOrder + 7);
        OrderAruaParts(AruaKind.Item, -1, BodyOrder + 9);
        OrderAruaParts(AruaKind.ItemA, 0, BodyOrder + 10);
    }

    /// <summary>Takes every look off.</summary>
    private void UnLoadLooks()
    {
        HideLooks();
        // Zeroed so that the next unforced Change call sees a difference and builds the look
        // again. ShowLooksAgain also finds nothing to restore after this.
        m_useTileId = m_UseAruaId = m_UseItemAruaId = m_UseItemAruaIdA = m_UseWingId = m_UseBornAruaId = m_useTrailId = m_useLightEffectId = 0;
        Common.HideRoleTrailEffect(Node);
    }

    /// <summary>Effects that don't wait while the figure is out of sight.</summary>
    private void HideLooks()
    {
        ClearLight();
        ClearTitle();
    }

    private void ShowLooksAgain()
    {
        // An id above 0 tells that the look was worn before hiding. The refresh is forced because
        // the id still equals the record, and the guard would otherwise return early.
        if (m_useTileId > 0)
            ChangeTile(true);
        if (m_useLightEffectId > 0)
            ChangeLightEffect(true);
    }
}
