/*
 * Shows the turn, the command countdown, the battlefield's element and the clan fight button over
 * a battle, in one of three modes. Open hooks the events, fills the parts that change rarely, then
 * lets a scheduler run Tick, which polls BattleScene for time and turn. The command buttons are
 * refreshed by Tick only in Battle mode. The sole state kept here is _isTimeHidden, which events
 * set and Tick reads.
 */
namespace Client;

public enum EUIBattleMode { Battle, Watch, OnLineWatch }
public record UIBattleHomeScreenParam(EUIBattleMode battleMode) : ScreenParameter;

public class UIBattleHomeCtrl : UICtrlBase
{
    public Node cmdPanel, quickPanel, standing, timePart, fieldPart, own;
    public UserBaseInfoCtrl userBaseInfoCtrl;
    public List<FuncToggle> cmds = [];
    public List<BattleQuickSkillCtrl> quick = [];
    public Label txtTurn, txtTime, txtAuto, txtStandingRole, txtStandingPet, txtField, txtSpeed;
    public Image imgField, familyImg;
    public ButtonBase btnAuto, btnLoop, btnPetSkill, btnTeam, btnSwitchRole, btnLeave, btnStanding;
    public ButtonBase btnEndWatch, btnPause, btnPlay, btnSpeed, ClanWars;
}

public class BattleQuickSkillCtrl : UISubCtrlBase { public Image icon; public ButtonBase btn; public Label txtCost; }

/// <summary>What lies over a battle: the turn and its time, the commands, and the controls of a battle that is only watched.</summary>
public partial class UIBattleHomeScreen() : Screen<UIBattleHomeCtrl, UIBattleHomeScreenParam>(UIConst.UIBattleHome, "uispr_battlehome")
{
    private const int LongestShown = 30;
    private const float TickSeconds = 0.2f;

    /// <summary>
    /// Indexed by the number of m_battleField: 2 gives ee_water, while 0 and numbers outside the
    /// list give null, which hides the field part.
    /// </summary>
    private static readonly string?[] _fields = [null, "ee_di", "ee_water", "ee_fire", "ee_wind"];

    private bool _isTimeHidden;

    private static BattleScene Scene => BattleScene.Instance;
    private static BattleLogic Logic => Singleton<BattleLogic>.Instance;
    private EUIBattleMode Mode => m_Param?.battleMode ?? EUIBattleMode.Battle;

    protected override void Open()
    {
        _isTimeHidden = false;
        // Once hidden, the countdown stays away until a command phase begins, told by either the
        // local event or the server's message below.
        Now.On(EventManager.HideBattleCountTime, _ => _isTimeHidden = true);
        Now.On(EventManager.OnBattleCmdBegin, () => _isTimeHidden = false);
        Now.Answer<Battle_BattleCmdBegin.request>(_ => _isTimeHidden = false);
        Now.On(EventManager.OnUpdateBattleCmdSeq, (_, turn, _) => m_Ctrl.txtTurn.Text = $"{turn}");
        Now.On(EventManager.RefreshBattleField, _ => ShowField());
        Now.Answer<NewManor_SendManorFightStatus.request>(fight => ShowManorFight(fight.status != UIClanWarsScreen.Over));
        Now.On(m_Ctrl.ClanWars.Clicked, () => GameUIManager.Instance.OpenUI<UIClanWarsNumScreen>());
        ShowManorFight(Singleton<MapLogic>.Instance.isManorFightMap(Shown.roleAttr.map));
        ShowField();
        m_Ctrl.own.Active = Mode == EUIBattleMode.Battle;
        if (!m_Ctrl.own.Active && GameUIManager.Instance.GetUI<UIBuffScreen>() is { } strip)
        {
            // The strip belongs to another screen, so the change is paired with its undo;
            // otherwise its head would stay away after this screen is gone.
            strip.IsHeadAway = true;
            Now.Own(() => strip.IsHeadAway = false);
        }

        m_Ctrl.userBaseInfoCtrl.Use<UserBaseInfoScreen>();
        OpenWatching();
        OpenCommands();
        Now.Own(Scheduler.Get(CoroutineMgr.Instance, -1, TickSeconds, Tick).StartScheduler());
        // Fills the time and turn at once, whenever the scheduler first fires.
        Tick();
    }

    private void Tick()
    {
        // With a timeout at 1000, a clock at 975 leaves 25; at 950 the 50 is cut to 30; at 1005
        // the result is -5, and the time part is hidden as it is for 0.
        var left = _isTimeHidden || Scene.mode != BattleMode.CMD ? 0
            : Math.Min(LongestShown, Scene.m_cmdTimeOut - TimeUtil.Instance.UnifiedStandardTimeSeconds);
        m_Ctrl.timePart.SetActiveEx(left > 0);
        m_Ctrl.txtTime.Text = $"{left}";
        m_Ctrl.txtTurn.Text = $"{Scene.m_turn}";
        if (Mode == EUIBattleMode.Battle)
            ShowButtons();
    }

    private void ShowField()
    {
        var name = _fields.ElementAtOrDefault((int)Scene.m_battleField);
        m_Ctrl.fieldPart.Active = name != null;
        if (name == null)
            return;
        m_Ctrl.imgField.Sprite = UITool.FromAtlas("uispr_battlehome", name);
        m_Ctrl.txtField.Text = $"{Scene.m_battleFieldTurn}";
    }

    private void ShowManorFight(bool show)
    {
        m_Ctrl.ClanWars.SetActiveEx(show);
        m_Ctrl.familyImg.SetActiveEx(show);
    }
}
