/*
 * Holds the three melee pages behind tabs and contains the page for joining. That page asks for
 * the melee's state on opening, on a new day and whenever a status message arrives, and redraws
 * its button, names and times from each answer. The start button goes through MeleeDoor, which
 * gets the list of names to offer the button and sends the request when it is clicked.
 */
namespace Client;

public record UIMeleeScreenParameter(bool showsReplays) : ScreenParameter;

public class UIMeleeCtrl : UICtrlBase
{
    public List<ToggleBase> toggles = [];
    public UIMeleeJoinCtrl JoinCtrl;
    public UIMeleeNewspaperCtrl NewspaperCtrl;
    public UIMeleeRerunCtrl RerunCtrl;
}

/// <summary>The melee: who takes part, how the last ones went, and fights to watch again.</summary>
public class UIMeleeScreen() : Screen<UIMeleeCtrl, UIMeleeScreenParameter>(UIConst.UIMelee, "uispr_melee")
{
    /// <summary>
    /// Leads back to the third tab, since Open reads showsReplays to choose the first page.
    /// </summary>
    internal override ScreenParameter ForReplays => new UIMeleeScreenParameter(showsReplays: true);

    protected override void Open()
    {
        var pages = new Pages(this, Now);
        pages.Add<UIMeleeJoinScreen>(m_Ctrl.toggles[0], m_Ctrl.JoinCtrl);
        pages.Add<UIMeleeNewspaperScreen>(m_Ctrl.toggles[1], m_Ctrl.NewspaperCtrl);
        pages.Add<UIMeleeRerunScreen>(m_Ctrl.toggles[2], m_Ctrl.RerunCtrl);
        // Turned on after the pages are added, so they are there to react. Without a parameter the
        // first tab is chosen.
        m_Ctrl.toggles[m_Param?.showsReplays == true ? 2 : 0].NewIsOn = true;
    }
}

public class UIMeleeJoinCtrl : UISubCtrlBase
{
    public ReuseLayout reuseLayout;
    public ButtonBase btnStone, btnStart;
    public Node noStart, noImg;
    public Label txtStartTime, txtEndTime;
}

public class UIMeleeJoinScreen : Page<UIMeleeJoinCtrl>
{
    private const int Exchanger = 2058;

    protected override void Open()
    {
        var names = new Rows<(string Name, int Place)>(Now, m_Ctrl.reuseLayout, typeof(UIMeleeJoinItemScreen), key: row => row.Place);
        // Stays hidden until an answer says that the melee has begun.
        m_Ctrl.btnStart.SetActiveEx(false);
        Now.Answer<RandomPkRec_GetRandomPkInfo.response>(answer =>
        {
            m_Ctrl.btnStart.SetActiveEx(answer.isBegin);
            MeleeDoor.Offer(m_Ctrl.btnStart, Shown, answer.nameList.OrEmpty());
            m_Ctrl.noStart.SetActiveEx(!answer.isBegin);
            // Place counts from 0 here and serves just as the row key, so two equal names still
            // get rows of their own.
            names.Show([.. answer.nameList.OrEmpty().Select((name, i) => (name, i))]);
            m_Ctrl.noImg.SetActiveEx(answer.nameList.OrEmpty().Count == 0);
            m_Ctrl.txtStartTime.Text = TimeUtil.ConvertUnixTimeToString(answer.beginDate);
            m_Ctrl.txtEndTime.Text = TimeUtil.ConvertUnixTimeToString(answer.overDate);
        });
        // The message is used merely as a signal; what is drawn comes from the fresh answer.
        Now.Answer<RandomPkRec_RandomPkSendStatus.request>(_ => ClientSendProtocolMsg.SendGetRandomPkInfo(ShownRid));
        Now.OnNewDay(() => ClientSendProtocolMsg.SendGetRandomPkInfo(ShownRid));
        Now.On(m_Ctrl.btnStart.Clicked, () => MeleeDoor.Enter(Shown, ClientSendProtocolMsg.SendJoinorLeaveRandomPk));
        Now.Opens<UINPCCommonCombinScreen>(m_Ctrl.btnStone, () => new UINPCCommonCombinScreenParam(Exchanger, TextId.MeleePrizes));
        ClientSendProtocolMsg.SendGetRandomPkInfo(ShownRid);
    }
}

public class UIMeleeJoinItemCtrl : UISubCtrlBase { public Label txtName; }

public class UIMeleeJoinItemScreen : Cell<UIMeleeJoinItemCtrl, (string Name, int Place)>
{
    protected override void Fill() => m_Ctrl.txtName.Text = StringUtil.TypedName(Row.Name);
}
