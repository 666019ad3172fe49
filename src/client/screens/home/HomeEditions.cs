/*
 * Wires the buttons that templates of other editions add to the main screen. OnCreated calls
 * Begin, where a subclass hangs its handlers on Heard, a scope that OnDestroyed ends, so that no
 * handler outlives the component. The bars in FunctionsEdition also subscribe to events there and
 * end with UpdateScreen, which asks for the present mode and lets SetMode show or hide the
 * buttons. Overrides of Begin and SetMode in a bar run the base first and then add to it or
 * overrule it.
 */
namespace Client;

/// <summary>What an edition adds to a window of the main screen. It lives and hears as long as its template's copy.</summary>
public abstract class HomeEdition : Component
{
    /// <summary>
    /// Made on first use and kept. The role's rid is given as a function, so it is looked up when
    /// the scope calls for it and not when the scope is made.
    /// </summary>
    protected Scope Heard => field ??= new(() => Shown.roleAttr.rid);
    protected Role Shown => this.ShownRole();

    protected sealed override void OnCreated() => Begin();
    protected override void OnDestroyed() => Heard.End();
    protected abstract void Begin();

    /// <summary>These buttons are the edition's alone: what else hears their clicks is dropped.</summary>
    protected ButtonBase Own(ButtonBase button)
    {
        // Clearing has to come before the edition's own handler is added. A second Own on the same
        // button would drop that handler too.
        button.Clicked.Clear();
        return button;
    }
}

public class UIHome_qe : HomeEdition
{
    public UIImgHuanPi_qe huanPi_Qe;
    public ButtonBase btnTransfer;

    protected override void Begin() => Heard.Opens<UINewMapTransferScreen>(Own(btnTransfer));
}

public class UIHome_dlm : HomeEdition
{
    public UIImgHuanPi_dlm huanPi_Dlm;
    public ButtonBase btnTransfer, btnQieHuan;

    protected override void Begin()
    {
        Heard.Opens<UINewMapTransferScreen>(Own(btnTransfer));
        Heard.Opens<UISwitchRoleScreen>(Own(btnQieHuan));
    }
}

/// <summary>The bar of features as other editions have it: fewer buttons, and one to switch the role.</summary>
public abstract class FunctionsEdition : HomeEdition
{
    public ButtonBase btnSwitch, btnMore, btnTeam, btnShouJi, btnRank, btnFamly;
    public Image Imgtishi;
    public ButtonBase btnBag, btnSetting, btnWaigua;

    /// <summary>
    /// The last states heard from the two events below, kept because a click on btnFamly hands them
    /// on. Both are false until an event comes.
    /// </summary>
    private bool tishi, zhuzhan;
    private Node? Zuzhan;

    protected override void Begin()
    {
        Zuzhan = SpriteSlots.Decorate(btnFamly.Node, "uispr_zhankuang");
        Zuzhan.SetActiveEx(false);
        // The assignment inside the argument stores the state and shows it in one step.
        Heard.On(EventManager.SendManorFightIsOpen, isOpen => Zuzhan.SetActiveEx(zhuzhan = isOpen));
        Heard.On(EventManager.OnRedPointFamily, has => Imgtishi.SetActiveEx(tishi = has));
        Heard.On(EventManager.OnChangeStateMachine, (_, _) => UpdateScreen());
        Heard.Answer<Role_RoleInfo.request>(_ => UpdateScreen());           // a new level opens features
        Heard.On(Own(btnSwitch).Clicked, () => GameUIManager.Instance.OpenUI(Switcher, null, isAsycLoad: true));
        Heard.Opens<UINewTeamScreen>(Own(btnTeam), () => new UINewTeamParam(ETeamMode.Team));
        Heard.On(Own(btnMore).Clicked, () => GameUIManager.Instance.OpenUI(UIFunctionsScreen.MenuNow(), null, isAsycLoad: true));
        Heard.Opens<UIBillboardScreen>(Own(btnRank));
        // Both flags are fields read at the click, so the window gets their latest values and not
        // those of the time of subscribing.
        Heard.On(btnFamly.Clicked, () => UIFunctionsScreen.OpenFamily(Shown, zhuzhan, tishi));
        Heard.Opens<UIBagPanelScreen>(Own(btnBag), () => new UIBagPanelScreenParam(EUIBagMode.Bag));
        Heard.Opens<UISettingScreen>(Own(btnSetting), () => new UISettingScreenParam(ESettingMode.Graphics));
        Heard.Opens<UIShouJiScreen>(Own(btnShouJi));
        Heard.Opens<UIModifierScreen>(Own(btnWaigua));
        // The events report only later changes, so the first state is set here.
        UpdateScreen();
    }

    /// <summary>
    /// Asked anew at each click, so an answer that hangs on a switch may differ from one click to
    /// the next.
    /// </summary>
    protected abstract Type Switcher { get; }

    protected virtual void SetMode(EShowMode mode)
    {
        btnBag.SetActiveEx(mode != EShowMode.WatchBattle && ModuleManager.Instance.IsModuleEnable(ModuleType.Bag));
        btnMore.SetActiveEx(false);
        btnShouJi.SetActiveEx(false);
        btnTeam.SetActiveEx(mode != EShowMode.WatchBattle);
        btnSwitch.SetActiveEx(mode != EShowMode.WatchBattle);
        btnRank.SetActiveEx(mode == EShowMode.Game && ModuleManager.Instance.IsModuleEnable(ModuleType.Ranking));
        btnFamly.SetActiveEx(mode == EShowMode.Game && ModuleManager.Instance.IsModuleEnable(ModuleType.Famly));
    }

    private void UpdateScreen()
    {
        // Without a mode the buttons stay as they were last set; btnWaigua is refreshed all the
        // same.
        if (UIFunctionsScreen.ModeNow() is { } mode)
            SetMode(mode);
        btnWaigua.SetActiveEx(UIFunctionsScreen.HasHelper());
    }
}

public class UIFunctions_qe : FunctionsEdition
{
    public UIImgHuanPi_qe huanPi_Qe;

    /// <summary>
    /// A switch that is missing gives null, which is not true, so it leads to UISwitchRoleScreen
    /// just as false does.
    /// </summary>
    protected override Type Switcher =>
        UIFunctionsScreen.Switch("wgFunctionOpen") == true ? typeof(UIQieHuanRoleScreen) : typeof(UISwitchRoleScreen);
}

public class UIFunctions_dlm : FunctionsEdition
{
    public UIImgHuanPi_dlm huanPi_Dlm;
    public ButtonBase btnChongwu;

    protected override Type Switcher => typeof(UISwitchRoleScreen);

    protected override void Begin()
    {
        // The base already calls this class's SetMode through UpdateScreen, before the handler
        // below exists. SetMode must therefore not rely on anything set up after this line.
        base.Begin();
        Heard.Opens<UIPetPanelScreen>(Own(btnChongwu), () => new UIPetPanelScreenParam(EUIPetMode.Pet, -1));
    }

    protected override void SetMode(EShowMode mode)
    {
        // The base goes first because the last call wins: it shows btnRank and btnSwitch in Game
        // mode, and the lines below hide both again.
        base.SetMode(mode);
        btnChongwu.SetActiveEx(mode != EShowMode.WatchBattle && ModuleManager.Instance.IsModuleEnable(ModuleType.Ride));
        btnRank.SetActiveEx(false);
        btnSwitch.SetActiveEx(mode == EShowMode.Battle);
    }
}
