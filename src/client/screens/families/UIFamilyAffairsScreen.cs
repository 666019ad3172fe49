/*
 * Shows the own family's card with the buttons for its affairs, and a second window that changes
 * the manifesto. The card is filled from the NewGuildInfo response, which is requested on opening
 * and again through look when posts, members or the manifesto change. The role's post is read from
 * its attributes at each use, so ShowPost just redraws the buttons when role info arrives. The
 * last response also leaves _badge and _manifesto behind, from which the two editors start.
 */
namespace Client;

public class UIFamilyAffairsCtrl : UISubCtrlBase
{
    public Label familyName, familyID, patriarchName, population, dataTime, tenetText, exitText;
    public ButtonBase tenet, exit, apply, edit, gift;
    public RawImage icon;
    public Node tenetImg;
    public Image tishi;
}

/// <summary>The card of the own family, with what one's post allows to do.</summary>
public class UIFamilyAffairsScreen : Page<UIFamilyAffairsCtrl>
{
    /// <summary>
    /// Both are empty until the first NewGuildInfo response, so an editor opened before it starts
    /// empty.
    /// </summary>
    private string _badge = "", _manifesto = "";

    public bool guildAutoRecive;

    private GuildJob Post => (GuildJob)Shown.roleAttr.manorPost;
    private bool Leads => Post == GuildJob.LEADER;

    public void SetTishi(bool has) => m_Ctrl.tishi.SetActiveEx(has);

    protected override void Open()
    {
        ShowPost();
        Now.OnShown(EventManager.OnRoleInfo, ShowPost);
        // Shared by the handlers below, so that messages which arrive together for one change
        // needn't each ask for the whole card.
        var look = Now.Gathered(() => ClientSendProtocolMsg.SendNewGuildInfo(ShownRid));
        Now.Answer<NewGuild_NewGuildChangePost.response>(_ => look());
        Now.Answer<NewGuild_NewGuildApplyInGuild.response>(_ => look());
        Now.Answer<Guild_UpdateGuildMember.request>(_ => look());
        Now.Answer<Guild_GuildInfo.request>(_ => look());
        Now.Answer<NewGuild_NewGuildInfo.response>(NewGuildInfo);
        Now.Answer<NewGuild_NewGuildChangeDeclar.response>(_ => look());
        // The response itself isn't read: the picture comes from the helper's shared
        // famlyBadgeColor.
        Now.Answer<NewGuild_NewGuildChangeDiyIcon.response>(_ =>
            UIFamilyHelper.Instance.SetFamlyBadgeTexture(m_Ctrl.icon, UIFamilyHelper.Instance.famlyBadgeColor));
        Now.Answer<NewGuild_NewGuildExitGuild.response>(_ => NewGuildExitGuild());
        Now.Refused<NewGuild_NewGuildExitGuild.response>(_ =>
            TipFailure(Leads ? TextId.DissolvingFamilyFailed : TextId.LeavingFamilyFailed));
        Now.Answer<NewGuild_NewGuildSetAutoRecive.response>(answer => guildAutoRecive = answer.flg);
        Now.On(EventManager.OnRedPointFamily, SetTishi);
        // The parameter is built at the press, so it carries the latest flag and post, not those
        // from when the page opened.
        Now.Opens<UIFamilyApplyScreen>(m_Ctrl.apply, () => new UIFamilyApplyScreenParameter(guildAutoRecive, (int)Post));
        Now.On(m_Ctrl.edit.Clicked, () =>
        {
            // Painting starts from the badge last shown, which may have been another family's.
            UIFamilyHelper.Instance.famlyBadgeColor = _badge;
            Now.Open<UIFamlyBadgeScreen>();
        });
        Now.Opens<UIFamilyGiftScreen>(m_Ctrl.gift);
        Now.On(m_Ctrl.tenet.Clicked, () =>
        {
            if (Leads)
                Now.Open<UIFamilyManifestoScreen>(new UIFamilyManifestoParameter(_manifesto));
        });
        Now.On(m_Ctrl.exit.Clicked, () =>
        {
            // A leader who leaves dissolves the family, which somebody may become while he thinks.
            var leads = Leads;
            // The second argument checks again after the answer: 0 goes on, a text stops it. A
            // member who agreed to leave and was made leader meanwhile has leads false and Leads
            // true, so his consent doesn't dissolve the family.
            Ask(leads ? AskToDissolve() : Text(TextId.AskToLeaveFamily), () => Leads == leads ? 0 : TextId.FamilyPostChanged,
                () => ClientSendProtocolMsg.SendNewGuildExitGuild(ShownRid));
        });
        ClientSendProtocolMsg.SendNewGuildInfo(ShownRid);
    }

    /// <summary>Its manors go with it.</summary>
    private string AskToDissolve()
    {
        // OfType drops the nulls of ids that have no config entry: of three ids with one unknown,
        // two names are listed. If none is left, the sentence about manors is left out.
        var manors = Shown.roleAttr.manorIdList.OrEmpty().Select(id => Common.m_Configs.GetManorSetByID((int)id))
            .OfType<ManorSetDefine>().Select(manor => Text(manor.manorName)).ToList();
        return Text(TextId.AskToDissolveFamily) + (manors.Count == 0 ? "" : $"\n{Text(TextId.ManorsGoWithFamily, string.Join('、', manors))}");
    }

