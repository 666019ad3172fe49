namespace Client;

public record UIGrowthScreenParameter(PetInfo info, Node pos) : ScreenParameter;

public class UIGrowthCtrl : UICtrlBase { public List<Label> symbolTexts = []; public Node pos; }

/// <summary>How a pet may grow, and how far it has come, in a small panel beside whoever asked for it.</summary>
public abstract class GrowthPanel(string template) : Screen<UIGrowthCtrl, UIGrowthScreenParameter>(template)
{
    protected override void Open()
    {
        if (m_Param == null)
            return;
        if (m_Param.pos.Alive())
            m_Ctrl.pos.LocalPosition = m_Param.pos.LocalPosition;
        // The first text is a caption of the layout.
        PetTable.Write(m_Ctrl.symbolTexts[1..],
            [.. PetGrowthTexts.Ranges(m_Param.info).Select(PetGrowthTexts.Range), .. PetGrowthTexts.Arguments(m_Param.info)]);
    }
}

public class UIGrowthScreen() : GrowthPanel(UIConst.UIGrowth);
