/*
 * Shows when a manor is fought for: its name and picture, the next fight, and a line for each
 * fight that the configuration sets for it. Open takes the manor from the parameter and fills the
 * window through ShowManor and FightsFor. These two and NameOf are static and work without an open
 * window.
 */
namespace Client;

public record UIFamilyTimeScreenParameter(NewGuildManorListInfo newGuild) : ScreenParameter;

public class UIFamilyTimeCtrl : UICtrlBase
{
    public UIFamilyTimeItemCtrl timeItemCtrl;
    public Node Layout;
    public Image icon;
    public Label txtName;
    [Optional] public Label? txtTime;
}

/// <summary>When families fight for a manor.</summary>
public class UIFamilyTimeScreen() : Screen<UIFamilyTimeCtrl, UIFamilyTimeScreenParameter>(UIConst.UIFamilyTime)
{
    /// <summary>
    /// Filters the configuration each time it is walked through; a manor without fights gives an
    /// empty sequence.
    /// </summary>
    public static IEnumerable<manorFightTime> FightsFor(long manorId) =>
        Common.m_Configs.GetConfig().manorFight.Where(fight => fight.manorId == manorId);

    public static string NameOf(long manorId) => Common.m_Configs.GetManorSetByID((int)manorId) is { } manor ? Text(manor.manorName) : "";

    /// <summary>
    /// An unknown manor leaves picture and name as they were, whereas NameOf gives an empty text.
    /// </summary>
    public static void ShowManor(long manorId, Image picture, Label name)
    {
        if (Common.m_Configs.GetManorSetByID((int)manorId) is not { } manor)
            return;
        name.Text = NameOf(manorId);
        picture.Sprite = UITool.FromAtlas("uispr_family", manor.giftImg);
    }

    protected override void Open()
    {
        // Hidden before the parameter is tested, so the template line doesn't show when there is
        // no manor.
        m_Ctrl.timeItemCtrl.SetActiveEx(false);
        if (m_Param?.newGuild is not { } manor)
            return;
        ShowManor(manor.manorId, m_Ctrl.icon, m_Ctrl.txtName);
        // A time of 0 or less means that no fight is set.
        if (m_Ctrl.txtTime != null)
            m_Ctrl.txtTime.Text = manor.nextFightTime <= 0 ? Text(TextId.NotScheduled)
                : TimeUtil.ConvertUnixTimeToString(manor.nextFightTime);
        Now.Copies(m_Ctrl.timeItemCtrl, m_Ctrl.Layout, FightsFor(manor.manorId), (line, fight) =>
            line.Use<UIFamilyTimeItemScreen>().Updata(fight.week, fight.hour, fight.min));
    }
}

public class UIFamilyTimeItemCtrl : UISubCtrlBase { public Label week, dataTime; }

public class UIFamilyTimeItemScreen : Sub<UIFamilyTimeItemCtrl>
{
    /// <summary>
    /// Two digits each: hour 9 and minute 5 give 09:05.
    /// </summary>
    public void Updata(int week, int hour, int minute) =>
        (m_Ctrl.week.Text, m_Ctrl.dataTime.Text) = (StringUtil.SetWeek(week), $"{hour:00}:{minute:00}");
}
