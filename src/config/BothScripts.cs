using System.Globalization;
using System.Text.RegularExpressions;

namespace Data;

/// <summary>
/// Names and sentences of the world in plain text fields of messages. They travel in both scripts, and whoever shows them
/// takes the player's own: so the sender needs no client's language, and what is shown can follow when it changes.
/// </summary>
public static partial class BothScripts
{
    private const char Begin = '\u0002', Between = '\u0003', End = '\u0004';

    /// <summary>What is written in one script only serves for both.</summary>
    public static string Join(string traditional, string simplified) =>
        traditional == simplified || simplified.Length == 0 ? traditional : $"{Begin}{traditional}{Between}{simplified}{End}";

    public static string Pick(string text, bool isSimplified) =>
        text.Contains(Begin) ? Joined().Replace(text, joined => joined.Groups[isSimplified ? 2 : 1].Value) : text;

    [GeneratedRegex("\u0002([^\u0003]*)\u0003([^\u0004]*)\u0004")]
    private static partial Regex Joined();
}

public partial class Configs
{
    /// <summary>A text in both scripts.</summary>
    public string Both(TextId text, params object[] values) => GetNewLanguagePublicByID((long)text) is not { } row ? ""
        : BothScripts.Join(Filled(row.StrTn, values), Filled(row.StrCn, values));

    private static string Filled(string text, object[] values) =>
        string.Format(CultureInfo.InvariantCulture, text.Replace("\\n", "\n"), values);
}

public partial class FolkDefine
{
    public string Name => BothScripts.Join(nameTn, nameCn);
}

public partial class FolkTalkDefine
{
    public string Text => BothScripts.Join(msgTn, msgCn);
}

public partial class ItemDefine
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
