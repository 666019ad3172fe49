/*
 * Puts the helper together: the list of roles on the left and, on the right, tabs that hold
 * further tabs or groups of pages. A role picked on the left arrives by OnWaiGuaRole and is kept
 * in UIModifierScreen, where the groups look it up through their parent screen. All sub screens
 * are made under that one parent, however deep their tab lies. Groups that offer skills also ask
 * the server what the role and its pets can do, and ask again when that may have changed.
 */
namespace Client;

public class UIModifierCtrl : UICtrlBase
{
    public UIModifierLeftCtrl leftCtrl;
    public UIModifierRightCtrl rightCtrl;
}

public class UIModifier_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
public class UIModifier_dlm : Component { public UIImgHuanPi_dlm huanPi_Dlm; }

/// <summary>The helper: what each of the player's roles does by itself. Its pages turn to the role that is chosen on the left.</summary>
public class UIModifierScreen() : Screen<UIModifierCtrl>(UIConst.UIModifier)
{
    /// <summary>None until the list on the left has chosen one.</summary>
    public Role? role;

    protected override void Open()
    {
        // Clears what an earlier opening left, so no page takes the old role for the chosen one.
        role = null;
        // Subscribed before the left side is made, because its list picks a role on its own and
        // that first pick must be heard.
        Now.On(EventManager.OnWaiGuaRole, chosen => Shown = role = chosen);
        CreateSubScreen<UIModifierLeftScreen>(m_Ctrl.leftCtrl, null);
        CreateSubScreen<UIModifierRightScreen>(m_Ctrl.rightCtrl, null);
    }
}

/// <summary>Tabs without a page may be missing.</summary>
public class UIModifierRightCtrl : UISubCtrlBase
{
    [Optional] public ToggleBase? tog1, tog3;
    public ToggleBase tog2, tog4;
    /// <summary>
    /// Each tab with a page has an area here, and the page is made on that area.
    /// </summary>
    public UIModifierRightAtcCtrl rightAtcCtrl;
    public UIModifierRightBianJieCtrl rightBianJieCtrl;
}

public class UIModifierRightAtcCtrl : UISubCtrlBase
{
    public NewTab tog1, tog2, tog3;
    public UIModifierRightAtcAtcCtrl atcCtrl;
    public UIModifierRightAtcYiBanCtrl yibanCtrl;
    public UIModifierRightAtcZhuoChongCtrl ZhuoChongCtrl;
}

public class UIModifierRightBianJieCtrl : UISubCtrlBase
{
    public NewTab tog1, tog2;
    /// <summary>
    /// Optional like the outer tabs without a page: it is added to the tabs only if the layout has
    /// it.
    /// </summary>
    [Optional] public NewTab? tog3;
    public UIModifierRightBianJieShuoHuaCtrl jieShuoHuaCtrl;
    public UIModifierRightBianJieTeSeCtrl teSeCtrl;
}

public class UIModifierRightAtcAtcCtrl : UISubCtrlBase
{
    public UIModifierRightAtcAtcRenWuCtrl renWuCtrl;
    public UIModifierRightAtcAtcChongWuCtrl chongWuCtrl;
    public UIModifierRightAtcAtcBuXueCtrl buXueCtrl;
    public UIModifierRightAtcAtcFuHuoCtrl fuHuoCtrl;
    public UIModifierRightAtcAtcBuMoCtrl buMoCtrl;
}

public class UIModifierRightAtcYiBanCtrl : UISubCtrlBase { public UIModifierRightAtcYiBanPingShiCtrl shiCtrl; }

public class UIModifierRightAtcZhuoChongCtrl : UISubCtrlBase
{
    public UIModifierRightAtcZhuoChongZiDongCtrl chongZiDongCtrl;
    public UIModifierRightAtcZhuoChongZuoChongCtrl zhuoChongZuoChongCtrl;
}

