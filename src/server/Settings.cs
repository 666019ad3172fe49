/*
 * A player changes his own flags, talk colour and hide mode here, and asks how he stands with four
 * effects of battle. Changes are written to player.Role first, and the messages carry what was
 * written there. Modify tells others as well as the player, because the flags decide what they may
 * offer him.
 */
namespace Server;

/// <summary>What a role wants from others and how it shows itself.</summary>
internal sealed class Settings(World world) : Topic(world)
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> Modify(Player player, Role_RoleModifyFlag.request q)
    {
        var role = player.Role;
        // Only flags that the request really sets are taken over; the rest keep their values, so a
        // client may send a single one.
        if (q.HasTeamInviteFlag) role.teamInviteFlag = q.teamInviteFlag;
        if (q.HasSystemPushFlag) role.systemPushFlag = q.systemPushFlag;
        if (q.HasPvpInviteFlag) role.pvpInviteFlag = q.pvpInviteFlag;
        if (q.HasGuildInviteFlag) role.guildInviteFlag = q.guildInviteFlag;
        if (q.HasTeamJoinFlag) role.teamJoinFlag = q.teamJoinFlag;
        if (q.HasEatMeatFlag) role.eatMeatFlag = q.eatMeatFlag;
        if (q.HasAutoEncountFlag) role.autoEncountFlag = q.autoEncountFlag;
        if (q.HasTradeInviteFlag) role.tradeInviteFlag = q.tradeInviteFlag;
        // The message carries all eight flags, changed or not, and is read from the role after the
        // changes.
        var change = new RoleAttr
        {
            rid = role.rid,
            teamInviteFlag = role.teamInviteFlag,
            systemPushFlag = role.systemPushFlag,
            pvpInviteFlag = role.pvpInviteFlag,
            guildInviteFlag = role.guildInviteFlag,
            teamJoinFlag = role.teamJoinFlag,
            eatMeatFlag = role.eatMeatFlag,
            autoEncountFlag = role.autoEncountFlag,
            tradeInviteFlag = role.tradeInviteFlag,
        };
        // Others offer no requests that he doesn't want.
        player.Show(change);
        World.Friends.TellFriends(player);
        return [new Role_RoleInfo.request { roleAttr = change }];
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Colour(Player player, NewRole_ChangeTalkColor.request q)
    {
        // Colours are numbered from 1: with 5 in the table, 1 to 5 pass, while 0 and 6 change
        // nothing and are answered with isOK false.
        var isKnown = q.index >= 1 && q.index <= Tables.GetConfig().chatColors.Count;
        if (isKnown)
        {
            player.Role.talkColor = q.index;
            yield return player.Changed(new() { talkColor = q.index });
        }

        yield return new NewRole_ChangeTalkColor.response { isOK = isKnown };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> Hide(Player player, NewRole_RealHideMode.request q)
    {
        // The request says nothing here about the wanted state, it only toggles: sent twice, it
        // leads back. Any value but 1 becomes 1.
        player.Role.hideMode = player.Role.hideMode == 1 ? 0 : 1;
        yield return player.Changed(new() { hideMode = player.Role.hideMode });
        // Those in view go at once; afterwards the client shows them again by itself.
        if (player.Role.hideMode == 1)
            yield return new Role_HideMode.request { hideMode = 1 };
        yield return new NewRole_RealHideMode.response { isOK = true };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> MagicInfo(Player player, NewRole_GetRoleMagicInfo.request q)
    {
        // The order of this list is the order of both answers: the first number in each belongs to
        // LosesLife, the last to IsStone.
        Battlefield.Effect[] kinds =
            [Battlefield.Effect.LosesLife, Battlefield.Effect.IsConfused, Battlefield.Effect.Sleeps, Battlefield.Effect.IsStone];
        // Mastery comes from the skills and the tables, resistance from the role itself.
        var skills = player.Belongings.Skills;
        yield return new NewRole_GetRoleMagicInfo.response
        {
            isOK = true,
            magicKx = [.. kinds.Select(kind => Battlefield.ResistanceOf(player.Role, kind))],
            magicSl = [.. kinds.Select(kind => Battlefield.MasteryOf(Tables, skills, kind))],
        };
    }
}
