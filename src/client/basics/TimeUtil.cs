/*
 * Keeps the server's time in seconds and turns timestamps and durations into texts.
 * UpdateServerTime sets the clock, and FlowTime, called again and again, moves it on in between.
 * Timer converts timestamps too, but answers one out of range with the present time where TimeUtil
 * throws, and shares the formats of TimeUtil.
 */
using System.Globalization;

namespace Client;

/// <summary>The server's clock: set by every heartbeat, and counted on by whole seconds between them.</summary>
public partial class TimeUtil : SingletonTemplate<TimeUtil>
{
    // Dates are always those of the server's zone.
    private static readonly DateTime _zero = new(1970, 1, 1, 8, 0, 0);
    private double m_NextAddServerTime = Clock.Now + 1;

    public long UnifiedStandardTimeSeconds { get; private set; } = Role.serverTime;
    public DateTime ServerDateTime => UnixTimeToDateTime(UnifiedStandardTimeSeconds);

    public void UpdateServerTime(long serverTime) => UnifiedStandardTimeSeconds = serverTime;

    public void FlowTime()
    {
        if (Clock.Now < m_NextAddServerTime)
            return;
        // Adds one second per call at most. If 12.0 was due and the clock shows 12.02, the next is
        // due at 13.0, so nothing drifts; at 15.0 it is due at 16.0, and the skipped seconds stay
        // missing until UpdateServerTime.
        Role.serverTime++;
        UnifiedStandardTimeSeconds++;
        // Frames end a little after each second; only after a long one the seconds begin anew.
        m_NextAddServerTime = Clock.Now < m_NextAddServerTime + 1 ? m_NextAddServerTime + 1 : Clock.Now + 1;
    }

    /// <summary>
    /// Counted from eight o'clock, so 0 gives 1970-01-01 08:00 and 57600 gives midnight of the next
    /// day.
    /// </summary>
    public static DateTime UnixTimeToDateTime(long time) =>
        time >= 0 ? _zero.AddSeconds(time) : throw new ArgumentOutOfRangeException(nameof(time), "time is out of range");

    public static string ConvertUnixTimeToString(long timeStamp, bool noHour = false, bool noMin = false, bool MMDD = false) =>
        Show(UnixTimeToDateTime(timeStamp), MMDD ? "MM-dd" : Format(noHour, noMin));

    public static string GetDiffTimeString(long lTime, long rTime, bool isAllTime)
    {
        // The difference is used only for minutes and seconds, where minutes run past 59: 3725
        // gives 62 and 5. With isAllTime, lTime is shown as a date and rTime is ignored.
        var apart = Math.Abs(lTime - rTime);
        return isAllTime ? Text(TextId.ValidUntil, ConvertUnixTimeToString(lTime))
            : Text(TextId.MinutesAndSeconds, (int)(apart / 60), apart % 60);
    }

    public static string CountDown(long left) => $"{left}s";

    /// <summary>On a clock, without its days, or in words.</summary>
    public static string getLeftTime(long leftTime, bool notDat = false)
    {
        // 93784 is 1 day, 2 hours, 3 minutes and 4 seconds; with notDat it becomes "2:3:4",
        // unpadded and without the day.
        var s = (int)leftTime;
        var (hours, minutes, seconds) = (s % 86400 / 3600, s % 3600 / 60, s % 60);
        return notDat ? $"{hours}:{minutes}:{seconds}" : Text(TextId.DaysToSeconds, s / 86400, hours, minutes, seconds);
    }

    /// <summary>
    /// noHour wins over noMin, and noMin keeps the minutes but drops the seconds.
    /// </summary>
    internal static string Format(bool noHour, bool noMin) => noHour ? "yyyy-MM-dd" : noMin ? "yyyy-MM-dd HH:mm" : "yyyy-MM-dd HH:mm:ss";
    internal static string Show(DateTime time, string format) => time.ToString(format, CultureInfo.InvariantCulture);
}

/// <summary>Dates and durations as texts.</summary>
public static partial class Timer
{
    public static long GetUnixTime() => DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    public static DateTime ConvertUnixTimeToDateTime(long timeStamp)
    {
        try
        {
            // Negative times pass here. A time in milliseconds, such as 1700000000000, lies beyond
            // the year 9999 and ends in the catch.
            return new DateTime(1970, 1, 1, 8, 0, 0).AddSeconds(timeStamp);
        }
        catch (ArgumentOutOfRangeException e)
        {
            Log.Error("e : " + e.StackTrace);
            return TimeUtil.UnixTimeToDateTime(GetUnixTime());
        }
    }

    public static string ConvertUnixTimeToStringA(long timeStamp) =>
        TimeUtil.Show(ConvertUnixTimeToDateTime(timeStamp), "yyyy/MM/dd HH:mm:ss");

    public static string ConvertUnixTimeToSpString(long timeStamp, bool noHour = false) =>
        TimeUtil.Show(ConvertUnixTimeToDateTime(timeStamp), noHour ? "yyyy-MM-dd" : "HH:mm:ss");
}
