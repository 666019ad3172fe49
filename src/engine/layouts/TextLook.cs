/*
 * Picks ink, outline and size for a label from the name of the sprite behind it. On walks an
 * ordered table of name fragments and takes the first that fits, or the paper look if none does.
 * Apply then writes the look to the label but leaves alone what the caller marks as already sized
 * or coloured.
 */
namespace Engine;

/// <summary>How text without a colour of its own looks on a picture of some name, so that it can be read there.</summary>
internal readonly record struct TextLook(uint Ink, uint Outline, float Width, float Size = 22)
{
    public const string TitleBar = "bg15-2";

    private static readonly TextLook _paper = new(0x5C3D26, 0, 0), Gold = new(0xFFFFFF, 0xA3570F, 4);

    /// <summary>
    /// Order decides, because the first hit wins: "btn_55" gets the paper look only while it stands
    /// before the general "btn_".
    /// </summary>
    private static readonly (string Part, TextLook Look)[] _rules =
    [
        (TitleBar, new(0xFFFFFF, 0x1B6E69, 5, 28)), ("biaoti", new(0xFFFFFF, 0x1B6E69, 5, 28)), ("title", new(0xFFFFFF, 0x1B6E69, 5, 28)),
        ("big1", new(0xFFFFFF, 0x2F7F2C, 4)), ("big2", new(0xFFFFFF, 0x1F66AB, 4)), ("big3", new(0xFFFFFF, 0xA62E24, 4)),
        ("section", new(0xFFF4D2, 0x1B6E69, 4)), ("brn_", Gold), ("_hui", new(0xF6F2EA, 0x8D8374, 4)),
        ("renwutu", _paper), ("btn_t_", _paper), ("btn_55", _paper), ("btn_56", _paper), ("btn_62", _paper), ("btn_63", _paper),
        ("zhuxian", _paper), ("zhixian", _paper),
        ("btn_paihangbang", _paper), ("btn_jiaoyisuo", _paper), ("btn_now", _paper), ("btn_96_2", _paper), ("btn_", Gold), ("petBtn02", Gold),
        ("anse", new(0xFFFFFF, 0x2B2018, 3.5f)), ("heidi", new(0xFFFFFF, 0x2B2018, 3.5f)), ("black", new(0xFFFFFF, 0x2B2018, 3.5f)),
        ("duihua", new(0xFFFFFF, 0x2B2018, 3.5f)),
    ];

    public static TextLook On(string? sprite)
    {
        foreach (var (part, look) in _rules)
            if (sprite != null && sprite.Contains(part, StringComparison.OrdinalIgnoreCase))
                return look;
        return _paper;
    }

    /// <summary>Prose stays thin; what stands alone is bold.</summary>
    public void Apply(Label label, bool sized, bool colored, bool prose)
    {
        label.Style.Bold |= !prose && label.Style.Size > 16;
        if (!colored)
            label.Color = Color.Rgb(Ink);
        // A look without an outline, such as _paper, ends here, so its Size of 22 is not written;
        // a coloured label also keeps its own outline and size.
        if (Width == 0 || colored)
            return;
        label.Style.Bold = true;
        label.Style.Outline = Color.Rgb(Outline);
        label.Style.OutlineWidth = Width;
        if (!sized)
            label.Style.Size = Size;
    }
}
