/*
 * Adapts the common letter page to strangers. UpdateScreen keeps the stranger's rid and opens the
 * page under his uid; Hear passes the server's messages on to Fill, Add, OnSent and OnRead, and
 * the other overrides send the requests meant for strangers.
 */
using MailStranger = SprotoType.StrangerEmail_GetStangerList.response.friendInfo;

namespace Client;

public class UINewMailStangerCtrl : LetterPageCtrl;

/// <summary>Letters of somebody who is no friend, mostly about goods of the market.</summary>
public class UINewMailStangerScreen : LetterPage
{
    /// <summary>Strangers show no head of their own.</summary>
    public const int Head = 0;

    /// <summary>
    /// Needed only for the card of the partner; letters are asked for and sent by targetRid.
    /// </summary>
    private long _rid;

    protected override string Mark => "Stanger";

    public void UpdateScreen(MailStranger stranger)
    {
        _rid = stranger.rid;
        Open(stranger.uid, stranger.name, Head);
    }

    public override void TellOfPartner() => UITool.OpenCard(_rid, ShownRid);

    protected override void Hear()
    {
        Now.Answer<StrangerEmail_GetStangerMessageInfo.response>(answer => Fill(answer.suid, answer.msgList));
        Now.Answer<StrangerEmail_SendStrangerEmailMsgToRole.request>(push =>
        {
            // Takes only letters to this player from the partner on the page. With 5 open, a
            // letter from 7 is not added; UINewMailScreen hears the same push and refreshes its
            // list instead.
            if (push.senderRid != 0 && push.reciveRid == MyUid && push.senderRid == targetRid)
                Add(new() { msg = push.msg, msgUniqueIndex = push.msgUniqueIndex, date = push.date, senderRid = push.senderRid });
        });
        Now.AnswerOrRefusal<StrangerEmail_SendStrangerEmailMsg.response>(answer => OnSent(answer.isOK, answer.NewEmailfMsgInfo));
        Now.Answer<StrangerEmail_SendStrangerEmailIsReaded.request>(read => OnRead(read.fUid, read.msgUniqueIndex));
    }

    protected override void Request() => ClientSendProtocolMsg.SendGetStangerMessageInfo(targetRid, ShownRid);
    protected override void Send(string text) => ClientSendProtocolMsg.SendStrangerEmailMsg(targetRid, text, ShownRid);
    /// <summary>
    /// A letter is named by its sender together with its index, both taken from the letter itself
    /// and not from the open page.
    /// </summary>
    protected override void Report(NewEmailfMsgInfo letter) =>
        ClientSendProtocolMsg.SendGetNewFrendThings(letter.senderRid, letter.msgUniqueIndex, ShownRid);
}

public class UINewMailStangerCtrl_qe : HomeEdition
{
    public ButtonBase btnBiaoQing;
    public Node trans;

    protected override void Begin() =>
        Heard.Opens<UIChatEasyScreen>(btnBiaoQing, () => new UIChatEasyScreenParameter(trans, "Stanger"));
}
