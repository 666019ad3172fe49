/*
 * The windows that a payment page opens: who buys, which coupon to use, and the terms. The first
 * two return nothing to their opener directly. They broadcast OnPayInfo or OnClickCoupon and close
 * themselves, and the payment page that listens saves the buyer or takes the coupon over.
 */
namespace Client;

public class UIPaymentInfoCtrl : UICtrlBase
{
    public TextField inputName, inputEmail, inputPhone;
    public ButtonBase btnCancal, btnOk;
}

/// <summary>Who buys: the pages on which one pays want to know.</summary>
public class UIPaymentInfoScreen() : Screen<UIPaymentInfoCtrl>(UIConst.UIPaymentInfo)
{
    protected override void Open()
    {
        // The stored values go in first, so that they can't overwrite what Keeps hands back of an
        // unfinished entry.
        m_Ctrl.inputName.Text = LocalStore.GetStringValue(LocalName.BuyName);
        m_Ctrl.inputEmail.Text = LocalStore.GetStringValue(LocalName.Buyemail);
        m_Ctrl.inputPhone.Text = LocalStore.GetStringValue(LocalName.Buymobile);
        // Both functions must keep the same order: name, mail, phone.
        Now.Keeps(UIConst.UIPaymentInfo, () => Tuple.Create(m_Ctrl.inputName.Text, m_Ctrl.inputEmail.Text, m_Ctrl.inputPhone.Text), left =>
        {
            m_Ctrl.inputName.Text = left.Item1;
            m_Ctrl.inputEmail.Text = left.Item2;
            m_Ctrl.inputPhone.Text = left.Item3;
        });
        Now.On(m_Ctrl.btnCancal.Clicked, CloseSelf);
        Now.On(m_Ctrl.btnOk.Clicked, Confirm);
    }

    private void Confirm()
    {
        // Trimming comes after Narrow, so that blanks which only arise there are cut off as well.
        var (name, mail, phone) = (m_Ctrl.inputName.Text.Trim(), Spelling.Narrow(m_Ctrl.inputEmail.Text).Trim(),
            Spelling.Narrow(m_Ctrl.inputPhone.Text).Trim());
        // Names the first field that is empty, in the order of the form; 0 stands for no
        // complaint. A name with a mail of blanks only asks for the mail, and the window stays
        // open with all that was typed.
        if (!IsFine(name.Length == 0 ? TextId.EnterBuyerName : mail.Length == 0 ? TextId.EnterBuyerMail
            : phone.Length == 0 ? TextId.EnterBuyerPhone : 0))
            return;
        // The payment page answers by writing these to the local store, from which Open fills the
        // fields next time.
        EventManager.OnPayInfo.BroadcastMessage(name, mail, phone);
        CloseSelf();
    }
}

public class UISelectCouponCtrl : UICtrlBase { public ReuseLayout reuseLayout; }

/// <summary>
/// The itemIndex of the coupon in use, or 0 for none.
/// </summary>
public record UISelectCouponScreenParameter(long chosen) : ScreenParameter;

/// <summary>Whoever picks the coupon that he has chosen already pays without it.</summary>
public class UISelectCouponScreen() : Screen<UISelectCouponCtrl, UISelectCouponScreenParameter>(UIConst.UISelectCoupon)
{
    protected override void Open()
    {
        var coupons = new Rows<ItemInfo>(Now, m_Ctrl.reuseLayout, typeof(UISelectCouponItemScreen), coupon => coupon.itemIndex);
        coupons.Picked += (coupon, _) =>
        {
            // Sent for the coupon in use as well. The listener compares the itemIndex and drops
            // the coupon if it is the same, so this must not be filtered here.
            EventManager.OnClickCoupon.BroadcastMessage(coupon);
            CloseSelf();
        };
        coupons.Follow(() => NetDataManager.Instance.GetItemInfosByType((int)ItemType.RECHARGEDIS, ShownRid));
        coupons.Choose(m_Param?.chosen ?? 0L);
    }
}

public class UISelectCouponItemCtrl : UISubCtrlBase
{
    public ButtonBase btnSelect;
    public UICommonItemCtrl CommonItem;
    public Label txtName, txtDes, txtTime, txtUse, txtDrop;
}

public class UISelectCouponItemScreen : Cell<UISelectCouponItemCtrl, ItemInfo>
{
    protected override void Fill()
    {
        m_Ctrl.CommonItem.Use<UICommonItemScreen>().UpdateItemByInfo(Row, Row.itemIndex);
        (m_Ctrl.txtName.Text, m_Ctrl.txtDes.Text) = (DataManager.Instance.GetItemNameById(Row.itemId),
            DataManager.Instance.GetItemDescriptionById(Row.itemId));
        // A limit below 1 means none and leaves the label blank. Otherwise at least one whole
        // second must be left: with a limit of 1000 the coupon is valid at 999 and expired at
        // 1000.
        m_Ctrl.txtTime.Text = Row.limitTime < 1 ? ""
            : Row.limitTime - TimeUtil.Instance.UnifiedStandardTimeSeconds < 1 ? Text(TextId.Expired)
            : Text(TextId.ValidUntil, TimeUtil.ConvertUnixTimeToString(Row.limitTime, noHour: true));
        Now.On(m_Ctrl.btnSelect.Clicked, Pick);
    }

    /// <summary>
    /// One of the two labels shows at a time, telling what a click would do: use this coupon, or
    /// drop it.
    /// </summary>
    public override void Mark(bool chosen)
    {
        m_Ctrl.txtUse.SetActiveEx(!chosen);
        m_Ctrl.txtDrop.SetActiveEx(chosen);
    }
}

public class UIStatementCtrl : UICtrlBase
{
    public ButtonBase btn;
    public Node txtContent, txtContentTN;
}

/// <summary>The terms of payment.</summary>
public class UIStatementScreen() : Screen<UIStatementCtrl>(UIConst.UIStatement)
{
    protected override void Open()
    {
        // Any other stored language gets txtContentTN, so one of the two texts is shown in every
        // case.
        var isSimplified = LocalStore.GetStringValue(LocalName.Language) == "scn";
        m_Ctrl.txtContent.SetActiveEx(isSimplified);
        m_Ctrl.txtContentTN.SetActiveEx(!isSimplified);
        Now.On(m_Ctrl.btn.Clicked, CloseSelf);
    }
}

public class UISelectCoupon_qe : Component { public UIImgHuanPi_qe huanPi_Qe; }
