using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Captions for the controls of drafts.</summary>
internal static partial class DraftWords
{
    public static IReadOnlyDictionary<string, string> Known = new Dictionary<string, string>();

    /// <summary>The caption of a whole name, or of its words one by one; none if one of them is unknown.</summary>
    public static string? For(string name)
    {
        if (Known.TryGetValue(name.ToLowerInvariant(), out var whole))
            return whole;
        var words = Word().Matches(name).Select(m => m.Value.ToLowerInvariant()).ToList();
        var captions = words.Select(w => Known.GetValueOrDefault(w)).ToList();
        return words.Count is > 1 and < 5 && !captions.Contains(null) ? string.Concat(captions) : null;
    }

    /// <summary>"UIFamilyShopCtrl" is about "FamilyShop".</summary>
    public static string Subject(Type controller)
    {
        var name = controller.Name;
        if (name.StartsWith("UI", StringComparison.Ordinal))
            name = name[2..];
        foreach (var ending in (ReadOnlySpan<string>)["Ctrl", "Panel", "Screen", "MsgBox", "Popup"])
            if (name.Length > ending.Length && name.EndsWith(ending, StringComparison.Ordinal))
                name = name[..^ending.Length];
        return name;
    }

    [GeneratedRegex("[A-Z]+(?![a-z])|[A-Z][a-z]*|[a-z]+|[0-9]+")]
    private static partial Regex Word();
}
