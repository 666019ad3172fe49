namespace Client;

// What other rooms call of this one, until it is built.
public static partial class StringUtil
{
    public static extern string CurrecyToString(ECurrecyType type, long num);
    public static extern string NumberIndentation(long value);
}
