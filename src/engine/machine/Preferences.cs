using System.Globalization;

namespace Engine;

/// <summary>Settings of this device, saved at every write. A value is found only by the type that it was written with.</summary>
public static class Preferences
{
    private static KeyedFile Values => KeyedFile.In(Device.UserFolder, "preferences", ref Runtime.Current.Preferences);

    /// <summary>Whether the device takes no settings.</summary>
    public static bool AreUnsaved => Values.IsUnsaved;

    public static bool Has(string key) => Values[key] != null;

    public static void Clear()
    {
        Values.Clear();
        Secrets.ClearAll();
    }

    public static int GetInt(string key, int missing) =>
        int.TryParse(Read(key, 'i'), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : missing;

    public static float GetFloat(string key, float missing) =>
        float.TryParse(Read(key, 'f'), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : missing;

    public static string GetText(string key, string missing = "") => Values[key] is ['t', ..] text ? text[1..] : missing;

    public static void Set(string key, int value) => Values[key] = "i" + value.ToString(CultureInfo.InvariantCulture);
    public static void Set(string key, float value) => Values[key] = "f" + value.ToString("R", CultureInfo.InvariantCulture);
    public static void Set(string key, string value) => Values[key] = "t" + value;

    /// <summary>Saves once for everything that is set meanwhile.</summary>
    public static void Together(Action set) => Values.Together(set);

    /// <summary>Empty if there is no such number. Games ask for settings in every frame, so nothing is copied.</summary>
    private static ReadOnlySpan<char> Read(string key, char type) =>
        Values[key] is { } text && text.StartsWith(type) ? text.AsSpan(1) : default;
}
