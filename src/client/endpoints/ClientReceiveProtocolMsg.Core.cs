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
        if (IsInWindow(rid) || Role.IsTold(tip, rid))
            Tip((TextId)tip.lanID, [.. tip.paraList.OrEmpty()]);
    }

    [Handles]
    public static void OnSystemSpecilTipResponse(Other_SystemSpecilTip.request tip, long rid)
    {
        if (IsInWindow(rid) || Role.IsTold(tip, rid))
            Tip(StringUtil.PareSystemTip((TextId)tip.lanID, tip.paraList.OrEmpty()), inChat: true);
    }
}
