namespace Engine;

public class Button : Component, IPointerPress, IPointerClick
{
    public bool Interactable = true;
    public readonly Signal Clicked = new();

    public virtual bool Answers => Interactable;

    public virtual void PointerDown(PointerEvent e) { }
    public virtual void PointerUp(PointerEvent e) { }

    public virtual void PointerClick(PointerEvent e)
    {
        if (Interactable)
            Clicked.Raise();
    }
}

/// <summary>What a component shows of its own state, brought up to date before each drawing.</summary>
internal interface IArranged { void Arrange(); }

public class Toggle : Component, IPointerClick, IArranged
{
    public bool Interactable = true;
    public ToggleGroup? Group;
    public Graphic? Mark;
    public readonly Signal<bool> Changed = new();

    [Setting] private bool _on;

    public bool IsOn { get => _on; set => Set(value, always: false); }
    bool IPointerClick.Answers => CanTurn;
    private bool CanTurn => Interactable && !(_on && Group.Alive());

    public void Set(bool on, bool always)
    {
        var changed = _on != on;
        _on = on;
        ((IArranged)this).Arrange();
        if (on && changed && Group.Alive())
            Group.Darken(this);
        if (changed || always)
            Changed.Raise(_on);
    }

    public virtual void PointerClick(PointerEvent e)
    {
        if (!CanTurn)
            return;
        Set(!_on, always: false);
    }

    void IArranged.Arrange()
    {
        if (Mark.Alive())
            Mark.Enabled = _on;
    }
}

/// <summary>At most one of the toggles that refer to it is on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>The others report "off" before the new one reports "on": many listeners keep what spoke last.</summary>
    internal void Darken(Toggle lit)
    {
        var root = lit.Node;
        while (root.Parent is { } parent)
            root = parent;
        foreach (var toggle in root.AllDown<Toggle>())
            if (toggle != lit && toggle.Group == this && toggle.IsOn)
                toggle.Set(false, always: false);
    }
}
