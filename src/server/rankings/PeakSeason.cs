namespace Server;

/// <summary>One contest of the peak, from the draw to the final.</summary>
public sealed class PeakSeason
{
    /// <summary>Guesses are taken until then. After the final, the next season begins then.</summary>
    public long Until { get; set; }

    /// <summary>Those who fight, the best of the preliminaries first.</summary>
    public List<peakPKUserInfo> Ranking { get; set; } = [];

    /// <summary>Of all stages so far.</summary>
    public List<peakPKGroupInfo> Pairs { get; set; } = [];

    internal long Stage => Pairs[^1].stage;
    internal List<peakPKGroupInfo> Undecided => Pairs.FindAll(pair => pair.winRID == 0);
    internal List<peakPKGroupInfo> PairsOf(long stage) => Pairs.FindAll(pair => pair.stage == stage);
    internal peakPKUserInfo Of(long rid) => Ranking.Find(fighter => fighter.rid == rid)!;
}
