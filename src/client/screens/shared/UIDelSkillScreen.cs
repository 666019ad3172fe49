namespace Client;

public record UIDelSkillScreenParameter(SkillDefine skillDefine, int skillLeve, long petIndex, long skillId, int skillPos, long rid)
    : RoleParameter(rid);

public class UIDelSkillCtrl : UICtrlBase
{
    public ButtonBase btnClose, btnDel, btnNo;
    public UICommonSkillCtrl skillCtrl;
    public UIImgHuanPi huanPi;
}

/// <summary>Asks whether a pet shall forget a skill.</summary>
public class UIDelSkillScreen(ScreenParameter? p) : Screen<UIDelSkillCtrl, UIDelSkillScreenParameter>(UIConst.UIDelSkill, p)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnClose.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnNo.Clicked, CloseSelf);
        if (m_Param is not { } skill)
            return;
        m_Ctrl.skillCtrl.Use<UICommonSkillScreen>(new UICommonSkillScreenParameter(skill.skillDefine, skill.skillLeve, false, null));
        Now.On(m_Ctrl.btnDel.Clicked, () =>
        {
            ClientSendProtocolMsg.SendForgetPetSkill(skill.petIndex, skill.skillPos, ShownRid);
            CloseSelf();
        });
    }
}
