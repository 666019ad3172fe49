/*
 * Carries one GET request from connecting to the last byte away from the main thread, and hands
 * each result over through onMain. Run sends the request, posts begin once the headers are there,
 * then lets Read stream the body, by way of Save when it goes to a file. Three linked cancellation
 * sources keep the time: aborted stops limit, and limit stops silence, so waiting on silence.Token
 * heeds all three. Failures come back as a state and a text instead of an exception.
 */
using System.Net.Sockets;

namespace Engine;

/// <summary>The part of a request that runs beside the main thread: connecting, reading, writing the file.</summary>
internal sealed class HttpTransfer(string address, HttpOptions options, CancellationToken aborted, Action<Action> onMain)
{
    /// <summary>
    /// At most 64 blocks of 64 KiB, 4 MiB, wait for the main thread in one transfer.
    /// </summary>
    private const int BlockSize = 64 << 10, BlocksAhead = 64;

    /// <summary>
    /// The clients are shared, so each request carries its own connect limit to Connect under this
    /// key.
    /// </summary>
    private static readonly HttpRequestOptionsKey<TimeSpan> _connectLimit = new("connect limit");
    // a proxy can't reach this machine's own servers
    private static readonly HttpClient _near = Client(proxy: false), _far = Client(proxy: true);

    public delegate void Begun(int status, long length);
    public delegate void Taken(ReadOnlyMemory<byte> block, long received, long length);

    /// <summary>
    /// A place is taken before a block is posted and given back when the main thread gets to it, so
    /// a slow main thread slows the reading instead of filling memory.
    /// </summary>
    private readonly SemaphoreSlim _room = new(BlocksAhead);

    public async Task<(HttpState State, string Error)> Run(Begun begin, Taken take)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(aborted);
        if (options.Limit > 0)
            limit.CancelAfter(TimeSpan.FromSeconds(options.Limit));
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(limit.Token);
        try
        {
            var uri = new Uri(address);
            using var request = new HttpRequestMessage(HttpMethod.Get, uri);
            request.Options.Set(_connectLimit, TimeSpan.FromSeconds(options.ConnectTimeout));
            // With a ConnectTimeout of 10, Connect gives up after 10 seconds, and the headers must
            // have come 20 seconds after sending.
            silence.CancelAfter(2 * TimeSpan.FromSeconds(options.ConnectTimeout));
            using var answer = await (uri.IsLoopback ? _near : _far)
                .SendAsync(request, HttpCompletionOption.ResponseHeadersRead, silence.Token).ConfigureAwait(false);

            var length = answer.Content.Headers.ContentLength ?? -1;
            onMain(() => begin((int)answer.StatusCode, length));
            // Another status still counts as Finished; its body is not read, and begin has already
            // been posted with the status.
            if (!answer.IsSuccessStatusCode)
                return (HttpState.Finished, $"status {(int)answer.StatusCode}");

            using var body = await answer.Content.ReadAsStreamAsync(silence.Token).ConfigureAwait(false);
            var received = options.File is { } file
                ? await Save(file, body, length, silence, take).ConfigureAwait(false)
                : await Read(body, null, length, silence, take).ConfigureAwait(false);
            // Without a stated length any count will do. With one, 400 of 1000 bytes is a failure
            // even though the stream ended normally.
            return length < 0 || received == length ? (HttpState.Finished, "") : (HttpState.Failed, $"{received} of {length} bytes came");
        }
        catch (OperationCanceledException) when (aborted.IsCancellationRequested)
        {
            return (HttpState.Aborted, "aborted");
        }
        catch (OperationCanceledException)
        {
            // Not aborted, so either silence or the limit for the whole transfer has run out.
            return (HttpState.TimedOut, "no answer in time");
        }
        catch (Exception e) when (e.GetBaseException() is TimeoutException)
        {
            // The client wraps what Connect throws, hence the look at the base exception.
            return (HttpState.ConnectTimedOut, "no connection in time");
        }
        catch (Exception e)
        {
            return (HttpState.Failed, e.GetBaseException().Message);
        }
    }

    /// <summary>Written beside its target and renamed, so that a failure leaves an older file as it was.</summary>
    private async Task<long> Save(string path, Stream body, long length, CancellationTokenSource silence, Taken take)
    {
        var temp = path + ".part";
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        try
        {
            long received;
            // The file must be closed before the move, since it is shared with nobody.
            using (var file = new FileStream(temp, FileMode.Create, FileAccess.Write, FileShare.None))
                received = await Read(body, file, length, silence, take).ConfigureAwait(false);
            // An abort after the last block would otherwise still replace the target.
            aborted.ThrowIfCancellationRequested();
            if (length < 0 || received == length)
                File.Move(temp, path, overwrite: true);
            return received;
        }
        finally
        {
            // After a successful move nothing is left here, and deleting a missing file does not
            // throw.
            File.Delete(temp);
        }
    }

    private async Task<long> Read(Stream body, Stream? file, long length, CancellationTokenSource silence, Taken take)
    {
        long received = 0;
        while (true)
        {
            // A new array each time, because the main thread reads the block later, while the next
            // one is already coming in.
            var block = new byte[BlockSize];
            // Starts the wait anew for each read, and on the first replaces the deadline for the
            // headers.
            silence.CancelAfter(TimeSpan.FromSeconds(options.Timeout));
            var size = await body.ReadAsync(block, silence.Token).ConfigureAwait(false);
            if (size == 0)
                return received;
            // Checked before the block is written or posted: with Most at 100 and 90 received, 20
            // more end the transfer as Failed.
            if (options.Most > 0 && received + size > options.Most)
                throw new IOException($"more than {options.Most} bytes come");

            // waiting for the main thread is no silence
            silence.CancelAfter(Timeout.InfiniteTimeSpan);
            if (file != null)
                await file.WriteAsync(block.AsMemory(0, size), silence.Token).ConfigureAwait(false);
            received += size;
            await _room.WaitAsync(silence.Token).ConfigureAwait(false);
            // The lambda runs later and would otherwise see received as it has grown by then.
            var now = received;
            onMain(() =>
            {
                // Comes before take, so that a receiver that throws still frees the place.
                _room.Release();
                take(block.AsMemory(0, size), now, length);
            });
        }
    }

    private static HttpClient Client(bool proxy) => new(new SocketsHttpHandler { UseProxy = proxy, ConnectCallback = Connect })
    {
        // The tokens in Run keep the time; the client's default of 100 seconds would cut short a
        // ConnectTimeout above 50.
        Timeout = Timeout.InfiniteTimeSpan,
    };

    private static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancel)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        if (context.InitialRequestMessage.Options.TryGetValue(_connectLimit, out var seconds))
            limit.CancelAfter(seconds);
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(context.DnsEndPoint, limit.Token).ConfigureAwait(false);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch (OperationCanceledException) when (!cancel.IsCancellationRequested)
        {
            // Only the connect limit has run out, not the caller's token, so a TimeoutException
            // lets Run tell this from other cancellations.
            socket.Dispose();
            throw new TimeoutException();
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}
