/*
 * Cuts a role's record down to the fields that other players may see. Filled builds one template
 * record with the public fields written in it, and Card measures a role's record against that
 * template through Within. A new field of RoleAttr that others must see therefore has to be listed
 * in the template too. Welcoming stands apart from this: it changes the role itself.
 */
namespace Server;

/// <summary>What others may know of a role. Its purse, its stores and how it is set are its own business.</summary>
internal static class Cards
{
    private static readonly RoleAttr _public = Filled(
    [
        nameof(RoleAttr.rid), nameof(RoleAttr.uid), nameof(RoleAttr.roleType), nameof(RoleAttr.sroleId), nameof(RoleAttr.name),
        nameof(RoleAttr.level), nameof(RoleAttr.trans), nameof(RoleAttr.job),
        nameof(RoleAttr.map), nameof(RoleAttr.nowPos), nameof(RoleAttr.targetPos), nameof(RoleAttr.dir), nameof(RoleAttr.action),
        nameof(RoleAttr.isWarp), nameof(RoleAttr.walkSpeedUp),
        nameof(RoleAttr.status), nameof(RoleAttr.isAfk), nameof(RoleAttr.hideMode), nameof(RoleAttr.aoiDelete), nameof(RoleAttr.aoiDelMap),
        nameof(RoleAttr.roleBattleIndex), nameof(RoleAttr.canSeeRid),
        nameof(RoleAttr.hp), nameof(RoleAttr.hpMax), nameof(RoleAttr.mp), nameof(RoleAttr.mpMax), nameof(RoleAttr.earth),
        nameof(RoleAttr.water), nameof(RoleAttr.fire), nameof(RoleAttr.wind),
        nameof(RoleAttr.imageId), nameof(RoleAttr.rawImageId), nameof(RoleAttr.headId), nameof(RoleAttr.ridePetImage),
        nameof(RoleAttr.skinUse), nameof(RoleAttr.useAruaId), nameof(RoleAttr.useTileId),
        nameof(RoleAttr.useTrailId), nameof(RoleAttr.useWingId), nameof(RoleAttr.lightEffectId), nameof(RoleAttr.itemAruaUseId),
        nameof(RoleAttr.itemAruaUseIdA),
        nameof(RoleAttr.teamIndex), nameof(RoleAttr.teamStatus), nameof(RoleAttr.teamPos), nameof(RoleAttr.teamRids),
        nameof(RoleAttr.teamInviteFlag), nameof(RoleAttr.teamJoinFlag),
        nameof(RoleAttr.pvpInviteFlag), nameof(RoleAttr.tradeInviteFlag), nameof(RoleAttr.guildInviteFlag),
        nameof(RoleAttr.guildId), nameof(RoleAttr.guildName), nameof(RoleAttr.guildIcon),
        nameof(RoleAttr.manorId), nameof(RoleAttr.manorPost),
        nameof(RoleAttr.isPetNpc), nameof(RoleAttr.npcExtraType), nameof(RoleAttr.npcExtraId), nameof(RoleAttr.tRid),
        nameof(RoleAttr.tRidList), nameof(RoleAttr.tRidName),
    ]);

    /// <summary>Takes requests of every kind.</summary>
    public static RoleAttr Welcoming(this RoleAttr role)
    {
        // Sets the flags in the very role it is given and hands the same one back, so that calls
        // can be chained.
        role.teamInviteFlag = role.teamJoinFlag = role.pvpInviteFlag = role.guildInviteFlag = role.tradeInviteFlag = true;
        return role;
    }

    /// <summary>For others; it shares what it holds with the role.</summary>
    public static RoleAttr Card(this RoleAttr role) => (RoleAttr)role.Within(_public);

    /// <summary>
    /// Writes each named property back with the value it has in a new record. No value changes by
    /// this. What sets the result apart from a plain new RoleAttr is that those setters have run,
    /// so the loop can't be dropped as idle.
    /// </summary>
    private static RoleAttr Filled(string[] names)
    {
        var record = new RoleAttr();
        // A name without a public property would give null here and throw while the static field
        // is being set, which makes the whole class unusable.
        foreach (var field in names.Select(name => typeof(RoleAttr).GetProperty(name)!))
            field.SetValue(record, field.GetValue(record));
        return record;
    }
}
