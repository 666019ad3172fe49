using Server;

namespace Tests;

/// <summary>Worlds whose dice always fall the same, and which throw what they stumble over.</summary>
public static class Worlds
{
    /// <summary>Each run begins on a Monday morning in the town, as many things have their hours there. No war is near.</summary>
    private static readonly TimeSpan _shift = ToMonday(DateTimeOffset.UtcNow.ToOffset(TimeSpan.FromHours(8)));

    public static World New() => new(seed: 1)
    {
        KeepsRequests = true,
        Stumbled = (where, e) => throw new InvalidOperationException($"{where} stumbled", e),
        Now = () => (DateTimeOffset.UtcNow + _shift).ToUnixTimeSeconds(),
    };

    /// <summary>With the tables of the sample world.</summary>
    public static World Shipped()
    {
        SampleWorld.Ship();
        var world = New();
        world.Tables = Common.m_Configs;
        return world;
    }

    private static TimeSpan ToMonday(DateTimeOffset now) =>
        TimeSpan.FromHours(10) - now.TimeOfDay - TimeSpan.FromDays(((int)now.DayOfWeek + 6) % 7);
}
