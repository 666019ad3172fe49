/*
 * Runs the bar of feature buttons on the map, in battles and while watching one. Loaded prepares
 * the effects once; Open binds the buttons, subscribes to events and then asks the server for the
 * states that the effects and tips show. The state machine decides the rest: ModeNow turns its
 * state into a mode, from which ShowButtons picks the buttons and Place the position. Role
 * messages repeat only ShowButtons, while a change of state runs the whole UpdateScreen. Several
 * static helpers here serve callers outside the class too, so they rest on no open bar.
 */
namespace Client;

public enum EShowMode { Game, Battle, WatchBattle }

public class UIFunctionsCtrl : UICtrlBase
{
    public ButtonBase btnTeam, btnRank, btnTrading, btnFamly, btnRide, btnBag, btnTask, btnShow;
    public Node funcTF;
    public ButtonBase btnMore, btnSetting, btnVideo, btnZuZhan;
    public Image tishi;
    public ButtonBase zhanBao, luanDou;
    public Image jysTiShi;
    public ButtonBase btnWaigua, btnShouJi, btnQinghua;
    public ButtonBase btnMeiriRw;

    /// <summary>The one that is seen: editions that bring a button of their own hide the common one.</summary>
    public ButtonBase Bag => Node.Get<FunctionsEdition>()?.btnBag ?? btnBag;
}

/// <summary>The bar of features. It stays through battles, with fewer buttons.</summary>
public partial class UIFunctionsScreen() : Screen<UIFunctionsCtrl>(UIConst.UIFunctions)
{
    /// <summary>
    /// Scale of the effect on luanDou, then scale and vertical offset of the bar when it isn't on
    /// the map.
    /// </summary>
    private const float MarkerScale = 0.4f, FightScale = 0.7f, BelowEffects = -132;

    /// <summary>
    /// The last states that the events told. They are kept because the windows opened from the bar
    /// get them as parameters.
    /// </summary>
    private bool jysTiShi, tishi, zhuzhan;
    /// <summary>
    /// Made once in Loaded; afterwards messages only show and hide them.
    /// </summary>
    private Node? Zuzhan, luanDouEffect;

    private RoleAttr Me => Shown.roleAttr;
    private static PanelHabits Habits => Singleton<PanelHabits>.Instance;

    protected override void Loaded()
    {
        if (SpriteSlots.Decorate(m_Ctrl.luanDou.Node, "uispr_luandou") is { } melee)
            (luanDouEffect = melee).LocalScale = new(MarkerScale);
        Zuzhan = SpriteSlots.Decorate(m_Ctrl.btnFamly.Node, "uispr_zhankuang");
        Zuzhan.SetActiveEx(false);
        // Without an entry in the table the button keeps the state that the layout gave it.
        if (Switch("RandPkBtn") is { } isOn)
            m_Ctrl.luanDou.SetActiveEx(isOn);
    }

    protected override void Open()
    {
        // Hidden until a message says that a melee runs.
        luanDouEffect.SetActiveEx(false);
        m_Ctrl.zhanBao.SetActiveEx(Role.HasNewspaper);
        AddButtons();
        UpdateScreen();
        Now.On(EventManager.OnRedPointFamily, has => m_Ctrl.tishi.SetActiveEx(tishi = has));
        if (Singleton<GuildLogic>.Instance.CheckIsLeaderOrElder(checkLeader: false, checkElder: true))
            ClientSendProtocolMsg.SendGetGuildApplyRoleNum(ShownRid);
        Now.On(EventManager.OnManorFightNewsPaper, () => m_Ctrl.zhanBao.SetActiveEx(true));
        Now.On(EventManager.OnCloseUI, closed =>
        {
            if (closed is UINewspaperScreen)
                m_Ctrl.zhanBao.SetActiveEx(false);
        });
        // The event sets the mark on the family button and also the flag that decides what
        // btnFamly and btnZuZhan open.
        Now.On(EventManager.SendManorFightIsOpen, isOpen => Zuzhan.SetActiveEx(zhuzhan = isOpen));
        Now.On(EventManager.OnChangeStateMachine, (_, _) => UpdateScreen());
        Now.Answer<Role_RoleInfo.request>(_ => ShowButtons());              // a new level opens features
        Now.OnOwned(MarkBag);
        MarkBag();
        ClientSendProtocolMsg.SendGetManorFightIsOpent(ShownRid);
        // Two messages drive the same effect: the server's own notice with status 1, and the
        // answer to the request sent below.
        Now.Answer<RandomPkRec_RandomPkSendStatus.request>(melee => luanDouEffect.SetActiveEx(melee.status == 1));
        Now.Answer<RandomPkRec_GetRandomPkInfo.response>(melee => luanDouEffect.SetActiveEx(melee.isBegin));
        Now.Answer<Other_NewShopSendRedTip.request>(market => m_Ctrl.jysTiShi.SetActiveEx(jysTiShi = market.hasTip));
        // These questions go out last, when the handlers for what they bring are in place.
        ClientSendProtocolMsg.SendGetRandomPkInfo(ShownRid);
        ClientSendProtocolMsg.SendNewShopGetRedTip(ShownRid);
    }

