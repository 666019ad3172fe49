/*
 * Finds an icon in two steps: the list read by ReadTxtAb gives the atlas for a number, and Atlas
 * opens that atlas's bundle when it is first needed. Bundles stay open, with their atlases cached,
 * until ClearAllItemSpriteAtlas. m_spriteList holds only numbers for which no atlas was found.
 * Init must read the list before the first request, or the number asked for is remembered as
 * missing.
 */
using System.Globalization;

namespace Client;

/// <summary>Item icons by number. A list says which atlas holds which numbers.</summary>
public class ItemAtlasManager : SingletonTemplate<ItemAtlasManager>
{
    private readonly OrderedDictionary<int, (int First, int Last)> m_ItemList = [];
    private readonly Dictionary<int, Atlas> m_ItemSpriteAtlasDict = [];
    private readonly Dictionary<int, Bundle> m_abSave = [];
    private readonly Dictionary<long, Sprite?> m_spriteList = [];

    public override void Init()
    {
        Log.Info("ItemAtlasManager init");
        ReadTxtAb();
    }

    public void ReadTxtAb()
    {
        var bundle = Common.OpenBundle("itemaltlist");
        if (bundle?.Load<TextAsset>("ItemAltList.txt") is { } list)
            Read(list.Text);
        bundle?.Close(dropLoaded: true);
    }

    public Sprite? GetItemSprite(int imageId)
    {
        if (m_spriteList.TryGetValue(imageId, out var sprite))
            return sprite;

        // Both ends of a range belong to it, and where ranges overlap the first in the list wins.
        // With 100,199,3 the number 150 leads to itemalt_3 and its sprite 150; -1 stands for no
        // atlas.
        var number = m_ItemList.Where(atlas => atlas.Value.First <= imageId && imageId <= atlas.Value.Last)
            .Select(atlas => atlas.Key).FirstOrDefault(-1);
        return Atlas(number) is { } found ? found[$"{imageId}"] : m_spriteList[imageId] = null;
    }

    public void ClearAllItemSpriteAtlas()
    {
        foreach (var bundle in m_abSave.Values)
            bundle.Close(dropLoaded: true);
        m_abSave.Clear();
        m_spriteList.Clear();
        m_ItemSpriteAtlasDict.Clear();
    }

    public override void UnInit() => ClearAllItemSpriteAtlas();

    private Atlas? Atlas(int number)
    {
        if (m_ItemSpriteAtlasDict.TryGetValue(number, out var atlas))
            return atlas;

        var name = $"itemalt_{number}";
        if (number < 0 || Common.OpenBundle(name) is not { } bundle)
            return null;
        m_abSave[number] = bundle;
        if ((atlas = bundle.Load<Atlas>(name)) != null)
            m_ItemSpriteAtlasDict[number] = atlas;
        return atlas;
    }

    private void Read(string text)
    {
        m_ItemList.Clear();
        foreach (var line in text.Split('\n').Where(l => l.Contains(',')))
        {
            var parts = line.Split(',');
            // The integer style allows white space around a number, so a carriage return at the
            // end of a line does no harm. Columns after the third are ignored.
            var numbers = parts.Take(3)
                .Select(p => int.TryParse(p, NumberStyles.Integer, CultureInfo.InvariantCulture, out var n) ? n : (int?)null).ToList();
            if (numbers is not [int first, int last, int atlas])
            {
                // One bad line ends the reading; the ranges before it stay.
                Log.Error("读取道具图集配置文件失败");
                return;
            }

            m_ItemList[atlas] = (first, last);
        }
    }
}
