namespace Data;

// Which pieces of equipment can be refined into another, and with what luck: for the window that tells it and the server that does it.
public partial class NewItemMakeDefine
{
    /// <summary>The first value that is too low for an item: 0 attack, 1 defence, 2 agility, 3 life, 4 holes for gems.</summary>
    public (int Value, int Least)? Lacking(long item, params long[] values)
    {
        var least = aList.Contains(item) ? aListInfo : bList.Contains(item) ? bListInfo : cList.Contains(item) ? cListInfo : null;
        int[] needs = [least?.gong ?? 0, least?.fang ?? 0, least?.min ?? 0, least?.xue ?? 0, needInslayNum];
        for (var i = 0; i < needs.Length; i++)
        {
            if (needs[i] > values[i])
                return (i, needs[i]);
        }

        return null;
    }

    /// <summary>Percent. Of several lists that hold the second item the last counts.</summary>
    public int Chance(long second, long stones)
    {
        List<long>[] lists = [aList, bList, cList];
        var grade = Array.FindLastIndex(lists, list => list.Contains(second));
        return grade < 0 ? 0 : (int)Math.Min(getRate.ElementAtOrDefault(grade) + stones * (luckStone?.addRate ?? 0), 100);
    }

    /// <summary>How many raise the chance. Any more would be lost for nothing.</summary>
    public int MostStones(long second) =>
        luckStone is { addRate: > 0 and var rate } ? (int)((100 - Chance(second, 0) + rate - 1) / rate) : 0;
}
