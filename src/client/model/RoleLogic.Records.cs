/*
 * Takes in the server's records of the account's own roles and its answers to logins, warps and
 * journeys, and passes them on as events. Records are merged by MakeRoleInfoArg, which returns a
 * route argument, or null when there is nothing to route. ShowStaticNpc brings the people needed
 * by tasks into otherRoles, the same dictionary that OnRoleLogin empties.
 */
namespace Client;

// Records of the account's own roles, and what the server says to warps and journeys.
public partial class RoleLogic
{
    public MessageRouteArg? OnRoleInfoResponse(SprotoTypeBase msg, long rid) => MakeRoleInfoArg(((Role_RoleInfo.request)msg).roleAttr, rid);

    /// <summary>Merges a record into its role and tells who shows what has changed.</summary>
    public MessageRouteArg? MakeRoleInfoArg(RoleAttr? record, long rid)
    {
        // A record without a rid is dropped. One with a status must also pass CanUpdate; one
        // without a status skips that question.
        if (record is not { HasRid: true } || record.HasStatus && !AOIHandler.Instance.CanUpdate(rid, record))
            return null;

        var role = MultiDataMgr<Role>.GetEx(rid);
        // Comes before the merge, while the role still has its earlier values.
        if (role.loginOk)
            AOIHandler.Instance.CopyMainRole(rid);
        AOIHandler.Instance.FilterRoleData(record, role);
        // Goes by which fields came along, not by whether they differ: the same amount sent again
        // is announced too.
        if (record.HasStone || record.HasDenar || record.HasLockDenar || record.HasGold || record.HasCashPoint)
            EventManager.OnCurrencyChange.BroadcastMessage(record.rid);
        if (record.rid == Role.realCurLoginRid)
            TellOfCurrentRole(record);
        EventManager.OnRoleInfo.BroadcastMessage(rid);
        if (record.HasIsAuto)
            EventManager.RefreshRoleBattleAuto.BroadcastMessage(rid);
        return new() { isMainRole = true, rid = record.rid };
    }

    /// <summary>Too many logins from one address are refused.</summary>
    public MessageRouteArg? OnRoleLoginResponse(SprotoTypeBase msg, long rid)
    {
        // Any other message, or a response without the flag, counts as a successful login.
        if (msg is Role_RoleLogin.response { ipMaxFlg: true })
        {
            EventManager.OnREPLACE.BroadcastMessage();
            UITool.ShowRollTipMsgBox(Text(40000000105), isSendToChat: true);
            StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(isLoginOutAll: true));
            return null;
        }

        EventManager.OnRoleLoginOk.BroadcastMessage(rid);
        return new() { rid = rid };
    }

    public MessageRouteArg? OnRoleLoginCompleteResponse(SprotoTypeBase msg, long rid)
    {
        var arg = new MessageRouteArg { rid = rid };
        LoginGame.RoleLoginCompleteResponse(arg);
        return arg;
    }

    public MessageRouteArg? OnRoleWarpResponse(SprotoTypeBase msg, long rid)
    {
        EventManager.OnWarpPointOk.BroadcastMessage(((Role_RoleWarp.response)msg).isOK, rid);
        return null;
    }

    /// <summary>
    /// Unlike the warp event, this one doesn't say which role it is about.
    /// </summary>
    public MessageRouteArg? OnRequestNavigateResponse(SprotoTypeBase msg, long rid)
    {
        EventManager.OnRequestNavigate.BroadcastMessage(((Task_RequestNavigate.response)msg).isOK);
        return null;
    }

    /// <summary>Shows people who are hidden until one of the role's tasks ends with them.</summary>
    public void ShowStaticNpc()
    {
        var role = Singleton<Role>.Instance;
        // A task without a row or an end npc gives 0 and falls out. Two tasks may end with the
        // same npc, and ToDictionary would throw on the second without DistinctBy.
        var wanted = role.taskInfos.Keys.Select(id => Common.m_Configs?.GetTaskByID(id, null)?.endNpc ?? 0)
            .Select(npc => npc > 0 ? Common.m_Configs!.GetNpcByID(npc, null) : null).OfType<NpcDefine>()
            .Where(npc => npc.map == role.roleAttr.map && !npc.visable).DistinctBy(npc => npc.ID).ToDictionary(npc => npc.ID);

        // Walks a copy, as the body takes entries out of otherRoles.
        foreach (var (id, other) in role.otherRoles.Where(o => o.Value.isStaticNpc).ToList())
        {
            // Remove tells whether the npc is still wanted and strikes it off at once. With 5 and
            // 7 shown and 7 and 9 wanted, 7 stays, 5 goes, and only 9 is left to add below.
            if (wanted.Remove(id))
                continue;
            role.otherRoles.Remove(id);
            AOIHandler.Instance.UpdateOtherRole(id, null, false);
        }

        foreach (var npc in wanted.Values)
        {
            // Keyed by the npc's ID among the other roles, so an entry already under that number
            // is replaced. isStaticNpc is what lets a later call find and remove it.
            role.otherRoles[npc.ID] = new()
            {
                isStaticNpc = true,
                roleAttr = new()
                {
                    rid = npc.ID,
                    nowPos = new() { x = npc.x, y = npc.y },
                    map = npc.map,
                    imageId = npc.imageId,
                    dir = npc.dir,
                    action = (long)ActionEnum.STAND,
                    roleType = (long)RoleType.NPC,
                },
            };
            // Called once the entry is in place, just as the loop above calls it after the
            // removal.
            AOIHandler.Instance.UpdateOtherRole(npc.ID, null, false);
        }
    }

    /// <summary>The server is about to send everything anew.</summary>
    public void OnRoleLogin()
    {
        // The collections are emptied and not replaced, so whoever holds one sees it empty too.
        // Skills and buffs may still be null.
        var role = Singleton<Role>.Instance;
        role.itemInfos.Clear();
        role.petInfos.Clear();
        role.taskInfos.Clear();
        role.roleAttr.skills?.Clear();
        role.roleAttr.buffs?.Clear();
        role.otherRoles.Clear();
        Singleton<Friend>.Instance.m_FirendList.Clear();
    }

    /// <summary>
    /// The caller has checked that the record is the current role's, which matters as the image
    /// event names no role.
    /// </summary>
    private static void TellOfCurrentRole(RoleAttr record)
    {
        if (record.HasImageId || record.HasRidePetImage)
            EventManager.OnRoleImageChange.BroadcastMessage();
        if (record.HasFastBattleFlg)
            EventManager.OnFastBattleChange.BroadcastMessage(record.rid, record.fastBattleFlg);
        if (record.HasTradeDepotFlg)
            EventManager.OnTradeDepotFlgChange.BroadcastMessage(record.rid, record.tradeDepotFlg);
    }
}
