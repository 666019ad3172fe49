namespace Data;

public partial class PetAttrRandInfo
{
    /// <summary>The sums of money that this part of the price asks for: a fixed one, and one by the pet's points.</summary>
    public IEnumerable<int> SumsFor(long points)
    {
        if (currencyType == 0)
            yield break;
        if (currencyValue >= 1)
            yield return currencyValue;
        if (payValue > 0)
            yield return (int)MathF.Ceiling(payValue * points);
    }
}

public partial class PetAttrRandDefine
{
    /// <summary>Pets draw once they have grown up, and only in those lives that have ranges.</summary>
    public bool IsOpenFor(ConfigDefine settings, long rebirths, long level) =>
        level >= settings.HighestPetLevel(rebirths) && (rebirths > 2 || RangesFor(rebirths) is [{ Length: > 0 }, ..]);

    /// <summary>Life, attack, defence and agility as "from-to", by the rebirths of a pet.</summary>
    public List<string> RangesFor(long rebirths) =>
        (rebirths switch { 0 => randInfo0, 1 => randInfo1, _ => randInfo2 }) is { } info ? [info.hp, info.gj, info.fy, info.mj] : [];
}
