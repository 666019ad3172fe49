/*
 * Fills a table row that several lists share: families, rankings, family members, applicants and
 * manor wars. The overloads that take a record turn it into six strings and hand them to the plain
 * UpdateItem, which sets the rank badge and then writes the columns in order. They finish with
 * Clicks, which replaces the row's earlier tap handler, so that a row filled again reports its new
 * record.
 */
using System.Globalization;

namespace Client;

public class CreateFamilyItemCtrl : UISubCtrlBase
{
    /// <summary>A badge for each of the first ranks, then one with the number.</summary>
    public Node top;
    [Optional] public Node? Newtop;
    public List<Label> symbols = [];
    /// <summary>
    /// OnInit leaves this many leading labels visible: with 6 and eight labels, indexes 0 to 5 stay
    /// and 6 and 7 are hidden.
    /// </summary>
    public int showUI = 6;
    public ButtonBase btn;
    public Node click;
    [Optional] public RawImage? badge;
}

/// <summary>A row of a ranked table.</summary>
public class CreateFamilyItemScreen : Sub<CreateFamilyItemCtrl>
{
    public override void OnInit()
    {
        foreach (var (i, text) in m_Ctrl.symbols.Index())
            text.SetActiveEx(i < m_Ctrl.showUI);
    }

    public void UpdateItem(int order, string name, string t1, string t2, string t3, string t4, string t5)
    {
        OnTop(order);
        // Zip stops at the shorter side, so a row with four labels takes name to t3 and drops the
        // rest without an error.
        foreach (var (text, value) in m_Ctrl.symbols.Zip([name, t1, t2, t3, t4, t5]))
            text.Text = value;
    }

    /// <summary>A tap on the name shows whose it is.</summary>
    public void LeadsTo(long rid)
    {
        Now.End();
        Now.TellsOfRole(m_Ctrl.symbols[0], rid);
    }

    public void Updata(NewGuildInfo info, int order, bool isClick)
    {
        m_Ctrl.click.Active = isClick;
        UpdateItem(order, StringUtil.TypedName(info.guildName), $"{info.guildFame}",
            $"{info.guildMemberCount}/{info.guildMaxMember}", StringUtil.TypedName(info.guildLeaderName), "", "");
        if (m_Ctrl.badge is { } badge)
            UIFamilyHelper.Instance.SetFamlyBadgeTexture(badge, info.guildDiyIcon);
        Clicks(() => EventManager.OnClickFamilyItem.BroadcastMessage(info, m_Ctrl.click));
    }

    public void UpdateItem(newRankGetInfo rankInfo, int order, bool isClick)
    {
        m_Ctrl.click.Active = isClick;
        var date = $"{Timer.ConvertUnixTimeToSpString(rankInfo.date, true)}\n{Timer.ConvertUnixTimeToSpString(rankInfo.date)}";
        UpdateItem(order, StringUtil.TypedName(rankInfo.name), $"{rankInfo.score}", date, "", "", "");
        Clicks(() =>
        {
            EventManager.OnPhbIndex.BroadcastMessage(order);
            EventManager.OnClickTopItem.BroadcastMessage(m_Ctrl.click, rankInfo);
        });
    }

    public void UpdataItem(NewGuildMemberInfo info)
    {
        // Member rows have no rank and pass 0, which fits no medal; their first column holds the
        // role's id instead of a name.
        UpdateItem(0, Number(info.rid), StringUtil.TypedName(info.name), Text(TextId.FullLevel, info.trans, info.level),
            PostOf(info.guildJob), StateOf(info), Text(TextId.ActiveDays, info.activeDay));
        Clicks(() => EventManager.OnFamilyBaseClickItem.BroadcastMessage(info, m_Ctrl.Node));
    }

    public void OnTop(int order)
    {
        ShowRank(m_Ctrl.top, 3, order);
        if (m_Ctrl.Newtop is { } more)
            ShowRank(more, 5, order);
    }

    private static string Number(long value) => value.ToString(CultureInfo.InvariantCulture);

    private static string PostOf(long job) => (GuildJob)job switch
    {
        GuildJob.NONE or GuildJob.LEADER => Text(TextId.FamilyLeader),
        GuildJob.ELDER => Text(TextId.FamilyElder),
        GuildJob.NORMAL => Text(TextId.FamilyMember),
        _ => "",
    };

    /// <summary>
    /// Being online wins over awayDays; someone offline with 0 days away gets the plain text
    /// without a number.
    /// </summary>
    private static string StateOf(NewGuildMemberInfo member) => member.isOnLine ? Text(TextId.Online)
        : member.awayDays > 0 ? Text(TextId.OfflineForDays, member.awayDays) : Text(TextId.Offline);

    private static void ShowRank(Node badges, int medals, int order)
    {
        // Children 0 to medals - 1 are the medals and the child at medals carries the number. With
        // 3 medals, order 2 shows child 1, while order 4 shows child 3 with the text "4".
        var shown = order >= 1 && order <= medals ? order - 1 : medals;
        foreach (var (i, badge) in badges.Children.Index())
            badge.Active = i == shown;
        if (shown == medals && badges.Children.ElementAtOrDefault(medals)?.Down<Label>() is { } number)
            number.Text = Number(order);
    }

    private void Clicks(Action clicked)
    {
        Now.End();
        Now.On(m_Ctrl.btn.Clicked, clicked);
    }
}
