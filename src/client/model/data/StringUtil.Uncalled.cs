/*
 * Offers more ways to count, colour and style texts, tests what is typed, encodes Base64 and adds
 * parameters to a web address. The static methods keep nothing between calls. The instance members
 * share the builder and isFirstParamPassed: chain AddParam as often as needed, then call Build for
 * the result.
 */
using System.Globalization;
using System.Text;

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class StringUtil
{
    public static string GetPetCountAndNumByImageId(long imageId, int num) =>
        OwnedOf(Singleton<Role>.Instance.petInfos.Values.Count(pet => pet.imageId == imageId), num);

    /// <summary>
    /// Counts whole days but at least one: 0 and 172799 both give 1, 172800 gives 2.
    /// </summary>
    public static string SetDay(long time) => $"{Math.Max((int)time / 86400, 1)}";
    public static string ListIndexToString(IEnumerable<long> indexs) => string.Join(',', indexs);

    /// <summary>A pet's elements, each as its sign and value.</summary>
    public static string SetProperty(PetInfo pet) => Elements([pet.earth, pet.water, pet.fire, pet.wind],
        ["<sprite name=img_baozhu_lvse>{0}  ", "<sprite name=img_baozhu_lanse>{0}  ", "<sprite name=img_baozhu_hongse>{0}  ",
            "<sprite name=img_baozhu_feng>{0}  "]);

    public static string GetPartnerColor(string name, string color) => GetPetColor(name, color);
    public static string GetRoleColor(string name, string color) => GetPetColor(name, color);

    /// <summary>
    /// The colour's number is written in hexadecimal, and the size's number is used as it is.
    /// </summary>
    public static string TextStyleToString(string content, ETextColor color, ETextSize size, object? outLine = null) =>
        TextStyleToString(content, ((int)color).ToString("x", CultureInfo.InvariantCulture), (int)size);

    public static string TextStyleToString(string content, string color, int size,
        string? outLine = null) => $"<color=#{color}><size={size}>{content}</size></color>";

    /// <summary>
    /// Both limits are allowed lengths.
    /// </summary>
    public static bool StringLenght(int MinLen, int MaxLen, string str) => str.Length >= MinLen && str.Length <= MaxLen;

    /// <summary>The width of a text: ideographs count twice.</summary>
    public static int CalculateCharacterLength(string text) => text.Sum(sign => sign is >= '\u4E00' and <= '\u9FFF' ? 2 : 1);

    public static bool IsNumeric(string value) => Numeric().IsMatch(value);
    public static bool IsInt(string value) => Whole().IsMatch(value);
    public static bool IsUnsign(string value) => Unsigned().IsMatch(value);
    public static bool isTel(string strInput) => Telephone().IsMatch(strInput);
    public static string EncodeBase64(string source) => EncodeBase64(Encoding.UTF8, source);

    /// <summary>
    /// Encoding.UTF8 replaces what it can't encode, so the source comes back only for an encoding
    /// that is set to throw.
    /// </summary>
    public static string EncodeBase64(Encoding encode, string source)
    {
        try
        {
            return Convert.ToBase64String(encode.GetBytes(source));
        }
        catch (EncoderFallbackException)
        {
            return source;
        }
    }

    /// <summary>
    /// Reading it changes it: the first read gives ? unless the address already holds one, later
    /// reads give &amp;. Read it just once for each parameter written.
    /// </summary>
    public char Separator
    {
        get
        {
            if (isFirstParamPassed)
                return '&';
            isFirstParamPassed = true;
            return '?';
        }
    }

    public StringUtil AddParam(string name, string? value)
    {
        // A blank value is left out before Separator is read, so the next parameter still gets the
        // right sign.
        if (!string.IsNullOrWhiteSpace(value))
            builder.Append(Separator).Append(name).Append('=').Append(value);
        return this;
    }

    public string Build() => builder.ToString();
}
