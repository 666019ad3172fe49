namespace Client;

public abstract class LetterPageCtrl : UISubCtrlBase
{
    public TextField input;
    public ButtonBase btnSend, btnEmj;
    public ReuseLayout reuseLayout;
    public Node newPos, imgZhezhao;
}

/// <summary>A conversation by letter: read whole when a partner is chosen, then followed as letters come and go.</summary>
public abstract class LetterPage : Sub<LetterPageCtrl>
{
    private const float Covered = 0.4f, LongestWait = 4;

    protected readonly List<NewEmailfMsgInfo> SavemsgInfos = [];
    private readonly HashSet<long> readmsgUniqueIndex = [];

    /// <summary>The letters that are on their way, and to whom: their confirmations don't say.</summary>
    private readonly Queue<(long To, string Text)> _sent = new();

    private Rows<LetterRow> _rows;
    private Scheduler? scheduler;
    private bool _isOpening;

    public int headId { get; private set; }
    public string myName { get; private set; } = "";

    /// <summary>The number of the partner's account.</summary>
    public long targetRid { get; private set; }

    public string PartnerName { get; private set; } = "";
    public int PartnerHead { get; private set; }

    protected abstract string Mark { get; }
    protected long MyUid => Shown.roleAttr.uid;
    private Drafts Drafts => ((UINewMailScreen)parentScreen!).Drafts;

