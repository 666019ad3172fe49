/*
 * Switches the still pictures that the map background camera draws, and keeps effect nodes
 * together with the bundles they were copied from. ShowFightBg and ShowMapBg take a picture number
 * and a flag, and hide the picture when the number is zero or less. ShowFightBg also asks
 * EffectName which effect fits and passes it to ShowEffect, which holds one name in
 * m_lastMapTxName and replaces the old effect when the name changes. GetMapTxObj fills the two
 * dictionaries, DelMapTx empties them by name, and ClearAllMapTx also resets the remembered
 * numbers and name.
 */
namespace Client;

// Pictures behind the map and the battlefield, and the effect that a map shows over its battlefield.
public partial class MapAtlasManager
{
    private readonly Dictionary<string, Node> m_mapTxList = [];
    private readonly Dictionary<string, Bundle> m_mapTxAssetList = [];
    private string m_lastMapTxName = "";
    private int curMapFightBgId, curMapBgId;

    public void ShowFightBg(int picture, bool show)
    {
        var cameras = CameraMgr.Instance;
        if (!cameras.MapBgCamera.Alive())
            return;

        var isShown = show && picture > 0;
        cameras.m_fightBg.SetActiveEx(isShown);
        cameras.setMapBgCamera(isShown);
        if (!isShown)
        {
            // Zero never equals a picture that may be shown, so the next battle sets its pictures
            // again even if the number is the same.
            curMapFightBgId = 0;
            // The node is only hidden and its name stays remembered, so the next battle with this
            // effect needs no loading.
            SetMapTxActive(m_lastMapTxName, false);
            return;
        }

        cameras.m_mapBg.SetActiveEx(false);
        if (picture != curMapFightBgId)
            ExpectFightBg(picture);
        curMapFightBgId = picture;
        ShowEffect(EffectName());
    }

    /// <summary>Lets the picture be ready when a battle begins.</summary>
    public void ExpectFightBg(int picture)
    {
        if (picture > 0 && CameraMgr.Instance.m_fightBg is { } image && image.Alive())
            (image.Sprite, image.Beyond) =
                (Common.m_AssetBundleMgr.GetMapFightBg(picture), Common.m_AssetBundleMgr.GetFarFightBg(picture));
    }

    public void ShowMapBg(int picture, bool show)
    {
        var cameras = CameraMgr.Instance;
        if (!cameras.MapBgCamera.Alive())
            return;

        var isShown = show && picture > 0;
        cameras.setMapBgCamera(isShown);
        cameras.m_mapBg.SetActiveEx(isShown);
        if (isShown && picture != curMapBgId && cameras.m_mapBg is { } image)
        {
            var shown = image.Sprite = Common.m_AssetBundleMgr.GetMapBg(picture);
            // The small map has no picture behind it, only a colour: of the sea, or of the dark.
            if (shown != null)
                CallWaiter.CallBackByConditios(() => !shown.Texture.IsComing, () =>
                {
                    // Another picture may have been set while this texture was still coming; its
                    // colour would then be wrong for the small map.
                    if (image.Sprite == shown)
                        cameras.LightSmallMap(shown.Texture.Read((int)shown.Area.X, (int)shown.Area.Y, 1, 1)[0, 0]);
                });
        }

        curMapBgId = isShown ? picture : 0;
    }

    public Node? GetMapTxObj(string name)
    {
        // A node destroyed elsewhere still has its entry here, so it is copied afresh from the
        // bundle, which stays open.
        if (!m_mapTxList.TryGetValue(name, out var shown) || !shown.Alive())
        {
            if (!m_mapTxAssetList.TryGetValue(name, out var bundle))
            {
                if (Common.OpenBundle(name.ToLowerInvariant()) is not { } opened)
                    return null;
                bundle = m_mapTxAssetList[name] = opened;
            }

            if (bundle.Load<Node>(name) is not { } template)
                return null;
            shown = m_mapTxList[name] = Node.Copy(template);
        }

        shown.Active = true;
        return shown;
    }

    public void SetMapTxActive(string name, bool active) => m_mapTxList.GetValueOrDefault(name).SetActiveEx(active);

    public void DelMapTx(string name)
    {
        if (m_mapTxList.Remove(name, out var shown))
            shown.Destroy();
        if (m_mapTxAssetList.Remove(name, out var bundle))
            bundle.Close(dropLoaded: true);
    }

    public void ClearAllMapTx()
    {
        Log.Info("ClearAllMapTx");
        // DelMapTx removes keys during the loop, hence the copy. Bundle names suffice, because
        // GetMapTxObj records a bundle before it records a node.
        foreach (var name in m_mapTxAssetList.Keys.ToList())
            DelMapTx(name);
        curMapFightBgId = 0;
        curMapBgId = 0;
        m_lastMapTxName = "";
    }

    /// <summary>
    /// A battle map's own effect goes before that of the current map; if it has none, the current
    /// map's name stays.
    /// </summary>
    private static string EffectName()
    {
        var name = Singleton<MapLogic>.Instance.m_CurMapInfo?.mapTxName ?? "";
        if (Singleton<BattleLogic>.Instance.getBattleRealMapId() is not (> 0 and var map))
            return name;

        Log.Info($"battleMap！！：{map}");
        if (Common.m_Configs.GetMapNameByID((int)map)?.txName is not { Length: > 0 } own || own == name)
            return name;
        Log.Info($" newMapDef.txName:{own}");
        return own;
    }

    private void ShowEffect(string name)
    {
        if (name == m_lastMapTxName)
        {
            SetMapTxActive(name, true);
            return;
        }

        DelMapTx(m_lastMapTxName);
        if (name.Length > 0 && GetMapTxObj(name) is { } effect)
            GameUIManager.Instance.ShowMapTx(effect);
        // Kept even if nothing could be loaded, so the same name is not tried again at each call.
        m_lastMapTxName = name;
    }
}
