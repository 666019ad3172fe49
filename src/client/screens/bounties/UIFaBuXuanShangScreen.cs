namespace Client;

public record UIFaBuXuanShangScreenParameter(Dictionary<long, newWtTaskInfo> wtLists) : ScreenParameter
{
    /// <summary>The one that the player wants to leave to others; 0 if that is still to be chosen.</summary>
    public long Task { get; init; }
}

public class UIFaBuXuanShangCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public UIFaBuXuanShangRightCtrl rightCtrl;
}

/// <summary>Lets others do tasks of the day, for a reward.</summary>
public class UIFaBuXuanShangScreen() : Screen<UIFaBuXuanShangCtrl, UIFaBuXuanShangScreenParameter>(UIConst.UIFaBuXuanShang)
{
    protected override void Open()
    {
        var tasks = new OpenTasks(Now, m_Ctrl.reuseLayout, m_Ctrl.rightCtrl.btnFB);
        _ = new BountyTerms(Now, m_Ctrl.rightCtrl, tasks, (m_Param?.wtLists).OrEmpty().Values);
        if (m_Param is { Task: > 0 and var task })
            tasks.Tick(task);
    }
}

/// <summary>The tasks of the day that may be published, with ticks on those that shall be.</summary>
internal sealed class OpenTasks(Scope scope, ReuseLayout list, ButtonBase publish)
{
    private readonly Rows<(int Place, newWtTaskInfo Task)> _rows =
        new(scope, list, typeof(UIFaBuXuanShangItemScreen), key: row => row.Task.uniqueIndex) { Many = true, Buttons = [publish] };

    /// <summary>What people of the town want for the most laborious one that is ticked.</summary>
    public long FairPrice(ECurrecyType money) =>
        _rows.Chosen.Max(row => Common.m_Configs.FairPrice(row.Task.needList.OrEmpty(), money));

    public IEnumerable<long> Chosen => _rows.Chosen.Select(row => row.Task.uniqueIndex);

    public void Tick(params IEnumerable<long> tasks) => _rows.Choose([.. tasks.Cast<object>()]);

    /// <summary>Says how many minutes the tasks of the day last, also when none is open any more.</summary>
    public long Show(IEnumerable<newWtTaskInfo> all)
    {
        List<newWtTaskInfo> day = [.. all];
        _rows.Show([.. day.Index().Where(row => row.Item is { isDone: false, isMarketing: false })], stay: true);
        return day is [var first, ..] ? (first.overDate - Role.serverTime) / 60 : 0;
    }

    public void Publish(BountyPrice price, int minutes)
    {
        foreach (var (_, task) in _rows.Chosen.ToList())
            ClientSendProtocolMsg.SendUploadWtaskMarket(task.uniqueIndex, price.Price, (long)price.Kind, minutes, scope.ShownRid);
        EventManager.OnFaBuXuanShang.BroadcastMessage(price.Price, (long)price.Kind, minutes);
    }
}

public class UIFaBuXuanShangItemCtrl : UISubCtrlBase
{
    public Label txtName;
    public BountyNeedsCtrl needs;
    public ButtonBase btn;
    public Image imgGou;
}

public class UIFaBuXuanShangItemScreen : Cell<UIFaBuXuanShangItemCtrl, (int Place, newWtTaskInfo Task)>
{
    protected override void Fill()
    {
        m_Ctrl.txtName.Text = Text(TextId.BountyNumber, StringUtil.NumberToChinese(Row.Place + 1));
        m_Ctrl.needs.Use<BountyNeedsScreen>().Show(Row.Task.needList);
        Now.On(m_Ctrl.btn.Clicked, Pick);
    }

    public override void Mark(bool chosen) => m_Ctrl.imgGou.SetActiveEx(chosen);
}
