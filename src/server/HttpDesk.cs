/*
 * Serves one GET request on a socket and then lets the connection go. Serve reads the head, waits
 * for the guest's turn in case a password is to be tried, and then asks in order: the accounts,
 * the pages that PageOf finds, and the files of the folder. The first that has something answers;
 * if none has, it is a 404. Reply writes them all, with a length known beforehand.
 */
using System.Net.Sockets;
using System.Text;
using System.Text.RegularExpressions;

namespace Server;

/// <summary>Answers GET requests: the operations of accounts, and the files of one folder.</summary>
internal sealed partial class HttpDesk(World world, string? files, double patience)
{
    private const int LongestHead = 16 * 1024;

    public async Task Serve(Socket socket, Guest guest, CancellationToken stop)
    {
        using var wire = new Wire(socket, stop);
        wire.Expect(patience);
        var request = await wire.ReadLine(LongestHead).ConfigureAwait(false);
        var isSimplified = false;
        // The whole head is bounded, not only its lines: somebody might go on for ever.
        for (var left = LongestHead; left > 0 && await wire.ReadLine(left).ConfigureAwait(false) is { } line && line.Trim().Length > 0;)
        {
            isSimplified |= ReadsSimplified().IsMatch(line);
            // One more for the end of the line: a line of 99 characters takes 100 of the 16384.
            // Once nothing is left, reading stops and the request is answered with what was read
            // so far.
            left -= line.Length + 1;
        }

        // A connection that ends before its first line gives null, which fails the pattern too.
        // The host is only there to make an absolute address that Uri can parse.
        if (request?.Split(' ') is not ["GET", var target, ..] || !Uri.TryCreate("http://server" + target, UriKind.Absolute, out var uri))
        {
            await Reply(wire, "400 Bad Request", null, 0).ConfigureAwait(false);
            return;
        }

        var (name, query) = (Uri.UnescapeDataString(uri.AbsolutePath[1..]), Query(uri.Query));
        // Waited for before going to the desk, so that whoever waits to guess holds none of its
        // few places.
        await guest.Turn(world.Accounts.WhoseIn(query), wire.End).ConfigureAwait(false);
        var answer = await guest.AtDesk(() => world.Accounts.Answer(name, query, guest) ?? PageOf(name, query), wire.End)
            .ConfigureAwait(false);
        if (answer != null)
        {
            // The length sent has to be that of the encoded bytes, as a Chinese character takes
            // three of them in UTF-8.
            var bytes = Encoding.UTF8.GetBytes(BothScripts.Pick(answer, () => isSimplified));
            await Reply(wire, "200 OK", new MemoryStream(bytes), bytes.Length).ConfigureAwait(false);
        }
        else if (FindFile(name) is { } path)
        {
            await using var file = File.OpenRead(path);
            await Reply(wire, "200 OK", file, file.Length).ConfigureAwait(false);
        }
        else
        {
            await Reply(wire, "404 Not Found", null, 0).ConfigureAwait(false);
        }
    }

    private string? PageOf(string name, Dictionary<string, string> query)
    {
        // The pages read the world, which Lane changes under this same lock.
        lock (world)
            return world.Recordings.Video(name) ?? world.Letters.Record(name) ?? world.Payments.PayPage(name, query)
                ?? Website.Of(name, world);
    }

    /// <summary>A browser that asks for Simplified Chinese before any other.</summary>
    [GeneratedRegex("^Accept-Language: *zh-(CN|SG|Hans)", RegexOptions.IgnoreCase)]
    private static partial Regex ReadsSimplified();

    private async Task Reply(Wire wire, string status, Stream? body, long length)
    {
        await wire.Write(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {length}\r\nConnection: close\r\n\r\n"))
            .ConfigureAwait(false);
        var block = new byte[64 * 1024];
        while (body != null && await body.ReadAsync(block).ConfigureAwait(false) is > 0 and var count)
        {
            // Patience starts anew with each block, so a long file isn't measured as a whole.
            wire.Expect(patience);
            await wire.Write(block.AsMemory(0, count)).ConfigureAwait(false);
        }
    }

    private static Dictionary<string, string> Query(string query)
    {
        var values = new Dictionary<string, string>();
        foreach (var pair in query.TrimStart('?').Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var at = pair.IndexOf('=');
            // Split before unescaping, so an escaped & or = stays within its value. From
            // "?a=1&b=&=x&c" come a = "1" and b = ""; "=x" and "c" are left out. Of equal names
            // the last one counts.
            if (at > 0)
                values[Uri.UnescapeDataString(pair[..at])] = Uri.UnescapeDataString(pair[(at + 1)..]);
        }

        return values;
    }

    /// <summary>None for a name that leads out of the folder.</summary>
    private string? FindFile(string name)
    {
        if (files == null || name.Contains('\0'))
            return null;
        // With the separator at its end, a neighbour such as "web2" doesn't pass for the folder
        // "web". GetFullPath resolves any ".." before the two are compared.
        var root = Path.GetFullPath(files) + Path.DirectorySeparatorChar;
        var path = Path.GetFullPath(Path.Combine(root, name));
        return path.StartsWith(root, StringComparison.Ordinal) && File.Exists(path) ? path : null;
    }
}
