namespace Data;

public partial class ConfigDefine
{
    /// <summary>How far a pet can rise that has been reborn so often.</summary>
    public int HighestPetLevel(long trans) => petMaxLevel.Count == 0 ? int.MaxValue
        : petMaxLevel[(int)Math.Clamp(trans, 0, petMaxLevel.Count - 1)];
}

public partial class Configs
{
    /// <summary>Nobody rises beyond it.</summary>
    public int HighestLevel => Exp.Count == 0 ? int.MaxValue : Exp.Count;

    /// <summary>In both scripts. Whoever lives for the first time knows of no other lives.</summary>
    public string LevelInWords(long rebirths, long level) =>
        rebirths > 0 ? Both(TextId.RebirthsAndLevel, rebirths, level) : Both(TextId.OfLevel, level);
}
