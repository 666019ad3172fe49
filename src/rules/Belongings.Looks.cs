using System.Globalization;

namespace Rules;

// Looks and mounts are had once and for ever.
public readonly partial record struct Belongings
{
    /// <summary>Why a thing that brings a look or a mount brings this role nothing more, or 0.</summary>
    public TextId WhyNotAgain(long itemId)
    {
        if (Tables?.GetItemByID(itemId, null) is not { } kind
            || !long.TryParse(kind.arg.FirstOrDefault(), CultureInfo.InvariantCulture, out var id))
            return 0;
        var role = Role;
        if (kind.scripts.Contains(1021))
            return WhyNotLearn(id) == TextId.MountOwned ? TextId.MountOwned : 0;
        return kind.scripts.Exists(function => function switch
        {
            1041 => role.aruaIds.OrEmpty().Exists(aura => aura.aruaId == id),
            1052 => role.skinList.OrEmpty().Exists(skin => skin.skinId == id),
            1091 => role.tileIds.OrEmpty().Exists(title => title.tileId == id),
            1092 => role.trailIds.OrEmpty().Exists(trail => trail.id == id),
            1093 => role.wingIds.OrEmpty().Exists(wings => wings.wingId == id),
            _ => false,
        }) ? TextId.LookOwned : 0;
    }
}
