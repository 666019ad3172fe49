namespace Data;

public partial class UpStarDefine
{
    /// <summary>How pets with so many stars grow; nothing for those that grow like their kind.</summary>
    public stargrowArg? Of(long stars) => stars switch
    {
        2 => upStarArg2,
        3 => upStarArg3,
        4 => upStarArg4,
        5 => upStarArg5,
        _ => null,
    };
}
