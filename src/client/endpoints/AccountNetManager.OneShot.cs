/*
 * Asks the account server for phone codes, phone logins and the creation or deletion of roles,
 * with one new connection per request. The public methods fill in a request and pass it to
 * AskOnce, the phone ones by way of AskByPhone. AskOnce claims the kind in _busy, as the HTTP
 * requests do, connects, and queues the answer as a task that frees the kind and then runs the
 * callback. A connection error is queued as well and leads to Finish.
 */
namespace Client;

// What accounts that log in by phone code ask instead, each over a connection of its own.
public sealed partial class AccountNetManager
{
    public SConnectScoket? SendGetPhoneLoginCode(Action<bool, System_GetLoginPhoneCode.response?> callback) => AskByPhone(
        new System_GetLoginPhoneCode.request
        {
            phone = Role.account,
            pcId = Role.pcId,
            language = Chinese,
            clientVer = GameFrame.AppVersion,
        }, callback);

    public SConnectScoket? SendGetPhoneLoginCodeStatus(Action<bool, System_GetLoginPhoneCodeStatus.response?> callback) =>
        AskByPhone(new System_GetLoginPhoneCodeStatus.request { phone = Role.account, pcId = Role.pcId, clientVer = GameFrame.AppVersion },
            callback);

    public SConnectScoket? SendPhoneLogin(Action<bool, System_LoginPhone.response?> callback) => AskByPhone(
        new System_LoginPhone.request
        {
            passWord = Role.password,
            phone = Role.account,
            pcId = Role.pcId,
            language = Chinese,
            clientVer = GameFrame.AppVersion,
        }, callback);

    /// <summary>
    /// Shares its kind with SendCreateRole, so a role cannot be created in both ways at once.
    /// </summary>
    public void NewSendCreateRole(RoleEditData roleEditData) =>
        AskOnce<AccountProtocol_CreateRoleByPhoneCode.response>(Busy.createRoleing, new AccountProtocol_CreateRoleByPhoneCode.request
        {
            name = roleEditData.name,
            imageId = roleEditData.imageId,
            headId = roleEditData.headId,
            earth = roleEditData.earth,
            water = roleEditData.water,
            fire = roleEditData.fire,
            wind = roleEditData.wind,
            vitality = roleEditData.vitality,
            strength = roleEditData.strength,
            stamina = roleEditData.stamina,
            speed = roleEditData.speed,
            phone = Role.account,
            pcId = Role.pcId,
            gameNode = Role.gameServerNode,
            language = Chinese,
        }, (ok, answer) =>
        {
            // Success takes both ok and an id of at least 1. Otherwise a null answer means that
            // the connection failed, and a present one explains itself by its result code.
            if (ok && answer is { rid: >= 1 })
                RoleCreated(answer);
            else
                Tip(answer == null ? TextId.ConnectingFailed : WhyNoRole($"{answer.result}"));
        });

    public void NewSendDelRole(long rid) =>
        AskOnce<AccountProtocol_NewDeleteRoleByPhoneCode.response>(Busy.deleteRoleing, new AccountProtocol_NewDeleteRoleByPhoneCode.request
        {
            rid = rid,
            account = Role.account,
            pcId = Role.pcId,
            language = Chinese,
            gameNode = Role.gameServerNode,
        }, (ok, answer) =>
        {
            // A list that came along is used before the outcome is judged, so the areas are
            // updated even if the deletion was refused.
            if (answer?.areaList is { } areas)
                Singleton<LoginLogic>.Instance.UpdateAreaList(areas);
            if (!ok || answer == null)
            {
                Tell(Text(answer == null ? TextId.ConnectingFailed : TextId.DeletingRoleFailed));
            }
            else if (answer.errorNo == 0)
            {
                Tell(Text(TextId.RoleDeleted));
                EventManager.OnDeleteRole.BroadcastMessage(answer.rid);
            }
            else
            {
                ShowDeleteError(answer.errorNo);
            }
        });

    private void RoleCreated(AccountProtocol_CreateRoleByPhoneCode.response answer)
    {
        if (answer.areaList is { } areas)
            Singleton<LoginLogic>.Instance.UpdateAreaList(areas);
        // The first role goes into the game at once. With another one already logged in, the
        // SwitchRole state takes over and is given the current state along with the new id.
        if (Role.hadLoginRid.Count == 0)
            EnterWith(answer.rid);
        else
            StateMachine.Instance.ChangeState<SwitchRole>(new SwitchRoleData(StateMachine.Instance.CurrentState,
                answer.rid, isCreateRoleLogin: true));
    }

    /// <summary>
    /// All requests made through here share one kind, so asking for a code, asking for its status
    /// and logging in exclude one another.
    /// </summary>
    private SConnectScoket? AskByPhone<R>(SprotoTypeBase request, Action<bool, R?> callback)
        where R : SprotoTypeBase => AskOnce(Busy.sendPhoneing, request, callback);

    /// <summary>The answer comes on the connection's thread, the callback on the main one.</summary>
    private SConnectScoket? AskOnce<R>(Busy kind, SprotoTypeBase request, Action<bool, R?> callback) where R : SprotoTypeBase
    {
        // When the kind is taken, the caller gets null, nothing is sent and the callback is not
        // called; Claim has already shown a tip.
        if (!Claim(kind))
            return null;

        var connection =
            new SConnectScoket(NetDataManager.Instance.GetConnectIp(true), NetDataManager.Instance.accountServerPort, needEncryp: true);
        ShowWait();
        connection.NewConnect<SprotoTypeBase, R>(
            request,
            (ok, answer) => TaskQueue.Instance.PushTask(new NetTask<R>(ok, answer, (result, record) =>
            {
                // Freed before the callback runs, so that the callback can itself start another
                // request of this kind.
                _busy.Remove(kind);
                callback(result, record);
            })),
            error =>
            {
                Log.Info("ErrorMessage");
                // Finish changes _busy and the wait prompt, which belong to the main thread, so it
                // is queued and not run here. It frees the other kinds too.
                Post(Finish);
            });
        return connection;
    }
}
