/*
 * Lets a player leave the field, counts who is present on each side, and describes the sides of a
 * war to a player. The two requests look at the current war themselves, while TellSides is called
 * by TellWar for somebody who stands on the field of a war that isn't practice.
 */
using Detail = SprotoType.Guild_ManorFightDetail.request.ManorFightDetail;
using Fighting = SprotoType.Guild_ManorFightGuildList.request.ManorFightGuildInfo;
using Side = SprotoType.Guild_GetFamilyBattleInfo.response.FamilyBattleInfo;

namespace Server;

// The war under the names of the first messages for it.
internal sealed partial class Wars
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> Leave(Player player, Guild_ExitManorFight.request q)
    {
        // Refuse is reached only if the player isn't on a field or is busy; its result then
        // decides whether he is sent home.
        var isThere = IsField(player.Role.map) && IsFree(player) || Refuse(player, TextId.NoManorWar);
        if (isThere)
            SendHome(player);
        yield return new Guild_ExitManorFight.response { result = isThere };
    }

    /// <summary>
    /// Practice counts here, too. If another manor is fought for, or none, the list is empty.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> CountFighters(Player player, Guild_GetFamilyBattleInfo.request q) =>
        [new Guild_GetFamilyBattleInfo.response
        {
            familyBattleInfos = [.. (Current is { } war && war.Manor == q.manorId ? war.Sides : [])
                .Select(side => new Side { guildName = side.Family.Name, leftMember = PresentOf(side.Family) })],
        }];

    /// <summary>Who fights for the manor, and who holds it.</summary>
    private void TellSides(Player player, War war)
    {
        // Nobody may hold the manor yet; the owner's part is left out then.
        var holder = World.Manors.HolderOf(war.Manor);
        player.Send(new Guild_ManorFightGuildList.request
        {
            manorId = war.Manor,
            manorFightGuildInfo = [.. war.Sides.Select(side =>
                new Fighting { guildId = side.Family.Id, guildName = side.Family.Name, guildMemberCount = side.Family.Members.Count })],
            manorOwnerInfo = holder == null ? null : new()
            {
                guildId = holder.Id,
                guildName = holder.Name,
                guildMemberCount = holder.Members.Count,
                guildOnlineCount = holder.Members.Keys.Count(World.Friends.IsPresent),
                guildLeaderName = World.Families.RoleOf(holder.Leader)?.name ?? "",
            },
        });
        // The message before gives all members of each family, this one only those whom PresentOf
        // counts as there to fight.
        player.Send(new Guild_ManorFightDetail.request
        {
            manorFightDetail = [.. war.Sides
                .Select(side => new Detail { guildName = side.Family.Name, fightMemberCount = PresentOf(side.Family) })],
        });
    }
}
