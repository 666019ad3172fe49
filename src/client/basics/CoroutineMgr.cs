/*
 * Keeps the handles of started routines in one list for each work type, so that a whole type can
 * be stopped at once. An ended handle stays in its list until the next start of that type, a stop
 * or a clear. CallWaiter polls in such a routine under Waiter, so clearing that type drops its
 * handler uncalled.
 */
namespace Client;

public enum EWorkType { Normal, Geming, Battle, Chat, UI, Timer, Assets, AOI, Waiter }

/// <summary>Runs the client's resumable tasks in groups that can be stopped together.</summary>
public class CoroutineMgr : SingletonMono<CoroutineMgr>
{
    private readonly Dictionary<EWorkType, List<Routine>> dic = [];

    public Routine StartCoroutine(EWorkType type, IEnumerator routine)
    {
        var handle = Run(routine);
        var group = GetCoroutineList(type);
        group.RemoveAll(ended => !ended.Running);
        group.Add(handle);
        return handle;
    }

    public void StopCoroutine(EWorkType type, Routine? handle)
    {
        if (handle == null)
            return;
        handle.Stop();
        GetCoroutineList(type).Remove(handle);
    }

    /// <summary>
    /// A type asked for the first time gets an empty list that is stored too: callers hold the live
    /// group, not a copy.
    /// </summary>
    public List<Routine> GetCoroutineList(EWorkType type) => dic.TryGetValue(type, out var list) ? list : dic[type] = [];

    public void ClearCoroutines(EWorkType type)
    {
        // The list leaves the dictionary before its handles stop, so a routine started meanwhile
        // goes into a new list.
        if (dic.Remove(type, out var list))
            list.ForEach(handle => handle.Stop());
    }

    public void Clear()
    {
        foreach (var type in dic.Keys.ToList())
            ClearCoroutines(type);
    }

    public override void UnInit()
    {
        Clear();
    }
}

/// <summary>Calls a handler once a condition holds, which it tests every frame.</summary>
public sealed partial class CallWaiter
{
    public delegate bool Conditions();

    private readonly Conditions conditions;
    private readonly Action handler;
    private Routine? coroutine;

    private CallWaiter(Conditions conditions, Action handler) => (this.conditions, this.handler) = (conditions, handler);

    public static CallWaiter CallBackByConditios(Conditions conditions, Action handler)
    {
        var waiter = new CallWaiter(conditions, handler);
        waiter.Process();
        return waiter;
    }

    public void Process() => coroutine = CoroutineMgr.Instance.StartCoroutine(EWorkType.Waiter, Steps());

    private IEnumerator Steps()
    {
        while (!conditions())
            yield return null;
        handler();
    }
}
