namespace Server;

/// <summary>What must be so before a rule is asked. Otherwise the player reads why,
/// the client is answered, and the rule hears nothing.</summary>
[Flags]
internal enum Needs
{
    Nothing = 0,

    /// <summary>In no battle, not even as a watcher.</summary>
    Peace = 1,

    /// <summary>In no trade face to face.</summary>
    FreeHands = 2,

    /// <summary>Follows nobody: a member goes where its leader goes, until it steps aside.</summary>
    OwnWay = 4,

    /// <summary>Leads a team.</summary>
    Lead = 8,

    /// <summary>The pet that the request names goes with the role.</summary>
    OwnPet = 16,

    /// <summary>It may be given away as well: it rests, and isn't locked.</summary>
    FreePet = 32 | OwnPet,

    /// <summary>The role carries or wears the thing that the request names.</summary>
    OwnItem = 64,

    /// <summary>It may be given away as well: it lies in the bag, and isn't locked.</summary>
    FreeItem = 128 | OwnItem,

    /// <summary>The pet is no egg: whatever is spent on one is lost when it hatches.</summary>
    Hatched = 256 | OwnPet,
}

/// <summary>
/// What the server does for a request: a method of a topic that takes a player and that request and lists what is sent back, in order.
/// The request names its pet in petIndex and its thing in itemIndex, unless the mark lists other fields.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class RuleAttribute(Needs needs = Needs.Nothing, params string[] fields) : Attribute
{
    /// <summary>Why a player may not ask this now; 0 if he may. A field that the request doesn't have ends the start.</summary>
    internal Func<Player, SprotoTypeBase, TextId> For(Type request)
    {
        string[] usual = [.. needs.HasFlag(Needs.OwnPet) ? ["petIndex"] : Array.Empty<string>(),
            .. needs.HasFlag(Needs.OwnItem) ? ["itemIndex"] : Array.Empty<string>()];
        var named = (fields.Length > 0 ? fields : usual)
            .Select(name => (Field: request.GetProperty(name) ?? throw new InvalidOperationException(
                    $"{request} has no {name}. Behind its needs, the mark of a rule may name other fields."),
                IsItem: name.Contains("item", StringComparison.OrdinalIgnoreCase))).ToList();
        return (player, q) => needs.FaultOf(player) is not 0 and var fault ? fault
            : named.SelectMany(of =>
                Numbers(of.Field.GetValue(q))
                    .Select(number => of.IsItem ? needs.FaultOf(player, player.Items.GetValueOrDefault(number))
                        : needs.FaultOf(player, player.Pets.GetValueOrDefault(number))))
                .FirstOrDefault(fault => fault != 0);
    }

    private static IEnumerable<long> Numbers(object? value) => value as IEnumerable<long> ?? [value is long number ? number : 0];
}

/// <summary>For rules whose requests name one thing or another, by what they want.</summary>
internal static class NeedsExtensions
{
    internal static TextId FaultOf(this Needs needs, Player player) =>
        needs.HasFlag(Needs.Peace) && player.Role.status is (long)RoleStatus.WATCH or (long)RoleStatus.WATCHV
            ? TextId.EndWatchingFirst
        : needs.HasFlag(Needs.Peace) && !Topic.IsFree(player) ? TextId.ForbiddenInBattle
        : needs.HasFlag(Needs.FreeHands) && player.Trade != null ? TextId.EndTradeFirst
        : needs.HasFlag(Needs.OwnWay) && player.IsFollowing ? TextId.NotWhileFollowing
        : needs.HasFlag(Needs.Lead) && !Teams.Leads(player) ? player.Team == null ? TextId.YouHaveNoTeam : TextId.OnlyTheTeamLeader
        : 0;

    internal static TextId FaultOf(this Needs needs, Player player, PetInfo? pet) =>
        pet?.isFusionEgg == true && needs.HasFlag(Needs.Hatched) ? TextId.EggMustHatchFirst
        : player.Belongings.WhyNot(pet, needs.HasFlag(Needs.FreePet) ? Aim.Use : Aim.Show);

    internal static TextId FaultOf(this Needs needs, Player player, ItemInfo? item) =>
        item != null && !needs.HasFlag(Needs.FreeItem) ? 0 : player.Belongings.WhyNot(item, Aim.Use);
}
