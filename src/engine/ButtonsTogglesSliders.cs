namespace Engine;

public class Button : Component, IPointerPress, IPointerClick
{
    public bool Interactable = true; public readonly Signal Clicked = new();
    public virtual extern void PointerDown(PointerEvent e); public virtual extern void PointerUp(PointerEvent e); public virtual extern void PointerClick(PointerEvent e);
}
public class Toggle : Component, IPointerClick
{
    public bool Interactable = true; public ToggleGroup? Group; public Graphic? Mark;        // Mark is visible while on
    public extern bool IsOn { get; set; }                                  // event only on a change
    public extern void Set(bool on, bool always);                          // always: exactly one event, changed or not
    public readonly Signal<bool> Changed = new();
    public virtual extern void PointerClick(PointerEvent e);
}
public sealed class ToggleGroup : Component;
public class Slider : Component, IPointerPress, IPointerDrag
{
    public float Min, Max = 1; public bool Whole, Interactable = true;
    public extern float Value { get; set; }
    public readonly Signal<float> Changed = new();
    public extern void PointerDown(PointerEvent e); public extern void PointerUp(PointerEvent e);
    public extern void DragBegin(PointerEvent e); public extern void Drag(PointerEvent e); public extern void DragEnd(PointerEvent e);
}
public class ScrollBar : Slider { public float Part = 1; }               // share that is filled; also HP bars
public sealed class DropDown : Component
{
    public string Caption = ""; public extern int Index { get; }           // the caption stands apart from the index
    public extern void Refill(IEnumerable<string> options, int shown);     // no event
    public readonly Signal<int> Picked = new();                            // every pick, also of the same entry
}
public sealed class Joystick : Component { public readonly Signal Started = new(), Ended = new(); public readonly Signal<Vector2> Moved = new(); }
