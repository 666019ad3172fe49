using System.Text;

namespace Engine;

public enum HttpState { Waiting, Running, Finished, Failed, Aborted, ConnectTimedOut, TimedOut }

public sealed class HttpOptions
{
    /// <summary>Seconds to connect, and as many again until the answer begins.</summary>
    public float ConnectTimeout = 10;
    public float Timeout = 30, Limit;                                      // seconds without data, in all (0 = none)
    public string? File;                                                   // the body goes there instead of into memory
    public long Most;                                                      // bytes of the body; 0 = any number
    public Action<long>? Length;
    public Func<ReadOnlyMemory<byte>, bool>? Block;                        // takes the body instead of memory; false ends the transfer
    public Action? Complete;
    public Action<long, long>? Progress;                                   // received, total (-1 unknown)
}

/// <summary>
/// A request whose callbacks all come on the main thread: length, blocks, complete, then <see cref="Pending.Done"/>.
/// An answer with another status than 2xx delivers none of them.
/// </summary>
public sealed class HttpGet : Pending
{
    private readonly HttpOptions _options;
    private readonly CancellationTokenSource _aborted = new();
    private readonly MemoryStream _body = new();

    private HttpGet(HttpOptions options) => _options = options;

    public HttpState State { get; private set; }
    public int Status { get; private set; }
    public bool Ok => State == HttpState.Finished && Status is >= 200 and < 300;
    public string Error { get; private set; } = "";
    public byte[] Body => _body.ToArray();
    public string Text => Encoding.UTF8.GetString(_body.GetBuffer(), 0, (int)_body.Length);

    public static HttpGet Start(string address, HttpOptions? options = null)
    {
        var get = new HttpGet(options ?? new());
        // a program that ended hears nothing
        Action<Action> post = Runtime.Current.Arrivals.Enqueue;
        var transfer = new HttpTransfer(address, get._options, get._aborted.Token, work => post(() => get.Receive(work)));
        App.Quitting.Add(get.Abort);
        _ = Task.Run(async () =>
        {
            var end = await transfer.Run(get.Begin, get.Take).ConfigureAwait(false);
            post(() => get.End(end));
        });
        return get;
    }

    public void Abort()
    {
        if (Done || State == HttpState.Aborted)
            return;
        (State, Error) = (HttpState.Aborted, "aborted");
        _aborted.Cancel();
    }

    private void Receive(Action work)
    {
        if (State == HttpState.Aborted)
            return;
        try
        {
            work();
        }
        catch (Exception e)
        {
            Log.Exception(e);
            Abort();
        }
    }

    private void Begin(int status, long length)
    {
        (State, Status) = (HttpState.Running, status);
        if (Status is >= 200 and < 300 && length >= 0)
            _options.Length?.Invoke(length);
    }

    private void Take(ReadOnlyMemory<byte> block, long received, long length)
    {
        if (_options.Block is { } receiver)
        {
            if (!receiver(block))
            {
                Abort();
                return;
            }
        }
        else if (_options.File == null)
            _body.Write(block.Span);
        _options.Progress?.Invoke(received, length);
    }

    private void End((HttpState State, string Error) end)
    {
        if (State != HttpState.Aborted)
        {
            (State, Error) = end;
            if (Ok)
                Receive(() => _options.Complete?.Invoke());
        }
        App.Quitting.Remove(Abort);
        _aborted.Dispose();
        Done = true;
    }
}
