/*
 * Lists those who want to join the family and sends the decisions about them. The buttons of a row
 * and the two for everybody all end in Decide, which sends the request and takes the applicants
 * out of newGuilds without waiting. The answer or refusal then asks for the list again, which
 * brings back whoever is still undecided. Automatic acceptance is a setting of the server, and
 * ShowAuto shows what the server last said.
 */
namespace Client;

public record UIFamilyApplyScreenParameter(bool guildAutoRecive, int manorPost) : ScreenParameter;

public class UIFamilyApplyCtrl : UICtrlBase
{
    public ReuseLayout reuseLayout;
    public ButtonBase consent, refuse;
    public ToggleEx toggle;
    public Node approval;
}

/// <summary>Who would like to join the family.</summary>
public class UIFamilyApplyScreen() : Screen<UIFamilyApplyCtrl, UIFamilyApplyScreenParameter>(UIConst.UIFamilyApply)
{
    /// <summary>
    /// Decide sends the number itself, Refuse as 0 up to AcceptAll as 3, so the order here is part
    /// of the protocol.
    /// </summary>
    public enum Decision { Refuse, Accept, RefuseAll, AcceptAll }

    private Rows<NewGuildApplyListInfo> _rows;

    public List<NewGuildApplyListInfo> newGuilds = [];

    /// <summary>Who is decided about goes at once: whoever lets in one after another sees whom the next press means.</summary>
    public void Decide(long applicant, Decision decision)
    {
        ClientSendProtocolMsg.SendNewGuildApplyInGuild(applicant, (long)decision, ShownRid);
        // An applicant of 0 stands for everybody. From ids 7, 8 and 9, deciding about 8 leaves 7
        // and 9, while 0 leaves nobody.
        _rows.Show(newGuilds = newGuilds.FindAll(other => applicant != 0 && other.rid != applicant), stay: true);
    }

    protected override void Open()
    {
        void ShowPost(long post) => m_Ctrl.toggle.SetActiveEx(post == (long)GuildJob.LEADER);
        ShowPost(m_Param?.manorPost ?? 0);
        ShowAuto(m_Param?.guildAutoRecive == true);
        _rows = new(Now, m_Ctrl.reuseLayout, typeof(UIFamilyApplyItemScreen), applicant => applicant.rid)
        {
            Buttons = [m_Ctrl.consent, m_Ctrl.refuse],
        };
        _rows.Show(newGuilds = []);
        Now.On(m_Ctrl.consent.Clicked, () => OnClickAll(Decision.AcceptAll));
        Now.On(m_Ctrl.refuse.Clicked, () => OnClickAll(Decision.RefuseAll));
        Now.On(m_Ctrl.toggle.onValueChanged, OnClickAuto);
        // A list that comes while a decision is still awaited may have been made before it and
        // would bring back somebody just removed, so it is passed over.
        Now.Answer<NewGuild_NewGuildApplyList.response>(answer =>
        {
            // Another list follows each decision.
            if (!Common.m_ThreadPoolMgr.IsAwaited(ShownRid, nameof(NewGuild_NewGuildApplyInGuild)))
                _rows.Show(newGuilds = answer.applyList.OrEmpty(), stay: true);
        });
        var look = Now.Gathered(() => ClientSendProtocolMsg.SendNewGuildApplyList(ShownRid));
        Now.Answer<NewGuild_NewGuildApplyInGuild.response>(_ => look());
        Now.Refused<NewGuild_NewGuildApplyInGuild.response>(_ => look());
        Now.Answer<Guild_UpdateGuildApply.request>(_ => look());
        Now.Answer<NewGuild_NewGuildSetAutoRecive.response>(answer =>
        {
            ShowAuto(answer.flg);
            // Those who applied before the switch was turned on are still waiting, so they are
            // accepted together here.
            if (answer.flg)
                DecideAll(Decision.AcceptAll);
        });
        Now.Answer<NewGuild_NewGuildInfo.response>(family => ShowAuto(family.guildAutoRecive));
        // Whoever loses his post decides no more.
        Now.Answer<Role_RoleInfo.request>(told =>
        {
            // A message without a post, or about another role, says nothing about who may decide
            // here.
            if (told.roleAttr is not { HasManorPost: true, manorPost: var post } || told.roleAttr.rid != ShownRid)
                return;
            ShowPost(post);
            if (post is not ((long)GuildJob.LEADER or (long)GuildJob.ELDER))
                CloseSelf();
        });
        ClientSendProtocolMsg.SendNewGuildApplyList(ShownRid);
    }

    private void OnClickAll(Decision decision)
    {
        if (newGuilds.Count == 0)
            Tip(TextId.NothingToDecide);
        DecideAll(decision);
    }

    /// <summary>
    /// Checks for an empty list itself because the automatic switch comes here too, without the tip
    /// that a press on a button gives.
    /// </summary>
    private void DecideAll(Decision decision)
    {
        if (newGuilds.Count > 0)
            Decide(0, decision);
    }

    /// <summary>The switch turns when the server has agreed.</summary>
    private void OnClickAuto(bool on)
    {
        // The press has already turned the toggle, so it is turned back: with on true it shows off
        // until a response carries true, and a refusal leaves nothing to undo.
        ShowAuto(!on);
        ClientSendProtocolMsg.SendNewGuildSetAutoRecive(on, ShownRid);
    }

    private void ShowAuto(bool on)
    {
        (m_Ctrl.toggle.isOn, m_Ctrl.approval.Active) = (on, on);
        m_Ctrl.toggle.background.SetActiveEx(!on);
        m_Ctrl.toggle.checkmark.SetActiveEx(on);
    }
}

public class UIFamilyApplyItemCtrl : UISubCtrlBase { public CreateFamilyItemCtrl itemCtrl; public ButtonBase refuse, consent; }

public class UIFamilyApplyItemScreen : Cell<UIFamilyApplyItemCtrl, NewGuildApplyListInfo>
{
    protected override void Fill()
    {
        m_Ctrl.itemCtrl.Use<CreateFamilyItemScreen>()
            .UpdateItem(0, $"{Index + 1}", StringUtil.TypedName(Row.name), $"{Row.trans}", $"{Row.level}", "", "");
        // The running number takes the first column here, so the name is at index 1.
        Now.TellsOfRole(m_Ctrl.itemCtrl.symbols[1], Row.rid);
        var window = GameUIManager.Instance.GetUI<UIFamilyApplyScreen>();
        Now.On(m_Ctrl.refuse.Clicked, () => window?.Decide(Row.rid, UIFamilyApplyScreen.Decision.Refuse));
        Now.On(m_Ctrl.consent.Clicked, () => window?.Decide(Row.rid, UIFamilyApplyScreen.Decision.Accept));
    }
}
