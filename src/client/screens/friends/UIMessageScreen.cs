/*
 * Lets the player accept or decline what others ask of the account's roles, for one role and one
 * kind at a time. Open chooses `rid` and then a tab; SetMode asks the server for that list, and
 * GetRoleMessageResponse makes rows of the answer. A row sends its decision itself and reports it
 * by EventManager.OnMessageItem, whereupon the window takes it out and asks for the list again.
 * The points on the tabs come from roleMessageTips, which lists, pushes and tips all write to.
 */
using NoticeInfo = SprotoType.Other_GetRoleMessage.response.roleMessageInfo;
using TipInfo = SprotoType.Other_GetRoleMessageTip.response.roleMessageTipInfo;

namespace Client;

/// <summary>
/// The values must run on from 1 without a gap: value - 1 is the index into both the toggles and
/// the server's numbers.
/// </summary>
public enum MessageTogType { family = 1, PVP, friend, exchange, team }

/// <summary>Of which kinds a role has notices that wait for an answer.</summary>
internal static class WaitingKinds
{
    /// <summary>The numbers that the server has for the kinds.</summary>
    private static readonly int[] _numbers = [1, 2, 4, 5, 3];

    extension(MessageTogType kind)
    {
        public int Number => _numbers[(int)kind - 1];

        // Looks the number up in the other direction: 5 is found at index 3 and gives exchange,
        // and 3 at index 4 gives team. A number that isn't there, such as 0, gives null.
        public static MessageTogType? Of(long number) =>
            Array.IndexOf(_numbers, (int)number) is >= 0 and var at ? (MessageTogType)(at + 1) : null;
    }

    extension(TipInfo tips)
    {
        public bool IsAny => Enum.GetValues<MessageTogType>().Any(tips.Has);

        public bool Has(MessageTogType kind) => kind switch
        {
            MessageTogType.family => tips.haveGuild,
            MessageTogType.PVP => tips.havePVP,
            MessageTogType.friend => tips.haveFriend,
            MessageTogType.exchange => tips.haveTrade,
            _ => tips.haveTeam,
        };

        // A null kind fits no case and changes nothing, so a push with an unknown number does no
        // harm to the tips.
        public void Note(MessageTogType? kind, bool waits)
        {
            switch (kind)
            {
                case MessageTogType.family: tips.haveGuild = waits; break;
                case MessageTogType.PVP: tips.havePVP = waits; break;
                case MessageTogType.friend: tips.haveFriend = waits; break;
                case MessageTogType.exchange: tips.haveTrade = waits; break;
                case MessageTogType.team: tips.haveTeam = waits; break;
            }
        }
    }
}

/// <summary>Which roles have notices of which kinds. The window keeps the opener's own list up to date.</summary>
public record UIMessageScreenParameter(Dictionary<long, TipInfo> roleMessageTips) : ScreenParameter
{
    /// <summary>The latest notice, if one has come since the last look.</summary>
    public Other_SendRoleMessageToClient.request? latest;
}

public class UIMessageCtrl : UICtrlBase
{
    /// <summary>In the order of the kinds.</summary>
    public List<ToggleBase> toggles = [];

    public ButtonBase allRefuse;
    public ReuseLayout familyLayout;
    public Node noInfo, familyPoint, PVPPoint, friendPoint, exchangePoint, teamPoint;
}

/// <summary>What other players want of the account's roles, to be accepted or declined.</summary>
public class UIMessageScreen() : Screen<UIMessageCtrl, UIMessageScreenParameter>(UIConst.UIMessage)
{
    private Rows<NoticeRow> _rows;
    private List<NoticeRow> nowInfo = [];
    private long rid;
    /// <summary>
    /// Starts at 0, which is none of the kinds, so the first SetMode sees a change.
    /// </summary>
    private MessageTogType type;

    private Node PointOf(MessageTogType kind) => kind switch
    {
        MessageTogType.family => m_Ctrl.familyPoint,
        MessageTogType.PVP => m_Ctrl.PVPPoint,
        MessageTogType.friend => m_Ctrl.friendPoint,
        MessageTogType.exchange => m_Ctrl.exchangePoint,
        _ => m_Ctrl.teamPoint,
    };

