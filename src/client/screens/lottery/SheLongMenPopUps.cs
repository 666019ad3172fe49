/*
 * Asks the player for a number of coins during the table's countdown, and shows how a shot ended.
 * Both coin windows inherit Offer from CoinsOfTableScreen and differ only in the limits they pass
 * to it. Offer keeps the choice in _amount, hands it to the caller's action when btn is clicked,
 * and closes the window when the table's daojis runs out. The result window shows cards and an
 * animation, closes after a fixed time and then calls its own action.
 */
namespace Client;

public record UISheLongMenDiZhuScreenParameter(Action<int>? action, int myHuoBi, int mindi, UISheLongMenScreen longMenScreen)
    : ScreenParameter;

public record UISheLongMenKanPaiScreenParameter(int di, int huoBi, int myHuoBi, Action<int>? action, UISheLongMenScreen longMenScreen)
    : ScreenParameter;

public abstract class CoinsOfTableCtrl : UICtrlBase
{
    public ButtonBase btnLeft, btnRight, btnInput, btn;
    public Image imgJiShi;
    public Label txtJiShi, txtDaDi, txtMy;
}

/// <summary>How many coins to lay on the table, while its clock runs.</summary>
public abstract class CoinsOfTableScreen<C, P>(string template) : Screen<C, P>(template)
    where C : CoinsOfTableCtrl where P : ScreenParameter
{
    private int _amount;

    protected void Offer(int least, int most, int owned, UISheLongMenScreen table, Action<int>? action)
    {
        // Takes a long, so that a large number is clamped before the cast to int. With limits 5
        // and 50, 3 becomes 5 and 70 becomes 50. The upper limit is applied last and wins if it
        // lies below the lower one.
        void Choose(long wanted)
        {
            m_Ctrl.txtDaDi.Text = $"{_amount = (int)Math.Min(Math.Max(wanted, least), most)}";
            Stepper.Bound(m_Ctrl.btnLeft, m_Ctrl.btnRight, _amount, least, most);
        }

        m_Ctrl.txtMy.Text = $"{owned}";
        Now.On(m_Ctrl.btnLeft.Clicked, () => Choose(_amount - 1));
        Now.On(m_Ctrl.btnRight.Clicked, () => Choose(_amount + 1));
        Now.AsksNumber(m_Ctrl.btnInput, () => _amount, Choose);
        // The number input is a window of its own, so it is closed along with this one.
        Now.Own(GameUIManager.Instance.CloseUI<UIInputNumberPopupScreen>);
        Now.On(m_Ctrl.btn.Clicked, () =>
        {
            action?.Invoke(_amount);
            CloseSelf();
        });
        // Gives _amount its first valid value; until then it is 0.
        Choose(least);
        // The countdown belongs to the table and is only read here. Below 1 the window closes
        // without calling action.
        Now.Own(Scheduler.Get(m_Ctrl, -1, 0.5f, () =>
        {
            (m_Ctrl.imgJiShi.Fill, m_Ctrl.txtJiShi.Text) = ((float)table.daojis / UISheLongMenScreen.ZongJishi, $"{table.daojis}");
            if (table.daojis < 1)
                CloseSelf();
        }).StartScheduler());
    }
}

public class UISheLongMenDiZhuCtrl : CoinsOfTableCtrl;
public class UISheLongMenDiZhuScreen()
    : CoinsOfTableScreen<UISheLongMenDiZhuCtrl, UISheLongMenDiZhuScreenParameter>(UIConst.UISheLongMenDiZhu)
{
    protected override void Open()
    {
        if (m_Param is { } offer)
            Offer(offer.mindi, offer.myHuoBi, offer.myHuoBi, offer.longMenScreen, offer.action);
    }
}

public class UISheLongMenKanPaiCtrl : CoinsOfTableCtrl;
public class UISheLongMenKanPaiScreen()
    : CoinsOfTableScreen<UISheLongMenKanPaiCtrl, UISheLongMenKanPaiScreenParameter>(UIConst.UISheLongMenKanPai)
{
    private const int MostAntes = 10;

    protected override void Open()
    {
        // Ten antes or all the player owns, whichever is less: with di 20, 500 coins give a limit
        // of 200 and 150 coins one of 150.
        if (m_Param is { } offer)
            Offer(offer.di, Math.Min(MostAntes * offer.di, offer.myHuoBi), offer.myHuoBi, offer.longMenScreen, offer.action);
    }
}

public record UISheLongMenJieGuoScreenParameter(int type, List<string> pais, Action? action) : ScreenParameter;

public class UISheLongMenJieGuoCtrl : UICtrlBase
{
    public List<Image> images = [];
    public Animator shot;
}

/// <summary>How the player's own shot ended.</summary>
public class UISheLongMenJieGuoScreen() : Screen<UISheLongMenJieGuoCtrl, UISheLongMenJieGuoScreenParameter>(UIConst.UISheLongMenJieGuo)
{
    private const float Seconds = 10;
    private static readonly string[] _endings = ["hit", "left", "right", "outside"];

    public override void OnClickMask() { }

    protected override void Open()
    {
        if (m_Param is not { } shot)
            return;
        foreach (var (card, text) in m_Ctrl.images.Zip(shot.pais))
            CardFace.Open(card, text);
        // The type counts from 1: 1 is "hit", 4 is "outside". Any other value gives null, and the
        // animation is hidden.
        var ending = _endings.ElementAtOrDefault(shot.type - 1);
        m_Ctrl.shot.SetActiveEx(ending != null);
        if (ending != null)
            m_Ctrl.shot.Play(ending);
        Now.Own(Scheduler.DaleyScheduler(Seconds, () =>
        {
            CloseSelf();
            shot.action?.Invoke();
        }));
    }
}
