/*
 * Lets the player choose a currency and an amount and asks the server for a cheque after a
 * confirmed payment. Open makes one cell per offered currency; a cell's click goes back to
 * SetSelect, which sets the currency and marks the cells. The exchange button leads to
 * NumberCallback, which works out the price and sends the request only from the callback of
 * AskToPay.
 */
namespace Client;

public class UIChequeCtrl : UICtrlBase
{
    public ButtonBase input;
    public Label numText;
    [Optional] public ButtonBase? select1;
    public ButtonBase exchange;
    public Node content;
    public UIChequeItemCtrl itemCtrl;
    public Node trans;
}

/// <summary>Turns money into a cheque that can be given away.</summary>
public partial class UIChequeScreen() : Screen<UIChequeCtrl>(UIConst.UICheque)
{
    private readonly List<int> tax = Common.m_Configs.GetConfig().checkRate;
    private readonly List<UIChequeItemScreen> itemScreens = [];
    private int showNum, select;
    private ECurrecyType type;

    protected override void Open()
    {
        Now.AsksNumber(m_Ctrl.input, () => showNum, ShowNumber);
        Now.On(m_Ctrl.exchange.Clicked, () => NumberCallback(showNum));
        itemScreens.Clear();
        // Slots without a rate get no cell, but the others keep their numbers: rates 5, 0, 3 give
        // cells for slots 0 and 2. The number must stay, as it also indexes Terms.OfCheques.
        foreach (var (i, rate) in tax.Index().Where(t => t.Item > 0))
        {
            var cell = Now.Copy(m_Ctrl.itemCtrl, m_Ctrl.trans);
            itemScreens.Add(cell.Use<UIChequeItemScreen>());
            itemScreens[^1].Updata(i, rate);
            cell.SetActiveEx(true);
        }

        if (itemScreens.Count > 0)
            SetSelect(itemScreens[0].Index);
        // Comes after the default selection, so that a kept choice and amount replace it.
        Now.Keeps(UIConst.UICheque, () => Tuple.Create(select, showNum), left =>
        {
            SetSelect(left.Item1);
            ShowNumber(left.Item2);
        });
    }

    public void SetSelect(int slot)
    {
        select = slot;
        // A slot beyond the known currencies keeps the former type.
        type = slot < Terms.OfCheques.Length ? Terms.OfCheques[slot] : type;
        itemScreens.ForEach(cell => cell.SetSelect(select));
    }

    public void NumberCallback(long amount)
    {
        if (amount <= 0)
        {
            Tip(TextId.EnterNumber);
            return;
        }

        // Where the config gives no price, the amount itself is charged. The currency is copied to
        // a local, so choosing another while the question is open does not change what is sent.
        var (money, price) = (type, Common.m_Configs.GetConfig().ChequePrice(type, amount) ?? amount);
        AskToPay(
            Text(TextId.AskToWriteCheque, StringUtil.CurrecyToString(money, amount) ?? "", StringUtil.CurrecyToString(money, price) ?? ""),
            money, price, ShownRid, () => ClientSendProtocolMsg.SendRoleMakeCheck((long)money, amount, ShownRid));
    }

    private void ShowNumber(long typed)
    {
        // Capped before the cast: 3000000000 becomes 2147483647, where the cast alone would turn
        // it negative.
        showNum = (int)Math.Min(typed, int.MaxValue);
        m_Ctrl.numText.Text = $"{showNum}";
    }
}

public class UIChequeItemCtrl : UISubCtrlBase
{
    public Image icon, select;
    public Label txtNum;
    public ButtonBase btn;
}

public class UIChequeItemScreen : Page<UIChequeItemCtrl>
{
    public int Index { get; private set; }

    public void Updata(int slot, int rate)
    {
        Index = slot;
        // A slot without a known currency keeps the template's icon but still shows its fee.
        if (slot < Terms.OfCheques.Length)
            m_Ctrl.icon.Sprite = UITool.GetCurrencyImage((int)Terms.OfCheques[slot]);
        m_Ctrl.txtNum.Text = Text(TextId.Fee, rate);
    }

    public void SetSelect(int slot) => m_Ctrl.select.SetActiveEx(slot == Index);

    protected override void Open()
    {
        m_Ctrl.select.SetActiveEx(false);
        // The click goes through the parent, because it has to unmark the other cells too.
        Now.On(m_Ctrl.btn.Clicked, () => (m_Ctrl.parentScreen as UIChequeScreen)?.SetSelect(Index));
    }
}
