/*
 * Sends the account server's HTTP requests for logging in, registering, changing a password and
 * creating or deleting a role, and acts on the answers. A Send method collects the values and
 * gives Start a function that makes the request; Start claims the request's kind in _busy, stops
 * an unfinished request before it, shows the wait prompt and runs the coroutine. The matching OK
 * handler calls Answered first, which frees the kind and ends the wait, and then reads the pieces
 * of the text. On a failed request httpGetErrorCb frees every kind instead. The requests by phone
 * code share _busy, so the two ways can block each other.
 */
using System.Globalization;
using System.Text.Json;

namespace Client;

// What the login and role screens ask of the account server over HTTP. Answers are pieces between bars, one of them JSON.
public sealed partial class AccountNetManager
{
    private const int Chinese = 40;

    /// <summary>
    /// The kinds of request under way. Claim adds one and refuses a second of the same kind; an
    /// answer removes its own, and Finish empties the set.
    /// </summary>
    private readonly HashSet<Busy> _busy = [];
    private Routine? m_Coroutine;
    /// <summary>
    /// The kind that m_Coroutine was last started for. It counts only while that coroutine runs,
    /// when Start needs it to free the kind of the request it stops.
    /// </summary>
    private Busy _running;

    /// <summary>For testers: adds a mark to the account login and goes to the chosen line alone.</summary>
    public bool isLoginTestMode;

    private enum Busy { sendAccounting, regAccounting, changeAccounting, createRoleing, deleteRoleing, sendPhoneing }

    public void SendAccountLogin(Action<bool, System_LoginAcccount.response> callback, bool isVisitorLogin)
    {
        var values = Account();
        values["passWord"] = Role.password;
        values["clientVer"] = GameFrame.AppVersion;
        values["isVisitorLogin"] = isVisitorLogin ? "1" : "0";
        values["language"] = $"{Chinese}";
        if (isLoginTestMode)
            values["testMode"] = "1";
        Start(Busy.sendAccounting,
            () => NetDataManager.Instance.loginAccounthttpGet("LoginAcccountByGet", values, SendAccountLoginOK, callback, httpGetErrorCb));
    }

    public void SendRegAccount(Action<bool, System_RegAccount.response> callback)
    {
        var values = Account();
        values["passWord"] = Role.password;
        values["phone"] = Role.phone;
        values["icode"] = Role.icode;
        Start(Busy.regAccounting,
            () => NetDataManager.Instance.regAccounthttpGet("RegAccountByGet", values, SendRegAccountOK, callback, httpGetErrorCb));
    }

    public void SendChangeAccount(Action<bool, System_ChangePassword.response> callback)
    {
        var values = Account();
        values["oldPassWord"] = Role.password;
        values["phone"] = Role.phone;
        values["newPassWord"] = Role.newPassword;
        Start(Busy.changeAccounting,
            () => NetDataManager.Instance.changeAccounthttpGet("ChangePasswordByGet", values,
                SendChangeAccountOK, callback, httpGetErrorCb));
    }

    public void SendCreateRole(RoleEditData roleEditData)
    {
        OrderedDictionary<string, string?> values = new() { ["serverNode"] = "account1", ["name"] = roleEditData.name };
        foreach (var (name, value) in new (string, int)[]
        {
            ("imageId", roleEditData.imageId), ("headId", roleEditData.headId), ("earth", roleEditData.earth),
            ("water", roleEditData.water),
            ("fire", roleEditData.fire), ("wind", roleEditData.wind), ("vitality", roleEditData.vitality),
            ("strength", roleEditData.strength),
            ("stamina", roleEditData.stamina), ("speed", roleEditData.speed),
        })
            values[name] = $"{value}";
        values["cdkey"] = Role.account;
        values["password"] = Role.password;
        values["gameNode"] = Role.gameServerNode;
        values["language"] = $"{Chinese}";
        Start(Busy.createRoleing, () => NetDataManager.Instance.httpGet("CreateRole", values, SendCreateRoleOK, httpGetErrorCb));
    }

