using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Serialization;

namespace Server;

/// <summary>One player's account. Of the password only its hash is kept.</summary>
public sealed class Account
{
    private const int MostPrograms = 4, MostDevices = 8;

    /// <summary>Passwords that other programs on its device still play with.</summary>
    private (byte[] Salt, byte[] Hash)[] _beside = [];

    /// <summary>By which others write to it.</summary>
    public long Uid { get; set; }

    public string Name { get; set; } = "";
    public string Phone { get; set; } = "";
    public string Device { get; set; } = "";

    /// <summary>So long its device needs no new code to log in by phone.</summary>
    public long TrustedUntil { get; set; }

    /// <summary>Marks of those that have been let in last, to tell their player from whoever guesses at his address.</summary>
    public List<string> Devices { get; set; } = [];

    public byte[] Salt { get; set; } = [];
    public byte[] Hash { get; set; } = [];
    public List<long> Roles { get; set; } = [];

    /// <summary>What its roles share.</summary>
    public Depot Depot { get; set; } = new();

    /// <summary>What all its roles together have had.</summary>
    public List<Had> Had { get; set; } = [];

    /// <summary>What roles have had that are gone, as long as no other has taken their place.</summary>
    public List<List<Had>> Former { get; set; } = [];

    /// <summary>Gift codes, until the ledger took them over.</summary>
    public List<string>? Codes { get; set; }

    /// <summary>How many roles it has ever made.</summary>
    public long Made { get; set; }

    /// <summary>How many roles it may have; 0 as long as it has bought none.</summary>
    public long Places { get; set; }

    /// <summary>What is needed to begin it anew.</summary>
    internal Account AsOwner() => new()
    {
        Uid = Uid,
        Name = Name,
        Phone = Phone,
        Device = Device,
        TrustedUntil = TrustedUntil,
        Salt = Salt,
        Hash = Hash,
        Made = Made,
        Places = Places,
    };

    /// <summary>Changes with the password: whoever came in with the former one has to go.</summary>
    [JsonIgnore] public int Era { get; private set; }

    public void SetPassword(string password) => (Salt, Hash) = Seal(password);

    /// <summary>A new password as an account keeps it. Making it takes its time.</summary>
    internal static (byte[] Salt, byte[] Hash) Seal(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return (salt, Digest(password, salt));
    }

    /// <summary>For whoever asks for the same account again: to look at a password as usual would take its time. It isn't stored.</summary>
    private static readonly byte[] _key = RandomNumberGenerator.GetBytes(32);

    private byte[] _first = [];

    internal void MakeWith(string password)
    {
        SetPassword(password);
        _first = HMACSHA256.HashData(_key, Encoding.UTF8.GetBytes(password));
    }

    internal bool WasMadeWith(string password) =>
        CryptographicOperations.FixedTimeEquals(_first, HMACSHA256.HashData(_key, Encoding.UTF8.GetBytes(password)));

    internal bool HasLetIn(string? device) => device?.Length > 0 && Devices.Contains(MarkOf(device));

    internal void LetIn(string? device)
    {
        if (device?.Length > 0 && !HasLetIn(device))
            Devices = [MarkOf(device), .. Devices.Take(MostDevices - 1)];
    }

    private static string MarkOf(string device) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(device)), 0, 8);

    public bool Knows(string password) => Fits(password, (Salt, Hash)) || Array.Exists(_beside, kept => Fits(password, kept));

    /// <summary>One more for another program: the former ones stay as they are.</summary>
    internal void AddPassword((byte[] Salt, byte[] Hash) added)
    {
        _beside = [(Salt, Hash), .. _beside.Take(MostPrograms - 1)];
        (Salt, Hash) = added;
    }

    public void BeginEra()
    {
        _beside = [];
        _first = [];
        Era++;
    }

    private static bool Fits(string password, (byte[] Salt, byte[] Hash) kept) =>
        kept.Hash.Length > 0 && CryptographicOperations.FixedTimeEquals(kept.Hash, Digest(password, kept.Salt));

    private static byte[] Digest(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, 10_000, HashAlgorithmName.SHA256, 32);
}

/// <summary>Who may log in, and with which roles. The numbers it answers with are those that the login screens know.
/// Passwords take their time, and nobody waits for that of another: so the world is locked here, beside them.</summary>
public sealed partial class Accounts(World world)
{
    public const string Node = "game1";

    /// <summary>Above the numbers of roles and below those of people of the sample world.</summary>
    internal const long FirstUid = 80_000_001, LastUid = 800_000_000;

    /// <summary>Stands before the number of a phone where somebody else has taken that as the name of his account.</summary>
    private const string OfPhone = "phone:";

    private readonly Dictionary<string, Account> _byName = [];

    public long MostPlaces => world.Tables.GetConfig().maxRole is > 0 and var most ? most : 5;

