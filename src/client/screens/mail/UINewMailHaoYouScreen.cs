/*
 * Shows the conversation with one friend, on top of what LetterPage does for letters in general.
 * UpdateScreen opens the page for a friend, Request asks for the letters, and the answers
 * registered in Hear fill, extend or correct the list. Letters may bring things: Look opens what
 * was sent or received, OnClickFuJian writes a letter with enclosures, and ShowWaiting lights the
 * red point while something from the friend waits. Many answers carry ids, which are compared with
 * targetRid or _looked, since the friend may have changed in the meantime.
 */
using MailFriend = SprotoType.NewEmail_GetNewEmailFriendList.response.friendInfo;

namespace Client;

public class UINewMailHaoYouCtrl : LetterPageCtrl { public ButtonBase btnFuJian, btnAllFuJian, btnJiLu, btnInfo; public Node redPoint; }

/// <summary>The letters of a friend, which may bring things and pets.</summary>
public class UINewMailHaoYouScreen : LetterPage
{
    private MailFriend? targetRoleAttr;
    /// <summary>
    /// The letter looked at last. Answers about the contents of a letter are matched with it and
    /// written into it.
    /// </summary>
    private NewEmailfMsgInfo? _looked;

    /// <summary>
    /// Hides the member of the base to give the friend page's own buttons, so the page must be used
    /// with a UINewMailHaoYouCtrl.
    /// </summary>
    private new UINewMailHaoYouCtrl m_Ctrl => (UINewMailHaoYouCtrl)ctrl!;
    protected override string Mark => "HaoYou";

    public void UpdateScreen(MailFriend friend)
    {
        targetRoleAttr = friend;
        // Put out until the letters of this friend have come and ShowWaiting can judge by them.
        m_Ctrl.redPoint.SetActiveEx(false);
        Open(friend.uid, friend.name, (int)friend.headId);
    }

    /// <summary>What a friend has sent is taken, what the player has sent only seen.</summary>
    public override void Look(NewEmailfMsgInfo letter)
    {
        _looked = letter;
        if (letter.senderRid == MyUid)
            GameUIManager.Instance.OpenUI<UILookMailScreen>(new UILookMailScreenParameter
            {
                uid = targetRid,
                msgUniqueIndex = letter.msgUniqueIndex,
                info = letter.msg ?? "",
                txtName = targetRoleAttr?.diyName ?? "",
            }, isAsycLoad: true);
        else
            OpenInbox(letter.msgUniqueIndex);
    }

    protected override void Hear()
    {
        Now.AnswerOrRefusal<NewEmail_GetNewEmailFriendInfo.response>(answer =>
        {
            // An answer without FriendInfo is passed on as uid 0 with no list.
            Fill(answer.FriendInfo?.uid ?? 0, answer.FriendInfo?.msgList);
            ShowWaiting();
        });
        Now.Answer<NewEmail_SendNewEmailMsgToClient.request>(OnSendNewEmailMsgToClient);
        Now.AnswerOrRefusal<NewEmail_SendNewEmailMsgIsOk.request>(answer => OnSent(answer.isOK, answer.NewEmailfMsgInfo));
        Now.Answer<NewEmail_SendNewEmailMsgIsReaded.request>(read =>
        {
            OnRead(read.fUid, read.msgUniqueIndex);
            // It also comes when nothing is left in it.
            if (SavemsgInfos.Exists(letter => letter is { hasThing: true, thingIsEmpty: false }
                && letter.msgUniqueIndex == read.msgUniqueIndex))
                Request();
        });
        Now.Answer<NewEmail_GetNewFrendThings.response>(taken =>
        {
            if (taken.fRid == targetRid)
                Request();
        });
        // Nobody tells when the friend takes out some of it.
        Now.Answer<NewEmail_GetNewFrendThingsInfo.request, NewEmail_GetNewFrendThingsInfo.response>(
            asked => asked.msgUniqueIndex == _looked?.msgUniqueIndex, left =>
            {
                // Items and pets count together: no items and one pet make 1, so the letter is not
                // empty.
                _looked?.thingIsEmpty = left.itemInfoList.OrEmpty().Count + left.petInfoList.OrEmpty().Count == 0;
                _looked?.thingDate = left.thingDate;
                Show(stay: true);
            });
        Now.On(m_Ctrl.btnFuJian.Clicked, OnClickFuJian);
        Now.On(m_Ctrl.btnAllFuJian.Clicked, () => OpenInbox());
        // Built at the click, so the log gets the partner and letters of that moment.
        Now.Opens<UIChatLogScreen>(m_Ctrl.btnJiLu, () => new UIChatLogScreenParameter(targetRid, myName, PartnerName, SavemsgInfos));
        Now.On(m_Ctrl.btnInfo.Clicked, TellOfPartner);
    }

