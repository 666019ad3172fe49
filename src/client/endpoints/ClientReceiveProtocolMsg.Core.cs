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
        var rings = !Role.IsOnWay
            && (RingsForAll(text) || (text is TextId.BattleLost or TextId.BattleLostStones && FightsApart(rid)));
        if (!rings && !IsInWindow(rid) && !Role.IsTold(tip, rid) || MultiDataMgr<Role>.GetEx(rid).HasHeard(tip))
            return;
        if (rings && rid != Role.realCurLoginRid)
            Tip(TextId.ToldToRole, Role.LinkTo(rid), LanguageUtil.InBothScripts(text, [.. tip.paraList.OrEmpty()]));
        else
            Tip(text, [.. tip.paraList.OrEmpty()]);
    }

    /// <summary>The bell leads to what waits for any of the player's roles, who may have answered before he turns to that one.</summary>
    private static bool RingsForAll(TextId text) => text is >= TextId.AskedIntoFamily and <= TextId.AskedForTrade;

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