    protected override void Loaded()
    {
        Life.Atlas("uispr_message");
        Life.Own(() => ClientSendProtocolMsg.SendGetRoleMessageTip(ShownRid));
    }

    protected override void Open()
    {
        // Chosen before the tabs and points are set up, since they all read it.
        rid = Asked();
        _rows = new(Now, m_Ctrl.familyLayout, typeof(UIMessageItemScreen), key: row => row.Info.uniqueIndex)
        {
            Buttons = [m_Ctrl.allRefuse],
        };
        Now.On(m_Ctrl.allRefuse.Clicked, RefuseAll);
        Now.On(EventManager.OnMessageHead, OnMessageHead);
        // He goes at once: whoever says yes to one after another sees whom the next press means.
        Now.On(EventManager.OnMessageItem, decided =>
        {
            // Taken out of nowInfo as well as off the screen, or RefuseAll would answer the same
            // notice a second time.
            _rows.Show(nowInfo = nowInfo.FindAll(notice => notice.Info.uniqueIndex != decided), stay: true);
            SetMode(type);
        });
        // Whoever agrees to a duel would have to look for it below the window.
        Now.On(EventManager.OnBattle, begins =>
        {
            if (begins)
                CloseSelf();
        });
        Now.Answer<Other_GetRoleMessage.response>(GetRoleMessageResponse);
        // Listens for all roles, because a notice for one that isn't shown still has to light its
        // point.
        Now.AnswerOfAnyRole<Other_SendRoleMessageToClient.request>(SendRoleMessageToClientResponse);
        // The chat asks for them now and then, as wishes run out.
        Now.Answer<Other_GetRoleMessageTip.response>(answer =>
        {
            // Roles that the answer doesn't name keep the tips they had.
            foreach (var (role, tips) in answer.tipInfo.OrEmpty())
                m_Param?.roleMessageTips[role] = tips;
            ShowPoints();
        });
        foreach (var kind in Enum.GetValues<MessageTogType>())
            Now.WhenOn(m_Ctrl.toggles[(int)kind - 1].Changed, () => SetMode(kind));

        Life.Roles(HeadType.message, m_Param?.roleMessageTips, rid);
        ShowPoints();
        // Must follow the binding of the tabs, as the change of a tab is what asks for the first
        // list. Without a latest notice, or with an unknown type, it begins with PVP.
        Turn(MessageTogType.Of(m_Param?.latest?.type ?? 0) ?? MessageTogType.PVP);
    }

    /// <summary>Whom the player was last told of, or else the role in front, unless only another one has something to answer.</summary>
    private long Asked() =>
        Role.hadLoginRid.Where(role => role.Value).Select(role => role.Key)
            .OrderBy(role => role != m_Param?.latest?.targetRid).ThenBy(role => role != Role.realCurLoginRid).ThenBy(role => role)
            .FirstOrDefault(role => TipsOf(role)?.IsAny == true, Role.realCurLoginRid);

    /// <summary>To this kind, unless only others wait: duels first, which wait for the shortest time.</summary>
    private void Turn(MessageTogType first)
    {
        // False sorts before true, so the wanted kind comes first, then PVP, then the others in
        // their order. If friend is wanted but only family and PVP wait, PVP is taken; if nothing
        // waits, it stays with friend.
        var kind = Enum.GetValues<MessageTogType>().OrderBy(kind => kind != first).ThenBy(kind => kind != MessageTogType.PVP)
            .FirstOrDefault(kind => TipsOf(rid)?.Has(kind) == true, first);
        // OnMessageHead needs this to raise Changed even if the tab is already on, since nothing
        // else there asks for the new role's list.
        m_Ctrl.toggles[(int)kind - 1].NewIsOn = true;
    }

