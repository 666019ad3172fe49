/*
 * Brings the output folder up to date with a list of jobs. Fill compares each job's key with the
 * one noted in built.txt, delivers those that differ or lack their file in parallel, and then
 * writes the list anew. Deliver makes a bundle only if the shelf in the cache has none under its
 * name and key, then copies it to the output. Holds reads the same list to tell whether a build is
 * needed at all. The lock guards the failures and the calls of say, which come from several
 * threads.
 */
using System.Diagnostics;
using Engine;

namespace Content;

/// <summary>Keeps every finished bundle under its key and fills the output folder from there.</summary>
internal sealed class Store(string cache, string output, Action<string> say)
{
    private const string List = "built.txt", Ending = ".assetbundle";
    private readonly string _shelf = Path.Combine(cache, "bundles");
    private readonly Lock _lock = new();
    private int _done;

    /// <summary>Whether the folder was filled from this state of the sources and is complete.</summary>
    public static bool Holds(string output, string state) =>
        File.Exists(Path.Combine(output, List)) && File.ReadAllLines(Path.Combine(output, List)) is [var first, .. var bundles] && first == state && bundles.All(b => File.Exists(Path.Combine(output, b.Split(' ', 2)[1] + Ending)));

    public int Fill(IReadOnlyList<BundleJob> jobs, string state)
    {
        // Layouts may name sprites of bundles that have makers of their own, which come later in the list.
        jobs = [.. jobs.GroupBy(j => j.Name).Select(g => g.Last())];
        Directory.CreateDirectory(output);
        Directory.CreateDirectory(_shelf);
        var before = Built();
        // A job without an entry gets null here, which differs from its key, so new bundles are
        // due as well.
        var due = jobs.Where(j => before.GetValueOrDefault(j.Name) != j.Key || !File.Exists(Path.Combine(output, j.File))).OrderByDescending(j => j.Weight).ToList();
        var names = jobs.Select(j => j.Name).ToHashSet();
        foreach (string old in before.Keys.Where(n => !names.Contains(n)))
            File.Delete(Path.Combine(output, old + Ending));
        var watch = Stopwatch.StartNew();
        var failures = new List<Exception>();
        Parallel.ForEach(due, job =>
        {
            try
            {
                Deliver(job);
                Note($"{Interlocked.Increment(ref _done)}/{due.Count} {job.Name}");
            }
            catch (Exception e)
            {
                // One failure does not stop the others; all are thrown together once the list is
                // written.
                lock (_lock)
                    failures.Add(new InvalidDataException($"{job.Name}: {e.Message}", e));
            }
        });
        // The name is read back from the message, "char5: no file" giving "char5", so a job's name
        // must not contain a colon.
        var failed = failures.Select(f => f.Message.Split(':')[0]).ToHashSet();
        // Failed bundles are left out and so are due next time. The state is withheld from the
        // first line after a failure, while the finished ones keep their keys.
        File.WriteAllLines(Path.Combine(output, List), jobs.Where(j => !failed.Contains(j.Name)).Select(j => $"{j.Key} {j.Name}").Prepend(failures.Count > 0 ? "" : state));
        if (failures.Count > 0)
            throw new AggregateException(failures);
        Note($"{due.Count} of {jobs.Count} bundles in {watch.Elapsed.TotalSeconds:0.0} s");
        return due.Count;
    }

    private Dictionary<string, string> Built()
    {
        string list = Path.Combine(output, List);
        // The first line is the state; the others are "KEY NAME", cut at the first space only.
        return File.Exists(list) ? File.ReadLines(list).Skip(1).Select(l => l.Split(' ', 2)).ToDictionary(l => l[1], l => l[0]) : [];
    }

    private void Deliver(BundleJob job)
    {
        string kept = Path.Combine(_shelf, $"{job.Name.Trim()}-{job.Key}"), target = Path.Combine(output, job.File);
        if (!File.Exists(kept))
            Replace(kept, part =>
            {
                var parcel = job.Make().Pack();
                Bundle.Write(part, job.Offset, parcel.Files, parcel.Lines);
            });
        Replace(target, part => File.Copy(kept, part));
    }

    /// <summary>Other builds may read or make the same file: it appears whole or not at all.</summary>
    private static void Replace(string file, Action<string> write)
    {
        // Process and thread number keep two writers of the same file from sharing a part.
        string part = $"{file}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}.part";
        try
        {
            write(part);
            File.Move(part, file, overwrite: true);
        }
        finally
        {
            // After a successful move there is nothing left to delete, and File.Delete accepts
            // that.
            File.Delete(part);
        }
    }

    private void Note(string line)
    {
        lock (_lock)
            say(line);
    }
}
