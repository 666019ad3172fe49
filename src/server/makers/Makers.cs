using System.Security.Cryptography;
using System.Text;

namespace Server;

/// <summary>Commands for the makers of the game. They count only for the accounts that the
/// settings name, and with the password that stands there.</summary>
public sealed partial class Makers(World world) : Topic(world)
{
    private const string Settings = "makers.settings";

    private readonly Slips _slips = new();

    /// <summary>The numbers are those that clients send.</summary>
    private enum Order { GetItem = 1, GetPet, Transfer, SetRole, SetCurrency, FinishTask, PetTurn, RoleTurn, Family, ClanWars }

    /// <summary>Who may command, by name.</summary>
    public readonly HashSet<string> Accounts =
        [.. SettingsFile.Read(Settings, "accounts").Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>Without one nobody commands.</summary>
    public string Password = SettingsFile.Read(Settings, "password");

    [Rule]
    internal IEnumerable<SprotoTypeBase> Command(Player player, Other_GmCommand.request q)
    {
        var words = new[] { q.para1, q.para2, q.para3, q.para4 }.Select(word => word ?? "").ToArray();
        var (isDone, report) = !IsMaker(player) ? (false, Tell(TextId.OnlyForMakers))
            : !Knows(q.password) ? (false, Tell(TextId.MakerPasswordWrong))
            : Carry(player, (Order)q.type, words);
        yield return report;
        yield return new Other_GmCommand.response { isOK = isDone };
    }

    /// <summary>The same commands in words, "SetRole 50". They have no place for the
    /// password, so it must have been given since the login.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> Command(Player player, PM_Cmd.request q)
    {
        if (!IsTrusted(player))
            return [Tell(TextId.OnlyForMakers)];
        var words = q.cmdArgs.OrEmpty();
        return [Enum.TryParse<Order>(words.FirstOrDefault(), ignoreCase: true, out var order)
            ? Carry(player, order, [.. words.Skip(1), "", "", "", ""]).Report : Tell(TextId.MakerCommandFailed)];
    }

    /// <summary>A top-up that nobody pays for. It has no place for the password either.</summary>
    [Rule]
    internal IEnumerable<SprotoTypeBase> TopUp(Player player, Other_simRecharge.request q)
    {
        var isTrusted = IsTrusted(player);
        if (!isTrusted)
            yield return Tell(TextId.OnlyForMakers);
        yield return new Other_simRecharge.response { isOK = isTrusted && World.Payments.Simulate(player, q.rechargeId) };
    }

    private bool IsMaker(Player player) => World.Accounts.Of(player) is { } account && Accounts.Contains(account.Name);

    private bool IsTrusted(Player player) => IsMaker(player) && player.TrustedSince == player.LastLogin;

    private bool Knows(string? password)
    {
        if (!_slips.MayTry(Now) || Password.Length == 0
            || !CryptographicOperations.FixedTimeEquals(SHA256.HashData(Encoding.UTF8.GetBytes(password ?? "")),
                SHA256.HashData(Encoding.UTF8.GetBytes(Password))))
            return false;
        _slips.Forget();
        return true;
    }

    /// <summary>Does it, or nothing, and says which.</summary>
    private (bool IsDone, Other_SystemTip.request Report) Carry(Player player, Order order, string[] words)
    {
        player.TrustedSince = player.LastLogin;
        if (WhyNotNow(player, order, words) is not 0 and var fault)
            return (false, Tell(fault));
        var report = Do(player, order, words);
        return (report != null, report ?? Tell(TextId.MakerCommandFailed));
    }
}

public sealed partial class Player
{
    /// <summary>The login after which the makers' password was given.</summary>
    internal long? TrustedSince;
}
