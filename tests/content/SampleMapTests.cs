/*
 * Walks the sample maps as a player would, and checks what grows on their grounds and which
 * weather falls on them. The walk takes arrival points from a queue, floods each map once from its
 * first arrival through Ground, and enqueues the far ends of the map's warps. Ground decodes a
 * shipped map file into a grid of free cells. Faults are gathered and asserted together at the
 * end, so one run lists them all.
 */
namespace Tests;

/// <summary>The maps of the sample world as the client reads them: whoever lives there can be reached.</summary>
public class SampleMapTests
{
    public SampleMapTests() => SampleWorld.Ship();

    [Fact]
    public void EveryWarpAndEveryPersonCanBeReachedFromTheTownsPlaza()
    {
        var tables = Common.m_Configs;
        var warps = tables.MapWarp.Where(w => !w.isNotUse).ToList();
        var faults = new List<string>();
        var seen = new Dictionary<int, HashSet<(int, int)>>();
        // Besides the plaza, each Dungeo's enterPosition is a start of its own, so these maps are
        // walked even if no warp leads there.
        var next = new Queue<(int Map, int X, int Y)>([(101, 10, 10), .. from place in tables.Dungeo
                                                                         select place.enterPosition into inside
                                                                         select (inside.mapID, (int)inside.X, (int)inside.Y)]);
        while (next.TryDequeue(out var start))
        {
            var map = new Ground(start.Map, tables);
            if (!map.IsFree(start.X, start.Y))
                faults.Add($"map {start.Map}: {start.X},{start.Y}, where one arrives, is blocked");
            // A map is flooded only once; later arrivals must lie in the region found then. A
            // second warp into map 101 that ends in a yard cut off from 10,10 is thus a fault.
            // Skipping known maps also ends the walk where warps lead in circles.
            if (seen.TryGetValue(start.Map, out var known))
            {
                if (!known.Contains((start.X, start.Y)))
                    faults.Add($"map {start.Map}: no way leads on from {start.X},{start.Y}, where one arrives");
                continue;
            }

            var reached = seen[start.Map] = map.From(start.X, start.Y);
            // Rows without a positive x are passed over, as are hidden people. Someone must stand
            // on a free cell, with that cell or one of its four neighbours reached.
            foreach (var npc in tables.Npc.Where(n => n.map == start.Map && n.visable && n.x > 0))
                if (!map.IsFree(npc.x, npc.y) || !Ground.Around(npc.x, npc.y).Any(reached.Contains))
                    faults.Add($"map {npc.map}: {npc.nameTn} ({npc.ID}) stands at {npc.x},{npc.y}, which nobody reaches");
            foreach (var warp in warps.Where(w => w.fMap == start.Map))
            {
                if (!reached.Contains((warp.fX, warp.fY)))
                    faults.Add($"map {warp.fMap}: the warp at {warp.fX},{warp.fY} can't be reached");
                // Enqueued even if the warp itself can't be reached, so that faults on the map
                // behind it are reported too.
                next.Enqueue((warp.tMap, warp.tX, warp.tY));
            }
        }

        Assert.True(faults.Count == 0, string.Join("\n", faults));
        // Without this, a walk that never left the first maps could pass.
        Assert.Superset(new HashSet<int> { 101, 102, 103 }, seen.Keys.ToHashSet());
    }

    /// <summary>Moss that reached into water would end in a straight line.</summary>
    [Fact]
    public void WhatGrowsOnAGroundEndsBeforeAnythingElse()
    {
        var folder = Path.Combine(Content.Source.Content, "maps");
        var maps = Content.MapText.ReadAll(folder, Content.Thing.Read(Path.Combine(folder, "things.txt")));
        // Only places where at least one corner's soil lies on another one are judged; plain
        // ground needs no transition.
        Assert.Empty(from map in maps
                     from x in Enumerable.Range(0, map.Width - 1)
                     from y in Enumerable.Range(0, map.Height - 1)
                     let corners = map.Corners(x, y)
                     where corners.Any(soil => Content.Tiles.Under(soil) != soil) && !Content.Tiles.Meet(corners)
                     select $"{map.Id}: {x},{y}");
    }

