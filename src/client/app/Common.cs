namespace Client;

/// <summary>State and helpers that the whole game shares.</summary>
public static partial class Common
{
    public static Configs? m_Configs;
    public static bool isTaiwanServer() => m_Configs?.GetConfig()?.isTaiwanServer ?? false;
}
