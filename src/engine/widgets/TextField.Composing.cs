namespace Engine;

public partial class TextField
{
    private int _composed;                                                 // keys that brought no text yet

    /// <summary>
    /// Whether an input method is at work. Some systems report the keys that edit what it composes all the same, and those
    /// must not touch the field. It gives itself away by letters and digits that bring no text.
    /// </summary>
    private bool Composes(string typed)
    {
        if (Keys.Pressed(Key.Control) || Keys.Pressed(Key.Alt))
            return false;
        var isAtWork = _composed > 0;
        if (typed.Length > 0 || Keys.Struck(Key.Enter) || Keys.Struck(Key.Escape))
            _composed = 0;
        else if (Keys.Struck(Key.Back))
            _composed = Math.Max(0, _composed - 1);
        else
            for (var key = Key.D0; key <= Key.Z; key++)
                _composed += Keys.Struck(key) ? 1 : 0;
        return isAtWork;
    }
}