    public long PlacesOf(Account? account) =>
        account?.Places is > 0 and var bought ? bought : world.Tables.GetConfig().initRoleNum is > 0 and var first ? first : 3;

    /// <summary>The one that it was found with last time is most often still right.</summary>
    public Account? Of(Player player)
    {
        bool Owns(Account account) => account.Roles.Contains(player.Role.rid);
        if (player.Account is not { } last || !Owns(last) || _byName.GetValueOrDefault(last.Name) != last)
            player.Account = _byName.Values.FirstOrDefault(Owns);
        return player.Account;
    }

    public IReadOnlyCollection<Account> All => _byName.Values;

    public void Replace(IEnumerable<Account> accounts)
    {
        _byName.Clear();
        foreach (var account in accounts)
            Add(account);
    }

    public void Add(Account account)
    {
        // Who has none yet takes over nobody's letters, not even those of an account that was damaged.
        if (account.Uid == 0)
            account.Uid = _byName.Values.Select(known => known.Uid).Concat(world.Friends.Posts.Keys.Where(uid => uid <= LastUid))
                .Append(FirstUid - 1).Max() + 1;
        _byName[account.Name] = account;
    }

    public Account? Find(string name)
    {
        lock (world)
            return _byName.GetValueOrDefault(name);
    }

    /// <summary>The guest who asks pays for it: with a slip for a wrong password, with less for a right one.</summary>
    public Account? Find(string name, string password, Guest? guest = null, string device = "")
    {
        var found = Called(name).Find(called => called.Account.Knows(password)).Account;
        guest?.Slip(Whose(name, device), found == null ? 1 : Guest.Trouble);
        lock (world)
            found?.LetIn(device);
        return found;
    }

    /// <summary>For whom an address counts what is tried there. Nobody where there is nothing to guess.</summary>
    internal Seeker Whose(string? name, string? device)
    {
        lock (world)
        {
            if (name == null || Called(name) is not [var (first, _), ..] accounts)
                return name != null && _codes.ContainsKey(name) ? new(name, device) : default;
            return new(first.Name, device, accounts.Exists(called => called.Account.HasLetIn(device)));
        }
    }

    /// <summary>Whom a name may stand for, with the era before the password is looked at: an account that was
    /// registered under it, and that of whoever holds the phone of that number. Spaces around it are slips of the hand.</summary>
    internal List<(Account Account, int Era)> Called(string name)
    {
        lock (world)
            return [.. new[] { name, name.Trim(), OfPhone + name.Trim() }.Distinct().Select(_byName.GetValueOrDefault).OfType<Account>()
                .Select(account => (account, account.Era))];
    }

    /// <summary>1 when it is done.</summary>
    public int Register(string name, string password, string phone = "", string device = "", Guest? guest = null)
    {
        const int taken = 2, badName = 3, shortPassword = 4, tooMany = 5, badPhone = 6;
        name = name.Trim();
        if (name.Length is 0 or > 64 || name.Any(char.IsControl) || name.StartsWith(OfPhone, StringComparison.Ordinal))
            return badName;
        if (password.Length == 0)
            return shortPassword;
        if (phone.Length > 0 && !Phones.IsMobile(phone))
            return badPhone;
        // The answer to a client whose line broke may have been lost: then it asks for the same again.
        if (Find(name) is { } known)
        {
            if (device.Length == 0 || known.Device != device || known.Roles.Count > 0)
                return taken;
            var isSame = known.WasMadeWith(password);
            guest?.Slip(isSame ? default : Whose(name, device));
            return isSame ? 1 : taken;
        }

        if (guest?.MayRegister(world.Now()) == false)
            return tooMany;

        var account = new Account { Name = name, Phone = phone, Device = device };
        account.MakeWith(password);
        lock (world)
        {
            if (_byName.ContainsKey(name))
                return taken;
            Add(account);
        }

        return 1;
    }

    public (int Result, Account? Account) Login(string name, string password, bool asGuest, Guest? guest = null, string device = "")
    {
        const int done = 1, unknown = 2, wrongPassword = 4, tooMany = 11;
        var isKnown = Called(name).Count > 0;
        if (!isKnown && asGuest)
        {
            var result = Register(name, password, guest: guest);
            return result == done ? (done, Find(name.Trim())) : (result == 5 ? tooMany : unknown, null);
        }

        return Find(name, password, guest, device) is { } account ? (done, account) : (isKnown ? wrongPassword : unknown, null);
    }

    /// <summary>Whoever has registered with a phone has to name it, where he is asked for one.</summary>
    public int ChangePassword(string name, string old, string next, string? phone = null, Guest? guest = null, string device = "")
    {
        const int unknown = 2, wrong = 3, bad = 4, wrongPhone = 6;
        if (Called(name).Count == 0)
            return unknown;
        if (Find(name, old, guest, device) is not { } account)
            return Find(name, next, guest, device) != null ? 1 : wrong;            // asked again, as the answer was lost
        if (phone != null && account.Phone.Length > 0 && phone != account.Phone)
            return wrongPhone;
        if (next.Length == 0)
            return bad;
        var password = Account.Seal(next);
        lock (world)
        {
            (account.Salt, account.Hash) = password;
            // Its device would otherwise get a new one in place of the player's own.
            account.TrustedUntil = 0;
            TurnOut(account);
        }

        return 1;
    }

