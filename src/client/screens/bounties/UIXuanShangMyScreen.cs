/*
 * Shows one paged list for two tabs: what the player has published, and what the player has taken.
 * Choosing a tab runs Begin, which resets the page and asks the server through SetMode; the
 * answers fill wtasks and roleTasks, and SetPage joins them into MyBounty rows. The field type
 * holds the tab in view and decides which answers are drawn. After a change such as a finish or a
 * withdrawal the lists are asked for again, not edited here.
 */
namespace Client;

public class UIXuanShangMyCtrl : OwnBountiesCtrl;

/// <summary>A bounty of the player's own or one that the player has taken, or a task that is offered to others.</summary>
public sealed record MyBounty(WtaskMarketInfo? Bounty, roleTaskMarketInfo? Quest, bool IsTaken)
{
    /// <summary>
    /// The flag keeps the two kinds apart where a bounty and a quest bear the same uniqueIndex:
    /// number 7 gives (true, 7) for the one and (false, 7) for the other.
    /// </summary>
    public object Key => Bounty != null ? (true, Bounty.uniqueIndex) : (false, Quest!.uniqueIndex);
}

/// <summary>What the player has published, and what the player does for others.</summary>
public class UIXuanShangMyScreen : Page<UIXuanShangMyCtrl>
{
    private const int Published = 1, Taken = 2, pageCount = 5;

    private PageTurner _page;
    private Rows<MyBounty> _rows;
    private List<WtaskMarketInfo> wtasks = [];
    private List<roleTaskMarketInfo> roleTasks = [];
    private int type;

    protected override void Open()
    {
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIXuanShangMyItemScreen), key: row => row.Key);
        _page = new(Now, m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage, pageCount, SetPage);
        Now.Answer<NewRoleWTask_GetMyHelpWtask.response>(answer => Take(Published, answer.list));
        Now.Answer<NewRoleWTask_GetMyDoWtask.response>(answer => Take(Taken, answer.list));
        Now.Answer<RoleTaskWTask_GetTaskUploadInfo.response>(answer =>
        {
            // Kept whichever tab is in view, but drawn only under Published, the one mode in which
            // SetPage reads it.
            roleTasks = answer.list.OrEmpty();
            if (type == Published)
                SetPage();
        });
        // Who is refused looks at what has changed meanwhile.
        Now.AnswerOrRefusal<NewRoleWTask_FinishMarketWtask.response>(_ => ClientSendProtocolMsg.SendGetMyDoWtask(ShownRid));
        Now.AnswerOrRefusal<NewRoleWTask_GiveUpMarketWtask.response>(_ => ClientSendProtocolMsg.SendGetMyDoWtask(ShownRid));
        Now.AnswerOrRefusal<NewRoleWTask_GetGiveUpMarketWtask.response>(_ => ClientSendProtocolMsg.SendGetMyHelpWtask(ShownRid));
        Now.Answer<NewRoleWTask_UploadWtaskMarket.response>(_ => AskPublished());
        Now.Answer<RoleTaskWTask_UploadWTRoleTaskToMarket.response>(_ => AskPublished());
        Now.AnswerOrRefusal<NewRoleWTask_RestoreMarketWtask.response>(_ => AskPublished());
        Now.AnswerOrRefusal<RoleTaskWTask_downloadWTRoleTaskToMarket.response>(_ => AskPublished());
        Now.LookAgain(m_Ctrl, () => SetMode(type));
        Now.LookOnceTold(() => SetMode(type));
        Now.WhenOn(m_Ctrl.tog1.Changed, () => Begin(Published));
        Now.WhenOn(m_Ctrl.tog2.Changed, () => Begin(Taken));
        m_Ctrl.tog1.NewIsOn = true;
    }

    public void ShowMode() => SetMode(type);

    public void SetMode(int mode)
    {
        type = mode;
        m_Ctrl.ShowHeader(mode == Taken);
        if (mode == Published)
            AskPublished();
        else
            ClientSendProtocolMsg.SendGetMyDoWtask(ShownRid);
    }

    private void AskPublished()
    {
        ClientSendProtocolMsg.SendGetMyHelpWtask(ShownRid);
        ClientSendProtocolMsg.SendGetTaskUploadInfo(ShownRid);
    }

    private void Begin(int mode)
    {
        _page.Begin();
        // The old tab's bounties go first, or the answer with the role tasks could draw them under
        // the new tab before its own list has come.
        wtasks = [];
        SetMode(mode);
    }

    private void Take(int mode, List<WtaskMarketInfo>? list)
    {
        // An answer can arrive after the player has changed tabs; with type at Taken, a late list
        // of published bounties is dropped here.
        if (mode != type)
            return;
        wtasks = list.OrEmpty();
        SetPage();
    }

    private void SetPage() => _rows.Show(_page.Of<MyBounty>(
    [
        .. wtasks.Select(bounty => new MyBounty(bounty, null, type == Taken)),
        .. type == Published ? roleTasks.Select(quest => new MyBounty(null, quest, false)) : [],
    ]));
}
