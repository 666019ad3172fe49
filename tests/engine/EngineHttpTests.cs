/*
 * Runs HttpGet against small local servers and checks its callbacks, final state and effect on a
 * file. Each test calls Frames.Start, starts a transfer, lets Frames.Until run until it is over,
 * and calls App.Quit last. TinyServer answers with a given head and the shared page. The head may
 * promise more bytes than the page has, which is how broken and stalled answers are made.
 */
using System.Net;
using System.Net.Sockets;

namespace Tests;

public class EngineHttpTests
{
    /// <summary>
    /// The values wrap around at 256, so index 37 gives 259 - 256 = 3, and neighbours differ. Lost
    /// or swapped pieces therefore show when the bodies are compared.
    /// </summary>
    private static readonly byte[] _page = [.. Enumerable.Range(0, 300_000).Select(i => (byte)(i * 7))];

    [Fact]
    public void EverythingArrivesInOrderOnTheMainThread()
    {
        using var folder = new Folder();
        using var server = new TinyServer($"HTTP/1.1 200 OK\nContent-Length: {_page.Length}", _page);
        Frames.Start();
        var thread = Environment.CurrentManagedThreadId;
        var events = new List<string>();
        var body = new MemoryStream();
        void Note(string what)
        {
            Assert.Equal(thread, Environment.CurrentManagedThreadId);
            // Repeats in a row count once, because the number of blocks depends on how the data
            // arrives. The list stays at three entries in order.
            if (events.LastOrDefault() != what)
                events.Add(what);
        }

        var get = HttpGet.Start(server.Address, new()
        {
            Length = n => Note($"length {n}"),
            Block = b =>
            {
                Note("block");
                // The bytes are copied out within the callback, and returning true asks for more.
                body.Write(b.Span);
                return true;
            },
            Complete = () => Note("complete"),
        });
        Frames.Until(get);

        Assert.True(get.Ok);
        Assert.Equal([$"length {_page.Length}", "block", "complete"], events);
        Assert.Equal(_page, body.ToArray());
        App.Quit();
    }

    /// <summary>
    /// The page has 300000 bytes. Promising 300001 fails once the server closes the line, and times
    /// out when it keeps it open; the status stays 200 in both. A 404 counts as finished but not as
    /// good.
    /// </summary>
    [Theory]
    [InlineData("HTTP/1.1 200 OK\nContent-Length: 300000", true, HttpState.Finished, 200, true)]
    [InlineData("HTTP/1.1 404 Not Found\nContent-Length: 300000", true, HttpState.Finished, 404, false)]
    [InlineData("HTTP/1.1 200 OK\nContent-Length: 300001", true, HttpState.Failed, 200, false)]
    [InlineData("HTTP/1.1 200 OK\nContent-Length: 300001", false, HttpState.TimedOut, 200, false)]
    [InlineData("no answer at all", true, HttpState.Failed, 0, false)]
    public void OnlyAWholeGoodAnswerReplacesAFile(string head, bool close, HttpState state, int status, bool replaced)
    {
        using var folder = new Folder();
        using var server = new TinyServer(head, _page, close);
        Frames.Start();
        File.WriteAllText(folder["app.ver"], "old");
        var completed = false;

        // Only the stalled case gets a short timeout, so a slow machine cannot time out the
        // others.
        var get = HttpGet.Start(server.Address, new()
        {
            File = folder["app.ver"],
            Timeout = state == HttpState.TimedOut ? 0.3f : 300,
            Complete = () => completed = true,
        });
        Frames.Until(get);

        Assert.Equal((state, status, replaced, replaced), (get.State, get.Status, get.Ok, completed));
        // The 3 is the length of "old", which must survive whatever does not succeed.
        Assert.Equal(replaced ? _page.Length : 3, new FileInfo(folder["app.ver"]).Length);
        Assert.Equal(replaced, get.Error == "");
        // Nothing else may remain in the folder, such as a partly written download.
        Assert.Equal([folder["app.ver"]], Directory.GetFiles(folder[""]));
        App.Quit();
    }

    [Theory]
    [InlineData("not an address")]
    [InlineData("http://127.0.0.1:1/")]
    [InlineData("file:///etc/passwd")]
    public void AnAddressThatLeadsNowhereFails(string address)
    {
        using var folder = new Folder();
        Frames.Start();
        var get = HttpGet.Start(address);
        // Even an address that cannot be parsed is reported later and not by Start, so a caller
        // can treat each failure alike.
        Assert.False(get.Done);
        Frames.Until(get);
        Assert.Equal(HttpState.Failed, get.State);
        App.Quit();
    }

    [Fact]
    public void AServerThatTakesTheLineAndStaysSilentIsGivenUp()
    {
        // Port 0 lets the system pick a free one. Nothing accepts the connection, yet the system
        // can complete it from the backlog, so the client is connected and hears nothing.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        Frames.Start();
        var get = HttpGet.Start($"http://{silent.LocalEndpoint}/", new() { ConnectTimeout = 0.2f, Timeout = 300 });
        Frames.Until(get);
        Assert.True(get.State is HttpState.TimedOut or HttpState.ConnectTimedOut, $"{get.State}"); // a busy machine connects slowly
        App.Quit();
    }

    [Fact]
    public void AReceiverEndsItsTransfer()
    {
        using var folder = new Folder();
        using var server = new TinyServer($"HTTP/1.1 200 OK\nContent-Length: {_page.Length}", _page);
        Frames.Start();
        var blocks = 0;
        // The first block gives 1 < 2 and goes on, the second 2 < 2 and stops. No third block and
        // no Complete may follow.
        var get = HttpGet.Start(server.Address, new()
        {
            Block = _ => ++blocks < 2,
            Complete = () => Assert.Fail("complete"),
        });
        Frames.Until(get);
        Assert.Equal((2, HttpState.Aborted, false), (blocks, get.State, get.Ok));
        App.Quit();
    }
}
