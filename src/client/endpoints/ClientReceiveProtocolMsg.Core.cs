namespace Client;

public static partial class ClientReceiveProtocolMsg
{
    [Handles]
    public static void OnRoleInfoListResponse(Role_RoleInfoList.request list, long rid)
    {
        if (list.roleAttr == null)
            return;

        var helper = new AOIHandleHelper(rid, list);
        AOIHandler.Instance.AddHandleHelper(helper);
        helper.HandleRoleData();
        EventManager.OnUpdateRoleInfo.BroadcastMessage(list.roleAttr);
    }

    [Handles]
    public static void OnSystemTipResponse(Other_SystemTip.request tip, long rid)
    {
        var text = (TextId)tip.lanID;
        if (text == TextId.AskedIntoFamily && tip.paraList is [var recruiter, var family])
            MultiDataMgr<Role>.GetEx(rid).FamiliesOffered[recruiter] = family;
        var rings = !Role.IsOnWay && (RingsForAll(text) || IsCallToWar(text) || text switch
        {
            _ when IsDefeat(text) => FightsApart(rid),
            TextId.BattleWon or TextId.DuelLost => false,
            _ => IsCommanded(rid),
        });
        if (rid != Role.realCurLoginRid
            && (text.IsOfTheMoment() || IsDefeat(text) && !FightsApart(rid) || IsCallToWar(text) && IsInShownFamily(rid)))
            return;
        var isHeard = IsSharedNews(text, rid) ? Role.IsToldOnce(tip, rid) : rings || IsInWindow(rid) || Role.IsTold(tip, rid);
        var role = MultiDataMgr<Role>.GetEx(rid);
        if (!isHeard || role.HasHeard(tip) || role.HasReadBeforeLoss(tip))
            return;
        // All that a battle has brought has just been told, thing by thing.
        if (text is TextId.BattleWonAway or TextId.CaughtWithoutYou or TextId.UsedUpMeanwhile && role.FoughtAtLoss is { } fought)
        {
            if (fought && text == TextId.BattleWonAway)
                Tip(TextId.BattleWonWithoutYou);
            return;
        }

        if (rings && rid != Role.realCurLoginRid)
            Tip(TextId.ToldToRole, Role.LinkTo(rid), LanguageUtil.InBothScripts(text, [.. tip.paraList.OrEmpty()]));
        else
            Tip(LanguageUtil.InBothScripts(text, [.. tip.paraList.OrEmpty()]), inChat: text != TextId.WaitingForSlower);
    }

    /// <summary>The bell leads to what waits for any of the player's roles, who may have answered before he turns to that one.</summary>
    private static bool RingsForAll(TextId text) => text is >= TextId.AskedIntoFamily and <= TextId.AskedForTrade;

    /// <summary>It would be over when the player turns to the role. The shown one hears of its own family by itself.</summary>
    private static bool IsCallToWar(TextId text) => text is TextId.ManorWarSoon or TextId.OwnManorWarSoon;

    private static bool IsInShownFamily(long rid) =>
        MultiDataMgr<Role>.GetEx(rid).roleAttr.guildId == Singleton<Role>.Instance.roleAttr.guildId;

    private static bool IsDefeat(TextId text) => text is TextId.BattleLost or TextId.BattleLostStones or TextId.MasterWon;

    /// <summary>It is the same for all who hear it, of whom several may be the player's.</summary>
    private static bool IsSharedNews(TextId text, long rid) => text
        is TextId.JoinedFamily or TextId.LeftFamily or TextId.SentOutOfFamilyByElders or TextId.ManyJoinedFamily or TextId.WantsIntoFamily
        or TextId.NewFamilyLeader or TextId.NewFamilyElder or TextId.NoFamilyPostAnyMore
        or TextId.FamilyTookManor or TextId.FamilyKeptManor or TextId.FamilyLostManor or TextId.FamilyInNextManorWar
        or TextId.OwnManorWarWon or TextId.ManorWarDecided or TextId.ManorWarDecidedByTime or TextId.ManorWarWithoutWinner
        or TextId.LeaderPaidForAll or TextId.LeaderFledFromCave
        || text is TextId.BattleWon or TextId.DuelLost && !FightsApart(rid);

    /// <summary>Whoever has lost alone stands there until the player comes back. A team says so once, and not if he has seen it.</summary>
    private static bool FightsApart(long rid) =>
        MultiDataMgr<Role>.GetEx(rid).roleAttr is { IsLed: false } role && !role.teamRids.OrEmpty().Contains(Role.realCurLoginRid);

    [Handles]
    public static void OnSystemSpecilTipResponse(Other_SystemSpecilTip.request tip, long rid)
    {
        if (IsInWindow(rid) || Role.IsTold(tip, rid))
            Tip(StringUtil.PareSystemTip((TextId)tip.lanID, tip.paraList.OrEmpty()), inChat: true);
    }

    /// <summary>Routed from here, since what other roles hear leads nowhere by itself.</summary>
    [Handles]
    public static void OnSystemCommonNotifyResponse(System_CommonNotify.request notice, long rid)
    {
        if (IsInWindow(rid) || Role.IsTold(notice, rid))
            MessageRoute.Route(notice.GetType(), new() { notifyType = notice.notifyType, notifyArg = notice.notifyArg });
    }
}
