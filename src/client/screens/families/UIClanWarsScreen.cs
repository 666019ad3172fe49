/*
 * Counts down a manor war and, in a second window, lists the fighters of each family. The opening
 * parameter and the server's status messages both go through InitData, which sets the title and
 * starts a scheduler that calls Tick. The end is kept as a clock time, so Tick works out the rest
 * afresh instead of subtracting.
 */
namespace Client;

/// <summary>
/// A time of 300 made at clock 1000 gives Ends 1300, so a window that opens at 1004 starts from
/// 296.
/// </summary>
public record UIClanWarsScreenParameter(int stage, long time) : ScreenParameter
{
    /// <summary>Maps take their time, and the window stands only when they do.</summary>
    internal readonly double Ends = Clock.Now + time;
}

public class UIClanWarsCtrl : UICtrlBase { public Label txtTitle, txtTime; public ButtonBase btn; }

/// <summary>How long families still gather or fight, on the map of the fight.</summary>
public class UIClanWarsScreen() : Screen<UIClanWarsCtrl, UIClanWarsScreenParameter>(UIConst.UIClanWars)
{
    public const int Over = 1;
    private const int Gathering = 2, Fighting = 3;

    private Scheduler? scheduler;

    public long time;

    protected override void Open()
    {
        // The scheduler runs apart from the window, so its end is tied to this showing; otherwise
        // Tick would go on writing to a closed window.
        Now.Own(StopCounting);
        Now.Answer<NewManor_SendManorFightStatus.request>(fight =>
        {
            if (fight.status == Over)
                CloseSelf();
            else
                InitData(new((int)fight.status, fight.leftTime));
        });
        Now.Opens<UIClanWarsNumScreen>(m_Ctrl.btn);
        if (m_Param != null)
            InitData(m_Param);
    }

    private void InitData(UIClanWarsScreenParameter fight)
    {
        // Another stage leaves the title as it is, but the countdown below starts all the same.
        if (fight.stage is Gathering or Fighting)
            m_Ctrl.txtTitle.Text = Text(fight.stage == Gathering ? TextId.ManorWarInPreparation : TextId.ManorWarUnderWay);
        // The old scheduler must go before the field is overwritten, or it would tick on towards
        // the old end with nothing left to stop it.
        StopCounting();
        scheduler = Scheduler.Get(CoroutineMgr.Instance, -1, 1, () => Tick(fight.Ends)).StartScheduler();
    }

    private void Tick(double end)
    {
        // With 1.6 left this rounds to 2 and is still shown; with 1.4 it rounds to 1, which
        // already counts as over.
        time = (long)Math.Round(end - Clock.Now);
        m_Ctrl.txtTime.Text = time > 1 ? TimeUtil.CountDown(time) : Text(TextId.WarIsOver);
        if (time <= 1)
            StopCounting();
    }

    private void StopCounting()
    {
        scheduler?.StopScheduler();
        scheduler = null;
    }
}

public class UIClanWarsNumCtrl : UICtrlBase { public ReuseLayout reuseLayout; }

/// <summary>How many fighters each family still has.</summary>
public class UIClanWarsNumScreen() : Screen<UIClanWarsNumCtrl>(UIConst.UIClanWarsNum)
{
    protected override void Open()
    {
        var families = new Rows<FamilyBattleType>(Now, m_Ctrl.reuseLayout, typeof(UIClanWarsNumItemScreen), family => family);
        Now.AnswerOrRefusal<Other_getFamilyBattleInfo.response>(answer => families.Show(answer.familyBattleInfo.OrEmpty(), stay: true));
        families.Show([]);
        Now.LookAgain(m_Ctrl, Ask);
        Ask();

        void Ask() => ClientSendProtocolMsg.SendGetFamilyBattleInfoList(ShownRid);
    }
}

public class UIClanWarsNumItemCtrl : UISubCtrlBase { public Label txtFamilyName, txtFamilyNum, txtFamilyJoin; }

public class UIClanWarsNumItemScreen : Cell<UIClanWarsNumItemCtrl, FamilyBattleType>
{
    protected override void Fill()
    {
        m_Ctrl.txtFamilyName.Text = StringUtil.TypedName(Row.fmName);
        m_Ctrl.txtFamilyNum.Text = $"{Row.pNum}";
        m_Ctrl.txtFamilyJoin.Text = $"{Row.allNum}";
    }
}
