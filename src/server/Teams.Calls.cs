namespace Server;

// Members who stepped aside, and those who would like to lead.
public sealed partial class Teams
{
    /// <summary>One of the sample world's people comes at once; a player is told that he is missed.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Recall(Player player, Team_RecallTeam.request q)
    {
        var member = Leads(player) ? player.Team!.Find(m => m.Role.rid == q.callRid && m.Role.teamStatus == (long)TeamStatus.AFK) : null;
        if (member is { IsScripted: true })
            Return(member, new Team_ReturnTeam.request()).Count();
        else if (member != null)
            member.Send(Tell(TextId.LeaderMissesYou, player.Role.name ?? ""));
        yield return new Team_RecallTeam.response { result = member != null || Refuse(player, TextId.ChooseATeammate) };
    }

    /// <summary>Whoever leads decides, unless he is away.</summary>
    [Rule(Needs.Peace)]
    internal IEnumerable<SprotoTypeBase> AskToLead(Player player, Team_RequestLeader.request q)
    {
        var leader = player.Team?[0];
        var isOK = leader is { IsScripted: false } && !IsAwake(leader) && leader != player;
        if (isOK)
            HandOver(player.Team!, player);
        else
            Announce([player], leader == null ? TeamNews.HasNoTeam : TeamNews.LeadsOn, player);
        yield return new Team_RequestLeader.response { result = isOK };
    }

    /// <summary>Answers the last invitation of that role.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Answer(Player player, Team_InviteResponse.request q)
    {
        World.News.AnswerInvitation(player, Notice.Team, q.inviteRid, q.result);
        yield return new Team_InviteResponse.response();
    }
}