    /// <summary>
    /// Makes an entry for a role that has none and stores it in the opener's dictionary, so that
    /// what Note writes into it is kept. Null only if the window has no list.
    /// </summary>
    private TipInfo? TipsOf(long role) =>
        m_Param?.roleMessageTips is { } all ? all.GetValueOrDefault(role) ?? (all[role] = new() { rid = role }) : null;

    private void ShowPoints()
    {
        foreach (var kind in Enum.GetValues<MessageTogType>())
            PointOf(kind).SetActiveEx(TipsOf(rid)?.Has(kind) == true);
        GameUIManager.Instance.GetUI<UIWuKaiScreen>()?.ShowTips();
    }

    private void SetMode(MessageTogType kind)
    {
        // For the same kind the rows stay until the answer comes, so that the list doesn't flicker
        // after each decision.
        if (kind != type)
            Clear();
        type = kind;
        Now.Asks(() => ClientSendProtocolMsg.SendGetRoleMessage(kind.Number, rid, ShownRid));
    }

    private void OnMessageHead(long role, Node point, HeadType headType)
    {
        // The event also carries heads of other types, which are no concern of this window.
        if (headType != HeadType.message || role == rid)
            return;
        rid = role;
        // Needed here because the kind can stay the same, and SetMode clears only when it changes.
        // The old role's rows would stay under the new one.
        Clear();
        ShowPoints();
        Turn(type);
    }

    /// <summary>Until the others come there is nothing to decide.</summary>
    private void Clear()
    {
        _rows.Show(nowInfo = []);
        // Hidden too, since an empty list isn't known to be empty before the answer.
        m_Ctrl.noInfo.SetActiveEx(false);
    }

    /// <summary>
    /// An answer for another role is passed over, while a targetRid of 0 is taken as meant for the
    /// one shown. It is also passed over while a decision is awaited, as it could bring back a
    /// notice that was just decided.
    /// </summary>
    private void GetRoleMessageResponse(Other_GetRoleMessage.response answer)
    {
        // Another list follows each decision.
        if (answer.targetRid != 0 && answer.targetRid != rid
            || Common.m_ThreadPoolMgr.IsAwaited(ShownRid, nameof(Other_HandleRoleMessage)))
            return;
        var list = type switch
        {
            MessageTogType.family => answer.guildMessageList,
            MessageTogType.PVP => answer.pvpMessageList,
            MessageTogType.friend => answer.friendMessageList,
            MessageTogType.exchange => answer.tradeMessageList,
            _ => answer.teamMessageList,
        };
        // Each row keeps the kind and role it was listed for, so its buttons don't depend on what
        // the window shows later.
        nowInfo = [.. _rows.InPlace(list.OrEmpty().Values.Select(notice => new NoticeRow(notice, type, rid)))];
        // The list corrects the tip both ways: an empty one puts the point out.
        TipsOf(rid)?.Note(type, nowInfo.Count > 0);
        ShowPoints();
        _rows.Show(nowInfo, stay: true);
        m_Ctrl.noInfo.SetActiveEx(nowInfo.Count == 0);
    }

    private void SendRoleMessageToClientResponse(Other_SendRoleMessageToClient.request push)
    {
        TipsOf(push.targetRid)?.Note(MessageTogType.Of(push.type), true);
        ShowPoints();
        if (push.targetRid == rid)
            SetMode(type);
    }

    private void RefuseAll()
    {
        // Expired notices aren't sent. If the list holds nothing else, it is still asked for again
        // below instead of telling the player that there is nothing to decide.
        foreach (var notice in nowInfo.Where(notice => notice.SecondsLeft > 0))
            ClientSendProtocolMsg.SendHandleRoleMessage(type.Number, notice.Info.uniqueIndex, rid, false, ShownRid);
        if (nowInfo.Count > 0)
            SetMode(type);
        else
            Tip(TextId.NothingToDecide);
    }
}

public sealed record NoticeRow(NoticeInfo Info, MessageTogType Kind, long Role)
{
    /// <summary>
    /// Measured against the game's standard time, in seconds. 0 or less means that the time is up.
    /// </summary>
    public long SecondsLeft => Info.overDate - TimeUtil.Instance.UnifiedStandardTimeSeconds;
}

