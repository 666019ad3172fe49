/*
 * Empties the list, asks the server who has taken the reward, and fills the rows when the answer
 * comes. Clearing first keeps rows of an earlier opening out of sight while the answer is under
 * way, and a missing list shows as empty.
 */
namespace Client;

public class UIHuoDongLogCtrl : UICtrlBase { public ReuseLayout reuse; }

/// <summary>Who has taken the reward for new roles, and when.</summary>
public class UIHuoDongLogScreen() : Screen<UIHuoDongLogCtrl>(UIConst.UIHuoDongLog)
{
    protected override void Open()
    {
        var rows = new Rows<RoleLevelActivityLogInfo>(Now, m_Ctrl.reuse, typeof(UIHuoDongLogItemScreen), key: row => row);
        rows.Show([]);
        Now.Answer<Activity_RoleLevelActivityRecord.response>(answer => rows.Show(answer.rankList.OrEmpty()));
        ClientSendProtocolMsg.SendRoleLevelActivityRecord(ShownRid);
    }
}

public class UIHuoDongLogItemCtrl : UISubCtrlBase { public Label txtNo, txtName, txtTime; }

public class UIHuoDongLogItemScreen : Cell<UIHuoDongLogItemCtrl, RoleLevelActivityLogInfo>
{
    protected override void Fill()
    {
        // Index starts at 0, so the first row reads 1.
        m_Ctrl.txtNo.Text = $"{Index + 1}";
        m_Ctrl.txtName.Text = StringUtil.TypedName(Row.name);
        m_Ctrl.txtTime.Text = TimeUtil.ConvertUnixTimeToString(Row.timer);
    }
}
