/*
 * Shows the skill in question and, on btnDel, sends the request to forget it and closes without
 * waiting for a reply. The refusing button is wired before the check for a parameter, so the
 * window can be closed without a skill too.
 */
namespace Client;

public record UIDelSkillScreenParameter(SkillDefine skillDefine, int skillLeve, long petIndex, long skillId, int skillPos, long rid)
    : RoleParameter(rid);

public class UIDelSkillCtrl : UICtrlBase
{
    public ButtonBase btnDel, btnNo;
    public UICommonSkillCtrl skillCtrl;
}

/// <summary>Asks whether a pet shall forget a skill.</summary>
public class UIDelSkillScreen() : Screen<UIDelSkillCtrl, UIDelSkillScreenParameter>(UIConst.UIDelSkill)
{
    protected override void Open()
    {
        Now.On(m_Ctrl.btnNo.Clicked, CloseSelf);
        if (m_Param is not { } skill)
            return;
        m_Ctrl.skillCtrl.Use<UICommonSkillScreen>(new UICommonSkillScreenParameter(skill.skillDefine, skill.skillLeve, false, null));
        Now.On(m_Ctrl.btnDel.Clicked, () =>
        {
            // The request names the skill by its place with the pet, skillPos, and not by skillId.
            ClientSendProtocolMsg.SendForgetPetSkill(skill.petIndex, skill.skillPos, ShownRid);
            CloseSelf();
        });
    }
}
