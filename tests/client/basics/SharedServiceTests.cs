/*
 * Covers the services that the rest of the client shares: singletons, data kept for each role, the
 * queue for the main thread, coroutines without an engine, and the unpacking of archives. The
 * tests write what happens into _log and compare its order. Manager is a small singleton that
 * notes its own beginning and end. Dispose clears the shared state, because the singletons outlive
 * a test.
 */
using System.IO.Compression;

namespace Tests;

public sealed class SharedServiceTests : IDisposable
{
    private readonly List<string> _log = [];

    public void Dispose() => Setup.Clear();

    [Fact]
    public void ManagersAreMadeOnceAndAgainAfterTheirEnd()
    {
        Assert.False(Manager.InstanceExsit());
        // Ending a manager that was never made must do nothing.
        Manager.DestroyInstance();
        var first = Manager.Instance;
        // Init reads Instance while the manager is still being made. It has to get the same
        // object, or Init would call itself without end.
        Assert.Same(first, first.Inside);
        Manager.DestroyInstance();
        Assert.True(first.HasEnded);
        Assert.NotSame(first, Manager.Instance);
    }

    [Fact]
    public void RoleDataFollowsTheRoleThatIsShown()
    {
        var before = Singleton<Role>.Instance;
        Role.realCurLoginRid = 7;
        var seven = Singleton<Role>.Instance;

        Assert.NotSame(before, seven);
        Assert.Same(seven, MultiDataMgr<Role>.GetEx(7));
        // The id 0 means the role that is shown, here 7.
        Assert.Same(seven, MultiDataMgr<Role>.GetEx(0));
        Assert.NotSame(seven, MultiDataMgr<Role>.GetEx(8));
        MultiDataMgr<Role>.CleanAll();
        Assert.NotSame(seven, Singleton<Role>.Instance);
    }

    [Fact]
    public void TasksOfOtherThreadsRunInOrderAndAFailingOneBlocksNobody()
    {
        var queue = TaskQueue.Instance;
        var asked = 0;
        var slow = new DefaultTask(() => ++asked == 3, () => _log.Add("slow"));
        queue.PushTask(slow);
        // The same task is pushed twice but held once. A second copy would be asked when asked is
        // already past 3, would never be ready, and would block what follows.
        queue.PushTask(slow);
        queue.PushTask(new MainThreadTask(() => throw new InvalidOperationException()));
        queue.PushTask(new NetTask<string>(false, null, (ok, text) => _log.Add($"{ok}{text}")));

        queue.Dispatch();
        queue.Dispatch();
        Assert.Empty(_log);
        queue.Dispatch();
        // The text is null, so only False is written. It comes in the same Dispatch as the
        // exception before it.
        Assert.Equal(["slow", "False"], _log);
    }

    [Fact]
    public void ARunnerWithoutAnEngineWaitsByTime()
    {
        var runner = new CoroutineRunner();
        Assert.False(runner.Update(1));
        runner.StartCoroutine(0.5f, Steps());
        for (var i = 0; i < 3; i++)
            runner.Update(0.2f);
        // After 0.6 seconds the delay of 0.5 is over, but the first step waits for a later update.
        Assert.Empty(_log);

        runner.Update(0.2f);
        runner.Update(0.5f);
        runner.Update(0.5f);
        Assert.Equal(["start"], _log);
        runner.Update(0.5f);
        // Updates of no length are enough to finish: Inner runs to its end before Steps goes on.
        runner.Update(0);
        runner.Update(0);
        Assert.Equal(["start", "inner", "end"], _log);
        Assert.False(runner.Update(0));

        IEnumerator Steps()
        {
            _log.Add("start");
            yield return 1f;
            yield return Inner();
            _log.Add("end");
        }

        IEnumerator Inner()
        {
            _log.Add("inner");
            yield return null;
        }
    }

    [Fact]
    public void AnArchiveCantWriteOutsideItsFolder()
    {
        using var folder = new Folder();
        var (archive, target) = (folder["a.zip"], folder["game"]);
        using (var zip = ZipFile.Open(archive, ZipArchiveMode.Create))
        {
            foreach (var name in new[] { "data/one.txt", "../two.txt", "three.txt" })
            {
                using var entry = new StreamWriter(zip.CreateEntry(name).Open());
                entry.Write(name);
            }
        }

        Unpack(archive, target);
        Assert.Equal("data/one.txt", File.ReadAllText(Path.Combine(target, "data", "one.txt")));
        Assert.False(File.Exists(folder["two.txt"]));
        // Progress is told before an entry is written, so the second one appears twice. The
        // unpacking stops there, and three.txt is never reached.
        Assert.Equal(["1/3 data/one.txt", "2/3 ../two.txt", "failed ../two.txt"], _log);
    }

    [Theory]
    [InlineData("")]
    [InlineData("no archive")]
    [InlineData("a damaged list of entries, all of it 46 bytes.PK\u0005\u0006\0\0\0\0\u0001\0\u0001\0.\0\0\0\0\0\0\0\0\0")]
    public void OnlyAWholeUnpackingEndsWell(string content)
    {
        using var folder = new Folder();
        var archive = folder["a.zip"];
        // Where nothing is written, the archive is missing altogether, which must fail in the same
        // way.
        if (content != "")
            File.WriteAllText(archive, content);
        Unpack(archive, folder[""]);
        Assert.Equal("failed " + archive, Assert.Single(_log));
    }

    private void Unpack(string archive, string target)
    {
        var steps = ZipMgr.Decompress([archive], target, "2", v => _log.Add("end " + v), (name, _) => _log.Add("failed " + name),
            (name, part, _, _) => _log.Add($"{part * 3:0}/3 {name}"), null);
        // The unpacking goes on step by step, and this loop takes the place of the engine that
        // would drive it.
        while (steps.MoveNext())
        {
        }
    }

    private sealed class Manager : SingletonTemplate<Manager>
    {
        public Manager? Inside;
        public bool HasEnded;
        public override void Init() => Inside = Instance;
        public override void UnInit() => HasEnded = true;
    }
}
