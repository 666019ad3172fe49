/*
 * Lists the manors, each with the family that holds it and a button to its own window.
 * UIFamilyManorScreen.List fills the rows, and each cell draws itself from one
 * NewGuildManorListInfo.
 */
namespace Client;

public class UINpcManorLogCtrl : UICtrlBase { public ReuseLayout reuseLayout; }

/// <summary>Which family holds which manor.</summary>
public class UINpcManorLogScreen() : Screen<UINpcManorLogCtrl>(UIConst.UINpcManorLog, "uispr_uinpcmanorlog")
{
    protected override void Open()
    {
        UIFamilyManorScreen.List(Now, m_Ctrl.reuseLayout, typeof(UINpcManorLogItemScreen));
    }
}

public class UINpcManorLogItemCtrl : UISubCtrlBase
{
    public Image imgIcon;
    public Label txtName, txtFamly, txtVs, txtDd;
    [Optional] public Label? txtWkf;
    public ButtonBase btnLook;
}

public class UINpcManorLogItemScreen : Cell<UINpcManorLogItemCtrl, NewGuildManorListInfo>
{
    protected override void Fill()
    {
        UIFamilyTimeScreen.ShowManor(Row.manorId, m_Ctrl.imgIcon, m_Ctrl.txtName);
        m_Ctrl.txtFamly.Text = string.IsNullOrEmpty(Row.fmName) ? Text(TextId.Nobody) : StringUtil.TypedName(Row.fmName);
        // The mode is the number on each side: 5 reads 5V5.
        m_Ctrl.txtVs.Text = $"{Row.mode}V{Row.mode}";
        Now.On(m_Ctrl.btnLook.Clicked, () => GameUIManager.Instance.OpenUI<UIFamilyTimeScreen>(new UIFamilyTimeScreenParameter(Row), true));
        // Without the optional label there is no second view to switch to, and the texts above
        // stay as they are.
        if (m_Ctrl.txtWkf == null)
            return;

        // Family and mode are shown only for a manor that is fought for; otherwise txtWkf and
        // txtDd take their place.
        var isFoughtFor = UIFamilyTimeScreen.FightsFor(Row.manorId).Any();
        m_Ctrl.txtFamly.SetActiveEx(isFoughtFor);
        m_Ctrl.txtVs.SetActiveEx(isFoughtFor);
        m_Ctrl.txtWkf.SetActiveEx(!isFoughtFor);
        m_Ctrl.txtDd.SetActiveEx(!isFoughtFor);
    }
}
