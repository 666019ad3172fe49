namespace Server;

// What comes on top of the values of worn things.
internal sealed partial class Equipment
{
    private readonly Pause _pause = new(1);

    /// <summary>Mounts strengthen whoever may ride them, and a card or a manor that opens some may come and go at any time.</summary>
    internal override void Pass(double seconds)
    {
        if (!_pause.Ends(seconds))
            return;
        foreach (var player in Players.Values.Where(player => player.Online && IsFree(player) && player.Mounts != MountsOf(player)))
            TellStrength(player);
    }

    /// <summary>Attributes that come with looks, with mounts, and with enough pieces of one suit.</summary>
    private List<SkillAttrDefine> SetsOf(Player player, List<ItemInfo> worn)
    {
        var (role, rows) = (player.Role, Tables);
        var suits = worn.Select(i => i.itemId).Distinct().GroupBy(id => rows.GetItemByID(id)?.suitCode ?? 0)
            .Where(suit => suit.Key > 0)
            .SelectMany(suit => (rows.GetSuitByID(suit.Key)?.effect).OrEmpty().Where(effect => effect.suitCount <= suit.Count()))
            .Select(effect => (long)effect.skillId);
        var titles = role.titleAttrIdList.OrEmpty().Select(id => rows.GetTileByID(id)).OfType<TileDefine>().ToList();
        var looks = role.skinAttrIdList.OrEmpty().Select(id => rows.GetSkinByID(id)?.attrId)
            .Concat(role.aruaAttrIdList.OrEmpty().Select(id => rows.GetAruaByID(id)?.attrId))
            .Concat(role.trailAttrIdList.OrEmpty().Select(id => rows.GetTrailByID(id)?.attrId))
            .Concat(role.wingAttrIdList.OrEmpty().Select(id => rows.GetWingByID(id)?.attrId));
        return
        [
            .. suits.Concat(looks.OfType<long>()).Concat(titles.Select(title => title.attrId)).Where(id => id > 0)
                .Select(id => rows.GetSkillAttrByID((int)id)).OfType<SkillAttrDefine>(),
            .. titles.SelectMany(title => title.tileSkill.OrEmpty()).SelectMany(skill => Lasting(rows, skill.skillId, skill.skillLevel)),
            .. player.Belongings.Skills.SelectMany(skill => Lasting(rows, skill.skillId, skill.skillLevel)),
            .. rows.Ride.Where(mount => player.Belongings.MayRide(mount)).Select(mount => mount.Adds),
        ];
    }

    /// <summary>How many of a hundred blows the role wards off.</summary>
    internal long BlockOf(Player player) =>
        SetsOf(player, [.. player.Items.Values.Where(i => i.itemStorge >= (long)ItemStorge.WEAPON)]).Sum(set => set.blockFix)
            + player.Belongings.KindsWorn.Sum(kind => kind.blockFix);

    /// <summary>What a skill gives to whoever knows it, without being cast.</summary>
    internal static IEnumerable<SkillAttrDefine> Lasting(Configs rows, long skill, long level) =>
        rows.SkillAttr.Where(set => set.group > 0 && set.group == skill && set.level == level);

    /// <summary>The kind of weapon that flies at its target; 0 if the role has none.</summary>
    internal static int MissileOf(Player player) =>
        player.Belongings.KindsWorn.Select(kind => kind.type)
            .FirstOrDefault(type => (ItemType)type is ItemType.BOW or ItemType.BOOMERANG or ItemType.BREAKTHROW or ItemType.STONETHROW);

    /// <summary>One number for all that the role may ride.</summary>
    private static long MountsOf(Player player) =>
        player.World.Tables.Ride.Where(player.Belongings.MayRide).Sum(mount => (long)mount.ID);
}

public sealed partial class Player
{
    /// <summary>The mounts that have strengthened the role.</summary>
    [Kept] internal long Mounts;
}
