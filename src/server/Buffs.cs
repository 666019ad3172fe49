namespace Server;

/// <summary>The kinds of luck that rows of lasting effects name.</summary>
internal enum LuckType { RarePets = 1, WillingPets }

public sealed partial class Player
{
    /// <summary>What the cards are shown as.</summary>
    internal const long MonthCard = 6, SeasonCard = 7;

    /// <summary>What the lasting effects on the role bring.</summary>
    internal List<RoleBuffInfo> Buffs =>
    [
        .. Role.newRolebuffs.OrEmpty().Values.Where(buff => buff.buffOverTime > World.Now())
            .Select(buff => World.Tables?.GetRoleBuffByID(buff.buffId, null)?.buffInfo).OfType<RoleBuffInfo>(),
    ];

    internal void Last(long buff, long until)
    {
        (Role.newRolebuffs ??= [])[buff] = new() { buffId = buff, buffOverTime = until };
        Send(new Role_RoleInfo.request { roleAttr = new() { rid = Role.rid, newRolebuffs = Role.newRolebuffs } });
    }

    internal bool HasLuck(LuckType kind) => Buffs.Exists(buff => buff.luckType == (int)kind);
}