    /// <summary>Posts change while the page is open.</summary>
    private void ShowPost()
    {
        // Elders may decide about applicants too; badge, gifts and manifesto are for the leader.
        m_Ctrl.apply.SetActiveEx(Post is GuildJob.LEADER or GuildJob.ELDER);
        m_Ctrl.edit.SetActiveEx(Leads);
        m_Ctrl.gift.SetActiveEx(Leads);
        m_Ctrl.tenetImg.Active = Leads;
        m_Ctrl.exitText.Text = Text(Leads ? TextId.DissolveFamily : TextId.LeaveFamily);
    }

    private void NewGuildInfo(NewGuild_NewGuildInfo.response family)
    {
        (m_Ctrl.familyName.Text, m_Ctrl.familyID.Text) = (StringUtil.TypedName(family.guildName), $"ID:{family.guildId}");
        (m_Ctrl.patriarchName.Text, m_Ctrl.population.Text) = (StringUtil.TypedName(family.guildLeaderName), $"{family.guildMemberCount}");
        (m_Ctrl.tenetText.Text, m_Ctrl.dataTime.Text) = (StringUtil.TypedName(family.guildDeclar),
            TimeUtil.ConvertUnixTimeToString(family.guildCreateTime, noHour: true));
        UIFamilyHelper.Instance.ShowCurrent(m_Ctrl.icon, family.guildDiyIcon);
        // Read back from the helper and not from guildDiyIcon, so this must stay after
        // ShowCurrent.
        _badge = UIFamilyHelper.Instance.famlyBadgeColor;
        _manifesto = LanguageUtil.InOwnScript(family.guildDeclar ?? "");
        guildAutoRecive = family.guildAutoRecive;
    }

    private void NewGuildExitGuild()
    {
        GameUIManager.Instance.OpenUI<UIFamilyScreen>(new UIFamilyScreenParameter(noFamily: true, zhuZhan: false), isAsycLoad: true);
        GameUIManager.Instance.CloseUI<UIFamilyPanelScreen>();
        if (Leads)
            Tip(TextId.FamilyIsDissolved);
        else
            Tip(Told(TextId.LeavingSucceeded) + LanguageUtil.InBothScripts(TextId.YouLeftFamilyOf,
                StringUtil.TypedName(Shown.roleAttr.guildName)), inChat: true);
    }
}

/// <summary>
/// Current is the manifesto as last received; it is both the text to start from and the measure of
/// whether anything has changed.
/// </summary>
public record UIFamilyManifestoParameter(string Current) : ScreenParameter;

public class UIFamilyManifestoCtrl : UICtrlBase
{
    public TextField inputField;
    public ButtonBase btn;
    public Image icon;
    public Label txtNum;
}

/// <summary>A new manifesto, and what it costs.</summary>
public class UIFamilyManifestoScreen() : Screen<UIFamilyManifestoCtrl, UIFamilyManifestoParameter>(UIConst.UIFamilyManifesto)
{
    private static familyBattleReward Price => Common.m_Configs.GetConfig().familyDecDiyCost ?? new();

    protected override void Open()
    {
        (m_Ctrl.icon.Sprite, m_Ctrl.txtNum.Text) = (UITool.GetCurrencyImage(Price.currencyType), $"{Price.currencyValue}");
        Now.On(m_Ctrl.btn.Clicked, Send);
        // Closes only for the text that still stands in the field. If "A" was sent and the player
        // has typed on to "B", the answer for "A" leaves the window open.
        Now.Done<NewGuild_NewGuildChangeDeclar.request, NewGuild_NewGuildChangeDeclar.response>(
            asked => asked.newDecla == m_Ctrl.inputField.Text, _ => CloseSelf());
        // Whoever mends a word needn't write it all again.
        m_Ctrl.inputField.Text = m_Param?.Current ?? "";
        // Comes after the field has got Current, which would otherwise overwrite a restored draft.
        // An unchanged text gives null, so there is nothing to keep.
        Now.Keeps(UIConst.UIFamilyManifesto, () => m_Ctrl.inputField.Text is var text && text != m_Param?.Current ? text : null,
            text => m_Ctrl.inputField.Text = text);
        m_Ctrl.inputField.Begin();
    }

    /// <summary>
    /// An unchanged text is turned away before the balance is looked at, so nobody pays for the
    /// manifesto the family already has. The window stays open until the matching response arrives.
    /// </summary>
    private void Send()
    {
        var text = m_Ctrl.inputField.Text;
        if (!Spelling.IsDeclaration(text))
            Tip(TextId.DeclarationRules);
        else if (text == m_Param?.Current)
            Tip(TextId.NothingChanged);
        else if (Affords(ShownRid, ((ECurrecyType)Price.currencyType, Price.currencyValue)))
            ClientSendProtocolMsg.SendNewGuildChangeDeclar(text, ShownRid);
    }
}
