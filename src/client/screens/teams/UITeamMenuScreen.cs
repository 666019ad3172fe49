namespace Client;

public record UITeamMenuScreenParam(RoleAttr target, Vector3 pos) : ScreenParameter;

public class UITeamMenuCtrl : UICtrlBase
{
    public Node root;
    public ButtonBase btnLook, btnRemove, btnDiss, btnLeave, btnAfk, btnReturn, btnCall, btnRequest, btnTransfer, btnGo;
}

/// <summary>What one can do with a member of the team, oneself included. It opens beside the member.</summary>
public class UITeamMenuScreen() : Screen<UITeamMenuCtrl, UITeamMenuScreenParam>(UIConst.UITeamMenu)
{
    protected override void Open()
    {
        if (m_Param is not { target: var member })
            return;
        var me = Shown.roleAttr;
        var (isSelf, isLeader) = (member.rid == me.rid, me.teamStatus == (long)TeamStatus.LEADER);
        var isDriver = member.roleType == (long)RoleType.NPC;
        Offer(m_Ctrl.btnLook, !isSelf && member.roleType == (long)RoleType.ROLE, () => Look(member));
        Offer(m_Ctrl.btnRemove, isLeader && !isSelf, () => ClientSendProtocolMsg.SendTeamKick(member.rid, ShownRid));
        Offer(m_Ctrl.btnTransfer, MayLead(), () => ClientSendProtocolMsg.SendTeamTransferLeader(member.rid, ShownRid));
        // He may begin a battle meanwhile.
        Now.On(EventManager.OnOthersKnown, _ => m_Ctrl.btnTransfer.SetActiveEx(MayLead()));
        Offer(m_Ctrl.btnLeave, isSelf, () => ClientSendProtocolMsg.SendTeamLeave(ShownRid));
        Offer(m_Ctrl.btnDiss, isSelf && isLeader, () => AskToDissolve(Shown));
        Offer(m_Ctrl.btnReturn, isSelf && me.teamStatus == (long)TeamStatus.AFK, () => ClientSendProtocolMsg.SendReturnTeam(ShownRid));
        Offer(m_Ctrl.btnGo, isDriver, () => ClientSendProtocolMsg.SendBusAirGo(member.rid, ShownRid));
        foreach (var never in new[] { m_Ctrl.btnAfk, m_Ctrl.btnCall, m_Ctrl.btnRequest })
            never.SetActiveEx(false);
        Place(Now, m_Ctrl.root, m_Param.pos);
        // What it offers is for the team as it was.
        var status = me.teamStatus;
        Now.On(EventManager.OnUpdateTeamInfo, _ =>
        {
            if (Shown.roleAttr.teamStatus != status || !Shown.teamInfos.OrEmpty().Values.Any(one => one.roleAttr?.rid == member.rid))
                CloseSelf();
        });

        bool MayLead() => isLeader && !isSelf && !isDriver && Shown.Latest(member).MayLead;
    }

    /// <summary>Nobody is sent away by a slip of the finger. Whoever is alone in his team isn't asked.</summary>
    internal static void AskToDissolve(Role leader)
    {
        var rid = leader.roleAttr.rid;
        var others = leader.teamInfos.OrEmpty().Values.Count(member => member.roleAttr is { } one && one.rid != rid);
        if (others == 0)
            ClientSendProtocolMsg.SendTeamDismiss(rid);
        else
            Ask(Text(TextId.AskToDissolveTeam, others),
                () => leader.roleAttr.teamStatus == (long)TeamStatus.LEADER ? 0 : TextId.NotLeaderAnyMore,
                () => ClientSendProtocolMsg.SendTeamDismiss(rid));
    }

    /// <summary>Whoever is out of view is shown as the team knows him.</summary>
    private void Look(RoleAttr member) => Now.Open<UIRoleInfoScreen>(
        new UIRoleInfoScreenParam(Shown.Latest(member), m_Param!.pos, false));

    private void Offer(ButtonBase button, bool isOffered, Action act)
    {
        button.SetActiveEx(isOffered);
        Now.On(button.Clicked, () =>
        {
            CloseSelf();
            act();
        });
    }
}
