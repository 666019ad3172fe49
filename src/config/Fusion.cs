namespace Data;

/// <summary>Which kind two pets become when they are fused, by their types and elements.</summary>
public static class Fusion
{
    public const int Types = 29;

    private static readonly int[] _common = [1, 2, 5], _rare = [3, 8, 10], _noble = [0, 4, 6, 9];

    /// <summary>Rows whose order is fixed; the others go through their group in turn.</summary>
    private static readonly Dictionary<int, int[]> _fixed = new()
    {
        [0] = [1, 2, 5, 2, 5, 1, 2, 5, 1, 2, 5, 1, 2, 5, 1, 2, 5, 5, 2, 5, 1, 2, 5, 1, 2, 5, 1, 2, 5],
        [5] = [2, 1, 2, 1, 2, 2, 2, 5, 5, 1, 2, 5, 2, 1, 2, 1, 2, 5, 2, 1, 2, 1, 2, 5, 2, 5, 2, 1, 2],
        [8] = [10, 3, 10, 3, 10, 8, 10, 8, 10, 3, 10, 3, 10, 8, 10, 8, 10, 3, 10, 3, 10, 8, 10, 8, 10, 8, 10, 3, 10],
        [16] = [9, 0, 9, 0, 9, 4, 9, 4, 9, 0, 9, 0, 9, 4, 9, 4, 9, 0, 9, 0, 9, 4, 9, 4, 9, 0, 9, 4, 9],
        [28] = [6, 9, 6, 9, 6, 0, 6, 0, 6, 9, 6, 9, 6, 0, 6, 0, 6, 9, 6, 9, 6, 0, 6, 0, 6, 9, 6, 0, 6],
    };

    /// <summary>By the type of the second pet, then of the first: a row of <see cref="Kinds"/>.</summary>
    public static readonly int[][] Families =
        [.. Enumerable.Range(0, Types).Select(second => _fixed.GetValueOrDefault(second) ?? InTurn(second))];

    /// <summary>By the element of the first pet, then of the second: a column of <see cref="Kinds"/>.</summary>
    public static readonly int[][] Elements = [[0, 4, 5, 6], [7, 1, 8, 9], [10, 11, 2, 12], [13, 14, 15, 3]];

    public static readonly int[][] Kinds =
    [
        [1984, 1985, 1986, 1987, 1984, 1987, 1984, 1985, 1985, 1985, 1986, 1986, 1986, 1987, 1984, 1987],
        [1996, 1997, 1998, 1999, 1996, 1996, 1999, 1996, 1997, 1997, 1998, 1998, 1998, 1999, 1999, 1998],
        [2000, 2001, 2002, 2003, 2000, 2000, 2000, 2001, 2001, 2001, 2002, 2001, 2002, 2003, 2003, 2003],
        [2016, 2020, 2018, 2019, 2020, 2016, 2016, 2017, 2017, 2017, 2018, 2018, 2018, 2016, 2019, 2019],
        [2025, 2026, 2027, 2028, 2025, 2025, 2025, 2026, 2026, 2026, 2027, 2026, 2027, 2025, 2028, 2028],
        [2012, 2013, 2014, 2015, 2013, 2012, 2012, 2013, 2014, 2013, 2014, 2014, 2015, 2012, 2015, 2015],
        [2004, 2005, 2006, 2007, 2005, 2004, 2004, 2005, 2005, 2005, 2006, 2006, 2006, 2007, 2007, 2006],
        [1988, 1989, 1990, 1991, 1989, 1988, 1988, 1989, 1990, 1989, 1990, 1988, 1991, 1988, 1991, 1991],
        [2021, 2022, 2023, 2024, 2021, 2021, 2021, 2021, 2023, 2022, 2023, 2023, 2024, 2024, 2024, 2024],
        [1992, 1993, 1994, 1994, 1995, 1992, 1992, 1995, 1993, 1993, 1995, 1993, 1994, 1994, 1994, 1994],
        [2008, 2009, 2010, 2011, 2008, 2008, 2011, 2008, 2010, 2009, 2010, 2010, 2010, 2011, 2011, 2011],
    ];

    /// <summary>The kind that comes out; nothing for pets of types that can't be fused.
    /// Elements count from earth over water and fire to wind.</summary>
    public static int? KindOf(int mainType, int subType, int mainElement, int subElement) =>
        mainType is < 0 or >= Types || subType is < 0 or >= Types ? null
            : Kinds[Families[subType][mainType]][Elements[mainElement][subElement]];

    private static int[] InTurn(int second)
    {
        var group = second switch
        {
            <= 7 or 11 or 15 or 17 or 22 or 24 or 27 => _common,
            18 or 19 or 23 => _noble,
            _ => _rare,
        };
        return [.. Enumerable.Range(0, Types).Select(first => group[(first + second) % group.Length])];
    }
}
