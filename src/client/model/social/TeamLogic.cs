/*
 * Keeps the team of each role and the teams found on other maps, and hands notices and answers on
 * as a MessageRouteArg. A team arrives either as a full list, which replaces teamInfos, or as a
 * sync, which only updates members already in it. The handlers work on the role named by rid,
 * while CleanTeamInfo works on the current one.
 */
namespace Client;

/// <summary>The players who were found for a team on another map.</summary>
public class FarTeamInfo : MultiSingleton
{
    public List<Team_TeamFarJoin.response.TeamFarJoin>? FarTeamInfoList;
    public long FarTeamType;
}

/// <summary>The team of every role.</summary>
public partial class TeamLogic
{
    private static Role Me => Singleton<Role>.Instance;

    [Handles]
    public MessageRouteArg? OnTeamInfoResponse(Team_TeamInfo.request team, long rid)
    {
        var role = MultiDataMgr<Role>.GetEx(rid);
        // Without syncFlag the list replaces the old one, even if it is null. A sync needs a list
        // to work on, so one that comes before any full list changes nothing. The event below is
        // broadcast in each of these cases.
        if (!team.syncFlag)
            role.teamInfos = team.teamMembers;
        else if (role.teamInfos != null)
            Sync(role.teamInfos.Values, team.teamMembers.OrEmpty().Values);
        EventManager.OnUpdateTeamInfo.BroadcastMessage(role.roleAttr.rid);
        return null;
    }

    /// <summary>A notice for a role that is not shown waits until it is.</summary>
    [Handles]
    public MessageRouteArg? OnTeamNotifyResponse(Team_TeamNotify.request notice, long rid)
    {
        Log.Info("OnTeamNotifyResponse:" + rid);
        // For a role that isn't the one on screen, the kept data is put right here, whether or not
        // the notice is shown now. A notice without teamInfos empties its team.
        if (rid != Role.realCurLoginRid)
        {
            if (notice.teamInfos == null)
                MultiDataMgr<Role>.GetEx(rid).teamInfos?.Clear();
            AOIHandler.Instance.ForgetTeamPlace(rid);
        }

        // Returning null holds back only the content: Take still makes an empty argument of it.
        return (notice.teamInfos == null ? Role.IsTold(notice, rid) : Role.IsToldOnce(notice, rid))
            ? new() { notifyOperate = notice.notifyOperate, result = notice.result, teamInfos = notice.teamInfos, rid = rid } : null;
    }

    [Handles]
    public MessageRouteArg? OnTeamFarInfoResponse(Team_TeamFarJoin.response found, long rid)
    {
        var kept = MultiDataMgr<FarTeamInfo>.GetEx(rid);
        (kept.FarTeamInfoList, kept.FarTeamType) = (found.teamInfo, found.type);
        return null;
    }

    [Handles]
    public MessageRouteArg? OnApplyJoinTeamResponse(Team_ApplyJoinTeam.response answer, long rid) =>
        new() { name = answer.targetName };

    [Handles]
    public MessageRouteArg? OnTeamModifyTargetResponse(Team_ModifyTarget.response answer, long rid) =>
        new() { teamTargetId = answer.targetId };

    /// <summary>
    /// Empties the current role's team in place, so whoever holds the same collection sees it empty
    /// too.
    /// </summary>
    public void CleanTeamInfo()
    {
        Me.teamInfos?.Clear();
        if (Me.roleAttr.teamIndex != 0)
            Me.roleAttr.teamIndex = 0;
    }

    /// <summary>Nobody joins or leaves by this.</summary>
    private static void Sync(ICollection<TeamInfo> members, ICollection<TeamInfo> changes)
    {
        foreach (var change in changes)
        {
            // A change with partnerInfo is matched by partnerId, any other by the rid in its
            // roleAttr. If no member matches, it is skipped. A change that holds both is treated
            // as a partner only.
            if (change.partnerInfo is { } partner)
                members.FirstOrDefault(m => m.partnerInfo?.partnerId == partner.partnerId)?.partnerInfo.MergeFrom(partner);
            else if (change.roleAttr is { } role && members.FirstOrDefault(m => m.roleAttr?.rid == role.rid)?.roleAttr is { } member)
                Sync(member, role);
        }
    }

    /// <summary>
    /// Only fields that are present are copied. A change with hp 0 sets hp to 0, while one without
    /// hp leaves the old value, which a plain comparison with 0 couldn't tell apart.
    /// </summary>
    private static void Sync(RoleAttr member, RoleAttr change)
    {
        if (change.HasHp)
            member.hp = change.hp;
        if (change.HasHpMax)
            member.hpMax = change.hpMax;
        if (change.HasMp)
            member.mp = change.mp;
        if (change.HasMpMax)
            member.mpMax = change.mpMax;
        if (change.HasLevel)
            member.level = change.level;
        if (change.HasTrans)
            member.trans = change.trans;
        if (change.HasImageId)
            member.imageId = change.imageId;
        if (change.HasRidePetImage)
            member.ridePetImage = change.ridePetImage;
        if (change.HasBattlePetImage)
            member.battlePetImage = change.battlePetImage;
        if (change.HasTeamStatus)
            member.teamStatus = change.teamStatus;
    }
}
