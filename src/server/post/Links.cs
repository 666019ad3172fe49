using System.Text.Json;
using System.Text.RegularExpressions;

namespace Server;

/// <summary>Things and pets that players show by links in what they say and write. Nobody sees those of others otherwise.</summary>
internal static partial class Links
{
    internal const int Item = 1, Pet = 2;
    private const int MostShown = 100;

    private sealed record Link(long rid, int type, int index);

    [GeneratedRegex("<link=\"([^\"]{1,800})\">")]
    private static partial Regex Written();

    internal static void Show(Player player, string text)
    {
        foreach (Match match in Written().Matches(text))
        {
            if (Read(match.Groups[1].Value) is { type: Item or Pet } link && link.rid == player.Role.rid
                && !player.Shown.Contains((link.type, link.index)))
                player.Shown.Add((link.type, link.index));
        }

        player.Shown.RemoveRange(0, Math.Max(0, player.Shown.Count - MostShown));
    }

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
    /// <summary>What the role has shown last, by kind and index.</summary>
    internal readonly List<(int Kind, long Index)> Shown = [];
}
