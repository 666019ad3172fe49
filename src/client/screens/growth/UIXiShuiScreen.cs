/*
 * Shows a pet's values on the left and its price and buttons on the right, and swaps in a newly
 * drawn result for comparison. A drawing takes two answers: the first only says that it is done,
 * whereupon the screen asks for the records and hands the last of them to both halves. The left
 * half keeps that result in _found, the right half in info. Once a result has been saved, both are
 * cleared and the pet's present values show again. Updata must come before any result, as it
 * supplies the pet and the ranges.
 */
namespace Client;

public record UIXiShuiScreenParameter(PetInfo petInfo, Role role) : PetParameter(petInfo, role);
public class UIXiShuiCtrl : UICtrlBase
{
    public UIXiShuiLeftCtrl leftCtrl;
    public UIXiShuiRightCtrl rightCtrl;
}

/// <summary>Draws the four values of a pet anew, within the ranges that it can reach, and keeps the newest result.</summary>
public class UIXiShuiScreen() : Screen<UIXiShuiCtrl, UIXiShuiScreenParameter>(UIConst.UIXiSui, "uispr_petxishui")
{
    protected override void Open()
    {
        if (m_Param is not { } shown || Common.m_Configs.PetAttrRand.Find(row => row.ID == shown.petInfo.imageId) is not { } petAttr)
            return;
        var (left, right) = (m_Ctrl.leftCtrl.Use<UIXiShuiLeftScreen>(), m_Ctrl.rightCtrl.Use<UIXiShuiRightScreen>());
        // Fills both halves before any answer can bring a result, since they need the pet and its
        // row to show one.
        Show(shown.petInfo);
        // The log asks for the results, too.
        var isDrawn = false;
        Now.Answer<NewPet_petRandAttrCale.response>(answer =>
        {
            if (answer.petIndex != shown.petInfo.petIndex)
                return;
            // Marks the next records as the outcome of a drawing made here. Records that come
            // without it were asked for elsewhere and must not appear as a new result.
            isDrawn = true;
            ClientSendProtocolMsg.SendpetRandAttrGetRecord(answer.petIndex, shown.role.roleAttr.rid);
        });
        Now.Answer<NewPet_petRandAttrGetRecord.response>(answer =>
        {
            // An empty answer leaves isDrawn set, so a later one with records can still be shown.
            // The check also guards the access to the last entry.
            if (!isDrawn || answer.petIndex != shown.petInfo.petIndex || answer.petAttrRandRecord is not { Count: > 0 } records)
                return;
            isDrawn = false;
            left.OnpetRandAttrGetRecord(records[^1]);
            right.OnpetRandAttrGetRecord(records);
        });
        Now.Answer<NewPet_petRandAttrSet.response>(answer =>
        {
            if (shown.role.petInfos.TryGetValue(answer.petIndex, out var pet))
                Show(pet);
        });
        // The price goes by its score.
        Now.Answer<Pet_PetInfo.request>(_ =>
        {
            // Refresh and not Updata, because Updata would clear _found and take away a result
            // that the player has not decided on.
            left.Refresh();
            right.Updata(shown.petInfo, petAttr, shown.role);
        });

        void Show(PetInfo pet)
        {
            left.Updata(pet, petAttr);
            right.Updata(pet, petAttr, shown.role);
        }
    }
}

public class UIXiShuiLeftCtrl : UISubCtrlBase { public List<UIXiShuiLeftItemCtrl> itemCtrls = []; public Label txtPf; }

public class UIXiShuiLeftScreen : Sub<UIXiShuiLeftCtrl>
{
    private List<UIXiShuiLeftItemScreen> itemScreens = [];
    private PetInfo petInfo;
    private PetAttrRandDefine petAttr;
    /// <summary>
    /// The drawn values in the order hp, gj, fy, mj, which must match that of the pet's own values;
    /// null while only the present ones are shown.
    /// </summary>
    private long[]? _found;

    public override void OnInit()
    {
        Now.End();
        itemScreens = [.. m_Ctrl.itemCtrls.Select(row => row.Use<UIXiShuiLeftItemScreen>())];
    }

    public void Updata(PetInfo pet, PetAttrRandDefine row)
    {
        petInfo = pet;
        petAttr = row;
        // A result belongs to the values it was compared with, so it goes when the pet is set
        // anew.
        _found = null;
        Refresh();
    }

    public void Refresh()
    {
        ForEachValue((line, value, range, i) =>
        {
            if (_found == null)
                line.OnUpdata(value, range);
            else
                line.OnUpdata(value, _found[i], range);
        });
        var score = $"{petInfo.score}";
        // The pattern does not match null, so without a result the score stands alone; with one it
        // reads like "1200 → 1350".
        if (_found is [var life, var attack, var defence, var agility])
            score += $" → {new PetValues(petInfo).ScoreWith(new(life, attack, defence, agility))}";
        m_Ctrl.txtPf.Text = $"{Text(TextId.Score)}：{score}";
    }

    public void OnpetRandAttrGetRecord(petRandAttrGetRecordInfo newest)
    {
        _found = [newest.hp, newest.gj, newest.fy, newest.mj];
        Refresh();
    }

    /// <summary>What blessings and looks add is not drawn anew.</summary>
    private void ForEachValue(Action<UIXiShuiLeftItemScreen, long, string, int> show)
    {
        // Lines, values and ranges are matched by position, so there must be a value and a range
        // for every line.
        var own = new PetValues(petInfo).Own;
        var ranges = petAttr.RangesFor(petInfo.trans);
        for (var i = 0; i < itemScreens.Count; i++)
            show(itemScreens[i], own.All[i], ranges[i], i);
    }
}

