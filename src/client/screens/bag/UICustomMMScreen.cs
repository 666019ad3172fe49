/*
 * Lets the player set four numbers from 0 to 50 and sends them as the arguments of an item's use.
 * The screen drives four rows of the same kind; each row holds its own number, clamps it and
 * redraws itself, and the screen reads nowNum only to keep or send the values. The order of the
 * rows is the order of the arguments. After a click the window stays open until an answer comes
 * and the item is gone.
 */
namespace Client;

public record UICustomMMScreenParameter(int itemIndex, Role role) : RoleParameter(role);

public class UICustomMMCtrl : UICtrlBase
{
    public ButtonBase btnOk;
    public UICustomMMItemCtrl mMItemCtrl1, mMItemCtrl2, mMItemCtrl3, mMItemCtrl4;
}

/// <summary>Lets the player choose how a pet grows before it is hatched.</summary>
public class UICustomMMScreen() : Screen<UICustomMMCtrl, UICustomMMScreenParameter>(UIConst.UICustomMM, "uispr_custommm")
{
    private const long Function = 1072;

    protected override void Open()
    {
        List<UICustomMMItemScreen> values = [.. new[]
        {
            m_Ctrl.mMItemCtrl1, m_Ctrl.mMItemCtrl2, m_Ctrl.mMItemCtrl3, m_Ctrl.mMItemCtrl4,
        }.Select(row => row.Use<UICustomMMItemScreen>())];
        // Row i takes the text i places after LifeGrowthIs, so those four TextId values must be
        // consecutive and in the order of the controls.
        for (var i = 0; i < values.Count; i++)
            values[i].Updata(TextId.LifeGrowthIs + i);
        // Numbers are put back by position through SetNum, so they are clamped once more.
        Now.Keeps<List<int>>(UIConst.UICustomMM, () => values.ConvertAll(value => value.nowNum),
            left => left.Zip(values).ToList().ForEach(row => row.Second.SetNum(row.First)));
        Now.On(m_Ctrl.btnOk.Clicked, () =>
        {
            if (Shown.petInfos.Count >= Belongings.MostPets)
            {
                Tip(TextId.PetPlacesAreFull);
                return;
            }

            if (m_Param is { } asked)
                ClientSendProtocolMsg.SendItemUse(asked.itemIndex, 1, Function, asked.role.roleAttr.rid,
                    values.ConvertAll(value => $"{value.nowNum}"), false);
        });
        // What was refused can be tried again.
        var egg = m_Param?.role.itemInfos.GetValueOrDefault(m_Param.itemIndex);
        Now.Answer<Item_ItemUse.request, Item_ItemUse.response>(asked => asked.itemScriptId == Function, _ =>
        {
            if (!Shown.Holds(egg))
                CloseSelf();
        });
    }
}

public class UICustomMMItemCtrl : UISubCtrlBase { public Label textData, textNum; public ButtonBase add, subtract, input; }

public class UICustomMMItemScreen : Sub<UICustomMMItemCtrl>
{
    private const int Most = 50;

    private TextId _label;

    public int nowNum { get; private set; } = Most;

    public override void OnInit()
    {
        Now.End();
        Now.On(m_Ctrl.add.Clicked, () => SetNum(nowNum + 1));
        Now.On(m_Ctrl.subtract.Clicked, () => SetNum(nowNum - 1));
        Now.AsksNumber(m_Ctrl.input, () => nowNum, SetNum);
    }

    public void Updata(TextId label)
    {
        _label = label;
        SetNum(nowNum);
    }

    /// <summary>
    /// The number is stored before the check for a live control, so it is kept even when nothing
    /// can be drawn. Clamping here spares the buttons a check of their own: 51 becomes 50 and -1
    /// becomes 0.
    /// </summary>
    public void SetNum(long wanted)
    {
        nowNum = (int)Math.Clamp(wanted, 0, Most);
        if (!m_Ctrl.Alive())
            return;
        m_Ctrl.textData.Text = Text(_label, nowNum);
        m_Ctrl.textNum.Text = $"{nowNum}";
        Stepper.Bound(m_Ctrl.subtract, m_Ctrl.add, nowNum, 0, Most);
    }
}
