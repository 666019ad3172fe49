/*
 * Names the kinds of effect and lists the tunable fields of each. SpriteFxRegister matches these
 * rows by position with bare lists of numbers: GetFieldValues reads an effect into such a list,
 * SetFieldValues writes one back. Moving a row or inserting one before others therefore gives
 * stored values to the wrong fields.
 */
namespace Client;

/// <summary>
/// Effect entries store these as numbers, which LoadSpriteFx casts back: 3 is Ice. A new kind
/// belongs at the end, or stored numbers shift. The names count too, for SpriteFxHelper uses them
/// as the effect's Kind.
/// </summary>
public enum SpriteFXType
{
    None, Lightning, LightningBolt, Ice, IcedFx, GoldFx, Fire, FireAdd, NewTeleportation, Compression,
    Destroyed, GoldenFX, Pixel, Waterfall,
    PlasmaRainbowColor, PlasmaRainbow, PlasmaShield, ShinyReflect,
}

/// <summary>A value of an effect that can be tuned, and what its slider is called.</summary>
public sealed class FxAttrInfo(string fieldName, string name, int maxValue)
{
    public readonly string fieldName = fieldName, name = name;
    public readonly int maxValue = maxValue;
}

/// <summary>The values of each kind of effect. Files hold them in this order and without their names.</summary>
public static class SpriteFxRegister
{
    /// <summary>
    /// One row shared by all the lists, at the end of each. It must be declared above them, since
    /// static fields are set in the order of the text.
    /// </summary>
    private static readonly FxAttrInfo _alpha = new("_Alpha", "透明度", 1);

    public static readonly List<FxAttrInfo>
        Lightning = [new("_Value1", "闪电速度", 256), new("_Value2", "闪电强度", 2), _alpha],
        LightningBolt = [new("_Value1", "闪电速度", 200), new("_Value2", "闪电强度", 2), _alpha],
        Ice = [new("_Value1", "冰速度", 256), new("_Value2", "冰强度", 2), _alpha],
        IcedFx = [new("Iced", "冰效果", 256), _alpha],
        Gold = [new("Gold", "金强度", 4), _alpha],
        Fire = [new("_Value1", "火速度", 256), new("_Value2", "火强度", 2), _alpha],
        FireAdd = [_alpha],
        NewTeleportation = [new("_HDR_Intensity", "HDR强度", 16), new("_Fade", "渐变", 1), _alpha],
        Compression = [new("Parasite", "寄生虫", 128), _alpha],
        Destroyed = [new("Destroyed", "销毁", 1), new("Seed", "种子", 1), _alpha],
        GoldenFX = [new("Golden", "金强度", 4), _alpha],
        Pixel = [new("_Offset", "起始", 128), _alpha],
        Waterfall = [new("Liquid", "液体强度", 2), new("Speed", "速度", 4), new("Light", "光照", 1), new("EValue", "特效强度", 2),
            new("TValue", "纹理光照", 2), _alpha],
        PlasmaRainbowColor = [new("_Colors", "颜色比", 8), new("_Offset", "起始", 4), new("Speed", "速度", 3), _alpha],
        PlasmaShield = [new("_Offset", "起始", 4), new("Speed", "速度", 3), _alpha],
        ShinyReflect = [new("AnimationSpeedReduction", "动画速度", 32), new("LightSize", "流光大小", 1), new("Intensity", "光照强度", 2),
            new("OnlyLight", "只显示光照", 1), new("LightBump", "光照纹理强度", 1), _alpha];

    /// <summary>
    /// Must stay below the lists it refers to, or it would hold nulls. PlasmaRainbow shares the
    /// rows of PlasmaRainbowColor. None has no entry, so looking it up throws.
    /// </summary>
    public static readonly Dictionary<SpriteFXType, List<FxAttrInfo>> SpriteFxList = new()
    {
        [SpriteFXType.Lightning] = Lightning,
        [SpriteFXType.LightningBolt] = LightningBolt,
        [SpriteFXType.Ice] = Ice,
        [SpriteFXType.IcedFx] = IcedFx,
        [SpriteFXType.GoldFx] = Gold,
        [SpriteFXType.Fire] = Fire,
        [SpriteFXType.FireAdd] = FireAdd,
        [SpriteFXType.NewTeleportation] = NewTeleportation,
        [SpriteFXType.Compression] = Compression,
        [SpriteFXType.Destroyed] = Destroyed,
        [SpriteFXType.GoldenFX] = GoldenFX,
        [SpriteFXType.Pixel] = Pixel,
        [SpriteFXType.Waterfall] = Waterfall,
        [SpriteFXType.PlasmaRainbowColor] = PlasmaRainbowColor,
        [SpriteFXType.PlasmaRainbow] = PlasmaRainbowColor,
        [SpriteFXType.PlasmaShield] = PlasmaShield,
        [SpriteFXType.ShinyReflect] = ShinyReflect,
    };

    /// <summary>
    /// Values are rounded to two places, halves to the even digit: 0.125 gives 0.12.
    /// </summary>
    public static List<float> GetFieldValues(SpriteFXType spriteFXType, SpriteEffect fxObj) =>
        [.. SpriteFxList[spriteFXType].Select(row => (float)Math.Round(fxObj[row.fieldName], 2, MidpointRounding.ToEven))];

    /// <summary>Where a file holds too few, the rest keeps its values.</summary>
    public static void SetFieldValues(SpriteFXType spriteFXType, SpriteEffect fxOb, List<float> param)
    {
        // Zip ends with the shorter side: for Lightning, the values 100 and 1.5 set _Value1 and
        // _Value2 and leave _Alpha alone. Surplus values are ignored.
        foreach (var (row, value) in SpriteFxList[spriteFXType].Zip(param))
            fxOb[row.fieldName] = value;
    }
}
