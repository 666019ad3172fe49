/*
 * Decides whether a fighter may use a skill at this moment. Both public methods rely on Judge,
 * which returns the verdict, a text and the number of uses left; one shows the text, the other
 * drops it. Judge reads the battle's state and the skill tables, and gets the cost check from
 * MissingFor and the remaining uses from UsesLeft.
 */
namespace Client;

public partial class NetDataManager
{
    private const int Silenced = 2003, Duel = 3;

    /// <summary>Whether a fighter may use a skill now. What forbids it is told, and how often it may still be used.</summary>
    public bool IsSkillCanLaunch(long skillId, long skillLev, long rid, long battleNo, RoleType roleType)
    {
        var (isReady, told, left) = Judge(skillId, skillLev, battleNo, roleType);
        // A text can come with a yes as well: a skill with a limit reports its remaining uses.
        // Zero means that there is nothing to tell.
        if (told != 0)
            Tip(told, left);
        return isReady;
    }

    /// <summary>The same without a word.</summary>
    public static bool IsSkillReady(SkillInfo skill, long battleNo, RoleType roleType) =>
        Judge(skill.skillId, skill.skillLevel, battleNo, roleType).IsReady;

    private static (bool IsReady, TextId Told, long Left) Judge(long skillId, long skillLev, long battleNo, RoleType roleType)
    {
        // These two ids pass before any other check, even if the place has no fighter.
        if (skillId is 8000 or 9000)
            return (true, 0, 0);
        var (battle, rows) = (BattleScene.Instance, Common.m_Configs);
        // Both the figure and the fighter's data are needed; without either the answer is a silent
        // no.
        if (!battle.m_battleRoleGo.TryGetValue(battleNo, out var go) || !battle.m_roleInfos.TryGetValue(battleNo, out var fighter))
            return (false, 0, 0);
        if (go.Get<RoleBattleEvent>()?.CheckHasStatus(Silenced) == true)
            return (false, TextId.StatusForbidsSkill, 0);
        // The battle row's key joins skill and level: skill 1203 at level 4 reads row 1203004.
        if (rows.GetSkillByID(skillId) is not { } skill || rows.GetSkillBattleByID(skillId * 1000 + skillLev) is not { } row)
            return (false, 0, 0);

        var isRole = roleType == RoleType.ROLE;
        // Ban types 1 and 2 depend on the kind of battle alone, so no limit is counted for them.
        var (isDuel, left) = (battle.battleType == Duel, row.banType is 1 or 2 ? null : UsesLeft(row, fighter, battle.m_battleMap));
        // The first fault found is the one told: cost, then kind of battle, then weapon. Type 1
        // skills are refused with a remote weapon, type 2 skills without one.
        var fault = MissingFor(row, fighter.roleAttr, isRole)
            ?? (row.banType == 2 && !isDuel ? TextId.SkillOnlyInSparring
                : row.banType == 1 && isDuel ? TextId.SkillNotInThisBattle
                : isRole && skill.skillTypeEx == (fighter.roleAttr.isRemoteWeapon ? 1 : 2) ? TextId.WeaponLacksSkill : 0);
        // Ban type 3 refuses without a text, unless a fault came first. With 0 uses left the skill
        // is refused, and the count is still told.
        return fault != 0 ? (false, fault, 0)
            : row.banType == 3 ? (false, 0, 0)
            : left is { } uses ? (uses > 0, TextId.UsesLeft, uses) : (true, 0, 0);
    }

    /// <summary>Skills cost a number or a share in thousandths. Pets pay no mana.</summary>
    private static TextId? MissingFor(SkillBattleDefine row, RoleAttr fighter, bool paysMana)
    {
        // Shares are compared by multiplying, which avoids rounding: a cost of 50 with 2000 hpMax
        // needs 100 hp, as 50 * 2000 equals 100 * 1000. A row without a cost counts as 0.
        long cost = row.costNum?.max ?? 0;
        return row.costRule switch
        {
            101 when fighter.hp < cost => TextId.LifeTooLowForSkill,
            102 when cost * fighter.hpMax > fighter.hp * 1000 => TextId.LifeTooLowForSkill,
            201 when paysMana && fighter.mp < cost => TextId.ManaTooLowForSkill,
            202 when paysMana && cost * fighter.mpMax > fighter.mp * 1000 => TextId.ManaTooLowForSkill,
            _ => null,
        };
    }

    /// <summary>None for skills without a limit. That of the map goes before the general one.</summary>
    private static long? UsesLeft(SkillBattleDefine row, Role fighter, int map)
    {
        // An entry for this map counts only with at least one use; otherwise the entry without a
        // map applies, and after that limitTime.
        var limit = row.useLimitTimes.Find(l => l.para1 >= 1 && l.para1 == map) is { para2: >= 1 } here ? here
            : row.useLimitTimes.Find(l => l is { para1: <= 0, para2: >= 1 });
        var most = limit?.para2 ?? (row.limitTime is { num: >= 1 and var general } ? general : null);
        // Without any limit, most is null and so is the difference. With a limit of 3 and one
        // recorded use, 2 remain; no record counts as 0 uses.
        return most - (fighter.skillRoleUseTimesInfo?.Find(used => used.skillBattleId == row.ID)?.times ?? 0);
    }
}
