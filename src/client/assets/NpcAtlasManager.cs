/*
 * Loads character pictures and head icons from bundles that Open keeps in m_abSave, so one open
 * bundle serves many pictures. ClearAllSpriteAtlas closes the bundles together with what was
 * loaded from them, and therefore empties the picture caches as well.
 */
namespace Client;

/// <summary>Pictures of characters beside their words, and head icons.</summary>
public class NpcAtlasManager : SingletonTemplate<NpcAtlasManager>
{
    private const int Missing = 19999;

    private readonly Dictionary<string, Bundle> m_abSave = [];
    private readonly Dictionary<long, Sprite?> m_spriteList = [], m_headIconList = [];

    public override void Init() => Log.Info("NpcAtlasManager init");

    public Sprite? GetNpcStaticSprite(int imageId)
    {
        if (m_spriteList.TryGetValue(imageId, out var sprite))
            return sprite;

        // The key names the bundle for a range: 16460 gives 16000, 16461 gives 16461, and 50190 or
        // more gives 18000.
        var key = imageId switch { < 16000 => 0, < 16461 => 16000, < 17000 => 16461, < 50190 => 17000, _ => 18000 };
        sprite = Open($"npcstaticpic_{key}")?.Load<Sprite>($"{imageId}");
        if (sprite == null)
        {
            Log.Error($"NPC图片丢失：{imageId}");
            // Picture 19999 is fetched through this same method and then stored under the number
            // asked for; the test ends the recursion when 19999 itself is absent.
            sprite = imageId == Missing ? null : GetNpcStaticSprite(Missing);
        }

        return m_spriteList[imageId] = sprite;                             // figures without one ask in every frame
    }

    public Sprite? GetHeadSprite(long headId)
    {
        if (m_headIconList.TryGetValue(headId, out var known))
            return known;

        // Numbers from 100000 up are in the second bundle. While the bundle doesn't open nothing
        // is stored, so the next call tries again.
        return Open(UIAtlasManager.GetABName("headicon" + (headId < 100000 ? "" : "1"))) is { } bundle
            ? m_headIconList[headId] = bundle.Load<Sprite>($"{headId}") : null;
    }

    public void ClearAllSpriteAtlas()
    {
        foreach (var bundle in m_abSave.Values)
            bundle.Close(dropLoaded: true);
        m_abSave.Clear();
        m_spriteList.Clear();
        m_headIconList.Clear();
    }

    public override void UnInit() => ClearAllSpriteAtlas();

    private Bundle? Open(string name)
    {
        if (!m_abSave.TryGetValue(name, out var bundle) && (bundle = Common.OpenBundle(name)) != null)
            m_abSave[name] = bundle;
        return bundle;
    }
}
