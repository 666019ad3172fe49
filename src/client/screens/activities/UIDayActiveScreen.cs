/*
 * Shows the activity points of a role, the rewards at their thresholds and the list of activities
 * that give points. ActivePoints holds the rules and reads the role again at each call, so it
 * keeps no count that could grow old. UIDayActiveScreen applies those rules to one slot per
 * reward, and UIDayActiveItemScreen fills one line of the list. Open draws what is already known
 * before it asks the server for a refresh; a later record of the shown role runs SetActive again.
 */
namespace Client;

public class UIDayActiveCtrl : UISubCtrlBase
{
    public Label nowActive;
    public Image fill;
    public List<Node> imgs = [];
    public List<UICommonItemCtrl> CommonItems = [];
    public ReuseLayout reuse;
    public List<Label> nums = [];
    public List<Node> gets = [];
    public List<ButtonBase> btnInfos = [];
    public List<Node> dianjis = [];
    public Label txtAllActive;
}

/// <summary>The points of a role today, and which rewards it has taken for them.</summary>
internal sealed class ActivePoints(Role role)
{
    private const int Row = 6;

    /// <summary>
    /// Read once when the object is made. A missing row gives an empty list, so nothing is due and
    /// no slot is filled.
    /// </summary>
    public List<activityrequireInfo> Rewards { get; } = Common.m_Configs.GetActivityByID(Row)?.reward ?? [];
    public long Points => NetDataManager.Instance.GetRoleActiveTime(role.roleAttr);
    public bool IsReached(int needed) => Points >= needed;
    public bool IsTaken(int needed) => role.roleAttr.active?.extra?.Contains(needed) == true;
    /// <summary>
    /// With 55 points, a reward at 40 is open until 40 stands in the role's extra list, and one at
    /// 60 is not yet reached.
    /// </summary>
    public bool IsOpen(int needed) => IsReached(needed) && !IsTaken(needed);
    public bool IsDue => Rewards.Exists(reward => IsOpen(reward.needActive));

    public void Write(Label now, Image bar, Label all)
    {
        var most = Common.m_Configs.GetConfig().maxActive;
        now.Text = $"{Points}/{most}";
        // The cast keeps the fraction, so 30 of 120 fills 0.25; a maximum of zero leaves the bar
        // empty instead of dividing by it.
        bar.Fill = most > 0 ? (float)Points / most : 0;
        all.Text = Text(TextId.ActivePointsOf, role.roleAttr.allActive);
    }

    public static void ShowSources(Scope scope, ReuseLayout list) =>
        new Rows<DateActivityDefine>(scope, list, typeof(UIDayActiveItemScreen), key: source => source.ID)
            .Show(Common.m_Configs.DateActivity);

    /// <summary>The button goes at once; the mark comes with the role's next record.</summary>
    public void Take(int needed, ButtonBase button)
    {
        ClientSendProtocolMsg.SendRoleActive(needed, role.roleAttr.rid);
        button.SetActiveEx(false);
    }
}

/// <summary>What the role has done today, in points, and the rewards for them.</summary>
public class UIDayActiveScreen : Page<UIDayActiveCtrl>
{
    private ActivePoints _points;

    protected override void Open()
    {
        _points = new(Shown);
        Now.Route<Role_RoleInfo.request>(arg =>
        {
            if (arg.rid == ShownRid)
                SetActive();
        });
        foreach (var (i, reward) in Slots)
        {
            m_Ctrl.CommonItems[i].Use<UICommonItemScreen>().UpdateItemById(reward.itemId, reward.itemNum, -1);
            m_Ctrl.nums[i].Text = $"{reward.needActive}";
            Now.On(m_Ctrl.btnInfos[i].Clicked, () => _points.Take(reward.needActive, m_Ctrl.btnInfos[i]));
        }

        SetActive();
        ActivePoints.ShowSources(Now, m_Ctrl.reuse);
        ClientSendProtocolMsg.SendRoleActiveRefresh(ShownRid);
    }

    /// <summary>
    /// Pairs each reward with its slot number and stops at the number of CommonItems. The other
    /// widget lists are indexed by the same number, so they must be at least as long as the slots
    /// in use.
    /// </summary>
    private IEnumerable<(int Slot, activityrequireInfo Reward)> Slots => _points.Rewards.Take(m_Ctrl.CommonItems.Count).Index();

    public void SetActive()
    {
        _points.Write(m_Ctrl.nowActive, m_Ctrl.fill, m_Ctrl.txtAllActive);
        foreach (var (i, reward) in Slots)
        {
            m_Ctrl.imgs[i].SetActiveEx(_points.IsReached(reward.needActive));
            m_Ctrl.CommonItems[i].Node.SetGrey(!_points.IsReached(reward.needActive));
            m_Ctrl.gets[i].SetActiveEx(_points.IsTaken(reward.needActive));
            m_Ctrl.btnInfos[i].SetActiveEx(_points.IsOpen(reward.needActive));
            m_Ctrl.dianjis[i].SetActiveEx(_points.IsOpen(reward.needActive));
        }
    }
}

public class UIDayActiveItemCtrl : UISubCtrlBase { public Image icon; public Label Name, Info, num; public Node done; }

public class UIDayActiveItemScreen : Cell<UIDayActiveItemCtrl, DateActivityDefine>
{
    protected override void Fill()
    {
        m_Ctrl.icon.Sprite = UITool.Public($"active_{Row.ID}") ?? UITool.Public("active");
        m_Ctrl.Name.Text = DataManager.Instance.GetDateActivityName(Row.ID);
        m_Ctrl.num.Text = Text(TextId.Plus, Row.active);
        Now.On(EventManager.OnRoleInfo, _ => ShowProgress());
        ShowProgress();
    }

    private void ShowProgress()
    {
        var (info, needed) = (DataManager.Instance.GetDateActivityInfo(Row.ID), ((Feat)Row.ID).TimesADay);
        // An activity without an entry in the role's list counts as done zero times.
        var times = Shown.roleAttr.activeList?.GetValueOrDefault(Row.ID)?.activeNum ?? 0;
        m_Ctrl.done.SetActiveEx(times >= needed);
        // The count appears only while a repeated activity is unfinished: 2 of 3 is written out,
        // but 3 of 3 or 0 of 1 leaves the plain text.
        m_Ctrl.Info.Text = needed > 1 && times < needed ? $"{info}  {Text(TextId.Progress, times, needed)}" : info;
    }
}
