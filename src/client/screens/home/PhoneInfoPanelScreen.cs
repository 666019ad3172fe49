/*
 * Shows the time, the battery, the quality of the connection and, if the player's settings ask for
 * it, the frame rate. Show refreshes all but the last; it runs on opening, at each heartbeat
 * answer and after each round of CountFrames, so the signal also drops when answers stop coming.
 */
using System.Globalization;

namespace Client;

public class PhoneInfoPanelCtrl : UISubCtrlBase
{
    public Label txtTime, txtFps;
    public Image imgPow, imgSignal;
    public List<Sprite?> signalSps = [];
}

/// <summary>Clock, battery and connection.</summary>
public class PhoneInfoPanelScreen : Page<PhoneInfoPanelCtrl>
{
    private const float Quick = 150, Slow = 300;
    private const int Minute = 60;

    /// <summary>
    /// The minute last written to the label. No real time gives -1, so the first Show writes it.
    /// </summary>
    private long _minute = -1;

    protected override void Open()
    {
        // Image 1 lands at index 0 and image 3 at index 2, the order that Show relies on.
        m_Ctrl.signalSps = [.. Enumerable.Range(1, 3).Select(i => UITool.FromAtlas("uispr_uihome", $"img_xinghao-{i}"))];
        Now.Answer<System_Heart.response>(_ => Show());
        Now.Own(CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, CountFrames()).Stop);
        Show();
    }

    private new void Show()
    {
        var now = TimeUtil.Instance.UnifiedStandardTimeSeconds;
        if (now / Minute != _minute)
            m_Ctrl.txtTime.Text = Timer.ConvertUnixTimeToDateTime(now).ToString("t", CultureInfo.CurrentCulture);
        _minute = now / Minute;
        // A negative battery level is drawn as full.
        m_Ctrl.imgPow.Fill = Device.Battery < 0 ? 1 : Device.Battery;
        // A delay of 150 gives index 2, 151 to 300 gives 1, and anything longer, with the infinity
        // of a lost line, gives 0.
        m_Ctrl.imgSignal.Sprite = m_Ctrl.signalSps[Delay switch { <= Quick => 2, <= Slow => 1, _ => 0 }];
    }

    /// <summary>Of a line that is silent, or lost, the last answer says nothing.</summary>
    private double Delay => Common.m_ThreadPoolMgr.IsLost(ShownRid) ? double.PositiveInfinity
        : Math.Max(Shown.netDelay, 1000 * Common.m_ThreadPoolMgr.GetGameSocketDriver(ShownRid).Open.LongestWait);

    /// <summary>Frames of the last second, for those who want to know.</summary>
    private IEnumerator CountFrames()
    {
        while (true)
        {
            var frames = 0;
            // One frame passes per turn and is counted after it, until a full second is over.
            for (var end = Clock.Now + 1; Clock.Now < end; frames++)
                yield return null;
            m_Ctrl.txtFps.Text = LocalStore.GetIntValue(LocalName.ShowFps) == 1 ? $"{frames} fps" : "";
            Show();
        }
    }
}
