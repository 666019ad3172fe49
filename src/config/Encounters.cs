namespace Data;

public partial class EncountDefine
{
    /// <summary>Who is met there, each group with its weight.</summary>
    public IEnumerable<(long Group, int Weight)> Groups =>
        new (long Group, int Weight)[]
        {
            (group1, groupRate1), (group2, groupRate2), (group3, groupRate3), (group4, groupRate4), (group5, groupRate5),
            (group6, groupRate6), (group7, groupRate7), (group8, groupRate8), (group9, groupRate9), (group10, groupRate10),
        }.Where(group => group.Group > 0);
}

public partial class GroupDefine
{
    /// <summary>Its pets, each with its weight. Those of one column share theirs.</summary>
    public IEnumerable<(long Kind, double Weight)> Pets =>
        new (List<long> Kinds, int Weight)[]
        {
            (petId1, rate1), (petId2, rate2), (petId3, rate3), (petId4, rate4), (petId5, rate5),
            (petId6, rate6), (petId7, rate7), (petId8, rate8), (petId9, rate9), (petId10, rate10),
        }.SelectMany(column => column.Kinds.Select(kind => (kind, (double)column.Weight / column.Kinds.Count)));
}

public partial class Configs
{
    private static readonly WildPlaceDefine _anywhere = new();

    /// <summary>Which kinds are met in which areas.</summary>
    public IEnumerable<(long Kind, EncountDefine Area)> Homes =>
        from area in Encount
        from met in area.Groups
        from pet in GetGroupByID((int)met.Group)?.Pets ?? []
        select (pet.Kind, area);

    /// <summary>Where wild pets jump out of the grass; null in towns and the like.</summary>
    public EncountDefine? AreaAt(long map, long x, long y)
    {
        (map, x, y) = InTheOpen(map, x, y);
        return Encount.Find(e => e.mapId == map && x >= e.beginX && x <= e.endX && y >= e.beginY && y <= e.endY);
    }

    /// <summary>The same place, or the door of a cave that has a map of its own. Who lives there, what the way costs and whatever else
    /// goes by the land is as at that door.</summary>
    public (long Map, long X, long Y) InTheOpen(long map, long x = 0, long y = 0)
    {
        var door = Dungeo.Find(cave => cave.leavePosition is { mapID: > 0 } && cave.mapsID.Contains((int)map))?.leavePosition;
        return door == null || door.mapID == map ? (map, x, y) : (door.mapID, (long)door.X, (long)door.Y);
    }

    public bool IsCave(long map) => InTheOpen(map).Map != map;

    /// <summary>Of which levels the wild pets of an area are.</summary>
    public WildPlaceDefine PlaceOf(EncountDefine? area) => GetWildPlaceByID(area?.ID ?? 0) ?? _anywhere;

    /// <summary>From which level on a map can be visited: that of the youngest pets that live there.</summary>
    public long LevelOf(long map) => Encount.Where(area => area.mapId == map).Select(area => PlaceOf(area).levelMin).DefaultIfEmpty().Min();

    /// <summary>The furthest land that a role of such a level is up to: nowhere else does it learn more in battles.</summary>
    public int LandFor(long level) =>
        Encount.Where(area => PlaceOf(area).levelMin <= level).MaxBy(area => PlaceOf(area).levelMin)?.mapId ?? 0;
}
