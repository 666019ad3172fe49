namespace Rules;

/// <summary>What waits for those who have signed in on so many days.</summary>
public static class SignInChests
{
    public static readonly IReadOnlyDictionary<long, (long Item, long Number)> Gifts =
        new Dictionary<long, (long, long)> { [7] = (2012, 2), [15] = (2013, 2), [22] = (71863, 3), [30] = (2015, 1) };
}
