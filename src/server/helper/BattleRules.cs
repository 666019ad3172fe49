namespace Server;

/// <summary>What roles and their pets are told to do in battles by themselves. The role's
/// record goes out before the answer: windows read it then.</summary>
internal sealed class BattleRules(World world) : Topic(world)
{
    /// <summary>Who doesn't watch a battle can't command in it either.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Hurry(Player player, WaiGua_FastBattleHandle.request q)
    {
        var role = player.Role;
        (role.fastBattleFlg, role.isAuto) = (q.flg, q.flg ? 1 : role.isAuto);
        yield return new Role_RoleInfo.request { roleAttr = new() { rid = role.rid, fastBattleFlg = q.flg, isAuto = role.isAuto } };
        yield return new WaiGua_FastBattleHandle.response { flg = q.flg };
        if (q.flg)
            player.Fight?.CommandByItself(player);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_FastBattleSettingChange.request q) =>
        [Keep(player, q), new WaiGua_FastBattleSettingChange.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_FastBattleSettingHpChange.request q) =>
        [Keep(player, q), new WaiGua_FastBattleSettingHpChange.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_FastBattleSettingMpChange.request q) =>
        [Keep(player, q), new WaiGua_FastBattleSettingMpChange.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_FastBattleSettingMpSkillChange.request q) =>
        [Keep(player, q), new WaiGua_FastBattleSettingMpSkillChange.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_FastBattleSettingReviveSkillChange.request q) =>
        [Keep(player, q), new WaiGua_FastBattleSettingReviveSkillChange.response { isOK = true }];

    private static Role_RoleInfo.request Keep(Player player, SprotoTypeBase q) =>
        new()
        {
            roleAttr = new()
            {
                rid = player.Role.rid,
                battleSetting = player.Role.battleSetting = (player.Role.battleSetting ?? new()).Take(q),
            },
        };
}
