using System.Globalization;
using System.Text;

namespace Data;

/// <summary>
/// Names and sentences of the world in plain text fields of messages. They travel in both scripts, and whoever shows them
/// takes the player's own: so the sender needs no client's language, and what is shown can follow when it changes.
/// </summary>
public static class BothScripts
{
    private const char Begin = '\u0002', Between = '\u0003', End = '\u0004';

    /// <summary>What is written in one script only serves for both.</summary>
    public static string Join(string traditional, string simplified) =>
        traditional == simplified || simplified.Length == 0 ? traditional : $"{Begin}{traditional}{Between}{simplified}{End}";

    public static string Pick(string text, Func<bool> isSimplified)
    {
        if (!text.Contains(Begin))
            return text;
        var (isOther, picked) = (isSimplified(), new StringBuilder(text.Length));
        // A sentence may hold names, and players may write anything: what isn't whole stays as it is.
        var open = new Stack<(int Begin, int Between)>();
        foreach (var sign in text)
        {
            var (begin, between) = open.Count > 0 ? open.Peek() : default;
            if (sign == End && between > 0)
            {
                open.Pop();
                var (from, to) = isOther ? (between + 1, picked.Length) : (begin + 1, between);
                var own = picked.ToString(from, to - from);
                picked.Length = begin;
                picked.Append(own);
                continue;
            }

            if (sign == Begin)
                open.Push((picked.Length, 0));
            else if (sign == Between && open.Count > 0 && between == 0)
                open.Push(open.Pop() with { Between = picked.Length });
            else if (sign is Between or End)
                open.Clear();
            picked.Append(sign);
        }

        return picked.ToString();
    }
}

/// <summary>Fills texts with values. Formats such as "{0:0;0}" also hold for a number that came as a word.</summary>
public sealed class Filling : IFormatProvider, ICustomFormatter
{
    private static readonly Filling _filling = new();

    public static string Fill(string text, params object[] values) => string.Format(_filling, text, values);

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : null;

    public string Format(string? format, object? arg, IFormatProvider? formatProvider) =>
        format != null && arg is string word && long.TryParse(word, CultureInfo.InvariantCulture, out var number)
            ? number.ToString(format, CultureInfo.InvariantCulture)
            : arg is IFormattable value ? value.ToString(format, CultureInfo.InvariantCulture) : $"{arg}";
}

public partial class Configs
{
    /// <summary>A text in both scripts; its values may be so, too.</summary>
    public string Both(TextId text, params object[] values) => GetNewLanguagePublicByID((long)text) is not { } row ? ""
        : BothScripts.Join(Filled(row.StrTn, values), Filled(row.StrCn, values));

    private static string Filled(string text, object[] values)
    {
        text = text.Replace("\\n", "\n");
        try
        {
            return values.Length == 0 ? text : Filling.Fill(text, values);
        }
        catch (FormatException)
        {
            return text;
        }
    }
}

public partial class FolkDefine
{
    public string Name => BothScripts.Join(nameTn, nameCn);
}

public partial class FolkTalkDefine
{
    public string Text => BothScripts.Join(msgTn, msgCn);
}

public partial class AttackCityNewDefine
{
    public string Name => BothScripts.Join(npcNameTn, npcNameCn);
}

public partial class ItemDefine
{
    public string Name => BothScripts.Join(nameTn, nameCn);
}

public partial class MowangFubenDefine
{
    public string Name => BothScripts.Join(nameTn, nameCn);
}

public partial class MonsterDefine
{
    public string Name => BothScripts.Join(nameTn, nameCn);
}

public partial class NpcDefine
{
    public string Name => BothScripts.Join(nameTn, nameCn);
}

public partial class RoleBuffDefine
{
    public string Name => BothScripts.Join(nameTn, nameCn);
}

public partial class SkillBattleDefine
{
    public string Name => BothScripts.Join(nameTn, nameCn);
}

public partial class TaskExplanDefine
{
    public string Name => BothScripts.Join(nameTn, nameCn);
}
