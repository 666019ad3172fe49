/*
 * Drives the signs for notices and letters in the corner panel: the throbbing bell, the blinking
 * head of a writer and the dots of the mailbox. HearNotices, called at the end of Open, registers
 * the handlers, then asks the server for the present state; answers and pushes end in redPoint,
 * whose changes call Ring, or in ShowNewMail. Letters that come while their window is open wait in
 * _unread until it closes. The bell, the red points and the blinking scheduler are fields shared
 * with the rest of the class, and Loaded must have made the first two.
 */
namespace Client;

// Who has written to the player, and who waits for an answer.
public partial class ChatPanelScreen
{
    private const int SystemHead = 100086, StrangerHead = UINewMailStangerScreen.Head;
    private const float Blink = 0.5f, NoticesEvery = 10;

    /// <summary>Whose letters the head in the panel leads to.</summary>
    private UINewMailScreenParameter? _writer;

    /// <summary>What has come while the letters were open, and hasn't been read there.</summary>
    private readonly Dictionary<long, (int Head, UINewMailScreenParameter Writer)> _unread = [];

    private void HearNotices()
    {
        _writer = null;
        _unread.Clear();
        Now.Answer<Other_GetRoleMessageTip.response>(GetRoleMessageTipResponse);
        Now.AnswerOfAnyRole<Other_SendRoleMessageToClient.request>(SendRoleMessageToClientResponse);
        Now.Answer<NewEmail_SendNewEmailMsgToClient.request>(mail =>
            OnNewMail(mail.msgUniqueIndex, HeadOf(mail.senderRid, mail.senderHeadId), mail.senderName, new(1, mail.senderRid)));
        Now.Answer<StrangerEmail_SendStrangerEmailMsgToRole.request>(mail =>
            OnNewMail(mail.msgUniqueIndex, StrangerHead, mail.senderName, new(2, mail.senderRid)));
        Now.On(EventManager.OnMailRead, letter => _unread.Remove(letter));
        Now.Answer<NewEmail_NewFriendRedTip.response>(SendGetFriendMessageTip);
        Now.On(EventManager.OnMail, CountMails);
        var count = Now.Gathered(AskForMails);
        Now.Route<Email_EmailInfo.request>(arg =>
        {
            if (arg.newEmail)
                count();
        });
        AskForMails();
        ClientSendProtocolMsg.SendGetRoleMessageTip(ShownRid);
        // Nobody tells again of what has come while the line was lost.
        Now.Answer<Role_LoginComplete.request>(_ =>
        {
            AskForMails();
            ClientSendProtocolMsg.SendGetRoleMessageTip(ShownRid);
            // The answer goes straight to ShowNewMail, without the look at the open window that
            // OnNewMail takes, so asking now would make the head blink over letters that are being
            // read.
            if (!GameUIManager.Instance.IsHasUI<UINewMailScreen>())
                ClientSendProtocolMsg.SendGetFriendMessageTip(ShownRid);
        });
        // Nobody tells when a wish has run out, or has been granted elsewhere. Windows that hide the chat don't end this.
        Now.Own(Scheduler.Get(CoroutineMgr.Instance, -1, NoticesEvery, () =>
        {
            // New notices are pushed, so the question is needed only while the sign is on, to find
            // out whether it may go off.
            if (redPoint.pointNum > 0)
                ClientSendProtocolMsg.SendGetRoleMessageTip(ShownRid);
        }).StartScheduler());
        ClientSendProtocolMsg.SendGetFriendMessageTip(ShownRid);
    }

    /// <summary>
    /// The furthest page that CountMails has asked for in its search for unread letters. Only the
    /// answer for this page carries the search on, and an answer for page 1 starts it again.
    /// </summary>
    private long _nextMails;

    private void AskForMails() => ClientSendProtocolMsg.SendNewEmailInfo(1, ShownRid);

    /// <summary>A page has as many dots as letters that have not been read, or still hold something. The window may show another
    /// role's.</summary>
    private void CountMails(Email_NewEmailInfo.response answer, long rid)
    {
        if (rid != ShownRid || RedPointManager.Instance.GetRedPoint("Mail") is not { } root)
            return;
        // Pages past the last one lose their dots: with allPage at 2, the child "3" is emptied.
        // The keys under "Mail" have to be numbers, or int.Parse throws.
        foreach (var (_, gone) in root.childPoint.Where(page => int.Parse(page.Key) > answer.allPage))
            gone.OnRemoveAll();
        var dot = root.GetRedPoint($"{answer.page}") ?? root.OnCreatePoint($"{answer.page}", new RedPoint(null))!;
        // Emptied before it is counted, so a page that is answered twice doesn't count its letters
        // twice.
        dot.OnRemoveAll();
        foreach (var _ in answer.emailInfo.OrEmpty().Where(mail => !mail.emailReadFlag || OpenMailScreen.HoldsGifts(mail)))
            dot.OnAdd();
        if (answer.page == 1)
            _nextMails = 1;
        // Older letters may still be unread. The mailbox asks for its pages itself.
        if (root.pointNum == 0 && answer.page == _nextMails && answer.page < answer.allPage)
            ClientSendProtocolMsg.SendNewEmailInfo(++_nextMails, rid);
    }

