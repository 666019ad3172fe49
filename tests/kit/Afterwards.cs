using Benchmarks;

namespace Tests;

/// <summary>What windows show after a deed: the same as when they are opened anew. Each window is looked at once for each deed.</summary>
public sealed class Afterwards(Rig game)
{
    private const double Step = 0.1;

    /// <summary>They stay on the page or in the round of a game that the player is in, or turn to what he has just done.</summary>
    private static readonly string[] _chosen =
    [
        "UIPetPanelScreen NewPet_GetPetFromNewDepot", "UIBagPanelScreen Item_NewItemDepotSave", "UIBagPanelScreen Item_NewItemDepotGet",
        "UIBillboardScreen NewRank_NewRankUploadPet", "UILotteryScreen", "UIBourseScreen",
    ];

    private readonly HashSet<string> _seen = [];

    public readonly List<string> Faults = [];

    public void Look(ScreenBase? window, string deed)
    {
        var name = $"{window?.GetType().Name} {deed}";
        // With its window a trade ends.
        if (window is null or UITradingScreen or { isClosing: true } || !_seen.Add(name) || Array.Exists(_chosen, name.StartsWith))
            return;
        if (Reopening.Compare(window, Pass) is { } fault)
            Faults.Add($"After {deed} {fault}");
    }

    private void Pass(double seconds) => game.Frames((int)Math.Ceiling(seconds / Step), Step);
}
