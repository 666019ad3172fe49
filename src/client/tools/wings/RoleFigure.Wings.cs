/*
 * Takes the correction for a figure from WingTool, by its role attributes.
 */
namespace Client;

public partial class RoleFigure
{
    private partial Vector2 TriedCorrection() => WingTool.ExtraOf(m_Role.roleAttr);
}
