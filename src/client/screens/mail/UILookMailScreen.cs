/*
 * Shows the text of a letter the player has sent and the things and pets still in it. The contents
 * are asked for on opening and again whenever a notice names this letter, so the list shrinks as
 * the friend takes things. Items come first and pets after them, in one list with a common row
 * type.
 */
namespace Client;

public record UILookMailScreenParameter : ScreenParameter
{
    public long uid, msgUniqueIndex;
    public string info = "", txtName = "";
}

public class UILookMailCtrl : UICtrlBase
{
    public Label txtinfo, txtName;
    public ReuseLayout reuseLayout;
    public ButtonBase btnOk;
    public Node noInfo;
}

/// <summary>A thing or a pet of a letter.</summary>
public class UILookMailInfo
{
    /// <summary>
    /// The screen sets just one of the two in each row, and the cell shows whichever is there.
    /// </summary>
    public ItemInfo? itemInfo;
    public PetInfo? petInfo;
}

/// <summary>What the player has sent with a letter, as far as it has not been taken.</summary>
public class UILookMailScreen() : Screen<UILookMailCtrl, UILookMailScreenParameter>(UIConst.UILookMail)
{
    protected override void Open()
    {
        var things = new Rows<UILookMailInfo>(Now, m_Ctrl.reuseLayout, typeof(UILookMailItemScreen), key: thing => thing);
        Now.On(m_Ctrl.btnOk.Clicked, CloseSelf);
        // Whether anything is left is known only with the answer, so the note stays hidden until
        // then.
        m_Ctrl.noInfo.SetActiveEx(false);
        Now.AnswerOrRefusal<NewEmail_GetNewFrendThingsInfo.response>(answer =>
        {
            things.Show([.. answer.itemInfoList.OrEmpty().Values.Select(item => new UILookMailInfo { itemInfo = item }),
                .. answer.petInfoList.OrEmpty().Values.Select(pet => new UILookMailInfo { petInfo = pet })]);
            m_Ctrl.noInfo.SetActiveEx(things.All.Count == 0);
        });
        // Without a letter there is nothing to ask for, and the window stays empty.
        if (m_Param is not { } letter)
            return;
        (m_Ctrl.txtinfo.Text, m_Ctrl.txtName.Text) = (StringUtil.TypedText(letter.info), StringUtil.TypedName(letter.txtName));
        Now.Answer<NewEmail_SendNewEmailMsgIsReaded.request>(read =>
        {
            if (read.msgUniqueIndex == letter.msgUniqueIndex)
                Request();
        });
        Request();

        void Request() => ClientSendProtocolMsg.SendGetNewFrendThingsInfo(letter.uid, letter.msgUniqueIndex, ShownRid);
    }
}

public class UILookMailItemCtrl : UISubCtrlBase { public UICommonItemCtrl itemCtrl; public CommonPetCtrl petCtrl; }
public class UILookMailItemScreen : Cell<UILookMailItemCtrl, UILookMailInfo>
{
    /// <summary>
    /// For a pet the item is null and the number becomes 0.
    /// </summary>
    protected override void Fill() =>
        ThingCells.Show(m_Ctrl.itemCtrl, m_Ctrl.petCtrl, Row.itemInfo, Row.itemInfo?.overlay ?? 0, Row.petInfo);
}
