/*
 * Speaks the gateway's protocol over a plain blocking socket. The constructor sends the account,
 * reads a token whose third part is the key, proves that it holds this key and, for a role other
 * than 0, asks to log in. After that Send wraps each message in an encrypted GateMessage, and Wait
 * unwraps what arrives into a queue. Everything runs on the caller's thread, so nothing is read
 * from the socket between calls.
 */
using System.Net.Sockets;
using System.Text;

namespace Tests;

/// <summary>Another player's client, written from the wire's side: it shares the codec and nothing else.</summary>
public sealed class Peer : IDisposable
{
    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { ReceiveTimeout = Frames.Lost };
    private readonly RpcEnd _end = new();
    private readonly FrameBuffer _received = new();
    private readonly Queue<SprotoTypeBase> _messages = [];
    private readonly byte[] _key;
    /// <summary>
    /// Frames are counted from 1 for the trailer, sessions from 0 for the requests.
    /// </summary>
    private int _frames, _session;

    /// <summary>Role 0 is none: the account comes in, and nobody plays. Something may happen before it has proved who it is.</summary>
    public Peer(int port, string account, string password, long rid, Action? meanwhile = null, string device = "")
    {
        _socket.Connect("127.0.0.1", port);
        SendFrame(Encoding.ASCII.GetBytes($"{B64("1")}|{B64(account)}|{B64(password)}|{B64("game1")}|{B64(device)}"));
        var token = ReadLine().Split('|');
        _key = Encoding.ASCII.GetBytes(token[2]);
        meanwhile?.Invoke();
        var hand = $"{B64(token[0])}@{B64("game1")}#{B64(token[1])}:1";
        SendFrame(Encoding.ASCII.GetBytes($"{B64("2")}|{hand}:{Convert.ToBase64String(Crypt.hmac64(Crypt.hashkey(hand), _key))}"));
        Assert.StartsWith("200", ReadLine());
        if (rid != 0)
            Send(new Role_RoleLogin.request { loginRid = rid }, asks: true);
    }

    public void Send(SprotoTypeBase message, bool asks = false)
    {
        // A message that asks takes one session number and its envelope the next: the first such
        // call uses 0 and 1. One that doesn't ask uses a number for the envelope only.
        var inner = _end.Encode(message, asks ? _session++ : null);
        SendFrame(Crypt.desencode(_key, _end.Encode(new GateMessage.request { content = [new() { networkMessage = inner }] }, _session++)));
    }

    /// <summary>The next message of this kind; others before it are passed over.</summary>
    public T Wait<T>(Func<T, bool>? fits = null) where T : SprotoTypeBase
    {
        while (true)
        {
            while (_messages.TryDequeue(out var message))
            {
                // Without a condition the comparison is null != false, which is true, so any
                // message of the type will do. Messages passed over are gone for later calls too.
                if (message is T wanted && fits?.Invoke(wanted) != false)
                    return wanted;
            }

            var block = new byte[4096];
            // Silence beyond the receive timeout throws here; a count of 0 means that the other
            // side has closed.
            var count = _socket.Receive(block);
            Assert.True(count > 0, $"closed before a {typeof(T)}");
            _received.Append(block.AsSpan(0, count));
            while (_received.Take() is { } frame)
            {
                // The last four bytes of a frame lie outside the encrypted part and must be cut
                // off before decoding.
                var envelope = (GateMessage.request)_end.Decode(Crypt.desdecode(_key, frame.AsSpan(0, frame.Length - 4))).Message!;
                foreach (var entry in envelope.content!)
                    _messages.Enqueue(_end.Decode(entry.networkMessage).Message!);
            }
        }
    }

    /// <summary>
    /// Waits for a byte or the end, and swallows the byte if one comes.
    /// </summary>
    public bool IsClosed() => _socket.Receive(new byte[1]) == 0;

    /// <summary>Without waiting for it.</summary>
    public bool HasEnded => _socket.Poll(0, SelectMode.SelectRead) && _socket.Available == 0;

    public void Dispose() => _socket.Dispose();

    private void SendFrame(byte[] body)
    {
        // The length is two bytes, high one first, and counts the trailer, which the first frame
        // lacks. A body of 300 bytes in the second frame gives 304, sent as 1 and 48, and ends
        // with the number 2.
        _frames++;
        byte[] trailer = _frames > 1 ? BitConverter.GetBytes(_frames) : [];
        var length = body.Length + trailer.Length;
        _socket.Send([(byte)(length >> 8), (byte)length, .. body, .. trailer]);
    }

    private string ReadLine()
    {
        var line = new List<byte>();
        var one = new byte[1];
        // Reads byte by byte so that nothing behind the line end is taken: those bytes already
        // belong to the frames that Wait reads.
        while (_socket.Receive(one) == 1 && one[0] != '\n')
            line.Add(one[0]);
        return Encoding.UTF8.GetString(Convert.FromBase64String(Encoding.ASCII.GetString([.. line])));
    }

    private static string B64(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
}
