/*
 * Announces a melee, older or newer, and lets the role ask to join it. Both windows register their
 * handlers first and then ask the server for the state; the answer goes through
 * MeleeEventCtrl.Show, which fills the controls they share. A status message from the server makes
 * the window ask again, so the list and the times follow the server. Joining goes through
 * MeleeDoor.Enter, which may first ask about leaving a team.
 */
namespace Client;

public abstract class MeleeEventCtrl : UICtrlBase
{
    public ButtonBase btnStart, btnHuiFang;
    public Node noStart;
    public Image imgEffect;
    public Label txtPKNum, txtStartTime, txtEndTime;

    internal void Show(Role role, bool isBegin, List<string> fighters, long begin, long over)
    {
        MeleeDoor.Offer(btnStart, role, fighters);
        // Offer assigns Interactable from the list of fighters, so it has to run before this line.
        // The button ends up usable only if the melee has begun and the role's name is not in the
        // list.
        btnStart.Interactable &= isBegin;
        imgEffect.SetActiveEx(isBegin);
        noStart.SetActiveEx(!isBegin);
        txtPKNum.Text = $"{fighters.Count}";
        (txtStartTime.Text, txtEndTime.Text) = (TimeUtil.ConvertUnixTimeToString(begin), TimeUtil.ConvertUnixTimeToString(over));
    }
}

public class UIBuLuoShuiJiCtrl : MeleeEventCtrl;

/// <summary>Announces the melee and takes those who want to fight.</summary>
public class UIBuLuoShuiJiScreen() : Screen<UIBuLuoShuiJiCtrl>(UIConst.UIBuLuoShuiJi)
{
    protected override void Open()
    {
        Now.Opens<UIBuLuoShuiJiRerunScreen>(m_Ctrl.btnHuiFang);
        Now.On(m_Ctrl.btnStart.Clicked, () => MeleeDoor.Enter(Shown, ClientSendProtocolMsg.SendJoinorLeaveRandomPk));
        Now.Answer<RandomPkRec_GetRandomPkInfo.response>(answer =>
            m_Ctrl.Show(Shown, answer.isBegin, answer.nameList.OrEmpty(), answer.beginDate, answer.overDate));
        Now.Answer<RandomPkRec_RandomPkSendStatus.request>(_ => ClientSendProtocolMsg.SendGetRandomPkInfo(ShownRid));
        ClientSendProtocolMsg.SendGetRandomPkInfo(ShownRid);
    }
}

public class UINewLuanDouCtrl : MeleeEventCtrl;

/// <summary>The same for the newer melee, which can only be joined while it lasts.</summary>
public class UINewLuanDouScreen() : Screen<UINewLuanDouCtrl>(UIConst.UINewLuanDou)
{
    protected override void Open()
    {
        Now.Opens<UILuanDouHuiFangScreen>(m_Ctrl.btnHuiFang);
        Now.On(m_Ctrl.btnStart.Clicked, () => MeleeDoor.Enter(Shown, ClientSendProtocolMsg.SendNewJoinorLeaveRandomPk));
        Now.Answer<NewRandomPkRec_GetRandomPkInfo.response>(answer =>
        {
            m_Ctrl.Show(Shown, answer.isBegin, answer.nameList.OrEmpty(), answer.beginDate, answer.overDate);
            // Before the melee begins the button is hidden here, whereas the older window leaves
            // it in place but disabled.
            m_Ctrl.btnStart.SetActiveEx(answer.isBegin);
        });
        Now.Answer<NewRandomPkRec_RandomPkSendStatus.request>(_ => ClientSendProtocolMsg.SendNewGetRandomPkInfo(ShownRid));
        ClientSendProtocolMsg.SendNewGetRandomPkInfo(ShownRid);
    }
}
