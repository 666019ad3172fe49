using Engine;
using Rules;

namespace Play;

/// <summary>No phone network reaches the server on this machine: the codes that it sends lie here, for all windows of this user
/// that play on it.</summary>
internal sealed class PhoneCodes(string file)
{
    private const int Most = 20;

    private readonly List<string> _sent = [];

    public void Take(string phone, string code)
    {
        if (!Phones.IsMobile(phone))
            return;
        lock (_sent)
        {
            _sent.RemoveAll(line => line.StartsWith(phone + ' ', StringComparison.Ordinal));
            _sent.Add($"{phone} {code}");
            _sent.RemoveRange(0, Math.Max(0, _sent.Count - Most));
            try
            {
                Private.Write(file, string.Join('\n', _sent));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Info($"Other windows can't show the codes for logins by phone: {e.Message}");
            }
        }
    }

    public string? Find(string phone)
    {
        lock (_sent)
        {
            var lines = _sent.Count > 0 || !File.Exists(file) ? _sent : [.. File.ReadAllLines(file)];
            return lines.Find(line => line.StartsWith(phone + ' ', StringComparison.Ordinal))?.Split(' ')[1];
        }
    }
}
