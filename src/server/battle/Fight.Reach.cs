namespace Server;

// Whom a skill reaches: one whom its row allows, and those beside him.
internal sealed partial class Fight
{
    /// <summary>From this count on a skill reaches a whole side, and not only those next to its target.</summary>
    private const int WholeSide = 9;

    private const int RowSize = 5;

    /// <summary>The one who was chosen, if he may be; else whoever needs it most, or any enemy.</summary>
    private List<Fighter> Reached(Fighter actor, Magic magic, long place)
    {
        var allowed = _fighters.Where(f => !f.IsGone && f.IsUp != magic.Revives && IsAimedAt((BattleTarget)magic.Kind.target, actor, f)
            && !Leaves(actor, f)).ToList();
        var first = allowed.Find(f => f.Place == place)
            ?? (magic.Helps ? allowed.Where(f => f.IsBelow == actor.IsBelow).MinBy(f => PartLeft(f, magic))
                : AnyToHurt(allowed.Where(f => f.IsBelow != actor.IsBelow).ToList()));
        return first == null ? [] : [first, .. Beside(first, magic.Row).Where(f => !Leaves(actor, f))];
    }

    /// <summary>How much he still has of what a skill restores, from nothing to 1. Pets need no mana, nobody a second blessing.</summary>
    private static double PartLeft(Fighter f, Magic magic) =>
        !magic.Feeds && f.States.ContainsKey(magic.Work.state) ? 1
        : !magic.RestoresMana ? (double)f.Attr.hp / f.Attr.hpMax
        : f.Attr.roleType == (long)RoleType.PET ? 1 : (double)f.Attr.mp / f.Attr.mpMax;

    /// <summary>Nobody strikes at stone as long as there is somebody else.</summary>
    private Fighter? AnyToHurt(List<Fighter> enemies) => Any(enemies.Where(f => !Has(f, Effect.IsStone))) ?? Any(enemies);

    private static bool IsAimedAt(BattleTarget rule, Fighter actor, Fighter other)
    {
        var (isFriend, isPet) = (other.IsBelow == actor.IsBelow, other.Attr.roleType == (long)RoleType.PET);
        return rule switch
        {
            BattleTarget.ONLY_SELF => other == actor,
            BattleTarget.ONLY_SELF_LIVE_PET or BattleTarget.ONLY_SELF_FOR_PET => isPet && other.Player == actor.Player,
            BattleTarget.WITHOUT_SELF or BattleTarget.WITHOUT_SELF_LIVE => isFriend && other != actor,
            BattleTarget.ANY_SELF or BattleTarget.ANY_SELF_LIVE or BattleTarget.ANY_SELF_DIE or BattleTarget.SELF_ONE_ROW => isFriend,
            BattleTarget.ANY_SELF_PET or BattleTarget.ANY_SELF_DIE_PET => isFriend && isPet,
            BattleTarget.ANY_ENEMY_PET or BattleTarget.ANY_ENEMY_LIVE_PET or BattleTarget.ANY_ENEMY_DIE_PET => !isFriend && isPet,
            BattleTarget.ANY_LIVE => true,
            BattleTarget.ANY_LIVE_NOT_SELF => other != actor,
            _ => !isFriend,
        };
    }

    /// <summary>Whom a skill reaches besides its target, as clients frame them.</summary>
    private IEnumerable<Fighter> Beside(Fighter one, SkillBattleDefine row)
    {
        var fellows = _fighters.Where(f => f != one && !f.IsGone && f.IsUp == one.IsUp && f.IsBelow == one.IsBelow);
        var sameRow = fellows.Where(f => f.Place / RowSize == one.Place / RowSize).OrderBy(f => Rules.Targets.Away(one.Place, f.Place));
        return (BattleTarget)row.targetEx switch
        {
            BattleTarget.EMEMY_ONE_ROW => sameRow,
            BattleTarget.ENEMY_BEHIND_BACK => fellows.Where(f => f.Place == one.Place - RowSize),
            BattleTarget.ENEMY_LEFT_RIGHT => fellows.Where(f => Math.Abs(f.Place - (one.Place - RowSize)) <= 1),
            _ => (row.targetExNum + 1 >= WholeSide ? fellows : sameRow).Take(row.targetExNum),
        };
    }
}
