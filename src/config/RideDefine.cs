namespace Data;

public partial class RideDefine
{
    /// <summary>The pictures of this mount together with each character.</summary>
    public IReadOnlyList<int> RiderImages =>
        [douding, saiyaren, bianzinan, kuge, xiongp, panzi, doudingnv, xiongpinv, maozinv, duanfajianv, shotaonv, lamei];

    /// <summary>The picture of a character on this mount; the columns are named after the characters.</summary>
    public int RiderImage(string character) => typeof(RideDefine).GetField(character)?.GetValue(this) is int image ? image : 0;
}
