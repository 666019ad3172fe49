/*
 * Carries a component through its life and sends its callbacks in a fixed order. Refresh compares
 * what should hold now with On and reports the difference: created once, at the first showing,
 * then enabled or disabled as often as that changes. OnStarted waits in the runtime's queue, and
 * the step and frame callbacks wait for it. Destroying has two halves: Doom makes the component
 * count as gone at once, and End later sends the last callbacks. Exceptions from callbacks are
 * logged and go no further.
 */
namespace Engine;

public abstract class Component
{
    private enum Moment { Created, Enabled, Started, FixedStep, Frame, AfterFrame, Disabled, Destroyed }

    /// <summary>
    /// _created and _told remember which callbacks are still owed an answer: OnDestroyed answers
    /// OnCreated, and OnDisabled answers OnEnabled.
    /// </summary>
    private bool _enabled = true, _created, _told;
    private List<Routine>? _tasks;

    public Node Node { get; private set; } = null!;
    public bool Gone { get; private set; }

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (Gone || _enabled == value)
                return;
            _enabled = value;
            Refresh();
        }
    }

    /// <summary>Active, enabled and created.</summary>
    internal bool On { get; private set; }

    internal SortedUnit? Sorted;

    internal bool HasStarted { get; private set; }

    /// <summary>Older ones have lower numbers; they run first and are drawn below.</summary>
    internal long Order { get; private set; } = long.MaxValue;

    protected virtual void OnCreated() { }
    protected virtual void OnEnabled() { }
    protected virtual void OnStarted() { }
    protected virtual void OnFixedStep() { }
    protected virtual void OnFrame() { }
    protected virtual void OnAfterFrame() { }
    protected virtual void OnDisabled() { }
    protected virtual void OnDestroyed() { }

    /// <summary>For the engine's own components, whose subclasses may forget to call
    /// the base: just before <see cref="OnEnabled"/>.</summary>
    internal virtual void Include() { }

    /// <summary>As soon as the component stops to count: hidden, disabled or destroyed, before any callback.</summary>
    internal virtual void Exclude() { }

    /// <summary>Runs a task until its first wait; the rest follows frame by frame, as long as this component's node is shown.</summary>
    public Routine Run(IEnumerator steps)
    {
        ArgumentNullException.ThrowIfNull(steps);
        var task = new Routine(steps);
        if (Gone || Node is not { ActiveInTree: true })
        {
            if (!Gone)
                Log.Warning($"a task was not started, since {Node} is hidden");
            task.Stop();
            return task;
        }
        _tasks ??= [];
        _tasks.RemoveAll(static t => !t.Running);
        // Listed before it starts, so that StopAll also reaches it when its own first steps
        // destroy the component.
        _tasks.Add(task);
        Runtime.Current.Tasks.Start(task);
        return task;
    }

    public void StopAll()
    {
        if (_tasks is not { Count: > 0 } tasks)
            return;
        // The list is let go before the loop, so a task run meanwhile goes into a new list and
        // does not disturb this one.
        _tasks = null;
        foreach (var task in tasks)
            task.Stop();
    }

    public void Destroy(bool now = false)
    {
        if (Gone)
            return;
        Doom();
        // Off the node's list at once, though without now the callbacks wait in DyingParts.
        Node?.Parts.Remove(this);
        if (now || Node == null)
            End();
        else
            Runtime.Current.DyingParts.Add(this);
    }

    /// <summary>
    /// A component put on a node that is already gone is gone too, and Refresh then tells it
    /// nothing.
    /// </summary>
    internal void Attach(Node node) => (Node, Gone) = (node, node.Gone);

    /// <summary>Sets a copy's own flag before anything runs.</summary>
    internal void Prepare(bool enabled) => _enabled = enabled;

    /// <summary>Gone from now on; the callbacks follow with <see cref="End"/>.</summary>
    internal void Doom()
    {
        Gone = true;
        StopAll();
        Leave();
    }

    /// <summary>
    /// Each flag falls before its callback, so a second End is silent. A component that was never
    /// shown hears neither callback.
    /// </summary>
    internal void End()
    {
        if (_told)
        {
            _told = false;
            Call(Moment.Disabled);
        }
        if (_created)
        {
            _created = false;
            Call(Moment.Destroyed);
        }
    }

    /// <summary>Tells the component what it has not heard yet about being shown or hidden.</summary>
    internal void Refresh()
    {
        if (Gone)
            return;
        if (Node.ActiveInTree && !_created)
        {
            _created = true;
            Order = Runtime.Current.Enrol(this);
            Call(Moment.Created);
        }
        // Worked out after OnCreated, which may itself have disabled or destroyed the component;
        // OnEnabled is then left out.
        var on = _created && _enabled && !Gone && Node.ActiveInTree;
        if (on == On)
            return;
        if (on)
        {
            // Set before the callback, so that a Refresh from within OnEnabled sees the new state
            // and does not announce it twice.
            On = _told = true;
            SortedList.Place(this);
            Include();
            if (this is IArranged control)
                Interface.Controls.Add(control);
            // Hiding and showing again before the start queues it twice; Start ignores the second
            // entry.
            if (!HasStarted)
                Runtime.Current.Starting.Enqueue(this);
            Call(Moment.Enabled);
        }
        else
        {
            Leave();
            _told = false;
            Call(Moment.Disabled);
        }
    }

    /// <summary>
    /// What was hidden while it waited is passed over here and queued again when it is next
    /// enabled.
    /// </summary>
    internal void Start()
    {
        if (HasStarted || !On)
            return;
        HasStarted = true;
        Call(Moment.Started);
    }

    internal void FixedStep() => Step(Moment.FixedStep);
    internal void Frame() => Step(Moment.Frame);
    internal void AfterFrame() => Step(Moment.AfterFrame);

    internal void Animate()
    {
        if (!On)
            return;
        try
        {
            ((IAnimated)this).Animate(Runtime.Current.DeltaOf(Node));
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    /// <summary>
    /// Leaves _told alone, because after Doom it is what makes End send OnDisabled. A second call
    /// does nothing.
    /// </summary>
    private void Leave()
    {
        if (!On)
            return;
        On = false;
        SortedList.Place(this);
        Exclude();
        if (this is IArranged control)
            Interface.Controls.Remove(control);
    }

    private void Step(Moment moment)
    {
        if (On && HasStarted)
            Call(moment);
    }

    private void Call(Moment moment)
    {
        try
        {
            switch (moment)
            {
                case Moment.Created: OnCreated(); break;
                case Moment.Enabled: OnEnabled(); break;
                case Moment.Started: OnStarted(); break;
                case Moment.FixedStep: OnFixedStep(); break;
                case Moment.Frame: OnFrame(); break;
                case Moment.AfterFrame: OnAfterFrame(); break;
                case Moment.Disabled: OnDisabled(); break;
                case Moment.Destroyed: OnDestroyed(); break;
            }
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }
}
