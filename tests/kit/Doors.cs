using System.Net.Sockets;
using Server;

namespace Tests;

/// <summary>For servers that go away and come back to where they were. What a system gives to whoever asks for any port may be taken
/// by then.</summary>
public static class Doors
{
    private const int First = 20_000, Last = 32_000;

    public static LoopbackServer Open(World world, string? files = null)
    {
        while (true)
        {
            try
            {
                return new(world, files, Any(), Any(), Any());
            }
            catch (SocketException)
            {
                // One of them is in use.
            }
        }
    }

    private static int Any() => Random.Shared.Next(First, Last);
}
