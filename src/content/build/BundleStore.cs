using System.Diagnostics;
using Engine;

namespace Content;

/// <summary>Keeps every finished bundle under its key and fills the output folder from there.</summary>
internal sealed class BundleStore(string cache, string output, Action<string> say, Orders? orders = null)
{
    private const string List = "built.txt", Later = "later.txt", Ending = ".assetbundle", Part = ".part";
    private const int Light = 3;

    private readonly string _shelf = Path.Combine(cache, "bundles");
    private readonly Lock _lock = new();
    private readonly DateTime _start = DateTime.UtcNow;
    private int _done;

    /// <summary>Whether a bundle is there to its end: an archive closes with its own mark.</summary>
    private static bool IsWhole(string file)
    {
        const int closing = 22;
        if (!File.Exists(file))
            return false;
        using var bundle = File.OpenHandle(file);
        Span<byte> mark = stackalloc byte[4];
        return RandomAccess.GetLength(bundle) is >= closing and var length
            && RandomAccess.Read(bundle, mark, length - closing) == mark.Length && mark.SequenceEqual("PK\u0005\u0006"u8);
    }

    /// <summary>So that it is made anew, whatever it looks like from outside.</summary>
    public void Discard(string bundle)
    {
        File.Delete(Path.Combine(output, bundle + Ending));
        if (Directory.Exists(_shelf))
            foreach (string kept in Directory.EnumerateFiles(_shelf, bundle + "-*"))
                File.Delete(kept);
    }

    /// <summary>Whether the folder was filled from this state of the sources and is complete.</summary>
    public static bool Holds(string output, Task<string> state) =>
        File.Exists(Path.Combine(output, List)) && File.ReadAllLines(Path.Combine(output, List)) is [var first, .. var bundles]
            && bundles.All(b => IsWhole(Path.Combine(output, b.Split(' ', 2)[1] + Ending))) && first == state.Result;

    /// <summary>What the last build has left for another; none where nobody knows.</summary>
    public static string[]? Left(string output) =>
        File.Exists(Path.Combine(output, Later)) ? File.ReadAllLines(Path.Combine(output, Later)) : null;

    /// <param name="jobs">Everything that belongs into the folder.</param>
    /// <param name="state">What it is made from.</param>
    /// <param name="isNow">Which bundles to make now; those of the others that are out of date go.</param>
    /// <param name="turnOf">Which come first where somebody uses the folder already.</param>
    public int Fill(IReadOnlyList<BundleJob> jobs, string state, Func<string, bool>? isNow = null, Func<string, int>? turnOf = null)
    {
        // Layouts may name sprites of bundles that have makers of their own, which come later in the list.
        jobs = [.. jobs.GroupBy(j => j.Name).Select(g => g.Last())];
        Directory.CreateDirectory(output);
        Directory.CreateDirectory(_shelf);
        Sweep(_shelf);
        Sweep(output);
        var built = Built();
        // The heaviest first end soonest. Who plays meanwhile needs windows first, which are light, then what his first battles show.
        var due = jobs.Where(j => built.GetValueOrDefault(j.Name) != j.Key || !IsWhole(Path.Combine(output, j.File)))
            .OrderBy(j => orders == null ? -j.Weight : j.Weight > Light ? turnOf?.Invoke(j.Name) : -1).ThenBy(j => j.Weight).ToList();
        var names = jobs.Select(j => j.Name).ToHashSet();
        foreach (string old in built.Keys.Where(n => !names.Contains(n))
            .Concat(due.Select(j => j.Name).Where(n => isNow?.Invoke(n) == false)).ToList())
        {
            File.Delete(Path.Combine(output, old + Ending));
            built.Remove(old);
        }
        if (isNow != null)
            File.WriteAllLines(Path.Combine(output, Later), due.Select(j => j.Name).Where(n => !isNow(n)));
        due.RemoveAll(j => isNow?.Invoke(j.Name) == false);
        int all = due.Count;
        if (orders?.LeaveOthers is { } leave)
        {
            orders.List(due.Select(j => j.Name));
            if (all > 0)
            {
                Serve(due.ToDictionary(j => j.Name));
                leave();
                return all;
            }
        }
        var watch = Stopwatch.StartNew();
        var failures = new List<Exception>();
        Parallel.For(0, all, new() { MaxDegreeOfParallelism = orders == null ? -1 : Environment.ProcessorCount }, _ =>
        {
            var job = Next(due);
            try
            {
                Deliver(job);
                lock (_lock)
                {
                    built[job.Name] = job.Key;
                    File.AppendAllText(Path.Combine(output, List), $"{job.Key} {job.Name}\n");   // holds if this is broken off
                }
                Note($"{Interlocked.Increment(ref _done)}/{all} {job.Name}");
            }
            catch (Exception e)
            {
                lock (_lock)
                {
                    built.Remove(job.Name);
                    var fault = (e as AggregateException)?.Flatten().InnerExceptions[0] ?? e;
                    failures.Add(new InvalidDataException($"{job.Name}: {fault.Message}", e));
                }
            }
            orders?.Tell(job.Name);
        });
        File.WriteAllLines(Path.Combine(output, List), built.Select(b => $"{b.Value} {b.Key}").Prepend(failures.Count > 0 ? "" : state));
        if (failures.Count > 0)
            throw new AggregateException(failures);
        Note($"{all} of {jobs.Count} bundles in {watch.Elapsed.TotalSeconds:0.0} s");
        return all;
    }

