namespace Data;

public partial class itemMakeForNewInfo
{
    /// <summary>Whether a piece of equipment is good enough.</summary>
    public bool IsMetBy(long life, long attack, long defence, long agility) => Lacking(life, attack, defence, agility) == null;

    /// <summary>The first value that is too low, by the numbers of refining: 0 attack, 1 defence, 2 agility, 3 life.</summary>
    public (int Value, int Least)? Lacking(long life, long attack, long defence, long agility) =>
        life < hpNeed ? (3, hpNeed) : attack < gjNeed ? (0, gjNeed) : defence < fyNeed ? (1, fyNeed)
            : agility < mjNeed ? (2, mjNeed) : null;
}
