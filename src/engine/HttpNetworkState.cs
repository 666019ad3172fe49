/*
 * Downloads run as Pending objects: a task waits for Done, then reads Ok, Status and Error to
 * learn how it went, while the options carry callbacks for the time in between.
 */
namespace Engine;

public enum HttpState { Waiting, Running, Finished, Failed, Aborted, ConnectTimedOut, TimedOut }
public sealed class HttpOptions
{
    /// <summary>
    /// With these defaults a slow transfer may run for ten minutes as long as no gap in the data
    /// reaches 60 seconds; only a Limit above 0 bounds the whole.
    /// </summary>
    public float ConnectTimeout = 20, Timeout = 60, Limit;                 // seconds to connect, without data, in all (0 = none)
    public string? File;                                                   // the body goes there instead of into memory
    public Action<long>? Length; public Func<ReadOnlyMemory<byte>, bool>? Block; public Action? Complete;
    /// <summary>
    /// Test the total for -1 before dividing by it.
    /// </summary>
    public Action<long, long>? Progress;                                   // received, total (-1 unknown)
}
public sealed class HttpGet : Pending
{
    public static extern HttpGet Start(string address, HttpOptions? options = null);
    public extern HttpState State { get; }
    public extern int Status { get; }
    public extern bool Ok { get; }
    public extern string Error { get; }
    public extern byte[] Body { get; }
    public extern string Text { get; }
    public extern void Abort();
}
public sealed class Ping : Pending { public static extern Ping Start(string host); public extern int Milliseconds { get; } }
public enum Reach { None, Carrier, Local }
public static class Network { public static extern Reach Reach { get; } }
