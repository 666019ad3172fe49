/*
 * Lists the members of the family by activity and shows how many are online. Request asks for both
 * on opening, on a new day and when posts or members change. OnMembers stores the answer in
 * _members, and ShowMembers sorts it into newGuilds, from which the layout's cells read by index.
 * A tap on a row comes back through OnFamilyBaseClickItem and opens the window for that member.
 */
namespace Client;

public class UIFamilyBaseCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public Label onLine;
    public ButtonBase top, btnvideo, btnSort;

    /// <summary>The first marks that the least active come first, the second that the most active do.</summary>
    public List<Image> imgSort = [];
}

/// <summary>The members of the own family.</summary>
public class UIFamilyBaseScreen : Page<UIFamilyBaseCtrl>
{
    private const int AtFirst = 10;

    private List<NewGuildMemberInfo> _members = [];

    /// <summary>How many have been asked for.</summary>
    private long _asked = AtFirst;

    public List<NewGuildMemberInfo> newGuilds = [];
    public long allNum;
    public bool sort = true;

    protected override void Open()
    {
        m_Ctrl.reuseLayout.cellScreenBase = typeof(CreateFamilyItemScreen);
        m_Ctrl.reuseLayout.onUpdateCell = (cell, i) => ((CreateFamilyItemScreen)cell).UpdataItem(newGuilds[i]);
        Now.Answer<NewGuild_NewGuildMemberList.response>(OnMembers);
        Now.Answer<NewGuild_NewGuildGetOnlineCount.response>(answer => m_Ctrl.onLine.Text = Text(TextId.OnlineCount, answer.num));
        var look = Now.Gathered(Request);
        Now.Answer<NewGuild_NewGuildChangePost.response>(_ => look());
        Now.Answer<NewGuild_NewGuildApplyInGuild.response>(_ => look());
        Now.Answer<Guild_UpdateGuildMember.request>(_ => look());
        Now.OnNewDay(Request);
        Now.On(EventManager.OnFamilyBaseClickItem, OnClickMember);
        Now.Opens<UIFamilyScreen>(m_Ctrl.top, () => new UIFamilyScreenParameter(noFamily: false, zhuZhan: false));
        Now.Opens<UIFamilyVideoScreen>(m_Ctrl.btnvideo);
        Now.On(m_Ctrl.btnSort.Clicked, () =>
        {
            sort = !sort;
            ShowMembers(stay: false);
        });
        ShowMembers(stay: false);
        Request();
    }

    private void Request()
    {
        ClientSendProtocolMsg.SendNewGuildMemberList(1, _asked, ShownRid);
        ClientSendProtocolMsg.SendNewGuildGetOnlineCount(ShownRid);
    }

    private void OnMembers(NewGuild_NewGuildMemberList.response members)
    {
        (allNum, _members) = (members.allNum, members.memberList.OrEmpty());
        ShowMembers(stay: true);
        // Asks again when the family is larger than the request: with 35 members and 10 asked for,
        // _asked becomes 35, and the next answer, again with 35, ends it.
        if (allNum <= _asked)
            return;
        _asked = allNum;
        Request();
    }

    private void ShowMembers(bool stay)
    {
        // Of those who are equally active nobody comes below a finger because somebody has got another post.
        var shown = newGuilds.ConvertAll(member => member.rid);
        // Ties keep their former place, and newcomers get shown.Count, behind all the known ones.
        // If 5, 3, 9 were shown and 9, 3, 5, 7 arrive equally active, the order is 5, 3, 9, 7.
        newGuilds = [.. (sort ? _members.OrderBy(member => member.activeDay) : _members.OrderByDescending(member => member.activeDay))
            .ThenBy(member => shown.IndexOf(member.rid) is >= 0 and var at ? at : shown.Count)];
        foreach (var (i, mark) in m_Ctrl.imgSort.Index())
            mark.SetActiveEx(sort == (i == 0));
        // Must match newGuilds, which onUpdateCell indexes, and be set before Rebuild.
        m_Ctrl.reuseLayout.cellCount = newGuilds.Count;
        m_Ctrl.reuseLayout.Rebuild(isMandatory: !stay);
    }

    private void OnClickMember(NewGuildMemberInfo member, Node row)
    {
        // The own row opens nothing.
        if (member.rid != ShownRid)
            GameUIManager.Instance.OpenUI<UIFamilyFunctionScreen>(new UIFamilyFunctionScreenParameter(member, row), isAsycLoad: true);
    }
}
