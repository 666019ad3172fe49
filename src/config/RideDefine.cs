namespace Data;

public partial class RideDefine
{
    /// <summary>The picture of a character on this mount; the columns are named after the characters.</summary>
    public int RiderImage(string character) => typeof(RideDefine).GetField(character)?.GetValue(this) is int image ? image : 0;
}
