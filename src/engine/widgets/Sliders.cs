namespace Engine;

/// <summary>Moves its children "Fill" and "Handle", as far as they exist, along the longer side of its box.</summary>
public class Slider : Component, IPointerPress, IPointerDrag, IArranged
{
    public float Min, Max = 1;
    public bool Whole, Interactable = true;
    public readonly Signal<float> Changed = new();

    [Setting] private float _value;
    private bool _held;

    public float Value
    {
        get => _value;
        set
        {
            var wanted = float.IsNaN(value) ? Min : Math.Min(Math.Max(value, Min), Math.Max(Min, Max));
            if (Whole)
                wanted = MathF.Round(wanted);
            if (wanted == _value)
                return;
            _value = wanted;
            Changed.Raise(_value);
        }
    }

    private protected virtual (float From, float To) Filled => (0, Share);
    private protected virtual (float From, float To) Grip => (Share, Share);
    private protected virtual void Grab(float at) { }
    private protected virtual float ShareAt(float at) => at;
    private protected float Share => Max > Min ? Math.Clamp((_value - Min) / (Max - Min), 0, 1) : 0;

    private bool Upright => Node.Box is { RawRect: var box } && box.Height > box.Width;

    public void PointerDown(PointerEvent e)
    {
        _held = Interactable;
        if (AlongAt(e) is { } at)
            Grab(at);
        Follow(e);
    }

    public void PointerUp(PointerEvent e) => _held = false;
    public void DragBegin(PointerEvent e) => Follow(e);
    public void Drag(PointerEvent e) => Follow(e);
    public void DragEnd(PointerEvent e) => _held = false;

    void IArranged.Arrange()
    {
        Stretch("Fill", Filled);
        Stretch("Handle", Grip);
    }

    private void Follow(PointerEvent e)
    {
        if (_held && Interactable && AlongAt(e) is { } at)
            Value = Min + Math.Clamp(ShareAt(at), 0, 1) * (Max - Min);
    }

    /// <summary>How far along the box a finger is, from 0 to 1.</summary>
    private float? AlongAt(PointerEvent e)
    {
        if (Surface.ToLocal(Node, e.Position) is not { } at)
            return null;
        var box = Node.Box!.Rect;
        return Upright ? (at.Y - box.Y) / box.Height : (at.X - box.X) / box.Width;
    }

    private void Stretch(string name, (float From, float To) part)
    {
        if (Node.Find(name)?.Box is not { } box)
            return;
        var (low, high) = (box.AnchorMin, box.AnchorMax);
        box.AnchorMin = Upright ? new(low.X, part.From) : new(part.From, low.Y);
        box.AnchorMax = Upright ? new(high.X, part.To) : new(part.To, high.Y);
    }
}

/// <summary>Shows a part of a whole: how much of a list is in view, or the life that is left.</summary>
public class ScrollBar : Slider
{
    public float Part = 1;

    private float _grabbed;                                                // between the lower end of the thumb and the finger

    private protected override (float From, float To) Filled => Grip;

    private protected override (float From, float To) Grip
    {
        get
        {
            var part = float.IsNaN(Part) ? 0 : Math.Clamp(Part, 0, 1);
            var from = Share * (1 - part);
            return (from, from + part);
        }
    }

    /// <summary>The thumb stays where it is taken hold of, and comes to a finger beside it.</summary>
    private protected override void Grab(float at)
    {
        var (from, to) = Grip;
        _grabbed = at >= from && at <= to ? at - from : (to - from) / 2;
    }

    private protected override float ShareAt(float at)
    {
        var (from, to) = Grip;
        return to - from < 1 ? (at - _grabbed) / (1 - (to - from)) : Share;
    }
}
