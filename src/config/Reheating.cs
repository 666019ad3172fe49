namespace Data;

// What it costs to heat a pet again, for the windows that show it and the server that takes it.
public partial class ConfigDefine
{
    /// <summary>How many of a thing several re-heatings take, of which one takes a number; pets that were often heated pay less.</summary>
    public int ReheatNeed(int times, long number, long reheated)
    {
        var batch = times switch { 10 => reHeatTenDiscount, 5 => reHeatFiveDiscount, _ => 1 };
        var reached = petReheatDiscount.Where(d => d.petNum <= reheated).ToList();
        var habit = reached.Count == 0 ? 1 : reached.Last(d => d.petNum == reached.Max(r => r.petNum)).rate / 10f;
        // As a decimal the product loses the last digits, which are not exact.
        return (int)Math.Ceiling((decimal)(batch * number * times * habit));
    }
}

public partial class Configs
{
    /// <summary>What heating a pet again takes: by its picture, or where that has no row of its own, by its stars.</summary>
    public HuiluDefine? ReheatingOf(long image, long stars)
    {
        var (own, usual) = (GetHuiluByID(image), GetHuiluByID(0));
        if (own != null || GetConfig().reHeatingItem.ElementAtOrDefault((int)Math.Max(1, stars) - 1) is not { } material)
            return own ?? usual;
        return new()
        {
            cost = (usual?.cost ?? [new() { itemId = material.itemId }]).ConvertAll(row => row.itemId > 0 ? row.Asking(material) : row),
            doubleCost = usual?.doubleCost ?? [],
            aruaList = usual?.aruaList ?? [],
        };
    }
}

public partial class huiluCost
{
    /// <summary>The same price in another thing.</summary>
    internal huiluCost Asking(itemInfo material)
    {
        var copy = (huiluCost)MemberwiseClone();
        (copy.itemId, copy.itemNum) = (material.itemId, material.itemNum);
        return copy;
    }
}

public partial class HuiluDefine
{
    /// <summary>The rows that a batch has to pay. Those that keep the aura are written for the whole batch.</summary>
    public IEnumerable<(huiluCost Row, int EachTime)> For(int times, bool keepsAura) => keepsAura
        ? doubleCost.Where(row => row.times == times).Select(row => (row, row.itemNum / times))
        : cost.Select(row => (row, row.itemNum));
}
