namespace Client;

public static partial class ClientSendProtocolMsg
{
    /// <summary>Role 0 is the current one, known by its record.</summary>
    public static void SendRoleLogin(long rid)
    {
        if (rid == 0)
            rid = Me.rid;

        var q = new Role_RoleLogin.request { loginRid = rid, pcId = Role.pcId, clientVer = GameFrame.AppVersion };
        if (GameFrame.noLimitLogin)
        {
            q.noLimit = true;
            Log.Error("GameFrame.noLimitLogin");
        }

        if (string.IsNullOrEmpty(Role.pcIp))
            Log.Error("Role.pcIp == null");
        else
            q.pcIp = Role.pcIp;
        AskServer(q, rid);
    }

    public static void SendSystemHeart(long rid) =>
        AskServer(new System_Heart.request { clientTime = (long)((float)Clock.Now * 1000f) }, rid);

    public static void SendGMCmd(EGMType type, string args1, string args2, string args3, string args4) =>
        AskServer(new Other_GmCommand.request
        {
            type = (long)type,
            password = GMSettings.Get("password"),
            para1 = args1,
            para2 = args2,
            para3 = args3,
            para4 = args4,
        });

    public static void SendMapTransferTo(long point) => AskServer(new Transfer_TransferTo.request { point = point });
    public static void SendOtherTransfer(long point) => AskServer(new Transfer_OtherTransfer.request { point = point });
    public static void SendRoleWarp(int map, int x, int y) => AskServer(new Role_RoleWarp.request { map = map, x = x, y = y });

    public static void SendUnlockCreateRoleNum() => AskServer(new NewRole_UnlockCreateRoleNum.request());

    public static void SendNpcInteract(long id, long scriptId, long index, long itemCount) =>
        AskServer(new Npc_NpcInteract.request
        {
            npcId = id,
            npcArg = new() { scriptId = scriptId, itemShopIndex = index, itemBuyCount = itemCount },
        });

    public static void SendNpcInteract(long id, NpcInteractArgInfo npcInteractArgInfo) =>
        AskServer(new Npc_NpcInteract.request { npcId = id, npcArg = npcInteractArgInfo });

    public static void SendNpcInteractPet(long npcId, long scriptId, long taskId, long petIndex) =>
        AskServer(new Npc_NpcInteract.request
        {
            npcId = npcId,
            npcArg = new() { scriptId = scriptId, taskId = taskId, petIndex = petIndex },
        });

    public static void SendBusAirGo(long npcId) => Tell(new Role_BusAirGo.request { busNpc = npcId });

    public static void SendTaskRequestNavigate(long taskId, long map, long x, long y) =>
        AskServer(new Task_RequestNavigate.request { taskId = taskId, map = map, x = x, y = y });

    public static void SendTaskTransfer(long taskId) =>
        Common.SendProtocolMsg(new Task_Transfer.request { taskId = taskId }, session: false);
    public static void SendTaskReset(long groudId) => AskServer(new Task_NewTaskGiveUp.request { taskGroup = groudId });

    public static void SendRoleModifyFlag(long taskwaitThing, long type) =>
        Tell(new Role_RoleModifyFlag.request { taskwaitThing = taskwaitThing, taskwaitType = type });

    public static void SendTaskwaitThingCheck(long taskwaitThing, long taskwaitType) =>
        Tell(new Task_TaskwaitThingCheck.request { taskwaitThing = taskwaitThing, taskwaitType = taskwaitType });

    public static void SendRoleWalk(long map, List<Role_RoleWalk.request.WalkPos>? newWalkPath, long dir) =>
        Tell(new Role_RoleWalk.request { walkPath = newWalkPath, map = map, dir = dir });
}
