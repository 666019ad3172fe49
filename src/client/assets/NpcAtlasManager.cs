namespace Client;

/// <summary>Pictures of characters beside their words, and head icons.</summary>
public class NpcAtlasManager : SingletonTemplate<NpcAtlasManager>
{
    private const int Missing = 19999;

    private readonly Dictionary<int, Bundle> m_abSave = [];
    private readonly Dictionary<long, Sprite> m_spriteList = [], m_headIconList = [];

    public override void Init() => Log.Info("NpcAtlasManager init");

    public Sprite? GetNpcStaticSprite(int imageId)
    {
        if (m_spriteList.TryGetValue(imageId, out var sprite))
            return sprite;

        var key = imageId switch { < 16000 => 0, < 16461 => 16000, < 17000 => 16461, < 50190 => 17000, _ => 18000 };
        if (!m_abSave.TryGetValue(key, out var bundle) && (bundle = Common.OpenBundle($"npcstaticpic_{key}")) != null)
            m_abSave[key] = bundle;

        sprite = bundle?.Load<Sprite>($"{imageId}");
        if (sprite == null)
        {
            Log.Error($"NPC图片丢失：{imageId}");
            sprite = imageId == Missing ? null : GetNpcStaticSprite(Missing);
        }

        return sprite == null ? null : m_spriteList[imageId] = sprite;
    }

    public Sprite? GetHeadSprite(long headId)
    {
        if (m_headIconList.TryGetValue(headId, out var known))
            return known;

        var name = UIAtlasManager.GetABName("headicon" + (headId < 100000 ? "" : "1"));
        if (Common.OpenBundle(name) is not { } bundle)
            return null;

        foreach (var icon in bundle.LoadAll<Sprite>())
        {
            if (long.TryParse(icon.Name, out var id))
                m_headIconList[id] = icon;
        }

        bundle.Close(dropLoaded: false);
        return m_headIconList.GetValueOrDefault(headId);
    }

    public void ClearAllSpriteAtlas()
    {
        foreach (var bundle in m_abSave.Values)
            bundle.Close(dropLoaded: true);
        m_abSave.Clear();
        m_spriteList.Clear();
    }

    public override void UnInit() => ClearAllSpriteAtlas();
}
