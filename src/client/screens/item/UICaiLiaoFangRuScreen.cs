/*
 * Asks how many chance-raising things to add to a recipe. Open takes over the number added before,
 * and ShowHeld sets the upper limit from the stock and the chance still missing, again whenever
 * belongings change. Buttons and typed input all go through Add, which keeps the number between 0
 * and that limit. Only the OK button reports the number to the caller.
 */
namespace Client;

public record UICaiLiaoFangRuScreenParameter(int cg, itemMakeForNewInfo itemMake, int number, Action<int>? action) : ScreenParameter
{
    /// <summary>How many have been added already.</summary>
    public int number = number;
}

public class UICaiLiaoFangRuCtrl : UICtrlBase
{
    public ButtonBase btnLeft, btnRight, btnOK, btnNo, input;
    public UICommonItemCtrl itemCtrl;
    public Label txtCgL, txtShi, txtNum;
}

/// <summary>How many things to add to a recipe that each raise its chance.</summary>
public class UICaiLiaoFangRuScreen() : Screen<UICaiLiaoFangRuCtrl, UICaiLiaoFangRuScreenParameter>(UIConst.UICaiLiaoFangRu)
{
    private int _num, _max;

    protected override void Open()
    {
        (_num, _max) = (m_Param?.number ?? 0, 0);
        Now.On(m_Ctrl.btnNo.Clicked, CloseSelf);
        if (m_Param is not { } asked)
            return;
        var added = asked.itemMake;
        m_Ctrl.txtShi.Text = Text(TextId.MaterialRaisesChance, DataManager.Instance.GetItemNameById(added.itemId), $"{added.rate}%");
        ShowHeld();
        Now.OnOwned(ShowHeld);
        Now.On(m_Ctrl.btnLeft.Clicked, () => Add(-1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Add(1));
        // Add expects a difference. With 1 added and a limit of 4, typing 9 is cut to 4 and
        // becomes Add(3), so typing too much raises no message.
        Now.AsksNumber(m_Ctrl.input, () => _num, typed => Add((int)Math.Min(typed, _max) - _num));
        Now.On(m_Ctrl.btnOK.Clicked, () =>
        {
            asked.action?.Invoke(_num);
            CloseSelf();
        });
    }

    private void ShowHeld()
    {
        var added = m_Param!.itemMake;
        var held = Singleton<ItemLogic>.Instance.GetItemCount(added.itemId, ShownRid);
        // Rounded down, so the chance never passes 100: from 40% at 25% each, 60 / 25 gives 2, or
        // 1 if only one is held. A rate of 0 is caught before the division.
        _max = added.rate == 0 ? 0 : (int)Math.Clamp((100 - m_Param.cg) / added.rate, 0, held);
        // Lowers the number if things have gone in the meantime.
        _num = Math.Min(_num, _max);
        m_Ctrl.itemCtrl.Use<UICommonItemScreen>().UpdateItemById(added.itemId, (int)held, -1);
        SetCGL();
    }

    /// <summary>That something is missing is worth a word, the end of the scale isn't.</summary>
    private void Add(int number)
    {
        var (added, wanted) = (m_Param!.itemMake, _num + number);
        if (wanted > _max)
        {
            // From 40% at 25% each with one held, a second would make 90%, so the stock is what
            // stops it and CanGive is asked. A third at 115% is refused silently.
            if (m_Param.cg + wanted * added.rate <= 100)
                CanGive(ShownRid, added.itemId, wanted);
            return;
        }

        _num = Math.Max(0, wanted);
        SetCGL();
    }

    private void SetCGL()
    {
        m_Ctrl.txtCgL.Text = $"{m_Param!.cg + _num * m_Param.itemMake.rate}%";
        m_Ctrl.txtNum.Text = $"{_num}";
        m_Ctrl.btnLeft.Interactable = _num > 0;
        // Looks only at the chance, not at the stock, so that a click beyond what is held still
        // reaches the message in Add.
        m_Ctrl.btnRight.Interactable = m_Param.cg + (_num + 1) * m_Param.itemMake.rate <= 100;
    }
}
