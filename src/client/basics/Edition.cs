namespace Client;

/// <summary>Which edition of the game a developer wants to see, whatever the tables say.</summary>
public static class Edition
{
    /// <summary>What the names of its windows and pictures end with, "_qe"; none leaves the choice to the tables.</summary>
    public static string? Ending { get; set; }

    public static bool Is(string ending) => Common.m_Configs.GetUiManagerByID("UIVersionName")?.abname == ending;

    public static void ChooseIn(Configs tables)
    {
        if (Ending != null && tables.GetUiManagerByID("UIVersionName") is { } row)
            row.abname = Ending;
    }
}
