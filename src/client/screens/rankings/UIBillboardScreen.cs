/*
 * Switches between the ranking pages with a row of tabs. Turning a tab on calls SetMode with its
 * position, which shows the areas of that page and hides the rest. Sub screens are made by Show
 * when their page is first needed and kept afterwards, so coming back to a page does not build it
 * again.
 */
namespace Client;

public class UIBillboardCtrl : UICtrlBase
{
    public ButtonBase tips;

    /// <summary>In the order of the pages.</summary>
    public List<ToggleBase> toggles = [];
    public UIBillboardPetDownCtrl petDownCtrl;
    public UIBillboardPetRightCtrl petRightCtrl;
    public UIBillboardLuanDouDownCtrl luanDouDownCtrl;
    public UIBillboardLuanDouRightCtrl luanDouRightCtrl;

    public UIBillboardManorDownCtrl manorDownCtrl;
    public UIBillboardManorRightCtrl manorRightCtrl;

    /// <summary>Nobody has a list for luck yet, so its tab is hidden.</summary>
    public Node luckyDownCtrl, luckyRightCtrl;
    public UIBillboardCongZhiDownCtrl zhiDownCtrl;
    public UIBillboardCongZhiRightCtrl zhiDownItemCtrl;
}

/// <summary>The rankings of the game. Each page asks for its data once.</summary>
public class UIBillboardScreen() : Screen<UIBillboardCtrl>(UIConst.UIBillboard, "uispr_billboard")
{
    /// <summary>
    /// Positions in the toggles list; reordering the tabs means changing these too.
    /// </summary>
    private const int Pets = 0, Manors = 1, Melee = 2, Luck = 3, Recharge = 4;

    protected override void Open()
    {
        Now.Opens<UIRefineryManualTipsScreen>(m_Ctrl.tips, () => new UIRefineryManualTipsScreenParameter(TextId.RankingHelp));
        foreach (var (i, toggle) in m_Ctrl.toggles.Index())
            Now.WhenOn(toggle.Changed, () => SetMode(i));

        // Comes after the loop, so the handlers are in place when the first tab goes on; Open does
        // not call SetMode itself.
        m_Ctrl.toggles[Pets].NewIsOn = true;
    }

    public void SetMode(int page)
    {
        // The lower pet area has to be made before the right one, which looks it up on opening to
        // read its species.
        Show<UIBillboardPetDownScreen>(m_Ctrl.petDownCtrl, page == Pets);
        Show<UIBillboardPetRightScreen>(m_Ctrl.petRightCtrl, page == Pets);
        Show<UIBillboardManorDownScreen>(m_Ctrl.manorDownCtrl, page == Manors);
        Show<UIBillboardManorRightScreen>(m_Ctrl.manorRightCtrl, page == Manors);
        (m_Ctrl.luckyDownCtrl.Active, m_Ctrl.luckyRightCtrl.Active) = (page == Luck, page == Luck);
        Show<UIBillboardLuanDouDownScreen>(m_Ctrl.luanDouDownCtrl, page == Melee);
        Show<UIBillboardLuanDouRightScreen>(m_Ctrl.luanDouRightCtrl, page == Melee);
        Show<UIBillboardCongZhiDownScreen>(m_Ctrl.zhiDownCtrl, page == Recharge);
        m_Ctrl.zhiDownItemCtrl.SetActiveEx(page == Recharge);
    }

    private void Show<S>(UISubCtrlBase area, bool isShown) where S : SubScreenBase
    {
        if (isShown && GetSubScreen<S>() == null)
            CreateSubScreen<S>(area, null);
        area.SetActiveEx(isShown);
    }
}
