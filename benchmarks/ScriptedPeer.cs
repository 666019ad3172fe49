using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Server;
using SprotoType;

namespace Benchmarks;

/// <summary>A player's connection without a client behind it. Most only throw away what
/// they hear, so that thousands fit beside their server.</summary>
internal sealed class ScriptedPeer : IDisposable
{
    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
    private readonly RpcEnd _end = new();
    private byte[] _key = [];
    private int _frames, _session;

    /// <summary>When the last sign of life was sent that has no answer yet; 0 without one.</summary>
    private long _asked;

    /// <summary>Answers to signs of life, in milliseconds.</summary>
    public List<double> Hearts { get; } = [];

    public bool IsOpen { get; private set; } = true;

    /// <summary>Where its role has gone.</summary>
    public (long X, long Y) At = (World.StartX, World.StartY);

    /// <summary>Whether the server has closed the connection, perhaps before it said anything.</summary>
    public static bool IsEnd(Exception e) =>
        e is SocketException or IndexOutOfRangeException or FormatException or InvalidOperationException;

    /// <summary>Shows its password, and doesn't go on to prove that it has heard the answer.</summary>
    public async Task<string[]> Knock(int port, string account, string password)
    {
        await _socket.ConnectAsync(IPAddress.Loopback, port).ConfigureAwait(false);
        await Send(Encoding.ASCII.GetBytes($"{Text("1")}|{Text(account)}|{Text(password)}|{Text(Server.Accounts.Node)}|{Text("")}"))
            .ConfigureAwait(false);
        return (await ReadLine().ConfigureAwait(false)).Split('|');
    }

    public async Task Enter(int port, string account, string password, long rid)
    {
        var token = await Knock(port, account, password).ConfigureAwait(false);
        _key = Encoding.ASCII.GetBytes(token[2]);
        var hand = $"{Text(token[0])}@{Text(Server.Accounts.Node)}#{Text(token[1])}:1";
        await Send(Encoding.ASCII.GetBytes($"{Text("2")}|{hand}:{Convert.ToBase64String(Crypt.hmac64(Crypt.hashkey(hand), _key))}"))
            .ConfigureAwait(false);
        if (await ReadLine().ConfigureAwait(false) != "200 OK")
            throw new InvalidOperationException($"{account} is not let in");
        await Send(new Role_RoleLogin.request { loginRid = rid }, asks: true).ConfigureAwait(false);
    }

    public Task Send(SprotoTypeBase message, bool asks = false) => Send(Seal(_end.Encode(message, asks ? _session++ : null)));

    /// <summary>A message that is packed already, and whose end comes later.</summary>
    public async Task SendSlowly(byte[] packed, TimeSpan pause)
    {
        var frame = Frame.Pack(Seal(packed), ++_frames)!;
        await _socket.SendAsync(frame.AsMemory(0, frame.Length / 2)).ConfigureAwait(false);
        if (pause > TimeSpan.Zero)
            await Task.Delay(pause).ConfigureAwait(false);
        await _socket.SendAsync(frame.AsMemory(frame.Length / 2)).ConfigureAwait(false);
    }

    private byte[] Seal(byte[] packed) =>
        Crypt.desencode(_key, _end.Encode(new GateMessage.request { content = [new() { networkMessage = packed }] }, null));

    public Task Beat()
    {
        if (Interlocked.CompareExchange(ref _asked, Stopwatch.GetTimestamp(), 0) != 0)
            return Task.CompletedTask;
        return Send(new System_Heart.request { clientTime = 1 }, asks: true);
    }

    /// <summary>Until the connection ends. Whoever listens hears the answers to its signs of life.</summary>
    public async Task Hear(bool listens)
    {
        var (block, buffer) = (new byte[listens ? 65536 : 8192], new FrameBuffer());
        try
        {
            while (await _socket.ReceiveAsync(block).ConfigureAwait(false) is > 0 and var count)
            {
                if (!listens)
                    continue;
                buffer.Append(block.AsSpan(0, count));
                while (buffer.Take() is { } frame)
                    Open(frame);
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // The measurement is over, or the server has dropped this one.
        }

        IsOpen = false;
    }

    public void Dispose() => _socket.Dispose();

    private void Open(byte[] frame)
    {
        if (_end.Decode(Crypt.desdecode(_key, frame.AsSpan(0, frame.Length - 4))).Message
            is not GateMessage.request { content: { } content })
            return;
        foreach (var entry in content)
        {
            if (_end.Decode(entry.networkMessage).Message is System_Heart.response)
                Hearts.Add(Stopwatch.GetElapsedTime(Interlocked.Exchange(ref _asked, 0)).TotalMilliseconds);
        }
    }

    private async Task Send(byte[] body) =>
        await _socket.SendAsync(Frame.Pack(body, ++_frames > 1 ? _frames : null)!).ConfigureAwait(false);

    private async Task<string> ReadLine()
    {
        var (line, one) = (new List<byte>(), new byte[1]);
        while (await _socket.ReceiveAsync(one).ConfigureAwait(false) == 1 && one[0] != '\n')
            line.Add(one[0]);
        return Encoding.UTF8.GetString(Convert.FromBase64String(Encoding.ASCII.GetString([.. line])));
    }

    private static string Text(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
}