public class UIModifierRightBianJieShuoHuaCtrl : UISubCtrlBase { public UIModifierRightBianJieShuoHuaShuoHuaCtrl huaCtrl; }

public class UIModifierRightBianJieTeSeCtrl : UISubCtrlBase
{
    public UIModifierRightBianJieTeSeKanFJCtrl kanFJCtrl;
    public UIModifierRightBianJieTeSeJiaDianCtrl jiaDianCtrl;
    [Optional] public ButtonBase? btnScript;
}

public class UIModifierRightScreen : Page<UIModifierRightCtrl>
{
    protected override void Open()
    {
        // The pages get the parent screen and not this one, so that their cast to UIModifierScreen
        // finds the chosen role.
        var pages = new Pages(parentScreen!, Now);
        // A tab without a page is still added, so that it belongs to the same set as the others.
        if (m_Ctrl.tog1 is { } first)
            pages.Add(first);
        pages.Add<UIModifierRightAtcScreen>(m_Ctrl.tog2, m_Ctrl.rightAtcCtrl);
        if (m_Ctrl.tog3 is { } third)
            pages.Add(third);
        pages.Add<UIModifierRightBianJieScreen>(m_Ctrl.tog4, m_Ctrl.rightBianJieCtrl);
        // Turned on last, when all tabs have been added. tog2 is the first that surely exists and
        // has a page.
        m_Ctrl.tog2.NewIsOn = true;
    }
}

public class UIModifierRightAtcScreen : Page<UIModifierRightAtcCtrl>
{
    protected override void Open()
    {
        var pages = new Pages(parentScreen!, Now);
        pages.Add<UIModifierRightAtcAtcScreen>(m_Ctrl.tog1.toggle, m_Ctrl.atcCtrl);
        pages.Add<UIModifierRightAtcYiBanScreen>(m_Ctrl.tog2.toggle, m_Ctrl.yibanCtrl);
        pages.Add<UIModifierRightAtcZhuoChongScreen>(m_Ctrl.tog3.toggle, m_Ctrl.ZhuoChongCtrl);
        // As with the outer tabs, the first one is turned on only after every page has been added.
        m_Ctrl.tog1.isOn = true;
    }
}

public class UIModifierRightBianJieScreen : Page<UIModifierRightBianJieCtrl>
{
    protected override void Open()
    {
        var pages = new Pages(parentScreen!, Now);
        pages.Add<UIModifierRightBianJieShuoHuaScreen>(m_Ctrl.tog1.toggle, m_Ctrl.jieShuoHuaCtrl);
        pages.Add<UIModifierRightBianJieTeSeScreen>(m_Ctrl.tog2.toggle, m_Ctrl.teSeCtrl);
        // Has no page of its own, so only its toggle is handed over.
        if (m_Ctrl.tog3 is { } third)
            pages.Add(third.toggle);
        m_Ctrl.tog1.isOn = true;
    }
}

