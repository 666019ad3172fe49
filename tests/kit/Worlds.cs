using Server;

namespace Tests;

/// <summary>Worlds whose dice always fall the same, and which throw what they stumble over.</summary>
public static class Worlds
{
    public static World New() =>
        new(seed: 1) { KeepsRequests = true, Stumbled = (where, e) => throw new InvalidOperationException($"{where} stumbled", e) };

    /// <summary>With the tables of the sample world.</summary>
    public static World Shipped()
    {
        SampleWorld.Ship();
        var world = New();
        world.Tables = Common.m_Configs;
        return world;
    }
}
