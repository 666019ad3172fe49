/*
 * Lets any thread queue work that is then carried out by whoever calls Dispatch, and runs paired
 * actions in a coroutine. PushTask appends under a lock; Dispatch takes tasks from the front, asks
 * work until it is true, then calls workComplate. TaskLoader is separate from that queue and has
 * its own two queues, emptied in step.
 */
using System.Threading;

namespace Client;

public interface ITask
{
    /// <summary>Asked once a frame while the task is current; true when it is done.</summary>
    bool work();
    void workComplate();
}

/// <summary>Work that other threads hand to the main thread, done in order.</summary>
public class TaskQueue : SingletonTemplate<TaskQueue>
{
    private readonly Lock _lock = new();
    private readonly LinkedList<ITask> tasks = [];
    private ITask? currentTask;

    public void PushTask(ITask? task)
    {
        if (task == null)
            return;
        lock (_lock)
        {
            // Compared by reference, and only with waiting tasks. The current task has left the
            // list, so pushing it again while it works makes it run once more.
            if (!tasks.Any(waiting => ReferenceEquals(waiting, task)))
                tasks.AddLast(task);
        }
    }

    public void Dispatch()
    {
        // One call finishes as many tasks as are ready. With A done, B unfinished and C waiting, A
        // completes, the call returns at B, and the next call starts with B again because
        // currentTask keeps it.
        while ((currentTask ??= Next()) is { } task)
        {
            try
            {
                // Runs outside the lock, so a task may push others without holding up the threads
                // that push.
                if (!task.work())
                    return;
                task.workComplate();
            }
            catch (Exception e)
            {
                // A task that fails is dropped, or nothing behind it would ever run.
                Log.Exception(e);
            }

            currentTask = null;
        }
    }

    private ITask? Next()
    {
        lock (_lock)
        {
            var first = tasks.First?.Value;
            if (first != null)
                tasks.RemoveFirst();
            return first;
        }
    }
}

public sealed class MainThreadTask(Action? callBack) : ITask
{
    public bool work() => true;
    public void workComplate() => callBack?.Invoke();
}

public sealed class DefaultTask(DefaultTask.WorkCb workCb, DefaultTask.WorkComplateCB? workComplateCB) : ITask
{
    public delegate bool WorkCb();
    public delegate void WorkComplateCB();

    public bool work() => workCb();
    public void workComplate() => workComplateCB?.Invoke();
}

public sealed class NetTask<T>(bool result, T? resq, Action<bool, T?>? workComplateCB) : ITask
{
    public bool work() => true;
    public void workComplate() => workComplateCB?.Invoke(result, resq);
}

/// <summary>Pairs of work, one pair a frame.</summary>
public partial class TaskLoader : SingletonTemplate<TaskLoader>
{
    /// <summary>
    /// An action and its result are taken out together, so both queues have to be filled in the
    /// same order.
    /// </summary>
    private readonly Queue<Action> actions = [], results = [];
    private Routine? coroutine;

    public override void Init() => coroutine = CoroutineMgr.Instance.StartCoroutine(EWorkType.Assets, Dispatch());

    public override void UnInit()
    {
        CoroutineMgr.Instance.StopCoroutine(EWorkType.Assets, coroutine);
        actions.Clear();
    }

    private IEnumerator Dispatch()
    {
        while (true)
        {
            if (actions.TryDequeue(out var action))
            {
                action();
                results.Dequeue()();
            }

            yield return null;
        }
    }
}
