/*
 * An editable line or block of text; Label and Hint are separate nodes' components and may be
 * null, and Changed and EditEnded report the text to listeners.
 */
namespace Engine;

public enum FieldKind { Any, Whole, Password }
public class TextField : Component, IPointerPress
{
    public Label? Label, Hint; public FieldKind Kind; public int Limit; public bool Lines, Interactable = true;
    public extern string Text { get; set; }
    public extern bool Focused { get; set; }
    public readonly Signal<string> Changed = new(), EditEnded = new();
    public extern void PointerDown(PointerEvent e); public extern void PointerUp(PointerEvent e);
}
