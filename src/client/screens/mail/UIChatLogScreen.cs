/*
 * Shows the letters exchanged with one friend, five to a page, merged from two sources: the list
 * handed over in the parameter and records that the server offers as files. Opening shows the
 * handed list at once and asks for the addresses of the files. When the last download has
 * reported, the files are parsed and Show takes them in as the recorded part. Merge rebuilds the
 * sorted list from both parts, and OnShowData cuts the current page out of it for the cells. A
 * click on a cell opens a second window with the whole text.
 */
using System.Text.Json;

namespace Client;

public record UIChatLogScreenParameter(long fuid, string myName, string fName, List<NewEmailfMsgInfo> msgInfos) : ScreenParameter
{
    /// <summary>What the conversation shows, now and later.</summary>
    public List<NewEmailfMsgInfo> msgInfos = msgInfos;
}

public class UIChatLogCtrl : UICtrlBase
{
    public ButtonBase btnLeft, btnRight;
    public Label txtName, txtPage;
    public ReuseLayout reuseLayout;
    public Node noInfo;
}

/// <summary>All letters of a friend, the newest first. Older ones come from files of the server.</summary>
public class UIChatLogScreen() : Screen<UIChatLogCtrl, UIChatLogScreenParameter>(UIConst.UIChatLog, "uispr_chatlog")
{
    private const int PerPage = 5;

    private Rows<LogLine> _rows;
    private List<NewEmailfMsgInfo> msgInfos = [], _recorded = [];
    private int page;

    /// <summary>
    /// Rounds up: 5 letters give 1 page, 6 give (6 + 4) / 5 = 2, and none give 0.
    /// </summary>
    private int MaxPage => (msgInfos.Count + PerPage - 1) / PerPage;

