/*
 * Requests that concern the roles of one account meet here: listing them, setting what they do in
 * automatic battle, opening places, logging in and the heartbeat. Of finds the roles that belong
 * together, or just the player himself if he has no account, and Summary describes one of them for
 * the client. Login sets up the state of a role before it sends anything, and notes the time by
 * which Heart later decides when wild battles may begin. Changes of name or card end in TellOwn,
 * which sends fresh summaries to the roles of the account.
 */
namespace Server;

/// <summary>Roles of an account: how they enter the game, what they do by themselves, and how many there may be.</summary>
internal sealed partial class Roles(World world) : Topic(world)
{
    /// <summary>Numbers are never given again: others may still owe something to a role that is gone.</summary>
    [Kept("lastRole")] internal long LastNumber;

    /// <summary>
    /// CommandOfSkill is compared with changeCmdType in Knows; the other four are types of request
    /// that Handle tells apart.
    /// </summary>
    private const int CommandOfSkill = 3, GiftCode = 10, FastTeam = 12, TakeOffer = 13, WatchRecording = 25;

    /// <summary>Until the client of a role that comes in shows the map.</summary>
    internal const int SecondsToArrive = 8;

    /// <summary>In milliseconds: a little less than from one heartbeat to the next.</summary>
    private const long Beat = 4000;

    [Rule]
    internal IEnumerable<SprotoTypeBase> List(Player player, Role_SwitchRoleGetInfo.request q)
    {
        var account = World.Accounts.Of(player);
        // This goes over the whole account even if only one role is asked for, and it has to come
        // before Summary reads the roles.
        foreach (var role in Of(player))
            BattleRules.FollowSkills(role);
        // With getAll the other number is ignored. A getRid that isn't among the account's roles
        // gives an empty cmdInfo, still with isOK.
        yield return new Role_SwitchRoleGetInfo.response
        {
            isOK = true,
            cmdInfo = Of(player).Where(p => q.getAll || p.Role.rid == q.getRid).Select(Summary).ToDictionary(role => role.rid),
            canCreateNum = World.Accounts.PlacesOf(account),
            maxCreateNum = World.Accounts.MostPlaces,
        };
    }

    /// <summary>Switches the automatic battle of a role on and off, or gives it or its pet a standing command.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Switch(Player player, Role_SwitchRoleMange.request q)
    {
        const int auto = 1, ofRole = 2, ofPet = 3, strike = 1;
        // Number 0 means the player himself. Any other is looked up only among the roles of his
        // account, so somebody else's role gives null and is refused below.
        var changed = q.changeRid == 0 ? player : Of(player).FirstOrDefault(p => p.Role.rid == q.changeRid);
        // The && binds first: only commands for the role or the pet are checked by Knows, the
        // switch itself needs no check. Action 4 fails by its range, action 2 with a skill the
        // role lacks fails in Knows.
        if (changed == null || q.action is < auto or > ofPet || q.action != auto && !Knows(q, changed))
        {
            yield return new Role_SwitchRoleMange.response { isOK = false, action = q.action, changeRid = q.changeRid };
            yield break;
        }

        // The standing commands keep skill and level as texts, so the numbers are converted once
        // for both branches.
        var (role, id, level) = (changed.Role, $"{q.changeSkillId}", $"{q.changeSkillLevel}");
        // A role without a command, at 0, gets 1 here, so that there is one to carry out when it
        // fights by itself.
        role.autoCmd = Math.Max(strike, role.autoCmd);
        if (q.action == auto)
        {
            role.isAuto = role.isAuto >= 1 ? 0 : 1;
            role.fastBattleFlg &= role.isAuto >= 1;                        // whoever wants to command has to see the battle
            // This has to come before TellSelf, or the client would be told the habits from before
            // the last order was taken over.
            if (role.isAuto == 1)
                GoOnAsTold(changed);
            changed.TellSelf(HabitsOf(role).Take(new RoleAttr { isAuto = role.isAuto, fastBattleFlg = role.fastBattleFlg }));
            changed.Fight?.CommandByItself(changed);
        }
        else if (q.action == ofRole)
        {
            (changed.GoesOnAsTold, changed.HasChosenCommand) = (false, true);
            // GoesOnAsTold is false now, which keeps GoOnAsTold from replacing this choice with
            // the last order.
            changed.Choose(new() { autoCmd = q.changeCmdType, autoCmdArg = id, autoCmdArgEx = level });
        }
        else
        {
            changed.HasChosenForPet = true;
            changed.Choose(new() { petAutoCmdType = q.changeCmdType, petAutoCmdArg = id, petAutoCmdArgEx = level });
        }

        yield return new Role_SwitchRoleMange.response
        {
            isOK = true,
            action = q.action,
            changeRid = role.rid,
            cmdInfo = new() { [role.rid] = Summary(changed) },
        };
    }

