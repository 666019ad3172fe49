/*
 * Shows the chosen conversation, which is with a friend, a stranger or the system, under its
 * title. UINewMailRightScreen switches between three areas, creates the screen of each when first
 * needed and keeps it for later. Which area is active is the only record of what is open;
 * IsSystem, Reads and Line all read it from there. The player's own head and name are stored in
 * _me and passed to each screen, whether it exists already or is made later. The system's news has
 * its own screen, which fetches a page at a time and fills a cell for each piece.
 */
using MailFriend = SprotoType.NewEmail_GetNewEmailFriendList.response.friendInfo;
using MailStranger = SprotoType.StrangerEmail_GetStangerList.response.friendInfo;
using SystemThing = SprotoType.NewEmail_GetNewSystemThingsList.response.SystemThingInfo;

namespace Client;

public class UINewMailRightCtrl : UISubCtrlBase
{
    public Label txtName, txtName2;
    public Image Duihua;
    public UINewMailXiTongCtrl MailXiTongCtrl;
    public UINewMailHaoYouCtrl HaoYouCtrl;
    public UINewMailStangerCtrl stangerCtrl;
}

/// <summary>The conversation that has been chosen, below the name of the other.</summary>
public class UINewMailRightScreen : Sub<UINewMailRightCtrl>
{
    /// <summary>
    /// Stored as well as passed on, since SetHeadName may come before a page has been made; Page
    /// and UpdataXT hand it over then.
    /// </summary>
    private (int Head, string Name) _me = (0, "");

    public bool IsSystem => m_Ctrl.MailXiTongCtrl.GetActiveEx();
    public bool IsOfStranger => m_Ctrl.stangerCtrl.GetActiveEx();

    /// <summary>Whose letters are being read; 0 for nobody's.</summary>
    public long Reads => Letters?.screenBase is LetterPage page ? page.targetRid : 0;

    public string PartnerName => m_Ctrl.txtName.Text;

    /// <summary>Where an answer is written.</summary>
    public TextField? Line => Letters?.input;

    /// <summary>
    /// Gives null while the news or nothing is shown, so Reads falls to 0 and Line to null.
    /// </summary>
    private LetterPageCtrl? Letters =>
        new LetterPageCtrl[] { m_Ctrl.HaoYouCtrl, m_Ctrl.stangerCtrl }.FirstOrDefault(page => page.GetActiveEx());

    public override void OnInit() => Leave();

    public void Leave() => Show(null, "");

    public void Updata(MailFriend friend)
    {
        // Show comes first, making this the active area before its page is filled.
        Show(m_Ctrl.HaoYouCtrl, StringUtil.TypedName(friend.name));
        Page<UINewMailHaoYouScreen>(m_Ctrl.HaoYouCtrl).UpdateScreen(friend);
    }

    public void UpdataStanger(MailStranger stranger)
    {
        Show(m_Ctrl.stangerCtrl, StringUtil.TypedName(stranger.name));
        Page<UINewMailStangerScreen>(m_Ctrl.stangerCtrl).UpdateScreen(stranger);
    }

    public void SetPartner(int head, string name)
    {
        // The title changes in any case, the page only if one of the two letter pages is active.
        ShowTitle(StringUtil.TypedName(name));
        (Letters?.screenBase as LetterPage)?.SetPartner(head, name);
    }

    /// <summary>The news stay on the page on which they were left.</summary>
    public void UpdataXT()
    {
        Show(m_Ctrl.MailXiTongCtrl, Text(TextId.SystemLetter));
        // The screen is made just once. Using it again would start from the first page; later
        // changes of head and name reach it through SetHeadName.
        if (m_Ctrl.MailXiTongCtrl.screenBase is not UINewMailXiTongScreen)
            m_Ctrl.MailXiTongCtrl.Use<UINewMailXiTongScreen>().SetHeadName(_me.Head, _me.Name);
    }

    public void SetHeadName(int head, string name)
    {
        _me = (head, name);
        (m_Ctrl.HaoYouCtrl.screenBase as LetterPage)?.SetHeadName(head, name);
        (m_Ctrl.stangerCtrl.screenBase as LetterPage)?.SetHeadName(head, name);
        (m_Ctrl.MailXiTongCtrl.screenBase as UINewMailXiTongScreen)?.SetHeadName(head, name);
    }

    private S Page<S>(LetterPageCtrl area) where S : LetterPage
    {
        // Takes the page made earlier if there is one, so that changing between friends does not
        // build it anew.
        var page = area.screenBase as S ?? area.Use<S>();
        page.SetHeadName(_me.Head, _me.Name);
        return page;
    }

    /// <summary>
    /// Exactly the given area is switched on; null switches off all three, which is how Leave
    /// empties the screen.
    /// </summary>
    private void Show(UISubCtrlBase? page, string title)
    {
        ShowTitle(title);
        // Shown for strangers and the system, but not for a friend or when nothing is open.
        m_Ctrl.Duihua.SetActiveEx(page != null && page != m_Ctrl.HaoYouCtrl);
        foreach (var area in new UISubCtrlBase[] { m_Ctrl.MailXiTongCtrl, m_Ctrl.HaoYouCtrl, m_Ctrl.stangerCtrl })
            area.SetActiveEx(area == page);
    }

    private void ShowTitle(string title) => m_Ctrl.txtName.Text = m_Ctrl.txtName2.Text = title;
}

public class UINewMailXiTongCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Label txtPage;
    public ButtonBase btnLeft, btnRight;
    public Node noInfo;
}

/// <summary>News of the game, some with a gift for the account or one of its roles.</summary>
public class UINewMailXiTongScreen : Sub<UINewMailXiTongCtrl>
{
    private Rows<(SystemThing News, int Head, string Name)> _rows;
    private List<SystemThing> SavemsgInfos = [];
    private PageTurner _page;
    private (int Head, string Name) _me = (0, "");

