using System.Text;
using System.Threading;

namespace Client;

/// <summary>Takes a role's connection from nothing into the game, and carries the account's requests.</summary>
public sealed partial class AccountNetManager : SingletonTemplate<AccountNetManager>
{
    private const int LineLength = 128;

    private static int m_index;

    private readonly Lock _gate = new();
    private readonly Dictionary<long, object> loginRoling = [];
    private bool SendRoleLoginGameFlg;

    private readonly record struct Token(int Uid, int SubId);

    /// <summary>One of a list of logins; ignored while another of them is under way.</summary>
    public void SendRoleLoginGame(long rid, Action<bool> onLoginGameComplate)
    {
        if (SendRoleLoginGameFlg)
            return;
        SendRoleLoginGameFlg = true;
        Log.Info("SendRoleLoginGame GetGameSocketDriver:" + rid);
        Connect(rid, (driver, attempt, ok) =>
        {
            ok = ok && Enter(driver, attempt);
            if (ok)
                Log.Info("SendRoleLoginGame GetGameSocketDriver ok:" + rid);
            else if (driver.Become(E_ConnectState.ConnectFail, attempt))
                driver.Init(resetSession: true);
            Post(() =>
            {
                SendRoleLoginGameFlg = false;
                onLoginGameComplate(ok);
            });
        });
    }

    /// <summary>A login that ends in the game, or in a tip.</summary>
    public void SendRoleLoginGame(long rid)
    {
        if (Begin(rid, busyTip: TextId.Connecting) is not { } ticket)
            return;
        Connect(rid, (driver, attempt, ok) =>
        {
            if (ok && Enter(driver, attempt))
                Post(driver, EnterGame);
            else if (driver.Become(E_ConnectState.ConnectFail, attempt))
                Post(StayOut);
            End(rid, ticket);
        });
    }

    /// <summary>Restores a connection that was lost.</summary>
    public void SendReRoleLoginGame(long rid)
    {
        if (Begin(rid, busyTip: TextId.RoleIsEntering) is not { } ticket)
            return;
        Interlocked.Increment(ref SocketDriver.s_DisConnectCount);
        Connect(rid, (driver, attempt, ok) =>
        {
            // The next attempt begins as soon as this one is known to have failed.
            End(rid, ticket);
            if (ok && Enter(driver, attempt))
            {
                Interlocked.Exchange(ref SocketDriver.s_DisConnectCount, 0);
                Post(driver, () => Reenter(rid));
            }
            else
            {
                // Another attempt with the same password would fare no better.
                var (state, why) = Refusal switch
                {
                    LoginRefusal.UnknownAccount => (E_ConnectState.ReConnectAutoFail, TextId.LoginExpired),
                    LoginRefusal.FullServer => (E_ConnectState.ReConnectGameFail, TextId.QueueingForServer),
                    _ => (E_ConnectState.ReConnectGameFail, TextId.ServerUnreachable),
                };
                if (driver.Become(state, attempt))
                    Post(() => EventManager.OnNetException.BroadcastMessage(state, Text(why)));
            }
        });
    }

    /// <summary>The line stands again: the server tells everything anew, for much may have happened meanwhile.</summary>
    public static void Reenter(long rid)
    {
        AOIHandler.Instance.ForgetOthers(rid);
        var role = MultiDataMgr<Role>.GetEx(rid);
        if (role.loginOk)                                                  // or it was lost again before it was told anything
            role.Return();
        Singleton<RoleLogic>.Instance.OnRoleLogin(rid);
        ClientSendProtocolMsg.SendRoleLogin(rid);
    }

    public void ClearAllLoginRoling()
    {
        lock (_gate)
            loginRoling.Clear();
    }

