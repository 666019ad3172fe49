/*
 * Lists the role's live buffs with name, description and time left. Up to four are copied from a
 * template into a plain node, and more go into a reusable list; both ways end in
 * UIBuffInfoItemScreen.Updata. Each cell then runs its own countdown, which is stopped before the
 * cell takes another buff.
 */
namespace Client;

public class UIBuffInfoCtrl : UICtrlBase
{
    public UIBuffInfoItemCtrl buff;
    public Node four, more;
    public ReuseLayout reuseLayout;
}

public class UIBuffInfoItemCtrl : UISubCtrlBase
{
    public UIBuffItemCtrl ItemCtrl;
    public Label _name, info, dataTime;
}

/// <summary>What each lasting effect does, and for how long: as it was when the window opened.</summary>
public class UIBuffInfoScreen() : Screen<UIBuffInfoCtrl>(UIConst.UIBuffInfo)
{
    private const int PlacesWithoutList = 4;

    protected override void Open()
    {
        var buffs = Shown.roleAttr.LiveBuffs;
        var rows = new Rows<newRolebuffs>(Now, m_Ctrl.reuseLayout, typeof(UIBuffInfoItemScreen), buff => buff);
        m_Ctrl.buff.SetActiveEx(false);
        // Just one of the two nodes is on: four buffs still use the plain one, and the fifth
        // switches to the list.
        m_Ctrl.four.Active = buffs.Count <= PlacesWithoutList;
        m_Ctrl.more.Active = buffs.Count > PlacesWithoutList;
        if (buffs.Count > PlacesWithoutList)
        {
            rows.Show(buffs);
            return;
        }

        foreach (var buff in buffs)
        {
            var cell = Now.Copy(m_Ctrl.buff, m_Ctrl.four);
            // The template was hidden above, so the copy is switched on explicitly.
            cell.SetActiveEx(true);
            cell.Use<UIBuffInfoItemScreen>().Updata(buff);
        }
    }
}

public class UIBuffInfoItemScreen : Cell<UIBuffInfoItemCtrl, newRolebuffs>
{
    public newRolebuffs? buffInfo;
    public Scheduler? scheduler;

    /// <summary>
    /// Seconds until the buff ends, zero or negative once it has. It reads buffInfo, so Updata sets
    /// that field first.
    /// </summary>
    private long Left => buffInfo!.buffOverTime - TimeUtil.Instance.UnifiedStandardTimeSeconds;

    protected override void Fill() => Updata(Row);

    public void Updata(newRolebuffs buff)
    {
        buffInfo = buff;
        // A list cell can be filled again for another buff; without this the former countdown
        // would go on beside the new one.
        scheduler?.StopScheduler();
        scheduler = null;
        m_Ctrl.ItemCtrl.Use<UIBuffItemScreen>().Updata(buff);
        if (Common.m_Configs.GetRoleBuffByID(buff.buffId) != null)
        {
            m_Ctrl._name.Text = DataManager.Instance.GetBuffName(buff.buffId);
            m_Ctrl.info.Text = DataManager.Instance.GetBuffDes(buff.buffId);
        }

        // An endless buff has no end to count to, so it returns before a scheduler is made.
        if (buff.buffOverTime == LastingBuffs.Endless)
        {
            m_Ctrl.dataTime.Text = "<color=#fff000>N/A";
            return;
        }

        m_Ctrl.dataTime.Text = TimeUtil.getLeftTime(Left);
        scheduler = Scheduler.Get(m_Ctrl, -1, 1, DataTime).StartScheduler();
        // Ties the countdown to the cell's scope, so that it doesn't outlive the cell.
        Now.Own(scheduler);
    }

    /// <summary>
    /// With an end at 1000, a time of 940 leaves 60 seconds to show, and from 1000 on the label
    /// says that the buff has expired.
    /// </summary>
    public void DataTime()
    {
        if (buffInfo != null)
            m_Ctrl.dataTime.Text = Left > 0 ? TimeUtil.getLeftTime(Left) : Text(TextId.Expired);
    }
}
