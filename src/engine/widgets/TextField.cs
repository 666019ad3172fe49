namespace Engine;

/// <summary>Plain text has no marks, as names: one that is typed there is seen as it stands.</summary>
public enum FieldKind { Any, Whole, Password, Plain }

public partial class TextField : Component, IPointerPress, IPointerDrag, IArranged
{
    private static TextField? _focused;

    public Label? Label, Hint;
    public FieldKind Kind;
    public int Limit;
    public bool Lines, Interactable = true;

    /// <summary>Marks all that stands there when an edit begins, so that a number is typed anew instead of being added to. Escape
    /// brings back what stood there.</summary>
    public bool MarksAll;

    public readonly Signal<string> Changed = new(), EditEnded = new();

    /// <summary>By the enter key, after the edit has ended. Without a listener the key is for everybody.</summary>
    public readonly Signal<string> Submitted = new();

    [Setting] private string _text = "";
    private string? _begun;
    private string _before = "";
    private double _pressed = double.NegativeInfinity;

    /// <summary>With its marks, which the label draws.</summary>
    public string Text
    {
        get => _text;
        set
        {
            var text = Cut(value ?? "");
            if (text == _text)
                return;
            if (_begun == _text)
                _begun = text;                                             // still nothing that was typed
            _text = text;
            _caret = _mark = Math.Min(_caret, text.Length);
            if (_focused != this)
                _caret = _mark = text.Length;
            Show();
            Changed.Raise(_text);
        }
    }

    /// <summary>Whether typed text comes here. Taking the focus away by code reports no end of an edit.</summary>
    public bool Focused
    {
        get => _focused == this;
        set
        {
            if (value == Focused)
                return;
            if (!value)
                Leave(report: false);
            else if (Interactable && On)
                Enter();
        }
    }

    /// <summary>Takes the keys for a window that has just opened: until something is typed, its hint stays, and Escape closes it.</summary>
    /// <param name="anew">What is typed next takes the place of a line that stands there.</param>
    public void Begin(bool anew = false)
    {
        Focused = true;
        _begun = _text;
        if (anew && Focused && !Lines)
            (_mark, _caret) = (0, _text.Length);
    }

    internal static bool Any => _focused != null;

    /// <summary>With the shift key it selects from the caret to here, and a double click selects the line.</summary>
    public void PointerDown(PointerEvent e)
    {
        const double doubleClick = 0.3;
        var (begins, isSecond) = (!Focused, Clock.Now < _pressed + doubleClick);
        _pressed = Clock.Now;
        Focused = true;
        if (!Focused || begins && MarksAll)
            return;
        var (at, before) = (Under(e.Position), _caret);
        _caret = at;
        if (begins || !Keys.Pressed(Key.Shift))
            _mark = at;
        if (isSecond && at == before)
            (_mark, _caret) = (LineBegin, LineEnd);
    }

    public void PointerUp(PointerEvent e) { }

    void IPointerDrag.DragBegin(PointerEvent e) { }
    void IPointerDrag.DragEnd(PointerEvent e) { }

    void IPointerDrag.Drag(PointerEvent e)
    {
        if (Focused)
            _caret = Under(e.Position);
    }

    void IArranged.Arrange() => Show();

    /// <summary>A press anywhere else ends the edit, before anybody hears of the press.</summary>
    internal static void PressedOn(Node? node)
    {
        if (_focused is not { } field || node != null && Pointer.Handler<IPointerPress>(node) == field.Node)
            return;
        field.Insert(field.Composed);                                      // it stands there like the rest
        field.Leave(report: true);
    }

    internal static void Clear() => _focused = null;

    internal override void Exclude() => Leave(report: false);

    private void Enter()
    {
        _focused?.Leave(report: true);
        _focused = this;
        _begun = null;
        _before = _text;
        (_caret, _mark) = (_text.Length, MarksAll ? 0 : _text.Length);
        _since = Clock.Now;
    }

    private void Leave(bool report)
    {
        if (_focused != this)
            return;
        _focused = null;
        (_scrolled, _followed) = (default, default);
        Runtime.Current.Input.Composed = "";
        Runtime.Current.Backend.Write(null);                               // else an input method would go on in the next field
        if (report)
            EditEnded.Raise(_text);
    }

    private string Cut(string text)
    {
        if (Limit <= 0 || text.Length <= Limit)
            return text;
        return char.IsHighSurrogate(text[Limit - 1]) ? text[..(Limit - 1)] : text[..Limit];
    }

    private bool HasMarks => Kind is not (FieldKind.Password or FieldKind.Plain);

    /// <summary>What the label shows for the text.</summary>
    private string Shown =>
        Kind == FieldKind.Password ? new('●', _text.Length) : Composed.Length > 0 ? Rest.Insert(Selection.From, Composed) : _text;

    private void Show()
    {
        if (Label.Alive())
        {
            Label.ShowsMarks = !HasMarks;
            Label.Text = Shown;
        }

        if (Hint.Alive())
            Hint.Enabled = _text.Length + Composed.Length == 0 && (!Focused || _begun != null);
        if (!Label.Alive())
            return;
        if (Node.Get<ClipArea>() == null)
            Node.Add<ClipArea>();
        if (Focused && Label.Node.Get<TextCaret>() == null)
            Label.Node.Add<TextCaret>().Field = this;
        Scroll(Label);
    }
}
