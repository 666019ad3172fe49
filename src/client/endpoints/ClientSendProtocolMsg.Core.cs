/*
 * Sends the basic requests of a role: login, heartbeat, GM commands, travel, talking to NPCs,
 * tasks and walking. Methods fill a request and pass it on with the role's id, through AskServer
 * or, for notices, through Tell. Login and heartbeat also draw on the client's state, namely Role,
 * GameFrame and Clock, while the others use little but their arguments.
 */
namespace Client;

public static partial class ClientSendProtocolMsg
{
    /// <summary>Role 0 is the current one, known by its record.</summary>
    public static void SendRoleLogin(long rid)
    {
        // This has to come before the request is built, as rid is used both as loginRid and as the
        // role for which it is sent.
        if (rid == 0)
            rid = Of(0).rid;

        var q = new Role_RoleLogin.request { loginRid = rid, pcId = Role.pcId, clientVer = GameFrame.AppVersion };
        if (GameFrame.noLimitLogin)
        {
            q.noLimit = true;
            Log.Remark("GameFrame.noLimitLogin");
        }

        // A missing address is logged but doesn't stop the login, which then goes out with pcIp
        // unnamed.
        if (string.IsNullOrEmpty(Role.pcIp))
            Log.Error("Role.pcIp == null");
        else
            q.pcIp = Role.pcIp;
        AskServer(q, rid);
    }

    public static void SendSystemHeart(long rid)
    {
        // The clock's value is multiplied by 1000 and the fraction cut off, so 12.5 becomes 12500.
        var beat = new System_Heart.request { clientTime = (long)((float)Clock.Now * 1000f) };
        // isBusy is named only when true; otherwise the field is left out rather than sent as
        // false.
        if (WouldFightDisturb(rid))
            beat.isBusy = true;
        AskServer(beat, rid);
    }

    /// <summary>Whether a fight of this role would take away what the player looks at.</summary>
    private static partial bool WouldFightDisturb(long rid);

    /// <summary>
    /// The password is read from GMSettings at each call, so callers pass only the type and four
    /// texts.
    /// </summary>
    public static void SendGMCmd(EGMType type, string args1, string args2, string args3, string args4, long rid) =>
        AskServer(new Other_GmCommand.request
        {
            type = (long)type,
            password = GMSettings.Get("password"),
            para1 = args1,
            para2 = args2,
            para3 = args3,
            para4 = args4,
        }, rid);

    public static void SendMapTransferTo(long point, long rid) => AskServer(new Transfer_TransferTo.request { point = point }, rid);
    public static void SendOtherTransfer(long point, long rid) => AskServer(new Transfer_OtherTransfer.request { point = point }, rid);
    public static void SendLeadTo(long npcId, long map, long rid) => Tell(new Transfer_LeadTo.request { npcId = npcId, map = map }, rid);
    public static void SendRoleWarp(int map, int x, int y, long rid) =>
        AskServer(new Role_RoleWarp.request { map = map, x = x, y = y }, rid);

    public static void SendUnlockCreateRoleNum(long rid) => AskServer(new NewRole_UnlockCreateRoleNum.request(), rid);

    /// <summary>
    /// Builds the arguments for a purchase or a script. The overload below takes a finished
    /// NpcInteractArgInfo for other combinations, and SendNpcInteractPet names a task and a pet
    /// instead of shop fields.
    /// </summary>
    public static void SendNpcInteract(long id, long scriptId, long index, long itemCount, long rid) =>
        AskServer(new Npc_NpcInteract.request
        {
            npcId = id,
            npcArg = new() { scriptId = scriptId, itemShopIndex = index, itemBuyCount = itemCount },
        }, rid);

    public static void SendNpcInteract(long id, NpcInteractArgInfo npcInteractArgInfo, long rid) =>
        AskServer(new Npc_NpcInteract.request { npcId = id, npcArg = npcInteractArgInfo }, rid);

    public static void SendNpcInteractPet(long npcId, long scriptId, long taskId, long petIndex, long rid) =>
        AskServer(new Npc_NpcInteract.request
        {
            npcId = npcId,
            npcArg = new() { scriptId = scriptId, taskId = taskId, petIndex = petIndex },
        }, rid);

    public static void SendBusAirGo(long npcId, long rid) => Tell(new Role_BusAirGo.request { busNpc = npcId }, rid);

    public static void SendTaskRequestNavigate(long taskId, long map, long x, long y, long rid) =>
        AskServer(new Task_RequestNavigate.request { taskId = taskId, map = map, x = x, y = y }, rid);

    public static void SendTaskTransfer(long taskId, long rid) => Tell(new Task_Transfer.request { taskId = taskId }, rid);
    /// <summary>
    /// The number is a task group, not the taskId that the neighbouring methods take.
    /// </summary>
    public static void SendTaskReset(long groudId, long rid) => AskServer(new Task_NewTaskGiveUp.request { taskGroup = groudId }, rid);

    public static void SendRoleModifyFlag(long taskwaitThing, long type, long rid) =>
        Tell(new Role_RoleModifyFlag.request { taskwaitThing = taskwaitThing, taskwaitType = type }, rid);

    /// <summary>
    /// Carries the same two values as SendRoleModifyFlag but in a request of its own, so the two
    /// aren't interchangeable.
    /// </summary>
    public static void SendTaskwaitThingCheck(long taskwaitThing, long taskwaitType, long rid) =>
        Tell(new Task_TaskwaitThingCheck.request { taskwaitThing = taskwaitThing, taskwaitType = taskwaitType }, rid);

    /// <summary>
    /// Calls SendProtocolMsg itself to set isEachTime, as battle commands do.
    /// </summary>
    public static void SendRoleDirChange(long dir, long rid) =>
        SendProtocolMsg(new Role_RoleDirChange.request { dir = dir }, session: false, rid, isEachTime: true);

    /// <summary>
    /// The path may be null and is assigned as it is; map and dir are named in either case.
    /// </summary>
    public static void SendRoleWalk(long map, List<Role_RoleWalk.request.WalkPos>? newWalkPath, long dir, long rid) =>
        Tell(new Role_RoleWalk.request { walkPath = newWalkPath, map = map, dir = dir }, rid);
}
