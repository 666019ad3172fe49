/*
 * Lists the results drawn for a pet and lets the player go back to one of them for a price. The
 * list screen asks for the records, numbers them and opens the save window for the chosen one.
 * That window checks the price, has MarrowRecord warn of a loss and sends the number of the
 * result. The list closes when the answer for its pet arrives. MarrowRecord also holds the score
 * and comparison rules, and its question is used when a fresh result is kept, too.
 */
namespace Client;

public record UIXiSuiRZScreenParameter(PetInfo petInfo, Role role, PetAttrRandDefine petAttr) : PetParameter(petInfo, role);

public class UIXiSuiRZCtrl : UICtrlBase
{
    public ButtonBase btnSave;
    public ReuseLayout reuseLayout;
    public Node none;
}

/// <summary>All values that were drawn for a pet. Each can be kept, for the price of a drawing.</summary>
public class UIXiSuiRZScreen() : Screen<UIXiSuiRZCtrl, UIXiSuiRZScreenParameter>(UIConst.UIXiSuiRZ)
{
    protected override void Open()
    {
        if (m_Param is not { } shown)
            return;
        var records = new Rows<MarrowRecord>(Now, m_Ctrl.reuseLayout, typeof(UIXiSuiRZItemScreen), record => record.Number);
        // The list starts empty and the button locked until the records arrive.
        records.Show([]);
        m_Ctrl.btnSave.Interactable = false;
        Now.Answer<NewPet_petRandAttrGetRecord.request, NewPet_petRandAttrGetRecord.response>(
            asked => asked.petIndex == shown.petInfo.petIndex, answer =>
        {
            // The number is the position plus 1 and is what the server is later sent, so the order
            // of the answer must be kept. A missing list counts as empty.
            records.Show([.. answer.petAttrRandRecord.OrEmpty().Select((found, i) => new MarrowRecord(i + 1, found, shown.petInfo))]);
            m_Ctrl.none.SetActiveEx(records.All.Count == 0);
            m_Ctrl.btnSave.Interactable = records.All.Count > 0;
        });
        // The request is sent by the save window, while this list still lies open beneath it.
        Now.Done<NewPet_petRandAttrSet.request, NewPet_petRandAttrSet.response>(asked => asked.petIndex == shown.petInfo.petIndex,
            _ => CloseSelf());
        Now.On(m_Ctrl.btnSave.Clicked, () =>
        {
            if (records.Chosen.FirstOrDefault() is not { } record)
                Tip(TextId.ChooseOption);
            else if (MarrowRecord.IsPresent(record.Found, shown.petInfo))
                Tip(TextId.PetHasTheseValues);
            else
                GameUIManager.Instance.OpenUI<UIXiSuiSaveScreen>(new UIXiSuiSaveScreenParameter(shown.petInfo, shown.role, record.Number,
                    record.Found, shown.petAttr)
                { All = [.. records.All.Select(each => each.Found)] }, isAsycLoad: true);
        });
        // Sent last, when the handler for its answer is in place.
        ClientSendProtocolMsg.SendpetRandAttrGetRecord(shown.petInfo.petIndex, shown.role.roleAttr.rid);
    }
}

/// <summary>One result, counted from the oldest, which is 1.</summary>
public sealed record MarrowRecord(int Number, petRandAttrGetRecordInfo Found, PetInfo Pet)
{
    public static void Write(List<Label> labels, petRandAttrGetRecordInfo found)
    {
        // This order must match that of the labels, of which there can be at most four.
        long[] values = [found.hp, found.gj, found.fy, found.mj];
        for (var i = 0; i < labels.Count; i++)
            labels[i].Text = $"{values[i]}";
    }

    /// <summary>What the pet would be worth with it.</summary>
    public static long ScoreOf(petRandAttrGetRecordInfo found, PetInfo pet) =>
        new PetValues(pet).ScoreWith(new(found.hp, found.gj, found.fy, found.mj));

    /// <summary>Whether the pet has these values now.</summary>
    public static bool IsPresent(petRandAttrGetRecordInfo found, PetInfo pet) =>
        new PetValues(pet).Own == new PetFour(found.hp, found.gj, found.fy, found.mj);

