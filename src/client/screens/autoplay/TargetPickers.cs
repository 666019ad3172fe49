/*
 * Asks the player for one CmdArgTargetRule by means of buttons with marks and hands it to the
 * action of the parameter. Open marks the stored rule, hides the buttons whose rule isn't fitting,
 * and ties each button to Choose, which only moves the mark. The action runs from the OK button
 * alone. The two windows differ in their controls and in whether NONE has a button of its own.
 */
namespace Client;

public abstract record TargetParameter(string title, CmdArgTargetRule duiXiang, Action<CmdArgTargetRule>? action) : ScreenParameter
{
    /// <summary>Those that a command can be for, besides nobody in particular.</summary>
    public CmdArgTargetRule[] fitting = [.. Friends, CmdArgTargetRule.RANDOM_ENEMY];

    /// <summary>
    /// Built anew at each read, so a caller that changes the array it got doesn't change the next
    /// one.
    /// </summary>
    public static CmdArgTargetRule[] Friends => [CmdArgTargetRule.SELF_ROLE, .. Fallen];

    /// <summary>A role that has fallen itself can help nobody.</summary>
    public static CmdArgTargetRule[] Fallen => [CmdArgTargetRule.SELF_PET, CmdArgTargetRule.RANDOM_TEAMER];
}

public abstract class TargetCtrl : UICtrlBase
{
    public Label txtTittle;
    public ButtonBase btnZJ, btnZC, btnRY, btnDR, btnOk, btnNo;
    public Image imgZJ, imgZC, imgRY, imgDR;
}

/// <summary>One rule of several. Whoever asked hears it once, when the player agrees.</summary>
public abstract class TargetScreen<C, P>(string template) : Screen<C, P>(template)
    where C : TargetCtrl where P : TargetParameter
{
    /// <summary>
    /// The rule that is marked now. Only Choose writes it, so the mark and the value handed over
    /// agree.
    /// </summary>
    private CmdArgTargetRule duiXiang;

    protected virtual (ButtonBase Button, Image Mark, CmdArgTargetRule Rule)[] Rules =>
    [
        (m_Ctrl.btnZJ, m_Ctrl.imgZJ, CmdArgTargetRule.SELF_ROLE), (m_Ctrl.btnZC, m_Ctrl.imgZC, CmdArgTargetRule.SELF_PET),
        (m_Ctrl.btnDR, m_Ctrl.imgDR, CmdArgTargetRule.RANDOM_ENEMY), (m_Ctrl.btnRY, m_Ctrl.imgRY, CmdArgTargetRule.RANDOM_TEAMER),
    ];

    protected override void Open()
    {
        m_Ctrl.txtTittle.Text = m_Param?.title ?? "";
        var stored = m_Param?.duiXiang ?? CmdArgTargetRule.NONE;
        // A stored rule that isn't fitting is dropped here. Otherwise its button would be hidden
        // and OK would still hand it over.
        Choose(Fits(stored) ? stored : CmdArgTargetRule.NONE);
        foreach (var (button, _, rule) in Rules)
        {
            button.SetActiveEx(Fits(rule));
            Now.On(button.Clicked, () => Choose(rule));
        }

        Now.On(m_Ctrl.btnNo.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            // The action runs while the window is still open; closing comes after it.
            m_Param?.action?.Invoke(duiXiang);
            CloseSelf();
        });
    }

    /// <summary>
    /// NONE fits whatever the list says. Without a parameter the comparison is null != false, so
    /// every rule fits.
    /// </summary>
    private bool Fits(CmdArgTargetRule rule) => rule == CmdArgTargetRule.NONE || m_Param?.fitting.Contains(rule) != false;

    private void Choose(CmdArgTargetRule chosen)
    {
        // NONE has no row in the base Rules, so choosing it there just clears all marks.
        duiXiang = chosen;
        foreach (var (_, mark, rule) in Rules)
            mark.SetActiveEx(rule == chosen);
    }
}

public record UIModifierduixiangScreenParameter(string title, CmdArgTargetRule duiXiang, Action<CmdArgTargetRule>? action)
    : TargetParameter(title, duiXiang, action);
public class UIModifierduixiangCtrl : TargetCtrl { public ButtonBase btnMR; public Image imgMR; }

public class UIModifierduixiangScreen()
    : TargetScreen<UIModifierduixiangCtrl, UIModifierduixiangScreenParameter>(UIConst.UIModifierduixiang)
{
    /// <summary>
    /// Gives NONE a button, so the player can go back to it after picking another rule.
    /// </summary>
    protected override (ButtonBase, Image, CmdArgTargetRule)[] Rules =>
        [(m_Ctrl.btnMR, m_Ctrl.imgMR, CmdArgTargetRule.NONE), .. base.Rules];
}

public record UIModifierTanChuangScreenParameter(string title, CmdArgTargetRule duiXiang, Action<CmdArgTargetRule>? action)
    : TargetParameter(title, duiXiang, action);

public class UIModifierTanChuangCtrl : TargetCtrl
{
    public ButtonBase btnXZ;
    public Image imgXZ;
    public ReuseLayout reuseDY, reuseZC;
}

/// <summary>The same choice beside two lists of members.</summary>
public class UIModifierTanChuangScreen()
    : TargetScreen<UIModifierTanChuangCtrl, UIModifierTanChuangScreenParameter>(UIConst.UIModifierTanChuang);

/// <summary>A member in one of the lists.</summary>
public class UIModifierTanChuangDuiYuanCtrl : UISubCtrlBase;
