using System.Globalization;
using System.Security.Cryptography;

namespace Server;

// The two roads to the accounts: texts over HTTP, and messages of the one-shot connection.
public sealed partial class Accounts
{
    private const int CodePause = 60, CodeLasts = 600, LongestPhone = 20;

    /// <summary>A code is worth nothing after a handful of wrong tries. From then on those of the day are longer and bear more: whoever
    /// guesses comes nowhere near them, and doesn't shut their owner out.</summary>
    private const int Digits = 6, MostTries = 5, DigitsAfterwards = 8, MostTriesAfterwards = 100;

    private const string Texts = " texts";

    /// <summary>Why a role isn't deleted: the password has changed since, or another device has taken the account over.</summary>
    private const int UnknownAccount = 2;

    private readonly Dictionary<string, TextedCode> _codes = [];
    private long _sweptAt;

    /// <summary>The last one that a phone was sent, and how many wrong ones have been tried on it that day.</summary>
    private readonly record struct TextedCode(string Code, long Until, long SentAt, int Tries, long Day, int TriesOfDay)
    {
        public bool IsSpent => Tries >= (Code?.Length == DigitsAfterwards ? MostTriesAfterwards : MostTries);
    }

    /// <summary>Hears the text messages to phones. There is no network for them here, so they stand where the server was started.</summary>
    public Action<string, string> Texted = (phone, code) => Console.WriteLine($"Text message to {phone}: the code for the login is {code}");

    private const long Trust = 30 * 86_400;

    /// <summary>Whose password a request over HTTP brings.</summary>
    internal Seeker WhoseIn(IReadOnlyDictionary<string, string> values) => Whose(new[] { "cdKey", "cdkey", "account" }
        .Select(values.GetValueOrDefault).FirstOrDefault(name => name != null), values.GetValueOrDefault("pcId"));

    /// <summary>Whose code a question brings. Texts are counted together: they trouble others.</summary>
    internal Seeker WhoseIn(SprotoTypeBase question) => question switch
    {
        System_LoginPhone.request login => Whose(login.phone, login.pcId),
        System_GetLoginPhoneCode.request wanted => ByPhone(wanted.phone ?? "")?.HasLetIn(wanted.pcId) == true
            ? Whose(wanted.phone, wanted.pcId) : new(Texts, wanted.pcId),
        _ => default,
    };

