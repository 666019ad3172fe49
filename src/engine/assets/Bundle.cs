using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// An open file of assets: Node, Sprite, Atlas, Texture, TextAsset, AudioClip, SpriteSheet and Typeface. Names match without
/// regard to case, with or without ending. What is missing is none, without a line in the log.
/// </summary>
public sealed class Bundle
{
    private readonly string _path;
    private readonly ConcurrentDictionary<string, Bundle?> _taken = Taken;
    private BundleFile? _file;
    private ComingFile? _coming;

    private Bundle(string path, BundleFile file) => (_path, _file) = (path, file);

    private Bundle(string path, ulong offset, Task coming)
    {
        (_path, _coming) = (path, new());
        var (runtime, awaited) = (Runtime.Current, _coming);
        coming.ContinueWith(_ => runtime.Aside(() =>
        {
            var file = BundleFile.Read(path, offset);
            runtime.Arrivals.Enqueue(() =>
            {
                (_file, _coming) = (_coming == null ? null : file, null);
                awaited.Arrive(file);
            });
        }), TaskScheduler.Default);
    }

    private static ConcurrentDictionary<string, Bundle?> Taken => Runtime.Current.Bundles;

    /// <summary>Pictures of any bundle are still being decoded: they are missing in this frame.</summary>
    public static bool IsDecoding => Runtime.Current.IsDecoding;

    public IReadOnlyList<string> Names => _file?.Names ?? [];

    /// <summary>Its file is still being made: pictures taken from it are empty until then, and all else is missing.</summary>
    public bool IsComing => _coming != null;

    /// <summary>Something that was loaded from it is damaged, and has been replaced by a placeholder.</summary>
    public bool HasFaults => _file?.HasFaults == true;

    /// <summary>Whether a file is there or still being made.</summary>
    public static bool Exists(string path) => File.Exists(path) || IsBeingMade(path);

    public static bool IsBeingMade(string path) => !File.Exists(path) && Device.BundleMaker?.Makes(path) == true;

    /// <summary>Whether all that a file holds can be read.</summary>
    public static bool IsWhole(string path) => BundleFile.IsWhole(path);

    /// <summary>A file that is open gives none until it is closed. One that is still being made is waited for, but never by a
    /// frame, which gets a bundle that is coming.</summary>
    public static Bundle? Open(string path, ulong offset)
    {
        path = Path.GetFullPath(path);
        return !Taken.TryAdd(path, null) ? null
            : Device.BundleMaker is { } maker && Runtime.Current.IsInFrame && !File.Exists(path)
                && maker.Coming(path) is { IsCompleted: false } coming
                ? Taken[path] = new(path, offset, coming) : Opened(path, BundleFile.Read(path, offset));
    }

    public static Opening OpenLater(string path, ulong offset)
    {
        path = Path.GetFullPath(path);
        var opening = new Opening();
        var runtime = Runtime.Current;
        Action<Action> post = runtime.Arrivals.Enqueue;
        if (!Taken.TryAdd(path, null))
            post(() => opening.End(null));
        else if (!File.Exists(path) && Device.BundleMaker?.Coming(path) is { } coming)
            coming.ContinueWith(_ => Read(), TaskScheduler.Default);       // holds no thread that decodes pictures
        else
            Read();
        return opening;

        void Read() => runtime.Aside(() =>
        {
            var file = BundleFile.Read(path, offset);
            post(() => opening.End(Taken.ContainsKey(path) ? Opened(path, file) : null));
        });
    }

    private static Bundle? Opened(string path, BundleFile? file)
    {
        if (file != null)
            return Taken[path] = new(path, file);
        Taken.TryRemove(path, out _);
        return null;
    }

    /// <summary>For what has to be done again once the file is there; at once where it is.</summary>
    public void WhenHere(Action then)
    {
        if (_coming != null)
            _coming.WhenHere(then);
        else
            then();
    }

    public T? Load<T>(string name) where T : class => (T?)(_coming != null ? _coming.Load(typeof(T), name) : _file?.Load(typeof(T), name));

    public Loading<T> LoadLater<T>(string name) where T : class
    {
        var loading = new Loading<T>();
        Action<Action> post = Runtime.Current.Arrivals.Enqueue;
        WhenHere(() =>
        {
            var file = _file;
            Runtime.Current.Aside(() =>
            {
                file?.Prepare(typeof(T), name);
                post(() => loading.End((T?)file?.Load(typeof(T), name)));
            });
        });
        return loading;
    }

    public List<T> LoadAll<T>() where T : class => _file?.LoadAll(typeof(T)).Cast<T>().ToList() ?? [];

    /// <summary>What was loaded lives on wherever it is in use, also with
    /// <paramref name="dropLoaded"/>: other windows may show it.</summary>
    public void Close(bool dropLoaded)
    {
        (_file, _coming) = (null, null);
        _taken.TryRemove(new(_path, this));                                // another one may be open by now
    }

    public static void CloseAll()
    {
        foreach (var bundle in Taken.Values.ToList())
            bundle?.Close(dropLoaded: true);
        Taken.Clear();
    }

    /// <summary>A full collection: pictures that nothing shows give their memory back. Not
    /// <paramref name="atOnce"/>, it goes on beside the next frames. Where frames are only counted, nobody is short of it.</summary>
    public static void FreeUnused(bool atOnce = true)
    {
        Runtime.Current.FreeTargets.Clear();
        if (Runtime.Current.Quitting || !Runtime.Current.Backend.IsTimed)  // all of it goes anyway
            return;
        GC.Collect(GC.MaxGeneration, atOnce ? GCCollectionMode.Aggressive : GCCollectionMode.Forced, blocking: atOnce, compacting: atOnce);
        if (atOnce)
            GC.WaitForPendingFinalizers();
        SkiaSharp.SKGraphics.PurgeAllCaches();
        Runtime.Current.Backend.FreeUnused();
        Task.Run(SystemMemory.Trim);                                       // longer than a frame
    }

    /// <summary>
    /// Writes a bundle: <paramref name="offset"/> filler bytes, then a zip archive, the same bytes for the same content.
    /// The ending of a file tells its kind: .png picture, .ui template, .txt and .bytes text, .ogg and .wav sound, .ttf and .otf font.
    /// Every picture is a sprite of its own name; <paramref name="sprites"/> lists those that are cut from a larger picture or
    /// differ from the rule (pivot top left, no border, smooth). The sprites of a bundle together are its atlas and its sheet.
    /// </summary>
    public static void Write(string path, ulong offset, IEnumerable<(string Name, byte[] Data)> files,
        IEnumerable<SpriteLine>? sprites = null) =>
        BundleFile.Write(path, offset, sprites == null ? files : files.Append((SpriteLine.File, SpriteLine.Write(sprites))));
}

public sealed class Opening : Pending
{
    public Bundle? Bundle { get; private set; }

    internal void End(Bundle? bundle) => (Bundle, Done) = (bundle, true);
}

public sealed class Loading<T> : Pending
{
    public T? Asset { get; private set; }

    internal void End(T? asset) => (Asset, Done) = (asset, true);
}

internal sealed partial class Runtime
{
    // by path; none: still being opened
    public readonly ConcurrentDictionary<string, Bundle?> Bundles = new();
    private int _decoding;

    public bool IsDecoding => Volatile.Read(ref _decoding) > 0;

    public Task<StoredPicture> Decode(Func<StoredPicture> decode)
    {
        Interlocked.Increment(ref _decoding);
        return Aside(() =>
        {
            try
            {
                return decode();
            }
            finally
            {
                Interlocked.Decrement(ref _decoding);
            }
        });
    }
}
