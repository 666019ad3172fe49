/*
 * Answers small questions from the tables and the role's state, such as the kind of an item, the
 * cost in a recipe or the text of a notice. An item kind, currency or ride that isn't found yields
 * None, 0 or false, not an exception. Only copyFileAtoB takes time: it is an iterator that works
 * while it is stepped, and it relies on Replace to put each file in place whole.
 */
using System.Globalization;

namespace Client;

// Names that the game gives and nothing here calls. Whoever comes to call one puts it back among its kind.
public partial class DataManager
{
    public EItemItemType GetItemItem(int itemId) =>
        KindOf(itemId) switch
        {
            16 => EItemItemType.Item,
            20 or 100 => EItemItemType.TASK,
            21 => EItemItemType.MATER,
            _ => EItemItemType.None,
        };

    public EItemGemType GetItemGem(int itemId) =>
        KindOf(itemId) switch { 22 => EItemGemType.QUIP_GEM, 600 => EItemGemType.PET_GEM, _ => EItemGemType.NONE };

    public int GetCombinCurrencyValue(ExchangeItemDefine recipe, currencyEnum type) =>
        recipe.requireInfos.Find(need => need.currencyType == type)?.currencyValue ?? 0;

    public bool IsRide(long petImageId) => Rows.GetRideByID(petImageId) != null;

    public bool isFullRole(int point) =>
        Singleton<Role>.Instance.roleAttr is var role
            && role.potentialPoint + role.vitality + role.speed + role.strength + role.stamina >= point;

    public string GetPaypalCode() => string.Create(CultureInfo.InvariantCulture, $"{Role.realCurLoginRid}-{(float)Clock.Now}");

    /// <summary>Copies one file a frame. The target folder ends with its separator.</summary>
    public IEnumerator copyFileAtoB(string fromPath, string toPath, Dictionary<FileInfo, bool>? list)
    {
        var count = 0;
        // The keys are copied first, so the dictionary may change between frames, and each file's
        // existence is checked only at its turn. A null list gives no files, so list! below
        // doesn't meet null.
        foreach (var file in (list?.Keys.ToList() ?? []).Where(f => File.Exists(f.FullName)))
        {
            // A failed file neither counts nor costs a frame.
            if (!Replace(file, toPath + file.Name))
                continue;
            Log.Info($"复制进度：{++count}/{list!.Count}");
            yield return null;
        }
    }

    /// <summary>
    /// Goes from the top left corner to the centre, with y pointing up: (10, 20) and a sprite of 4
    /// by 6 give (12, 17).
    /// </summary>
    public Vector2 GetMidPosByCharaSprite(Vector2 position, Sprite sprite) =>
        position + new Vector2(sprite.Bounds.Width, -sprite.Bounds.Height) / 2;

    public void SetAnimator(Animator animator, string name) => animator.Play(name);

    /// <summary>The old file stays until the new one is complete.</summary>
    private static bool Replace(FileInfo file, string target)
    {
        // The partial copy lies in the target's own folder, so the move only renames it.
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

    public string GetNoticeName(int id) => Of(Rows.GetNoticeByID(id), id + "公告不存在", r => (r.NameCN, r.NameTN));
    public string GetNoticeDes(int id) => Of(Rows.GetNoticeByID(id), id + "公告不存在", r => (r.msgCN, r.msgTCN));
    public string GetNetRoadName(int id) => Lines(Of(Rows.GetNetRoadByID(id), id + "不存在", r => (r.nameCn, r.nameTn)));
}
