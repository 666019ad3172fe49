using Server;

namespace Tests;

/// <summary>Worlds whose dice always fall the same, and which throw what they stumble over.</summary>
public static class Worlds
{
    /// <summary>Each world begins on a Monday morning in the town, as many things have their hours there. No war is near.</summary>
    internal static readonly long Begin = new DateTimeOffset(2026, 6, 8, 10, 0, 0, TimeSpan.FromHours(8)).ToUnixTimeSeconds();

    /// <summary>For servers that run by the real clock.</summary>
    public static World Running()
    {
        var begun = Environment.TickCount64;
        return new(seed: 1) { KeepsRequests = true, Now = () => Begin + (Environment.TickCount64 - begun) / 1000 };
    }

    public static World New() => new(seed: 1)
    {
        KeepsRequests = true,
        Stumbled = (where, e) => throw new InvalidOperationException($"{where} stumbled", e),
        Now = () => Begin,                                                 // however long a machine takes
    };

    /// <summary>With the tables of the sample world.</summary>
    public static World Shipped()
    {
        SampleWorld.Ship();
        var world = New();
        world.Tables = Common.m_Configs;
        return world;
    }
}