    public override void TellOfPartner()
    {
        if (targetRoleAttr is { uid: > 0 } friend)
            GameUIManager.Instance.OpenUI<UIFriendInfoScreen>(new UIFriendInfoScreenParameter(friend), isAsycLoad: true);
    }

    protected override void Request() => ClientSendProtocolMsg.SendGetNewEmailFriendInfo(targetRid, ShownRid);
    protected override void Report(NewEmailfMsgInfo letter) =>
        ClientSendProtocolMsg.SendSendNewEmailHasReado(letter.senderRid, letter.msgUniqueIndex, ShownRid);

    protected override void Send(string text) => ClientSendProtocolMsg.SendNewEmailMsg(targetRid, text, [], [], [], ShownRid);

    private void OnSendNewEmailMsgToClient(NewEmail_SendNewEmailMsgToClient.request push)
    {
        // Takes only letters from the open friend to this role. A sender of 0 is turned away
        // first, as it would match a targetRid of 0.
        if (push.senderRid == 0 || push.reciveRid != MyUid || push.senderRid != targetRid)
            return;
        // thingIsEmpty is not set and so stays false, which lets a new letter with things light
        // the red point in ShowWaiting.
        Add(new()
        {
            msg = push.msg,
            msgUniqueIndex = push.msgUniqueIndex,
            date = push.date,
            senderRid = push.senderRid,
            hasThing = push.hasThing,
            thingDate = push.thingDate,
            lanId = push.lanId,
        });
        ShowWaiting();
    }

    private void ShowWaiting() =>
        m_Ctrl.redPoint.SetActiveEx(SavemsgInfos.Exists(letter => letter is { hasThing: true, thingIsEmpty: false }
            && letter.senderRid != MyUid));

    private void OnClickFuJian()
    {
        // Fixed here because the other screen may report back after the player has gone on to
        // another friend. The letter still goes to the one it was written for, while the text
        // returns to the input only if that friend is still open.
        var to = targetRid;
        // A role with a trade ban gets no screen at all.
        if (!Shown.roleAttr.banTrade)
            GameUIManager.Instance.OpenUI<UIMailEnclosureScreen>(new UIMailEnclosureScreenParameter
            {
                rid = to,
                name = PartnerName,
                text = m_Ctrl.input.Text,
                Written = text =>
                {
                    if (to == targetRid)
                        m_Ctrl.input.Text = text;
                },
                Sent = text => Post(to, text),
            }, isAsycLoad: true);
    }

    /// <summary>
    /// Look names the letter; the button for all of them leaves 0.
    /// </summary>
    private void OpenInbox(long letter = 0)
    {
        // Goes out on opening, not on taking; the next list from the server lights it again
        // through ShowWaiting if something is left.
        m_Ctrl.redPoint.SetActiveEx(false);
        GameUIManager.Instance.OpenUI<UIGetMailFujianScreen>(new UIGetMailFujianScreenParameter
        {
            roleAttr = new() { rid = targetRid, headId = PartnerHead, name = PartnerName },
            msgUniqueIndex = letter,
        }, isAsycLoad: true);
    }
}

/// <summary>The quick choice of emoji in place of the large one.</summary>
public class UINewMailHaoYouCtrl_qe : HomeEdition
{
    public ButtonBase btnBiaoQing;
    public Node trans;

    /// <summary>
    /// Gives the same text as Mark of UINewMailHaoYouScreen.
    /// </summary>
    protected override void Begin() =>
        Heard.Opens<UIChatEasyScreen>(btnBiaoQing, () => new UIChatEasyScreenParameter(trans, "HaoYou"));
}