    public override void OnInit()
    {
        Now.End();
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UINewMailHaoYouItemScreen), key: row => row.Letter.msgUniqueIndex);
        m_Ctrl.reuseLayout.RowLength =
            i => UINewMailHaoYouItemScreen.HeightOf((UINewMailHaoYouItemCtrl)m_Ctrl.reuseLayout.cell, SavemsgInfos[i]);
        Now.Own(() => scheduler?.StopScheduler());
        Drafts.Watch(Now, m_Ctrl.input);
        Now.Own(() =>
        {
            if (Common.m_ThreadPoolMgr.IsLost(ShownRid))
                GiveBack();
        });
        Now.OnLine(m_Ctrl.input, m_Ctrl.btnSend, OnClickSend);
        Now.Opens<UIChatInputScreen>(m_Ctrl.btnEmj, () => new UIChatInputParam(m_Ctrl.newPos.Position, Mark));
        Now.On(EventManager.OnClickChatInputItem, (mode, id, mark) =>
        {
            if (mark == Mark)
                ChatInput.Add(Shown, m_Ctrl.input, mode, id);
        });
        Now.On(EventManager.OnSendVoice, voice => ChatInput.Add(m_Ctrl.input, voice));
        Now.Answer<Role_LoginComplete.request>(_ =>
        {
            GiveBack();
            if (m_Ctrl.GetActiveEx())
                Request();
        });
        Hear();
    }

    public void SetHeadName(int head, string name)
    {
        (headId, myName) = (head, name);
        if (SavemsgInfos.Count > 0)
            Show(stay: true);
    }

    /// <summary>The partner may call himself otherwise by now.</summary>
    public void SetPartner(int head, string name)
    {
        (PartnerHead, PartnerName) = (head, StringUtil.TypedName(name));
        Show(stay: true);
    }

    /// <summary>Parcels only go between friends. The window below asks who they are as soon as that changes, and says so.</summary>
    public static void CloseOnceParted(Scope now, long friend, Action close) =>
        now.Answer<NewEmail_GetNewEmailFriendList.response>(answer =>
        {
            if (!answer.friendList.OrEmpty().ContainsKey(friend))
                close();
        });

    /// <summary>More about whoever writes, for a tap on his head.</summary>
    public abstract void TellOfPartner();

    /// <summary>Shows what a letter brings.</summary>
    public virtual void Look(NewEmailfMsgInfo letter) { }

    /// <summary>The player has seen a letter of the partner.</summary>
    public void Seen(NewEmailfMsgInfo letter)
    {
        letter.readFlg = true;
        Report(letter);
        EventManager.OnMailRead.BroadcastMessage(letter.msgUniqueIndex);
    }

    protected abstract void Hear();
    protected abstract void Request();
    protected abstract void Send(string text);
    protected abstract void Report(NewEmailfMsgInfo letter);

    protected void Open(long uid, string name, int head)
    {
        targetRid = uid;
        Drafts.TurnTo(uid, m_Ctrl.input);
        m_Ctrl.input.Begin();
        (PartnerHead, PartnerName) = (head, StringUtil.TypedName(name));
        SavemsgInfos.Clear();
        Show(stay: false);
        _isOpening = true;
        Cover(LongestWait);
        Request();
    }

    /// <summary>The whole conversation; what has come meanwhile is not doubled.</summary>
    protected void Fill(long uid, Dictionary<long, NewEmailfMsgInfo>? letters)
    {
        if (uid == 0 || uid != targetRid)
            return;
        foreach (var letter in letters.OrEmpty().Values)
        {
            letter.readFlg |= readmsgUniqueIndex.Remove(letter.msgUniqueIndex);
            SavemsgInfos.RemoveAll(known => known.msgUniqueIndex == letter.msgUniqueIndex);
            SavemsgInfos.Add(letter);
        }

        SavemsgInfos.Sort((a, b) => (a.date, a.msgUniqueIndex).CompareTo((b.date, b.msgUniqueIndex)));
        if (!_isOpening)
        {
            Show(stay: true, followsEnd: true);
            return;
        }

        _isOpening = false;
        // Whoever opens a conversation leaves nothing in it unread, also if it ends far below its first new letter.
        SavemsgInfos.FindAll(letter => !letter.readFlg && letter.senderRid != MyUid).ForEach(Seen);
        Show(stay: false);
        m_Ctrl.reuseLayout.Rebuild(isMandatory: false, ToZreo: true);
        Cover(Covered);
    }

    /// <summary>A page behind another one has not been read. It asks for everything when it is chosen again.</summary>
    protected void Add(NewEmailfMsgInfo letter)
    {
        if (!m_Ctrl.GetActiveEx())
            return;
        SavemsgInfos.Add(letter);
        Show(stay: true, followsEnd: true);
        if (letter.senderRid == MyUid)
            m_Ctrl.reuseLayout.ScrollTo(Vector2.Zero);
    }

    /// <summary>A letter is on its way, and its input free for the next one.</summary>
    protected void Post(long to, string text)
    {
        _sent.Enqueue((to, text));
        Drafts.Drop(to, text);
    }

    /// <summary>A letter that was refused, or lost with the line, can be changed and sent again.</summary>
    protected void OnSent(bool isOK, NewEmailfMsgInfo? letter)
    {
        if (!_sent.TryDequeue(out var sent))
            return;
        if (!isOK)
            Drafts.GiveBack(sent.To, sent.Text);
        else if (letter != null && sent.To == targetRid)
            Add(letter);
    }

    private void GiveBack()
    {
        foreach (var lost in _sent.GroupBy(letter => letter.To, letter => letter.Text))
            Drafts.GiveBack(lost.Key, string.Join(' ', lost));
        _sent.Clear();
    }

    /// <summary>The partner has read a letter of the player.</summary>
    protected void OnRead(long uid, long number)
    {
        if (uid != targetRid)
            return;
        if (SavemsgInfos.Find(letter => letter.msgUniqueIndex == number) is { } read)
        {
            read.readFlg = true;
            Show(stay: true);
        }
        else
        {
            readmsgUniqueIndex.Add(number);
        }
    }

    private bool OnClickSend()
    {
        var isEmpty = string.IsNullOrWhiteSpace(m_Ctrl.input.Text);
        if (isEmpty || Common.m_ThreadPoolMgr.IsLost(ShownRid))
        {
            Tip(isEmpty ? TextId.EnterTextFirst : TextId.ServerUnreachable);
            return false;
        }

        Send(m_Ctrl.input.Text);
        Post(targetRid, m_Ctrl.input.Text);
        return true;
    }

    protected void Show(bool stay, bool followsEnd = false) =>
        _rows.Show([.. SavemsgInfos.Select(letter => new LetterRow(letter, this))], stay, followsEnd);

    /// <summary>Hides the letters until they have their places. Without an answer they are shown all the same.</summary>
    private void Cover(float seconds)
    {
        scheduler?.StopScheduler();
        m_Ctrl.imgZhezhao.SetActiveEx(true);
        scheduler = Scheduler.DaleyScheduler(seconds, () => m_Ctrl.imgZhezhao.SetActiveEx(false));
    }
}

