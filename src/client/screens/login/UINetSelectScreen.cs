/*
 * Lists the network lines and hands the picked one to NetDataManager before closing. Each cell
 * runs its own coroutine to ask for the delay and shows dots until the answer reaches Show.
 */
namespace Client;

public class UINetSelectCtrl : UICtrlBase { public ReuseLayout reuseLayout; }
public class UINetSelectItemCtrl : UISubCtrlBase { public Label txtName, txtDelay; public ButtonBase btn; public Image imgChosen; }

/// <summary>The lines to the game, with the delay of each.</summary>
public class UINetSelectScreen() : Screen<UINetSelectCtrl>(UIConst.UINetSelect)
{
    public static string NameOf(NetRoadDefine line) => LanguageUtil.IsTraditional ? line.nameTn : line.nameCn;

    protected override void Open()
    {
        var lines = new Rows<NetRoadDefine>(Now, m_Ctrl.reuseLayout, typeof(UINetSelectItemScreen), line => line.ID);
        lines.Picked += (line, _) =>
        {
            NetDataManager.Instance.Choose(line);
            CloseSelf();
        };
        // The match is case-sensitive and looks at nameCn, even when the traditional name is the
        // one displayed.
        lines.Show([.. Common.m_Configs.NetRoad.Where(line => !line.nameCn.Contains("test", StringComparison.Ordinal))]);
    }
}

public class UINetSelectItemScreen : Cell<UINetSelectItemCtrl, NetRoadDefine>
{
    private const int Good = 100, Fair = 250;

    protected override void Fill()
    {
        m_Ctrl.txtName.Text = UINetSelectScreen.NameOf(Row);
        m_Ctrl.txtDelay.Text = "…";
        // A negative stored id counts as 0, so the line with ID 0 is then marked.
        m_Ctrl.imgChosen.SetActiveEx(Row.ID == Math.Max(0, LocalStore.GetIntValue(LocalName.NetRoadID)));
        Now.On(m_Ctrl.btn.Clicked, Pick);
        Now.Own(CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, NetDataManager.AskDelay(Row.ipInfo?.ip ?? "", Show)).Stop);
    }

    /// <summary>A line that answers no such question may be a good one all the same.</summary>
    private void Show(int? delay)
    {
        // Both limits are inclusive: 100 is still good, 250 still fair, 251 gets the last colour.
        // Null fails both comparisons, but its text below uses no colour.
        var color = delay <= Good ? ColorConst.Good : delay <= Fair ? "#c4641a" : "#c8322a";
        m_Ctrl.txtDelay.Text = delay == null ? Text(TextId.DelayUnknown) : $"<color={color}>{delay} ms</color>";
    }
}
