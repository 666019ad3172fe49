using System.ComponentModel;
using System.Diagnostics;

namespace Engine;

public static class Browser
{
    /// <summary>Takes absolute http and https addresses only; anything else gives false.</summary>
    public static bool Open(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri)
        && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps)
        && Runtime.Current.Backend.Open(uri);

    /// <summary>The desktop's own opener gets the address as one argument, never through a command line.</summary>
    internal static bool Launch(Uri address)
    {
        var start = OperatingSystem.IsWindows()
            ? new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true }
            : new ProcessStartInfo(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [address.AbsoluteUri]);
        try
        {
            using var opener = Process.Start(start);
            return true;
        }
        catch (Win32Exception e)
        {
            Log.Error($"the browser did not open: {e.Message}");
            return false;
        }
    }
}