    private static BundleJob Next(List<BundleJob> due)
    {
        lock (due)
        {
            var next = due[0];
            due.RemoveAt(0);
            return next;
        }
    }

    /// <summary>Makes whatever somebody waits for, also what the other program has begun: that may take long. Two at a time, and not
    /// on threads of the pool, which draw the parts of each picture.</summary>
    private void Serve(Dictionary<string, BundleJob> due)
    {
        for (int i = 0; i < 2; i++)
            new Thread(MakeNext) { IsBackground = true }.Start();

        void MakeNext()
        {
            while (true)
            {
                string name = orders!.Next(name => due.GetValueOrDefault(name)?.Weight ?? 0);
                try
                {
                    if (due.TryGetValue(name, out var job))
                        Deliver(job);
                }
                catch (Exception)
                {
                    // The other program finds and tells it too.
                }
                orders.Tell(name);
            }
        }
    }

    /// <summary>What builds that were broken off have left.</summary>
    private static void Sweep(string folder)
    {
        foreach (var part in new DirectoryInfo(folder).EnumerateFiles("*" + Part)
            .Where(f => DateTime.UtcNow - f.LastWriteTimeUtc > TimeSpan.FromHours(1)))
            part.Delete();
    }

    /// <summary>The keys by name; of a bundle that was made twice the last.</summary>
    private Dictionary<string, string> Built()
    {
        string list = Path.Combine(output, List);
        return File.Exists(list)
            ? File.ReadLines(list).Skip(1).Select(l => l.Split(' ', 2)).Where(l => l.Length == 2).GroupBy(l => l[1], l => l[0])
                .ToDictionary(l => l.Key, l => l.Last()) : [];
    }

    private void Deliver(BundleJob job)
    {
        string kept = Path.Combine(_shelf, $"{job.Name.Trim()}-{job.Key}"), target = Path.Combine(output, job.File);
        if (!IsWhole(kept))
            Replace(kept, part =>
            {
                var parcel = job.Make().Pack();
                Bundle.Write(part, job.Offset, parcel.Files, parcel.Lines);
            });
        if (orders != null && IsWhole(target) && File.GetLastWriteTimeUtc(target) > _start)
            return;                                                        // just made by the other program, and in use
        Replace(target, part =>
        {
            File.Copy(kept, part);
            File.SetLastWriteTimeUtc(part, DateTime.UtcNow);               // not that of the copy: the newer of two bundles counts
        });
    }

    /// <summary>Other builds may read or make the same file: it appears whole or not at all.</summary>
    private static void Replace(string file, Action<string> write)
    {
        string part = $"{file}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}{Part}";
        try
        {
            write(part);
            File.Move(part, file, overwrite: true);
        }
        finally
        {
            File.Delete(part);
        }
    }

    private void Note(string line)
    {
        lock (_lock)
            say(line);
    }
}
