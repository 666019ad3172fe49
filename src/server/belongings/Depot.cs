using System.Text.Json.Serialization;

namespace Server;

/// <summary>Pages of places, counted through from 1, for things and pets that are not carried.</summary>
public sealed class Depot
{
    public const int PageSize = 20;

    /// <summary>How many pages have been bought, where all roles of an account share them.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long ItemPages { get; set; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long PetPages { get; set; }

    public Dictionary<long, ItemInfo> Items { get; set; } = [];
    public Dictionary<long, PetInfo> Pets { get; set; } = [];

    public static Dictionary<long, T> Page<T>(Dictionary<long, T> places, long page) =>
        places.Where(place => PageOf(place.Key) == page).OrderBy(place => place.Key).ToDictionary();

    public static long PageOf(long place) => (place - 1) / PageSize + 1;

    /// <summary>The place on its page.</summary>
    public static long OnPage(long place) => (place - 1) % PageSize + 1;

    public static long At(long page, long place) => (page - 1) * PageSize + place;

    /// <summary>The first free place from a page on, or on that page alone; 0 when all are taken.</summary>
    public static long Free<T>(Dictionary<long, T> places, long first, long last)
    {
        for (var place = At(Math.Max(1, first), 1); place <= last * PageSize; place++)
        {
            if (!places.ContainsKey(place))
                return place;
        }

        return 0;
    }
}
