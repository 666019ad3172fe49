/*
 * Answers a player's requests about the roles of his account: lists them, sets what they do in
 * battle by themselves, sells places for more, and passes numbered actions on to other methods of
 * the world. Roles named by a client are looked up only in what RolesOf gives, which keeps
 * requests within the account. The handlers are iterators, so their work happens only while the
 * answers are being enumerated.
 */
namespace Server;

// Several roles of one account in the game at once: what they do by themselves, and how many there may be.
public sealed partial class World
{
    /// <summary>
    /// The first is a kind of standing command, which Knows checks; the others are request types
    /// that Handle branches on.
    /// </summary>
    internal const int CommandOfSkill = 3, GiftCode = 10, FastTeam = 12, TakeOffer = 13;

    internal static IEnumerable<SprotoTypeBase> GetRoles(Player player, Role_SwitchRoleGetInfo.request q)
    {
        var world = player.World;
        var account = world.Accounts.Of(player);
        yield return new Role_SwitchRoleGetInfo.response
        {
            isOK = true,
            cmdInfo = world.RolesOf(player).Where(p => q.getAll || p.Role.rid == q.getRid).Select(Summary).ToDictionary(role => role.rid),
            canCreateNum = world.Accounts.PlacesOf(account),
            maxCreateNum = world.Accounts.MostPlaces,
        };
    }

    /// <summary>Switches the automatic battle of a role on and off, or gives it or its pet a standing command.</summary>
    internal static IEnumerable<SprotoTypeBase> SwitchRole(Player player, Role_SwitchRoleMange.request q)
    {
        const int auto = 1, ofRole = 2, ofPet = 3;
        // 0 stands for the asking role itself. A rid outside the account finds nothing and is
        // refused below.
        var changed = q.changeRid == 0 ? player : player.World.RolesOf(player).FirstOrDefault(p => p.Role.rid == q.changeRid);
        // Only commands are checked against what the role or its pet knows; the switch needs no
        // such check.
        if (changed == null || q.action is < auto or > ofPet || q.action != auto && !Knows(q, changed))
        {
            yield return new Role_SwitchRoleMange.response { isOK = false, action = q.action, changeRid = q.changeRid };
            yield break;
        }

        var (role, id, level) = (changed.Role, $"{q.changeSkillId}", $"{q.changeSkillLevel}");
        if (q.action == auto)
            role.isAuto = role.isAuto >= 1 ? 0 : 1;
        else if (q.action == ofRole)
            (role.autoCmd, role.autoCmdArg, role.autoCmdArgEx) = (q.changeCmdType, id, level);
        else
            (role.petAutoCmdType, role.petAutoCmdArg, role.petAutoCmdArgEx) = (q.changeCmdType, id, level);
        // Goes to the client of the changed role, which may not be the one that asked. A command
        // below 1 is sent as 1, though the role keeps the stored value.
        changed.Send(new Role_RoleInfo.request
        {
            roleAttr = new()
            {
                rid = role.rid,
                isAuto = role.isAuto,
                autoCmd = Math.Max(1, role.autoCmd),
                autoCmdArg = role.autoCmdArg ?? "",
                autoCmdArgEx = role.autoCmdArgEx ?? "",
                petAutoCmdType = Math.Max(1, role.petAutoCmdType),
                petAutoCmdArg = role.petAutoCmdArg ?? "",
                petAutoCmdArgEx = role.petAutoCmdArgEx ?? "",
            },
        });
        // A role switched to automatic during a fight gets its command now; outside a fight
        // nothing happens.
        if (q.action == auto && role.isAuto >= 1)
            changed.Fight?.CommandByItself(changed);
        yield return new Role_SwitchRoleMange.response { isOK = true, action = q.action, changeRid = role.rid, cmdInfo = new() { [role.rid] = Summary(changed) } };
    }

