/*
 * Shows the newspaper of manor wars, for a manor and a day. Data comes in a chain: the manor list
 * leads ListManors to Choose, which asks for the days of one manor; ListDays offers them, the
 * chosen day is requested, and Print draws the paper. The right-hand area is filled by three calls
 * from Print, the first of which ends what the last paper set up there. The chain starts again on
 * a new day or on the newspaper event, keeping the reader's place unless he is at the latest
 * paper.
 */
using Paper = SprotoType.Other_GetManorFightNewspaper.response;
using WarDay = SprotoType.Other_GetManorFightNewspaperDateList.response.timesInfo;

namespace Client;

public class UINewspaperCtrl : UICtrlBase
{
    public ButtonBase brnClose, btnManor, tips;
    public CommonDropDown dropDown;
    public Label ManorName, txtTime, txtHeader;
    public UINewspaperLeftManorCtrl leftManorCtrl;
    public Node trans, panle;
    public ReuseLayout reuseLayout;
    public UINewspaperRightCtrl rightCtrl;
}

/// <summary>Who has fought for a manor, and who holds it since.</summary>
public class UINewspaperScreen() : Screen<UINewspaperCtrl>(UIConst.UINewspaper, "uispr_newspaper")
{
    /// <summary>
    /// Holds the manor buttons and their handlers, apart from the window's own scope, so that a new
    /// list can replace them alone.
    /// </summary>
    private Scope _manors = new();
    private Rows<(int Place, Paper.roleFightInfo Line)> _fighters;
    private UINewspaperRightScreen rightScreen;
    private DateChoice<WarDay> _days;
    /// <summary>
    /// The manor whose days were last answered, not the one last clicked: ListDays sets it.
    /// _latestManor is 0 until the first list has come.
    /// </summary>
    private long manorId = 1, _latestManor;

    protected override void Open()
    {
        m_Ctrl.leftManorCtrl.SetActiveEx(false);
        // Reads manorId when a day is chosen, so ListDays must set it before offering the days.
        _days = new(Now, m_Ctrl.dropDown, "News",
            day => ClientSendProtocolMsg.SendGetManorFightNewspaper(day.beginDate, manorId, ShownRid));
        Now.Own(() => _manors.End());
        Now.Own(() => Role.HasNewspaper = false);
        Now.On(m_Ctrl.brnClose.Clicked, CloseSelf);
        PopUpList.Bind(Now, m_Ctrl.btnManor, m_Ctrl.panle);
        Now.On(m_Ctrl.tips.Clicked,
            () => GameUIManager.Instance.OpenUI<UIRefineryManualTipsScreen>(new UIRefineryManualTipsScreenParameter(TextId.NewspaperHelp)));
        _fighters = new(Now, m_Ctrl.reuseLayout, typeof(UINewspaperLeftScreen), line => line.Place);
        _fighters.Show([]);
        rightScreen = m_Ctrl.rightCtrl.Use<UINewspaperRightScreen>();
        Now.Answer<Other_GetManorFightNewspaperManorList.response>(ListManors);
        Now.Answer<Other_GetManorFightNewspaperDateList.response>(ListDays);
        // A refusal is printed too; without isOK the paper comes out empty.
        Now.AnswerOrRefusal<Paper>(Print);
        Now.On(EventManager.OnManorFightNewsPaper, AskForManors);
        Now.OnNewDay(AskForManors);
        AskForManors();

        void AskForManors() => ClientSendProtocolMsg.SendGetManorFightNewspaperManorList(ShownRid);
    }

