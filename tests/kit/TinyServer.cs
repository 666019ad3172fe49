/*
 * Listens on a loopback port that the system picks and runs one loop that takes a connection,
 * reads once, writes the prepared head and body, and turns to the next. The constructor starts
 * that loop without awaiting it, after the listener stands, so Address holds as soon as it
 * returns. Dispose ends the loop by stopping the listener under it.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tests;

/// <summary>Answers every request with the same raw bytes and closes, or keeps silent after them.</summary>
public sealed class TinyServer : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly ConcurrentBag<TcpClient> _clients = [];

    public TinyServer(string head, byte[] body, bool close = true)
    {
        _listener.Start();
        _ = Serve(Encoding.ASCII.GetBytes(head.Replace("\n", "\r\n") + "\r\n\r\n"), body, close);
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/";

    public void Dispose()
    {
        _listener.Stop();
        foreach (var client in _clients)
            client.Dispose();
    }

    private async System.Threading.Tasks.Task Serve(byte[] head, byte[] body, bool close)
    {
        try
        {
            while (true)
            {
                var client = await _listener.AcceptTcpClientAsync();
                _clients.Add(client);
                var stream = client.GetStream();
                _ = await stream.ReadAsync(new byte[4096]);
                await stream.WriteAsync(head);
                await stream.WriteAsync(body);
                // Shutting down the sending half alone lets the client read the body to its end;
                // without it the connection stays open until Dispose.
                if (close)
                    client.Client.Shutdown(SocketShutdown.Send);
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException or IOException)
        {
        }
    }
}
