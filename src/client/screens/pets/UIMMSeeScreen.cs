/*
 * Shows a role and its pet talking at their watch, driven by one timer at a time in _steps. Open
 * starts a timer that runs OnData until the pet can talk there; OnData then sets up both figures
 * and starts the slower timer of OnMMSee. That one lets the role speak, then the pet, and at last
 * shows the button for going back. GoBack only sends the request, and the window closes when the
 * response comes.
 */
namespace Client;

public record UIMMSeeScreenParameter(Role role, PetInfo Pet) : RoleParameter(role);

public class UIMMSeeCtrl : UICtrlBase
{
    public ButtonBase btn;
    public Node trans, transMM, transRole;
    public RawImage rawMM, rawRole;
    public Label txtName, txtMM, txtRole;
}

/// <summary>A role and its pet keep watch together: once they are there the role says
/// something, then the pet, and then they may go back.</summary>
public class UIMMSeeScreen() : Screen<UIMMSeeCtrl, UIMMSeeScreenParameter>(UIConst.UIMMSee, "uispr_uimmsee")
{
    private const float txtWidth = 350, FigureScale = 1.3f, Journey = 2, Asking = 0.01f, Breath = 1, Speech = 4;

    private readonly string lan = LocalStore.GetStringValue(LocalName.Language);
    /// <summary>
    /// Holds the timer that is running. It must be ended before the next one starts, or both would
    /// go on calling.
    /// </summary>
    private readonly Scope _steps = new();
    private MMWatchDefine? watchDefine;
    private int _index;

    protected override void Open()
    {
        m_Ctrl.trans.Active = false;
        m_Ctrl.btnClose.SetActiveEx(false);
        // Ties the timer to the window, so that it doesn't run on after closing.
        Now.Own(_steps.End);
        if (m_Param is not { role: var role, Pet: var pet })
            return;
        // Must come after the check above, since it reads m_Param. It takes the last row whose ID
        // isn't above the pet's level, so the rows must ascend: of 10, 20 and 30 a pet of level 25
        // gets 20. Below the first row there is none, and the texts of the layout stay.
        GetDuiHua();
        Now.Done<NewPet_MMWatchSceneFlyOver.request, NewPet_MMWatchSceneFlyOver.response>(_ => true, _ => CloseSelf());
        // Somebody may call the role away.
        Now.On(EventManager.OnMapDrawOk, _ => { if (!DataManager.Instance.MMCanChat(pet, role.roleAttr.rid)) CloseSelf(); });
        Now.On(m_Ctrl.btn.Clicked, GoBack);
        m_Ctrl.txtName.Text = StringUtil.TypedName(role.roleAttr.name);
        // Asks for the first time after Journey, then again at each Asking until OnData ends the
        // timer.
        _steps.Own(Scheduler.Get(CoroutineMgr.Instance, -1, Asking, OnData).SetDaley(Journey).StartScheduler());
    }

    protected override void OnClickClose()
    {
        // Whoever has heard enough isn't left standing so far from home.
        if (m_Ctrl.trans.Active)
            GoBack();
        // Before the talk has begun the window closes at once. Afterwards it waits for the
        // response to GoBack, unless the thread pool reports this role as lost, when waiting could
        // keep it open for good.
        if (!m_Ctrl.trans.Active || !Common.m_ThreadPoolMgr.IsLost(ShownRid))
            CloseSelf();
    }

    /// <summary>What is said at the last watch that the pet is old enough for.</summary>
    public void GetDuiHua() => watchDefine = Common.m_Configs.MMWatch.LastOrDefault(watch => watch.ID <= m_Param!.Pet.level);

    private void GoBack() => ClientSendProtocolMsg.SendMMWatchSceneFlyOver(m_Param!.Pet.petIndex, m_Param.role.roleAttr.rid);

    private void OnData()
    {
        var (pet, role) = (m_Param!.Pet, m_Param.role.roleAttr);
        m_Ctrl.btnClose.SetActiveEx(true);                                 // also where the journey takes longer
        if (!DataManager.Instance.MMCanChat(pet, role.rid))
            return;
        // Ends the asking, so that the figures are set up once and the talk isn't started over.
        _steps.End();
        _index = 0;
        m_Ctrl.trans.Active = true;
        m_Ctrl.btn.SetActiveEx(false);
        m_Ctrl.transMM.Active = m_Ctrl.transRole.Active = false;
        Stand("UIMMSeeRole", m_Ctrl.rawRole, role.imageId, role.ridePetImage, DirEnum.LEFT_DOWN, role.useAruaId,
            role.useTileId, role.lightEffectId);
        Stand("UIMMSeeMM", m_Ctrl.rawMM, pet.ShownImage, 0, DirEnum.RIGHT_DOWN, 0, 0, pet.lightEffectId);
        _steps.Own(Scheduler.Get(m_Ctrl, -1, Speech, OnMMSee).SetDaley(Breath).StartScheduler());
    }

    private void Stand(string key, RawImage raw, long image, long ride, DirEnum dir, long aura, long tile, long light)
    {
        var figures = UIRoleAgenter.Instance;
        // Clears a figure left under the same key before the new one is shown.
        figures.HideUIRole(key);
        figures.ShowUIRoleToRawImage(key, raw, image, ride, (int)dir, (int)ActionEnum.STAND, aura, tile, light, true,
            FigureScale, ERenderLayer.NewUiRole);
        raw.SetActiveEx(true);
        Now.Own(() => figures.HideUIRole(key));
    }

    private void OnMMSee()
    {
        // Counts the calls: 0 is the role, 1 the pet, and 2 shows the button and ends the timer.
        switch (_index++ % 3)
        {
            case 0:
                Say(m_Ctrl.txtRole, m_Ctrl.transRole, m_Ctrl.transMM, watchDefine?.RoleChatCn, watchDefine?.RoleChatTn);
                break;
            case 1:
                Say(m_Ctrl.txtMM, m_Ctrl.transMM, m_Ctrl.transRole, watchDefine?.MMChatCn, watchDefine?.MMChatTn);
                break;
            default:
                m_Ctrl.btn.SetActiveEx(true);
                _steps.End();
                break;
        }
    }

    private void Say(Label line, Node bubble, Node other, string? simplified, string? traditional)
    {
        // A language other than these two, or a missing text, leaves the line as it is.
        line.Text = (lan switch { "scn" => simplified, "tcn" => traditional, _ => null }) ?? line.Text;
        // Measured only now, because the width depends on the new text: 212.3 becomes 213, while
        // 500 is cut to 350.
        line.Node.Box!.SizeDelta = line.Node.Box.SizeDelta with { X = MathF.Min(txtWidth, MathF.Ceiling(line.Preferred.X)) };
        (bubble.Active, other.Active) = (true, false);
    }
}