    /// <summary>The manor that was fought for last comes first. The list comes anew when a war has ended or another window
    /// has asked for it: whoever reads the latest paper goes on to a newer one, anybody else stays where he is.</summary>
    private void ListManors(Other_GetManorFightNewspaperManorList.response answer)
    {
        // Ends the buttons of the list before, or they would stay beside the new ones.
        _manors.End();
        // With newManorId 3 and the list 1, 2, 3 the order becomes 3, 1, 2. An id without a
        // configured manor is dropped.
        var manors = answer.manorIdList.OrEmpty().Prepend(answer.newManorId).Distinct()
            .Select(id => Common.m_Configs.GetManorSetByID((int)id)).OfType<ManorSetDefine>().ToList();
        _manors.Copies(m_Ctrl.leftManorCtrl, m_Ctrl.trans, manors, (button, manor) =>
        {
            button.Use<UINewspaperLeftManorScreen>().Updata(Text(manor.manorName));
            _manors.On(button.btn.Clicked, () => Now.Asks(() => Choose(manor)));
        });

        // Worked out before _latestManor is overwritten, as it asks about the paper read until
        // now. On the first list it is false, so the first manor is taken. Later, a reader of
        // manor 2 stays there if 3 was the latest, unless 2 is gone from the list.
        var stays = _latestManor > 0 && !(manorId == _latestManor && _days.IsAtFirst);
        _latestManor = answer.newManorId;
        if (manors.Count > 0)
            Choose(manors.Find(manor => stays && manor.ID == manorId) ?? manors[0]);
    }

    private void Choose(ManorSetDefine manor)
    {
        m_Ctrl.panle.SetActiveEx(false);
        m_Ctrl.ManorName.Text = Text(manor.manorName);
        // Empties the paper of the other manor while the days are awaited. For the same manor it
        // stays, to avoid a blank in between.
        if (manor.ID != manorId)
            Print(new());
        ClientSendProtocolMsg.SendGetManorFightNewspaperDateList(manor.ID, ShownRid);
    }

    private void ListDays(Other_GetManorFightNewspaperDateList.response answer)
    {
        // Compares with the old manorId, so it has to stand before the assignment. Another manor
        // always starts at its latest day.
        var stays = answer.manorId == manorId && !_days.IsAtFirst;
        manorId = answer.manorId;
        _days.OfferLatest(answer.timeList.OrEmpty(), day => day.beginDate, stays);
        // Without a day no paper is requested, so nothing else would clear the old one.
        if (_days.Chosen == null)
            Print(new());
    }

    private void Print(Paper paper)
    {
        var lines = paper.isOK ? paper.roleFightInfoList.OrEmpty() : [];
        _fighters.Show([.. lines.Select((line, i) => (i + 1, line))]);
        m_Ctrl.txtTime.Text = paper.isOK ? TimeUtil.ConvertUnixTimeToString(paper.beginDate) : "";
        // The first line decides the heading for the whole column: damage above 0 means damage,
        // otherwise time. With no lines the heading stays as it was.
        if (lines is [var first, ..])
            m_Ctrl.txtHeader.Text = Text(first.damage > 0 ? TextId.Damage : TextId.TimeTaken);
        // Has to come before ShowGuildInfo: it ends the scope to which the rows of families are
        // then bound.
        rightScreen.SetMvpInfo(paper.mvpInfo);
        rightScreen.ShowGuildInfo([.. paper.GuildInfo.OrEmpty().Values]);
        rightScreen.ShowWinGuildInfo(paper.winGuildInfo);
    }
}

public class UINewspaperLeftManorCtrl : UISubCtrlBase { public ButtonBase btn; public Label txt; }
public class UINewspaperLeftManorScreen : Sub<UINewspaperLeftManorCtrl>
{
    public void Updata(string text) => m_Ctrl.txt.Text = text;
}

public class UINewspaperLeftCtrl : UISubCtrlBase { public List<Label> texts = []; }
public class UINewspaperLeftScreen : Cell<UINewspaperLeftCtrl, (int Place, Paper.roleFightInfo Line)>
{
    protected override void Fill()
    {
        var line = Row.Line;
        // The last column follows the same rule as the heading, but line by line: damage 0 and
        // useTime 95 give 95.
        string[] columns = [$"{Row.Place}", StringUtil.TypedName(line.roleName),
            StringUtil.TypedName(line.roleGuildName), $"{line.roleWinNum}",
            line.damage > 0 ? $"{line.damage}" : $"{line.useTime}"];
        foreach (var (label, text) in m_Ctrl.texts.Zip(columns))
            label.Text = text;
        Now.TellsOfRole(m_Ctrl.texts[1], line.rid);
    }
}

