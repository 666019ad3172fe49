/*
 * Shows the money of one role as a row of cells and redraws them when a currency event comes.
 * UICurrencyScreen decides by the mode in its parameter which cells are visible, and gives each
 * visible one a CurrecyItemScreen that writes the amount. A message head or the closing of
 * UIWuKaiScreen can choose another role, which ShowRole then hands down to the cells.
 */
namespace Client;

public record UICurrencyScreenParam(ECurrecyShowMode showMode, long rid) : RoleParameter(rid);

public class UICurrencyCtrl : UICtrlBase { public List<CurrecyItemCtrl> list = []; }

/// <summary>What the role shown owns in money. It comes with the windows that ask for it.</summary>
public class UICurrencyScreen() : Screen<UICurrencyCtrl, UICurrencyScreenParam>(UIConst.UICurrency)
{
    /// <summary>
    /// All has no row here, because InitScreen tests it before the lookup. Another mode without a
    /// row would make the indexer throw.
    /// </summary>
    private static readonly Dictionary<ECurrecyShowMode, ECurrecyType[]> showList = new()
    {
        [ECurrecyShowMode.Noraml] = [ECurrecyType.Stone, ECurrecyType.Diamond, ECurrecyType.Medal, ECurrecyType.OnLine],
        [ECurrecyShowMode.Famly] = [ECurrecyType.Stone, ECurrecyType.Diamond, ECurrecyType.Medal],
    };

    protected override void Open()
    {
        Now.OnShown(EventManager.OnCurrencyChange, InitScreen);
        Now.On(EventManager.OnMessageHead, (rid, _, _) => ShowRole(MultiDataMgr<Role>.GetEx(rid)));
        // The choice of a role ends with the last window that it was made for.
        Now.On(EventManager.OnCloseUI, closed =>
        {
            if (closed is UIWuKaiScreen && m_Param != null)
                ShowRole(m_Param.role);
        });
        InitScreen();
    }

    private void InitScreen()
    {
        var mode = m_Param?.showMode ?? ECurrecyShowMode.All;
        foreach (var cell in m_Ctrl.list)
        {
            cell.SetActiveEx(mode == ECurrecyShowMode.All || showList[mode].Contains(cell.type));
            // Cells that the mode hides get no page of their own, so ShowRole doesn't reach them
            // through GetSubScreens.
            if (cell.Node.Active)
                cell.Use<CurrecyItemScreen>();
        }
    }

    private void ShowRole(Role chosen)
    {
        // Choosing the role that is shown already leaves the cells alone.
        if (chosen == Shown)
            return;
        Shown = chosen;
        foreach (var cell in GetSubScreens<CurrecyItemScreen>())
            cell.SetRole(Shown);
    }
}

public class CurrecyItemCtrl : UISubCtrlBase
{
    public Image imgIcon, imgAdd;
    public Label txtNum;
    public ButtonBase btn;
    public ECurrecyType type;
}

public class CurrecyItemScreen : Page<CurrecyItemCtrl>
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btn.Clicked, TopUp);
        m_Ctrl.btn.SetActiveEx(m_Ctrl.type == ECurrecyType.Diamond);       // the only money that can be topped up
        SetRole(Shown);
    }

    public void SetRole(Role shown)
    {
        Shown = shown;
        // A kind of money for which Owned gives null is written as 0.
        m_Ctrl.txtNum.Text = StringUtil.ConvetCurrency(Shown.roleAttr.Owned(m_Ctrl.type) ?? 0);
    }

    private void TopUp()
    {
        // In a battle, or in another state than Gaming, a press does nothing.
        if (StateMachine.Instance.CurrentState is Gaming)
            PayWindows.Lead(Now);
    }
}
