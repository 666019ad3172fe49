namespace Engine;

public static class Layouts
{
    public static extern void Kind(string word, params Type[] components);                   // "button": Image, ButtonBase; "text": Label, RichTextConfig
    public static extern void Scope(params Type[] controllers);                              // UICtrlBase, UISubCtrlBase
    public static extern Node Read(string file, string text, Func<string, string> other);    // a template; throws LayoutErrors
    public static extern string Draft(Type controller, IReadOnlyList<SpriteRow> rows);
}
public sealed class LayoutErrors(IReadOnlyList<string> lines) : Exception(string.Join("\n", lines));
public interface IImageSlots { void Put(int slot, Image image); }                          // UIImgHuanPi and its edition kinds
public sealed record SpriteRow(string List, int Slot, string Bundle, string Name, string? Parent = null, bool Flip = false, bool First = false);
public sealed class SpriteRows : Component { [Setting] public List<SpriteRow> Rows = []; } // on the template's root
[AttributeUsage(AttributeTargets.Field)] public sealed class OptionalAttribute : Attribute;
