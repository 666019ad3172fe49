namespace Client;

/// <summary>Who sits at a card table besides the player.</summary>
public static class TableGuests
{
    private const int Faces = 12;

    /// <summary>No two look the same, and nobody looks like the player.</summary>
    public static List<(int Head, string Name)> Invite(int number, long own) =>
        [.. Enumerable.Range(1, Faces).Where(head => head != own && head != Characters.HeadOf(own))
            .OrderBy(_ => Rng.Float(0, 1)).Take(number).Select(head => (head, StringUtil.RandomName()))];
}
