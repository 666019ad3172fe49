namespace Server;

/// <summary>The kinds of luck that rows of lasting effects name.</summary>
internal enum LuckType { RarePets = 1, WillingPets }

/// <summary>Lasting effects on roles, which end by themselves.</summary>
internal sealed class Buffs(World world) : Topic(world)
{
    private readonly Pause _pause = new(1);

    /// <summary>Whoever is there hears of it, the others when they come back.</summary>
    internal override void Pass(double seconds)
    {
        if (!_pause.Ends(seconds))
            return;
        foreach (var player in Players.Values.Where(player => player is { Online: true, Role: { isAfk: false, newRolebuffs.Count: > 0 } }))
        {
            var lasting = player.Role.newRolebuffs!;
            var over = lasting.Values.Where(buff => buff.buffOverTime > 0 && buff.buffOverTime <= Now).ToList();
            if (over.Count == 0)
                continue;
            over.ForEach(buff => lasting.Remove(buff.buffId));
            player.TellBuffs();
            foreach (var buff in over)
                player.Send(Tell(TextId.EffectIsOver, Tables.GetRoleBuffByID(buff.buffId)?.Name ?? ""));
        }
    }
}

public sealed partial class Player
{
    /// <summary>What the cards are shown as.</summary>
    internal const long MonthCard = 6, SeasonCard = 7;

    /// <summary>What the lasting effects on the role bring.</summary>
    internal List<RoleBuffInfo> Buffs =>
    [
        .. Role.newRolebuffs.OrEmpty().Values.Where(buff => buff.buffOverTime > World.Now())
            .Select(buff => World.Tables.GetRoleBuffByID(buff.buffId)?.buffInfo).OfType<RoleBuffInfo>(),
    ];

    internal void Last(long buff, long until)
    {
        (Role.newRolebuffs ??= [])[buff] = new() { buffId = buff, buffOverTime = until };
        TellBuffs();
    }

    internal void TellBuffs() => TellSelf(new() { newRolebuffs = Role.newRolebuffs });

    internal bool HasLuck(LuckType kind) => Buffs.Exists(buff => buff.luckType == (int)kind);
}
