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
    }
}