    /// <summary>Whoever is in goes, and comes back with the new password.</summary>
    private void TurnOut(Account account)
    {
        account.BeginEra();
        account.Roles.ForEach(rid => world.Players[rid].Kick());
    }

    /// <summary>The new role's id, or why there is none.</summary>
    public (int Result, long Rid) CreateRole(Account account, RoleAttr wanted)
    {
        const int taken = 3, noSlot = 4, badName = 5;
        var name = wanted.name = wanted.name?.Trim() ?? "";
        if (!Spelling.IsName(name) || !IsBeginner(wanted))
            return (badName, 0);
        wanted.headId = Characters.HeadOf(wanted.imageId);
        if (account.Roles.Find(rid => IsNewborn(world.Players[rid], wanted)) is > 0 and var made)
            return (1, made);                                              // asked again, as the answer was lost
        if (!world.Names.IsFree(name, account.Uid))
            return (taken, 0);
        if (account.Roles.Count >= PlacesOf(account))
            return (noSlot, 0);

        // Newcomers are given things once for each place, not again whenever a role is made anew.
        var player = world.Create(wanted);
        account.Made = Math.Max(account.Made, account.Roles.Count) + 1;
        player.IsMadeAnew = account.Made > PlacesOf(account);
        // Whoever lets a beginner fight by himself from the start would watch him strike for rounds where his first skill is enough.
        var role = player.Role;
        if (role.skills is [var spark, ..])
        {
            role.autoCmd = (long)BattleCmd.MAGIC;
            (role.autoCmdArg, role.autoCmdArgEx) = ($"{spark.skillId}", $"{spark.skillLevel}");
        }

        player.GoesOnAsTold = true;
        account.Roles.Add(player.Role.rid);
        Ledger.Follow(account, player);
        return (1, player.Role.rid);
    }

    private static bool IsNewborn(Player player, RoleAttr wanted) => player is { LastLogin: 0, Role: var role }
        && (role.name, role.imageId, role.earth, role.water, role.fire, role.wind)
            == (wanted.name, wanted.imageId, wanted.earth, wanted.water, wanted.fire, wanted.wind);

    /// <summary>A look that beginners may choose, and no more points than they have. Opposite elements exclude each other.</summary>
    private static bool IsBeginner(RoleAttr role)
    {
        const long elements = 100, points = 20;
        long[] sums = [role.earth, role.water, role.fire, role.wind], attributes = [role.vitality, role.strength, role.stamina, role.speed];
        return Array.TrueForAll([.. sums, .. attributes], value => value is >= 0 and <= elements) && sums.Sum() <= elements
            && attributes.Sum() <= points
            && (role.earth == 0 || role.fire == 0) && (role.wind == 0 || role.water == 0)
            && (role.imageId == 0 || Characters.Images.Any(look => look[..Characters.Colours].Contains((int)role.imageId)));
    }

    /// <summary>0 when the role is gone.</summary>
    public int DeleteRole(Account account, long rid)
    {
        const int refused = 1;
        if (!account.Roles.Remove(rid))
            return world.Players.ContainsKey(rid) ? refused : 0;           // gone already, from another machine
        world.Ledger.Leave(account, world.Players[rid]);
        world.Friends.PostOf(account.Uid).NameOfLast = world.Players[rid].Role.name;
        world.Remove(rid);
        return 0;
    }

    public List<NewAreaList> Areas(Account account) =>
    [
        new()
        {
            areaName = world.Tables.Both(TextId.WorldName),
            serverList =
            [
                new()
                {
                    gameName = world.Tables.Both(TextId.TownName),
                    gameNode = Node,
                    isMaintain = false,
                    online = world.Players.Values.Count(p => p.Online),
                    openTime = 1,
                    maxRole = PlacesOf(account),
                    roleList = [.. account.Roles.Select(rid => Summary(world.Players[rid]))],
                },
            ],
        },
    ];

    private static NewRoleListInfo Summary(Player player)
    {
        var role = player.Role;
        return new()
        {
            rid = role.rid,
            name = role.name ?? "",
            headId = role.headId,
            imageId = role.imageId,
            level = role.level,
            trans = role.trans,
            lastLoginTime = player.LastLogin,
            earth = role.earth,
            water = role.water,
            fire = role.fire,
            wind = role.wind,
            physicalAttack = role.physicalAttack,
            physicalDefense = role.physicalDefense,
            hpMax = role.hpMax,
            agile = role.agile,
        };
    }
}
