namespace Client;

/// <summary>Settings of the developer tools.</summary>
public static class GMSettings
{
    public static string Get(string name) => SettingsFile.Read("gm.settings", name);
}