public class UINewspaperRightCtrl : UISubCtrlBase
{
    public RawImage raw, rawFamily;
    public Label txtRoleName, txtFamilyName, txtWin, txtOccupyFamilyName, txtFamilyNum, txtShaikh, txtOccupyNum;
    public ReuseLayout reuseLayout;
}

/// <summary>The best fighter, the families and the winner.</summary>
public class UINewspaperRightScreen : Sub<UINewspaperRightCtrl>
{
    private const string Figure = "MVPRole";
    private const float FigureScale = 1.3f;

    public void SetMvpInfo(Paper.MvpInfo? best)
    {
        // Runs the clean-up of the last paper, which takes its figure down. That is why the early
        // return below needs no hiding of its own.
        Now.End();
        m_Ctrl.raw.SetActiveEx(best != null);
        m_Ctrl.txtRoleName.Text = StringUtil.TypedName(best?.mvpName);
        m_Ctrl.txtFamilyName.Text = StringUtil.TypedName(best?.mvpGuildName);
        m_Ctrl.txtWin.Text = best == null ? "" : $"{best.mvpWinNum}";
        if (best == null)
            return;
        UIRoleAgenter.Instance.HideUIRole(Figure);
        CloseUp.Of(UIRoleAgenter.Instance.ShowUIRoleToRawImage(
            Figure, m_Ctrl.raw, best.mvpImageId, best.mvpRideImageId, 1, (int)ActionEnum.STAND, 0, 0, 0, true,
            FigureScale, ERenderLayer.NewUiRole));
        Now.Own(() => UIRoleAgenter.Instance.HideUIRole(Figure));
    }

    /// <summary>
    /// Rows are made anew for each paper, since SetMvpInfo has ended the former ones. The family
    /// with the most fighters comes first.
    /// </summary>
    public void ShowGuildInfo(List<Paper.guildInfo> guildInfos)
    {
        var families = new Rows<Paper.guildInfo>(Now, m_Ctrl.reuseLayout, typeof(UINewspaperRightItemScreen), family => family.guildId);
        families.Show([.. guildInfos.OrderByDescending(family => family.guildAllRoleNum)]);
    }

    /// <summary>
    /// Null means that nobody won: the texts are emptied and the badge is hidden, so no former
    /// winner remains.
    /// </summary>
    public void ShowWinGuildInfo(Paper.WinGuildInfo? winner)
    {
        m_Ctrl.txtOccupyFamilyName.Text = StringUtil.TypedName(winner?.winGuildName);
        m_Ctrl.txtShaikh.Text = StringUtil.TypedName(winner?.winGuilderName);
        (m_Ctrl.txtFamilyNum.Text, m_Ctrl.txtOccupyNum.Text) = winner == null ? ("", "")
            : ($"{winner.winGuildRoleNum}", $"{winner.winGuildWinNum}");
        m_Ctrl.rawFamily.SetActiveEx(winner != null);
        if (winner != null)
            UIFamilyHelper.Instance.SetFamlyBadgeTexture(m_Ctrl.rawFamily, winner.winGuildDiyIcon);
    }
}

public class UINewspaperRightItemCtrl : UISubCtrlBase { public RawImage raw; public Label txtName, txtNum; }
public class UINewspaperRightItemScreen : Cell<UINewspaperRightItemCtrl, Paper.guildInfo>
{
    protected override void Fill()
    {
        UIFamilyHelper.Instance.SetFamlyBadgeTexture(m_Ctrl.raw, Row.guildDiyIcon);
        m_Ctrl.txtName.Text = StringUtil.TypedName(Row.guildName);
        m_Ctrl.txtNum.Text = $"{Row.guildAllRoleNum}";
    }
}
