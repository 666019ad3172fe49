/*
 * Draws two panels for one role: life, mana and elements in the first; attack, defence, agility
 * and resistances in the second. Each keeps its own PendingPoints, fed by OnJD messages that carry
 * a number of points and a type, and draws again after each message so that the gain stands beside
 * the confirmed value. SetRole has to come before the first such message, because drawing reads
 * the shown role.
 */
namespace Client;

public class UIRoleNewBaseInfoCtrl : RoleBarsCtrl { public ButtonBase btnReset; }

/// <summary>Life, mana and elements of a role, with the life that points would add.</summary>
public class UIRoleNewBaseInfoScreen : Page<UIRoleNewBaseInfoCtrl>
{
    private readonly PendingPoints _pending = new();

    protected override void Open()
    {
        Now.OnShown(EventManager.OnRoleInfo, InitBase);
        Now.On(EventManager.OnJD, (value, type) =>
        {
            // Hear comes before InitBase, which draws from what _pending holds; the other way
            // round the panel would lag one message behind.
            _pending.Hear(value, type);
            InitBase();
        });
        Now.Opens<UIResetElementScreen>(m_Ctrl.btnReset, () => new UIResetElementScreenParameter(Shown));
    }

    public void SetRole(Role shown)
    {
        Shown = shown;
        InitBase();
    }

    private void InitBase() => m_Ctrl.Show(Shown.roleAttr, _pending.Life);
}

public class UIRoleNewBaseShuXingCtrl : UISubCtrlBase
{
    public Label txtDef, txtAtk, txtAgile;
    public Label txtDrunkResist, txtPoisonResist, txtStoneResist, txtSleepResist, txtChaosResist, txtParalysisResist;
    public ButtonBase tips;
}

/// <summary>What a role deals and withstands, with what points would add.</summary>
public class UIRoleNewBaseShuXingScreen : Page<UIRoleNewBaseShuXingCtrl>
{
    private readonly PendingPoints _pending = new();

    protected override void Open()
    {
        Now.OnShown(EventManager.OnRoleInfo, InitBase);
        Now.On(EventManager.OnJD, (value, type) =>
        {
            _pending.Hear(value, type);
            InitBase();
        });
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.tips, () => new UIRefineryManualTipsScreenParameter(TextId.RoleValuesHelp));
    }

    public void SetRole(Role shown)
    {
        Shown = shown;
        InitBase();
    }

    /// <summary>
    /// The values are the confirmed ones from roleAttr, and only the text after them comes from
    /// _pending. The resistances are drawn from the role alone.
    /// </summary>
    public void InitBase()
    {
        var attr = Shown.roleAttr;
        m_Ctrl.txtAtk.Text = $"{attr.physicalAttack}{RolePanels.Gain(_pending.Strength)}";
        m_Ctrl.txtDef.Text = $"{attr.physicalDefense}{RolePanels.Gain(_pending.Stamina)}";
        m_Ctrl.txtAgile.Text = $"{attr.agile}{RolePanels.Gain(_pending.Speed)}";
        Resistances.Show(Shown, m_Ctrl.txtPoisonResist, m_Ctrl.txtChaosResist, m_Ctrl.txtParalysisResist, m_Ctrl.txtSleepResist,
            m_Ctrl.txtStoneResist, m_Ctrl.txtDrunkResist);
    }
}
