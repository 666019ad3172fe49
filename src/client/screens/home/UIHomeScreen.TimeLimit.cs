namespace Client;

// Some maps may be visited for a while only.
public partial class UIHomeScreen
{
    private const int Day = 86400;

    private Scheduler? mapTimeScheduler;
    private bool bIsOpenTime;
    private long mTimerNumber;
    private (long Map, long Time, long Entered) _visit;

    private void OnUseAddTimer(long rid)
    {
        if (rid == Me.rid)
            OnUpdateTimeLimitMap(Me.map);
    }

    /// <summary>Each change of the role comes by here, also of its life; the countdown starts anew only with a new visit.</summary>
    private void OnUpdateTimeLimitMap(long map)
    {
        var role = Shown;
        var limit = role.NoteVisit(map);
        var visit = (role.visit.Map, role.visit.Time, role.visit.Entered);
        if (visit == _visit)
            return;
        _visit = visit;
        m_Ctrl.limitTimeObj.Active = bIsOpenTime = limit != null;
        if (limit == null)
            return;
        mTimerNumber = (long)Math.Round(role.visit.Ends - Clock.Now);
        if (mapTimeScheduler == null)
            Life.Own(mapTimeScheduler = Scheduler.Get(CoroutineMgr.Instance, -1, 1, CountDown).StartScheduler());
    }

    private void CountDown()
    {
        if (!bIsOpenTime)
            return;
        if (mTimerNumber < 1)
        {
            (bIsOpenTime, mTimerNumber) = (false, 0);
            m_Ctrl.limitTimeObj.Active = false;
            // A step onto the spot: the server sees that the time is over.
            ClientSendProtocolMsg.SendRoleWalk(Me.map, [new() { x = Me.nowPos?.x ?? 0, y = Me.nowPos?.y ?? 0, z = 0 }], Me.dir, ShownRid);
            return;
        }

        m_Ctrl.limitTimeObj.Find("txtTime")!.Get<Label>()!.Text = Text(TextId.TimeLeft, secondFormat(mTimerNumber--));
    }

    public static string secondFormat(long totalSeconds)
    {
        var (d, h, m, s) = (totalSeconds / Day, totalSeconds % Day / 3600, totalSeconds % 3600 / 60, totalSeconds % 60);
        return totalSeconds < Day ? $"{h:D2}:{m:D2}:{s:D2}" : $"{d}天:{h}時:{m}分:{s}秒";
    }
}
