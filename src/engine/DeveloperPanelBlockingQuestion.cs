/*
 * Panels here hold no widgets: Draw calls the pen anew each frame, and Button, Check and Field
 * hand their result straight back, so a panel must keep its own values between frames.
 */
namespace Engine;

public abstract class Panel : Component { protected abstract void Draw(PanelPen pen); }    // described anew each frame, above everything
public sealed class PanelPen
{
    public extern void Cover(); public extern void Text(string text, float width = 0);
    public extern bool Button(string text, float width = 0, float height = 0); public extern bool Check(string text, bool on, float width);
    public extern string Field(object owner, string text, float width);
    public extern IDisposable Row(float width = 0); public extern IDisposable Column();
}
public static class Question { public static extern bool Ask(string text, string title, bool withCancel); }
