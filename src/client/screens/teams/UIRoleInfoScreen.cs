namespace Client;

/// <summary>What the card shows of a player, as it was when it was asked for.</summary>
public sealed class NewRoleInfo
{
    public long rid, teamIndex, status, headId, trans, level;
    public string name = "", guildName = "";
}

public class UIRoleInfoScreenParam(RoleAttr _role, Vector3 _pos, bool _isPK) : ScreenParameter
{
    public readonly NewRoleInfo role = new()
    {
        rid = _role.rid,
        teamIndex = _role.teamIndex,
        status = _role.status,
        headId = _role.headId,
        name = _role.name ?? "",
        trans = _role.trans,
        level = _role.level,
        guildName = _role.guildName ?? "",
    };

    public Vector3 pos = _pos;

    /// <summary>Whether the player may be challenged, and asked for a place in the team.</summary>
    public bool isPK = _isPK;
}

public class UIRoleInfoCtrl : UICtrlBase
{
    public Node root;
    public Image imgIcon;
    public Label txtName, txtLv, txtID, txtDetail;
    public ButtonBase btnMsg, btnJion, btnInvite, btnTrading, btnPk, btnFriend, btnBlacklist, btnWatch, btnGuild;
    public Label txtBlack;
    public Image imghead;
    public Label txtAllName;
    public UIImgHuanPi huanPi;
}

/// <summary>The card of another player, with what one can do with him.</summary>
public class UIRoleInfoScreen(ScreenParameter? p) : Screen<UIRoleInfoCtrl, UIRoleInfoScreenParam>(UIConst.UIRoleInfo, p)
{
    private const int Block = 1, Unblock = 2;

    protected override void Open()
    {
        if (m_Param is not { role: var him })
            return;
        var friend = Singleton<Friend>.Instance.m_FirendList.Values.FirstOrDefault(friend => friend.rid == him.rid);
        var (isBlocked, isMine) = (Role.blackRidList.Exists(blocked => blocked.rid == him.rid), Role.hadLoginRid.ContainsKey(him.rid));
        Offer(m_Ctrl.btnPk, m_Param.isPK, () => ClientSendProtocolMsg.SendBattleCreatePvP(him.rid, ShownRid));
        Offer(m_Ctrl.btnJion, MayJoin, () => ClientSendProtocolMsg.SendTeamApplyJoinTeam(him.rid, ShownRid));
        Now.On(EventManager.OnRoleInfo, _ => m_Ctrl.btnJion.SetActiveEx(MayJoin));
        Offer(m_Ctrl.btnWatch, him.status == (long)RoleStatus.BATTLE, () => ClientSendProtocolMsg.SendBattleWatch(him.rid, ShownRid));
        Offer(m_Ctrl.btnFriend, Singleton<Friend>.Instance.MayAsk(him.rid),
            () => ClientSendProtocolMsg.SendNewFrendRequest(him.rid, false, ShownRid));
        Offer(m_Ctrl.btnTrading, true, () => ClientSendProtocolMsg.SendTradeRequest(him.rid, ShownRid));
        Offer(m_Ctrl.btnBlacklist, !isMine,
            () => ClientSendProtocolMsg.SendNewBlackListManage(him.rid, isBlocked ? Unblock : Block, ShownRid));
        foreach (var never in new[] { m_Ctrl.btnMsg, m_Ctrl.btnInvite, m_Ctrl.btnGuild })
            never.SetActiveEx(false);

        m_Ctrl.txtBlack.Text = Text(isBlocked ? TextId.Unblacklist : TextId.Blacklist);
        m_Ctrl.imgIcon.Sprite = UITool.GetHeadSprite(him.headId);
        m_Ctrl.txtName.Text = StringUtil.TypedName(him.name);
        m_Ctrl.txtLv.Text = StringUtil.GetLevel(him.trans, him.level);
        m_Ctrl.txtID.Text = $"ID:{him.rid}";
        m_Ctrl.txtDetail.Text = him.guildName.Length > 0 ? StringUtil.TypedName(him.guildName) : Text(TextId.NoFamily);
        if (friend != null)
        {
            // Two may be friends whose accounts no longer write to each other.
            Now.Answer<NewEmail_GetNewEmailFriendList.response>(known =>
                m_Ctrl.btnFriend.SetActiveEx(!known.friendList.OrEmpty().ContainsKey(friend.uid)));
            ClientSendProtocolMsg.SendGetNewEmailFriendList(ShownRid);
        }

        Now.Answer<NewEmail_GetNewFriendRoleInfo.response>(OnGetNewFriendRoleInfo);
        ClientSendProtocolMsg.SendGetNewFriendRoleInfo(him.rid, ShownRid);
    }

    private bool MayJoin => m_Param is { isPK: true, role.teamIndex: >= 1 } && Shown.roleAttr.teamIndex == 0;

    /// <summary>Other windows ask for the cards of other players.</summary>
    private void OnGetNewFriendRoleInfo(NewEmail_GetNewFriendRoleInfo.response card)
    {
        if (card.tarGetRid != 0 && card.tarGetRid != m_Param?.role.rid)
            return;
        (m_Ctrl.imghead.Sprite, m_Ctrl.txtAllName.Text) = (UITool.GetMail((int)card.headId), StringUtil.TypedName(card.name));
    }

    private void Offer(ButtonBase button, bool isOffered, Action act)
    {
        button.SetActiveEx(isOffered);
        Now.On(button.Clicked, () =>
        {
            act();
            CloseSelf();
        });
    }
}
