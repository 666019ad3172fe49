/*
 * Steps routines held in two parallel lists, where one index means the same routine in both.
 * Update walks them, counts a delay down or advances the routine, and removes those that have
 * ended. Stopping one only empties its slot, so a step may stop its own routine or another without
 * shifting the indices in use.
 */
namespace Client;

/// <summary>Runs routines without an engine: its owner steps it with the time that has passed. A
/// routine yields seconds, another routine, or null for the next step.</summary>
public sealed class CoroutineRunner
{
    private readonly List<IEnumerator?> running = [];
    private readonly List<float> delays = [];

    public int Count => running.Count;

    public CoroutineHandle StartCoroutine(IEnumerator routine) => StartCoroutine(0, routine);

    public CoroutineHandle StartCoroutine(float delay, IEnumerator routine)
    {
        running.Add(routine);
        delays.Add(delay);
        return new(this, routine);
    }

    public bool Stop(IEnumerator? routine)
    {
        var index = routine == null ? -1 : running.IndexOf(routine);
        if (index < 0)
            return false;
        // Update drops the emptied slot when it next gets there, and the zero delay spares it the
        // rest of the wait. Until then Count includes it.
        running[index] = null;
        delays[index] = 0;
        return true;
    }

    public bool Stop(CoroutineHandle handle) => handle.Stop();

    public void StopAllCoroutines()
    {
        Log.Remark("清空协程  " + running.Count);
        running.Clear();
        delays.Clear();
    }

    public bool IsRunning(IEnumerator? routine) => routine != null && running.Contains(routine);
    public bool IsRunning(CoroutineHandle handle) => handle.IsRunning;

    public bool Update(float deltaTime)
    {
        if (running.Count == 0)
            return false;

        for (var i = 0; i < running.Count; i++)
        {
            if (delays[i] > 0)
            {
                // An Update that counts down doesn't also advance: with a delay of 1 and steps of
                // 0.5, the routine moves in the third.
                delays[i] -= deltaTime;
            }
            else if (running[i] is not { } routine || !MoveNext(routine, i))
            {
                // A step may have emptied the lists.
                if (i >= running.Count)
                    break;
                running.RemoveAt(i);
                delays.RemoveAt(i--);
            }
        }

        return true;
    }

    private bool MoveNext(IEnumerator routine, int index)
    {
        if (routine.Current is IEnumerator inner)
        {
            if (MoveNext(inner, index))
                return true;
            // The inner routine's last step may have set a delay from a leftover Current, which
            // must not hold up the outer one.
            if (index < delays.Count)
                delays[index] = 0;
        }

        var goesOn = routine.MoveNext();
        if (routine.Current is float seconds && index < delays.Count)
            delays[index] = seconds;
        return goesOn;
    }
}

public readonly record struct CoroutineHandle(CoroutineRunner Runner, IEnumerator? Enumerator)
{
    /// <summary>
    /// A default handle has no Enumerator, so the test ends before it reaches the null Runner.
    /// </summary>
    public bool IsRunning => Enumerator != null && Runner.IsRunning(Enumerator);

    public bool Stop() => IsRunning && Runner.Stop(Enumerator);

    public IEnumerator Wait()
    {
        while (IsRunning)
            yield return null;
    }
}