    /// <summary>Logs one role in after the other, each until it is in the game. Neither callback is ever called.</summary>
    public IEnumerator SendOneKeyRoleLoginGame(List<long> ridList, Action<long>? onComplate, Action<bool>? mustLoginRole)
    {
        const float retry = 1, repeat = 3;
        foreach (var rid in ridList.ToArray())
        {
            var connected = false;
            var next = 0.0;
            while (!connected)
            {
                if (Clock.Now >= next)
                {
                    SendRoleLoginGame(rid, ok =>
                    {
                        connected = ok;
                        next = Clock.Now + retry;
                    });
                }

                yield return null;
            }

            for (next = 0; !Role.hadLoginRid.ContainsKey(rid);)
            {
                if (Clock.Now >= next)
                {
                    // What is left of an earlier login would mix with what the server sends now.
                    Role.realCurLoginRid = rid;
                    if (next == 0)
                        Singleton<RoleLogic>.Instance.OnRoleLogin(rid);
                    ClientSendProtocolMsg.SendRoleLogin(rid);
                    next = Clock.Now + repeat;
                    Log.Info("再次尝试 SendRoleLogin：" + rid);
                }

                yield return null;
            }

            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Runs on the thread that has connected, and blocks it.</summary>
    public void LoginGameProtocol(SocketDriver scoket, bool b, SocketDriver.ConnectCallBack callBack)
    {
        if (b && GetTokenInfo(scoket) is { } token)
        {
            callBack(ContrastToken(scoket, token));
            return;
        }

        if (b)
            Log.Error("LoginGameProtocol GetTokenInfo error");
        else
            Refusal = LoginRefusal.NoConnection;
        callBack(false);
    }

    private Token? GetTokenInfo(SocketDriver scoket)
    {
        var text = $"{B64("1")}|{B64(Role.account)}|{B64(Role.password)}|{B64(Role.gameServerNode)}|{B64(Role.pcId)}";
        var answer = Exchange(scoket, text);
        Refusal = Why(answer);
        if (string.IsNullOrEmpty(answer))
        {
            Log.Error("GetTokenInfo res nil");
            return null;
        }

        // A key of another length would encrypt with nothing.
        if (answer.Split('|') is not [var uid, var subId, var key, ..] || !int.TryParse(uid, out var u) || !int.TryParse(subId, out var s)
            || Encoding.UTF8.GetBytes(key) is not { Length: 8 } bytes)
            return null;
        (scoket.des_key, Refusal) = (bytes, LoginRefusal.None);
        return new(u, s);
    }

    private bool ContrastToken(SocketDriver scoket, Token token)
    {
        var index = Interlocked.Increment(ref m_index);
        var hand = $"{B64($"{token.Uid}")}@{B64(Role.gameServerNode)}#{B64($"{token.SubId}")}:{index}";
        var proof = Crypt.hmac64(Crypt.hashkey(hand), scoket.des_key);
        var answer = Exchange(scoket, $"{B64("2")}|{hand}:{Convert.ToBase64String(proof)}") ?? "";
        if (answer.StartsWith("200", StringComparison.Ordinal))
            return true;
        Refusal = Why(answer);
        Log.Error("ContrastToken error:" + answer);
        return false;
    }

    /// <summary>One frame out, one line back; none when there is no answer, or one that is not base64.</summary>
    private static string? Exchange(SocketDriver scoket, string text)
    {
        var line = new byte[LineLength];
        if (scoket.Socket.TcpSend(Encoding.UTF8.GetBytes(text), isSession: true) <= 0
            || scoket.Socket.TcpRecvLine(line) is not (> 0 and var length))
            return null;
        try
        {
            return Encoding.UTF8.GetString(Convert.FromBase64String(Encoding.UTF8.GetString(line, 0, length).Trim('\0')));
        }
        catch (FormatException)
        {
            return null;
        }
    }

    private static string B64(string? text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text ?? ""));

    private static void Post(Action work) => TaskQueue.Instance.PushTask(new MainThreadTask(work));

    /// <summary>Unless the role is logged out before that.</summary>
    private static void Post(SocketDriver driver, Action work) => Post(() =>
    {
        if (!driver.m_ExitThread)
            work();
    });

    private void Connect(long rid, Action<SocketDriver, int, bool> ended)
    {
        var driver = Common.m_ThreadPoolMgr.GetGameSocketDriver(rid);
        driver.baseProtol = LoginGameProtocol;
        driver.Init(resetSession: true);
        var attempt = driver.Attempt;
        driver.ConnectAsync(NetDataManager.Instance.GetConnectIp(true), NetDataManager.Instance.GetGamePort(),
            ok => ended(driver, attempt, ok));
    }

    private static bool Enter(SocketDriver driver, int attempt) =>
        driver.Become(E_ConnectState.PacketGame, attempt) && Common.m_ThreadPoolMgr.Serve(driver);

    private object? Begin(long rid, TextId busyTip)
    {
        var ticket = new object();
        lock (_gate)
        {
            if (loginRoling.TryAdd(rid, ticket))
                return ticket;
        }

        Tip(busyTip);
        return null;
    }

    /// <summary>After a logout the role may be logging in anew: that login's entry stays.</summary>
    private void End(long rid, object ticket)
    {
        lock (_gate)
        {
            if (loginRoling.GetValueOrDefault(rid) == ticket)
                loginRoling.Remove(rid);
        }
    }
}