    /// <summary>A role that begins to fight by itself does what it was told last, and so does its pet, unless the player has chosen
    /// otherwise.</summary>
    internal static void GoOnAsTold(Player player)
    {
        var role = player.Role;
        // Both are needed, the flag and a last order. If either is missing, the command that was
        // set before stays.
        if (player is { GoesOnAsTold: true, LastOrder: { } last })
        {
            role.autoCmd = (long)last.Command;
            (role.autoCmdArg, role.autoCmdArgEx) = (last.Arg, last.ArgEx);
        }

        // The pet is judged apart from its master: one may go on as told while the other keeps a
        // chosen command.
        if (player is { PetGoesOnAsTold: true, LastOrderOfPet: { } lastOfPet })
        {
            player.HasPetTakenOver = true;
            role.petAutoCmdType = (long)lastOfPet.Command;
            (role.petAutoCmdArg, role.petAutoCmdArgEx) = (lastOfPet.Arg, lastOfPet.ArgEx);
        }
    }

    /// <summary>What a role and its pet do once they fight by themselves.</summary>
    internal static RoleAttr HabitsOf(RoleAttr role) => new()
    {
        autoCmd = role.autoCmd,
        autoCmdArg = role.autoCmdArg ?? "",
        autoCmdArgEx = role.autoCmdArgEx ?? "",
        petAutoCmdType = role.petAutoCmdType,
        petAutoCmdArg = role.petAutoCmdArg ?? "",
        petAutoCmdArgEx = role.petAutoCmdArgEx ?? "",
    };

    [Rule]
    internal IEnumerable<SprotoTypeBase> Unlock(Player player, NewRole_UnlockCreateRoleNum.request q)
    {
        var accounts = World.Accounts;
        var account = accounts.Of(player);
        var places = accounts.PlacesOf(account);
        // The price stands in the row of the place to be opened, not of those already open: with 3
        // places, the row with itemNum 4 counts.
        var price = Tables.GetConfig().newUnlockRoleFeed.Find(row => row.itemNum == places + 1);
        // Pay is reached only when account, limit and price are all in order, so nothing is
        // charged for a place that can't be given.
        var isOK = account != null && places < accounts.MostPlaces && price != null
            ? World.Bag.Pay(player, ((ECurrecyType)price.currencyType, price.currencyValue)) : Refuse(player, TextId.NoFreeRolePlace);
        if (isOK)
        {
            // The account can't be null here as long as Refuse returns false, for Pay is only
            // called with one.
            account!.Places = places + 1;
            yield return Tell(TextId.RolePlaceOpened);
        }

        // The places are asked for again, so that the answer includes the one just opened.
        yield return new NewRole_UnlockCreateRoleNum.response { isOK = isOK, canCreateNum = accounts.PlacesOf(account) };
    }

