using System.Text.RegularExpressions;

namespace Client;

public partial class DataManager
{
    private const string Signs = "abcdefghifkjlmn1234567890";

    /// <summary>Keeps lines from breaking at blanks: each becomes a firm one, except in the tag of a picture.</summary>
    public string changeBreakString(string text) =>
        SpriteOrBlank().Replace(text, found => found.Value == " " ? Spelling.FirmBlank : found.Value);

    public string randString() => string.Concat(Enumerable.Range(0, 10).Select(_ => Signs[Rng.Int(0, Signs.Length)]));

    /// <summary>Without the name of what is bought when its row is missing.</summary>
    public void openNewPaypalUrl(string address, long rechargeId) =>
        Browse($"{address}&itemname={Uri.EscapeDataString(Rows.GetNewReChargeNomalByID(rechargeId)?.xsollaName ?? "")}");

    /// <summary>The number of this platform.</summary>
    public int getSystem() => 2;

    [GeneratedRegex("<sprite [^<>]*>?| ")]
    private static partial Regex SpriteOrBlank();
}
