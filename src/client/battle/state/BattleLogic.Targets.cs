/*
 * Translates a skill's target rule into places, seen from the fighter who acts.
 * GetBattleNosByTargetType splits the field into the fighter's own side and the other one, then
 * filters them with the small tests at the end. Those tests read the current fighters, so a list
 * is valid only for the moment at which it was made.
 */
namespace Client;

// Whom a skill may hit.
public partial class BattleLogic
{
    private const int ScannedPlaces = 19;

    /// <summary>These hit fighters beside the chosen one, who get a mark too.</summary>
    public readonly List<int> speceilSkillTarget =
        [(int)BattleTarget.EMEMY_ONE_ROW, (int)BattleTarget.ENEMY_BEHIND_BACK, (int)BattleTarget.ENEMY_LEFT_RIGHT];

    /// <summary>The places a target rule allows, or nothing for a rule without a list.</summary>
    public List<int>? GetBattleNosByTargetType(long position, int targetType)
    {
        // Own is the first place of the fighter's side, 0 or 20, and 20 minus it is the first of
        // the other: for place 23 these are 20 and 0.
        var own = ThisSide(position) == BattleSide.SIDE_DOWN ? 0 : BattleNum.SIDE_MAX;
        var (mine, theirs) = (Scanned(own), Scanned(BattleNum.SIDE_MAX - own));
        var all = Enumerable.Range(0, BattleNum.MAX - 1);
        // Rules for the dead also need IsHere or IsPet, because Lives is false for an empty place
        // too. ONLY_SELF returns the place without looking whether anybody stands there.
        var found = (BattleTarget)targetType switch
        {
            BattleTarget.ANY_ENEMY => theirs.Where(IsHere),
            BattleTarget.ANY_ENEMY_LIVE => theirs.Where(Lives),
            BattleTarget.ANY_SELF => mine.Where(IsHere),
            BattleTarget.ONLY_SELF => [(int)position],
            BattleTarget.WITHOUT_SELF => mine.Where(p => IsHere(p) && p != position),
            BattleTarget.ANY_SELF_LIVE => mine.Where(Lives),
            BattleTarget.ANY_SELF_DIE => mine.Where(p => IsHere(p) && !Lives(p)),
            BattleTarget.WITHOUT_SELF_LIVE => mine.Where(p => Lives(p) && p != position),
            BattleTarget.ANY_LIVE => all.Where(Lives),
            BattleTarget.ANY_ENEMY_LIVE_PET => theirs.Where(p => IsPet(p) && Lives(p)),
            BattleTarget.ANY_ENEMY_DIE_PET => theirs.Where(p => IsPet(p) && !Lives(p)),
            BattleTarget.ANY_LIVE_NOT_SELF => all.Where(p => Lives(p) && p != position),
            BattleTarget.ANY_SELF_DIE_PET => mine.Where(p => IsPet(p) && !Lives(p)),
            BattleTarget.ANY_SELF_PET => mine.Where(IsPet),
            BattleTarget.ANY_ENEMY_PET => theirs.Where(IsPet),
            _ => null,
        };
        // The filters run only here. Callers must tell null, a rule without a list, from an empty
        // list, a rule that nobody meets now.
        return found?.ToList();
    }

    /// <summary>Bosses and the pets of others aren't to be had.</summary>
    public IEnumerable<int> Catchable(long position) =>
        GetBattleNosByTargetType(position, (int)BattleTarget.ANY_ENEMY_LIVE)!.Where(p => Fighter(p)?.noCapture == false);

    private static IEnumerable<int> Scanned(int first) => Enumerable.Range(first, ScannedPlaces);
    private static bool IsHere(int position) => Fighter(position) != null;
    private static bool Lives(int position) => IsLive(position);
    internal static bool IsPet(int position) => Fighter(position)?.roleAttr.roleType == (long)RoleType.PET;
}
