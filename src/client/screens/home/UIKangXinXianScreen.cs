using System.Text;

namespace Client;

public class UIKangXinXianScreenParameter(string info) : ScreenParameter { public string Info = info; }
public class UIKangXinXianShi : UICtrlBase { public ButtonBase btnClose; public Label txtInfo; public UIImgHuanPi huanPi; }

/// <summary>How well the role resists magic, and how skilled it is in it.</summary>
public class UIKangXinXianScreen(ScreenParameter? p) : Screen<UIKangXinXianShi, UIKangXinXianScreenParameter>(UIConst.UIKangXinXianShi, p)
{
    protected override void Open()
    {
        m_Ctrl.txtInfo.Text = "";
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        Now.On(EventManager.OnGetRoleMagicInfo, OnGetRoleMagicInfo);
        Now.On(EventManager.OnRoleInfo, rid =>
        {
            if (rid == ShownRid)
                ClientSendProtocolMsg.SendGetRoleMagicInfo(ShownRid);
        });
        ClientSendProtocolMsg.SendGetRoleMagicInfo(ShownRid);
    }

    private void OnGetRoleMagicInfo(long rid, List<long> magicKx, List<long> magicSl) =>
        m_Ctrl.txtInfo.Text = Lines(TextId.PoisonResisted, magicKx) + "\n" + Lines(TextId.PoisonMastered, magicSl);

    private static string Lines(TextId first, List<long> values)
    {
        var lines = new StringBuilder();
        foreach (var (i, value) in values.OrEmpty().Take(4).Index())
            lines.Append(Text(first + i, value)).Append('\n');
        return lines.ToString();
    }
}
