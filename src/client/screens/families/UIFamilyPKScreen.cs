/*
 * Lists the families signed up for the next war and lets the player sign up his own. The list's
 * answer also tells whether his family is in, which swaps the button for the image. Handlers are
 * hooked up first, then Ask sends the first request.
 */
namespace Client;

public class UIFamilyPKCtrl : UICtrlBase
{
    public ButtonBase btnBaoMing;
    public Image imgYiBaom;
    public ReuseLayout reuseLayout;
}

/// <summary>Where families sign up for the next war.</summary>
public class UIFamilyPKScreen() : Screen<UIFamilyPKCtrl>(UIConst.UIFamilyPK)
{
    protected override void Open()
    {
        var families = new Rows<newManorFightInfo>(Now, m_Ctrl.reuseLayout, typeof(UIFamilyPKItemScreen), family => family.guildId);
        Now.On(m_Ctrl.btnBaoMing.Clicked, () => ClientSendProtocolMsg.SendNewManorFightReg(ShownRid));
        // The answer itself is not read. Asking again brings button, image and rows up to date
        // from one and the same answer.
        Now.Answer<NewGuild_NewManorFightReg.response>(_ => Ask());
        Now.Answer<NewGuild_GetNewManorFightInfo.response>(answer =>
        {
            m_Ctrl.btnBaoMing.SetActiveEx(!answer.isReg);
            m_Ctrl.imgYiBaom.SetActiveEx(answer.isReg);
            families.Show(answer.list.OrEmpty(), stay: true);
        });
        Now.LookAgain(m_Ctrl, Ask);
        Ask();

        void Ask() => ClientSendProtocolMsg.SendGetNewManorFightInfo(ShownRid);
    }
}

public class UIFamilyPKItemCtrl : UISubCtrlBase { public Label txtJiaZu, txtZuZhang, txtRengShu, txtShengWang; }

public class UIFamilyPKItemScreen : Cell<UIFamilyPKItemCtrl, newManorFightInfo>
{
    protected override void Fill()
    {
        (m_Ctrl.txtJiaZu.Text, m_Ctrl.txtZuZhang.Text) = (StringUtil.TypedName(Row.guildName), StringUtil.TypedName(Row.name));
        (m_Ctrl.txtRengShu.Text, m_Ctrl.txtShengWang.Text) = ($"{Row.roleNum}", $"{Row.fame}");
    }
}
