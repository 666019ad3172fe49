/*
 * Frames the bounty market, with a mode for the market, one for the player's own bounties and one
 * for the records. SetMode stores the mode and OnBtnClick the kind of bounty, and ShowPages
 * derives from these two fields which sub page is visible. A page is created when it is first
 * needed and asked for its data on each showing. BountyKinds builds the buttons for the kinds and
 * serves the window for publishing as well.
 */
namespace Client;

public class UINewXuanShangCtrl : UICtrlBase
{
    public ButtonBase btnGuangC, togWd, togLog;
    public Label txtRW;
    public Image imgGuangC;
    public List<Image> imgTogs = [];
    public UINewXuanShangZXCtrl xuanShangZXCtrl;
    public UIXuanShangGuangChangCtrl guangChangCtrl;
    public UIXuanShangMyCtrl xuanShangMyCtrl;
    public UIXuanShangLogCtrl xuanShangLogCtrl;
    public ButtonBase btnSelect, btnItem;
    public Node trans;
}

/// <summary>The bounty market with its kinds of bounties in a list that folds out.</summary>
public class UINewXuanShangScreen() : Screen<UINewXuanShangCtrl>(UIConst.UINewXuanShang, "uispr_reward ")
{
    /// <summary>
    /// These are compared with the taskType of a configured kind, not with its ID.
    /// </summary>
    internal const int Bounties = 1, Quests = 2;
    private const int Market = 1, Mine = 2, Records = 3;

    private readonly List<WtaskMarketSetDefine> setDefines = Common.m_Configs.WtaskMarketSet;
    private WtaskMarketSetDefine? marketSetDefine;
    private BountyKinds _kinds;
    private int mode;

    protected override void Open()
    {
        // Zero is none of the modes, so the choice of the first kind further down only stores it.
        // The pages are first shown by SetMode at the end, and thus asked once.
        mode = 0;
        m_Ctrl.btnSelect.SetActiveEx(false);
        Now.On(m_Ctrl.btnSelect.Clicked, () => m_Ctrl.btnSelect.SetActiveEx(false));
        Now.On(m_Ctrl.togWd.Clicked, () => SetMode(Mine));
        Now.On(m_Ctrl.togLog.Clicked, () => SetMode(Records));
        Now.On(m_Ctrl.btnGuangC.Clicked, () =>
        {
            // In the market the button folds out the list of kinds. From another mode it leads
            // back to the market, with the kind chosen before.
            if (mode == Market)
                m_Ctrl.btnSelect.SetActiveEx(true);
            else
                SetMode(Market);
        });
        Now.Publishes(_ => GameUIManager.Instance.OpenUI<UINewFaBuXuanShangScreen>(null, isAsycLoad: true),
            m_Ctrl.guangChangCtrl.btnFaBu, m_Ctrl.xuanShangMyCtrl.btnFabu, m_Ctrl.xuanShangLogCtrl.btnFabu);
        _kinds = new(Now, m_Ctrl.btnItem, m_Ctrl.trans, setDefines, OnBtnClick);
        if (setDefines is [var first, ..])
            OnBtnClick(first);
        SetMode(Market);
    }

    public void OnBtnClick(WtaskMarketSetDefine kind)
    {
        marketSetDefine = kind;
        _kinds.Mark(kind);
        m_Ctrl.txtRW.Text = Text(kind.lanId);
        m_Ctrl.btnSelect.SetActiveEx(false);
        if (mode == Market)
            ShowPages();
    }

    public void SetMode(int to)
    {
        mode = to;
        m_Ctrl.imgGuangC.SetActiveEx(mode == Market);
        m_Ctrl.imgTogs[0].SetActiveEx(mode == Mine);
        m_Ctrl.imgTogs[1].SetActiveEx(mode == Records);
        ShowPages();
    }

    private void ShowPages()
    {
        // Outside the market the kind counts as 0, which matches neither Bounties nor Quests, so
        // both market pages are hidden. In the market it is null if no kinds are configured, with
        // the same result. If it equals Quests, marketSetDefine can't be null, which the ! below
        // relies on.
        var kind = mode == Market ? marketSetDefine?.taskType : 0;
        Show<UIXuanShangGuangChangScreen>(m_Ctrl.guangChangCtrl, kind == Bounties, page => page.FSXieYi());
        Show<UINewXuanShangZXScreen>(m_Ctrl.xuanShangZXCtrl, kind == Quests, page => page.FSXieYi(marketSetDefine!.ID));
        Show<UIXuanShangMyScreen>(m_Ctrl.xuanShangMyCtrl, mode == Mine, page => page.ShowMode());
        Show<UIXuanShangLogScreen>(m_Ctrl.xuanShangLogCtrl, mode == Records, page => page.Look());
    }

    private void Show<S>(UISubCtrlBase area, bool isShown, Action<S> ask) where S : SubScreenBase
    {
        // Creation is tried only for an area that is to be shown. The page is asked even if it was
        // visible before, so pressing the same mode again refreshes it.
        if (isShown && (GetSubScreen<S>() ?? CreateSubScreen<S>(area, null)) is { } page)
            ask(page);
        area.SetActiveEx(isShown);
    }
}

/// <summary>A button for each kind of bounty. Its first child marks the chosen one.</summary>
internal sealed class BountyKinds
{
    private readonly List<(WtaskMarketSetDefine Kind, ButtonBase Button)> _buttons = [];

    public BountyKinds(Scope scope, ButtonBase template, Node parent, List<WtaskMarketSetDefine> kinds, Action<WtaskMarketSetDefine> choose)
    {
        // The template stays hidden and only serves for copying, which is why each copy is
        // switched on by itself below.
        template.SetActiveEx(false);
        foreach (var kind in kinds)
        {
            var button = scope.Copy(template, parent);
            button.Node.AllDown<Label>().First().Text = Text(kind.lanId);
            button.AddListener(() => choose(kind));
            button.SetActiveEx(true);
            _buttons.Add((kind, button));
        }
    }

    /// <summary>
    /// Sets the mark of each button on or off, so the former choice loses its own without having to
    /// be remembered.
    /// </summary>
    public void Mark(WtaskMarketSetDefine chosen) => _buttons.ForEach(b => b.Button.Node.Children[0].SetActiveEx(b.Kind == chosen));
}