    public void SendDelRole(long rid)
    {
        OrderedDictionary<string, string?> values = new()
        {
            ["serverNode"] = "account1",
            ["rid"] = $"{rid}",
            ["account"] = Role.account,
            ["passWord"] = Role.password,
            ["gameNode"] = Role.gameServerNode,
            ["language"] = $"{Chinese}",
        };
        Start(Busy.deleteRoleing, () => NetDataManager.Instance.httpGet("DeleteRole", values, SendDelRoleOK, httpGetErrorCb));
    }

    private static OrderedDictionary<string, string?> Account() =>
        new() { ["serverNode"] = "account1", ["pcId"] = Role.pcId, ["cdKey"] = Role.account };

    private void SendAccountLoginOK(string text, Action<bool, System_LoginAcccount.response> callback)
    {
        Answered(Busy.sendAccounting, "SendAccountLoginOK");
        var pieces = text.Split('|');
        if (pieces.Length > 2)
            Role.pcIp = pieces[2];
        // The mark guarantees that the split below yields at least two parts, so index 1 exists.
        // An empty host keeps the present one.
        if (!pieces[0].Contains("lac@@"))
            return;

        if (pieces[0].Split("@@")[1] is { Length: > 0 } host)
            NetDataManager.Instance.aliyunIp = host;
        if (Json<System_LoginAcccount.response>(pieces, 1) is { } answer)
            callback(true, answer);
    }

    private void SendRegAccountOK(string text, Action<bool, System_RegAccount.response> callback)
    {
        Answered(Busy.regAccounting, "SendRegAccountOK");
        var pieces = text.Split('|');
        if (pieces[0] == "RegAccountByGet" && Json<System_RegAccount.response>(pieces, 1) is { } answer)
            callback(true, answer);
    }

    private void SendChangeAccountOK(string text, Action<bool, System_ChangePassword.response> callback)
    {
        Answered(Busy.changeAccounting, "SendChangeAccountOK");
        var pieces = text.Split('|');
        // An answer that does not start with the request's name has a message in its first piece,
        // which is shown to the player as it is.
        if (pieces[0] != "ChangePasswordByGet")
            Tip(pieces[0], inChat: true);
        else if (Json<System_ChangePassword.response>(pieces, 1) is { } answer)
            callback(true, answer);
    }

    private void SendCreateRoleOK(string text)
    {
        Answered(Busy.createRoleing, "SendCreateRoleOK");
        var pieces = text.Split('|');
        if (pieces is not ["CreateRoleByGet", var code, ..])
            return;

        if (code != "1")
            Tip(WhyNoRole(code));
        // The new role's id is in the third piece and the areas are in the fourth. A success code
        // with fewer pieces, or with an id that is no number, changes nothing.
        if (code != "1" || pieces.Length < 4 || !Number(pieces[2], out var rid))
            return;

        if (Json<List<NewAreaList>>(pieces, 3) is { } areas)
            Singleton<LoginLogic>.Instance.UpdateAreaList(areas);
        // With a role already logged in, the new one is only announced; as the first role it logs
        // in straight away.
        if (Role.hadLoginRid.Count > 0)
            EventManager.OnCreateRoleSuccess.BroadcastMessage(true);
        else
            EnterWith(rid);
    }

    /// <summary>
    /// Also serves NewSendCreateRole, which passes its numeric result as text, so both ways of
    /// creating a role give the same tips.
    /// </summary>
    private static TextId WhyNoRole(string code) => code switch
    {
        "0" => TextId.LoginExpired,
        "3" => TextId.NameTaken,
        "4" => TextId.NoFreeRolePlace,
        "5" => TextId.NameTakenOrForbidden,
        _ => TextId.ActionFailed,
    };

