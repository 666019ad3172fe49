namespace Client;

public partial class FigureMarks
{
    private partial bool HoldsGift() =>
        Common.m_Configs.GetNpcByID(Record.rid)?.openUIName == nameof(UIWarOrderScreen) && UIWarOrderScreen.IsDue(Me.roleAttr);
}
