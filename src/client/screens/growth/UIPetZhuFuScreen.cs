/*
 * Shows four values of one pet together with what its blessings add to them, and one gem cell per
 * blessing place. Open hands InitScreen to the blessing and ownership subscriptions and also runs
 * it once, so it must stay repeatable.
 */
namespace Client;

public record UIPetZhuFuScreenParameter(PetInfo pet, Role role) : PetParameter(pet, role);

public class UIPetZhuFuCtrl : UICtrlBase
{
    public Label txtHp, txtAtc, txtDef, txtAig;
    public List<CommonPetGemCtrl> gemCtrls = [];
}

/// <summary>The blessings of a pet, one of each element, and what they add to it.</summary>
public class UIPetZhuFuScreen() : Screen<UIPetZhuFuCtrl, UIPetZhuFuScreenParameter>(UIConst.UIPetZhuFu)
{
    protected override void Open()
    {
        if (m_Param == null)
            return;
        PetBlessings.Bind(Now, () => (m_Param.pet, m_Param.role), InitScreen);
        Now.OnOwned(InitScreen);
        InitScreen();
    }

    private void InitScreen()
    {
        var (pet, role) = (m_Param!.pet, m_Param.role);
        var values = new PetValues(pet);
        var (now, added) = (values.Current.All, values.Blessed.All);
        // The order must match that of Current.All and Blessed.All, because the loop pairs label i
        // with now[i] and added[i].
        Label[] lines = [m_Ctrl.txtHp, m_Ctrl.txtAtc, m_Ctrl.txtDef, m_Ctrl.txtAig];
        for (var i = 0; i < lines.Length; i++)
            lines[i].Text = PetValues.WithAdded(i, now[i], added[i]);
        for (var i = 0; i < m_Ctrl.gemCtrls.Count; i++)
            m_Ctrl.gemCtrls[i].Use<CommonPetGemScreen>(new CommonPetGemScreenParameter(pet, i, role));
    }
}
