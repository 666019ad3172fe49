namespace Engine;

public partial class TextField
{
    private int _caret, _mark;                                             // places in the text; between them lies the selection
    private double _since;                                                 // the caret blinks from here
    private Vector2 _scrolled, _shifted;                                   // how far the label has to stand aside, and does
    private (int Caret, int Length) _followed;

    internal (int From, int To) Selection => (Math.Min(_caret, _mark), Math.Max(_caret, _mark));
    internal int Caret => Composed.Length > 0 ? Selection.From + Composed.Length : _caret;

    /// <summary>What an input method is making stands in the place of the selection, and isn't yet part of the text.</summary>
    internal string Composed => Focused ? Runtime.Current.Input.Composed : "";

    /// <summary>Where the caret stands that waits for text, as a place in the window; none without one. Input methods would show and
    /// learn passwords, and make Chinese of digits.</summary>
    internal static Rect? Spot => _focused is { Kind: not (FieldKind.Password or FieldKind.Whole) } writer ? writer.InWindow() : null;

    internal bool Lit => (Clock.Now - _since) % 1 < 0.55;

    /// <summary>Writes where the caret stands, or stood when the field was left, and goes on from there.</summary>
    public void Write(string text)
    {
        var caret = _caret;
        Focused = true;
        _caret = _mark = caret;
        Replace(text);
        _begun = _text;
    }

    /// <summary>Keys and text of this frame go to the field that has the focus, and to nobody else.</summary>
    internal static void Type(InputState input)
    {
        if (_focused is not { } field)
            return;
        Keys.Take();
        Guard.Run(field.Edit, input);
    }

    private void Edit(InputState input)
    {
        Insert(input.Written);
        foreach (var key in input.Struck.Where(Edits))
            Press(key);
        Insert(input.Typed);
        Command();
        if (Keys.Struck(Key.Escape) && MarksAll)
            Text = _before;
        if (Keys.Struck(Key.Enter) && Lines)
            Insert("\n");
        else if (Keys.Struck(Key.Escape) || Keys.Struck(Key.Enter))
            Leave(report: true);
        if (Keys.Struck(Key.Enter) && !Lines && Submitted.IsHeard)
            Submitted.Raise(_text);
        else if (Keys.Struck(Key.Enter) && !Lines)
            Keys.GiveBack(Key.Enter);
        else if (Keys.Struck(Key.Escape) && _text == _begun)
            Keys.GiveBack(Key.Escape);
        else if (Keys.Struck(Key.Tab))
            Neighbour(Keys.Pressed(Key.Shift) ? -1 : 1).EnterByKey();
    }

    /// <summary>What is typed next takes the place of a line that stands there.</summary>
    private void EnterByKey()
    {
        Focused = true;
        if (Focused && !Lines)
            (_mark, _caret) = (0, _text.Length);
    }

    /// <summary>The next field among those nearest to this one in the tree. Those under another window are left alone.</summary>
    private TextField Neighbour(int step)
    {
        for (var node = Node.Parent; node != null; node = node.Parent)
        {
            var fields = node.AllDown<TextField>(hidden: false).FindAll(f => f == this || f.Interactable && Hand.Reaches(f.Node));
            if (fields.Count > 1)
                return fields[(fields.IndexOf(this) + step + fields.Count) % fields.Count];
        }

        return this;
    }

    private Rect InWindow()
    {
        if (!Label.Alive())
            return default;
        var spot = Label.SpotOf(Caret);
        return (Surface.ToScreen(Label.Node, new(spot.X, spot.Y)), Surface.ToScreen(Label.Node, new(spot.X, spot.Y + spot.Height)))
            is ({ } foot, { } head) ? new(foot.X, foot.Y, 1, head.Y - foot.Y) : default;
    }

    private static bool Edits(Key key) =>
        key is Key.Back or Key.Delete or Key.Left or Key.Right or Key.Up or Key.Down or Key.Home or Key.End;

    private void Command()
    {
        var backend = Runtime.Current.Backend;
        var (from, to) = Selection;
        if (Keys.Commanded(Key.A))
            (_mark, _caret) = (0, _text.Length);
        if (Keys.Commanded(Key.V))
            Insert(backend.Clipboard);
        if (from == to || Kind == FieldKind.Password || !(Keys.Commanded(Key.C) || Keys.Commanded(Key.X)))
            return;
        backend.Clipboard = Texts.Read(_text[from..to]);
        if (Keys.Commanded(Key.X))
            Replace("");
    }

    private void Press(Key key)
    {
        var steps = Steps();
        var (from, to) = Selection;
        if (key is Key.Back or Key.Delete)
        {
            if (from == to)
                _mark = key == Key.Back ? TextSteps.Before(steps, _caret) : TextSteps.After(steps, _caret);
            Replace("");
            return;
        }
        var choosing = Keys.Pressed(Key.Shift);
        _caret = key switch
        {
            Key.Left => from == to || choosing ? TextSteps.Before(steps, _caret) : from,
            Key.Right => from == to || choosing ? TextSteps.After(steps, _caret) : to,
            Key.Home => LineBegin,
            Key.End => LineEnd,
            _ => Lines ? Beside(key == Key.Up ? 1 : -1) : _caret,
        };
        if (!choosing)
            _mark = _caret;
        _since = Clock.Now;
    }

