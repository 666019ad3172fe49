namespace Client;

/// <summary>Who sits at a card table besides the player.</summary>
internal static class TableGuests
{
    private const int Faces = 12;

    /// <summary>No two look the same.</summary>
    public static List<(int Head, string Name)> Invite(int number) =>
        [.. Enumerable.Range(1, Faces).OrderBy(_ => Rng.Float(0, 1)).Take(number).Select(head => (head, StringUtil.RandomName()))];
}
