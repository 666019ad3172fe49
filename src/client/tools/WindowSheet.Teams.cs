/*
 * Makes the role the leader of a family and of a team, and hands Samples.Of the parameters for
 * both sets of windows. The windows read the role's state as well as their parameters, so the two
 * have to agree.
 */
namespace Client;

public static partial class WindowSheet
{
    /// <summary>The role leads one.</summary>
    private static void MakeFamily(Role role)
    {
        // MakeCharacter writes the same guild id and name, so change them together.
        role.roleAttr.guildId = 1;
        role.roleAttr.guildName = "晨星旅團";
        role.roleAttr.manorPost = (long)GuildJob.LEADER;
        Samples.Of(() => new UIFamilyApplyScreenParameter(false, (int)GuildJob.LEADER));
        Samples.Of(() => new UIFamilyVideoScreenParameter(UIFamilyVideoScreen.Live));
        Samples.Of(() => new UIClanWarsScreenParameter(3, 245));
    }

    /// <summary>A team with room for two more, and companions of every kind.</summary>
    private static void MakeTeam(Role role)
    {
        var friend = new RoleAttr
        {
            rid = 900_010_101,
            name = "小夏",
            headId = 3,
            imageId = 100000,
            level = 31,
            trans = 1,
            roleType = (long)RoleType.ROLE,
            teamStatus = (long)TeamStatus.MEMBER,
            battlePetImage = 101002,
            pvpInviteFlag = true,
            tradeInviteFlag = true,
        };
        // Only partner 7 is marked as fighting, which matches the companion in team place 3.
        role.partnerInfos = Common.m_Configs.Partner
            .ToDictionary(row => (long)row.ID, row => new PartnerInfo { partnerId = row.ID, partnerLevel = 1, isBattle = row.ID == 7 });
        // Keys repeat teamPos. Place 1 holds the role's own attributes object rather than a copy,
        // so later changes to the role show in the team; the friend is likewise shared with the
        // samples below.
        role.teamInfos = new()
        {
            [1] = new() { teamPos = 1, roleAttr = role.roleAttr },
            [2] = new() { teamPos = 2, roleAttr = friend },
            [3] = new() { teamPos = 3, partnerInfo = new() { partnerId = 7, isBattle = true } },
        };
        Samples.Of(() => new UIRoleInfoScreenParam(friend, default, true));
        Samples.Of(() => new UITeamMenuScreenParam(friend, default));
        Samples.Of(() => new UINewTeamParam(ETeamMode.Find));
        Samples.Of(() => new UITeamScreenParam(ETeamMode.Friend));
        Samples.Of(() => new UITeamInvitaScreenParam(ETeamInvitaMode.Friend, []));
    }
}
