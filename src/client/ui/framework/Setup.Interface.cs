/*
 * Registers the words that layouts may use: component types for kinds such as "button", a sprite
 * for each button purpose, and colour names, where an entry set here replaces one already under
 * that name.
 */
namespace Client;

public static partial class Setup
{
    /// <summary>What the words of layout files stand for.</summary>
    private static void RegisterLayoutKinds()
    {
        Layouts.Scope(typeof(UICtrlBase), typeof(UISubCtrlBase));
        Layouts.Kind("text", typeof(Label), typeof(RichTextConfig));
        Layouts.Kind("button", typeof(Image), typeof(ButtonBase));
        Layouts.Kind("close", typeof(Image), typeof(ButtonCloseBase));
        Layouts.Kind("toggle", typeof(Image), typeof(ToggleBase));
        Layouts.Kind("list", typeof(ReuseLayout));
        Layouts.Kind("foldlist", typeof(FoldReuseLayout));
        Layouts.Slots(typeof(UIImgHuanPi), "huanPi");
        Layouts.Captions(Captions.All);
        // The sprite's name also matters to TextSkin, which picks a label's outline by parts of
        // it: "btn_6_big3" contains "_big3" and gives 0xA62E24, while "btn_6_big" only reaches the
        // last entry, "btn".
        foreach (var (purpose, sprite) in new[]
        {
            ("main", "btn_6_big"), ("cancel", "btn_96_2"), ("destroy", "btn_6_big3"), ("previous", "btn_27"), ("next", "btn_30"),
        })
            Layouts.Look(purpose, "uispr_public", sprite);

        // Texts name these otherwise than the web does.
        foreach (var (name, color) in new[]
        {
            ("green", 0x00FF00u), ("tinyblue", 0xADD8E6u), ("whitewhite", 0xFFFFFFu), ("milkwhite", 0xFFFFF0u),
            ("paleYellow", 0xFFFFE0u), ("redorange", 0xFF4500u),
        })
            Color.Names[name] = Color.Rgb(color);
    }
}
