/*
 * Builds a whole number from key presses and hands it to the action of the parameter on OK. Each
 * press goes through Show, which sets the number and its text together.
 */
using System.Globalization;

namespace Client;

public record UIJiSuanQiScreenParameter(int max, long nowNum, Node? trans, Action<long>? action) : ScreenParameter;

public class UIJiSuanQiCtrl : UICtrlBase
{
    public Label txtShow;
    public List<ButtonBase> btnNum = [];
    public ButtonBase txtZreo, txtOk;
    public Node trans;
}

/// <summary>A number pad beside the field that it is for. It tells the number once, when the player agrees to it.</summary>
public class UIJiSuanQiScreen() : Screen<UIJiSuanQiCtrl, UIJiSuanQiScreenParameter>(UIConst.UIJiSuanQi)
{
    private long showNum;

    public override void OnKeys() => UIInputNumberPopupScreen.Press(m_Ctrl.btnNum, m_Ctrl.txtZreo, m_Ctrl.txtOk);

    protected override void Open()
    {
        if (m_Param?.trans is { } place && place.Alive())
            Place(Now, m_Ctrl.trans, place.Position);
        Show(0);
        // The place in btnNum is the digit. With a max of 500, 12 and then 7 gives 127, and a
        // further 3 gives 1273, cut to 500. Without a parameter it stays 0.
        foreach (var (digit, key) in m_Ctrl.btnNum.Index())
            Now.On(key.Clicked, () => Show(Math.Min(10 * showNum + digit, m_Param?.max ?? 0)));
        // Clears the whole number instead of adding a digit.
        Now.On(m_Ctrl.txtZreo.Clicked, () => Show(0));
        Now.On(m_Ctrl.txtOk.Clicked, () =>
        {
            m_Param?.action?.Invoke(showNum);
            CloseSelf();
        });
    }

    private void Show(long number)
    {
        showNum = number;
        m_Ctrl.txtShow.Text = number.ToString(CultureInfo.InvariantCulture);
    }
}
