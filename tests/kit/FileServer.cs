/*
 * Answers HTTP requests on a free loopback port from the Files dictionary, one connection after
 * the other. The constructor starts the listener, whose port then makes up Address, and leaves
 * Serve running in the background; Dispose stops the listener, which ends Serve through an
 * exception that it catches. Tests fill Files, may name one path in Broken, and can read from
 * Asked which paths were requested.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tests;

/// <summary>Serves files from memory over HTTP, and notes what was asked for.</summary>
public sealed class FileServer : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);

    public readonly Dictionary<string, byte[]> Files = [];
    public readonly List<string> Asked = [];

    /// <summary>Announces the whole file and hangs up in its middle.</summary>
    public string? Broken;

    public FileServer()
    {
        _listener.Start();
        _ = Serve();
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/";

    public void Dispose() => _listener.Stop();

    private async System.Threading.Tasks.Task Serve()
    {
        try
        {
            while (true)
            {
                using var client = await _listener.AcceptTcpClientAsync();
                var stream = client.GetStream();
                using var reader = new StreamReader(stream, leaveOpen: true);
                // From "GET /a%20b.txt HTTP/1.1" it takes the second word, drops the slash and
                // gets "a b.txt", the key looked up in Files.
                var path = Uri.UnescapeDataString((await reader.ReadLineAsync() ?? "").Split(' ')[1][1..]);
                while (await reader.ReadLineAsync() is { Length: > 0 })
                {
                }

                byte[]? file;
                // Guards Asked as well as Files; a test that touches either while requests come in
                // must take the same lock.
                lock (Files)
                {
                    Asked.Add(path);
                    file = Files.GetValueOrDefault(path);
                }

                var head = file == null ? "404 Not Found\r\nContent-Length: 0" : $"200 OK\r\nContent-Length: {file.Length}";
                await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {head}\r\nConnection: close\r\n\r\n"));
                if (file != null)
                    await stream.WriteAsync(path == Broken ? file.AsMemory(0, file.Length / 2) : file);
                client.Client.Shutdown(SocketShutdown.Send);
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException or IOException)
        {
        }
    }
}
