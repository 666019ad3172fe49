/*
 * Handles family matters: answers to the player's own actions, and notices about applicants and
 * manor fights. The answers go to Say, mostly with a text for failure and sometimes one for
 * success. The notices instead update role state or raise events, and use IsCurrent to keep other
 * roles' news from the events.
 */
namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    /// <summary>
    /// The first text is for failure, the one named done for success; where done is left out, no
    /// success text is given.
    /// </summary>
    [Handles]
    public static void OnNewCreateGuildResponse(NewGuild_NewCreateGuild.response answer, long rid) =>
        Say(answer, rid, TextId.FoundingFamilyFailed, done: TextId.FamilyFounded);

    [Handles]
    public static void OnNewGuildChangeDeclarResponse(NewGuild_NewGuildChangeDeclar.response answer, long rid) =>
        Say(answer, rid, TextId.ChangingDeclarationFailed);

    [Handles]
    public static void OnNewGuildApplyListResponse(NewGuild_NewGuildApplyList.response answer, long rid) =>
        Say(answer, rid, TextId.GettingApplicantsFailed);

    [Handles]
    public static void OnNewGuildApplyInGuildResponse(NewGuild_NewGuildApplyInGuild.response answer, long rid) =>
        Say(answer, rid, TextId.FamilyActionFailed);

    [Handles]
    public static void OnNewGuildJoinGuildResponse(NewGuild_NewGuildJoinGuild.response answer, long rid) =>
        Say(answer, rid, TextId.JoiningFamilyFailed, done: TextId.AppliedToFamily);

    [Handles]
    public static void OnNewGuildChangePostResponse(NewGuild_NewGuildChangePost.response answer, long rid) =>
        Say(answer, rid, TextId.FamilyActionFailed);

    [Handles]
    public static void OnNewGuildChangeBadgeResponse(NewGuild_NewGuildChangeDiyIcon.response answer, long rid) =>
        Say(answer, rid, TextId.FamilyActionFailed);

    [Handles]
    public static void OnNewGuildSetAutoReciveResponse(NewGuild_NewGuildSetAutoRecive.response answer, long rid) =>
        Say(answer, rid, TextId.SettingAutoAcceptFailed);

    [Handles]
    public static void OnNewGuildManorGiftResponse(NewGuild_NewGuildManorGift.response answer, long rid) =>
        Say(answer, rid, TextId.ManorGiftNotSent, done: TextId.ManorGiftSent);

    /// <summary>
    /// Turns the count into a yes or no for the red point: 3 waiting gives true, 0 gives false and
    /// so clears it. Counts for other roles are dropped.
    /// </summary>
    [Handles]
    public static void SendGuildApplyRoleNum(NewGuild_SendGuildApplyRoleNum.request waiting, long rid)
    {
        if (IsCurrent(rid))
            EventManager.OnRedPointFamily.BroadcastMessage(waiting.num > 0);
    }

    [Handles]
    public static void SendManorFightIsOpen(Other_SendManorFightIsOpen.request fight, long rid)
    {
        // Stored before the check, so the flag is kept for every role and not just the current
        // one. A manorId of 0 marks the fight as over or absent.
        MultiDataMgr<Role>.GetEx(rid).IsManorFought = fight.manorId > 0;
        if (IsCurrent(rid))
            EventManager.SendManorFightIsOpen.BroadcastMessage(fight.manorId > 0);
    }

    [Handles]
    public static void SendManorFightNewspaper(Other_SendManorFightNewspaper.request told, long rid)
    {
        if (!IsCurrent(rid))
            return;
        // The flag sits on Role itself, not on the role found by rid, hence the early return
        // above. It is set before the event, so listeners that read it find it true.
        Role.HasNewspaper = true;
        EventManager.OnManorFightNewsPaper.BroadcastMessage();
    }

    [Handles]
    public static void GetNewManorFightReg(NewGuild_NewManorFightReg.response answer, long rid) => Say(answer, rid);
}