    public override void OnInit()
    {
        Now.End();
        // Each row carries the player's head and name beside the news, because a cell sees nothing
        // but its row.
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UINewMailXiTongItemScreen), key: row => row.News.msgUniqueIndex);
        m_Ctrl.noInfo.SetActiveEx(false);
        _page = new(Now, m_Ctrl.btnLeft, m_Ctrl.btnRight, m_Ctrl.txtPage, 1, Turn) { IsRing = true };
        Now.Answer<NewEmail_GetNewSystemThingsList.response>(OnGetNewSystemThingsList);
        // Something was taken, so the same page is asked for again; the cells do not mark a gift
        // as taken themselves.
        Now.Answer<NewEmail_GetNewFrendThings.response>(_ => Request());
        Now.Asks(Turn);
    }

    private void Turn()
    {
        // The old page is hidden until the answer comes, so that its rows do not stand under the
        // new number.
        m_Ctrl.reuseLayout.SetActiveEx(false);
        _page.Count(_page.Pages);                                          // shows the number that is asked for
        Request();
    }

    private void Request() => ClientSendProtocolMsg.SendGetNewSystemThingsList(_page.First, ShownRid);

    public void SetHeadName(int head, string name)
    {
        _me = (head, name);
        // The rows hold copies of head and name, so they have to be built again. OnInit must have
        // run, as it creates _rows.
        Show(stay: true);
    }

    private void OnGetNewSystemThingsList(NewEmail_GetNewSystemThingsList.response answer)
    {
        // When the player turns quickly from page 2 to 3, the answer for 2 comes too late and is
        // dropped.
        if (answer.page != _page.First)
            return;
        _page.Count(answer.maxPage);
        SavemsgInfos = answer.msgInfoList.OrEmpty();
        m_Ctrl.noInfo.SetActiveEx(SavemsgInfos.Count == 0);
        m_Ctrl.reuseLayout.SetActiveEx(true);
        Show(stay: false);
    }

    private void Show(bool stay) => _rows.Show([.. SavemsgInfos.Select(news => (news, _me.Head, _me.Name))], stay);
}

public class UINewMailXiTongItemCtrl : UISubCtrlBase
{
    public UICommonHeadCtrl headCtrl;
    public UICommonItemCtrl itemCtrl;
    public CommonPetCtrl petCtrl;
    public Label txtName, txtTime;
    public ButtonBase btn;
    public Label txtTisp, txtOk;
}

public class UINewMailXiTongItemScreen : Cell<UINewMailXiTongItemCtrl, (SystemThing News, int Head, string Name)>
{
    private const int OfItem = 1;

    protected override void Fill()
    {
        var news = Row.News;
        // An empty list of parameters and a missing one differ: with lanId 7, an empty list shows
        // the typed msg, null shows text 7 as it is, and a filled list is put into text 7. Without
        // a lanId, msg is shown.
        m_Ctrl.txtName.Text = news.lanId < 1 || news.lanPara is { Count: 0 } ? StringUtil.TypedText(news.msg) : news.lanPara == null
            ? Text((TextId)news.lanId) : StringUtil.PareSystemTip((TextId)news.lanId, news.lanPara);
        m_Ctrl.txtTime.Text = Text(TextId.EndsAt, TimeUtil.ConvertUnixTimeToString(news.thingDate));

        var head = m_Ctrl.headCtrl.Use<UICommonHeadScreen>();
        // Below 1 the gift belongs to no single role and can be taken here; otherwise its role
        // must be logged in. A role missing from hadLoginRid counts as not logged in.
        var isHere = news.thingGetRid < 1 || Role.hadLoginRid.GetValueOrDefault(news.thingGetRid);
        if (news.thingGetRid < 1)
            head.UpdateScreen(UITool.GetMail(Row.Head), Row.Name);
        else
            head.UpdateScreen(news.thingGetHeadId, news.thingGetName);
        m_Ctrl.Node.SetGrey(!isHere);
        m_Ctrl.txtOk.SetActiveEx(news.thingIsEmpty);
        m_Ctrl.txtTisp.SetActiveEx(!isHere && !news.thingIsEmpty);
        // Button, txtOk and txtTisp exclude one another. For role 42, not logged in, with the gift
        // still there, the row is grey and txtTisp shows; once the gift is gone, txtOk shows
        // instead.
        m_Ctrl.btn.SetActiveEx(isHere && !news.thingIsEmpty && news.thingId > 0);
        m_Ctrl.txtTime.SetActiveEx(news.thingId > 0);

        m_Ctrl.itemCtrl.SetActiveEx(news.thingId > 0 && news.thingType == OfItem);
        // Any type other than OfItem is drawn as a pet; with thingId 0 neither cell is shown.
        m_Ctrl.petCtrl.SetActiveEx(news.thingId > 0 && news.thingType != OfItem);
        if (m_Ctrl.itemCtrl.GetActiveEx())
            m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(news.thingId, (int)news.thingCount, -1);
        else if (m_Ctrl.petCtrl.GetActiveEx())
            m_Ctrl.petCtrl.Use<CommonPetScreen>(new CommonPetScreenParameter((int pet) =>
                GameUIManager.Instance.OpenUI<CommonPetInfoScreen>(new CommonPetInfoScreenParameter(pet), isAsycLoad: true)))
                .UpdatePet(news.thingId, 0, 0, true, "");
        // The row stays as it is for now; UINewMailXiTongScreen asks for the page again when the
        // answer comes.
        Now.On(m_Ctrl.btn.Clicked, () => ClientSendProtocolMsg.SendGetNewFrendThings(0, news.msgUniqueIndex, 0, 0, true, ShownRid));
    }
}
