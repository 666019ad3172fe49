namespace Client;

public partial class NetDataManager
{
    private const int Silenced = 2003, Duel = 3;

    /// <summary>Whether a fighter may use a skill now. What forbids it is told.</summary>
    public bool IsSkillCanLaunch(long skillId, long skillLev, long rid, long battleNo, RoleType roleType)
    {
        if (skillId is 8000 or 9000)
            return true;
        var (battle, rows) = (BattleScene.Instance, Common.m_Configs);
        if (!battle.m_battleRoleGo.TryGetValue(battleNo, out var go) || !battle.m_roleInfos.TryGetValue(battleNo, out var fighter))
            return false;
        if (go.Get<RoleBattleEvent>()?.CheckHasStatus(Silenced) == true)
            return Refuse(TextId.StatusForbidsSkill);
        if (rows?.GetSkillByID(skillId) is not { } skill || rows.GetSkillBattleByID(skillId * 1000 + skillLev) is not { } row)
            return false;

        var isRole = roleType == RoleType.ROLE;
        if (MissingFor(row, fighter.roleAttr, isRole) is { } missing)
            return Refuse(missing);
        switch (row.banType)
        {
            case 3:
                return false;
            case 2 when battle.battleType != Duel:
                return Refuse(TextId.SkillOnlyInSparring);
            case 1 when battle.battleType == Duel:
                return Refuse(TextId.SkillNotInThisBattle);
            case not (1 or 2) when UsesLeft(row, fighter, battle.m_battleMap) is { } left:
                Tip(TextId.UsesLeft, left);
                if (left <= 0)
                    return false;
                break;
        }

        return !isRole || skill.skillTypeEx != (fighter.roleAttr.isRemoteWeapon ? 1 : 2) || Refuse(TextId.WeaponLacksSkill);
    }

    private static bool Refuse(TextId text)
    {
        Tip(text);
        return false;
    }

    /// <summary>Skills cost a number or a share in thousandths. Pets pay no mana.</summary>
    private static TextId? MissingFor(SkillBattleDefine row, RoleAttr fighter, bool paysMana)
    {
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
        var limit = row.useLimitTimes.Find(l => l.para1 >= 1 && l.para1 == map) is { para2: >= 1 } here ? here
            : row.useLimitTimes.Find(l => l is { para1: <= 0, para2: >= 1 });
        var most = limit?.para2 ?? (row.limitTime is { num: >= 1 and var general } ? general : null);
        return most - (fighter.skillRoleUseTimesInfo?.Find(used => used.skillBattleId == row.ID)?.times ?? 0);
    }
}
