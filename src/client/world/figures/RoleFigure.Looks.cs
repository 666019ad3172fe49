/*
 * Shows picture auras, the aura that comes with a mount or body, and wings, as looping pictures on
 * their own renderers. Loop switches a renderer on and registers its picture; removal takes both
 * steps back, dropping the record and hiding the renderer. The ids of the born aura and the wing
 * are remembered.
 */
namespace Client;

// Looks that are drawn the same way everywhere.
public abstract partial class RoleFigure
{
    /// <summary>Shows the pictures of an aura behind the figure and before it.</summary>
    internal void NewAruaImages(AruaDefine row, bool isBehind = true)
    {
        // Without isBehind the back picture is left untouched, neither shown nor cleared.
        if (isBehind)
            Loop(m_AruaEffectSpriteRender, row.imageId, RoleImageType.ARUA, m_AruaEffectGo);
        Loop(m_AruaEffectSpriteRender1, row.frontImageId, RoleImageType.FRONTARUA, m_AruaEffectGo1);
    }

    internal void ClearAruaImages()
    {
        RemoveShowImageInfo(RoleImageType.ARUA);
        RemoveShowImageInfo(RoleImageType.FRONTARUA);
        m_AruaEffectSpriteRender.SetActiveEx(false);
        m_AruaEffectSpriteRender1.SetActiveEx(false);
    }

    /// <summary>The aura that belongs to a mount or body.</summary>
    internal void ChangeImageArua(long imageId, long ride, bool reFresh)
    {
        // The mount's row wins; the body's counts only if the mount has none.
        var row = Common.m_Configs.GetImageEffectByID(ride) ?? Common.m_Configs.GetImageEffectByID(imageId);
        if (row is { bornEffectId: > 0 } && row.bornEffectId == m_UseBornAruaId && !reFresh)
            return;

        RemoveShowImageInfo(RoleImageType.BORNARUA);
        RemoveShowImageInfo(RoleImageType.BORNFRONTARUA);
        m_BornAruaEffectSpriteRender.SetActiveEx(false);
        m_BornAruaEffectSpriteRender1.SetActiveEx(false);
        // No row or a negative id becomes 0, meaning no aura. The id is stored before its aura is
        // looked up, so one without a row is not tried again until reFresh or a change.
        m_UseBornAruaId = Math.Max(0, row?.bornEffectId ?? 0);
        if (m_UseBornAruaId == 0 || Common.m_Configs.GetAruaByID(m_UseBornAruaId) is not { } arua)
            return;
        Loop(m_BornAruaEffectSpriteRender, arua.imageId, RoleImageType.BORNARUA, m_BornAruaEffectSpriteRender.Node);
        Loop(m_BornAruaEffectSpriteRender1, arua.frontImageId, RoleImageType.BORNFRONTARUA, m_BornAruaEffectSpriteRender1.Node);
    }

    internal void ChangeWingImage(long wing)
    {
        RemoveShowImageInfo(RoleImageType.WING);
        m_WingSpriteRender.SetActiveEx(false);
        m_UseWingId = wing;
        resetWingPos();
        if (wing > 0 && Common.m_Configs.GetWingByID(wing) is { } row)
            Loop(m_WingSpriteRender, row.imageId, RoleImageType.WING, m_WingSpriteRender.Node, m_Role.roleAttr.dir);
    }

    /// <summary>
    /// Pictures run as a repeated ATTACK action, facing down unless a direction is given, as for
    /// wings. An id of 0 or less returns before the renderer is switched on, so an aura may have
    /// just one side.
    /// </summary>
    private void Loop(SpriteView render, long imageId, RoleImageType type, Node go, long dir = (long)DirEnum.DOWN)
    {
        if (imageId <= 0)
            return;
        render.SetActiveEx(true);
        NewOneRoleShowImageInfo(render, imageId, true, type, dir, (long)ActionEnum.ATTACK, false, go);
    }
}
