namespace Rules;

/// <summary>How many pieces of a kind lie on one place.</summary>
public static class Piles
{
    private const long Usual = 99;

    extension(Configs tables)
    {
        /// <summary>Of things that say nothing else, and as much as roles carry of one.</summary>
        public long LargestPile => tables.GetConfig().initWeight is > 0 and var weight ? weight : Usual;

        public long SizeOfPile(long itemId) => tables.GetItemByID(itemId)?.overlay == 0 ? 1
            : tables.GetItemOverlaySetByID(itemId) is { maxOverlay: > 0 and var most } ? most : tables.LargestPile;
    }
}
