namespace Content;

/// <summary>
/// Another program that uses the bundles while they are made. It reads on the standard output which are due and which one has
/// just been made or has failed, and writes on the standard input which it waits for. When it ends, so does this one.
/// </summary>
public sealed class Orders
{
    public const string Due = "due ", Made = "made ";
    public const char Between = '|';

    private readonly List<string> _asked = [];

    /// <param name="leaveOthers">Has another program make what nobody waits for, and returns when it has ended. None in that
    /// program.</param>
    public Orders(Action? leaveOthers = null)
    {
        LeaveOthers = leaveOthers;
        new Thread(Read) { IsBackground = true }.Start();
    }

    internal Action? LeaveOthers { get; }

    /// <summary>Waits until something is waited for. The lightest comes first: windows before figures.</summary>
    internal string Next(Func<string, int> weightOf)
    {
        lock (_asked)
        {
            while (_asked.Count == 0)
                Monitor.Wait(_asked);
            string next = _asked.MinBy(weightOf)!;
            _asked.Remove(next);
            return next;
        }
    }

    internal void List(IEnumerable<string> names) => Console.WriteLine(Due + string.Join(Between, names));

    internal void Tell(string name) => Console.WriteLine(Made + name);

    private void Read()
    {
        while (Console.ReadLine() is { } name)
            lock (_asked)
            {
                _asked.Add(name);
                Monitor.Pulse(_asked);
            }
        Environment.Exit(0);
    }
}
