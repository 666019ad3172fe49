namespace Data;

// Steps by which equipment is strengthened: for the window that tells their chances and the server that tries them.
public partial class itemUpInfo
{
    /// <summary>Life, attack, defence and agility against players.</summary>
    public long[] PvP => [hpPVP, gjPVP, fyPVP, mjPVP];

    /// <summary>The same against monsters.</summary>
    public long[] PvE => [hpPVE, gjPVE, fyPVE, mjPVE];
}

public partial class ItemUpDefine
{
    /// <summary>Percent of all tries that cost a level.</summary>
    public int LossChance(itemUpInfo step) =>
        downLevelInfo.Exists(down => down.upLevel == step.upLevel)
            ? (100 - step.rate) * (delInfo.Find(loss => loss.upLevel == step.upLevel)?.rate ?? 0) / 100 : 0;
}