    internal static IEnumerable<SprotoTypeBase> Unlock(Player player, NewRole_UnlockCreateRoleNum.request q)
    {
        var accounts = player.World.Accounts;
        var account = accounts.Of(player);
        var places = accounts.PlacesOf(account);
        // The row is that of the next place: whoever has 2 looks for itemNum 3.
        var price = player.World.Tables?.GetConfig()?.newUnlockRoleFeed.Find(row => row.itemNum == places + 1);
        // Pay comes last, so nothing is taken without an account or when all places are open.
        var isOK = account != null && places < accounts.MostPlaces && player.World.Pay(player, ((ECurrecyType)(price?.currencyType ?? 0), price?.currencyValue ?? 0));
        if (isOK)
            account!.Places = places + 1;
        yield return new NewRole_UnlockCreateRoleNum.response { isOK = isOK, canCreateNum = accounts.PlacesOf(account) };
    }

    internal static IEnumerable<SprotoTypeBase> Handle(Player player, Role_NomalHandle.request q)
    {
        if (q.type == FastTeam)
        {
            var own = player.World.RolesOf(player).Where(p => p.Online).ToDictionary(p => $"{p.Role.rid}");
            // The rids come joined by hyphens: "12-15-12" gives roles 12 and 15, in that order.
            // Those that are offline or of another account drop out.
            player.World.FormTeam([.. (q.str ?? "").Split('-').Distinct().Where(own.ContainsKey).Select(rid => own[rid])]);
        }

        if (q.type == ChangeLook)
            player.World.Remodel(player, q.extra, q.str);
        if (q.type == ChooseRide)
            player.World.TakeRide(player, q.extra, q.str);
        if (q.type == TakeOffer)
            player.World.TakeChoice(player, q.extra, q.str);
        if (q.type == GiftCode)
            yield return player.World.Redeem(player, q.str ?? "");
        // Repeats the type whatever came of the action, even if no branch took it. A gift code has
        // its own answer before this one.
        yield return new Role_NomalHandle.response { type = q.type };
    }

    /// <summary>All roles of the account, in the order they were made.</summary>
    internal IEnumerable<Player> RolesOf(Player player) => Accounts.Of(player)?.Roles.Select(rid => Players[rid]) ?? [player];

    internal static bool Knows(Role_SwitchRoleMange.request q, Player player)
    {
        if (q.changeCmdType != CommandOfSkill)
            return q.changeCmdType is (long)BattleCmd.ATTACK or (long)BattleCmd.DEFENSE or (long)BattleCmd.ESCAPE;
        // 2 is the action for the role itself, as in SwitchRole; otherwise the pet's skills count,
        // and without a pet no skill is known. Id and level must both match: a skill held at level
        // 3 can't be commanded at level 2.
        var skills = q.action == 2 ? player.Role.skills : PetOf(player)?.skills;
        return skills?.Exists(skill => skill.skillId == q.changeSkillId && skill.skillLevel == q.changeSkillLevel) == true;
    }

    /// <summary>
    /// The position counts from 0 in the order of RolesOf, so the second role has 1. Missing texts
    /// and lists become empty ones, and a role without a pet gets petIndex 0.
    /// </summary>
    internal static RoleSwitchInfo Summary(Player player)
    {
        var (role, pet) = (player.Role, PetOf(player));
        return new()
        {
            rid = role.rid,
            pos = player.World.RolesOf(player).ToList().IndexOf(player),
            name = role.name ?? "",
            headId = role.headId,
            level = role.level,
            trans = role.trans,
            earth = role.earth,
            water = role.water,
            fire = role.fire,
            wind = role.wind,
            physicalAttack = role.physicalAttack,
            physicalDefense = role.physicalDefense,
            hpMax = role.hpMax,
            agile = role.agile,
            teamStatus = role.teamStatus,
            status = role.status,
            isAuto = role.isAuto,
            roleSkills = role.skills ?? [],
            autoCmd = role.autoCmd,
            autoCmdArg = role.autoCmdArg ?? "",
            autoCmdArgEx = role.autoCmdArgEx ?? "",
            petIndex = pet?.petIndex ?? 0,
            petSkills = pet?.skills ?? [],
            petAutoCmdType = role.petAutoCmdType,
            petAutoCmdArg = role.petAutoCmdArg ?? "",
            petAutoCmdArgEx = role.petAutoCmdArgEx ?? "",
        };
    }
}
