/*
 * Shows another player's card and sends what the viewer asks of him: a fight, a trade, a place in
 * the team, friendship or a block. Open wires the buttons and settles what holds as long as the
 * window is up, while Offer works out the changing part anew at each event about roles. The
 * portrait and name on the card arrive later, through the request that Offer sends and
 * OnGetNewFriendRoleInfo answers. The role in m_Param is only a snapshot, so Offer looks up the
 * latest known state by it.
 */
namespace Client;

public record UIRoleInfoScreenParam(RoleAttr role, Vector3 pos, bool isPK) : ScreenParameter
{
    /// <summary>Whether the player may be challenged, and asked for a place in the team.</summary>
    public bool isPK = isPK;
}

public class UIRoleInfoCtrl : UICtrlBase
{
    public Node root, card;
    public Image imgIcon;
    public Label txtName, txtLv, txtID, txtDetail;
    public ButtonBase btnMsg, btnJion, btnInvite, btnTrading, btnPk, btnFriend, btnBlacklist, btnWatch, btnGuild;
    public Label txtBlack;
    public Image imghead;
    public Label txtAllName;
}

/// <summary>The card of another player, with what one can do with him.</summary>
public class UIRoleInfoScreen() : Screen<UIRoleInfoCtrl, UIRoleInfoScreenParam>(UIConst.UIRoleInfo)
{
    private const int Block = 1, Unblock = 2;

    protected override void Open()
    {
        if (m_Param is not { role: var him })
            return;
        var isBlocked = Role.blackRidList.Exists(blocked => blocked.rid == him.rid);
        // Somebody on the blacklist isn't looked up among the friends, so friend is null for him
        // even if the friend list still holds him.
        var friend = isBlocked ? null : Singleton<Friend>.Instance.m_FirendList.Values.FirstOrDefault(friend => friend.rid == him.rid);
        Do(m_Ctrl.btnPk, () => ClientSendProtocolMsg.SendBattleCreatePvP(him.rid, ShownRid));
        Do(m_Ctrl.btnJion, () => ClientSendProtocolMsg.SendTeamApplyJoinTeam(him.rid, ShownRid));
        Do(m_Ctrl.btnWatch, () => ClientSendProtocolMsg.SendBattleWatch(him.rid, ShownRid));
        Do(m_Ctrl.btnTrading, () => ClientSendProtocolMsg.SendTradeRequest(him.rid, ShownRid));
        Do(m_Ctrl.btnFriend, () => ClientSendProtocolMsg.SendNewFrendRequest(him.rid, false, ShownRid));
        // The click handler below captures this variable, not its value. When the answer about
        // mail friends changes it later, the next click on the blacklist button goes by the new
        // value.
        var isFriend = friend != null;
        Now.On(m_Ctrl.btnBlacklist.Clicked, () =>
        {
            if (isFriend)
                Ask(Text(TextId.AskToBlockFriend, StringUtil.TypedName(him.name)), Manage);
            else
                Manage();
        });
        m_Ctrl.btnFriend.SetActiveEx(Singleton<Friend>.Instance.MayAsk(him.rid));
        m_Ctrl.btnBlacklist.SetActiveEx(!Role.IsMine(him.rid));
        // The label doubles as the memory of the last name asked for. Emptied here, it differs
        // from the role's name in the first Offer, which then requests the card; later calls ask
        // again only after a change of name.
        m_Ctrl.txtName.Text = "";
        m_Ctrl.card.Active = false;
        Offer();
        Now.On(EventManager.OnRoleInfo, _ => Offer());
        Now.On(EventManager.OnOthersKnown, _ => Offer());
        foreach (var never in new[] { m_Ctrl.btnMsg, m_Ctrl.btnInvite, m_Ctrl.btnGuild })
            never.SetActiveEx(false);

        m_Ctrl.txtBlack.Text = Text(isBlocked ? TextId.Unblacklist : TextId.Blacklist);
        m_Ctrl.txtID.Text = $"ID:{him.rid}";
        // Two may be friends whose accounts no longer write to each other, or only write to each other.
        Now.Answer<NewEmail_GetNewEmailFriendList.response>(known =>
        {
            var writes = (friend ?? Shown.Latest(him)).uid is > 0 and var uid && known.friendList.OrEmpty().ContainsKey(uid);
            isFriend = friend != null || writes;
            if (friend != null)
                m_Ctrl.btnFriend.SetActiveEx(!writes);
        });
        ClientSendProtocolMsg.SendGetNewEmailFriendList(ShownRid);
        Now.Answer<NewEmail_GetNewFriendRoleInfo.response>(OnGetNewFriendRoleInfo);

        void Manage()
        {
            ClientSendProtocolMsg.SendNewBlackListManage(him.rid, isBlocked ? Unblock : Block, ShownRid);
            CloseSelf();
        }
    }

    /// <summary>What he does now decides, and he may be called otherwise, look otherwise or have another family by now.</summary>
    private void Offer()
    {
        var (me, him) = (Shown.roleAttr, Shown.Latest(m_Param!.role));
        // Whether one can join is judged by the leader, taken to be the first rid of the team. For
        // a player 30 with teamRids [12, 30], role 12 is used if otherRoles knows it; without a
        // team, or with 12 unknown, it is the player himself.
        var leader = him is { teamIndex: > 0, teamRids: [var first, ..] }
            && Shown.otherRoles.GetValueOrDefault(first) is { roleAttr: var seen } ? seen : him;
        m_Ctrl.btnPk.SetActiveEx(m_Param.isPK && me.WhyNotFight(him) == 0);
        m_Ctrl.btnJion.SetActiveEx(m_Param.isPK && me.WhyNotJoin(leader) == 0);
        m_Ctrl.btnWatch.SetActiveEx(me.IsAtPeace && him.status == (long)RoleStatus.BATTLE);
        m_Ctrl.btnTrading.SetActiveEx(me.WhyNotTrade(him) == 0);
        m_Ctrl.imgIcon.Sprite = UITool.GetHeadSprite(him.headId);
        m_Ctrl.txtLv.Text = StringUtil.GetLevel(him.trans, him.level);
        m_Ctrl.txtDetail.Text = him.guildName is { Length: > 0 } ? StringUtil.TypedName(him.guildName) : Text(TextId.NoFamily);
        if (StringUtil.TypedName(him.name) is var name && m_Ctrl.txtName.Text != name)
        {
            m_Ctrl.txtName.Text = name;
            ClientSendProtocolMsg.SendGetNewFriendRoleInfo(him.rid, ShownRid);
        }
    }

    /// <summary>Other windows ask for the cards of other players.</summary>
    private void OnGetNewFriendRoleInfo(NewEmail_GetNewFriendRoleInfo.response card)
    {
        // A rid of 0 in the answer is let through as fitting the open card; another rid has to
        // equal that of the player shown.
        if (card.tarGetRid != 0 && card.tarGetRid != m_Param?.role.rid)
            return;
        (m_Ctrl.imghead.Sprite, m_Ctrl.txtAllName.Text) = (UITool.GetMail((int)card.headId), StringUtil.TypedName(card.name));
        m_Ctrl.card.Active = true;
    }

    /// <summary>
    /// For requests that go out at once and end the window. The blacklist button is wired by hand
    /// instead, because it may have to ask first and must stay open until then.
    /// </summary>
    private void Do(ButtonBase button, Action act) => Now.On(button.Clicked, () =>
    {
        act();
        CloseSelf();
    });
}
