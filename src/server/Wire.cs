using System.Net.Sockets;
using System.Text;

namespace Server;

/// <summary>Frames and lines of one connection.</summary>
internal sealed class Wire(Socket socket, CancellationToken stop) : IDisposable
{
    private readonly CancellationTokenSource _patience = CancellationTokenSource.CreateLinkedTokenSource(stop);
    private readonly FrameBuffer _buffer = new();
    private readonly byte[] _block = new byte[4096];

    /// <summary>Ends with the patience for this client.</summary>
    public CancellationToken End => _patience.Token;

    public void Dispose() => _patience.Dispose();

    /// <summary>What is read from now on comes within so many seconds, and what is written is taken, or the connection ends.</summary>
    public void Expect(double seconds) => _patience.CancelAfter(TimeSpan.FromSeconds(seconds));

    /// <summary>None once the client has closed.</summary>
    public async Task<byte[]?> ReadFrame()
    {
        while (!_buffer.HasFrame)
        {
            var count = await socket.ReceiveAsync(_block, _patience.Token).ConfigureAwait(false);
            if (count == 0)
                return null;
            _buffer.Append(_block.AsSpan(0, count));
        }

        return _buffer.Take();
    }

    public async Task<string?> ReadLine(int longest)
    {
        var line = new byte[longest];
        for (var length = 0; length < longest; length++)
        {
            if (await socket.ReceiveAsync(line.AsMemory(length, 1), _patience.Token).ConfigureAwait(false) == 0)
                return null;
            if (line[length] == '\n')
                return Encoding.UTF8.GetString(line, 0, length);
        }

        return null;
    }

    public Task WriteLine(byte[] text) => Write(Encoding.ASCII.GetBytes(Convert.ToBase64String(text) + "\n"));

    public async Task Write(ReadOnlyMemory<byte> bytes)
    {
        while (bytes.Length > 0)
            bytes = bytes[await socket.SendAsync(bytes, _patience.Token).ConfigureAwait(false)..];
    }
}
