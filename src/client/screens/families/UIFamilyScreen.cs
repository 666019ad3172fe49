/*
 * Pages through all families, shows the one chosen and lets a player without a family found one or
 * ask to join. AskPage requests the page in familyIndex, and OnList takes the answer and rebuilds
 * the rows. A tap on a row comes in as OnClickFamilyItem and sets info, which the join button
 * sends. When a family is founded, or role info shows that the player has one, GoHome opens the
 * family's home and closes this screen.
 */
namespace Client;

public record UIFamilyScreenParameter(bool noFamily, bool zhuZhan) : ScreenParameter
{
    /// <summary>Whether the player may found a family here, or ask one for a place.</summary>
    public bool noFamily = noFamily;

    /// <summary>Whether families fight for a manor right now.</summary>
    public bool zhuZhan = zhuZhan;
}

public class UIFamilyCtrl : UICtrlBase
{
    public ButtonBase butcreate, butadd, butleft, butright;
    public ReuseLayout reuseLayout;
    public Label page;
    public Node noClick, clickInfo;
    public Label id, _name, info;
    public RawImage raw;
    public ButtonBase manor, btnZhuZhan;
}

/// <summary>All families, six to a page.</summary>
public class UIFamilyScreen() : Screen<UIFamilyCtrl, UIFamilyScreenParameter>(UIConst.UIFamily)
{
    private const int PerPage = 6;

    /// <summary>
    /// Pages count from 1. A familyMax of 0 means that no list has come yet, and paging does
    /// nothing until then.
    /// </summary>
    public int familyIndex = 1, familyMax;
    public List<NewGuildInfo> newGuilds = [];
    public NewGuildInfo? info;

    /// <summary>
    /// _mark is the highlight of the chosen row. Its node may be gone by the next tap, hence the
    /// check for Alive.
    /// </summary>
    private Node? Zuzhan, _mark;
    private bool _isFought;

    protected override void Loaded()
    {
        // Set to the middle of the button's edge at Y + Height: a box at (-50, -20) of 100 x 40
        // gives (0, 20).
        Zuzhan = SpriteSlots.Decorate(m_Ctrl.btnZhuZhan.Node, "uispr_zhankuang");
        // The button's own text stays readable.
        if (Zuzhan.Alive() && m_Ctrl.btnZhuZhan.Node.Box is { Rect: var around })
            Zuzhan.LocalPosition = new(around.X + around.Width / 2, around.Y + around.Height, 0);
    }

    protected override void Open()
    {
        info = null;
        _mark = null;
        familyMax = 0;
        m_Ctrl.butcreate.SetActiveEx(m_Param?.noFamily == true);
        m_Ctrl.butadd.SetActiveEx(m_Param?.noFamily == true);
        ShowPage();
        // After ShowPage, which is handed the same label.
        m_Ctrl.page.Text = "0 / 0";
        m_Ctrl.noClick.Active = true;
        m_Ctrl.clickInfo.Active = false;
        // What is already known wins, even if it is false; the parameter only counts while
        // IsManorFought is null.
        ShowFight(Shown.IsManorFought ?? m_Param?.zhuZhan == true);
        // Only the answer for the page now wanted is taken. Whoever taps on from page 2 to 3
        // doesn't get page 2 shown late.
        Now.Answer<NewGuild_NewGuildList.request, NewGuild_NewGuildList.response>(asked => asked.page == familyIndex, OnList);
        Now.Answer<NewGuild_NewCreateGuild.response>(_ => GoHome());
        Now.Answer<NewGuild_NewGuildJoinGuild.response>(_ => OnJoined());
        Now.Refused<NewGuild_NewGuildJoinGuild.response>(_ => AskPage());
        // The family may take the player in long after he asked, and then only role info tells.
        Now.Answer<Role_RoleInfo.request>(_ => OnJoined());
        Now.On(EventManager.OnClickFamilyItem, OnClickFamilyItem);
        Now.On(EventManager.SendManorFightIsOpen, ShowFight);
        Now.On(m_Ctrl.butright.Clicked, () => OnPaging(1));
        Now.On(m_Ctrl.butleft.Clicked, () => OnPaging(-1));
        Now.On(m_Ctrl.butadd.Clicked, OnClickJoin);
        Now.Opens<UICreateFamilyScreen>(m_Ctrl.butcreate);
        Now.Opens<UIFamilyManorPanelScreen>(m_Ctrl.manor);
        // The parameter is made by a function, so the state of the war at the tap decides, not the
        // one at opening.
        Now.Opens<UIFamilyVideoScreen>(m_Ctrl.btnZhuZhan,
            () => new UIFamilyVideoScreenParameter(_isFought ? UIFamilyVideoScreen.Live : UIFamilyVideoScreen.Replays));
        m_Ctrl.reuseLayout.cellScreenBase = typeof(CreateFamilyItemScreen);
        m_Ctrl.reuseLayout.onUpdateCell = OnUpdateItem;
        // Clears the rows of the last opening until the first answer comes.
        m_Ctrl.reuseLayout.cellCount = 0;
        m_Ctrl.reuseLayout.Rebuild();
        ShowNoGuild();
        Now.LookAgain(m_Ctrl, AskPage);
    }