    /// <summary>
    /// Each type has its own branch, and a type without one does nothing. The closing response goes
    /// out in any case and only repeats the type; refusals reach the player as separate messages.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Handle(Player player, Role_NomalHandle.request q)
    {
        if (q.type == FastTeam)
        {
            // Only roles of this account that are online can be chosen. The keys are texts, to
            // match the parts of q.str directly.
            var own = Of(player).Where(p => p.Online).ToDictionary(p => $"{p.Role.rid}");
            // With roles 7 and 9 online, "9-7-9-x" gives 9 and 7: order is kept, repeated and
            // unknown parts drop out without a message.
            List<Player> members = [.. (q.str ?? "").Split('-').Distinct().Where(own.ContainsKey).Select(rid => own[rid])];
            // One bound role is enough to refuse the whole team, and the message names the first
            // such role.
            if (members.Find(one => !Teams.IsUnbound(one)) is { } busy)
                Refuse(player, TextId.NoTeamNow, busy.Role.name);
            else
                World.Teams.Form(members);
        }

        if (q.type == Character.ChangeLook)
            World.Character.Remodel(player, q.extra, q.str);
        if (q.type == Character.ChooseRide)
            World.Character.TakeRide(player, q.extra, q.str);
        if (q.type == TakeOffer)
            World.Uses.TakeChoice(player, q.extra, q.str);
        // The one type serves both ways: WATCHV in extra turns the recording on, any other value
        // turns it off.
        if (q.type == WatchRecording)
            World.Recordings.Replay(player, isOn: q.extra == (long)RoleStatus.WATCHV);
        if (q.type == GiftCode)
            yield return World.Cheques.Redeem(player, q.str ?? "");
        yield return new Role_NomalHandle.response { type = q.type };
    }

    /// <summary>All roles of the account, in the order they were made.</summary>
    internal IEnumerable<Player> Of(Player player) => World.Accounts.Of(player)?.Roles.Select(rid => Players[rid]) ?? [player];

    private static bool Knows(Role_SwitchRoleMange.request q, Player player)
    {
        // Commands other than skills pass only if they are one of these three, and if Obeys
        // accepts them for a pet (action 3) or a role.
        if (q.changeCmdType != CommandOfSkill)
            return q.changeCmdType is (long)BattleCmd.ATTACK or (long)BattleCmd.DEFENSE or (long)BattleCmd.ESCAPE
                && Battlefield.Obeys(q.action == 3, q.changeCmdType);
        // Number and level must both fit: a skill known at level 5 is refused at level 4. Without
        // a pet the list is null, and the comparison with true makes that a refusal.
        var skills = q.action == 2 ? player.Belongings.Skills : Battles.PetOf(player)?.skills;
        return skills?.Exists(skill => skill.skillId == q.changeSkillId && skill.skillLevel == q.changeSkillLevel) == true;
    }

