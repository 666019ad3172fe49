/*
 * Frames the market window: the role's money on top and three tabs for buying, the own stall and
 * the trade record. Open wires up the money and the sold mark first, then registers the pages and
 * switches on a tab. That is the stall if something has been sold, otherwise the buying page.
 */
namespace Client;

/// <summary>
/// The field takes the place of the read-only property a record would have, so MarkSold can change
/// it later.
/// </summary>
public record UIBourseScreenParameter(bool jysTiShi) : ScreenParameter { public bool jysTiShi = jysTiShi; }

public class UIBourseCtrl : UICtrlBase
{
    public UINewToggle tog1, tog2, tog3;
    public List<UISetCurrecy> currecies = [];
    public UIBourseBuyCtrl bourseBuyCtrl;
    public UIBourseStallCtrl bourseStallCtrl;
    public UIBourseRecordCtrl bourseRecordCtrl;
    public Image tishi;
}

/// <summary>The market of the players: what others sell, what the role has put up itself, and what it has traded.</summary>
public class UIBourseScreen() : Screen<UIBourseCtrl, UIBourseScreenParameter>(UIConst.UIBourse, "uispr_uibourse")
{
    protected override void Open()
    {
        Now.OnOwned(SetCurrecy);
        Now.Answer<Other_NewShopSendRedTip.request>(sold => MarkSold(sold.hasTip));
        MarkSold(m_Param?.jysTiShi == true);
        SetCurrecy();

        var pages = new Pages(this, Now);
        pages.Add<UIBourseBuyScreen>(m_Ctrl.tog1.toggle, m_Ctrl.bourseBuyCtrl, again: page => page.Renew());
        pages.Add<UIBourseStallScreen>(m_Ctrl.tog2.toggle, m_Ctrl.bourseStallCtrl);
        pages.Add<UIBourseRecordScreen>(m_Ctrl.tog3.toggle, m_Ctrl.bourseRecordCtrl);
        (m_Param?.jysTiShi == true ? m_Ctrl.tog2 : m_Ctrl.tog1).isOn = true;
    }

    /// <summary>
    /// The state is also written to the parameter, from which Open reads both the mark and the
    /// first tab.
    /// </summary>
    private void MarkSold(bool isMarked)
    {
        m_Ctrl.tishi.SetActiveEx(isMarked);
        if (m_Param != null)
            m_Param.jysTiShi = isMarked;
    }

    private void SetCurrecy()
    {
        var role = Shown.roleAttr;
        // Has to keep the order of Terms.OfMarket, since both are read with the same index. There
        // are four amounts, so a fifth field in currecies would run past the end.
        long[] owned = [role.denar, role.lockDenar, role.gold, role.stone];
        foreach (var (field, i) in m_Ctrl.currecies.Select((field, i) => (field, i)))
            field.Use<UISetCurrecyScreen>().SetCurrecy(Terms.OfMarket[i], owned[i]);
    }
}

public class UIBourse_qe : Component { public UIImgHuanPi_qe huanPi_Qe; public Node up, down, up1, down1; }
public class UIBourse_dlm : Component { public UIImgHuanPi_dlm huanPi_Dlm; public Node up, down, up1, down1; }
