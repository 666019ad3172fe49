/*
 * Opens the bounty market with its three pages, each bound to a toggle, and turns on the tab that
 * the caller asked for. The publish buttons of the three pages all lead to the same publishing
 * window.
 */
namespace Client;

public class UIXuanShangCtrl : UICtrlBase
{
    public ToggleBase tog1, tog2, tog3;
    public UIXuanShangGuangChangCtrl guangChangCtrl;
    public UIXuanShangMyCtrl shangMyCtrl;
    public UIXuanShangLogCtrl ShangLogCtrl;
}

public record UIXuanShangScreenParameter(int num) : ScreenParameter;

/// <summary>The bounty market: all bounties, one's own, and what became of them.</summary>
public class UIXuanShangScreen() : Screen<UIXuanShangCtrl, UIXuanShangScreenParameter>(UIConst.UIXuanShang, "uispr_reward ")
{
    protected override void Open()
    {
        Now.Publishes(tasks => GameUIManager.Instance.OpenUI<UIFaBuXuanShangScreen>(new UIFaBuXuanShangScreenParameter(tasks),
            isAsycLoad: true), m_Ctrl.guangChangCtrl.btnFaBu, m_Ctrl.shangMyCtrl.btnFabu, m_Ctrl.ShangLogCtrl.btnFabu);
        var pages = new Pages(this, Now);
        pages.Add<UIXuanShangGuangChangScreen>(m_Ctrl.tog1, m_Ctrl.guangChangCtrl, again: page => page.FSXieYi());
        pages.Add<UIXuanShangMyScreen>(m_Ctrl.tog2, m_Ctrl.shangMyCtrl, again: page => page.ShowMode());
        pages.Add<UIXuanShangLogScreen>(m_Ctrl.tog3, m_Ctrl.ShangLogCtrl, again: page => page.Look());
        ToggleBase[] tabs = [m_Ctrl.tog1, m_Ctrl.tog2, m_Ctrl.tog3];
        // The number counts from zero, so 1 opens the player's own bounties. Without a parameter
        // the first tab opens, and a number outside 0 to 2 turns none on here. The pages are added
        // beforehand, so that the toggle already has its page.
        if (tabs.ElementAtOrDefault(m_Param?.num ?? 0) is { } tab)
            tab.NewIsOn = true;
    }
}
