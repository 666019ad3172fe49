namespace Client;

public record UIPetGemScreenParameter(PetInfo pet, Role role) : RoleParameter(role);

public class UIPetGemCtrl : UICtrlBase
{
    public Label txtHp, txtAtc, txtDef, txtAig;
    public List<CommonPetGemCtrl> gemCtrls = [];
}

/// <summary>The blessings of a pet, one of each element, and what they add to it. It stays as it was when it was opened.</summary>
public class UIPetGemScreen() : Screen<UIPetGemCtrl, UIPetGemScreenParameter>(UIConst.UIPetGem)
{
    protected override void Open()
    {
        if (m_Param is not { pet: var pet, role: var role })
            return;
        if (PetValues.WornBy(pet) is { } blessings)
        {
            var (now, added) = (new PetValues(pet).Current.All, PetFour.Of(blessings).All);
            Label[] lines = [m_Ctrl.txtHp, m_Ctrl.txtAtc, m_Ctrl.txtDef, m_Ctrl.txtAig];
            for (var i = 0; i < lines.Length; i++)
                lines[i].Text = PetValues.WithAdded(i, now[i], added[i]);
        }

        for (var i = 0; i < m_Ctrl.gemCtrls.Count; i++)
            m_Ctrl.gemCtrls[i].Use<CommonPetGemScreen>(new CommonPetGemScreenParameter(pet, i, role));
    }
}
