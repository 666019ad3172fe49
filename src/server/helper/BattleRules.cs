/*
 * Answers requests that set how a role and its pet fight unattended, and keeps the skill levels
 * stored in those settings up to date. Each handler stores the change on the role and gives out
 * the role's record before the response. Hurry and the Set for WaiGua_FastBattleSettingChange then
 * let a running fight command by itself, while the other handlers only store. The Set handlers
 * share Keep, which writes role.battleSetting. FollowSkills answers no request: it compares stored
 * levels with known skills and sends only what differs.
 */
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
        // Switching on also sets isAuto to 1; switching off leaves isAuto as it was.
        role.isAuto = q.flg ? 1 : role.isAuto;
        // The role's own flag is assigned while the message is being built, so record and message
        // agree.
        player.TellSelf(new() { isAuto = role.isAuto, fastBattleFlg = role.fastBattleFlg = q.flg });
        if (player.Habits is { HasFastBattleFlg: true } habits)
            habits.fastBattleFlg = q.flg;                                  // he has chosen anew what he is to get back
        // What follows a yield runs only when the caller asks for the next message, so the fight
        // acts after the response has been handed out.
        yield return new WaiGua_FastBattleHandle.response { flg = q.flg };
        player.Fight?.CommandByItself(player);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Set(Player player, WaiGua_FastBattleSettingChange.request q)
    {
        // The settings must be stored before CommandByItself runs below.
        yield return Keep(player, q);
        yield return new WaiGua_FastBattleSettingChange.response { isOK = true };
        player.Fight?.CommandByItself(player);
    }

    /// <summary>
    /// Keep comes first in the list because it is evaluated in order. It runs during the call
    /// itself, not while the caller walks through the answer.
    /// </summary>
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

    /// <summary>Windows find a chosen skill by its level, too, which may have risen since.</summary>
    internal static void FollowSkills(Player player)
    {
        var (role, hasRisen) = (player.Role, false);
        // Without a pet the list is empty, so Now finds nothing and the pet's stored levels stay.
        var (own, ofPet) = (player.Belongings.Skills, Battles.PetOf(player)?.skills.OrEmpty() ?? []);
        (role.autoCmdArgEx, role.petAutoCmdArgEx) = (Now(own, role.autoCmdArg, role.autoCmdArgEx),
            Now(ofPet, role.petAutoCmdArg, role.petAutoCmdArgEx));
        if (role.battleSetting is { } rules)
        {
            (rules.firstRoleCmdArgEx, rules.firstPetCmdArgEx) = (Now(own, rules.firstRoleCmdArg, rules.firstRoleCmdArgEx),
                Now(ofPet, rules.firstPetCmdArg, rules.firstPetCmdArgEx));
            (rules.hpRoleCmdArgEx, rules.hpPetCmdArgEx) = (Now(own, rules.hpRoleCmdArg, rules.hpRoleCmdArgEx),
                Now(ofPet, rules.hpPetCmdArg, rules.hpPetCmdArgEx));
            (rules.mpRoleCmdArgEx, rules.mpPetCmdArgEx) = (Now(own, rules.mpRoleCmdArg, rules.mpRoleCmdArgEx),
                Now(ofPet, rules.mpPetCmdArg, rules.mpPetCmdArgEx));
            rules.reviveRoleCmdArgEx = Now(own, rules.reviveRoleCmdArg, rules.reviveRoleCmdArgEx);
        }

        var change = new RoleAttr { rid = role.rid };
        // One flag serves all pairs above, so a new level for autoCmdArg alone also sends the
        // whole battleSetting.
        if (hasRisen && role.battleSetting != null)
            change.battleSetting = role.battleSetting;
        // This level is a number and not text, so it is compared here and not by Now, and does not
        // touch hasRisen.
        if (role.wgNomalSetting is { } rest && own.Find(s => s.skillId == rest.autoRoleSkillHealSkillId) is { } heals
            && heals.skillLevel != rest.autoRoleSkillHealSkillLevel)
        {
            rest.autoRoleSkillHealSkillLevel = heals.skillLevel;
            change.wgNomalSetting = rest;
        }

        // Nothing is sent if neither part was set above.
        if (change.HasBattleSetting || change.HasWgNomalSetting)
            player.Send(new Role_RoleInfo.request { roleAttr = change });

        // Skill and level are stored as text, hence the comparison as text. With skill "12" stored
        // at "3" and known at 4, it answers "4" and sets hasRisen. An unknown skill or an equal
        // level gives back the stored text, or "" for null.
        string Now(List<SkillInfo> known, string? skill, string? level)
        {
            if (known.Find(s => $"{s.skillId}" == skill) is not { } found || $"{found.skillLevel}" == level)
                return level ?? "";
            hasRisen = true;
            return $"{found.skillLevel}";
        }
    }

    /// <summary>
    /// The message carries the complete settings, not just the changed part, and creates them if
    /// the role had none.
    /// </summary>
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
