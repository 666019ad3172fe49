/*
 * Takes in what the server tells of roles and broadcasts an event for the fields that came with
 * it. A login starts with OnRoleLogin, which empties the records and sets loginOk to false;
 * records then arrive through MakeRoleInfoArg, for the player's own role as for those around it.
 * Two numbers run through the code: rid is the role whose connection brought the message,
 * record.rid the role that the record is about.
 */
namespace Client;

// Records of roles, and how a login begins and ends.
public partial class RoleLogic
{
    [Handles]
    public MessageRouteArg? OnRoleInfoResponse(Role_RoleInfo.request told, long rid) => MakeRoleInfoArg(told.roleAttr, rid);

    /// <summary>Merges a record into its role and tells who shows what has changed.</summary>
    public MessageRouteArg? MakeRoleInfoArg(RoleAttr? record, long rid)
    {
        // A record without a rid belongs to nobody and is dropped. One that carries a status must
        // also pass CanUpdate; one without a status skips that test.
        if (record is not { HasRid: true } || record.HasStatus && !AOIHandler.Instance.CanUpdate(rid, record))
            return null;

        Emptied.Clear(record);
        var role = MultiDataMgr<Role>.GetEx(rid);
        var isOwn = record.rid == rid;
        // The copy has to be taken before FilterRoleData gets the record, or it would already hold
        // the new values. During a login loginOk is false and no copy is made.
        if (isOwn && role.loginOk)
            AOIHandler.Instance.CopyMainRole(rid);
        AOIHandler.Instance.FilterRoleData(record, isOwn ? role : InView(role, record.rid));
        if (isOwn && record.isWarp)
            AOIHandler.Instance.ForgetOthers(rid);
        if (isOwn)
            role.NoteVisit(role.roleAttr.map);
        // Sort weighs what tasks need against the level and trans in role.roleAttr, so it has to
        // run after the record is merged.
        if (isOwn && (record.HasLevel || record.HasTrans))
            Singleton<TaskLogic>.Instance.Sort(role);

        // Currency news names the role of the record, while OnRoleInfo below names the role of the
        // connection.
        if (record.HasStone || record.HasDenar || record.HasLockDenar || record.HasGold || record.HasCashPoint || record.HasActive)
            EventManager.OnCurrencyChange.BroadcastMessage(record.rid);
        if (record.rid == Role.realCurLoginRid)
            TellOfCurrentRole(record);
        EventManager.OnRoleInfo.BroadcastMessage(rid);
        if (record.HasIsAuto)
            EventManager.RefreshRoleBattleAuto.BroadcastMessage(rid);
        if (isOwn && record.HasAutoEncountFlag)
            EventManager.OnRoleLoopBattleFlg.BroadcastMessage(record.autoEncountFlag, rid);
        return new() { isMainRole = isOwn, rid = record.rid };
    }

    /// <summary>Too many logins from one address are refused.</summary>
    [Handles]
    public MessageRouteArg? OnRoleLoginResponse(Role_RoleLogin.response answer, long rid)
    {
        // Set before the answer is looked at, so a refusal counts as a response too.
        Common.roleLoginResponse = true;
        if (answer is Role_RoleLogin.response { ipMaxFlg: true })
        {
            EventManager.OnREPLACE.BroadcastMessage();
            Tip(TextId.TooManyRolesOfNetwork);
            StateMachine.Instance.ChangeState<LoginOut>(new LoginOutParam(isLoginOutAll: true));
            return null;
        }

        EventManager.OnRoleLoginOk.BroadcastMessage(rid);
        return new() { rid = rid };
    }

    [Handles]
    public MessageRouteArg? OnRoleLoginCompleteResponse(Role_LoginComplete.request told, long rid)
    {
        // The announcement is asked for only while hadLoginRid is empty, so a role that joins
        // others already in it doesn't ask again.
        if (Role.hadLoginRid.Count == 0)
            DataManager.Instance.SystemAnnouce();
        var arg = new MessageRouteArg { rid = rid };
        LoginGame.RoleLoginCompleteResponse(arg);
        return arg;
    }

    [Handles]
    public MessageRouteArg? OnRoleCreateResponse(Role_RoleCreate.response answer, long rid) => new() { rid = answer.rid };

    [Handles]
    public MessageRouteArg? OnGetRoleDetailResponse(Role_GetRoleDetail.response answer, long rid) =>
        new() { roleInfo = answer.roleAttr };

    /// <summary>The server is about to send everything anew. Until it has, nothing of it is news.</summary>
    public void OnRoleLogin(long rid = 0)
    {
        var (role, friends) = (MultiDataMgr<Role>.GetEx(rid), MultiDataMgr<Friend>.GetEx(rid));
        // While this is false, MakeRoleInfoArg takes no copy of the role and TaskLogic tells no
        // story for tasks that arrive.
        role.loginOk = false;
        // Items and pets are kept aside under their index; the other records are simply dropped.
        SetAside(role.itemInfos, role.formerItems);
        SetAside(role.petInfos, role.formerPets);
        role.roleAttr.skills?.Clear();
        role.taskInfos.Clear();
        role.buffInfos.Clear();
        role.roleAttr.buffs?.Clear();
        role.emailInfo.Clear();
        friends.m_FirendApplyList.Clear();
        friends.m_FirendList.Clear();
        role.otherRoles.Clear();
        // An empty list doesn't travel.
        Role.ClearBlackList();
    }

    /// <summary>A line may be lost again before anything has been told.</summary>
    private static void SetAside<T>(Dictionary<long, T> records, Dictionary<long, T> former)
    {
        // Entries are added to the former ones instead of replacing the whole table. If 30 items
        // are set aside and a second login starts before any has come back, records is empty and
        // the 30 stay.
        foreach (var (index, record) in records)
            former[index] = record;
        records.Clear();
    }

    /// <summary>
    /// On first sight of a role an empty one is stored under its rid and returned, so the caller's
    /// merge lands in the stored object.
    /// </summary>
    private static Role InView(Role role, long rid) =>
        role.otherRoles.TryGetValue(rid, out var other) ? other : role.otherRoles[rid] = new();

    /// <summary>
    /// The Has checks ask whether a field came with this record, not whether its value differs from
    /// before.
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
