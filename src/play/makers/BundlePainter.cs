/*
 * Runs Content.dll as a second process and lets the engine wait for single pictures from it. The
 * process tells on its output which names are due and which are made; Listen reads that on a
 * thread of its own and keeps _due in step. Coming hands out the task of a due name and sends the
 * name to the process, and End completes that task. Begin makes the bundles of the town first, and
 * only then starts the process and registers the painter with Device.
 */
using System.Diagnostics;
using Content;
using Engine;

namespace Play;

/// <summary>
/// Brings the pictures: those on the way to the town before the game opens, the others from a program beside it, which
/// leaves the processor and the memory to the game.
/// </summary>
internal sealed class BundlePainter : IBundleMaker, IDisposable
{
    private readonly string _output;
    private readonly Process _program;
    /// <summary>
    /// Names without folder and ending that are still to be made. Its lock guards _asked too.
    /// </summary>
    private readonly Dictionary<string, TaskCompletionSource> _due = new(StringComparer.OrdinalIgnoreCase);
    private readonly HashSet<string> _asked = new(StringComparer.OrdinalIgnoreCase);
    /// <summary>
    /// Set by the first list, or when the output ends without one. Until then Coming and Makes
    /// block.
    /// </summary>
    private readonly ManualResetEventSlim _isListed = new();
    private int _all;

    private BundlePainter(string output)
    {
        _output = Path.GetFullPath(output);
        if (ContentBuild.Left(output) is { } left)                         // until the program itself knows, which takes a while
            List(left);
        _program = Process.Start(new ProcessStartInfo("dotnet",
            [Path.Combine(AppContext.BaseDirectory, "Content.dll"), Source.Content, output, "rest"])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            // The game needs the others.
            Environment = { ["DOTNET_PROCESSOR_COUNT"] = $"{Math.Max(1, Environment.ProcessorCount / 2)}" },
        })!;
        new Thread(Listen) { IsBackground = true }.Start();
    }

    /// <summary>Somebody waits for a picture that isn't painted yet.</summary>
    public bool IsAwaited
    {
        get
        {
            lock (_due)
                return _asked.Count > 0;
        }
    }

    /// <summary>None if everything is there.</summary>
    public static BundlePainter? Begin()
    {
        if (ContentBuild.Stands(Source.Content, Shipped.Folder))
            return null;
        SourcesHere.Make(ContentSet.Town);
        var painter = new BundlePainter(Shipped.Folder);
        Device.BundleMaker = painter;
        return painter;
    }

    /// <summary>
    /// Null means there is nothing to wait for: the file lies in another folder, or its name isn't
    /// due.
    /// </summary>
    public Task? Coming(string path)
    {
        if (Path.GetDirectoryName(Path.GetFullPath(path)) != _output)
            return null;
        // Has to stay outside the lock: List needs _due before it can set this, so both would wait
        // for ever.
        _isListed.Wait();
        var name = Path.GetFileNameWithoutExtension(path);
        lock (_due)
        {
            if (!_due.TryGetValue(name, out var made))
                return null;
            // Add is false from the second time on, so a name is sent just once while it is due.
            if (_asked.Add(name))
                Ask(name);
            return made.Task;
        }
    }

    public bool Makes(string path)
    {
        if (Path.GetDirectoryName(Path.GetFullPath(path)) != _output)
            return false;
        _isListed.Wait();
        lock (_due)
            return _due.ContainsKey(Path.GetFileNameWithoutExtension(path));
    }

    public void Dispose()
    {
        Device.BundleMaker = null;
        _program.StandardInput.Close();
        _program.Dispose();
    }

    private void Ask(string name)
    {
        try
        {
            _program.StandardInput.WriteLine(name);
            _program.StandardInput.Flush();
        }
        catch (IOException)
        {
            // It has just ended, which its output tells too.
        }
    }

    private void Listen()
    {
        var told = _program.StandardOutput;                                // still readable once the program is disposed of
        while (told.ReadLine() is { } line)
        {
            if (line.StartsWith(Orders.Due, StringComparison.Ordinal))
                List(line[Orders.Due.Length..].Split(Orders.Between, StringSplitOptions.RemoveEmptyEntries));
            else if (line.StartsWith(Orders.Made, StringComparison.Ordinal))
                End(line[Orders.Made.Length..]);
        }

        List<string> left;
        // Whatever is still due when the output ends is completed as well, or its waiters would
        // hang. A completed task therefore doesn't prove that the picture exists.
        lock (_due)
            left = [.. _due.Keys];
        left.ForEach(End);
        _isListed.Set();
    }

    /// <summary>
    /// A new list replaces the one before. With a and b due, a list of b and c ends a, keeps the
    /// task of b that others may hold, and adds c.
    /// </summary>
    private void List(string[] names)
    {
        List<string> done;
        lock (_due)
        {
            done = [.. _due.Keys.Except(names, StringComparer.OrdinalIgnoreCase)];
            // SetResult is called under the lock, and without this option the waiters' code could
            // run right there.
            foreach (var name in names)
                _due.TryAdd(name, new(TaskCreationOptions.RunContinuationsAsynchronously));
        }

        _all = names.Length;
        done.ForEach(End);
        _isListed.Set();
    }

    private void End(string name)
    {
        int left;
        lock (_due)
        {
            _asked.Remove(name);
            if (_due.Remove(name, out var made))
                made.SetResult();
            left = _due.Count;
        }

        if (!Console.IsOutputRedirected)
            Console.Write($"\rThe other pictures: {_all - left} of {_all}{(left == 0 ? "\n" : "")}");
    }
}
