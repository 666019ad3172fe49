/*
 * Joins two tabbed pages, the step itself and the table of gains, and adds the short window that
 * reports a result. The pages are linked only by a function that lets the table ask which kind of
 * piece is being strengthened.
 */
namespace Client;

public class UIItemQianghuaCtrl : UICtrlBase
{
    public ToggleBase tog1, tog2;
    public UIItemQianghuaEquipCtrl equipCtrl;
    public UIItemQianghuaTuJianCtrl JianCtrl;
}

/// <summary>Strengthening of equipment, and the book of what each step gives.</summary>
public class UIItemQianghuaScreen() : Screen<UIItemQianghuaCtrl>(UIConst.UIItemQianghua)
{
    protected override void Open()
    {
        var pages = new Pages(this, Now);
        pages.Add<UIItemQianghuaEquipScreen>(m_Ctrl.tog1, m_Ctrl.equipCtrl);
        // A function and not a value, since the piece is chosen after this runs. It yields 0 while
        // the equipment page has no screen or no piece.
        pages.Add<UIItemQianghuaTuJianScreen>(m_Ctrl.tog2, m_Ctrl.JianCtrl,
            new UIItemQianghuaTuJianParameter(() => (m_Ctrl.equipCtrl.screenBase as UIItemQianghuaEquipScreen)?.Kind ?? 0),
            book => book.Follow());
        // Selected last, once both pages are registered.
        m_Ctrl.tog1.NewIsOn = true;
    }
}

public record UIItemQianghuaJieGuoParameter(bool isOk, long before, long now, long itemId = 0) : ScreenParameter;

public class UIItemQianghuaJieGuoCtrl : UICtrlBase
{
    public Node objOk, objNo;
    public Image imgIcon;
    public Label txtLevel;
}

/// <summary>Tells for a moment how it went.</summary>
public class UIItemQianghuaJieGuoScreen() : Screen<UIItemQianghuaJieGuoCtrl, UIItemQianghuaJieGuoParameter>(UIConst.UIItemQianghuaJieGuo)
{
    /// <summary>
    /// Left empty so that a click beside the window does not close it; the timer in Open does.
    /// </summary>
    public override void OnClickMask() { }

    protected override void Open()
    {
        const float length = 1.5f;
        (m_Ctrl.objOk.Active, m_Ctrl.objNo.Active) = (m_Param?.isOk == true, m_Param?.isOk != true);
        // Without a parameter the window reports a failure and both levels count as 0.
        var (before, now) = (m_Param?.before ?? 0, m_Param?.now ?? 0);
        m_Ctrl.imgIcon.Sprite = UITool.GetItemSprite(Common.m_Configs.GetItemByID(m_Param?.itemId ?? 0)?.imageId ?? 0);
        // An unchanged level gets a sentence of its own; otherwise it reads like +5 → +6, or +5 →
        // +4 after a loss.
        m_Ctrl.txtLevel.Text = now == before ? Text(TextId.StillStrengthened, now) : $"+{before} → +{now}";
        Now.Own(Scheduler.DaleyScheduler(length, CloseSelf));
    }
}

public class UIItemQianghua_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
