/*
 * Shows the activity points of the shown role, with a row of point rewards and a list of where
 * points come from. Open builds the ActivePoints, draws once from what is known and only then asks
 * the server for a refresh; a role info message for the same role draws the points again.
 * SetActive writes the totals and hands each cell its reward, and the item screen draws that
 * reward and binds its button.
 */
namespace Client;

public class UIMeiRiHuoYueCtrl : UICtrlBase
{
    public Label nowActive;
    public Image fill;
    public List<UIMeiRiHuoYueItemCtrl> yueItemCtrls = [];
    public ReuseLayout reuse;
    public Label txtAllActive;
}

/// <summary>The day's points in a window of their own.</summary>
public class UIMeiRiHuoYueScreen() : Screen<UIMeiRiHuoYueCtrl>(UIConst.UIMeiRiHuoYue, "uispr_uiactivity")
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
        SetActive();
        ActivePoints.ShowSources(Now, m_Ctrl.reuse);
        ClientSendProtocolMsg.SendRoleActiveRefresh(ShownRid);
    }

    public void SetActive()
    {
        _points.Write(m_Ctrl.nowActive, m_Ctrl.fill, m_Ctrl.txtAllActive);
        // Zip stops at the shorter side, so a reward without a cell is not drawn.
        foreach (var (cell, reward) in m_Ctrl.yueItemCtrls.Zip(_points.Rewards))
            cell.Use<UIMeiRiHuoYueItemScreen>().Updata(reward, _points);
    }
}

public class UIMeiRiHuoYueItemCtrl : UISubCtrlBase
{
    public UICommonItemCtrl itemCtrl;
    public Node eff;
    public Image imgGet;
    public Label txtNum;
    public Image imgOk;
    public ButtonBase btn;
}

public class UIMeiRiHuoYueItemScreen : Sub<UIMeiRiHuoYueItemCtrl>
{
    internal void Updata(activityrequireInfo info, ActivePoints points)
    {
        // Updata runs on the same cell at each refresh, so the last binding has to end first, or
        // one click would take the reward several times.
        Now.End();
        var needed = info.needActive;
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(info.itemId, info.itemNum, -1);
        m_Ctrl.itemCtrl.Node.SetGrey(!points.IsReached(needed));
        m_Ctrl.txtNum.Text = $"{needed}";
        m_Ctrl.imgOk.SetActiveEx(points.IsReached(needed));
        m_Ctrl.imgGet.SetActiveEx(points.IsTaken(needed));
        m_Ctrl.btn.SetActiveEx(points.IsOpen(needed));
        m_Ctrl.eff.SetActiveEx(points.IsOpen(needed));
        Now.On(m_Ctrl.btn.Clicked, () => points.Take(needed, m_Ctrl.btn));
    }
}