    private static bool IsLoggedIn(long rid) => Role.hadLoginRid.GetValueOrDefault(rid);
    /// <summary>
    /// A sender's uid below 1 stands for the system: 0 gives SystemHead, whatever head came with
    /// it.
    /// </summary>
    private static int HeadOf(long uid, long head) => uid < 1 ? SystemHead : (int)head;

    private void GetRoleMessageTipResponse(Other_GetRoleMessageTip.response answer)
    {
        roleMessageTips = answer.tipInfo.OrEmpty();
        // The answer tells only whether somebody waits, so a point is added only at 0; otherwise
        // each repeated question would raise the count. Pushes add one each, and OnRemoveAll takes
        // them all away together.
        if (!roleMessageTips.Any(role => IsLoggedIn(role.Key) && role.Value.IsAny))
            redPoint.OnRemoveAll();
        else if (redPoint.pointNum == 0)
            redPoint.OnAdd();
    }

    private void SendRoleMessageToClientResponse(Other_SendRoleMessageToClient.request push)
    {
        if (!IsLoggedIn(push.targetRid))
            return;
        redPoint.OnAdd();
        _latestNotice = push;
        // Before the first answer there is no dictionary, and a role may have no entry in it. Then
        // the push still rings the bell and is kept in _latestNotice.
        roleMessageTips?.GetValueOrDefault(push.targetRid)?.Note(MessageTogType.Of(push.type), true);
    }

    private void OpenMessages()
    {
        if (StateMachine.Instance.CurrentState is Battle or WatchBattle)
            Tip(TextId.ForbiddenInBattle);
        else
        {
            // The ??= keeps an empty dictionary in the field as well, so the field and the
            // parameter start from the same one. In a battle this isn't reached, and _latestNotice
            // waits for the next click.
            GameUIManager.Instance.OpenUI<UIMessageScreen>(new UIMessageScreenParameter(roleMessageTips ??= []) { latest = _latestNotice },
                isAsycLoad: true);
            _latestNotice = null;
        }
    }

    /// <summary>The sign of the notices throbs as long as somebody waits.</summary>
    private void Ring(bool isOn)
    {
        _ringing?.Kill();
        _ringing = null;
        if (!_bell.Alive())
            return;
        _bell.Get<Animator>()?.Set("isPlay", isOn ? 1 : 0);
        // A tween that is killed midway leaves the bell at any size up to 1.3, so it is set back
        // before it rests or throbs anew.
        _bell.LocalScale = Vector3.One;
        if (isOn)
            _ringing = new Sequence().Append(Tween.Scale(_bell, new(1.3f), 0.3f)).Append(Tween.Scale(_bell, Vector3.One, 0.3f)).Loops(-1);
    }

    private void SendGetFriendMessageTip(NewEmail_NewFriendRedTip.response answer)
    {
        if (answer.isStranger)
            ShowNewMail(StrangerHead, new(2, 0));
        else if (answer.HasUid)
            ShowNewMail(HeadOf(answer.uid, answer.headId), new(1, answer.uid));
    }

    private void OnNewMail(long letter, int head, string? sender, UINewMailScreenParameter writer)
    {
        if (GameUIManager.Instance.IsHasUI<UINewMailScreen>())
        {
            // Kept by the letter's id, so that OnMailRead can take out exactly what was read in
            // the open window.
            _unread[letter] = (head, writer);
            return;
        }

        ShowNewMail(head, writer);
        if (!string.IsNullOrEmpty(sender))
            ChatLogic.SendToChatMsg(TextId.WroteToYou, StringUtil.TypedName(sender));
    }

    private void ShowNewMail(int head, UINewMailScreenParameter writer)
    {
        _writer = writer;
        m_Ctrl.imgTouXiang.Sprite = UITool.GetMail(head);
        ShowMailHead(true);
        // Two schedulers would both toggle the head, and the field could stop only the newer one.
        newMailSch?.StopScheduler();
        newMailSch = Scheduler.Get(CoroutineMgr.Instance, -1, Blink,
            () => m_Ctrl.imgTouXiang.SetActiveEx(!m_Ctrl.imgTouXiang.GetActiveEx()))
            .StartScheduler();
    }

    /// <summary>Whatever has led to the letters.</summary>
    private void OnOpenUI(ScreenBase opened)
    {
        if (opened is not UINewMailScreen)
            return;
        // Stopped before the head is hidden, as another blink would bring it back beside the mail
        // icon.
        newMailSch?.StopScheduler();
        _writer = null;
        ShowMailHead(false);
    }

    /// <summary>Whoever wrote meanwhile may stand far down in the list.</summary>
    private void OnLettersClosed()
    {
        if (_unread.Count == 0)
            return;
        // The panel has room for one head, so one writer stands for all, and the others are
        // dropped with the Clear below.
        var (head, writer) = _unread.Values.Last();
        ShowNewMail(head, writer);
        _unread.Clear();
    }

    private void ShowMailHead(bool isShown)
    {
        m_Ctrl.imgTouXiang.SetActiveEx(isShown);
        m_Ctrl.imgYoujian.SetActiveEx(!isShown);
    }
}
