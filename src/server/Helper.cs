/*
 * Keeps on the player's role what he sets for automatic play, and tells him the new state. Each
 * rule changes the role first and then returns two messages: a Role_RoleInfo with the rid and what
 * has changed, and the response to the request. Rules for battle go through InBattle and some of
 * the others through OnTheWay, which let a settings object of the role take over the request; the
 * rest write to the role themselves.
 */
namespace Server;

/// <summary>What the helper that plays by itself is told to do. The role's record goes out before the answer: windows read it then.</summary>
internal sealed class Helper(World world) : Topic(world)
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> Switch(Player player, WaiGua_FastBattleHandle.request q)
    {
        player.Role.fastBattleFlg = q.flg;
        return [new Role_RoleInfo.request { roleAttr = new() { rid = player.Role.rid, fastBattleFlg = q.flg } }, new WaiGua_FastBattleHandle.response { flg = q.flg }];
    }

    /// <summary>
    /// The list is built from left to right, so InBattle has changed the role before the response
    /// is made. Nothing is refused here, hence isOK is a constant.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_FastBattleSettingChange.request q) => [InBattle(player, q), new WaiGua_FastBattleSettingChange.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_FastBattleSettingHpChange.request q) => [InBattle(player, q), new WaiGua_FastBattleSettingHpChange.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_FastBattleSettingMpChange.request q) => [InBattle(player, q), new WaiGua_FastBattleSettingMpChange.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_FastBattleSettingMpSkillChange.request q) => [InBattle(player, q), new WaiGua_FastBattleSettingMpSkillChange.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_FastBattleSettingReviveSkillChange.request q) => [InBattle(player, q), new WaiGua_FastBattleSettingReviveSkillChange.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_CatchPetSetting.request q)
    {
        // A role that has never set this has null here. It starts from an empty object, and the
        // result is assigned back so that this first one is kept as well.
        var setting = player.Role.catchPetSetting = (player.Role.catchPetSetting ?? new()).Take(q);
        return [new Role_RoleInfo.request { roleAttr = new() { rid = player.Role.rid, catchPetSetting = setting } }, new WaiGua_CatchPetSetting.response { isOK = true }];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_NomalSettingEatExpItem.request q) => [OnTheWay(player, q), new WaiGua_NomalSettingEatExpItem.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_NomalSettingHandleHeal.request q) => [OnTheWay(player, q), new WaiGua_NomalSettingHandleHeal.response { isOK = true }];

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_NomalSettingHandlePet.request q)
    {
        // The pets are copied only if the request carries them; otherwise those set before stay. A
        // field that is there but null clears them. This has to come before OnTheWay, whose
        // message carries the whole settings object, or the player would be told the old pets.
        if (q.HasAutoChangeFightPetSet)
            (player.Role.wgNomalSetting ??= new()).autoChangeFightPetSet = q.autoChangeFightPetSet?.ToDictionary(pet => pet.Key, pet => new RoleAttr.autoChangeFightPetSetInfo { petIndex = pet.Value.petIndex, level = pet.Value.level });
        return [OnTheWay(player, q), new WaiGua_NomalSettingHandlePet.response { isOK = true }];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_AutoEatOffLineItem.request q)
    {
        player.Role.autoEatOffLineItem = q.flg;
        return [new Role_RoleInfo.request { roleAttr = new() { rid = player.Role.rid, autoEatOffLineItem = q.flg } }, new WaiGua_AutoEatOffLineItem.response { isOK = true }];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_AutoRolePointSet.request q)
    {
        player.Role.Take(q);
        // The request is taken a second time, into a new RoleAttr, so that the message holds the
        // rid and these settings and not the whole role.
        return [new Role_RoleInfo.request { roleAttr = new RoleAttr { rid = player.Role.rid }.Take(q) }, new WaiGua_AutoRolePointSet.response { isOK = true }];
    }

    /// <summary>
    /// Changes the role as well as making the message: both get the same settings object, created
    /// if the role had none.
    /// </summary>
    private static Role_RoleInfo.request InBattle(Player player, SprotoTypeBase q) =>
        new() { roleAttr = new() { rid = player.Role.rid, battleSetting = player.Role.battleSetting = (player.Role.battleSetting ?? new()).Take(q) } };

    private static Role_RoleInfo.request OnTheWay(Player player, SprotoTypeBase q) =>
        new() { roleAttr = new() { rid = player.Role.rid, wgNomalSetting = player.Role.wgNomalSetting = (player.Role.wgNomalSetting ?? new()).Take(q) } };
}
