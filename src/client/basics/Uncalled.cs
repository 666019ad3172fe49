using System.Globalization;

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class CallWaiter
{
    public void Stop() => CoroutineMgr.Instance.StopCoroutine(EWorkType.Waiter, coroutine);
}

public partial class DebugUtil
{
    public static bool EnableLog
    {
        get => Log.Enabled;
        set => Log.Enabled = value;
    }

    public static void DebugConfig()
    {
#if DEBUG
        const bool isDevelopment = true;
#else
        const bool isDevelopment = false;
#endif
        EnableLog = EnableLogFile = isDevelopment;
    }

    public static void ClearLogFile()
    {
        if (EnableLogFile && File.Exists(path))
            File.WriteAllText(path, "");
    }

    public static void OnLogCallBack(string condition, string stackTrace, LogType type)
    {
        if (EnableLogFile)
            Append(condition + stackTrace);
    }
}

public partial class FileTool
{
    public Texture? LoadTexture(string name) => null;
}

public static partial class GameObjectEx
{
    public static bool IsNull(params object?[] references) =>
        references.Any(r => r is null or Node { Gone: true } or Component { Gone: true });

    public static void SetChildLayer(this Node node, ERenderLayer layer)
    {
        foreach (var child in node.Children)
            child.SetLayer(layer);
    }

    public static Box? rectTransform(this Component component) => component.Node.Box;
    public static void RemoveChild(this Node node) => node.Clear();
    public static void DelChildren(this Node node) => node.Clear();

    public static void AddListener(this Toggle toggle, Action<bool> action)
    {
        toggle.Changed.Clear();
        toggle.Changed.Add(action);
    }
}

public static partial class GameObjectMgr
{
    public static Node GoPoolRoot => Root(ref _pool);
}

public partial class Scheduler
{
    public static void StopAllCoroutine()
    {
        s_container.ToList().ForEach(s => s.StopScheduler());
    }

    public void ActionNow() => _cb?.Invoke();
}

public partial class TaskLoader
{
    public void AddTaskLoader(Action task, Action reuslt)
    {
        actions.Enqueue(task);
        results.Enqueue(reuslt);
    }
}

public partial class TimeUtil
{
    public long UnifiedStandardTimeMilliSeconds => UnifiedStandardTimeSeconds * 1000;
    public static long GetUnixTime() => Role.serverTime;
    public static long DateTimeToUnixTime(DateTime dateTime) => (long)(dateTime - DateTime.UnixEpoch.ToLocalTime()).TotalSeconds;
}

public static partial class Timer
{
    /// <summary>What is left of this day on the device's clock.</summary>
    public static string GetLeftTimeNowDay()
    {
        var left = new TimeSpan(23, 59, 59) - DateTime.Now.TimeOfDay;
        return (left > TimeSpan.Zero ? left : TimeSpan.Zero).ToString("hh\\:mm\\:ss", CultureInfo.InvariantCulture);
    }

    public static string ConvertUnixTimeToString(long timeStamp, bool noHour = false, bool noMin = false) =>
        TimeUtil.Show(ConvertUnixTimeToDateTime(timeStamp), TimeUtil.Format(noHour, noMin));

    public static void runAfter(Node go, float interval, Action cb) => Tween.Move(go, go.Position, interval).OnDone(cb);

    /// <summary>Days to seconds, without the seconds of long spans unless the type is 0.</summary>
    public static string parseTimeSeconds(int t, int type)
    {
        var (h, m, s) = (t % 86400 / 3600, t % 3600 / 60, t % 60);
        return t switch
        {
            >= 86400 => $"{t / 86400}day{h}hour{m}minute" + (type == 0 ? $"{s}second" : ""),
            >= 3600 => $"{h}hour{m}minute" + (type == 0 ? $"{s}second" : ""),
            >= 60 => $"{m}minute{s}second",
            _ => $"{t}second",
        };
    }
}
