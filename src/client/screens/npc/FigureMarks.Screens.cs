/*
 * Asks the screen named in the NPC's row whether something is due; no row or another name gives
 * false.
 */
namespace Client;

public partial class FigureMarks
{
    private partial bool HoldsGift() => Common.m_Configs.GetNpcByID(Record.rid)?.openUIName switch
    {
        nameof(UIWarOrderScreen) => UIWarOrderScreen.IsDue(Me.roleAttr),
        nameof(UIHuoDongScreen) => UIHuoDongScreen.IsDue(Me),
        _ => false,
    };
}
