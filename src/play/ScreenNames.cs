/*
 * Looks windows up by class name in WindowSheet.Screens, and words the message for a name that
 * isn't there.
 */
using Client;

namespace Play;

/// <summary>Windows as options and tables name them.</summary>
internal static class ScreenNames
{
    public static Type? Find(string name) => WindowSheet.Screens.FirstOrDefault(s => s.Name == name || s.Name == name + "Screen");

    public static string Missing(string name)
    {
        // Case and "UI" don't count, so "UIbag" would bring up UIBagPanel.
        var like = WindowSheet.Screens.Select(s => s.Name.Replace("Screen", ""))
            .Where(other => other.Contains(name.Replace("UI", ""), StringComparison.OrdinalIgnoreCase)).Order();
        return $"There is no window {name}. Those with a name like it: {string.Join(", ", like.DefaultIfEmpty("none"))}.";
    }
}
