namespace Client;

// Bodies, auras, titles and trails as the record names them.
public partial class RoleNormalEvent
{
    private Node? m_roleNewTile;
    private float m_roleTileOffsetX = 0, m_roleTileOffsetY = 0;

    public void InitRoleImageArgs()
    {
        if (!isHideRoleImage())
            NewBody(m_Role.roleAttr.imageId, m_Role.roleAttr.ridePetImage);
    }

    public void ChangeImage()
    {
        var role = m_Role.roleAttr;
        if (isHideRoleImage() || role.imageId == m_RoleImageId && role.ridePetImage == m_RoleRideImageId)
            return;
        SetAllSpriteActive(false);
        m_isShowAll = false;
        (m_RoleImageId, m_RoleRideImageId) = (role.imageId, role.ridePetImage);
        ChangeBody(role.imageId, role.ridePetImage);
        resetHeadPos();
    }

    public void ResetRoleImageIdData() => m_RoleImageId = m_RoleRideImageId = 0;

    public void ChangeLevel() { }
    public void ChangeArua(int layer, bool reFresh) { }
    public void ChangeItemArua(bool reFresh) { }
    public void ChangeItemAruaA(bool reFresh) { }
    public void changeBornArua(int layer, bool reFresh) { }
    public void ChangeWing(bool reFresh) { }
    public void ChangeTile(bool reFresh) { }
    public void ChangeTrail(bool reFresh) { }
    public void ChangeLightEffect(bool reFresh) { }
    public void ClearNewArua() { }
    public void ClearItemArua() { }
    public void ClearItemAruaA() { }

    /// <summary>Draw orders of the auras' particles, which stay between the body and what lies before it.</summary>
    private void SetOrderArua() { }

    /// <summary>Takes every look off.</summary>
    private void UnLoadLooks() { }

    /// <summary>Effects that don't wait while the figure is out of sight.</summary>
    private void HideLooks() { }
}
