/*
 * Listens on loopback and serves connections one at a time on a background thread. Each gets two
 * login answers whatever it sent, then goes to the script, and is closed when that returns.
 * Disposing the listener breaks the waiting accept, which ends the thread.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading;

namespace Tests;

/// <summary>A gateway that lets everybody in and then does to the connection what the test wants.</summary>
public sealed class BadGateway : IDisposable
{
    /// <summary>
    /// The same characters end the first login answer in Serve; change both together.
    /// </summary>
    private static readonly byte[] _key = "12345678"u8.ToArray();

    /// <summary>
    /// Port 0 lets the system pick a free one, which Port reads back.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly Action<Socket> _script;

    public int Logins;

    public BadGateway(Action<Socket> script)
    {
        _script = script;
        _listener.Start();
        new Thread(Serve) { IsBackground = true }.Start();
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    /// <summary>A message as the gateway sends it.</summary>
    public static byte[] Packet(SprotoTypeBase message)
    {
        var end = new RpcEnd();
        var envelope = new GateMessage.request { content = [new() { networkMessage = end.Encode(message, null) }] };
        return Frame.Pack(Crypt.desencode(_key, end.Encode(envelope, null)), trailer: 1)!;
    }

    public void Dispose() => _listener.Dispose();

    private void Serve()
    {
        try
        {
            while (true)
            {
                using var socket = _listener.AcceptSocket();
                Answer(socket, "1|2|12345678");
                Answer(socket, "200 OK");
                // Counted before the script runs, so a script sees its own login.
                Interlocked.Increment(ref Logins);
                _script(socket);
            }
        }
        catch (Exception e) when (e is SocketException or InvalidOperationException)
        {
        }
    }

    /// <summary>
    /// The request's length comes high byte first: 1 and 4 mean 260.
    /// </summary>
    private static void Answer(Socket socket, string text)
    {
        var head = new byte[2];
        socket.Receive(head);
        socket.Receive(new byte[(head[0] << 8) | head[1]]);
        socket.Send(Encoding.ASCII.GetBytes(Convert.ToBase64String(Encoding.ASCII.GetBytes(text)) + "\n"));
    }
}
