namespace Data;

public partial class itemMakeForNewInfo
{
    /// <summary>Whether a piece of equipment is good enough.</summary>
    public bool IsMetBy(long life, long attack, long defence, long agility) =>
        life >= hpNeed && attack >= gjNeed && defence >= fyNeed && agility >= mjNeed;
}
