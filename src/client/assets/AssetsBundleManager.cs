/*
 * Loads sprites, templates and texts by bundle key and asset name. Entry opens a bundle at its
 * first use and keeps it in assetsDic, where each load from an open bundle counts one user;
 * UnLoadAssets takes one user or all away, Drop takes all. A bundle that couldn't be opened keeps
 * its entry too, so loads give null without another try until Drop or Release removes it.
 * Interface sprites come from UIAtlasManager and aren't counted here.
 */
namespace Client;

/// <summary>Icons, effect templates, texts of effects and layouts, each from a bundle that counts its users.</summary>
public partial class AssetsBundleManager : SingletonTemplate<AssetsBundleManager>
{
    // Icons go at a change of map; screens that show them keep their pictures alive.
    private static readonly EAssetsType[] WarpToClearAssetList =
    [
        EAssetsType.RandomBadgeData, EAssetsType.ChatIcon, EAssetsType.NumberIcon, EAssetsType.EmojiIcon, EAssetsType.PetGroupIcon,
        EAssetsType.UI_Icon, EAssetsType.PetStaticPic, EAssetsType.SkillIcon, EAssetsType.lottery, EAssetsType.lottery2,
    ];

    /// <summary>
    /// Case must not matter: icons are loaded under "chaticon", but WarpToRelease drops them under
    /// the enum's name, "ChatIcon".
    /// </summary>
    private readonly Dictionary<string, AssetsBundleInfo> assetsDic = new(StringComparer.OrdinalIgnoreCase);
    private Bundle? m_fontAsset;

    public Sprite? LoadChatIconAsset(string name) => LoadSpriteAsset("chaticon", name);
    public Sprite? LoadNumberIconAsset(string name) => LoadSpriteAsset("numbericon", name);
    public Sprite? LoadEmojiIconAsset(string name) => LoadSpriteAsset("emojiicon", name);
    public Sprite? LoadPetGroupIconAsset(string name) => LoadSpriteAsset("petgroupicon" + Edition("PetGroupIcon"), name);
    public Sprite? LoadUIIconAsset(string name) => LoadSpriteAsset("ui_icon", name);
    public Sprite? LoadPetStaticPicAsset(string name) => LoadSpriteAsset("petstaticpic", name);
    public Sprite? LoadSkillIconAsset(string name) => LoadSpriteAsset("skillicon", name);

    public Sprite? LoadLotteryAsset(string name)
    {
        var key = LotteryKey;
        Log.Info("abName:" + key);
        Log.Info("name:" + name);
        return LoadSpriteAsset(key, name);
    }

    public Sprite? LoadBattleOutImagedAsset(string name) => Interface("uispr_uihome", name);
    public Sprite? LoadBattleInImagedAsset(string name) => Interface("uispr_battlehome", name);
    public Sprite? LoadMainRoleHeadIconAsset(string name) => Interface("uispr_public", name);

    public TextAsset? LoadCharFx(long id) => Entry("charFx").Load<TextAsset>($"charFx{id}");
    public IReadOnlyList<string>? LoadBadgeDataNames() => Entry("RandomBadgeData").GetAllAssetNames();
    public TextAsset? LoadBadgeData(string name) => Entry("RandomBadgeData").Load<TextAsset>(name);

    /// <summary>
    /// Particle with the name "Fire" gives the key "particleFire", or "particleFire_cn" where
    /// InOwnScript finds that bundle. The asset itself keeps the plain name.
    /// </summary>
    public T? LoadAssets<T>(EAssetsType type, string name) where T : class =>
        Entry(Common.InOwnScript(Prefix(type) + name)).Load<T>(name);

    public void LoadFontAssetBundle()
    {
        // Fonts are set up once. If the bundle can't be opened, the field stays null and the next
        // call tries again.
        if (m_fontAsset != null || (m_fontAsset = Common.OpenBundle("fonts")) == null)
            return;
        Log.Info("字体加载成功");
        Texts.Fonts([.. m_fontAsset.LoadAll<Typeface>()]);
        // The list is read from the bundle only when a sign is first looked up in simplified
        // script, so the bundle has to stay open after this method. A sign without an entry gives
        // 0.
        var simplified = new Lazy<Dictionary<int, ushort>>(() => SignForms(m_fontAsset.Load<TextAsset>("simplified")));
        Texts.FormBy(sign => LanguageUtil.IsSimplified ? simplified.Value.GetValueOrDefault(sign) : (ushort)0);
    }

    /// <summary>
    /// Each line holds two numbers, the sign and its form: "300 12" maps 300 to 12. A blank line or
    /// a repeated sign throws; a missing list gives an empty table.
    /// </summary>
    private static Dictionary<int, ushort> SignForms(TextAsset? list) =>
        (list?.Text.Split('\n') ?? []).Select(line => line.Split(' '))
            .ToDictionary(form => int.Parse(form[0]), form => ushort.Parse(form[1]));

    public void UnLoadAssets(string key, bool isMandatory)
    {
        // LoadAssets may have stored either name, so both are tried. With two users, an ordinary
        // call leaves one and the entry stays; the next closes the bundle and removes it.
        foreach (var own in new[] { key, key + Common.Simplified })
        {
            if (assetsDic.TryGetValue(own, out var entry) && entry.UnLoad(isMandatory))
                assetsDic.Remove(own);
        }
    }

    public void UnLoadLotteryAsset() => Drop(LotteryKey);

    public void WarpToRelease()
    {
        // The pet group key needs the same ending from the tables that LoadPetGroupIconAsset adds,
        // or its entry wouldn't be found.
        foreach (var type in WarpToClearAssetList)
            Drop(type == EAssetsType.PetGroupIcon ? type + Edition("PetGroupIcon") : type.ToString());
    }

    public void Release()
    {
        foreach (var entry in assetsDic.Values)
            entry.UnLoad(isMandatory: true);
        assetsDic.Clear();
        ReleaseLayouts();
        // Comes last, when the entries and layouts have been let go.
        Bundle.FreeUnused();
    }

    public override void UnInit()
    {
        Release();
    }

    /// <summary>
    /// Loading and unloading both take the key from here, so they meet the same entry.
    /// </summary>
    private static string LotteryKey => Common.m_Configs.GetUiManagerByID("LotteryUI")?.abname ?? "lottery";

    private static string? Edition(string row) => Common.m_Configs.GetUiManagerByID(row)?.abname;

    /// <summary>
    /// UI and NewUI share a prefix, so the same name under either leads to one entry.
    /// </summary>
    private static string Prefix(EAssetsType type) =>
        type switch { EAssetsType.Particle => "particle", EAssetsType.UI or EAssetsType.NewUI => "ui", _ => "" };

    private static Sprite? Interface(string bundle, string name) =>
        UIAtlasManager.Instance.LoadUISpriteFromAbAssetBundle(UIAtlasManager.GetABName(bundle), name);

    private Sprite? LoadSpriteAsset(string key, string name) => Entry(key).Load<Sprite>(name);

    private AssetsBundleInfo Entry(string key) => assetsDic.TryGetValue(key, out var entry) ? entry : assetsDic[key] = new(key);

    private void Drop(string type)
    {
        if (assetsDic.Remove(type, out var entry))
            entry.UnLoad(isMandatory: true);
    }
}