    protected override void Open()
    {
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIChatLogItemScreen), key: line => line);
        m_Ctrl.txtName.Text = m_Param?.fName ?? "";
        Now.On(m_Ctrl.btnLeft.Clicked, () => Turn(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Turn(1));
        Now.Answer<NewEmail_GetNewFriendChatRecordUrl.response>(OnGetNewFriendChatRecordUrl);
        // Merge reads the parameter's list afresh and takes nothing from the message, so a new
        // letter shows only if it is in that list by then. The page stays as it is.
        Now.Answer<NewEmail_SendNewEmailMsgToClient.request>(_ => Merge());
        Show([]);
        // Until the answer comes there may be older ones.
        m_Ctrl.noInfo.SetActiveEx(false);
        if (m_Param != null)
            ClientSendProtocolMsg.SendGetNewFriendChatRecordUrl(m_Param.fuid, ShownRid);
    }

    private void OnGetNewFriendChatRecordUrl(NewEmail_GetNewFriendChatRecordUrl.response answer)
    {
        // Without a parameter the comparison with null is also unequal, so such an answer is
        // dropped as well.
        if (answer.tuid != m_Param?.fuid)
            return;
        List<string> names = [];
        // One more than there are addresses. The call after the loop gives it back, so downloads
        // that finish during the loop can't reach zero before all names are gathered. With no
        // addresses that call alone ends the count.
        var left = answer.urlList.OrEmpty().Count + 1;
        foreach (var url in answer.urlList.OrEmpty())
        {
            // Without a slash LastIndexOf gives -1, so the name starts at 0 and is the whole text.
            var name = url[(url.LastIndexOf('/') + 1)..];
            names.Add(name);
            // An address of another kind is counted as arrived at once; otherwise the count would
            // never reach zero and no record would show.
            if (Uri.TryCreate(url, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https")
                Now.Own(CoroutineMgr.Instance.StartCoroutine(EWorkType.Geming,
                    NetDataManager.Instance.httpBestDownload(url, name, null, _ => Arrived())).Stop);
            else
                Arrived();
        }

        Arrived();

        void Arrived()
        {
            // A file that did not arrive is passed over, so it doesn't keep the others from
            // showing.
            if (--left == 0)
                Show([.. names.Where(NetDataManager.IsDownloadName).Select(Common.GetAssetBundleUpdatePath).Where(File.Exists)
                    .SelectMany(file => Letters(File.ReadAllText(file)))]);
        }
    }

    /// <summary>Lines that can't be read are left out.</summary>
    public static IEnumerable<NewEmailfMsgInfo> Letters(string file) =>
        file.Split('\n', StringSplitOptions.RemoveEmptyEntries).SelectMany(line =>
    {
        // Each line is a list of letters by itself, as JSON in Base64, so a damaged line costs
        // only its own letters.
        try
        {
            return SprotoJson.Read<List<NewEmailfMsgInfo>>(StringUtil.DecodeBase64(line)).Where(letter => letter != null);
        }
        catch (Exception e) when (e is FormatException or JsonException)
        {
            Log.Warning($"A line of a chat record can't be read: {e.Message}");
            return [];
        }
    });

    private void Show(List<NewEmailfMsgInfo> recorded)
    {
        (_recorded, page) = (recorded, 1);
        Merge();
    }

    /// <summary>The recorded letters, and those of the conversation that are not among them.</summary>
    private void Merge()
    {
        // A letter in both parts is taken from the record: recorded 1 and 2 with 2 and 3 in the
        // conversation give 1, 2 and 3.
        var known = _recorded.Select(letter => letter.msgUniqueIndex).ToHashSet();
        // The index decides between letters of the same date, so their order doesn't change from
        // one merge to the next.
        msgInfos = [.. _recorded.Concat((m_Param?.msgInfos ?? []).Where(letter => !known.Contains(letter.msgUniqueIndex)))
            .OrderByDescending(letter => (letter.date, letter.msgUniqueIndex))];
        OnShowData();
    }

    private void Turn(int by)
    {
        // With no letters MaxPage is 0, so both directions are refused and the page stays 1.
        if (page + by < 1 || page + by > MaxPage)
            return;
        page += by;
        OnShowData();
    }

    private void OnShowData()
    {
        var me = Shown.roleAttr.uid;
        PageArrows.Show(m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage, page, MaxPage);
        m_Ctrl.noInfo.SetActiveEx(msgInfos.Count == 0);
        _rows.Show([.. msgInfos.Skip((page - 1) * PerPage).Take(PerPage)
            .Select(letter =>
                new LogLine(letter, letter.senderRid == me, (letter.senderRid == me ? m_Param?.myName : m_Param?.fName) ?? ""))]);
    }
}

public sealed record LogLine(NewEmailfMsgInfo Letter, bool IsMine, string Name);

public class UIChatLogItemCtrl : UISubCtrlBase { public Label txtName, txtTime, txtInfo, txtMore; public ButtonBase btn; }

public class UIChatLogItemScreen : Cell<UIChatLogItemCtrl, LogLine>
{
    private static readonly Color _mine = Color.Rgb(0x30F95A);

    protected override void Fill()
    {
        var (name, time, text) = (StringUtil.TypedName(Row.Name), TimeUtil.ConvertUnixTimeToString(Row.Letter.date),
            UINewMailHaoYouItemScreen.WordsOf(Row.Letter, Row.IsMine));
        var line = StringUtil.FilterContent(text);
        foreach (var (label, shown) in new[] { (m_Ctrl.txtName, name), (m_Ctrl.txtTime, time), (m_Ctrl.txtInfo, line) })
            (label.Text, label.Color) = (shown, Row.IsMine ? _mine : ColorConst.white);
        m_Ctrl.txtMore.Color = m_Ctrl.txtInfo.Color;
        // The text must have been set before, as its laid lines are counted here.
        m_Ctrl.txtMore.SetActiveEx(m_Ctrl.txtInfo.Laid.Lines > 1);
        Now.Opens<UIChatLogInfoScreen>(m_Ctrl.btn,
            () => new UIChatLogInfoScreenParameter { txtName = name, txtTime = time, txtInfo = text });
    }
}

public record UIChatLogInfoScreenParameter : ScreenParameter { public string txtName = "", txtTime = "", txtInfo = ""; }
public class UIChatLogInfoCtrl : UICtrlBase { public Label txtName, txtTime, txtInfo; }

/// <summary>One letter in full. A click beside it closes it.</summary>
public class UIChatLogInfoScreen() : Screen<UIChatLogInfoCtrl, UIChatLogInfoScreenParameter>(UIConst.UIChatLogInfo)
{
    protected override void Open()
    {
        m_Ctrl.txtName.Text = m_Param?.txtName ?? "";
        m_Ctrl.txtTime.Text = m_Param?.txtTime ?? "";
        m_Ctrl.txtInfo.Text = m_Param?.txtInfo ?? "";
    }
}