public sealed record LetterRow(NewEmailfMsgInfo Letter, LetterPage Page);

public class UINewMailHaoYouItemCtrl : UISubCtrlBase
{
    public Node leftGo, rightGo;
    public ChatCtrl leftCtrl, rightCtrl;
    public Label txtYiDu;
}

/// <summary>A letter as a bubble, or as a card when it brings something.</summary>
public class UINewMailHaoYouItemScreen : Cell<UINewMailHaoYouItemCtrl, LetterRow>
{
    private const float txtWidth = 290, Around = 62, CardWidth = 270, AroundCard = 116, CardHeight = 158;

    private static readonly Color _read = Color.Rgb(0x01FF00);

    public static float HeightOf(UINewMailHaoYouItemCtrl like, NewEmailfMsgInfo letter)
    {
        var text = StringUtil.TypedText(letter.msg);
        return letter.hasThing ? MathF.Max(CardHeight, Bubbles.HeightOf(like.leftCtrl.txtEvent!, text, CardWidth) + AroundCard)
            : Bubbles.HeightOf(like.leftCtrl.txtContent, text, txtWidth) + Around;
    }

    /// <summary>One that only brings something says so.</summary>
    public static string WordsOf(NewEmailfMsgInfo letter, bool own) => StringUtil.TypedText(letter.msg) is { Length: > 0 } text ? text
        : letter.hasThing ? Text(own ? TextId.AttachmentSent : TextId.AttachmentCame) : "";

    protected override void Fill()
    {
        var (letter, page) = (Row.Letter, Row.Page);
        var own = letter.senderRid == Shown.roleAttr.uid;
        m_Ctrl.rightGo.SetActiveEx(own);
        m_Ctrl.leftGo.SetActiveEx(!own);
        var side = own ? m_Ctrl.rightCtrl : m_Ctrl.leftCtrl;
        var name = own ? StringUtil.TypedName(page.myName) : page.PartnerName;
        side.imgHead.Use<UICommonHeadScreen>().UpdateScreen(UITool.GetMail(own ? page.headId : page.PartnerHead), name);
        if (!own)
            Now.OnTap(side.imgHead.imgHead, page.TellOfPartner);
        side.txtName.Text = page is UINewMailHaoYouScreen ? $"【{name}】" : name;

        side.txtContent.Node.Parent.SetActiveEx(!letter.hasThing);
        side.fuJIan.SetActiveEx(letter.hasThing);
        var text = WordsOf(letter, own);
        if (letter.hasThing)
            FillCard(side, text);
        else
            Bubbles.Write(side.txtContent, text, txtWidth);

        if (own)
        {
            m_Ctrl.txtYiDu.Text = Text(letter.readFlg ? TextId.Read : TextId.Unread);
            m_Ctrl.txtYiDu.Color = letter.readFlg ? _read : ColorConst.white;
        }
        else if (!letter.readFlg)
        {
            page.Seen(letter);
        }
    }

    private void FillCard(ChatCtrl side, string text)
    {
        var (letter, page) = (Row.Letter, Row.Page);
        side.txtEvent!.Text = text;
        var wentBack = letter is { thingIsEmpty: true, thingDate: 0 };
        side.txtData!.Text = wentBack ? Text(TextId.ParcelWentBack)
            : Text(TextId.EndsAt, TimeUtil.ConvertUnixTimeToString(letter.thingDate));
        side.txtData.SetActiveEx(!letter.thingIsEmpty || wentBack);
        side.OnShow.SetActiveEx(letter.thingIsEmpty && !wentBack);
        side.btnLook.SetActiveEx(!letter.thingIsEmpty);
        Now.On(side.btnLook!.Clicked, () => page.Look(letter));
    }
}