/// <summary>Pages that stand side by side. Those that offer skills need to know what the role and
/// its pet can do, also after another pet has come or fights now.</summary>
public abstract class HelperGroup<C> : Page<C>
    where C : UISubCtrlBase
{
    /// <summary>
    /// The pets as they were at the last request: uniqueIndex, status and number of skills. It is
    /// compared to find out whether asking again is worthwhile.
    /// </summary>
    private List<(long, long, int?)> _pets = [];

    /// <summary>
    /// Null until a role has been chosen, and also if the parent is another kind of screen.
    /// </summary>
    private Role? Chosen => (parentScreen as UIModifierScreen)?.role;

    protected void Add<S>(UISubCtrlBase area) where S : SubScreenBase => parentScreen!.CreateSubScreen<S>(area, null);

    /// <summary>
    /// Called at the end of Open by groups whose pages offer skills, so the pages are there before
    /// the request goes out.
    /// </summary>
    protected void AskForSkills()
    {
        Now.On(EventManager.OnWaiGuaRole, Fetch);
        // This event may come without a change that matters here, so it is checked against the
        // last request first.
        Now.On(EventManager.OnFiveOpen, rid =>
        {
            // A pet that goes from four skills to five, or changes its status, makes the lists
            // differ and leads to a new request. The order counts too. Other roles are ignored.
            if (Chosen is { } role && rid == role.roleAttr.rid && !_pets.SequenceEqual(PetsOf(role)))
                Fetch(role);
        });
        // A command that was picked without a line hasn't been heard.
        Now.AnswerOfAnyRole<Role_RoleLogin.response>(_ => FetchAnew());
        // The role may have been chosen before this group was opened, and then no event comes for
        // it. Without a role nothing is sent.
        FetchAnew();
    }

    private void FetchAnew()
    {
        if (Chosen is { } role)
            Fetch(role);
    }

    private void Fetch(Role role)
    {
        // Stored together with the request, so that the next event is compared with the state that
        // was asked about.
        _pets = PetsOf(role);
        Now.Asks(() => ClientSendProtocolMsg.SendSwitchRoleGetInfo(false, role.roleAttr.rid, ShownRid));
    }

    /// <summary>
    /// Skills that aren't known give null and not 0, so a pet whose skills arrive later counts as
    /// changed even if it has none.
    /// </summary>
    private static List<(long, long, int?)> PetsOf(Role role) =>
        [.. role.petInfos.Values.Select(pet => (pet.uniqueIndex, pet.status, pet.skills?.Count))];
}

public class UIModifierRightAtcAtcScreen : HelperGroup<UIModifierRightAtcAtcCtrl>
{
    protected override void Open()
    {
        Add<UIModifierRightAtcAtcRenWuScreen>(m_Ctrl.renWuCtrl);
        Add<UIModifierRightAtcAtcChongWuScreen>(m_Ctrl.chongWuCtrl);
        Add<UIModifierRightAtcAtcBuXueScreen>(m_Ctrl.buXueCtrl);
        Add<UIModifierRightAtcAtcFuHuoScreen>(m_Ctrl.fuHuoCtrl);
        Add<UIModifierRightAtcAtcBuMoScreen>(m_Ctrl.buMoCtrl);
        // Comes after the five pages, which are to show the skills that the answer brings.
        AskForSkills();
    }
}

public class UIModifierRightAtcYiBanScreen : HelperGroup<UIModifierRightAtcYiBanCtrl>
{
    protected override void Open()
    {
        Add<UIModifierRightAtcYiBanPingShiScreen>(m_Ctrl.shiCtrl);
        AskForSkills();
    }
}

/// <summary>The log stands there first: it hears which pet the other page has chosen.</summary>
public class UIModifierRightAtcZhuoChongScreen : HelperGroup<UIModifierRightAtcZhuoChongCtrl>
{
    protected override void Open()
    {
        Add<UIModifierRightAtcZhuoChongZuoChongScreen>(m_Ctrl.zhuoChongZuoChongCtrl);
        Add<UIModifierRightAtcZhuoChongZiDongScreen>(m_Ctrl.chongZiDongCtrl);
    }
}

public class UIModifierRightBianJieShuoHuaScreen : HelperGroup<UIModifierRightBianJieShuoHuaCtrl>
{
    /// <summary>
    /// Lines of talk need no skills, so this group doesn't ask for them.
    /// </summary>
    protected override void Open() => Add<UIModifierRightBianJieShuoHuaShuoHuaScreen>(m_Ctrl.huaCtrl);
}

public class UIModifierRightBianJieTeSeScreen : HelperGroup<UIModifierRightBianJieTeSeCtrl>
{
    protected override void Open()
    {
        Add<UIModifierRightBianJieTeSeKanFJScreen>(m_Ctrl.kanFJCtrl);
        Add<UIModifierRightBianJieTeSeJiaDianScreen>(m_Ctrl.jiaDianCtrl);
        Now.Opens<UIWaiGuaScreen>(m_Ctrl.btnScript);
    }
}
