using System.Runtime.InteropServices;

namespace Content;

/// <summary>
/// Another program that uses the bundles while they are made. It reads on the standard output which are due and which one has
/// just been made or has failed, and writes on the standard input which it waits for. When it ends, so does this one.
/// </summary>
public sealed partial class Orders
{
    private const int Behind = 10;

    [ThreadStatic] private static bool _isBehind;

    public const string Due = "due ", Made = "made ";
    public const char Between = '|';

    private readonly HashSet<string> _wanted = [];

    public Orders() => new Thread(Read) { IsBackground = true }.Start();

    /// <summary>Lets this thread work behind the game and all else that runs, once nobody waits for what it draws.</summary>
    internal static void StepBack()
    {
        if (_isBehind)
            return;
        _isBehind = true;
        if (OperatingSystem.IsWindows())
            Thread.CurrentThread.Priority = ThreadPriority.BelowNormal;
        else
            _ = SetPriority(0, 0, Behind);
    }

    internal void List(IEnumerable<string> names) => Console.WriteLine(Due + string.Join(Between, names));

    internal void Tell(string name) => Console.WriteLine(Made + name);

    internal bool Wants(string name)
    {
        lock (_wanted)
            return _wanted.Contains(name);
    }

    private void Read()
    {
        while (Console.ReadLine() is { } name)
            lock (_wanted)
                _wanted.Add(name);
        Environment.Exit(0);
    }

    [LibraryImport("libc", EntryPoint = "setpriority")]
    private static partial int SetPriority(int kind, int who, int priority);
}
