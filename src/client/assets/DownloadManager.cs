namespace Client;

public delegate void DownFinishCallback(string localPath);
public delegate void DownProgressCallback(float progress);
public delegate void DownExceptionCallback(string url);

/// <summary>Fetches files, five at a time. Requests for one address share one transfer.</summary>
public partial class DownloadManager : SingletonTemplate<DownloadManager>
{
    private const int Limit = 5;

    private readonly Queue<Downloader> mWaitingLoader = [];
    private readonly Dictionary<string, Downloader> mDownloading = [];
    private readonly List<Downloader> mWorkingLoader = [];
    private int MaxDownloaderCount = Limit;
    private Reach curNetworkReachability = Reach.None;

    /// <summary>Produces the local file, or calls at once when it is there already. It may have a largest size.</summary>
    public void Download(string url, DownFinishCallback? finished, DownProgressCallback? progress,
        DownExceptionCallback? failed, string localPath, long most = 0)
    {
        if (File.Exists(localPath))
        {
            progress?.Invoke(1);
            finished?.Invoke(localPath);
            return;
        }

        if (!mDownloading.TryGetValue(url, out var loader))
        {
            mDownloading[url] = loader = new(url, localPath, most);
            mWaitingLoader.Enqueue(loader);
        }

        loader.mFinishCallback += finished;
        loader.mRateProgress += progress;
        loader.mExceptionCallback += failed;
    }

    /// <summary>Fetches also what is there already. An old file that can't go counts as a failed transfer.</summary>
    public void DownloadAnew(string url, DownFinishCallback? finished, DownProgressCallback? progress,
        DownExceptionCallback? failed, string localPath, long most = 0)
    {
        try
        {
            if (!mDownloading.ContainsKey(url) && File.Exists(localPath))  // else it has just come
                File.Delete(localPath);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{localPath}: {e.Message}");
            failed?.Invoke(url);
            return;
        }

        Download(url, finished, progress, failed, localPath, most);
    }

    public void Update()
    {
        // What is told of an end may drop all transfers or ask for more, so each search begins anew.
        while (mWorkingLoader.Find(l => l.IsDone) is { } done)
        {
            mWorkingLoader.Remove(done);
            mDownloading.Remove(done.Url);
            done.Finish();
        }

        // The network is asked first: without it the limit is 0, and nothing else would raise it again.
        while (mWaitingLoader.Count > 0 && CheckNetwork() && mWorkingLoader.Count < MaxDownloaderCount)
        {
            var loader = mWaitingLoader.Dequeue();
            loader.Start();
            mWorkingLoader.Add(loader);
        }
    }

    /// <summary>Drops every transfer, running or waiting, without a call.</summary>
    public void Release()
    {
        mWorkingLoader.ForEach(l => l.Stop());
        mWorkingLoader.Clear();
        mWaitingLoader.Clear();
        mDownloading.Clear();
    }

    private bool CheckNetwork()
    {
        var reach = Network.Reach;
        if (reach == curNetworkReachability)
            return true;
        curNetworkReachability = reach;
        MaxDownloaderCount = reach == Reach.None ? 0 : Limit;
        return reach != Reach.None;
    }

    private sealed class Downloader(string url, string mLocalPath, long most)
    {
        public readonly string Url = url;
        public DownFinishCallback? mFinishCallback;
        public DownProgressCallback? mRateProgress;
        public DownExceptionCallback? mExceptionCallback;
        private HttpGet? mRequest;

        public bool IsDone => mRequest is not { Done: false };

        public void Start()
        {
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(mLocalPath)!);
                mRequest = HttpGet.Start(Url, new() { File = mLocalPath, Progress = Progress, Most = most });
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
            {
                Log.Exception(e);
            }
        }

        public void Stop() => mRequest?.Abort();

        public void Finish()
        {
            try
            {
                if (mRequest?.Ok == true)
                    mFinishCallback?.Invoke(mLocalPath);
                else
                    mExceptionCallback?.Invoke(Url);
            }
            catch (Exception e)
            {
                Log.Error($"Download callback failed!! Error: {e} Url: {Url} LocalPath: {mLocalPath}");
            }
        }

        private void Progress(long received, long total)
        {
            try
            {
                mRateProgress?.Invoke(total > 0 ? (float)received / total : 0);
            }
            catch (Exception e)
            {
                Log.Error($"Download progress callback failed!! Error: {e} Url: {Url} LocalPath: {mLocalPath}");
            }
        }
    }
}
