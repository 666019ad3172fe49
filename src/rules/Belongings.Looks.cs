using System.Globalization;

namespace Rules;

// Looks and mounts are had once and for ever.
public readonly partial record struct Belongings
{
    /// <summary>What things do that bring one.</summary>
    public const int GiveMount = 1021, GiveAura = 1041, GiveSkin = 1052, GiveTitle = 1091, GiveTrail = 1092, GiveWings = 1093;

    /// <summary>It brings one of several mounts.</summary>
    private const int ChooseMount = 1071;

    private static readonly int[] _hadOnce = [GiveMount, GiveAura, GiveSkin, GiveTitle, GiveTrail, GiveWings];

    /// <summary>Whether one is all that anybody needs of a thing.</summary>
    public bool IsHadOnce(long itemId) => Tables.GetItemByID(itemId)?.scripts.Exists(_hadOnce.Contains) == true;

    /// <summary>Whether a thing that one needs but once lies in the bag unused.</summary>
    public bool HasInStock(long itemId) => IsHadOnce(itemId) && CountOf(itemId, Aim.Show) > 0;

    /// <summary>Why a thing that brings a look or a mount brings this role nothing more, or 0.</summary>
    public TextId WhyNotAgain(long itemId)
    {
        if (Tables.GetItemByID(itemId) is not { } kind
            || !long.TryParse(kind.arg.FirstOrDefault(), CultureInfo.InvariantCulture, out var id))
            return 0;
        var (me, role) = (this, Role);
        if (kind.scripts.Contains(ChooseMount))
            return kind.arg.TrueForAll(ride => me.WhyNotLearn(long.Parse(ride, CultureInfo.InvariantCulture)) == TextId.MountOwned)
                ? TextId.AllMountsOwned : 0;
        if (kind.scripts.Contains(GiveMount))
            return WhyNotLearn(id) == TextId.MountOwned ? TextId.MountOwned : 0;
        return kind.scripts.Exists(function => function switch
        {
            GiveAura => role.aruaIds.OrEmpty().Exists(aura => aura.aruaId == id),
            GiveSkin => role.skinList.OrEmpty().Exists(skin => skin.skinId == id),
            GiveTitle => role.tileIds.OrEmpty().Exists(title => title.tileId == id),
            GiveTrail => role.trailIds.OrEmpty().Exists(trail => trail.id == id),
            GiveWings => role.wingIds.OrEmpty().Exists(wings => wings.wingId == id),
            _ => false,
        }) ? TextId.LookOwned : 0;
    }
}