    private int LineBegin => Lines ? _text.LastIndexOf('\n', Math.Max(0, _caret - 1), Math.Max(0, _caret)) + 1 : 0;
    private int LineEnd => Lines && _text.IndexOf('\n', _caret) is >= 0 and var end ? end : _text.Length;

    private void Insert(string text)
    {
        var lines = text.Replace("\r", "");
        var signs = (Lines ? lines : lines.Replace('\n', ' ')).Where(c => !char.IsControl(c) || c == '\n');
        if (Kind == FieldKind.Whole)
            signs = signs.Select(Narrow)
                .Where((c, i) => char.IsAsciiDigit(c) || c == '-' && i == 0 && Selection.From == 0 && !_text.StartsWith('-'));
        if (string.Concat(signs) is { Length: > 0 } fit)
            Replace(fit);
    }

    /// <summary>Whoever writes Chinese may have left his keyboard on digits as wide as its signs.</summary>
    private static char Narrow(char sign) => sign is >= '０' and <= '９' ? (char)(sign - '０' + '0') : sign;

    /// <summary>The text without the selection.</summary>
    private string Rest
    {
        get
        {
            var (from, to) = Selection;
            return HasMarks && from != to ? TextSteps.Without(_text, from, to) : _text[..from] + _text[to..];
        }
    }

    /// <summary>Puts text in the place of the selection, as much as the limit allows.</summary>
    private void Replace(string text)
    {
        var (from, rest) = (Selection.From, Rest);
        if (Limit > 0 && rest.Length + text.Length > Limit)
        {
            var room = Math.Max(0, Limit - rest.Length);
            text = text[..(room > 0 && char.IsHighSurrogate(text[room - 1]) ? room - 1 : room)];
        }
        var fresh = rest.Insert(from, text);
        _since = Clock.Now;
        _caret = _mark = from + text.Length;
        if (fresh == _text)
            return;
        _text = fresh;
        Show();
        Changed.Raise(_text);
    }

    private List<int> Steps() =>
        Kind == FieldKind.Password ? [.. Enumerable.Range(0, _text.Length + 1)] : TextSteps.Of(_text, Label?.Style.Sheet, HasMarks);

    private int Under(Vector2 screen)
    {
        _since = Clock.Now;
        if (!Label.Alive() || Surface.ToLocal(Label.Node, screen) is not { } point)
            return _text.Length;
        return PlaceAt(point);
    }

    private int PlaceAt(Vector2 point)
    {
        var layout = Label!.Lay();
        var piece = Label.PieceAt(layout, point, inside: false);
        var at = piece < layout.Text.Pieces.Length ? layout.Text.Pieces[piece].From : _text.Length;
        return TextSteps.Nearest(Steps(), at);
    }

    private int Beside(int lines)
    {
        if (!Label.Alive())
            return _caret;
        var spot = Label.SpotOf(_caret);
        return PlaceAt(new(spot.X, spot.Y + spot.Height * (0.5f + lines)));
    }

    /// <summary>Moves the label so that the caret is in view, until the wheel shows other lines.</summary>
    private void Scroll(Label label)
    {
        var box = label.Node.Box!;
        if (Focused && _followed != (Caret, _text.Length))
        {
            _followed = (Caret, _text.Length);
            var (spot, rect) = (label.SpotOf(Caret), box.RawRect);
            var aside = Follow(_scrolled.X, spot.X, spot.X + 2, rect.X, rect.X + rect.Width);
            var room = rect.X + rect.Width - label.SpotOf(Shown.Length).X - 2 - aside;
            _scrolled = new(aside < 0 && room > 0 ? Math.Min(0, aside + room) : aside,
                Lines ? Follow(_scrolled.Y, spot.Y, spot.Y + spot.Height, rect.Y, rect.Y + rect.Height) : 0);
        }
        if (_shifted != _scrolled)
            box.Position += _scrolled - _shifted;
        _shifted = _scrolled;

        static float Follow(float now, float low, float high, float from, float to) =>
            high + now > to ? to - high : low + now < from ? from - low : now;
    }

    /// <summary>The wheel leads through a text of more lines than its field shows.</summary>
    internal bool Roll(float notches)
    {
        if (!Lines || !Label.Alive())
            return false;
        var line = Label.SpotOf(_text.Length);
        var most = Math.Max(0, Label.Node.Box!.RawRect.Y - line.Y);
        var wanted = Math.Clamp(_scrolled.Y - notches * line.Height, 0, most);
        if (wanted == _scrolled.Y)
            return false;
        _scrolled.Y = wanted;
        return true;
    }
}