public class UIMessageItemCtrl : UISubCtrlBase
{
    public Label timeData, countdown, info;
    public UICommonHeadCtrl headCtrl;
    public ButtonBase btnAgree, btnDisagree;
}

/// <summary>Somebody's wish, with the time that is left to answer it.</summary>
public class UIMessageItemScreen : Cell<UIMessageItemCtrl, NoticeRow>
{
    /// <summary>
    /// The highest teamType that has a text, and the one kind of team notice that the role must
    /// accept itself.
    /// </summary>
    private const int Leads = 3;

    protected override void Fill()
    {
        var notice = Row.Info;
        m_Ctrl.headCtrl.Use<UICommonHeadScreen>(new UICommonHeadScreenParam(notice.sendRid, notice.senderHeadId, notice.senderName));
        m_Ctrl.timeData.Text = TimeUtil.ConvertUnixTimeToString(notice.date);
        // The texts of a group follow one another: guildType 2 gives InvitesToFamily + 1, and
        // teamType 3 gives InvitesToTeam + 2. The case with the family's name must stand first, as
        // the next one fits guildType 1 too. Types outside the ranges get no text.
        m_Ctrl.info.Text = Row.Kind switch
        {
            MessageTogType.family when notice.guildType == 1
                && MultiDataMgr<Role>.GetEx(Row.Role).FamiliesOffered.GetValueOrDefault(notice.senderName) is { Length: > 0 } family =>
                Text(TextId.InvitesToFamily) + Text(TextId.ThatFamily, family),
            MessageTogType.family when notice.guildType is 1 or 2 => Text(TextId.InvitesToFamily + notice.guildType - 1),
            MessageTogType.PVP => Text(TextId.WantsToSpar),
            MessageTogType.friend => Text(TextId.WantsToBeFriends),
            MessageTogType.exchange => Text(TextId.WantsToTrade),
            MessageTogType.team when notice.teamType is >= 1 and <= Leads => Text(TextId.InvitesToTeam + notice.teamType - 1),
            _ => "",
        };
        // Called once directly, so that countdown and buttons are right before the scheduler's
        // first round.
        DataTime();
        Now.Own(Scheduler.Get(m_Ctrl, -1, 1, DataTime).StartScheduler());
        Now.On(m_Ctrl.btnAgree.Clicked, () => OnClick(true));
        Now.On(m_Ctrl.btnDisagree.Clicked, () => OnClick(false));
    }

    private void DataTime()
    {
        var left = Row.SecondsLeft;
        m_Ctrl.countdown.Text = left < 1 ? Text(TextId.MessageExpired) : TimeUtil.getLeftTime(left);
        m_Ctrl.btnAgree.SetActiveEx(left > 0);
        m_Ctrl.btnDisagree.SetActiveEx(left > 0);
    }

    /// <summary>Some things only the role itself can begin, so the player is asked to become it.</summary>
    private void OnClick(bool result)
    {
        // Held for the question below, because the cell may show another notice by the time it is
        // answered.
        var row = Row;
        var (notice, kind, role) = row;
        // Declining can be done for any role; only agreeing may need the switch. The notice isn't
        // answered here, so it still waits after the role has changed.
        if (result && role != Role.realCurLoginRid
            && (kind is MessageTogType.PVP or MessageTogType.exchange || kind == MessageTogType.team && notice.teamType == Leads))
        {
            Ask(Text(TextId.AskToSwitchForMessage),
                () => row.SecondsLeft > 0 ? 0 : TextId.MessageExpired,
                () => SwitchRole.To(role));
            return;
        }

        // Sent before the broadcast, which makes the window ask for the list.
        // GetRoleMessageResponse can then see that a decision is awaited and pass over a list from
        // before it.
        ClientSendProtocolMsg.SendHandleRoleMessage(kind.Number, notice.uniqueIndex, role, result, ShownRid);
        EventManager.OnMessageItem.BroadcastMessage(notice.uniqueIndex);
    }
}