    private RoleSwitchInfo Summary(Player player)
    {
        // A role may have no pet; its index is then 0 and its list of skills empty.
        var (role, pet) = (player.Role, Battles.PetOf(player));
        // The position counts from 0 in the order of Of. Texts that may be null are sent as empty
        // ones.
        return new()
        {
            rid = role.rid,
            pos = Of(player).ToList().IndexOf(player),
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
            status = player.Marked(role.status),
            isAuto = role.isAuto,
            roleSkills = player.Belongings.Skills,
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

    /// <summary>
    /// This is an iterator: its steps run only as the messages are taken from it. What happens
    /// before the first yield is therefore already part of the role that goes out first, and a new
    /// step that changes the role belongs there.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Login(Player player, Role_RoleLogin.request q)
    {
        World.Away.Return(player);
        Pets.Number(player);
        World.Furnace.SettleDraws(player);
        World.Gifts.BringBack(player);
        World.Depots.Share(player);
        // A connection may have been lost unnoticed, or taken over by another program.
        player.PutDown();
        // The teams are put in order after PutDown has cleared up the former connection, and
        // before the role counts as online.
        World.Teams.Reunite(player);
        player.Online = true;
        // Heart measures from here: with a login at second 100, wild battles are attended to from
        // second 108 on.
        player.LastLogin = Now;
        player.Role.uid = World.Friends.UidOf(player);
        // Filled only while it is 0, so a later login doesn't overwrite it when imageId has
        // changed.
        if (player.Role.rawImageId == 0)
            player.Role.rawImageId = player.Role.imageId;
        // The card that opened a mount may have run out meanwhile.
        World.Looks.Settle(player);
        player.Role.weight = Tables.LargestPile;
        player.Role.mapTimeLimited = World.Dungeons.TimeOf(player);
        World.Levels.School(player).ForEach(news => player.TellLater(news));
        World.Days.Begin(player);
        World.Townsfolk.Welcome(player);
        World.News.Return(player);
        yield return new Role_RoleInfo.request { roleAttr = player.Role };
        yield return new Role_RoleLogin.response();
        yield return new Pet_PetInfo.request { petInfo = player.Pets };
        yield return new Item_ItemInfo.request { itemInfo = player.Items, rid = player.Role.rid };
        yield return World.Tasks.Of(player);
        yield return Teams.Of(player);
        yield return World.Friends.FriendsOf(player);
        yield return World.Friends.BlockedBy(player);
        yield return World.Talks.AnsweredBy(player);
        player.Replies.Repeat(player);
        yield return new Role_LoginComplete.request();
        yield return World.People.Around(player);
        player.Show(player.Role);
        World.Friends.TellFriends(player);
        World.Families.TellOfMember(player);
        foreach (var told in player.CatchUp())
            yield return told;
        foreach (var offer in PetCare.AuraOfferedTo(player))
            yield return offer;
        World.Wars.TellStanding(player);
        World.Melees.TellStanding(player);
        World.Families.TellStanding(player);
        World.Market.TellStanding(player);
        // What the line before was still to show is over.
        player.Fight?.Report(player);
        // This comes last, so that the summaries contain whatever the login has changed.
        TellOwn(player);
    }

    /// <summary>
    /// One message with the summaries of the whole account is built and sent to each of its roles,
    /// since every one of them shows the others.
    /// </summary>
    private void TellOwn(Player player) =>
        Player.Send(Of(player), new Role_SwitchRoleInfo.request { cmdInfo = [.. Of(player).Select(Summary)] });

    /// <summary>A new name reaches everybody who has the role in a list, wherever he is.</summary>
    internal void Rename(Player player, string name)
    {
        (var before, player.Role.name) = (player.Role.name, name);
        // The role has its new name by now, so whatever reads it from here on gets the new one.
        // Contests and Payments are also given the former name.
        player.Show(new() { rid = player.Role.rid, name = player.Role.name });
        World.Families.TellOfName(player);
        World.Rankings.TakeFace(player.Role);
        World.Melees.TakeFace(player.Role);
        World.Contests.TakeName(player.Role, before);
        World.Payments.TakeName(player.Role, before);
        player.Fight?.TellOfNames(player);
        World.Friends.TellOfName(World.Friends.UidOf(player));
        // This passes on to friends, family, team and the account's own roles, all of which need
        // the name set above.
        TellOfCard(player);
    }

    /// <summary>So does another head, or another life.</summary>
    internal void TellOfCard(Player player)
    {
        World.Friends.TellFriends(player);
        World.Families.TellOfMember(player);
        // A player without a team has no places to show; the other messages go out regardless.
        if (player.Team is { } team)
            Teams.ShowPlaces(team);
        TellOwn(player);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Heart(Player player, System_Heart.request q)
    {
        // Between them the client only asks whether what it told before has been taken.
        var isInTime = q.clientTime - player.BeatAt is <= 0 or >= Beat;
        // With BeatAt at 10000, a time of 12000 is too early and 14000 counts. A time at or before
        // BeatAt counts as well, so a client whose clock has started anew or been set back isn't
        // shut out until it catches up.
        if (isInTime)
        {
            // Only a beat that counts moves the mark. If questions in between moved it too,
            // frequent ones could keep the next beat from ever counting.
            player.BeatAt = q.clientTime;
            player.Replies.Confirm();
        }

        // Unlike Confirm above, this happens with each request, also with those between two beats.
        player.ConfirmTold();
        yield return new System_Heart.response
        {
            clientTime = q.clientTime,
            serverTime = Now,
            MD5Version = Tables.GetConfig().MD5Version,
        };
        // The first heartbeat comes before the map is shown, and a battle then would find nobody there.
        if (isInTime && Now - player.LastLogin >= SecondsToArrive)
            World.Wild.Attend(player, q.isBusy);
    }
}

public sealed partial class Player
{
    /// <summary>By the client's clock.</summary>
    internal long BeatAt;
}
