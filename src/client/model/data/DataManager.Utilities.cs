using System.Globalization;
using System.Text.RegularExpressions;

namespace Client;

public partial class DataManager
{
    private const string Signs = "abcdefghifkjlmn1234567890";

    /// <summary>Keeps lines from breaking at blanks: an invisible comma takes the place of each, except in the tag of a picture.</summary>
    public string changeBreakString(string text) =>
        SpriteOrBlank().Replace(text, found => found.Value == " " ? "<color=#FF000000>,</color>" : found.Value);

    public string randString() => string.Concat(Enumerable.Range(0, 10).Select(_ => Signs[Rng.Int(0, Signs.Length)]));
    public string GetPaypalCode() => string.Create(CultureInfo.InvariantCulture, $"{Role.realCurLoginRid}-{(float)Clock.Now}");

    /// <summary>Without the name of what is bought when its row is missing.</summary>
    public void openNewPaypalUrl(string address, long rechargeId) =>
        Browser.Open($"{address}&itemname={Uri.EscapeDataString(Rows.GetNewReChargeNomalByID(rechargeId)?.xsollaName ?? "")}");

    /// <summary>The number of this platform.</summary>
    public int getSystem() => 2;

    /// <summary>Copies one file a frame. The target folder ends with its separator.</summary>
    public IEnumerator copyFileAtoB(string fromPath, string toPath, Dictionary<FileInfo, bool>? list)
    {
        var count = 0;
        foreach (var file in (list?.Keys.ToList() ?? []).Where(f => File.Exists(f.FullName)))
        {
            if (!Replace(file, toPath + file.Name))
                continue;
            Log.Info($"复制进度：{++count}/{list!.Count}");
            yield return null;
        }
    }

    public Vector2 GetMidPosByCharaSprite(Vector2 position, Sprite sprite) =>
        position + new Vector2(sprite.Bounds.Width, -sprite.Bounds.Height) / 2;
    public void SetAnimator(Animator animator, string name) => animator.Play(name);

    /// <summary>The old file stays until the new one is complete.</summary>
    private static bool Replace(FileInfo file, string target)
    {
        var part = target + ".part";
        try
        {
            File.Copy(file.FullName, part, overwrite: true);
            File.Move(part, target, overwrite: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{file.FullName} was not copied: {e.Message}");
            return false;
        }
    }

    [GeneratedRegex("<sprite [^<>]*>?| ")]
    private static partial Regex SpriteOrBlank();
}
