/*
 * Finds the sprite for an id, grade, card or currency. Most methods only build a name and leave
 * the loading to the manager for that kind of art. Public and Card each fix an atlas and go
 * through FromAtlas, which sends the lottery atlas to its own loader. Any of them may return null,
 * so callers must cope with having no sprite.
 */
namespace Client;

public static partial class UITool
{
    /// <summary>
    /// The position is the element number that GetPetEleIcon takes, so the order matters.
    /// </summary>
    private static readonly string[] _elements = ["img_baozhu_lvse", "img_baozhu_feng", "img_baozhu_hongse", "img_baozhu_lanse"];
    private static readonly string[] _grades =
        ["icon_wh_egg", "img_Leavel_D", "img_Leavel_C", "img_Leavel_B", "img_Leavel_A", "img_Leavel_S"];

    /// <summary>
    /// Runs parallel to _grades, so a grade added to one needs an entry in the other. Star counts
    /// past the end take the last colour here, while GetLevelSprite gives no sprite for them.
    /// </summary>
    private static readonly uint[] _gradeColors = [0xFFE6A0, 0x8FE87A, 0x7FD0FF, 0xC896FF, 0xFFB84A, 0xFF7A5A];

    /// <summary>
    /// Ids 1 to 12 have main role icons; others, 0 included, are looked up among the NPC heads.
    /// </summary>
    public static Sprite? GetHeadSprite(long headId) => headId is >= 1 and <= 12
        ? AssetsBundleManager.Instance.LoadMainRoleHeadIconAsset(headId.ToString())
        : NpcAtlasManager.Instance.GetHeadSprite(headId);

    public static Sprite? GetItemSprite(int imageId) => ItemAtlasManager.Instance.GetItemSprite(imageId);
    public static Sprite? GetUIIcon(string name) => AssetsBundleManager.Instance.LoadUIIconAsset(name);
    public static Sprite? GetSkillSprite(string name) => AssetsBundleManager.Instance.LoadSkillIconAsset(name);
    public static Sprite? GetPetGroupIcon(string name) => AssetsBundleManager.Instance.LoadPetGroupIconAsset(name);
    public static Sprite? GetNumberSprite(string name) => AssetsBundleManager.Instance.LoadNumberIconAsset(name);
    public static Sprite? GetLotterySprite(string name) => AssetsBundleManager.Instance.LoadLotteryAsset(name);
    /// <summary>
    /// A number outside the table gives null instead of an exception.
    /// </summary>
    public static Sprite? GetPetEleIcon(int element) => element >= 0 && element < _elements.Length ? GetUIIcon(_elements[element]) : null;
    public static Sprite? GetPartnerSprite(long headId) => FromAtlas("uispr_uiteam", $"ph_{headId}");
    /// <summary>
    /// The index is padded to two digits: 3 asks for mail_head_03.
    /// </summary>
    public static Sprite? GetMail(int index) => UIAtlasManager.Instance.GetUIFriendHeadSprite($"mail_head_{index:00}");

    /// <summary>
    /// Ids below 100000 share one fixed picture and never reach the pet loader.
    /// </summary>
    public static Sprite? GetPetStaticImage(long imageId) =>
        imageId < 100000 ? Public("btn_99") : AssetsBundleManager.Instance.LoadPetStaticPicAsset(imageId.ToString());

    /// <summary>
    /// Kinds without a case of their own fall back to the stone.
    /// </summary>
    public static Sprite? GetCurrencyImage(int kind) => Public(kind switch
    {
        1 => "denar",
        2 => "gold",
        8 => "lockDenar",
        10 => "active",
        _ => "stone",
    });

    /// <summary>
    /// Quality goes before stars: 2 gives SSR whatever the stars are. Only quality 0 looks at them:
    /// 3 stars give img_Leavel_B, a negative count the first entry, and 6 or more null.
    /// </summary>
    public static Sprite? GetLevelSprite(MonsterDefine row, int stars) => row.quality switch
    {
        2 => Public("img_Leavel_SSR"),
        1 => Public("img_Leavel_SS"),
        0 when stars < _grades.Length => Public(_grades[Math.Max(stars, 0)]),
        _ => null,
    };

    /// <summary>In which light a pet of that grade stands.</summary>
    public static Color GetLevelColor(MonsterDefine row, int stars) => Color.Rgb(
        row.quality > 0 ? 0xFF6FA8 : _gradeColors[Math.Clamp(stars, 0, _gradeColors.Length - 1)]);

    /// <summary>
    /// Suits b and d share one set of numbers, a and c the other: "b" with "7" asks for
    /// img_Poker_number1-7. An unknown suit drops the number and gives the same picture as in
    /// GetPaiHua.
    /// </summary>
    public static Sprite? GetPaiNum(string suit, string number) => Card(suit switch
    {
        "b" or "d" => "img_Poker_number1-" + number,
        "a" or "c" => "img_Poker_number2-" + number,
        _ => "img_Poker_bei",
    });

    public static Sprite? GetPaiHua(string suit) => Card(suit switch
    {
        "a" => "img_Poker_YS_F",
        "b" => "img_Poker_YS_H",
        "c" => "img_Poker_YS_X",
        "d" => "img_Poker_YS_T",
        _ => "img_Poker_bei",
    });

    /// <summary>
    /// Joined without a separator: "2" asks for img_Poker2.
    /// </summary>
    public static Sprite? GetPaiDi(string number) => Card("img_Poker" + number);

    /// <summary>In layouts; the bundle behind it is named by a table, and loaded by another manager than the others.</summary>
    public const string LotteryAtlas = "lottery";

    /// <summary>A sprite of an interface atlas, in the art of this edition.</summary>
    public static Sprite? FromAtlas(string atlas, string name) =>
        atlas == LotteryAtlas ? GetLotterySprite(name)
            : UIAtlasManager.Instance.LoadUISpriteFromAbAssetBundle(UIAtlasManager.GetABName(atlas), name);

    public static Sprite? Public(string name) => FromAtlas("uispr_public", name);

    private static Sprite? Card(string name) => FromAtlas("uispr_poker", name);
}
