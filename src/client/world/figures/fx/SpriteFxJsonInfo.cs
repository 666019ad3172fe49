using System.Text.Encodings.Web;
using System.Text.Json;

namespace Client;

/// <summary>The content of a "charFx" file: which part of which figure gets which effect.</summary>
public sealed partial class SpriteFxJsonInfo
{
    private static readonly JsonSerializerOptions _format =
        new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public long fxId;

    /// <summary>The entries are those of mounts, not of characters.</summary>
    public bool isRidePet;

    /// <summary>What lies before the rider follows the body.</summary>
    public bool isRoleMaskSame;
    public string tag = "";
    public List<UnitRoleFxInfo> unitRoleFxInfos = [];

    public static string NameOf(long fxId) => $"charFx{fxId}";

    public static SpriteFxJsonInfo Read(string text)
    {
        var info = JsonSerializer.Deserialize<SpriteFxJsonInfo>(text, _format) ?? throw new JsonException("There is no effect.");
        (info.tag, info.unitRoleFxInfos) = (info.tag ?? "", info.unitRoleFxInfos ?? []);
        info.unitRoleFxInfos.ForEach(entry => entry.unitList ??= []);
        return info;
    }

    public string Write() => JsonSerializer.Serialize(this, _format);

    public UnitRoleFxInfo? FindElement(long rid) => unitRoleFxInfos.Find(entry => entry.rid == rid);

    public void DelElement(long rid)
    {
        if (FindElement(rid) is { } entry)
            unitRoleFxInfos.Remove(entry);
    }

    /// <summary>The picture by which entries are found.</summary>
    public long KeyOf(RoleAttr role) => isRidePet ? role.ridePetImage : role.imageId;
}

/// <summary>The effects of one figure, by the number of its picture.</summary>
public sealed class UnitRoleFxInfo
{
    public long rid;
    public List<UnitFxInfo> unitList = [];
}

/// <summary>An effect on a part: 1 the body, 2 the back of the mount, 3 what lies before the rider.</summary>
public sealed class UnitFxInfo
{
    public int index, fxType;
    public List<float> param = [];
}
