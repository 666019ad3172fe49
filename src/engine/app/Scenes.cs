namespace Engine;

public static class Scenes
{
    public static readonly Signal<int> Loaded = new();

    private static readonly Dictionary<int, Action> _builds = [];

    public static int Active => Runtime.Current.Scene;

    /// <summary>Outlives the program's restart; a later definition of the same scene replaces the earlier one.</summary>
    public static void Define(int index, Action build) => _builds[index] = build;

    /// <summary>Replaces the active scene in a later frame, when the load allows it.</summary>
    public static SceneLoad Load(int index)
    {
        Check(index);
        var load = new SceneLoad(index);
        Runtime.Current.Loads.Add(load);
        return load;
    }

    /// <summary>"MainCamera/UIRoot/MainCanvas"; also hidden nodes.</summary>
    public static Node? Find(string path) => Node.Find(Runtime.Current.Roots, path);

    /// <summary>The components of a type on nodes that are shown.</summary>
    public static List<T> All<T>() where T : class
    {
        var found = new List<T>();
        foreach (var root in Runtime.Current.Roots)
            root.AllDown(hidden: false, found);
        return found;
    }

    internal static void Begin(int index)
    {
        Check(index);
        Activate(index);
    }

    internal static void Change()
    {
        var run = Runtime.Current;
        if (run.Activated is { } done)
        {
            run.Activated = null;
            done.End();
        }
        if (run.Loads.Count == 0 || run.Loads[0] is not { } load)
            return;
        if (!load.Ready())
            return;
        run.Loads.RemoveAt(0);
        run.Activated = load;
        Activate(load.Index);
    }

    private static void Activate(int index)
    {
        var run = Runtime.Current;
        foreach (var root in run.Roots)
            if (!root.Persistent)
                root.DestroyNow();
        run.Scene = index;
        run.KeepPicture();
        Guard.Run(_builds[index]);
        Loaded.Raise(index);
    }

    private static void Check(int index)
    {
        if (!_builds.ContainsKey(index))
            throw new ArgumentException($"scene {index} is not defined; Scenes.Define tells how it is built", nameof(index));
    }
}

public sealed class SceneLoad : Pending
{
    public bool AllowActivation = true;

    internal readonly int Index;

    internal SceneLoad(int index) => Index = index;

    /// <summary>1 only together with <see cref="Pending.Done"/>, in the frame after the scene was built.</summary>
    public float Progress { get; private set; }

    internal bool Ready()
    {
        Progress = 0.9f;
        return AllowActivation;
    }

    internal void End() => (Progress, Done) = (1, true);
}

internal sealed partial class Runtime
{
    public readonly List<SceneLoad> Loads = [];
    public SceneLoad? Activated;
    public int Scene = -1;
}