    /// <summary>None for an operation that doesn't exist.</summary>
    public string? Answer(string operation, IReadOnlyDictionary<string, string> values, Guest? guest = null)
    {
        string Value(string name) => values.GetValueOrDefault(name, "");
        long Number(string name) =>
            long.TryParse(Value(name), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : 0;

        switch (operation)
        {
            case "LoginAcccountByGet":
                var (result, known) = Login(Value("cdKey"), Value("passWord"), asGuest: Value("isVisitorLogin") == "1", guest,
                    Value("pcId"));
                var answer = new System_LoginAcccount.response { result = result };
                if (known != null)
                {
                    lock (world)
                        answer.areaList = Areas(known);
                }

                return $"lac@@|{Json(answer)}|127.0.0.1";

            case "RegAccountByGet":
                // Nobody needs an invitation here, and nobody has been given one.
                const int unknownInvitation = 7;
                var registered = Value("icode").Length > 0 ? unknownInvitation
                    : Register(Value("cdKey"), Value("passWord"), Value("phone"), Value("pcId"), guest);
                return $"{operation}|{Json(new System_RegAccount.response { result = registered })}";

            case "ChangePasswordByGet":
                var changed = ChangePassword(Value("cdKey"), Value("oldPassWord"), Value("newPassWord"), Value("phone"), guest,
                    Value("pcId"));
                return $"{operation}|{Json(new System_ChangePassword.response { result = changed })}";

            case "CreateRole":
                if (Find(Value("cdkey"), Value("password"), guest) is not { } owner)
                    return "CreateRoleByGet|0|0|";
                var wanted = new RoleAttr
                {
                    name = Value("name"),
                    imageId = Number("imageId"),
                    headId = Number("headId"),
                    earth = Number("earth"),
                    water = Number("water"),
                    fire = Number("fire"),
                    wind = Number("wind"),
                    vitality = Number("vitality"),
                    strength = Number("strength"),
                    stamina = Number("stamina"),
                    speed = Number("speed"),
                };
                lock (world)
                {
                    var (code, made) = CreateRole(owner, wanted);
                    return $"CreateRoleByGet|{code}|{made}|{Json(Areas(owner))}";
                }

            case "DeleteRole":
                var rid = Number("rid");
                if (Find(Value("account"), Value("passWord"), guest) is not { } account)
                    return $"NewDeleteRole|{UnknownAccount}||{rid}";
                lock (world)
                    return $"NewDeleteRole|{DeleteRole(account, rid)}|{Json(Areas(account))}|{rid}";

            default:
                return null;
        }
    }

    /// <summary>None for a message that accounts don't take.</summary>
    public SprotoTypeBase? Answer(SprotoTypeBase message, Guest? guest = null)
    {
        switch (message)
        {
            case System_GetLoginPhoneCodeStatus.request status:
                return OnDevice(status.phone, status.pcId) is { } known && NewPassword(known, status.pcId) is { } fresh
                    ? new System_GetLoginPhoneCodeStatus.response
                    {
                        result = 0,
                        passWord = fresh,
                        phoneCodeTime = known.TrustedUntil - world.Now(),
                    }
                    : new System_GetLoginPhoneCodeStatus.response { result = 1, coolTime = PauseFor(status.phone ?? "") };

            case System_LoginPhone.request login:
                return LoginPhone(login, guest);

            default:
                lock (world)
                    return AnswerAtOnce(message, guest);
        }
    }

    /// <summary>Where no password is to be looked at or made.</summary>
    private SprotoTypeBase? AnswerAtOnce(SprotoTypeBase message, Guest? guest)
    {
        switch (message)
        {
            case System_GetLoginPhoneCode.request wanted:
                const int sent = 1, notNow = 2;
                guest?.Slip(WhoseIn(wanted), Guest.Trouble);
                return new System_GetLoginPhoneCode.response
                {
                    result = SendCode(wanted.phone ?? "") ? sent : notNow,
                    coolTime = PauseFor(wanted.phone ?? ""),
                };

            // These two bring no password: the device that logged in by phone is the proof.
            case AccountProtocol_CreateRoleByPhoneCode.request create:
                if (OnDevice(create.phone, create.pcId) is not { } owner)
                    return new AccountProtocol_CreateRoleByPhoneCode.response { result = 0 };
                var (result, rid) = CreateRole(owner, new RoleAttr().Take(create));
                return new AccountProtocol_CreateRoleByPhoneCode.response { result = result, rid = rid, areaList = Areas(owner) };

            case AccountProtocol_NewDeleteRoleByPhoneCode.request delete:
                return OnDevice(delete.account, delete.pcId) is { } account
                    ? new AccountProtocol_NewDeleteRoleByPhoneCode.response
                    {
                        errorNo = DeleteRole(account, delete.rid),
                        rid = delete.rid,
                        gameNode = Node,
                        areaList = Areas(account),
                    }
                    : new AccountProtocol_NewDeleteRoleByPhoneCode.response { errorNo = UnknownAccount, rid = delete.rid };

            default:
                return null;
        }
    }

    private System_LoginPhone.response LoginPhone(System_LoginPhone.request login, Guest? guest)
    {
        const int wrongCode = 8;
        var account = OnDevice(login.phone, login.pcId);
        var needsCode = account?.Knows(login.passWord ?? "") != true;
        if (needsCode)
        {
            lock (world)
                account = ByCode(login);
        }

        guest?.Slip(WhoseIn(login), account == null ? 1 : Guest.Trouble);
        if (account == null || (needsCode ? NewPassword(account, login.pcId, hasCode: true) : login.passWord) is not { } password)
            return new() { result = wrongCode };
        lock (world)
        {
            account.LetIn(login.pcId);
            return new() { result = 1, passWord = password, areaList = Areas(account) };
        }
    }

    /// <summary>The account of whoever knows the code that was sent to the phone; a new one if there is none.</summary>
    private Account? ByCode(System_LoginPhone.request login)
    {
        if (login.phone?.All(sign => char.IsAsciiDigit(sign) || sign is '+' or '-' or ' ') != true || !IsCode(login.phone, login.passWord))
            return null;
        // An account that was registered by name doesn't belong to whoever holds a phone of that number, nor does it bar him.
        if (ByPhone(login.phone) is not { } account)
            Add(account = new() { Name = _byName.ContainsKey(login.phone) ? OfPhone + login.phone : login.phone, Phone = login.phone });
        return account;
    }

    private Account? ByPhone(string phone)
    {
        lock (world)
            return _byName.GetValueOrDefault(OfPhone + phone)
                ?? (_byName.GetValueOrDefault(phone) is { } known && known.Phone == phone ? known : null);
    }

    /// <summary>Seconds until a phone may be sent a code again.</summary>
    private long PauseFor(string phone)
    {
        lock (world)
            return _codes.TryGetValue(phone, out var last) && last.SentAt + CodePause - world.Now() is > 0 and <= CodePause and var left
                ? left : 0;
    }

    private bool SendCode(string phone)
    {
        if (phone.Length is 0 or > LongestPhone || PauseFor(phone) > 0)
            return false;
        var now = world.Now();
        // Not each time: whoever asks for thousands of phones would keep everybody waiting.
        if (now >= _sweptAt + CodePause || now < _sweptAt)
        {
            _sweptAt = now;
            foreach (var old in _codes.Where(sent => sent.Value.Until < now && TriesOn(sent.Value) == 0).Select(sent => sent.Key).ToList())
                _codes.Remove(old);
        }

        // Whoever asks for another one's phone mustn't spoil the code that is being typed in there.
        var last = _codes.GetValueOrDefault(phone);
        if (last.Until < now + CodeLasts / 2 || last.IsSpent)
        {
            var digits = TriesOn(last) < MostTries ? Digits : DigitsAfterwards;
            last = last with { Code = RandomNumberGenerator.GetString("0123456789", digits), Until = now + CodeLasts, Tries = 0 };
        }

        _codes[phone] = last with { SentAt = now };
        Texted(phone, last.Code);
        return true;
    }

    private int TriesOn(TextedCode sent) => sent.Day == world.Now() / Days.SecondsOfDay ? sent.TriesOfDay : 0;

    /// <summary>Each code serves once.</summary>
    private bool IsCode(string phone, string? typed)
    {
        if (!_codes.TryGetValue(phone, out var sent) || sent.Until < world.Now() || sent.IsSpent)
            return false;
        var isRight = typed == sent.Code;
        _codes[phone] = isRight ? sent with { Until = 0, SentAt = 0 }
            : sent with { Tries = sent.Tries + 1, Day = world.Now() / Days.SecondsOfDay, TriesOfDay = TriesOn(sent) + 1 };
        return isRight;
    }

    /// <summary>A code makes the device the account's own. Whoever was in on another one goes together with
    /// the former password, which would let him in again; and that device gets none any more.</summary>
    private string? NewPassword(Account account, string? device, bool hasCode = false)
    {
        var password = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));
        var kept = Account.Seal(password);
        lock (world)
        {
            var isKnown = account.Device == device;
            if (!isKnown && !hasCode)
                return null;
            account.AddPassword(kept);
            if (hasCode)
                (account.Device, account.TrustedUntil) = (device ?? "", world.Now() + Trust);
            if (!isKnown)
                TurnOut(account);
        }

        return password;
    }

    private Account? OnDevice(string? name, string? device) =>
        name != null && ByPhone(name) is { Device.Length: > 0 } account && account.Device == device
            && account.TrustedUntil > world.Now() ? account : null;

    /// <summary>A bar in a name would cut the answer in two.</summary>
    private static string Json<T>(T value) => SprotoJson.Write(value).Replace("|", "\\u007C");
}