    /// <summary>Who would make the pet weaker is asked first. What it has now only comes back if it was drawn, too, or is
    /// remembered.</summary>
    public static void AskToKeep(petRandAttrGetRecordInfo found, PetInfo pet, List<petRandAttrGetRecordInfo> all, Action yes)
    {
        // An equal or better score is kept without a question: from 1000 to 1000 calls yes at
        // once, from 1000 to 900 asks first. The wording then depends on whether the present
        // values can be had again, either because they are remembered or because they are among
        // all results.
        var then = ScoreOf(found, pet);
        if (then >= pet.score)
            yes();
        else if (new PetValues(pet).IsRemembered)
            Ask($"{Text(TextId.ScoreFalls, pet.score, then)}\n{Text(TextId.AskToKeepResult)}", yes);
        else
            Ask(Text(all.Exists(each => IsPresent(each, pet)) ? TextId.AskToKeepWeakerForNow : TextId.AskToKeepWeaker, pet.score, then),
                yes);
    }
}

public class UIXiSuiRZItemCtrl : UISubCtrlBase
{
    public List<Label> txts = [];
    public Label score;
    public Image imgSelect;
    public ButtonBase btn;
}

public class UIXiSuiRZItemScreen : Cell<UIXiSuiRZItemCtrl, MarrowRecord>
{
    protected override void Fill()
    {
        Now.On(m_Ctrl.btn.Clicked, Pick);
        MarrowRecord.Write(m_Ctrl.txts, Row.Found);
        // The score is computed for the pet as a whole, so it can be compared with the pet's
        // present one.
        m_Ctrl.score.Text = $"{MarrowRecord.ScoreOf(Row.Found, Row.Pet)}";
    }

    public override void Mark(bool chosen) => m_Ctrl.imgSelect.SetActiveEx(chosen);

    public override void Announce() => EventManager.OnXiSuiRZ.BroadcastMessage(Row.Number);
}

public record UIXiSuiSaveScreenParameter(PetInfo petInfo, Role role, int index, petRandAttrGetRecordInfo petRand, PetAttrRandDefine petAttr)
    : PetParameter(petInfo, role)
{
    /// <summary>All results that there are.</summary>
    public List<petRandAttrGetRecordInfo> All { get; init; } = [];
}

public class UIXiSuiSaveCtrl : UICtrlBase
{
    public ButtonBase btnOk;
    public List<Label> txts = [];
    public UIXiSuiSaveItemCtrl itemCtrl;
    public Node trans, trans2;
    public Label txtHuobi;
}

public class UIXiSuiSaveItemCtrl : MarrowItemCtrl;

/// <summary>A result, and what it costs to keep it after all.</summary>
public class UIXiSuiSaveScreen() : Screen<UIXiSuiSaveCtrl, UIXiSuiSaveScreenParameter>(UIConst.UIXiSuiSave)
{
    /// <summary>
    /// Holds the price on show apart from the window's handlers, as it is renewed while the window
    /// is open.
    /// </summary>
    private readonly Scope _price = new();

    protected override void Open()
    {
        if (m_Param is not { } shown)
            return;
        MarrowRecord.Write(m_Ctrl.txts, shown.petRand);
        // The part of the price that does not apply is hidden: trans holds the things, trans2 the
        // money.
        m_Ctrl.trans.SetActiveEx(MarrowPrice.HasThings(shown.petAttr));
        m_Ctrl.trans2.SetActiveEx(MarrowPrice.HasMoney(shown.petAttr));
        Now.Own(_price.End);
        Now.Answer<Pet_PetInfo.request>(_ => ShowPrice());
        ShowPrice();
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            // Comes before the question, so that nobody has to confirm a loss and then learn that
            // the price cannot be paid.
            if (!MarrowPrice.CanPay(shown.petAttr, shown.petInfo, shown.role))
                return;
            MarrowRecord.AskToKeep(shown.petRand, shown.petInfo, shown.All, () =>
            {
                // Sends the number of the chosen result, not its values. The window closes without
                // waiting for the answer; if the player declines, it stays open.
                ClientSendProtocolMsg.SendpetRandAttrSet(shown.petInfo.petIndex, shown.index, shown.role.roleAttr.rid, false);
                CloseSelf();
            });
        });

        // It goes by the pet's score.
        void ShowPrice()
        {
            // Ends the price shown before, since each new pet info calls this again.
            _price.End();
            MarrowPrice.Show(_price, shown.petAttr, shown.petInfo, shown.role, m_Ctrl.txtHuobi, m_Ctrl.trans2, m_Ctrl.itemCtrl,
                m_Ctrl.trans);
        }
    }
}
