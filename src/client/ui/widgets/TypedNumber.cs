namespace Client;

/// <summary>A number that the keyboard writes where it stands. Its owner may take another than was typed.</summary>
public sealed class TypedNumber(Func<long> number, Action<long> typed)
{
    public const long Largest = 9_999_999_999;

    private const double Pause = 1;                                        // seconds after which a new number is meant

    private long _typed;
    private long? _taken;
    private double _anewFrom;

    /// <summary>The first digit begins a new number, also after something else has changed it. Whoever has typed too large a one stays
    /// at the largest until he pauses.</summary>
    public void Press(Key key)
    {
        var (now, digit) = (number(), key - Key.D0);
        var goesOn = now == _taken;
        if (key == Key.Back)
            Write((goesOn ? _typed : now) / 10);
        else if (digit is >= 0 and <= 9)
            Write((goesOn && Clock.Now < _anewFrom ? 10 * _typed : 0) + digit);
    }

    private void Write(long value)
    {
        typed(Math.Min(value, Largest));
        var taken = number();
        (_taken, _typed) = (taken, Math.Min(value, taken));                // what is too small yet may still grow
        _anewFrom = value > taken ? Clock.Now + Pause : double.PositiveInfinity;
    }
}
