/*
 * Lists what was bought or sold on one day, with a tab for each side, while the parameter decides
 * between things and pets for the whole window. Choosing a tab asks the server for its list, and
 * the answer fills the rows only if it still matches the chosen kind and date. Each row is then
 * drawn by the cell class, which shows either its pet part or its item part.
 */
namespace Client;

public record UIRecordScreenParameter(int type, string date) : ScreenParameter;

public class UIRecordCtrl : UICtrlBase
{
    public ToggleBase togBuy, togSell;
    public ReuseLayout reuseLayout;
}

/// <summary>What the role bought and sold on one day, either things or pets.</summary>
public class UIRecordScreen() : Screen<UIRecordCtrl, UIRecordScreenParameter>(UIConst.UIRecord, "uispr_uirecord")
{
    private const int Bought = 1, Sold = 2;

    private Rows<Trade> _trades;
    private int good = Bought;

    protected override void Open()
    {
        _trades = new(Now, m_Ctrl.reuseLayout, typeof(UIRecordItemScreen), trade => trade);
        _trades.Show([]);
        // Kind of the list shown last, 0 before the first answer. Kinds start at 1, so 0 matches
        // none of them.
        var shown = 0;
        Now.Answer<Other_NewShopGetRecord.response>(answer =>
        {
            // An answer for a tab that was left in the meantime would otherwise fill the wrong
            // list.
            if (answer.type != Kind || answer.dateStr != m_Param?.date)
                return;
            var records = answer.newshopRecordInfoList.OrEmpty();
            _trades.Show([.. records.Select(record => new Trade(record, m_Param?.type == BourseGoods.Pets, good == Bought))],
                stay: shown == Kind);
            // A day is listed because of something: if nothing was bought, things were sold.
            var isFirst = shown == 0;
            shown = Kind;
            // Only the first answer may switch the tab; later an empty list simply stays empty.
            if (isFirst && records.Count == 0)
                m_Ctrl.togSell.NewIsOn = true;
        });
        // Today's list grows while it is read.
        Now.Answer<Other_NewShopSendRedTip.request>(_ => Choose(good));
        Now.WhenOn(m_Ctrl.togBuy.Changed, () => Choose(Bought));
        Now.WhenOn(m_Ctrl.togSell.Changed, () => Choose(Sold));
        m_Ctrl.togBuy.NewIsOn = true;
    }

    /// <summary>
    /// Number of the list as the server counts them: 1 and 2 for things bought and sold, 3 and 4
    /// for pets. Pets sold give 2 + 2 = 4.
    /// </summary>
    private int Kind => m_Param?.type == BourseGoods.Pets ? good + 2 : good;

    private void Choose(int side)
    {
        if (m_Param == null)
            return;
        // Emptied only when the side changes, so a refresh of the same side keeps its rows until
        // the answer comes.
        if (good != side)
            _trades.Show([]);
        good = side;
        ClientSendProtocolMsg.SendNewShopGetRecord(Kind, m_Param.date, ShownRid);
    }

    /// <summary>
    /// The side travels with the row, so the cell can pick its word without asking the screen.
    /// </summary>
    public sealed record Trade(newshopRecordInfo Record, bool IsPet, bool IsBought);
}

public class UIRecordItemCtrl : UISubCtrlBase
{
    public CommonPetCtrl petCtrl;
    public UICommonItemCtrl itemCtrl;
    public UISetCurrecy setCurrecy;
    public Label txtData;
    public RawImage raw;
}

public class UIRecordItemScreen : Cell<UIRecordItemCtrl, UIRecordScreen.Trade>
{
    protected override void Fill()
    {
        var record = Row.Record;
        m_Ctrl.petCtrl.SetActiveEx(Row.IsPet);
        m_Ctrl.itemCtrl.SetActiveEx(!Row.IsPet);
        if (Row.IsPet)
            m_Ctrl.petCtrl.Use<CommonPetScreen>().UpdatePet(record.goodId, 0, 0, true, "");
        else
            m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(record.goodId, (int)record.goodNum, -1);
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().Specify(Row.IsPet ? "" : record.mark);
        BourseGoods.ShowMount(m_Ctrl.raw, Row.IsPet ? null : Common.m_Configs.GetItemByID(record.goodId), Now);
        m_Ctrl.setCurrecy.Use<UISetCurrecyScreen>().SetCurrecy((ECurrecyType)record.currency, record.price);
        m_Ctrl.txtData.Text = $"{TimeUtil.ConvertUnixTimeToString(record.time)}<color=#ffffff>{Text(Row.IsBought ? TextId.Buy : TextId.Sold)}</color>";
    }
}
