/*
 * Lets the player choose one of ten heads and hands its number to the caller. Rows holds the
 * choice, Icon reads it back, and Confirm passes it to the action before closing; closing in
 * another way reports nothing.
 */
namespace Client;

public record UIModifyIconScreenParameter(Action<int>? action, int current = 1) : ScreenParameter;

public class UIModifyIconCtrl : UICtrlBase
{
    public Image imgIcon;
    public ReuseLayout reuseLayout;
    public ButtonBase btn;
}

/// <summary>One of the heads by which players show in letters.</summary>
public class UIModifyIconScreen() : Screen<UIModifyIconCtrl, UIModifyIconScreenParameter>(UIConst.UIModifyIcon, "uispr_modifyicon")
{
    private const int Heads = 10;

    /// <summary>
    /// Holds the choice itself; Icon falls back to the number given at the start, or to 1 without a
    /// parameter, when nothing is chosen.
    /// </summary>
    private Rows<int> _icons;

    /// <summary>Not every face of a figure can be chosen, but each can be kept.</summary>
    private int Icon => _icons.Chosen.FirstOrDefault(m_Param?.current ?? 1);

    protected override void Open()
    {
        Now.On(m_Ctrl.btn.Clicked, Confirm);
        _icons = new(Now, m_Ctrl.reuseLayout, typeof(UIModifyIconItemScreen), key: icon => icon);
        _icons.Picked += (icon, _) => m_Ctrl.imgIcon.Sprite = UITool.GetMail(icon);
        _icons.Choose(m_Param?.current ?? 1);
        // The second argument is a count, so this gives 1 to 10.
        _icons.Show([.. Enumerable.Range(1, Heads)]);
        m_Ctrl.imgIcon.Sprite = UITool.GetMail(Icon);
    }

    private void Confirm()
    {
        // Without a parameter or an action the screen just closes.
        m_Param?.action?.Invoke(Icon);
        CloseSelf();
    }
}

public class UIModifyIconItemCtrl : UISubCtrlBase { public Image icon, gou; public ButtonBase btn; }
public class UIModifyIconItemScreen : Cell<UIModifyIconItemCtrl, int>
{
    public override void Mark(bool chosen) => m_Ctrl.gou.SetActiveEx(chosen);

    protected override void Fill()
    {
        m_Ctrl.icon.Sprite = UITool.GetMail(Row);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Announce() => EventManager.OnMailHead.BroadcastMessage(Row, m_Ctrl.gou);
}