    public void ShowNoGuild()
    {
        familyIndex = 1;
        AskPage();
    }

    public void OnPaging(int paging)
    {
        if (familyMax <= 0)
            return;
        // Goes round in both directions. Of 5 pages, 5 and a step of 1 give (4 + 1 + 5) % 5 + 1 =
        // 1; 1 and a step of -1 give 5. Adding familyMax keeps the remainder from going below 0.
        familyIndex = (familyIndex - 1 + paging + familyMax) % familyMax + 1;
        AskPage();
    }

    private void AskPage() => Now.Asks(() => ClientSendProtocolMsg.SendNewGuildList(familyIndex, ShownRid));

    private void OnList(NewGuild_NewGuildList.response list)
    {
        newGuilds = list.guildList.OrEmpty();
        // The answer's own page number is taken over, so arrows and row numbers fit the rows that
        // came.
        familyIndex = (int)list.page;
        familyMax = (int)list.allPage;
        m_Ctrl.reuseLayout.cellCount = newGuilds.Count;
        m_Ctrl.reuseLayout.Rebuild();
        ShowPage();
    }

    private void ShowPage() => PageArrows.Show(m_Ctrl.butleft, m_Ctrl.butright, m_Ctrl.page, familyIndex, familyMax, isRing: true);

    private void OnUpdateItem(SubScreenBase cell, int index)
    {
        var (row, family) = ((CreateFamilyItemScreen)cell, newGuilds[index]);
        var isChosen = info?.guildId == family.guildId;
        // Numbers run on over the pages: on page 2 the first row is 2 * 6 + 0 - 6 + 1 = 7.
        row.Updata(family, familyIndex * PerPage + index - PerPage + 1, isChosen);
        // Rebuilding may put the chosen family into another cell. Its highlight is noted again so
        // that the next tap turns off the right one.
        if (isChosen)
            _mark = ((CreateFamilyItemCtrl)row.ctrl!).click;
    }

    private void OnClickFamilyItem(NewGuildInfo family, Node mark)
    {
        // Off before on: if the same row is tapped again, both are one node, and it has to end up
        // lit.
        if (_mark.Alive())
            _mark.Active = false;
        (_mark, info) = (mark, family);
        mark.Active = true;
        m_Ctrl.id.Text = $"ID:{family.guildId}";
        m_Ctrl._name.Text = StringUtil.TypedName(family.guildName);
        m_Ctrl.info.Text = StringUtil.TypedName(family.guildDeclar);
        // Also stores the badge in the helper, as the one that painting starts from.
        UIFamilyHelper.Instance.ShowCurrent(m_Ctrl.raw, family.guildDiyIcon);
        m_Ctrl.noClick.Active = false;
        m_Ctrl.clickInfo.Active = true;
    }

    private void OnClickJoin()
    {
        if (info == null)
            Tip(TextId.ChooseFamilyFirst);
        else
            ClientSendProtocolMsg.SendNewGuildJoinGuild(info.guildId, ShownRid);
    }

    /// <summary>Some families think an application over.</summary>
    private void OnJoined()
    {
        // An answer alone doesn't mean that he is in, so the guild id decides. Without noFamily a
        // member who only looks around would be sent home by any role info.
        if (m_Param?.noFamily == true && Shown.roleAttr.guildId > 0)
            GoHome();
    }

    private void GoHome()
    {
        GameUIManager.Instance.OpenUI<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(false), isAsycLoad: true);
        CloseSelf();
    }

    private void ShowFight(bool isOpen) => Zuzhan.SetActiveEx(_isFought = isOpen);
}
