namespace Rules;

/// <summary>Numbers that accounts may be known by.</summary>
public static class Phones
{
    /// <summary>Those of Taiwan have 10 digits, those of the mainland 11.</summary>
    public static bool IsMobile(string number) => number.Length is 10 or 11 && number.All(char.IsAsciiDigit);
}
