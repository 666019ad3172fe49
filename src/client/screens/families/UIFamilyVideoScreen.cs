/*
 * Holds two pages under two tabs, the live war and the replays, and makes each of them when its
 * tab first goes on. SetMode shows one and hides the other. The live page depends on `_manor`,
 * which Request sets as it asks the server for the war and its battles; the list of manors behind
 * btnManor serves that page alone. Open binds the tabs before it turns one on, since that change
 * is what first calls SetMode.
 */
namespace Client;

public record UIFamilyVideoScreenParameter(int num, bool isPlain = false) : ScreenParameter;

public class UIFamilyVideoCtrl : UICtrlBase
{
    public ToggleBase togLive, togRerun;
    public UIFamilyVideoLiveCtrl videoLiveCtrl;
    public UIFamilyVideoRerunCtrl videoRerunCtrl;
    public Node panle;
    public ButtonBase btnManor;
    public Node trans;
    public UINewspaperLeftManorCtrl leftManorCtrl;
    public Label ManorName;
}

/// <summary>Wars of families to watch: the one that is fought, and recorded battles.</summary>
public class UIFamilyVideoScreen() : Screen<UIFamilyVideoCtrl, UIFamilyVideoScreenParameter>(UIConst.UIFamilyVideo, "uispr_clanwars")
{
    /// <summary>
    /// Used for the parameter's num as well as for SetMode. Open takes a missing parameter, or any
    /// num but Live, as Replays.
    /// </summary>
    public const int Live = 1, Replays = 2;

    private UIFamilyVideoLiveScreen? videoLiveScreen;
    private UIFamilyVideoRerunScreen? videoRerunScreen;
    private int _manor;

    /// <summary>Whether the player has come to look around, not for one of the pages.</summary>
    public bool IsPlain => m_Param is null or { isPlain: true };

    public static string NameOf(long manor) => Common.m_Configs.GetManorSetByID((int)manor) is { } row ? Text(row.manorName) : "";

    internal override ScreenParameter ForReplays => new UIFamilyVideoScreenParameter(m_Ctrl.togLive.IsOn ? Live : Replays, IsPlain);

    protected override void Open()
    {
        // SetMode makes a page only where the field is null, so one left from an earlier opening
        // would keep the new one from being made.
        videoLiveScreen = null;
        videoRerunScreen = null;
        _manor = 0;
        Now.WhenOn(m_Ctrl.togLive.Changed, () => SetMode(Live));
        Now.WhenOn(m_Ctrl.togRerun.Changed, () => SetMode(Replays));
        PopUpList.Bind(Now, m_Ctrl.btnManor, m_Ctrl.panle);
        // The name comes from the answer, because Request sends 0 until the player picks a manor.
        // A vsMode of 5 is written as 5V5.
        Now.Answer<Other_GetManorFightGuildInfoList.response>(war =>
            m_Ctrl.ManorName.Text = war.manorId < 1 ? Text(TextId.NoFamilyFight) : $"{NameOf(war.manorId)} {war.vsMode}V{war.vsMode}");
        Now.LookAgain(m_Ctrl.videoLiveCtrl, () => Request(_manor));
        BattleVideo.LeadBack(Now, this);
        AddManors();
        (m_Param?.num == Live ? m_Ctrl.togLive : m_Ctrl.togRerun).NewIsOn = true;
    }

    private void Request(int manor)
    {
        _manor = manor;
        ClientSendProtocolMsg.SendGetManorFightGuildInfoList(manor, ShownRid);
        ClientSendProtocolMsg.SendGetManorFightBattleList(manor, ShownRid);
    }

    /// <summary>The replays have tabs of their own for the manors.</summary>
    private void SetMode(int num)
    {
        m_Ctrl.btnManor.SetActiveEx(num == Live);
        m_Ctrl.panle.Active = false;
        if (num == Live)
        {
            videoLiveScreen ??= CreateSubScreen<UIFamilyVideoLiveScreen>(m_Ctrl.videoLiveCtrl, null);
            Request(_manor);
        }
        else
            videoRerunScreen ??= CreateSubScreen<UIFamilyVideoRerunScreen>(m_Ctrl.videoRerunCtrl, null);
        m_Ctrl.videoLiveCtrl.SetActiveEx(num == Live);
        m_Ctrl.videoRerunCtrl.SetActiveEx(num == Replays);
    }

    private void AddManors()
    {
        // Several fights can be set for the same manor, which still gets one button.
        foreach (var manor in Common.m_Configs.GetConfig().manorFight.Select(fight => fight.manorId).Distinct())
        {
            var button = Now.Copy(m_Ctrl.leftManorCtrl, m_Ctrl.trans);
            button.Use<UINewspaperLeftManorScreen>().Updata(NameOf(manor));
            Now.On(button.btn.Clicked, () =>
            {
                m_Ctrl.panle.Active = false;
                m_Ctrl.ManorName.Text = NameOf(manor);
                // Must come before Request, which overwrites `_manor`. Picking the same manor
                // again asks anew but leaves the page as it is.
                if (manor != _manor)
                    videoLiveScreen?.Forget();
                Request(manor);
            });
            button.SetActiveEx(true);
        }
    }
}
