/*
 * Shows a role's life, mana and elements as bars, and its attack, defence and agility as numbers.
 * RoleBarsCtrl draws the bars for whatever control derives from it, and UIRoleBaseInfoScreen adds
 * the numbers, both when SetRole hands it a role and on role info.
 */
namespace Client;

public class RoleBarsCtrl : UISubCtrlBase
{
    public Label txtHp, txtMp;
    public Image imgHp, imgMp;
    public AttrProgress attrWind, attrEarth, attrWater, attrFire;

    /// <summary>Life, mana and elements. What points that are not yet confirmed would add to life stands behind it.</summary>
    public void Show(RoleAttr role, long moreLife = 0)
    {
        imgHp.Mode = imgMp.Mode = ImageMode.FillX;
        (imgHp.Fill, imgMp.Fill) = (Share(role.hp, role.hpMax), Share(role.mp, role.mpMax));
        // The gain is only text and changes neither bar nor maximum: 500 of 800 with 120 more
        // reads 500/800(+120), and a gain of 0 adds nothing.
        txtHp.Text = $"{role.hp}/{role.hpMax}{RolePanels.Gain(moreLife)}";
        txtMp.Text = $"{role.mp}/{role.mpMax}";
        foreach (var (bar, value) in new[]
        {
            (attrEarth, role.earth), (attrFire, role.fire), (attrWater, role.water), (attrWind, role.wind),
        })
            bar.SetProgress(value / 100f);
    }

    /// <summary>
    /// A maximum of 0 gives an empty bar instead of a division by zero.
    /// </summary>
    private static float Share(long value, long most) => most > 0 ? (float)value / most : 0;
}

public class UIRoleBaseInfoCtrl : RoleBarsCtrl { public Label txtDef, txtAtk, txtAgile; }

/// <summary>A role's values in short.</summary>
public class UIRoleBaseInfoScreen : Page<UIRoleBaseInfoCtrl>
{
    protected override void Open() => Now.OnShown(EventManager.OnRoleInfo, InitBase);

    public void SetRole(Role shown)
    {
        Shown = shown;
        InitBase();
    }

    private void InitBase()
    {
        var attr = Shown.roleAttr;
        m_Ctrl.Show(attr);
        m_Ctrl.txtAtk.Text = $"{attr.physicalAttack}";
        m_Ctrl.txtDef.Text = $"{attr.physicalDefense}";
        m_Ctrl.txtAgile.Text = $"{attr.agile}";
    }
}
