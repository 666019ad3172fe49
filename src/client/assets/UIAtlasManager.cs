namespace Client;

/// <summary>The art of the interface: sprites, templates, clips and textures by bundle and name.</summary>
public partial class UIAtlasManager : SingletonTemplate<UIAtlasManager>
{
    private const string LoginArt = "uispr_newlogin";

    private readonly Dictionary<string, Bundle> m_abSave = [];
    private readonly Dictionary<string, Dictionary<string, Sprite?>> m_UiSpriteList = [];
    private SpriteSheet? m_RichTextSpriteAsset;
    private string m_uiversion = "";

    public override void Init()
    {
        Log.Info("UIAtlasManager init");
        m_uiversion = Common.m_Configs.GetUiManagerByID("UIVersionName")?.abname ?? "";
    }

    /// <summary>The name of a window or of pictures in the edition that runs, which
    /// shares with the plain game what it has no bundle for.</summary>
    public static string GetABName(string name)
    {
        var art = name == LoginArt ? Common.m_Configs.GetUiManagerByID("UILogin")?.EAssetsType : null;
        if (art > 0 && IsThere(name + art))
            name += art;
        var own = name + Instance.m_uiversion;
        return own == name || IsThere(own) || IsThere("ui" + own) ? own : name;

        static bool IsThere(string bundle) => Bundle.Exists(Common.GetAssetBundleRealPath(bundle.ToLowerInvariant() + ".assetbundle"));
    }

    public Sprite? LoadUISpriteFromAbAssetBundle(string bundle, string name)
    {
        if (LoadUISpriteAssetBundle(bundle, out var key) is not { } open)
            return null;
        if (!m_UiSpriteList.TryGetValue(key, out var sprites))
            m_UiSpriteList[key] = sprites = [];
        return sprites.TryGetValue(name, out var sprite) ? sprite : sprites[name] = open.Load<Sprite>(name);
    }

    /// <summary>Decodes the picture that a sprite is cut from beside the main thread,
    /// where none of its bundle has been shown yet.</summary>
    public IEnumerator LoadUISpriteLater(string bundle, string name)
    {
        if (LoadUISpriteAssetBundle(bundle, out var key) is not { } open || m_UiSpriteList.ContainsKey(key) && !open.IsComing)
            yield break;
        yield return open.LoadLater<Sprite>(name);
        LoadUISpriteFromAbAssetBundle(bundle, name);
    }

    public Node? LoadUIObjFromAbAssetBundle(string bundle, string name) => LoadUISpriteAssetBundle(bundle, out _)?.Load<Node>(name);

    public Sprite? GetUICowSprite(string name) => LoadUISpriteFromAbAssetBundle(GetABName("uispr_cow"), name);
    public Sprite? GetUIFriendHeadSprite(string name) => LoadUISpriteFromAbAssetBundle(GetABName("uispr_mail"), name);

    /// <summary>The emoji and numbers in texts, whose sheet an edition names like its bundle.</summary>
    public static SpriteSheet? Emoji
    {
        get
        {
            if (Instance.m_RichTextSpriteAsset is { } loaded)
                return loaded;
            var bundle = GetABName("uispr_emoji");
            return LoadRichTextSpAssetFromAbAssetBundle(bundle, bundle["uispr_".Length..]);
        }
    }

    /// <summary>The one sheet of emoji and numbers in texts, whatever names are given once it is loaded.</summary>
    public static SpriteSheet? LoadRichTextSpAssetFromAbAssetBundle(string bundle, string name)
    {
        if (Instance.m_RichTextSpriteAsset == null && Common.OpenBundle(bundle) is { } open)
        {
            Instance.m_RichTextSpriteAsset = open.Load<SpriteSheet>(name);
            open.Close(dropLoaded: false);
        }

        return Instance.m_RichTextSpriteAsset;
    }

    public static void RecycleUIAssetBundle(string name)
    {
        var key = name.ToLowerInvariant();
        Instance.m_UiSpriteList.Remove(key);
        if (Instance.m_abSave.Remove(key, out var open))
            open.Close(dropLoaded: true);
    }

    private Bundle? LoadUISpriteAssetBundle(string name, out string key)
    {
        key = name.ToLowerInvariant();
        if (!m_abSave.TryGetValue(key, out var open) && (open = Common.OpenBundle(key)) != null)
            m_abSave[key] = open;
        return open;
    }
}
