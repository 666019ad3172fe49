using System.Text.Json;
using System.Text.RegularExpressions;

namespace Server;

/// <summary>Things and pets that players show by links in what they say and write. Nobody sees those of others otherwise.</summary>
internal static partial class Links
{
    private const int Item = 1, Pet = 2, FirstOfMarket = 4, LastOfMarket = 5, MostShown = 100;

    private sealed record Link(long rid, int type, int index, long id);

    [GeneratedRegex("<link=\"([^\"]{1,800})\">")]
    private static partial Regex Written();

    internal static void Show(Player player, string text)
    {
        foreach (Match match in Written().Matches(text))
        {
            if (Read(match.Groups[1].Value) is { } link && link.rid == player.Role.rid && ThingOf(player, link) is { } thing
                && !player.Shown.Contains(thing))
                player.Shown.Add(thing);
        }

        player.Shown.RemoveRange(0, Math.Max(0, player.Shown.Count - MostShown));
    }

    /// <summary>The good on the market that a text is about, or 0.</summary>
    internal static long GoodIn(string text) =>
        Written().Matches(text).Select(match => Read(match.Groups[1].Value))
            .FirstOrDefault(link => link is { type: >= FirstOfMarket and <= LastOfMarket })?.id ?? 0;

    private static SprotoTypeBase? ThingOf(Player player, Link link) => link.type switch
    {
        Item => player.Items.GetValueOrDefault(link.index),
        Pet => player.Pets.GetValueOrDefault(link.index),
        _ => null,
    };

    /// <summary>None for what is no link of ours: players write what they like.</summary>
    private static Link? Read(string text)
    {
        try
        {
            return JsonSerializer.Deserialize<Link>(Convert.FromBase64String(text));
        }
        catch (Exception e) when (e is FormatException or JsonException)
        {
            return null;
        }
    }
}

public sealed partial class Player
{
    /// <summary>What the role has shown last. Something else may stand at its place by now, which nobody has shown.</summary>
    internal readonly List<SprotoTypeBase> Shown = [];
}
