using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Client;

/// <summary>What a link in a text stands for. Other clients read the same form.</summary>
public class RichTextLinkSet
{
    public const int Item = 1, Pet = 2, RoleLink = 3, StallItem = 4, StallPet = 5;

    /// <summary>These lead somewhere.</summary>
    public const int Person = 6, Errand = 7, Land = 8;

    public RichTextLinkSet() { }

    public RichTextLinkSet(long rid, int type, int index, long id, string name)
    {
        this.rid = rid;
        this.type = type;
        this.index = index;
        this.id = id;
        this.name = name;
    }

    [JsonPropertyOrder(0)] public long rid { get; set; }
    [JsonPropertyOrder(1)] public int type { get; set; }
    [JsonPropertyOrder(2)] public long id { get; set; }
    [JsonPropertyOrder(3)] public int index { get; set; }
    [JsonPropertyOrder(4)] public string name { get; set; } = "";
}

public static partial class RichTextUtils
{
    private const string Goal = "#e07a1c";

    /// <summary>Stands in the links of this game that lead somewhere. Others don't know it, or they could send people away by a word.
    /// </summary>
    private static readonly long _ownTexts = Random.Shared.NextInt64(1, long.MaxValue);

    private static readonly JsonSerializerOptions _json = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>The text of a link: its name in brackets, coloured, and to be clicked unless noLink is set.</summary>
    public static string RichTextLinkData(RichTextLinkSet link, string color = "", bool noLink = false)
    {
        var (name, usual) = link.type switch
        {
            RichTextLinkSet.Item => (Common.m_Configs.GetItemByID(link.id)?.Name ?? DataManager.Instance.GetItemNameById(link.id),
                "#69B0FF"),
            RichTextLinkSet.Pet => (Common.m_Configs.GetMonsterByID(link.id)?.Name ?? DataManager.Instance.GetPetNameById(link.id),
                "#20FCF9"),
            RichTextLinkSet.RoleLink => (StringUtil.TypedName(link.name), "#FCFF00"),
            RichTextLinkSet.StallItem => (StringUtil.TypedName(link.name), "#69B0FF"),
            RichTextLinkSet.StallPet => (StringUtil.TypedName(link.name), "#20FCF9"),
            RichTextLinkSet.Person => (DataManager.Instance.GetNpcNameById(link.id), Goal),
            RichTextLinkSet.Errand => (DataManager.Instance.GetTaskName(link.id), Goal),
            RichTextLinkSet.Land => (DataManager.Instance.GetMapName((int)link.id), Goal),
            _ => (null, ""),
        };
        var label = name == null ? "" : $"<color={(color.Length == 0 ? usual : color)}>【{name}】</color>";
        return noLink ? label : $"<link=\"{Convert.ToBase64String(JsonSerializer.SerializeToUtf8Bytes(link, _json))}\">{label}</link>";
    }

    /// <summary>The name of somebody, a task or a land. A click leads there.</summary>
    public static string LinkTo(int kind, long id) => RichTextLinkData(new(_ownTexts, kind, -1, id, ""));

    /// <summary>Not from what another player has written.</summary>
    public static bool IsFromOwnText(RichTextLinkSet link) => link.rid == _ownTexts;

    /// <summary>None for anything that is not a link of ours: such ids come in other players' texts.</summary>
    public static RichTextLinkSet? PareLinkID(string linkId)
    {
        try
        {
            return JsonSerializer.Deserialize<RichTextLinkSet>(Encoding.UTF8.GetString(Convert.FromBase64String(linkId)), _json);
        }
        catch (Exception e) when (e is FormatException or JsonException)
        {
            return null;
        }
    }
}
