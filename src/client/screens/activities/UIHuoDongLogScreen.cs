namespace Client;

public class UIHuoDongLogCtrl : UICtrlBase { public ButtonBase btnClose; public ReuseLayout reuse; public UIImgHuanPi huanPi; }

/// <summary>Who has taken the reward for new roles, and when.</summary>
public class UIHuoDongLogScreen(ScreenParameter? p) : Screen<UIHuoDongLogCtrl>(UIConst.UIHuoDongLog, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        var rows = new Rows<RoleLevelActivityLogInfo>(Now, m_Ctrl.reuse, typeof(UIHuoDongLogItemScreen), key: row => row);
        rows.Show([]);
        Now.Answer<Activity_RoleLevelActivityRecord.response>(answer => rows.Show(answer.rankList.OrEmpty()));
        ClientSendProtocolMsg.SendRoleLevelActivityRecord(ShownRid);
    }
}

public class UIHuoDongLogItemCtrl : UISubCtrlBase { public Label txtNo, txtName, txtTime; }

public class UIHuoDongLogItemScreen(UISubCtrlBase control, ScreenParameter? p)
    : Cell<UIHuoDongLogItemCtrl, RoleLevelActivityLogInfo>(control, p)
{
    protected override void Fill()
    {
        m_Ctrl.txtNo.Text = $"{Index + 1}";
        m_Ctrl.txtName.Text = StringUtil.TypedName(Row.name);
        m_Ctrl.txtTime.Text = TimeUtil.ConvertUnixTimeToString(Row.timer);
    }
}
