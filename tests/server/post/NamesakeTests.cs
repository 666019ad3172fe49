/*
 * Gathers the names of generated travellers on each map, of kinsfolk and of the merchants in the
 * configs, and demands that no two are equal.
 */
using Server;

namespace Tests;

public sealed class NamesakeTests
{
    /// <summary>Whoever makes friends with somebody of the town meets nobody else of that name.</summary>
    [Fact]
    public void PeopleOfTheWorldHaveNamesOfTheirOwn()
    {
        SampleWorld.Ship();
        var world = Worlds.New();
        world.Tables = Common.m_Configs;
        // Map 0 goes before the configured ones; each map takes PerMap numbers in a row, counted
        // from FirstTraveller.
        var numbers = Common.m_Configs.MapName.Select(row => row.ID).Prepend(0)
            .SelectMany(map => Enumerable.Range(0, (int)People.PerMap).Select(i => People.FirstTraveller + People.PerMap * map + i))
            .Concat(Enumerable.Range(0, Families.Kinsfolk).Select(i => Families.FirstKin + i));
        var names = numbers.Select(rid => world.People.LookOf(rid)?.Name).OfType<string>()
            .Concat(Common.m_Configs.Folk.Where(someone => someone.isMerchant).Select(someone => someone.Name)).ToList();
        // Numbers without a look drop out above, and an almost empty list would have no doubles
        // either.
        Assert.True(names.Count > 150);
        Assert.Equal(names.Count, names.Distinct().Count());
    }
}
