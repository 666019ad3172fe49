/*
 * Two key-value stores: Preferences reads take a fallback for an absent key, whereas Secrets.Get
 * can return null, which callers must handle. Each has its own Clear.
 */
namespace Engine;

public static class Preferences
{
    public static extern bool Has(string key); public static extern void Clear();
    public static extern int GetInt(string key, int missing); public static extern void Set(string key, int value);
    public static extern float GetFloat(string key, float missing); public static extern void Set(string key, float value);
    public static extern string GetText(string key, string missing = ""); public static extern void Set(string key, string value);
}
public static class Secrets { public static extern string? Get(string key); public static extern void Set(string key, string value); public static extern void Clear(); }
