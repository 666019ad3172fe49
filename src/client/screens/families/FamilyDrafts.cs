namespace Client;

/// <summary>What a role has begun to write and paint for its family, which outlasts windows that a battle closes.</summary>
public sealed class FamilyDrafts : MultiSingleton
{
    /// <summary>For a family still to be founded.</summary>
    public string Name = "", Tenet = "", Badge = "";
    public int Side;

    /// <summary>For the one that there is; none where nothing has been changed.</summary>
    public string? Manifesto, Painted;

    public static FamilyDrafts Of(long rid) => MultiDataMgr<FamilyDrafts>.GetEx(rid);

    public void ForgetFounding()
    {
        Name = Tenet = Badge = "";
        Side = 0;
    }
}
