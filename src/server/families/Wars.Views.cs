/*
 * Answers what clients ask about the current war: whether one is on, which families fight in it
 * and which duels can be watched. A real war is announced through OpenNow and TellWar, which leave
 * practice out. The lists of families and duels go through Shown instead, which can begin a
 * practice war when nobody fights. All of it is read from Current at the time of asking, so
 * nothing here has to be kept up to date.
 */
namespace Server;

// What clients ask about the war that is fought.
internal sealed partial class Wars
{
    /// <summary>
    /// The status goes out as a message of its own, and only to a player on the field of a real
    /// war. The response is empty and just ends the request.
    /// </summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TellStatus(Player player, NewManor_GetManorFightStatus.request q)
    {
        TellWar(player);
        yield return new NewManor_GetManorFightStatus.response();
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> IsWarOn(Player player, Other_GendManorFightIsOpen.request q)
    {
        yield return OpenNow;
        yield return new Other_GendManorFightIsOpen.response();
    }

    /// <summary>
    /// Manor 0 says that no war is on, and practice counts as none.
    /// </summary>
    private Other_SendManorFightIsOpen.request OpenNow => new() { manorId = Current is { IsTraining: false } war ? war.Manor : 0 };

    /// <summary>A client whose line was lost still shows how it was before.</summary>
    internal void TellStanding(Player player)
    {
        // Sent also when no war is on: the 0 in it takes back what the client still shows. TellWar
        // alone would stay silent then.
        player.Send(OpenNow);
        TellWar(player);
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> CountFighters(Player player, Other_getFamilyBattleInfo.request q)
    {
        // The player's own family is put first. Without a family no side matches, and the order
        // stays as it is.
        var (war, own) = (Current, World.Families.Of(player));
        yield return new Other_getFamilyBattleInfo.response
        {
            isOK = war != null,
            familyBattleInfo = [.. (war?.Sides ?? []).OrderByDescending(side => side.Family == own)
                .Select(side =>
                    new FamilyBattleType
                    {
                        manorId = war!.Manor,
                        fmName = side.Family.Name,
                        pNum = PresentOf(side.Family),
                        allNum = side.Family.Members.Count,
                    })],
        };
    }

    /// <summary>Manor 0 stands for the one that is fought for. When there is no war,
    /// families practise for those who want to see one.</summary>
    private War? Shown(long manor)
    {
        // Without time to gather, the war is fighting by the time Begin returns: Begin calls
        // Pass(0) for practice, which finds 0 seconds left, changes the stage and pairs the first
        // duels. Asking for a certain manor never begins one.
        if (manor == 0 && Current == null && Tables.ManorSet is [var first, ..])
            Begin(first.ID, [], isTraining: true, gathering: 0);
        // Current has to be read again, as Pass may have ended the practice at once for want of
        // two sides, or begun a war for players in its place.
        return Current is { } war && (manor == 0 || manor == war.Manor) ? war : null;
    }

    /// <summary>Those that are fought now.</summary>
    internal IEnumerable<WarDuel> Duels(long manor) => Shown(manor)?.Duels.Where(duel => !duel.Fight.IsOver) ?? [];

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListFamilies(Player player, Other_GetManorFightGuildInfoList.request q)
    {
        // No war is shown for this manor, so PerSide gives its upper limit of 3 and the date is
        // that of the next fight in the calendar.
        if (Shown(q.manorId) is not { } war)
        {
            yield return new Other_GetManorFightGuildInfoList.response
            {
                manorId = q.manorId,
                vsMode = PerSide(q.manorId),
                beginDate = World.Manors.NextFight(q.manorId),
            };
            yield break;
        }

        // Practice begins whenever somebody looks, so its own beginning would mislead; the date of
        // the manor's next real war is given instead.
        yield return new Other_GetManorFightGuildInfoList.response
        {
            manorId = war.Manor,
            vsMode = PerSide(war.Manor),
            beginDate = war.IsTraining ? World.Manors.NextFight(war.Manor) : war.Begins,
            GuildInfo = war.Sides.OrderByDescending(side => side.Won)
                .ToDictionary(side => side.Family.Id, side => new Other_GetManorFightGuildInfoList.response.guildInfo
                {
                    guildId = side.Family.Id,
                    guildName = side.Family.Name,
                    guildAllRoleNum = side.Family.Members.Count,
                    guildLeftRoleNum = PresentOf(side.Family),
                }),
        };
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListDuels(Player player, Other_GetManorFightBattleList.request q)
    {
        // The first of each squad, a player if it has one, stands for all of it. The numbers
        // beside them count everybody present of the family, not the squad. On the left, the field
        // for a role's number carries the one by which the fight is watched; on the right it is
        // really the role's.
        yield return new Other_GetManorFightBattleList.response
        {
            videosInfos = [.. Duels(q.manorId).Select(duel => new Other_GetManorFightBattleList.response.videosInfo
            {
                leftRoleName = duel.Left.First.name, leftRoleImage = duel.Left.First.imageId,
                leftRoleRideImage = duel.Left.First.ridePetImage, leftRoleNum = PresentOf(duel.Left.Side.Family),
                leftRoleGuildName = duel.Left.Side.Family.Name, leftRoleGuildId = duel.Left.Side.Family.Id,
                leftRoleRid = duel.Fight.NumberToWatch,
                rightRoleName = duel.Right.First.name, rightRoleImage = duel.Right.First.imageId,
                rightRoleRideImage = duel.Right.First.ridePetImage, rightRoleNum = PresentOf(duel.Right.Side.Family),
                rightRoleGuildName = duel.Right.Side.Family.Name, rightRoleGuildId = duel.Right.Side.Family.Id,
                rightRoleRid = duel.Right.First.rid,
            })],
        };
    }
}
