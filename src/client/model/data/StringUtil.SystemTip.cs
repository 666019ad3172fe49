/*
 * Turns the number of a text and the server's typed parameters into a finished sentence. Parameter
 * makes a string of each parameter according to its type, and Filling.Fill puts the strings into
 * the text found for the number. Parameter and Number let their exceptions through, because
 * PareSystemTip catches the expected kinds, logs the number and returns an error line in place of
 * the sentence.
 */
namespace Client;

// Sentences that the server sends as the number of a text and typed parameters.
public partial class StringUtil
{
    public static string PareSystemTip(TextId lanId, List<SpecilPara>? list)
    {
        try
        {
            // OfType drops the nulls of unknown types, so later values move up one place. Types 0
            // and 5 fall back to an empty string, which holds the place.
            object[] values = [.. (list ?? []).Select(Parameter).OfType<string>()];
            return Filling.Fill(LanguageUtil.GetLanguageMsgByID(lanId), values);
        }
        catch (Exception e) when (e
            is FormatException or OverflowException or NullReferenceException or KeyNotFoundException
                or IndexOutOfRangeException or ArgumentException)
        {
            Log.Error($"lanId:{(long)lanId}");
            return $"error lanid:{(long)lanId}";
        }
    }

    // A row that is missing fails the whole sentence.
    private static string? Parameter(SpecilPara p)
    {
        var (rows, data) = (Common.m_Configs, DataManager.Instance);
        // Type 12 carries two numbers: 45_2 asks for GetSkillName(45, 2).
        return (int)p.type switch
        {
            0 => p.para ?? "",
            1 => RichTextUtils.RichTextLinkData(new RichTextLinkSet(0, 1, -1, Number(p), ""), "", true),
            2 => RichTextUtils.RichTextLinkData(new RichTextLinkSet(0, 2, -1, Number(p), ""), "", false),
            3 => data.GetNpcNameById(Number(p)),
            4 => Text(rows.GetFamilyManorByID(Number(p))!.name),
            5 => GetCurrecySymbol((int)Number(p)) ?? "",
            6 => data.GetTaskName(Number(p)),
            7 => Text(rows.GetMapNameByID((int)Number(p))!.mapName),
            8 => Text(rows.GetAruaByID(Number(p))!.name),
            9 => Text(rows.GetTileByID(Number(p))!.name),
            10 => Text(rows.GetTrailByID(Number(p))!.name),
            11 => Text(rows.GetSkinByID(Number(p))!.name),
            12 => p.para.Split('_') is var skill ? data.GetSkillName(long.Parse(skill[0]), long.Parse(skill[1])) : null,
            13 => Singleton<PetLogic>.Instance.GetPetName(Number(p), 0),
            14 => data.GetAttackCityNpcNameById(Number(p)),
            15 => data.GetTaskGroupName(Number(p)),
            16 => TimeUtil.ConvertUnixTimeToString(Number(p), noHour: true),
            17 => rows.GetPetSkinConfigByID((int)Number(p))! is var skin && LanguageUtil.IsTraditional
                ? skin.nameTn : skin.nameCn,
            _ => null,
        };
    }

    /// <summary>
    /// Null, text that isn't a number and one too large each throw a kind that PareSystemTip
    /// catches.
    /// </summary>
    private static long Number(SpecilPara p) => long.Parse(p.para);
}