public class UIXiShuiLeftItemCtrl : UISubCtrlBase { public Label txtMinMax, txtUp, txtDown, txtNow; public Image imgUp, imgDown, imgFill; }

/// <summary>One value with its range, and how it would change.</summary>
public class UIXiShuiLeftItemScreen : Sub<UIXiShuiLeftItemCtrl>
{
    private const float width = 384;

    public void OnUpdata(long value, string range)
    {
        m_Ctrl.txtMinMax.Text = range;
        Show(value, 0, range);
    }

    /// <summary>
    /// Shows the new value with its difference: 300 turning into 280 gives 280 and -20. The range
    /// label is left alone, as Updata has already filled it through the other overload.
    /// </summary>
    public void OnUpdata(long value, long newValue, string range) => Show(newValue, newValue - value, range);

    private void Show(long value, long change, string range)
    {
        m_Ctrl.txtNow.Text = $"{value}";
        (m_Ctrl.txtUp.Text, m_Ctrl.txtDown.Text) = ($"{change}", $"{change}");
        // A change of 0 hides both arrows, which is also how a value without a result is shown.
        m_Ctrl.imgUp.SetActiveEx(change > 0);
        m_Ctrl.imgDown.SetActiveEx(change < 0);
        var box = m_Ctrl.imgFill.Node.Box!;
        // The bar is measured against the upper end only: with the range "100-400", 300 fills 0.75
        // of 384, which is 288. Higher values stop at the full width. A range without exactly two
        // parts, or with an upper end of 0, leaves the bar as it was.
        if (range.Split('-') is [_, var most] && Common.tonum64(most) is > 0 and var max)
            box.SizeDelta = box.SizeDelta with { X = Math.Min(1, value / (float)max) * width };
    }
}

public class UIXiShuiRightCtrl : UISubCtrlBase
{
    public Label txtName, txtLevel, txtHuoBi;
    public RawImage raw;
    public UIXiShuiRightItemCtrl itemCtrl;
    public Node trans, trans1, trans2, trans3, imgline;
    public ButtonBase btnRZ, btnOk, btnBaoCun;
}

public class UIXiShuiRightItemCtrl : MarrowItemCtrl;

public class UIXiShuiRightScreen : Sub<UIXiShuiRightCtrl>
{
    private const float FigureScale = 0.7f;

    /// <summary>
    /// Owns what the shown price has set up, so that it can be renewed without ending the button
    /// handlers.
    /// </summary>
    private readonly Scope _price = new();
    private PetFigure _figure;
    private PetInfo petInfo;
    private Role role;
    private PetAttrRandDefine petAttr;
    private petRandAttrGetRecordInfo? info;                                // the newest result, as long as it is shown
    private List<petRandAttrGetRecordInfo> _all = [];

    public override void OnInit()
    {
        Now.End();
        info = null;
        Now.Own(_price.End);
        // A saved result must not be saved again; from here on the save button answers that there
        // is no result yet.
        Now.Answer<NewPet_petRandAttrSet.response>(_ => info = null);
        _figure = new(Now, "XiSuiPet", m_Ctrl.raw, FigureScale);
        Now.Opens<UIXiSuiRZScreen>(m_Ctrl.btnRZ, () => new UIXiSuiRZScreenParameter(petInfo, role, petAttr));
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            if (petInfo != null && MarrowPrice.CanPay(petAttr, petInfo, role))
                ClientSendProtocolMsg.SendpetRandAttrCale(petInfo.petIndex, role.roleAttr.rid);
        });
        Now.On(m_Ctrl.btnBaoCun.Clicked, () =>
        {
            if (!IsFine(info == null ? TextId.NoResultYet : MarrowPrice.WhyWait(role.roleAttr.rid)))
                return;

            // Taken before the question, so that records arriving while it is open do not change
            // what is sent. Records count from 1, so the length of the list is the number of the
            // newest.
            var (index, number, rid) = (petInfo.petIndex, _all.Count, role.roleAttr.rid);
            // No price is checked on this path, and true is sent; the window for older results
            // checks the price first and sends false.
            MarrowRecord.AskToKeep(info!, petInfo, _all, () => ClientSendProtocolMsg.SendpetRandAttrSet(index, number, rid, true));
        });
    }

    public void Updata(PetInfo pet, PetAttrRandDefine row, Role owner)
    {
        petInfo = pet;
        petAttr = row;
        role = owner;
        (m_Ctrl.txtName.Text, m_Ctrl.txtLevel.Text) = (PetLogic.GetBareName(pet), Text(TextId.FullLevel, pet.trans, pet.level));
        _figure.Show(pet.ShownImage, 0, pet.lightEffectId);
        var (money, things) = (MarrowPrice.HasMoney(row), MarrowPrice.HasThings(row));
        // The line divides money from things, so it needs both. Each of the two also has a
        // different node for when it stands alone: trans3 for money, trans1 for things.
        m_Ctrl.imgline.SetActiveEx(money && things);
        _price.End();
        MarrowPrice.Show(_price, row, pet, owner, m_Ctrl.txtHuoBi, things ? m_Ctrl.trans2 : m_Ctrl.trans3, m_Ctrl.itemCtrl,
            money ? m_Ctrl.trans : m_Ctrl.trans1);
    }

    /// <summary>
    /// The list must not be empty; the screen checks that before it calls.
    /// </summary>
    public void OnpetRandAttrGetRecord(List<petRandAttrGetRecordInfo> records) => (info, _all) = (records[^1], records);
}