    /// <summary>Gifts lie in it that can be opened.</summary>
    private void MarkBag() =>
        m_Ctrl.Bag.Node.Find("dot")!.Active = Shown.itemInfos.Values.Any(item => Shown.Belongings.IsUnopenedGift(item));

    /// <summary>A switch of the interface; none where the table lacks it.</summary>
    internal static bool? Switch(string name) => Common.m_Configs.GetUiManagerByID(name)?.showFlg;

    /// <summary>Whether the helper that plays by itself is offered.</summary>
    internal static bool HasHelper()
    {
        // A missing switch counts as off here.
        var isOffered = Switch("wgFunctionOpen") == true;
        // In a battle wgFunctionOpen alone decides. Elsewhere wgBtnHome goes first and
        // wgFunctionOpen only fills in when the table lacks it: with the first on and wgBtnHome
        // off, the helper is offered in battle but not on the map.
        return StateMachine.Instance.CurrentState is Battle ? isOffered : Switch("wgBtnHome") ?? isOffered;
    }

    /// <summary>
    /// Other states give null, on which ShowButtons and UpdateScreen leave the buttons and the
    /// place of the bar as they were.
    /// </summary>
    internal static EShowMode? ModeNow() => StateMachine.Instance.CurrentState switch
    {
        Gaming => EShowMode.Game,
        Battle => EShowMode.Battle,
        WatchBattle => EShowMode.WatchBattle,
        _ => null,
    };

    internal static Type MenuNow() => Common.isTaiwanServer() ? typeof(UIConvenientTnScreen) : typeof(UIConvenientScreen);

    /// <summary>Without a family to those that there are, else to the own one.</summary>
    internal static void OpenFamily(Role role, bool zhuZhan, bool hasApplicants)
    {
        // A guildId below 1 counts as no family. zhuZhan reaches both windows, but for the family
        // panel it only picks the first page; hasApplicants matters to the panel alone.
        if (role.roleAttr.guildId < 1)
            GameUIManager.Instance.OpenUI<UIFamilyScreen>(new UIFamilyScreenParameter(noFamily: true, zhuZhan), isAsycLoad: true);
        else
            GameUIManager.Instance.OpenUI<UIFamilyPanelScreen>(new UIFamilyPanelScreenParameter(hasApplicants)
            {
                Page = zhuZhan ? UIFamilyPanelType.ClanWars : UIFamilyPanelType.Affairs,
            }, isAsycLoad: true);
    }

    private void UpdateScreen()
    {
        ShowButtons();
        // Watching a battle is placed like fighting one; only Game gets the place on the map.
        if (ModeNow() is { } mode)
            Place(mode == EShowMode.Game);
        // Stands apart from the table in ShowButtons, as HasHelper has an answer even when there
        // is no mode.
        m_Ctrl.btnWaigua.SetActiveEx(HasHelper());
    }

    private void ShowButtons()
    {
        if (ModeNow() is not { } mode)
            return;
        var (modules, config) = (ModuleManager.Instance, Common.m_Configs.GetConfig());
        // A battle is neither of the two, so "not watching" means map or battle.
        var (isWatching, isOnMap) = (mode == EShowMode.WatchBattle, mode == EShowMode.Game);
        // Each button is paired with its condition, and all are set anew on each run. A battle can
        // keep bag, team, ride and setting; a watcher keeps only setting of these. The two buttons
        // that hang on the configuration ignore the mode. For trading a missing switch counts as
        // on, since only an explicit false hides it.
        foreach (var (button, isShown) in new[]
        {
            (m_Ctrl.btnBag, !isWatching && modules.IsModuleEnable(ModuleType.Bag)),
            (m_Ctrl.btnTask, false),
            (m_Ctrl.btnTeam, !isWatching && modules.IsModuleEnable(ModuleType.Team)),
            (m_Ctrl.btnFamly, isOnMap && modules.IsModuleEnable(ModuleType.Famly)),
            (m_Ctrl.btnRank, isOnMap && modules.IsModuleEnable(ModuleType.Ranking)),
            (m_Ctrl.btnRide, !isWatching && modules.IsModuleEnable(ModuleType.Ride)),
            (m_Ctrl.btnTrading, isOnMap && Switch("ShopBoothDownBtn") != false && modules.IsModuleEnable(ModuleType.Trading)),
            (m_Ctrl.btnSetting, modules.IsModuleEnable(ModuleType.Setting)),
            (m_Ctrl.btnMore, isOnMap),
            (m_Ctrl.btnVideo, false),
            (m_Ctrl.btnShouJi, config.openPetCollect),
            (m_Ctrl.btnQinghua, config.openItemlevelUpBtn),
        })
            button.SetActiveEx(isShown);
    }