    /// <summary>
    /// The kinds must be listed in the order of the enum's values, since the test sorts what it
    /// finds. The comparison is exact: a listed kind that never falls within the thousand hours
    /// fails as well as an unlisted one. An empty list means that every hour is dry.
    /// </summary>
    [Theory]
    [InlineData(101,
        new[] { WeatherType.Rain, WeatherType.RainAndLightning, WeatherType.RainAndCloud, WeatherType.RainAndCloudAndLightning })]
    [InlineData(106, new[] { WeatherType.Snow, WeatherType.Sleet, WeatherType.Hail })]
    [InlineData(103, new WeatherType[0])]
    public void SnowFallsInTheHighlandAndNothingInCaves(long map, WeatherType[] falls)
    {
        const int hours = 1000;
        var days = Enumerable.Range(0, hours).Select(hour => WeatherSystem.On(map, hour * 3600L)).ToList();
        Assert.Equal(falls, days.Where(day => day != WeatherType.None).Distinct().Order());
        Assert.InRange(days.Count(day => day == WeatherType.None), hours / 2, hours);
    }

    private sealed class Ground
    {
        private readonly bool[,] _free;

        public Ground(int map, Configs tables)
        {
            var file = SampleWorld.Map(map) ?? throw new FileNotFoundException($"map {map}");
            // Numbers take two bytes with the higher one first: 1 and 44 make 256 + 44 = 300.
            int Number(int at) => file[at] << 8 | file[at + 1];
            // Width and height stand at bytes 40 and 42. From 44 on follow two layers of wide *
            // high numbers each, row by row.
            var (wide, high) = (Number(40), Number(42));
            _free = new bool[wide, high];
            // In a map 100 wide, i = 205 is the cell 5,2. A number without a row in the table
            // gives null, which isn't above 0, so the cell is blocked.
            for (var i = 0; i < wide * high; i++)
                _free[i % wide, i / wide] = tables.GetMapOffsetByID(Number(44 + 2 * i))?.walkable > 0;
            // The second layer can only block, so it must come after the first, which would
            // overwrite it. A building spreads from its cell to the right and towards smaller y:
            // with xland 2 and yland 3 at 10,20 it covers x 10 to 11 and y 18 to 20.
            for (var i = 0; i < wide * high; i++)
                if (tables.GetMapOffsetByID(Number(44 + 2 * (wide * high + i))) is { walkable: 0 } building)
                    for (var j = 0; j < building.xland * building.yland; j++)
                        _free[i % wide + j % building.xland, i / wide - j / building.xland] = false;
        }

        public static IEnumerable<(int X, int Y)> Around(int x, int y) => [(x, y), (x + 1, y), (x - 1, y), (x, y + 1), (x, y - 1)];

        /// <summary>
        /// The bounds are tested first, because Around also yields cells beyond the edge.
        /// </summary>
        public bool IsFree(int x, int y) => x >= 0 && y >= 0 && x < _free.GetLength(0) && y < _free.GetLength(1) && _free[x, y];

        /// <summary>
        /// Spreads in four directions from the start, which counts as reached even if it is
        /// blocked. Add is true only for a new cell, so each is queued once; it must stand behind
        /// IsFree, or blocked cells would be marked as reached.
        /// </summary>
        public HashSet<(int X, int Y)> From(int x, int y)
        {
            var reached = new HashSet<(int, int)> { (x, y) };
            var edge = new Queue<(int X, int Y)>(reached);
            while (edge.TryDequeue(out var at))
                foreach (var cell in Around(at.X, at.Y).Where(c => IsFree(c.X, c.Y) && reached.Add(c)))
                    edge.Enqueue(cell);
            return reached;
        }
    }
}