    private void SendDelRoleOK(string text)
    {
        Answered(Busy.deleteRoleing, "SendDelRoleOK");
        var pieces = text.Split('|');
        // An answer of another name, a missing error piece and one that is no number all count as
        // a failed deletion.
        if (pieces is not ["NewDeleteRole", var error, ..] || !Number(error, out var errorNo))
        {
            Tell(Text(TextId.DeletingRoleFailed));
            return;
        }

        if (errorNo != 0)
        {
            ShowDeleteError(errorNo);
            return;
        }

        Tell(Text(TextId.RoleDeleted));
        // The areas and the id are read independently: a list that is missing or unreadable does
        // not keep the deletion from being broadcast.
        if (Json<List<NewAreaList>>(pieces, 2) is { } areas)
            Singleton<LoginLogic>.Instance.UpdateAreaList(areas);
        if (pieces.Length > 3 && Number(pieces[3], out var rid))
            EventManager.OnDeleteRole.BroadcastMessage(rid);
    }

    /// <summary>Up to 100 the server refuses for a reason of its own, above that the number tells how long to wait.</summary>
    private static void ShowDeleteError(long errorNo)
    {
        const long loginExpired = 2, notNow = 3;
        // 103 shows a wait of 3 days. 100 itself is not above the limit and ends in the general
        // failure message.
        if (errorNo > 100)
            Tip(TextId.RoleDeletableInDays, errorNo - 100);
        else if (errorNo is loginExpired or notNow)
            Tip(errorNo == notNow ? TextId.RoleNotDeletableNow : TextId.LoginExpired);
        else
            Tell(Text(TextId.DeletingRoleFailed));
    }

    private void EnterWith(long rid)
    {
        Role.realCurLoginRid = rid;
        SendRoleLoginGame(rid);
    }

    private void httpGetErrorCb(bool failed)
    {
        Finish();
        Tip(TextId.ServerUnreachable);
    }

    private void Start(Busy kind, Func<IEnumerator> request)
    {
        // Claimed before anything is stopped, so repeating a request that is still under way gives
        // a tip and leaves it running. Only a request of another kind replaces the current one.
        if (!Claim(kind))
            return;

        // The one before would never answer, so nor would it give its own kind free.
        if (m_Coroutine is { Running: true })
        {
            CoroutineMgr.Instance.StopCoroutine(EWorkType.UI, m_Coroutine);
            _busy.Remove(_running);
        }

        // Changed only after the stopped request's kind has been removed, since that step reads
        // the old value. The wait is shown before the coroutine starts, so that an answer cannot
        // end it too early.
        _running = kind;
        ShowWait();
        m_Coroutine = CoroutineMgr.Instance.StartCoroutine(EWorkType.UI, request());
    }

    private bool Claim(Busy kind)
    {
        if (_busy.Add(kind))
            return true;

        var tip = kind switch
        {
            Busy.sendAccounting => TextId.RoleIsEntering,
            Busy.createRoleing => TextId.CreatingRole,
            Busy.deleteRoleing => TextId.DeletingRole,
            _ => TextId.HandlingData,
        };
        Tip(tip);
        return false;
    }

    /// <summary>
    /// The OK handlers call this before they look at the text, so that a refused or unreadable
    /// answer still frees the kind and allows another try.
    /// </summary>
    private void Answered(Busy kind, string line)
    {
        Log.Info(line);
        _busy.Remove(kind);
        EndWait();
    }

    private void Finish()
    {
        EndWait();
        // Frees all kinds, not just the failed one, including those claimed by AskOnce.
        _busy.Clear();
    }

    /// <summary>Every outcome ends it. Silence is one too, and takes its time.</summary>
    private static void ShowWait() => Prompts.ShowWait("connecting please wait...", seconds: 60);

    /// <summary>
    /// Takes digits with an optional sign, whatever the player's regional settings: "-5" is read,
    /// while " 5" and "1,000" are refused.
    /// </summary>
    private static bool Number(string text, out long number) =>
        long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);

    /// <summary>
    /// Gives null for a piece that is missing, empty or malformed, so callers have one case to
    /// check. Only malformed JSON is logged.
    /// </summary>
    private static T? Json<T>(string[] pieces, int index) where T : class
    {
        if (pieces.Length <= index || pieces[index].Length == 0)
            return null;
        try
        {
            return SprotoJson.Read<T>(pieces[index]);
        }
        catch (JsonException e)
        {
            Log.Error($"account server: {e.Message}");
            return null;
        }
    }
}
