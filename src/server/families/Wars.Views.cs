namespace Server;

// What clients ask about the war that is fought.
internal sealed partial class Wars
{
    [Rule]
    internal IEnumerable<SprotoTypeBase> TellStatus(Player player, NewManor_GetManorFightStatus.request q)
    {
        TellWar(player);
        yield return new NewManor_GetManorFightStatus.response();
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> IsWarOn(Player player, Other_GendManorFightIsOpen.request q)
    {
        yield return new Other_SendManorFightIsOpen.request { manorId = Current is { IsTraining: false } war ? war.Manor : 0 };
        yield return new Other_GendManorFightIsOpen.response();
    }

    [Rule]
    internal IEnumerable<SprotoTypeBase> CountFighters(Player player, Other_getFamilyBattleInfo.request q)
    {
        var war = Current;
        yield return new Other_getFamilyBattleInfo.response
        {
            isOK = war != null,
            familyBattleInfo = [.. (war?.Sides ?? [])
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
        if (manor == 0 && Current == null && Tables?.ManorSet is [var first, ..])
            Begin(first.ID, [], isTraining: true);
        return Current is { } war && (manor == 0 || manor == war.Manor) ? war : null;
    }

    /// <summary>Those that are fought now.</summary>
    internal IEnumerable<WarDuel> Duels(long manor) => Shown(manor)?.Duels.Where(duel => !duel.Fight.IsOver) ?? [];

    [Rule]
    internal IEnumerable<SprotoTypeBase> ListFamilies(Player player, Other_GetManorFightGuildInfoList.request q)
    {
        if (Shown(q.manorId) is not { } war)
        {
            yield return new Other_GetManorFightGuildInfoList.response
            {
                manorId = q.manorId,
                vsMode = FightersPerSide,
                beginDate = World.Manors.NextFight(q.manorId),
            };
            yield break;
        }

        yield return new Other_GetManorFightGuildInfoList.response
        {
            manorId = war.Manor,
            vsMode = war.PerSide,
            beginDate = war.Begins,
            GuildInfo = war.Sides.OrderByDescending(side => side.WinsOfAll)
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
        yield return new Other_GetManorFightBattleList.response
        {
            videosInfos = [.. Duels(q.manorId).Select(duel => new Other_GetManorFightBattleList.response.videosInfo
            {
                leftRoleName = duel.Left.name, leftRoleImage = duel.Left.imageId, leftRoleRideImage = duel.Left.ridePetImage,
                leftRoleNum = PresentOf(duel.LeftSide.Family),
                leftRoleGuildName = duel.LeftSide.Family.Name, leftRoleGuildId = duel.LeftSide.Family.Id,
                leftRoleRid = duel.Fight.NumberToWatch,
                rightRoleName = duel.Right.name, rightRoleImage = duel.Right.imageId, rightRoleRideImage = duel.Right.ridePetImage,
                rightRoleNum = PresentOf(duel.RightSide.Family),
                rightRoleGuildName = duel.RightSide.Family.Name, rightRoleGuildId = duel.RightSide.Family.Id, rightRoleRid = duel.Right.rid,
            })],
        };
    }
}