    /// <summary>In a battle the commands lie where the bar is on the map: it moves to the left, below the
    /// lasting effects, is smaller there, and folded, as fighters stand behind it.</summary>
    private void Place(bool isOnMap)
    {
        // The parent is moved and scaled, while funcTF inside it is what gets folded.
        var bar = m_Ctrl.funcTF.Parent!;
        // On the map the bar is pinned at (1, 0) without offset at full size. Otherwise it is
        // pinned at (0, 1) with a vertical offset of -132 and a scale of 0.7.
        bar.Box!.Pin(isOnMap ? new(1, 0) : new(0, 1));
        m_Ctrl.btnShow.Node.Box!.Pin(isOnMap ? new(1, 0) : new(0, 0));
        bar.Box!.Position = new(0, isOnMap ? 0 : BelowEffects);
        bar.LocalScale = new(isOnMap ? 1 : FightScale);
        // Off the map the bar starts folded whatever the player chose; on the map the remembered
        // habit decides.
        m_Ctrl.btnShow.Fold(m_Ctrl.funcTF, away: !isOnMap || Habits.IsBarAway, isLeft: !isOnMap);
        m_Ctrl.funcTF.Get<Column>()!.Align = isOnMap ? Align.End : Align.Start;
    }

    private void AddButtons()
    {
        Now.On(m_Ctrl.btnShow.Clicked, () =>
        {
            // Active is read before the fold: a bar that is out now has to go away, and one that
            // is away comes back.
            var (isOnMap, away) = (ModeNow() == EShowMode.Game, m_Ctrl.funcTF.Active);
            // Only a choice made on the map is remembered, so unfolding the bar in a battle
            // doesn't change how it looks on the map afterwards.
            if (isOnMap)
                Habits.IsBarAway = away;
            // The side has to agree with the one that Place used for the same mode.
            m_Ctrl.btnShow.Fold(m_Ctrl.funcTF, away, isLeft: !isOnMap);
        });
        Now.Opens<UIBagPanelScreen>(m_Ctrl.btnBag, () => new UIBagPanelScreenParam(EUIBagMode.Bag));
        Now.Opens<UITeamScreen>(m_Ctrl.btnTeam, () => new UITeamScreenParam(ETeamMode.Team));
        Now.Opens<UITaskDetailsScreen>(m_Ctrl.btnTask);
        // The fields are read at the press, so the family window gets the latest news and not the
        // state at opening.
        Now.On(m_Ctrl.btnFamly.Clicked, () => OpenFamily(Shown, zhuzhan, tishi));
        Now.Opens<UIBillboardScreen>(m_Ctrl.btnRank);
        Now.Opens<UIPetPanelScreen>(m_Ctrl.btnRide, () => new UIPetPanelScreenParam(EUIPetMode.Pet, -1));
        // The tip is likewise read when the parameter is made, after messages may have changed it.
        Now.Opens<UIBourseScreen>(m_Ctrl.btnTrading, () => new UIBourseScreenParameter(jysTiShi));
        Now.Opens<UISettingScreen>(m_Ctrl.btnSetting, () => new UISettingScreenParam(ESettingMode.Graphics));
        // The type of the menu depends on the server, so it is passed as a value and not as a type
        // argument.
        Now.On(m_Ctrl.btnMore.Clicked, () => GameUIManager.Instance.OpenUI(MenuNow(), null, isAsycLoad: true));
        Now.Opens<UIVideoScreen>(m_Ctrl.btnVideo, () => new UIVideoScreenParam(EVideoMode.Famly));
        // On the map of a family fight there is only a tip. Elsewhere the window starts with Live
        // while a fight is open, else with Replays.
        Now.On(m_Ctrl.btnZuZhan.Clicked, () =>
        {
            if (Singleton<MapLogic>.Instance.isManorFightMap(Me.map))
                Tip(TextId.NotUsableHere);
            else
                GameUIManager.Instance.OpenUI<UIFamilyVideoScreen>(
                    new UIFamilyVideoScreenParameter(zhuzhan ? UIFamilyVideoScreen.Live : UIFamilyVideoScreen.Replays, isPlain: true),
                    isAsycLoad: true);
        });
        Now.Opens<UINewspaperScreen>(m_Ctrl.zhanBao);
        // A second handler on the same button: the press opens the newspaper and also takes the
        // button away, until OnManorFightNewsPaper brings it back or the bar opens while
        // Role.HasNewspaper is set.
        Now.On(m_Ctrl.zhanBao.Clicked, () => m_Ctrl.zhanBao.SetActiveEx(false));
        Now.Opens<UIMeleeScreen>(m_Ctrl.luanDou);
        Now.Opens<UIModifierScreen>(m_Ctrl.btnWaigua);
        Now.Opens<UIShouJiScreen>(m_Ctrl.btnShouJi);
        Now.Opens<UIItemQianghuaScreen>(m_Ctrl.btnQinghua);
        Now.Opens<UIMeiRiRenWuScreen>(m_Ctrl.btnMeiriRw);
    }
}
