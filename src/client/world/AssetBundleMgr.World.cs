/*
 * Makes prefabs from the pool templates, and frees unused bundles once in twenty calls, counted in
 * MapLogic.m_GCTimes.
 */
namespace Client;

public partial class AssetBundleMgr
{
    private const int CleanUpsPerCollection = 20;

    private static partial Node? MakePrefab(AssetBundleEnum type) => PoolTemplates.Make(type);

    private static partial void FreeNowAndThen()
    {
        if (MapLogic.m_GCTimes >= CleanUpsPerCollection)
        {
            Bundle.FreeUnused(atOnce: false);
            MapLogic.m_GCTimes = 0;
        }

        // The call that frees counts too, so the count goes on from 1.
        MapLogic.m_GCTimes++;
    }
}
