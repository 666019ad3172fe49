/*
 * Finds a text by number in the tables, picks the column of the wanted language and fills in
 * values where there are any. The overloads end in GetLanguageMsgByIDType, which answers with a
 * readable message instead of failing when the tables aren't read or the number is unknown.
 */
namespace Client;

/// <summary>Texts by number, in the player's language.</summary>
public static class LanguageUtil
{
    /// <summary>
    /// Both this and IsSimplified are false while the stored language is empty, though a lookup
    /// then takes scn.
    /// </summary>
    public static bool IsTraditional => LocalStore.GetStringValue(LocalName.Language) == "tcn";
    public static bool IsSimplified => LocalStore.GetStringValue(LocalName.Language) == "scn";

    public static string GetLanguageMsgByID(TextId languageId) => GetLanguageMsgByIDType(languageId, 0);

    public static string GetLanguageMsgByID(TextId languageId, object[] objs)
    {
        var text = GetLanguageMsgByID(languageId);
        try
        {
            return Filling.Fill(text, objs);
        }
        catch (FormatException)
        {
            // The player sees the text with its places unfilled, rather than the caller failing.
            Log.Error($"language {languageId} asks for more than {objs.Length} values: {text}");
            return text;
        }
    }

    public static string GetLanguageMsgByIDType(TextId languageId, int lantyp)
    {
        var tables = Common.m_Configs;
        if (!tables.IsRead)
            return "Common.m_Configs is not init";

        var language = lantyp switch { 1 => "scn", 2 => "tcn", 3 => "krn", _ => LocalStore.GetStringValue(LocalName.Language) };
        if (language.Length == 0)
            language = "scn";

        // This table goes first: a number found here is never looked up in the other, even if its
        // text is empty.
        if (tables.GetNewLanguagePublicByID((long)languageId) is { } line)
            return Lines(language switch { "scn" => line.StrCn, "tcn" => line.StrTn, _ => "" });

        var row = tables.GetNewLanguageByID((long)languageId);
        var lines = language switch { "scn" => row?.scn, "tcn" => row?.tcn, _ => null };
        // A single entry is returned without a break at its end, while "a" and "b" become two
        // lines, each ended by a break. A missing row counts like an empty one.
        return lines switch
        {
            null or [] => $"not found:{(long)languageId}",
            [var only] => Lines(only),
            _ => string.Concat(lines.Select(l => l + "\n")),
        };
    }

    /// <summary>Of what is written in both scripts the player's own.</summary>
    public static string InOwnScript(string text) => BothScripts.Pick(text, () => IsSimplified);

    /// <summary>For what stays on the screen when the player changes the language.</summary>
    public static string InBothScripts(TextId id, params object[] values) =>
        Common.m_Configs.Both(id, values) is { Length: > 0 } both ? both : GetLanguageMsgByID(id, values);

    /// <summary>
    /// The tables write a line break as a backslash and an n, which become a real one here.
    /// </summary>
    private static string Lines(string text) => text.Replace("\\n", "\n");
}
