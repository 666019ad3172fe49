namespace SprotoType;

/// <summary>The four stages of the duels of the peak, numbered from 1: their pairings, and what a role has guessed about them.</summary>
public static class PeakDuels
{
    public const int Final = 4;

    /// <summary>The letters of those who may meet there. The last pairings are the final and the fight for the third place.</summary>
    public static readonly IReadOnlyList<string[]> Groups =
        [["A", "B", "C", "D", "E", "F", "G", "H"], ["AC", "BD", "EG", "FH"], ["ACEG", "BDFH"], ["Guan", "Ji"]];

    public static List<peakPKGroupInfo> PairsOf(this PeakPK_GetPeakPKData.response data, long stage) =>
        (stage switch { 1 => data.peakGroup1, 2 => data.peakGroup2, 3 => data.peakGroup3, Final => data.peakGroup4, _ => null }).OrEmpty();

    /// <summary>A guess that names nobody stands for none.</summary>
    public static List<peakPKJCInfo> GuessesOf(this RoleAttr role, long stage) =>
        (stage switch
        {
            1 => role.peakPKJCGroup1List,
            2 => role.peakPKJCGroup2List,
            3 => role.peakPKJCGroup3List,
            Final => role.peakPKJCGroup4List,
            _ => null,
        })
            .OrEmpty().FindAll(guess => guess.jcPlayerRid > 0);

    public static int CountRight(IEnumerable<peakPKGroupInfo> pairs, List<peakPKJCInfo> guesses) =>
        pairs.Count(pair => guesses.Exists(guess => guess.jcPlayerRid == pair.winRID));
}
